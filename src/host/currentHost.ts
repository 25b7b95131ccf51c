import { browserHost } from "./browser";
import type { Host, KeyValueStorage } from "./Host";

/** The device the client runs on. */
export let host: Host = browserHost;

/** Done once, before anything is read from the device. */
export function setHost(next: Host) {
  host = next;
  const own = next.storage;
  if (own) setStorage(forgiving(() => own));
}

/** All settings that stay on the device go through this one object; replacing it reroutes everybody. */
export let storage: KeyValueStorage = forgiving(() => localStorage);

export function setStorage(next: KeyValueStorage) {
  storage = next;
}

export function memoryStore(): KeyValueStorage {
  const texts = new Map<string, string>();
  return {
    getItem: (key) => texts.get(key) ?? null,
    setItem: (key, value) => void texts.set(key, value),
    removeItem: (key) => void texts.delete(key),
  };
}

/** A store may be full, or forbidden so that even naming it throws. What it doesn't take lasts as long as the client. */
function forgiving(store: () => KeyValueStorage): KeyValueStorage {
  const untaken = new Map<string, string | null>();
  const change = (key: string, value: string | null) => {
    try {
      if (value === null) store().removeItem(key);
      else store().setItem(key, value);
      untaken.delete(key);
    } catch {
      untaken.set(key, value);
    }
  };
  return {
    getItem(key) {
      try {
        return untaken.has(key) ? (untaken.get(key) ?? null) : store().getItem(key);
      } catch {
        return null;
      }
    },
    setItem: change,
    removeItem: (key) => change(key, null),
  };
}
