import { Emitter, isWithinTap, type Listener, later, monotonicNow } from "#engine";
import { KitEvent } from "./events";
import { uiContext } from "./uiContext";

interface Entry {
  callback: Listener;
  target: unknown;
  /** What hangs on the event itself; it differs from the callback for throttled clicks. */
  listener: Listener;
}

const LONG_PRESS_KEY = 9985;
/** A press on something that has moved this far was a scroll. */
const STILL = 10;

/** Listeners under a key of the caller's choice, so that registering anew replaces instead of adding. */
export abstract class UIEventTarget extends Emitter {
  /** By event, then by key; made when the first listener is added. */
  eventCallbackTable?: Record<string, Record<number, Entry>>;
  private cancelLongPress?: () => void;

  abstract localToGlobal(x?: number, y?: number): { x: number; y: number };

  addEventListener(event: string, callback: Listener, key = 0) {
    this.listen(event, callback, key, callback);
  }

  /** Without a key, every listener that was added under one. */
  removeEventListener(event: string, key?: number) {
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

  /** Replaces the click listener under the key, 0 without one. */
  addClickListener(callback: Listener, key = 0) {
    this.addEventListener(KitEvent.Click, callback, key);
  }

  /** For what the next tap would undo, or do to whatever has moved there: two quick ones count as one. */
  addSingleTapListener(callback: Listener, key = 0) {
    this.listen(KitEvent.Click, callback, key, (...event) => {
      if (isWithinTap()) uiContext.touches?.ignoreSecondTap();
      callback.apply(this, event);
    });
  }

  removeClickListener(key?: number) {
    this.removeEventListener(KitEvent.Click, key);
  }

  /** @published Lets one click through per interval, in seconds. */
  addClickListenerByInterval(callback: Listener, interval = 1, key = 0) {
    let last = Number.NEGATIVE_INFINITY;
    const listener = () => {
      const now = monotonicNow();
      if (now - last < interval * 1000) return;
      last = now;
      callback.call(this);
    };
    this.listen(KitEvent.Click, callback, key, listener);
  }

  /** `onRelease` runs at every end of a touch, long or not. */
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
          if (Math.hypot(now.x - start.x, now.y - start.y) < STILL) onPress.call(this);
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

  addUpdateListener(callback: Listener, key = 0) {
    this.addEventListener(KitEvent.Update, callback, key);
  }

  /** Calls the listeners that were added under a key, lowest key first. */
  dispatchEvent(event: string) {
    for (const { callback, target } of Object.values(this.eventCallbackTable?.[event] ?? {})) {
      callback.call(target, event);
    }
  }

  private listen(event: string, callback: Listener, key: number, listener: Listener) {
    this.removeEventListener(event, key);
    this.eventCallbackTable ??= {};
    this.eventCallbackTable[event] ??= {};
    this.eventCallbackTable[event][key] = { callback, target: this, listener };
    this.on(event, listener, this);
  }
}
