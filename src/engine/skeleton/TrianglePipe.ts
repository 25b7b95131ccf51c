/*
 * Connects skeleton views to PixiJS's batching. When a view has changed, validateRenderable
 * compares its mesh with the elements that were batched before. If they no longer fit,
 * addRenderable adds them anew, otherwise updateRenderable refreshes them in place. All three
 * share the elements that ViewData keeps per view and renderer.
 */
import { ExtensionType, extensions, type InstructionSet, type Renderer, type RenderPipe } from "pixi.js";
import { MeshElement, SkeletonBatcher } from "./SkeletonBatcher";
import type { SkeletonView } from "./SkeletonView";

/** Passes triangles to their batcher: those of skeletons, nine-slice pictures, particles and motion streaks. */
class TrianglePipe implements RenderPipe<SkeletonView> {
  static readonly extension = {
    type: [ExtensionType.WebGLPipes],
    name: "triangles",
  } as const;

  constructor(private readonly renderer: Renderer) {}

  /** True if the batch must be rebuilt. */
  validateRenderable(view: SkeletonView) {
    // Returns before reading mesh, so a hidden view doesn't build triangles here.
    if (view.globalDisplayStatus < SHOWN) return false;
    const { mesh } = view;
    const { elements, count } = this.dataOf(view);
    if (mesh.runCount !== count) return true;
    for (let index = 0; index < count; index++) if (!elements[index]!.fits(mesh.runs[index]!)) return true;
    return false;
  }

  addRenderable(view: SkeletonView, instructionSet: InstructionSet) {
    const { mesh } = view;
    const data = this.dataOf(view);
    data.count = mesh.runCount;
    for (let index = 0; index < mesh.runCount; index++) {
      // Elements are reused from batch to batch, which works because a view keeps the same mesh
      // object for life.
      const element = (data.elements[index] ??= new MeshElement(view, mesh));
      element.take(mesh.runs[index]!);
      this.renderer.renderPipes.batch.addToBatch(element, instructionSet);
    }
  }

  updateRenderable(view: SkeletonView) {
    const { elements, count } = this.dataOf(view);
    for (let index = 0; index < count; index++) elements[index]!._batcher.updateElement(elements[index]!);
  }

  private dataOf(view: SkeletonView): ViewData {
    return (view._gpuData[this.renderer.uid] ??= new ViewData());
  }

  destroy() {}
}

/** PixiJS's flags of a view that is drawn: visible, renderable and not culled. */
const SHOWN = 7;

class ViewData {
  readonly elements: MeshElement[] = [];
  /**
   * Elements in use. The array may hold more, left from when the mesh had more runs.
   */
  count = 0;

  destroy() {
    this.elements.length = this.count = 0;
  }
}

extensions.add(SkeletonBatcher, TrianglePipe);
