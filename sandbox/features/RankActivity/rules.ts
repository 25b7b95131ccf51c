/*
 * Wires the races into the game: rounds of tasks, gift offers, scoreboards and the steps from a
 * race's beginning to its end, all handed over in one rules object. A race keeps a round number
 * and a paid flag per player, while the progress of its tasks is read from the goal records.
 * Claiming a round's reward also pays its open tasks and then raises the round, so that tasksOf
 * hands out the next set. The fishing contest goes through the same life cycle, wrapped in a daily
 * supply of golden bait.
 */
import {
  ActivityType,
  claimable,
  goalRecords,
  grant,
  isOpen,
  itemAmount,
  markClaimed,
  measure,
  mergeAmounts,
  ownedAmount,
  type Player,
  pay,
  type ResourceAmount,
  refuse,
  restartGoals,
  rules,
  showReward,
  storedState,
} from "#rules";
import { COMPANION_LEVELS, GEM_LEVELS, gemHoleLevels } from "../../balance";
import { claimAll, unclaimedRewards } from "../Activity/rewards";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { SLOTS } from "../Equip/equipmentCatalogue";
import { BAITS } from "../FishGame/fishKindsPlacesAndBaits";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { guildsIn, reasonOf, scoreIn, settleRaces, startRace } from "./raceRankings";
import { allRaces, BAITS_A_DAY, fishingContest, type Race, ROUNDS, races, racesWithTasks } from "./races";

/**
 * A race that is missing from rounds counts as round 1 and unpaid, so deleting its entry is a full
 * reset. hasJoined belongs to the player as a whole, not to a single race.
 */
const raceProgress = storedState("RankActivity", () => ({
  hasJoined: false,
  /** Rounds of tasks. `isPaid`: the reward of the final one. */
  rounds: {} as Partial<Record<Race["type"], { round: number; isPaid: boolean }>>,
}));
/**
 * Stores the default at the first read, so callers get the kept object itself and may change it in
 * place, as the claim of a round's reward does.
 */
const roundOf = (player: Player, { type }: Race) =>
  (raceProgress(player).rounds[type] ??= { round: 1, isPaid: false });

/**
 * Only races with tasks have an entry; that is why the life cycle reads this map with ?. and
 * leaves the gift data undefined for the others.
 */
const giftOffers = new Map(
  racesWithTasks.map(({ type }) => [
    type,
    new ActivityGiftOffers(
      type,
      reasonOf(type, "BuyGift"),
      (player) => sendActivityData(player, type),
      (player) => isRunning(player, type),
    ),
  ]),
);

/** From then on, the player can't earn points. */
const isAtLastLevel = (player: Player, { type }: Race) =>
  (type === "CostItemRank" && measure(player, "MountLevel") >= COMPANION_LEVELS) ||
  (type === "CostItemRank2" && measure(player, "HiddenWeaponsLevelCount") >= COMPANION_LEVELS) ||
  (type === "GemLvRank" &&
    measure(player, "TotalGemLevel") >= SLOTS.length * gemHoleLevels.length * GEM_LEVELS);

/**
 * The tasks of the player's current round, or none when the race has no tasks or isn't running. A
 * task with a count of 50 becomes one with a count of 0 if it measures what the race itself
 * measures and the player is online but can't score; tasks of another record type keep their
 * count.
 */
function tasksOf(player: Player, race: Race) {
  if (!racesWithTasks.includes(race) || !isRunning(player, race.type)) return [];
  const { round } = roundOf(player, race);
  const tasks = Object.values(player.row("t_RankTask", ActivityType[race.type])[1][round]);
  const isAchievable = isOpen(player, race.module) && !isAtLastLevel(player, race);
  if (isAchievable || !player.hasSession) return tasks;
  // Tasks that the player couldn't finish count as done. Days of absence pay nothing.
  return tasks.map((task) => (task.recordType === race.recordType ? { ...task, count: 0 } : task));
}

/**
 * every() is true for an empty list, so without the length check a race with no goal records would
 * count as done and pay its reward.
 */
const isRoundDone = (player: Player, race: Race) => {
  const all = Object.values(goalRecords(player, race.type));
  return all.length > 0 && all.every(({ finish }) => finish[0]);
};

/**
 * An empty list stands for both "already paid" and "not done yet". At the race's end it simply
 * adds nothing, while the claim has to check isPaid first to give the right refusal.
 */
function rewardOfRound(player: Player, race: Race): readonly ResourceAmount[] {
  const { round, isPaid } = roundOf(player, race);
  if (isPaid || !isRoundDone(player, race)) return [];
  return player.row("t_RankTaskReward", ActivityType[race.type])[1][round].reward;
}

/**
 * Turns the number sent by the client into a race. Races without tasks are refused like unknown
 * ones, so callers can rely on a round and a gift offer being there.
 */
function requireRace(player: Player, activityType: number) {
  const race = racesWithTasks.find(({ type }) => ActivityType[type] === activityType);
  if (!race || !isRunning(player, race.type)) refuse("ServerRank_ErrorData");
  return race;
}

const countFromNow = (player: Player, race: Race) => restartGoals(player, race.type, [race]);

