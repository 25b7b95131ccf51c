/*
 * Shows a popup with an event's title, background and figure, and a button that opens the event's
 * module. The arguments supply everything: _preInit keeps the background path, which _initUI then
 * loads into the window, and the event type serves both the gift model and eventType.
 */
import { LayerDepth } from "#core";
import { type LoginPopupArgs, ModelManager, ModuleUtil, showEventFigure, windowOf } from "#game";

/** Announces an event on the home screen, once a day. */
export class ActLoginView extends windowOf("ActFestival/ActLoginView") {
  declare _args: LoginPopupArgs;
  override _rootDepth = LayerDepth.PopWindow;

  override _preInit({ bg }: LoginPopupArgs) {
    this.backgroundPath = bg;
  }

  override _initUI() {
    const { actKey, actType, actTypeIndex = 0, modelId, title } = this._args;
    const { win } = this.ui;
    const { btn_Go, btn_close, icon_title, loader_bg, modeLoader, modelPic } = win.ui;
    ModelManager.GiftModel.setActKey(actKey, actType);
    icon_title.text = title;
    loader_bg.url = this.backgroundPath;
    // An event that gives no actTypeIndex gets page 0.
    win.setPages({ actType: actTypeIndex });
    showEventFigure(modeLoader, modelPic, this._args);
    btn_close.addClickListener(() => this.closeView());
    btn_Go.addClickListener(() => {
      ModuleUtil.openModule(modelId);
      this.closeView();
    });
  }

  override get eventType() {
    return this._args.actType;
  }
}
