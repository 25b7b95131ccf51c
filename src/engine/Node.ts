import { type Container, ViewContainer } from "pixi.js";
import type { Component } from "./Component";
import { EventEmitter } from "./EventEmitter";
import { reportError } from "./errorReporting";
import { paintGrey } from "./greyShader";
import { NodeView } from "./pixiViews";
import type { Touch } from "./Touches";
import { later, Tween } from "./Tween";

export interface Point {
  x: number;
  y: number;
}

/** The object that controls a node, such as the UI object that it belongs to. */
export interface NodeOwner {
  /** Hit test in the node's coordinates, used if the node has no `hitSelf` of its own. */
  hitSelf?(x: number, y: number): boolean;
  /** Whether the mouse pointer becomes a hand over the node. */
  readonly hasHandCursor?: boolean;
  /** Called when the node becomes active in the scene, or stops being so. */
  onActive?(active: boolean): void;
  /** Called when a touch reaches the node directly, or bubbles up from its children. */
  onTouch?(event: string, touch: Touch): void;
}

/** Events of a node, sent immediately when a value changes, also when a tween changes it. */
export const NodeEvent = {
  Position: "position-changed",
  Rotation: "rotation-changed",
  Scale: "scale-changed",
  Size: "size-changed",
  Order: "order-changed",
  Active: "active-changed",
  ChildAdded: "child-added",
  ChildRemoved: "child-removed",
} as const;

type State = "alive" | "dying" | "dead";

let lastUuid = 0;
let activations = 0;

/** An empty list, shared by all nodes without components or additional views, to save memory. */
const none: readonly never[] = [];

/**
 * A node of the scene tree. y points up and angles are counter-clockwise. PixiJS, which draws the node's `view`, uses
 * the opposite of both; this class converts between them.
 */
export class Node extends EventEmitter {
  name: string;
  parent: Node | null = null;
  owner: NodeOwner | null = null;
  /**
   * Owner of the assets that are loaded for this node, such as a screen's id. When the owner closes, they are freed.
   */
  belong?: string = undefined;
  /** Whether touches reach this node and its children. */
  touchable = true;
  /** Whether touches on this node or its children are ignored, and don't reach anything behind either. */
  swallowsTouches = false;
  /** Whether it gets all quick taps, also those that were meant for what it has covered, and ignores them itself. */
  takesStrayTaps = false;
  /** Hit test in node coordinates. Without it, the `owner`'s is used; without both, only children can be hit. */
  hitSelf?: (x: number, y: number) => boolean = undefined;
  /**
   * Factor by which the node is enlarged for good, not only by an animation; at least 1. Texts inside are painted in
   * the resolution that this needs.
   */
  permanentScale = 1;
  /** Whether the node's children can't be touched outside its area, because they are clipped there. */
  clipsTouches = false;
  readonly view: Container;

  private readonly number = ++lastUuid;
  private life: State = "alive";
  private nodes: Node[] = [];
  private components: readonly Component[] = none;
  private contents: readonly Container[] = none;
  private sorted = false;
  private _order = 0;
  private _grey = false;
  /** Whether the node or one of its parents is grey. */
  private isGrey = false;
  private _active = true;
  private _activeInHierarchy = false;
  private _angle = 0;
  protected _width = 0;
  protected _height = 0;
  protected _anchorX = 0.5;
  protected _anchorY = 0.5;

  constructor(name = "", view: Container & { node: Node } = new NodeView()) {
    super();
    this.name = name;
    this.view = view;
    view.node = this;
  }

  /** Number of nodes created since the start. */
  static get createdCount() {
    return lastUuid;
  }

  /** Total number of times that nodes have become active in the scene. */
  static get activationCount() {
    return activations;
  }

  /** Unique id of the node; undefined after it is destroyed. */
  get uuid() {
    return this.life === "dead" ? undefined : `node-${this.number}`;
  }

  get isValid() {
    return this.life === "alive";
  }

  // Position, size and rotation of the node

  get x() {
    return this.view.x;
  }
  set x(value: number) {
    this.setPosition(value, this.y);
  }

  get y() {
    return -this.view.y;
  }
  set y(value: number) {
    this.setPosition(this.x, value);
  }

