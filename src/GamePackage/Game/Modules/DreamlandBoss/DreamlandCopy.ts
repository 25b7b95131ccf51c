import { StringUtil, ViewManager } from "#core";
import { BigNumUtil, DynamicConfigData, ModelManager, RollTips, TimeLib } from "#game";
import type { Part } from "#uikit";
import { BossLevels } from "../Battle/BossLevels";
import { CrowdBattle } from "../Battle/CrowdBattle";

const WHOLE = 10_000;

/** The mode of the dream: by the clock of the day, not of the battle, and until nobody stands any more. */
export class DreamlandCopy extends CrowdBattle<Part<"DreamlandBoss/DreamlandFightView">> {
  /** The difficulty, where the boss begins. */
  hardLv = 1;
  private readonly model = ModelManager.DreamlandBossModel;

  setBossData(hardLv: number) {
    this.hardLv = hardLv;
    this.boss = new BossLevels(DynamicConfigData.t_FactionLimitBoss, hardLv);
    this.uiCom.ui.txttitle.text = titleOf(hardLv);
    this.showBoss();
    return this;
  }

  private get row() {
    return DynamicConfigData.t_FactionLimitBoss[this.hardLv];
  }

  override onBattleInit() {
    const levels = Object.values(DynamicConfigData.t_FactionLimitBoss);
    this.extraParam = {
      monsterAttributeList: levels
        .filter(({ hardLv }) => hardLv >= this.hardLv)
        .map(({ healthValue, attcackValue }) => [healthValue, attcackValue]),
    };
    this.battleObj.setCopyLevel(this.hardLv);
    this.begin(this.fightRow(this.row.fightId));
    this.uiCom.ui.time_bar.max = this.model.continueTime;
    this.keepDrawing();
  }

  override onBattleCountdown() {
    const { time_bar, txt_time } = this.uiCom.ui;
    const left = this.model.secondsLeft;
    time_bar.value = left;
    txt_time.text = DynamicConfigData.Desc.Offer_Copy_Time + TimeLib.GetMinSecTime(left);
    if (left === 0) this.finish();
  }

  protected override updateUI() {
    super.updateUI();
    this.uiCom.ui.txt_own.text = BigNumUtil.bigToStr(this.myTotalHurtVal);
  }

  override onBattleWin() {
    this.finish();
  }

  /** Who still stands when the scene's own time is over leads back to the door. */
  override onBattleLose() {
    this.finish(this.battleObj.battleUtil.heroQueue.getObjCount() === 0);
  }

  override onBattleExit() {
    this.finish(false);
  }

  finish(staysAway = true) {
    if (this.isFinished) return;
    this.isFinished = true;
    this.stopDrawing();
    const percent = Math.floor((WHOLE * this.myTotalHurtVal) / this.row.healthValue);
    this.model.reqBossLimitSync(this.myTotalHurtVal, percent, () => {
      if (staysAway) RollTips.show(DynamicConfigData.Desc.dream_over);
      else if (ViewManager.hadEnterGame) ViewManager.open("DreamlandEnterView");
    });
  }
}

export function titleOf(hardLv: number) {
  const { monsterName } = ModelManager.DreamlandBossModel.getTodayBoss();
  return StringUtil.format(DynamicConfigData.Desc.dream_title, monsterName, hardLv);
}
