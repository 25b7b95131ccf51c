import type { UIComponent, UILoader, UIText } from "#uikit";
import { BindView } from "../../FMVC/Core/BindView";

/** Keys of the widgets' own tap listeners: binding a widget again replaces these, but not the caller's. */
export enum TapTag {
  cell = 33,
  player = 99,
  moreMoney = 100,
  itemTips = 333,
}

/** Works with any design that has the elements `Children`. Controllers that a design lacks are ignored. */
export class Widget<Children extends object> extends BindView {
  declare view: UIComponent & { ui: Children };

  override get ui(): Children {
    return this.view.ui;
  }

  protected setPage(controller: string, page: number | boolean) {
    this.view.getController(controller)?.setSelectedIndex(Number(page));
  }
}

/** While the picture loads, the loader is empty instead of showing the previous one. */
export function showPicture(loader: UILoader, address = "") {
  if (loader.url !== address) loader.url = "";
  loader.url = address;
}

const GAP = 4;
const MARGIN = 10;

/** If the text's `marker` in the design (`tooltips` in the code) is "centered", icon and text are centred together. */
export function writeBeside(icon: UILoader, text: UIText, amount: string) {
  text.text = amount;
  if (text.tooltips !== "centered" || !text.parent) return;
  const room = text.parent.width - icon.width - GAP;
  text.setScale(Math.min(1, (room - 2 * MARGIN) / text.width));
  icon.x = Math.round((room - text.width * text.scaleX) / 2);
  text.x = icon.x + icon.width + GAP;
}
