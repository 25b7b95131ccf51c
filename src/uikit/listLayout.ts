/*
 * Computes where the items of a list lie and which of them a view shows, without touching any
 * display object. `layoutOf` chooses between lines and pages by the design. `arrange` has to run
 * first, and again after sizes change: it stores the total size and the data from which `place`,
 * `range` and `snapPosition` answer.
 */
import type { Point } from "#engine";
import { ALIGNMENT_FRACTION } from "./alignment";
import type { ListData } from "./packageFormat";

export interface Size {
  width: number;
  height: number;
}

export interface ListLayout {
  readonly width: number;
  readonly height: number;
  readonly perLine: number;
  /** "width" for lists that scroll vertically. */
  readonly across: "width" | "height";
  /**
   * Expects the sizes in item order; `viewWidth` and `viewHeight` are the visible area, which
   * decides wrapping and alignment.
   */
  arrange(items: readonly Size[], viewWidth: number, viewHeight: number): void;
  place(index: number): Point;
  /** The nearest scroll position at which a line of items begins. */
  snapPosition(at: number): number;
  /** Index of the first visible item, and the index after the last one. */
  range(x: number, y: number, viewWidth: number, viewHeight: number): [first: number, end: number];
}

/** In lines across the scrolling direction. Each line is as high (or wide) as its largest item. */
class Lines implements ListLayout {
  width = 0;
  height = 0;
  perLine = 1;
  readonly across: "width" | "height";
  /**
   * Indexed like the items, and already aligned.
   */
  private places: Point[] = [];
  /** Of the lines, in the scrolling direction. */
  private starts: number[] = [];
  private readonly gap: readonly [number, number];

  constructor(private readonly design: ListData) {
    this.across = design.layout === "row" || design.layout === "flowColumn" ? "height" : "width";
    this.gap = design.gap ?? [0, 0];
  }

  arrange(items: readonly Size[], viewWidth: number, viewHeight: number) {
    const down = this.across === "width";
    const [lineGap, itemGap] = down ? [this.gap[1], this.gap[0]] : this.gap;
    const room = down ? viewWidth : viewHeight;
    const along = (item: Size) => (down ? item.width : item.height);
    const thickness = (item: Size) => (down ? item.height : item.width);
    // Must precede the loop, as `lineFrom` cuts fixed lines by this count.
    this.perLine = this.countPerLine(items[0], room, itemGap, along);
    this.places = [];
    this.starts = [];
    let start = 0;
    let widest = 0;
    for (let first = 0; first < items.length; ) {
      const line = this.lineFrom(items, first, room, itemGap, along);
      const length = line.reduce((sum, item) => sum + along(item), 0) + itemGap * (line.length - 1);
      // A line longer than the room starts at 0 instead of a negative position. Two items of 200
      // centred in 630 start at 230 / 2 = 115.
      let at = Math.max(0, room - length) * this.alignment;
      let thickest = 0;
      for (const item of line) {
        this.places.push(down ? { x: at, y: start } : { x: start, y: at });
        at += along(item) + itemGap;
        thickest = Math.max(thickest, thickness(item));
      }
      this.starts.push(start);
      widest = Math.max(widest, length);
      start += thickest + lineGap;
      first += line.length;
    }
    // The loop also added a gap after the last line. Three lines of 100 with gap 20 give 360 - 20
    // = 340; without items the result is 0.
    const total = Math.max(0, start - lineGap);
    this.width = down ? widest : total;
    this.height = down ? total : widest;
    this.alignLines(down ? viewHeight : viewWidth, total, down);
  }

  place(index: number): Point {
    return this.places[index] ?? { x: 0, y: 0 };
  }

  range(x: number, y: number, viewWidth: number, viewHeight: number): [first: number, end: number] {
    const down = this.across === "width";
    const [from, to] = down ? [y, y + viewHeight] : [x, x + viewWidth];
    // A line ends one gap before the next one begins, or overlaps it if the gap is negative.
    const first = Math.max(0, this.linesBefore(from + 1 + this.gap[down ? 1 : 0]) - 1);
    const end = this.linesBefore(to);
    return [first * this.perLine, Math.min(end * this.perLine, this.places.length)];
  }

  /**
   * Picks the closer of the two neighbouring starts, and the later one on a tie: between 0 and
   * 110, 50 gives 0 and 55 gives 110. Past the last line it returns that line's start, and 0 for
   * an empty list.
   */
  snapPosition(at: number) {
    const next = this.linesBefore(at);
    const [before = 0, after = before] = [this.starts[next - 1], this.starts[next]];
    return at - before < after - at ? before : after;
  }

