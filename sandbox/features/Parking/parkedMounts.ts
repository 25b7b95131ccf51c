/**
 * Past events, such as the end of a stay, are calculated when the yard's data are next needed, or at the next regular
 * check.
 */
import {
  attribute,
  chapterOfBotAt,
  clamp,
  grant,
  measure,
  mergeAmounts,
  type Player,
  type ResourceAmount,
  repeatableDice,
  resEntries,
  SECOND_MS,
  startOfDay,
} from "#rules";
import { firstGuests, type Guest, guestAt, guestIn, roundAt } from "./botMounts";
import {
  buffOf,
  fireReward,
  idAndName,
  miniOf,
  mountOf,
  nameOf,
  sendParkedMount,
  slotRecord,
} from "./clientRecords";
import { manageOf } from "./fees";
import { fireMoney, fireOf, HOUR_SECONDS, splitByDay, stayFinds } from "./income";
import { BuffType, HOSPITALITY, LOOT, SLOTS } from "./parkingBalance";
import { addParkingLog, recordFight } from "./parkingLogs";
import { newStayHealth, parkingState, type Stay, yardOf } from "./parkingState";

export const maxHpOf = (player: Player) => Math.round(Number(attribute(player, "finalHp")));

const stayOf = ({ round, bot, mountId, start, end, fee = 0 }: Guest): Stay => {
  return {
    playerId: bot.id,
    mountId,
    level: 1 + (bot.id % 5),
    start,
    end,
    round,
    before: 0,
    isPay: fee > 0,
    isDefend: false,
    expense: fee,
    ...newStayHealth(maxHpOf(bot)),
  };
};

const sinceOf = (owner: Player) => (owner.isBot ? 0 : parkingState(owner).since);

export function stayAt(owner: Player, pos: number): Stay | undefined {
  if (!SLOTS.includes(pos)) return undefined;
  updatePlace(owner, pos);
  const { stays, gone } = yardOf(owner);
  if (stays[pos]) return stays[pos];
  const guest = guestAt(owner, pos, sinceOf(owner));
  return guest && guest.round > (gone[pos] ?? -1) ? stayOf(guest) : undefined;
}

/** Stores a bot's stay too, so that changes to it are kept. */
export function storedStayAt(owner: Player, pos: number): Stay | undefined {
  const stay = stayAt(owner, pos);
  if (stay) yardOf(owner).stays[pos] = stay;
  return stay;
}

export function openYard(player: Player) {
  const state = parkingState(player);
  if (state.since > 0) return;
  state.since = player.nowInSeconds();
  for (const { pos, guest } of firstGuests(player)) yardOf(player).stays[pos] = stayOf(guest);
}

// How a stay ends

/**
 * On players' parked mounts. Every `hours` hours, a bot attacks with the chance `come`: one of the `from` bots whose
 * progress is most similar to the defender's. The bot wins with the chance `win`, plus `perChapter` for each chapter by
 * which it is ahead of the defender. Both sides have at least `minChance`.
 */
const BOT_ATTACKS = { hours: 6, come: 0.2, from: 6, win: 0.45, perChapter: 0.12, minChance: 0.05 };

const durationText = (seconds: number) => {
  const [hours, minutes] = [Math.floor(seconds / HOUR_SECONDS), Math.floor((seconds % HOUR_SECONDS) / 60)];
  return hours > 0 ? `${hours}小时${minutes}分钟` : `${minutes}分钟`;
};

/**
 * For a guest who paid no fee, and for one who did. `collected`: the mount's owner has called it home; `kept`: the
 * yard's owner has sent it home; `day`: the full day is over.
 */
const LOG_TYPES = { collected: [1, 6], kept: [5, 5], day: [10, 11] } as const;

/**
 * `loot`: the robber's part. `fee`: what the mount's owner pays to the yard's owner. `extra`: bonus for the yard's
 * owner, not taken from the income. `left`: the rest, for the mount's owner.
 */
function sharesOf(owner: Player, { playerId, isPay, expense }: Stay, all: number, isRobbed: boolean) {
  const part = (percent: number) => Math.floor((all * percent) / 100);
  const isHosted = owner.id !== playerId && !isRobbed;
  const loot = isRobbed ? part(LOOT) : 0;
  const fee = isHosted && isPay ? part(expense) : 0;
  return { loot, fee, extra: isHosted && !isPay ? part(HOSPITALITY) : 0, left: all - loot - fee };
}

/** Pays the owners of the mount and the yard, but not the `robber`. Returns what the mount's owner gets. */
export function endStay(
  owner: Player,
  pos: number,
  sec: number,
  how: keyof typeof LOG_TYPES | "robbed",
  robber?: Player,
): ResourceAmount[] {
  const yard = yardOf(owner);
  const stay = yard.stays[pos];
  if (!stay) return [];
  delete yard.stays[pos];
  // The bot of this cycle no longer comes to this place.
  yard.gone[pos] = stay.round ?? roundAt(sec);
  const parker = owner.world.player(stay.playerId);
  const { loot, fee, extra, left } = sharesOf(owner, stay, fireOf(owner, stay, sec), !!robber);
  const finds = robber ? [] : stayFinds(owner, stay, sec);
  const own = mergeAmounts([fireMoney(left), ...finds]);
  const about = {
    sec,
    mountId: stay.mountId,
    remain: durationText(sec - stay.start),
    mountPlayerName: parker && nameOf(parker),
    addReward: fireReward(left),
    manageReward: fee ? fireReward(fee) : undefined,
  };
  if (parker && !parker.isBot) {
    returnMount(parker, stay, sec);
    grant(parker, own, "Parking_ParkingReward");
    const type = how === "robbed" ? 4 : LOG_TYPES[how][fee > 0 ? 1 : 0];
    const robbed = robber && {
      reduceReward: fireReward(loot),
      multiPlunder: { ...stay.others, [robber.id]: idAndName(robber) },
    };
    const dropReward = finds.length > 0 ? resEntries(finds) : undefined;
    addParkingLog(parker, {
      ...about,
      ...robbed,
      type,
      opPlayerId: owner.id,
      opPlayerName: nameOf(owner),
      dropReward,
    });
  }
  if (!owner.isBot && fee + extra > 0) {
    grant(owner, [fireMoney(fee + extra)], fee ? "Parking_ParkingManage" : "Parking_ParkingExtReward");
    addParkingLog(owner, {
      ...about,
      type: fee ? 8 : 7,
      opPlayerId: stay.playerId,
      opPlayerName: about.mountPlayerName,
      extReward: extra ? fireReward(extra) : undefined,
    });
  }
  if (!owner.isBot) owner.push("Parking_RefreshParkingPosInfo", { parkingInfo: { pos } });
  return own;
}

