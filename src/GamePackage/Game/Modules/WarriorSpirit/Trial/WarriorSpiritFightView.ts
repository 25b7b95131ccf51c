/*
 * Hosts a fight for the floor that is next when the window opens, then hands the result to the
 * model and closes.
 */
import { DynamicConfigData, ModelManager } from "#game";
import { fightWindowOf } from "../../Battle/FightWindow";
import { BattleWarriorSpiritCopy } from "./BattleWarriorSpiritCopy";
import { floorName } from "./WarriorSpiritCopyView";

export class WarriorSpiritFightView extends fightWindowOf("WarriorSpirit/WarriorSpiritFightView") {
  override _initUI() {
    const { Desc, t_WarriorSpiritTrial } = DynamicConfigData;
    const floor = ModelManager.WarriorSpiritCopyModel.getCopyLv();
    const row = t_WarriorSpiritTrial[floor];
    this.ui.desc.text = `${Desc.WarriorSpirit_str4} · ${floorName(floor)}`;
    this.fight(this.ui, (scene) => new BattleWarriorSpiritCopy(scene, this.view).setBossData(floor, row));
  }

  battle_onWarriorSpiritWin(_event: string, { level, isWin }: { level: number; isWin: boolean }) {
    // Defeats are reported as well. The model drops the report if this floor is no longer the next
    // one.
    ModelManager.WarriorSpiritCopyModel.reqCopy(level, isWin, this.battleTime);
    this.closeView();
  }
}
