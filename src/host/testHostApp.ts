/*
 * Installs an imitation of a mini-game app as a global object for one test. Each function is
 * wrapped to note its name and arguments before it runs, so a test can check `calls` as well as
 * the contents of `stored`. The global is deleted when the test finishes.
 */
import { onTestFinished } from "vitest";

type Call = [name: string, ...args: any[]];

/**
 * `functions`: by name, each an implementation or a value for the caller's `success`. `calls` omits callbacks in option
 * objects.
 */
export function fakeHostApp(global: string, functions: Record<string, unknown>) {
  const calls: Call[] = [];
  const stored = new Map<string, unknown>();
  const storage = {
    // Accepts both call styles and answers a missing key accordingly: "" for a bare key, { data:
    // null } for a record.
    getStorageSync: (target: string | { key: string }) =>
      typeof target === "string" ? (stored.get(target) ?? "") : { data: stored.get(target.key) ?? null },
    setStorageSync(target: string | { key: string; data: unknown }, value?: unknown) {
      if (typeof target === "string") stored.set(target, value);
      else stored.set(target.key, target.data);
    },
    removeStorageSync: (target: string | { key: string }) =>
      stored.delete(typeof target === "string" ? target : target.key),
  };
  // The test's own functions come last, so they can replace the storage or the system information.
  const offered: Record<string, unknown> = {
    getSystemInfoSync: () => ({ platform: "android" }),
    ...storage,
    ...functions,
  };
  const app = Object.fromEntries(
    Object.entries(offered).map(([name, functionOrResult]) => [
      name,
      (...args: any[]) => {
        // Noted before the call, so a function that throws still appears in the list.
        calls.push([name, ...args.map(withoutCallbacks)]);
        if (typeof functionOrResult === "function") return functionOrResult(...args);
        args[0]?.success?.(functionOrResult);
      },
    ]),
  );
  Object.assign(globalThis, { [global]: app });
  onTestFinished(() => void Reflect.deleteProperty(globalThis, global));
  return { app, calls, stored };
}

function withoutCallbacks(value: unknown) {
  if (typeof value !== "object" || value === null) return value;
  return Object.fromEntries(Object.entries(value).filter(([, member]) => typeof member !== "function"));
}
