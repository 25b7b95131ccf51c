import { BagType, ColorUtil, DynamicConfigData, type ItemBase, type ItemRow, ItemType } from "#game";
import type { UIText } from "#uikit";

/** The bags whose tabs carry a red dot. */
export const redKeys: Record<number, string> = {
  [BagType.Fragment]: "V_BAG_FRAGMENT",
  [BagType.GiftBox]: "V_BAG_GIFTBOX",
};

/** How many of a fragment make one whole. */
export const piecesOfWhole = (fragment: ItemBase) => Number(fragment.getItemInfo().effectStr);

export const canCompose = (fragment: ItemBase) => fragment.getAmount() >= piecesOfWhole(fragment);

/** What a choice box offers: the number by which the server knows each option, and its first line. */
export function optionsOf(key = 0) {
  const options = Object.values(DynamicConfigData.t_ChoiceBoxReward[key] ?? {});
  return options.map(({ index, reward: [line] }) => ({ index, line }));
}

/** All that a gift box gives, or that a choice box offers. */
export function contentsOf({ type, effect = 0 }: Partial<ItemRow> = {}) {
  const { t_DropReward, t_ChoiceBoxReward } = DynamicConfigData;
  if (type === ItemType.GiftBox) return t_DropReward[effect]?.item2 ?? [];
  if (type !== ItemType.ChoiceBox) return [];
  return Object.values(t_ChoiceBoxReward[effect] ?? {}).flatMap(({ reward }) => reward);
}

/** An item's name in the colour of its quality. */
export function showName(text: UIText, { name = "", color = 1 }: Partial<ItemRow> = {}) {
  text.text = name;
  text.color = ColorUtil.getItemColorStr(color) ?? ColorUtil.WHITE;
}
