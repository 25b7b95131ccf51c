/*
 * Window with the dungeon list, a countdown to the reset and a button for the offers. Opening it
 * and showing it again take the same path through `_onUIShowAgain`, which redraws everything and
 * can scroll to a wanted dungeon. The event fields at the end of the class lead to a delayed
 * redraw of the list, which is skipped once the window has closed.
 */
import { LayerDepth, ViewManager } from "#core";
import { type CopyType, GlobalUtil, ModuleId, ModuleUtil, windowOf } from "#game";
import { resetText } from "../dungeonWindowParts";
import { CopyList } from "./CopyList";

declare global {
  interface EventNames {
    copy_scrollToView: [index: number];
  }
}

export class MainUICopyView extends windowOf("MainUI/MainUICopyView") {
  /** `copyId`: the dungeon that the player is looking for. */
  declare _args: { copyId?: CopyType };
  override _rootDepth = LayerDepth.PopMainUI;
  override _closeViewType: 0 | 1 | 2 = 1;
  override showMoneyType = this._commonMoneyType;
  protected override backgroundPath = this._defaultBg;

  private list?: CopyList;

  override _initUI() {
    this.ui.list_copy.isNextFrameByNumItems = true;
    this.ui.list_copy.setArrow({ bottomArrowp: this.ui.more });
    this.list = new CopyList(this.ui.list_copy);
    this.ui.btn_offer.addClickListener(() => {
      // The button is merely greyed while the feature is closed, so the tap checks again.
      if (ModuleUtil.moduleOpen(ModuleId.OfferEnterView.id)) ViewManager.open("OfferEnterView");
    });
    this.schedule(() => this.updateCoundDown(), 1);
    // The list must exist by now, because `_refreshList` stops before drawing without one.
    this._onUIShowAgain(this._args);
  }

  override _onUIShowAgain({ copyId }: this["_args"]) {
    ViewManager.backToMainView();
    this._refreshList();
    this.updateCoundDown();
    ViewManager.mainBottomBtns?.addToWin(this.view);
    // The rows are built in the next frame.
    if (copyId) this.scheduleOnce(() => this.ui.list_copy.scrollToView(this.list?.placeOf(copyId) ?? 0));
  }

  _refreshList() {
    const isOfferOpen = ModuleUtil.isOpen(ModuleId.OfferEnterView.id);
    this.ui.btn_offer.grayed = !isOfferOpen;
    if (!this.list) return;
    this.list.draw();
    // "none" needs both: the offers are closed and every dungeon is locked. `isAllLocked` and
    // `next` are computed by `draw`, so they are read after it.
    this.setPages({ progress: isOfferOpen || !this.list.isAllLocked ? "some" : "none" });
    this.ui.txt_next.text = this.list.next?.name ?? "";
  }

  updateCoundDown() {
    this.ui.txt_resetTime.text = resetText();
  }

  refreshList() {
    GlobalUtil.delayCallOnce(
      "MianuiCopy_refreshList",
      this.whileOpen(() => this._refreshList()),
    );
  }

  /**
   * Takes the index of a row, not a dungeon's id; `CopyList.placeOf` converts one to the other.
   */
  copy_scrollToView(_event: string, index: number) {
    this.ui.list_copy.scrollToView(index);
  }

  readonly module_open = this.refreshList;
  readonly ModuleOpen_CheckFinish = this.refreshList;
  readonly copy_copyInfoChange = this.refreshList;
  readonly pack_item_change = this.refreshList;
  readonly Appearance_UpdateView = this.refreshList;
  readonly RunChampionshipView_update = this.refreshList;
  readonly RunChampionshipRank_update = this.refreshList;
}
