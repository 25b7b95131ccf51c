import { BOT_SESSIONS, BOTS_PER_REALM, botSessionHour, oneTo } from "../../balance";
import { approximatePower } from "./attributes";
import { botPlace } from "./bots";
import type { Player } from "./Player";
import { DAY_MS, dayNumber, HOUR_MS, MINUTE_MS, startOfDay } from "./time";

/**
 * Shifts the times at which bots play, as a share of the time between two sessions: `bot` from each bot to the next,
 * `day` from each day to the next. So bots of similar strength play at different times, and each bot plays at other
 * hours every day.
 */
const SESSION_SHIFT = { bot: 11 / BOTS_PER_REALM, day: 0.618 };
const INACTIVE_AFTER_MS = 3 * DAY_MS;

export function nearestInPower(
  player: Player,
  count: number,
  among: readonly Player[] = player.realm.players,
) {
  const strengthOf = (who: Player) => Math.log(approximatePower(who));
  const own = strengthOf(player);
  return among
    .filter((other) => other !== player)
    .map((other) => ({ other, distance: Math.abs(strengthOf(other) - own) }))
    .sort((a, b) => a.distance - b.distance)
    .slice(0, count)
    .map(({ other }) => other);
}

/** For bots it can be asked for any time, for real players only for now. */
export const isOnline = (player: Player, time = player.now()) => offlineSince(player, time) === 0;

/** In ms since 1970; 0 while the player is online. */
export function offlineSince(player: Player, time = player.now()) {
  if (!player.isBot) return realPlayerOfflineSince(player);
  const days = [startOfDay(time) - DAY_MS, startOfDay(time)];
  const begun = days.flatMap((midnight) => botSessionsOf(player, midnight)).filter((start) => start <= time);
  const left = Math.max(...begun) + BOT_SESSIONS.minutes * MINUTE_MS;
  return left > time ? 0 : left;
}

/** A player whose connection was lost over a minute ago is offline, though the client may still resume the session. */
function realPlayerOfflineSince({ login, record, world }: Player) {
  const lostAt = login?.client.disconnectedAt;
  if (lostAt !== undefined && world.now() - lostAt > MINUTE_MS) return lostAt;
  return login ? 0 : lastLogoutAt({ record });
}

/** Of a real player, also while they are online again. */
export const lastLogoutAt = ({ record }: Pick<Player, "record">) => record.online?.until ?? record.lastLogin;

export function pickInRotation<One>(all: readonly One[], count: number, turn: number) {
  const from = (turn * count) % Math.max(1, all.length);
  return [...all.slice(from), ...all.slice(0, from)].slice(0, count);
}

export const isActivePlayer = (player: Player) =>
  isOnline(player) || player.now() - offlineSince(player) < INACTIVE_AFTER_MS;

export function pickRealPlayers(players: readonly Player[], count: number, turn: number) {
  const real = players.filter(({ isBot }) => !isBot);
  const playing = pickInRotation(real.filter(isActivePlayer), count, turn);
  const others = real.filter((player) => !isActivePlayer(player));
  return [...playing, ...pickInRotation(others, count - playing.length, turn)];
}

/**
 * On the day that contains `time`. `share`, from 0 to below 1, selects it: 0 is the beginning of the bot's first
 * session that day, and values near 1 are the end of the last one that is over by midnight.
 */
export function timeWhenBotIsOnline(bot: Player, time: number, share: number) {
  const midnight = startOfDay(time);
  const length = BOT_SESSIONS.minutes * MINUTE_MS;
  const sessions = botSessionsOf(bot, midnight).filter((start) => start + length <= midnight + DAY_MS);
  const at = share * sessions.length;
  return Math.ceil(sessions[Math.floor(at)] + (at % 1) * length);
}

function botSessionsOf(bot: Player, midnight: number) {
  const shift =
    (botPlace(bot) * SESSION_SHIFT.bot + (dayNumber(midnight) + bot.realm.id) * SESSION_SHIFT.day) % 1;
  return oneTo(BOT_SESSIONS.aDay).map(
    (session) => midnight + botSessionHour((session - shift) / BOT_SESSIONS.aDay) * HOUR_MS,
  );
}
