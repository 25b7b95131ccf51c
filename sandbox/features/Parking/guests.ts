/** Fellows' mounts in the yards. They come and go with the time alone; only what a player does to one is remembered. */
import { type Player, power, repeatableDice, SECOND_MS, sortByBotPreference } from "#rules";
import { FEE } from "../../../src/GamePackage/Game/Modules/Parking/sharedWithServer";
import { feeFor } from "./fees";
import { USUAL_FEE } from "./parkingBalance";

/** A place is filled anew after so many seconds, from some hours to nearly all of them, and sometimes not at all. */
const ROUND = 12 * 3600;
const STAY = { least: 6 * 3600, most: 11 * 3600 };
const EMPTY = 0.45;

/** In a player's own yard two have waited for its opening: who pays nothing is easy to drive away. */
const FIRST = [
  { pos: 1, since: 3 * 3600 },
  { pos: 2, since: 4 * 3600, fee: USUAL_FEE },
];
const FIRST_LAST = 8 * 3600;
/** Up to so many seconds longer. */
const FIRST_VARY = 3600;

export interface Guest {
  /** Tells this visit from others at the same place. */
  round: number;
  bot: Player;
  mountId: number;
  start: number;
  end: number;
  /** The percentage that they pay the owner, if they do. */
  fee?: number;
}

/** Among so many of them each yard has its own choice for its first two. */
const FIRST_CHOICE = 10;

const mountsOf = (bot: Player) => bot.rows("t_MountsModel").map(({ id }) => id);

/** Those of the strongest fellows whom the player surely beats, in an order that is the player's own. */
function beatable(player: Player) {
  const own = Number(power(player));
  const weaker = player.realm.players
    .filter(({ isBot }) => isBot)
    .toSorted((a, b) => Number(power(b) - power(a)));
  const easy = weaker.filter((bot) => Number(power(bot)) < 0.75 * own);
  const chosen = easy.length > 1 ? easy.slice(0, FIRST_CHOICE) : weaker.slice(-FIRST.length);
  const order = sortByBotPreference(
    player,
    "Parking first",
    chosen.map(({ id }) => id),
  );
  return chosen.toSorted((a, b) => order.indexOf(a.id) - order.indexOf(b.id));
}

/** Whoever stands there in a round, if anybody. `since`: when a real player's yard was opened. */
export function guestIn(owner: Player, pos: number, round: number, since = 0): Guest | undefined {
  const luck = repeatableDice(owner, `Parking ${pos} ${round}`);
  const [isEmpty, delay] = [luck.next() < EMPTY, luck.next()];
  const length = STAY.least + luck.next() * (STAY.most - STAY.least);
  const start = Math.round(round * ROUND + delay * (ROUND - length));
  // A new yard begins with its own two.
  if (isEmpty || start < since + FIRST_LAST) return undefined;
  const others = owner.realm.players.filter((other) => other.isBot && other !== owner);
  const bot = luck.pick(others);
  const mountId = luck.pick(mountsOf(owner));
  const fee = feeFor(bot, owner) ?? Number.POSITIVE_INFINITY;
  // Everybody pays the lowest, and the fewer the more is asked.
  const pays = luck.next() < FEE.low / fee;
  return { round, bot, mountId, start, end: Math.round(start + length), fee: pays ? fee : undefined };
}

export const roundAt = (sec: number) => Math.floor(sec / ROUND);

export function guestAt(owner: Player, pos: number, since = 0): Guest | undefined {
  const now = Math.floor(owner.now() / SECOND_MS);
  if (since && now < since + FIRST_LAST) {
    const first = FIRST.find((one) => one.pos === pos);
    if (!first) return undefined;
    const bot = beatable(owner)[pos - 1];
    const luck = repeatableDice(owner, `Parking first ${pos}`);
    // They ride different ones.
    const mountId = luck.pick(mountsOf(owner).filter((_, place) => place % FIRST.length === pos - 1));
    const [start, end] = [since - first.since - luck.int(0, FIRST_VARY), since + FIRST_LAST];
    return bot && { round: 0, bot, mountId, start, end, fee: first.fee };
  }
  const guest = guestIn(owner, pos, roundAt(now), since);
  return guest && guest.start <= now && now < guest.end ? guest : undefined;
}
