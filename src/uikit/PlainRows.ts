/*
 * Gives each item of a list its own child, so that an item's index is also its child index.
 * `setCount` first puts surplus children into the pool, then fills the rest step by step, either
 * within the call or through `fillByFrames`. `measure` passes the sizes to the list's arrangement,
 * moves the children to the places it returns and tells the scroll pane how large the content is.
 */
import type { ListRows } from "./ListRows";
import type { Size } from "./listLayout";
import type { UIList } from "./UIList";
import type { UIObject } from "./UIObject";

/** Each item has an object. All are built at once or, if the list was empty and `isAsyncInit` is set, one per frame. */
export class PlainRows implements ListRows {
  readonly isVirtual = false;
  private finalCount = 0;

  constructor(private readonly list: UIList) {}

  get sample() {
    return this.list.itemSize();
  }

  /**
   * While items are still being added, the children are too few, so the intended number is
   * reported instead.
   */
  get count() {
    return this.list.isFilling ? this.finalCount : this.list.numChildren;
  }

  setCount(count: number) {
    const { list } = this;
    list.endFilling();
    const slowly = list.isAsyncInit && list.numChildren === 0 && count > 0;
    // Removing from the end leaves the indices of the remaining items unchanged.
    while (list.numChildren > count) list.removeChildToPoolAt(list.numChildren - 1);
    list.forgetSelectionFrom(count);
    let next = 0;
    const step = () => {
      const item = this.itemFor(next);
      if (item) list.render(next, item);
      // Advances even if no object could be made, so that the filling comes to an end.
      next++;
    };
    if (!slowly) {
      // Validity is checked before each item, so the loop stops if the list is disposed of while
      // it is being filled.
      while (next < count && list.isValid) step();
      list.updateBounds();
      return list.filled();
    }
    list.isAsyncInitComplete = false;
    this.finalCount = count;
    // The result tells whether items are left. With a count of 3, the third call builds item 2 and
    // returns false.
    list.fillByFrames(() => {
      if (next < count) step();
      list.updateBounds();
      list.fitAgain();
      return next < count;
    });
  }

  /** `itemProvider` may now choose another design for the item. */
  private itemFor(index: number) {
    const { list } = this;
    const item = list.getChildAt(index);
    if (!item) return list.addItemFromPool(list.itemProvider?.(index));
    if (!list.itemProvider || item.resourceURL === list.addressOf(index)) return item;
    list.returnToPool(item);
    // The new object is added first and then moved to the index of the one it replaces.
    const other = list.addItemFromPool(list.addressOf(index));
    if (other) list.setChildIndex(other, index);
    return other;
  }

  objectOf(index: number): UIObject | null {
    return this.list.getChildAt(index);
  }

  indexOf(object: UIObject) {
    return this.list.getChildIndex(object);
  }

  lengthToFit(count: number, least: number) {
    const { list } = this;
    // Starts at the last existing child within `count` and skips hidden ones if they take no
    // space. An item at 120 with a length of 40 gives 160, or `least` if that is larger. Without
    // an item, `least` is the result.
    let last = Math.min(count, list.numChildren) - 1;
    while (last >= 0 && list.foldInvisible && !list.getChildAt(last)!.visible) last--;
    const item = list.getChildAt<UIObject>(last);
    return Math.max(least, item ? (list.scrollsDown ? item.y + item.height : item.x + item.width) : 0);
  }

  scrollTo(index: number, animated: boolean, setFirst: boolean) {
    const item = this.list.getChildAt(index);
    if (item) this.list.scrollPane?.scrollToView(item, animated, setFirst);
  }

  scrolled() {}

  resized() {
    this.list.updateBounds();
  }

  measure() {
    const { list } = this;
    const shown = list.children.filter((child) => !list.foldInvisible || child.visible);
    list.arrangement.arrange([...shown, ...this.pendingSizes()], list.viewWidth, list.viewHeight);
    for (const [index, child] of shown.entries()) {
      // `index` counts the shown children only, in the order in which they were passed to
      // `arrange`.
      const { x, y } = list.arrangement.place(index);
      child.setPosition(x, y);
    }
    list.scrollPane?.setContentSize(list.arrangement.width, list.arrangement.height);
  }

  /** Reserves space, so that existing items don't move while others are added. */
  private pendingSizes(): Size[] {
    const { list } = this;
    const { align = "left", valign = "top" } = list.design;
    const last = list.children.at(-1);
    if (!list.isFilling || !last || (align === "left" && valign === "top")) return [];
    // The last child stands in for each missing item: with 4 of 10 built, its size is repeated 6
    // times.
    return Array.from({ length: this.finalCount - list.numChildren }, () => last);
  }
}
