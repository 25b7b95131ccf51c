import { ViewManager } from "#core";
import { Clock } from "#engine";
import { stage } from "../../src/main/stage";
import { shownView } from "../../tests/visitor/sight";
import type { Stop, Tour } from "../../tests/visitor/Tour";
import { OPENING, type Visitor } from "../../tests/visitor/Visitor";
import type { FarServers } from "./FarServers";
import type { Holdings, ScreenCost } from "./orders";

/** Seconds that a screen stays open in each round; its lists have begun to fill by then. */
const GLANCE = 0.2;
/** Seconds within which a closed screen has given back all that it took. */
const AFTERLIFE = 3;

/** Finds out what screens cost: the longest frame of their first opening, and what many more leave behind. */
export class ScreenMeter {
  private textures = 0;

  /** From now on nothing reaches the graphics card: here it is software, and waiting for it would count as script. */
  constructor(
    canvas: HTMLCanvasElement,
    private readonly client: Visitor,
    private readonly tour: Tour,
    private readonly servers: FarServers,
  ) {
    const gl = canvas.getContext("webgl2");
    if (!gl) throw new Error("the canvas has no WebGL 2");
    gl.drawElements = gl.drawArrays = gl.clear = () => {};
    gl.texImage2D = gl.texSubImage2D = gl.generateMipmap = () => {};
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

  async measure(stop: Stop, rounds: number): Promise<ScreenCost> {
    const { screen, example } = stop;
    let timing: ReturnType<ScreenMeter["timeFrames"]> | undefined;
    const before = async () => {
      await example.before?.(this.client);
      stage.draw();
      timing = this.timeFrames(() => !!ViewManager.getView<string>(screen));
    };
    // What the example does to the screen once it stands is no part of the opening.
    const view = await this.tour
      .visit({ ...stop, example: { ...example, before, after: undefined, strip: undefined } })
      .finally(() => timing?.end());
    const { _viewName: name, _args: args } = view._parentWin ?? view;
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
    const home = ViewManager.getView("MainUIView");
    if (home) home.battleObj?.clearAllEntity();
    // The first rounds fill pools and caches.
    const first = await reopen(2);
    return { longestFrame: timing?.longest ?? Number.NaN, first, last: await reopen(rounds) };
  }

  /** Times each frame together with all files and replies that came before it, which on a device spread over several. */
  private timeFrames(counts: () => boolean) {
    const { servers } = this;
    const { tick } = Clock;
    const { deliver } = servers;
    let last = processorTime();
    const timing = {
      longest: 0,
      end() {
        Clock.tick = tick;
        servers.deliver = deliver;
      },
    };
    let isDue = false;
    Clock.tick = (seconds) => {
      tick(seconds);
      isDue = true;
    };
    servers.deliver = async () => {
      if (isDue) {
        stage.draw();
        const [start, end] = [last, processorTime()];
        const took = (await end) - (await start);
        if (counts()) timing.longest = Math.max(timing.longest, took);
        last = end;
      }
      isDue = false;
      await deliver.call(servers);
    };
    return timing;
  }

  private async holdings(): Promise<Holdings> {
    await this.client.pass(AFTERLIFE);
    stage.draw();
    const { nodes, listeners, timers, tweens } = this.client.counts();
    return { nodes, listeners, timers: timers + tweens, textures: this.textures };
  }
}
