/** Who of a guild meets the dream in a period, and what they deal there. */
import {
  chapterOfBot,
  DAY_MS,
  dayNumber,
  HOUR_MS,
  keyedMemory,
  type Player,
  type Realm,
  realmMemory,
  repeatableDice,
  SECOND_MS,
  startOfDay,
} from "#rules";
import { damageAt } from "../../balance";
import { membersOf } from "../Guild/guilds";
import { BOT_FIGHTS, PERIODS, SECONDS } from "./dream";

/** One that begins now and then, for testers. */
export const testPeriod = realmMemory("DreamlandBoss.rehearsal", () => ({ at: 0, seconds: 0 }));

export interface Period {
  id: number;
  /** As the client counts: 4 after the first of a day, 7 after the second. */
  status: 4 | 7;
  doors: number;
  start: number;
  end: number;
}

/** Numbers of periods rise with time. */
export const periodId = (day: number, status: number) => 10 * day + (status > 4 ? 1 : 0);
const REHEARSED = 5;

const clock = (time: string) => time.split(":").reduce((sum, part) => 60 * sum + Number(part), 0) * SECOND_MS;

function periodsOf(realm: Realm, day: number): Period[] {
  const { at, seconds } = testPeriod(realm);
  const isRehearsal = at > 0 && startOfDay(at) === day;
  return PERIODS.map(({ doors, start }, i) => {
    const length = (isRehearsal ? seconds : SECONDS) * SECOND_MS;
    const opens = isRehearsal ? at + 3 * i * length : day + clock(doors);
    const begins = isRehearsal ? opens + length : day + clock(start);
    const status = i === 0 ? 4 : 7;
    const id = periodId(dayNumber(day), status) + (isRehearsal ? REHEARSED : 0);
    return { id, status, doors: opens, start: begins, end: begins + length };
  });
}

/** Late reports still count for so long; then it is settled. */
export const GRACE = 45 * SECOND_MS;

/** The one that runs or isn't settled yet, or else comes next. */
export function nextPeriod(realm: Realm): Period {
  const now = realm.now() - GRACE;
  const today = startOfDay(now);
  const all = [...periodsOf(realm, today), ...periodsOf(realm, today + DAY_MS)];
  return all.find(({ end }) => end > now) ?? all[all.length - 1];
}

/** Four of five sign up, during the hours before the doors open. */
const SIGN_UP = { chance: 8000, hours: 2 };

function botFight(bot: Player, { id, doors }: Period) {
  const luck = repeatableDice(bot, `DreamlandBoss ${id}`);
  const comes = luck.happens(SIGN_UP.chance);
  const at = doors - SIGN_UP.hours * HOUR_MS * luck.next();
  const score =
    (damageAt(chapterOfBot(bot)) * luck.int(...BOT_FIGHTS.seconds) * luck.int(...BOT_FIGHTS.form)) / 100;
  return { comes, at, score: Math.floor(score) };
}

/** The fellows of a guild who have signed up by now, with what they will deal. */
export const botParticipants = (realm: Realm, guildId: number, period: Period) =>
  membersOf(realm, guildId)
    .filter(({ isBot }) => isBot)
    .map((player) => ({ player, ...botFight(player, period) }))
    .filter(({ comes, at }) => comes && at <= realm.now());

export interface Score {
  id: number;
  value: number;
}

/** By guild. */
export const dreams = keyedMemory("DreamlandBoss", () => ({
  /** The period that it is about, the second when it began, and who of the real members has signed up. */
  period: 0,
  start: 0,
  applied: [] as number[],
  scores: {} as Record<number, number>,
  /** Whose fights are over. */
  reported: [] as number[],
  /** The difficulty, on which day it was last changed, and how much of it was broken at best since. */
  hardLv: 0,
  day: 0,
  broken: 0,
  /** The hardest that has ever been broken. */
  best: 0,
  /** The boards of the last days, the newest last. */
  past: [] as { period: number; rows: Score[] }[],
}));
