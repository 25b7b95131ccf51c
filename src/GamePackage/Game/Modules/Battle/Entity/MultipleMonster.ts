import { Dispatcher } from "#core";
import { type BigNumLike, BigNumUtil, FightAttrType } from "#game";
import { capped, difference, exceeds, share, sum } from "../Tools/bigNumberText";
import { Monster } from "./Monster";

declare global {
  interface EventNames {
    Battle_Change_LvMultipleMonster: [stage: number];
  }
}

/** A stage ends when the damage so far has reached its mark. */
export type BossStage = readonly [hpMark: string | number, attack: string | number];

/** The boss of a race for damage: it strikes harder with every stage. The mode shows its hit points. */
export class MultipleMonster extends Monster {
  /** The index of its stage. */
  bossLevel = -1;
  /** The damage that was meant for it, whatever came of it. */
  accumulateValue = "0";

  /** At least one stage, by rising mark. */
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

  /** Beyond the last mark it stays in its stage. */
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
