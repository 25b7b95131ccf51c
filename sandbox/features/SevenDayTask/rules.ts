/*
 * Runs the two weeks of tasks as events with the same rules. Finished tasks give points, points
 * open chests, and each week also sells packs that unlock day by day. `finish` and `openChests`
 * change the stored state and return what is due; their callers pay it. The name of a week is at
 * once its event, its member of `ActivityType` and its key in `WEEKS`, so the three must stay the
 * same.
 */
import {
  ActivityType,
  claimable,
  DAY_MS,
  goalRecords,
  markClaimed,
  mergeAmounts,
  type Player,
  type Reason,
  type ResourceAmount,
  refuse,
  rules,
  SECOND_MS,
  startOfDay,
  storedState,
} from "#rules";
import { eventStart, isRunning, sendActivityData } from "../Activity/runningEvents";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { giveReward } from "../HeldRewards/rules";
import { POINTS, packs } from "./tasksOfFirstTwoWeeks";

/** Both weeks' tasks share the goal group `GOAL_GROUP`, so no id may occur in both. */
const WEEKS = {
  SevenDayTask: { tasks: "t_SevenTask", chests: "t_SevenStage" },
  SecondWeekTask: { tasks: "t_SecondWeekTask", chests: "t_SecondWeekStage" },
} as const;
type Week = keyof typeof WEEKS;
const GOAL_GROUP = "SevenDayTask";

/**
 * `point` is the week's total, and `reward` lists the opened chests by the points they need.
 */
const weeks = storedState(
  "SevenDayTask",
  (): { [Name in Week]?: { point: number; reward: number[] } } => ({}),
);
/**
 * Creates the record on first use and stores it, so changes to the returned object are kept.
 */
const stateOf = (player: Player, week: Week) => (weeks(player)[week] ??= { point: 0, reward: [] });

/** From 1; -Infinity if the event isn't running. */
const dayOf = (player: Player, week: Week) =>
  Math.round((startOfDay(player.now()) - (eventStart(player, week) ?? Number.POSITIVE_INFINITY)) / DAY_MS) +
  1;

/**
 * On the third day these are the tasks of days 1 to 3. After the seventh day it is all of them,
 * and if the event isn't running there are none.
 */
const tasksUpToToday = (player: Player, week: Week) =>
  Object.entries(player.tables[WEEKS[week].tasks]).flatMap(([day, tasks]) =>
    Number(day) <= dayOf(player, week) ? Object.values(tasks ?? {}) : [],
  );

/** The caller pays the rewards. */
function finish(player: Player, week: Week): ResourceAmount[] {
  // Covers the shared group, so it can contain tasks of the other week. The filter below keeps
  // those of this week whose day has come.
  const waiting = claimable(player, GOAL_GROUP);
  const due = tasksUpToToday(player, week).filter(({ recordId }) => waiting.includes(recordId));
  // Marking them stops a second call from paying the same tasks again.
  for (const { recordId } of due) markClaimed(player, GOAL_GROUP, recordId);
  // Three finished tasks add 4 * 3 = 12 points.
  stateOf(player, week).point += POINTS * due.length;
  return due.flatMap(({ reward }) => reward);
}

/** The caller pays their contents. */
function openChests(player: Player, week: Week): ResourceAmount[] {
  const { point, reward: opened } = stateOf(player, week);
  // `num` is both the points a chest needs and its mark in `opened`. With 44 points and 20 already
  // opened, only the chest for 40 is due.
  const due = player.rows(WEEKS[week].chests).filter(({ num }) => num <= point && !opened.includes(num));
  // `opened` is the stored list itself, so this push is what records the chests.
  opened.push(...due.map(({ num }) => num));
  return due.flatMap(({ reward }) => reward);
}

/**
 * The activity data goes out last, when points, chests and payment are settled. The reply itself
 * is empty.
 */
function giveRewards(player: Player, week: Week, due: ResourceAmount[], reason: Reason) {
  giveReward(player, mergeAmounts(due), reason);
  sendActivityData(player, week);
  return {};
}