  get position(): Point {
    return { x: this.x, y: this.y };
  }
  set position({ x, y }: Point) {
    this.setPosition(x, y);
  }

  setPosition(x: number, y: number) {
    if (this.life === "dead") return;
    this.view.position.set(x, -y);
    if (this.hasListener(NodeEvent.Position)) this.emit(NodeEvent.Position, this);
  }

  get scaleX() {
    return this.view.scale.x;
  }
  set scaleX(value: number) {
    this.setScale(value, this.scaleY);
  }

  get scaleY() {
    return this.view.scale.y;
  }
  set scaleY(value: number) {
    this.setScale(this.scaleX, value);
  }

  /** The node's scale. Setting it changes both directions; reading it returns the horizontal one. */
  get scale() {
    return this.scaleX;
  }
  set scale(value: number) {
    this.setScale(value, value);
  }

  /** Distance by which the node is drawn above its position. */
  get lift() {
    return this.view.pivot.y;
  }
  set lift(value: number) {
    if (this.life !== "dead") this.view.pivot.y = value;
  }

  setScale(x: number, y = x) {
    if (this.life === "dead") return;
    this.view.scale.set(x, y);
    if (this.hasListener(NodeEvent.Scale)) this.emit(NodeEvent.Scale, this);
  }

  /** Rotation in degrees, counter-clockwise. Returns exactly the value that was set. */
  get angle() {
    return this._angle;
  }
  set angle(value: number) {
    this._angle = value;
    if (this.life === "dead") return;
    this.view.rotation = (-value * Math.PI) / 180;
    if (this.hasListener(NodeEvent.Rotation)) this.emit(NodeEvent.Rotation, this);
  }

  /** Horizontal skew of the node: the degrees by which its vertical lines lean to the right. */
  get skewX() {
    return (-this.view.skew.x * 180) / Math.PI;
  }
  set skewX(value: number) {
    this.view.skew.x = (-value * Math.PI) / 180;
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
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    if (this.life === "dead") return;
    this.onResize();
    if (this.hasListener(NodeEvent.Size)) this.emit(NodeEvent.Size, this);
  }

  /**
   * Anchor of the node: the point of its area that is at its position. Given as fractions of its size: 0, 0 is the
   * lower left corner.
   */
  get anchorX() {
    return this._anchorX;
  }
  get anchorY() {
    return this._anchorY;
  }
  setAnchor(x: number, y = x) {
    this._anchorX = x;
    this._anchorY = y;
    if (this.life !== "dead") this.onResize();
  }

  /** Called when the node's size or anchor has changed, for nodes that draw something themselves. */
  protected onResize() {}

  // Opacity, colour and visibility of the node

  /** Opacity from 0 (transparent) to 255. */
  get opacity() {
    return Math.round(this.view.alpha * 255);
  }
  set opacity(value: number) {
    this.view.alpha = Math.min(Math.max(value, 0), 255) / 255;
  }

  /** Tint: multiplies the colours of the node and its children. */
  get color() {
    return this.view.tint;
  }
  set color(value: number | string) {
    this.view.tint = value;
  }

  /** Whether the node and its children are drawn without colour. */
  get grey() {
    return this._grey;
  }
  set grey(value: boolean) {
    if (value === this._grey || this.life === "dead") return;
    this._grey = value;
    this.refreshGrey(this.parent?.isGrey ?? false);
  }

  private refreshGrey(parentGrey: boolean) {
    const grey = parentGrey || this._grey;
    if (grey === this.isGrey) return;
    this.isGrey = grey;
    for (const view of [this.view, ...this.contents]) paintGrey(view, grey);
    for (const child of this.nodes) child.refreshGrey(grey);
  }

  /** Drawing order among siblings: higher values are in front, equal ones in the order of adding. */
  get order() {
    return this._order;
  }
  set order(value: number) {
    if (value === this._order) return;
    this._order = value;
    if (this.life === "dead") return;
    this.parent?.sortSoon();
    if (this.hasListener(NodeEvent.Order)) this.emit(NodeEvent.Order, this);
  }

  get active() {
    return this._active;
  }
  set active(value: boolean) {
    if (value === this._active || this.life === "dead") return;
    this._active = value;
    this.view.visible = value;
    this.refreshActive(this.parent?._activeInHierarchy ?? false);
    if (this.hasListener(NodeEvent.Active)) this.emit(NodeEvent.Active, this);
  }

