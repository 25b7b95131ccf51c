/**
 * The computer's fellows in the valleys. Who is there, and where, follows from the clock alone: so nobody remembers them,
 * and all who look see the same.
 */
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
import { type Boss, FORM, STOPS, type Valley } from "./valleys";

/** In each valley: so many more than a boss's crowd take turns in it, and so many only walk about. */
const SPARE = 2;
const WALKERS = 5;
/** Of a fallen boss's crowd so many stay for a while. */
const STAY = 4;
/** One in so many comes from the servers on which somebody plays: those are the player's own neighbours. */
const NEIGHBOURS = 3;
/** So many valleys' regulars are kept in mind: those of two watches. */
const KEPT = 12;

/** Where somebody is, and the boss whom they fight. */
export interface Presence {
  x: number;
  y: number;
  state: number;
}

const pools = new WeakMap<Realm, Map<string, Player[]>>();
const WATCH = 6 * HOUR_MS;

/** The regulars of a valley at a time: other faces every few hours. */
function regularsOf(league: Realm, valley: Valley, time: number) {
  const watch = Math.floor(time / WATCH);
  const known = pools.get(league) ?? new Map<string, Player[]>();
  pools.set(league, known);
  const key = `${valley.id} ${watch}`;
  const found = known.get(key);
  if (found) return found;
  const count = valley.bosses.reduce((sum, { fighters }) => sum + fighters + SPARE, WALKERS);
  const strangers = ableOnes(league, valley, key);
  const neighbours = league.world.servers.flatMap((server) => ableOnes(server, valley, key));
  const regulars: Player[] = [];
  while (regulars.length < count && strangers.length + neighbours.length > 0) {
    const from = regulars.length % NEIGHBOURS === 0 ? neighbours : strangers;
    regulars.push(...(from.length > 0 ? from : from === neighbours ? strangers : neighbours).splice(0, 1));
  }
  // Nobody asks for those of yesterday any more.
  if (known.size >= KEPT) known.clear();
  known.set(key, regulars);
  return regulars;
}

/** Those who have come far enough, in their own order; if they are few, the furthest of the others after them. */
function ableOnes({ players }: Realm, { from }: Valley, key: string) {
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

/** Each boss has its own part of them, so nobody is in two places. */
function partOf(league: Realm, boss: Boss, valley: Valley, time: number) {
  const before = valley.bosses.slice(0, valley.bosses.indexOf(boss));
  const start = before.reduce((sum, { fighters }) => sum + fighters + SPARE, WALKERS);
  return regularsOf(league, valley, time).slice(start, start + boss.fighters + SPARE);
}

export interface Fighter {
  bot: Player;
  /** What they deal in a second. */
  pace: number;
}

/** Those who fight a boss through one of its lives. Together they always deal the same. */
export function crowdOf(league: Realm, boss: Boss, valley: Valley, born: number): Fighter[] {
  const luck = seededDice(`${league.world.seed} crowd ${boss.index} ${born}`);
  const all = partOf(league, boss, valley, born);
  while (all.length > boss.fighters) all.splice(luck.int(0, all.length - 1), 1);
  const forms = all.map(() => FORM.least + (FORM.most - FORM.least) * luck.next());
  const whole = forms.reduce((sum, form) => sum + form, 0);
  return all.map((bot, i) => ({ bot, pace: (boss.crowdPace * forms[i]) / whole }));
}

/** Before the boss, in two rows from one side to the other. */
function besides({ pos, isChief }: Boss, place: number, of: number): { x: number; y: number } {
  const [wide, deep] = isChief ? [250, 92] : [168, 70];
  const along = (2 * place + 1) / of - 1;
  const row = place % 2 ? 1 : 0.55;
  return {
    x: Math.round(pos.x + wide * along),
    y: Math.round(pos.y - 22 - deep * row * Math.sqrt(1 - along * along)),
  };
}

/** From stop to stop and back, each at a pace of their own. */
function strolling(bot: Player, time: number) {
  const taste = repeatableDice(bot, "SceneBoss.way");
  const pause = taste.int(7, 15) * SECOND_MS;
  const turn = Math.floor((time + taste.int(0, pause)) / pause) + taste.int(0, 2 * STOPS.length);
  const last = STOPS.length - 1;
  const along = turn % (2 * last);
  const stop = STOPS[along > last ? 2 * last - along : along];
  return { x: stop.x + taste.int(-60, 60), y: stop.y + taste.int(-40, 40), state: 0 };
}

/** How far a boss's present life, or its last one, has come. */
export interface Span {
  born: number;
  fell: number;
}

/** Everybody whom the computer runs in a valley now. */
export function botsInValley(league: Realm, valley: Valley, visitors: number, spanOf: (boss: Boss) => Span) {
  const now = league.now();
  const there = new Map<Player, Presence>();
  for (const boss of valley.bosses) {
    const { born, fell } = spanOf(boss);
    const crowd = crowdOf(league, boss, valley, born);
    for (const [place, { bot }] of crowd.entries())
      if (!fell) there.set(bot, { ...besides(boss, place, crowd.length), state: boss.index });
      else if (place < STAY && now < fell + 5 * MINUTE_MS) there.set(bot, strolling(bot, now));
  }
  // Where not everybody is drawn, those who only walk about make room for real players.
  const room = 1 + MAX_SHOWN_PLAYERS - visitors - there.size;
  for (const bot of regularsOf(league, valley, now).slice(0, clamp(room, 0, WALKERS)))
    there.set(bot, strolling(bot, now));
  return there;
}

const faces = new WeakMap<Player, { face: Records["PPublic_MiniPlayerInfo"]; until: number }>();
/** How long a look at somebody holds: fellows change by the day. */
const KNOWN = { bot: HOUR_MS, player: 10 * SECOND_MS };

/** How somebody looks. It is asked for every second, and so kept for a while. */
export function scenePlayer(player: Player) {
  const known = faces.get(player);
  if (known && known.until > player.now()) return known.face;
  const { playerId, name, serverId, head, level, grade, career, useAppearance, guildId, guildName } =
    shortProfileOf(player);
  const face: Records["PPublic_MiniPlayerInfo"] = {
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
    combat: player.isBot ? known?.face.combat : `${power(player)}`,
  };
  faces.set(player, { face, until: player.now() + (player.isBot ? KNOWN.bot : KNOWN.player) });
  return face;
}

/** Works out the power of one of them who hasn't told it yet: that takes longer than all else. */
export function sizeUp(players: readonly Player[]) {
  const next = players.find((player) => scenePlayer(player).combat === undefined);
  if (next) scenePlayer(next).combat = `${power(next)}`;
}
