/*
 * Draws a list of options with one marked, and leaves the choice itself to the caller. A tap
 * reports the place and the cell; the caller stores the place and calls again to move the mark.
 */
import { BindManager, type ItemCell, type ShownEntry, shrinkListToFit } from "#game";
import type { ListOf, Part } from "#uikit";

export type Option = Part<"UIPublic_Window/Option">;

export function showOptions<Entry extends ShownEntry>(
  list: ListOf<"UIPublic_Window/Option">,
  entries: readonly Entry[],
  chosen: number,
  onTap: (place: number, cell: ItemCell) => void,
  show = (option: Option, entry: Entry) => BindManager.bindItemCell(option.ui.itemCell).setEntry(entry),
) {
  list.isAsyncInit = false;
  list.fill(entries, (option, entry, place) => {
    const cell = BindManager.bindItemCell(option.ui.itemCell);
    // The option takes the tap, not the cell inside it.
    cell.setClickable(false);
    show(option, entry);
    option.setPages({ showCtrl: place === chosen ? "chosen" : "open" });
    option.addSingleTapListener(() => onTap(place, cell));
  });
  shrinkListToFit(list);
}
