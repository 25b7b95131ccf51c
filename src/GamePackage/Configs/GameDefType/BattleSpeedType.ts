/**
 * How fast a battle runs: 1 for normal speed, 2 for double.
 */
export enum BattleSpeedType {
  Normal = 1,
  Speed2X = 2,
}
