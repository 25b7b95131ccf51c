import { UICacheManager } from "#core";
import type { Node } from "#engine";
import { binderOf } from "#game";
import { type UILoader, UIRoot } from "#uikit";
import type { BattleTimerManager } from "../Manager/BattleTimerManager";

const PIC_WIDTH = 1440;
/** Beyond the left edge, so that no gap shows when the field shakes. */
const OVERHANG = 40;

type Layer = number | "sky" | "ground";

const layerPicture = (map: number, layer: Layer) => `Map/${map}_${layer}.png`;

/** Only tall screens show the ground. */
export function landscapePictures(map: number) {
  const layers: Layer[] = [1, 2, 3, "sky"];
  const { stage } = UIRoot.instance;
  if (stage.height > stage.designHeight) layers.push("ground");
  return layers.map((layer) => layerPicture(map, layer));
}

/** The background of a fight: three layers that scroll, the more distant the slower. */
export class RollBgCom extends binderOf("BattleScene/BgComponent") {
  /** Of the front layer, in units per battle second. At 0 the background follows the fighter set by `follow`. */
  rollSpeed = 0;
  /** Called with the distance that the front layer has moved in a step. */
  externalFunc?: (distance: number) => void;
  /** Tiles of each layer: the front layer and the left tile come first. */
  private bgList: UILoader[][] = [];
  /** Scrolls with the front layer. */
  private ground: UILoader[] = [];
  /** Id of the map that the front layer shows. */
  private front = 0;
  /**
   * Names under which pictures were loaded: for the current background, and for the previous one, which stays visible
   * until the new one is loaded.
   */
  private owners: string[] = [];
  private followed?: { target: Node; x: number };
  private stop?: () => void;

  override _initUI() {
    const { ui } = this;
    this.bgList = [
      [ui.loader_bg_lv1_1, ui.loader_bg_lv1_2],
      [ui.loader_bg_lv2_1, ui.loader_bg_lv2_2],
      [ui.loader_bg_lv3_1, ui.loader_bg_lv3_2],
    ];
    this.ground = [ui.loader_ground_1, ui.loader_ground_2];
    this.view.sortingOrder = -99999;
  }

  override _exit() {
    this.stop?.();
    for (const owner of this.owners) UICacheManager.clearViewLoadData(owner);
  }

  start(clock: BattleTimerManager) {
    const listener = clock.listen((dt) => this.onUpdate(dt));
    this.stop = () => clock.ignore(listener);
  }

  /** `layers`: 1 is the front one. */
  setBg(map: number, layers: readonly number[] = []) {
    if (map <= 0) return;
    // If only some layers are replaced, their pictures stay in memory until the scene closes.
    const owner = layers.length === 0 ? this.registerPictures(map) : undefined;
    const show = (tile: UILoader, layer: number | "sky") => {
      tile.belong = owner;
      tile.url = layerPicture(map, layer);
    };
    this.bgList.forEach((tiles, index) => {
      if (layers.length > 0 && !layers.includes(index + 1)) return;
      for (const tile of tiles) show(tile, index + 1);
      // A tall screen shows more sky than the back layer covers.
      if (tiles === this.bgList.at(-1)) show(this.ui.loader_sky, "sky");
      if (index === 0) this.front = map;
    });
  }

  /** Also releases older pictures: an endless fight would otherwise keep all in memory. */
  private registerPictures(map: number) {
    const owner = `${this.view.belong}: ${map}`;
    UICacheManager.initViewLoadData(owner);
    this.owners = [owner, ...this.owners.filter((other) => other !== owner)];
    for (const left of this.owners.splice(2)) UICacheManager.clearViewLoadData(left);
    return owner;
  }

  /** Below the front layer, for a battlefield that was moved up on a tall screen. */
  showGround(isSeen: boolean) {
    for (const tile of this.ground) {
      tile.belong = this.owners[0];
      tile.url = isSeen ? layerPicture(this.front, "ground") : "";
    }
  }

  get hasFront() {
    return this.front > 0;
  }

  follow(target?: Node) {
    this.followed = target && { target, x: target.x };
  }

  onUpdate(dt: number) {
    const { followed } = this;
    if (this.rollSpeed !== 0) this.roll(this.rollSpeed * dt);
    else if (followed?.target.isValid) {
      this.roll(followed.x - followed.target.x);
      followed.x = followed.target.x;
    }
  }

  private roll(distance: number) {
    this.bgList.forEach((tiles, index) => {
      const [left, right] = tiles;
      left.x -= distance / (index + 1);
      right.x = left.x + PIC_WIDTH;
      if (left.x >= -PIC_WIDTH - OVERHANG) return;
      left.x = right.x + PIC_WIDTH;
      tiles.reverse();
    });
    this.ground.forEach((tile, i) => {
      tile.x = this.bgList[0][i].x;
    });
    this.externalFunc?.(distance);
  }
}
