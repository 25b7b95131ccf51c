/*
 * Keeps a list of entries per event name and calls them in the order they were added. Lists are
 * replaced, never changed in place, so a running `emit` finishes on the list it began with. The
 * entries themselves are shared between old and new lists, so marking one as removed also reaches
 * an `emit` in progress.
 */
import { reportError } from "./errorReporting";

export type Listener = (...args: any[]) => void;

interface Entry {
  listener: Listener;
  target: unknown;
  once: boolean;
  removed: boolean;
}

/** Listeners can be added and removed during an event; new ones get the next event. */
export class EventEmitter {
  private entries?: Map<string, Entry[]> = undefined;

  on(event: string, listener: Listener, target?: unknown, once = false) {
    this.entries ??= new Map();
    const entry = { listener, target, once, removed: false };
    const list = this.entries.get(event);
    // A new list, because a running `emit` still iterates over the old one.
    this.entries.set(event, list ? [...list, entry] : [entry]);
  }

  once(event: string, listener: Listener, target?: unknown) {
    this.on(event, listener, target, true);
  }

  off(event: string, listener?: Listener, target?: unknown) {
    // Without a listener, the event loses all its entries, whatever `target` is. Without a target,
    // the listener is removed for every target.
    this.remove(
      event,
      (entry) =>
        listener === undefined ||
        (entry.listener === listener && (target === undefined || entry.target === target)),
    );
  }

  private remove(event: string, isMeant: (entry: Entry) => boolean) {
    const list = this.entries?.get(event);
    if (!list) return;
    const kept = list.filter((entry) => {
      entry.removed ||= isMeant(entry);
      return !entry.removed;
    });
    // An empty list is never stored, because `hasListener` only looks for the key.
    if (kept.length) this.entries!.set(event, kept);
    else this.entries!.delete(event);
  }

  emit(event: string, ...args: unknown[]) {
    const list = this.entries?.get(event);
    if (!list) return;
    for (const entry of list) {
      if (entry.removed) continue;
      // Removed before the call, so a listener that emits the same event again doesn't run twice.
      if (entry.once) this.remove(event, (other) => other === entry);
      try {
        entry.listener.apply(entry.target ?? this, args);
      } catch (error) {
        reportError(`a listener of "${event}" failed`, error);
      }
    }
  }

  hasListener(event: string) {
    return this.entries?.has(event) ?? false;
  }

  get listenerCount() {
    let count = 0;
    for (const list of this.entries?.values() ?? []) count += list.length;
    return count;
  }

  offAll() {
    for (const event of [...(this.entries?.keys() ?? [])]) this.off(event);
  }
}
