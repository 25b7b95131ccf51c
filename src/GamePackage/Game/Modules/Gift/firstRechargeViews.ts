// The packs of the first purchase, and resident gifts that are offered in the same window.
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  MoneyUtil,
  playCelebration,
  playEffect,
  prizeName,
  RollTips,
  showFigure,
  TimeLib,
  windowOf,
} from "#game";
import type { ListOf, Part } from "#uikit";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import type { Gift } from "./GiftOffers";
import { ArrivalGuard, giftPicture, showWithoutAmount } from "./giftDisplay";

/** Id of the pack whose window shows a sword being unsheathed. */
const BLADE = 2;
/** The screen's design has descriptions for packs up to this id. */
const LAST_WITH_OWN_TEXT = 4;
/**
 * Page of tipCom whose text comes from the gift's own desc. Pages 0 to 3 belong to packs 1 to 4.
 */
const GIFT_TEXT_PAGE = 4;
const FIGURE = { scale: 0.56, y: -190 };
const WEAPON = "Spine/UI/Gift/weapon";

/** More room for names if there are few rewards. */
const MAX_ITEM_WIDTH = 180;

/**
 * The rewards share the width of the list up to the maximum: in a list 600 wide, five get 120
 * each, while two would get 300 and are held at 180.
 */
function fillRewards(list: ListOf<"UIPublic/NamedCell">, gift: Gift) {
  const width = Math.min(MAX_ITEM_WIDTH, list.width / gift.reward.length);
  list.fill(gift.reward, (row, entry) => {
    row.width = width;
    showWithoutAmount(row.ui.itemCell, entry);
    row.ui.txt_name.text = prizeName(entry);
  });
}

/** As the player reads it, in money or coupons. `discount` is the worth in percent of the price. */
const worthOf = ({ price, newPrice, discount = 1 }: Gift) =>
  MoneyUtil.getMoneyNumByBlue((MoneyUtil.getPrice(price, newPrice) * (discount || 1)) / 100);

/** Shows the next pack on offer. */
export class FirstRechargeNewGiftView extends windowOf("Gift/FirstRechargeNewGiftView") {
  declare _args: { activityType?: ActivityType; giftType?: number };
  override _rootDepth = LayerDepth.PopWindow;
  /**
   * Started at the end of _initUI. Until then it counts as not over, so a tap can't close the
   * window.
   */
  private readonly guard = new ArrivalGuard();

  get activityType() {
    return this._args.activityType ?? ActivityType.NewFirstRecharge;
  }

  override get eventType() {
    return this.activityType;
  }

  // Overridden for resident gifts.

  getFirstRechargeConfig(): Gift | false | null | undefined {
    return ModelManager.GiftModel.getFirstRechargeData();
  }

  /**
   * The first pack has a look of its own; later ones use the gift page.
   */
  isGift({ id }: Gift) {
    return id > 1;
  }

  getIsJinGu() {
    const gift = this.getFirstRechargeConfig();
    return !!gift && gift.id === BLADE;
  }

  getBgStr({ bg }: Gift): string {
    return bg;
  }

  showLeftTime() {
    return true;
  }

  /**
   * A pack of the first purchase can be bought once. Gifts with their own limit override this.
   */
  protected leftToBuy(_gift: Gift) {
    return 1;
  }

  override _initUI() {
    const { giftItem } = this.ui;
    const { ui } = giftItem;
    ui.bg.url = giftPicture("newFirstRechargeBg");
    playCelebration(ui.effectLoader);
    this.showOffer();
    // showOffer has already asked to close the window if there is no pack, but that doesn't end
    // this method. Without this return, timers and animations would be started for a window on its
    // way out.
    if (!this.getFirstRechargeConfig()) return;
    for (const part of [ui.btn_close, ui.bg]) part.addClickListener(() => this.cloceCheck());
    ui.txt_time2.visible = !LoadingConfig.isOverseasGame();
    giftItem.setPages({ hideTime: this.showLeftTime() ? "shown" : "hidden" });
    if (this.showLeftTime()) {
      this.schedule(() => this.showTime(), 1);
      this.showTime();
    }
    this.guard.begin();
    // The opening animation plays once and then hands over to the loop.
    giftItem.play(this.getIsJinGu() ? "FirstCharge_show" : "newbie_show", () =>
      giftItem.play("FirstCharge_loop"),
    );
  }

