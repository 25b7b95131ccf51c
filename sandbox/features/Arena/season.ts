import {
  alarmAt,
  clamp,
  DAY_MS,
  MINUTE_MS,
  nextMidnight,
  nextMonday,
  type Player,
  type Realm,
  realmState,
  setAlarm,
  storedState,
  weekNumber,
} from "#rules";
import { sendMail } from "../Email/rules";
import { type ContestGroup, contestGroups, createGroup, groupRanking } from "./contestGroups";
import { dans, LadderMail } from "./ladderRewards";
import { DANS } from "./rankTiers";

/** The last part of a season, in which no fights are allowed. */
const SETTLING_MS = 5 * MINUTE_MS;
/** Per group. */
const MAX_REAL_PLAYERS = 10;

export enum Claim {
  Day = 1,
  Season = 2,
}

export const ladderState = storedState("Arena.climber", () => ({
  dan: 1,
  /** Id of the player's group; "" until they join one in this season. */
  room: "",
  /** Numbers of challenges. */
  today: 0,
  season: 0,
  /** For the unclaimed daily reward: place in the ranking (0 if there is no reward), and rank tier at that time. */
  place: { rank: 0, dan: 1 },
  /** Rank tier for the unclaimed season reward; 0 if there is none. */
  lastDan: 0,
  /** The player hasn't seen their current rank tier yet. */
  isNew: true,
}));

const groups = contestGroups("Arena");

/** A tester has closed the ladder, as in the last minutes of a season. */
export const testOverrides = realmState("Arena.tested", () => ({ settles: false }));

export const isSettling = (league: Realm) =>
  testOverrides(league).settles || league.now() >= nextMonday(league.now()) - SETTLING_MS;
export const phaseEnd = (league: Realm) => nextMonday(league.now()) - (isSettling(league) ? 0 : SETTLING_MS);

const periodAt = (now: number) => ({
  number: weekNumber(now),
  progress: clamp(1 - (nextMonday(now) - now) / (7 * DAY_MS), 0, 1),
});

export const ladderGroupOf = (player: Player) => groups(player.world.league, ladderState(player).room);

export const ladderRanking = (player: Player) =>
  groupRanking(player.world.league, ladderGroupOf(player), periodAt(player.now()));

export const currentPeriod = (player: Player) => periodAt(player.now());

export function joinGroup(player: Player) {
  const { league } = player.world;
  const state = ladderState(player);
  if (state.room) return;
  const { dan } = state;
  const hasPlace = (group: ContestGroup) => group.dan === dan && group.members.length < MAX_REAL_PLAYERS;
  const id = groups.ids(league).find((one) => hasPlace(groups(league, one)));
  if (id) groups(league, id).members.push(player.id);
  state.room = id ?? `${player.id}`;
  if (!id) Object.assign(groups(league, state.room), createGroup(dan, [player]));
  if (alarmAt(league, "Arena.settle") === undefined) planSettling(league);
}

const planSettling = (league: Realm) => setAlarm(league, "Arena.settle", nextMidnight(league.now()));

/** Runs at midnight while there are groups. */
export function endLadderDay(league: Realm) {
  const now = league.now();
  const isLast = nextMonday(now - 1) === now;
  endNow(league, isLast);
  if (!isLast) planSettling(league);
}

export function endNow(league: Realm, isLast: boolean) {
  for (const id of groups.ids(league)) {
    const group = groups(league, id);
    for (const { player, rank } of groupRanking(league, group, periodAt(league.now() - 1))) {
      if (player.isBot) continue;
      endDay(player, rank, group.dan);
      if (isLast) endSeason(player, rank, group.dan);
    }
    if (isLast) groups.remove(league, id);
  }
  if (isLast) testOverrides(league).settles = false;
}

function endDay(player: Player, rank: number, dan: number) {
  const state = ladderState(player);
  if (state.today > 0) {
    mailUnclaimed(player, Claim.Day);
    state.place = { rank, dan };
    // While the reward for a past season is unclaimed, the client shows the day's reward of that season's rank tier,
    // which may be the wrong one.
    if (state.lastDan !== dan) mailUnclaimed(player, Claim.Season);
  }
  state.today = 0;
}

function endSeason(player: Player, rank: number, dan: number) {
  const state = ladderState(player);
  const [first, last] = dans[dan - 1].maintain;
  const next = dan + Number(rank < first) - Number(rank > last);
  if (state.season > 0) {
    mailUnclaimed(player, Claim.Season);
    state.lastDan = dan;
  }
  Object.assign(state, {
    dan: clamp(next, 1, DANS.length),
    room: "",
    season: 0,
    isNew: state.isNew || next !== dan,
  });
}

export function rewardOf(player: Player, claim: Claim) {
  const { place, lastDan } = ladderState(player);
  if (claim === Claim.Season) return lastDan ? dans[lastDan - 1].stagereward : [];
  const { rank, dan } = place;
  return dans[dan - 1].bands.findLast(({ min }) => min <= rank)?.reward ?? [];
}

export function clearClaim(player: Player, claim: Claim) {
  if (claim === Claim.Season) ladderState(player).lastDan = 0;
  else ladderState(player).place = { rank: 0, dan: 1 };
}

/**
 * After the season's reward was claimed, the client shows the daily reward of the current rank tier, which may be the
 * wrong one.
 */
export function mailDayOfOtherDan(player: Player) {
  const { place, dan } = ladderState(player);
  if (place.dan !== dan) mailUnclaimed(player, Claim.Day);
}

function mailUnclaimed(player: Player, claim: Claim) {
  const reward = rewardOf(player, claim);
  if (reward.length === 0) return;
  const { place, lastDan } = ladderState(player);
  const isDay = claim === Claim.Day;
  sendMail(player, {
    template: isDay ? LadderMail.Day : LadderMail.Season,
    params: [isDay ? place.rank : DANS[lastDan - 1]],
    reward,
    reason: isDay ? "Arena_DailyReward" : "Arena_SeasonReward",
    mergesWithUnopened: isDay,
  });
  clearClaim(player, claim);
}
