/** Dungeons: battles that the player enters separately. */
export enum CopyType {
  Copy1 = 1,
  Copy2 = 2,
  Copy3 = 3,
  Copy4 = 4,
  TeamTD = 5,
  BossReward = 6,
  MountCopy = 7,
  WarriorSpirit = 8,
  RunChampionship = 9,
  SceneBossCopy = 10,
}
