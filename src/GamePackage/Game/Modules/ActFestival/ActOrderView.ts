/*
 * Draws the festival pass: the path, the steps with their three tracks, the extra rewards and the
 * buttons to buy or give. _initUI sets the fixed texts and listeners, then calls
 * ActOrderViewa_updateUi for the first drawing. That method also serves the model's event of the
 * same name, and it refreshes the item count, the extra rewards and the steps in turn. Taps go to
 * the model, whose event leads back to a redraw.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  ItemConfiger,
  ItemsUtil,
  ModelManager,
  MoneyUtil,
  type ResEntry,
  RollTips,
  rewardState,
  TaskState,
} from "#game";
import type { Part } from "#uikit";
import { ActOrderIdType, type ActOrderModel, PASS_TRACKS } from "./ActOrderModel";

/** The festival pass: a path of lamps, lit up to the player's current step. */
export class ActOrderView extends eventWindowOf("ActFestival/ActOrderView") {
  declare model: ActOrderModel;
  override _rootDepth = LayerDepth.PopWindow;
  /** To the first step whose free reward isn't claimed. */
  private hasScrolled = false;

  override _initUI() {
    const { btn_buy0, btn_buy1, btn_buy2, btn_send, head, icon_send, list_task, lv_des, more } =
      this.ui.win.ui;
    const { ActOrder_tip1, ActOrder_tip2, ActOrder_tip3 } = DynamicConfigData.Desc;
    const { expName = "", rewardName1, rewardName2, rewardName3 } = this.model.getContent();
    // Undefined if the content names no item. The texts then go without a name, the icon stays
    // empty and give does nothing.
    const [bag] = this.model.getCost();
    const name = bag ? ItemConfiger.getItemNameByCode(bag.code, bag.type) : "";
    head.ui.loader_title.url = `UI/ActFestival/${this.model.getContent().bannerSrc ?? "banner1"}.png`;
    this.showTimeLeft(head.ui.lbl_time);
    lv_des.text = expName;
    this.ui.win.ui.txt_left_des.text = ActOrder_tip1 + name;
    this.ui.win.ui.txt_sendDes.text = ActOrder_tip2 + name + ActOrder_tip3 + expName;
    btn_send.text = ActOrder_tip2 + name;
    icon_send.url = bag ? ItemConfiger.getItemIconByCode(bag.code, bag.type) : "";
    btn_send.addClickListener(() => this.give());
    list_task.setArrow({ bottomArrowp: more });
    this.showOwnFigure(this.ui.win.ui.way.ui.figure);
    const titles = [rewardName1, rewardName2, rewardName3];
    // The position in both arrays is the track number, so their order must follow ActOrderIdType.
    // A button without a configured title keeps its text.
    for (const [track, button] of [btn_buy0, btn_buy1, btn_buy2].entries()) {
      if (titles[track]) button.text = titles[track];
      button.addClickListener(() => this.model.buy(track));
    }
    this.ActOrderViewa_updateUi();
  }

  ActOrderViewa_updateUi() {
    const { btn_buy0, btn_buy1, btn_buy2, txt_lv } = this.ui.win.ui;
    const { model } = this;
    txt_lv.text = String(model.getExp());
    for (const [track, button] of [btn_buy0, btn_buy1, btn_buy2].entries()) {
      button.setPages({ button1: model.getIdIsBuy(track) ? "held" : "sold" });
      button.ui.buy_tip.text = String(MoneyUtil.getMoneyNumByBlue(model.getPrice(track)));
    }
    this.pack_item_change();
    this.ActOrderViewa_timeReward();
    this.showSteps();
  }

  pack_item_change() {
    const [bag] = this.model.getCost();
    // Blank, not x0, when the festival has no item to give.
    this.ui.win.ui.txt_leftNum.text = bag ? `x${ItemsUtil.spendableAmount(bag)}` : "";
  }

  /** The extra rewards. */
  ActOrderViewa_timeReward() {
    const exp = this.model.getExp();
    const { ActTreasure_desc2 } = DynamicConfigData.Desc;
    this.ui.win.ui.list_reward.fill(this.model.getLimitReward(), (cell, { time, reward, isGot }) => {
      const state = rewardState(exp >= time, isGot);
      // The cell shows only the first entry of the reward. The claim doesn't say which reward was
      // tapped, as the request has no field for it.
      BindManager.bindClaimCell(cell.ui.cell).setData(reward[0], state, () => this.model.GetTimesReward());
      // While the reward is Open, the text sets the current experience against the needed one;
      // afterwards only the needed total is left.
      cell.ui.txt_num.text =
        state === TaskState.Open ? StringUtil.format(ActTreasure_desc2, exp, time) : String(time);
    });
  }

