import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ShownLine } from "../Global/ItemCell";

/** A line of a reward. Gold outgrows a number, so it may come as digits, in either field. */
export type RewardLine = ShownLine;

export const amountOf = ({ amount, amountStr }: RewardLine) => amountStr || amount;

export const qualityOf = ({ code }: RewardLine): number => DynamicConfigData.t_item[code]?.color ?? 1;

export const nameOf = ({ code, type }: RewardLine) => ItemConfiger.getItemNameByCode(code, type);

/** The lines that bring anything, the finest first. */
export const worthShowing = (lines: readonly RewardLine[]) =>
  lines.filter((line) => Number(amountOf(line)) > 0).sort((a, b) => qualityOf(b) - qualityOf(a));
