/*
 * Builds a component from its design and keeps its children in step in two places: `objects` holds
 * the UI order, and `container` holds their nodes. `construct` sets size and clipping, creates
 * controllers and children, connects these with each other, and only then applies the controllers'
 * pages and measures the content. Later changes go through `childChanged`, which gathers them into
 * one measurement per frame, whose result becomes the content size of the scroll pane. Subclasses
 * join in through `onConstruct`, `isMeasured` and `measureContent`.
 */
import { Graphics } from "pixi.js";
import { Clock, FramePhase, Node, reportError, reportMissing, type Touch, type TouchKind } from "#engine";
import { createChild } from "./factory";
import { relate } from "./layoutRelations";
import type { ChildData, ComponentData } from "./packageFormat";
import type { UIPackage } from "./packages";
import { UIController } from "./UIController";
import type { ListenerKey } from "./UIEventTarget";
import type { UIGroup } from "./UIGroup";
import { UIObject } from "./UIObject";
import { UIScrollPane } from "./UIScrollPane";
import type { UIText } from "./UIText";
import { UITransition } from "./UITransition";

export type ChildrenOrder = "ascent" | "descent" | "arch";

/** Screens, windows and most of their parts are components. */
export class UIComponent extends UIObject {
  readonly controllers: UIController[] = [];
  readonly transitions: UITransition[] = [];
  /** Children by name. Their types are known if the component has the type `Part`. */
  ui: object = {};
  /** Parent node of the children. Differs from `node` if the content can scroll or is clipped. */
  container: Node = this.node;
  /** The whole area takes touches, not only the children. */
  opaque = true;
  /** Has no effect: the renderer batches as much as possible anyway. */
  isBatched = false;
  scrollPane: UIScrollPane | null = null;
  /**
   * The order here gives the child indices. The nodes in `container` follow the same order, but
   * other nodes may lie between them.
   */
  private readonly objects: UIObject[] = [];
  private renderOrder: ChildrenOrder = "ascent";
  private apex = 0;
  private clip?: Graphics;
  /**
   * True from the request for a measurement until the measurement is done.
   */
  private boundsDirty = false;

  // Children

  get children(): readonly UIObject[] {
    return this.objects;
  }

  get numChildren() {
    return this.objects.length;
  }

  addChild<Child extends UIObject>(child: Child, index = this.objects.length): Child {
    // If either of the two has been disposed of, the child comes back without having been added.
    if (!this.isValid || !child.isValid) return child;
    if (child.parent === this) {
      // A child that is already here is only moved. The number of children doesn't grow, so with 3
      // of them the last index is 2.
      this.setChildIndex(child, Math.min(index, this.objects.length - 1));
      return child;
    }
    // Detached first, so that the former parent drops it from its own list and is told about the
    // change.
    child.removeFromParent();
    child.parent = this;
    const place = Math.max(0, Math.min(index, this.objects.length));
    // The parent node may also contain engine nodes, so insert the child right before the next UI object.
    const next = this.objects[place];
    // `next` has to be looked up before this splice, since afterwards its place holds the child
    // itself.
    this.objects.splice(place, 0, child);
    this.container.addChild(child.node, next ? this.container.children.indexOf(next.node) : undefined);
    this.refreshRenderOrder();
    this.childChanged();
    return child;
  }

  addChildAt<Child extends UIObject>(child: Child, index: number) {
    return this.addChild(child, index);
  }

  removeChild<Child extends UIObject>(child: Child, dispose = false): Child {
    const index = this.objects.indexOf(child);
    if (index >= 0) {
      this.objects.splice(index, 1);
      child.parent = null;
      child.node.removeFromParent();
      this.refreshRenderOrder();
      this.childChanged();
    }
    // Disposes of the child even if it wasn't in this component.
    if (dispose) child.dispose();
    return child;
  }

  removeChildAt(index: number, dispose = false) {
    const child = this.objects[index];
    return child ? this.removeChild(child, dispose) : null;
  }

  removeChildren(dispose = false) {
    // Walks over a copy, because `removeChild` shortens `objects` on the way.
    for (const child of [...this.objects].reverse()) this.removeChild(child, dispose);
  }

  /** By name, or a deeper one by a path: "frame.title" or "frame/title". */
  getChild<Child extends UIObject = UIObject>(path: string): Child | null {
    // A direct child with exactly this name wins, even if the name contains a dot or slash.
    for (const child of this.objects) if (child.name === path) return child as Child;
    // Splits at the first separator: "frame.title/icon" looks for "frame" here and for
    // "title/icon" in it. If the part found on the way isn't a component, the result is null.
    const end = path.search(/[./]/);
    if (end < 0) return null;
    const next = this.getChild(path.slice(0, end));
    return next instanceof UIComponent ? next.getChild(path.slice(end + 1)) : null;
  }

