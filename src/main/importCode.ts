import { host, storage } from "#host";
import { globals } from "./globals";

/**
 * After this time an import counts as lost: the first while a file hasn't arrived, the second when all code is in the
 * browser's cache. The first is longer, because a slow connection would otherwise download the game's code twice.
 */
const ANSWER_SECONDS = 20;
const CACHED_SECONDS = 10;
/** For a slow device, after the code has arrived. */
const START_SECONDS = 30;

/**
 * For the number of restarts since `allowRestarts` was last called. It is also kept in the browser's history, which a
 * reload preserves even if the player blocks all site data.
 */
const RESTARTS_KEY = "codeRestarts";
/** Code that arrives but always fails would otherwise restart the client for ever. */
const MAX_RESTARTS = 3;

let restarting: Promise<never> | undefined;

/**
 * Many browsers remember a failed import until the page is reloaded, and don't request the file again. They may also
 * wait very long for a request that isn't answered. So if the import still fails when all code can be downloaded, the
 * client restarts.
 */
export async function importCode<Module>(load: () => Promise<Module>): Promise<Module> {
  try {
    return await within(ANSWER_SECONDS, load(), isRequestOpen);
  } catch (error) {
    const download = globals.downloadCode?.() ?? Promise.resolve(false);
    const isThere = await Promise.race([download, load().catch(() => download)]);
    if (!isThere) throw error;
    return await within(CACHED_SECONDS, load()).catch(restart);
  }
}

/** Called when the game's code is loaded, or when the player wants another try. */
export function allowRestarts() {
  saveRestarts(0);
}

function saveRestarts(restarts: number) {
  storage.setItem(RESTARTS_KEY, String(restarts));
  globalThis.history?.replaceState({ ...history.state, [RESTARTS_KEY]: restarts }, "");
}

function restart(error: unknown) {
  const restarts = Number(storage.getItem(RESTARTS_KEY) ?? globalThis.history?.state?.[RESTARTS_KEY] ?? 0);
  if (!restarting && restarts >= MAX_RESTARTS) throw error;
  restarting ??= new Promise(() => {
    saveRestarts(restarts + 1);
    host.restart();
  });
  return restarting;
}

/** In real time: in a hidden page or on a slow device, frame time hardly passes. */
async function within<Result>(
  seconds: number,
  result: Promise<Result>,
  isLost = () => true,
): Promise<Result> {
  const settled = await Promise.race([
    result.then((value) => ({ value })),
    new Promise<void>((resolve) => setTimeout(resolve, 1000 * seconds)),
  ]);
  if (settled) return settled.value;
  if (isLost()) throw new Error(`no answer within ${seconds} s`);
  return within(START_SECONDS, result);
}

/** A file of the code hasn't arrived yet. Otherwise the device just takes long to start it. */
function isRequestOpen() {
  const files = globalThis.document?.querySelectorAll<HTMLLinkElement>("link[rel=modulepreload]") ?? [];
  return Array.from(files).some(({ href }) => performance.getEntriesByName(href).length === 0);
}
