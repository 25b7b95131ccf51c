import { Component } from "./Component";

/**
 * For a node whose children come and go in every frame: they are drawn in batches of their own, so that those of the
 * rest of the screen needn't be made anew each time. Nothing without a screen.
 */
export class OwnRenderGroup extends Component {
  override onEnable() {
    const { view } = this.node;
    if (view.parentRenderGroup) view.enableRenderGroup();
  }

  /** PixiJS would keep a hidden group's batches up to date. */
  override onDisable() {
    this.node.view.disableRenderGroup();
  }
}