  getChildAt<Child extends UIObject = any>(index: number): Child | null {
    return (this.objects[index] as Child) ?? null;
  }

  getChildIndex(child: UIObject) {
    return this.objects.indexOf(child);
  }

  setChildIndex(child: UIObject, index: number) {
    const from = this.objects.indexOf(child);
    if (from < 0 || from === index) return;
    this.objects.splice(from, 1);
    // The child has been taken out already, so this is the object that will follow it at its new
    // place.
    const next = this.objects[index];
    this.objects.splice(index, 0, child);
    const nodes = this.container.children;
    const place = next ? nodes.indexOf(next.node) : nodes.length - 1;
    // The child's node is still among the nodes. If it lies before its goal, taking it out moves
    // the goal down by one. To move A in A B C D to index 2, D is next at 3, and 3 - 1 = 2 gives B
    // C A D.
    this.container.setChildIndex(child.node, place - (nodes.indexOf(child.node) < place && next ? 1 : 0));
    this.refreshRenderOrder();
  }

  isAncestorOf(object: UIObject | null) {
    // Starts at the object's parent, so a component isn't its own ancestor, and null gives false.
    for (let ancestor = object?.parent; ancestor; ancestor = ancestor.parent)
      if ((ancestor as UIObject) === this) return true;
    return false;
  }

  get childrenRenderOrder() {
    return this.renderOrder;
  }

  /**
   * @published
   * Drawing order of the children without a `sortingOrder`: the last one in front, the first one, or the one at index
   * `apex`.
   */
  setChildrenRenderOrder(order: ChildrenOrder, apex = 0) {
    this.renderOrder = order;
    this.apex = apex;
    this.refreshRenderOrder(true);
  }

  private refreshRenderOrder(force = false) {
    // The plain order needs no sorting numbers. `force` is for switching back to it, when the
    // negative numbers of another order must return to 0.
    if (this.renderOrder === "ascent" && !force) return;
    this.objects.forEach((child, index) => {
      // With 5 children and `apex` 2, "arch" gives -2, -1, 0, -1, -2, which puts the middle one in
      // front.
      const order = { ascent: 0, descent: -index, arch: -Math.abs(index - this.apex) }[this.renderOrder];
      // The numbers assigned here are never positive, so a positive one was set elsewhere and is
      // kept.
      if (child.sortingOrder <= 0) child.sortingOrder = order;
    });
  }

  // Controllers and transitions

  getController(name: string): UIController | null {
    return this.controllers.find((controller) => controller.name === name) ?? null;
  }

  applyController(controller: UIController, animate = false) {
    // Uses a copy, so that children may be added or removed while the page changes.
    for (const child of [...this.objects]) child.controllerChanged(controller, animate);
  }

  getTransition(name: string): UITransition | null {
    return this.transitions.find((transition) => transition.name === name) ?? null;
  }

  /** For example `setPages({ state: "locked" })`. The names are type-checked on a `Part`. */
  setPages(pages: never) {
    for (const [name, page] of Object.entries<string | number | undefined>(pages)) {
      // An unknown controller is reported and the others are still set. A page that is undefined
      // leaves its controller as it is.
      const controller = this.getController(name);
      if (!controller)
        reportError(`${this.packageItem?.name} can't select a page`, `no controller "${name}"`);
      else if (page !== undefined) controller.select(page);
    }
  }

  pageOf(controller: never) {
    return this.getController(controller)?.selectedPage;
  }

  play(transitionName: never, onEnd?: () => void) {
    const transition = this.getTransition(transitionName);
    if (transition) transition.play(onEnd);
    else reportMissing("transition", `${transitionName} in ${this.packageItem?.name}`);
  }

  // Clipping and scrolling

  setOverflow(overflow: ComponentData["overflow"], scroll?: ComponentData["scroll"]) {
    if (!overflow || overflow === "visible") return;
    // Has to come first: it creates the parent of `container` that carries the mask, which the
    // next lines rely on.
    this.useContainer();
    this.node.clipsTouches = true;
    this.clip ??= new Graphics();
    this.container.parent!.addContent(this.clip);
    this.container.parent!.view.mask = this.clip;
    if (overflow === "scroll") this.scrollPane = new UIScrollPane(this, scroll ?? { direction: "vertical" });
    this.drawClip();
  }

  private useContainer() {
    if (this.container !== this.node) return;
    // Two nodes are needed: the outer one holds the mask and the inner one the children, so that
    // the content can move while the mask stays.
    const frame = this.node.addChild(new Node("clip"), 0);
    this.container = frame.addChild(new Node("container"));
    this.container.touchable = true;
    // Takes over the nodes of existing children in their order. `construct` sets the overflow
    // before it builds children, so there this loop finds none.
    for (const child of this.objects) this.container.addChild(child.node);
  }

