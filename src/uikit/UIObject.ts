import {
  Component,
  type Listener,
  later,
  Node,
  type NodeOwner,
  type Point,
  type Touch,
  type TouchKind,
} from "#engine";
import { AccessorMethods } from "./AccessorMethods";
import { drag } from "./drag";
import { KitEvent, UIEvent } from "./events";
import { factory } from "./factory";
import { screenPoint } from "./fingers";
import type { Relation } from "./layoutRelations";
import type { ChildData } from "./packageFormat";
import type { PackageItem, UIPackage } from "./packages";
import { Gear } from "./propertiesByPage";
import type { UIComponent } from "./UIComponent";
import type { UIController } from "./UIController";
import type { UIGroup } from "./UIGroup";
import { uiContext } from "./uiContext";

/**
 * What can hide an object in addition to its own `visible`: a controller's page ("gear:…"), its group, or a short delay
 * ("deferral") of the texts of a new screen, or of list items that appear one after the other.
 */
export type HiddenBy = `gear:${string}` | "group" | "deferral";

let lastId = 0;

/** Shared, to save memory. */
const none: readonly never[] = [];

/**
 * x and y are relative to the parent's upper left corner, y points down, and angles are clockwise. The object places
 * the engine node that draws it.
 */
export class UIObject extends AccessorMethods implements NodeOwner {
  private readonly number = ++lastId;
  readonly node: Node;
  name = "";
  draggable = false;
  parent: UIComponent | null = null;
  packageItem?: PackageItem;
  /** Contains the design that this object belongs to. URLs without a package refer to it. */
  homePackage?: UIPackage;
  /** The binder: an object of the game that controls this one. */
  bindObj?: any;
  /** For the game's code. */
  data?: any;
  /** Set by the designer as a marker for the code. */
  tooltips = "";
  /** Then the object doesn't load pictures. */
  IsInPool = false;
  externalDispose?: () => void;
  setupData?: ChildData;
  gears: readonly Gear[] = none;
  relations: readonly Relation[] = none;
  /** Relations of other objects, which move or resize together with this one. */
  followers: readonly Relation[] = none;

  private _belong?: string;
  private _x = 0;
  private _y = 0;
  private _width = 0;
  private _height = 0;
  private _pivotX = 0;
  private _pivotY = 0;
  private _pivotAsAnchor = false;
  private _scaleX = 1;
  private _scaleY = 1;
  private _rotation = 0;
  private _alpha = 1;
  private _visible = true;
  private _grayed = false;
  private _enabled = true;
  private _group: UIGroup | null = null;
  private hideReasons: readonly HiddenBy[] = none;
  private offset?: Point;
  private pressedScale = 1;
  private isSizeEventPending = false;
  /** Size in the design. */
  sourceWidth = 0;
  sourceHeight = 0;

  constructor() {
    super();
    this.node = this.createNode();
    this.node.owner = this;
    this.node.setAnchor(0, 1);
  }

  protected createNode(): Node {
    return new Node();
  }

  get id() {
    return `ui-${this.number}`;
  }

  get isValid() {
    return this.node.isValid;
  }

  /** See `Node.belong`. */
  get belong(): string | undefined {
    return this._belong ?? this.parent?.belong ?? factory.owner;
  }
  set belong(key: string | undefined) {
    this._belong = key;
  }

  // Position and size

  get x() {
    return this._x;
  }
  set x(value: number) {
    this.setPosition(value, this._y);
  }

  get y() {
    return this._y;
  }
  set y(value: number) {
    this.setPosition(this._x, value);
  }

  setPosition(x: number, y: number) {
    if (x === this._x && y === this._y) return;
    const [dx, dy] = [x - this._x, y - this._y];
    this._x = x;
    this._y = y;
    this.place();
    for (const follower of this.followers) follower.targetMoved(dx, dy);
    this._group?.memberChanged();
    if (this.hasListener(KitEvent.XYChanged)) this.emit(KitEvent.XYChanged, this);
  }

