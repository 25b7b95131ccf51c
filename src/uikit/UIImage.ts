/*
 * Shows a package picture through a `Picture` node. Setting `icon` looks up the URL and hands the
 * texture to the node; colour and fill are remembered here and forwarded. `setup` applies the
 * package item first, then the designed colour and fill.
 */
import { type Fill, Picture, reportMissing } from "#engine";
import type { ChildData } from "./packageFormat";
import { textureOf, UIPackage } from "./packages";
import { UIObject } from "./UIObject";

/** A picture from a UI package. */
export class UIImage extends UIObject {
  /**
   * `declare` only narrows the type. A real field would be initialised after the base constructor
   * and could overwrite the node.
   */
  declare readonly node: Picture;
  private fill: Fill = { method: "horizontal", amount: 1 };
  /** The design shows only a part of the picture, as in a progress bar. */
  isFilled = false;
  private url = "";
  private _color = "#ffffff";

  constructor() {
    super();
    this.touchable = false;
  }

  protected override createNode() {
    return new Picture();
  }

  override get icon() {
    return this.url;
  }
  override set icon(url: string) {
    this.url = url;
    const item = url ? UIPackage.getItemByURL(url) : null;
    // An empty URL removes the picture without a report; an unknown one removes it too, but is
    // reported.
    if (url && !item) reportMissing("picture", url);
    const found = item && textureOf(item);
    this.node.show(found?.texture ?? null, found?.insets, this.width, this.height);
  }

  get color() {
    return this._color;
  }
  set color(value: string) {
    this._color = value;
    this.node.color = value;
  }

  /** Visible part, from 0 to 1. */
  get fillAmount() {
    return this.fill.amount;
  }
  set fillAmount(amount: number) {
    const { method, reverse } = this.fill;
    // A new object, because `setup` stores the design's own fill object, which must not change
    // with this image.
    this.fill = { method, amount, reverse };
    this.node.setFill(this.fill);
  }

  override setup(data: ChildData) {
    super.setup(data);
    const item = this.packageItem;
    if (item) this.icon = item.url;
    if (data.color) this.color = data.color;
    if (data.fillAmount) {
      this.isFilled = true;
      this.fill = data.fillAmount;
      this.node.setFill(this.fill);
    }
  }

  setColor(value: string) {
    this.color = value;
  }
  /** @published */
  setFillAmount(value: number) {
    this.fillAmount = value;
  }
}