  private drawClip() {
    // The mask has the size of the component, so it is drawn again after each resize. Without
    // clipping there is nothing to draw.
    this.clip?.clear().rect(0, 0, this.width, this.height).fill(0xffffff);
  }

  get viewWidth() {
    return this.width;
  }
  set viewWidth(value: number) {
    this.width = value;
  }

  get viewHeight() {
    return this.height;
  }
  set viewHeight(value: number) {
    this.height = value;
  }

  protected override onResize(widthBefore: number, heightBefore: number) {
    super.onResize(widthBefore, heightBefore);
    this.drawClip();
    this.scrollPane?.ownerResized();
  }

  /** Called before the child's own listeners. */
  childClicked(_child: UIObject) {}

  /**
   * Call this when a child was added or removed, or has changed its size or visibility. The content is measured before
   * the next frame is drawn.
   */
  childChanged() {
    if (this.boundsDirty || !this.isMeasured) return;
    this.boundsDirty = true;
    const stop = Clock.onFrame(() => {
      // Stops itself at the first call, so that each request leads to a single measurement.
      stop();
      // The component may have been disposed of since the request, or `ensureBoundsCorrect` may
      // have been called earlier, which leaves nothing to do.
      if (this.isValid) this.ensureBoundsCorrect();
    }, FramePhase.LateUpdate);
  }

  /**
   * Decides whether `childChanged` requests a measurement. Here only scrolling content needs one.
   */
  protected get isMeasured() {
    return this.scrollPane !== null;
  }

  updateBounds() {
    // Measuring may change the children. While `boundsDirty` is true, that doesn't start another measurement.
    this.boundsDirty = true;
    this.measureContent();
    this.boundsDirty = false;
  }

  ensureBoundsCorrect() {
    // Brings a pending measurement forward for code that needs the sizes right now.
    if (this.boundsDirty) this.updateBounds();
  }

  protected measureContent() {
    if (!this.scrollPane) return;
    let [right, bottom] = [0, 0];
    for (const child of this.objects) {
      if (!child.internalVisible) continue;
      // A mirrored child has a negative scale but still takes space: a left edge of 10 and a width
      // of 100 at -1.5 reach to 160.
      right = Math.max(right, child.left + child.width * Math.abs(child.scaleX));
      bottom = Math.max(bottom, child.top + child.height * Math.abs(child.scaleY));
    }
    // Rounded up, so that a fraction at the edge can still be scrolled into view.
    this.scrollPane.setContentSize(Math.ceil(right), Math.ceil(bottom));
  }

  /** Each arrow is visible while the content can be scrolled in its direction. */
  setArrow(arrows: {
    leftArrow?: UIObject;
    rightArrow?: UIObject;
    topArrow?: UIObject;
    bottomArrowp?: UIObject;
    interval?: number;
  }) {
    const { leftArrow, rightArrow, topArrow, bottomArrowp, interval } = arrows;
    this.followScrolling(
      ARROW_KEY,
      (pane) => {
        if (leftArrow) leftArrow.visible = pane.posX > 0;
        if (rightArrow) rightArrow.visible = !pane.isRightMost;
        if (topArrow) topArrow.visible = pane.posY > 0;
        if (bottomArrowp) bottomArrowp.visible = !pane.isBottomMost;
      },
      interval,
    );
  }

  /**
   * For a picture behind the end of this list. Hidden while the list is empty, and while rows reach the picture: it
   * would show in the gaps between them.
   */
  setFooterPicture(picture: UIObject) {
    this.followScrolling(FOOTER_KEY, ({ contentHeight }) => {
      // With this list's top at 100 and a content height of 300, a picture at 400 is shown and one
      // at 399 is hidden.
      picture.visible = contentHeight > 0 && this.top + contentHeight <= picture.top;
    });
  }

  /** `interval`: seconds. */
  private followScrolling(key: ListenerKey, refresh: (pane: UIScrollPane) => void, interval = 0.2) {
    let waited = 0;
    const refreshNow = () => {
      waited = 0;
      // The pane is looked up at each refresh, and without one nothing happens.
      if (this.scrollPane) refresh(this.scrollPane);
    };
    this.addUpdateListener((dt: number) => {
      waited += dt;
      // Time adds up over the frames: with frames of 0.1 and an interval of 0.2, every second one
      // refreshes.
      if (waited >= interval) refreshNow();
    }, key);
    // Sets the right state at once instead of after the first interval.
    refreshNow();
  }

  override containsPoint(x: number, y: number) {
    // If not `opaque`, the component's own area takes no touches.
    return this.opaque && super.containsPoint(x, y);
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    super.onTouch(kind, touch);
    this.scrollPane?.onTouch(kind, touch);
  }

