/*
 * Shows a number as a share of a range, through a horizontal bar, a vertical bar and a title, each
 * of them optional. Setters, animation steps, resizing and setup all end in `show`, which stores
 * the value, updates the children and calls `changed`. `full` holds the bars' geometry at fraction
 * 1; it is measured at construction, before `show` first shrinks them, and follows later size
 * changes. The value itself is stored as given, and only `fraction` is limited.
 */
import { type EaseName, tweenValue } from "#engine";
import { KitEvent } from "./events";
import type { ChildData, ComponentData } from "./packageFormat";
import { UIComponent } from "./UIComponent";
import { UIImage } from "./UIImage";
import type { UIObject } from "./UIObject";

type TitleKind = NonNullable<NonNullable<ComponentData["progress"]>["title"]>;

/** Its child "bar" (or "bar_v" for vertical ones) is resized or filled according to the value. */
export class UIProgressBar extends UIComponent {
  private _value = 50;
  private _max = 100;
  private _min = 0;
  private titleKind: TitleKind = "none";
  private reverse = false;
  private bar: UIObject | null = null;
  private barV: UIObject | null = null;
  /**
   * `width` and `x` belong to the horizontal bar, `height` and `y` to the vertical one.
   */
  private full = { width: 0, height: 0, x: 0, y: 0 };
  private stopTween?: () => void;

  get value() {
    return this._value;
  }
  set value(value: number) {
    // Otherwise the next step of a running animation would overwrite the new value.
    this.stopTween?.();
    this.stopTween = undefined;
    this.show(value);
  }

  get max() {
    return this._max;
  }
  set max(value: number) {
    this._max = value;
    // The value stays, but its share of the range changes. A running animation goes on.
    this.show(this._value);
  }

  get min() {
    return this._min;
  }
  set min(value: number) {
    this._min = value;
    this.show(this._value);
  }

  /** A new call replaces the running animation, whose `onEnd` isn't called then. */
  tweenValue(
    value: number,
    seconds: number,
    { onStep, onEnd, ease }: { onStep?(value: number): void; onEnd?(): void; ease?: EaseName } = {},
  ) {
    this.stopTween?.();
    this.stopTween = tweenValue(this._value, value, seconds, {
      ease: ease ?? "linear",
      onStep: (now) => {
        // The object may be disposed of while the animation runs.
        if (!this.isValid) return this.stopTween?.();
        this.show(now);
        onStep?.(now);
      },
      onEnd,
    });
  }

  /**
   * Between 0 and 1 even for values outside the range; an empty or inverted range gives 0. With
   * min 20, max 120 and value 45 it is 25 / 100 = 0.25.
   */
  get fraction() {
    const range = this._max - this._min;
    return range > 0 ? Math.max(0, Math.min((this._value - this._min) / range, 1)) : 0;
  }

  private show(value: number) {
    this._value = value;
    const { fraction, bar, barV, full } = this;
    if (bar instanceof UIImage && bar.isFilled) bar.fillAmount = fraction;
    else if (bar) {
      bar.width = full.width * fraction;
      // Keeps the right edge in place: with x 10, width 200 and fraction 0.25, the bar is 50 wide
      // and starts at 160, so it still ends at 210.
      if (this.reverse) bar.x = full.x + full.width * (1 - fraction);
    }
    if (barV) {
      barV.height = full.height * fraction;
      if (this.reverse) barV.y = full.y + full.height * (1 - fraction);
    }
    const title = this.titleKind !== "none" && this.getChild("title");
    if (title) title.text = this.titleText();
    this.changed();
  }

  /**
   * Called at the end of `show`, even if the value is the same as before. `UISlider` replaces it.
   */
  protected changed() {
    this.emit(KitEvent.StatusChanged, this);
  }

  private titleText() {
    const value = Math.round(this._value);
    switch (this.titleKind) {
      case "value":
        return `${value}`;
      case "max":
        return `${this._max}`;
      case "valueMax":
        return `${value}/${this._max}`;
      default:
        // Rounded down, so 999 of 1000 still reads 99%.
        return `${Math.floor(this.fraction * 100)}%`;
    }
  }

  protected override onConstruct({ progress }: ComponentData) {
    this.titleKind = progress?.title ?? "none";
    this.reverse = progress?.reverse ?? false;
    this.bar = this.getChild("bar");
    this.barV = this.getChild("bar_v");
    this.full = {
      width: this.bar?.width ?? 0,
      height: this.barV?.height ?? 0,
      x: this.bar?.x ?? 0,
      y: this.barV?.y ?? 0,
    };
    this.show(this._value);
  }

  protected override onResize(widthBefore: number, heightBefore: number) {
    // Missing if the size changes while the parent's constructor runs, because this class's fields
    // are initialised after it.
    if (this.full) {
      // The margin around the bar stays constant: if the component grows from 200 to 260, a full
      // bar of 180 becomes 240.
      this.full.width += this.bar ? this.width - widthBefore : 0;
      this.full.height += this.barV ? this.height - heightBefore : 0;
    }
    super.onResize(widthBefore, heightBefore);
    if (this.bar || this.barV) this.show(this._value);
  }

  override setup(data: ChildData) {
    super.setup(data);
    const { value, max, min = 0 } = data.value ?? { value: this._value, max: this._max };
    // Sets the fields directly, so that `show` runs once, with the complete new range.
    this._max = max;
    this._min = min;
    this.show(value);
  }

  /** @published */
  setMin(value: number) {
    this.min = value;
  }
  /** @published */
  getMin() {
    return this.min;
  }
  /** @published */
  setMax(value: number) {
    this.max = value;
  }
  /** @published */
  getMax() {
    return this.max;
  }
  setValue(value: number) {
    this.value = value;
  }
  /** @published */
  getValue() {
    return this.value;
  }
  /** @published */
  setMaxAndText(value: number) {
    this.max = value;
    this.writeVal();
  }
  /** @published */
  setValueAndText(value: number) {
    this.value = value;
    this.writeVal();
  }
  /**
   * The child "val" is independent of the title and gets the value unrounded.
   */
  private writeVal() {
    const val = this.getChild("val");
    if (val) val.text = `${this.value}/${this.max}`;
  }
}