  /** For animations, which must not affect the layout: `x` and `y` stay the same. */
  setOffset(x: number, y: number) {
    this.offset = x || y ? { x, y } : undefined;
    this.place();
  }

  /** Draws the object smaller, without changing its size. For buttons. */
  protected setPressedScale(scale: number) {
    this.pressedScale = scale;
    this.scaleNode();
    this.place();
  }

  get width() {
    return this._width;
  }
  set width(value: number) {
    this.setSize(value, this._height);
  }

  get height() {
    return this._height;
  }
  set height(value: number) {
    this.setSize(this._width, value);
  }

  setSize(width: number, height: number) {
    width = Math.max(width, 0);
    height = Math.max(height, 0);
    if (width === this._width && height === this._height) return;
    const before = { width: this._width, height: this._height };
    this._width = width;
    this._height = height;
    this.node.setSize(width, height);
    this.place();
    this.onResize(before.width, before.height);
    for (const follower of this.followers) follower.targetResized(before.width, before.height);
    this._group?.memberChanged();
    this.parent?.childChanged();
    if (this.hasListener(KitEvent.SizeChanged)) this.emit(KitEvent.SizeChanged, this);
    if (this.hasListener(KitEvent.SizeDelayChange)) this.emitSizeChangeOnce();
  }

  private emitSizeChangeOnce() {
    if (this.isSizeEventPending) return;
    this.isSizeEventPending = true;
    later(0, () => {
      this.isSizeEventPending = false;
      this.emit(KitEvent.SizeDelayChange, this);
    });
  }

  protected onResize(_widthBefore: number, _heightBefore: number) {}

  get pivotX() {
    return this._pivotX;
  }
  get pivotY() {
    return this._pivotY;
  }

  /** Centre of rotation and scaling, as fractions of the size. With `asAnchor`, x and y also refer to that point. */
  setPivot(x: number, y = x, asAnchor = this._pivotAsAnchor) {
    this._pivotX = x;
    this._pivotY = y;
    this._pivotAsAnchor = asAnchor;
    this.place();
  }

  /** Upper left corner, whatever point x and y refer to. */
  get left() {
    return this._pivotAsAnchor ? this._x - this._pivotX * this._width : this._x;
  }
  get top() {
    return this._pivotAsAnchor ? this._y - this._pivotY * this._height : this._y;
  }

  get scaleX() {
    return this._scaleX;
  }
  set scaleX(value: number) {
    this.setScale(value, this._scaleY);
  }

  get scaleY() {
    return this._scaleY;
  }
  set scaleY(value: number) {
    this.setScale(this._scaleX, value);
  }

  setScale(x: number, y = x) {
    this._scaleX = x;
    this._scaleY = y;
    this.scaleNode();
    this.place();
  }

  /** Texts inside are painted in a suitable resolution. For animations, use `setScale`. */
  setPermanentScale(x: number, y = x) {
    this.node.permanentScale = Math.max(1, x);
    this.setScale(x, y);
  }

  get rotation() {
    return this._rotation;
  }
  set rotation(value: number) {
    this._rotation = value;
    this.node.angle = -value;
    this.place();
  }

  private scaleNode() {
    this.node.setScale(this._scaleX * this.pressedScale, this._scaleY * this.pressedScale);
  }

  /** In the engine, y points up. */
  private place() {
    let x = this.left + (this.offset?.x ?? 0);
    let y = this.top + (this.offset?.y ?? 0);
    if (this._scaleX !== 1 || this._scaleY !== 1 || this._rotation !== 0 || this.pressedScale !== 1) {
      const { _width: width, _height: height, _pivotX: pivotX, _pivotY: pivotY, pressedScale } = this;
      const angle = (this._rotation * Math.PI) / 180;
      const cos = Math.cos(angle);
      const sin = Math.sin(angle);
      // From the pivot to the visible upper left corner, before rotation.
      const dx = width * this._scaleX * ((1 - pressedScale) / 2 - pivotX);
      const dy = height * this._scaleY * ((1 - pressedScale) / 2 - pivotY);
      x += pivotX * width + cos * dx - sin * dy;
      y += pivotY * height + sin * dx + cos * dy;
    }
    this.node.setPosition(x, -y);
  }