  private showSteps() {
    const { list_task } = this.ui.win.ui;
    const { model } = this;
    const steps = model.getSteps();
    const exp = model.getExp();
    // Counts the steps reached: with steps at 10, 20 and 30, an experience of 25 gives 2.
    this.showPath(steps.filter((step) => step.exp <= exp).length);
    list_task.fill(steps, (row, step, i) => {
      const isReached = exp >= step.exp;
      row.setPages({ reached: isReached ? "yes" : "no" });
      row.text = String(step.exp);
      for (const track of PASS_TRACKS)
        this.showPrize(row.ui[`item${track}`], step[`reward${track}`][0], track, i + 1, isReached);
    });
    // Only the first drawing scrolls, so later updates leave the list where the player moved it.
    // Claimed steps count from 1 and list indexes from 0, so with 3 steps claimed index 3 is the
    // fourth step, the next to claim. The minimum stops at the last row when all are claimed.
    if (this.hasScrolled) return;
    this.hasScrolled = true;
    list_task.scrollToView(Math.min(model.getIdLv(ActOrderIdType.normal), steps.length - 1));
  }

  private showPath(reached: number) {
    const { ui } = this.ui.win.ui.way;
    const lamps = [
      ...[ui.lamp1, ui.lamp2, ui.lamp3, ui.lamp4, ui.lamp5, ui.lamp6],
      ...[ui.lamp7, ui.lamp8, ui.lamp9, ui.lamp10, ui.lamp11, ui.lamp12],
    ];
    for (const [i, lamp] of lamps.entries()) lamp.setPages({ reached: i < reached ? "yes" : "no" });
    // With more steps reached than the 12 lamps, the figure stays at the last lamp. With none
    // reached the index is -1, which at() takes as the last lamp, so the test below must also ask
    // for reached > 0; the figure then keeps its place.
    const last = lamps.at(Math.min(reached, lamps.length) - 1);
    if (reached > 0 && last) ui.figure.setPosition(last.x + last.width / 2 - 18, last.y + last.height * 0.85);
  }

  private showPrize(
    cell: Part<"ActFestival/OrderPrize">,
    prize: ResEntry,
    track: ActOrderIdType,
    step: number,
    isReached: boolean,
  ) {
    const { model } = this;
    const isBought = model.getIdIsBuy(track);
    // Claims run in order, so one number is enough: if the last claimed step is 3, steps 1 to 3
    // are claimed and step 4 is ready once reached. On a track that isn't held, both values are
    // false whatever the experience.
    const state = rewardState(isBought && isReached, isBought && model.getIdLv(track) >= step);
    cell.setPages({ lockCtrl: isBought ? "held" : "locked" });
    cell.ui.lock.addClickListener(() => model.buy(track));
    BindManager.bindClaimCell(cell.ui.cell).setData(prize, state, () => model.reqGetLevelReward());
  }

  private give() {
    const { model } = this;
    const { ActOrder_tip2, ActOrder_tip4 } = DynamicConfigData.Desc;
    const [bag] = model.getCost();
    if (!bag || !ModelManager.PlayerModel.isCostEnough([bag])) return;
    // Checked before the window opens, because at the maximum there is nothing left to gain.
    if (model.getExpIsMax()) return RollTips.show(ActOrder_tip4);
    // The item is both what is shown and what is paid. The highest experience is passed as the
    // limit and the current experience as the amount already used, so at 80 of 100 the difference
    // is 20.
    ViewManager.open("OnSaleBuyItemView", {
      eventType: this.eventType,
      title: ActOrder_tip2,
      okTitle: ActOrder_tip2,
      itemCells: [bag],
      costItem: bag,
      maxConfigBuyNum: model.getMaxExp(),
      buyItemTimes: model.getExp(),
      showMax: true,
      isNormalMax: true,
      buyFun: (count) => model.reqAddExp(count),
    });
  }
}
