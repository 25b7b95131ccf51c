/** Only real players. A visit ends with the player's session, so nothing is stored. */
import { isIntegerWithin, type Player } from "#rules";
import { cachedProfileOf, type Presence } from "./valleyBots";
import { type Boss, VALLEY_MAP, type Valley } from "./valleys";

/** Relative to the entrance. So far apart that no name covers another. */
const ARRIVAL_PLACES = [
  [0, 0],
  [110, -50],
  [-110, -50],
  [220, 0],
  [-220, 0],
];
const MIN_DISTANCE = 100;

export interface Fight {
  boss: Boss;
  since: number;
  /** Per battle second, without the war drum. */
  maxDamagePerSecond: number;
  /** Beats of the war drum. */
  drum: number;
  /** By a bot. */
  wasRobbed?: boolean;
  /** When the player may rob others again, in seconds. The client, too, forgets this with the fight. */
  robCD: number;
}

/** A duel for part of another player's damage score. The client runs it. */
interface Robbery {
  other: Player;
  since: number;
  battleInfo: Records["BattleInfo"];
}

export interface Visit {
  valley: Valley;
  x: number;
  y: number;
  fight?: Fight;
  robbery?: Robbery;
}

const visits = new WeakMap<object, Visit>();

export const visitOf = ({ login }: Player) => (login ? visits.get(login) : undefined);

export function startVisit({ login }: Player, visit: Visit) {
  if (login) visits.set(login, visit);
}

export function endVisit({ login }: Player) {
  if (login) visits.delete(login);
}

type HasWorld = Pick<Player, "world">;

/** Including those who have lost their connection: they get the missed messages when they reconnect. */
export const visitors = ({ world: { league } }: HasWorld, valley?: Valley) =>
  league.players.filter((player) => {
    const visit = visitOf(player);
    return visit && (!valley || visit.valley === valley);
  });

/** For frequent updates that needn't be delivered later. */
export const connectedOf = (players: readonly Player[]) => players.filter(({ isConnected }) => isConnected);

export const fightersOf = (who: HasWorld, boss: Boss) =>
  visitors(who).filter((player) => visitOf(player)?.fight?.boss === boss);

export function sendToPlayers<Name extends keyof Pushes>(
  players: readonly Player[],
  name: Name,
  body: Pushes[Name],
) {
  for (const player of players) player.push(name, body);
}

export function positionInValley(pos: Records["ScenePoint"] | undefined) {
  const validCoordinate = (value: unknown, min: number, max: number) =>
    isIntegerWithin(Number(value), min, max) ? Number(value) : Math.round((min + max) / 2);
  return {
    x: validCoordinate(pos?.x, 0, VALLEY_MAP.width),
    y: validCoordinate(pos?.y, -VALLEY_MAP.height, 0),
  };
}

/** Beside others who stand there, so that friends who arrive together see each other. */
export function freePlaceAt(pos: Records["ScenePoint"], others: readonly Player[]) {
  const taken = others.flatMap((other) => visitOf(other) ?? []);
  const isFree = ({ x, y }: Records["ScenePoint"]) =>
    taken.every((other) => Math.hypot(other.x - x, other.y - y) >= MIN_DISTANCE);
  return ARRIVAL_PLACES.map(([x, y]) => ({ x: pos.x + x, y: pos.y + y })).find(isFree) ?? pos;
}

export const presenceOf = ({ x, y, fight }: Visit): Presence => ({ x, y, state: fight?.boss.index ?? 0 });

export const infoOf = (player: Player, { x, y, state }: Presence): Records["ScenePlayerInfo"] => ({
  playerId: player.id,
  miniPlayer: cachedProfileOf(player),
  pos: { x, y },
  state,
});
