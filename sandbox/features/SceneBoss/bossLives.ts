/**
 * A boss's life lasts from waking to defeat. Bots damage the boss at a constant rate, so its HP at any time can be
 * calculated from when it woke, the damage by players, and the shields.
 */
import { DAY_MS, HOUR_MS, type Player, type Realm, SECOND_MS, setAlarm, startOfDay, stateById } from "#rules";
import { type BotFighter, botFightersOf } from "./valleyBots";
import { type Boss, bosses, CHIEF, ORDINARY, SHIELDS, valleys } from "./valleys";

const lives = stateById("SceneBoss.lives", () => ({
  born: 0,
  /**
   * `spared`: milliseconds in which shields block the bots' damage, including the rest of the current one. `shields`:
   * how many have been used. `shieldUntil`: when the last one ends.
   */
  spared: 0,
  shields: 0,
  shieldUntil: 0,
  /**
   * Damage scores, by player id. A bot's own damage is calculated, so a bot's entry only contains what robberies have
   * added or taken.
   */
  dealt: {} as Record<number, number>,
  /** When the boss was defeated, and when it wakes again; 0 while it is alive. */
  fell: 0,
  wakes: 0,
}));

export type Life = ReturnType<typeof lives>;

type DefeatCallback = (league: Realm, boss: Boss, ranks: readonly DamageRanking[]) => void;
let defeatCallback: DefeatCallback | undefined;
/** The callback pays the rewards. */
export const onBossDefeat = (callback: DefeatCallback) => {
  defeatCallback = callback;
};

/** No valley is without an awake boss for longer than this, unless its main boss fell last. */
const FIRST_WAKING_MS = 60 * SECOND_MS;

export const valleyOf = ({ valley }: Boss) => valleys[valley - 1];

function nextWaking({ isChief, index }: Boss, time: number) {
  if (!isChief) {
    const every = ORDINARY.every * SECOND_MS;
    const offset = ((index % 10) * every) / 3;
    return (Math.floor((time - offset) / every) + 1) * every + offset;
  }
  const every = CHIEF.every * SECOND_MS;
  const midnight = startOfDay(time);
  const next = Math.floor((time - midnight) / every + 1) * every;
  if (next < CHIEF.firstHour * HOUR_MS) return midnight + CHIEF.firstHour * HOUR_MS;
  if (next >= (CHIEF.lastHour + 1) * HOUR_MS) return midnight + DAY_MS + CHIEF.firstHour * HOUR_MS;
  return midnight + next;
}

function lastWaking(boss: Boss, time: number) {
  const every = (boss.isChief ? CHIEF.every : ORDINARY.every) * SECOND_MS;
  const before = nextWaking(boss, time - every);
  // Main bosses sleep at night, so their last waking may be yesterday's last one.
  return before <= time ? before : startOfDay(time) - DAY_MS + (CHIEF.lastHour + 1) * HOUR_MS - every;
}

const sumOf = (dealt: Record<number, number>) => Object.values(dealt).reduce((sum, one) => sum + one, 0);

const secondsUnderAttack = ({ born, spared, shieldUntil }: Life, time: number) =>
  Math.max(0, time - born - spared + Math.max(0, shieldUntil - time)) / SECOND_MS;

export const hpOf = (boss: Boss, life: Life, time: number) =>
  life.fell
    ? 0
    : Math.max(
        0,
        Math.floor(boss.hp - boss.botDamagePerSecond * secondsUnderAttack(life, time) - sumOf(life.dealt)),
      );

/** When the boss falls if no player does any more damage. */
export const endOf = ({ hp, botDamagePerSecond }: Boss, { born, spared, dealt }: Life) =>
  born + spared + ((hp - sumOf(dealt)) / botDamagePerSecond) * SECOND_MS;

function startLife(life: Life, born: number) {
  Object.assign(life, { born, spared: 0, shields: 0, shieldUntil: 0, dealt: {}, fell: 0, wakes: 0 });
}

/**
 * The boss's current life or, while it sleeps, its last one. First ends lives that are over by now, and starts new
 * ones.
 */
