import { LayerDepth, SoundManager, UISoundType, ViewManager, viewOf } from "#core";
import { type BigNum, BigNumUtil } from "../../Utils/BigNumUtil";
import { countUp } from "../../Utils/countUp";
import { playEffect } from "../effectsAndFigures";

export interface PowerChange {
  oldNum: BigNum;
  newNum: BigNum;
  /** How much the combat power has changed, without a sign. */
  addNum: BigNum;
  isAdd: boolean;
  /** Position that the caller asks for. This view ignores it, but patch scripts may use it. */
  pos: "center" | "left";
}

/** Seconds after which the view with the changed combat power closes, even if its effect hasn't reported its end. */
const MAX_SECONDS = 2.5;
const POSITION_INTERVAL = 0.1;

/** Animates a change of the player's combat power. Further changes restart it, so it closes after the last one. */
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
    // If the combat power has decreased, play the effect invisibly, because its end closes the view.
    effectLoader.alpha = isAdd ? 1 : 0;
    playEffect(effectLoader, "Spine/UI/zlts_texiao", "animation").setCompleteListener(() => this.closeView());
    this.unscheduleAllCallbacks();
    this.scheduleOnce(() => this.closeView(), MAX_SECONDS);
    // The view's position depends on whether a window or the home screen is behind it. Check that repeatedly, because
    // the window in which the combat power has changed often closes at the same time.
    this.updatePosition();
    this.schedule(() => this.updatePosition(), POSITION_INTERVAL);
    if (isAdd) SoundManager.playUISound(UISoundType.Fight_Point_Add);
  }

  private updatePosition() {
    this.setPages({ over: ViewManager.isInMainUIView() ? "home" : "window" });
  }
}
