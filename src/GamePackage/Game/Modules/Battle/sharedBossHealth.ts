type Levels = Readonly<Record<number, { healthValue: number } | undefined>>;

/** Displayed level and hit points of a boss that many players attack together. */
export class BossLevels {
  /** Left in the current level. With `oneByOne`, below 0 after a hit that was large enough for more levels. */
  bossHp: number;
  curMaxHp: number;

  /** With `oneByOne`, a hit ends at most one level. One that is too large for the last level has no effect. */
  constructor(
    private readonly levels: Levels,
    public curBossLv: number,
    private readonly oneByOne = false,
  ) {
    this.bossHp = this.curMaxHp = levels[curBossLv]?.healthValue ?? 0;
  }

  take(damage: number) {
    let left = this.bossHp - damage;
    while (left < 0) {
      const next = this.levels[this.curBossLv + 1];
      if (!next) {
        if (!this.oneByOne) this.bossHp = 0;
        return;
      }
      this.curBossLv++;
      this.curMaxHp = next.healthValue;
      left += next.healthValue;
      if (this.oneByOne) break;
    }
    this.bossHp = left;
  }
}
