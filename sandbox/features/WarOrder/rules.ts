/*
 * Runs the passes on the server side: claiming rewards, selling the premium track, and starting
 * and ending periods. What a player has claimed and bought is stored per activity type, while
 * progress is read from the player each time through a `ProgressSource`. Claims and the end of an
 * event go through `collect`, which compares progress with the stored marks and moves them
 * forward. Task passes add a step before that, because finished tasks first turn into experience,
 * and experience into levels. The exported rules connect these functions to requests, goals,
 * offers and events.
 */
import {
  ActivityType,
  claimable,
  dayNumber,
  goalRecords,
  grant,
  levelOf,
  markClaimed,
  measure,
  mergeAmounts,
  moneyAmount,
  type Offer,
  ownedAmount,
  type Player,
  pay,
  type Reason,
  type ResourceAmount,
  refuse,
  restartGoals,
  rules,
  storedState,
} from "#rules";
import type { ActivityTypeName } from "../Activity/event";
import { eventStart, isRunning, sendActivityData } from "../Activity/runningEvents";
import { giveReward } from "../HeldRewards/rules";
import { achievable } from "../PlayerRole/training";
import {
  EXPERIENCE_PER_LEVEL,
  type FamilyName,
  type PassEdition,
  progressPasses,
  type TaskPass,
  taskPasses,
  towerPass,
} from "./passes";

const ROUND = 1;

/** The last claimed threshold of the free and of the premium track, and whether the premium track is bought. */
interface Pass {
  /**
   * Holds a threshold (`at`), not an index into the steps; 0 means that nothing is claimed.
   */
  commonLevel: number;
  /**
   * Stays where it is until the track is bought, so that the first claim afterwards also pays the
   * thresholds passed earlier.
   */
  seniorLevel: number;
  isSenior: boolean;
}

const passes = storedState("WarOrder", (): { [Type in ActivityTypeName]?: Pass } => ({}));
/**
 * Creates and stores a blank record on first use. Callers change the returned object directly, and
 * that is how claims and purchases are remembered.
 */
const passOf = (player: Player, { type }: PassEdition) =>
  (passes(player)[type] ??= { commonLevel: 0, seniorLevel: 0, isSenior: false });

interface ProgressSource {
  /**
   * Has to use the same unit as `at` in the steps and `condition` in the edition, since it is
   * compared with both.
   */
  reached(player: Player): number;
  reason: Reason;
}

const progressSources: Record<FamilyName, ProgressSource> = {
  t_ChapterWarOrder: {
    reached: (player) => measure(player, "Chapter"),
    reason: "ChapterWarOrder_LevelReward",
  },
  t_LevelWarOrder: { reached: levelOf, reason: "LevelWarOrder_LevelReward" },
  t_FurnaceWarOrder: {
    reached: (player) => measure(player, "FurnaceLevel"),
    reason: "FurnaceWarOrder_LevelReward",
  },
  t_CollectionWarOrder: {
    reached: (player) => measure(player, "ColletionLevelCount"),
    reason: "CollectionWarOrder_LevelReward",
  },
  t_ContractPassWarOrder: {
    reached: (player) => measure(player, "ContractPrayLevel"),
    reason: "ContractWarOrder_LevelReward",
  },
  t_WarriorSpiritPass: {
    reached: (player) => measure(player, "SpiritTrial"),
    reason: "WarriorSpiritWarOrder_LevelReward",
  },
};
const towerProgress: ProgressSource = {
  reached: (player) => measure(player, "Tower"),
  reason: "TowerWarOrder_LevelReward",
};

const experienceOf = (player: Player, pass: TaskPass) => Number(ownedAmount(player, moneyAmount(pass.money)));
/**
 * Whole levels, capped at the number of steps: with 30 steps, experience worth 32.5 levels still
 * gives 30.
 */
const taskProgress = (pass: TaskPass): ProgressSource => ({
  reached: (player) =>
    Math.min(pass.steps.length, Math.floor(experienceOf(player, pass) / EXPERIENCE_PER_LEVEL)),
  reason: "WarOrder_LevelReward",
});