  /**
   * Binary search, so `starts` must ascend. A line that begins exactly at `point` isn't counted.
   */
  private linesBefore(point: number) {
    let [low, high] = [0, this.starts.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (this.starts[middle]! < point) low = middle + 1;
      else high = middle;
    }
    return low;
  }

  private countPerLine(sample: Size | undefined, room: number, gap: number, along: (item: Size) => number) {
    const { layout, perLine = 0 } = this.design;
    if (layout === "column" || layout === "row") return 1;
    if (perLine > 0) return perLine;
    // The last item needs no gap, so one is added to the room: (630 + 10 + 0.5) / 210 gives 3. The
    // half unit forgives rounding errors.
    return sample && along(sample) > 0
      ? Math.max(1, Math.floor((room + gap + 0.5) / (along(sample) + gap)))
      : 1;
  }

  private lineFrom(
    items: readonly Size[],
    first: number,
    room: number,
    gap: number,
    along: (item: Size) => number,
  ) {
    const { layout, perLine = 0 } = this.design;
    if (layout === "column" || layout === "row" || perLine > 0)
      return items.slice(first, first + this.perLine);
    // The first item is taken even if it is wider than the room; otherwise the line would be empty
    // and the loop in `arrange` would never advance.
    let length = along(items[first]!);
    let end = first + 1;
    while (end < items.length && length + gap + along(items[end]!) <= room + 0.5)
      length += gap + along(items[end++]!);
    return items.slice(first, end);
  }

  private get alignment() {
    const { align = "left", valign = "top" } = this.design;
    return ALIGNMENT_FRACTION[this.across === "width" ? align : valign];
  }

  /**
   * Moves all lines together if they don't fill the view. `starts` stays as it is: a shift happens
   * only when everything fits, and `range` then still finds all lines at scroll position 0.
   */
  private alignLines(room: number, total: number, down: boolean) {
    const { align = "left", valign = "top" } = this.design;
    const share = ALIGNMENT_FRACTION[down ? valign : align];
    const shift = Math.max(0, room - total) * share;
    if (!shift) return;
    for (const place of this.places) {
      if (down) place.y += shift;
      else place.x += shift;
    }
  }
}

/** On pages as large as the visible area, next to each other. */
class Pages implements ListLayout {
  width = 0;
  height = 0;
  perLine = 1;
  readonly across = "height";
  private perPage = 1;
  /**
   * The size of the first item plus the gap, used as the cell size for all items.
   */
  private item: Size = { width: 0, height: 0 };
  private view: Size = { width: 0, height: 0 };

  constructor(private readonly design: ListData) {}

  arrange(items: readonly Size[], viewWidth: number, viewHeight: number) {
    const [gapX, gapY] = this.design.gap ?? [0, 0];
    const { width = 0, height = 0 } = items[0] ?? {};
    this.item = { width: width + gapX, height: height + gapY };
    this.view = { width: viewWidth, height: viewHeight };
    const fitting = (room: number, size: number) =>
      size > 0 ? Math.max(1, Math.floor((room + 0.5) / size)) : 1;
    // 0 means the same as no value here: as many as fit.
    this.perLine = this.design.perLine || fitting(viewWidth + gapX, this.item.width);
    this.perPage = this.perLine * (this.design.lines || fitting(viewHeight + gapY, this.item.height));
    // A page begun counts in full: 5 items at 4 per page make two pages.
    this.width = Math.ceil(items.length / this.perPage) * viewWidth;
    this.height = viewHeight;
  }

  /**
   * With 2 x 2 cells of 200 x 100 on pages 500 wide, index 7 is the fourth item of page 1: x = 500
   * + 200, y = 100.
   */
  place(index: number) {
    const onPage = index % this.perPage;
    return {
      x: Math.floor(index / this.perPage) * this.view.width + (onPage % this.perLine) * this.item.width,
      y: Math.floor(onPage / this.perLine) * this.item.height,
    };
  }

  snapPosition(at: number) {
    return Math.round(at / (this.item.width || 1)) * this.item.width;
  }

  /**
   * Works in whole pages, limited to the existing ones. At x = 600 with pages of 500 and 4 items
   * each, pages 1 and 2 are touched, which gives 4 to 12.
   */
  range(x: number, _y: number, viewWidth: number): [first: number, end: number] {
    const pages = viewWidth > 0 ? this.width / viewWidth : 0;
    const page = (at: number) => Math.max(0, Math.min(at, pages)) * this.perPage;
    return [page(Math.floor(x / viewWidth)), page(Math.ceil((x + viewWidth) / viewWidth))];
  }
}

export const layoutOf = (design: ListData): ListLayout =>
  design.layout === "pagination" ? new Pages(design) : new Lines(design);
