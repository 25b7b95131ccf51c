/*
 * Shows a spending event as a window with two tabs, one for the money spent and one for the days
 * with a purchase. Both pages list reward tiers: the page for days inherits the drawing and
 * sorting and supplies its own tiers and claim request. Nothing is stored here; the pages and the
 * window's stair read the model each time they draw. The model's event after new data has the name
 * of the method that redraws them, `NewAccRechargeTaskView_update`.
 */
import { StringUtil } from "#core";
import {
  ActivityType,
  byUrgency,
  DynamicConfigData,
  ItemCell,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyUtil,
  RedManager,
  type ResEntry,
  RollTips,
  rewardState,
  showGoal,
  type Tab,
  type TabArgs,
  TaskState,
  tabbedWindowOf,
  tabPageOf,
} from "#game";
import type { Part } from "#uikit";
import type { NewAccRechargeModel } from "./accRechargeModels";

const TYPE = ActivityType.NewAccRecharge;
/** `x` and `y`: of the light on the first step. */
const STAIR = { x: 120, y: 102, steps: 6, run: 76, rise: 24 };

/**
 * Looked up at each use, so no view holds on to a model. The cast is needed for `rechargeData` and
 * the two claim requests.
 */
const currentModel = () => ModelManager.getActModelByActType(TYPE) as NewAccRechargeModel;

const tab = (page: string, red: Tab["red"], title: string): Tab => ({
  page,
  red,
  btData: { title, title2: title },
});

export class NewAccRechargeView extends tabbedWindowOf("NewAccRechargeActivity/NewAccRechargeView") {
  declare _args: TabArgs;

  override init(args: TabArgs) {
    const { New_Acc_Recharge_Tab0, New_Acc_Recharge_Tab1 } = DynamicConfigData.Desc;
    args.viewData = [
      tab("NewAccRechargeTaskView", "V_NewAccRecharge1", New_Acc_Recharge_Tab0),
      tab("NewAccRechargeDayView", "V_NewAccRecharge2", New_Acc_Recharge_Tab1),
    ];
    // The days tab opens first only if it alone has something to claim. A page that the caller has
    // already chosen is kept.
    const isOnlyDays = !RedManager.getTips("V_NewAccRecharge1") && RedManager.getTips("V_NewAccRecharge2");
    args.page ??= args.viewData[isOnlyDays ? 1 : 0].page;
  }

  override _initUI() {
    const { txt_time, btn_hint } = this.ui.head.ui;
    const showTime = () => {
      txt_time.text = currentModel().getLeftTime();
    };
    this.schedule(showTime, 1);
    // Fills in the time at once, without waiting for the timer's first run.
    showTime();
    btn_hint.addClickListener(() => {
      const { New_Acc_Recharge_title, New_Acc_Recharge_help, New_Acc_Recharge_help2 } =
        DynamicConfigData.Desc;
      // Read at the click, not when the listener is added, because the player may have changed
      // tabs since.
      const isAmountTab = this.pageOf("viewCtrl") === "NewAccRechargeTaskView";
      RollTips.showHelp(New_Acc_Recharge_title, isAmountTab ? New_Acc_Recharge_help : New_Acc_Recharge_help2);
    });
  }

  override _viewChangeCallBack() {
    // The stair shows the progress of the open tab, so it changes with the tab even when no new
    // data has come.
    this.lightStair();
  }

  NewAccRechargeTaskView_update() {
    this.lightStair();
  }

  private lightStair() {
    const { accRecharge = 0, rechargeDays = 0 } = currentModel().rechargeData;
    const { t_AccRecharge, t_AccRechargeDay } = DynamicConfigData;
    const reached =
      this.pageOf("viewCtrl") === "NewAccRechargeTaskView"
        ? Object.values(t_AccRecharge).map(({ num }) => num <= accRecharge)
        : Object.values(t_AccRechargeDay).map(({ days }) => days <= rechargeDays);
    // With 3 of 8 tiers reached the share is 0.375 and the step is floor(2.25) = 2, which puts the
    // light at x = 120 + 152 = 272 and y = 102 - 48 = 54.
    const share = reached.filter(Boolean).length / reached.length;
    const step = Math.floor(STAIR.steps * share);
    const { light } = this.ui.head.ui;
    // Hidden once all tiers are reached: the step would then be 6, one past the last position,
    // which is 5.
    light.visible = share < 1;
    light.setPosition(STAIR.x + STAIR.run * step, STAIR.y - STAIR.rise * step);
  }

