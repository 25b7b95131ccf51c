import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ShownEntry } from "../Global/ItemCell";

/** A line of a reward. Gold outgrows a number, so it may come as digits, in either field. */
export type RewardEntry = ShownEntry;

export const entryAmount = ({ amount, amountStr }: RewardEntry) => amountStr || amount;

export const entryQuality = ({ code }: RewardEntry): number => DynamicConfigData.t_item[code]?.color ?? 1;

export const entryName = ({ code, type }: RewardEntry) => ItemConfiger.getItemNameByCode(code, type);

/** The lines that bring anything, the finest first. */
export const rewardsToShow = (lines: readonly RewardEntry[]) =>
  lines.filter((line) => Number(entryAmount(line)) > 0).sort((a, b) => entryQuality(b) - entryQuality(a));
