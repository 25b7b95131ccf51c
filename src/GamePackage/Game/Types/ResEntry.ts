import { GameResType } from "../../Configs/GameDefType/GameResType";
import type { CodeType } from "./CodeType";

/** A line of a cost or of a reward. */
export interface ResEntry {
  type: GameResType | CodeType;
  /** A `MoneyType` or an item's code. */
  code: number;
  amount: number;
}

export const itemEntry = (code: number, amount: number) => ({ type: GameResType.Item, code, amount });

/** Alike for lines that give as much of the same. */
export const entryKey = ({ type, code, amount }: ResEntry) => [type, code, amount].join("_");

/** One line for each thing, by rising code. */
export function mergeEntries(lines: readonly ResEntry[]) {
  const sums: Record<number, ResEntry> = {};
  for (const line of lines)
    sums[line.code] = { ...line, amount: line.amount + (sums[line.code]?.amount ?? 0) };
  return Object.values(sums);
}
