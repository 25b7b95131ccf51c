/*
 * Keeps the player's side of the coupon event and talks to the server about it. Replies go through
 * `take`, which stores them and calls `updateRed`; that sets the red dot and tells the view to
 * redraw. The number of draws left isn't stored but worked out from the tables, the task records
 * and the last reply.
 */
import { Dispatcher, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  ActTaskModel,
  DynamicConfigData,
  displayName,
  GameResType,
  ModelManager,
  ModuleId,
  MoneyType,
  MoneyUtil,
  RedManager,
  type ResEntry,
  RollTips,
  TaskState,
} from "#game";
import { RPCReq } from "#net";
import { RechargeModel } from "../Recharge/RechargeModel";

declare global {
  interface Models {
    TreasureBasinModel: TreasureBasinModel;
  }
  interface EventNames {
    TreasureBasinView_updateUI: [];
    /** The server has drawn a multiplier for the player's coupons in the treasure basin. */
    TreasureBasinView_updateRotation: [draw: Draw];
  }
  interface RedDots {
    /** Of the treasure basin, lit while draws are left. */
    [activity: `V_ACTIVITY_${number}_all`]: true;
  }
}

export type Draw = Requests["Activity_TreasureBasin_Treasure"]["reply"];
type Win = Records["TreasureBasinWin"];
type Round = Tables["t_TreasureBasin"][number];

/**
 * Divides the tasks' amounts before they are shown as a price.
 */
const CENTS = 100;

/** An event that multiplies coupons. */
export class TreasureBasinModel extends ActTaskModel {
  private wins: readonly Win[] = [];

  override getActList(): number[] {
    return [ActivityType.TreasureBasin];
  }

  override getActModuleIdList() {
    return [ModuleId.TreasureBasinView.id];
  }

  /**
   * Needs a running activity, a sale and something left to do. The `instanceof` check also rejects
   * a type that has no model or one of another class.
   */
  checkVisibleShow(type: number) {
    const model = ModelManager.getActModelByActType(type);
    const isUnfinished = model instanceof TreasureBasinModel && model.isShowAct();
    return this.hasActivity(type) && RechargeModel.isOnSale() && isUnfinished;
  }

  /**
   * Stays true with no draws left as long as a task can still earn one.
   */
  isShowAct() {
    return !!this.activityType && (this.getCurNum() > 0 || this.getCurTaskDes() !== "");
  }

  // Draws

  get rounds(): { [draw: number]: Round } {
    // Falls back to an empty table, so that the sums below give 0 instead of failing.
    return DynamicConfigData.t_TreasureBasin[this.getModuleID()] ?? {};
  }

  /**
   * The first task of each round, without duplicates: rounds with the tasks [], [7], [7] and [8]
   * give [7, 8].
   */
  private get tasks() {
    return [...new Set(Object.values<Round>(this.rounds).flatMap(({ taskId }) => taskId.slice(0, 1)))];
  }

  /**
   * Any state other than open counts as done.
   */
  private get tasksDone() {
    return this.tasks.filter((recordId) => this.records.stateOf({ recordId }) !== TaskState.Open).length;
  }

  /** Draws that the player has used. */
  getCurRound(fallback = 0) {
    return Number(this.getReward?.id) || fallback;
  }

  getRoundConfig(draw: number): Round | undefined {
    return this.rounds[draw];
  }

  /**
   * The next draw's round. After the last draw there is no next one, so the last round stays on
   * show: with 8 rounds and 8 used, that is round 8.
   */
  get shownRound() {
    return this.getRoundConfig(this.getCurRound() + 1) ?? this.getRoundConfig(this.getCurRound());
  }

  /** Draws that the player has left. */
  getCurNum() {
    // Rounds without a task are free, and each finished task adds a draw. With 2 free rounds, 3
    // tasks done and 4 draws used, 1 is left.
    const free = Object.values<Round>(this.rounds).filter(({ taskId }) => taskId.length === 0).length;
    return free + this.tasksDone - this.getCurRound();
  }

  getCurTaskId() {
    return this.tasks.find((recordId) => this.records.stateOf({ recordId }) === TaskState.Open);
  }

