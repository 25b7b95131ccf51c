/*
 * Shows a long list with objects for just the items in view, while `items` keeps a size for every
 * entry. Setting the count, resizing and scrolling all lead to refresh(), which runs showRange()
 * until the sizes settle. That method frees the objects that left the view, gives them to items
 * that entered it, renders those and corrects the stored sizes. `refreshing` keeps the scroll
 * events this causes from starting a second refresh inside the first, and `isOutdated` tells the
 * running one to repeat instead.
 */
import type { ListRows } from "./ListRows";
import type { Size } from "./listLayout";
import type { UIList } from "./UIList";
import type { UIObject } from "./UIObject";

interface Item extends Size {
  object?: UIObject;
}

/** In case rendering an item changes its size each time. */
const MAX_PASSES = 21;

/** Only the visible items have an object, which others take over while the list scrolls. */
export class VirtualRows implements ListRows {
  readonly isVirtual = true;
  private items: Item[] = [];
  private refreshing = false;
  /** The count was set, maybe by a listener of the scrolling during a refresh. All visible items are rendered again. */
  private isOutdated = false;
  /** Index of the first item that has an object, and the index after the last one. */
  private inView: [first: number, end: number] = [0, 0];

  constructor(private readonly list: UIList) {
    list.removeChildren(true);
    this.measure();
  }

  get sample() {
    return this.items[0] ?? this.list.itemSize();
  }

  get count() {
    return this.items.length;
  }

  setCount(count: number) {
    const { list } = this;
    // Objects from an unfinished filling go back to the pool, so the new count starts from an
    // empty view.
    if (list.endFilling()) this.clearView();
    for (const gone of this.items.splice(count)) if (gone.object) list.returnToPool(gone.object);
    const size = list.itemSize();
    // Each item gets its own copy, because showRange() later overwrites the size of single items.
    while (this.items.length < count) this.items.push({ ...size });
    list.forgetSelectionFrom(count);
    this.measure();
    // Must precede refresh(). If a refresh is already running, that call returns at once, and the
    // running showRange() finds the flag and repeats.
    this.isOutdated = true;
    this.refresh();
  }

  private clearView() {
    for (const item of this.items) {
      if (item.object) this.list.returnToPool(item.object);
      item.object = undefined;
    }
  }

  objectOf(index: number) {
    return this.items[index]?.object ?? null;
  }

  indexOf(object: UIObject) {
    // Items outside this range have no object. The range may reach past a list that has just been
    // shortened, hence the check for a missing item.
    for (let index = this.inView[0]; index < this.inView[1]; index++)
      if (this.items[index]?.object === object) return index;
    return -1;
  }

  lengthToFit(count: number) {
    return this.list.lengthOf(Math.min(count, this.items.length));
  }

  scrolled() {
    this.refresh();
  }

  resized() {
    this.measure();
    this.refresh();
  }

  measure() {
    const { arrangement, viewWidth, viewHeight, scrollPane } = this.list;
    arrangement.arrange(this.items, viewWidth, viewHeight);
    scrollPane?.setContentSize(arrangement.width, arrangement.height);
  }

  /**
   * Items get their real size only when they become visible, which can move this one. Listeners of the scrolling may
   * shorten the list.
   */
  scrollTo(index: number, animated: boolean, setFirst: boolean) {
    // Scrolling can render items and so change their sizes, which moves the destination. It is
    // scrolled to again until its area stays the same, and the index is checked in each pass.
    for (let pass = 0, before = ""; pass < MAX_PASSES && index < this.items.length; pass++) {
      const { width, height } = this.items[index]!;
      const area = { ...this.list.arrangement.place(index), width, height };
      if (JSON.stringify(area) === before) return;
      before = JSON.stringify(area);
      this.list.scrollPane?.scrollToView(area, animated, setFirst);
    }
  }

  private refresh() {
    const { list, isOutdated } = this;
    if (this.refreshing || list.isFilling) return;
    // An empty list has nothing to show when it scrolls, but a count newly set to 0 must still go
    // through, to end the filling.
    if (!isOutdated && this.items.length === 0) return;
    const isFirst = isOutdated && list.numChildren === 0 && this.items.length > 0;
    if (isFirst && list.isAsyncInit && list.scrollsDown) return this.fillView();
    this.showView();
    if (!list.scrollsDown) list.asyncInitComplete?.();
    list.filled();
  }

  /**
   * Spreads the first filling over several calls. With 4 cells per call and 10 items in view, the
   * calls show 4, 8 and then all 10 items; the last one also runs showView(), which settles the
   * sizes.
   */
  private fillView() {
    const { list } = this;
    list.isAsyncInitComplete = false;
    list.scrollPane?.scrollBlockers.add(list);
    let built = 0;
    list.fillByFrames(() => {
      built += list.asyncCellCount;
      // Rendering and resizing may lead back to refresh(), which has to return while this is set.
      this.refreshing = true;
      this.showRange(built);
      this.refreshing = false;
      const [first, end] = this.rangeInView();
      if (first + built < end) return true;
      this.showView();
      return false;
    });
  }

