import { retryWithNotice } from "./retryWithNotice";

export type BundleName =
  | "ThreeLibs"
  | "LoadingPackage"
  | "ThreeLibs2"
  | "SdkPackage"
  | "CorePackage"
  | "NetPackage"
  | "LoginPackage"
  | "ClickRecorderPackage"
  | "GamePackage";

type Load = () => Promise<unknown>;

let loads: Partial<Record<BundleName, Load>> = {};

/** Told once, by whoever starts the client. */
export function registerBundles(all: typeof loads) {
  loads = all;
}

/** The browser fetches the game's code, which the page names, and runs nothing of it yet. */
export function preloadGameCode() {
  globalThis.document?.getElementById("game-code")?.setAttribute("rel", "modulepreload");
}

/**
 * Loads a piece of the client's code, if need be again and again until it is there. Code comes only from where
 * the page itself comes from.
 */
export function loadBundle(name: BundleName): Promise<unknown> {
  const load = loads[name] ?? (() => Promise.resolve());
  return retryWithNotice(`loadPackage ${name}`, load);
}
