/** Mounts in yards: what a stay has earned, and how it ends. All of it is worked out when somebody looks. */
import {
  attribute,
  chapterAt,
  chapterOf,
  clamp,
  entries,
  faceOf,
  fellowPlace,
  grant,
  isOpen,
  type Line,
  measure,
  memory,
  money,
  type Player,
  power,
  resEntries,
  SECOND,
  startOfDay,
  summed,
  tasteOf,
} from "#rules";
import { FELLOWS, opensAt } from "../../balance";
import { type Guest, guestAt, guestIn, roundAt } from "./guests";
import {
  BuffType,
  DAY,
  FINDS,
  HOSPITALITY,
  hoursOf,
  LOOT,
  MOST_STACKS,
  PARKING_LEVELS,
  SLOTS,
  STACKS,
} from "./yard";

type Buff = Records["ParkingBuffEntry"];
type Log = Records["ParkingLogRecord"];

/** Somebody's mount in a place. */
export interface Stay {
  playerId: number;
  mountId: number;
  level: number;
  start: number;
  /** A guest of the computer leaves then; a player's mount after a day. */
  end: number;
  /** The guest's round; a player's has none. */
  round?: number;
  /** Seconds that the mount had earned before on the day on which the stay began. */
  before: number;
  isPay: boolean;
  isDefend: boolean;
  expense: number;
  initHp: number;
  hp: number;
  attacks: { num: number; sec: number };
  /** Who has weakened it. */
  others: Record<number, Records["ParkingNamed"]>;
  /** Blocks of hours of which the visitors have been. */
  visited: number;
  /** Somebody fights for it until then at the latest. */
  fightUntil: number;
}

/** A mount that nobody has come for yet. */
export const unharmed = (life: number) => ({
  initHp: life,
  hp: life,
  attacks: { num: 0, sec: 0 },
  others: {},
  visited: 0,
  fightUntil: 0,
});

/** What players have done to a yard, by its owner. */
const yards = entries("Parking.yard", () => ({
  stays: {} as Record<number, Stay>,
  /** The round in which somebody has last left a place: its guest isn't coming any more. */
  gone: {} as Record<number, number>,
  /** The last round whose guests the owner has been paid for. */
  paid: 0,
}));

const MOST_LOGS = 40;
/** Seconds. */
const HOUR = 3600;

export const stable = memory("Parking", () => ({
  /** When the player's yard has opened; 0 before. */
  since: 0,
  mounts: {} as Record<
    number,
    { at?: [ownerId: number, pos: number]; seconds: number; day: number; today: number }
  >,
  manage: undefined as Records["ParkingManageEntry"][] | undefined,
  collected: [] as number[],
  /** How often the player has asked for yards with room. */
  looks: 0,
  logs: [] as Log[],
  fights: [] as Records["ParkingFightRecord"][],
  plunders: { day: 0, today: 0, num: 0, sec: 0 },
  pauseUntil: 0,
}));

export const yardOf = (owner: Player) => yards(owner.realm, owner.id);

export const hasYard = (player: Player) =>
  player.isFellow
    ? fellowPlace(player) > FELLOWS / 2 || chapterOf(player) >= opensAt.parking
    : isOpen(player, "Parking") && stable(player).since > 0;

// Income

export const levelOf = (player: Player, mountId: number) => {
  const hours = (stable(player).mounts[mountId]?.seconds ?? 0) / HOUR;
  let level = 1;
  while (level < PARKING_LEVELS && hours >= hoursOf(level + 1)) level++;
  return level;
};

/** Seconds that a mount has earned today, up to a time. */
export const todayOf = (player: Player, mountId: number, sec: number) => {
  const { day = 0, today = 0 } = stable(player).mounts[mountId] ?? {};
  return day === startOfDay(sec * SECOND) ? today : 0;
};

