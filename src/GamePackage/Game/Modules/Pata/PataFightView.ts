/*
 * Hosts a BattlePata for the current floor and turns its two closing events into reports to the
 * server through PataModel. The window closes when a report is over, and a defeat then also opens
 * CopyFailedView. If the player has left before that, neither happens.
 */
import { ViewManager } from "#core";
import { ModelManager } from "#game";
import { fightWindowOf } from "../Battle/FightWindow";
import { BattlePata, type TowerResult } from "./BattlePata";

export class PataFightView extends fightWindowOf("Pata/PataFightView") {
  override _initUI() {
    const level = ModelManager.PataModel.getPataLevel();
    this.fight(this.ui, (scene) => new BattlePata(scene, this.view).setBattleData(level));
  }

  battle_onPataBattleWin(_event: string, { deadHero }: TowerResult) {
    ModelManager.PataModel.reqBattleEnd(
      false,
      deadHero,
      this.whileOpen(() => this.closeView()),
    );
  }

  battle_onPataBattleLose(_event: string, { deadHero }: TowerResult) {
    ModelManager.PataModel.reqBattleEnd(
      true,
      deadHero,
      this.whileOpen(() => {
        this.closeView();
        ViewManager.open("CopyFailedView");
      }),
    );
  }
}
