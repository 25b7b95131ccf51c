import type { Touch, TouchKind } from "#engine";
import { KitEvent } from "./events";
import type { ListData } from "./packageFormat";
import { UIButton } from "./UIButton";
import { UIComponent } from "./UIComponent";
import type { UIController } from "./UIController";
import type { UIObject } from "./UIObject";

/** Which of many items are selected, by taps and by code, also while nothing shows them. */
export abstract class ItemSelection extends UIComponent {
  selectionMode: NonNullable<ListData["select"]> = "single";
  singleChoiceIndex?: number;
  /** The controller beside the list that turns to the page of the selected item, and back; "" for none. */
  selectionController = "";
  private readonly selection = new Set<number>();
  private previousSelection = -1;

  abstract numItems: number;
  /** The object that shows an item, if one does. */
  abstract getItem(index: number): UIObject | null;
  abstract childIndexToItemIndex(child: UIObject): number;
  abstract scrollToView(index: number): void;

  get selectedIndex() {
    return this.selection.size ? Math.min(...this.selection) : -1;
  }
  /** -1 for none. No click is raised. */
  set selectedIndex(index: number) {
    this.clearSelection();
    if (index >= 0 && index < this.numItems) this.addSelection(index);
  }

  setSelectedIndex(index: number) {
    this.selectedIndex = index;
  }

  /** @published */
  getSelectedIndex() {
    return this.selectedIndex;
  }

  /** The index that was selected before the tap whose handlers run now. */
  get previousIndex() {
    return this.previousSelection;
  }

  addSelection(index: number, scrollIntoView = false) {
    if (this.selectionMode === "none") return;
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
    for (const index of [...this.selection]) this.removeSelection(index);
  }

  protected showSelected(item: UIObject, selected: boolean) {
    if (item instanceof UIButton && this.selectionMode !== "none") item.selected = selected;
  }

  /** Changes the selection before the item's own handlers run. */
  override childClicked(item: UIObject) {
    const index = this.childIndexToItemIndex(item);
    this.previousSelection = this.selectedIndex;
    if (index < 0 || this.selectionMode === "none") return;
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

  /** @published Turns a controller of the chosen child to page 1, and that of the one chosen before to page 0. */
  setSingleChoiceByItem(index: number, controllerName: string) {
    const turn = (child: UIComponent | null, page: number) => {
      const controller = child?.getController?.(controllerName);
      if (controller) controller.selectedIndex = page;
    };
    if (this.singleChoiceIndex !== undefined) turn(this.getChildAt(this.singleChoiceIndex), 0);
    this.singleChoiceIndex = index;
    turn(this.getChildAt(index), 1);
  }

  protected isSelected(index: number) {
    return this.selection.has(index);
  }

  /** There are no items from this one on any more. */
  protected forgetSelectionFrom(count: number) {
    for (const index of this.selection) if (index >= count) this.selection.delete(index);
  }
}
