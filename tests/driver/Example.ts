import type { ViewArgsOf, ViewName } from "#core";
import type { ClientDriver, ReadyPlayer } from "./ClientDriver";

type Steps = (client: ClientDriver) => unknown;

/** How a screen is reached and filled as a player meets it. An empty one opens it without arguments. */
export interface Example<Args = object> {
  /** "oneHour" unless said; "nobody" stays at the login. */
  player?: ReadyPlayer | "nobody";
  /** What happens first: test commands, requests, time. */
  before?: Steps;
  args?: Args | ((client: ClientDriver) => Args | Promise<Args>);
  /** Another way in than by name: taps, or whatever makes the game show it. */
  open?: Steps;
  /** What happens once it stands. */
  after?: Steps;
  /** So many frames, so many seconds apart, in place of one picture; they begin at once after the last step. */
  strip?: { frames: number; every: number };
  /** The part of the screen that is photographed. */
  area?: [left: number, top: number, width: number, height: number];
  /** Errors, and missing things, that are in order here. */
  tolerated?: (string | RegExp)[];
}

declare global {
  /** What a file "examples.ts" exports: examples by the name of their screen, further ones as "BagView:empty". */
  type Examples = { [Name in ViewName as Name | `${Name}:${string}`]?: Example<ViewArgsOf<Name>> };
}
