/*
 * Calls the functions stored in `updateTable` at each update; reusing a key replaces its function.
 */
import { Component, registerComponent } from "#engine";

export class UpdateComponent extends Component {
  updateTable: Record<string, (dt: number) => void> = {};

  override update(dt: number) {
    for (const key in this.updateTable) this.updateTable[key](dt);
  }
}

registerComponent(UpdateComponent);
