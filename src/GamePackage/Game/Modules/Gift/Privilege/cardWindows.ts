/*
 * Shows windows that each sell a single privilege card. They ask `getShownGrade` for the grade to
 * present, fill themselves with its gift, lines and price, and leave the purchase to `GiftModel`.
 * A `gift_change` for the privilege activity redraws them, so a purchase or a claimed reward leads
 * to the next state, and a grade without a gift closes the window. One kind also pays the daily
 * reward and updates the remaining time every second; the other plays a light animation that
 * depends on the card.
 */
import { LayerDepth, type SpineObj, StringUtil } from "#core";
import {
  ActivityType,
  addSkeleton,
  DynamicConfigData,
  heightOfRows,
  ModelManager,
  MoneyUtil,
  PrivilegeCardType,
  playCelebration,
  RollTips,
  resizeToFitPart,
  serverTime,
  TimeLib,
  WXSubscribeType,
  windowOf,
  withSyncInit,
} from "#game";
import { SDKUtil } from "#login";
import type { ListOf, UIObject } from "#uikit";
import { ArrivalGuard, giftPicture, showReturnRate } from "../giftDisplay";
import { NO_END } from "./PrivilegeModel";

/** Without scrolling. */
const MAX_LINES = 9;
const LIGHT = { x: 0, y: -190 };
const [PERMANENT_ICON, TIMED_ICON] = ["ui://UIPublic/icon_privilege", "ui://UIPublic/icon_time"];

/**
 * The second text of a line gets the `next` look. Lines from `getDes` have a single text, so only
 * the lines of an upgrade can show it. The window is resized last, because its height depends on
 * the filled rows.
 */
function showLines(window: UIObject, list: ListOf<"UIPublic/PrivilegeLine">, lines: string[][]) {
  withSyncInit(list).fill(lines, (row, texts, i) => {
    row.setPages({ rowCtrl: i % 2 === 0 ? "striped" : "plain" });
    withSyncInit(row.ui.list_des).fill(texts, (cell, text, place) => {
      cell.setPages({ previewCtrl: place === 1 ? "next" : "now" });
      cell.ui.txt_desc2.text = text;
    });
  });
  resizeToFitPart(window, list, heightOfRows(list, 1, MAX_LINES));
}

function priceOf(gift: { price: number; newPrice: number }, isUpgrade: boolean) {
  const price = MoneyUtil.labelOf(gift);
  return isUpgrade ? StringUtil.format(DynamicConfigData.Desc.privilege_buyDesLv, price) : price;
}

/** Sells the card and its upgrades, and pays its daily reward. */
export class PrivilegeCardView extends windowOf("Privilege/PrivilegeCardView") {
  declare _args: { id: PrivilegeCardType };
  override _rootDepth = LayerDepth.PopWindow;
  /** The owned grade or the next one. */
  private previewPrivilegeId = 0;

  override _initUI() {
    const { ui } = this.ui.giftItem;
    ui.bg.url = "Bg/privilegeBg.png";
    ui.txt_time2.visible = !MoneyUtil.needChangeMoney();
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_getReward.addClickListener(() => this.claim());
    // The first opening takes the same path as a later one, so both mark the card as seen and draw
    // it.
    this._onUIShowAgain(this._args);
    this.schedule(() => this.updateTime(), 1);
  }

