/** The others around a player: who is near in strength, and who is in the game. */
import { BOT_SESSIONS, BOTS_PER_REALM, botSessionHour, oneTo } from "../../balance";
import { power } from "./attributes";
import { botPlace } from "./bots";
import type { Player } from "./Player";
import { isUnacknowledged } from "./reports";
import { DAY_MS, dayNumber, HOUR_MS, MINUTE_MS, startOfDay } from "./time";

/** Fellows come one after another at even distances, those of like strength hours apart, and each day at other hours. */
const TURN = { bot: 11 / BOTS_PER_REALM, day: 0.618 };
/** Who hasn't come for so long has probably left for good. */
const GIVEN_UP = 3 * DAY_MS;

/** The nearest first. */
export function nearestInPower(
  player: Player,
  count: number,
  among: readonly Player[] = player.realm.players,
) {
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
export const isOnline = (player: Player, time = player.now()) => offlineSince(player, time) === 0;

/** When a player has last left the game; 0 while they are there. */
export function offlineSince(player: Player, time = player.now()) {
  if (!player.isBot) return hasLeft(player);
  const days = [startOfDay(time) - DAY_MS, startOfDay(time)];
  const begun = days.flatMap((midnight) => sittingsOf(player, midnight)).filter((start) => start <= time);
  const left = Math.max(...begun) + BOT_SESSIONS.minutes * MINUTE_MS;
  return left > time ? 0 : left;
}

/** Whose line was lost a while ago may take the game up again, but isn't there. */
function hasLeft({ login, record, world }: Player) {
  const lostAt = login?.client.disconnectedAt;
  if (lostAt !== undefined && world.now() - lostAt > MINUTE_MS) return lostAt;
  return login ? 0 : lastLogoutAt({ record });
}

/** When a real player has last left the game, also if they are back by now. */
export const lastLogoutAt = ({ record }: Pick<Player, "record">) => record.online?.until ?? record.lastLogin;

/** When what a player tells happened at the latest: who tells it before the login has done nothing since the line died. */
export function happenedBy(player: Player) {
  const { word } = player.world;
  const wasAway = word !== undefined && isUnacknowledged(player, word);
  return wasAway ? (player.login?.client.disconnectedAt ?? lastLogoutAt(player)) : player.now();
}

/** So many of a list, and with each turn the next ones. */
export function pickInRotation<One>(all: readonly One[], count: number, turn: number) {
  const from = (turn * count) % Math.max(1, all.length);
  return [...all.slice(from), ...all.slice(0, from)].slice(0, count);
}

/** Whether a player comes now and then, and hasn't given the game up. */
export const isActivePlayer = (player: Player) =>
  isOnline(player) || player.now() - offlineSince(player) < GIVEN_UP;

/** So many of the real players among others: by turns, and whoever has given the game up after those who play. */
export function pickRealPlayers(players: readonly Player[], count: number, turn: number) {
  const real = players.filter(({ isBot }) => !isBot);
  const playing = pickInRotation(real.filter(isActivePlayer), count, turn);
  const others = real.filter((player) => !isActivePlayer(player));
  return [...playing, ...pickInRotation(others, count - playing.length, turn)];
}

/** A moment of the day in which a time lies at which a fellow plays: from 0, as they first come, to 1. */
export function timeWhenBotIsOnline(bot: Player, time: number, share: number) {
  const midnight = startOfDay(time);
  const length = BOT_SESSIONS.minutes * MINUTE_MS;
  const sittings = sittingsOf(bot, midnight).filter((start) => start + length <= midnight + DAY_MS);
  const at = share * sittings.length;
  return Math.ceil(sittings[Math.floor(at)] + (at % 1) * length);
}

function sittingsOf(bot: Player, midnight: number) {
  const turn = (botPlace(bot) * TURN.bot + (dayNumber(midnight) + bot.realm.id) * TURN.day) % 1;
  return oneTo(BOT_SESSIONS.aDay).map(
    (sitting) => midnight + botSessionHour((sitting - turn) / BOT_SESSIONS.aDay) * HOUR_MS,
  );
}
