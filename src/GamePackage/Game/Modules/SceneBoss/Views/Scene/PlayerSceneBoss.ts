import type { SpineObj } from "#core";
import { binderOf, ModelManager, SpineManager } from "#game";
import { type BossRow, bossName, rebornText, showBoss } from "../../shared";

/** A beast's own size on the map. */
const SCALE = 0.4;
/** Of the map. */
const MIDDLE = 720;
const PLACING = 0.1;
/** Under which the skeleton's load is awaited. */
const LABELS = 42;

/** A great beast on its clearing, or the time until it is back. */
export class PlayerSceneBoss extends binderOf("SceneBoss/SceneBossBoss") {
  declare _args: BossRow;
  private sceneId = 0;

  get bossInfo() {
    return this._args;
  }

  populate(sceneId: number) {
    const { ldPlayer, lblName, pgBossHp } = this.ui;
    this.sceneId = sceneId;
    lblName.text = bossName(this.bossInfo);
    pgBossHp.max = 100;
    // All look at the road in the middle.
    const way = this.bossInfo.pos[0] < MIDDLE ? 1 : -1;
    const figure = showBoss(ldPlayer, this.bossInfo, way * SCALE);
    figure?.whenLoaded(() => this.scheduleOnce(() => this.placeLabels(figure), PLACING), LABELS);
    this.schedule(this.updateHp, 1);
    this.updateHp();
  }

  /** Life and name over its head. */
  private placeLabels(figure: SpineObj) {
    const { lblName, pgBossHp } = this.ui;
    if (!figure.isValid) return;
    const top = Math.abs(SpineManager.getBonPosition(figure, "hanging_point").y - figure.y) * figure.scaleY;
    pgBossHp.y = -top - pgBossHp.height;
    lblName.y = pgBossHp.y - lblName.height;
  }

  readonly updateHp = () => {
    const { SceneBossMainModel: model } = ModelManager;
    const { bossIndex, hp } = this.bossInfo;
    const status = model.getBossStatus(this.sceneId, bossIndex);
    const { pgBossHp, ldPlayer, lblRebornTIme } = this.ui;
    const isAsleep = status.resurrectionTime > 0;
    if (!isAsleep && this.view.pageOf("live") === "asleep") this.view.play("wakes");
    this.view.turn({ live: isAsleep ? "asleep" : "awake" });
    ldPlayer.visible = !isAsleep;
    lblRebornTIme.text = rebornText(status);
    const share = (100 * model.sceneModel.hpOf(bossIndex)) / Number(hp);
    pgBossHp.value = share;
    pgBossHp.ui.title.text = `${Math.round(share)}%`;
  };

  updateZOrder() {
    this.view.sortingOrder = this.view.y;
  }
}
