/*
 * Holds the races' tasks, rounds and purchase counts and works out their red dots from them.
 * `Activity_UpdateData` replaces the data of one activity type, while the two record pushes change
 * progress within it. After storing, both ways recheck the dots and dispatch events, on which open
 * pages read the new state through the getters. Claiming only sends a request; nothing here
 * changes until the server pushes the result.
 */
import { BaseModel, Dispatcher } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  GamePlayType,
  hasFreePack,
  ModelManager,
  ModuleId,
  RedManager,
  rewardState,
  TaskProgress,
  TaskState,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    RankActivityModel: RankActivityModel;
  }
  interface EventNames {
    RankTaskView_update: [];
  }
  interface RedDots {
    /** Of a race, by its activity type. */
    [round: `RoundReward_${number}`]: true;
    [pack: `RankGift_free${number}`]: true;
    [task: `RankTask_reward_${number}`]: true;
  }
}

const { FishGameRank, FishGameGift, ChapterRank } = ActivityType;

/**
 * `FishGameRank` and `FishGameGift` lead to the same group, so one record push updates both. A
 * type without an entry, such as `GuildCostRank`, stores no data here and gets no red dots from
 * this model.
 */
const TASK_GROUPS = new Map<ActivityType, GamePlayType>([
  [ActivityType.ChapterRank, GamePlayType.ChapterRank],
  [ActivityType.CostItemRank, GamePlayType.CostItemRank],
  [ActivityType.SummonRank, GamePlayType.SummonRank],
  [ActivityType.CostItemRank2, GamePlayType.CostItemRank2],
  [ActivityType.CostItemRank3, GamePlayType.CostItemRank3],
  [ActivityType.SummonRank2, GamePlayType.SummonRank2],
  [ActivityType.GemLvRank, GamePlayType.GemLvRank],
  [ActivityType.CostItemRank4, GamePlayType.CostItemRank4],
  [ActivityType.FishGameRank, GamePlayType.FishGameRank],
  [ActivityType.FishGameGift, GamePlayType.FishGameRank],
  [ActivityType.WarriorSpiritRank, GamePlayType.WarriorSpiritRank],
  [ActivityType.SceneBossRank, GamePlayType.SceneBossRank],
]);

export type RaceTask = Tables["t_RankTask"][number][number][number];

/**
 * The reward and task tables are keyed by activity type and then by this module id, so the same
 * type can have different content in different runs.
 */
const moduleIdOf = (type: ActivityType) => ModelManager.ActivityModel.getModuleIdByActivityType(type);

/** Tasks and packs of the races, which are events with a ranking. */
export class RankActivityModel extends BaseModel {
  /**
   * An entry also marks the type as present: `redCheck` skips types without one, and
   * `close_ActivityView` does nothing for them.
   */
  private readonly taskData: Partial<Record<number, Records["ServerRank"]>> = {};
  private readonly records = new Map(
    [...TASK_GROUPS].map(([type, taskGroup]) => [type, new TaskProgress(taskGroup, () => {})]),
  );

  /** 0: not ranked. */
  private readonly shownRanks = new Map<ActivityType, number>();

  Activity_UpdateData(_event: string, push: Pushes["Activity_UpdateData"]) {
    const { type, serverRank, fishGift, shopData = {} } = push;
    const records = this.records.get(type);
    if (records) {
      // Even a push with neither field stores an empty object, so that the type counts as present
      // from then on.
      const data = serverRank ?? fishGift ?? {};
      this.taskData[type] = data;
      // The spread turns missing records into an empty object and passes on a shallow copy instead
      // of the stored object.
      records.reset({ ...data.records });
      ModelManager.ActivityShopModel.setShopData(type, shopData);
    }
    this.redCheck();
    Dispatcher.dispatchEvent("RankTaskView_update");
    Dispatcher.dispatchEvent("ChapterGiftView_update");
  }

  /** Unclaimed rewards are sent by mail. */
  close_ActivityView(_event: string, _view: null, type: ActivityType) {
    // The event can concern an activity without data here, or one already cleared; both end at
    // this line.
    if (!this.taskData[type]) return;
    delete this.taskData[type];
    this.recordsOf(type).reset({});
    // `redCheck` skips types without data, and this type's data has just been deleted. Without
    // this direct call its dots would keep their last value.
    this.check(type);
    this.redCheck();
    Dispatcher.dispatchEvent("RankTaskView_update");
  }

  Record_SyncProgress(event: string, record: Pushes["Record_SyncProgress"]) {
    this.take(event, record);
  }

  Record_SyncRewardStatus(event: string, record: Pushes["Record_SyncRewardStatus"]) {
    this.take(event, record);
  }

