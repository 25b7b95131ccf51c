import { type Container, ViewContainer } from "pixi.js";
import type { Component } from "./Component";
import { Emitter } from "./Emitter";
import { paintGrey } from "./grey";
import { reportError } from "./log";
import { NodeView } from "./pixiViews";
import type { Touch } from "./Touches";
import { later, Tween } from "./Tween";

export interface Point {
  x: number;
  y: number;
}

/** Whoever places a node and speaks for it: the UI object on top of it. */
export interface NodeOwner {
  /** Whether the node itself takes a touch at a point of its own space, where it has no say of its own. */
  hitSelf?(x: number, y: number): boolean;
  /** A pointer over it becomes a hand. */
  readonly hasHandCursor?: boolean;
  /** The node has become active in the scene, or no longer is. */
  onActive?(active: boolean): void;
  /** A touch reached the node, or bubbled up to it. */
  onTouch?(event: string, touch: Touch): void;
}

/** What a node tells those who listen to it, at once and also when a tween is the cause. */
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

/** Most nodes have no components and nothing to draw besides their view. */
const none: readonly never[] = [];

/**
 * A thing of the scene. y grows upward and angles turn counter-clockwise; PixiJS, which draws the node's
 * `view`, has both the other way round, and this class is the one place where the sign changes.
 */
export class Node extends Emitter {
  name: string;
  parent: Node | null = null;
  owner: NodeOwner | null = null;
  /** Under which key assets loaded for this node are booked. */
  belong?: string = undefined;
  /** Touches reach this node and those below it. */
  touchable = true;
  /** Touches that would reach this node or those below it are lost. */
  swallowsTouches = false;
  /** Whether the node itself takes a touch at a point of its own space. Without it only its children do. */
  hitSelf?: (x: number, y: number) => boolean = undefined;
  /** By how much it stands enlarged for good, not only while it swells. Letters below are painted for that size. */
  permanentScale = 1;
  /** Children outside this node's own area take no touches, as they are not drawn there. */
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
  /** It, or something above it, is grey. */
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

  /** How many have been made so far. */
  static get createdCount() {
    return lastUuid;
  }

  /** How often one has come into the scene so far. */
  static get activationCount() {
    return activations;
  }

  /** Gone after destruction. */
  get uuid() {
    return this.life === "dead" ? undefined : `node-${this.number}`;
  }

  get isValid() {
    return this.life === "alive";
  }

  // Place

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

  /** Both at once; reads the horizontal one. */
  get scale() {
    return this.scaleX;
  }
  set scale(value: number) {
    this.setScale(value, value);
  }

  /** By how much it is drawn higher than it stands. */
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

  /** Degrees, counter-clockwise, read back as set. */
  get angle() {
    return this._angle;
  }
  set angle(value: number) {
    this._angle = value;
    if (this.life === "dead") return;
    this.view.rotation = (-value * Math.PI) / 180;
    if (this.hasListener(NodeEvent.Rotation)) this.emit(NodeEvent.Rotation, this);
  }

  /** Degrees by which the upright lines lean to the right. */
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

  /** The point of the node's area that stands at its position: 0, 0 is the lower left corner. */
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

  /** For nodes that draw something: their area has changed. */
  protected onResize() {}

  // Look

  /** 0 to 255. */
  get opacity() {
    return Math.round(this.view.alpha * 255);
  }
  set opacity(value: number) {
    this.view.alpha = Math.min(Math.max(value, 0), 255) / 255;
  }

  /** Multiplies the colours of the node and all below it. */
  get color() {
    return this.view.tint;
  }
  set color(value: number | string) {
    this.view.tint = value;
  }

  /** Without colour, like everything below it. */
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

  /** In front of siblings with a lower one; equal ones stand in the order of adding. */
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

  /** Switched off, the node and all below it live on as ever, and only the drawing leaves them out. */
  set isDrawn(value: boolean) {
    this.view.renderable = value;
  }

  /** A node that has just been hidden is drawn for some seconds more, as it stood last. */
  keepDrawn(seconds: number) {
    this.view.visible = true;
    later(seconds, () => (this.view.visible = this._active));
  }