  // Opacity and visibility

  get alpha() {
    return this._alpha;
  }
  set alpha(value: number) {
    this._alpha = value;
    this.node.opacity = value * 255;
  }

  get visible() {
    return this._visible;
  }
  set visible(value: boolean) {
    if (value === this._visible) return;
    this._visible = value;
    this.refreshVisible();
    if (this.hasListener(KitEvent.VisibleChanged)) this.emit(KitEvent.VisibleChanged, this, value);
  }
  setVisible(value = false) {
    this.visible = value;
  }

  hideBy(reason: HiddenBy, hide: boolean) {
    if (hide === this.hideReasons.includes(reason)) return;
    this.hideReasons = hide
      ? [...this.hideReasons, reason]
      : this.hideReasons.filter((other) => other !== reason);
    this.refreshVisible();
  }

  /** Doesn't consider the parents. */
  get internalVisible() {
    return this._visible && this.hideReasons.length === 0;
  }

  private refreshVisible() {
    const active = this.internalVisible;
    if (active === this.node.active) return;
    this.node.active = active;
    this._group?.memberChanged();
    this.parent?.childChanged();
  }

  /** The object can still be tapped. */
  get grayed() {
    return this._grayed;
  }
  set grayed(value: boolean) {
    if (value === this._grayed) return;
    this._grayed = value;
    this.node.grey = value;
  }

  get touchable() {
    return this.node.touchable;
  }
  set touchable(value: boolean) {
    this.node.touchable = value;
  }

  get enabled() {
    return this._enabled;
  }
  set enabled(value: boolean) {
    this._enabled = value;
    this.grayed = !value;
    this.touchable = value;
  }

  /** Drawing order among siblings: higher values are in front, and 0 is normal. */
  get sortingOrder() {
    return this.node.order;
  }
  set sortingOrder(value: number) {
    this.node.order = value;
  }

  get group() {
    return this._group;
  }
  set group(value: UIGroup | null) {
    if (value === this._group) return;
    this._group?.removeMember(this);
    this._group = value;
    value?.addMember(this);
    this.hideBy("group", !!value && !value.internalVisible);
  }

  get text(): string {
    return "";
  }
  set text(_value: string) {}

  get icon(): string {
    return "";
  }
  set icon(_value: string) {}

  get resourceURL() {
    return this.packageItem?.url ?? "";
  }

  // Touches

  /**
   * While a button is pressed it is drawn smaller, but its whole area still counts, so that a tap on its edge works.
   */
  hitSelf(x: number, y: number) {
    const unpressed = (at: number, size: number) => size / 2 + (at - size / 2) * this.pressedScale;
    return this.containsPoint(unpressed(x, this._width), unpressed(-y, this._height));
  }

  /** Whether the object itself takes a touch there. */
  containsPoint(x: number, y: number) {
    return x >= 0 && y >= 0 && x < this._width && y < this._height;
  }

  /** Something as wide as the screen is a background, not a button. */
  get hasHandCursor() {
    return this.hasListener(KitEvent.Click) && this._width < (uiContext.top?.width ?? 0);
  }

  onTouch(kind: TouchKind, touch: Touch) {
    if (this.draggable && kind === "begin") this.startDragging(touch);
    if (kind === "click") this.parent?.childClicked(this);
    const type = eventOfTouch[kind];
    if (this.hasListener(type)) this.emit(type, this.eventOf(type, touch));
  }

  /** The parents aren't notified. */
  fireClick() {
    this.emit(KitEvent.Click, { type: KitEvent.Click, sender: this, initiator: this, stopPropagation() {} });
  }

  protected eventOf(type: string, touch: Touch) {
    const initiator = (touch.target?.owner as UIObject) ?? this;
    return new UIEvent(type, this, initiator, screenPoint(touch), touch);
  }

