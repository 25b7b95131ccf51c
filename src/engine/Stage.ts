import { Container, Rectangle, type RenderGroup, type TextureSource, WebGLRenderer } from "pixi.js";
import { Clock, FramePhase } from "./Clock";
import type { Canvas } from "./canvas";
import { FrameLimiter } from "./FrameLimiter";
import { FrameStatistics } from "./FrameStatistics";
import { addGreyToShader } from "./grey";
import { reportError } from "./log";
import { monotonicNow } from "./monotonicNow";
import { Node } from "./Node";
import { Picture } from "./Picture";
import { batchEverythingWithSkeletons } from "./skeleton/SkeletonBatcher";
import { Touches } from "./Touches";
import { Label } from "./text/Label";
import { setUploadQueue } from "./textures";

/** Letters of more pixels per unit than this look no better, and cost much. */
const SHARPEST = 3;

/** New letters that are painted in a frame, and what making or showing a node takes of that. A weak phone needs some 25 ms for it. */
const LETTERS_A_FRAME = 50;
const LETTERS_A_NODE = 0.3;

/** A thrifty frame is followed by a rest so many times as long, in milliseconds at most the other. */
const REST = 6;
const LONGEST_REST = 150;

/** Milliseconds that a frame may begin after its time. Who has missed more has slept. */
const LATEST = 1000;

/** No landscape reaches further up. What a window is higher than this, in shares of its width, stays the page's own. */
const TALLEST = 21 / 9;

/** Pixels that a wheel turns for a line of text. */
const LINE = 32;

/**
 * The screen and what stands on it. The design size always fits: a wider screen keeps the height and shows
 * more at the sides, a taller one keeps the width and shows more above and below.
 */
export class Stage {
  readonly scene = new Node("Canvas");
  /** Top of the UI, at the upper edge, moved to the middle of a wide screen. */
  readonly root = this.scene.addChild(new Node("root"));
  readonly touches = new Touches(this.scene);
  /** Size of the frame in the device's pixels; absent without a screen. */
  canvasSize?: { width: number; height: number };
  /** What can be seen, in units of the design. */
  width: number;
  height: number;
  /** Device pixels per unit. */
  scale = 1;
  private readonly view = new Container();
  private renderer?: WebGLRenderer;
  private statistics?: FrameStatistics;
  private readonly listeners = new Set<() => void>();
  /** As of the last frame. */
  private nodeWork = 0;
  private hadNoRation = false;
  /** Milliseconds that the last frame has taken. */
  private lastWork = 0;
  private readonly apart: Node[] = [];
  /** Pictures that the graphics card doesn't know yet. It gets one a frame. */
  private readonly arrivals: TextureSource[] = [];
  private ends: (() => void)[] = [];

  constructor(
    readonly designWidth = 720,
    readonly designHeight = 1280,
  ) {
    this.width = designWidth;
    this.height = designHeight;
    this.view.addChild(this.scene.view);
    this.scene.becomeScene();
    this.fit(designWidth, designHeight);
  }

  /** Lays the scene out for a frame of this many pixels. */
  fit(width: number, height: number) {
    const wide = width / height > this.designWidth / this.designHeight;
    this.width = wide ? (this.designHeight * width) / height : this.designWidth;
    this.height = wide ? this.designHeight : (this.designWidth * height) / width;
    this.scale = width / this.width;
    this.view.scale.set(this.scale);
    this.view.y = height;
    this.root.setPosition((this.width - this.designWidth) / 2, this.height);
    for (const listener of this.listeners) listener();
  }