  // Building and title

  construct(data: ComponentData, home: UIPackage) {
    // The size comes first, because the source size and the clip are taken from it.
    this.setSize(...data.size);
    this.sourceWidth = this.width;
    this.sourceHeight = this.height;
    if (data.pivot) this.setPivot(...data.pivot);
    this.opaque = data.opaque ?? true;
    this.setOverflow(data.overflow, data.scroll);
    // Controllers exist before the children, so that these can find them while they are being
    // built.
    for (const controller of data.controllers ?? [])
      this.controllers.push(new UIController(this, controller));
    // A child that fails leaves null in its place, which keeps the indices equal to those in the
    // data. `group` refers to them.
    const children = data.children.map((child) => this.buildChild(child, home));
    const named: Record<string, UIObject> = {};
    for (const child of children) if (child?.name) named[child.name] = child;
    this.ui = named;
    const find = (name: string) => (name === "" ? this : this.getChild(name));
    // A second pass, because a group or relation may refer to a child that comes later in the
    // data.
    data.children.forEach((child, index) => {
      const object = children[index];
      if (!object) return;
      if (child.group !== undefined) object.group = children[child.group] as UIGroup;
      if (child.relations) relate(object, child.relations, find);
    });
    for (const transition of data.transitions ?? [])
      this.transitions.push(new UITransition(this, transition));
    this.onConstruct(data, home);
    // The first pages are applied only now, when children, relations and transitions are complete
    // and `onConstruct` has run.
    for (const controller of this.controllers) this.applyController(controller);
    this.updateBounds();
  }

  /** Called when the children exist. */
  protected onConstruct(_data: ComponentData, _home: UIPackage) {}

  private buildChild(data: ChildData, home: UIPackage) {
    try {
      return this.addChild(createChild(data, home));
    } catch (error) {
      // An error in one child is reported and doesn't keep the others from being built.
      reportError(`"${data.name}" of ${this.packageItem?.name} can't be built`, error);
      return null;
    }
  }

  override setup(data: ChildData) {
    super.setup(data);
    this.applyInstanceData(data);
  }

  /** Settings in the design of the parent. */
  applyInstanceData({ title, icon, pages = {} }: Pick<ChildData, "title" | "icon" | "pages">) {
    if (title !== undefined) this.text = title;
    if (icon !== undefined) this.icon = icon;
    // Pages for controllers that this component lacks are skipped without a report, unlike in
    // `setPages`.
    for (const [name, page] of Object.entries(pages)) this.getController(name)?.select(page);
  }

  protected get titleObject(): UIText | null {
    // Two names are accepted for the title, and "title" goes first. `text` reads and writes this
    // object, and without it a new text is dropped.
    return this.getChild("title") ?? this.getChild("txt_title");
  }

  override get text(): string {
    return this.titleObject?.text ?? "";
  }
  override set text(value: string) {
    const title = this.titleObject;
    if (title) title.text = value;
  }

  override get icon(): string {
    return this.getChild("icon")?.icon ?? "";
  }
  override set icon(value: string) {
    const icon = this.getChild("icon");
    if (icon) icon.icon = value;
  }

  override onActive(active: boolean) {
    super.onActive(active);
    for (const transition of this.transitions) transition.ownerActive(active);
  }

  override dispose() {
    // A second call does nothing.
    if (!this.isValid) return;
    // Transitions end while the children still exist.
    for (const transition of this.transitions) transition.end();
    this.scrollPane?.dispose();
    // Goes backwards over a copy, so that a child that leaves `objects` while being disposed of
    // doesn't cause another to be skipped.
    for (const child of [...this.objects].reverse()) child.dispose();
    for (const controller of this.controllers) controller.offAll();
    super.dispose();
    this.clip?.destroy();
  }

  /** @published */
  getScrollPane() {
    return this.scrollPane;
  }
  /** @published */
  getChildrenRenderOrder() {
    return this.childrenRenderOrder;
  }
  /** @published */
  getViewWidth() {
    return this.viewWidth;
  }
  /** @published */
  getviewHeight() {
    return this.viewHeight;
  }
  /** @published */
  getChildAutoType<Child extends UIObject = UIObject>(name: string, _type?: unknown): Child | null {
    return this.getChild(name);
  }
  /** @published */
  getChildren() {
    return this.children;
  }
  /** @published */
  setOpaque(value: boolean) {
    this.opaque = value;
  }
}

/**
 * Differs from the footer's key, so that arrows and a footer picture can follow the scrolling of
 * the same component.
 */
const ARROW_KEY = 1000;
const FOOTER_KEY = Symbol("footer picture");
