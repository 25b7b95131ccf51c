import { Component, registerComponent } from "#engine";

/** Calls named functions in every frame of its node. */
export class UpdateComponent extends Component {
  updateTable: Record<string, (dt: number) => void> = {};

  override update(dt: number) {
    for (const key in this.updateTable) this.updateTable[key](dt);
  }
}

registerComponent(UpdateComponent);
