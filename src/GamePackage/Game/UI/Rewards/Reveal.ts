import { later } from "#engine";
import type { UIList, UIObject } from "#uikit";

/**
 * `step`: maximum seconds between two cells. `all`: maximum seconds until the last cell appears, unless the caller
 * gives some cells a later `turn`.
 */
const TIME = { step: 0.1, all: 1 };

/** Shows the cells of a list one after the other. Cells that are scrolled into view later appear at once. */
export class Reveal {
  /** Cancels the appearance of a cell that is still hidden, by index. */
  private readonly pending = new Map<number, () => void>();
  private step?: number;

  constructor(private readonly list: UIList) {
    list.isAsyncInit = false;
  }

  /** The list's item renderer must pass each cell to the method `cell`. */
  start(count: number, fill: () => void) {
    this.stop();
    this.step = Math.min(TIME.step, TIME.all / count);
    fill();
    this.step = undefined;
  }

  /** Hides the cell until its turn in the order of appearance. */
  cell(cell: UIObject, index: number, onRevealed: () => void, turn = index) {
    cell.visible = this.step === undefined;
    if (this.step === undefined) return;
    const reveal = () => {
      this.pending.delete(index);
      if (this.list.getItem(index) !== cell) return;
      cell.visible = true;
      onRevealed();
    };
    this.pending.get(index)?.();
    this.pending.set(index, later(turn * this.step, reveal));
  }

  stop() {
    for (const cancel of this.pending.values()) cancel();
    this.pending.clear();
  }
}
