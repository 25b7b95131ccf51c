import { Dispatcher, SoundManager, UISoundType } from "#core";
import {
  AttrbuteConfiger,
  atMostEvery,
  BindManager,
  HoldToRepeat,
  ModelManager,
  playEffect,
  RollTips,
} from "#game";
import type { Part } from "#uikit";
import { type Course, GOLD } from "./Course";

declare global {
  interface EventNames {
    money_forceUpdate: [changed: Record<number, boolean>];
  }
}

/** A card with what lights up when it buys. */
export interface CardParts {
  card: Part<"MainUI/TrainingCard">;
  line: Part<"MainUI/Meridian">;
  point: Part<"MainUI/MeridianPoint">;
}

interface Panel {
  /** The player has touched an open card. */
  onTouched(card: TrainingCard): void;
  isGone(): boolean;
}

const EFFECTS = "Spine/UI/zhujiemian_texiao";
/** How the light runs along the meridian of each attribute. */
const LINES = ["xian", "xian2", "xian2", "xian3", "xian3", "xian4", "xian4", "xian"];
/** Seconds until a touch is a hold, and after which a step buys two levels and three. */
const HOLD = { delay: 0.1, double: 1, triple: 5 };

/** Buys levels of one attribute: one for a tap, more and more while it is held. */
export class TrainingCard {
  readonly hold: HoldToRepeat;
  private readonly lightWhileHeld = atMostEvery(() => this.light());

  constructor(
    readonly course: Course,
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
      onEnd: () => ModelManager.StoveModel.noteTap(),
    });
    this.showHand(false);
  }

  draw() {
    const { card, line, point } = this.parts;
    const { id, name, value, level, levelsLeft, lock } = this.course;
    card.turn({ iconType: id - 1, stateCtrl: lock ? "locked" : levelsLeft > 0 ? "open" : "full" });
    card.ui.txt_name.text = `${name} ${AttrbuteConfiger.getAttrShowStr(id, value)}`;
    card.ui.txt_level.text = `Lv.${level}`;
    card.ui.txt_lock.text = lock ?? "";
    for (const part of [line, point]) part.turn({ activeCtrl: lock ? "closed" : "open" });
    const price = BindManager.bindCostItem(card.ui.costitem);
    price.setNoTips(true);
    price.setData(GOLD.type, GOLD.code, this.course.getCostGold(), true);
    this.drawGold();
  }

  drawGold() {
    const { lock, levelsLeft } = this.course;
    const isShort = !lock && levelsLeft > 0 && this.course.affordable(1) === 0;
    this.parts.card.turn({ colorCtrl: isShort ? "short" : "enough" });
  }

  showHand(isShown: boolean) {
    const { hand, effectLoader1: glow } = this.parts.card.ui;
    hand.visible = glow.visible = isShown;
  }

  private tap() {
    const { lock } = this.course;
    ModelManager.StoveModel.noteTap();
    if (lock) return RollTips.show(lock);
    const levels = this.course.affordable(1);
    this.answer(levels);
    if (levels) this.buy(1, () => this.light());
  }

  private step(held: number) {
    const wanted = held > HOLD.triple ? 3 : held > HOLD.double ? 2 : 1;
    const levels = this.course.lock ? 0 : this.course.affordable(wanted);
    // A touch that has bought nothing ends as a tap, which says why.
    if (levels || held > 0) this.answer(levels);
    if (!levels) return false;
    const bought = () => {
      this.lightWhileHeld();
      Dispatcher.dispatchEvent("money_forceUpdate", { [GOLD.code]: true });
    };
    this.buy(levels, bought, () => this.hold.stop());
    return true;
  }

  /** A sound tells whether the touch buys anything. */
  private answer(levels: number) {
    this.panel.onTouched(this);
    if (this.course.levelsLeft > 0)
      SoundManager.playUISound(levels ? UISoundType.Click_Up_Success : UISoundType.Click_Up_Fail);
  }

  /** Without `onRefused` the player reads why. */
  private buy(level: number, onBought: () => void, onRefused?: () => void) {
    const { course, parts } = this;
    const { id, value: oldValue } = course;
    const bought = (trained: Records["TrainedAttr"]) => {
      if (this.panel.isGone()) return;
      const pos = parts.card.localToGlobal();
      Dispatcher.dispatchEvent("MainUI_AttrUp", {
        id,
        level: trained.level,
        value: course.value,
        oldValue,
        pos,
      });
      Dispatcher.dispatchEvent("Attr_UpLevel");
      Dispatcher.dispatchEvent("Grade_playEffect");
      parts.card.play("t0");
      onBought();
    };
    ModelManager.PlayerRoleModel.reqAttrLevelUp(id, level, bought, onRefused);
  }

  /** The card flashes, and light runs from it to its point. */
  private light() {
    const { card, line, point } = this.parts;
    playEffect(card.ui.effectLoader, EFFECTS, "animation2");
    playEffect(line.ui.effectLoader, EFFECTS, LINES[this.course.id - 1]).setEventListener(() =>
      playEffect(point.ui.effectLoader, EFFECTS, "dian"),
    );
  }
}
