/** Who is where is calculated from the time, so nothing is stored and all players see the same. */
import {
  chapterOfBot,
  clamp,
  HOUR_MS,
  MINUTE_MS,
  type Player,
  power,
  type Realm,
  repeatableDice,
  SECOND_MS,
  seededDice,
  shortProfileOf,
} from "#rules";
import { MAX_SHOWN_PLAYERS } from "../../../src/GamePackage/Game/Modules/SceneBoss/sharedWithServer";
import { BOT_DAMAGE_FACTOR, type Boss, STOPS, type Valley } from "./valleys";

/**
 * In each valley, besides those that fight: `SPARE_BOTS` for each boss, so that it isn't always fought by the same
 * ones, and `WALKING_BOTS` that only walk about.
 */
const SPARE_BOTS = 2;
const WALKING_BOTS = 5;
/** For a while, after their boss's defeat. */
const STAYING_BOTS = 4;
/** One bot in this many comes from a server with real players. */
const ONE_SERVER_BOT_IN = 3;
/** Enough for three shifts. Each valley has another list of bots in each shift (`SHIFT_MS`). */
const MAX_CACHED_LISTS = 12;

/** Of a player or bot. `state`: the boss that they fight, or 0. */
export interface Presence {
  x: number;
  y: number;
  state: number;
}

const pools = new WeakMap<Realm, Map<string, Player[]>>();
const SHIFT_MS = 6 * HOUR_MS;

function botsOnShift(league: Realm, valley: Valley, time: number) {
  const shift = Math.floor(time / SHIFT_MS);
  const known = pools.get(league) ?? new Map<string, Player[]>();
  pools.set(league, known);
  const key = `${valley.id} ${shift}`;
  const found = known.get(key);
  if (found) return found;
  const count = valley.bosses.reduce((sum, { fighters }) => sum + fighters + SPARE_BOTS, WALKING_BOTS);
  const leagueBots = advancedBots(league, valley, key);
  const serverBots = league.world.servers.flatMap((server) => advancedBots(server, valley, key));
  const bots: Player[] = [];
  while (bots.length < count && leagueBots.length + serverBots.length > 0) {
    const from = bots.length % ONE_SERVER_BOT_IN === 0 ? serverBots : leagueBots;
    bots.push(...(from.length > 0 ? from : from === serverBots ? leagueBots : serverBots).splice(0, 1));
  }
  // Mostly lists of earlier shifts, which nobody needs. The others are made again.
  if (known.size >= MAX_CACHED_LISTS) known.clear();
  known.set(key, bots);
  return bots;
}

/** First those that have unlocked the valley, in random order, then the others, the most advanced first. */
function advancedBots({ players }: Realm, { from }: Valley, key: string) {
  const bots = players.filter(({ isBot }) => isBot);
  const order = new Map(
    bots.map((one) => [one, [chapterOfBot(one), repeatableDice(one, key).next()] as const]),
  );
  const rankOf = (one: Player) => {
    const [chapter, turn] = order.get(one)!;
    return chapter >= from ? turn : 1 + from - chapter;
  };
  return bots.toSorted((a, b) => rankOf(a) - rankOf(b));
}

/** Each boss has its own part of the valley's bots, as nobody can fight two at once. */
function botsOfBoss(league: Realm, boss: Boss, valley: Valley, time: number) {
  const before = valley.bosses.slice(0, valley.bosses.indexOf(boss));
  const start = before.reduce((sum, { fighters }) => sum + fighters + SPARE_BOTS, WALKING_BOTS);
  return botsOnShift(league, valley, time).slice(start, start + boss.fighters + SPARE_BOTS);
}

export interface BotFighter {
  bot: Player;
  damagePerSecond: number;
}

/** From the boss's waking to its defeat. Their total damage per second is always the same. */
export function botFightersOf(league: Realm, boss: Boss, valley: Valley, born: number): BotFighter[] {
  const random = seededDice(`${league.world.seed} crowd ${boss.index} ${born}`);
  const all = botsOfBoss(league, boss, valley, born);
  while (all.length > boss.fighters) all.splice(random.int(0, all.length - 1), 1);
  const forms = all.map(
    () => BOT_DAMAGE_FACTOR.min + (BOT_DAMAGE_FACTOR.max - BOT_DAMAGE_FACTOR.min) * random.next(),
  );
  const whole = forms.reduce((sum, form) => sum + form, 0);
  return all.map((bot, i) => ({ bot, damagePerSecond: (boss.botDamagePerSecond * forms[i]) / whole }));
}

