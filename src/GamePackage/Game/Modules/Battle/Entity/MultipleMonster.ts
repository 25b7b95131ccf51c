import { Dispatcher } from "#core";
import { type BigNumLike, BigNumUtil, FightAttrType } from "#game";
import { capped, difference, exceeds, share, sum } from "../Tools/bigNumberArithmetic";
import { Monster } from "./Monster";

declare global {
  interface EventNames {
    Battle_Change_LvMultipleMonster: [stage: number];
  }
}

/** Ends when the total damage dealt to the boss reaches `hpMark`. */
export type BossStage = readonly [hpMark: string | number, attack: string | number];

/**
 * A boss for game modes that count the damage dealt to it. Its attack grows with each stage. Its own health bar stays
 * hidden: the game mode shows its hit points.
 */
export class MultipleMonster extends Monster {
  /** Index in `attributeList` of the current stage. */
  bossLevel = -1;
  /** Damage of all hits, even dodged ones, before the boss's state and passive rules change it. */
  accumulateValue = "0";

  /** At least one stage, sorted by `hpMark`. */
  constructor(readonly attributeList: readonly BossStage[]) {
    super();
  }

  override get stageNumber() {
    return this.bossLevel + 1;
  }

  override initHp() {
    this.setAttr(FightAttrType.finalHp, this.getTotalHp());
    super.initHp();
    this.updateAttribute();
  }

  override subHp(...hit: Parameters<Monster["subHp"]>) {
    const landed = super.subHp(...hit);
    this.accumulateValue = sum(this.accumulateValue, hit[0]);
    this.updateAttribute();
    return landed;
  }

  protected override showBar() {}

  getTotalHp() {
    return this.attributeList.reduce((all, [mark]) => sum(all, mark), "0");
  }

  override getCurHp() {
    return BigNumUtil.strToBig(this.attributeList[Math.max(this.bossLevel, 0)]?.[0]).toString();
  }

  override getBossHp() {
    return difference(this.getCurHp(), this.accumulateValue);
  }

  /** When even the last stage's threshold is reached, the boss stays in that stage. */
  updateAttribute() {
    const stage = this.attributeList.findIndex(([mark]) => exceeds(mark, this.accumulateValue));
    if (stage < 0 || stage === this.bossLevel) return;
    this.bossLevel = stage;
    Dispatcher.dispatchEvent("Battle_Change_LvMultipleMonster", stage);
    this.setAttr(FightAttrType.finalAttack, this.attributeList[stage][1]);
  }

  override subFinalHpByRatio(ratio: number, cap?: BigNumLike) {
    this.subHp(capped(share(this.getCurHp(), ratio), cap));
  }
}
