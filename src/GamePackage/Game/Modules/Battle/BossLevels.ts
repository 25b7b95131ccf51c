/** What a level of a boss is: a row by the level's number. */
type Levels = Readonly<Record<number, { healthValue: number } | undefined>>;

/** A boss that many wear down, as it is shown: one level after another, each with hit points of its own. */
export class BossLevels {
  /** What is left of the level; it may be below 0 after a blow that took the next one too. */
  bossHp: number;
  curMaxHp: number;

  /** `oneByOne`: a blow ends one level at most, and none ends the last. */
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
