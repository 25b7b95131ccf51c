/*
 * A button that opens a popup list of texts, each of which has a value at the same index. A tap
 * runs `clicked` and `dropDown`, which fills the list, fits the popup to it and shows it, or
 * closes it if it is open. A tap on an entry runs `choose`, which asks `accepts`, closes the
 * popup, stores the index and reports the change. Setting the index, value or items from code
 * sends no event.
 */
import { KitEvent } from "./events";
import { createObjectFromURL, findItem } from "./factory";
import type { ComponentData } from "./packageFormat";
import type { UIPackage } from "./packages";
import { UIButton } from "./UIButton";
import type { UIComponent } from "./UIComponent";
import type { UIList } from "./UIList";
import type { UIObject } from "./UIObject";
import { UIRoot } from "./UIRoot";

export class UIComboBox extends UIButton {
  visibleItemCount = 8;
  dropdown: UIComponent | null = null;
  /** Changes the look of an entry after its title is set. */
  itemRenderer?: (index: number, item: UIObject) => void;
  /** If it refuses a tapped entry, the list stays open. */
  accepts?: (index: number, value: unknown) => boolean;
  private _items: readonly string[] = [];
  private _values: readonly unknown[] = [];
  private index = -1;

  get items() {
    return this._items;
  }
  /** The chosen value stays if it still exists, otherwise the first entry is chosen. */
  set items(items: readonly string[]) {
    // Values of the same number are kept for the new texts. Otherwise the texts become their own
    // values: 4 new texts drop 3 old values.
    this.setItems(items, this._values.length === items.length ? this._values : items);
  }

  get values() {
    return this._values;
  }
  set values(values: readonly unknown[]) {
    this.setItems(this._items, values);
  }

  setItems(items: readonly string[], values: readonly unknown[] = items) {
    // Must be read before the arrays are replaced, because the getter looks up the index in the
    // old values.
    const { value } = this;
    this._items = items;
    this._values = values;
    const kept = value === undefined ? -1 : values.indexOf(value);
    // Without this, the setter would return early if the index stays the same, and the button
    // would keep its old text.
    this.index = -1;
    this.selectedIndex = kept >= 0 ? kept : items.length > 0 ? 0 : -1;
    // With no items the index stays at -1, so the setter does nothing and the text has to be
    // cleared here.
    if (items.length === 0) this.text = "";
  }

  get selectedIndex() {
    return this.index;
  }
  set selectedIndex(index: number) {
    if (index === this.index) return;
    // An index that is too high means the last entry: with 3 items, 9 becomes 2.
    this.index = Math.min(index, this._items.length - 1);
    this.text = this._items[this.index] ?? "";
  }

  get value() {
    return this._values[this.index];
  }
  set value(value: unknown) {
    // A value that isn't in the list gives -1, which also empties the text.
    this.selectedIndex = this._values.indexOf(value);
  }

  private get list(): UIList | null {
    return this.dropdown?.getChild("list") ?? null;
  }

  protected override clicked() {
    super.clicked();
    this.dropDown();
  }

  /**
   * Taps open and close the list in turn, whatever the mode, so a quick second tap would close it
   * again.
   */
  protected override get isToggle() {
    return true;
  }

  private dropDown() {
    const { dropdown, list } = this;
    if (!dropdown || !list) return;
    if (dropdown.parent) return this.close();
    // The entries have to exist at once, because the popup is measured right after they are set.
    list.isAsyncInit = false;
    list.itemRenderer = (index, item) => {
      item.text = this._items[index] ?? "";
      this.itemRenderer?.(index, item);
    };
    list.numItems = this._items.length;
    list.selectedIndex = this.index;
    dropdown.width = Math.max(this.width, dropdown.sourceWidth);
    // The part of the popup's height that isn't the list. If the popup has 300 and the list 260,
    // this is 40, and a list fitted to 200 gives a popup of 240.
    const edges = dropdown.height - list.height;
    list.resizeToFit(this.visibleItemCount);
    dropdown.height = edges + list.height;
    // Again, because the list may have been resized together with its parent.
    list.resizeToFit(this.visibleItemCount);
    list.scrollToView(this.index);
    // The list fades out at the bottom if there are more entries below.
    list.setArrow({ bottomArrowp: dropdown.getChild("more") ?? undefined });
    UIRoot.instance.showPopup(dropdown, this);
  }

  private close() {
    if (this.dropdown) UIRoot.instance.hidePopup(this.dropdown);
  }

  private choose(index: number) {
    if (this.accepts && !this.accepts(index, this._values[index])) return;
    this.close();
    // Tapping the entry that is already chosen closes the list without an event.
    if (index === this.index) return;
    this.selectedIndex = index;
    this.emit(KitEvent.StatusChanged, this);
  }

  protected override onConstruct(data: ComponentData, home: UIPackage) {
    super.onConstruct(data, home);
    const { dropdown, visibleItems } = data.combo ?? { dropdown: "" };
    if (visibleItems) this.visibleItemCount = visibleItems;
    const item = dropdown ? findItem(dropdown, home) : null;
    // Built once and shown again at each opening. Without a dropdown in the design it is null, and
    // taps open nothing.
    this.dropdown = item && (createObjectFromURL(item.url) as UIComponent);
    this.list?.on(KitEvent.ClickItem, (chosen: UIObject) =>
      this.choose(this.list!.childIndexToItemIndex(chosen)),
    );
  }

  override onActive(active: boolean) {
    super.onActive(active);
    // The popup isn't a child of the button, so it has to be closed separately.
    if (!active) this.close();
  }

  override dispose() {
    // `super.dispose` reaches only children, and the dropdown isn't one.
    this.dropdown?.dispose();
    super.dispose();
  }
}
