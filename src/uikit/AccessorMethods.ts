/*
 * Offers the properties of UI objects as plain get and set methods. The class stores nothing
 * itself: each method reads or assigns a property that a subclass has to supply, so any effect of
 * a change, such as a new layout, comes from the subclass. Setters return nothing and can't be
 * chained.
 */
import type { Point } from "#engine";
import type { UIComponent } from "./UIComponent";
import { UIEventTarget } from "./UIEventTarget";
import type { UIGroup } from "./UIGroup";

/** For the properties of UI objects. Only patch scripts call these methods. @published */
export abstract class AccessorMethods extends UIEventTarget {
  /**
   * Abstract properties create no fields at run time, so they can't hide accessors that a subclass
   * defines under the same names.
   */
  abstract name: string;
  abstract x: number;
  abstract y: number;
  abstract width: number;
  abstract height: number;
  abstract scaleX: number;
  abstract scaleY: number;
  abstract rotation: number;
  abstract alpha: number;
  abstract visible: boolean;
  abstract grayed: boolean;
  abstract touchable: boolean;
  abstract draggable: boolean;
  abstract sortingOrder: number;
  abstract icon: string;
  abstract group: UIGroup | null;
  abstract parent: UIComponent | null;

  getVisible() {
    return this.visible;
  }
  /**
   * Gives the same result as `getVisible`.
   */
  isVisible() {
    return this.visible;
  }
  /**
   * Without an argument, this turns the grey look off, not on.
   */
  setGrayed(value = false) {
    this.grayed = value;
  }
  isGrayed() {
    return this.grayed;
  }
  setIcon(value: string) {
    this.icon = value;
  }
  getIcon() {
    return this.icon;
  }
  setWidth(value: number) {
    this.width = value;
  }
  getWidth() {
    return this.width;
  }
  setHeight(value: number) {
    this.height = value;
  }
  getHeight() {
    return this.height;
  }
  setName(value: string) {
    this.name = value;
  }
  getName() {
    return this.name;
  }
  setX(value: number) {
    this.x = value;
  }
  getX() {
    return this.x;
  }
  setY(value: number) {
    this.y = value;
  }
  getY() {
    return this.y;
  }
  /**
   * A new object on each call: changing its `x` or `y` doesn't move the UI object.
   */
  getPosition(): Point {
    return { x: this.x, y: this.y };
  }
  /**
   * As with `setGrayed`, leaving out the argument means `false`.
   */
  setDraggable(value = false) {
    this.draggable = value;
  }
  getDraggable() {
    return this.draggable;
  }
  setSortingOrder(value: number) {
    this.sortingOrder = value;
  }
  getSortingOrder() {
    return this.sortingOrder;
  }
  /**
   * Has no default, unlike `setDraggable`: a script that leaves out the argument assigns
   * `undefined`.
   */
  setTouchable(value: boolean) {
    this.touchable = value;
  }
  getTouchable() {
    return this.touchable;
  }
  setAlpha(value: number) {
    this.alpha = value;
  }
  getAlpha() {
    return this.alpha;
  }
  setScaleX(value: number) {
    this.scaleX = value;
  }
  getScaleX() {
    return this.scaleX;
  }
  setScaleY(value: number) {
    this.scaleY = value;
  }
  getScaleY() {
    return this.scaleY;
  }
  /**
   * `null` is allowed and stands for no group.
   */
  setGroup(value: UIGroup | null) {
    this.group = value;
  }
  getGroup() {
    return this.group;
  }
  /**
   * There is no matching setter here, so these methods can't move an object to another parent.
   */
  getParent() {
    return this.parent;
  }
  /**
   * Passed on unchanged, in whatever unit the subclass's `rotation` uses.
   */
  setRotation(value: number) {
    this.rotation = value;
  }
  getRotation() {
    return this.rotation;
  }
}
