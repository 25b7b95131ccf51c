/** Also pays the ranking rewards. */
import {
  ActivityType,
  AppearanceType,
  botPlace,
  chapterOfBotAt,
  clamp,
  DAY_MS,
  type Player,
  progressSinceRestart,
  type Realm,
  type Reason,
  realmState,
  repeatableDice,
  SECOND_MS,
  setAlarm,
} from "#rules";
import { BOTS_PER_REALM } from "../../balance";
import { eventStart, isRunning } from "../Activity/runningEvents";
import { gainAppearance } from "../Appearance/ownedAppearances";
import { sendMail } from "../Email/rules";
import { guildRanking } from "../Guild/guildRanking";
import { guildIdOf, guilds } from "../Guild/guilds";
import { rankPlayers } from "../Rank/leaderboards";
import { allRaces, expectedPoints, fishingContest, RACE_DAYS, type Race } from "./races";
import { RACE_OVER } from "./rows/t_Mail";

/**
 * A bot's final score is what a player with its progress earns in the race, times `each`, times the bot's rank among
 * the bots (1 is the weakest), times a random factor (`form`, in percent).
 */
const BOT_RUNNERS = { each: 0.035, form: [80, 120] as const };

/**
 * In the fishing contest only the strongest bots fish, between these hours. `points` is the range of their final
 * scores.
 */
const BOT_ANGLERS = { count: 12, from: 8, until: 22, points: [40, 200] as const };

interface Run {
  start: number;
  isSettled: boolean;
  /** Of real players, by player id. Missing until the race is settled. */
  points?: Record<number, number>;
}

/** The latest run of each race. */
const raceState = realmState("RankActivity.track", () => ({
  begun: {} as Partial<Record<Race["type"], Run>>,
}));

/** A second early: at midnight bots catch up with players who have overtaken them, which would change the ranking. */
const endOf = (start: number) => start + RACE_DAYS * DAY_MS - SECOND_MS;

/** In the last run if the race isn't running; 0 if the player doesn't take part. */
export function scoreIn(player: Player, race: Race) {
  if (player.isBot) return botScore(player, race);
  const run = raceState(player).begun[race.type];
  // For a player who has been away, an earlier run may not have ended yet.
  return isRunning(player, race.type) && eventStart(player, race.type) === run?.start
    ? Math.max(0, progressSinceRestart(player, race.type, race))
    : (run?.points?.[player.id] ?? 0);
}

function botScore(bot: Player, race: Race) {
  const start = raceState(bot).begun[race.type]?.start;
  if (start === undefined) return 0;
  const days = clamp((bot.now() - start) / DAY_MS, 0, RACE_DAYS);
  const random = repeatableDice(bot, `race ${race.type} ${start}`);
  if (race === fishingContest) {
    const isAngler = botPlace(bot) > BOTS_PER_REALM - BOT_ANGLERS.count;
    return isAngler ? Math.floor((random.int(...BOT_ANGLERS.points) * daysFished(days)) / RACE_DAYS) : 0;
  }
  const form = random.int(...BOT_RUNNERS.form) / 100;
  const all = expectedPoints(race, chapterOfBotAt(bot, start));
  return Math.floor((all * BOT_RUNNERS.each * botPlace(bot) * form * days) / RACE_DAYS);
}

/** `days`: since the contest's start, at midnight. */
function daysFished(days: number) {
  const { from, until } = BOT_ANGLERS;
  const hour = 24 * (days % 1);
  return Math.floor(days) + clamp((hour - from) / (until - from), 0, 1);
}

/** For the whole realm, at the first player's call. */
export function startRace(player: Player, { type }: Race) {
  const { begun } = raceState(player);
  const start = eventStart(player, type);
  if (start === undefined || begun[type]?.start === start) return;
  begun[type] = { start, isSettled: false };
  planSettling(player.realm);
}

function planSettling(realm: Realm) {
  const open = Object.values(raceState(realm).begun).filter(({ isSettled }) => !isSettled);
  if (open.length > 0)
    setAlarm(realm, "RankActivity.settle", Math.min(...open.map(({ start }) => endOf(start))));
}

/** All that have ended, and `early`, which a tester settles while it runs. */
export function settleRaces(realm: Realm, early?: Race) {
  for (const race of allRaces) {
    const run = raceState(realm).begun[race.type];
    if (!run || run.isSettled || (race !== early && endOf(run.start) > realm.now())) continue;
    const standings = rankPlayers(realm, (player) => scoreIn(player, race));
    const runners = standings.filter(({ player }) => !player.isBot);
    if (race.type === "GuildCostRank") payGuilds(realm, race);
    else for (const { player, rank } of runners) payFor(player, race, rank);
    run.points = Object.fromEntries(runners.map(({ player, value }) => [player.id, value]));
    run.isSettled = true;
  }
  planSettling(realm);
}

/** By the members' total points. */
export function guildsIn(player: Player, race: Race) {
  const { rankData, myRankData } = guildRanking(player, (member) => BigInt(scoreIn(member, race)));
  const scored = (row?: Records["RankRow"]) =>
    row && row.valueStr !== "0" ? { ...row, value: Number(row.valueStr) } : undefined;
  return { rankData: rankData.flatMap((row) => scored(row) ?? []), myRankData: scored(myRankData) };
}

function payGuilds(realm: Realm, race: Race) {
  const real = realm.players.filter(({ isBot }) => !isBot);
  if (!real[0]) return;
  for (const { id, rank = 0 } of guildsIn(real[0], race).rankData) {
    const { leaderId } = guilds(realm, id);
    for (const member of real.filter((one) => guildIdOf(one) === id))
      payFor(member, race, rank, member.id === leaderId);
  }
}

function payFor(player: Player, { type, name }: Race, rank: number, leads = false) {
  const bands = Object.values(player.row("t_RankReward", ActivityType[type])[1]);
  const band = bands.find(({ rankLimit }) => rank <= rankLimit);
  if (!band) return;
  const { titleReward } = band;
  const reward = leads ? [...band.reward, ...band.reward2] : band.reward;
  sendMail(player, {
    template: RACE_OVER,
    title: `${name}奖励`,
    params: [name, rank],
    reward,
    reason: reasonOf(type, "RankReward"),
  });
  if (titleReward) gainAppearance(player, AppearanceType.Title, titleReward);
}

export const reasonOf = (
  type: Race["type"],
  what: "BuyGift" | "GetTaskReward" | "GetRoundReward" | "RankReward",
): Reason => {
  if (type === "WarriorSpiritRank") return `WarriorSpirit_${what}`;
  if (type === "SceneBossRank") return `SceneBoss_${what}`;
  if (type === "FishGameRank") return `FishGame_${what}`;
  return type === "GuildCostRank" ? "GuildCostRank_RankReward" : `${type}_${what}`;
};
