/*
 * Draws one attribute's card and turns touches on its button into purchases. `HoldToRepeat` calls
 * `tap` for a short touch and `step` repeatedly during a hold; both ask `training` how many levels
 * the gold allows, give feedback and then call `buy`. Effects and events follow only when the
 * server has replied. The owner calls `draw` when attributes change and `drawGold` when only the
 * gold does, and stops `hold` when the panel closes.
 */
import { Dispatcher, SoundManager, UISoundType } from "#core";
import {
  AttrbuteConfiger,
  BindManager,
  HoldToRepeat,
  ModelManager,
  playEffect,
  RollTips,
  throttleEffect,
} from "#game";
import type { Part } from "#uikit";
import { type AttributeTraining, GOLD } from "./AttributeTraining";

declare global {
  interface EventNames {
    money_forceUpdate: [changed: Record<number, boolean>];
  }
}

/** They light up after the attribute was trained. The line leads from the card to the flame. */
export interface CardParts {
  card: Part<"MainUI/TrainingCard">;
  line: Part<"MainUI/Meridian">;
  point: Part<"MainUI/MeridianPoint">;
}

interface Panel {
  /** Only called for unlocked attributes. */
  onTouched(card: TrainingCard): void;
  isGone(): boolean;
}

const EFFECTS = "Spine/UI/zhujiemian_texiao";
/** For each attribute, the animation along its line. */
const LINES = ["xian", "xian2", "xian2", "xian3", "xian3", "xian4", "xian4", "xian"];
/** Seconds until a touch counts as a hold, and until each step buys two or three levels. */
const HOLD = { delay: 0.1, double: 1, triple: 5 };

export class TrainingCard {
  readonly hold: HoldToRepeat;
  /**
   * Replies come quickly during a hold, so the effects are throttled; a single tap calls `light`
   * directly.
   */
  private readonly lightWhileHeld = throttleEffect(() => this.light());

  constructor(
    readonly training: AttributeTraining,
    private readonly parts: CardParts,
    private readonly panel: Panel,
  ) {
    const { ui } = parts.card;
    playEffect(ui.effectLoader1, EFFECTS, "animation", true);
    playEffect(ui.effectLoader2, EFFECTS, "animation3", true);
    this.hold = new HoldToRepeat(ui.btn_upgrade, {
      delay: HOLD.delay,
      tap: () => this.tap(),
      step: (held) => this.step(held),
    });
    this.showHand(false);
  }

  draw() {
    const { card, line, point } = this.parts;
    const { id, name, value, level, levelsLeft, lockText } = this.training;
    // Ids begin at 1 and pages at 0. The lock goes first: a locked attribute shows as locked
    // whatever levels it has left.
    card.setPages({ iconType: id - 1, stateCtrl: lockText ? "locked" : levelsLeft > 0 ? "open" : "full" });
    card.ui.txt_name.text = `${name} ${AttrbuteConfiger.getAttrShowStr(id, value)}`;
    card.ui.txt_level.text = `Lv.${level}`;
    card.ui.txt_lock.text = lockText ?? "";
    for (const part of [line, point]) part.setPages({ activeCtrl: lockText ? "closed" : "open" });
    const price = BindManager.bindCostItem(card.ui.costitem);
    price.setNoTips(true);
    price.setData(GOLD.type, GOLD.code, this.training.getCostGold(), true);
    this.drawGold();
  }

  drawGold() {
    const { lockText, levelsLeft } = this.training;
    // Locked and fully trained cards are never marked as short of gold, since nothing can be
    // bought there anyway.
    const isShort = !lockText && levelsLeft > 0 && this.training.affordableLevels(1) === 0;
    this.parts.card.setPages({ colorCtrl: isShort ? "short" : "enough" });
  }

  showHand(isShown: boolean) {
    const { hand, effectLoader1: glow } = this.parts.card.ui;
    hand.visible = glow.visible = isShown;
  }

  private tap() {
    const { lockText } = this.training;
    // Returns before `giveFeedback`, so a locked card plays no sound and keeps a guide's hand.
    if (lockText) return RollTips.show(lockText);
    const levels = this.training.affordableLevels(1);
    this.giveFeedback(levels);
    if (levels) this.buy(1, () => this.light());
  }

  private step(held: number) {
    // The limits are exclusive: 1 second still buys one level, 3 seconds buy two and 5.5 seconds
    // three.
    const wanted = held > HOLD.triple ? 3 : held > HOLD.double ? 2 : 1;
    // May be less than wanted: with gold for two of three levels, the step buys two.
    const levels = this.training.lockText ? 0 : this.training.affordableLevels(wanted);
    // If nothing can be bought at the first step, play no sound yet. When the player lets go, the touch then counts as
    // a tap, which plays the sound or shows why they can't buy.
    if (levels || held > 0) this.giveFeedback(levels);
    if (!levels) return false;
    const onBought = () => {
      this.lightWhileHeld();
      // Announces the change of gold after each reply, also while the hold goes on.
      Dispatcher.dispatchEvent("money_forceUpdate", { [GOLD.code]: true });
    };
    // After a refusal no further step may send a request.
    this.buy(levels, onBought, () => {
      this.hold.stop();
      return false;
    });
    return true;
  }

  private giveFeedback(levels: number) {
    this.panel.onTouched(this);
    // A fully trained attribute stays silent, because a missing level isn't a lack of gold.
    if (this.training.levelsLeft > 0)
      SoundManager.playUISound(levels ? UISoundType.Click_Up_Success : UISoundType.Click_Up_Fail);
  }

  private buy(level: number, onBought: () => void, onFailed?: () => boolean) {
    const { training, parts } = this;
    // The old value has to be read before the request is sent, as `training.value` follows the
    // model. When the reply comes, the same getter supplies the new value for the event.
    const { id, value: oldValue } = training;
    const onReply = (trained: Records["TrainedAttr"]) => {
      // The panel may have closed while the request was under way; its card must then play nothing
      // and send no events.
      if (this.panel.isGone()) return;
      // The middle of the card's top edge, in global coordinates for listeners outside this panel.
      const pos = parts.card.localToGlobal(parts.card.width / 2, 0);
      Dispatcher.dispatchEvent("MainUI_AttrUp", {
        id,
        level: trained.level,
        value: training.value,
        oldValue,
        pos,
      });
      Dispatcher.dispatchEvent("Attr_UpLevel");
      Dispatcher.dispatchEvent("Grade_playEffect");
      parts.card.play("t0");
      onBought();
    };
    ModelManager.PlayerRoleModel.reqAttrLevelUp(id, level, onReply, onFailed);
  }

  private light() {
    const { card, line, point } = this.parts;
    playEffect(card.ui.effectLoader, EFFECTS, "animation2");
    // Id 5 takes index 4, "xian3". The point lights up on an event of the line's animation, so the
    // light seems to run along the line first.
    playEffect(line.ui.effectLoader, EFFECTS, LINES[this.training.id - 1]).setEventListener(() =>
      playEffect(point.ui.effectLoader, EFFECTS, "dian"),
    );
  }
}
