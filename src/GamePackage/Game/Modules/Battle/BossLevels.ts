/** What a level of a boss is: a row by the level's number. */
type Levels = Readonly<Record<number, { healthValue: number } | undefined>>;

/** A boss that many wear down, as it is shown: one level after another, each with hit points of its own. */
export class BossLevels {
  /** What is left of the level; it may be below 0 after a blow that took the next one too. */
  bossHp: number;
  curMaxHp: number;

  /** A blow ends so many levels at most, and none ends the last. */
  constructor(
    private readonly levels: Levels,
    public curBossLv: number,
    private readonly mostPerBlow = Number.POSITIVE_INFINITY,
  ) {
    this.bossHp = this.curMaxHp = levels[curBossLv]?.healthValue ?? 0;
  }

  take(damage: number) {
    let left = this.bossHp - damage;
    for (let ended = 0; left < 0 && ended < this.mostPerBlow; ended++) {
      const next = this.levels[this.curBossLv + 1];
      if (!next) return;
      this.curBossLv++;
      this.curMaxHp = next.healthValue;
      left += next.healthValue;
    }
    this.bossHp = left;
  }
}
