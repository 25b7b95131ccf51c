/*
 * Shows all previews in the order given by the model, with a progress bar above them. One method
 * draws everything: it runs when the window is built, when a module opens, and after the model has
 * stored collected rewards. The window keeps no state of its own, so each run reads the model
 * again.
 */
import { Dispatcher, LayerDepth } from "#core";
import { BindManager, fitWindowToList, GameResType, ModelManager, PlayerFigure, windowOf } from "#game";
import { PreviewState } from "./FuncPreviewModel";

/** The light around a due reward has the colour of this quality. */
const WAITING_LIGHT = 5;

/** The features are milestones on a road. */
export class FuncPreviewView extends windowOf("FuncPreview/FuncPreviewView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    this.ui.funcList.asyncCellCount = 1;
    this.ui.funcList.setArrow({ bottomArrowp: this.ui.more });
    PlayerFigure.addOwnBody(this.ui.banner.ui.figure);
    this.funcPreview_updateFuncList();
  }

  /** The fight goes on behind the window and may unlock a feature. */
  module_open() {
    this.funcPreview_updateFuncList();
  }

  funcPreview_updateFuncList() {
    const model = ModelManager.FuncPreviewModel;
    const previews = model.getSortConfig();
    // Due and collected previews both count as opened: with 2 due and 3 collected out of 10, the
    // bar stands at 5 of 10.
    const opened = previews.filter((preview) => model.getRewardState(preview) !== PreviewState.Locked).length;
    const { progress } = this.ui.banner.ui;
    progress.max = previews.length;
    progress.value = opened;
    this.ui.funcList.fill(previews, (row, preview, index) => {
      const state = model.getRewardState(preview);
      const [{ code, amount }] = preview.reward;
      // The rows alternate along the road: index 0 bends left, index 1 right. The state's number
      // itself selects the page of `statectrl`.
      row.setPages({ statectrl: state, bend: index % 2 ? "right" : "left" });
      row.ui.sign.ui.icon.url = `Icon/module/${preview.icon}.png`;
      row.ui.txtname.text = preview.name;
      row.ui.txtdesc.text = model.fillIn(preview.conditionDesc, preview);
      row.ui.txt_promise.text = preview.promise;
      const cell = BindManager.bindItemCell(row.ui.itemCell);
      cell.setData(code, GameResType.Money, amount);
      // The light is set in both cases, because a row that was due is drawn again after collecting
      // and must then lose it.
      cell.setColorEffect(state === PreviewState.Due ? WAITING_LIGHT : 0);
      // The callback runs once the marks are stored, so listeners to `activity_update` find the
      // new first preview.
      row.ui.btn_collect.addClickListener(() =>
        model.reqGetReward(preview.id, () => Dispatcher.dispatchEvent("activity_update")),
      );
    });
    fitWindowToList(this.ui.funcList);
  }
}
