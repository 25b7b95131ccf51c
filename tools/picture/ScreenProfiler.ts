import { UiKitUtil, type View, ViewManager } from "#core";
import { Clock } from "#engine";
import { ModuleId, ViewGroup } from "#game";
import { host, setHost } from "#host";
import { splitDesignPath } from "#uikit";
import { stage } from "../../src/main/stage";
import { type ClientDriver, OPENING_SECONDS } from "../../tests/driver/ClientDriver";
import { allScreenExamples, type ExampleTour, type ScreenExample } from "../../tests/driver/ExampleTour";
import type { FakeTimers } from "../../tests/driver/FakeTimers";
import { shownView } from "../../tests/driver/visibleUi";
import { type LeakCounts, MARKS, PHONE_SLOWDOWN } from "./pageProtocol";

const HOME = "MainUIView";
/** Windows that open directly from the home screen. Their UI package may not be loaded yet: see `canBeFirst`. */
const FROM_HOME =
  `AttributeReview AwardShowView ChapterFailedView EquipComparisonView EquipHasView GradeView GuideView
  GuideNameView HangUpAdView HeroShowView MagicEquipComparisonView MagicEquipNewTipsView MainTaskUpgradeView PetTipsView
  PlayerAppearanceView PlayerInfoView PlayerSkillView PrivilegeMainView WorldMapView`.split(/\s+/);
/** Every player can open it. */
const HARMLESS_WINDOW = "PlayerSettingView";
/** This machine needs as long for the work that a slow phone does in one frame. */
const SLOW_PHONE_FRAME_MS = 1000 / 60 / PHONE_SLOWDOWN;
/** Until the home screen has loaded everything. */
const LOGIN_SECONDS = 1.5;
/** The search for leaks opens a screen many times, each time for this long: until its lists have begun to fill. */
const OPEN_SECONDS = 0.2;
/** By then a closed screen must have freed all its objects. */
const CLEANUP_SECONDS = 3;
/** After this many frames all pictures have certainly been sent to the graphics card, at one per frame. */
const UPLOAD_FRAMES = 200;