/** The bots stand in two rows. */
function placeBeforeBoss({ pos, isChief }: Boss, place: number, of: number): { x: number; y: number } {
  const [wide, deep] = isChief ? [250, 92] : [168, 70];
  const along = (2 * place + 1) / of - 1;
  const row = place % 2 ? 1 : 0.55;
  return {
    x: Math.round(pos.x + wide * along),
    y: Math.round(pos.y - 22 - deep * row * Math.sqrt(1 - along * along)),
  };
}

/** The bot goes back and forth between stops, at its own pace. */
function walkingPosition(bot: Player, time: number) {
  const random = repeatableDice(bot, "SceneBoss.way");
  const pause = random.int(7, 15) * SECOND_MS;
  const turn = Math.floor((time + random.int(0, pause)) / pause) + random.int(0, 2 * STOPS.length);
  const last = STOPS.length - 1;
  const along = turn % (2 * last);
  const stop = STOPS[along > last ? 2 * last - along : along];
  return { x: stop.x + random.int(-60, 60), y: stop.y + random.int(-40, 40), state: 0 };
}

/** `born`: when the boss last woke. `fell`: when it was defeated; 0 while it is alive. */
export interface LifeSpan {
  born: number;
  fell: number;
}

export function botsInValley(
  league: Realm,
  valley: Valley,
  visitors: number,
  spanOf: (boss: Boss) => LifeSpan,
) {
  const now = league.now();
  const there = new Map<Player, Presence>();
  for (const boss of valley.bosses) {
    const { born, fell } = spanOf(boss);
    const crowd = botFightersOf(league, boss, valley, born);
    for (const [place, { bot }] of crowd.entries())
      if (!fell) there.set(bot, { ...placeBeforeBoss(boss, place, crowd.length), state: boss.index });
      else if (place < STAYING_BOTS && now < fell + 5 * MINUTE_MS) there.set(bot, walkingPosition(bot, now));
  }
  // If the map is too full to draw everybody, walking bots make room for real players.
  const freeSlots = 1 + MAX_SHOWN_PLAYERS - visitors - there.size;
  for (const bot of botsOnShift(league, valley, now).slice(0, clamp(freeSlots, 0, WALKING_BOTS)))
    there.set(bot, walkingPosition(bot, now));
  return there;
}

interface CachedProfile {
  profile: Records["PPublic_MiniPlayerInfo"];
  until: number;
  /** Otherwise the profile's combat power is an older one, or missing. */
  isPowerCurrent: boolean;
}
const cachedProfiles = new WeakMap<Player, CachedProfile>();
/** Those of bots change slowly. */
const PROFILE_VALID_MS = { bot: HOUR_MS, player: 10 * SECOND_MS };

/** Needed every second. */
export const cachedProfileOf = (player: Player) => cacheEntryOf(player).profile;

function cacheEntryOf(player: Player): CachedProfile {
  const known = cachedProfiles.get(player);
  if (known && known.until > player.now()) return known;
  const { playerId, name, serverId, head, level, grade, career, useAppearance, guildId, guildName } =
    shortProfileOf(player);
  const profile: Records["PPublic_MiniPlayerInfo"] = {
    playerId,
    name,
    serverId,
    head,
    level,
    grade,
    career,
    useAppearance,
    guildId,
    guildName,
    combat: player.isBot ? known?.profile.combat : `${power(player)}`,
  };
  const until = player.now() + (player.isBot ? PROFILE_VALID_MS.bot : PROFILE_VALID_MS.player);
  const entry = { profile, until, isPowerCurrent: !player.isBot };
  cachedProfiles.set(player, entry);
  return entry;
}

/** Only one per call, because it is slow. */
export function calculateOnePower(players: readonly Player[]) {
  const next = players.find((player) => !cacheEntryOf(player).isPowerCurrent);
  if (!next) return;
  const entry = cacheEntryOf(next);
  entry.profile.combat = `${power(next)}`;
  entry.isPowerCurrent = true;
}
