/** How a battle was lost. */
export enum BattleLoseType {
  RoleDead = 0,
  TimeOver = 1,
}