function requireRunningWeek(player: Player, activityType: number) {
  // Looks up the enum's name for the number. An unknown number gives undefined, which isn't in
  // `WEEKS` and is refused below.
  const week = ActivityType[activityType] as Week;
  if (!(week in WEEKS)) refuse("SevenDayTask_ErrorData");
  return isRunning(player, week) ? week : refuse("Active_NotStart");
}

/**
 * A pack can be bought while its week is running, from the day in its first lock on.
 */
const createPackOffers = (week: Week) =>
  new ActivityGiftOffers(
    week,
    "Activity_BuyDailyGift",
    (player) => sendActivityData(player, week),
    (player, { lock }) => isRunning(player, week) && lock[0].val <= dayOf(player, week),
  );
/**
 * One object per week, shared by the purchase handler and the lifecycle, so both see the same
 * counts.
 */
const packOffers = {
  SevenDayTask: createPackOffers("SevenDayTask"),
  SecondWeekTask: createPackOffers("SecondWeekTask"),
};

const lifecycleOf = (week: Week) => ({
  begin(player: Player) {
    // Drops points and opened chests; `stateOf` starts from zero at the next use.
    delete weeks(player)[week];
    packOffers[week].clear(player);
  },
  data(player: Player) {
    const tasks = tasksUpToToday(player, week);
    // Holds the records of both weeks, so only those of this week's tasks up to today are sent.
    // Tasks without a record are left out.
    const all = goalRecords(player, GOAL_GROUP);
    return {
      sevenDayTask: {
        activeSec: (eventStart(player, week) ?? 0) / SECOND_MS,
        records: Object.fromEntries(
          tasks.flatMap(({ recordId }) => (all[recordId] ? [[recordId, all[recordId]]] : [])),
        ),
        ...stateOf(player, week),
        shop: packOffers[week].counts(player),
      },
    };
  },
  /** All chests can only be opened once all tasks are done. */
  isDone(player: Player) {
    const chests = player.rows(WEEKS[week].chests).length;
    const bought = packOffers[week].counts(player);
    // Packs with a price don't count: the event is done without buying anything.
    const free = packs.filter(({ activityType, price }) => activityType === ActivityType[week] && !price);
    // Read without `stateOf`, so that asking creates no record. A week not yet touched gives
    // undefined and isn't done.
    return weeks(player)[week]?.reward.length === chests && free.every(({ id }) => id in bought);
  },
  end(player: Player) {
    // Tasks come first because their points may open more chests: a player with 16 points and one
    // unclaimed task still gets the chest for 20.
    const owed = [...finish(player, week), ...openChests(player, week)];
    // The client's model of these tasks doesn't follow the list of running activities.
    player.push("Activity_UpdateData", { type: ActivityType[week], endState: true });
    return owed;
  },
});

export default rules({
  Activity_SevenDayTask_GetTaskReward(player, { activityType }) {
    // Throws for an unknown or stopped week, so nothing below changes the state then.
    const week = requireRunningWeek(player, activityType);
    const due = finish(player, week);
    if (due.length === 0) refuse("SevenDayTask_TaskNotFinish");
    return giveRewards(player, week, due, "SevenDayTask_TaskReward");
  },

  Activity_SevenDayTask_GetProcessReward(player, { activityType }) {
    const week = requireRunningWeek(player, activityType);
    const due = openChests(player, week);
    // Also the answer when the points don't reach another chest yet.
    if (due.length === 0) refuse("SevenDayTask_ProcessRewardHadGot");
    return giveRewards(player, week, due, "SevenDayTask_ProcessReward");
  },

  goals: {
    // Both weeks go into one list because they share the goal group. Tasks of days still to come
    // are left out.
    SevenDayTask: (player) =>
      (Object.keys(WEEKS) as Week[]).flatMap((week) =>
        isRunning(player, week) ? tasksUpToToday(player, week) : [],
      ),
  },
  offers: { SevenDayTask: packOffers.SevenDayTask.offer, SecondWeekTask: packOffers.SecondWeekTask.offer },
  events: { SevenDayTask: lifecycleOf("SevenDayTask"), SecondWeekTask: lifecycleOf("SecondWeekTask") },
});
