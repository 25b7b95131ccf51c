import { LayerDepth, SoundManager, UISoundType, ViewManager, viewOf } from "#core";
import { type BigNum, BigNumUtil } from "../../Utils/BigNumUtil";
import { countUp } from "../../Utils/countUp";
import { playEffect } from "../effectsAndFigures";

export interface PowerChange {
  oldNum: BigNum;
  newNum: BigNum;
  /** Without a sign. */
  addNum: BigNum;
  isAdd: boolean;
  /** Ignored here, but patch scripts may use it. */
  pos: "center" | "left";
}

/** The view then closes even if its effect hasn't reported its end. */
const MAX_SECONDS = 2.5;
const POSITION_INTERVAL = 0.1;

/** Animates a change in combat power. A further change restarts the animation. */
export class FightPointAddView extends viewOf("UIPublic_Window/FightPointAddView") {
  declare _args: PowerChange;
  override _rootDepth = LayerDepth.Message;

  override _initUI() {
    this.view.touchable = false;
    this.showFight(this._args);
  }

  override _onUIShowAgain(change: PowerChange) {
    this.showFight(change);
  }

  showFight({ oldNum, newNum, addNum, isAdd }: PowerChange) {
    const { fightPoint, effectLoader } = this.ui.fightPoint.ui;
    fightPoint.setPages({ upCtrl: isAdd ? "rise" : "fall" });
    fightPoint.ui.txt_power.text = BigNumUtil.bigToStr(addNum);
    countUp(fightPoint.ui.txt_curPower, oldNum, newNum);
    fightPoint.play("show");
    // The end of this effect closes the view, so it also plays, invisibly, if the combat power has decreased.
    effectLoader.alpha = isAdd ? 1 : 0;
    playEffect(effectLoader, "Spine/UI/zlts_texiao", "animation").setCompleteListener(() => this.closeView());
    this.unscheduleAllCallbacks();
    this.scheduleOnce(() => this.closeView(), MAX_SECONDS);
    // The position depends on what is behind the view. Check that repeatedly, because the window in which the combat
    // power has changed often closes at the same time.
    this.updatePosition();
    this.schedule(() => this.updatePosition(), POSITION_INTERVAL);
    if (isAdd) SoundManager.playUISound(UISoundType.Fight_Point_Add);
  }

  private updatePosition() {
    this.setPages({ over: ViewManager.isInMainUIView() ? "home" : "window" });
  }
}
