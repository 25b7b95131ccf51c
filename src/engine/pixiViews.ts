import { Container, Sprite, type Texture } from "pixi.js";
import { type Insets, NineSliceMesh } from "./NineSliceMesh";
import type { Node } from "./Node";
import "./skeleton/SkeletonPipe";

/** PixiJS container of a node. Its children are sorted by the nodes' `order`. */
export class NodeView extends Container {
  declare node: Node;
}

/**
 * PixiJS view of a picture. Its size can change without scaling its children. A horizontal or vertical fill only
 * changes its rectangle, so it is still batched. Radial fills and partly filled nine-slices need a mask.
 */
export class PictureView extends Sprite {
  declare node: Node;
  override renderPipeId = "sprite";
  private displayWidth = 0;
  private displayHeight = 0;
  private insets?: Insets;
  private slices?: NineSliceMesh;
  private isStale = true;

  constructor(texture?: Texture) {
    super(texture);
    this.allowChildren = true;
  }

  setDisplaySize(width: number, height: number) {
    this.displayWidth = width;
    this.displayHeight = height;
    this.onViewUpdate();
  }

  /** Makes the picture a nine-slice with these edges, or stretches it as a whole if `insets` is missing. */
  slice(insets: Insets | undefined) {
    if (insets === this.insets) return;
    const changesPipeline = !insets !== !this.insets;
    this.insets = insets;
    if (!changesPipeline) return this.onViewUpdate();
    // PixiJS draws nine-slice pictures with the pipeline for skeletons, and other pictures with the one for sprites.
    // Each pipeline has its own GPU data, so free that of the old one.
    this.renderPipeId = insets ? "skeleton" : "sprite";
    this.unload();
    const group = this.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** The mesh of a nine-slice picture. */
  get mesh() {
    const { texture, insets, anchor, displayWidth: width, displayHeight: height } = this;
    this.slices ??= new NineSliceMesh(texture);
    if (this.isStale && insets)
      this.slices.cut(texture, insets, -anchor.x * width, -anchor.y * height, width, height);
    this.isStale = false;
    return this.slices;
  }

  override onViewUpdate() {
    this.isStale = true;
    super.onViewUpdate();
  }

  override get visualBounds() {
    const bounds = super.visualBounds;
    const { width, height } = this.texture.orig;
    if (width === 0 || height === 0) return bounds;
    const x = this.displayWidth / width;
    const y = this.displayHeight / height;
    bounds.minX *= x;
    bounds.maxX *= x;
    bounds.minY *= y;
    bounds.maxY *= y;
    return bounds;
  }

  override updateBounds() {
    const { _bounds: bounds, anchor, displayWidth, displayHeight } = this;
    bounds.minX = -anchor.x * displayWidth;
    bounds.maxX = bounds.minX + displayWidth;
    bounds.minY = -anchor.y * displayHeight;
    bounds.maxY = bounds.minY + displayHeight;
  }
}

for (const view of [NodeView, PictureView]) {
  view.prototype.sortChildren = function (this: NodeView) {
    if (this.sortDirty) this.node.orderViews();
  };
}
