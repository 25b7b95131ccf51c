/** The scores are reset with each season, which lasts from Monday to Monday. */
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
  realmState,
  repeatableDice,
  setAlarm,
  weekNumber,
} from "#rules";
import { gainAppearance } from "../Appearance/ownedAppearances";
import { eloGain } from "../Battle/contestDuels";
import { sendMail } from "../Email/rules";
import { rankPlayers } from "../Rank/leaderboards";
import { ArenaMail, Term } from "./arenaRewards";

const FIRST_SCORE = 900;
/**
 * Bots don't fight each other. The one at position `place`, counted from the weakest, has `middle` points, and each
 * position further up has `step` more. Scores vary daily by up to `form`.
 */
const BOT_SCORES = { middle: 1000, place: 20, step: 12, form: 25 };
/** In the last minute before midnight the daily rewards are calculated, and no fights are allowed. */
const SETTLING_MS = MINUTE_MS;
const SEASON_END_BREAK_MS = 30 * MINUTE_MS;

/**
 * `won`: the balance of points won and lost, by player id. Real players are in the ranking once they have an entry
 * here.
 */
const season = realmState("SingleArena.season", () => ({ week: 0, won: {} as Record<number, number> }));

function ledger(who: Player | Realm) {
  const state = season(who);
  const week = weekNumber(who.now());
  if (state.week !== week) Object.assign(state, { week, won: {} });
  return state.won;
}

/** 0 if the player isn't in the ranking. */
export function scoreOf(player: Player) {
  const change = ledger(player)[player.id];
  if (!player.isBot) return change === undefined ? 0 : FIRST_SCORE + change;
  const { middle, place, step, form } = BOT_SCORES;
  const variation = repeatableDice(player, `arena ${dayNumber(player.now())}`).int(-form, form);
  return middle + step * (botPlace(player) - place) + variation + (change ?? 0);
}

export const arenaRanking = (realm: Realm) => rankPlayers(realm, scoreOf);

/** Returns how many points the loser has lost to the winner. */
export function applyDuelScore(winner: Player, loser: Player) {
  if (!scoreOf(winner) || !scoreOf(loser)) return 0;
  const points = eloGain(scoreOf(winner) - scoreOf(loser));
  const won = ledger(winner);
  won[winner.id] = (won[winner.id] ?? 0) + points;
  won[loser.id] = (won[loser.id] ?? 0) - points;
  return points;
}

export const fightsEndAt = (now: number) => nextMonday(now) - SEASON_END_BREAK_MS;

export const isResting = (now: number) => now >= nextMidnight(now) - SETTLING_MS || now >= fightsEndAt(now);

export function enrol(player: Player) {
  ledger(player)[player.id] ??= 0;
  if (alarmAt(player.realm, "SingleArena.settle") === undefined) planSettling(player.realm);
}

function planSettling(realm: Realm) {
  const now = realm.now();
  const tonight = nextMidnight(now) - SETTLING_MS;
  setAlarm(realm, "SingleArena.settle", now < tonight ? tonight : tonight + DAY_MS);
}

export function settleArenaDay(realm: Realm) {
  const real = arenaRanking(realm).filter(({ player }) => !player.isBot);
  const isLast = nextMonday(realm.now()) === nextMidnight(realm.now());
  for (const { player, rank } of real) {
    sendReward(player, rank, Term.Day);
    if (isLast) sendReward(player, rank, Term.Season);
  }
  if (real.length > 0) planSettling(realm);
}

function sendReward(player: Player, rank: number, term: Term) {
  const bands = Object.values(player.row("SingleArenaReward", term));
  const band = bands.find(({ min, max }) => min <= rank && rank <= max);
  if (!band) return;
  const isDay = term === Term.Day;
  sendMail(player, {
    template: isDay ? ArenaMail.Day : ArenaMail.Season,
    params: [rank],
    reward: band.reward,
    reason: isDay ? "SingleArena_DailyReward" : "SingleArena_SeasonReward",
    mergesWithUnopened: isDay,
  });
  if (band.titleReward) gainAppearance(player, AppearanceType.Title, band.titleReward);
}
