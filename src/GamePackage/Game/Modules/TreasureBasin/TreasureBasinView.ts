/*
 * Shows the coupon event and plays each draw as a light running round eight slots. A tap goes to
 * the model, the server's reply comes back as an event and starts the rotation, and the rotation's
 * callbacks move the light and finally show the coupons. The field `win` ties this together: while
 * it is set, new draws are refused and the slots keep their multipliers.
 */
import { LayerDepth, SoundManager } from "#core";
import {
  ActivityLuckyPlateAngle,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  GameResType,
  ModuleId,
  ModuleUtil,
  playEffect,
  type ResEntry,
  RollTips,
  type RotationCallbacks,
  WinnerTicker,
} from "#game";
import type { Draw, TreasureBasinModel } from "./TreasureBasinModel";

const SLOTS = 8;
/**
 * 45 degrees from one slot to the next.
 */
const intervalAngle = 360 / SLOTS;
/** Rough average speed of the running light, in degrees per second. */
const SPEED = 480;
const FULL_TURNS_DEGREES = 5 * 360;
/** Size of the pile of coupons for each multiplier. */
const PILES = [1, 1, 2, 3, 4, 5, 6, 7];

/** The player stakes coupons. The server draws one of eight multipliers, and a light runs to it. */
export class TreasureBasinView
  extends eventWindowOf("ActivityLuckyPlate/TreasureBasinView")
  implements RotationCallbacks
{
  override _rootDepth = LayerDepth.PopWindow;
  declare model: TreasureBasinModel;
  protected override backgroundPath = "Bg/TreasureBasin_bg.png";
  private readonly rotation = new ActivityLuckyPlateAngle(this);
  /** Index of a multiplier. */
  private lit = 0;
  /** Kept until the animation has ended and the coupons were shown. */
  private win?: ResEntry;

  override _initUI() {
    const { win, blackbg } = this.ui;
    const { btn_bet, btn_close, btn_hint, btn_lottery, loader_bg, txt_time } = win.ui;
    loader_bg.url = this.backgroundPath;
    for (const closeTarget of [blackbg, btn_close]) closeTarget.addClickListener(() => this.closeView());
    btn_bet.addSingleTapListener(() => {
      // Set from the server's reply until the coupons are shown, so a tap in between can't stake
      // again.
      if (this.win) RollTips.show(DynamicConfigData.Desc.TreasureBasin_txt7);
      else this.model.luckyWheelDraw();
    });
    btn_lottery.addClickListener(() => ModuleUtil.openModule(ModuleId.OnSaleRecharge));
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.TreasureBasin_txt6, btn_hint));
    this.showTimeLeft(txt_time);
    this.refreshUI();
    // The window is drawn first with what the model already has; the reply then redraws it through
    // the update event.
    this.model.reqTreasureBasinInfo();
  }

  TreasureBasinView_updateUI() {
    this.refreshUI();
  }

  serverTime_crossDay() {
    this.refreshUI();
  }

  private refreshUI() {
    const { model } = this;
    const { win } = this.ui;
    const { costItem, txt_betLeft, txt_times, list_record } = win.ui;
    const round = model.shownRound;
    win.setPages({ timeCtrl: model.isShowAct() ? "playable" : "over" });
    // While the light runs, keep showing the multipliers of the current draw.
    if (!this.win) this.drawSlots();
    BindManager.bindCostItem(costItem).setData(
      GameResType.Money,
      model.getCostId(),
      round?.voucher ?? 0,
      true,
    );
    txt_betLeft.text = `${DynamicConfigData.Desc.TreasureBasin_txt3} ${Math.max(0, model.getCurNum())}`;
    txt_times.text = model.getCurTaskDes();
    // The model sorts oldest first, so this puts the newest win on top.
    BindManager.addBind(WinnerTicker, list_record).setLines(model.getRecordList().toReversed());
  }

  private drawSlots() {
    const { ui } = this.ui.win.ui.node_center;
    for (const [slot, pile] of PILES.entries()) {
      // The cast gives all eight widgets the type of the first.
      const slotWidget = ui[`reward${slot}` as "reward0"];
      const rate = this.model.shownRound?.rate[slot]?.rate;
      slotWidget.ui.icon.url = `UI/Shop/OnSale/${pile}.png`;
      // A slot without a rate stays blank instead of showing "xundefined".
      slotWidget.text = rate ? `x${rate}` : "";
    }
  }

  TreasureBasinView_updateRotation(_event: string, draw: Draw) {
    const { win, blackbg } = this.ui;
    // The server counts slots from 1. Index 4 means slot 3, so the target is 3 * 45 + 1800 = 1935
    // degrees, reached in 1935 / 480, about 4 seconds. A missing index leads to slot 0.
    const slot = Math.max(0, (draw.index ?? 0) - 1);
    const target = slot * intervalAngle + FULL_TURNS_DEGREES;
    this.win = this.model.winOf(draw);
    win.ui.node_center.setPages({ selectType: "picked" });
    this.rotation.init(target / SPEED, intervalAngle * this.lit, target);
    this.rotation.start();
    // A stray tap on the background can't close the window while the light runs; the close button
    // still can.
    blackbg.touchable = false;
  }

  onAngleChange(angle: number) {
    // Takes the nearest slot. At 340 degrees the division rounds to 8, which the last remainder
    // turns back into slot 0.
    const slot = Math.round((angle % 360) / intervalAngle) % SLOTS;
    // The angle changes more often than the slot, so the tick sounds only when the light moves on.
    if (slot !== this.lit) SoundManager.playSound("Sound/ui/tick.wav", 50);
    this.lit = slot;
    this.ui.win.ui.node_center.setPages({ showType: slot });
  }

  onRotationEnd() {
    const { win, blackbg } = this.ui;
    const { node_center, pour } = win.ui;
    const lit = node_center.ui[`reward${this.lit}` as "reward0"];
    blackbg.touchable = true;
    pour.setPosition(lit.x + lit.width / 2, lit.y + lit.height / 2);
    playEffect(pour, "Spine/UI/treasureBasin", "pour");
    // Leaves the pouring effect 0.7 seconds before the reward appears. The slots are redrawn here
    // because `refreshUI` skipped them during the run.
    this.scheduleOnce(() => {
      this.showWin();
      this.drawSlots();
    }, 0.7);
  }

  private showWin() {
    const { win } = this;
    // Cleared before showing, so a second call finds nothing and the reward can't appear twice.
    this.win = undefined;
    if (win) RollTips.showReward([win]);
  }

  /**
   * Leaving early stops the light and shows a pending win at once, even during the pause after the
   * run.
   */
  override _exit() {
    this.rotation.exit();
    this.showWin();
  }
}
