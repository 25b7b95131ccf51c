import type { ViewArgsOf, ViewName } from "#core";
import type { ClientDriver, ReadyPlayer } from "./ClientDriver";

type Steps = (client: ClientDriver) => unknown;

/**
 * How to open a screen as players see it, with content: for tests of all screens, and for screenshots. A screen without
 * an example is opened without arguments.
 */
export interface Example<Args = object> {
  /** "oneHour" by default. "nobody" stays at the login screen. */
  player?: ReadyPlayer | "nobody";
  /** Test commands, requests or waiting, before the screen opens. */
  before?: Steps;
  args?: Args | ((client: ClientDriver) => Args | Promise<Args>);
  /** For screens that aren't opened by their name, but for example with taps. */
  open?: Steps;
  after?: Steps;
  /**
   * Takes `frames` screenshots instead of one, `every` seconds apart. The first is taken right after the steps of
   * `after`.
   */
  strip?: { frames: number; every: number };
  /** The screenshot shows only this part of the screen. */
  area?: [left: number, top: number, width: number, height: number];
  /** Errors and missing files that don't fail the test. */
  tolerated?: (string | RegExp)[];
}

declare global {
  /** Default export of "screenExamples.ts" files. A screen's additional examples have names such as "BagView:empty". */
  type Examples = { [Name in ViewName as Name | `${Name}:${string}`]?: Example<ViewArgsOf<Name>> };
}