  /**
   * The window can be shown again for another card, so the arguments must be replaced before
   * `updateUI` reads them.
   */
  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    ModelManager.PrivilegeModel.setOpenType(args.id);
    this.updateUI();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateUI();
  }

  private updateUI() {
    const model = ModelManager.PrivilegeModel;
    const { giftItem } = this.ui;
    const { ui } = giftItem;
    const { id, isUpgrade, lines } = model.getShownGrade(this._args.id);
    const gift = model.giftOf(id);
    if (SDKUtil.isIosReview() || !gift) return this.closeView();
    // `updateTime` and `claim` work with this id, so it has to be set before the call at the end.
    this.previewPrivilegeId = id;
    const reward = model.hasGetReward(id) ? "claimed" : "claim";
    // A card with an unclaimed reward starts at `claim`. Once claimed, it moves to `buy` if there
    // is a next grade, or else to `claimed`. An owned card without a daily reward shows `owned`.
    giftItem.setPages({
      stateCtrl: isUpgrade || !model.hasBuy(id) ? "buy" : model.isHaveDayRewwad(id) ? reward : "owned",
    });
    ui.txt_name.text = gift.name;
    ui.txt_motto.text = gift.desc;
    ui.icon.url = giftPicture(gift.bgIcon);
    showReturnRate(ui.returnRate, gift.giftValue);
    ui.list_small.fill(model.getSmallDes(id), (row, text) => (row.ui.txt_desc.text = text));
    showLines(giftItem, ui.list_desc, lines);
    ui.btn_buy.text = priceOf(gift, isUpgrade);
    // Buying the monthly card first asks for the subscription to its daily reward; the purchase
    // doesn't wait for the answer.
    ui.btn_buy.addClickListener(() => {
      if (id === PrivilegeCardType.k_Monthly)
        ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.MonthlyCardDailyReward);
      ModelManager.GiftModel.buy(gift, 1);
    });
    // Without this, the time of the previous grade would stay until the next tick.
    this.updateTime();
  }

  /**
   * While an upgrade is shown, the id is that of the next grade, but the model still finds the
   * owned grade's record through the card's chain. The time is therefore that of the card the
   * player has.
   */
  private updateTime() {
    const { PrivilegeModel } = ModelManager;
    const { giftItem } = this.ui;
    const end = PrivilegeModel.getEndSec(this.previewPrivilegeId);
    // `NO_END` is also the answer for a card without a record, so the end alone doesn't prove that
    // it is permanent.
    const isPermanent = end === NO_END && PrivilegeModel.hasBuy(this.previewPrivilegeId);
    const left = Math.max(0, end - serverTime());
    giftItem.setPages({ timeCtrl: isPermanent || left > 0 ? "yes" : "no" });
    giftItem.ui.txt_time.text = isPermanent
      ? DynamicConfigData.Desc.gift_noLimitTime
      : TimeLib.GetTimeFormatDay1(left);
    giftItem.ui.icon_time.url = isPermanent ? PERMANENT_ICON : TIMED_ICON;
  }

  /**
   * `NO_END` has to be excluded before the comparison: it is -1, so every permanent card would
   * count as finished.
   */
  private claim() {
    const { PrivilegeModel } = ModelManager;
    const { Desc } = DynamicConfigData;
    const id = this.previewPrivilegeId;
    const end = PrivilegeModel.getEndSec(id);
    if (PrivilegeModel.hasGetReward(id)) RollTips.show(Desc.gift_tomorrow);
    else if (end !== NO_END && serverTime() >= end) RollTips.show(Desc.gift_finished);
    else PrivilegeModel.reqGetDayReward(id);
  }
}

/** Advertises a card without daily reward. */
abstract class CardShowcase extends windowOf("Gift/LianQiCardView") {
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Subclasses set this and `lightOf` as fields, which don't exist yet while the base constructor
   * runs. Read them from `_initUI` on.
   */
  protected abstract readonly card: PrivilegeCardType;
  private readonly guard = new ArrivalGuard();
  private light?: SpineObj;

  /**
   * Turns the level of the shown grade into the name of an animation.
   */
  protected abstract readonly lightOf: (level: number) => string;

  override _initUI() {
    const { giftItem } = this.ui;
    const { bg, effectLoader, tipCom, btn_close } = giftItem.ui;
    ModelManager.PrivilegeModel.setOpenType(this.card);
    this.guard.begin();
    bg.url = giftPicture("newFirstRechargeBg");
    playCelebration(effectLoader);
    tipCom.ui.txt_des.text = DynamicConfigData.Desc.gift_txt1;
    btn_close.addClickListener(() => this.onBgCloseView());
    this.updateUI();
    this.play("newbie_show", () => giftItem.play("FirstCharge_loop"));
  }

  /**
   * The close button comes here too, so neither way closes the window until the guard started in
   * `_initUI` is over.
   */
  override onBgCloseView() {
    if (this.guard.isOver) this.closeView();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type === ActivityType.Privilege) this.updateUI();
  }

  private updateUI() {
    const model = ModelManager.PrivilegeModel;
    const { giftItem } = this.ui;
    const { ui } = giftItem;
    const { id, isUpgrade, lines } = model.getShownGrade(this.card);
    const gift = model.giftOf(id);
    if (SDKUtil.isIosReview() || !gift) return this.closeView();
    // Unlike `PrivilegeCardView`, there is no state for claiming.
    giftItem.setPages({ btn_type: isUpgrade || !model.hasBuy(id) ? "buy" : "owned" });
    ui.txt_name.text = gift.name;
    ui.icon.url = giftPicture(gift.bgIcon);
    ui.icon_tip.url = giftPicture(gift.txt);
    showLines(giftItem, ui.list_reward, lines);
    ui.btn_buy.text = priceOf(gift, isUpgrade);
    ui.btn_buy.addClickListener(() => ModelManager.GiftModel.buy(gift, 1));
    // A missing or zero level counts as 1.
    const animation = this.lightOf(model.getPrivateCardConfig(id)?.level || 1);
    // Created once and kept, since every `gift_change` comes through here and would otherwise add
    // another skeleton. Redraws only switch the looping animation.
    this.light ??= addSkeleton(ui.icon_gift, "Spine/UI/p7_houhualianqi_texiao", { at: LIGHT });
    this.light.setAnimation(0, animation, true);
  }
}

export class LianQiCardView extends CardShowcase {
  protected readonly card = PrivilegeCardType.k_Lian_qi;
  protected readonly lightOf = () => "animation";
}

export class FightCardView extends CardShowcase {
  protected readonly card = PrivilegeCardType.k_Fight;
  /**
   * Names start at 2: level 1 plays `animation2`, level 2 `animation3`.
   */
  protected readonly lightOf = (level: number) => `animation${level + 1}`;
}
