/*
 * Holds the state of a team fight: the level, the three sides by lane, the finished waves and the
 * total damage to bosses. `setCopyData` and `setTeamData` belong before the start, because
 * `onBattleInit` looks up the fight by level and the scene seats its heroes from the sides. During
 * the battle the overridden callbacks count and update the wave text, and at the end they send the
 * result as an event.
 */
import { Dispatcher, StringUtil } from "#core";
import { type BattleLoseType, CopyType, DynamicConfigData, ModelManager } from "#game";
import type { Part } from "#uikit";
import type { BattleCampType } from "../Battle/Const/enums";
import type { ReportSide } from "../Battle/Const/playerFightData";
import { CountdownBattle } from "../Battle/FightWindow";
import { BattleUtil } from "../Battle/Tools/BattleUtil";
import { sum } from "../Battle/Tools/bigNumberArithmetic";

type Sides = Readonly<Record<number, ReportSide | undefined>>;

export class BattleTeamCopy extends CountdownBattle<Part<"TeamCopy/TeamCopyFightView">> {
  level = 1;
  /**
   * Read once at creation, so the model must know the fighters by then.
   */
  readonly ownLane = ModelManager.TeamCopyModel.getMyPos(ModelManager.TeamCopyModel.fighters);
  teamInfo: Sides = {};
  totalBatch = 0;
  /** Finished waves of monsters. */
  bossNum = 0;
  /**
   * A decimal string, because damage arrives as strings and is added with big number arithmetic.
   */
  totalHp = "0";

  setCopyData(level: number) {
    this.level = level;
    return this;
  }

  setTeamData(sides: Sides) {
    this.teamInfo = sides;
    return this;
  }

  override getBattleHeros() {
    return [];
  }

  override getTeamData() {
    return this.teamInfo;
  }

  /** All three players must see the same fight, so it runs under the rules of fights between players. */
  override isPvp() {
    return true;
  }

  /** Only for the player's own hero: with all three, the texts would overlap. */
  override onBattleSkillSpeak(camp: BattleCampType, lane: number, heroId: number, skillId: number) {
    if (lane === this.ownLane) super.onBattleSkillSpeak(camp, lane, heroId, skillId);
  }

  override onBattleInit() {
    const { t_Copy, t_fight } = DynamicConfigData;
    const { fightId } = t_Copy[CopyType.TeamTD][this.level];
    // Must come before `showWave`, which shows the total and limits the wave to it.
    this.totalBatch = BattleUtil.getTotalBatch(fightId);
    this.showWave();
    this.begin(t_fight[fightId]);
  }

  override onBatchStart() {
    this.uiCom.play("wave");
  }

  override onBatchEnd() {
    this.bossNum++;
    this.showWave();
  }

  private showWave() {
    // The wave being fought is one more than those finished. After the last of 10 waves that would
    // be 11, so it is limited to 10.
    const wave = Math.min(this.totalBatch, this.bossNum + 1);
    this.uiCom.ui.txt_bossNum.text = StringUtil.format(
      DynamicConfigData.Desc.Team_Copy_Boss_Times,
      wave,
      this.totalBatch,
    );
  }

  override onBossSubHp(_wave: number, _id: number, damage: string) {
    this.totalHp = sum(this.totalHp, damage);
  }

  override onBattleWin() {
    const { bossNum, totalHp } = this;
    const copyId = CopyType.TeamTD;
    Dispatcher.dispatchEvent("battle_onCopyBattleWin", { copyId, bossNum, totalHp, fight: this });
  }

  /**
   * Unlike a win, a defeat reports neither waves nor damage.
   */
  override onBattleLose(_wave: number, _how: BattleLoseType) {
    Dispatcher.dispatchEvent("battle_onCopyBattleLose", { fight: this });
  }
}
