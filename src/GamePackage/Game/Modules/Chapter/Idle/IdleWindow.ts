/*
 * Provides what the idle income windows share: the labels, the claim and the offer of more income
 * for a video. A subclass supplies the rate and two requests, and passes the replies back:
 * `getShowReward` leads to `showIncome`, `receiveReward` to `showPaidIncome`. The latter fills
 * `claimed`, which blocks further claims and refreshes until the window closes and `_exit` shows
 * the pop-up. The video button follows the model separately, through `updateExButtonState`.
 */
import { Dispatcher, LayerDepth, ViewManager } from "#core";
import {
  DynamicConfigData,
  GameResType,
  IconFlyUtil,
  ItemCell,
  MathUtil,
  ModelManager,
  MoneyType,
  RedManager,
  type RewardEntry,
  RollTips,
  screenCenterOf,
  TimeLib,
  WXSubscribeType,
  windowOf,
} from "#game";
import { claimVideoIncome, type Income, type IncomeItem, sortRewards } from "./claimIncomeForVideo";

declare global {
  interface RedDots {
    HangUp_Ad: true;
  }
}

/** Currencies that are shown elsewhere or not at all. */
const UNLISTED = [MoneyType.Gold, MoneyType.Spade];
const FLYING_COINS = 20;
/** Seconds. */
const [FLIGHT_GAP, CLOSE_DELAY] = [0.05, 0.5];

