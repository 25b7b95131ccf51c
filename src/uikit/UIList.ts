import { Clock, runSafely } from "#engine";
import { KitEvent } from "./events";
import { buildFor, createItem } from "./factory";
import { ItemSelection } from "./ItemSelection";
import { type ListLayout, layoutOf, type Size } from "./listLayout";
import type { ChildData, ListData } from "./packageFormat";
import { UIPackage } from "./packages";
import { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";

export type ItemRenderer = (index: number, item: any) => void;
export type ItemProvider = (index: number) => string | undefined;

/** An item in a virtual list: its size, and the object that shows it, if there is one at the moment. */
interface Item extends Size {
  object?: UIObject;
}

type PendingScroll = [index: number, animated: boolean, setFirst: boolean];
type PendingFit = [count: number | undefined, least: number];

/** Maximum number of times that the list is laid out again, in case rendering an item changes its size each time. */
const MAX_PASSES = 21;

/**
 * A list of similar items in rows or columns. A plain list has an object for each item. A virtual list has objects only
 * for the visible items, and reuses them while it scrolls.
 */
export class UIList extends ItemSelection {
  /** Lists whose area and number of items are both below these limits are filled at once, not over several frames. */
  static limitViewSizeByAsyncInit = 4000;
  static limitNumItemsByAsyncInit = 10;

  itemRenderer?: ItemRenderer;
  /** Called before each item of the list is rendered. */
  beforeRender?: ItemRenderer;
  itemProvider?: ItemProvider;
  defaultItem = "";
  virtual = false;
  foldInvisible = false;
  /** Number of items that a virtual list builds per frame while it is being filled. Other lists build one. */
  asyncCellCount = 3;
  asyncInitComplete?: () => void;
  /**
   * Whether the list is filled. False before it is filled for the first time, and while its items are built over
   * several frames.
   */
  isAsyncInitComplete = false;
  /**
   * Whether the list's first items are built in the next frame, so that they don't delay the frame in which the screen
   * is built.
   */
  isNextFrameByNumItems = false;

  private design: ListData = { layout: "column" };
  private items: Item[] = [];
  private arrangement: ListLayout = layoutOf(this.design);
  private readonly pool = new Map<string, UIObject[]>();
  private _dataTemplate: readonly unknown[] = [];
  private asyncInit = true;
  private asyncInitWasSet = false;
  private stopFilling?: () => void;
  private fillingTo = 0;
  private onItemClick?: (index: number, item: UIObject) => void;
  private firstCountTaken = false;
  private waitingCount?: number;
  /** Scrolling, selecting and resizing that was requested before the list's items existed, and has to wait for them. */
  private deferred: { scroll?: PendingScroll; selectedIndex?: number; fit?: PendingFit } = {};
  private refreshing = false;
  /**
   * Index of the first list item that has a UI object, and the index after the last one. Items outside the visible part
   * have none.
   */
  private inView: [first: number, end: number] = [0, 0];

  // Methods that fill the list with items

  get isAsyncInit() {
    return this.asyncInit;
  }
  set isAsyncInit(value: boolean) {
    this.asyncInit = value;
    this.asyncInitWasSet = true;
  }

  setItemRenderer(renderer: ItemRenderer) {
    this.itemRenderer = (index, item) => {
      item.name = String(index);
      renderer(index, item);
    };
  }

  setItemProvider(provider: ItemProvider) {
    this.itemProvider = provider;
  }

  /**
   * Fills the list with one row for each entry. A list that can't scroll gets all rows at once instead of one per
   * frame, unless `isAsyncInit` was set.
   */
  fill<Entry>(entries: readonly Entry[] = [], render: (row: UIObject, entry: Entry, index: number) => void) {
    if (!this.isValid) return;
    if (!this.scrollPane && !this.asyncInitWasSet) this.asyncInit = false;
    // A virtual list renders rows later, when the caller may have changed the array, so use a copy.
    const shown = [...entries];
    this.setItemRenderer((index, row) => {
      if (index < shown.length) render(row, shown[index]!, index);
    });
    this.setData(shown);
  }

  /** Returns the list's existing rows; for a virtual list only the visible ones. */
  getRows(): readonly UIObject[] {
    return this.children;
  }

  /** Shows one item for each value of an array or object. */
  setData(data: readonly unknown[] | Record<string, unknown> = []) {
    this._dataTemplate = Array.isArray(data) ? data : Object.values(data);
    this.setNumItems(this._dataTemplate.length);
  }

  /** @published */
  get dataTemplate() {
    return this._dataTemplate;
  }

  setNumItems(count: number) {
    if (!this.asyncInitWasSet) {
      const small = this.width * this.height < UIList.limitViewSizeByAsyncInit;
      if (small && count < UIList.limitNumItemsByAsyncInit) this.asyncInit = false;
    }
    if (!this.isNextFrameByNumItems || this.firstCountTaken) {
      this.numItems = count;
      return;
    }
    const pending = this.waitingCount !== undefined;
    this.waitingCount = count;
    if (pending) return;
    const stop = Clock.onFrame(() => {
      stop();
      this.firstCountTaken = true;
      const next = this.waitingCount;
      this.waitingCount = undefined;
      if (this.isValid && next !== undefined) this.numItems = next;
    });
  }

  getNumItems() {
    return this.waitingCount ?? this.numItems;
  }

  /** Number of items that was set for the list, even if some of them aren't built yet. */
  override get numItems() {
    if (this.virtual) return this.items.length;
    return this.stopFilling ? this.fillingTo : this.numChildren;
  }
  /** Sets the number of the list's items, and renders all visible ones again, even if the number is the same. */
  override set numItems(count: number) {
    if (this.virtual) this.setVirtualCount(count);
    else this.refreshNumItemsByList(count);
  }

  private setVirtualCount(count: number) {
    if (this.endFilling()) this.clearView();
    for (const gone of this.items.splice(count)) if (gone.object) this.returnToPool(gone.object);
    const size = this.itemSize();
    while (this.items.length < count) this.items.push({ ...size });
    this.forgetSelectionFrom(count);
    this.arrangeItems();
    this.refreshVirtualList(true);
  }

  /**
   * For lists that aren't virtual: adds or removes rows until the list has `count` rows. With `asyncInit`, an empty
   * list gets one row per frame.
   */
  refreshNumItemsByList(count: number) {
    this.endFilling();
    const slowly = this.asyncInit && this.numChildren === 0 && count > 0;
    while (this.numChildren > count) this.removeChildToPoolAt(this.numChildren - 1);
    this.forgetSelectionFrom(count);
    let next = 0;
    const step = () => {
      const item = this.itemFor(next);
      if (item) this.render(next, item);
      next++;
    };
    if (!slowly) {
      while (next < count && this.isValid) step();
      this.updateBounds();
      return this.filled();
    }
    this.isAsyncInitComplete = false;
    this.fillingTo = count;
    this.fillByFrames(() => {
      if (next < count) step();
      this.updateBounds();
      const { fit } = this.deferred;
      if (fit) this.resizeToFit(...fit);
      return next < count;
    });
  }

  /**
   * Returns the object that shows the list item with this index. If `itemProvider` now chooses another design for the
   * item, the object is replaced.
   */
  private itemFor(index: number) {
    const item = this.getChildAt(index);
    if (!item) return this.addItemFromPool(this.itemProvider?.(index));
    if (!this.itemProvider || item.resourceURL === this.addressOf(index)) return item;
    this.returnToPool(item);
    const other = this.addItemFromPool(this.addressOf(index));
    if (other) this.setChildIndex(other, index);
    return other;
  }

  private render(index: number, item: UIObject) {
    if (this.design.stretch) this.stretchItem(item);
    this.showSelected(item, this.isSelected(index));
    if (this.onItemClick) this.bindClick(index, item);
    runSafely(`row ${index} of the list "${this.name}" can't be drawn`, () => {
      this.beforeRender?.(index, item);
      this.itemRenderer?.(index, item);
    });
  }

  private stretchItem(item: UIObject) {
    const { across } = this.arrangement;
    const perLine = Math.max(1, this.design.perLine ?? 1);
    const gap = this.design.gap ?? [0, 0];
    if (across === "width") item.width = (this.viewWidth - gap[0] * (perLine - 1)) / perLine;
    else item.height = (this.viewHeight - gap[1] * (perLine - 1)) / perLine;
  }

  // Virtual lists, which have objects only for visible items

  setVirtual() {
    if (this.virtual) return;
    this.virtual = true;
    this.removeChildren(true);
    this.arrangeItems();
  }

  private itemSize(): Size {
    const item = UIPackage.getItemByURL(this.defaultItem);
    const size = { width: item?.width ?? 0, height: item?.height ?? 0 };
    if (this.design.stretch && this.arrangement.across === "width" && !this.design.perLine)
      size.width = this.viewWidth;
    return size;
  }

  private arrangeItems() {
    this.arrangement.arrange(this.items, this.viewWidth, this.viewHeight);
    const { width, height } = this.arrangement;
    this.scrollPane?.setContentSize(width, height);
  }

  /**
   * Arranges the list's items after some have got another size than expected. Keeps the item `anchor`, or the end of
   * the list, at the same place on the screen.
   */
  private arrangeAround(anchor: number, keepsEnd: boolean) {
    const before = this.arrangement.place(anchor);
    const { width: oldWidth, height: oldHeight } = this.arrangement;
    this.arrangement.arrange(this.items, this.viewWidth, this.viewHeight);
    const { width, height } = this.arrangement;
    const now = this.arrangement.place(anchor);
    const growth = keepsEnd
      ? { x: width - oldWidth, y: height - oldHeight }
      : { x: now.x - before.x, y: now.y - before.y };
    this.scrollPane?.setContentSize(width, height, growth);
  }

  /** Updates the visible items of a virtual list: all of them if `force` is set, otherwise only new ones. */
  refreshVirtualList(force = false) {
    if (!this.virtual || this.refreshing || this.stopFilling) return;
    if (!force && this.items.length === 0) return;
    const scrollsDown = this.arrangement.across === "width";
    const isFirst = force && this.numChildren === 0 && this.items.length > 0;
    if (isFirst && this.asyncInit && scrollsDown) return this.fillView();
    this.showView(force);
    if (!scrollsDown) this.asyncInitComplete?.();
    this.filled();
  }

  /**
   * Shows the visible items of a virtual list. Items with an unexpected size may change which items are visible, so it
   * repeats until nothing changes.
   */
  private showView(force = false) {
    this.refreshing = true;
    let passes = 0;
    while (this.showRange(force && passes === 0)) {
      if (++passes < MAX_PASSES) continue;
      console.log("UiKit: the list's item sizes keep changing, filling stopped.");
      break;
    }
    this.refreshing = false;
  }

  private clearView() {
    for (const item of this.items) {
      if (item.object) this.returnToPool(item.object);
      item.object = undefined;
    }
  }

  /** Assigns objects to the visible items of a virtual list. Returns whether some got another size than expected. */
  private showRange(force: boolean, maxCount = Number.POSITIVE_INFINITY) {
    const [first, end] = this.rangeInView();
    const last = Math.min(end, first + maxCount);
    const free: UIObject[] = [];
    for (let index = this.inView[0]; index < Math.min(this.inView[1], this.items.length); index++) {
      const item = this.items[index]!;
      if (!item.object || (index >= first && index < last)) continue;
      free.push(item.object);
      item.object = undefined;
    }
    this.inView = [first, last];
    const isAtEnd = !force && !!this.scrollPane?.isAtEnd;
    let anchor = first;
    while (anchor < last && !this.items[anchor]!.object) anchor++;
    let resized = false;
    for (let index = first; index < last; index++) {
      const item = this.items[index]!;
      const url = this.addressOf(index);
      if (item.object && item.object.resourceURL !== url) {
        free.push(item.object);
        item.object = undefined;
      }
      const isNew = !item.object;
      item.object ??= this.takeObject(url, free);
      if (!item.object) continue;
      if (isNew || force) this.render(index, item.object);
      const { width, height } = item.object;
      if (Math.ceil(width) !== item.width || Math.ceil(height) !== item.height) {
        item.width = Math.ceil(width);
        item.height = Math.ceil(height);
        resized = true;
      }
    }
    for (const object of free) this.returnToPool(object);
    if (resized) this.arrangeAround(anchor < last ? anchor : first, isAtEnd);
    for (let index = first; index < last; index++) {
      const { object } = this.items[index]!;
      if (!object) continue;
      const { x, y } = this.arrangement.place(index);
      object.setPosition(x, y);
      if (this.getChildAt(index - first) !== object) this.setChildIndex(object, index - first);
    }
    return resized;
  }

  private rangeInView() {
    const { posX = 0, posY = 0 } = this.scrollPane ?? {};
    const [first, end] = this.arrangement.range(posX, posY, this.viewWidth, this.viewHeight);
    return [first, Math.min(end, this.items.length)] as const;
  }

  private addressOf(index: number) {
    const address = this.itemProvider?.(index) || this.defaultItem;
    return UIPackage.getItemByURL(address)?.url ?? address;
  }

  private takeObject(url: string, free: UIObject[]) {
    const index = free.findIndex((object) => object.resourceURL === url);
    if (index >= 0) return free.splice(index, 1)[0];
    return this.addItemFromPool(url) ?? undefined;
  }

  private returnToPool(object: UIObject) {
    this.removeChild(object);
    const url = object.resourceURL;
    const pooled = this.pool.get(url) ?? [];
    this.pool.set(url, [...pooled, object]);
  }

  /** Builds the first visible items over several frames. Meanwhile touches don't scroll the list. */
  private fillView() {
    this.isAsyncInitComplete = false;
    this.scrollPane?.scrollBlockers.add(this);
    let built = 0;
    this.fillByFrames(() => {
      built += this.asyncCellCount;
      this.refreshing = true;
      this.showRange(false, built);
      this.refreshing = false;
      const [first, end] = this.rangeInView();
      if (first + built < end) return true;
      this.showView();
      return false;
    });
  }

  /** Fills the list over several frames: calls `step` once per frame until it returns false. */
  private fillByFrames(step: () => boolean) {
    const stop = Clock.onFrame(() => {
      // If the list was filled again in the same frame, a new loop has started, so this one ends.
      if (!this.isValid || this.stopFilling !== stop) return stop();
      if (step()) return;
      this.endFilling();
      this.asyncInitComplete?.();
      this.filled();
    });
    this.stopFilling = stop;
  }

  /** Stops filling the list over several frames. Returns whether that was in progress. */
  private endFilling() {
    const { stopFilling } = this;
    stopFilling?.();
    this.stopFilling = undefined;
    this.scrollPane?.scrollBlockers.delete(this);
    return !!stopFilling;
  }

  /** Called when the list is filled: scrolls, selects and resizes, if that was requested before the items existed. */
  private filled() {
    this.isAsyncInitComplete = true;
    const { scroll, selectedIndex, fit } = this.deferred;
    this.deferred = {};
    if (scroll) this.scrollToView(...scroll);
    if (selectedIndex !== undefined) this.selectedIndex = selectedIndex;
    if (fit) this.resizeToFit(...fit);
  }

  // Methods for the objects that show the list's items

  addItemFromPool(url: string = this.defaultItem): UIObject | null {
    const item = UIPackage.getItemByURL(url || this.defaultItem);
    if (!item) return null;
    const object = this.pool.get(item.url)?.pop() ?? buildFor(this.belong, () => createItem(item));
    return this.addChild(object);
  }

  removeChildToPoolAt(index: number) {
    const child = this.getChildAt(index);
    if (child) this.returnToPool(child);
  }

  removeChildrenToPool() {
    while (this.numChildren > 0) this.removeChildToPoolAt(this.numChildren - 1);
  }

  /** Returns the object that shows an item of the list; null if the item of a virtual list isn't visible. */
  override getItem(index: number): UIObject | null {
    return this.virtual ? (this.items[index]?.object ?? null) : this.getChildAt(index);
  }

  override childIndexToItemIndex(child: UIObject) {
    if (!this.virtual) return this.getChildIndex(child);
    for (let index = this.inView[0]; index < this.inView[1]; index++)
      if (this.items[index]?.object === child) return index;
    return -1;
  }

  // Methods that select items of the list

  override get selectedIndex() {
    return super.selectedIndex;
  }
  override set selectedIndex(index: number) {
    this.deferred.selectedIndex = undefined;
    super.selectedIndex = index;
  }

  /** Selects an item of the list. Can also be called before the item exists. */
  override setSelectedIndex(index: number) {
    super.setSelectedIndex(index);
    if (!this.isAsyncInitComplete) this.deferred.selectedIndex = index;
  }

  override childClicked(item: UIObject) {
    this.deferred.selectedIndex = undefined;
    super.childClicked(item);
  }

  // Methods that resize the list, and scroll to items

  /** Returns the total height (or width, in horizontal lists) of `count` list items, before they are built. */
  lengthOf(count: number) {
    const down = this.arrangement.across === "width";
    const gap = (this.design.gap ?? [0, 0])[down ? 1 : 0];
    const lines = Math.ceil(count / Math.max(this.arrangement.perLine, this.design.perLine ?? 1));
    const item = this.items[0] ?? this.itemSize();
    return lines * (down ? item.height : item.width) + Math.max(0, lines - 1) * gap;
  }

  /**
   * Resizes the list to the height (or width) of its items, or of the first `maxCount` of them. Lists that aren't
   * virtual become at least `minLength` high (or wide).
   */
  resizeToFit(maxCount?: number, minLength = 0) {
    if (!this.isAsyncInitComplete) this.deferred.fit = [maxCount, minLength];
    this.ensureBoundsCorrect();
    const built = this.virtual ? this.items.length : this.numChildren;
    const count = Math.min(maxCount ?? built, built);
    const down = this.arrangement.across === "width";
    let size: number;
    if (this.virtual) size = this.lengthOf(count);
    else {
      let last = count - 1;
      while (last >= 0 && this.foldInvisible && !this.getChildAt(last)!.visible) last--;
      const item = this.getChildAt<UIObject>(last);
      size = Math.max(minLength, item ? (down ? item.y + item.height : item.x + item.width) : 0);
    }
    if (down) this.viewHeight = size;
    else this.viewWidth = size;
  }

  /**
   * Scrolls to an item of the list. If the index is equal to the number of items, it means the last one; a negative
   * index does nothing.
   */
  override scrollToView(index: number, animated = false, setFirst = false) {
    if (!this.isAsyncInitComplete) this.deferred.scroll = [index, animated, setFirst];
    const at = index === this.numItems ? index - 1 : index;
    if (at < 0 || at >= this.numItems || !this.scrollPane) return;
    if (!this.virtual) {
      const child = this.getChildAt(at);
      if (child) this.scrollPane.scrollToView(child, animated, setFirst);
      return;
    }
    // List items get their real size only when they become visible, which can move the item to scroll to. So repeat
    // until that item's position no longer changes.
    for (let pass = 0, before = ""; pass < MAX_PASSES; pass++) {
      const { width, height } = this.items[at]!;
      const area = { ...this.arrangement.place(at), width, height };
      if (JSON.stringify(area) === before) return;
      before = JSON.stringify(area);
      this.scrollPane.scrollToView(area, animated, setFirst);
    }
  }

  protected override get isMeasured() {
    return !this.virtual;
  }

  /** Places the items of a plain list in rows or columns. */
  protected override measureContent() {
    if (this.virtual) return;
    const shown = this.children.filter((child) => !this.foldInvisible || child.visible);
    this.arrangement.arrange([...shown, ...this.pendingSizes()], this.viewWidth, this.viewHeight);
    for (const [index, child] of shown.entries()) {
      const { x, y } = this.arrangement.place(index);
      child.setPosition(x, y);
    }
    this.scrollPane?.setContentSize(this.arrangement.width, this.arrangement.height);
  }

  /**
   * While a centred or right-aligned list is being filled, reserves space for the items to come, so that existing ones
   * don't move.
   */
  private pendingSizes(): Size[] {
    const { align = "left", valign = "top" } = this.design;
    const last = this.children.at(-1);
    if (!this.stopFilling || !last || (align === "left" && valign === "top")) return [];
    return Array.from({ length: this.fillingTo - this.numChildren }, () => last);
  }

  protected override onResize(widthBefore: number, heightBefore: number) {
    super.onResize(widthBefore, heightBefore);
    if (!this.arrangement) return;
    if (this.virtual) {
      this.arrangeItems();
      this.refreshVirtualList();
    } else this.updateBounds();
  }

  regScrollFunc(callback: () => void) {
    this.addEventListener(KitEvent.ScrollEnd, callback);
  }

  /** Sets a click handler for all items of a plain list, including those that aren't built yet. */
  regUnscrollItemClick(callback: (index: number, item: UIObject) => void) {
    if (this.virtual) return;
    this.onItemClick = callback;
    for (const [index, item] of this.children.entries()) this.bindClick(index, item);
  }

  private bindClick(index: number, item: UIObject) {
    item.addClickListener(() => this.onItemClick?.(index, item));
  }

  removeSelectionController() {}
  setSelectionMode() {}

  // Reading the list's settings from the design

  override setup(data: ChildData) {
    const { list } = data;
    if (list) {
      this.design = list;
      this.arrangement = layoutOf(list);
      this.selectionMode = list.select ?? "single";
      this.foldInvisible = list.foldInvisible ?? false;
      this.selectionController = list.controller ?? "";
      this.defaultItem = this.addressIn(list.item ?? "");
      this.opaque = true;
    }
    super.setup(data);
    if (!list) return;
    this.setOverflow(list.overflow ?? (list.scroll ? "scroll" : "visible"), list.scroll);
    if (this.scrollPane) this.scrollPane.snapPosition = (at) => this.arrangement.snapPosition(at);
    this.on(KitEvent.Scroll, () => this.refreshVirtualList(), this);
    if (list.virtual) this.setVirtual();
    for (const item of list.items ?? []) this.addDesigned(item);
    if (list.items?.length) this.isAsyncInitComplete = true;
    this.updateBounds();
  }

  private addressIn(src: string) {
    return !src || src.includes("/") || !this.homePackage ? src : `${this.homePackage.name}/${src}`;
  }

  private addDesigned({ src, name, ...inside }: NonNullable<ListData["items"]>[number]) {
    const item = this.addItemFromPool(src && this.addressIn(src));
    if (item && name) item.name = name;
    if (item instanceof UIComponent) item.applyInstanceData(inside);
  }

  override dispose() {
    if (!this.isValid) return;
    this.endFilling();
    for (const pooled of this.pool.values()) for (const object of pooled) object.dispose();
    this.pool.clear();
    super.dispose();
  }
}