  /** Whether the node and its children are drawn. Everything else, such as updates, continues. */
  set isDrawn(value: boolean) {
    this.view.renderable = value;
  }

  /** Keeps drawing a node that has just been hidden for some more seconds, in its last state. */
  keepDrawn(seconds: number) {
    this.view.visible = true;
    later(seconds, () => (this.view.visible = this._active));
  }

  /** Whether the node is in the scene, and neither it nor a parent is hidden. Only then is it drawn and updated. */
  get activeInHierarchy() {
    return this._activeInHierarchy;
  }

  /** Overridden by nodes that need to know when they become active in the scene, or stop being so. */
  protected onActive?(active: boolean): void;

  /** Makes this node the root of the scene. */
  becomeScene() {
    this.refreshActive(true);
  }

  private refreshActive(parentActive: boolean) {
    const active = parentActive && this._active && this.life === "alive";
    if (active === this._activeInHierarchy) return;
    this._activeInHierarchy = active;
    if (active) activations++;
    for (const component of this.components) component.refresh();
    this.onActive?.(active);
    this.owner?.onActive?.(active);
    if (this.nodes.length > 0) for (const child of [...this.nodes]) child.refreshActive(active);
  }

  // Parent and children of the node

  /** The node's children in the order of adding. */
  get children(): readonly Node[] {
    return this.nodes;
  }

  /** The node's children in drawing order, from back to front. */
  get drawnChildren(): readonly Node[] {
    return this.nodes.some((child) => child._order !== 0) ? [...this.nodes].sort(byOrder) : this.nodes;
  }

  addChild<Child extends Node>(child: Child, index = this.nodes.length): Child {
    if (this.life !== "alive" || !child.isValid) return child;
    if ((child as Node) === this || child.isAbove(this))
      throw new Error(`${child.name} can't be its own parent`);
    child.removeFromParent();
    const last = index >= this.nodes.length;
    if (last) this.nodes.push(child);
    else this.nodes.splice(Math.max(index, 0), 0, child);
    child.parent = this;
    this.view.addChild(child.view);
    if (!last || child._order !== 0 || this.sorted) this.sortSoon();
    child.refreshGrey(this.isGrey);
    child.refreshActive(this._activeInHierarchy);
    if (this.hasListener(NodeEvent.ChildAdded)) this.emit(NodeEvent.ChildAdded, child);
    return child;
  }

  /** Moves a child to another index among its siblings. */
  setChildIndex(child: Node, index: number) {
    const from = this.nodes.indexOf(child);
    if (from < 0 || from === index) return;
    this.nodes.splice(from, 1);
    this.nodes.splice(index, 0, child);
    this.sortSoon();
  }

  /**
   * Removes the node from its parent without destroying it. Its tweens and timers pause, and continue when it is added
   * again: object pools rely on that.
   */
  removeFromParent() {
    const { parent } = this;
    if (!parent) return;
    parent.nodes.splice(parent.nodes.indexOf(this), 1);
    this.parent = null;
    this.view.parent?.removeChild(this.view);
    this.refreshGrey(false);
    this.refreshActive(false);
    if (parent.hasListener(NodeEvent.ChildRemoved)) parent.emit(NodeEvent.ChildRemoved, this);
  }

  destroyAllChildren() {
    for (const child of [...this.nodes].reverse()) child.destroy();
  }

  isAbove(other: Node) {
    for (let node = other.parent; node; node = node.parent) if (node === this) return true;
    return false;
  }

  /**
   * Called once before the node is destroyed, while it is still intact. Here its pooled objects can be returned to
   * their pools.
   */
  onPreDestroy?(): void;

  /** Destroys the node and everything below it. Later calls of its methods have no effect, but don't fail. */
  destroy() {
    if (this.life !== "alive") return;
    this.refreshActive(false);
    this.life = "dying";
    try {
      this.onPreDestroy?.();
    } catch (error) {
      reportError(`${this.constructor.name}.onPreDestroy failed`, error);
    }
    this.destroyAllChildren();
    for (const component of [...this.components].reverse()) component.destroy();
    this.removeFromParent();
    Tween.stopTarget(this);
    this.offAll();
    this.life = "dead";
    this.owner = null;
    this.destroyView();
  }

