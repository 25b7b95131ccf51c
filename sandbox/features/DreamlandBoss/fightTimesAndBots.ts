/** Also the state that is stored for each guild. */
import {
  chapterOfBot,
  DAY_MS,
  dayNumber,
  HOUR_MS,
  type Player,
  type Realm,
  realmState,
  repeatableDice,
  SECOND_MS,
  startOfDay,
  stateById,
} from "#rules";
import { damageAt } from "../../balance";
import { membersOf } from "../Guild/guilds";
import { BOT_FIGHTS, FIGHT_SECONDS, PERIODS } from "./dreamlandBossBalance";

/** When a tester has started a fight: two short fights then replace that day's usual ones. */
export const testPeriod = realmState("DreamlandBoss.rehearsal", () => ({ at: 0, seconds: 0 }));

export interface Period {
  id: number;
  /** The client's number for the fight: 4 for a day's first one, 7 for the second. */
  status: 4 | 7;
  doors: number;
  start: number;
  end: number;
}

export const periodId = (day: number, status: number) => 10 * day + (status > 4 ? 1 : 0);
const TEST_ID_OFFSET = 5;

const timeOfDay = (time: string) =>
  time.split(":").reduce((sum, part) => 60 * sum + Number(part), 0) * SECOND_MS;

function periodsOf(realm: Realm, day: number): Period[] {
  const { at, seconds } = testPeriod(realm);
  const isTest = at > 0 && startOfDay(at) === day;
  return PERIODS.map(({ doors, start }, i) => {
    const length = (isTest ? seconds : FIGHT_SECONDS) * SECOND_MS;
    const opens = isTest ? at + 3 * i * length : day + timeOfDay(doors);
    const begins = isTest ? opens + length : day + timeOfDay(start);
    const status = i === 0 ? 4 : 7;
    const id = periodId(dayNumber(day), status) + (isTest ? TEST_ID_OFFSET : 0);
    return { id, status, doors: opens, start: begins, end: begins + length };
  });
}

/** Late reports are accepted for this long after a fight. Then the fight is settled. */
export const GRACE_MS = 45 * SECOND_MS;

/** The running or not yet settled fight; if there is none, the next one. */
export function nextPeriod(realm: Realm): Period {
  const now = realm.now() - GRACE_MS;
  const today = startOfDay(now);
  const all = [...periodsOf(realm, today), ...periodsOf(realm, today + DAY_MS)];
  return all.find(({ end }) => end > now) ?? all[all.length - 1];
}

/** `chance`: in ten-thousandths. Bots sign up during the last `hours` before the entrance opens. */
const SIGN_UP = { chance: 8000, hours: 2 };

function botFight(bot: Player, { id, doors }: Period) {
  const random = repeatableDice(bot, `DreamlandBoss ${id}`);
  const comes = random.happens(SIGN_UP.chance);
  const signsUpAt = doors - SIGN_UP.hours * HOUR_MS * random.next();
  const score =
    (damageAt(chapterOfBot(bot)) * random.int(...BOT_FIGHTS.seconds) * random.int(...BOT_FIGHTS.form)) / 100;
  return { comes, signsUpAt, score: Math.floor(score) };
}

export const botParticipants = (realm: Realm, guildId: number, period: Period) =>
  membersOf(realm, guildId)
    .filter(({ isBot }) => isBot)
    .map((player) => ({ player, ...botFight(player, period) }))
    .filter(({ comes, signsUpAt }) => comes && signsUpAt <= realm.now());

export interface Score {
  id: number;
  value: number;
}

export const dreamlandStates = stateById("DreamlandBoss", () => ({
  /** The fight to which this state belongs, its start time, and the real members who have signed up. */
  period: 0,
  start: 0,
  applied: [] as number[],
  scores: {} as Record<number, number>,
  /** Members who have sent their final report of the fight. */
  reported: [] as number[],
  /**
   * Level of the boss, the day for which it was set, and the greatest part of the boss's HP that was removed in one
   * fight since.
   */
  hardLv: 0,
  day: 0,
  broken: 0,
  /** The highest level that the guild has ever defeated. */
  best: 0,
  /** Rankings of the latest fights, newest last. */
  past: [] as { period: number; rows: Score[] }[],
}));
