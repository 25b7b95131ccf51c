/*
 * Lists what is in a box. Options to choose from keep their index for the server, while
 * `boxContents` gives plain rewards; missing rows give an empty list.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ItemType } from "../../Configs/GameDefType";
import type { ItemRow } from "../Types/ItemBase";

/** `index` is the number by which the server knows the reward. */
export function choiceBoxOptions(key = 0) {
  const options = Object.values(DynamicConfigData.t_ChoiceBoxReward[key] ?? {});
  // Each option stands for the first entry of its `reward`.
  return options.map(({ index, reward: [entry] }) => ({ index, entry }));
}

/**
 * `effect` is the row's key, in a different table for each kind of box. For a choice box the
 * rewards of all options are put into one list.
 */
export function boxContents({ type, effect = 0 }: Partial<ItemRow> = {}) {
  const { t_DropReward, t_ChoiceBoxReward } = DynamicConfigData;
  if (type === ItemType.GiftBox) return t_DropReward[effect]?.item2 ?? [];
  if (type !== ItemType.ChoiceBox) return [];
  return Object.values(t_ChoiceBoxReward[effect] ?? {}).flatMap(({ reward }) => reward);
}
