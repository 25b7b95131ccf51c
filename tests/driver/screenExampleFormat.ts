import type { ViewArgsOf, ViewName } from "#core";
import type { ClientDriver, ReadyPlayer } from "./ClientDriver";

type Steps = (client: ClientDriver) => unknown;

/**
 * Describes how to open a screen as players see it, with content: for tests of all screens, and for screenshots. With
 * an empty example the screen is opened without arguments.
 */
export interface Example<Args = object> {
  /** The ready-made player who opens the screen, "oneHour" by default. "nobody" stays at the login screen. */
  player?: ReadyPlayer | "nobody";
  /** What to do before the screen opens: test commands, requests or waiting. */
  before?: Steps;
  args?: Args | ((client: ClientDriver) => Args | Promise<Args>);
  /** Opens the screen in another way than by its name, for example with taps. */
  open?: Steps;
  /** What to do after the screen has opened, such as taps. */
  after?: Steps;
  /**
   * Takes `frames` screenshots instead of one, `every` seconds apart. The first is taken right after the steps of
   * `after`.
   */
  strip?: { frames: number; every: number };
  /** Part of the screen that the screenshot shows. */
  area?: [left: number, top: number, width: number, height: number];
  /** Errors and missing files that this screen may cause without failing the test. */
  tolerated?: (string | RegExp)[];
}

declare global {
  /**
   * Type of the default export of "screenExamples.ts" files: examples by their screen's name. A screen's additional
   * examples have names such as "BagView:empty".
   */
  type Examples = { [Name in ViewName as Name | `${Name}:${string}`]?: Example<ViewArgsOf<Name>> };
}
