/*
 * Reads amount, quality and name from reward entries, and picks and sorts those worth displaying.
 */
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ShownEntry } from "../Global/ItemCell";

export interface RewardEntry extends ShownEntry {
  amountEx?: number;
}

/**
 * `||` lets an empty string fall back to `amount` too, which `??` would not.
 */
export const entryAmount = ({ amount, amountStr }: RewardEntry) => amountStr || amount;

/** Amount that the server stores until the player can use it. */
export const keptAmount = (entry: RewardEntry) =>
  Number(entryAmount(entry)) > 0 ? 0 : (entry.amountEx ?? 0);

export const entryQuality = ({ code }: RewardEntry): number => DynamicConfigData.t_item[code]?.color ?? 1;

export const entryName = ({ code, type }: RewardEntry) => ItemConfiger.getItemNameByCode(code, type);

/**
 * Entries that are only kept come last, whatever their quality: a kept one of quality 5 follows a
 * usable one of quality 2. `filter` copies, so the caller's array keeps its order.
 */
export const rewardsToShow = (entries: readonly RewardEntry[]) =>
  entries
    .filter((entry) => Number(entryAmount(entry)) > 0 || keptAmount(entry) > 0)
    .sort(
      (a, b) => Number(keptAmount(a) > 0) - Number(keptAmount(b) > 0) || entryQuality(b) - entryQuality(a),
    );