  /**
   * Taps on the close button, the picture and the background all come through here and are ignored
   * while the guard runs. showOffer closes directly, since no tap is involved.
   */
  cloceCheck() {
    if (this.guard.isOver) this.closeView();
  }

  override onBgCloseView() {
    this.cloceCheck();
  }

  /**
   * After a purchase the same window moves on to the next pack, or closes when none is left.
   */
  gift_change(_event: string, type: ActivityType) {
    if (type === this.activityType) this.showOffer();
  }

  private showTime() {
    const left = ModelManager.ActivityModel.getLeftTimeSec(this.activityType);
    this.ui.giftItem.ui.time.ui.txt_time.text = TimeLib.GetTimeFormatDay1(Math.max(0, left));
  }

  protected showOffer() {
    const gift = this.getFirstRechargeConfig();
    if (!gift) return this.closeView();
    const { giftItem } = this.ui;
    const { ui } = giftItem;
    const isGift = this.isGift(gift);
    giftItem.setPages({
      c1: isGift ? "gift" : "first",
      giftTitle: this.showLeftTime() ? "chain" : "single",
      tipCtrl: isGift && gift.id > LAST_WITH_OWN_TEXT ? "hidden" : "shown",
    });
    // Pack 3 gets page 2. Above pack 4 the page falls back to 0, and tipCtrl hides it.
    ui.tipCom.setPages({ desCtrl: gift.id <= LAST_WITH_OWN_TEXT ? gift.id - 1 : 0 });
    ui.txt_name.text = gift.name;
    ui.icon_tip.url = giftPicture(this.getBgStr(gift));
    this.showPack(gift, isGift);
    fillRewards(ui.list_reward, gift);
    ui.btn_buy.text = MoneyUtil.labelOf(gift);
    // The discount is a percentage of the price: a price of 600 with a discount of 300 gives a
    // worth of 1800 before conversion. A discount of 0 counts as 1.
    ui.btn_buy.ui.txt_yuan.text = StringUtil.format(DynamicConfigData.Desc.firstOffer_worth, worthOf(gift));
    ui.btn_buy.addClickListener(() =>
      ModelManager.RechargeModel.buy(gift, this.leftToBuy(gift), gift.reward),
    );
  }

  private showPack({ bgIcon, specAction }: Gift, isGift: boolean) {
    const { ui } = this.ui.giftItem;
    const [figure] = specAction;
    const isBlade = this.getIsJinGu();
    // A figure or the blade takes the place of the picture, so the picture is left blank for
    // either.
    const picture = figure || isBlade ? "" : giftPicture(bgIcon);
    // Both places for the picture are written each time, one of them with a blank. The window is
    // reused for the next pack, and the previous picture would otherwise stay beside the new one.
    ui.icon.url = isGift ? "" : picture;
    ui.wrapped.url = isGift ? "" : giftPicture("firstWrapped");
    ui.icon_gift.ui.picture.url = isGift ? picture : "";
    showFigure(ui.icon_gift.ui.figure, figure && `Spine/${figure}`, FIGURE.scale)?.setPosition(0, FIGURE.y);
    ui.icon_effect.visible = isBlade;
    if (isBlade) drawBlade(ui.icon_effect);
  }
}

function drawBlade(holder: Part<"Gift/FirstGift">["ui"]["icon_effect"]) {
  const blade = playEffect(holder, WEAPON, "weapon_show");
  // Switches to the loop when the unsheathing ends. The name check keeps later completions of the
  // loop from restarting it, and isValid covers a window closed in the meantime.
  blade.setCompleteListener(() => {
    if (holder.isValid && blade.getAniName() === "weapon_show") blade.setAnimation(0, "weapon_loop", true);
  });
}