/** Measures what screens cost: the frames in which they first open, and leaks after opening them many times. */
export class ScreenProfiler {
  private textures = 0;
  private screenExample?: ScreenExample;
  private view?: View;
  private resume?: () => void;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly client: ClientDriver,
    private readonly tour: ExampleTour,
    private readonly time: FakeTimers,
  ) {}

  /** Works once per page, because afterwards the screen's code has already run. */
  async approach(screenExample: ScreenExample) {
    this.bypassGraphicsCard();
    // The debugger that is attached to this page collects a stack trace for each log line, which takes time.
    console.log = console.debug = console.info = () => {};
    if (screenExample.screen === HOME) {
      const { player = "oneHour" } = screenExample.example;
      screenExample = {
        ...screenExample,
        example: { player: "nobody", open: (client) => client.enter(player) },
      };
    }
    const before = async () => {
      await this.drawFramesDuring(() => this.client.wait(LOGIN_SECONDS));
      if (!canBeFirst(screenExample)) await this.comeFromElsewhere(screenExample);
      await screenExample.example.before?.(this.client);
      stage.draw();
    };
    await this.tour.approach({ ...screenExample, example: { ...screenExample.example, before } });
    // Don't measure the example's steps before and after the screen opens.
    const { example } = screenExample;
    const args = typeof example.args === "function" ? await example.args(this.client) : example.args;
    this.screenExample = {
      ...screenExample,
      example: { ...example, args, after: undefined, strip: undefined },
    };
    this.resume = pauseDrawing();
  }

  /** Players open this screen from another one, which has already loaded its UI package. */
  private async comeFromElsewhere({ screen }: ScreenExample) {
    const { client } = this;
    await this.drawFramesDuring(async () => {
      await client.open(HARMLESS_WINDOW);
      await client.close(HARMLESS_WINDOW);
      UiKitUtil.loadPackage(UiKitUtil.packagePath(packageOf(screen)));
      await client.wait(OPENING_SECONDS);
    });
  }

  async openMarked() {
    const { screenExample } = this;
    if (!screenExample) throw new Error("call approach() first");
    this.resume?.();
    const isOpen = () =>
      !!(ViewManager.getView<string>(screenExample.screen) || shownView(screenExample.screen));
    this.view = await this.drawFramesDuring(() => this.tour.open(screenExample), isOpen);
  }

  async reopen(rounds: number) {
    if (!this.view) throw new Error("call openMarked() first");
    const { _viewName: name, _args: args } = this.view._parentWin ?? this.view;
    const close = () => ViewManager.close(name, false, undefined, true);
    const reopen = async (times: number) => {
      for (let round = 0; round < times; round++) {
        ViewManager.openByName(name, args);
        await this.client.until(() => shownView(name), name, OPENING_SECONDS);
        await this.client.wait(OPEN_SECONDS);
        stage.draw();
        close();
        await this.client.wait();
      }
      return this.leakCounts();
    };
    close();
    // The fighters on the home screen come and go, and would be counted as leaks.
    const home = ViewManager.getView(HOME);
    if (home) home.battleObj?.clearAllEntity();
    // The first rounds fill pools and caches. Leaks are what grows after that.
    return { first: await reopen(2), last: await reopen(rounds) };
  }

  /** Draws every frame, as on a device, and marks each in the browser's trace. */
  private async drawFramesDuring<Result>(play: () => Promise<Result>, isOpen = () => false) {
    const { tick } = Clock;
    const device = host;
    let drawnAt = performance.now();
    const waiting: (() => void)[] = [];
    Clock.tick = (seconds) => {
      console.timeStamp(MARKS.frameBegins);
      const begun = performance.now();
      // Some of the client's work in a frame stops after a number of milliseconds. This lets it stop as early as on a
      // slow phone.
      this.time.workedMs = () => (performance.now() - begun) * PHONE_SLOWDOWN;
      tick(seconds);
      this.time.workedMs = () => 0;
      stage.drawFrame();
      console.timeStamp(isOpen() ? MARKS.frameEnds : MARKS.otherFrameEnds);
      drawnAt = performance.now();
      for (const goOn of waiting.splice(0)) goOn();
    };
    // On a device, the browser draws a due frame whenever the client's work pauses. Here the pause has to last until
    // the frame is drawn.
    const yieldToMain = async () => {
      if (performance.now() - drawnAt > SLOW_PHONE_FRAME_MS)
        await new Promise<void>((goOn) => waiting.push(goOn));
      await device.yieldToMain?.();
    };
    setHost({ ...device, yieldToMain });
    try {
      return await play();
    } finally {
      Clock.tick = tick;
      setHost(device);
      for (const goOn of waiting) goOn();
    }
  }

  /** The browser draws in software here, and that time would count as the script's. */
  private bypassGraphicsCard() {
    const gl = this.canvas.getContext("webgl2");
    if (!gl) throw new Error("the canvas has no WebGL 2");
    gl.drawElements = gl.drawArrays = gl.clear = () => {};
    gl.generateMipmap = () => {};
    // Canvases are still sent, because only then does the browser paint the texts on them.
    for (const name of ["texImage2D", "texSubImage2D"] as const)
      gl[name] = (...parts: unknown[]) => {
        if (!(parts.at(-1) instanceof ImageBitmap))
          Reflect.apply(WebGL2RenderingContext.prototype[name], gl, parts);
      };
    const { createTexture, deleteTexture } = WebGL2RenderingContext.prototype;
    gl.createTexture = () => {
      this.textures++;
      return createTexture.call(gl);
    };
    gl.deleteTexture = (texture) => {
      this.textures--;
      deleteTexture.call(gl, texture);
    };
  }

  private async leakCounts(): Promise<LeakCounts> {
    await this.client.wait(CLEANUP_SECONDS);
    for (let frame = 0; frame < UPLOAD_FRAMES; frame++) stage.draw();
    const { nodes, listeners, timers, tweens } = this.client.leakCounts();
    return { nodes, listeners, timers: timers + tweens, textures: this.textures };
  }
}

/**
 * Until the returned function is called, so that pages that wait for their turn don't disturb the one being measured.
 */
function pauseDrawing() {
  const { requestAnimationFrame } = globalThis;
  const waiting: FrameRequestCallback[] = [];
  globalThis.requestAnimationFrame = (callback) => waiting.push(callback);
  return () => {
    globalThis.requestAnimationFrame = requestAnimationFrame;
    for (const callback of waiting.splice(0)) requestAnimationFrame(callback);
  };
}

const packageOf = (screen: string) => splitDesignPath(ViewGroup.getClass(screen)?.design ?? "").packageName;

/** Whether players may open this screen before any other of its UI package. */
function canBeFirst({ screen }: ScreenExample) {
  const own = packageOf(screen);
  return (
    !own ||
    UiKitUtil.hasPackage(own) ||
    FROM_HOME.includes(screen) ||
    Object.values(ModuleId).some(({ view }) => view === screen) ||
    allScreenExamples().find((other) => packageOf(other.screen) === own)?.screen === screen
  );
}
