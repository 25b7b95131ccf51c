import { type View, ViewManager } from "#core";
import { Clock } from "#engine";
import { stage } from "../../src/main/stage";
import { shownView } from "../../tests/visitor/sight";
import type { Stop, Tour } from "../../tests/visitor/Tour";
import { OPENING, type Visitor } from "../../tests/visitor/Visitor";
import { type Holdings, MARKS } from "./orders";

/** It opens when a player enters, and never closes. */
const HOME = "MainUIView";
/** Seconds after a login in which the home screen has fetched and built what it needs. */
const SETTLING = 1.5;
/** Seconds that a screen stays open in each round; its lists have begun to fill by then. */
const GLANCE = 0.2;
/** Seconds within which a closed screen has given back all that it took. */
const AFTERLIFE = 3;

/** Finds out what screens cost: the frames of their first opening, and what many more leave behind. */
export class ScreenMeter {
  private textures = 0;
  private stop?: Stop;
  private view?: View;

  constructor(
    private readonly canvas: HTMLCanvasElement,
    private readonly client: Visitor,
    private readonly tour: Tour,
  ) {}

  /** Once in a page: its screen is the session's first. */
  async approach(stop: Stop) {
    this.bypassGraphicsCard();
    // With a debugger attached, as here, each line of the log costs a trace of the stack.
    console.log = console.debug = console.info = () => {};
    if (stop.screen === HOME) {
      const { player = "oneHour" } = stop.example;
      stop = { ...stop, example: { player: "nobody", open: (client) => client.enter(player) } };
    }
    // What the example does to the screen once it stands is no part of the opening.
    this.stop = { ...stop, example: { ...stop.example, after: undefined, strip: undefined } };
    const before = async () => {
      await this.drawing(() => this.client.pass(SETTLING));
      await stop.example.before?.(this.client);
      stage.draw();
    };
    await this.tour.approach({ ...stop, example: { ...stop.example, before } });
  }

  async openMarked() {
    const { stop } = this;
    if (!stop) throw new Error("no screen has been approached");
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
        await this.client.until(() => shownView(name), name, OPENING);
        await this.client.pass(GLANCE);
        stage.draw();
        close();
        await this.client.pass();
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
    Clock.tick = (seconds) => {
      console.timeStamp(MARKS.frameBegins);
      tick(seconds);
      stage.drawFrame();
      console.timeStamp(counts() ? MARKS.frameEnds : MARKS.otherFrameEnds);
    };
    try {
      return await play();
    } finally {
      Clock.tick = tick;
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

  private async holdings(): Promise<Holdings> {
    await this.client.pass(AFTERLIFE);
    stage.draw();
    const { nodes, listeners, timers, tweens } = this.client.counts();
    return { nodes, listeners, timers: timers + tweens, textures: this.textures };
  }
}
