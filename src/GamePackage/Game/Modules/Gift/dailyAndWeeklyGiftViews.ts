/*
 * Shows the daily and weekly gifts, two cards to a row. The tab page picks the types that have
 * something to sell and binds one panel to each; a panel can also show a selection of gifts by id.
 * A panel first loads its gifts and then draws them, and it remembers which way it was filled so
 * that a gift change can repeat the same path. Each card works out what is left to buy and passes
 * that number on with the purchase.
 */
import {
  ActivityType,
  BindManager,
  binderOf,
  chunksOf,
  DynamicConfigData,
  heightOfRows,
  isFreePack,
  ModelManager,
  MoneyUtil,
  resizeToFitPart,
  serverTime,
  TimeLib,
  tabPageOf,
  withSyncInit,
} from "#game";
import type { Part } from "#uikit";
import type { Gift } from "./GiftOffers";
import { amountText, giftPicture, showReturnRate, showWithoutAmount } from "./giftDisplay";
import { showGiftBanner } from "./permanentAndChapterGiftViews";

declare global {
  interface Binders {
    LimitGiftPanel: LimitGiftPanel;
  }
}

const { DailyGift, WeekGift } = ActivityType;

/** Two gifts per row: either those of a type, with a heading, or a selection by id. */
export class LimitGiftPanel extends binderOf("UIPublic/LimitGiftPanel", "UIPublic/LimitGiftStrip") {
  private type?: ActivityType;
  /**
   * Set only by setShowIds, as type is only by setData. gift_change tells from these two fields
   * how to reload.
   */
  private showIds?: readonly number[];
  private gifts: Gift[] = [];

  get isEmpty() {
    return this.gifts.length === 0;
  }

  /**
   * Loads the gifts and the heading but leaves the list as it is; updateList has to follow. The
   * layout without txt_time has no heading, so it returns early.
   */
  setData(type: ActivityType) {
    const { ui } = this;
    this.type = type;
    this.gifts = ModelManager.GiftModel.getOpenShopConfigList(type, true);
    if (!("txt_time" in ui)) return;
    const activity = ModelManager.ActivityModel.getActityByType(type);
    ui.titleLoader.url = `UI/Shop/limit/title_${type}.png`;
    ui.txt_title.text = activity ? (activity.name ?? "") : "";
    this.schedule(this.showTime, 1);
    this.showTime();
  }

  /**
   * An arrow function in a field, so schedule gets the same bound function however often setData
   * runs.
   */
  private readonly showTime = () => {
    if (this.type && "txt_time" in this.ui) this.ui.txt_time.text = timeToRestock(this.type);
  };

  updateList() {
    const { list_gift } = this.ui;
    this.fill();
    // The panel grows to the height of all its rows, so the list inside needn't scroll. Without
    // gifts the list part gets height 0.
    if (this.view)
      resizeToFitPart(
        this.view,
        list_gift,
        this.isEmpty ? 0 : heightOfRows(list_gift, 1, list_gift.numItems),
      );
  }

  /** Scrolls if there is more than one row. */
  setShowIds(ids: readonly number[]) {
    this.showIds = ids;
    this.gifts = ModelManager.GiftModel.getGiftConfigs(ids, [WeekGift, DailyGift]);
    this.setVisible(!this.isEmpty);
    this.fill();
  }

  /**
   * A panel filled by ids has no type, so it reloads on a change of whichever type. One filled by
   * type ignores the others.
   */
  gift_change(_event: string, type: ActivityType) {
    if (type === this.type) {
      this.setData(type);
      this.updateList();
    } else if (this.showIds) this.setShowIds(this.showIds);
  }

  private fill() {
    withSyncInit(this.ui.list_gift).fill(chunksOf(2, this.gifts), ({ ui: { list_giftRow } }, pair) => {
      withSyncInit(list_giftRow).fill(pair, showGift);
    });
  }
}

function timeToRestock(type: ActivityType) {
  const { ActivityModel } = ModelManager;
  if (!ActivityModel.getActityByType(type)) return "";
  // The weekly time is counted to the start of next week, the daily one to the end of the day. A
  // negative rest is shown as 0.
  const left = type === WeekGift ? TimeLib.nextWeekBeginTime() - serverTime() : TimeLib.getDayResidueSecond();
  return TimeLib.GetTimeFormatDay(Math.max(0, left));
}

function showGift(card: Part<"UIPublic/LimitGiftCard">, gift: Gift) {
  const { ui } = card;
  const { limit, price, cost } = gift;
  const left = limit - ModelManager.GiftModel.timesBought(gift.activityType, gift.id);
  // The free check comes first; after it, a price of 0 means the gift is paid for with the first
  // entry of cost.
  const buyType = isFreePack(gift) ? "free" : price === 0 ? "cost" : "money";
  card.setPages({ buyType, isLock: left > 0 ? "open" : "soldOut" });
  // With a limit of 3 and one bought, the title ends in (2/3).
  ui.txt_giftTitle.text = `${gift.name}(${left}/${limit})`;
  ui.bgLoader.url = giftPicture(gift.bg);
  showReturnRate(ui.returnRate, gift.giftValue);
  withSyncInit(ui.list_reward).fill(chunksOf(2, gift.reward), (row, pair) =>
    withSyncInit(row.ui.list_row).fill(pair, (cell, entry) => {
      showWithoutAmount(cell.ui.itemCell, entry);
      cell.ui.txt_num.text = amountText(entry);
    }),
  );
  ui.btn_free.ui.img_red.visible = left > 0;
  ui.btn_rmb.text = left > 0 ? MoneyUtil.labelOf(gift) : DynamicConfigData.Desc.gift_buyOut;
  if (buyType === "cost") BindManager.bindCostButton(ui.btn_buy).setData(cost[0]);
  for (const button of [ui.btn_free, ui.btn_buy, ui.btn_rmb]) {
    button.grayed = left <= 0;
    button.addClickListener(() => ModelManager.GiftModel.buy(gift, left));
  }
}

export class LimitGiftView extends tabPageOf("Gift/LimitGiftView") {
  override showMoneyType = this._commonMoneyType;

  override _initUI() {
    showGiftBanner(this.ui);
    this.ui.shopList.setArrow({ bottomArrowp: this.ui.more });
    this.ctrlViewChangeEnter();
  }

  ctrlViewChangeEnter() {
    const { ActivityModel, GiftModel } = ModelManager;
    // A type is left out if its activity is missing or it has no open gifts, so no panel starts
    // out empty.
    const types = [DailyGift, WeekGift].filter(
      (type) => ActivityModel.hasActivity(type) && GiftModel.getOpenShopConfigList(type).length > 0,
    );
    withSyncInit(this.ui.shopList).fill(types, (row, type) => {
      const panel = BindManager.bindLimitGiftPanel(row);
      panel.setData(type);
      panel.updateList();
    });
    this.ui.shopList.scrollPane?.scrollTop();
  }

  override _onUIShowAgain() {
    this.ctrlViewChangeEnter();
  }
}