/** Goes through a stay day by day: a day begins with nothing earned. */
function* daysOf({ start, before }: Stay, until: number) {
  let [from, earned] = [start, before];
  while (from < until) {
    const midnight = startOfDay(from * SECOND) / SECOND + 24 * HOUR;
    const to = Math.min(until, midnight);
    yield { from, seconds: to - from, earned };
    [from, earned] = [to, 0];
  }
}

/** Of these seconds so many count, when those after the full hours are worth less. */
function worth(seconds: number, earned: number) {
  const full = Math.min(seconds, Math.max(0, HOUR * DAY.full - earned));
  return full + ((seconds - full) * DAY.rate) / 100;
}

export function fireOf(owner: Player, stay: Stay, until: number) {
  const { reward } = owner.row("t_Parking", stay.mountId)[stay.level];
  let seconds = 0;
  for (const day of daysOf(stay, until)) seconds += worth(day.seconds, day.earned);
  return Math.floor((reward * seconds) / 60);
}

/** Every third hour of the full ones may bring something. */
function findsOf(owner: Player, { start, before, mountId }: Stay, until: number): Line[] {
  const luck = tasteOf(owner, `Parking finds ${start} ${mountId}`);
  const hours = Math.min((until - start) / HOUR, DAY.full - before / HOUR);
  const tries = Math.max(0, Math.floor(hours / 3));
  return Array.from({ length: tries }, () => ({ found: luck.next() < 0.4, thing: luck.pick(FINDS) })).flatMap(
    ({ found, thing }) => (found ? thing : []),
  );
}

export const fire = (amount: number) => money("Parking", Math.floor(amount));

// What stands in a place

export function lifeOf(player: Player) {
  return Math.round(Number(attribute(player, "finalHp")));
}

const stayOf = ({ round, fellow, mountId, start, end, isPay }: Guest): Stay => {
  return {
    playerId: fellow.id,
    mountId,
    level: 1 + (fellow.id % 5),
    start,
    end,
    round,
    before: 0,
    isPay,
    isDefend: false,
    expense: 10,
    ...unharmed(lifeOf(fellow)),
  };
};

const sinceOf = (owner: Player) => (owner.isFellow ? 0 : stable(owner).since);

/** The stay in a place now. What comes of the computer's guests isn't kept, unless it is touched. */
export function stayAt(owner: Player, pos: number): Stay | undefined {
  settle(owner, pos);
  const { stays, gone } = yardOf(owner);
  if (stays[pos]) return stays[pos];
  const guest = guestAt(owner, pos, sinceOf(owner));
  return guest && guest.round > (gone[pos] ?? -1) ? stayOf(guest) : undefined;
}

/** The same, to be changed. */
export function touched(owner: Player, pos: number): Stay | undefined {
  const { stays } = yardOf(owner);
  const stay = stayAt(owner, pos);
  if (stay) stays[pos] ??= stay;
  return stays[pos];
}

// How it ends

/**
 * Once in so many hours somebody may come for a player's mount: how often, and from how many who are about as far. An equal
 * wins so often, and more often with each chapter that they are ahead; nobody is ever sure to.
 */
const VISITS = { hours: 6, come: 0.2, from: 6, win: 0.45, perChapter: 0.12, least: 0.05 };

const inWords = (seconds: number) => {
  const [hours, minutes] = [Math.floor(seconds / HOUR), Math.floor((seconds % HOUR) / 60)];
  return hours > 0 ? `${hours}小时${minutes}分钟` : `${minutes}分钟`;
};

export function note(player: Player, log: Log) {
  if (player.isFellow) return;
  const { logs } = stable(player);
  logs.unshift(log);
  logs.splice(MOST_LOGS);
}

/** Also of who hasn't chosen a name yet. */
export const nameOf = (player: Player) => faceOf(player).name;
export const named = (player: Player) => ({ id: player.id, name: nameOf(player) });

const lines = (amount: number) => resEntries([fire(amount)]);

/** By which kind a stay is told of: with and without a fee. */
const KINDS = { collected: [1, 6], kept: [5, 5], day: [10, 11] } as const;

