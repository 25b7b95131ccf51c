import { LayerDepth, ViewManager, withDesign } from "#core";
import { BindManager, DynamicConfigData, TimeLib, Window } from "#game";
import type { DesignPath, Part, UIComponent } from "#uikit";
import { BattleParam, type FightEnding } from "./BattleParam";
import type { FightRow } from "./Const/fightRowTypes";
import type { BattleScene } from "./Scene/BattleScene";

/**
 * Closing the window ends the fight. The design usually contains a "BattleScene/FightFrame". With a "btn_hint" it needs
 * the controller "rules", whose second page shows the rules.
 */
export class FightWindow extends Window {
  override _defaultBg = "Bg/MainUI.jpg";
  protected override isLarge = true;
  protected override isReplacedByNext = false;
  battleObj?: BattleScene;
  paramObj?: BattleParam;

  protected fight(
    {
      BattleScene: stage,
      btn_close,
      btn_hint,
    }: { BattleScene: Part<"BattleScene/BattleScene">; btn_close: UIComponent; btn_hint?: UIComponent },
    modeFor: (scene: BattleScene) => BattleParam,
  ) {
    bringFightToFront(this);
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

  /** By default the server isn't told. */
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

/**
 * Closes tips, and covers windows, that were opened while the fight was loading. They would hide it, and some of their
 * buttons would lead away from it.
 */
export function bringFightToFront(window: Window) {
  ViewManager.leaveAll(
    ({ _rootDepth }) => _rootDepth !== LayerDepth.Tips && _rootDepth !== LayerDepth.TipsLow,
  );
  window.bringToFront();
}

export const fightWindowOf = <A extends DesignPath>(address: A) => withDesign(FightWindow, address);

/** In a report, 0 would mean that the time is unknown. */
export const battleTimeOf = (scene?: BattleScene) =>
  Math.floor(scene?.battleUtil?.getRunRoundTimeMs() ?? 0) || 1;

export class SingleFightBattle<Design extends UIComponent> extends BattleParam<Design> {
  protected fightRow(fightId: number): FightRow {
    return DynamicConfigData.t_fight[fightId];
  }

  protected begin(fight: FightRow) {
    this.battleConfig = fight;
    this.battleObj.setBattleConfig(fight);
    // Start two frames later: the window's first frames are slow enough without that.
    const { battleObj: scene } = this;
    scene.scheduleOnce(() => scene.scheduleOnce(() => scene.start()));
  }

  override onBattleExceptional() {
    this.battleObj.waves.requestAgain();
  }
}

export class CountdownBattle<
  Design extends UIComponent & { ui: { txt_time: { text: string } } },
> extends SingleFightBattle<Design> {
  override onBattleCountdown(secondsLeft: number, _seconds: number) {
    this.uiCom.ui.txt_time.text = TimeLib.GetMinSecTime(secondsLeft);
  }
}
