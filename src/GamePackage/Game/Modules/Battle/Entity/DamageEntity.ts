import type { Node } from "#engine";
import { BattleResObjType, type FlyTextKind } from "../Const/enums";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";

/** No number rises faster, however fast the battle. */
export const FASTEST_NUMBER = 2;

/** The part of a line's height that its letters fill. */
const TIGHTNESS = 0.85;

/** One number or word that rises above a fighter. */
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

  /** Of the letters. */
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

  /** On the field, where y grows upward. */
  setPos(x: number, y: number) {
    this.comObj.setPosition(x, -y);
  }

  play(speed: number) {
    if (!this.transition) return;
    this.transition.timeScale = Math.min(FASTEST_NUMBER, speed);
    this.transition.play();
  }

  stop() {
    this.transition?.stop();
  }

  /** One that went down with its layer is only disposed of. */
  onClear() {
    this.stop();
    BattleObjPoolUtil.recoveryObject(BattleResObjType.UiKit, this.comObj);
  }
}
