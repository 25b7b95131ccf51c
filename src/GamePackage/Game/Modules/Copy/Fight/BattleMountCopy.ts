/*
 * Runs the waves of the mount dungeon and gives the player a skill between them. `setCopyData`
 * asks for the offers early, so that they can be there when the first wave ends. If they aren't,
 * `onBatchEnd` halts the player character and asks again. `offer` then opens the selection window
 * or picks a skill itself, and in the latter case sends `MountCopy_Next` at once.
 */
import { Dispatcher, ViewManager } from "#core";
import { BindManager, CopyType, DynamicConfigData, ModelManager } from "#game";
import { RPCReq } from "#net";
import type { Part } from "#uikit";
import { CharacterState } from "../../Battle/Const/enums";
import { FightPrizePanel } from "../../Battle/FightPrizePanel";
import { CountdownBattle } from "../../Battle/FightWindow";
import { BattleUtil } from "../../Battle/Tools/BattleUtil";
import { sum } from "../../Battle/Tools/bigNumberArithmetic";
import { SkillChoice } from "../CopyModel";
import { OFFERED_SKILL_COUNT } from "../sharedWithServer";

declare global {
  interface EventNames {
    MountCopy_Sel_Skill: [skillId: number];
    /** Continues the fight of the mount dungeon with the next wave. */
    MountCopy_Next: [];
  }
}

/**
 * Gives undefined for a skill that isn't in the table.
 */
export const offeredSkill = (skillId: number) =>
  Object.values(DynamicConfigData.t_MountCopySkill).find((row) => row.skillId === skillId);

/** Waves with a time limit each, and a new skill between two waves. */
export class BattleMountCopy extends CountdownBattle<Part<"Mount/MountFightView">> {
  override copyId = CopyType.MountCopy;
  level = 0;
  totalHp = "0";
  bossNum = 0;
  totalBatch = 0;
  /** Offered in the whole fight, three for each wave but the last. */
  skills?: number[];
  private isOver = false;

  setCopyData(level: number) {
    this.level = level;
    this.fetchOffers();
    return this;
  }

  private fetchOffers(onDone?: () => void) {
    const finish = () => {
      // A reply can come after the fight was left, and must not open a window or continue the
      // fight then.
      if (!this.isOver) onDone?.();
    };
    const storeOffers = ({ skills }: { skills: number[] }) => {
      // The early request and a later one can both be under way. Keeping the first answer makes
      // the offers of the whole fight come from one list.
      this.skills ??= skills;
      finish();
    };
    // Failure ends in `finish` too, so a halted fight isn't left waiting.
    RPCReq.sendOrUndo("Copy_GetMountCopyRandomSkills", {}, storeOffers, finish);
  }

  override onBattleInit() {
    const { fightId, rewardList } = DynamicConfigData.t_Copy[this.copyId][this.level];
    const fight = this.fightRow(fightId);
    BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame).setReward(rewardList);
    this.totalBatch = BattleUtil.getTotalBatch(fight.fightId);
    // The bar shows a fraction: 15 of 60 seconds left gives 0.25.
    this.uiCom.ui.bar_time.max = 1;
    this.begin(fight);
  }

  override onBattleExit() {
    this.isOver = true;
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    super.onBattleCountdown(secondsLeft, seconds);
    this.uiCom.ui.bar_time.value = secondsLeft / seconds;
  }

  override onBossSubHp(_wave: number, _bossId: number, damage: string) {
    this.totalHp = sum(this.totalHp, damage);
  }

  override onBatchEnd() {
    // Counts the finished wave first. With 4 waves, offers follow waves 1 to 3, and the last one
    // ends here.
    if (++this.bossNum === this.totalBatch) return;
    this.uiCom.ui.copyLevel.setPages({ level: this.bossNum });
    if (this.skills) return this.offer();
    this.halt();
    this.fetchOffers(() => this.offer());
  }

  private halt() {
    this.battleObj.playerleader?.stateMachine.setState(CharacterState.Halt);
  }

  /** If the offers couldn't be loaded, the fight continues without a new skill. */
  private offer() {
    // After wave 2, with three offers a wave, this takes the entries at 3 to 5. Missing offers
    // give an empty or short list, which skips the selection window even if the player chooses by
    // hand.
    const skills =
      this.skills?.slice(OFFERED_SKILL_COUNT * (this.bossNum - 1), OFFERED_SKILL_COUNT * this.bossNum) ?? [];
    if (
      skills.length === OFFERED_SKILL_COUNT &&
      ModelManager.CopyModel.getCopyFlag(this.copyId) !== SkillChoice.Automatic
    ) {
      this.battleObj.pause();
      this.halt();
      // Returns without `MountCopy_Next`, so the fight stays paused until that event is sent from
      // elsewhere.
      return ViewManager.open("MountCopySelectView", { skills });
    }
    const quality = (skillId: number) => offeredSkill(skillId)?.quality ?? 0;
    // `slice` made a copy, so sorting leaves the order of the stored offers alone. A skill without
    // a row counts as quality 0, and an empty list leaves `finest` undefined.
    const [finest] = skills.sort((a, b) => quality(b) - quality(a));
    if (finest) Dispatcher.dispatchEvent("MountCopy_Sel_Skill", finest);
    Dispatcher.dispatchEvent("MountCopy_Next");
  }

  override onBattleWin() {
    const { copyId, bossNum, totalHp } = this;
    Dispatcher.dispatchEvent("battle_onCopyBattleWin", { copyId, bossNum, totalHp, fight: this });
  }

  override onBattleLose() {
    Dispatcher.dispatchEvent("battle_onCopyBattleLose", { fight: this });
  }
}
