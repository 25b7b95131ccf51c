/**
 * Why a battle was lost. `RoleDead` is 0, so a truth test would miss it.
 */
export enum BattleLoseType {
  RoleDead = 0,
  TimeOver = 1,
}
