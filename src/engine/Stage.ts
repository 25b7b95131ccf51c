import { Container, Rectangle, type RenderGroup, type TextureSource, WebGLRenderer } from "pixi.js";
import { Clock, FramePhase } from "./Clock";
import type { Canvas } from "./createCanvas";
import { reportError } from "./errorReporting";
import { FrameLimiter } from "./FrameLimiter";
import { FrameStatistics } from "./FrameStatistics";
import { addGreyToShader } from "./greyShader";
import { monotonicNow } from "./monotonicNow";
import { Node } from "./Node";
import { Picture } from "./Picture";
import { batchEverythingWithSkeletons } from "./skeleton/SkeletonBatcher";
import { Touches } from "./Touches";
import { Label } from "./text/Label";
import { setUploadQueue } from "./textures";

/** Pixels per design unit. More looks no better, and is expensive. */
const MAX_TEXT_RESOLUTION = 3;

/** Of new texts, approximately. */
const CHARACTERS_PER_FRAME = 50;
/** `CHARACTERS_PER_FRAME` is lowered by this for each node created or shown since the last frame. */
const CHARACTERS_PER_NODE = 0.3;

/** Pause after a frame while drawing is throttled, as a multiple of the time that the frame took. */
const PAUSE_FACTOR = 6;
const MAX_PAUSE_MS = 150;

/** If the device's date has advanced this much more than the time of its frames, the device was asleep. */
const MIN_SLEEP_MS = 1000;

/**
 * Of the canvas, as a multiple of its width: the game's backgrounds aren't taller. In a taller window, the web page is
 * visible in the rest.
 */
const MAX_HEIGHT_RATIO = 21 / 9;

/** In pixels, for mouse wheels that report lines. */
const WHEEL_LINE_HEIGHT = 32;

/**
 * The canvas and the scene on it. The design size always fits: a wider window keeps the height and shows more at the
 * sides, a taller one keeps the width and shows more vertically.
 */
export class Stage {
  readonly scene = new Node("Canvas");
  /** Of the UI. Its origin is at the top, at the left edge of the design area, which is centred horizontally. */
  readonly root = this.scene.addChild(new Node("root"));
  readonly touches = new Touches(this.scene);
  /** In pixels; undefined without a canvas. */
  canvasSize?: { width: number; height: number };
  /** Visible area in design units. */
  width: number;
  height: number;
  /** Pixels of the canvas per design unit. */
  scale = 1;
  private readonly view = new Container();
  private renderer?: WebGLRenderer;
  private statistics?: FrameStatistics;
  private readonly listeners = new Set<() => void>();
  /** Nodes created and activated until the last frame. */
  private lastNodeWork = 0;
  private hadNoTextBudget = false;
  private readonly renderGroupNodes: Node[] = [];
  private readonly uploadQueue: TextureSource[] = [];
  private cleanups: (() => void)[] = [];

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

  /** Of the canvas, in pixels. */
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

  async show(canvas: HTMLCanvasElement) {
    await this.attach(canvas);
    this.followPointer(canvas);
    this.cleanups.push(Clock.onFrame(() => this.drawFrame(), FramePhase.Draw));
    this.run();
    return () => this.hide();
  }

