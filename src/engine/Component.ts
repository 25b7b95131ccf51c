import { Clock, FramePhase } from "./Clock";
import { reportError } from "./errorReporting";
import type { Node } from "./Node";
import { Timers } from "./Timers";

let lastUuid = 0;

/**
 * Behaviour that can be added to a node. It runs while it is enabled and its node is active in the scene. Hooks:
 * `onLoad` when it is added, `onEnable` and `onDisable` whenever it starts and stops running, `start` before the first
 * `update`, and `onDestroy`.
 */
export class Component {
  static readonly ENDLESS = Number.POSITIVE_INFINITY;

  declare node: Node;
  readonly uuid = `component-${++lastUuid}`;
  private _enabled = true;
  private running = false;
  private started = false;
  private destroyed = false;
  private timers?: Timers = undefined;

  onLoad?(): void;
  onEnable?(): void;
  start?(): void;
  update?(dt: number): void;
  lateUpdate?(dt: number): void;
  onDisable?(): void;
  onDestroy?(): void;

  get isValid() {
    return !this.destroyed;
  }

  get enabled() {
    return this._enabled;
  }
  set enabled(value: boolean) {
    this._enabled = value;
    this.refresh();
  }

  /** Every `interval` seconds (0: every frame), `repeat` more times after the first call. */
  schedule(
    callback: (dt: number) => void,
    interval = 0,
    repeat = Component.ENDLESS,
    delay = interval,
    paused = false,
  ) {
    if (this.destroyed) return;
    this.timers ??= new Timers();
    this.timers.add(callback, interval, repeat + 1, delay, paused);
  }

  scheduleOnce(callback: (dt: number) => void, delay = 0) {
    this.schedule(callback, 0, 0, delay);
  }

  unschedule(callback: (dt: number) => void) {
    this.timers?.remove(callback);
  }

  unscheduleAllCallbacks() {
    this.timers?.clear();
  }

  destroy() {
    if (this.destroyed) return;
    this.destroyed = true;
    this.refresh();
    this.timers?.clear();
    this.call("onDestroy");
    this.node.forgetComponent(this);
  }

  /** Called when the state of the component or its node has changed. */
  refresh() {
    const shouldRun = !this.destroyed && this._enabled && this.node.activeInHierarchy;
    if (shouldRun === this.running) return;
    this.running = shouldRun;
    if (shouldRun) {
      runningComponents.add(this);
      if (this.lateUpdate) lateUpdateComponents.add(this);
      this.call("onEnable");
    } else {
      runningComponents.delete(this);
      lateUpdateComponents.delete(this);
      this.call("onDisable");
    }
  }

  private call(hook: "onEnable" | "onDisable" | "onDestroy" | "start") {
    try {
      this[hook]?.();
    } catch (error) {
      reportError(`${this.constructor.name}.${hook} failed`, error);
    }
  }

  private step(dt: number) {
    this.timers?.advance(dt);
    if (!this.running) return;
    if (!this.started) {
      this.started = true;
      this.call("start");
    }
    if (this.running) this.update?.(dt);
  }

  static {
    Clock.onFrame((dt) => visitAll(runningComponents, (component) => component.step(dt)), FramePhase.Update);
    Clock.onFrame(
      (dt) => visitAll(lateUpdateComponents, (component) => component.lateUpdate?.(dt)),
      FramePhase.LateUpdate,
    );
  }
}

/** In the order of activation. */
const runningComponents = new Set<Component>();
const lateUpdateComponents = new Set<Component>();

function visitAll(components: Set<Component>, visit: (component: Component) => void) {
  for (const component of components) {
    try {
      visit(component);
    } catch (error) {
      reportError(`${component.constructor.name} failed in this frame`, error);
    }
  }
}

/** For tests: a closed screen must leave no components running. */
export function countRunningComponents() {
  return runningComponents.size;
}
