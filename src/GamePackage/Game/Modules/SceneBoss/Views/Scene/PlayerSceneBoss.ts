import type { SpineObj } from "#core";
import { binderOf, ModelManager, SpineManager } from "#game";
import { type BossRow, bossName, rebornText, showBoss } from "../../bossDisplay";
import type { MapPoint } from "../../SceneBossSceneModel";
import type { MapArea } from "./avoidNameOverlap";

const SCALE = 0.4;
/** x of the map's centre. */
const MIDDLE = 720;
const PLACE_DELAY = 0.1;
/** How far the figure extends to each side of its feet, and below them. */
const FIGURE = { side: 130, below: 30 };
const LABEL_WIDTH = 180;
/** Callbacks that wait for the same skeleton need different tags. */
const LABEL_TAG = 42;

/** A boss on the map of its valley, or the time until it wakes. */
export class PlayerSceneBoss extends binderOf("SceneBoss/SceneBossBoss") {
  declare _args: BossRow;
  private sceneId = 0;
  /** y of the HP bar above the boss's head. */
  private top = 0;
  private wakingTimeTop = 0;

  get bossInfo() {
    return this._args;
  }

  populate(sceneId: number) {
    const { ldPlayer, lblName, pgBossHp, lblRebornTIme } = this.ui;
    this.sceneId = sceneId;
    this.top = pgBossHp.y;
    this.wakingTimeTop = lblRebornTIme.y;
    lblName.text = bossName(this.bossInfo);
    pgBossHp.max = 100;
    // So that all bosses face the road in the middle.
    const direction = this.bossInfo.pos[0] < MIDDLE ? 1 : -1;
    const figure = showBoss(ldPlayer, this.bossInfo, direction * SCALE);
    figure?.whenLoaded(() => this.scheduleOnce(() => this.placeLabels(figure), PLACE_DELAY), LABEL_TAG);
    this.schedule(this.updateHp, 1);
    this.updateHp();
  }

  private placeLabels(figure: SpineObj) {
    const { pgBossHp } = this.ui;
    if (!figure.isValid) return;
    const top = Math.abs(SpineManager.getBonPosition(figure, "hanging_point").y - figure.y) * figure.scaleY;
    this.top = pgBossHp.y = -top - pgBossHp.height;
    this.placeName();
  }

  private placeName() {
    const { lblName, pgBossHp, lblRebornTIme } = this.ui;
    lblName.y = (this.isAsleep ? lblRebornTIme : pgBossHp).y - lblName.height;
  }

  private get isAsleep() {
    return this.view.pageOf("live") === "asleep";
  }

  readonly updateHp = () => {
    const { SceneBossMainModel: model } = ModelManager;
    const { bossIndex, hp } = this.bossInfo;
    const status = model.getBossStatus(this.sceneId, bossIndex);
    const { pgBossHp, ldPlayer, lblRebornTIme } = this.ui;
    const isAsleep = status.resurrectionTime > 0;
    if (!isAsleep && this.isAsleep) this.view.play("wakes");
    this.view.setPages({ live: isAsleep ? "asleep" : "awake" });
    this.placeName();
    ldPlayer.visible = !isAsleep;
    lblRebornTIme.text = rebornText(status);
    const share = (100 * model.sceneModel.hpOf(bossIndex)) / Number(hp);
    pgBossHp.value = share;
    pgBossHp.ui.title.text = `${Math.round(share)}%`;
  };

  isAt({ x, y }: MapPoint) {
    const [ownX, ownY] = this.bossInfo.pos;
    const height = y - ownY;
    return !this.isAsleep && Math.abs(x - ownX) < FIGURE.side && height > -FIGURE.below && height < -this.top;
  }

  updateZOrder() {
    this.view.sortingOrder = this.view.y;
  }

  /** The name with the HP bar or waking time, before `shiftLabel` moves them. */
  get label(): MapArea {
    const { lblName, pgBossHp, lblRebornTIme } = this.ui;
    const { x, y } = this.view;
    const [top, low] = this.isAsleep ? [this.wakingTimeTop, lblRebornTIme] : [this.top, pgBossHp];
    return {
      x: x - LABEL_WIDTH / 2,
      y: y + top - lblName.height,
      width: LABEL_WIDTH,
      height: lblName.height + low.height,
    };
  }

  shiftLabel({ x, y }: MapPoint) {
    const { lblName, pgBossHp, lblRebornTIme } = this.ui;
    for (const part of [lblName, pgBossHp, lblRebornTIme]) part.x = x - part.width / 2;
    pgBossHp.y = this.top + y;
    lblRebornTIme.y = this.wakingTimeTop + y;
    this.placeName();
  }
}
