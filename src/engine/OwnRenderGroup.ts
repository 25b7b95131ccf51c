import { Component } from "./Component";

/**
 * For a node whose children change in every frame: the rest of the screen then needn't be batched again each time. Does
 * nothing without a renderer.
 */
export class OwnRenderGroup extends Component {
  override onEnable() {
    const { view } = this.node;
    if (view.parentRenderGroup) view.enableRenderGroup();
  }

  /** PixiJS would keep updating the batches of a hidden node. */
  override onDisable() {
    this.node.view.disableRenderGroup();
  }
}