  /** How much more the player must spend for another draw. */
  getCurTaskDes() {
    const { tasks } = this;
    const count = DynamicConfigData.t_TreasureBasinTask[this.getCurTaskId() ?? 0]?.count;
    // The empty text also tells `isShowAct` that no further draw can be earned.
    if (!this.activityType || !count) return "";
    // Progress is read from the task with the highest id. With a count of 3000 and 1200 reached,
    // the price is for 1800 / 100 = 18.
    const spent = this.records.getTaskRecordsData(Math.max(...tasks))?.acc ?? 0;
    const price = MoneyUtil.getMoneyNumByBlue((count - spent) / CENTS, true, true, true);
    return StringUtil.format(DynamicConfigData.Desc.TreasureBasin_txt1, price, tasks.length - this.tasksDone);
  }

  getCostId() {
    return MoneyType.Coupon;
  }

  /** What the server's players have won. */
  getRecordList() {
    // Oldest first, sorted in a copy because `wins` is read-only. The view turns the list round.
    return this.wins
      .toSorted((a, b) => a.timeMs - b.timeMs)
      .map(
        ({ name, rate, timeMs }) =>
          ModelManager.ChatModel.msToString(timeMs, "[%H:%M:%S]") +
          StringUtil.format(DynamicConfigData.Desc.TreasureBasin_txt2, displayName({ name }), rate),
      );
  }

  // Requests

  reqTreasureBasinInfo() {
    RPCReq.sendQuery("Activity_TreasureBasin_Info", { activityType: this.typeOrDefault }, (reply) =>
      this.take(reply),
    );
  }

  /**
   * The checks run in this order: without a stake nothing happens, too few coupons lead to the
   * shop, and only then does a lack of draws bring up a text.
   */
  luckyWheelDraw() {
    const { PlayerModel, RechargeModel } = ModelManager;
    const stake = this.shownRound?.voucher;
    if (!stake) return;
    const held = Number(PlayerModel.getMoneyByType(this.getCostId()));
    if (held < stake) return RechargeModel.gotoShop(held);
    if (this.getCurNum() <= 0)
      return RollTips.show(this.getCurTaskDes() || DynamicConfigData.Desc.TreasureBasin_txt5);
    RPCReq.sendOrder("Activity_TreasureBasin_Treasure", { activityType: this.typeOrDefault }, (draw) => {
      // Without `info` the reply changes nothing and shows nothing.
      if (!draw.info) return;
      // Must come before `take`, whose update event makes the view redraw. By then the view has to
      // know of the win, or it would replace the multipliers while the light runs. If the view is
      // closed, the reward is shown directly.
      if (!ViewManager.dispatchIfOpen("TreasureBasinView", "TreasureBasinView_updateRotation", draw))
        RollTips.showReward([this.winOf(draw)]);
      this.take(draw);
      // The home screen's button disappears after the last draw.
      Dispatcher.dispatchEvent("activity_update");
    });
  }

  winOf({ addCount = 0 }: Draw): ResEntry {
    return { type: GameResType.Money, code: this.getCostId(), amount: addCount };
  }

  /**
   * Lets requests and red dots work before the activity's type is set.
   */
  private get typeOrDefault() {
    return this.activityType ?? ActivityType.TreasureBasin;
  }

  /**
   * A part missing from the reply leaves the stored one as it was.
   */
  private take({ info, record }: Pick<Draw, "info" | "record">) {
    if (info) this.setReward({ ...info });
    if (record) this.wins = record;
    this.updateRed();
  }

  override updateRed() {
    const red = `V_ACTIVITY_${this.typeOrDefault}` as const;
    RedManager.updateValue(`${red}_all`, this.getCurNum() > 0);
    Dispatcher.dispatchEvent("TreasureBasinView_updateUI");
  }

  override _initData(...entry: Parameters<ActTaskModel["_initData"]>) {
    super._initData(...entry);
    const red = `V_ACTIVITY_${this.typeOrDefault}` as const;
    // Puts the `_all` dot under the activity's key, which the home button uses.
    RedManager.addMap(red, [`${red}_all`]);
  }
}
