import { UIComponent, type UIObject, type UIRoot } from "#uikit";
import { globals } from "../../main/globals";
import { LayerDepth } from "../Consts/LayerDepthType";
import { WideWindowBackdrop } from "./WideWindowBackdrop";

/** Heights of the device's screen, in design units. Above `TALL`, full screens leave space at the top for the notch. */
const TALL = 1440;
const VERY_TALL = 1556;
/** Below full screens on tall devices. */
const BOTTOM_MARGIN = 10;
const VERY_TALL_BOTTOM_MARGIN = 32;

export const layerOf = (depth: LayerDepth) => (depth === LayerDepth.PopWindow ? LayerDepth.Window : depth);

/** Within a layer, the screen that was opened last is in front. */
export class Layers {
  private readonly components: UIComponent[] = [];
  private readonly numbers: number[] = [];

  constructor(private readonly root: UIRoot) {
    for (let depth = LayerDepth.Zero; depth <= LayerDepth.GAME_FRAME; depth++) {
      const layer = new UIComponent();
      layer.name = LayerDepth[depth];
      layer.opaque = false;
      this.components.push(root.addChild(layer));
      this.numbers.push(0);
    }
    root.stage.enableRenderGroup(this.get(LayerDepth.MainUI).node);
    new WideWindowBackdrop(root, this.get(LayerDepth.GAME_FRAME));
    this.fit();
  }

  get(depth: LayerDepth) {
    return this.components[layerOf(depth)]!;
  }

  has(component: UIObject) {
    return this.components.includes(component as UIComponent);
  }

  /** For a screen that moves to the front of a layer. */
  takeNumber(depth: LayerDepth) {
    return ++this.numbers[layerOf(depth > 0 ? depth : LayerDepth.Window)]!;
  }

  orderOf(depth: LayerDepth, number: number) {
    return number + 1000 * layerOf(depth);
  }

  frontToBack(depth: LayerDepth): UIObject[] {
    return [...this.get(depth).children].reverse().sort((a, b) => b.sortingOrder - a.sortingOrder);
  }

  sortChildren(depth: LayerDepth) {
    const layer = this.get(depth);
    for (const [index, child] of this.frontToBack(depth).reverse().entries())
      layer.setChildIndex(child, index);
  }

  fit() {
    const { width, height } = this.root;
    for (const layer of this.components) {
      layer.setSize(width, height);
      layer.y = height > TALL ? headHeight() : 0;
    }
  }

  fitScreen(component: UIComponent) {
    const { width, height } = this.root;
    const bottomMargin = height >= VERY_TALL || globals.NO_FIT_HEAD ? VERY_TALL_BOTTOM_MARGIN : BOTTOM_MARGIN;
    component.setSize(width, height > TALL ? height - headHeight() - bottomMargin : height);
  }
}

const headHeight = () => (globals.NO_FIT_HEAD ? 0 : (globals.__SCREEN_HEAD_HEIGHT__ ?? 0));