  /** Repeats, because items with an unexpected size may change which items are visible. */
  private showView() {
    this.refreshing = true;
    let passes = 0;
    while (this.showRange()) {
      if (++passes < MAX_PASSES) continue;
      console.log("UiKit: the list's item sizes keep changing, filling stopped.");
      break;
    }
    this.refreshing = false;
  }

  /** Returns whether it must be repeated: some items got another size than expected, or the count was set. */
  private showRange(maxCount = Number.POSITIVE_INFINITY) {
    const { list, isOutdated } = this;
    // Cleared before any item is rendered, so that finding it set further down means that the
    // count was set meanwhile.
    this.isOutdated = false;
    const [first, end] = this.rangeInView();
    const last = Math.min(end, first + maxCount);
    const free: UIObject[] = [];
    // If the view moves from items 0 to 4 to items 2 to 6, the objects of 0 and 1 become free and
    // can serve 5 and 6.
    for (let index = this.inView[0]; index < Math.min(this.inView[1], this.items.length); index++) {
      const item = this.items[index]!;
      if (!item.object || (index >= first && index < last)) continue;
      free.push(item.object);
      item.object = undefined;
    }
    this.inView = [first, last];
    const isAtEnd = !isOutdated && !!list.scrollPane?.isAtEnd;
    // The first item in view that was already shown. Its place on the screen is what must not jump
    // when sizes change.
    let anchor = first;
    while (anchor < last && !this.items[anchor]!.object) anchor++;
    let resized = false;
    for (let index = first; index < last; index++) {
      const item = this.items[index]!;
      const url = list.addressOf(index);
      // The entry may now use another design, for which this object can't be reused.
      if (item.object && item.object.resourceURL !== url) {
        free.push(item.object);
        item.object = undefined;
      }
      const isNew = !item.object;
      item.object ??= this.takeObject(url, free);
      if (!item.object) continue;
      // Items that merely stay in view while scrolling keep their content and are not rendered
      // again.
      if (isNew || isOutdated) list.render(index, item.object);
      const { width, height } = item.object;
      // Rounded up on both sides of the comparison: a height of 40.2 is stored as 41, and
      // comparing it unrounded would report a change in every pass.
      if (Math.ceil(width) !== item.width || Math.ceil(height) !== item.height) {
        item.width = Math.ceil(width);
        item.height = Math.ceil(height);
        resized = true;
      }
    }
    for (const object of free) list.returnToPool(object);
    if (resized) this.arrangeAround(anchor < last ? anchor : first, isAtEnd);
    // The items may have become fewer than `last`, so the loop below must not run with the old
    // range.
    if (this.isOutdated) return true;
    for (let index = first; index < last; index++) {
      const { object } = this.items[index]!;
      if (!object) continue;
      const { x, y } = list.arrangement.place(index);
      object.setPosition(x, y);
      // The children follow the order of the entries, although reused objects arrive in any order.
      if (list.getChildAt(index - first) !== object) list.setChildIndex(object, index - first);
    }
    return resized;
  }

  private rangeInView() {
    const { arrangement, scrollPane, viewWidth, viewHeight } = this.list;
    const { posX = 0, posY = 0 } = scrollPane ?? {};
    const [first, end] = arrangement.range(posX, posY, viewWidth, viewHeight);
    return [first, Math.min(end, this.items.length)] as const;
  }

  /**
   * Prefers an object that was just freed, and removes it from `free` so that it is neither handed
   * out twice nor returned to the pool.
   */
  private takeObject(url: string, free: UIObject[]) {
    const index = free.findIndex((object) => object.resourceURL === url);
    if (index >= 0) return free.splice(index, 1)[0];
    return this.list.addItemFromPool(url) ?? undefined;
  }

  /** Keeps the item `anchor`, or the end of the list, at the same place on the screen. */
  private arrangeAround(anchor: number, keepsEnd: boolean) {
    const { arrangement, viewWidth, viewHeight, scrollPane } = this.list;
    // Place and size must be read before arrange() replaces them. If an item above the anchor
    // turns out 10 higher, the anchor moves from y 120 to 130, and the scroll pane is told a
    // growth of 10.
    const before = arrangement.place(anchor);
    const { width: oldWidth, height: oldHeight } = arrangement;
    arrangement.arrange(this.items, viewWidth, viewHeight);
    const { width, height } = arrangement;
    const now = arrangement.place(anchor);
    const growth = keepsEnd
      ? { x: width - oldWidth, y: height - oldHeight }
      : { x: now.x - before.x, y: now.y - before.y };
    scrollPane?.setContentSize(width, height, growth);
  }
}
