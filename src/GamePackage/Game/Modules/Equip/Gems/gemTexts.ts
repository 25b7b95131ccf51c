/*
 * Turns a gem's code into what the windows show of it: its level, its bonuses and its coloured
 * name. The attributes come from `t_EquipGemAtt`, and a code without a row there yields an empty
 * list and so an empty bonus text.
 */
import { StringUtil } from "#core";
import { AttrbuteConfiger, ColorUtil, DynamicConfigData, ItemConfiger } from "#game";
import type { UIText } from "#uikit";
import { gemLevel } from "./EquipGemModel";

export const gemAttributes = (code: number) => DynamicConfigData.t_EquipGemAtt[code]?.att ?? [];

export const gemLevelText = (code: number) =>
  StringUtil.format(DynamicConfigData.Desc.summon_level2, gemLevel(code));

/**
 * Writes two bonuses to a line by putting a break before the third, the fifth and so on; five
 * bonuses take three lines.
 */
export const gemBonusText = (code: number) =>
  gemAttributes(code)
    .map(
      ({ id, value }) =>
        `${AttrbuteConfiger.getAttrName(id)}   +${AttrbuteConfiger.getAttrShowStr(id, value)}`,
    )
    .map((text, index) => (index > 0 && index % 2 === 0 ? `\n${text}` : text))
    .join("");

export function showGemName(text: UIText, code: number) {
  text.text = ItemConfiger.getItemNameByCode(code);
  text.color = ColorUtil.getItemColor(ItemConfiger.getQualityByCode(code));
}
