// What the shared widgets have in common.
import type { UIComponent, UILoader, UIText } from "#uikit";
import { BindView } from "../../FMVC/Core/BindView";

/** Under these tags widgets listen to taps: a new set-up replaces its own listener and leaves the caller's alone. */
export enum TapTag {
  cell = 33,
  player = 99,
  moreMoney = 100,
  itemTips = 333,
}

/** A widget that fits any design with these children. Of its controllers it turns those that the design has. */
export class Widget<Children extends object> extends BindView {
  declare view: UIComponent & { ui: Children };

  override get ui(): Children {
    return this.view.ui;
  }

  protected setPage(controller: string, page: number | boolean) {
    this.view.getController(controller)?.setSelectedIndex(Number(page));
  }
}

/** Shows a picture, and until it has arrived nothing rather than the one before. */
export function showPicture(loader: UILoader, address = "") {
  if (loader.url !== address) loader.url = "";
  loader.url = address;
}

const GAP = 4;
const MARGIN = 10;

/** Writes an amount beside its icon. If the design marks the text "centered", the two keep to its middle. */
export function writeBeside(icon: UILoader, text: UIText, amount: string) {
  text.text = amount;
  if (text.tooltips !== "centered" || !text.parent) return;
  const room = text.parent.width - icon.width - GAP;
  text.setScale(Math.min(1, (room - 2 * MARGIN) / text.width));
  icon.x = Math.round((room - text.width * text.scaleX) / 2);
  text.x = icon.x + icon.width + GAP;
}