/** All reached and unclaimed rewards. Marks them as claimed. */
function collect(player: Player, edition: PassEdition, { reached }: ProgressSource): ResourceAmount[] {
  const pass = passOf(player, edition);
  const now = reached(player);
  // Copies the old marks before they are overwritten below. The filter at the end needs them,
  // because against the new marks nothing would be left to pay.
  const { commonLevel, seniorLevel, isSenior } = pass;
  // The steps must be sorted by `at`, since the last one that remains is taken as the highest. For
  // example, with steps at 10, 20, 30, 40 and 50, progress 47, a free mark of 30 and a premium
  // mark of 0, a buyer gets the free reward of 40 and the premium rewards of 10 to 40. Both marks
  // then stand at 40.
  const due = edition.steps.filter(({ at }) => at <= now);
  const top = due.at(-1)?.at ?? 0;
  // `top` is 0 when no threshold is reached; the maximum keeps a mark from ever moving back.
  pass.commonLevel = Math.max(commonLevel, top);
  if (isSenior) pass.seniorLevel = Math.max(seniorLevel, top);
  return due.flatMap(({ at, freeReward, reward }) => [
    ...(at > commonLevel ? freeReward : []),
    ...(isSenior && at > seniorLevel ? reward : []),
  ]);
}

/**
 * The shared path of both requests for level rewards. `refusal` is the error for a claim with
 * nothing due.
 */
function payOut(
  player: Player,
  edition: PassEdition,
  source: ProgressSource,
  refusal: Parameters<typeof refuse>[0],
) {
  // Comes before `collect`, which already changes the marks.
  if (!isRunning(player, edition.type)) refuse("Active_NotStart");
  const due = collect(player, edition, source);
  if (due.length === 0) refuse(refusal);
  giveReward(player, mergeAmounts(due), source.reason);
  sendActivityData(player, edition.type);
  return {};
}

/**
 * Builds the function that looks up the offer for a player. It gives no offer for an unknown
 * round, outside the event or below the required progress. After the purchase the offer still
 * exists but has nothing left, so the two cases lead to different errors.
 */
const premiumOffer =
  (edition: PassEdition, { reached }: ProgressSource) =>
  (player: Player, id: number): Offer | undefined => {
    if (id !== ROUND || !isRunning(player, edition.type) || reached(player) < edition.condition)
      return undefined;
    const pass = passOf(player, edition);
    // Buying pays no rewards by itself; it unlocks the track, and the next claim or the end of the
    // event collects what is due.
    const deliver = () => {
      pass.isSenior = true;
      sendActivityData(player, edition.type);
    };
    return { price: edition.price, left: pass.isSenior ? 0 : 1, deliver };
  };

/**
 * Covers the progress passes and the tower pass. Task passes are absent, so the request that looks
 * up this map refuses their types.
 */
const passByType = new Map(
  [
    ...Object.entries(progressPasses).flatMap(([name, { editions }]) =>
      editions.map((edition) => [edition, progressSources[name as FamilyName]] as const),
    ),
    [towerPass, towerProgress] as const,
  ].map(([edition, source]) => [edition.type, { edition, source }]),
);

/**
 * Without a recorded start, today counts as the first day.
 */
const startDay = (player: Player, { type }: PassEdition) =>
  1 + dayNumber(eventStart(player, type) ?? player.now());
/**
 * The next `passOf` then creates a blank record, so claims and purchase are both gone.
 */
const forget = (player: Player, { type }: PassEdition) => void delete passes(player)[type];

// Daily tasks

const passOfTasks = (activityType: number) =>
  taskPasses.find(({ type }) => ActivityType[type] === activityType) ?? refuse("WarOrder_ErrorData");

