import { pictureSource, UIText } from "#uikit";
import { AssetPriority } from "../Manager/DownloadManager";
import { UICacheManager } from "../Manager/UICacheManager";

/** Twenty hidden texts appear over this many frames; more take longer. */
const FRAMES = 7;

/**
 * Connects the UI kit to the game's asset loading, and shows the texts of a screen over several frames when it is built
 * for the first time.
 */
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

  /** Texts that are still hidden, oldest first. */
  static readonly _TextField_domap: UIText[] = [];

  /** While true, components are built with hidden texts. */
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
