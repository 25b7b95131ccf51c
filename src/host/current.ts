import { browserHost } from "./browser";
import type { Host, TextStore } from "./Host";

/** The device the client runs on. */
export let host: Host = browserHost;

/** Done once, before anything is read from the device. */
export function useHost(next: Host) {
  host = next;
  if (next.storage) useStorage(next.storage);
}

/** All settings that stay on the device go through this one object; replacing it reroutes everybody. */
export let storage: TextStore = globalThis.localStorage ?? memoryStore();

export function useStorage(next: TextStore) {
  storage = next;
}

export function memoryStore(): TextStore {
  const texts = new Map<string, string>();
  return {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, value) => void texts.set(key, value),
    removeItem: (key) => void texts.delete(key),
  };
}
