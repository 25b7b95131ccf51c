import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { BigNumUtil, DynamicConfigData, ModelManager, nameText, TimeLib } from "#game";
import { escapeMarkup, type Part } from "#uikit";
import { battleTimeOf, WindowBattle } from "../Battle/FightWindow";
import { BossLevels } from "./BossLevels";
import { damageText, rankText } from "./standings";

/** Seconds between two drawings of the numbers, and of the bar's way to its new value. */
const REFRESH = 0.5;
const BAR_RUN = 0.1;
const COLORS = 5;

/** The mode of the offer boss: all blows wear the boss down, the player's own are the score. */
export class BattleOfferCopy extends WindowBattle<Part<"OfferRewardBoss/OfferBattleView">> {
  bossId = 0;
  /** The difficulty. */
  level = 0;
  myTotalHurtVal = 0;
  totalHurtVal = 0;
  /** The day's best before this fight. */
  oldHurt = 0;
  myRank = 999;
  isFinished = false;
  /** From `setBossData` on. */
  declare boss: BossLevels;
  private battleInfo?: Records["CrowdInfo"];
  /** The player's row in the model's ranking, which shows this fight's damage. */
  private rankItem?: Records["RankRow"];
  private drawnLevel = 0;
  private updateUITimer?: ScheduleHandle;

  setBossData(copyId: number, difficulty: number) {
    const { OfferRewardBossModel: model, PlayerModel } = ModelManager;
    this.bossId = copyId;
    this.level = difficulty;
    this.boss = new BossLevels(difficulty, model.curBossLevel);
    this.uiCom.ui.txtname.text = escapeMarkup(PlayerModel.username);
    this.uiCom.ui.txtrank.text = rankText(model.myRankData);
    this.showBoss();
    return this;
  }

  setBattleInfo(battleInfo?: Records["CrowdInfo"]) {
    this.battleInfo = battleInfo;
    return this;
  }

  override getBattleInfo() {
    return this.battleInfo;
  }

  override onBattleInit() {
    const { t_Copy, t_CopyBossReward } = DynamicConfigData;
    const fight = this.fightRow(t_Copy[this.bossId][this.level].fightId);
    const levels = Object.values(t_CopyBossReward).flatMap((rows) => Object.values(rows));
    this.extraParam = { monsterAttributeList: levels.map((row) => [row.healthValue, row.attcackValue]) };
    this.uiCom.ui.time_bar.max = fight.maxTime / 1000;
    this.battleObj.setCopyLevel(this.level);
    this.begin(fight);
    this.sortRank();
    this.updateUITimer = Scheduler.schedule(() => this.updateUI(), REFRESH);
  }

  override onBossSubHp(_wave: number, _bossId: number, damage: string, _maxHp: string, attackerId = 0) {
    const amount = Math.trunc(Number(damage));
    if (attackerId === ModelManager.PlayerModel.userid) this.myTotalHurtVal += amount;
    this.totalHurtVal += amount;
    if (amount > 0) this.boss.take(amount);
  }

  /** The report leaves in the last second, before the scene's own end. */
  override onBattleCountdown(secondsLeft: number) {
    const { time_bar, txt_time } = this.uiCom.ui;
    const shown = secondsLeft < 1 ? 0 : secondsLeft;
    time_bar.value = shown;
    txt_time.text = DynamicConfigData.Desc.Offer_Copy_Time + TimeLib.GetMinSecTime(shown);
    if (shown === 0) this.finish();
  }

  override onHeroDead(_wave: number, heroId: number) {
    if (heroId === ModelManager.PlayerModel.userid) this.finish();
  }

  override onBattleWin() {
    this.finish();
  }

  override onBattleLose() {
    this.finish();
  }

  override onBattleExit() {
    this.finish(true);
  }

  finish(withoutReport = false) {
    Scheduler.unschedule(this.updateUITimer);
    if (this.isFinished) return;
    this.isFinished = true;
    if (withoutReport) return;
    // The last blows may have changed the rank, and those that land from now on don't count.
    this.updateUI();
    const { myTotalHurtVal: hurt, myRank: rank, oldHurt } = this;
    ModelManager.OfferRewardBossModel.reqFinishBoss(
      hurt,
      battleTimeOf(this.battleObj),
      this.boss.curBossLv,
      () => ViewManager.open("OfferResultView", { hurt, rank, isUp: hurt > oldHurt }),
    );
  }

  private updateUI() {
    this.uiCom.ui.txthurt.text = BigNumUtil.bigToStr(this.myTotalHurtVal);
    this.showBoss();
    this.sortRank();
  }

  private showBoss() {
    const { bar_hp, txt_level } = this.uiCom.ui;
    const { curBossLv, curMaxHp, bossHp } = this.boss;
    const left = Math.max(0, bossHp);
    if (curBossLv === this.drawnLevel) return bar_hp.tweenValue(left, BAR_RUN);
    if (this.drawnLevel > 0) this.uiCom.play("levelUp");
    this.drawnLevel = curBossLv;
    txt_level.text = `Lv.${curBossLv}`;
    bar_hp.turn({ state: (curBossLv - 1) % COLORS });
    bar_hp.max = curMaxHp;
    bar_hp.value = left;
  }

  sortRank() {
    const { rankData, myRankData } = ModelManager.OfferRewardBossModel;
    const { ranklist, txtrank } = this.uiCom.ui;
    const own = (this.rankItem ??= this.takeOwnRow(rankData));
    own.value = this.myTotalHurtVal;
    rankData.sort((a, b) => (b.value ?? 0) - (a.value ?? 0));
    for (const [place, row] of rankData.entries()) row.rank = place + 1;
    const rank = rankData.indexOf(own) + 1;
    if (myRankData) myRankData.rank = rank;
    txtrank.text = `${rank}`;
    ranklist.fill(rankData, (line, row) => {
      line.turn({ who: row === own ? "own" : "other" });
      line.ui.txtrank.text = `${row.rank}`;
      line.ui.txtname.text = nameText(row);
      line.ui.txthurt.text = damageText(row);
    });
    if (rank !== this.myRank) ranklist.scrollToView(Math.max(0, rank - 4), false, true);
    this.myRank = rank;
  }

  private takeOwnRow(rankData: Records["RankRow"][]) {
    const { userid: id, username: name } = ModelManager.PlayerModel;
    const listed = rankData.find((row) => row.id === id);
    // A long board is cut off, and may end above the player.
    this.oldHurt = (listed ?? ModelManager.OfferRewardBossModel.myRankData)?.value ?? 0;
    if (listed) return listed;
    const row: Records["RankRow"] = { id, name };
    rankData.push(row);
    return row;
  }
}
