/*
 * Shows gifts of the type ResidentGift in two ways: a tab page with the whole list, and a popup
 * that offers one gift of a chain at a time. Both take their data from GiftModel, bind gift panels
 * to show it and redraw when `gift_change` names that type. The page also redraws on a new day, a
 * new chapter and `PhpInfo_Update`, and has a separate state for an empty list.
 */
import { LayerDepth } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  tabPageOf,
  unmetRequirementText,
  windowOf,
} from "#game";
import type { UILoader, UIObject } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { giftPicture } from "./giftDisplay";

const ENTRANCE = 0.2;

export function showGiftBanner(
  ui: Record<"bgLoader" | "iconLoader", UILoader> & Record<"txt_time" | "txt_time2", UIObject>,
) {
  ui.bgLoader.url = giftPicture("giftViewBg");
  ui.iconLoader.url = giftPicture("giftViewRole");
  for (const note of [ui.txt_time, ui.txt_time2]) note.visible = !LoadingConfig.isOverseasGame();
}

/** Gifts without time limit. */
export class GiftView extends tabPageOf("Gift/GiftView") {
  override showMoneyType = this._commonMoneyType;

  override _initUI() {
    showGiftBanner(this.ui);
    this.ui.giftList.setArrow({ bottomArrowp: this.ui.more });
    this.markSeen();
    this.fill();
  }

  /**
   * Entering the page again starts at the top of the list with fresh data, because the window
   * isn't built anew and would otherwise keep its old scroll position.
   */
  ctrlViewChangeEnter() {
    this.ui.giftList.scrollPane?.scrollTop();
    this.fill();
    this.markSeen();
  }

  override _onUIShowAgain() {
    this.ctrlViewChangeEnter();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.ResidentGift) this.fill();
  }

  serverTime_crossDay() {
    this.fill();
  }

  chapter_up() {
    this.fill();
  }

  PhpInfo_Update() {
    this.fill();
  }

  /**
   * The flag is set before the red dot check runs, so the check can already take it into account.
   */
  private markSeen() {
    ModelManager.GiftModel.hadOpenGiftView = true;
    ModelManager.GiftModel.resideGiftRedCheck();
  }

  private fill() {
    const { GiftModel } = ModelManager;
    // Gifts that can still be bought come first, since subtracting the two flags gives 1 or -1
    // when they differ. `sort` decides only within each group: a sold-out gift with sort 1 comes
    // after an available one with sort 5.
    const gifts = GiftModel.getResidentGiftData().sort(
      (a, b) => Number(GiftModel.isSoldOut(a)) - Number(GiftModel.isSoldOut(b)) || a.sort - b.sort,
    );
    this.setPages({
      dataCtrl: gifts.length > 0 ? "list" : "empty",
      newCtrl: gifts.some(({ isNew }) => isNew) ? "yes" : "no",
    });
    if (gifts.length === 0) this.showClosed();
    this.ui.giftList.fill(gifts, (row, gift) => {
      const panel = BindManager.bindGiftPanel(row);
      panel.actType = ActivityType.ResidentGift;
      panel.setData(gift);
    });
  }

  /**
   * Previews the gift with the lowest `sort`, although none is on offer now. Without such a gift,
   * or without a text for its requirement, the preview and the opening note are hidden and only
   * the button to the main window is of use.
   */
  private showClosed() {
    const { btn_fight, firstGift, opens } = this.ui.closed.ui;
    const [first] = ModelManager.GiftModel.giftsOf(ActivityType.ResidentGift).sort((a, b) => a.sort - b.sort);
    const requirement = unmetRequirementText(first?.lock);
    firstGift.visible = opens.visible = !!requirement;
    if (requirement) {
      BindManager.bindGiftPanel(firstGift).setData(first);
      opens.ui.txt_when.text = requirement + DynamicConfigData.Desc.moduleOpen_tips0;
    }
    btn_fight.addClickListener(() => ModuleUtil.openModule(ModuleId.mainWindow));
  }
}

/** Offers a chain of gifts after a chapter, one at a time until all are bought. */
export class GiftPanelView extends windowOf("Gift/GiftPanelView") {
  /** `homologousMark` of the chain. */
  declare _args: { giftType: number };
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  override _initUI() {
    const { GiftModel } = ModelManager;
    const gift = GiftModel.getGiftItem(this._args.giftType);
    // Covers a chain that is already finished when the window opens as well as the purchase of its
    // last gift, because `gift_change` leads here too.
    if (!GiftModel.getGiftItemIsCanBuy(gift)) return this.closeView();
    const panel = BindManager.bindGiftPanel(this.ui.shopItem);
    panel.actType = ActivityType.ResidentGift;
    panel.playEffect(ENTRANCE);
    panel.setData(gift);
  }

  /**
   * Runs the whole setup again: `getGiftItem` is asked anew, so a purchase either replaces the
   * shown gift or closes the window.
   */
  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.ResidentGift) this._initUI();
  }
}
