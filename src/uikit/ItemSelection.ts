/*
 * Keeps the indices of a list's selected items in a set, apart from the objects that show them, so
 * that an index can stay selected while `getItem` has no object for it. Taps, setters and a linked
 * controller of the parent all end in `addSelection` and `removeSelection`, which change the set
 * first and then the button, if there is one. The link runs both ways: `addSelection` sets the
 * controller's index, and `controllerChanged` brings a page change back unless the indices already
 * agree.
 */
import type { Touch, TouchKind } from "#engine";
import { KitEvent } from "./events";
import type { ListData } from "./packageFormat";
import { UIButton } from "./UIButton";
import { UIComponent } from "./UIComponent";
import type { UIController } from "./UIController";
import type { UIObject } from "./UIObject";

/** Items of a list can be selected even if they have no object at the moment. */
export abstract class ItemSelection extends UIComponent {
  selectionMode: NonNullable<ListData["select"]> = "single";
  singleChoiceIndex?: number;
  /**
   * Name of a controller of the list's parent; "" for none. Selecting an item also selects the controller's page
   * with the same index, and the other way round.
   */
  selectionController = "";
  private readonly selection = new Set<number>();
  private previousSelection = -1;

  abstract numItems: number;
  abstract getItem(index: number): UIObject | null;
  abstract childIndexToItemIndex(child: UIObject): number;
  abstract scrollToView(index: number): void;

  get selectedIndex() {
    // With several selected items, the lowest index counts: 5 and 2 give 2. An empty selection
    // gives -1.
    return this.selection.size ? Math.min(...this.selection) : -1;
  }
  /** Without a click event. */
  set selectedIndex(index: number) {
    this.clearSelection();
    // An index out of range, such as -1, only clears the selection.
    if (index >= 0 && index < this.numItems) this.addSelection(index);
  }

  setSelectedIndex(index: number) {
    this.selectedIndex = index;
  }

  /** @published */
  getSelectedIndex() {
    return this.selectedIndex;
  }

  /** Selected before the last tap on an item. */
  get previousIndex() {
    return this.previousSelection;
  }

  addSelection(index: number, scrollIntoView = false) {
    if (this.selectionMode === "none") return;
    // Clearing first keeps the set at one index at most in this mode.
    if (this.selectionMode === "single") this.clearSelection();
    this.selection.add(index);
    const item = this.getItem(index);
    if (item) this.showSelected(item, true);
    if (scrollIntoView) this.scrollToView(index);
    const linked = this.parent?.getController(this.selectionController);
    if (linked) linked.selectedIndex = index;
  }

  override controllerChanged(controller: UIController, animate: boolean) {
    super.controllerChanged(controller, animate);
    if (controller.name !== this.selectionController) return;
    if (controller.selectedIndex !== this.selectedIndex) this.setSelectedIndex(controller.selectedIndex);
  }

  removeSelection(index: number) {
    this.selection.delete(index);
    const item = this.getItem(index);
    if (item) this.showSelected(item, false);
  }

  clearSelection() {
    // Goes through `removeSelection` rather than emptying the set, so that the buttons lose their
    // selected look too.
    for (const index of [...this.selection]) this.removeSelection(index);
  }

  protected showSelected(item: UIObject, selected: boolean) {
    if (item instanceof UIButton && this.selectionMode !== "none") item.selected = selected;
  }

  override childClicked(item: UIObject) {
    const index = this.childIndexToItemIndex(item);
    // Must be read before the selection changes. It is updated even if the tap then selects
    // nothing.
    this.previousSelection = this.selectedIndex;
    if (index < 0 || this.selectionMode === "none") return;
    // A second tap on the selected item leaves it selected here, while in the remaining modes it
    // removes the item.
    if (this.selectionMode === "single") this.addSelection(index);
    else if (this.selection.has(index)) this.removeSelection(index);
    else this.addSelection(index);
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    super.onTouch(kind, touch);
    if (kind !== "click") return;
    const item = this.children.find(
      (child) => child.node === touch.target || child.node.isAbove(touch.target!),
    );
    if (item) this.emit(KitEvent.ClickItem, item, this.eventOf(KitEvent.ClickItem, touch));
  }

  /** Page 1 of the controller marks the chosen child. @published */
  setSingleChoiceByItem(index: number, controllerName: string) {
    const setPage = (child: UIComponent | null, page: number) => {
      const controller = child?.getController?.(controllerName);
      if (controller) controller.selectedIndex = page;
    };
    // The old child goes back to page 0 before the new one gets page 1, so choosing the same index
    // again ends on page 1.
    if (this.singleChoiceIndex !== undefined) setPage(this.getChildAt(this.singleChoiceIndex), 0);
    this.singleChoiceIndex = index;
    setPage(this.getChildAt(index), 1);
  }

  protected isSelected(index: number) {
    return this.selection.has(index);
  }

  /** Called whenever the number of items is set. */
  forgetSelectionFrom(count: number) {
    // Changes only the set, not the look of the items. With a count of 3, the indices 1, 3 and 7
    // shrink to 1.
    for (const index of this.selection) if (index >= count) this.selection.delete(index);
  }
}
