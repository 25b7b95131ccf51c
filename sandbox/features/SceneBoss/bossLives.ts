/**
 * The lives of the beasts. They wake by the clock, and their crowd wears them down evenly; so whatever happened while
 * nobody looked is worked out when somebody does. Only what players have dealt is remembered.
 */
import {
  DAY_MS,
  HOUR_MS,
  keyedMemory,
  type Player,
  type Realm,
  SECOND_MS,
  setAlarm,
  startOfDay,
} from "#rules";
import { crowdOf, type Fighter } from "./valleyBots";
import { type Boss, bosses, CHIEF, ORDINARY, SHIELDS, valleys } from "./valleys";

const lives = keyedMemory("SceneBoss.lives", () => ({
  born: 0,
  /** Milliseconds for which shields have kept the crowd away, how many have closed, and until when the last one does. */
  spared: 0,
  shields: 0,
  shieldUntil: 0,
  /** By player. Of fellows only what robberies have moved. */
  dealt: {} as Record<number, number>,
  /** Once it has fallen: when that was, and when it wakes again. */
  fell: 0,
  wakes: 0,
}));

export type Life = ReturnType<typeof lives>;

type Mourner = (league: Realm, boss: Boss, ranks: readonly DamageRanking[]) => void;
let mourner: Mourner | undefined;
/** Who is told of each fall, and pays for it. */
export const onFall = (deed: Mourner) => {
  mourner = deed;
};

/** So soon one of a valley's beasts is back if all have fallen. */
const SOONEST = 60 * SECOND_MS;

export const valleyOf = ({ valley }: Boss) => valleys[valley - 1];

/** The first awakening after a time. */
function nextWaking({ isChief, index }: Boss, time: number) {
  if (!isChief) {
    const every = ORDINARY.every * SECOND_MS;
    const turn = ((index % 10) * every) / 3;
    return (Math.floor((time - turn) / every) + 1) * every + turn;
  }
  const every = CHIEF.every * SECOND_MS;
  const midnight = startOfDay(time);
  const next = Math.floor((time - midnight) / every + 1) * every;
  if (next < CHIEF.firstHour * HOUR_MS) return midnight + CHIEF.firstHour * HOUR_MS;
  if (next >= (CHIEF.lastHour + 1) * HOUR_MS) return midnight + DAY_MS + CHIEF.firstHour * HOUR_MS;
  return midnight + next;
}

/** The last awakening up to a time. */
function lastWaking(boss: Boss, time: number) {
  const every = (boss.isChief ? CHIEF.every : ORDINARY.every) * SECOND_MS;
  const before = nextWaking(boss, time - every);
  // A chief's night is longer.
  return before <= time ? before : startOfDay(time) - DAY_MS + (CHIEF.lastHour + 1) * HOUR_MS - every;
}

const sumOf = (dealt: Record<number, number>) => Object.values(dealt).reduce((sum, one) => sum + one, 0);

/** Seconds for which the crowd has struck. */
const struck = ({ born, spared, shieldUntil }: Life, time: number) =>
  Math.max(0, time - born - spared + Math.max(0, shieldUntil - time)) / SECOND_MS;

export const hpOf = (boss: Boss, life: Life, time: number) =>
  life.fell ? 0 : Math.max(0, Math.floor(boss.hp - boss.crowdPace * struck(life, time) - sumOf(life.dealt)));

const endOf = ({ hp, crowdPace }: Boss, { born, spared, dealt }: Life) =>
  born + spared + ((hp - sumOf(dealt)) / crowdPace) * SECOND_MS;

function awaken(life: Life, born: number) {
  Object.assign(life, { born, spared: 0, shields: 0, shieldUntil: 0, dealt: {}, fell: 0, wakes: 0 });
}