function returnMount(parker: Player, stay: Stay, sec: number) {
  const mount = parkingState(parker).mounts[stay.mountId];
  if (!mount) return;
  const { today } = splitByDay(stay, sec);
  const seconds = mount.seconds + sec - stay.start;
  const day = startOfDay(sec * SECOND_MS);
  Object.assign(mount, { at: undefined, seconds, day, today: today.earned + today.seconds });
  parker.push("Parking_RefreshMountData", { mountInfo: mountOf(parker, stay.mountId) });
}

/** A player's duel for the mount postpones attacks by bots and the end of the stay. */
function updateStay(owner: Player, pos: number) {
  const now = owner.nowInSeconds();
  const stay = yardOf(owner).stays[pos];
  if (!stay) return;
  const parker = owner.world.player(stay.playerId);
  while (parker && !parker.isBot && yardOf(owner).stays[pos] === stay) {
    const at = stay.start + (stay.visited + 0.7) * BOT_ATTACKS.hours * HOUR_SECONDS;
    if (at > Math.min(now, stay.end) || stay.fightUntil > now) break;
    stay.visited++;
    simulateBotAttack(owner, pos, stay, parker, Math.floor(at));
  }
  if (yardOf(owner).stays[pos] === stay && stay.end <= now && stay.fightUntil <= now)
    endStay(owner, pos, stay.end, "day");
}

function simulateBotAttack(owner: Player, pos: number, stay: Stay, parker: Player, sec: number) {
  const random = repeatableDice(parker, `Parking visit ${stay.start} ${stay.mountId} ${stay.visited}`);
  if (random.next() >= BOT_ATTACKS.come) return;
  const defender = stay.isDefend ? owner : parker;
  const chapterThen = (player: Player) =>
    player.isBot ? chapterOfBotAt(player, sec * SECOND_MS) : measure(player, "ChapterPass");
  const own = chapterThen(defender);
  const visitors = owner.realm.players
    .filter((other) => other.isBot && other !== owner)
    .map((bot) => ({ bot, ahead: chapterThen(bot) - own }))
    .toSorted((a, b) => Math.abs(a.ahead) - Math.abs(b.ahead));
  const { bot: visitor, ahead } = random.pick(visitors.slice(0, BOT_ATTACKS.from));
  const chance = clamp(
    BOT_ATTACKS.win + BOT_ATTACKS.perChapter * ahead,
    BOT_ATTACKS.minChance,
    1 - BOT_ATTACKS.minChance,
  );
  const hasWon = random.next() < chance;
  const before = stay.hp;
  stay.hp = hasWon ? 0 : Math.max(1, Math.round(stay.hp * (0.4 + 0.5 * random.next())));
  recordFight({ attacker: visitor, defender, stay, sec, before });
  if (hasWon) endStay(owner, pos, sec, "robbed", visitor);
  else {
    stay.others[visitor.id] = idAndName(visitor);
    sendParkedMount(owner, pos);
  }
}

/** If nobody has looked at the yard for a long time, bots that came more than this many cycles ago no longer pay. */
const MAX_CYCLES = 2;

/** For the bots that have come to the place and left it since the last mount there. */
function payForGuests(owner: Player, pos: number) {
  const yard = yardOf(owner);
  const now = owner.nowInSeconds();
  const current = roundAt(now);
  const next = Math.max((yard.gone[pos] ?? -1) + 1, current - MAX_CYCLES);
  for (let round = next; round <= current && !yard.stays[pos]; round++) {
    const guest = guestIn(owner, pos, round, sinceOf(owner));
    if (!guest || guest.end > now) continue;
    yard.stays[pos] = stayOf(guest);
    endStay(owner, pos, guest.end, "day");
  }
}

/** Must run before another mount takes the place: after that, bots that have left no longer pay. */
function updatePlace(owner: Player, pos: number) {
  updateStay(owner, pos);
  if (!owner.isBot) payForGuests(owner, pos);
}

export function updateYard(owner: Player) {
  for (const pos of SLOTS) updatePlace(owner, pos);
}

// Records for the client

export const slotOf = (owner: Player, pos: number) => slotRecord(owner, pos, stayAt(owner, pos));

export function lotOf(owner: Player): Records["ParkingLotRecord"] {
  updateYard(owner);
  const parking = Object.fromEntries(SLOTS.map((pos) => [pos, slotOf(owner, pos)]));
  const lot = { playerId: owner.id, miniPlayer: miniOf(owner), parking, manage: manageOf(owner) };
  if (owner.isBot) return lot;
  const { plunders, pauseUntil } = parkingState(owner);
  const buff = buffOf(BuffType.Tired, plunders, owner.nowInSeconds());
  return { ...lot, buff, plunderFailCd: pauseUntil };
}
