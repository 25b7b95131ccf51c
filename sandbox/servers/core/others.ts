/** The others around a player: who is near in strength, and who is in the game. */
import { FELLOWS, hourOfSitting, SITTINGS, upTo } from "../../balance";
import { power } from "./attributes";
import { DAY, dayOf, HOUR, MINUTE, startOfDay } from "./calendar";
import { fellowPlace } from "./fellows";
import type { Player } from "./Player";
import { isUnheard } from "./words";

/** Fellows come one after another at even distances, those of like strength hours apart, and each day at other hours. */
const TURN = { fellow: 11 / FELLOWS, day: 0.618 };
/** Who hasn't come for so long has probably left for good. */
const GIVEN_UP = 3 * DAY;

/** The nearest first. */
export function nearestTo(player: Player, count: number, among: readonly Player[] = player.realm.players) {
  const strengthOf = (who: Player) => Math.log(Number(power(who)));
  const own = strengthOf(player);
  return among
    .filter((other) => other !== player)
    .map((other) => ({ other, distance: Math.abs(strengthOf(other) - own) }))
    .sort((a, b) => a.distance - b.distance)
    .slice(0, count)
    .map(({ other }) => other);
}

/** Whether a player is in the game: of a fellow at any time, of real ones now. */
export const isThere = (player: Player, time = player.now()) => awaySince(player, time) === 0;

/** When a player has last left the game; 0 while they are there. */
export function awaySince(player: Player, time = player.now()) {
  if (!player.isFellow) return hasLeft(player);
  const days = [startOfDay(time) - DAY, startOfDay(time)];
  const begun = days.flatMap((midnight) => sittingsOf(player, midnight)).filter((start) => start <= time);
  const left = Math.max(...begun) + SITTINGS.minutes * MINUTE;
  return left > time ? 0 : left;
}

/** Whose line was lost a while ago may take the game up again, but isn't there. */
function hasLeft({ stay, record, world }: Player) {
  const lostAt = stay?.client.lostAt;
  if (lostAt !== undefined && world.now() - lostAt > MINUTE) return lostAt;
  return stay ? 0 : leftBefore({ record });
}

/** When a real player has last left the game, also if they are back by now. */
export const leftBefore = ({ record }: Pick<Player, "record">) => record.online?.until ?? record.lastLogin;

/** When what a player tells happened at the latest: who tells it before the login has done nothing since the line died. */
export function happenedBy(player: Player) {
  const { word } = player.world;
  const wasAway = word !== undefined && isUnheard(player, word);
  return wasAway ? (player.stay?.client.lostAt ?? leftBefore(player)) : player.now();
}

/** So many of a list, and with each turn the next ones. */
export function dealt<One>(all: readonly One[], count: number, turn: number) {
  const from = (turn * count) % Math.max(1, all.length);
  return [...all.slice(from), ...all.slice(0, from)].slice(0, count);
}

/** Whether a player comes now and then, and hasn't given the game up. */
export const plays = (player: Player) => isThere(player) || player.now() - awaySince(player) < GIVEN_UP;

/** So many of the real players among others: by turns, and whoever has given the game up after those who play. */
export function realOnes(players: readonly Player[], count: number, turn: number) {
  const real = players.filter(({ isFellow }) => !isFellow);
  const playing = dealt(real.filter(plays), count, turn);
  const others = real.filter((player) => !plays(player));
  return [...playing, ...dealt(others, count - playing.length, turn)];
}

/** A moment of the day in which a time lies at which a fellow plays: from 0, as they first come, to 1. */
export function playingAt(fellow: Player, time: number, share: number) {
  const midnight = startOfDay(time);
  const length = SITTINGS.minutes * MINUTE;
  const sittings = sittingsOf(fellow, midnight).filter((start) => start + length <= midnight + DAY);
  const at = share * sittings.length;
  return Math.ceil(sittings[Math.floor(at)] + (at % 1) * length);
}

function sittingsOf(fellow: Player, midnight: number) {
  const turn = (fellowPlace(fellow) * TURN.fellow + (dayOf(midnight) + fellow.realm.id) * TURN.day) % 1;
  return upTo(SITTINGS.aDay).map(
    (sitting) => midnight + hourOfSitting((sitting - turn) / SITTINGS.aDay) * HOUR,
  );
}