/** Who gets how much of a stay's fire: `loot` a robber, `fee` or `extra` the yard's owner, the mount's owner what is left. */
function sharesOf(owner: Player, { playerId, isPay, expense }: Stay, all: number, isRobbed: boolean) {
  const part = (percent: number) => Math.floor((all * percent) / 100);
  const isHosted = owner.id !== playerId && !isRobbed;
  const loot = isRobbed ? part(LOOT) : 0;
  const fee = isHosted && isPay ? part(expense) : 0;
  return { loot, fee, extra: isHosted && !isPay ? part(HOSPITALITY) : 0, left: all - loot - fee };
}

/**
 * Pays everybody for a stay that is over. `loot` goes to who has driven the mount away. The answer is what the mount's
 * owner has got.
 */
export function end(
  owner: Player,
  pos: number,
  sec: number,
  how: keyof typeof KINDS | "robbed",
  robber?: Player,
): Line[] {
  const yard = yardOf(owner);
  const stay = yard.stays[pos];
  if (!stay) return [];
  delete yard.stays[pos];
  // Nobody else comes before the next round.
  yard.gone[pos] = stay.round ?? roundAt(sec);
  const parker = owner.world.player(stay.playerId);
  const { loot, fee, extra, left } = sharesOf(owner, stay, fireOf(owner, stay, sec), !!robber);
  const finds = robber ? [] : findsOf(owner, stay, sec);
  const own = summed([fire(left), ...finds]);
  const about = {
    sec,
    mountId: stay.mountId,
    remain: inWords(sec - stay.start),
    mountPlayerName: parker && nameOf(parker),
    addReward: lines(left),
    manageReward: fee ? lines(fee) : undefined,
  };
  if (parker && !parker.isFellow) {
    comeHome(parker, stay, sec);
    grant(parker, own, "Parking_ParkingReward");
    const type = how === "robbed" ? 4 : KINDS[how][fee > 0 ? 1 : 0];
    const robbed = robber && {
      reduceReward: lines(loot),
      multiPlunder: { ...stay.others, [robber.id]: named(robber) },
    };
    const dropReward = finds.length > 0 ? resEntries(finds) : undefined;
    note(parker, {
      ...about,
      ...robbed,
      type,
      opPlayerId: owner.id,
      opPlayerName: nameOf(owner),
      dropReward,
    });
  }
  if (!owner.isFellow && fee + extra > 0) {
    grant(owner, [fire(fee + extra)], fee ? "Parking_ParkingManage" : "Parking_ParkingExtReward");
    note(owner, {
      ...about,
      type: fee ? 8 : 7,
      opPlayerId: stay.playerId,
      opPlayerName: about.mountPlayerName,
      extReward: extra ? lines(extra) : undefined,
    });
  }
  if (!owner.isFellow) owner.push("Parking_RefreshParkingPosInfo", { parkingInfo: { pos } });
  return own;
}

/** The mount is free again, and has learned something. */
function comeHome(parker: Player, stay: Stay, sec: number) {
  const mount = stable(parker).mounts[stay.mountId];
  if (!mount) return;
  const last = [...daysOf(stay, sec)].at(-1);
  const seconds = mount.seconds + sec - stay.start;
  const day = startOfDay(sec * SECOND);
  Object.assign(mount, { at: undefined, seconds, day, today: last ? last.earned + last.seconds : 0 });
  parker.push("Parking_RefreshMountData", { mountInfo: mountOf(parker, stay.mountId) });
}

/** What has happened to a player's mount since somebody looked last: fellows come for it, and its day ends. */
function settle(owner: Player, pos: number) {
  const now = owner.second();
  const stay = yardOf(owner).stays[pos];
  if (!stay) return;
  const parker = owner.world.player(stay.playerId);
  while (parker && !parker.isFellow && yardOf(owner).stays[pos] === stay) {
    const at = stay.start + (stay.visited + 0.7) * VISITS.hours * HOUR;
    if (at > Math.min(now, stay.end) || stay.fightUntil > now) break;
    stay.visited++;
    beVisited(owner, pos, stay, parker, Math.floor(at));
  }
  if (yardOf(owner).stays[pos] === stay && stay.end <= now && stay.fightUntil <= now)
    end(owner, pos, stay.end, "day");
}

