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

/** Controls a node, such as the UI object that it belongs to. */
export interface NodeOwner {
  /** In the node's coordinates. */
  hitSelf?(x: number, y: number): boolean;
  readonly hasHandCursor?: boolean;
  /** Called when `activeInHierarchy` changes. */
  onActive?(active: boolean): void;
  /** Also called for touches that bubble up from children. */
  onTouch?(event: string, touch: Touch): void;
}

/** Sent immediately, also for each step of a tween. */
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

/** Shared by all nodes without components or additional views, to save memory. */
const none: readonly never[] = [];

/**
 * A node of the scene tree. y points up and angles are counter-clockwise. PixiJS, which draws the node's `view`, uses
 * the opposite of both; this class converts. Colour, visibility and `touchable` also apply to the children.
 */
export class Node extends EventEmitter {
  name: string;
  parent: Node | null = null;
  owner: NodeOwner | null = null;
  /** Owner of this node's assets, such as a screen's id. They are freed some time after it has closed. */
  belong?: string = undefined;
  touchable = true;
  /** Touches on this node or its children are ignored, and don't reach anything behind either. */
  swallowsTouches = false;
  /** Also gets quick taps that were meant for what it has covered, and ignores them itself. */
  takesStrayTaps = false;
  /** Replaces the `owner`'s. Without both, only children can be hit. */
  hitSelf?: (x: number, y: number) => boolean = undefined;
  /**
   * The lasting part of `scale`, without animations; at least 1. Texts inside are painted in the resolution that it
   * needs.
   */
  permanentScale = 1;
  /** Children can't be touched outside the node's area, because they are clipped there. */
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
  /** Itself, or through a parent. */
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

  static get createdCount() {
    return lastUuid;
  }

  static get activationCount() {
    return activations;
  }

  get uuid() {
    return this.life === "dead" ? undefined : `node-${this.number}`;
  }

  get isValid() {
    return this.life === "alive";
  }

  // Position, size and rotation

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

  /** Degrees. */
  get angle() {
    return this._angle;
  }
  set angle(value: number) {
    this._angle = value;
    if (this.life === "dead") return;
    this.view.rotation = (-value * Math.PI) / 180;
    if (this.hasListener(NodeEvent.Rotation)) this.emit(NodeEvent.Rotation, this);
  }

  /** Degrees by which vertical lines lean to the right. */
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

  /** As fractions of the size: 0, 0 is the lower left corner. */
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

  /** Also called when the anchor has changed. For nodes that draw something themselves. */
  protected onResize() {}

  // Opacity, colour and visibility

  /** From 0 to 255. */
  get opacity() {
    return Math.round(this.view.alpha * 255);
  }
  set opacity(value: number) {
    this.view.alpha = Math.min(Math.max(value, 0), 255) / 255;
  }

  /** Multiplies the picture's own colours. */
  get color() {
    return this.view.tint;
  }
  set color(value: number | string) {
    this.view.tint = value;
  }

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

  /** Among siblings: higher values are in front, equal ones in the order of `children`. */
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

  /** If false, the node is invisible, but updates and touches continue. */
  set isDrawn(value: boolean) {
    this.view.renderable = value;
  }

  get isDrawnInHierarchy(): boolean {
    return this.view.renderable && (this.parent?.isDrawnInHierarchy ?? true);
  }

  /** For a node that has just been hidden. */
  keepDrawn(seconds: number) {
    this.view.visible = true;
    later(seconds, () => (this.view.visible = this._active));
  }

  /** In the scene, and hidden neither itself nor through a parent. Only then do its components and tweens run. */
  get activeInHierarchy() {
    return this._activeInHierarchy;
  }

  protected onActive?(active: boolean): void;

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

  // Parent and children

  /** Not in drawing order: see `drawnChildren`. */
  get children(): readonly Node[] {
    return this.nodes;
  }

  /** From back to front. */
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

  setChildIndex(child: Node, index: number) {
    const from = this.nodes.indexOf(child);
    if (from < 0 || from === index) return;
    this.nodes.splice(from, 1);
    this.nodes.splice(index, 0, child);
    this.sortSoon();
  }

  /**
   * Doesn't destroy the node, so object pools can use it again. Its tweens and timers pause until it is added again.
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

  /** Called once, while the node is still intact. Here its pooled objects can be returned to their pools. */
  onPreDestroy?(): void;

  /** Later calls of its methods don't fail. */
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

  /** Frees GPU resources. The view itself stays readable, because late callers may still ask for its position. */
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

  /** Called by the component when it is destroyed. */
  forgetComponent(component: Component) {
    this.components = this.components.filter((other) => other !== component);
  }

  // Coordinates and hit tests

  /** To the coordinates of `top`, a node above this one, or by default to those of the scene. */
  localToGlobal({ x, y }: Point, top: Node | null = null): Point {
    let point = { x, y: -y };
    for (let node: Node | null = this; node && node !== top; node = node.parent) {
      node.view.updateLocalTransform();
      point = node.view.localTransform.apply(point);
    }
    return { x: point.x, y: -point.y };
  }

  /** `point`: in the coordinates of `top`. */
  globalToLocal(point: Point, top: Node | null = null): Point {
    const above = this.parent && this.parent !== top ? this.parent.globalToLocal(point, top) : point;
    return this.fromParent(above);
  }

  private fromParent({ x, y }: Point): Point {
    this.view.updateLocalTransform();
    const point = this.view.localTransform.applyInverse({ x, y: -y });
    return { x: point.x, y: -point.y };
  }

  /** `point`: in the parent's coordinates. */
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

  /** In the node's coordinates. */
  contains(x: number, y: number) {
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    return x >= left && x < left + this._width && y > bottom && y <= bottom + this._height;
  }

  // Drawing order

  /** A PixiJS object of the node itself, drawn behind its children. */
  addContent(view: Container) {
    this.contents = [...this.contents, view];
    this.view.addChild(view);
    if (this.isGrey) paintGrey(view, true);
    this.sortSoon();
  }

  /** Before the next frame is drawn. */
  sortSoon() {
    this.sorted = true;
    this.view.sortableChildren = true;
    this.view.sortDirty = true;
    const group = this.view.renderGroup ?? this.view.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** Called by the view before drawing. */
  orderViews() {
    const { view } = this;
    view.sortDirty = false;
    const ordered = [...this.contents, ...this.drawnChildren.map((child) => child.view)];
    for (let index = 0; index < ordered.length; index++) view.children[index] = ordered[index]!;
  }
}

const byOrder = (a: Node, b: Node) => a.order - b.order;

const componentClasses = new Map<string, new () => Component>();

/** Lets `addComponent` find the class by name. */
export function registerComponent(kind: new () => Component, name = kind.name) {
  componentClasses.set(name, kind);
}
