/** Table rows with the hit points of a boss, one for each of its levels. */
type Levels = Readonly<Record<number, { healthValue: number } | undefined>>;

/**
 * The displayed level and hit points of a boss that many players attack together. Each level has its own hit points.
 */
export class BossLevels {
  /**
   * Hit points left in the boss's current level. Below 0 only if a hit may end just one level (`oneByOne`) and the last
   * one was large enough for more.
   */
  bossHp: number;
  curMaxHp: number;

  /**
   * `levels`: the hit points of each of the boss's levels. With `oneByOne`, a hit ends at most one level, and no hit
   * ends the last one.
   */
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