function beVisited(owner: Player, pos: number, stay: Stay, parker: Player, sec: number) {
  const luck = tasteOf(parker, `Parking visit ${stay.start} ${stay.mountId} ${stay.visited}`);
  if (luck.next() >= VISITS.come) return;
  const defender = stay.isDefend ? owner : parker;
  const chapterThen = (player: Player) =>
    player.isFellow ? chapterAt(player, sec * SECOND) : measure(player, "ChapterPass");
  const own = chapterThen(defender);
  const visitors = owner.realm.players
    .filter((other) => other.isFellow && other !== owner)
    .map((fellow) => ({ fellow, ahead: chapterThen(fellow) - own }))
    .toSorted((a, b) => Math.abs(a.ahead) - Math.abs(b.ahead));
  const { fellow: visitor, ahead } = luck.pick(visitors.slice(0, VISITS.from));
  const chance = clamp(VISITS.win + VISITS.perChapter * ahead, VISITS.least, 1 - VISITS.least);
  const hasWon = luck.next() < chance;
  const before = stay.hp;
  stay.hp = hasWon ? 0 : Math.max(1, Math.round(stay.hp * (0.4 + 0.5 * luck.next())));
  recordFight({ attacker: visitor, defender, stay, sec, before });
  if (hasWon) end(owner, pos, sec, "robbed", visitor);
  else {
    stay.others[visitor.id] = named(visitor);
    tellOfStay(owner, pos);
  }
}

const MOST_FIGHTS = 20;

/** Both sides can read about a fight, and whose mount it was. */
export function recordFight({
  attacker,
  defender,
  stay,
  sec,
  before,
  recordId,
  buff,
  toBuff,
}: {
  attacker: Player;
  defender: Player;
  stay: Stay;
  sec: number;
  before: number;
  recordId?: string;
  buff?: Record<number, Buff>;
  toBuff?: Record<number, Buff>;
}) {
  const sideOf = (side: number, player: Player) => {
    const { name, head, useAppearance } = faceOf(player);
    return {
      side,
      playerId: player.id,
      plunderId: attacker.id,
      name,
      head,
      useAppearance,
      combat: `${power(player)}`,
    };
  };
  const record = {
    sec,
    recordId,
    players: {
      1: { ...sideOf(1, attacker), buff },
      2: { ...sideOf(2, defender), hp: before, endHp: stay.hp, toBuff },
    },
  };
  for (const one of new Set([attacker, defender, attacker.world.player(stay.playerId)])) {
    if (!one || one.isFellow) continue;
    const { fights } = stable(one);
    fights.unshift(record);
    fights.splice(MOST_FIGHTS);
  }
}

/** The computer's guests who have come and gone unseen leave something too. */
export function settleYard(owner: Player) {
  for (const pos of SLOTS) settle(owner, pos);
  if (owner.isFellow) return;
  const [yard, current] = [yardOf(owner), roundAt(owner.second())];
  const since = sinceOf(owner);
  // Of a long absence only the last guests are told.
  const rounds = Array.from({ length: MOST_ROUNDS }, (_, i) => current - MOST_ROUNDS + i);
  for (const round of rounds.filter((one) => one > yard.paid))
    for (const pos of SLOTS) {
      const guest = guestIn(owner, pos, round, since);
      if (!guest || yard.gone[pos] === round || yard.stays[pos]) continue;
      yard.stays[pos] = stayOf(guest);
      end(owner, pos, guest.end, "day");
    }
  yard.paid = current - 1;
}
const MOST_ROUNDS = 2;

// What the client is told

