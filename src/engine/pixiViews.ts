/*
 * Links the engine's nodes to pixi.js display objects: a container, and a picture whose displayed
 * size is separate from its scale. The picture goes through the sprite pipeline until it gets
 * insets; from then on `TrianglePipe` draws it from `mesh`. Changes of size or insets mark that
 * mesh as stale through `onViewUpdate`, and the next read of `mesh` cuts it again.
 */
import { Container, Sprite, type Texture } from "pixi.js";
import { type Insets, NineSliceMesh } from "./NineSliceMesh";
import type { Node } from "./Node";
import "./skeleton/TrianglePipe";

/** Its children are sorted by the nodes' `order`. */
export class NodeView extends Container {
  declare node: Node;
}

/** Its size can change without scaling its children. */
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

  /** Without `insets`, the picture is stretched as a whole. */
  slice(insets: Insets | undefined) {
    if (insets === this.insets) return;
    // True only when going from no insets to some or back. Swapping one set of insets for another
    // needs just a new cut.
    const changesPipeline = !insets !== !this.insets;
    this.insets = insets;
    if (!changesPipeline) return this.onViewUpdate();
    this.renderPipeId = insets ? "triangles" : "sprite";
    // Each pipeline has its own GPU data, so free that of the old one.
    this.unload();
    const group = this.parentRenderGroup;
    // Pixi's render instructions name the pipeline of each view, so they must be rebuilt.
    if (group) group.structureDidChange = true;
  }

  /** Read by `TrianglePipe`, which also draws nine-slice pictures. */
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

  /**
   * Pixi works these out from the texture's own size. With a centred anchor, a texture 50 wide
   * that is shown 200 wide goes from -25..25 to -100..100. An empty texture would mean dividing by
   * zero.
   */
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

// Replaces pixi's sorting by `zIndex`, so that the node alone decides the order.
for (const view of [NodeView, PictureView]) {
  view.prototype.sortChildren = function (this: NodeView) {
    if (this.sortDirty) this.node.orderViews();
  };
}
