/*
 * Lays out one guide record as a panel fitted to its text, then waits for a tap, whose
 * `guide_runNext` event makes `GuideView` move on.
 */
import { Dispatcher, ViewManager } from "#core";
import { tabPageOf } from "#game";
import type { GuidePage } from "./GuideView";
import type { RunningRecord } from "./guideTableTypes";

const [MIN_PANEL_HEIGHT, PADDING] = [200, 24];

/** A picture and a short text. Any tap continues the guide. */
export class GuideType1View extends tabPageOf("Guide/GuideType1View") implements GuidePage {
  protected override ignoresPendingReplies = true;

  doGuide({ image, text }: RunningRecord) {
    const window = ViewManager.getView("GuideView");
    if (window) window.offerSkipping();
    this.setVisible(true);
    const { $imageBg: picture, $text1: textField, sheet } = this.ui;
    picture.url = image ?? "";
    textField.text = text ?? "";
    // A text 100 high needs only 148, so it gets 200; one 300 high gets 348.
    const height = Math.max(MIN_PANEL_HEIGHT, textField.height + 2 * PADDING);
    // Keeps the bottom edge in place, so it needs the old height.
    sheet.y += sheet.height - height;
    sheet.height = height;
    textField.y = sheet.y + (height - textField.height) / 2;
    this.view.addClickListener(() => {
      // Each record adds its own listener, and a second tap must not dispatch again.
      this.view.removeClickListener();
      Dispatcher.dispatchEvent("guide_runNext");
    });
  }
}
