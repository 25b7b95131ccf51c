/*
 * Turns touches into the look, sound and toggling of a button. "begin", "end" and "cancel" go to
 * `pressTo`, which scales the button and changes its page, while a click goes to `clicked`, which
 * plays the sound and toggles. `toggle` sets `selected` and then reports the change, whereas code
 * that sets `selected` itself causes no event. The page is chosen in `showState`, which copes with
 * designs that lack some of the states.
 */
import { published, type Touch, type TouchKind, tweenValue } from "#engine";
import { KitEvent } from "./events";
import type { ChildData, ComponentData } from "./packageFormat";
import type { UIPackage } from "./packages";
import { UILabel } from "./UILabel";
import { uiContext } from "./uiContext";

const PRESSED_SCALE = 0.94;

/**
 * A check button is toggled by a tap, a radio button is only turned on. Both change before their click handlers run.
 * The controller "button" shows the state: "up", "down", "selected" or "disabled".
 */
export class UIButton extends UILabel {
  mode: "plain" | "check" | "radio" = "plain";
  sound?: string;
  shrinksWhenPressed = true;
  private _selected = false;
  private stopPress?: () => void;
  private currentScale = 1;
  private targetScale = 1;

  get selected() {
    return this._selected;
  }
  /** Sends no event, unlike a tap. */
  set selected(value: boolean) {
    if (value === this._selected) return;
    this._selected = value;
    this.showState(value ? "selected" : "up");
  }

  override get grayed() {
    return super.grayed;
  }
  override set grayed(value: boolean) {
    super.grayed = value;
    // Once the button is no longer grayed, it returns to the page that fits `_selected`, which
    // graying leaves untouched.
    this.showState(value ? "disabled" : this._selected ? "selected" : "up");
  }

  /** Even if the button has no click listener, the list that contains it may have one. */
  override get hasHandCursor() {
    return true;
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "begin") this.pressTo(PRESSED_SCALE);
    if (kind === "end" || kind === "cancel") this.pressTo(1);
    if (kind === "click") {
      // Runs before `super.onTouch`, so that whatever handles the click there finds the new state.
      this.clicked();
      if (this.isToggle) uiContext.touches?.ignoreSecondTap();
    }
    super.onTouch(kind, touch);
  }

  /**
   * Tells whether a second tap would undo the first one. In that case `onTouch` has a quick second
   * tap ignored.
   */
  protected get isToggle() {
    return this.mode === "check";
  }

  override fireClick() {
    this.clicked();
    super.fireClick();
  }

  protected clicked() {
    if (this.sound) published("UISounds")?.play(this.sound);
    if (this.mode === "check") this.toggle(!this._selected);
    else if (this.mode === "radio" && !this._selected) this.toggle(true);
  }

  private toggle(selected: boolean) {
    this.selected = selected;
    this.emit(KitEvent.StatusChanged, this);
  }

  private pressTo(goal: number) {
    // Compares with the goal and not with the current scale, which may still be on its way. An
    // "end" without a press therefore does nothing.
    if (!this.shrinksWhenPressed || this.targetScale === goal) return;
    this.targetScale = goal;
    this.showState(goal < 1 ? "down" : this._selected ? "selected" : "up");
    this.stopPress?.();
    // Starts from the scale reached so far, so a press released at 0.97 grows from 0.97 and
    // doesn't jump to 0.94 first.
    this.stopPress = tweenValue(this.currentScale, goal, goal < 1 ? 0.08 : 0.12, {
      onStep: (value) => {
        // Ends the animation if the button was disposed of in the meantime.
        if (!this.isValid) return this.stopPress?.();
        this.currentScale = value;
        this.setPressedScale(value);
      },
    });
  }

  private showState(page: string) {
    const controller = this.getController("button");
    if (!controller) return;
    // A page that the design lacks is replaced: "down" becomes "selected" on a selected button and
    // "up" on another one.
    controller.selectedPage = controller.hasPage(page) ? page : this._selected ? "selected" : "up";
  }

  protected override onConstruct({ button }: ComponentData, _home: UIPackage) {
    this.mode = button?.mode ?? "plain";
    this.sound = button?.sound;
    // A button shrinks unless its design says "none", so one without button data shrinks too.
    this.shrinksWhenPressed = button?.down !== "none";
  }

  override setup(data: ChildData) {
    super.setup(data);
    if (data.selected !== undefined) this.selected = data.selected;
  }

  setSelected(value: boolean) {
    this.selected = value;
  }
  isSelected() {
    return this.selected;
  }
}
