/*
 * Shows the tasks, packs and shop articles of an event. Each view looks up its model by the shown
 * event type whenever it needs it, so one class can serve several events. The lists stay in the
 * models: when an update arrives for the shown type, the view reads its list again and redraws it.
 */
import { LayerDepth } from "#core";
import {
  BindManager,
  DynamicConfigData,
  type EventPack,
  EventPacksView,
  EventTasksView,
  type EventWindowArgs,
  eventWindowOf,
  type GameResType,
  GoodsCell,
  ModelManager,
  mergeEntries,
  purchaseLimitText,
  RollTips,
} from "#game";
import type {
  ActPrayLotteryGiftModel,
  ActPrayLotteryShopModel,
  ActPrayLotteryTaskModel,
  ShopArticle,
} from "./taskGiftShopModels";

/**
 * The cast isn't checked at run time, so Model has to be the class that is registered for this
 * type.
 */
const modelOf = <Model>(type: number) => ModelManager.getActModelByActType(type) as Model;

export class ActPrayLotteryTaskView extends EventTasksView {
  private get taskModel() {
    return modelOf<ActPrayLotteryTaskModel>(this.shownType);
  }

  protected get records() {
    return this.taskModel.records;
  }

  protected tasks() {
    return this.taskModel.tasks();
  }

  protected claim() {
    this.taskModel.getModel().reqGetTaskReward(0, this.shownType);
  }

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    // Comes after super._preInit, so that the event's banner wins over a path set there. Without a
    // banner that path is kept.
    this.backgroundPath = this.taskModel.bannerPath ?? this.backgroundPath;
  }

  override _initUI() {
    // Comes before super._initUI, so that the server's rewards are already in place if the base
    // class reads the tasks while it sets up the window.
    this.taskModel.updateData();
    super._initUI();
  }

  /**
   * Updates for other events, or without a type, don't match and cause no redraw.
   */
  activity_update(_event: string, type?: number) {
    if (type === this.shownType) this.refreshTask();
  }
}

export class ActPrayLotteryGiftView extends EventPacksView {
  private get giftModel() {
    return modelOf<ActPrayLotteryGiftModel>(this.shownType);
  }

  override _initUI() {
    // Unlike the background in the task view, this is set before the call to super, so that the
    // base class finds the event's banner when it builds the window.
    this.banner = this.giftModel.bannerPath ?? this.banner;
    super._initUI();
  }

  protected packs() {
    return this.giftModel.getGiftList(true);
  }

  protected timesBought(id: number) {
    return this.giftModel.getBuyTime(id);
  }

  protected override take({ id }: EventPack, left: number) {
    // Stops before the request is sent if no purchases are left, and tells the player why.
    if (left <= 0) return RollTips.show(DynamicConfigData.Desc.gift_buyOut);
    this.giftModel.reqTake(id);
  }

  activity_update(_event: string, type?: number) {
    if (type === this.shownType) this.refreshGifts();
  }
}

/** The player pays with an event's own currency. */
export class ActShopView extends eventWindowOf("ActFestival/ActShopView") {
  override _rootDepth = LayerDepth.PopWindow;

  private get shopModel() {
    return modelOf<ActPrayLotteryShopModel>(this.shownType);
  }

  override _initUI() {
    const { btn_close, btn_hint, icon_title, lbl_time, loader_bg } = this.ui.win.ui;
    const { shopModel } = this;
    const help = this.helpKey;
    btn_close.addClickListener(() => this.closeView());
    btn_hint.visible = help !== undefined;
    // The listener is added even if the button is hidden, so it checks help again, which also
    // narrows it to a valid text key.
    btn_hint.addClickListener(() => help && RollTips.showTips(DynamicConfigData.Desc[help], btn_hint));
    loader_bg.url = `Bg/${shopModel.getBg("ActFestivalshop_bg3")}.png`;
    icon_title.text = shopModel.getShopName();
    this.showTimeLeft(lbl_time);
    this.showCurrencies();
    this.refreshShop();
    // Opening the shop counts as having seen it: the missing argument means false, which clears
    // the red dot.
    shopModel.setShowRed();
  }

  /**
   * Not every event model has getShopDesKey, hence the optional call. Without a key the hint
   * button is hidden.
   */
  private get helpKey() {
    const lottery = this.model as { getShopDesKey?(): keyof Texts } | undefined;
    return lottery?.getShopDesKey?.();
  }

  private showCurrencies() {
    // Takes the first cost entry of each article, the same one that goodsOf shows as its price.
    const prices = mergeEntries(this.shopModel.getGiftList().map(({ cost: [entry] }) => entry));
    BindManager.bindMoneyBar(this.ui.moneyComp).setData(
      prices.map(({ type, code }) => ({ type: type as GameResType, code })),
    );
  }

  activity_update(_event: string, type?: number) {
    if (type === this.shownType) this.refreshShop();
  }

  refreshShop() {
    this.ui.win.ui.list_reward.fill(this.shopModel.getGiftList(true), (cell, article, index) =>
      BindManager.addBind(GoodsCell, cell).setData(this.goodsOf(article), index),
    );
  }

  private goodsOf({ id, name, limit, reward: [item], cost: [price] }: ShopArticle) {
    // A function, so that the cell can ask for the current count at any time, whereas note is
    // fixed until the next refreshShop. With a limit of 5 and 2 bought, the note is made from 3
    // and 5.
    const bought = () => this.shopModel.getBuyTime(id);
    return {
      name,
      item,
      price,
      limit,
      bought,
      note: limit > 0 ? purchaseLimitText(Math.max(0, limit - bought()), limit) : "",
      offer: { type: this.shownType, id },
      buy: (num: number) => ModelManager.GiftModel.order({ activityType: this.shownType, id, num }),
    };
  }
}
