/*
 * Holds what the dungeon popups share. `VideoWindow` offers a privilege card and earns tickets by
 * video; `EntryWindow` adds the frame, the help text and the display of tickets. A subclass hands
 * over its part of the design through `offerCard` or `initEntry`, and later changes of gifts or of
 * the bag redraw that part.
 */
import { LayerDepth } from "#core";
import { ActivityType, BindManager, DynamicConfigData, ModelManager, RollTips, Window } from "#game";
import { showTickets, videosText } from "../dungeonWindowParts";

interface Sheet {
  ui: Pick<Screens["Copy/LevelEntry"], "giftWin">;
  setPages(pages: { giftCtrl?: "offer" | "none" }): void;
}

interface Entry extends Sheet {
  ui: Screens["Copy/LevelEntry"] | Screens["Copy/TrialEntry"];
  setPages(pages: { giftCtrl?: "offer" | "none"; timesCtrl?: "tickets" | "video" | "spent" }): void;
}

/** A popup with a video button, and below it an offer of the privilege card that replaces videos. */
export class VideoWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;

  private sheet?: Sheet;

  protected offerCard(sheet: Sheet) {
    this.sheet = sheet;
    this.updateGiftUI();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateGiftUI();
  }

  updateGiftUI() {
    const { sheet } = this;
    // Before `offerCard` there is no sheet, and `?.` then skips the argument as well, so no gift
    // panel is bound.
    sheet?.setPages({
      giftCtrl: BindManager.bindGiftPanel(sheet.ui.giftWin).offerAdCard() ? "offer" : "none",
    });
  }

  protected earnTicket(copyId: number, onTicket: () => void) {
    // If `tryOpenBuyView` returns true, no video is played. The callback is wrapped because the
    // ticket may arrive after the player has closed the window.
    if (!ModelManager.PrivilegeModel.tryOpenBuyView())
      ModelManager.CopyModel.earnTicket(copyId, this.whileOpen(onTicket));
  }
}

export class EntryWindow extends VideoWindow {
  declare _args: { id: number };
  private entry?: Entry;

  get copyId() {
    return this._args.id;
  }

  get copyConfig() {
    return DynamicConfigData.t_CopyConst[this.copyId];
  }

  protected initEntry(entry: Entry) {
    const { frame, btn_videoEnter } = entry.ui;
    const { name, desc } = this.copyConfig;
    // Must be set before `offerCard` below, which calls `updateGiftUI`. The override of that
    // method draws the tickets too and needs the entry.
    this.entry = entry;
    this._frame = frame;
    frame.text = name;
    frame.ui.closeButton.addClickListener(() => this.closeView());
    frame.ui.btn_help.addClickListener(() => RollTips.showHelp(name, desc));
    ModelManager.PrivilegeModel.setIconAd(btn_videoEnter.ui.icon_video);
    this.offerCard(entry);
  }

  /** A privilege card may have added tickets. */
  pack_item_change() {
    this.showAdmission();
  }

  override updateGiftUI() {
    super.updateGiftUI();
    // A card can change the bonus in the daily number of tickets.
    this.showAdmission();
  }

  protected showAdmission() {
    // There is nothing to draw on until `initEntry` has run.
    if (!this.entry) return;
    const { CopyModel } = ModelManager;
    const { btn_enter, btn_videoEnter } = this.entry.ui;
    this.entry.setPages({ timesCtrl: CopyModel.admission(this.copyId) });
    showTickets(btn_enter.ui.costItem, this.copyConfig.itemId, CopyModel.dailyTicketCount(this.copyId));
    btn_videoEnter.ui.txt_videoTimes.text = videosText(this.copyId);
  }
}