/** Claims the finished tasks that count for this player. Returns whether there were any. */
function finish(player: Player, pass: TaskPass) {
  const waiting = claimable(player, pass.type);
  const { isSenior } = passOf(player, pass);
  // Paid tasks stay unclaimed for a player without the premium track, and can still be claimed if
  // it is bought before the goals restart.
  const due = pass.tasks.filter(({ recordId, pay }) => waiting.includes(recordId) && (isSenior || !pay));
  for (const { recordId } of due) markClaimed(player, pass.type, recordId);
  grant(player, mergeAmounts(due.flatMap(({ reward }) => reward)), "WarOrder_GetTaskReward");
  return due.length > 0;
}

const taskLifecycle = (pass: TaskPass) => ({
  begin(player: Player) {
    forget(player, pass);
    restartGoals(player, pass.type);
    // Takes away exactly the experience that is left, so that the new period begins at level 0.
    pay(player, [moneyAmount(pass.money, experienceOf(player, pass))], "WarOrder_ResetCost");
  },
  /** Finished tasks give their experience even if the player hasn't claimed them. */
  newDay(player: Player) {
    // Has to run before the restart, which begins the goals anew and would lose the finished
    // tasks.
    finish(player, pass);
    restartGoals(player, pass.type);
  },
  // `exp` is what remains above the full levels: 3.5 levels' worth gives level 3 and half a level.
  // At the level cap it keeps growing beyond one level.
  data(player: Player) {
    const level = taskProgress(pass).reached(player);
    return {
      warOrder: {
        round: ROUND,
        level,
        exp: experienceOf(player, pass) - EXPERIENCE_PER_LEVEL * level,
        ...passOf(player, pass),
        startDay: startDay(player, pass),
        records: goalRecords(player, pass.type),
      },
    };
  },
  end(player: Player) {
    // Adds the experience of finished tasks first, because it may lift the level that `collect`
    // then pays for.
    finish(player, pass);
    return collect(player, pass, taskProgress(pass));
  },
});

export default rules({
  Activity_ChapterWarOrder_GetLevelReward(player, { activityType }) {
    // The request carries a number. Indexing the enum with it gives the type's name, which is the
    // key of the map.
    const { edition, source } =
      passByType.get(ActivityType[activityType] as ActivityTypeName) ?? refuse("WarOrder_ErrorData");
    return payOut(player, edition, source, "ChapterWarOrder_LevelRewardCanNotGet");
  },

  Activity_WarOrder_GetLevelReward(player, { activityType }) {
    const pass = passOfTasks(activityType);
    return payOut(player, pass, taskProgress(pass), "WarOrder_LevelRewardCanNotGet");
  },

  Activity_WarOrder_GetTaskReward(player, { activityType }) {
    const pass = passOfTasks(activityType);
    // Checked before `finish`, which marks tasks as claimed and grants their experience.
    if (!isRunning(player, pass.type)) refuse("Active_NotStart");
    if (!finish(player, pass)) refuse("WarOrder_TaskNotFinish");
    sendActivityData(player, pass.type);
    return {};
  },

  goals: Object.fromEntries(
    taskPasses.map((pass) => [
      pass.type,
      (player: Player) =>
        isRunning(player, pass.type) ? pass.tasks.map((task) => achievable(player, task)) : [],
    ]),
  ),

  offers: Object.fromEntries([
    ...[...passByType.values()].map(({ edition, source }) => [edition.type, premiumOffer(edition, source)]),
    ...taskPasses.map((pass) => [pass.type, premiumOffer(pass, taskProgress(pass))]),
  ]),

  events: Object.fromEntries([
    ...[...passByType.values()].map(({ edition, source }) => [
      edition.type,
      {
        begin: (player: Player) => forget(player, edition),
        data: (player: Player) => ({
          chapterWarOrder: { round: ROUND, ...passOf(player, edition), startDay: startDay(player, edition) },
        }),
        // Returns the rewards the player reached but never claimed, including premium ones if the
        // track was bought.
        end: (player: Player) => collect(player, edition, source),
      },
    ]),
    ...taskPasses.map((pass) => [pass.type, taskLifecycle(pass)]),
  ]),
});
