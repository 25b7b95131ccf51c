/*
 * Draws the festival's main window and connects its eight buttons to the tabs in the model's two
 * lists. _preInit picks the background and, for one festival type, another package and component;
 * _initUI then fills the layout. Taps on the tabs go through the model's openActivity.
 */
import { LayerDepth } from "#core";
import { ActivityType, type EventWindowArgs, eventWindowOf, showEventTabs } from "#game";
import type { ActFestivalModel } from "./ActFestivalModel";

/** Each stall opens one of the festival's activities. */
export class ActMainView extends eventWindowOf("ActFestival/ActMainView") {
  declare model: ActFestivalModel;
  override _rootDepth = LayerDepth.Window;

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    this.backgroundPath = `Bg/${this.model.getBg()}.jpg`;
    // Only FestivalAct3 goes on to the other layout, so _initUI needs the same part names in both.
    if (this.activityType !== ActivityType.FestivalAct3) return;
    this._packName = "ActThreeFestival";
    this._compName = "ActMain2View";
  }

  override _initUI() {
    const { closeButton, icon_title, loader_bg, place, time_node } = this.ui;
    const { btn1, btn2, btn3, btn4, btn_gift1, btn_gift2, btn_gift3, btn_gift4, figure } = place.ui;
    const { model } = this;
    // Read again here, so that the two tab lists below come from the current content.
    model.reSetData();
    loader_bg.url = this.backgroundPath;
    icon_title.text = model.getTitle();
    if (this.activityType === ActivityType.FestivalAct2) place.setPages({ season: "leaves" });
    this.showOwnFigure(figure);
    const options = {
      iconOf: ({ tabSrc }: { tabSrc: string }) => model.getUiPath(tabSrc),
      open: (type: ActivityType) => model.openActivity(type),
    };
    showEventTabs([btn_gift1, btn_gift2, btn_gift3, btn_gift4], model.getTabList1(), options);
    showEventTabs([btn1, btn2, btn3, btn4], model.getTabList2(), options);
    closeButton.addClickListener(() => this.closeView());
    this.showRemaining(time_node.ui.txt_leftTime);
  }
}
