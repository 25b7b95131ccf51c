import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType";
import type { ItemRow } from "../Types/ItemBase";

/** What a choice box offers: the number by which the server knows each option, and its first line. */
export function choiceBoxOptions(key = 0) {
  const options = Object.values(DynamicConfigData.t_ChoiceBoxReward[key] ?? {});
  return options.map(({ index, reward: [line] }) => ({ index, line }));
}

/** All that a gift box gives, or that a choice box offers. */
export function boxContents({ type, effect = 0 }: Partial<ItemRow> = {}) {
  const { t_DropReward, t_ChoiceBoxReward } = DynamicConfigData;
  if (type === ItemType.GiftBox) return t_DropReward[effect]?.item2 ?? [];
  if (type !== ItemType.ChoiceBox) return [];
  return Object.values(t_ChoiceBoxReward[effect] ?? {}).flatMap(({ reward }) => reward);
}
