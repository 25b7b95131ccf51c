import type { ViewArgsOf, ViewName } from "#core";
import type { ClientDriver, ReadyPlayer } from "./ClientDriver";

type Steps = (client: ClientDriver) => unknown;

/** How to open a screen as players see it, with content. An empty example opens it without arguments. */
export interface Example<Args = object> {
  /** Ready-made player, "oneHour" by default. "nobody" stays at the login screen. */
  player?: ReadyPlayer | "nobody";
  /** Preparations before the screen opens: test commands, requests or waiting. */
  before?: Steps;
  args?: Args | ((client: ClientDriver) => Args | Promise<Args>);
  /** Opens the screen in another way than by its name, for example with taps. */
  open?: Steps;
  /** Steps after the screen has opened. */
  after?: Steps;
  /** Takes several pictures instead of one, `every` seconds apart. They begin right after the last step. */
  strip?: { frames: number; every: number };
  /** Part of the screen to take a picture of. */
  area?: [left: number, top: number, width: number, height: number];
  /** Errors and missing files that don't make this example fail. */
  tolerated?: (string | RegExp)[];
}

declare global {
  /**
   * Type of what "examples.ts" files export: examples by their screen's name; additional ones are named like
   * "BagView:empty".
   */
  type Examples = { [Name in ViewName as Name | `${Name}:${string}`]?: Example<ViewArgsOf<Name>> };
}
