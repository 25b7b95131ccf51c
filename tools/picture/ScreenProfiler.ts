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

/** It opens when a player enters, and never closes. */
const HOME = "MainUIView";
/** What else a player can open, or meet, on the home screen. */
const FROM_HOME =
  `AttributeReview AwardShowView ChapterFailedView EquipComparisonView EquipHasView GradeView GuideView
  GuideNameView HangUpAdView HeroShowView MagicEquipComparisonView MagicEquipNewTipsView MainTaskUpgradeView PetTipsView
  PlayerAppearanceView PlayerInfoView PlayerSkillView PrivilegeMainView WorldMapView`.split(/\s+/);
/** Open for every player, and it changes nothing. */
const FORERUNNER = "PlayerSettingView";
/** Milliseconds in which this machine does what a weak phone does between two frames. */
const WEAK_FRAME = 1000 / 60 / PHONE_SLOWDOWN;
/** Seconds after a login in which the home screen has fetched and built what it needs. */
const SETTLING = 1.5;
/** Seconds that a screen stays open in each round; its lists have begun to fill by then. */
const GLANCE = 0.2;
/** Seconds within which a closed screen has given back all that it took. */
const AFTERLIFE = 3;
/** The graphics card gets one a frame of the pictures that have come. So many frames are enough for all. */
const ARRIVAL_FRAMES = 200;

/** Finds out what screens cost: the frames of their first opening, and what many more leave behind. */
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

  /** Once in a page, whose code has not run yet. */
  async approach(stop: ScreenExample) {
    this.bypassGraphicsCard();
    // With a debugger attached, as here, each line of the log costs a trace of the stack.
    console.log = console.debug = console.info = () => {};
    if (stop.screen === HOME) {
      const { player = "oneHour" } = stop.example;
      stop = { ...stop, example: { player: "nobody", open: (client) => client.enter(player) } };
    }
    const before = async () => {
      await this.drawing(() => this.client.wait(SETTLING));
      if (!canBeFirst(stop)) await this.comeFromElsewhere(stop);
      await stop.example.before?.(this.client);
      stage.draw();
    };
    await this.tour.approach({ ...stop, example: { ...stop.example, before } });
    // What the example does to find its arguments, and to the screen once it stands, is no part of the opening.
    const { example } = stop;
    const args = typeof example.args === "function" ? await example.args(this.client) : example.args;
    this.stop = { ...stop, example: { ...example, args, after: undefined, strip: undefined } };
    this.resume = standStill();
  }

  /** As from a window of its package: that is loaded, so all is built at once; and one window has been open before. */
  private async comeFromElsewhere({ screen }: ScreenExample) {
    const { client } = this;
    await this.drawing(async () => {
      await client.open(FORERUNNER);
      await client.close(FORERUNNER);
      UiKitUtil.loadPackage(UiKitUtil.packagePath(packageOf(screen)));
      await client.wait(OPENING_SECONDS);
    });
  }

  async openMarked() {
    const { stop } = this;
    if (!stop) throw new Error("no screen has been approached");
    this.resume?.();
    const counts = () => !!(ViewManager.getView<string>(stop.screen) || shownView(stop.screen));
    this.view = await this.drawing(() => this.tour.open(stop), counts);
  }

  async reopen(rounds: number) {
    if (!this.view) throw new Error("no screen has been opened");
    const { _viewName: name, _args: args } = this.view._parentWin ?? this.view;
    const close = () => ViewManager.close(name, false, undefined, true);
    const reopen = async (times: number) => {
      for (let round = 0; round < times; round++) {
        ViewManager.openByName(name, args);
        await this.client.until(() => shownView(name), name, OPENING_SECONDS);
        await this.client.wait(GLANCE);
        stage.draw();
        close();
        await this.client.wait();
      }
      return this.holdings();
    };
    close();
    // Fighters come and go, and would be counted.
    const home = ViewManager.getView(HOME);
    if (home) home.battleObj?.clearAllEntity();
    // The first rounds fill pools and caches.
    return { first: await reopen(2), last: await reopen(rounds) };
  }

  /** Meanwhile every frame is drawn, as on a device, and marked. */
  private async drawing<Result>(play: () => Promise<Result>, counts = () => false) {
    const { tick } = Clock;
    const device = host;
    let drawnAt = performance.now();
    const waiting: (() => void)[] = [];
    Clock.tick = (seconds) => {
      console.timeStamp(MARKS.frameBegins);
      const begun = performance.now();
      // Some work goes on until its time is up: on a weak phone that is sooner.
      this.time.worked = () => (performance.now() - begun) * PHONE_SLOWDOWN;
      tick(seconds);
      this.time.worked = () => 0;
      stage.drawFrame();
      console.timeStamp(counts() ? MARKS.frameEnds : MARKS.otherFrameEnds);
      drawnAt = performance.now();
      for (const goOn of waiting.splice(0)) goOn();
    };
    // Frames pass by hand here. A device's would come between two steps of work when it is due.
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

  /** Here the card is software, and waiting for it would count as script. */
  private bypassGraphicsCard() {
    const gl = this.canvas.getContext("webgl2");
    if (!gl) throw new Error("the canvas has no WebGL 2");
    gl.drawElements = gl.drawArrays = gl.clear = () => {};
    gl.generateMipmap = () => {};
    // Pictures stay where they are; but a canvas paints its letters only when somebody takes them.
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
    await this.client.wait(AFTERLIFE);
    for (let frame = 0; frame < ARRIVAL_FRAMES; frame++) stage.draw();
    const { nodes, listeners, timers, tweens } = this.client.leakCounts();
    return { nodes, listeners, timers: timers + tweens, textures: this.textures };
  }
}

/** Until the answer is called, the browser has no frames to make: many pages may wait while one is measured. */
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

/** The window of a module, one that every package has as its way in, and whatever needs no package to be loaded. */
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
