import { Dispatcher, ViewManager } from "#core";
import { tabPageOf } from "#game";
import type { GuidePage } from "./GuideView";
import type { RunningRecord } from "./records";

/** The least height of the sheet, and what it keeps above and below the words. */
const [LOWEST_SHEET, PADDING] = [200, 24];

/** A picture with a few words, which any tap puts away. */
export class GuideType1View extends tabPageOf("Guide/GuideType1View") implements GuidePage {
  protected override ignoresPendingOrders = true;

  doGuide({ image, text }: RunningRecord) {
    const window = ViewManager.getView("GuideView");
    if (window) window.offerSkipping();
    this.setVisible(true);
    const { $imageBg: picture, $text1: words, sheet } = this.ui;
    picture.url = image ?? "";
    words.text = text ?? "";
    // The sheet grows upwards.
    const height = Math.max(LOWEST_SHEET, words.height + 2 * PADDING);
    sheet.y += sheet.height - height;
    sheet.height = height;
    words.y = sheet.y + (height - words.height) / 2;
    this.view.addClickListener(() => {
      this.view.removeClickListener();
      Dispatcher.dispatchEvent("guide_runNext");
    });
  }
}