  /** A handle that moves another object calls this on that object. */
  startDragging(touch: Touch | UIEvent) {
    const id = touch instanceof UIEvent ? touch.touchId : touch.id;
    const start = touch instanceof UIEvent ? touch.pos : screenPoint(touch);
    drag(this, id, start, (type, moved) => this.emit(type, this.eventOf(type, moved)));
  }

  // Coordinates

  /** From the object's upper left corner to UI coordinates. */
  localToGlobal(x: number | Point = 0, y = 0): Point {
    const point = typeof x === "object" ? x : { x, y };
    const global = this.node.localToGlobal({ x: point.x, y: -point.y }, uiContext.top);
    return { x: global.x, y: -global.y };
  }

  globalToLocal(x: number | Point = 0, y = 0): Point {
    const point = typeof x === "object" ? x : { x, y };
    const local = this.node.globalToLocal({ x: point.x, y: -point.y }, uiContext.top);
    return { x: local.x, y: -local.y };
  }

  localToObject(point: Point, other: UIObject) {
    return other.globalToLocal(this.localToGlobal(point));
  }

  // Setup and disposal

  /**
   * Settings in the design of the parent. Can be called again to restore them, but doesn't reset a scale, rotation,
   * opacity or `touchable` that the design leaves out.
   */
  setup(data: ChildData) {
    this.setupData = data;
    this.name = data.name;
    const [pivotX, pivotY] = data.pivot ?? [0, 0];
    this.setPivot(pivotX, pivotY, data.anchor ?? false);
    this.setSize(...data.size);
    this.sourceWidth = this._width;
    this.sourceHeight = this._height;
    this.setPosition(...data.xy);
    if (data.scale) this.setPermanentScale(...data.scale);
    if (data.rotation) this.rotation = data.rotation;
    if (data.alpha !== undefined) this.alpha = data.alpha;
    if (data.touchable !== undefined) this.touchable = data.touchable;
    this.visible = data.visible ?? true;
    this.grayed = data.grayed ?? false;
    this.tooltips = data.tooltips ?? "";
    this.gears = data.gears?.map((gear) => new Gear(gear)) ?? none;
  }

  /** `controller`: one of the parent's. Also called once the parent is built. */
  controllerChanged(controller: UIController, animate: boolean) {
    for (const gear of this.gears)
      if (gear.controller === controller.name) gear.apply(this, controller, animate);
  }

  onActive(active: boolean) {
    const event = active ? KitEvent.Display : KitEvent.Undisplay;
    if (this.hasListener(event)) this.emit(event, this);
  }

  override on(event: string, listener: Listener, target?: unknown, once = false) {
    super.on(event, listener, target, once);
    if (event === KitEvent.Update && !this.node.getComponent(Updates)) {
      this.node.addComponent(Updates).object = this;
    }
  }

  removeFromParent() {
    this.parent?.removeChild(this);
  }

  get isDisposed() {
    return !this.node.isValid;
  }

  dispose() {
    if (!this.node.isValid) return;
    this.setupData = undefined;
    this.removeFromParent();
    for (const relation of [...this.relations, ...this.followers]) relation.end();
    this.group = null;
    this.gears = none;
    this.node.destroy();
    this.removeLongPressListener();
    this.offAll();
    this.eventCallbackTable = undefined;
    this.externalDispose?.();
  }

  destroy() {
    this.dispose();
  }

  /** @published */
  displayObject() {
    this.node.belong = this.belong;
    return this.node;
  }
  addChildByNode(node: Node) {
    if (this.belong) node.belong = this.belong;
    return this.node.addChild(node);
  }
}

class Updates extends Component {
  object!: UIObject;

  override update(dt: number) {
    this.object.emit(KitEvent.Update, dt);
  }
}

const eventOfTouch: Record<TouchKind, string> = {
  begin: KitEvent.TouchBegin,
  move: KitEvent.TouchMove,
  end: KitEvent.TouchEnd,
  cancel: KitEvent.TouchEnd,
  click: KitEvent.Click,
  wheel: KitEvent.MouseWheel,
  enter: KitEvent.RollOver,
  leave: KitEvent.RollOut,
};
