/**
 * The mounts that bots park are calculated when needed. One is only stored when a player attacks it or sends it home,
 * when the yard's owner changes the rules, or if it is one of the first guests in a new yard.
 */
import { type Player, power, repeatableDice, sortByBotPreference } from "#rules";
import { FEE } from "../../../src/GamePackage/Game/Modules/Parking/sharedWithServer";
import { feeFor } from "./fees";
import { USUAL_FEE } from "./parkingBalance";

/**
 * In each cycle, one bot may park at each place of a yard. `STAY`: for how many seconds. `EMPTY`: chance that no bot
 * comes.
 */
const CYCLE_SECONDS = 12 * 3600;
const STAY = { min: 6 * 3600, max: 11 * 3600 };
const EMPTY = 0.45;

/**
 * Already in a player's yard when it opens. `since`: how many seconds earlier they arrived. The first pays no fee, so
 * the player can rob it.
 */
const FIRST_GUESTS = [
  { pos: 1, since: 3 * 3600 },
  { pos: 2, since: 4 * 3600, fee: USUAL_FEE },
];
const FIRST_GUESTS_STAY = 8 * 3600;
/** Each arrived up to this many seconds earlier still, at random. */
const FIRST_GUESTS_VARIATION = 3600;

export interface Guest {
  /** Number of the cycle in which the bot has parked; 0 for the `FIRST_GUESTS`. */
  round: number;
  bot: Player;
  mountId: number;
  start: number;
  end: number;
  /** In percent of the mount's income; undefined if the guest pays none. */
  fee?: number;
}

/** Maximum number of bots from which the first guests are chosen. */
const FIRST_CHOICE = 10;

const mountsOf = (bot: Player) => bot.rows("t_MountsModel").map(({ id }) => id);

/**
 * For the first guests: the strongest of the bots that are clearly weaker than the player, or the two weakest if there
 * are too few of those. The order differs between players.
 */
function beatable(player: Player) {
  const own = Number(power(player));
  const bots = player.realm.players
    .filter(({ isBot }) => isBot)
    .toSorted((a, b) => Number(power(b) - power(a)));
  const easy = bots.filter((bot) => Number(power(bot)) < 0.75 * own);
  const chosen = easy.length > 1 ? easy.slice(0, FIRST_CHOICE) : bots.slice(-FIRST_GUESTS.length);
  const order = sortByBotPreference(
    player,
    "Parking first",
    chosen.map(({ id }) => id),
  );
  return chosen.toSorted((a, b) => order.indexOf(a.id) - order.indexOf(b.id));
}

/** `since`: when a real player's yard was opened, in seconds. */
export function guestIn(owner: Player, pos: number, round: number, since = 0): Guest | undefined {
  const random = repeatableDice(owner, `Parking ${pos} ${round}`);
  const [isEmpty, delay] = [random.next() < EMPTY, random.next()];
  const length = STAY.min + random.next() * (STAY.max - STAY.min);
  const start = Math.round(round * CYCLE_SECONDS + delay * (CYCLE_SECONDS - length));
  if (isEmpty || start < since + FIRST_GUESTS_STAY) return undefined;
  const others = owner.realm.players.filter((other) => other.isBot && other !== owner);
  const bot = random.pick(others);
  const mountId = random.pick(mountsOf(owner));
  const fee = feeFor(bot, owner) ?? Number.POSITIVE_INFINITY;
  const pays = random.next() < FEE.low / fee;
  return { round, bot, mountId, start, end: Math.round(start + length), fee: pays ? fee : undefined };
}

export const roundAt = (sec: number) => Math.floor(sec / CYCLE_SECONDS);

export function guestAt(owner: Player, pos: number, since = 0): Guest | undefined {
  const now = owner.nowInSeconds();
  const guest = guestIn(owner, pos, roundAt(now), since);
  return guest && guest.start <= now && now < guest.end ? guest : undefined;
}

export function firstGuests(owner: Player): { pos: number; guest: Guest }[] {
  const now = owner.nowInSeconds();
  return beatable(owner)
    .slice(0, FIRST_GUESTS.length)
    .map((bot, i) => {
      const { pos, since, fee } = FIRST_GUESTS[i];
      const random = repeatableDice(owner, `Parking first ${pos}`);
      // These guests have different mounts.
      const mountId = random.pick(mountsOf(owner).filter((_, index) => index % FIRST_GUESTS.length === i));
      const start = now - since - random.int(0, FIRST_GUESTS_VARIATION);
      return { pos, guest: { round: 0, bot, mountId, start, end: now + FIRST_GUESTS_STAY, fee } };
    });
}
