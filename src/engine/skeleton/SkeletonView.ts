/*
 * Shows one skeleton as a PixiJS view and builds its triangles lazily. Calling show only marks
 * them stale, and the next read of mesh rebuilds them, so several calls before a frame is drawn
 * cost one build. The bounds are measured from the skeleton itself and don't need the triangles.
 */
import { ViewContainer } from "pixi.js";
import type { Skeleton } from "./Skeleton";
import { SkeletonTriangles, type VertexEffect } from "./SkeletonTriangles";
import "./TrianglePipe";

export class SkeletonView extends ViewContainer {
  override readonly renderPipeId = "triangles";
  override readonly batched = true;

  /**
   * Read together with whiteness only while the triangles are rebuilt, so a change appears after
   * the next show.
   */
  vertexEffect: VertexEffect | null = null;
  whiteness = 0;

  private skeleton: Skeleton | null = null;
  /** Created when the skeleton is first drawn, because many never are. */
  private triangles?: SkeletonTriangles;
  private stale = false;

  constructor() {
    super({ label: "skeleton" });
    // Skeletons have y pointing up, PixiJS down.
    this.scale.y = -1;
  }

  show(skeleton: Skeleton | null) {
    this.skeleton = skeleton;
    this.stale = true;
    this.onViewUpdate();
  }

  get mesh() {
    this.triangles ??= new SkeletonTriangles();
    if (this.stale) {
      this.stale = false;
      this.triangles.whiteness = this.whiteness;
      this.triangles.build(this.skeleton, this.vertexEffect);
    }
    return this.triangles;
  }

  protected override updateBounds() {
    const { _bounds: bounds } = this;
    if (this.skeleton) this.skeleton.measure(bounds);
    else bounds.minX = bounds.minY = bounds.maxX = bounds.maxY = 0;
  }
}