  /** The caller draws the frames. */
  async attach(canvas: HTMLCanvasElement) {
    const renderer = new WebGLRenderer();
    await renderer.init({
      canvas,
      antialias: false,
      backgroundColor: 0x15212b,
      preference: "webgl",
      // Touches are handled by our own `Touches`, and no filters are used.
      skipExtensionImports: true,
    } as never);
    addGreyToShader(renderer.limits.maxBatchableTextures);
    batchEverythingWithSkeletons(renderer);
    this.renderer = renderer;
    setUploadQueue(this.uploadQueue);
    // Only with a renderer: a render group collects every changed view until the next drawing, so without drawing it
    // would grow forever.
    this.view.enableRenderGroup();
    for (const { view } of this.renderGroupNodes) view.enableRenderGroup();
    canvas.style.touchAction = "none";
    canvas.addEventListener("webglcontextlost", (event) => {
      event.preventDefault();
      reportError("the WebGL context is lost; drawing continues when the browser restores it");
    });
    canvas.addEventListener("webglcontextrestored", () => {
      // PixiJS still assumes that its GPU state and batches exist.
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
   * Keeps the node's batches while windows open above it. If the node is hidden, its children must be hidden too:
   * otherwise PixiJS keeps updating the batches.
   */
  enableRenderGroup(node: Node) {
    this.renderGroupNodes.push(node);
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

  frameRate = 60;
  /** Pauses after each frame, while something is more urgent than smooth animation, such as loading. */
  isThrottled = false;

  /** Work that would delay the frame is left for the next ones. */
  drawFrame() {
    const work = Node.createdCount + Node.activationCount - this.lastNodeWork;
    // After a frame without a budget for new texts, paint one of them, or a part of it if it is long. So new texts
    // appear even while every frame creates many nodes.
    const textBudget = this.hadNoTextBudget ? 1 : CHARACTERS_PER_FRAME - work * CHARACTERS_PER_NODE;
    this.hadNoTextBudget = textBudget <= 0;
    this.draw(textBudget);
  }

  /** `textBudget`: about how many characters of new texts to paint; without it, all. */
  draw(textBudget?: number) {
    const { renderer } = this;
    if (!renderer) return;
    this.lastNodeWork = Node.createdCount + Node.activationCount;
    Label.paintWaiting(textBudget);
    // One per frame: all those of a new screen at once would delay its first frame.
    const nextTexture = this.uploadQueue.shift();
    if (nextTexture?.resource) renderer.texture.initSource(nextTexture);
    renderer.render({ container: this.view });
  }

  /** A screenshot; undefined without a canvas. */
  capture(node?: Node): Canvas | undefined {
    Label.paintWaiting();
    const target = node?.view ?? this.view;
    const frame = node ? undefined : new Rectangle(0, -this.height, this.width, this.height);
    return this.renderer?.extract.canvas({ target, frame, resolution: this.scale }) as Canvas | undefined;
  }

  /**
   * Puts a still picture of the node directly behind it, so that its look remains when the node is hidden or destroyed.
   * The picture is `reach` times as large as the screen, with one pixel per design unit, and frees its texture when it
   * is destroyed. Undefined without a screen, or if the node isn't shown.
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
    // `generateTexture` has turned the view into a render group. Other views can't be batched with it.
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

  /** Keeps the scene. */
  hide() {
    for (const end of this.cleanups) end();
    this.cleanups = [];
    setUploadQueue(undefined);
    this.renderer?.destroy();
    this.renderer = undefined;
  }

  /** Advances the clock once per frame, at most `frameRate` times a second, until `hide` is called. */
  run() {
    const limiter = new FrameLimiter();
    let last = performance.now();
    let lastDate = monotonicNow();
    let request = 0;
    let pause: ReturnType<typeof setTimeout> | undefined;
    const requestFrame = () => {
      request = requestAnimationFrame(frame);
    };
    const pauseAfterFrame = (start: number) => {
      const cost = performance.now() - start;
      pause = setTimeout(requestFrame, Math.min(PAUSE_FACTOR * cost, MAX_PAUSE_MS));
    };
    const frame = (now: number) => {
      if (!this.isThrottled) requestFrame();
      // Measure in a timer: it fires only after the browser has drawn the frame, which takes longer than our script.
      else pause = setTimeout(pauseAfterFrame, 0, performance.now());
      if (!limiter.shouldDraw(now, this.frameRate)) return;
      const start = performance.now();
      const date = monotonicNow();
      // The first frame may have begun before `last`: then no time has passed.
      const passed = Math.max(0, now - last);
      // While the device sleeps, only its date advances. Add the time that it slept, so that the clock recognises a
      // long pause. Smaller differences are inaccuracies, which would add up.
      const slept = date - lastDate - passed;
      Clock.tick((passed + (slept > MIN_SLEEP_MS ? slept : 0)) / 1000);
      this.statistics?.count(performance.now() - start);
      last = now;
      lastDate = date;
    };
    requestFrame();
    this.cleanups.push(() => {
      cancelAnimationFrame(request);
      clearTimeout(pause);
    });
  }

  private followSize(canvas: HTMLCanvasElement) {
    let resizeTimer: ReturnType<typeof setTimeout> | undefined;
    let seenRatio = 0;
    const resize = () => {
      resizeTimer = undefined;
      seenRatio = window.devicePixelRatio;
      const ratio = Math.min(seenRatio || 1, 3);
      const parentBox = canvas.parentElement!.getBoundingClientRect();
      const box = {
        width: parentBox.width,
        height: Math.min(parentBox.height, parentBox.width * MAX_HEIGHT_RATIO),
      };
      const [width, height] = [Math.round(box.width * ratio), Math.round(box.height * ratio)];
      if (!width || !height) return;
      this.canvasSize = { width, height };
      this.renderer?.resize(width, height);
      canvas.style.width = `${box.width}px`;
      canvas.style.height = `${box.height}px`;
      canvas.style.position = "relative";
      canvas.style.top = `${Math.floor((parentBox.height - box.height) / 2)}px`;
      this.fit(width, height);
      Label.setResolution(Math.min(this.scale, MAX_TEXT_RESOLUTION), this.scene);
      // Resizing clears the canvas.
      this.draw();
    };
    const resizeSoon = () => {
      resizeTimer ??= setTimeout(resize, 100);
    };
    const observer = new ResizeObserver(resizeSoon);
    resize();
    observer.observe(canvas.parentElement!);
    // When the window moves to another display, its pixel ratio may change without a change of size.
    const stopWatching = Clock.onFrame(() => {
      if (window.devicePixelRatio !== seenRatio) resizeSoon();
    });
    this.cleanups.push(() => {
      observer.disconnect();
      stopWatching();
      clearTimeout(resizeTimer);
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
      this.cleanups.push(() => canvas.removeEventListener(name, listener));
    };
    // When the player switches to another window or tab, the browser may not report that the pointer is released.
    const cancelTouches = () => touches.cancelAll();
    window.addEventListener("blur", cancelTouches);
    this.cleanups.push(() => window.removeEventListener("blur", cancelTouches));
    // A long press is a game gesture.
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
      const delta = event.deltaY || event.deltaX;
      const pixels = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? delta * WHEEL_LINE_HEIGHT : delta;
      touches.wheel(...at(event), (pixels / canvas.clientWidth) * this.width);
    });
  }
}
