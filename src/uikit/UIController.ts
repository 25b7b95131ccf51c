/*
 * Keeps one selected index into a list of page names. Changes by index, by name or through
 * `select` all end in the `selectedIndex` setter, which limits the value, has the owner apply the
 * page, and then emits `StatusChanged`. Listeners therefore run after the owner has been updated.
 */
import { EventEmitter, type Listener, reportMissing } from "#engine";
import { KitEvent } from "./events";
import type { ControllerData } from "./packageFormat";
import type { UIComponent } from "./UIComponent";

/** A set of named pages (states) of a component. Its children change their properties with the selected page. */
export class UIController extends EventEmitter {
  readonly name: string;
  /** If they depend on a window's arguments, the window sets them. */
  pages: readonly string[];
  private index: number;

  constructor(
    private readonly owner: UIComponent,
    { name, pages, selected = 0 }: ControllerData,
  ) {
    super();
    this.name = name;
    this.pages = pages;
    // Set directly, not through the setter, so the owner isn't called and no event is emitted for
    // the starting page.
    this.index = selected;
  }

  get selectedIndex() {
    return this.index;
  }
  set selectedIndex(value: number) {
    // Too large an index is reported but still selects the last page: with 3 pages, 5 becomes 2.
    // Negative numbers and NaN become 0 without a report, and 1.8 becomes 1.
    if (value >= this.pages.length) this.reportMissingPage(value);
    const index = Math.max(0, Math.min(Math.trunc(value) || 0, this.pages.length - 1));
    if (index === this.index) return;
    // Both indices must be up to date before the owner and the listeners are called, as they
    // receive this controller.
    this.previousIndex = this.index;
    this.index = index;
    this.owner.applyController(this, true);
    this.emit(KitEvent.StatusChanged, this);
  }

  previousIndex = -1;

  get selectedPage() {
    return this.pages[this.index] ?? "";
  }
  set selectedPage(name: string) {
    const index = this.pages.indexOf(String(name));
    if (index >= 0) this.selectedIndex = index;
    else this.reportMissingPage(name);
  }

  select(page: number | string) {
    if (typeof page === "number") this.selectedIndex = page;
    else this.selectedPage = page;
  }

  private reportMissingPage(page: string | number) {
    reportMissing("page", `${page} of ${this.name} in ${this.owner.packageItem?.name}`);
  }

  hasPage(name: string) {
    return this.pages.includes(name);
  }

  setSelectedIndex(value: number) {
    this.selectedIndex = value;
  }
  /** @published */
  getSelectedIndex() {
    return this.selectedIndex;
  }
  /** @published */
  getSelectedPage() {
    return this.selectedPage;
  }
  addEventListener(event: string, callback: Listener) {
    this.on(event, callback);
  }
}
