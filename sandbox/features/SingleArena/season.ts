/** The arena's scores. They are gone with the season, which lasts from one Monday to the next. */
import {
  AppearanceType,
  alarmAt,
  botPlace,
  DAY_MS,
  dayNumber,
  MINUTE_MS,
  nextMidnight,
  nextMonday,
  type Player,
  type Realm,
  realmMemory,
  repeatableDice,
  setAlarm,
  weekNumber,
} from "#rules";
import { gainAppearance } from "../Appearance/ownedAppearances";
import { eloGain } from "../Battle/contestDuels";
import { sendMail } from "../Email/rules";
import { rankPlayers } from "../Rank/boards";
import { ArenaMail, Term } from "./contest";

/** A beginner's score. */
const FIRST = 900;
/** Fellows don't fight each other: their scores follow from their strength, and from how they feel on a day. */
const BOT_SCORES = { middle: 1000, place: 20, step: 12, form: 25 };
/** Before midnight the day's board is settled, and nobody fights. */
const SETTLING = MINUTE_MS;
const LAST_CALL = 30 * MINUTE_MS;

/** What each has won and lost, by player. Real players are on the board once they are in here. */
const season = realmMemory("SingleArena.season", () => ({ week: 0, won: {} as Record<number, number> }));

function ledger(who: Player | Realm) {
  const state = season(who);
  const week = weekNumber(who.now());
  if (state.week !== week) Object.assign(state, { week, won: {} });
  return state.won;
}

/** 0 for whoever isn't on the board. */
export function scoreOf(player: Player) {
  const change = ledger(player)[player.id];
  if (!player.isBot) return change === undefined ? 0 : FIRST + change;
  const { middle, place, step, form } = BOT_SCORES;
  const mood = repeatableDice(player, `arena ${dayNumber(player.now())}`).int(-form, form);
  return middle + step * (botPlace(player) - place) + mood + (change ?? 0);
}

export const arenaRanking = (realm: Realm) => rankPlayers(realm, scoreOf);

/** The stronger one wins less. What one gains, the other loses; nothing, if one has left the board by now. */
export function applyDuelScore(winner: Player, loser: Player) {
  if (!scoreOf(winner) || !scoreOf(loser)) return 0;
  const points = eloGain(scoreOf(winner) - scoreOf(loser));
  const won = ledger(winner);
  won[winner.id] = (won[winner.id] ?? 0) + points;
  won[loser.id] = (won[loser.id] ?? 0) - points;
  return points;
}

/** When the season's last fight may begin. */
export const lastCallOf = (now: number) => nextMonday(now) - LAST_CALL;

export const isResting = (now: number) => now >= nextMidnight(now) - SETTLING || now >= lastCallOf(now);

/** Puts a player on this season's board. */
export function enrol(player: Player) {
  ledger(player)[player.id] ??= 0;
  if (alarmAt(player.realm, "SingleArena.settle") === undefined) planSettling(player.realm);
}

function planSettling(realm: Realm) {
  const now = realm.now();
  const tonight = nextMidnight(now) - SETTLING;
  setAlarm(realm, "SingleArena.settle", now < tonight ? tonight : tonight + DAY_MS);
}

/** The day's pay, and on its last day the season's. Goes on until nobody has come for a whole season. */
export function settleArenaDay(realm: Realm) {
  const real = arenaRanking(realm).filter(({ player }) => !player.isBot);
  const isLast = nextMonday(realm.now()) === nextMidnight(realm.now());
  for (const { player, rank } of real) {
    payFor(player, rank, Term.Day);
    if (isLast) payFor(player, rank, Term.Season);
  }
  if (real.length > 0) planSettling(realm);
}

function payFor(player: Player, rank: number, term: Term) {
  const bands = Object.values(player.row("SingleArenaReward", term));
  const band = bands.find(({ min, max }) => min <= rank && rank <= max);
  if (!band) return;
  const isDay = term === Term.Day;
  sendMail(player, {
    template: isDay ? ArenaMail.Day : ArenaMail.Season,
    params: [rank],
    reward: band.reward,
    reason: isDay ? "SingleArena_DailyReward" : "SingleArena_SeasonReward",
    gathers: isDay,
  });
  if (band.titleReward) gainAppearance(player, AppearanceType.Title, band.titleReward);
}
