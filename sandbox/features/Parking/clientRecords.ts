/*
 * Turns the stored stays of parked mounts into the records that the client shows. The same stay is
 * seen from two sides: slotRecord describes it for the yard it stands in, mountOf for the player
 * who owns the mount. Both split it by day, because the time parked is reported for today only.
 * sendParkedMount pushes both views after a change.
 */
import { mergeAmounts, type Player, power, resEntries, shortProfileOf } from "#rules";
import { fireMoney, fireOf, levelOf, secondsParkedToday, splitByDay, stayFinds } from "./income";
import { BuffType, MAX_STACKS, STACKS } from "./parkingBalance";
import { parkingState, type Stay, yardOf } from "./parkingState";

type Buff = Records["ParkingBuffEntry"];

/** The default one if the player hasn't chosen any yet. */
export const nameOf = (player: Player) => shortProfileOf(player).name;
export const idAndName = (player: Player) => ({ id: player.id, name: nameOf(player) });

export const fireReward = (amount: number) => resEntries([fireMoney(amount)]);

export const buffOf = (
  type: BuffType,
  { num, sec }: { num: number; sec: number },
  now: number,
): Record<number, Buff> => {
  // The stacks run out one after the other.
  const left = num - Math.floor(Math.max(0, now - sec) / (60 * STACKS[type]));
  // `sec` becomes the start of the stack that is running out now. If a stack lasts 10 minutes, 5
  // stacks after 25 minutes leave 3, and `sec` lies 5 minutes back.
  return left > 0
    ? { [type]: { type, num: Math.min(left, MAX_STACKS), sec: now - ((now - sec) % (60 * STACKS[type])) } }
    : {};
};

const keptSince = (sec: number): Record<number, Buff> => ({
  [BuffType.Kept]: { type: BuffType.Kept, num: 1, sec },
});

export const miniOf = (player: Player) => ({ ...shortProfileOf(player), combat: `${power(player)}` });

/**
 * An empty place, or one whose parker can't be found, is a record with nothing but `pos`.
 */
export function slotRecord(owner: Player, pos: number, stay?: Stay): Records["ParkingSlotRecord"] {
  const parker = stay && owner.world.player(stay.playerId);
  if (!stay || !parker) return { pos };
  const now = owner.nowInSeconds();
  const { today } = splitByDay(stay, now);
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
    serverId: shortProfileOf(parker).serverId,
    miniPlayer: miniOf(parker),
    parkingAccSec: today.earned,
    parkingStartAccSec: today.from,
    alreadyReward: fireReward(fireOf(owner, stay, now)),
    alreadyDropReward: resEntries(mergeAmounts(stayFinds(owner, stay, now))),
    buff: { ...buffOf(BuffType.Wary, stay.attacks, now), ...(isPay && keptSince(start)) },
  };
}

export function mountOf(player: Player, id: number): Records["ParkingMountRecord"] {
  const now = player.nowInSeconds();
  // The yard's owner and the place. If no stay is found there, the mount is reported as not
  // parked, with the seconds it has already parked today.
  const { at } = parkingState(player).mounts[id] ?? {};
  const level = levelOf(player, id);
  const owner = at && player.world.player(at[0]);
  const stay = owner && at && yardOf(owner).stays[at[1]];
  if (!stay) return { id, level, parkingAccSec: secondsParkedToday(player, id, now), syncTime: now };
  const { today } = splitByDay(stay, now);
  return {
    id,
    status: 1,
    level,
    initHp: stay.initHp,
    hp: stay.hp,
    startTime: stay.start,
    parkingPlayerId: owner.id,
    parkingAccSec: today.earned,
    syncTime: today.from,
  };
}

/** After a failed attack. */
export function sendParkedMount(owner: Player, pos: number) {
  const stay = yardOf(owner).stays[pos];
  const parker = stay && owner.world.player(stay.playerId);
  // Bots have no client to update. If the place is empty, only the yard's owner is told.
  if (!owner.isBot)
    owner.push("Parking_RefreshParkingPosInfo", { parkingInfo: slotRecord(owner, pos, stay) });
  if (parker && !parker.isBot)
    parker.push("Parking_RefreshMountData", { mountInfo: mountOf(parker, stay.mountId) });
}
