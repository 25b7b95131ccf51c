import {
  ActivityType,
  amountOf,
  claim,
  claimable,
  dayOf,
  grant,
  type Line,
  levelOf,
  measure,
  memory,
  money,
  type Offer,
  type Player,
  pay,
  type Reason,
  records,
  refuse,
  restart,
  rules,
  showReward,
  summed,
} from "#rules";
import type { TypeName } from "../Activity/event";
import { isRunning, startOf, tell } from "../Activity/running";
import { keepEarly } from "../Storehouse/rules";
import {
  type FamilyName,
  LEVEL,
  progressPasses,
  type TaskPass,
  type Track,
  taskPasses,
  towerPass,
} from "./passes";

const ROUND = 1;

/** The last thresholds whose rewards are claimed, and whether the premium side is bought. */
interface Pass {
  commonLevel: number;
  seniorLevel: number;
  isSenior: boolean;
}

const passes = memory("WarOrder", (): { [Type in TypeName]?: Pass } => ({}));
const passOf = (player: Player, { type }: Track) =>
  (passes(player)[type] ??= { commonLevel: 0, seniorLevel: 0, isSenior: false });

/** How far a player is in the measure of a pass, and what its payments are booked as. */
interface Way {
  reached(player: Player): number;
  reason: Reason;
}

const ways: Record<FamilyName, Way> = {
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
const towerWay: Way = {
  reached: (player) => measure(player, "Tower"),
  reason: "TowerWarOrder_LevelReward",
};

const experienceOf = (player: Player, pass: TaskPass) => Number(amountOf(player, money(pass.money)));
const taskWay = (pass: TaskPass): Way => ({
  reached: (player) => Math.min(pass.steps.length, Math.floor(experienceOf(player, pass) / LEVEL)),
  reason: "WarOrder_LevelReward",
});

/** What is reached and not claimed, on both sides; from now on it is claimed. */
function collect(player: Player, track: Track, { reached }: Way): Line[] {
  const pass = passOf(player, track);
  const now = reached(player);
  const { commonLevel, seniorLevel, isSenior } = pass;
  const due = track.steps.filter(({ at }) => at <= now);
  const top = due.at(-1)?.at ?? 0;
  pass.commonLevel = Math.max(commonLevel, top);
  if (isSenior) pass.seniorLevel = Math.max(seniorLevel, top);
  return due.flatMap(({ at, freeReward, reward }) => [
    ...(at > commonLevel ? freeReward : []),
    ...(isSenior && at > seniorLevel ? reward : []),
  ]);
}

function payOut(player: Player, track: Track, way: Way, refusal: Parameters<typeof refuse>[0]) {
  if (!isRunning(player, track.type)) refuse("Active_NotStart");
  const due = collect(player, track, way);
  if (due.length === 0) refuse(refusal);
  showReward(player, grant(player, keepEarly(player, summed(due)), way.reason));
  tell(player, track.type);
  return {};
}

/** The premium side, once. An edition that the player hasn't reached yet isn't sold. */
const sells =
  (track: Track, { reached }: Way) =>
  (player: Player, id: number): Offer | undefined => {
    if (id !== ROUND || !isRunning(player, track.type) || reached(player) < track.condition) return undefined;
    const pass = passOf(player, track);
    const deliver = () => {
      pass.isSenior = true;
      tell(player, track.type);
    };
    return { price: track.price, left: pass.isSenior ? 0 : 1, deliver };
  };

/** The passes for progress, by type. */
const progress = new Map(
  [
    ...Object.entries(progressPasses).flatMap(([name, { tracks }]) =>
      tracks.map((track) => [track, ways[name as FamilyName]] as const),
    ),
    [towerPass, towerWay] as const,
  ].map(([track, way]) => [track.type, { track, way }]),
);

const startDay = (player: Player, { type }: Track) => 1 + dayOf(startOf(player, type) ?? player.now());
const forget = (player: Player, { type }: Track) => void delete passes(player)[type];

// Tasks of the day

const passOfTasks = (activityType: number) =>
  taskPasses.find(({ type }) => ActivityType[type] === activityType) ?? refuse("WarOrder_ErrorData");

/** Claims the finished tasks that are the player's to do, and answers whether there were any. */
function finish(player: Player, pass: TaskPass) {
  const waiting = claimable(player, pass.type);
  const { isSenior } = passOf(player, pass);
  const due = pass.tasks.filter(({ recordId, pay }) => waiting.includes(recordId) && (isSenior || !pay));
  for (const { recordId } of due) claim(player, pass.type, recordId);
  grant(player, summed(due.flatMap(({ reward }) => reward)), "WarOrder_GetTaskReward");
  return due.length > 0;
}

const taskLife = (pass: TaskPass) => ({
  begin(player: Player) {
    forget(player, pass);
    restart(player, pass.type);
    pay(player, [money(pass.money, experienceOf(player, pass))], "WarOrder_ResetCost");
  },
  /** What was finished counts, also if nobody has claimed it. */
  newDay(player: Player) {
    finish(player, pass);
    restart(player, pass.type);
  },
  data(player: Player) {
    const level = taskWay(pass).reached(player);
    return {
      warOrder: {
        round: ROUND,
        level,
        exp: experienceOf(player, pass) - LEVEL * level,
        ...passOf(player, pass),
        startDay: startDay(player, pass),
        records: records(player, pass.type),
      },
    };
  },
  end(player: Player) {
    finish(player, pass);
    return collect(player, pass, taskWay(pass));
  },
});

export default rules({
  Activity_ChapterWarOrder_GetLevelReward(player, { activityType }) {
    const { track, way } =
      progress.get(ActivityType[activityType] as TypeName) ?? refuse("WarOrder_ErrorData");
    return payOut(player, track, way, "ChapterWarOrder_LevelRewardCanNotGet");
  },

  Activity_WarOrder_GetLevelReward(player, { activityType }) {
    const pass = passOfTasks(activityType);
    return payOut(player, pass, taskWay(pass), "WarOrder_LevelRewardCanNotGet");
  },

  Activity_WarOrder_GetTaskReward(player, { activityType }) {
    const pass = passOfTasks(activityType);
    if (!isRunning(player, pass.type)) refuse("Active_NotStart");
    if (!finish(player, pass)) refuse("WarOrder_TaskNotFinish");
    tell(player, pass.type);
    return {};
  },

  goals: Object.fromEntries(
    taskPasses.map((pass) => [
      pass.type,
      (player: Player) => (isRunning(player, pass.type) ? pass.tasks : []),
    ]),
  ),

  offers: Object.fromEntries([
    ...[...progress.values()].map(({ track, way }) => [track.type, sells(track, way)]),
    ...taskPasses.map((pass) => [pass.type, sells(pass, taskWay(pass))]),
  ]),

  events: Object.fromEntries([
    ...[...progress.values()].map(({ track, way }) => [
      track.type,
      {
        begin: (player: Player) => forget(player, track),
        data: (player: Player) => ({
          chapterWarOrder: { round: ROUND, ...passOf(player, track), startDay: startDay(player, track) },
        }),
        end: (player: Player) => collect(player, track, way),
      },
    ]),
    ...taskPasses.map((pass) => [pass.type, taskLife(pass)]),
  ]),
});
