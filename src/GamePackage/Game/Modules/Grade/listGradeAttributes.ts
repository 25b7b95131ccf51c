/*
 * Fills a list with one row per attribute of a grade; an undefined grade passes undefined to
 * `fill` instead of failing here.
 */
import { AttrbuteConfiger, ItemConfiger } from "#game";
import type { ListOf } from "#uikit";

export function listGradeAttributes(
  list: ListOf<"MainTask/GradeGain">,
  grade: Tables["t_Grade"] | undefined,
  when: "now" | "next",
) {
  list.fill(grade?.att, (row, { id, value }) => {
    row.setPages({ when });
    row.ui.icon.url = ItemConfiger.getEffectIconByCode(id);
    row.ui.txt_effect.text = AttrbuteConfiger.getGainStr(id, value);
  });
}
