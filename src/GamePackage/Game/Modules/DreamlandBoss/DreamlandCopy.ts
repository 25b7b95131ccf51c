import { LayerDepth, type ScheduleHandle, Scheduler, StringUtil, ViewManager } from "#core";
import { BigNumUtil, BindManager, DynamicConfigData, ModelManager, RollTips, TimeLib } from "#game";
import type { Part } from "#uikit";
import { wavesOf } from "../Battle/Const/fightRowTypes";
import { FightPrizePanel } from "../Battle/FightPrizePanel";
import { SharedBossBattle } from "../Battle/SharedBossBattle";
import { BossLevels } from "../Battle/sharedBossHealth";

const HUNDRED_PERCENT = 10_000;
/** Seconds. */
const REPORT_INTERVAL = 10;

/**
 * The fight ends at a fixed time of the day at the latest. When the player's own heroes have fallen, the other players'
 * heroes fight on.
 */
export class DreamlandCopy extends SharedBossBattle<Part<"DreamlandBoss/DreamlandFightView">> {
  /** The boss's level at the beginning of the fight. */
  hardLv = 1;
  private readonly model = ModelManager.DreamlandBossModel;
  private reportTimer?: ScheduleHandle;
  private readonly prize = BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame);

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
    const levels = Object.values(DynamicConfigData.t_FactionLimitBoss).filter(
      ({ hardLv }) => hardLv >= this.hardLv,
    );
    this.extraParam = {
      monsterAttributeList: levels.map(({ healthValue, attcackValue }) => [healthValue, attcackValue]),
    };
    this.battleObj.setCopyLevel(this.hardLv);
    this.battleObj.battleUtil.bossLevel = this.hardLv;
    const fight = this.fightRow(this.row.fightId);
    const [[foe]] = wavesOf(fight);
    this.prize.setMilestones(levels.map(({ hardLv }) => ({ foe, text: `Lv.${hardLv}` })));
    this.begin(fight);
    this.uiCom.ui.time_bar.max = this.model.continueTime;
    this.keepDrawing();
    this.reportTimer = Scheduler.schedule(() => {
      if (this.myTotalHurtVal > 0) this.model.reqScoreSoFar(this.myTotalHurtVal, this.percent);
    }, REPORT_INTERVAL);
  }

  override onBattleCountdown() {
    const { time_bar, txt_time } = this.uiCom.ui;
    const left = this.model.secondsLeft;
    time_bar.value = left;
    txt_time.text = DynamicConfigData.Desc.Offer_Copy_Time + TimeLib.GetMinSecTime(left);
    if (left === 0) this.finish();
  }

  override onBossSubHp(...wound: Parameters<SharedBossBattle<never>["onBossSubHp"]>) {
    super.onBossSubHp(...wound);
    this.battleObj.battleUtil.bossLevel = this.boss.curBossLv;
  }

  protected override updateUI() {
    super.updateUI();
    this.prize.reach(this.boss.curBossLv - this.hardLv);
    this.uiCom.ui.txt_own.text = BigNumUtil.bigToStr(this.myTotalHurtVal);
  }

  override onBattleWin() {
    this.finish();
  }

  /** All heroes are defeated. If instead the battle's own time limit is up, the entrance window opens again. */
  override onBattleLose() {
    this.finish(this.battleObj.battleUtil.heroQueue.getObjCount() === 0);
  }

  override onBattleExit() {
    // After a lost connection, the player may log in again and fight on.
    if (ViewManager.hadEnterGame) this.finish(false);
  }

  private get percent() {
    return Math.floor((HUNDRED_PERCENT * this.myTotalHurtVal) / this.row.healthValue);
  }

  finish(staysAway = true) {
    if (this.isFinished) return;
    this.isFinished = true;
    this.stopDrawing();
    Scheduler.unschedule(this.reportTimer);
    const windowsBefore = openWindowNames();
    this.model.reqBossLimitSync(this.myTotalHurtVal, this.percent, () => {
      if (staysAway) RollTips.show(DynamicConfigData.Desc.dream_over);
      // The player may have gone elsewhere meanwhile.
      else if (
        ViewManager.hadEnterGame &&
        ModelManager.GuildModel.guildHave &&
        openWindowNames() === windowsBefore
      )
        ViewManager.open("DreamlandEnterView");
    });
  }
}

/** Without the fight, the chat, alerts and toasts. */
const openWindowNames = () =>
  [...ViewManager.getAllLayerTopWindow(["DreamlandFightView"])]
    .filter(([depth]) => depth <= LayerDepth.PopWindow)
    .map(([, { window }]) => window._viewName)
    .join();

export function titleOf(hardLv: number) {
  const { monsterName } = ModelManager.DreamlandBossModel.getTodayBoss();
  return StringUtil.format(DynamicConfigData.Desc.dream_title, monsterName, hardLv);
}