  /** The fishing contest and its packs share one group of tasks. */
  private take(event: string, record: Pushes["Record_SyncProgress"] | Pushes["Record_SyncRewardStatus"]) {
    const races = [...TASK_GROUPS].filter(([, taskGroup]) => taskGroup === record.gamePlayType);
    if (races.length === 0) return;
    for (const [type] of races) {
      // Progress can be stored before any full update has come. The empty entry makes `redCheck`
      // include the type, while existing data stays as it is.
      this.taskData[type] ??= {};
      this.recordsOf(type).take(event, record);
    }
    this.redCheck();
    Dispatcher.dispatchEvent("RankTaskView_update");
  }

  // State

  getTaskData(type: ActivityType) {
    return this.taskData[type];
  }

  recordsOf(type: ActivityType) {
    // Callers need no null check: an unknown type gets an empty progress. It is created anew on
    // each call, so nothing written to it would be kept.
    return this.records.get(type) ?? new TaskProgress(-1, () => {});
  }

  getTaskRecordsData(type: ActivityType, recordId: number) {
    return this.recordsOf(type).getTaskRecordsData(recordId);
  }

  getGiftBuyTimes(type: ActivityType, id: number) {
    return this.taskData[type]?.giftData?.[id]?.times ?? 0;
  }

  packsOf(type: ActivityType) {
    return ModelManager.GiftModel.openGiftsOf(type);
  }

  /**
   * Round 1 is assumed while no data has arrived. Code that must tell the two cases apart has to
   * look at `getTaskData`.
   */
  roundOf(type: ActivityType) {
    return this.taskData[type]?.round ?? 1;
  }

  getRounds(type: ActivityType) {
    return Object.keys(DynamicConfigData.t_RankTask[type]?.[moduleIdOf(type)] ?? {}).length;
  }

  tasksOf(type: ActivityType): RaceTask[] {
    return Object.values(DynamicConfigData.t_RankTask[type]?.[moduleIdOf(type)]?.[this.roundOf(type)] ?? {});
  }

  roundRewardOf(type: ActivityType) {
    return DynamicConfigData.t_RankTaskReward[type]?.[moduleIdOf(type)]?.[this.roundOf(type)]?.reward ?? [];
  }

  /** Of the reward for finishing the current round's tasks. */
  roundStateOf(type: ActivityType) {
    const [tasks, records] = [this.tasksOf(type), this.recordsOf(type)];
    // `every` is true for an empty list, so without the length check a round with no tasks would
    // count as finished and offer its reward.
    const isDone = tasks.length > 0 && tasks.every((task) => records.stateOf(task) !== TaskState.Open);
    return rewardState(isDone, !!this.taskData[type]?.roundReward);
  }

  /**
   * Returns the rank shown last time, or undefined on the first call, and stores the new one. It
   * is kept in the model so that closing the window doesn't forget it.
   */
  replaceShownRank(type: ActivityType, rank: number) {
    const before = this.shownRanks.get(type);
    this.shownRanks.set(type, rank);
    return before;
  }

  // Claiming rewards, which arrive by push

  reqGetReward(activityType: ActivityType) {
    RPCReq.send("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType });
  }

  reqGetRoundReward(activityType: ActivityType) {
    RPCReq.send("Activity_ServerRank_GetRoundReward", { activityType });
  }

  // Red dots

  module_open(_event: string, id: number) {
    if (id === ModuleId.RankActivityMain.id || id === ModuleId.FishGameRank.id) this.redCheck();
  }

  redCheck() {
    for (const type of TASK_GROUPS.keys()) if (this.taskData[type]) this.check(type);
  }

  /**
   * Each condition includes `isRunning`, so for an ended activity false is written to its dots
   * instead of leaving them lit.
   */
  private check(type: ActivityType) {
    const isRunning = ModelManager.ActivityModel.hasActivity(type);
    // Between two fishing contests, their window shows the packs of `FishGameGift`.
    const race = type === FishGameGift && isRunning ? FishGameRank : type;
    const hasRound = isRunning && this.roundStateOf(race) === TaskState.Ready;
    const hasTask = isRunning && this.recordsOf(race).hasReady(this.tasksOf(race));
    // Packs and purchase counts are looked up by `type`, not `race`: between contests they belong
    // to `FishGameGift`, although the dot is the one of the contest's window.
    const hasPack = isRunning && hasFreePack(this.packsOf(type), (id) => this.getGiftBuyTimes(type, id));
    RedManager.updateValue(`RoundReward_${race}`, hasRound);
    RedManager.updateValue(`RankGift_free${race}`, hasPack);
    // The round's reward is claimed on the task page, so it lights that tab's dot as well.
    RedManager.updateValue(`RankTask_reward_${type}`, hasTask || hasRound);
    // This is the dot on the race's banner. `ChapterRank` always gets false here, whatever there
    // is to claim.
    RedManager.updateValue(`V_ACTIVITY_${race}`, race !== ChapterRank && (hasTask || hasRound || hasPack));
  }
}