/** Offers a resident gift (one without time limit). */
export class FirstRechargeNewGiftView2 extends FirstRechargeNewGiftView {
  /**
   * A chain that may not be offered gives false here, which makes showOffer close the window just
   * as it does when no pack is left.
   */
  override getFirstRechargeConfig() {
    const { GiftModel } = ModelManager;
    const mark = this._args.giftType ?? 0;
    return GiftModel.checkIsCanTip(mark) && GiftModel.getGiftItem(mark);
  }

  override isGift() {
    return true;
  }

  /**
   * Ids of resident gifts are unrelated to BLADE, so one with id 2 must not bring out the sword.
   */
  override getIsJinGu() {
    return false;
  }

  override getBgStr({ txt }: Gift) {
    return txt;
  }

  override showLeftTime() {
    return false;
  }

  protected override leftToBuy(gift: Gift) {
    return ModelManager.GiftModel.getGiftItemLeftBuyNum(gift);
  }

  /**
   * The parent sets the tip by pack id, so it has to run first and have its choice replaced by the
   * gift's own text. The gift is looked up again because the parent may have found none and closed
   * the window.
   */
  protected override showOffer() {
    super.showOffer();
    const gift = this.getFirstRechargeConfig();
    if (!gift) return;
    const { giftItem } = this.ui;
    giftItem.setPages({ tipCtrl: gift.desc ? "shown" : "hidden" });
    giftItem.ui.tipCom.setPages({ desCtrl: GIFT_TEXT_PAGE });
    giftItem.ui.tipCom.ui.txt_des.text = gift.desc;
  }
}

// Only patch scripts open the windows below.

/** `HEROINE` is this hero's skeleton. */
const HERO = 3;
const HEROINE = "Spine/role/taxue";
const DAYS = 3;
const GLOW_QUALITY = 6;

/**
 * Undefined if the type has no gifts; both windows below allow for that.
 */
const firstOf = (type: ActivityType) => ModelManager.GiftModel.giftsOf(type).at(0);
const showHero = () => ViewManager.open("PlayerTipsView", { heroId: HERO });

export class FirstRechargeView extends windowOf("Gift/FirstRechargeView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { ui } = this.ui.giftItem;
    const gift = firstOf(ActivityType.FirstRecharge);
    ui.bg.url = giftPicture("firstRechargeBg");
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_hint.addClickListener(showHero);
    // Without a gift, the background, the close button and the hint still work.
    if (!gift) return;
    ui.discount.visible = gift.discount > 0;
    ui.discount.ui.txt_percent.text = `${gift.discount}%`;
    fillRewards(ui.list_reward, gift);
    ui.btn_buy.text = MoneyUtil.labelOf(gift);
    ui.btn_buy.addClickListener(() => ModelManager.RechargeModel.buy(gift));
  }

  gift_change(_event: string, type: ActivityType) {
    // A change closes the window only when the model has no further pack to offer.
    if (type === ActivityType.FirstRecharge && !ModelManager.GiftModel.getFirstRechargeData())
      this.closeView();
  }
}

