import { Dispatcher, ViewManager } from "#core";
import { tabPageOf } from "#game";
import type { GuidePage } from "./GuideView";
import type { RunningRecord } from "./records";

/** A picture with a few words, which any tap puts away. */
export class GuideType1View extends tabPageOf("Guide/GuideType1View") implements GuidePage {
  protected override isSettled = true;

  doGuide({ image, text }: RunningRecord) {
    const window = ViewManager.getView("GuideView");
    if (window) window.offerSkipping();
    this.setVisible(true);
    this.ui.$imageBg.url = image ?? "";
    this.ui.$text1.text = text ?? "";
    this.view.addClickListener(() => {
      this.view.removeClickListener();
      Dispatcher.dispatchEvent("guide_runNext");
    });
  }
}