export abstract class IdleWindow extends windowOf("Chapter/HangUpView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected readonly model = ModelManager.ChapterModel;
  /** A pop-up shows it after the window has closed. */
  protected claimed?: RewardEntry[];

  /** Gold per minute. */
  protected abstract get rate(): number;
  /**
   * Runs on setup, on each `showChapter` and when the window is shown again, so it must be
   * repeatable.
   */
  protected abstract getShowReward(): void;
  protected abstract receiveReward(): void;

  protected get parts() {
    return this.ui.win.ui;
  }

  override _initUI() {
    const { frame, btn_exReward, btn_exRewardGray, btn_hint, btn_ok } = this.parts;
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    RedManager.register("HangUp_Ad", btn_exReward.ui.img_red);
    for (const button of [btn_exReward, btn_exRewardGray]) ModelManager.PrivilegeModel.setIconAd(button);
    btn_exReward.addClickListener(() => this.earnMore());
    btn_exRewardGray.addClickListener(() => RollTips.show(this.whyNoVideo()));
    btn_hint.addClickListener(() => RollTips.showHelp(frame.text, this.help));
    btn_ok.addClickListener(() => {
      if (!this.claimed) this.receiveReward();
    });
    this.showChapter();
    this.updateExButtonState();
  }

  protected showChapter() {
    const { model, parts } = this;
    const { Desc } = DynamicConfigData;
    parts.txt_speed1.text = MathUtil.toShortBigStr(this.rate) + Desc.chapter_min;
    parts.txt_speed2.text =
      MathUtil.toShortBigStr(model.geteQuipAutoCoinIncome(model.ChapterId)) + Desc.chapter_hour;
    this.getShowReward();
  }

  /** For example when the player returns once more while the window is open. */
  override _showOpenView() {
    if (!this.claimed) this.getShowReward();
  }

  override _exit() {
    // With a pop-up, `leave` waits for its callback; otherwise it runs immediately.
    if (this.claimed && ViewManager.hadEnterGame) RollTips.showReward(this.claimed, () => this.leave());
    else this.leave();
  }

  /** Called when the window has closed or, after a claim, when the pop-up with the income has. */
  protected leave() {}

  protected get help() {
    return DynamicConfigData.Desc.HangUp_desc;
  }

  protected showIncome({ coin, equipAutoRefine, items = [] }: Income) {
    const { txt_result1, txt_result2 } = this.parts;
    // A missing amount leaves the label as it was, but the string "0" is not empty and is written.
    if (coin) txt_result1.text = MathUtil.toShortBigStr(coin);
    if (equipAutoRefine) txt_result2.text = MathUtil.toShortBigStr(equipAutoRefine);
    this.showItems(items.filter(({ code, amount }) => !UNLISTED.includes(code) && Number(amount) > 0));
  }

  private showItems(items: IncomeItem[]) {
    ItemCell.fill(this.parts.list_reward, sortRewards(items));
    this.ui.win.setPages({ things: items.length > 0 ? "some" : "none" });
  }

  protected showTime(seconds: number) {
    const { txt_time, bar_time } = this.parts;
    txt_time.text = TimeLib.formatTime(seconds);
    bar_time.max = this.model.idleLimit;
    bar_time.value = seconds;
  }

  // Claiming

  protected askToSubscribe() {
    ModelManager.PlayerModel.wxSubscrip(WXSubscribeType.ChapterOfflineHang);
  }

  /** As flying icons; then the window closes. If it is already closed, only a list of the income is shown. */
  protected showPaidIncome({ coin, equipAutoRefine, items = [] }: Income) {
    const currencies = [
      { type: GameResType.Money, code: MoneyType.Gold, amount: coin },
      { type: GameResType.Money, code: MoneyType.Talent, amount: equipAutoRefine },
    ];
    // Currencies without an amount are dropped, so a reply with nothing in it gives an empty list
    // and only a message.
    const reward = [...items, ...currencies.filter(({ amount }) => amount)];
    // Returns before `claimed` is set, so that `_exit` can't show the same income a second time.
    if (this._isClosing) return RollTips.showReward(reward);
    if (reward.length === 0) {
      RollTips.show(DynamicConfigData.Desc.chapter_norewward);
      return this.closeView();
    }
    // Must be set before the window closes, because `_exit` reads it.
    this.claimed = reward;
    this.showItems(items);
    // Sorted like the list in `showItems`, because `flyIcons` finds the cell of an item by its
    // index.
    this.flyIcons(sortRewards(items));
    this.scheduleOnce(() => this.closeView(), CLOSE_DELAY);
  }

  private flyIcons(items: IncomeItem[]) {
    const { moneyIcon1, list_reward } = this.parts;
    const layer = ViewManager.getParentLayer(LayerDepth.Tips);
    IconFlyUtil.flyGold(FLYING_COINS, screenCenterOf(moneyIcon1), 0, layer);
    // The icons start one after the other: the third item has index 2 and waits 0.05 * 2 = 0.1
    // seconds. Items without a cell are skipped.
    for (const [index, { code }] of items.entries()) {
      const cell = list_reward.getItem(index);
      if (cell)
        this.scheduleOnce(
          () => IconFlyUtil.flyItems([code], screenCenterOf(cell), 0, layer),
          FLIGHT_GAP * index,
        );
    }
  }

  // Videos

  chaper_adverStateChange() {
    this.updateExButtonState();
  }

  /**
   * An arrow function, so that it keeps `this` when the scheduler calls it.
   */
  private readonly updateExButtonState = () => {
    const { txt_adTimes, txt_adTimes2, txt_adCountDown } = this.parts;
    const { left, wait } = this.model.video;
    txt_adTimes.text = txt_adTimes2.text = `${left}/${DynamicConfigData.t_ChapterConst[0].maxVideo}`;
    txt_adCountDown.text = TimeLib.formatTime(wait);
    // "spent" takes precedence: with no video left, a remaining cooldown doesn't matter.
    this.ui.win.setPages({ timeCtrl: left <= 0 ? "spent" : wait > 0 ? "cooling" : "ready" });
    // Repeats each second only during a cooldown. When `wait` reaches 0, the last run shows
    // "ready" and the chain ends.
    if (left > 0 && wait > 0) this.scheduleOnce(this.updateExButtonState, 1);
  };

  private whyNoVideo() {
    const { Desc } = DynamicConfigData;
    if (this.model.video.left <= 0) return Desc.chapter_noTimes;
    return ModelManager.PrivilegeModel.isRewardAd() ? Desc.chapter_cooling2 : Desc.chapter_cooling;
  }

  /**
   * The order matters: the daily limit also applies to players with the gift that skips videos.
   * For others, the video window opens only if `tryOpenBuyView` returns false.
   */
  private earnMore() {
    const { GiftModel, PrivilegeModel } = ModelManager;
    if (this.model.video.left <= 0) RollTips.show(DynamicConfigData.Desc.chapter_noTimes);
    else if (GiftModel.hasBuyIngoreAdGift()) claimVideoIncome(screenCenterOf(this.parts.btn_exReward));
    else if (!PrivilegeModel.tryOpenBuyView()) ViewManager.open("HangUpAdView");
  }
}
