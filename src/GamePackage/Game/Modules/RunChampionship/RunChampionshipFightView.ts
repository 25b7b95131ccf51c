import { ViewManager } from "#core";
import { DynamicConfigData, ModelManager } from "#game";
import { fightWindowOf } from "../Battle/FightWindow";
import { BattleRunChampionship, type RunResult } from "./BattleRunChampionship";

/** One run. It ends with the hero's strength, or at the next mark. */
export class RunChampionshipFightView extends fightWindowOf("RunChampionship/RunChampionshipFightView") {
  override _initUI() {
    const { runChampionshipView_desc8, runChampionshipView_desc9 } = DynamicConfigData.Desc;
    this.ui.txt_desc.text = runChampionshipView_desc8;
    this.ui.txt_wendu.text = runChampionshipView_desc9;
    this.play("start");
    this.fight(this.ui, (scene) => new BattleRunChampionship(scene, this.view));
  }

  /** Whoever has reached the mark, or can't go on, is told in a moment what came of it, and doesn't lose it to a tap. */
  protected override leave() {
    if (!this.battleObj?.battleUtil.isGameEnd) super.leave();
  }

  /** Nobody waits for the reply here. */
  battle_onRunChampionshipBattleWin(_event: string, { meter, win }: RunResult) {
    const { battleTime } = this;
    this.closeView();
    if (meter === 0) return void ViewManager.open("RunChampionshipResultView", { meter, win });
    ModelManager.RunChampionshipModel.reqEndChallenge(meter, battleTime, (reward) =>
      ViewManager.open("RunChampionshipResultView", { meter, win, reward }),
    );
  }
}
