import { type ScheduleHandle, Scheduler, SoundManager, type SpineObj, UISoundType, UiKitUtil } from "#core";
import { Node } from "#engine";
import { AppearanceType, addSkeleton, binderOf, displayName, PlayerFigure } from "#game";
import type { Part } from "#uikit";
import type { ReportSide } from "../Const/playerFightData";

/** The animation shrinks the figure on the right more, so the player there is enlarged. Negative: mirrored. */
const PLACES = { left: { slot: "juese_1", scale: 1 }, right: { slot: "juese_2", scale: -1.44 } };
type Place = (typeof PLACES)[keyof typeof PLACES];
/** A hero on a mount would be too tall. */
const SIZE = { hero: 0.6, rider: 0.42 };
const { left: LEFT, right: RIGHT } = PLACES;
/** Tags of the callbacks after loading. With the same tag, the second one would replace the first. */
const [PACE, PEOPLE] = [5, 6];

/** Two players face each other, with their names at their feet. */
export class ArenaTransitionCom extends binderOf("BattleScene/ArenaTransitionCom") {
  /** The UI package with the design of the name plates. */
  packNameOrUrl = "BattleScene";
  declare private lower: SpineObj;
  declare private upper: SpineObj;
  private figures: Node[] = [];
  private plates: Part<"BattleScene/TransitionName">[] = [];
  private endTimer?: ScheduleHandle;

  override _initOnce() {
    const stage = () => addSkeleton(this.ui.loader_pos, "Spine/duijue_texiao");
    this.lower = stage();
    this.upper = stage();
  }

  playDuel(left: ReportSide, right: ReportSide, onEnd: () => void) {
    this.clear();
    this.view.visible = true;
    this.view.play("start");
    this.lower.whenLoaded(() => {
      this.figures = [this.show(left, LEFT), this.show(right, RIGHT)];
    }, PEOPLE);
    this.upper.whenLoaded(() => {
      this.plates = [...this.name(left, LEFT), ...this.name(right, RIGHT)];
    }, PEOPLE);
    const { seconds } = this;
    for (const [spine, animation] of [
      [this.lower, "di_down"],
      [this.upper, "zi_up"],
    ] as const) {
      spine.whenLoaded(() => spine.setAnimationSpeed(spine.getAnimationDuration(animation) / seconds), PACE);
      spine.setAnimation(0, animation, false);
    }
    SoundManager.playUISound(UISoundType.Battle_Boss_Start);
    this.endTimer = Scheduler.scheduleOnce(seconds, () => {
      this.clear();
      onEnd();
    });
  }

  get seconds() {
    return this.view.getTransition("start")?.totalDuration ?? 0;
  }

  override _exit() {
    this.clear();
  }

  private show({ useAppearance = {} }: ReportSide, { slot, scale }: Place) {
    const figure = new Node("duellist");
    PlayerFigure.addSpines(figure, useAppearance);
    const size = useAppearance[AppearanceType.Mount]?.useId ? SIZE.rider : SIZE.hero;
    figure.setScale(scale * size, Math.abs(scale) * size);
    this.lower.addChildToSlot(slot, figure);
    return figure;
  }

  private name(side: ReportSide, { slot }: Place) {
    const plate = UiKitUtil.createObjectByView<Part<"BattleScene/TransitionName">>(
      this.packNameOrUrl,
      "TransitionName",
    );
    if (!plate) return [];
    plate.ui.lbl_name.text = displayName(side);
    plate.setPivot(0.5, 0.5, true);
    this.upper.addChildToSlot(slot, plate);
    return [plate];
  }

  private clear() {
    Scheduler.unschedule(this.endTimer);
    for (const spine of [this.lower, this.upper]) spine.clearLoadCompleteListener();
    for (const figure of this.figures.splice(0)) figure.destroy();
    for (const plate of this.plates.splice(0)) plate.dispose();
    this.view.visible = false;
  }
}