export function bossLifeOf({ world: { league } }: Pick<Player, "world">, boss: Boss): Life {
  const life = lives(league, boss.index);
  const now = league.now();
  if (!life.born) startLife(life, lastWaking(boss, now));
  for (;;) {
    if (life.wakes > now) return life;
    if (life.wakes) startLife(life, Math.max(life.wakes, lastWaking(boss, now)));
    const end = endOf(boss, life);
    if (end > now) return life;
    defeatBoss(league, boss, life, end);
  }
}

/** So that a player's first visit finds all bosses of the valley awake. */
export function wakeBoss(who: Pick<Player, "world">, boss: Boss) {
  const life = bossLifeOf(who, boss);
  if (life.fell) startLife(life, who.world.now());
}

/** The next waking time is set first, because the callback needs it to notify the players who follow the boss. */
export function defeatBoss(league: Realm, boss: Boss, life: Life, at: number) {
  const ranks = damageRanking(league, boss, life, at);
  life.fell = at;
  life.wakes = nextWaking(boss, at);
  const others = valleyOf(boss).bosses.filter((one) => one !== boss);
  const isLast = others.every((one) => {
    const { fell, wakes } = lives(league, one.index);
    return fell && wakes > at + FIRST_WAKING_MS;
  });
  if (isLast && !boss.isChief) life.wakes = Math.min(life.wakes, at + FIRST_WAKING_MS);
  defeatCallback?.(league, boss, ranks);
}

export interface DamageRanking {
  player: Player;
  value: number;
}

/** Players and bots, highest damage score first. */
export function damageRanking(league: Realm, boss: Boss, life: Life, time: number): DamageRanking[] {
  const crowd = botFightersOf(league, boss, valleyOf(boss), life.born);
  const seconds = secondsUnderAttack(life, time);
  const ofBot = ({ bot, damagePerSecond }: BotFighter) => ({
    player: bot,
    value: Math.max(0, Math.floor(damagePerSecond * seconds + (life.dealt[bot.id] ?? 0))),
  });
  const real = Object.entries(life.dealt).flatMap(([id, value]) => {
    const player = league.world.player(Number(id));
    return player && !player.isBot && value > 0 ? [{ player, value }] : [];
  });
  return [...crowd.map(ofBot), ...real].sort((a, b) => b.value - a.value);
}

/** HP; -1 if the boss won't raise its shield any more. */
const nextShield = ({ hp }: Boss, { shields }: Life) =>
  shields < SHIELDS.at.length ? hp * SHIELDS.at[shields] : -1;

/**
 * With `isSeen` false (only bots were fighting the boss when its HP fell that low) the shield isn't raised, but counts
 * as used.
 */
export function raiseDueShield(boss: Boss, life: Life, time: number, isSeen = true) {
  const hp = hpOf(boss, life, time);
  if (life.fell || hp > nextShield(boss, life)) return false;
  while (hp <= nextShield(boss, life)) life.shields++;
  if (!isSeen) return false;
  life.shieldUntil = time + SHIELDS.seconds * SECOND_MS;
  life.spared += SHIELDS.seconds * SECOND_MS;
  return true;
}

/**
 * Returns how much of the damage counts: none while the boss's shield is up, otherwise at most what brings the boss to
 * its next shield or defeat.
 */
export function addDamage(boss: Boss, life: Life, player: Player, damage: number, time: number) {
  if (life.fell || life.shieldUntil > time) return 0;
  const left = hpOf(boss, life, time) - Math.max(0, Math.floor(nextShield(boss, life)));
  const counted = Math.max(0, Math.min(Math.floor(damage), left));
  life.dealt[player.id] = (life.dealt[player.id] ?? 0) + counted;
  return counted;
}

const DEFEAT_ALARM = "SceneBoss.falls";

/** Of a boss to whose defeat a player has contributed, so that rewards are paid even if nobody is online then. */
export function scheduleNextDefeat(league: Realm) {
  const ends = bosses.flatMap((boss) => {
    const life = bossLifeOf(league, boss);
    return !life.fell && sumOf(life.dealt) > 0 ? endOf(boss, life) : [];
  });
  if (ends.length > 0)
    setAlarm(league, DEFEAT_ALARM, Math.max(Math.min(...ends), league.now() + SECOND_MS), { late: true });
}
