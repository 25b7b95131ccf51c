/*
 * Shows the chest flying over the home screen, opens FlyBoxView when it is tapped, and dismisses
 * it if its animation ends first. While another window would be covered the chest is hidden but
 * not closed, and windows that open or close make it check again.
 */
import { LayerDepth, ViewManager } from "#core";
import { ModelManager, windowOf } from "#game";
import { showChest } from "./chests";
import { FlyBoxOperation, isAtHome } from "./FlyBoxModel";

/** The chest would cover their windows. Only the chat leaves room beside it. */
const HIDING_LAYERS = [
  LayerDepth.PopMainUI,
  LayerDepth.Window,
  LayerDepth.WindowUI,
  LayerDepth.FaceWindow,
  LayerDepth.TipsLow,
  LayerDepth.AlertWindow,
  LayerDepth.Tips,
  LayerDepth.Alert,
];

export class FlyView extends windowOf("FlyBox/FlyView") {
  override _rootDepth = LayerDepth.UIEffect;

  override _initUI() {
    const { box } = this.ui.way.ui;
    showChest(box, ModelManager.FlyBoxModel.kind);
    box.addClickListener(() => {
      this.closeView();
      ViewManager.open("FlyBoxView");
    });
    this.MainUIView_Show();
    this.scheduleOnce(this.whileOpen(() => this.play("t0", () => this.flyAway())));
  }

  MainUIView_Show() {
    const inFront = ViewManager.getAllLayerTopWindow();
    // A layer without a window is treated like one with the chat in front, so neither hides the
    // chest.
    const isCovering = HIDING_LAYERS.some(
      (layer) => (inFront.get(layer)?.window._viewName ?? "ChatView") !== "ChatView",
    );
    this.setVisible(isAtHome() && !isCovering);
  }

  view_open() {
    this.MainUIView_Show();
  }

  view_close() {
    // Put off, so that the check runs after the closing has been dealt with.
    this.scheduleOnce(() => this.MainUIView_Show());
  }

  private flyAway() {
    // Serves for success and failure alike, because the chest has to disappear even if the server
    // refuses.
    const close = this.whileOpen(() => this.closeView());
    ModelManager.FlyBoxModel.reqFlyBoxReward(FlyBoxOperation.Dismiss, close, close);
  }
}
