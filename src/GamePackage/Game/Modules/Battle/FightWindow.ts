import { withDesign } from "#core";
import { BindManager, DynamicConfigData, TimeLib, Window } from "#game";
import type { DesignPath, Part, UIComponent } from "#uikit";
import { BattleParam, type FightEnding } from "./BattleParam";
import type { FightRow } from "./Const/fightRows";
import type { BattleScene } from "./Scene/BattleScene";

/**
 * A window that holds one fight, which ends with it. Its design has the children "BattleScene" and "btn_close", as a
 * rule on a "BattleScene/FightFrame", and "btn_hint" if the controller "rules" shows any.
 */
export class FightWindow extends Window {
  override _defaultBg = "Bg/MainUI.jpg";
  protected override isLarge = true;
  battleObj?: BattleScene;
  paramObj?: BattleParam;

  /** Lets the fight begin, under the mode that is made for its scene. */
  protected fight(
    {
      BattleScene: stage,
      btn_close,
      btn_hint,
    }: { BattleScene: Part<"BattleScene/BattleScene">; btn_close: UIComponent; btn_hint?: UIComponent },
    modeFor: (scene: BattleScene) => BattleParam,
  ) {
    btn_close.addClickListener(() => this.leave());
    btn_hint?.addSingleTapListener(() => {
      const rules = this.view?.getController("rules");
      rules?.setSelectedIndex(1 - rules.selectedIndex);
    });
    stage.setPages({ sky: "free" });
    this.battleObj = this.bindScene(stage);
    this.paramObj = modeFor(this.battleObj);
    this.battleObj.setData(this.paramObj);
  }

  protected isOwn({ fight }: FightEnding) {
    return fight === this.paramObj;
  }

  protected bindScene(stage: Part<"BattleScene/BattleScene">): BattleScene {
    return BindManager.bindBattle(stage);
  }

  /** The player gives up; nothing is reported. */
  protected leave() {
    this.closeView();
  }

  override goBack() {
    this.leave();
  }

  protected get battleTime() {
    return battleTimeOf(this.battleObj);
  }
}

export const fightWindowOf = <A extends DesignPath>(address: A) => withDesign(FightWindow, address);

/** For a report: whole milliseconds, and never 0. */
export const battleTimeOf = (scene?: BattleScene) =>
  Math.floor(scene?.battleUtil?.getRunRoundTimeMs() ?? 0) || 1;

/** The mode of such a window: one fight. */
export class SingleFightBattle<Design extends UIComponent> extends BattleParam<Design> {
  protected fightRow(fightId: number): FightRow {
    return DynamicConfigData.t_fight[fightId];
  }

  protected begin(fight: FightRow) {
    this.battleConfig = fight;
    this.battleObj.setBattleConfig(fight);
    // Not in the frame that first shows the window, which has work enough.
    const { battleObj: scene } = this;
    scene.scheduleOnce(() => scene.scheduleOnce(() => scene.start()));
  }

  override onBattleExceptional() {
    this.battleObj.waves.requestAgain();
  }
}

/** The same with a time that is counted down in "txt_time". */
export class CountdownBattle<
  Design extends UIComponent & { ui: { txt_time: { text: string } } },
> extends SingleFightBattle<Design> {
  override onBattleCountdown(secondsLeft: number, _seconds: number) {
    this.uiCom.ui.txt_time.text = TimeLib.GetMinSecTime(secondsLeft);
  }
}
