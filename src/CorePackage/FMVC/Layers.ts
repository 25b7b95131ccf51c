import { UIComponent, UILoader, type UIObject, type UIRoot } from "#uikit";
import { values } from "../../main/values";
import { LayerDepth } from "../Consts/LayerDepthType";
import { UICacheManager } from "../Manager/UICacheManager";
import { UiKitUtil } from "../Utils/UiKitUtil";

/** From this height on a screen counts as tall, and leaves the device its head. */
const TALL = 1440;
const VERY_TALL = 1556;
/** What full screens leave free at the foot of a tall screen. */
const FOOT = 10;
const VERY_TALL_FOOT = 32;

/** As the page around the client. */
const NIGHT = "#15212B";
const BRONZE = "#84501F";
/** What a wide screen shows beside the game, every second time mirrored so that it joins itself. */
const SCENERY = { url: "Bg/sides.jpg", width: 720, height: 1600, top: -320, alpha: 0.3 };
const EDGE = 4;

/** Where a window of this depth stands: pop-ups stand among the windows. */
export const layerOf = (depth: LayerDepth) => (depth === LayerDepth.PopWindow ? LayerDepth.Window : depth);

/** The layers of the screen, made once. What is opened or touched last in a layer stands in front. */
export class Layers {
  private readonly components: UIComponent[] = [];
  private readonly numbers: number[] = [];
  private hasScenery = false;

  constructor(private readonly root: UIRoot) {
    for (let depth = LayerDepth.Zero; depth <= LayerDepth.GAME_FRAME; depth++) {
      const layer = new UIComponent();
      layer.name = LayerDepth[depth];
      layer.opaque = false;
      this.components.push(root.addChild(layer));
      this.numbers.push(0);
    }
    root.stage.drawApart(this.get(LayerDepth.MainUI).node);
    this.hideSides();
    this.fit();
    // A screen that becomes wide may leave the root as it is.
    root.stage.onFit(() => this.paintSides());
    this.paintSides();
  }

  get(depth: LayerDepth) {
    return this.components[layerOf(depth)]!;
  }

  has(component: UIObject) {
    return this.components.includes(component as UIComponent);
  }

  /** The next number of a layer: the larger, the further in front. */
  takeNumber(depth: LayerDepth) {
    return ++this.numbers[layerOf(depth > 0 ? depth : LayerDepth.Window)]!;
  }

  orderOf(depth: LayerDepth, number: number) {
    return number + 1000 * layerOf(depth);
  }

  frontToBack(depth: LayerDepth): UIObject[] {
    return [...this.get(depth).children].reverse().sort((a, b) => b.sortingOrder - a.sortingOrder);
  }

  /** Gives the children of a layer the places that their order gives them on the screen. */
  sortChildren(depth: LayerDepth) {
    const layer = this.get(depth);
    for (const [index, child] of this.frontToBack(depth).reverse().entries())
      layer.setChildIndex(child, index);
  }

  /** After the screen has changed its size. */
  fit() {
    const { width, height } = this.root;
    for (const layer of this.components) {
      layer.setSize(width, height);
      layer.y = height > TALL ? headHeight() : 0;
    }
  }

  /** Gives a full screen the room that the device leaves it. */
  fitScreen(component: UIComponent) {
    const { width, height } = this.root;
    const foot = height >= VERY_TALL || values.NO_FIT_HEAD ? VERY_TALL_FOOT : FOOT;
    component.setSize(width, height > TALL ? height - headHeight() - foot : height);
  }

  private hideSides() {
    const frame = this.get(LayerDepth.GAME_FRAME);
    for (const x of [-1440, this.root.width]) {
      const side = frame.addChild(UiKitUtil.createGraph(1440, 1640, 0, "", NIGHT));
      side.setPosition(x, -180);
    }
  }

  /** Once, when there are any to see. */
  private paintSides() {
    if (this.hasScenery || this.root.stage.width <= this.root.width + 2 * EDGE) return;
    const frame = this.get(LayerDepth.GAME_FRAME);
    const { url, width, height, top, alpha } = SCENERY;
    this.hasScenery = true;
    UICacheManager.initViewLoadData(frame.name, frame.name);
    frame.belong = frame.name;
    for (const place of [-2, -1, 1, 2]) {
      const isMirrored = place === -1 || place === 2;
      const picture = Object.assign(frame.addChild(new UILoader()), { touchable: false, alpha, url });
      picture.fill = "scaleFree";
      picture.setSize(width, height);
      picture.setScale(isMirrored ? -1 : 1, 1);
      picture.setPosition((place + Number(isMirrored)) * width, top);
    }
    for (const x of [-EDGE, this.root.width])
      frame.addChild(UiKitUtil.createGraph(EDGE, height, 0, "", BRONZE)).setPosition(x, top);
  }
}

const headHeight = () => (values.NO_FIT_HEAD ? 0 : (values.__SCREEN_HEAD_HEIGHT__ ?? 0));
