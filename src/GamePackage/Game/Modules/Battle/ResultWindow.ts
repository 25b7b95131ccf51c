import { LayerDepth, withDesign } from "#core";
import { celebrate, Window } from "#game";
import type { Address, Part } from "#uikit";

/** Tells what came of a fight, on a "BattleScene/ResultFrame". */
export class ResultWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;

  protected announce(frame: Part<"BattleScene/ResultFrame">) {
    const isLost = frame.pageOf("outcome") === "lost";
    if (!isLost) celebrate(frame.ui.rays);
    frame.play("t0");
    frame.play(isLost ? "sigh" : "fanfare");
  }
}

export const resultWindowOf = <A extends Address>(address: A) => withDesign(ResultWindow, address);
