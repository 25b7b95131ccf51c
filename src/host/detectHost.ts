/*
 * Picks the host from the globals that exist: a native shell first, then the listed apps in their
 * order, otherwise the browser.
 */
import { browserHost } from "./browser";
import type { Host } from "./Host";
import { miniGameHost } from "./miniGame";
import { miniGameApps } from "./miniGameApps";
import { nativeHost } from "./nativeShell";

export function detectHost(): Host {
  if (globalThis.nativeShell) return nativeHost(globalThis.nativeShell);
  for (const app of miniGameApps) {
    const functions = (globalThis as Record<string, any>)[app.global];
    if (!functions?.getSystemInfoSync) continue;
    // Apps can share a global; then the provider decides, compared in lower case.
    if (!app.provider || app.provider === functions.getProvider?.().toLowerCase())
      return miniGameHost(app, functions);
  }
  return browserHost;
}
