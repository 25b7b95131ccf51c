/*
 * Lets a plain object take part in a node's lifecycle by forwarding each hook to `LifeCallBack`.
 */
import { Component, registerComponent } from "#engine";

type Hooks = Pick<
  Component,
  "onLoad" | "onEnable" | "start" | "update" | "lateUpdate" | "onDisable" | "onDestroy"
>;

/** Passes a node's lifecycle hooks to an object that isn't a component. */
export class BlankComponent extends Component {
  /**
   * Hooks are looked up at each call, so missing ones are skipped and the object can be replaced
   * at any time. One that is set after `onLoad` has run doesn't get that call any more.
   */
  LifeCallBack: Hooks = {};

  override onLoad() {
    this.LifeCallBack.onLoad?.();
  }
  override onEnable() {
    this.LifeCallBack.onEnable?.();
  }
  override start() {
    this.LifeCallBack.start?.();
  }
  override update(dt: number) {
    this.LifeCallBack.update?.(dt);
  }
  override lateUpdate(dt: number) {
    this.LifeCallBack.lateUpdate?.(dt);
  }
  override onDisable() {
    this.LifeCallBack.onDisable?.();
  }
  override onDestroy() {
    this.LifeCallBack.onDestroy?.();
  }
}

registerComponent(BlankComponent);
