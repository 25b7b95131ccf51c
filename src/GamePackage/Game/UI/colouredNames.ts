/*
 * Colours names by quality number: one helper returns a string that carries its colour, the other
 * sets text and colour on a field, with white as fallback.
 */
import type { UIText } from "#uikit";
import { textOf } from "../../Configs/DynamicConfigData";
import type { ItemRow } from "../Types/ItemBase";
import { ColorUtil } from "../Utils/ColorUtil";

export const qualityName = (quality: number) =>
  ColorUtil.formatColorString1(textOf(`equip_quality_${quality}`), ColorUtil.getItemColorStr(quality));

export function showItemName(text: UIText, { name = "", color = 1 }: Partial<ItemRow> = {}) {
  text.text = name;
  text.color = ColorUtil.getItemColorStr(color) ?? ColorUtil.WHITE;
}
