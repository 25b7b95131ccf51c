import { Clock, runSafely } from "#engine";
import { KitEvent } from "./events";
import { buildFor, createItem } from "./factory";
import { ItemSelection } from "./ItemSelection";
import type { ListRows } from "./ListRows";
import { type ListLayout, layoutOf, type Size } from "./listLayout";
import { PlainRows } from "./PlainRows";
import type { ChildData, ListData } from "./packageFormat";
import { UIPackage } from "./packages";
import { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";
import { uiContext } from "./uiContext";
import { VirtualRows } from "./VirtualRows";

export type ItemRenderer = (index: number, item: any) => void;
export type ItemProvider = (index: number) => string | undefined;

type PendingScroll = [index: number, animated: boolean, setFirst: boolean];
type PendingFit = [count: number, least: number];

/** A plain list has an object for each item (`PlainRows`), a virtual list only for the visible ones (`VirtualRows`). */
export class UIList extends ItemSelection {
  /**
   * By default, lists whose area and number of items are both below these limits are filled at once, not over several
   * frames.
   */
  static limitViewSizeByAsyncInit = 4000;
  static limitNumItemsByAsyncInit = 10;

  itemRenderer?: ItemRenderer;
  beforeRender?: ItemRenderer;
  itemProvider?: ItemProvider;
  defaultItem = "";
  foldInvisible = false;
  /** Items that a virtual list builds per frame while it is being filled. Other lists build one. */
  asyncCellCount = 3;
  asyncInitComplete?: () => void;
  /** False before the list is filled for the first time, and while its items are built over several frames. */
  isAsyncInitComplete = false;
  /** The first items are built in the next frame, so that they don't delay the frame in which the screen is built. */
  isNextFrameByNumItems = false;

  design: ListData = { layout: "column" };
  arrangement: ListLayout = layoutOf(this.design);
  private rows: ListRows = new PlainRows(this);
  private readonly pool = new Map<string, UIObject[]>();
  private _dataTemplate: readonly unknown[] = [];
  private asyncInit = true;
  private asyncInitWasSet = false;
  private stopFilling?: () => void;
  private onItemClick?: (index: number, item: UIObject) => void;
  private firstCountTaken = false;
  private waitingCount?: number;
  /** Until the items exist. */
  private deferred: { scroll?: PendingScroll; selectedIndex?: number; fit?: PendingFit } = {};

  // Filling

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

  /** A list that can't scroll gets all rows at once, unless `isAsyncInit` was set. */
  fill<Entry>(entries: readonly Entry[] = [], render: (row: UIObject, entry: Entry, index: number) => void) {
    if (!this.isValid) return;
    if (!this.scrollPane && !this.asyncInitWasSet) this.asyncInit = false;
    // A virtual list renders rows later, when the caller may have changed the array.
    const shown = [...entries];
    this.setItemRenderer((index, row) => {
      if (index < shown.length) render(row, shown[index]!, index);
    });
    this.setData(shown);
  }

  getRows(): readonly UIObject[] {
    return this.children;
  }

  setData(data: readonly unknown[] | Record<string, unknown> = []) {
    const before = this._dataTemplate;
    this._dataTemplate = Array.isArray(data) ? data : Object.values(data);
    const tapped = this.children.find(({ node }) => uiContext.touches?.wasJustTapped(node));
    if (tapped && hasMoved(this.childIndexToItemIndex(tapped), before, this._dataTemplate))
      uiContext.touches?.outdateLastTap();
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

  /** Includes items that aren't built yet, but not a first count that waits for the next frame. */
  override get numItems() {
    return this.rows.count;
  }
  /** Renders all rows again, even if the number is the same. */
  override set numItems(count: number) {
    this.rows.setCount(count);
  }

  /** @published */
  refreshNumItemsByList(count: number) {
    this.numItems = count;
  }

  setVirtual() {
    if (!this.rows.isVirtual) this.rows = new VirtualRows(this);
  }

  // For `ListRows`

  render(index: number, item: UIObject) {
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

  /** The lines of items follow each other from top to bottom. */
  get scrollsDown() {
    return this.arrangement.across === "width";
  }

  itemSize(): Size {
    const item = UIPackage.getItemByURL(this.defaultItem);
    const size = { width: item?.width ?? 0, height: item?.height ?? 0 };
    if (this.design.stretch && this.arrangement.across === "width" && !this.design.perLine)
      size.width = this.viewWidth;
    return size;
  }

  addressOf(index: number) {
    const address = this.itemProvider?.(index) || this.defaultItem;
    return UIPackage.getItemByURL(address)?.url ?? address;
  }

  returnToPool(object: UIObject) {
    this.removeChild(object);
    const url = object.resourceURL;
    const pooled = this.pool.get(url) ?? [];
    this.pool.set(url, [...pooled, object]);
  }

  /** Calls `step` once per frame until it returns false. */
  fillByFrames(step: () => boolean) {
    let isFirstFrame = true;
    const stop = Clock.onFrame(() => {
      // The clock may still call a loop that was stopped in the same frame.
      if (!this.isValid || this.stopFilling !== stop) return stop();
      // A new screen's first frame takes long anyway, and isn't drawn.
      const waits = isFirstFrame && !this.node.isDrawnInHierarchy;
      isFirstFrame = false;
      if (waits) return;
      if (step()) return;
      this.endFilling();
      this.asyncInitComplete?.();
      this.filled();
    });
    this.stopFilling = stop;
  }

  get isFilling() {
    return this.stopFilling !== undefined;
  }

  endFilling() {
    const { stopFilling } = this;
    stopFilling?.();
    this.stopFilling = undefined;
    this.scrollPane?.scrollBlockers.delete(this);
    return !!stopFilling;
  }

  filled() {
    this.isAsyncInitComplete = true;
    const { scroll, selectedIndex, fit } = this.deferred;
    this.deferred = {};
    if (scroll) this.scrollToView(...scroll);
    if (selectedIndex !== undefined) this.selectedIndex = selectedIndex;
    if (fit) this.resizeToFit(...fit);
  }

  // Item objects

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

  override getItem(index: number): UIObject | null {
    return this.rows.objectOf(index);
  }

  override childIndexToItemIndex(child: UIObject) {
    return this.rows.indexOf(child);
  }

  // Selection

  override get selectedIndex() {
    return super.selectedIndex;
  }
  override set selectedIndex(index: number) {
    this.deferred.selectedIndex = undefined;
    super.selectedIndex = index;
  }

  /** Can also be called before the item exists. */
  override setSelectedIndex(index: number) {
    super.setSelectedIndex(index);
    if (!this.isAsyncInitComplete) this.deferred.selectedIndex = index;
  }

  override childClicked(item: UIObject) {
    this.deferred.selectedIndex = undefined;
    super.childClicked(item);
  }

  // Resizing and scrolling

  /** Height (or width, in horizontal lists) of `count` items, before they are built. */
  lengthOf(count: number) {
    const gap = (this.design.gap ?? [0, 0])[this.scrollsDown ? 1 : 0];
    const lines = Math.ceil(count / Math.max(this.arrangement.perLine, this.design.perLine ?? 1));
    const { width, height } = this.rows.sample;
    return lines * (this.scrollsDown ? height : width) + Math.max(0, lines - 1) * gap;
  }

  /**
   * To the height (or width) of the items, or of the first `maxCount`. Lists that aren't virtual become at least
   * `minLength` high (or wide).
   */
  resizeToFit(maxCount = Number.POSITIVE_INFINITY, minLength = 0) {
    if (!this.isAsyncInitComplete) this.deferred.fit = [maxCount, minLength];
    this.ensureBoundsCorrect();
    const size = this.rows.lengthToFit(maxCount, minLength);
    if (this.scrollsDown) this.viewHeight = size;
    else this.viewWidth = size;
  }

  /** Called after each new item. */
  fitAgain() {
    const { fit } = this.deferred;
    if (fit) this.resizeToFit(...fit);
  }

  override scrollToView(index: number, animated = false, setFirst = false) {
    if (!this.isAsyncInitComplete) this.deferred.scroll = [index, animated, setFirst];
    const at = index === this.numItems ? index - 1 : index;
    if (at >= 0 && at < this.numItems && this.scrollPane) this.rows.scrollTo(at, animated, setFirst);
  }

  protected override get isMeasured() {
    return !this.rows.isVirtual;
  }

  protected override measureContent() {
    this.rows.measure();
  }

  protected override onResize(widthBefore: number, heightBefore: number) {
    super.onResize(widthBefore, heightBefore);
    this.rows?.resized();
  }

  regScrollFunc(callback: () => void) {
    this.addEventListener(KitEvent.ScrollEnd, callback);
  }

  /** For all items of a plain list, including those that aren't built yet. @published */
  regUnscrollItemClick(callback: (index: number, item: UIObject) => void) {
    if (this.rows.isVirtual) return;
    this.onItemClick = callback;
    for (const [index, item] of this.children.entries()) this.bindClick(index, item);
  }

  private bindClick(index: number, item: UIObject) {
    item.addClickListener(() => this.onItemClick?.(index, item));
  }

  /** @published */
  removeSelectionController() {}
  /** @published */
  setSelectionMode() {}

  // Setup and disposal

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
    this.on(KitEvent.Scroll, () => this.rows.scrolled(), this);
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

/** The entry has moved or gone, so that its row shows another one. */
function hasMoved(index: number, before: readonly unknown[], after: readonly unknown[]) {
  const [tapped, next] = [before[index], after[index]];
  if (index >= after.length) return true;
  return (
    !isSame(tapped, next) &&
    (before.some((one) => isSame(one, next)) || after.some((one) => isSame(one, tapped)))
  );
}

/** Some windows create new entries each time they fill the list. */
function isSame(one: unknown, other: unknown) {
  if (one === other || typeof one !== "object" || typeof other !== "object") return one === other;
  const fields = Object.entries(one ?? {});
  const others = new Map(Object.entries(other ?? {}));
  return fields.length === others.size && fields.every(([name, value]) => others.get(name) === value);
}
