/** Notifications through the host app, such as WeChat or Douyin. */
export enum WXSubscribeType {
  ChapterOfflineHang = 1,
  MineItemMax = 2,
  ResearchFinish = 3,
  DrugManorRipe = 4,
  DrugManorBeSteal = 5,
  FurnaceUpLevelFinish = 6,
  MonthlyCardDailyReward = 7,
  OnlineTurntableTimesRestore = 8,
}
