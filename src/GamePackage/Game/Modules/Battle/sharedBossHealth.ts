/** Table rows with the hit points of a boss, one for each of its levels. */
type Levels = Readonly<Record<number, { healthValue: number } | undefined>>;

/**
 * The displayed level and hit points of a boss that many players attack together. Each level has its own hit points.
 */
export class BossLevels {
  /**
   * Hit points left in the boss's current level. Below 0 only with `oneByOne`, after a hit large enough to end more
   * than one level.
   */
  bossHp: number;
  curMaxHp: number;

  /** Creates a boss with these levels. With `oneByOne` a hit ends at most one level, and the last level never ends. */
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
