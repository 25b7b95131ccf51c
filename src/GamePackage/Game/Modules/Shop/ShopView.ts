/*
 * Fills one scrolling list with the shop's sections: the diamond tiers first, if they are sold,
 * then the goods of each activity that the player has. As a rule the sections are drawn when the
 * charge list has arrived. `entries` keeps what was drawn and in which order, and both the
 * scrolling and a return to the page work from it.
 */
import { ActivityType, BindManager, ModelManager, MoneyUtil, tabPageOf, withSyncInit } from "#game";
import { LoginUtil, SDKUtil } from "#login";
import { PLAIN_RECHARGE } from "../Recharge/RechargeModel";
import { ShopViewPanel, ShopViewPanelGift } from "./shopPanels";

const SECTIONS = [
  ActivityType.SpeedUpTickets,
  ActivityType.MountMaterial,
  ActivityType.FairyStone,
  ActivityType.WarriorSpiritShop,
];
/** Seconds. */
const SCROLL_AFTER = 0.2;

/** Sells diamonds for money, and other goods for diamonds. */
export class ShopView extends tabPageOf("Shop/ShopView") {
  protected override backgroundPath = "Bg/shop_bg.png";
  /** If `page` is "ShopView", the page scrolls to the section of the activity type `type`. */
  declare _args: { page?: string | number; type?: number };
  override showMoneyType = this._commonMoneyType;
  private entries: number[] = [];

  override _initUI() {
    const { bgLoader, txt_time, adTipLoader, rechargeList, more } = this.ui;
    const { RechargeModel } = ModelManager;
    const adType = LoginUtil.getShopAdType();
    bgLoader.url = this.backgroundPath;
    rechargeList.setArrow({ bottomArrowp: more });
    txt_time.visible = !MoneyUtil.needChangeMoney();
    this.setPages({ adTipCtrl: adType ? "yes" : "no" });
    if (adType) adTipLoader.url = `UI/Shop/txt_adType${adType}.png`;
    if (SDKUtil.isIosReview()) this.showSections(false);
    else
      RechargeModel.getChargeList(
        this.whileOpen(() => this.showSections(RechargeModel.getChargeConfigIds().length > 0)),
      );
  }

  ctrlViewChangeEnter() {
    this.ui.rechargeList.scrollPane?.scrollTop();
  }

  /**
   * The new arguments are stored even if nothing is drawn yet, so a charge list that arrives later
   * still scrolls to the place asked for last. Otherwise the page is redrawn without a new
   * request, and `entries` itself tells whether diamonds were on sale.
   */
  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    if (this.entries.length > 0) this.showSections(this.entries.includes(PLAIN_RECHARGE));
  }

  private showSections(sellsDiamonds: boolean) {
    // Keeps the order of SECTIONS, whatever order the activities have in the model.
    const sections = SECTIONS.filter((type) => ModelManager.ActivityModel.hasActivity(type));
    this.entries = sellsDiamonds ? [PLAIN_RECHARGE, ...sections] : sections;
    withSyncInit(this.ui.rechargeList).fill(this.entries, (row, entry) => {
      if (entry === PLAIN_RECHARGE) BindManager.addBind(ShopViewPanel, row).setData();
      else BindManager.addBind(ShopViewPanelGift, row).setData(entry);
    });

    this.scheduleOnce(this.scrollToSection, SCROLL_AFTER);
  }

  private readonly scrollToSection = () => {
    const { page, type } = this._args;
    if (page !== "ShopView") return;
    // The place is an index into what was drawn. With diamonds, SpeedUpTickets and FairyStone on
    // show, FairyStone is at 2; without the diamonds it is at 1.
    const place = type ? this.entries.indexOf(type) : 0;
    this.ui.rechargeList.scrollToView(place, true, true);
  };
}
