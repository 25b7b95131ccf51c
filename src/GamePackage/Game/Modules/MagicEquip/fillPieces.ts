import { BindManager, type GodEquipHole, type MagicEquipItemCell, padToLength } from "#game";
import type { ListOf } from "#uikit";

interface Ways {
  /** Adds the list's own marks to a piece's cell. */
  mark(cell: MagicEquipItemCell, piece: GodEquipHole): void;
  tap(piece: GodEquipHole): void;
  /** A list that has any pieces is filled up to so many places with free ones. */
  places?: number;
}

/** Pieces to choose from. */
export function fillPieces(
  list: ListOf<"MagicEquip/PieceItem">,
  pieces: GodEquipHole[],
  { mark, tap, places = 0 }: Ways,
) {
  list.fill(padToLength(pieces, pieces.length && places), (row, piece) => {
    row.setPages({ state: piece ? "piece" : "free" });
    row.addClickListener(() => piece && tap(piece));
    const cell = BindManager.bindMagicEquipItemCell(row.ui.itemCell);
    cell.setWearData(piece);
    cell.setClickable(false);
    if (piece) mark(cell, piece);
  });
}