  onFit(listener: () => void) {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  /** Draws on a canvas of the page, in every frame, until the answer is called. */
  async show(canvas: HTMLCanvasElement) {
    await this.attach(canvas);
    this.followPointer(canvas);
    this.ends.push(Clock.onFrame(() => this.drawFrame(), FramePhase.Draw));
    this.run();
    return () => this.hide();
  }

  /** Takes a canvas to draw on, and leaves frames and drawing to the caller. */
  async attach(canvas: HTMLCanvasElement) {
    const renderer = new WebGLRenderer();
    await renderer.init({
      canvas,
      antialias: false,
      backgroundColor: 0x15212b,
      preference: "webgl",
      // Fingers are found by our own touches, and nothing takes filters.
      skipExtensionImports: true,
    } as never);
    addGreyToShader(renderer.limits.maxBatchableTextures);
    batchEverythingWithSkeletons(renderer);
    this.renderer = renderer;
    setUploadQueue(this.arrivals);
    // A group notes every view that changes and holds it until the next drawing, so there is none without a screen.
    this.view.enableRenderGroup();
    for (const { view } of this.apart) view.enableRenderGroup();
    canvas.style.touchAction = "none";
    canvas.addEventListener("webglcontextlost", (event) => {
      event.preventDefault();
      reportError("the graphics card has lost the picture; it is drawn again when the card is back");
    });
    canvas.addEventListener("webglcontextrestored", () => {
      // PixiJS still believes that the card knows what was last bound, and what the scene's batches hold.
      renderer.resetState();
      const renew = (group: RenderGroup) => {
        group.structureDidChange = true;
        group.renderGroupChildren.forEach(renew);
      };
      renew(this.view.renderGroup);
    });
    this.followSize(canvas);
  }

  /**
   * Gives a node batches of its own for good, so that they stay while windows open above it. PixiJS keeps them up to date
   * while the node is hidden, but not for hidden children.
   */
  enableRenderGroup(node: Node) {
    this.apart.push(node);
    if (this.renderer) node.view.enableRenderGroup();
  }

  get showsStatistics() {
    return !!this.statistics;
  }
  set showsStatistics(value: boolean) {
    if (value === this.showsStatistics) return;
    this.statistics?.end();
    this.statistics = value ? new FrameStatistics(this.scene) : undefined;
  }

  /** Frames a second, at most. */
  frameRate = 60;
  /** Something is awaited that matters more than smooth frames: each is followed by a rest in which the device works on that. */
  isThrottled = false;

  /** One of many frames: what would hold it up is left for the next. */
  drawFrame() {
    const work = Node.createdCount + Node.activationCount - this.nodeWork;
    // Texts never wait twice in a row for other work. But what has been made is drawn first now, so only one is painted.
    const ration = this.hadNoRation ? 1 : LETTERS_A_FRAME - work * LETTERS_A_NODE;
    this.hadNoRation = ration <= 0;
    this.draw(ration);
  }

  /** With all texts, unless there is a ration of new letters. */
  draw(ration?: number) {
    const { renderer } = this;
    if (!renderer) return;
    this.nodeWork = Node.createdCount + Node.activationCount;
    Label.paintWaiting(ration);
    // All pictures of a new screen at once would hold up the frame in which it comes.
    const arrival = this.arrivals.shift();
    if (arrival?.resource) renderer.texture.initSource(arrival);
    renderer.render({ container: this.view });
  }

  /** A picture of a node, or of all that can be seen; nothing without a screen. */
  capture(node?: Node): Canvas | undefined {
    Label.paintWaiting();
    const target = node?.view ?? this.view;
    const frame = node ? undefined : new Rectangle(0, -this.height, this.width, this.height);
    return this.renderer?.extract.canvas({ target, frame, resolution: this.scale }) as Canvas | undefined;
  }

  /**
   * A still of what a node shows now, in the node's place, which it may outlast. It covers the screen `reach` times,
   * has a pixel for each unit, and frees its room on the graphics card when it is destroyed. Nothing without a screen.
   */
  snapshot(node: Node, reach = 1): Picture | undefined {
    const { parent, view } = node;
    if (!this.renderer || !parent || !node.activeInHierarchy) return undefined;
    const middle = { x: this.width / 2, y: this.height / 2 };
    const from = node.globalToLocal({ x: middle.x * (1 - reach), y: middle.y * (1 + reach) });
    const to = node.globalToLocal({ x: middle.x * (1 + reach), y: middle.y * (1 - reach) });
    const frame = new Rectangle(from.x, -from.y, to.x - from.x, from.y - to.y);
    Label.paintWaiting(0);
    const texture = this.renderer.generateTexture({ target: view, frame, resolution: 1 });
    // Drawing it by itself has made it a group, whose batches nothing else could join.
    view.disableRenderGroup();
    const still = new Picture("still", texture);
    still.touchable = false;
    still.order = node.order;
    still.onPreDestroy = () => {
      still.show(null);
      texture.destroy(true);
    };
    still.setSize(this.width * reach, this.height * reach);
    still.position = parent.globalToLocal(middle);
    return parent.addChild(still, parent.children.indexOf(node));
  }

  /** Ends drawing; the scene stays. */
  hide() {
    for (const end of this.ends) end();
    this.ends = [];
    setUploadQueue(undefined);
    this.renderer?.destroy();
    this.renderer = undefined;
  }

  private run() {
    const pace = new FrameLimiter();
    let last = performance.now();
    // Only the date goes on while the device sleeps.
    let lastTime = monotonicNow();
    let request = 0;
    let rest: ReturnType<typeof setTimeout> | undefined;
    const ask = () => {
      request = requestAnimationFrame(frame);
    };
    const frame = (now: number) => {
      if (!this.isThrottled) ask();
      else rest = setTimeout(ask, Math.min(REST * this.lastWork, LONGEST_REST));
      if (!pace.shouldDraw(now, this.frameRate)) return;
      const start = performance.now();
      const time = monotonicNow();
      const slept = time - lastTime - (now - last);
      Clock.tick((now - last + (slept > LATEST ? slept : 0)) / 1000);
      this.lastWork = performance.now() - start;
      this.statistics?.count(this.lastWork);
      last = now;
      lastTime = time;
    };
    ask();
    this.ends.push(() => {
      cancelAnimationFrame(request);
      clearTimeout(rest);
    });
  }

  private followSize(canvas: HTMLCanvasElement) {
    let waiting: ReturnType<typeof setTimeout> | undefined;
    let seenRatio = 0;
    const resize = () => {
      waiting = undefined;
      seenRatio = window.devicePixelRatio;
      const ratio = Math.min(seenRatio || 1, 3);
      const room = canvas.parentElement!.getBoundingClientRect();
      const box = { width: room.width, height: Math.min(room.height, room.width * TALLEST) };
      const [width, height] = [Math.round(box.width * ratio), Math.round(box.height * ratio)];
      if (!width || !height) return;
      this.canvasSize = { width, height };
      this.renderer?.resize(width, height);
      canvas.style.width = `${box.width}px`;
      canvas.style.height = `${box.height}px`;
      canvas.style.position = "relative";
      canvas.style.top = `${Math.floor((room.height - box.height) / 2)}px`;
      this.fit(width, height);
      Label.sharpen(Math.min(this.scale, SHARPEST), this.scene);
      // A canvas of a new size is empty.
      this.draw();
    };
    const resizeSoon = () => {
      waiting ??= setTimeout(resize, 100);
    };
    const observer = new ResizeObserver(resizeSoon);
    resize();
    observer.observe(canvas.parentElement!);
    // On another display the same size may have more pixels, or fewer.
    const stopWatching = Clock.onFrame(() => {
      if (window.devicePixelRatio !== seenRatio) resizeSoon();
    });
    this.ends.push(() => {
      observer.disconnect();
      stopWatching();
      clearTimeout(waiting);
    });
  }

  private followPointer(canvas: HTMLCanvasElement) {
    const at = (event: MouseEvent): [number, number] => {
      const box = canvas.getBoundingClientRect();
      return [
        ((event.clientX - box.left) / box.width) * this.width,
        this.height - ((event.clientY - box.top) / box.height) * this.height,
      ];
    };
    const { touches } = this;
    const listen = <Name extends keyof HTMLElementEventMap>(
      name: Name,
      listener: (event: HTMLElementEventMap[Name]) => void,
    ) => {
      canvas.addEventListener(name, listener, { passive: false });
      this.ends.push(() => canvas.removeEventListener(name, listener));
    };
    // Whoever turns to another window or page lets go of a button where nobody hears it.
    const letGo = () => touches.cancelAll();
    window.addEventListener("blur", letGo);
    this.ends.push(() => window.removeEventListener("blur", letGo));
    // A long press is a gesture of the game, not a wish for the browser's menu.
    listen("contextmenu", (event) => event.preventDefault());
    listen("pointerdown", (event) => {
      if (event.button !== 0) return;
      canvas.setPointerCapture(event.pointerId);
      touches.begin(event.pointerId, ...at(event), event.timeStamp);
    });
    listen("pointermove", (event) => {
      touches.move(event.pointerId, ...at(event), event.timeStamp);
      canvas.style.cursor = touches.isOverButton ? "pointer" : "default";
    });
    listen("pointerup", (event) => touches.end(event.pointerId, ...at(event), event.timeStamp));
    listen("pointercancel", (event) => touches.cancel(event.pointerId, ...at(event)));
    listen("wheel", (event) => {
      event.preventDefault();
      const way = event.deltaY || event.deltaX;
      // Some browsers count in lines.
      const pixels = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? way * LINE : way;
      touches.wheel(...at(event), (pixels / canvas.clientWidth) * this.width);
    });
  }
}
