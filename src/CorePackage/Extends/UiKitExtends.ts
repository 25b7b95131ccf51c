import { pictureSource, UIText } from "#uikit";
import { AssetPriority } from "../Manager/DownloadManager";
import { UICacheManager } from "../Manager/UICacheManager";

/** So many frames it takes, about, until all texts of a new screen are there. */
const FRAMES = 7;

/** Gives the UI kit its pictures, and lets the texts of a screen that is built for the first time appear a few per frame. */
export class UiKitExtends {
  static addExtend() {
    pictureSource.load = (path, belong, done) =>
      UICacheManager.load(
        belong,
        path,
        "texture",
        (picture, atOnce) => done(picture?.content ?? null, atOnce),
        AssetPriority.Level_2,
      );
  }

  /** The texts that still wait, oldest first. */
  static readonly _TextField_domap: UIText[] = [];

  /** While it is on, texts that are built wait. */
  static get _TextField_doview() {
    return UIText.deferredTexts !== null;
  }
  static set _TextField_doview(on: boolean) {
    UIText.deferredTexts = on ? UiKitExtends._TextField_domap : null;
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
