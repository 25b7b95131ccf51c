/*
 * Runs the fights of four dungeons, whose rules differ by `copyId`. `setCopyData` has to come
 * before `onBattleInit`, which prepares the display and the foes and calls `begin` last. During
 * the fight the hooks keep two totals: `totalHp`, the damage dealt, and `bossNum`, the waves
 * finished or, in the trial, the stage reached. A win sends both with `battle_onCopyBattleWin`,
 * and so does the end of a trial by defeat; other defeats play an animation before their own
 * event.
 */
import { Dispatcher } from "#core";
import { BigNumUtil, BindManager, CopyType, DynamicConfigData, MathUtil } from "#game";
import type { Part } from "#uikit";
import { BossHealthBar } from "../../Battle/BossHealthBar";
import { type FightRow, wavesOf } from "../../Battle/Const/fightRowTypes";
import { FightPrizePanel } from "../../Battle/FightPrizePanel";
import { CountdownBattle } from "../../Battle/FightWindow";
import { BattleUtil } from "../../Battle/Tools/BattleUtil";
import { capped, share, sum } from "../../Battle/Tools/bigNumberArithmetic";
import { stagePercentLeft, trialStageAt } from "../trialStages";

/**
 * Dungeons 1 to 4: waves of monsters, a thief who loses gold when hit, or a boss to whom the player deals as much
 * damage as possible.
 */
export class BattleCopy extends CountdownBattle<Part<"Copy/CopyFightView">> {
  override copyId = CopyType.Copy1;
  level = 0;
  totalHp = "0";
  bossNum = 0;
  totalBatch = 0;
  private bar?: BossHealthBar;
  private readonly prize = BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame);

  setCopyData(copyId: CopyType, level: number) {
    this.copyId = copyId;
    this.level = level;
    this.uiCom.ui.txt_copyName.text = DynamicConfigData.t_CopyConst[copyId].name;
    return this;
  }

  private get levelRow() {
    return DynamicConfigData.t_Copy[this.copyId][this.level];
  }

  override onBattleInit() {
    const { copyId, uiCom } = this;
    if (copyId === CopyType.Copy4) return this.beginTrial();
    const row = this.fightRow(this.levelRow.fightId);
    // Only dungeon 1 draws its foes at random; the others fight those of their row.
    const fight = copyId === CopyType.Copy1 ? withDrawnBosses(row) : row;
    this.totalBatch = BattleUtil.getTotalBatch(fight.fightId);
    uiCom.setPages({ typeCtrl: copyId === CopyType.Copy2 ? "gold" : "waves" });
    uiCom.ui.txt_goldNum.text = "0";
    this.showWave();
    this.prize.setReward(this.levelRow.rewardList);
    // The gold dungeon measures progress by the share of gold won, the others by the foes of the
    // waves.
    if (copyId === CopyType.Copy2) this.prize.showGold(0);
    else this.prize.setFoes(wavesOf(fight).map(([foe]) => foe));
    this.begin(fight);
  }

  private beginTrial() {
    const stages = Object.values(DynamicConfigData.t_LampTrials);
    // One pair of health and attack for each stage, in the order of the table. It is set before
    // `begin`, which gets only the first stage's fight.
    this.extraParam = {
      monsterAttributeList: stages.map((stage) => [stage.healthValue, stage.attcackValue]),
    };
    this.bar = new BossHealthBar(this.uiCom.ui.bar_hp);
    this.uiCom.setPages({ typeCtrl: "trial" });
    this.prize.setMilestones(stages.map(({ id }) => ({ text: `${id}` })));
    // Draws the stage for a total of 0, so that bar and reward don't wait for the first hit.
    this.showStage();
    this.begin(this.fightRow(stages[0].fightId));
  }

  override onBossSubHp(_wave: number, _bossId: number, damage: string, maxHp: string) {
    this.totalHp = sum(this.totalHp, damage);
    // The damage has already been added, so this holds only as long as the reports have brought no
    // damage. The first real hit ends it.
    if (this.copyId === CopyType.Copy2 && this.totalHp === "0") this.bringThiefIntoSight();
    if (this.copyId === CopyType.Copy2) this.showGold(maxHp);
    if (this.copyId === CopyType.Copy4) this.showStage();
  }

  override onBatchEnd() {
    // In the trial `bossNum` holds a stage id, which counting waves would spoil.
    if (this.copyId === CopyType.Copy4) return;
    this.bossNum++;
    this.prize.reach(this.bossNum);
    this.showWave();
  }

  override onBattleWin() {
    const { copyId, bossNum, totalHp } = this;
    Dispatcher.dispatchEvent("battle_onCopyBattleWin", { copyId, bossNum, totalHp, fight: this });
  }

  /** The trial dungeon (`Copy4`) gives its reward even then. */
  override onBattleLose() {
    if (this.copyId === CopyType.Copy4) this.onBattleWin();
    else this.uiCom.play("lose", () => Dispatcher.dispatchEvent("battle_onCopyBattleLose", { fight: this }));
  }

  private showWave() {
    // The wave being fought is one more than those finished. After the last of 5 waves the limit
    // keeps the text at 5/5 instead of 6/5.
    this.uiCom.ui.txt_bossNum.text = `${Math.min(this.bossNum + 1, this.totalBatch)}/${this.totalBatch}`;
  }

  /** The gold dungeon's thief runs on the spot. Farther to the right, the edge of the screen would cut him off. */
  private bringThiefIntoSight() {
    const { battleUtil } = this.battleObj;
    for (const thief of battleUtil.monsterQueue.getAllObj())
      thief.x = this.battleObj.slotOf("loader_bornBox").x;
  }

  private showGold(maxHp: string) {
    const [{ amount }] = this.levelRow.rewardList;
    const percent = BigNumUtil.getPercent(this.totalHp, maxHp);
    // The panel takes a fraction, so 50 percent becomes 0.5.
    this.prize.showGold(percent / 100);
    const gold = share(amount, percent, 2);
    // Damage can exceed the thief's health: at 120 percent, a reward of 1000 would read 1200
    // without the cap.
    this.uiCom.ui.txt_goldNum.text = BigNumUtil.bigToStr(capped(gold, amount));
  }

  private showStage() {
    const stage = trialStageAt(this.totalHp);
    this.bar?.show(stage.id, stagePercentLeft(stage, this.totalHp));
    // The bar moves with each hit, but the number, the milestone and the reward change only with
    // the stage.
    if (stage.id === this.bossNum) return;
    this.bossNum = stage.id;
    this.uiCom.ui.txt_boxNum.text = `${stage.id}`;
    this.prize.reach(stage.id);
    this.prize.setReward(stage.reward);
  }
}

/**
 * Gives each wave a foe drawn from `t_BossCopy`. `splice` takes the drawn row out of `left`, so no
 * row comes twice in a fight; the table therefore needs at least as many rows as the fight has
 * waves. The draw goes into a copy, which leaves the configured row unchanged.
 */
function withDrawnBosses(fight: FightRow) {
  const left = Object.values(DynamicConfigData.t_BossCopy);
  const drawn = { ...fight };
  for (let wave = 1; wave <= BattleUtil.getTotalBatch(fight.fightId); wave++)
    drawn[`mosterId${wave}`] = left.splice(MathUtil.random(0, left.length - 1), 1)[0].monsterId;
  return drawn;
}
