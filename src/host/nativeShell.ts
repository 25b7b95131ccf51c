import { browserHost } from "./browser";
import { runSafely } from "./errorReporting";
import type { Host } from "./Host";

/** Set by the native app on the page that runs the client. */
export interface NativeShell {
  os: "ios" | "android";
  /** On Android, the first of `args` is the method's signature. */
  callStatic(className: string, method: string, ...args: (string | number)[]): void;
}

declare global {
  var nativeShell: NativeShell | undefined;
}

export function nativeHost(shell: NativeShell): Host {
  return {
    ...browserHost,
    kind: shell.os,
    onBack: undefined,
    exitOnNextBack: undefined,
    callNative: (className, method, ...args) =>
      runSafely(`the app's ${method} failed`, () => shell.callStatic(className, method, ...args)),
    keepScreenOn: globalThis.document && keepScreenOn,
  };
}

/** The browser drops the wake lock whenever the page is hidden, and may refuse it when the battery is low. */
function keepScreenOn() {
  const keepOn = () => {
    if (!document.hidden) navigator.wakeLock?.request("screen").catch(() => {});
  };
  keepOn();
  document.addEventListener("visibilitychange", keepOn);
}
