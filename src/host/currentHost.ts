/*
 * Holds the host and the storage that the client currently uses, as live bindings: importers see a
 * replacement at once, unless they have kept a copy. Installing a host replaces the storage too,
 * but only if that host brings its own.
 */
import { browserHost } from "./browser";
import type { Host, KeyValueStorage } from "./Host";

export let host: Host = browserHost;

export function setHost(next: Host) {
  host = next;
  const own = next.storage;
  if (own) setStorage(withMemoryFallback(() => own));
}

export let storage: KeyValueStorage = withMemoryFallback(() => localStorage);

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

/** For a storage that may be full, or blocked: then even accessing it throws. */
function withMemoryFallback(store: () => KeyValueStorage): KeyValueStorage {
  // Changes that the store refused, with null for a removal. Reads look here first, so an old
  // value still in the store doesn't reappear after a failed `removeItem`.
  const unsaved = new Map<string, string | null>();
  const change = (key: string, value: string | null) => {
    try {
      if (value === null) store().removeItem(key);
      else store().setItem(key, value);
      // The store has the latest value again, so reads go back to it.
      unsaved.delete(key);
    } catch {
      unsaved.set(key, value);
    }
  };
  return {
    getItem(key) {
      try {
        return unsaved.has(key) ? (unsaved.get(key) ?? null) : store().getItem(key);
      } catch {
        return null;
      }
    },
    setItem: change,
    removeItem: (key) => change(key, null),
  };
}
