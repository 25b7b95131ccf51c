/*
 * Runs the player's fight against a shared boss and ranks its damage live among the other
 * players'. `setBossData` has to come before `onBattleInit`, which reads the boss and the
 * difficulty it stores. During the fight `updateUI` shows the damage and has `sortRank` place it
 * in the model's ranking. The end of time, the death of the player's hero, a win, a loss and an
 * exit all lead to `finish`, which reports at most once.
 */
import { ViewManager } from "#core";
import { BigNumUtil, DynamicConfigData, displayName, ModelManager, ownDisplayName, TimeLib } from "#game";
import type { Part } from "#uikit";
import { battleTimeOf } from "../Battle/FightWindow";
import { SharedBossBattle } from "../Battle/SharedBossBattle";
import { BossLevels } from "../Battle/sharedBossHealth";
import { damageText, rankText } from "./bountyBossTexts";

export class BattleOfferCopy extends SharedBossBattle<Part<"OfferRewardBoss/OfferBattleView">> {
  bossId = 0;
  /** Today's difficulty. */
  level = 0;
  /** The player's best damage today, before this fight. */
  oldHurt = 0;
  myRank = 999;
  /** The player's own row, with this fight's damage. */
  private rankItem?: Records["RankRow"];

  setBossData(copyId: number, difficulty: number) {
    const { OfferRewardBossModel: model } = ModelManager;
    this.bossId = copyId;
    this.level = difficulty;
    this.boss = new BossLevels(DynamicConfigData.t_CopyBossReward[difficulty], model.curBossLevel, true);
    this.uiCom.ui.txtname.text = ownDisplayName();
    this.uiCom.ui.txtrank.text = rankText(model.myRankData);
    this.showBoss();
    return this;
  }

  override onBattleInit() {
    const { t_Copy, t_CopyBossReward } = DynamicConfigData;
    const fight = this.fightRow(t_Copy[this.bossId][this.level].fightId);
    // Puts the levels of all difficulties in one flat list, from which the battle gets pairs of
    // health and attack.
    const levels = Object.values(t_CopyBossReward).flatMap((rows) => Object.values(rows));
    this.extraParam = { monsterAttributeList: levels.map((row) => [row.healthValue, row.attcackValue]) };
    this.battleObj.setCopyLevel(this.level);
    this.begin(fight);
    const { ranklist, rankFoot } = this.uiCom.ui;
    ranklist.setArrow({ bottomArrowp: rankFoot.ui.more });
    this.sortRank();
    this.keepDrawing();
  }

  /** Shows 0 in the last second already: the result is reported then, before the scene itself ends. */
  override onBattleCountdown(secondsLeft: number, seconds: number) {
    const { time_bar, txt_time } = this.uiCom.ui;
    const shown = secondsLeft < 1 ? 0 : secondsLeft;
    time_bar.max = seconds;
    time_bar.value = shown;
    txt_time.text = DynamicConfigData.Desc.Offer_Copy_Time + TimeLib.GetMinSecTime(shown);
    if (shown === 0) this.finish();
  }

  override onHeroDead(_wave: number, heroId: number) {
    // Other heroes may fall without ending the fight.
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
    this.stopDrawing();
    if (this.isFinished) return;
    // Set before the exit without a report, so that a win, a loss or the countdown coming later
    // doesn't report either.
    this.isFinished = true;
    if (withoutReport) return;
    // For the last time: damage from now on doesn't count.
    this.updateUI();
    // Read after the last update, which sets the rank, and kept as constants so that the result
    // window shows what was reported.
    const { myTotalHurtVal: hurt, myRank: rank, oldHurt } = this;
    ModelManager.OfferRewardBossModel.reqFinishBoss(
      hurt,
      battleTimeOf(this.battleObj),
      this.boss.curBossLv,
      () => ViewManager.open("OfferResultView", { hurt, rank, isUp: hurt > oldHurt }),
    );
  }

  protected override updateUI() {
    super.updateUI();
    this.uiCom.ui.txthurt.text = BigNumUtil.bigToStr(this.myTotalHurtVal);
    this.sortRank();
  }

  sortRank() {
    const { rankData, myRankData } = ModelManager.OfferRewardBossModel;
    const { ranklist, txtrank } = this.uiCom.ui;
    // Must come before the new damage is written, since `takeOwnRow` keeps the row's previous
    // value as `oldHurt`.
    const own = this.ownRow(rankData);
    own.value = this.myTotalHurtVal;
    // Sorts the model's own array. Rows with equal damage keep their order, so a player just added
    // at the end stays behind them.
    rankData.sort((a, b) => (b.value ?? 0) - (a.value ?? 0));
    for (const [index, row] of rankData.entries()) row.rank = index + 1;
    const rank = rankData.indexOf(own) + 1;
    if (myRankData) myRankData.rank = rank;
    txtrank.text = `${rank}`;
    ranklist.fill(rankData, (listRow, row) => {
      listRow.setPages({ who: row === own ? "own" : "other" });
      listRow.ui.txtrank.text = `${row.rank}`;
      listRow.ui.txtname.text = displayName(row);
      listRow.ui.txthurt.text = damageText(row);
    });
    // Scrolls only if the rank has changed, so the list stays put between changes. Rank 10 scrolls
    // to index 6, which leaves three rows above the player's; ranks up to 4 scroll to the top.
    if (rank !== this.myRank) ranklist.scrollToView(Math.max(0, rank - 4), false, true);
    this.myRank = rank;
  }

  /** Adds it again if the ranking has arrived anew during the fight. */
  private ownRow(rankData: Records["RankRow"][]) {
    // `includes` compares the objects themselves, so a new list lacks the old row even if it names
    // the player.
    if (!this.rankItem || !rankData.includes(this.rankItem)) this.rankItem = this.takeOwnRow(rankData);
    return this.rankItem;
  }

  private takeOwnRow(rankData: Records["RankRow"][]) {
    const { userid: id, username: name } = ModelManager.PlayerModel;
    const listed = rankData.find((row) => row.id === id);
    // The ranking has a limited length, so the player may be missing.
    this.oldHurt = (listed ?? ModelManager.OfferRewardBossModel.myRankData)?.value ?? 0;
    // Using the listed row keeps the player from appearing twice.
    if (listed) return listed;
    const row: Records["RankRow"] = { id, name };
    rankData.push(row);
    return row;
  }
}
