/*
 * Loads bundles of code by name. `registerBundles` has to store the loaders first; `loadBundle`
 * then runs one through `importCode`, inside the endless retries of `retryWithNotice`.
 */
import { allowRestarts, importCode } from "./importCode";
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

export function registerBundles(all: typeof loads) {
  loads = all;
}

export function preloadCode(id: "game-code" | "patches") {
  // `importCode` looks for links with this `rel` to tell whether files are still on their way.
  globalThis.document?.getElementById(id)?.setAttribute("rel", "modulepreload");
}

/** Retries until it succeeds. */
export async function loadBundle(name: BundleName): Promise<unknown> {
  // A name without a loader succeeds at once with `undefined`, so a missing registration causes no
  // retry.
  const load = loads[name] ?? (() => Promise.resolve());
  const bundle = await retryWithNotice(`loadPackage ${name}`, () => importCode(load));
  if (name === "GamePackage") allowRestarts();
  return bundle;
}
