import { LayerDepth, type ScheduleHandle, Scheduler, StringUtil, ViewManager } from "#core";
import { BigNumUtil, BindManager, DynamicConfigData, ModelManager, RollTips, TimeLib } from "#game";
import type { Part } from "#uikit";
import { BossLevels } from "../Battle/BossLevels";
import { wavesOf } from "../Battle/Const/fightRows";
import { CrowdBattle } from "../Battle/CrowdBattle";
import { FightPrizePanel } from "../Battle/FightPrizePanel";

const WHOLE = 10_000;
/** Seconds from one word about the damage so far to the next. */
const WORD = 10;

/** The mode of the dream: by the clock of the day, not of the battle, and until nobody stands any more. */
export class DreamlandCopy extends CrowdBattle<Part<"DreamlandBoss/DreamlandFightView">> {
  /** The difficulty, where the boss begins. */
  hardLv = 1;
  private readonly model = ModelManager.DreamlandBossModel;
  private telling?: ScheduleHandle;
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
    this.telling = Scheduler.schedule(() => {
      if (this.myTotalHurtVal > 0) this.model.reqScoreSoFar(this.myTotalHurtVal, this.percent);
    }, WORD);
  }

  override onBattleCountdown() {
    const { time_bar, txt_time } = this.uiCom.ui;
    const left = this.model.secondsLeft;
    time_bar.value = left;
    txt_time.text = DynamicConfigData.Desc.Offer_Copy_Time + TimeLib.GetMinSecTime(left);
    if (left === 0) this.finish();
  }

  override onBossSubHp(...wound: Parameters<CrowdBattle<never>["onBossSubHp"]>) {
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

  /** Who still stands when the scene's own time is over leads back to the door. */
  override onBattleLose() {
    this.finish(this.battleObj.battleUtil.heroQueue.getObjCount() === 0);
  }

  override onBattleExit() {
    this.finish(false);
  }

  private get percent() {
    return Math.floor((WHOLE * this.myTotalHurtVal) / this.row.healthValue);
  }

  finish(staysAway = true) {
    if (this.isFinished) return;
    this.isFinished = true;
    this.stopDrawing();
    Scheduler.unschedule(this.telling);
    const around = surroundings();
    this.model.reqBossLimitSync(this.myTotalHurtVal, this.percent, () => {
      if (staysAway) RollTips.show(DynamicConfigData.Desc.dream_over);
      // Who was sent away in the middle of the fight has no portal any more, and who has gone on needs none.
      else if (ViewManager.hadEnterGame && ModelManager.GuildModel.guildHave && surroundings() === around)
        ViewManager.open("DreamlandEnterView");
    });
  }
}

/** The screens that the fight lies over. */
const surroundings = () =>
  [...ViewManager.getAllLayerTopWindow(["DreamlandFightView"])]
    .filter(([depth]) => depth <= LayerDepth.PopWindow)
    .map(([, { window }]) => window._viewName)
    .join();

export function titleOf(hardLv: number) {
  const { monsterName } = ModelManager.DreamlandBossModel.getTodayBoss();
  return StringUtil.format(DynamicConfigData.Desc.dream_title, monsterName, hardLv);
}
