import { tweenValue } from "#engine";
import { factory, UIComponent, UILoader, type UIRoot } from "#uikit";
import { BlankComponent } from "../Extends/BlankComponent";
import { UICacheManager } from "../Manager/UICacheManager";
import { UiKitUtil } from "../Utils/UiKitUtil";

/** Also the colour of the page around the client. */
const NIGHT = "#15212B";
const BRONZE = "#84501F";
const EDGE = 4;
/** Hides what the game draws beside its area, even in the widest browser window. */
const SIDE_COVER = { width: 4800, height: 1640, top: -180 };

/** In very wide windows it is continued as a mirror image. */
const VALLEY = { left: "Bg/valleyLeft.jpg", right: "Bg/valleyRight.jpg", width: 1200, height: 1280 };
const LANTERN = { url: "Bg/valleyLantern.png", size: 150, from: 800, to: 60, sway: 26 };
/** X position, seconds to the top, and scale. The outer ones are only visible in very wide windows. */
const LANTERNS = [
  [-250, 62, 0.5],
  [-560, 78, 0.36],
  [-900, 70, 0.44],
  [900, 84, 0.34],
  [1290, 66, 0.48],
  [1700, 74, 0.4],
] as const;

/** Opacity of the landscape. */
const LIGHT = { open: 0.9, veiled: 0.3, seconds: 0.2 };

/**
 * The dark background of a pop-up. While one is visible, the landscape is darker too, and a tap there counts as one on
 * the veil.
 */
class Veil extends UIComponent {
  static readonly seen = new Set<Veil>();
  static onChange = () => {};

  constructor() {
    super();
    this.node.addComponent(BlankComponent).LifeCallBack = {
      onEnable: () => this.setShown(true),
      onDisable: () => this.setShown(false),
    };
  }

  private setShown(isSeen: boolean) {
    if (isSeen) Veil.seen.add(this);
    else Veil.seen.delete(this);
    Veil.onChange();
  }

  override containsPoint(_x: number, y: number) {
    return super.containsPoint(0, y);
  }
}

factory.roles.veil = Veil;

export class WideWindowBackdrop {
  private readonly valley: UILoader[] = [];
  private light = 0;
  private stopChange = () => {};

  constructor(
    private readonly root: UIRoot,
    private readonly frame: UIComponent,
  ) {
    for (const x of [-SIDE_COVER.width, root.width]) {
      const side = frame.addChild(UiKitUtil.createGraph(SIDE_COVER.width, SIDE_COVER.height, 0, "", NIGHT));
      side.setPosition(x, SIDE_COVER.top);
      // Taps go through to an open veil.
      const baseContainsPoint = side.containsPoint;
      side.containsPoint = (x, y) => Veil.seen.size === 0 && baseContainsPoint.call(side, x, y);
    }
    Veil.onChange = () => this.changeLight();
    // The size of the UI's root may stay the same when that of the window changes.
    root.stage.onFit(() => this.paint());
    this.paint();
  }

  private paint() {
    const { root, frame, valley } = this;
    if (valley.length > 0 || root.stage.width <= root.width + 2 * EDGE) return;
    UICacheManager.initViewLoadData(frame.name, frame.name);
    frame.belong = frame.name;
    const { left, right, width, height } = VALLEY;
    for (const [url, x, direction] of [
      [left, -width, 1],
      [left, -width, -1],
      [right, root.width, 1],
      [right, root.width + 2 * width, -1],
    ] as const) {
      const part = this.picture(url, width, height);
      part.setScale(direction, 1);
      part.setPosition(x, 0);
      valley.push(part);
    }
    for (const [index, [x, seconds, scale]] of LANTERNS.entries()) {
      const size = LANTERN.size * scale;
      this.rise(this.picture(LANTERN.url, size, size), x, seconds, (index * 0.37) % 1);
    }
    for (const x of [-EDGE, root.width])
      frame.addChild(UiKitUtil.createGraph(EDGE, height, 0, "", BRONZE)).setPosition(x, 0);
  }

  private picture(url: string, width: number, height: number) {
    const picture = Object.assign(this.frame.addChild(new UILoader()), { touchable: false, alpha: 0 });
    picture.fill = "scaleFree";
    picture.setSize(width, height);
    picture.setURL(url, () => this.changeLight());
    return picture;
  }

  /** `start`: fraction of the way. */
  private rise(lantern: UILoader, x: number, seconds: number, start = 0) {
    const { from, to, sway } = LANTERN;
    tweenValue(start, 1, seconds * (1 - start), {
      ease: "linear",
      onStep: (share) => {
        lantern.setPosition(x + sway * Math.sin(9 * share), from + (to - from) * share);
        lantern.alpha = this.light * Math.min(1, 6 * share, 6 * (1 - share));
      },
      onEnd: () => this.rise(lantern, x, seconds),
    });
  }

  private changeLight() {
    if (this.valley.length === 0) return;
    this.stopChange();
    const light = Veil.seen.size > 0 ? LIGHT.veiled : LIGHT.open;
    this.stopChange = tweenValue(this.light, light, LIGHT.seconds, {
      onStep: (alpha) => {
        this.light = alpha;
        for (const picture of this.valley) picture.alpha = alpha;
      },
    });
  }
}
