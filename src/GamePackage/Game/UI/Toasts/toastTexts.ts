/*
 * Defines what a plain toast can say and builds the sentence for a gained reward. The name gets
 * the colour of the entry's quality and the amount is shortened; both are then put into a config
 * text.
 */
import { StringUtil } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ColorUtil } from "../../Utils/ColorUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { entryAmount, entryName, entryQuality, type RewardEntry } from "../Rewards/rewardEntries";

/** A pair is a name and its value. */
export type ToastText = string | readonly [left: string, right: string];

export function gainText(entry: RewardEntry) {
  const name = ColorUtil.formatColorString1(entryName(entry), ColorUtil.itemColorStr[entryQuality(entry)]);
  const amount = MathUtil.toShortBigStr(entryAmount(entry));
  // The config text expects the name first and the amount second.
  return StringUtil.format(DynamicConfigData.Desc.ActHeroScuffleLimit_desc3, name, amount);
}
