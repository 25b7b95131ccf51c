import { ViewManager } from "#core";
import { BindManager, binderOf, ModelManager } from "#game";
import { Course } from "./Course";
import { MainPlayerUpgradeFire } from "./MainPlayerUpgradeFire";
import { TrainingCard } from "./TrainingCard";

declare global {
  interface Binders {
    MainPlayerUpgrade: MainPlayerUpgrade;
  }
}

/** The attributes that can be trained; each has the card of its number. */
const TRAINED = [1, 2, 3, 4, 5, 6, 7, 8] as const;

/** The training sheet of the home screen: eight attributes around the flame of the grade's qi. */
export class MainPlayerUpgrade extends binderOf("MainUI/MainPlayerUpgrade") {
  private cards: TrainingCard[] = [];
  /** The card that a hand points at. */
  private guided?: TrainingCard;

  override _initOnce() {
    const { ui } = this;
    const panel = {
      onTouched: (card: TrainingCard) => card === this.guided && this.pointAt(undefined),
      isGone: () => this.__isExited,
    };
    this.cards = TRAINED.map((id) => {
      const parts = {
        card: ui[`attUpItem_${id}`],
        line: ui[`effectLine${id}`],
        point: ui[`effectPoint${id}`],
      };
      return new TrainingCard(new Course(id), parts, panel);
    });
  }

  override _initUI() {
    BindManager.addBind(MainPlayerUpgradeFire, this.ui.fire);
    this.ui.clickArea.addClickListener(() => {
      if (!ModelManager.GradeModel.isMaxLevel()) ViewManager.open("GradeView");
    });
    this.endPress();
    this.roleAttrs_change();
  }

  override _exit() {
    this.endPress();
  }

  roleAttrs_change() {
    for (const card of this.cards) card.draw();
  }

  money_change() {
    for (const card of this.cards) card.drawGold();
  }

  /** A guide asks for an attribute. */
  Attr_Guide_CLick(_event: string, attribute: number | string) {
    // AWAITS MainTaskModel: remember the current task's id here; on MainTask_update point at the `tag` of an unfinished task other than 2, else clear the hand once the id has changed
    this.pointAt(Number(attribute));
  }

  private pointAt(attribute: number | undefined) {
    this.guided = this.cards.find(({ course }) => course.id === attribute);
    for (const card of this.cards) card.showHand(card === this.guided);
  }

  private endPress() {
    for (const { hold } of this.cards) hold.stop();
  }
}
