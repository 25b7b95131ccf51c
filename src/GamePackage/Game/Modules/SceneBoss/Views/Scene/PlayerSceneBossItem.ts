/*
 * Shows one boss's name, level, health or waking time, and whether the player follows it.
 * `populate` fills in what is fixed and starts `updateHp`, which then reads the changing values
 * from the models every second. The number of fighters isn't polled but set from outside through
 * `populateFightNum` and `handleBossDead`.
 */
import { StringUtil } from "#core";
import { binderOf, DynamicConfigData, ModelManager } from "#game";
import type { UIEvent } from "#uikit";
import { KitEvent } from "#uikit";
import { bossHeadPicture, bossName, bossRow, rebornText } from "../../bossDisplay";
import type { BossStatus } from "../../SceneBossMainModel";

/** A boss in the list over the map. */
export class PlayerSceneBossItem extends binderOf("SceneBoss/SceneBossItem") {
  declare _args: BossStatus;
  private sceneId = 0;
  private wasAsleep = false;

  /**
   * The listeners are added here because `populate` runs again after each change of following and
   * would add them twice.
   */
  override _initOnce() {
    const { imgConcern, imgUnconcern } = this.ui.follow.ui;
    for (const mark of [imgConcern, imgUnconcern]) {
      // Keeps a touch on the mark from also reaching the item around it.
      mark.on(KitEvent.TouchBegin, (event: UIEvent) => event.stopPropagation());
      mark.addSingleTapListener(() => this.follow());
    }
  }

  populate(sceneId: number) {
    const { bossId } = this._args;
    const row = bossRow(bossId);
    const { concern } = ModelManager.SceneBossMainModel.getBossStatus(sceneId, bossId);
    const { iconHead, lblName, pgBossHp } = this.ui;
    this.sceneId = sceneId;
    this.ui.follow.setPages({ concern: concern ? "yes" : "no" });
    lblName.text = `Lv.${row.level} ${bossName(row)}`;
    iconHead.url = bossHeadPicture(row);
    pgBossHp.max = 100;
    this.schedule(this.updateHp, 1);
    this.updateHp();
  }

  /**
   * An arrow function, so `this` still holds when the scheduler calls it.
   */
  readonly updateHp = () => {
    const { SceneBossMainModel: model } = ModelManager;
    const { bossId } = this._args;
    const status = model.getBossStatus(this.sceneId, bossId);
    const isAsleep = status.resurrectionTime > 0;
    const { pgBossHp, lblCD } = this.ui;
    this.view.setPages({ live: isAsleep ? "asleep" : "awake" });
    lblCD.text = rebornText(status);
    // With 500 of 2000 HP left this gives 25, matching the bar's maximum of 100.
    const share = (100 * model.sceneModel.hpOf(bossId)) / Number(bossRow(bossId).hp);
    pgBossHp.value = share;
    pgBossHp.ui.title.text = `${Math.round(share)}%`;
    // Asks once, at the change from asleep to awake, not on every tick. A boss that is awake when
    // first drawn causes no request.
    if (this.wasAsleep && !isAsleep) model.reqGetRebornTimes(this.sceneId);
    this.wasAsleep = isAsleep;
  };

  private follow() {
    const { SceneBossMainModel: model } = ModelManager;
    const { bossId } = this._args;
    const { concern } = model.getBossStatus(this.sceneId, bossId);
    // Shows the opposite of the stored value at once; `redraw` later sets the mark from the model
    // again.
    this.ui.follow.setPages({ concern: concern ? "no" : "yes" });
    const redraw = this.whileOpen(() => this.populate(this.sceneId));
    if (concern) model.unConcernBoss(this.sceneId, bossId, redraw);
    else model.concernBoss(this.sceneId, bossId, redraw);
  }

  populateFightNum(count: number) {
    this.ui.num.text = StringUtil.format(DynamicConfigData.Desc.SceneBoss_people, count);
    this.ui.lblPlayerCount.text = DynamicConfigData.Desc.SceneBoss_Desc14 + count;
  }

  handleBossDead(bossIndex: number) {
    if (bossIndex === this._args.bossId) this.populateFightNum(0);
  }
}