  override get eventType() {
    return TYPE;
  }
}

/**
 * One row of the list, in the same form for both pages. `done` and `needed` are sums of money on
 * one page and numbers of days on the other.
 */
interface ShownTier {
  id: number;
  state: TaskState;
  name: string;
  done: number;
  needed: number;
  /** On the progress bar, in place of the plain numbers. */
  title?: string;
  reward: readonly ResEntry[];
}

/** Rewards for the money spent. */
export class NewAccRechargeTaskView extends tabPageOf("NewAccRechargeActivity/NewAccRechargeTaskView") {
  override _initUI() {
    const { taskList, more, hills } = this.ui;
    taskList.setArrow({ bottomArrowp: more });
    taskList.setFooterPicture(hills);
    // The first fill can't wait for the event, which comes only with new data.
    this.NewAccRechargeTaskView_update();
  }

  protected tiers(): ShownTier[] {
    const { accRecharge = 0, accRewardIds = [] } = currentModel().rechargeData;
    const formatMoney = (sum: number) => MoneyUtil.getMoneyNumByBlue(sum, false);
    // `state` compares the table's `num` with the money spent, as the model's `redCheck` does, so
    // a lit dot matches a row that can be claimed. `done` is capped at `needed`: the bar of a
    // passed tier stays at its end instead of showing more than the goal.
    return Object.values(DynamicConfigData.t_AccRecharge).map(({ id, num, newPrice, reward }) => {
      const needed = MoneyUtil.getPrice(num, newPrice);
      const done = Math.min(accRecharge, needed);
      return {
        id,
        reward,
        needed,
        done,
        state: rewardState(num <= accRecharge, accRewardIds.includes(id)),
        name: StringUtil.format(
          DynamicConfigData.Desc.New_Acc_Recharge_item1,
          MoneyUtil.getMoneyNumByBlue(needed),
        ),
        title: `${formatMoney(done)}/${formatMoney(needed)}`,
      };
    });
  }

  protected claim(id: number) {
    currentModel().reqGetAccRewards(id);
  }

  NewAccRechargeTaskView_update() {
    // Sorting in place is harmless to the config table, because `tiers` builds a new array on each
    // call. Equally urgent tiers stay in the order of their ids.
    const tiers = this.tiers().sort((a, b) => byUrgency(a.state, b.state) || a.id - b.id);
    this.ui.taskList.fill(tiers, (row, tier) => this.drawTier(row, tier));
  }

  private drawTier(row: Part<"NewAccRechargeActivity/AccTier">, tier: ShownTier) {
    const { ui } = row;
    row.setPages({ state: tier.state });
    ui.btn_get.setPages({ state: tier.state });
    ui.btn_get.touchable = tier.state !== TaskState.Claimed;
    ui.name.text = tier.name;
    showGoal(ui.progressBar, tier.done, tier.needed, tier.title);
    ItemCell.fill(ui.list_reward, tier.reward);
    ui.btn_get.addClickListener(() => {
      // A claimed tier's button can't be touched, so the other branch is for tiers not yet
      // reached: it leads the player to a place to buy something.
      if (tier.state === TaskState.Ready) this.claim(tier.id);
      else ModuleUtil.openModule(ModuleId.GiftWeek);
    });
  }
}

export class NewAccRechargeDayView extends NewAccRechargeTaskView {
  protected override tiers() {
    const { rechargeDays = 0, dayRewardIds = [] } = currentModel().rechargeData;
    // With 3 days so far, a tier for 5 days shows 3 of 5; with 7 days it shows 5 of 5. No `title`
    // is given, so the bar keeps its plain numbers.
    return Object.values(DynamicConfigData.t_AccRechargeDay).map(({ id, days, reward }) => ({
      id,
      reward,
      needed: days,
      done: Math.min(rechargeDays, days),
      state: rewardState(days <= rechargeDays, dayRewardIds.includes(id)),
      name: StringUtil.format(DynamicConfigData.Desc.New_Acc_Recharge_item2, days),
    }));
  }

  /**
   * Must go together with `tiers`: these ids come from `t_AccRechargeDay`, and the inherited
   * request would send them as ids of the money tiers.
   */
  protected override claim(id: number) {
    currentModel().reqGetDayRewards(id);
  }
}
