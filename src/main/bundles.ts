import { host } from "#host";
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

/** After this many failures in a row to import code, the client restarts if the files can be downloaded. */
const MAX_IMPORT_FAILURES = 4;

let loads: Partial<Record<BundleName, Load>> = {};

/** Sets how each of the client's bundles is loaded. Called once, by the code that starts the client. */
export function registerBundles(all: typeof loads) {
  loads = all;
}

/** Lets the browser download the game's code (the page's `game-code` link) without running it. */
export function preloadGameCode() {
  globalThis.document?.getElementById("game-code")?.setAttribute("rel", "modulepreload");
}

/** Loads a part of the client's code, and retries until it succeeds. Code is only loaded from the page's own server. */
export function loadBundle(name: BundleName): Promise<unknown> {
  const load = loads[name] ?? (() => Promise.resolve());
  return retryWithNotice(`loadPackage ${name}`, repeatableImport(load));
}

/**
 * Makes a dynamic import that may be called again after a failure. Many browsers remember a failed import until the page
 * is reloaded, and never request the file again: Chromium before 156, Firefox before 154, Safari.
 */
export function repeatableImport<Module>(load: () => Promise<Module>) {
  let failures = 0;
  return async () => {
    try {
      return await load();
    } catch (error) {
      if (++failures >= MAX_IMPORT_FAILURES && (await canDownloadCode())) host.restart();
      throw error;
    }
  };
}

/**
 * Whether all code files that the page has requested can be downloaded now. They are in the browser's cache then. This
 * also makes Safari forget its failed requests, which it otherwise remembers even after a reload.
 */
async function canDownloadCode() {
  const files = globalThis.document?.querySelectorAll<HTMLLinkElement>('link[rel="modulepreload"]') ?? [];
  const isThere = ({ href }: HTMLLinkElement) =>
    fetch(href).then(
      async (response) => response.ok && (await response.arrayBuffer()).byteLength > 0,
      () => false,
    );
  const found = await Promise.all(Array.from(files, isThere));
  return found.length > 0 && found.every(Boolean);
}
