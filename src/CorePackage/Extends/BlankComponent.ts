import { Component, registerComponent } from "#engine";

type Hooks = Pick<
  Component,
  "onLoad" | "onEnable" | "start" | "update" | "lateUpdate" | "onDisable" | "onDestroy"
>;

/** Lets an object that is no component follow the life of a node. */
export class BlankComponent extends Component {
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
