/*
 * Keeps one integer in step between plus and minus buttons, a text input, a maximum button and a
 * slider. All but the slider go through `choose`, which limits the number and moves the slider.
 * Dragging the slider goes straight to `setAmount`, as its own range already limits it.
 */
import { KitEvent } from "#uikit";
import { clamp } from "../../Utils/MathUtil";
import { bindCountInput, bindPlusMinus } from "../countControls";
import { Widget } from "./Widget";

/** The player chooses an integer. */
export class NumberComp extends Widget<Screens["UIPublic/NumberComp"]> {
  min = 0;
  max = 0;
  amount = 0;
  /** Also called with the initial number. */
  onChange?: (amount: number) => void;

  override _initOnce() {
    const { btn_cut, btn_add, btn_max, slider_num, txt_input, txt_number } = this.ui;
    bindPlusMinus({ btn_add, btn_sub: btn_cut }, (by) => this.choose(this.amount + by));
    bindCountInput(
      { txt_input, txt_num: txt_number },
      { read: () => this.amount, write: (count) => this.choose(count) },
    );
    btn_max.addClickListener(() => this.choose(this.max));
    // The slider can stop between integers: 3.7 counts as 3.
    slider_num.addEventListener(KitEvent.StatusChanged, () => this.setAmount(Math.floor(slider_num.value)));
  }

  setData(min: number, max: number, amount: number) {
    Object.assign(this, { min, max });
    const slider = this.ui.slider_num;
    // If there is only one number to choose, the slider is full.
    slider.min = min === max ? max - 1 : min;
    slider.max = max;
    slider.touchable = min !== max;
    this.choose(amount);
  }

  /**
   * With a range of 1 to 10, pressing plus at 10 asks for 11 and gets 10. `onChange` is called
   * even then.
   */
  private choose(amount: number) {
    this.setAmount(clamp(amount, this.min, this.max));
    this.ui.slider_num.value = this.amount;
  }

  private setAmount(amount: number) {
    this.amount = amount;
    this.ui.txt_number.text = String(amount);
    this.onChange?.(amount);
  }
}
