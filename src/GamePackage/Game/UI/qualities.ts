import type { UIText } from "#uikit";
import { textOf } from "../../Configs/DynamicConfigData";
import type { ItemRow } from "../Types/ItemBase";
import { ColorUtil } from "../Utils/ColorUtil";

/** The word for a quality, marked up in its colour. */
export const qualityWord = (quality: number) =>
  ColorUtil.formatColorString1(textOf(`equip_quality_${quality}`), ColorUtil.getItemColorStr(quality));

/** An item's name in the colour of its quality. */
export function showItemName(text: UIText, { name = "", color = 1 }: Partial<ItemRow> = {}) {
  text.text = name;
  text.color = ColorUtil.getItemColorStr(color) ?? ColorUtil.WHITE;
}
