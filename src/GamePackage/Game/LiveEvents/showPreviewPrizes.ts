/*
 * Fills the three fixed cells of a preview part, hiding a cell and emptying its name where there
 * is no prize, so that a part used again keeps nothing of an earlier call.
 */
import type { Part } from "#uikit";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { BindManager } from "../FMVC/Core/BindManager";
import type { ResEntry } from "../Types/ResEntry";

/** `prizes`: up to three, the great one first. */
export function showPreviewPrizes({ ui }: Part<"UIPublic/PreviewPrizes">, prizes: readonly ResEntry[] = []) {
  const places = [
    [ui.itemCell_1, ui.txt_name_1],
    [ui.itemCell_2, ui.txt_name_2],
    [ui.itemCell_3, ui.txt_name_3],
  ] as const;
  for (const [i, [cell, name]] of places.entries()) {
    const prize = prizes[i];
    cell.visible = !!prize;
    if (prize) BindManager.bindItemCell(cell).setEntry(prize);
    name.text = prize ? ItemConfiger.getItemNameByCode(prize.code, prize.type) : "";
  }
}
