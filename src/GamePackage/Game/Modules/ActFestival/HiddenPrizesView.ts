/*
 * Shows a board of closed eggs or caskets and animates the ones that get opened. A tap on a cell
 * asks the model to open its place, and the model answers with an event whose prizes burst in
 * turn, or together during an automatic run. As long as `opening` holds prizes the screen counts
 * as busy and puts off its refresh until the last animation ends. After that comes either the
 * popup or, in an automatic run, the next step. Leaving the screen stops the run and shows prizes
 * still being animated as a tip.
 */
import { withDesign } from "#core";
import {
  BaseActView,
  BindManager,
  binderOf,
  type ItemCell,
  pauseBoxOpening,
  playEffect,
  type ResEntry,
} from "#game";
import type { DesignPath, Part } from "#uikit";
import { type HiddenPrizesModel, type OpenedPrize, STEP_PAUSE } from "./HiddenPrizesModel";

/** Seconds from the animation's start until the egg or casket bursts, gets its open picture, and shows its prize. */
const [BURST, OPEN, PRIZE] = [0.3, 0.4, 0.5];
/** Until the prize is fully visible. */
const SEEN = 1;
/** `NEXT`: seconds between two openings. `ALONE`: additional seconds after a grand prize, before the others open. */
const [NEXT, ALONE] = [0.04, 0.7];

const EFFECT = "Spine/UI/p7_zadan";

export class ActEggItemView extends binderOf("ActFestival/EggCell", "ActThreeFestival/CasketCell") {
  private model!: HiddenPrizesModel;
  /**
   * Counts from 1, like the `id` of an opened prize, whereas `cells` and `designs` count from 0.
   */
  private place = 0;

  private get cell(): ItemCell {
    return BindManager.bindItemCell(this.ui.itemCell);
  }

  setData(model: HiddenPrizesModel, place: number) {
    this.model = model;
    this.place = place;
    this.ui.btn_touch.addClickListener(() => {
      // An open place ignores taps, and `mayDraw` is asked only for closed ones.
      if (!model.getIndexReward(place) && model.mayDraw()) model.openOne(place);
    });
  }

  /**
   * Jumps straight to the state that the model holds, without the opening animation. That's why it
   * must not run for a cell that is still bursting.
   */
  refreshIcon() {
    const prize = this.model.getIndexReward(this.place);
    this.showOpen(prize !== undefined);
    this.ui.itemCell.visible = prize !== undefined;
    if (prize) this.cell.setEntry(prize);
    this.showRank();
  }

  private showRank() {
    const rank = this.model.isGreat(this.place) ? "great" : "usual";
    // The effect plays only on the change to "great", so refreshing a place already marked doesn't
    // repeat it.
    if (rank === "great" && this.view.pageOf("rank") !== rank) this.view.play("great");
    this.view.setPages({ rank });
  }

  private showOpen(isOpen: boolean) {
    this.ui.icon.url = isOpen ? this.model.getEggOpenUrl() : this.model.getEggCloseUrl();
  }

  clickAnim(prize: ResEntry) {
    const { eff1, itemCell } = this.ui;
    // The cell may still show an earlier prize, so it stays hidden until the new entry is set at
    // `PRIZE`.
    itemCell.visible = false;
    this.view.play("smash");
    this.scheduleOnce(() => playEffect(eff1, EFFECT, "dan_za2"), BURST);
    this.scheduleOnce(() => this.showOpen(true), OPEN);
    this.scheduleOnce(() => {
      this.cell.setEntry(prize);
      itemCell.visible = true;
      this.view.play("hop");
      this.showRank();
    }, PRIZE);
  }
}

export abstract class HiddenPrizesView extends BaseActView {
  declare model: HiddenPrizesModel;
  private designs: readonly Part<"ActFestival/EggCell" | "ActThreeFestival/CasketCell">[] = [];
  private readonly cells: ActEggItemView[] = [];
  /** Prizes whose opening animation is still running. */
  private opening: readonly OpenedPrize[] = [];

  protected get isBusy() {
    return this.opening.length > 0;
  }