const lifecycleOf = (race: Race) => ({
  begin(player: Player) {
    // Has to come before the count restarts: from here on tasksOf answers with round 1 again,
    // where a leftover round 3 would bring back that round's tasks.
    delete raceProgress(player).rounds[race.type];
    giftOffers.get(race.type)?.clear(player);
    countFromNow(player, race);
    startRace(player, race);
  },
  data(player: Player) {
    const { round, isPaid } = roundOf(player, race);
    const giftData = giftOffers.get(race.type)?.counts(player);
    return { serverRank: { records: goalRecords(player, race.type), giftData, round, roundReward: isPaid } };
  },
  // Hands back what was earned but not claimed: the reward of a finished round and the rewards of
  // its tasks. tasksOf gives nothing once isRunning is false, so the second part depends on the
  // race still running at this moment.
  end: (player: Player) => [
    ...rewardOfRound(player, race),
    ...unclaimedRewards(player, race.type, tasksOf(player, race)),
  ],
});

/** With 0 points: when the player unlocks races, or at the first login of a ready-made test player. */
function joinRunningRaces(player: Player) {
  // Several hooks call this, and hasJoined lets only the first complete call through; another one
  // would start the count of a running race afresh. Leaving early doesn't set the flag, so a
  // player without a session gets another chance.
  if (raceProgress(player).hasJoined || !player.hasSession || !isOpen(player, "RankActivityMain")) return;
  raceProgress(player).hasJoined = true;
  for (const race of races.filter(({ type }) => isRunning(player, type))) {
    countFromNow(player, race);
    sendActivityData(player, race.type);
  }
}

const fishingLifecycle = lifecycleOf(fishingContest);

const baitOffers = new ActivityGiftOffers(
  "FishGameGift",
  "FishGame_BuyGift",
  (player) => sendActivityData(player, "FishGameGift"),
  (player) => isRunning(player, "FishGameGift"),
);

/**
 * Tops the stock up instead of adding to it: with two baits fewer than BAITS_A_DAY the player gets
 * two, and with that many or more nothing. Calling it twice on one day is therefore only
 * noticeable if baits were used in between.
 */
function giveBaits(player: Player) {
  const missing = BAITS_A_DAY - Number(ownedAmount(player, itemAmount(BAITS.golden)));
  if (missing > 0 && isRunning(player, fishingContest.type))
    grant(player, [itemAmount(BAITS.golden, missing)], "FishGame_DailyReward");
}

/**
 * Kept apart because its board ranks guilds: it is left out of the score boards by identity and
 * served by guildsIn instead.
 */
const guildRace = races.find(({ type }) => type === "GuildCostRank")!;

const byType = <T>(some: readonly Race[], of: (race: Race) => T) =>
  Object.fromEntries(some.map((race) => [race.type, of(race)]));

export default rules({
  Activity_ServerRank_GetTaskReward(player, { activityType }) {
    const race = requireRace(player, activityType);
    return claimAll(player, race.type, tasksOf(player, race), reasonOf(race.type, "GetTaskReward"));
  },

  /** Also pays the round's unclaimed tasks. */
  Activity_ServerRank_GetRoundReward(player, { activityType }) {
    const race = requireRace(player, activityType);
    const state = roundOf(player, race);
    // Set only with the reward of the final round, so earlier rounds never meet this refusal.
    if (state.isPaid) refuse("ServerRank_RoundRewardHadGot");
    const reward = rewardOfRound(player, race);
    if (reward.length === 0) refuse("ServerRank_TaskNotFinish");
    // Collected before the loop marks the tasks as claimed, because afterwards they no longer
    // count as unclaimed.
    const tasks = unclaimedRewards(player, race.type, tasksOf(player, race));
    for (const id of claimable(player, race.type)) markClaimed(player, race.type, id);
    showReward(
      player,
      grant(player, mergeAmounts([...reward, ...tasks]), reasonOf(race.type, "GetRoundReward")),
    );
    // The round stays within 1 and ROUNDS, which the task and reward tables are indexed with.
    // After the last one the number stands still and isPaid blocks a second payment.
    if (state.round < ROUNDS) state.round++;
    else state.isPaid = true;
    sendActivityData(player, race.type);
    return {};
  },

  opened: { RankActivityMain: joinRunningRaces, FishGameRank: giveBaits },
  Login_PlayerDataFinished: joinRunningRaces,

  goals: byType(allRaces, (race) => (player: Player) => tasksOf(player, race)),
  offers: {
    ...byType(racesWithTasks, ({ type }) => giftOffers.get(type)!.offer),
    FishGameGift: baitOffers.offer,
  },
  events: {
    ...byType(races, lifecycleOf),
    FishGameRank: {
      ...fishingLifecycle,
      begin(player) {
        fishingLifecycle.begin(player);
        giveBaits(player);
      },
      newDay: giveBaits,
      // Takes exactly the golden baits that are left, so none carry over into the next contest,
      // and then lets the common life cycle work out the unclaimed rewards.
      end(player) {
        pay(
          player,
          [itemAmount(BAITS.golden, Number(ownedAmount(player, itemAmount(BAITS.golden))))],
          "FishGame_RecycleItem",
        );
        return fishingLifecycle.end(player);
      },
    },
    FishGameGift: {
      begin: (player) => baitOffers.clear(player),
      data: (player) => ({ fishGift: { giftData: baitOffers.counts(player) } }),
    },
  },
  scoreLeaderboards: byType(
    allRaces.filter((race) => race !== guildRace),
    (race) => (player: Player) => scoreIn(player, race),
  ),
  customLeaderboards: { GuildCostRank: (player) => guildsIn(player, guildRace) },
  realmAlarms: { "RankActivity.settle": (realm) => settleRaces(realm) },

  commands: {
    /** The feature `FishGame` handles the values 2 and 3. */
    FishGame(player, { value1 }) {
      if (value1 !== 1) return undefined;
      if (!isRunning(player, fishingContest.type)) return "鱼王争霸没有进行";
      return settleRaces(player.realm, fishingContest);
    },
  },
});
