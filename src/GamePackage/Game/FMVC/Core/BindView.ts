import { Dispatcher, handlersOf, type ScheduleHandle, Scheduler } from "#core";
import { type Listener, runSafely } from "#engine";
import type { ListenerKey, UIComponent } from "#uikit";
import { GlobalUtil } from "../../Utils/GlobalUtil";

/** A screen or a widget. Its timers stop when it is closed. */
export type TimerOwner = Pick<BindView, "scheduleOnce">;

/**
 * A widget: behaviour for a component of a design, such as a cell or a cost button. Methods that are named after events
 * handle these events. The widget ends with its component.
 */
export class BindView {
  /** The event bus recognises the widget by it. */
  readonly uuid = GlobalUtil.getNewUuid();
  view?: UIComponent;
  /** From the last binding. Subclasses declare their type. */
  _args: unknown;
  _parent: UIComponent | null = null;
  _eventListeners: Record<string, { name: string; listener: object }> = {};
  /** True until the widget is bound for the first time. */
  isInitOnce = true;
  __isExited = false;
  private readonly timers = new Map<() => void, ScheduleHandle>();

  // Hooks, called in this order except the last

  _enter() {}
  init(_args?: this["_args"]) {}
  _initOnce() {}
  _initUI() {}
  _initEvent() {}
  _addRed() {}
  _exit() {}
  /** Called before `_exit` if the component returns to a pool. */
  clearByPool() {}

  /** Lists bind their items each time they render, with new arguments. */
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

  /** The interval is in seconds. */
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

  get ui(): object {
    return this.view?.ui ?? {};
  }
  setPages(pages: never) {
    this.view?.setPages(pages);
  }
  pageOf(controller: never) {
    return this.view?.pageOf(controller);
  }
  play(transition: never, onEnd?: () => void) {
    this.view?.play(transition, onEnd);
  }

  /** For late replies and events. */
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
  /** @published */
  setAlpha(alpha: number) {
    if (this.view) this.view.alpha = alpha;
  }
  addClickListener(callback: Listener, key?: ListenerKey) {
    this.view?.addClickListener(callback, key);
  }
  /** @published */
  getParent() {
    return this._parent;
  }
}
