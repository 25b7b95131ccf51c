import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ShownEntry } from "../Global/ItemCell";

export type RewardEntry = ShownEntry;

export const entryAmount = ({ amount, amountStr }: RewardEntry) => amountStr || amount;

export const entryQuality = ({ code }: RewardEntry): number => DynamicConfigData.t_item[code]?.color ?? 1;

export const entryName = ({ code, type }: RewardEntry) => ItemConfiger.getItemNameByCode(code, type);

export const rewardsToShow = (entries: readonly RewardEntry[]) =>
  entries.filter((entry) => Number(entryAmount(entry)) > 0).sort((a, b) => entryQuality(b) - entryQuality(a));