/** A boss's life as it stands now. */
export function bossLifeOf({ world: { league } }: Pick<Player, "world">, boss: Boss): Life {
  const life = lives(league, boss.index);
  const now = league.now();
  if (!life.born) awaken(life, lastWaking(boss, now));
  for (;;) {
    if (life.wakes > now) return life;
    if (life.wakes) awaken(life, Math.max(life.wakes, lastWaking(boss, now)));
    const end = endOf(boss, life);
    if (end > now) return life;
    fall(league, boss, life, end);
  }
}

/** Whoever comes for the first time finds all of a valley's beasts awake. */
export function rouse(who: Pick<Player, "world">, boss: Boss) {
  const life = bossLifeOf(who, boss);
  if (life.fell) awaken(life, who.world.now());
}

/** When it wakes is known before anybody hears that it has fallen: their clients ask at once. */
export function fall(league: Realm, boss: Boss, life: Life, at: number) {
  const ranks = damageRanking(league, boss, life, at);
  life.fell = at;
  life.wakes = nextWaking(boss, at);
  const others = valleyOf(boss).bosses.filter((one) => one !== boss);
  const isLast = others.every((one) => {
    const { fell, wakes } = lives(league, one.index);
    return fell && wakes > at + SOONEST;
  });
  if (isLast && !boss.isChief) life.wakes = Math.min(life.wakes, at + SOONEST);
  mourner?.(league, boss, ranks);
}

export interface DamageRanking {
  player: Player;
  value: number;
}

/** All who fight a boss, or have fought it in this life; who has dealt most comes first. */
export function damageRanking(league: Realm, boss: Boss, life: Life, time: number): DamageRanking[] {
  const crowd = crowdOf(league, boss, valleyOf(boss), life.born);
  const seconds = struck(life, time);
  const ofBot = ({ bot, pace }: Fighter) => ({
    player: bot,
    value: Math.max(0, Math.floor(pace * seconds + (life.dealt[bot.id] ?? 0))),
  });
  const real = Object.entries(life.dealt).flatMap(([id, value]) => {
    const player = league.world.player(Number(id));
    return player && !player.isBot && value > 0 ? [{ player, value }] : [];
  });
  return [...crowd.map(ofBot), ...real].sort((a, b) => b.value - a.value);
}

/** The life at which the next shield closes; below 0 when all have. */
const nextShield = ({ hp }: Boss, { shields }: Life) =>
  shields < SHIELDS.at.length ? hp * SHIELDS.at[shields] : -1;

/** Closes a shield if it is time. What has passed while nobody fought is only counted. */
export function guard(boss: Boss, life: Life, time: number, isSeen = true) {
  const hp = hpOf(boss, life, time);
  if (life.fell || hp > nextShield(boss, life)) return false;
  while (hp <= nextShield(boss, life)) life.shields++;
  if (!isSeen) return false;
  life.shieldUntil = time + SHIELDS.seconds * SECOND_MS;
  life.spared += SHIELDS.seconds * SECOND_MS;
  return true;
}

/** What of a blow counts: nothing while the shield is closed, and never more than brings the next one. */
export function strike(boss: Boss, life: Life, player: Player, damage: number, time: number) {
  if (life.fell || life.shieldUntil > time) return 0;
  const left = hpOf(boss, life, time) - Math.max(0, Math.floor(nextShield(boss, life)));
  const counted = Math.max(0, Math.min(Math.floor(damage), left));
  life.dealt[player.id] = (life.dealt[player.id] ?? 0) + counted;
  return counted;
}

const FALLS = "SceneBoss.falls";

/** Whoever has dealt anything gets their share even if nobody looks when the boss falls. */
export function scheduleNextFall(league: Realm) {
  const ends = bosses.flatMap((boss) => {
    const life = bossLifeOf(league, boss);
    return !life.fell && sumOf(life.dealt) > 0 ? endOf(boss, life) : [];
  });
  if (ends.length > 0)
    setAlarm(league, FALLS, Math.max(Math.min(...ends), league.now() + SECOND_MS), { late: true });
}