  /**
   * Frees the view's GPU resources. The view itself stays readable, because late callers may still ask for its
   * position.
   */
  protected destroyView() {
    for (const view of [this.view, ...this.contents]) if (view instanceof ViewContainer) view.unload();
  }

  // Components

  addComponent<Kind extends Component>(kind: (new () => Kind) | string): Kind {
    const Kind = typeof kind === "string" ? componentClasses.get(kind) : kind;
    if (!Kind) throw new Error(`no component class is registered as "${String(kind)}"`);
    const component = new Kind() as Kind;
    component.node = this;
    this.components = [...this.components, component];
    component.onLoad?.();
    component.refresh();
    return component;
  }

  getComponent<Kind extends Component>(kind: (abstract new () => Kind) | string): Kind | null {
    const Kind = typeof kind === "string" ? componentClasses.get(kind) : kind;
    return (this.components.find((component) => Kind && component instanceof Kind) as Kind) ?? null;
  }

  /** Removes a component from the node's list. Called by the component when it is destroyed. */
  forgetComponent(component: Component) {
    this.components = this.components.filter((other) => other !== component);
  }

  // Coordinates and hit tests

  /** Converts a point from this node's coordinates to those of `top`, a node above it, or to those of the scene. */
  localToGlobal({ x, y }: Point, top: Node | null = null): Point {
    let point = { x, y: -y };
    for (let node: Node | null = this; node && node !== top; node = node.parent) {
      node.view.updateLocalTransform();
      point = node.view.localTransform.apply(point);
    }
    return { x: point.x, y: -point.y };
  }

  /**
   * Converts a point to this node's coordinates: from those of `top`, a node above this one, or by default from those
   * of the scene.
   */
  globalToLocal(point: Point, top: Node | null = null): Point {
    const above = this.parent && this.parent !== top ? this.parent.globalToLocal(point, top) : point;
    return this.fromParent(above);
  }

  private fromParent({ x, y }: Point): Point {
    this.view.updateLocalTransform();
    const point = this.view.localTransform.applyInverse({ x, y: -y });
    return { x: point.x, y: -point.y };
  }

  /**
   * Returns the frontmost touchable node at a point: this node or one of its descendants. The point is in the parent's
   * coordinates.
   */
  hitTest(point: Point): Node | null {
    if (!this._active || !this.touchable || this.scaleX === 0 || this.scaleY === 0) return null;
    const { x, y } = this.fromParent(point);
    if (this.clipsTouches && !this.contains(x, y)) return null;
    const children = this.drawnChildren;
    for (let index = children.length - 1; index >= 0; index--) {
      const hit = children[index]!.hitTest({ x, y });
      if (hit) return hit;
    }
    return (this.hitSelf ? this.hitSelf(x, y) : this.owner?.hitSelf?.(x, y)) ? this : null;
  }

  /** Whether a point in the node's coordinates is inside its area. */
  contains(x: number, y: number) {
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    return x >= left && x < left + this._width && y > bottom && y <= bottom + this._height;
  }

  // Drawing order of the children

  /** Adds a PixiJS object that belongs to the node itself, and draws it behind the node's children. */
  addContent(view: Container) {
    this.contents = [...this.contents, view];
    this.view.addChild(view);
    if (this.isGrey) paintGrey(view, true);
    this.sortSoon();
  }

  /** Marks the children for sorting before the next frame is drawn. */
  sortSoon() {
    this.sorted = true;
    this.view.sortableChildren = true;
    this.view.sortDirty = true;
    const group = this.view.renderGroup ?? this.view.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** Sorts the children's views. Called by the view before drawing. */
  orderViews() {
    const { view } = this;
    view.sortDirty = false;
    const ordered = [...this.contents, ...this.drawnChildren.map((child) => child.view)];
    for (let index = 0; index < ordered.length; index++) view.children[index] = ordered[index]!;
  }
}

const byOrder = (a: Node, b: Node) => a.order - b.order;

const componentClasses = new Map<string, new () => Component>();

/** Registers a component class, so that `addComponent` finds it by name. */
export function registerComponent(kind: new () => Component, name = kind.name) {
  componentClasses.set(name, kind);
}