  /** Whether the node stands in the scene with nothing above it hidden. Only then it is drawn and updated. */
  get activeInHierarchy() {
    return this._activeInHierarchy;
  }

  /** For nodes that care: they have become active in the scene, or no longer are. */
  protected onActive?(active: boolean): void;

  /** Makes this node the top of the scene. */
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

  // Family

  /** In the order of adding. */
  get children(): readonly Node[] {
    return this.nodes;
  }

  /** From back to front, as they are drawn. */
  get drawnChildren(): readonly Node[] {
    return this.nodes.some((child) => child._order !== 0) ? [...this.nodes].sort(byOrder) : this.nodes;
  }

  addChild<Child extends Node>(child: Child, index = this.nodes.length): Child {
    if (this.life !== "alive" || !child.isValid) return child;
    if ((child as Node) === this || child.isAbove(this))
      throw new Error(`${child.name} can't stand below itself`);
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

  /** Moves a child to another place among its siblings. */
  setChildIndex(child: Node, index: number) {
    const from = this.nodes.indexOf(child);
    if (from < 0 || from === index) return;
    this.nodes.splice(from, 1);
    this.nodes.splice(index, 0, child);
    this.sortSoon();
  }

  getChildByName(name: string): Node | null {
    return this.nodes.find((child) => child.name === name) ?? null;
  }

  /** Leaves the parent. What stands still meanwhile goes on when the node comes back: pools rely on it. */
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

  /** For pooled things that must run out before they go. Called once, while the node is still whole. */
  onPreDestroy?(): void;

  /** Takes the node and all below it away for good. What was booked on it can still be called, without effect. */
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

  /** Frees what the graphics card holds. The view stays readable: late callers still ask it for a position. */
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

  get allComponents(): readonly Component[] {
    return this.components;
  }

  /** Called by a component that is being destroyed. */
  forgetComponent(component: Component) {
    this.components = this.components.filter((other) => other !== component);
  }

  // Spaces

  /** A point of this node's space in the space of a node above it, or of the scene. */
  localToGlobal({ x, y }: Point, top: Node | null = null): Point {
    let point = { x, y: -y };
    for (let node: Node | null = this; node && node !== top; node = node.parent) {
      node.view.updateLocalTransform();
      point = node.view.localTransform.apply(point);
    }
    return { x: point.x, y: -point.y };
  }

  /** A point of the scene, or of the space of a node above this one, in this node's space. */
  globalToLocal(point: Point, top: Node | null = null): Point {
    const above = this.parent && this.parent !== top ? this.parent.globalToLocal(point, top) : point;
    return this.fromParent(above);
  }

  private fromParent({ x, y }: Point): Point {
    this.view.updateLocalTransform();
    const point = this.view.localTransform.applyInverse({ x, y: -y });
    return { x: point.x, y: -point.y };
  }

  /** The frontmost node that takes a touch at a point of the parent's space. */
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

  /** Whether a point of the node's space lies in its own area. */
  contains(x: number, y: number) {
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    return x >= left && x < left + this._width && y > bottom && y <= bottom + this._height;
  }

  // Drawing order

  /** Adds what the node itself draws, behind its children. */
  addContent(view: Container) {
    this.contents = [...this.contents, view];
    this.view.addChild(view);
    if (this.isGrey) paintGrey(view, true);
    this.sortSoon();
  }

  /** Some time before the next frame is drawn, the children are put in order. */
  sortSoon() {
    this.sorted = true;
    this.view.sortableChildren = true;
    this.view.sortDirty = true;
    const group = this.view.renderGroup ?? this.view.parentRenderGroup;
    if (group) group.structureDidChange = true;
  }

  /** Called by the view when it is time to sort. */
  orderViews() {
    const { view } = this;
    view.sortDirty = false;
    const ordered = [...this.contents, ...this.drawnChildren.map((child) => child.view)];
    for (let index = 0; index < ordered.length; index++) view.children[index] = ordered[index]!;
  }
}

const byOrder = (a: Node, b: Node) => a.order - b.order;

const componentClasses = new Map<string, new () => Component>();

/** Lets nodes take components of this class by name. */
export function registerComponent(kind: new () => Component, name = kind.name) {
  componentClasses.set(name, kind);
}
