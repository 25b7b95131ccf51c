/** The real players in the valleys. A visit ends with their stay in the game, so nothing of it is remembered. */
import { isIntegerWithin, type Player } from "#rules";
import { type Presence, scenePlayer } from "./valleyBots";
import { type Boss, GROUND, type Valley } from "./valleys";

/** A fight against a boss. */
export interface Fight {
  boss: Boss;
  since: number;
  /** The most that the player can deal in a second. */
  most: number;
  /** How often the drum was beaten. */
  drum: number;
  /** By the computer. */
  wasRobbed?: boolean;
}

/** A duel for somebody's merit, which its player's device fights. */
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

type Somebody = Pick<Player, "world">;

/** Also those whose line was lost: when they take their visit up again, they hear what they have missed. */
export const visitors = ({ world: { league } }: Somebody, valley?: Valley) =>
  league.players.filter((player) => {
    const visit = visitOf(player);
    return visit && (!valley || visit.valley === valley);
  });

/** For what is told anew every few seconds: nobody needs to hear it later. */
export const listening = (players: readonly Player[]) => players.filter(({ isConnected }) => isConnected);

export const fightersOf = (who: Somebody, boss: Boss) =>
  visitors(who).filter((player) => visitOf(player)?.fight?.boss === boss);

export function tellPlayers<Name extends keyof Pushes>(
  players: readonly Player[],
  name: Name,
  body: Pushes[Name],
) {
  for (const player of players) player.push(name, body);
}

/** Holds what a client says within the valley. */
export function placeIn(pos: Records["ScenePoint"] | undefined) {
  const held = (value: unknown, least: number, most: number) =>
    isIntegerWithin(Number(value), least, most) ? Number(value) : Math.round((least + most) / 2);
  return { x: held(pos?.x, 0, GROUND.width), y: held(pos?.y, -GROUND.height, 0) };
}

export const presenceOf = ({ x, y, fight }: Visit): Presence => ({ x, y, state: fight?.boss.index ?? 0 });

export const infoOf = (player: Player, { x, y, state }: Presence): Records["ScenePlayerInfo"] => ({
  playerId: player.id,
  miniPlayer: scenePlayer(player),
  pos: { x, y },
  state,
});
