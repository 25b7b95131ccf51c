import { Dispatcher, handlersOf, type ScheduleHandle, Scheduler } from "#core";
import { type Listener, runSafely } from "#engine";
import type { UIComponent } from "#uikit";
import { GlobalUtil } from "../../Utils/GlobalUtil";

/** A screen or a widget: its timers end with it. */
export type TimerOwner = Pick<BindView, "scheduleOnce">;

/**
 * What a component can do, wherever its design places it: a cell, a cost button, a part of the main screen.
 * Its methods named after events handle them. It ends with its component.
 */
export class BindView {
  /** The owner of its event handlers. */
  readonly uuid = GlobalUtil.getNewUuid();
  view?: UIComponent;
  /** What it was last bound with; a binder declares what it takes. */
  _args: unknown;
  _parent: UIComponent | null = null;
  _eventListeners: Record<string, { name: string; listener: object }> = {};
  /** Until it has been bound for the first time. */
  isInitOnce = true;
  __isExited = false;
  private readonly timers = new Map<() => void, ScheduleHandle>();

  // Hooks, in the order in which a bind calls them

  _enter() {}
  init(_args?: this["_args"]) {}
  /** Only at the first bind. */
  _initOnce() {}
  _initUI() {}
  _initEvent() {}
  _addRed() {}
  _exit() {}
  /** Its component goes to a pool. */
  clearByPool() {}

  /** Lists bind their items at every rendering, so it runs again and again, each time with new arguments. */
  initObj(component: UIComponent, args?: unknown) {
    this._args = args;
    this.view = component;
    this.__isExited = false;
    this._enter();
    component.externalDispose = () => this.__onExit();
    this._parent = component.parent;
    this._eventListeners = {};
    this.init(args);
    if (this.isInitOnce) this._initOnce();
    this._initUI();
    this._initEvent();
    this._addRed();
    for (const [event, handler] of handlersOf(this)) {
      Dispatcher.addEventListener(event, handler, this);
      this._eventListeners[event] = { name: event, listener: this };
    }
    this.isInitOnce = false;
  }

  __onExit() {
    if (this.__isExited) return;
    this.__isExited = true;
    runSafely(`${this.constructor.name}._exit failed`, () => this._exit());
    for (const callback of this.timers.keys()) this.unschedule(callback);
    Dispatcher.removeAllEventListener(this);
    this._eventListeners = {};
  }

  // Its timers are like a screen's: one for each callback, which begins anew when it is set again and ends with the widget.

  schedule(callback: () => void, interval: number) {
    this.unschedule(callback);
    this.timers.set(callback, Scheduler.schedule(callback, interval));
  }

  scheduleOnce(callback: () => void, delay = 0) {
    const once = () => {
      this.timers.delete(callback);
      callback();
    };
    this.unschedule(callback);
    this.timers.set(callback, Scheduler.scheduleOnce(delay, once));
  }

  unschedule(callback: () => void) {
    Scheduler.unschedule(this.timers.get(callback));
    this.timers.delete(callback);
  }

  /** As on its component. */
  get ui(): object {
    return this.view?.ui ?? {};
  }
  setPages(pages: never) {
    this.view?.setPages(pages);
  }
  pageOf(controller: never) {
    return this.view?.pageOf(controller);
  }
  play(move: never, onEnd?: () => void) {
    this.view?.play(move, onEnd);
  }

  /** For replies and whatever else may come late: the callback, but only as long as the component is there. */
  whileOpen<Args extends unknown[]>(callback: (...args: Args) => void) {
    return (...args: Args) => {
      if (!this.__isExited) callback(...args);
    };
  }

  setVisible(visible: boolean) {
    if (this.view) this.view.visible = visible;
  }
  getVisible(): boolean {
    return this.view?.visible ?? false;
  }
  setPosition(x: number, y: number) {
    this.view?.setPosition(x, y);
  }
  getWidth(): number {
    return this.view?.width ?? 0;
  }
  /** @published */
  getHeight(): number {
    return this.view?.height ?? 0;
  }
  setAlpha(alpha: number) {
    if (this.view) this.view.alpha = alpha;
  }
  addClickListener(callback: Listener, key?: number) {
    this.view?.addClickListener(callback, key);
  }
  /** @published */
  getParent() {
    return this._parent;
  }
}
