import { UIText } from "#uikit";

/** So many frames it takes, about, until all texts of a new screen are there. */
const FRAMES = 7;

/** Lets the texts of a screen that is built for the first time appear a few per frame. */
export class UiKitExtends {
  /** The texts that still wait, oldest first. */
  static readonly _TextField_domap: UIText[] = [];

  /** While it is on, texts that are built wait. */
  static get _TextField_doview() {
    return UIText.deferral !== null;
  }
  static set _TextField_doview(on: boolean) {
    UIText.deferral = on ? UiKitExtends._TextField_domap : null;
  }

  /** Called in every frame. */
  static showTexts() {
    const { _TextField_domap: waiting } = UiKitExtends;
    if (waiting.length === 0) return;
    for (const text of waiting.splice(0, Math.ceil(waiting.length / FRAMES) + 1)) {
      if (text.isValid) text.hideBy("deferral", false);
    }
  }
}
