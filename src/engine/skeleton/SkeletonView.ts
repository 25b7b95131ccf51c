import { ViewContainer } from "pixi.js";
import type { Skeleton } from "./Skeleton";
import { SkeletonTriangles, type VertexEffect } from "./SkeletonTriangles";
import "./SkeletonPipe";

/** PixiJS view of a skeleton. It is batched together with its neighbours. */
export class SkeletonView extends ViewContainer {
  override readonly renderPipeId = "skeleton";
  override readonly batched = true;

  vertexEffect: VertexEffect | null = null;
  whiteness = 0;

  private skeleton: Skeleton | null = null;
  /** The triangles to draw. Created when the skeleton is first drawn, because many skeletons never are. */
  private triangles?: SkeletonTriangles;
  private stale = false;

  constructor() {
    super({ label: "skeleton" });
    // Skeletons have y pointing up, PixiJS down.
    this.scale.y = -1;
  }

  /** Draws the skeleton in its current pose. */
  show(skeleton: Skeleton | null) {
    this.skeleton = skeleton;
    this.stale = true;
    this.onViewUpdate();
  }

  /** The triangles of the skeleton. They are updated only when somebody reads them. */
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
