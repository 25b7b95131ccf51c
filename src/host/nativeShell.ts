import { browserHost } from "./browser";
import type { Host } from "./Host";

/** What the native app puts on the page that it shows the client in. */
export interface NativeShell {
  os: "ios" | "android";
  /** Calls a static method of one of the app's classes; on Android its signature comes before the arguments. */
  callStatic(className: string, method: string, ...args: (string | number)[]): void;
}

declare global {
  var nativeShell: NativeShell | undefined;
}

/** The client in an app of its own on a phone. */
export function nativeHost(shell: NativeShell): Host {
  return {
    ...browserHost,
    kind: shell.os,
    onBack: undefined,
    exitOnNextBack: undefined,
    callNative: (className, method, ...args) => shell.callStatic(className, method, ...args),
    keepScreenOn: globalThis.document && keepScreenOn,
  };
}

/** The device forgets it whenever the player looks elsewhere, and an empty battery may refuse it. */
function keepScreenOn() {
  const keepOn = () => {
    if (!document.hidden) navigator.wakeLock?.request("screen").catch(() => {});
  };
  keepOn();
  document.addEventListener("visibilitychange", keepOn);
}