export const buffOf = (
  type: BuffType,
  { num, sec }: { num: number; sec: number },
  now: number,
): Record<number, Buff> => {
  // Each stack lasts its time, one after the other.
  const left = num - Math.floor(Math.max(0, now - sec) / (60 * STACKS[type]));
  return left > 0
    ? { [type]: { type, num: Math.min(left, MOST_STACKS), sec: now - ((now - sec) % (60 * STACKS[type])) } }
    : {};
};

const keptSince = (sec: number): Record<number, Buff> => ({
  [BuffType.Kept]: { type: BuffType.Kept, num: 1, sec },
});

const miniOf = (player: Player) => ({ ...faceOf(player), combat: `${power(player)}` });

export function slotOf(owner: Player, pos: number): Records["ParkingSlotRecord"] {
  const stay = stayAt(owner, pos);
  const parker = stay && owner.world.player(stay.playerId);
  if (!stay || !parker) return { pos };
  const now = owner.second();
  const today = [...daysOf(stay, now)].at(-1);
  const { playerId, mountId, level, start, isPay, isDefend, expense, initHp, hp } = stay;
  return {
    pos,
    playerId,
    mountId,
    level,
    startTime: start,
    isPay,
    isDefend,
    expense,
    initHp,
    hp,
    serverId: faceOf(parker).serverId,
    miniPlayer: miniOf(parker),
    parkingAccSec: today?.earned ?? stay.before,
    parkingStartAccSec: today?.from ?? start,
    alreadyReward: lines(fireOf(owner, stay, now)),
    alreadyDropReward: resEntries(summed(findsOf(owner, stay, now))),
    buff: { ...buffOf(BuffType.Wary, stay.attacks, now), ...(isPay && keptSince(start)) },
  };
}

/** Of fellows half ask a fee. Who has never set anything asks the usual one of nobody in particular. */
export function manageOf(owner: Player): Records["ParkingManageEntry"][] | undefined {
  if (!owner.isFellow) return stable(owner).manage;
  const luck = tasteOf(owner, "Parking fee");
  const rule = { key: 2, value: 0 };
  return luck.next() < 0.5 ? [rule] : [{ key: 1, value: luck.int(2, 5) * 5 }, rule];
}

/** Owner and guest see at once what a fight has left of a mount. */
export function tellOfStay(owner: Player, pos: number) {
  const stay = yardOf(owner).stays[pos];
  const parker = stay && owner.world.player(stay.playerId);
  if (!owner.isFellow) owner.push("Parking_RefreshParkingPosInfo", { parkingInfo: slotOf(owner, pos) });
  if (parker && !parker.isFellow)
    parker.push("Parking_RefreshMountData", { mountInfo: mountOf(parker, stay.mountId) });
}

export function lotOf(owner: Player): Records["ParkingLotRecord"] {
  settleYard(owner);
  const parking = Object.fromEntries(SLOTS.map((pos) => [pos, slotOf(owner, pos)]));
  const lot = { playerId: owner.id, miniPlayer: miniOf(owner), parking, manage: manageOf(owner) };
  if (owner.isFellow) return lot;
  const { plunders, pauseUntil, logs } = stable(owner);
  const buff = buffOf(BuffType.Tired, plunders, owner.second());
  return { ...lot, buff, plunderFailCd: pauseUntil, records: logs };
}

export function mountOf(player: Player, id: number): Records["ParkingMountRecord"] {
  const now = player.second();
  const { at } = stable(player).mounts[id] ?? {};
  const level = levelOf(player, id);
  const owner = at && player.world.player(at[0]);
  const stay = owner && at && yardOf(owner).stays[at[1]];
  if (!stay) return { id, level, parkingAccSec: todayOf(player, id, now), syncTime: now };
  const today = [...daysOf(stay, now)].at(-1);
  return {
    id,
    status: 1,
    level,
    initHp: stay.initHp,
    hp: stay.hp,
    startTime: stay.start,
    parkingPlayerId: owner.id,
    parkingAccSec: today?.earned ?? stay.before,
    syncTime: today?.from ?? now,
  };
}
