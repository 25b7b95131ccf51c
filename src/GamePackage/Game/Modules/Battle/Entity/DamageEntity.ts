/*
 * Shows one floating text on a layer, using a component borrowed from a pool. A new text is
 * hidden, so its content, kind and position can be set before it is made visible and played.
 * `onClear` ends the loan, and the object must not be used afterwards.
 */
import type { Node } from "#engine";
import { BattleResObjType, type FlyTextKind } from "../Const/enums";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";

/** Even if the battle runs faster. */
export const MAX_TEXT_SPEED = 2;

/** Share of a text line's height that its characters fill. */
const TIGHTNESS = 0.85;

/** A floating number, or a word such as "dodged". */
export class DamageEntity {
  readonly comObj = BattleObjPoolUtil.getObject(BattleResObjType.UiKit, "DamageComponent");
  private readonly transition = this.comObj.getTransition("start");

  constructor(layer: Node) {
    layer.addChild(this.comObj.node);
    this.visible = false;
  }

  get zIndex() {
    return this.comObj.sortingOrder;
  }
  set zIndex(order: number) {
    this.comObj.sortingOrder = order;
  }

  get visible() {
    return this.comObj.visible;
  }
  set visible(isVisible: boolean) {
    this.comObj.visible = isVisible;
  }

  get isPlaying() {
    return !!this.transition?.playing;
  }

  get width() {
    return this.comObj.ui.lbl_damage.textWidth;
  }

  get height() {
    return this.comObj.ui.lbl_damage.textHeight * TIGHTNESS;
  }

  setText(text: string) {
    this.comObj.ui.lbl_damage.text = text;
  }

  setSelectedIndex(kind: FlyTextKind) {
    this.comObj.setPages({ c1: kind });
  }

  /** y points up. */
  setPos(x: number, y: number) {
    this.comObj.setPosition(x, -y);
  }

  play(speed: number) {
    if (!this.transition) return;
    // In a battle at three times the speed, the text still moves only twice as fast.
    this.transition.timeScale = Math.min(MAX_TEXT_SPEED, speed);
    this.transition.play();
  }

  stop() {
    this.transition?.stop();
  }

  onClear() {
    // The animation must be stopped first, or the component would go back to the pool while still
    // playing.
    this.stop();
    BattleObjPoolUtil.recoveryObject(BattleResObjType.UiKit, this.comObj);
  }
}
