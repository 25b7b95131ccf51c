import { ViewContainer } from "pixi.js";
import type { Skeleton } from "./Skeleton";
import { SkeletonMesh, type VertexEffect } from "./SkeletonMesh";
import "./SkeletonPipe";

/** Draws one figure, in one go with its neighbours as long as they share textures. */
export class SkeletonView extends ViewContainer {
  override readonly renderPipeId = "skeleton";
  override readonly batched = true;

  vertexEffect: VertexEffect | null = null;
  whiteness = 0;

  private skeleton: Skeleton | null = null;
  /** Many figures are never drawn. */
  private triangles?: SkeletonMesh;
  private stale = false;

  constructor() {
    super({ label: "skeleton" });
    // The one place where a skeleton's y, which grows upward, meets PixiJS.
    this.scale.y = -1;
  }

  /** Draws the skeleton as it stands now. */
  show(skeleton: Skeleton | null) {
    this.skeleton = skeleton;
    this.stale = true;
    this.onViewUpdate();
  }

  /** The figure's triangles, brought up to date only when somebody looks. */
  get mesh() {
    this.triangles ??= new SkeletonMesh();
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
