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

/** The home screen. It opens when the player enters the game, and never closes. */
const HOME = "MainUIView";
/** Other windows that open on the home screen. */
const FROM_HOME =
  `AttributeReview AwardShowView ChapterFailedView EquipComparisonView EquipHasView GradeView GuideView
  GuideNameView HangUpAdView HeroShowView MagicEquipComparisonView MagicEquipNewTipsView MainTaskUpgradeView PetTipsView
  PlayerAppearanceView PlayerInfoView PlayerSkillView PrivilegeMainView WorldMapView`.split(/\s+/);
/** A window that every player can open and that changes nothing. */
const HARMLESS_WINDOW = "PlayerSettingView";
/** Milliseconds that this machine needs for the work that a slow phone does in one frame. */
const WEAK_FRAME = 1000 / 60 / PHONE_SLOWDOWN;
/** Seconds after the login until the home screen has loaded everything. */
const LOGIN_SECONDS = 1.5;
/** Seconds that a screen stays open in each round. By then its lists have begun to fill. */
const OPEN_SECONDS = 0.2;
/** Seconds within which a closed screen must have freed everything. */
const CLEANUP_SECONDS = 3;
/** Number of frames that is enough to upload all pictures, at one per frame. */
const UPLOAD_FRAMES = 200;

/** Measures what screens cost: the frames in which they first open, and leaks after opening them many times. */
export class ScreenMeter {
  private textures = 0;
  private stop?: ScreenExample;
  private view?: View;
  private resume?: () => void;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly client: ClientDriver,
    private readonly tour: ExampleTour,
    private readonly time: FakeTimers,
  ) {}

  /** Prepares the screen's first opening. Works once per page, because afterwards the code has already run. */
  async approach(stop: ScreenExample) {
    this.bypassGraphicsCard();
    // With a debugger attached, as here, each log line costs a stack trace.
    console.log = console.debug = console.info = () => {};
    if (stop.screen === HOME) {
      const { player = "oneHour" } = stop.example;
      stop = { ...stop, example: { player: "nobody", open: (client) => client.enter(player) } };
    }
    const before = async () => {
      await this.drawing(() => this.client.wait(LOGIN_SECONDS));
      if (!canBeFirst(stop)) await this.comeFromElsewhere(stop);
      await stop.example.before?.(this.client);
      stage.draw();
    };
    await this.tour.approach({ ...stop, example: { ...stop.example, before } });
    // The example's preparations and what it does after the screen has opened aren't measured.
    const { example } = stop;
    const args = typeof example.args === "function" ? await example.args(this.client) : example.args;
    this.stop = { ...stop, example: { ...example, args, after: undefined, strip: undefined } };
    this.resume = standStill();
  }

  /**
   * Simulates opening the screen from another window of its package: the package is loaded, and one window was opened
   * before.
   */
  private async comeFromElsewhere({ screen }: ScreenExample) {
    const { client } = this;
    await this.drawing(async () => {
      await client.open(HARMLESS_WINDOW);
      await client.close(HARMLESS_WINDOW);
      UiKitUtil.loadPackage(UiKitUtil.packagePath(packageOf(screen)));
      await client.wait(OPENING_SECONDS);
    });
  }

  async openMarked() {
    const { stop } = this;
    if (!stop) throw new Error("call approach() first");
    this.resume?.();
    const counts = () => !!(ViewManager.getView<string>(stop.screen) || shownView(stop.screen));
    this.view = await this.drawing(() => this.tour.open(stop), counts);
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
      return this.holdings();
    };
    close();
    // Fighters on the home screen come and go, and would be counted as leaks.
    const home = ViewManager.getView(HOME);
    if (home) home.battleObj?.clearAllEntity();
    // The first rounds fill pools and caches.
    return { first: await reopen(2), last: await reopen(rounds) };
  }

  /** Runs `play` while every frame is drawn, as on a device, and marked in the browser's trace. */
  private async drawing<Result>(play: () => Promise<Result>, counts = () => false) {
    const { tick } = Clock;
    const device = host;
    let drawnAt = performance.now();
    const waiting: (() => void)[] = [];
    Clock.tick = (seconds) => {
      console.timeStamp(MARKS.frameBegins);
      const begun = performance.now();
      // Work that runs until its time budget is used up stops sooner on a slow phone.
      this.time.worked = () => (performance.now() - begun) * PHONE_SLOWDOWN;
      tick(seconds);
      this.time.worked = () => 0;
      stage.drawFrame();
      console.timeStamp(counts() ? MARKS.frameEnds : MARKS.otherFrameEnds);
      drawnAt = performance.now();
      for (const goOn of waiting.splice(0)) goOn();
    };
    // Frames are triggered by hand here. On a device, a due frame would be drawn whenever work pauses.
    const yieldToMain = async () => {
      if (performance.now() - drawnAt > WEAK_FRAME) await new Promise<void>((goOn) => waiting.push(goOn));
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

  /** Disables drawing: it is done in software here, and would count as script time. */
  private bypassGraphicsCard() {
    const gl = this.canvas.getContext("webgl2");
    if (!gl) throw new Error("the canvas has no WebGL 2");
    gl.drawElements = gl.drawArrays = gl.clear = () => {};
    gl.generateMipmap = () => {};
    // Image bitmaps aren't uploaded. Canvases are, because the browser paints their texts only then.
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

  private async holdings(): Promise<LeakCounts> {
    await this.client.wait(CLEANUP_SECONDS);
    for (let frame = 0; frame < UPLOAD_FRAMES; frame++) stage.draw();
    const { nodes, listeners, timers, tweens } = this.client.leakCounts();
    return { nodes, listeners, timers: timers + tweens, textures: this.textures };
  }
}

/**
 * Stops the browser's frames until the returned function is called, so that waiting pages don't disturb the one being
 * measured.
 */
function standStill() {
  const { requestAnimationFrame } = globalThis;
  const waiting: FrameRequestCallback[] = [];
  globalThis.requestAnimationFrame = (callback) => waiting.push(callback);
  return () => {
    globalThis.requestAnimationFrame = requestAnimationFrame;
    for (const callback of waiting.splice(0)) requestAnimationFrame(callback);
  };
}

const packageOf = (screen: string) => splitDesignPath(ViewGroup.getClass(screen)?.design ?? "").packageName;

/**
 * Whether the screen can be the first of its package to be opened: the feature's main window, a window that any package
 * can open first, or one that needs no package.
 */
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
