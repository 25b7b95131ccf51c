/*
 * Fills a list with options, marks the one at `chosen` and reports taps by place. It keeps no
 * state, so moving the mark takes another call with a new `chosen`.
 */
import { BindManager, fitRow, type ItemCell, type ShownLine } from "#game";
import type { ListOf, Part } from "#uikit";

export type Option = Part<"UIPublic_Window/Option">;

/** Shows things to choose from, one of them marked. */
export function showOptions<Line extends ShownLine>(
  list: ListOf<"UIPublic_Window/Option">,
  lines: readonly Line[],
  chosen: number,
  onTap: (place: number, cell: ItemCell) => void,
  show = (option: Option, line: Line) => BindManager.bindItemCell(option.ui.itemCell).setLine(line),
) {
  // The rows must exist before `fitRow` runs.
  list.isAsyncInit = false;
  list.fill(lines, (option, line, place) => {
    const cell = BindManager.bindItemCell(option.ui.itemCell);
    cell.setClickable(false);
    show(option, line);
    option.turn({ showCtrl: place === chosen ? "chosen" : "open" });
    option.addClickListener(() => onTap(place, cell));
  });
  fitRow(list);
}