  protected abstract refreshUi(): void;
  protected abstract refreshAuto(): void;
  /** The popup also continues automatic draws. */
  protected abstract needsPopup(opened: readonly OpenedPrize[]): boolean;
  protected abstract showOpened(rewards: readonly ResEntry[]): void;

  protected bindCells(designs: readonly Part<"ActFestival/EggCell" | "ActThreeFestival/CasketCell">[]) {
    this.designs = designs;
  }

  /** Creates the components only when they are needed: the egg game's first floors have few eggs. */
  protected refreshCells(count = this.designs.length) {
    // Going through the first `count` designs again is cheap: a component and its click listener
    // are made once, and later calls only refresh the icon.
    for (const [i, design] of this.designs.slice(0, count).entries()) {
      if (!this.cells[i]) {
        this.cells[i] = BindManager.addBind(ActEggItemView, design);
        this.cells[i].setData(this.model, i + 1);
      }
      this.cells[i].refreshIcon();
    }
  }

  ActEggView_RefreshUi(_event: string, type: number) {
    // A refresh skipped here because of running animations is made up for in `onPrizesShown`.
    if (type === this.activityType && !this.isBusy) this.refreshUi();
  }

  ActEggView_refreshBtnAuto(_event: string, type?: number) {
    if (type === this.activityType) this.refreshAuto();
  }

  ActEggView_reward(_event: string, type: number, opened: readonly OpenedPrize[]) {
    if (type !== this.activityType) return;
    // Appended, not replaced, because prizes of an earlier opening may still be animating.
    this.opening = [...this.opening, ...opened];
    const great = opened.findIndex(({ id }) => this.model.isGreat(id));
    // In an automatic run all start at once. Otherwise, with the grand prize at turn 2, turns 0 to
    // 2 start at 0, 0.04 and 0.08 seconds, and turn 3 at 0.12 + 0.7 = 0.82.
    const startOf = (turn: number) =>
      this.model.auto ? 0 : turn * NEXT + (great >= 0 && turn > great ? ALONE : 0);
    const starts = opened.map((_, turn) => startOf(turn));
    for (const [turn, { id, reward }] of opened.entries())
      this.scheduleOnce(() => this.cells[id - 1]?.clickAnim(reward[0]), starts[turn]);
    // Start times never fall from turn to turn, so the last one decides when everything is
    // visible. A single prize is done after 1 second.
    this.scheduleOnce(() => this.onPrizesShown(opened), SEEN + (starts.at(-1) ?? 0));
  }

  private onPrizesShown(opened: readonly OpenedPrize[]) {
    // Compares by identity, so only this batch is removed and an overlapping one keeps the screen
    // busy.
    this.opening = this.opening.filter((one) => !opened.includes(one));
    if (!this.isBusy) this.refreshUi();
    // The popup takes over from here, so neither the bag's boxes nor the next automatic step are
    // handled below in this case.
    if (this.needsPopup(opened)) return this.showOpened(opened.flatMap(({ reward }) => reward));
    if (!this.isBusy) pauseBoxOpening(false);
    if (this.model.auto) this.scheduleOnce(() => this.model.run.scheduleNextStep(), STEP_PAUSE);
  }

  protected toggleAuto() {
    const { model } = this;
    if (model.auto) model.auto = false;
    else if (!this.isBusy && model.canRun()) this.beginRun();
  }

  protected beginRun() {
    this.model.run.start();
  }

  /**
   * Whatever is left in `opening` would otherwise go unseen. The call is also needed with an empty
   * list, because it lets the bag's boxes open again.
   */
  override _exit() {
    this.model.auto = false;
    this.model.showMissedRewards(this.opening);
  }
}

/**
 * The cast is needed because TypeScript doesn't accept an abstract class where a constructor is
 * expected. Subclasses of the result still have to supply the abstract methods.
 */
export const hiddenPrizesViewOf = <A extends DesignPath>(address: A) =>
  withDesign<A, HiddenPrizesView>(HiddenPrizesView as unknown as new () => HiddenPrizesView, address);
