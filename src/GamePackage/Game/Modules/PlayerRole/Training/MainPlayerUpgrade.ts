/*
 * Builds one `TrainingCard` per attribute and passes model events on to them. `_initOnce` has to
 * run before `_initUI`, which already draws the cards. The cards buy levels themselves and report
 * back through the small `panel` object, which tells them whether the panel has closed. The panel
 * alone decides which card shows the hand, so `guided` and the visible hand change together in
 * `pointAt`.
 */
import { ViewManager } from "#core";
import { BindManager, binderOf, ModelManager } from "#game";
import { AttributeTraining } from "./AttributeTraining";
import { MainPlayerUpgradeFire } from "./MainPlayerUpgradeFire";
import { TrainingCard } from "./TrainingCard";

declare global {
  interface Binders {
    MainPlayerUpgrade: MainPlayerUpgrade;
  }
}

/** Attribute ids. Each has a card with the same number. */
const TRAINED = [1, 2, 3, 4, 5, 6, 7, 8] as const;
/** The first ones: attack, hit points and recovery. */
const BASIC = 3;
const TASK_WITH_OWN_GUIDE = 2;

/**
 * The home screen's training panel: eight attributes around a flame, which shows the progress to the next grade of
 * cultivation.
 */
export class MainPlayerUpgrade extends binderOf("MainUI/MainPlayerUpgrade") {
  private cards: TrainingCard[] = [];
  /** A hand points at it. */
  private guided?: TrainingCard;
  private guidedTask?: number;

  override _initOnce() {
    const { ui } = this;
    const panel = {
      // A touch of another card leaves the hand where it is.
      onTouched: (card: TrainingCard) => card === this.guided && this.pointAt(undefined),
      // Checked when a reply arrives, since a purchase can still be under way when the panel
      // closes.
      isGone: () => this.__isExited,
    };
    this.cards = TRAINED.map((id) => {
      const parts = {
        card: ui[`attUpItem_${id}`],
        line: ui[`effectLine${id}`],
        point: ui[`effectPoint${id}`],
      };
      return new TrainingCard(new AttributeTraining(id), parts, panel);
    });
  }

  override _initUI() {
    BindManager.addBind(MainPlayerUpgradeFire, this.ui.fire);
    this.ui.clickArea.addClickListener(() => {
      if (!ModelManager.GradeModel.isMaxLevel()) ViewManager.open("GradeView");
    });
    // No card may start out with a hold that is still running.
    this.endPress();
    this.roleAttrs_change();
    this.MainTask_update();
  }

  override _exit() {
    // Without this, a held card could go on buying after the panel has closed.
    this.endPress();
  }

  roleAttrs_change() {
    for (const card of this.cards) card.draw();
  }

  money_change() {
    for (const card of this.cards) card.drawGold();
  }

  Attr_Guide_CLick(_event: string, attribute: number | string) {
    this.guidedTask = ModelManager.MainTaskModel.getCurMainTaskId();
    // The id may come as a string: "1" becomes 1. Zero and text that is no number fall through to
    // the basic attribute with the lowest level.
    this.pointAt(Number(attribute) || this.lowestBasicAttribute());
  }

  MainTask_update() {
    const { task, isFinished } = ModelManager.MainTaskModel;
    if (task?.tag && !isFinished && task.id !== TASK_WITH_OWN_GUIDE) {
      this.guidedTask = task.id;
      // The task's tag is the id of the attribute to train. Remembering the task's id lets a later
      // update tell whether the hand still belongs to the current task.
      this.pointAt(task.tag);
    } else if (task?.id !== this.guidedTask) this.pointAt(undefined);
  }

  private lowestBasicAttribute() {
    // `filter` returns a new array, so the sorting below leaves the order of `cards` alone. On
    // equal levels the lower id wins. If all are locked, the result is undefined and no hand
    // appears.
    const open = this.cards.slice(0, BASIC).filter(({ training }) => !training.lockText);
    return open.sort((a, b) => a.training.level - b.training.level)[0]?.training.id;
  }

  private pointAt(attribute: number | undefined) {
    // Undefined matches no card, which hides every hand.
    this.guided = this.cards.find(({ training }) => training.id === attribute);
    for (const card of this.cards) card.showHand(card === this.guided);
  }

  private endPress() {
    for (const { hold } of this.cards) hold.stop();
  }
}
