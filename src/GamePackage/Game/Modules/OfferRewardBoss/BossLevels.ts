import { DynamicConfigData } from "#game";

/** The offer boss as it is shown: one level after another, each with hit points of its own. */
export class BossLevels {
  /** What is left of the level; below 0 after a blow that took the next one too. */
  bossHp: number;
  curMaxHp: number;

  constructor(
    private readonly difficulty: number,
    public curBossLv: number,
  ) {
    this.bossHp = this.curMaxHp = DynamicConfigData.t_CopyBossReward[difficulty][curBossLv].healthValue;
  }

  /** A blow ends one level at most, and none ends the last. */
  take(damage: number) {
    const left = this.bossHp - damage;
    const next = DynamicConfigData.t_CopyBossReward[this.difficulty][this.curBossLv + 1];
    if (left >= 0) this.bossHp = left;
    else if (next) {
      this.curBossLv = next.num;
      this.curMaxHp = next.healthValue;
      this.bossHp = left + next.healthValue;
    }
  }
}
