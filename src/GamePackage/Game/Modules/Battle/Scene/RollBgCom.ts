import { UICacheManager } from "#core";
import type { Node } from "#engine";
import { binderOf } from "#game";
import type { UILoader } from "#uikit";
import type { BattleTimerManager } from "../Manager/BattleTimerManager";

const PIC_WIDTH = 1440;
/** The landscape reaches so far beyond the left edge, for when the field shakes. */
const OVERHANG = 40;

const layerPicture = (map: number, layer: number | "sky" | "ground") => `Map/${map}_${layer}.png`;

/** All pictures of a landscape. */
export const landscapePictures = (map: number) =>
  ([1, 2, 3, "sky"] as const).map((layer) => layerPicture(map, layer));

/** The landscape behind a fight: three layers that roll by, the further away the slower. */
export class RollBgCom extends binderOf("BattleScene/BgComponent") {
  /** Of the front layer, in units a battle second. At 0 the landscape follows whom it is bound to. */
  rollSpeed = 0;
  /** Is told how far the front layer has moved in a step. */
  externalFunc?: (distance: number) => void;
  /** From the front to the back; in each the left tile comes first. */
  private bgList: UILoader[][] = [];
  /** Below the front tiles, and rolling with them. */
  private ground: UILoader[] = [];
  /** Whose front layer shows. */
  private front = 0;
  /** Who keep the pictures: the landscape that shows, and the last one, which shows until this one has come. */
  private owners: string[] = [];
  private bound?: { target: Node; x: number };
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

  /** `layers` are those to change, 1 being the front; all, if there are none. */
  setBg(map: number, layers: readonly number[] = []) {
    if (map <= 0) return;
    // Single layers stay for as long as the fight.
    const owner = layers.length === 0 ? this.enter(map) : undefined;
    const show = (tile: UILoader, layer: number | "sky") => {
      tile.belong = owner;
      tile.url = layerPicture(map, layer);
    };
    this.bgList.forEach((tiles, index) => {
      if (layers.length > 0 && !layers.includes(index + 1)) return;
      for (const tile of tiles) show(tile, index + 1);
      // A tall screen shows more sky than the back layer has.
      if (tiles === this.bgList.at(-1)) show(this.ui.loader_sky, "sky");
      if (index === 0) this.front = map;
    });
  }

  /** Opens a landscape's book. A fight that never ends leaves one after the other, and would keep them all. */
  private enter(map: number) {
    const owner = `${this.view.belong}: ${map}`;
    UICacheManager.initViewLoadData(owner);
    this.owners = [owner, ...this.owners.filter((other) => other !== owner)];
    for (const left of this.owners.splice(2)) UICacheManager.clearViewLoadData(left);
    return owner;
  }

  /** What lies before the front layer, for a field that stands above the foot of its stage. */
  showGround(isSeen: boolean) {
    for (const tile of this.ground) {
      tile.belong = this.owners[0];
      tile.url = isSeen ? layerPicture(this.front, "ground") : "";
    }
  }

  get hasFront() {
    return this.front > 0;
  }

  /** From where it stands now; without a target the landscape stands still. */
  follow(target?: Node) {
    this.bound = target && { target, x: target.x };
  }

  onUpdate(dt: number) {
    const { bound } = this;
    if (this.rollSpeed !== 0) this.roll(this.rollSpeed * dt);
    else if (bound?.target.isValid) {
      this.roll(bound.x - bound.target.x);
      bound.x = bound.target.x;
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
