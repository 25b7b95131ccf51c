import { EventEmitter, isWithinTap, type Listener, later, monotonicNow } from "#engine";
import { KitEvent } from "./events";
import { uiContext } from "./uiContext";

interface Entry {
  callback: Listener;
  target: unknown;
  /** Registered for the event: `callback`, or a wrapper of it. */
  listener: Listener;
}

/**
 * Patch scripts replace listeners by their numbers. Where they needn't, the key is a symbol, so that no other file can
 * use the same one.
 */
export type ListenerKey = number | symbol;

const LONG_PRESS_KEY = 9985;
/** If the object moves further during a long press, it was scrolled, and the press doesn't count. */
const MAX_MOVEMENT = 10;

/**
 * Listeners that are added with `addEventListener` and the like have a key (by default 0). Adding another one for the
 * same event and key replaces the first.
 */
export abstract class UIEventTarget extends EventEmitter {
  eventCallbackTable?: Record<string, Record<ListenerKey, Entry>>;
  private cancelLongPress?: () => void;

  abstract localToGlobal(x?: number, y?: number): { x: number; y: number };

  addEventListener(event: string, callback: Listener, key: ListenerKey = 0) {
    this.listen(event, callback, key, callback);
  }

  removeEventListener(event: string, key?: ListenerKey) {
    const entries = this.eventCallbackTable?.[event];
    if (!entries) return;
    if (key === undefined) {
      this.off(event);
      delete this.eventCallbackTable![event];
      return;
    }
    const entry = entries[key];
    if (!entry) return;
    this.off(event, entry.listener, this);
    delete entries[key];
  }

  removeEventListeners() {
    this.removeEventListener(KitEvent.Click);
  }

  addClickListener(callback: Listener, key: ListenerKey = 0) {
    this.addEventListener(KitEvent.Click, callback, key);
  }

  /** Ignores the second of two quick taps, for example because it would undo the first. */
  addSingleTapListener(callback: Listener, key: ListenerKey = 0) {
    this.listen(KitEvent.Click, callback, key, (...event) => {
      if (isWithinTap()) uiContext.touches?.ignoreSecondTap();
      callback.apply(this, event);
    });
  }

  removeClickListener(key?: ListenerKey) {
    this.removeEventListener(KitEvent.Click, key);
  }

  /** `interval`: seconds. @published */
  addClickListenerByInterval(callback: Listener, interval = 1, key: ListenerKey = 0) {
    let last = Number.NEGATIVE_INFINITY;
    const listener = () => {
      const now = monotonicNow();
      if (now - last < interval * 1000) return;
      last = now;
      callback.call(this);
    };
    this.listen(KitEvent.Click, callback, key, listener);
  }

  /** `delay`: seconds. `onRelease` is also called after a short touch, and when the mouse wheel is turned. */
  addLongPressListener(onPress: Listener, delay = 0.5, onRelease?: Listener) {
    let stop: (() => void) | undefined;
    const release = () => {
      stop?.();
      stop = undefined;
      onRelease?.call(this);
    };
    this.addEventListener(
      KitEvent.TouchBegin,
      () => {
        const start = this.localToGlobal();
        stop?.();
        stop = later(delay || 0.5, () => {
          const now = this.localToGlobal();
          if (Math.hypot(now.x - start.x, now.y - start.y) < MAX_MOVEMENT) onPress.call(this);
        });
      },
      LONG_PRESS_KEY,
    );
    this.addEventListener(KitEvent.TouchEnd, release, LONG_PRESS_KEY);
    this.addEventListener(KitEvent.MouseWheel, release, LONG_PRESS_KEY);
    this.cancelLongPress = () => stop?.();
  }

  removeLongPressListener() {
    this.cancelLongPress?.();
    this.cancelLongPress = undefined;
    for (const event of [KitEvent.TouchBegin, KitEvent.TouchEnd, KitEvent.MouseWheel]) {
      this.removeEventListener(event, LONG_PRESS_KEY);
    }
  }

  addUpdateListener(callback: Listener, key: ListenerKey = 0) {
    this.addEventListener(KitEvent.Update, callback, key);
  }

  /** In the order of the keys; listeners with symbols come last. */
  dispatchEvent(event: string) {
    const entries = this.eventCallbackTable?.[event] ?? {};
    const keys = Reflect.ownKeys(entries) as ListenerKey[];
    for (const { callback, target } of keys.map((key) => entries[key]!)) callback.call(target, event);
  }

  private listen(event: string, callback: Listener, key: ListenerKey, listener: Listener) {
    this.removeEventListener(event, key);
    this.eventCallbackTable ??= {};
    this.eventCallbackTable[event] ??= {};
    this.eventCallbackTable[event][key] = { callback, target: this, listener };
    this.on(event, listener, this);
  }
}
