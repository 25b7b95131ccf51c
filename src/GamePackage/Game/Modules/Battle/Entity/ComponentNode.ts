import { Node } from "#engine";
import { type BaseComponent, type ComponentName, createComponent } from "../Components/BaseComponent";
import type { StepListener } from "../Manager/BattleTimerManager";
import type { BattleUtil } from "../Tools/BattleUtil";

/**
 * An object on the battlefield, such as a fighter, whose components run in every step of the battle until it is
 * cleared.
 */
export class ComponentNode extends Node {
  /** Must be set right after the object was created. */
  declare battleUtil: BattleUtil;
  private readonly componentObj = new Map<string, BaseComponent>();
  private readonly componentObjUpdate = new Map<string, StepListener>();

  addComp(name: ComponentName) {
    if (this.componentObj.has(name)) return;
    const component = createComponent(name, this);
    this.componentObj.set(name, component);
    component.start();
    this.addUpdate(name, component.update.bind(component));
  }

  getComp(name: ComponentName) {
    return this.componentObj.get(name);
  }

  addCompGroup(names: readonly ComponentName[]) {
    for (const name of names) this.addComp(name);
  }

  addUpdate(key: string, update: StepListener) {
    if (!this.componentObjUpdate.has(key))
      this.componentObjUpdate.set(key, this.battleUtil.battleTimerMgr.listen(update));
  }

  clearAllComp() {
    if (this.componentObjUpdate.size === 0) return;
    for (const [key, update] of this.componentObjUpdate) {
      this.battleUtil.battleTimerMgr.ignore(update);
      this.componentObj.get(key)?.onClear();
    }
    this.componentObjUpdate.clear();
    if (this.componentObj.size > 0) this.componentObj.clear();
  }

  override destroy() {
    this.clearAllComp();
    super.destroy();
  }
}
