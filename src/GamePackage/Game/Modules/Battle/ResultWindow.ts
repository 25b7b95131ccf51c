import { LayerDepth, ViewManager, withDesign } from "#core";
import { playCelebration, Window } from "#game";
import type { DesignPath, Part } from "#uikit";

export class ResultWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;

  /** First closes a window with the fight's rules: it would be visible behind the result. */
  protected playOutcome(frame: Part<"BattleScene/ResultFrame">) {
    if (ViewManager.isOpenView("GameHintView")) ViewManager.close("GameHintView");
    const isLost = frame.pageOf("outcome") === "lost";
    if (!isLost) playCelebration(frame.ui.rays);
    frame.play("t0");
    frame.play(isLost ? "sigh" : "fanfare");
  }
}

export const resultWindowOf = <A extends DesignPath>(address: A) => withDesign(ResultWindow, address);
