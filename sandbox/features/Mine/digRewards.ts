import { measure, type Player, storedState } from "#rules";
import {
  type Cell,
  type Ground,
  isRoom,
  type MineItemType,
  reachOf,
  roomAt,
  SHOVEL,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { goods } from "../../currenciesAndMaterials";
import { heapAt, PRIZES, type Prize, prizesOf } from "./buriedPrizes";

type Entry = Records["MineRewardEntry"];

/** `place`: the cell in the visible ground. `slot`: only for rooms. */
export interface Find {
  place: number;
  slot?: number;
  prize: Prize;
}

const HUNDRED_PERCENT = 10_000;

/** Parts of crystals and of bonus items that weren't enough for a whole one yet. */
const fractions = storedState("Mine.rest", (): Record<string, number> => ({}));

function wholeItems(player: Player, key: string, amount: number) {
  const sum = (fractions(player)[key] ?? 0) + amount;
  fractions(player)[key] = sum % 1;
  return Math.floor(sum);
}

/** The prizes that are left in a room. */
export const slotsOf = ({ id, rewards = {} }: Cell) =>
  prizesOf(id).flatMap((prize, i) => (rewards[i + 1] ? [] : { prize, slot: i + 1 }));

/** Rocket and bomb also take the prizes in rooms that they reach. */
export function findsOf(before: Ground, after: Ground, place: number, tool: MineItemType): Find[] {
  const rooms = new Set<number>();
  return reachOf(tool, place).flatMap((at) => {
    if (!isRoom(before[at]))
      return after[at].flag && !before[at].flag
        ? prizesOf(before[at].id).map((prize) => ({ place: at, prize }))
        : [];
    const { anchor } = roomAt(before, at);
    if (tool === SHOVEL || rooms.has(anchor)) return [];
    rooms.add(anchor);
    return slotsOf(before[anchor]).map((slot) => ({ place: anchor, ...slot }));
  });
}

/** `amountEx` is the bonus of the privilege card. */
export function rewardsFor(player: Player, finds: readonly Find[], depth: number): Entry[] {
  const bonus = measure(player, "MineGain") / HUNDRED_PERCENT;
  return finds.map(({ place, slot, prize }) => {
    const { type, code, amount: count } = PRIZES[prize];
    const isHeap = code === goods.crystals.code;
    const amount = isHeap ? Math.max(count, wholeItems(player, `${code}`, count * heapAt(depth))) : count;
    const extra = code === goods.diamonds.code ? 0 : wholeItems(player, `${code} more`, amount * bonus);
    return { pos: place + 1, idx: slot, type, code, amount, amountEx: extra || undefined };
  });
}

export const resourceAmounts = (entries: readonly Entry[]) =>
  entries.map(({ type, code, amount, amountEx = 0 }) => ({ type, code, amount: amount + amountEx }));