/** One pack with further rewards on three days, starting with the purchase. */
export class NewFirstRechargeView extends windowOf("Gift/NewFirstRechargeView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  /**
   * Read anew at each use, so it follows the model. The empty object lets callers destructure with
   * defaults before any data has arrived.
   */
  private get state() {
    return ModelManager.GiftModel.getGiftActivityData(ActivityType.NewFirstRecharge) ?? {};
  }

  override _initUI() {
    const { ui } = this.ui.giftItem;
    const gift = firstOf(ActivityType.NewFirstRecharge);
    ui.bg.url = giftPicture("newFirstRechargeBg");
    ui.discount.visible = false;
    // The first day glows through effectLoader1 and the other two through effectLoader2. drawDay
    // then switches both loaders by visibility, without caring which one is filled.
    playEffect(ui.dayReward_1.ui.effectLoader1, "Spine/UI/shouchong_texiao", "wk1", true);
    for (const day of [ui.dayReward_2, ui.dayReward_3])
      playEffect(day.ui.effectLoader2, "Spine/UI/shouchong_texiao", "wk2", true);
    playCelebration(ui.bgLoader);
    showFigure(ui.hero, HEROINE, 0.5);
    ui.btn_close.addClickListener(() => this.closeView());
    ui.btn_hint.addClickListener(showHero);
    ui.btn_getReward.addClickListener(() => this.claim());
    ui.btn_buy.text = gift ? MoneyUtil.labelOf(gift) : "";
    ui.btn_buy.addClickListener(() => gift && ModelManager.RechargeModel.buy(gift));
    const { isBuy, buyIds = [] } = this.state;
    // Bought packs are listed but isBuy is absent, so the day state is requested with 0; claim
    // passes DAYS instead.
    if (isBuy === undefined && buyIds.length > 0) ModelManager.GiftModel.reqFirstRechargeDay(0);
    this.showState();
  }

  gift_change(_event: string, type: ActivityType) {
    if (type !== ActivityType.NewFirstRecharge) return;
    if (ModelManager.GiftModel.getFirstRechargeData()) this.showState();
    else this.closeView();
  }

  private claim() {
    const { gift_tomorrow, gift_finished } = DynamicConfigData.Desc;
    const { dayReward = 0, day = 0 } = this.state;
    // On day 2 with two rewards claimed, this says to come back tomorrow. On day 5 with three
    // claimed, the next branch reports the end. On day 3 with one claimed, the request is sent.
    if (dayReward >= day) RollTips.show(gift_tomorrow);
    else if (dayReward >= DAYS) RollTips.show(gift_finished);
    else
      ModelManager.GiftModel.reqFirstRechargeDay(
        DAYS,
        this.whileOpen(() => this.showState()),
      );
  }

  private showState() {
    const { dayReward = 0, day = 1, isBuy } = this.state;
    const { giftItem } = this.ui;
    // Once all three rewards are claimed there is nothing more to show.
    if (dayReward >= DAYS) return this.closeView();
    giftItem.setPages({ stateCtrl: !isBuy ? "buy" : dayReward < day ? "ready" : "waiting" });
    const boxes = [giftItem.ui.dayReward_1, giftItem.ui.dayReward_2, giftItem.ui.dayReward_3];
    for (const [i, box] of boxes.entries()) drawDay(box, i + 1, { isBought: !!isBuy, day, dayReward });
  }
}

interface Days {
  isBought: boolean;
  day: number;
  dayReward: number;
}

/**
 * Bought, on day 2 with one reward claimed, box 1 is claimed, box 2 is ready, and box 3 is locked
 * with a wait of 1.
 */
function drawDay(box: Part<"Gift/FirstDay">, n: number, { isBought, day, dayReward }: Days) {
  const isDue = isBought && day >= n;
  const state = !isDue ? "locked" : dayReward >= n ? "claimed" : "ready";
  const wait = Math.max(0, n - day);
  box.setPages({ stateCtrl: state });
  box.ui.time.setPages({ timeCtrl: state === "claimed" ? state : wait });
  // A box whose wait is 0 also shines before the purchase: on day 1 the first box is locked yet
  // lit.
  for (const light of [box.ui.effectLoader1, box.ui.effectLoader2])
    light.visible = state === "ready" || (wait === 0 && state !== "claimed");
  const items = [box.ui.item_1, box.ui.item_2];
  // A day without a config row shows no rewards. The box has two places, and further entries are
  // skipped.
  for (const [i, entry] of (DynamicConfigData.t_FristRecharge[n]?.reward ?? []).entries()) {
    const item = items[i];
    if (!item) continue;
    // An item without info counts as quality 0 and gets no glow.
    const quality = ItemConfiger.getInfoByCode(entry.code)?.color ?? 0;
    BindManager.bindItemCell(item.ui.itemCell).setEntry(entry);
    item.ui.effectLoaderDown.visible = quality >= GLOW_QUALITY;
    if (quality >= GLOW_QUALITY)
      playEffect(item.ui.effectLoaderDown, "Spine/UI/shouchong_texiao", `k${quality}`, true);
  }
}
