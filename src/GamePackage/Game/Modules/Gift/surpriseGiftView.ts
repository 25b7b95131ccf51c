/*
 * Lists the running surprise gifts in a popup, each with its own countdown and buy button, and
 * offers to buy them all at once. The window starts from the gifts in its arguments, or from all
 * running ones, drops those that have ended and sizes itself to the rest. `gift_surprise_change`
 * repeats this whole path, so rows, height and total price stay in step. If nothing is left, the
 * window closes.
 */
import { LayerDepth, type SpineObj, StringUtil } from "#core";
import {
  ActivityType,
  addSkeleton,
  BindManager,
  binderOf,
  CodeType,
  DynamicConfigData,
  ModelManager,
  MoneyType,
  MoneyUtil,
  resizeToFitPart,
  serverTime,
  TaskConfiger,
  TimeLib,
  windowOf,
} from "#game";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { type Surprise, TOWER_GIFT } from "./GiftModel";
import { fillContents, setFloating, showGiftCard } from "./giftDisplay";

type Row = Tables["t_SurpriseGift"];

const [PANEL, GAP, MAX_HEIGHT] = [468, 12, 948];

/**
 * Can be undefined for an id without a table row. The window filters such gifts out before it
 * passes rows on.
 */
const rowOf = ({ id }: Surprise) => DynamicConfigData.t_SurpriseGift[id];

class SurpriseGiftPanel extends binderOf("Gift/SurpriseGiftPanel") {
  private lights: SpineObj[] = [];
  private endStamp = 0;

  setData(row: Row, { endStamp }: Surprise) {
    const { ui } = this;
    const { Desc } = DynamicConfigData;
    const { giftItem, discount } = row;
    // The pages only choose the layout. Both reward lists are filled further down whichever page
    // is active.
    this.setPages({
      hotCtrl: discount ? "discount" : "plain",
      styleCtrl: giftItem.length === 2 ? "two" : "other",
    });
    showGiftCard(ui, row);
    this.showLights(row);
    if (this.view) setFloating(this.view, row.float);
    // The meaning of `row.desc` depends on the gift type: it is put into the tower text for tower
    // gifts and looked up as a chapter for the others.
    const occasion =
      row.giftType === TOWER_GIFT
        ? StringUtil.format(Desc.gift_towerFloor, row.desc)
        : TaskConfiger.getChapterDesc(row.desc);
    ui.txt_name.text = occasion + Desc.gift_surprise;
    ui.txt_discount.text = `${discount}%`;
    fillContents(ui.list_reward1, giftItem, true);
    fillContents(ui.list_reward2, giftItem);
    ui.btn_buy.text = MoneyUtil.labelOf(row);
    // The activity type is added to a copy, so the shared table row stays unchanged.
    ui.btn_buy.addClickListener(() =>
      ModelManager.GiftModel.buy({ ...row, activityType: ActivityType.SurpriseGift }, 1),
    );
    this.endStamp = endStamp;
    this.schedule(this.showTime, 1);
    // The timer first fires after a second, so this call fills in the time at once.
    this.showTime();
  }

  /**
   * Old skeletons are destroyed first, or a second `setData` would stack new ones on top. Each
   * entry of `specAction` gets its own skeleton, and an empty list means one that plays
   * "animation". Without a model there are no lights, whatever `specAction` holds.
   */
  private showLights({ model, specAction }: Row) {
    for (const light of this.lights) light.destroy();
    const animations = specAction.length > 0 ? specAction : ["animation"];
    const play = (animation: string) =>
      addSkeleton(this.ui.effectLoader, `Spine/UI/Gift/${model}`, { animation });
    this.lights = model ? animations.map(play) : [];
  }

  private readonly showTime = () => {
    // Stops at zero, because the timer can keep running after the gift has ended.
    const left = Math.max(0, this.endStamp - serverTime());
    this.ui.txt_time.text = TimeLib.GetTimeFormatDay1(left);
  };
}

/** The home button opens it without `giftData`, to show all running gifts. */
export class SurpriseGiftView extends windowOf("Gift/SurpriseGiftView") {
  declare _args: { giftData?: Surprise[] };
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { txt_time2, surpriseGiftList } = this.ui.win.ui;
    txt_time2.visible = !LoadingConfig.isOverseasGame();
    surpriseGiftList.ui.giftList.setArrow({ bottomArrowp: surpriseGiftList.ui.more });
    this.gift_surprise_change();
  }

  gift_surprise_change() {
    const { GiftModel } = ModelManager;
    const { win } = this.ui;
    const { giftList } = win.ui.surpriseGiftList.ui;
    const running = GiftModel.getSurpriseGiftData();
    // An empty `giftData` counts as none given.
    const requested = this._args.giftData?.length ? this._args.giftData : running;
    GiftModel.markSurprisesShown(requested);
    const shown = requested.filter((gift) => rowOf(gift) && running.some(({ id }) => id === gift.id));
    if (shown.length === 0) return this.scheduleOnce(() => this.closeView());
    // Each gift takes 480 units, less the gap after the last one: one gift gives 468 and two give
    // 948. Three would need 1428, so from there on the height stays at the maximum.
    resizeToFitPart(win, giftList, Math.min(MAX_HEIGHT, shown.length * (PANEL + GAP) - GAP));
    giftList.fill(shown, (row, gift) =>
      BindManager.addBind(SurpriseGiftPanel, row).setData(rowOf(gift), gift),
    );
    this.offerAll(shown.map(rowOf));
  }

  /**
   * The button for all gifts appears only for two or more rows and if direct buying is possible.
   * Total, ids and names are fixed when the listener is added, so this must run again whenever the
   * rows change.
   */
  private offerAll(rows: Row[]) {
    const { RechargeModel } = ModelManager;
    const { surpriseGiftList } = this.ui.win.ui;
    const { btn_oneKey } = surpriseGiftList.ui;
    const total = rows.reduce((sum, { price, newPrice }) => sum + MoneyUtil.getPrice(price, newPrice), 0);
    surpriseGiftList.setPages({ btnType: rows.length > 1 && RechargeModel.canDirectBuys() ? "all" : "none" });
    const cost = BindManager.bindCostItem(btn_oneKey);
    cost.setNoTips(true);
    cost.setData(CodeType.MONEY, MoneyType.Coupon, total, true);
    // Each name is followed by an underscore, including the last: A and B become "A_B_".
    const [ids, names] = [rows.map(({ id }) => id), rows.map(({ name }) => `${name}_`).join("")];
    btn_oneKey.addClickListener(() => RechargeModel.directBuys(total, ActivityType.SurpriseGift, ids, names));
  }
}
