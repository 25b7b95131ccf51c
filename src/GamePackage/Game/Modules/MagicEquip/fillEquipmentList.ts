/*
 * Fills a list with pieces and free places, and leaves markers and the reaction to taps to the
 * caller.
 */
import { BindManager, type GodEquipHole, type MagicEquipItemCell, padToLength } from "#game";
import type { ListOf } from "#uikit";

interface ListOptions {
  /** Adds markers such as "chosen". */
  mark(cell: MagicEquipItemCell, piece: GodEquipHole): void;
  tap(piece: GodEquipHole): void;
  /** Minimum number of cells, unless the list is empty. */
  places?: number;
}

export function fillEquipmentList(
  list: ListOf<"MagicEquip/PieceItem" | "MagicEquip/CloudItem">,
  pieces: GodEquipHole[],
  { mark, tap, places = 0 }: ListOptions,
) {
  // The `&&` keeps an empty list at 0 places. With 5 pieces and `places` 8, three free rows
  // follow, whose taps do nothing.
  list.fill(padToLength(pieces, pieces.length && places), (row, piece) => {
    row.setPages({ state: piece ? "piece" : "free" });
    row.addSingleTapListener(() => piece && tap(piece));
    const cell = BindManager.bindMagicEquipItemCell(row.ui.itemCell);
    cell.setWearData(piece);
    cell.setClickable(false);
    if (piece) mark(cell, piece);
  });
}
