import { Tween, tween } from "#engine";
import { BindManager, binderOf, PlayerFigure, type ResEntry } from "#game";
import { KitEvent, type Part } from "#uikit";

declare global {
  interface Binders {
    PassScroll: PassScroll;
  }
}

export interface PassStep {
  threshold: number;
  title?: string;
  unit?: string;
  free: readonly ResEntry[];
  premium: readonly ResEntry[];
}

export interface ShownPass {
  steps: readonly PassStep[];
  pass: { commonLevel?: number; seniorLevel?: number; isSenior?: boolean };
  /** The player's progress, in the unit of the thresholds. May be rounded down to the last reached one. */
  reached: number;
  claim(): void;
  /** The player has tapped the lock on the premium track. */
  buy(): void;
  /** Fills an additional row after the last threshold. */
  extra?(row: Part<"WarOrder/warorder_ExtraTip">): void;
}

const ROW_HEIGHT = 110;
const EXTRA_ROW_HEIGHT = 132;
const HEAD_HEIGHT = 48;
const ROLL_HEIGHT = 94;
/** Minimum number of thresholds shown beyond the player's progress. */
const AHEAD = 2;
/** At least this many thresholds are unrolled, so that players see the pass's value before they reach any. */
const MIN_STEPS = 4;
/** Seconds. */
const UNROLLING = 0.4;
/**
 * Two cords close the premium track and meet at its lock. `top`: distance of their upper ends from the track's top;
 * `reach`: half the distance between these ends; `lock`: how much higher the lock begins than the roll.
 */
const CORDS = { top: 40, reach: 113, lock: 10 };
/** Of the lock. */
const FALL = { seconds: 0.6, depth: 420, turn: 50 };

const EXTRA_ROW_URL = "ui://WarOrder/warorder_ExtraTip";
const STEP_ROW_URL = "ui://WarOrder/warorder_rewardlist";

/** A battle pass as a scroll, unrolled up to the player's progress. The player's figure runs along as it unrolls. */
export class PassScroll extends binderOf("WarOrder/PassScroll") {
  private isUnrolled = false;
  /** The progress that was last shown, and the first row that was visible then. */
  private reached = 0;
  private first = 0;
  /** At the last update; undefined while the scroll is rolled up. */
  private isLocked?: boolean;
  private shown?: ShownPass;

  override _initOnce() {
    const { rewardList, more } = this.ui;
    rewardList.setArrow({ bottomArrowp: more });
    // When the screen is rotated, the number of visible rows changes.
    rewardList.on(KitEvent.SizeDelayChange, () => {
      if (this.shown) this.setData(this.shown);
    });
  }

  setData(shown: ShownPass) {
    this.shown = shown;
    const { rewardList, btn_lock } = this.ui;
    const { steps, pass, reached, extra } = shown;
    // When a new period of a pass with daily tasks begins, progress starts over.
    if (reached < this.reached) this.rollUp();
    this.reached = reached;
    const passed = steps.filter(({ threshold }) => threshold <= reached).length;
    const unrolled = Math.max(passed, Math.min(MIN_STEPS, steps.length));
    const open = this.visibleRowCount(steps.length, unrolled);
    btn_lock.addClickListener(() => shown.buy());
    rewardList.setItemProvider((index) => (index < steps.length ? STEP_ROW_URL : EXTRA_ROW_URL));
    rewardList.fill([...steps, ...(extra ? [undefined] : [])], (row, step, index) => {
      if (!step) return extra?.(row as unknown as Part<"WarOrder/warorder_ExtraTip">);
      BindManager.bindPassRow(row.ui.row).setData(step, pass, reached, shown.claim);
      row.height = index === unrolled - 1 ? ROW_HEIGHT + ROLL_HEIGHT : ROW_HEIGHT;
      row.alpha = index < unrolled ? 1 : 0.7;
    });
    const first = unrolled - open;
    const length = steps.length * ROW_HEIGHT + ROLL_HEIGHT + (extra ? EXTRA_ROW_HEIGHT : 0);
    // Don't make the list higher than the rows from `first` on. Otherwise it couldn't be scrolled down to `first`, and
    // would begin in the middle of a row.
    rewardList.height = Math.min(this.availableHeight, length - first * ROW_HEIGHT);
    this.placeRoll(HEAD_HEIGHT + open * ROW_HEIGHT + 8);
    this.showLock(!pass.isSenior);
    if (first !== this.first || !this.isUnrolled) rewardList.scrollToView(first, this.isUnrolled, true);
    this.first = first;
    if (this.isUnrolled) return;
    this.isUnrolled = true;
    this.unroll();
  }

  /** The next `setData` unrolls it from the start. */
  rollUp() {
    this.isUnrolled = false;
    this.isLocked = undefined;
  }

  private showLock(isLocked: boolean) {
    if (isLocked === this.isLocked) return;
    const { sheet, btn_lock } = this.ui;
    const falls = this.isLocked && !isLocked;
    this.isLocked = isLocked;
    btn_lock.touchable = isLocked;
    if (falls) {
      const { seconds, depth, turn } = FALL;
      tween(btn_lock)
        .to(seconds, { y: btn_lock.y + depth, rotation: turn, alpha: 0 }, "quadIn")
        .start();
      tween(sheet.ui.lock).to(seconds, { alpha: 0 }).start();
      return;
    }
    for (const part of [btn_lock, sheet.ui.lock]) Tween.stopTarget(part);
    btn_lock.rotation = 0;
    btn_lock.alpha = sheet.ui.lock.alpha = 1;
    sheet.ui.lock.visible = btn_lock.visible = isLocked;
  }

  private get availableHeight() {
    return this.view.height - this.ui.rewardList.y;
  }

  private visibleRowCount(all: number, unrolled: number) {
    const fittingRows = Math.floor((this.availableHeight - ROLL_HEIGHT) / ROW_HEIGHT);
    return Math.max(1, Math.min(unrolled, fittingRows - Math.min(AHEAD, all - unrolled)));
  }

  private placeRoll(height: number) {
    const { sheet, roll, btn_lock } = this.ui;
    for (const part of [sheet, roll]) Tween.stopTarget(part);
    sheet.height = height;
    roll.y = sheet.y + height - 6;
    this.placeCords(height);
    if (this.isLocked === false) return;
    Tween.stopTarget(btn_lock);
    btn_lock.y = roll.y - CORDS.lock;
  }

  private placeCords(height: number) {
    const { cord1, cord2 } = this.ui.sheet.ui.lock.ui;
    const depth = height - CORDS.top;
    const slant = (Math.atan(CORDS.reach / depth) * 180) / Math.PI;
    cord1.height = cord2.height = Math.hypot(depth, CORDS.reach);
    cord1.rotation = -slant;
    cord2.rotation = slant;
  }

  private unroll() {
    const { sheet, roll, btn_lock } = this.ui;
    const runner = PlayerFigure.addOwnBody(roll.ui.figure, "run");
    const rest = () => runner.isValid && runner.setAnimation(0, "stand", true);
    tween(sheet).from(UNROLLING, { height: HEAD_HEIGHT }, "quadOut").start();
    for (const part of [roll, btn_lock])
      tween(part)
        .from(UNROLLING, { y: sheet.y + HEAD_HEIGHT }, "quadOut")
        .start();
    this.scheduleOnce(rest, UNROLLING);
  }

  override _exit() {
    const { sheet, roll, btn_lock } = this.ui;
    for (const part of [sheet, roll, btn_lock, sheet.ui.lock]) Tween.stopTarget(part);
  }
}
