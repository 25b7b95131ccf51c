import { GameResType } from "../../Configs/GameDefType/GameResType";
import type { CodeType } from "./CodeType";

/** One part of a cost or a reward. */
export interface ResEntry {
  type: GameResType | CodeType;
  /** Depends on `type`, for example a `MoneyType` or an item's code. */
  code: number;
  amount: number;
}

export const itemEntry = (code: number, amount: number) => ({ type: GameResType.Item, code, amount });

export const entryKey = ({ type, code, amount }: ResEntry) => [type, code, amount].join("_");

/** Ordered by code. */
export function mergeEntries(entries: readonly ResEntry[]) {
  const sums: Record<number, ResEntry> = {};
  for (const entry of entries)
    sums[entry.code] = { ...entry, amount: entry.amount + (sums[entry.code]?.amount ?? 0) };
  return Object.values(sums);
}
