/** What must reach the threshold of an unlock condition. */
export enum ModuleOpenConditionType {
  MainTask = 1,
  Chapter = 2,
  MineLevel = 3,
  ServerOpenDays = 4,
  Tower = 5,
  RoleLevel = 6,
  GuildLevel = 7,
  ActiveDay = 8,
  Grade = 9,
  WiveStage = 10,
  SexChange = 11,
  SexInfo = 12,
  PullThroughCycle = 13,
  Career = 14,
}
