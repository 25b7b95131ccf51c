import { later } from "#engine";
import type { UIList, UIObject } from "#uikit";

/** Seconds: from one cell to the next at most, and for all the lines of a reward together at most. */
const TIME = { step: 0.1, all: 1 };

/** Lets the cells of a list appear one after the other. Those that are scrolled into view later show at once. */
export class Reveal {
  /** What would show each cell that is still hidden, by its index. */
  private readonly pending = new Map<number, () => void>();
  /** Seconds between two cells, while the list is being filled for the first time. */
  private step?: number;

  constructor(private readonly list: UIList) {
    list.isAsyncInit = false;
  }

  /** `fill` gives the list its lines; their renderer calls `cell`. */
  start(lines: number, fill: () => void) {
    this.stop();
    this.step = Math.min(TIME.step, TIME.all / lines);
    fill();
    this.step = undefined;
  }

  /** Hides the cell until its turn has come, and then calls back. Their order is that of the list unless `turn` says otherwise. */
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
