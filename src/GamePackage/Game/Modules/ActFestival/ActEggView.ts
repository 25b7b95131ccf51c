/*
 * Draws the window of the egg game and the window with its odds. The state lives in the egg model:
 * taps become model calls, and refreshUi reads the floor, prizes and tasks back to set pages and
 * texts. _initUI binds the cells before its first refreshUi, which refreshes them. Sending draws
 * is left to the model, while shared parts such as isBusy, bindCells and toggleAuto are inherited.
 * oddsOf turns weighted prize rows into the percentages of the odds window.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  EventOddsView,
  type EventWindowArgs,
  ItemConfiger,
  ModelManager,
  type PrizeOdds,
  type ResEntry,
  RollTips,
  TaskState,
} from "#game";
import { type ActFestivalEggModel, EggMumType } from "./ActFestivalEggModel";
import type { OpenedPrize } from "./HiddenPrizesModel";
import { hiddenPrizesViewOf } from "./HiddenPrizesView";

/**
 * Partial, because getEggNum gives 0 for a floor that isn't in the data table; refreshUi then
 * falls back to "four".
 */
const LAYOUTS: Partial<Record<number, "four" | "nine" | "sixteen">> = {
  [EggMumType.num4]: "four",
  [EggMumType.num9]: "nine",
  [EggMumType.num16]: "sixteen",
};

export class ActEggView extends hiddenPrizesViewOf("ActFestival/ActEggView") {
  declare model: ActFestivalEggModel;
  override _rootDepth = LayerDepth.Window;
  protected override isLarge = true;

  override _preInit(args: EventWindowArgs) {
    super._preInit(args);
    this.backgroundPath = `Bg/${this.model.getBg()}.jpg`;
  }

  override _initUI() {
    const { bottom_node, btn_next, egg_node, loader_bg, top_node } = this.ui;
    const { btn_close, btn_rate, choseNode, moneyComp, time_node } = top_node.ui;
    const { btn_auto_ten, btn_getTaskReward, btn_oneKey, btn1, btn2 } = bottom_node.ui;
    const { btn_hint, txt_leftTime } = time_node.ui;
    const { model } = this;
    const [cost] = model.getCostList();
    loader_bg.url = this.backgroundPath;
    if (cost) BindManager.bindMoneyItem(moneyComp).setData(cost.code, cost.type);
    const eggs = egg_node.ui;
    // Sixteen eggs are bound once, whatever the floor's size. refreshUi later picks the layout and
    // tells refreshCells how many are in use, so moving from a floor of 4 to one of 9 needs no new
    // binding.
    this.bindCells([
      ...[eggs.egg1, eggs.egg2, eggs.egg3, eggs.egg4, eggs.egg5, eggs.egg6, eggs.egg7, eggs.egg8],
      ...[eggs.egg9, eggs.egg10, eggs.egg11, eggs.egg12, eggs.egg13, eggs.egg14, eggs.egg15, eggs.egg16],
    ]);
    btn_close.addClickListener(() => this.closeView());
    btn_hint.addClickListener(() => RollTips.showTips(DynamicConfigData.Desc.ActEggView_desc, btn_hint));
    btn_rate.addClickListener(() =>
      ViewManager.open("ActEggRateView", { activityConfig: this.activityConfig }),
    );
    choseNode.addClickListener(() => this.clickChose());
    btn_next.addClickListener(() => model.reqNext());
    btn_oneKey.addClickListener(() => {
      // canRun comes last because it isn't a pure check: it can show a tip or open the choice of a
      // grand prize, which mustn't happen while the view is busy.
      if (!this.isBusy && model.mayDraw() && model.canRun()) model.drawReward(true);
    });
    btn_auto_ten.addSingleTapListener(() => this.toggleAuto());
    btn_getTaskReward.addClickListener(() => this.claim());
    ModelManager.ActFestivalModel.refreshBtns([btn1, btn2], model.getTabList());
    this.showRemaining(txt_leftTime);
    this.refreshUi();
    this.refreshAuto();
  }

  protected refreshUi() {
    const { bottom_node, egg_node, top_node } = this.ui;
    const { txt_lv, txt_rewardTip } = top_node.ui;
    const { btn_auto_ten, btn_oneKey } = bottom_node.ui;
    const { ActFestival_egg_txt1, ActFestival_egg_txt2 } = DynamicConfigData.Desc;
    const { model } = this;
    txt_lv.text = StringUtil.format(ActFestival_egg_txt1, model.getTotalFloor());
    const isOpen = model.getOneKeyShow();
    // The one-key listener doesn't look at this. On a floor that is too low, canRun refuses the
    // draw and names the floor from which it is possible.
    btn_oneKey.grayed = btn_auto_ten.grayed = !isOpen;
    const isDone = model.getGotBig();
    this.setPages({ nextCtrl: isDone ? "found" : "open" });
    // A found grand prize outranks the one-key state, so "three" is used even on floors where
    // isOpen is false.
    bottom_node.setPages({ ways: isDone ? "three" : isOpen ? "two" : "closed" });
    btn_oneKey.setPages({ rank: isDone ? "beside" : "main" });
    const [extraReward] = model.getRewardList();
    top_node.setPages({ rewardTip: extraReward ? "yes" : "no" });
    if (extraReward)
      txt_rewardTip.text = StringUtil.format(
        ActFestival_egg_txt2,
        ItemConfiger.getItemNameByCode(extraReward.code, extraReward.type),
        extraReward.amount,
      );
    egg_node.setPages({ eggType: LAYOUTS[model.getEggNum()] ?? "four" });
    this.refreshCells(model.getEggNum());
    this.refreshFloors();
    this.refreshChose();
    this.updateSpeechBubble();
    this.updateTask();
  }

  private updateSpeechBubble() {
    const { actEgg_first, actEgg_tap, actEgg_won } = DynamicConfigData.Desc;
    const { model } = this;
    const next = model.mustChoose ? actEgg_first : actEgg_tap;
    this.ui.top_node.ui.says.ui.title.text = model.getGotBig() ? actEgg_won : next;
  }

  private refreshFloors() {
    const { ActFestival_egg_txt1 } = DynamicConfigData.Desc;
    const floors = this.model.getCurFloorIdList();
    // total keeps counting when the floors start over, so a row can show a higher number than the
    // data table has floors.
    this.ui.top_node.ui.list_reward.fill(floors, (row, { isHere, isPassed, prize, total }) => {
      BindManager.bindItemCell(row.ui.task_rewarad).setEntry(prize);
      row.setPages({ getType: isPassed ? "passed" : "ahead", clickType: isHere ? "here" : "other" });
      row.text = StringUtil.format(ActFestival_egg_txt1, total);
    });
  }

  private refreshChose() {
    const { choseNode } = this.ui.top_node.ui;
    const { model } = this;
    const prize = model.getBigReward()?.reward[0];
    const { actEgg_among, actEgg_got } = DynamicConfigData.Desc;
    choseNode.setPages({ choseType: model.mustChoose ? "toChoose" : "set" });
    choseNode.ui.txt_left.text = model.getGotBig()
      ? actEgg_got
      : StringUtil.format(actEgg_among, model.getLeft());
    if (!prize) return;
    const cell = BindManager.bindItemCell(choseNode.ui.wishItemCell);
    cell.setEntry(prize);
    // With several grand prizes the cell gives up its own tap, leaving it to clickChose, which
    // opens the choice.
    cell.setClickable(!model.getFloorIsChose());
  }

  /**
   * A choice can be changed until the grand prize is found. With a single possible prize there is
   * nothing to choose, and a tap has no effect.
   */
  private clickChose() {
    if (this.model.getGotBig()) RollTips.show(DynamicConfigData.Desc.ActEggView_tip2);
    else if (this.model.getFloorIsChose()) this.model.choose();
  }

  /** The current reward for hammers used. */
  private get stage() {
    // Without tasks for this event both values are undefined, which hides the red dot and makes
    // claim do nothing.
    const task = this.model.getLimitShowItem();
    return { task, state: task && this.model.records.stateOf(task) };
  }

  private updateTask() {
    const { bottom_node } = this.ui;
    const { img_red, task_rewarad, txt_taskDes, txt_taskPer } = bottom_node.ui;
    const { task, state } = this.stage;
    img_red.visible = state === TaskState.Ready;
    if (!task) return;
    bottom_node.setPages({ taskState: state === TaskState.Claimed ? "claimed" : "open" });
    const cell = BindManager.bindItemCell(task_rewarad);
    cell.setEntry(task.reward[0]);
    cell.setClickable(state !== TaskState.Ready);
    txt_taskDes.text = StringUtil.format(task.name, task.count);
    const done = this.model.records.doneOf(task);
    // Once the task is finished, the goal stands for both numbers, so a goal of 20 reads 20/20
    // whatever doneOf returns.
    txt_taskPer.text =
      state === TaskState.Open
        ? StringUtil.format(DynamicConfigData.Desc.ActTreasure_desc2, done, task.count)
        : `${task.count}/${task.count}`;
  }

  private claim() {
    if (this.stage.state === TaskState.Ready) this.model.reqGetTaskReward();
  }

  /** A push may have changed the number of hammers used. */
  activity_update(_event: string, type?: number) {
    // Left alone while the view is busy; refreshUi brings the task up to date as well.
    if (type === this.activityType && !this.isBusy) this.updateTask();
  }

  protected refreshAuto() {
    this.ui.bottom_node.setPages({ isAutoCtrl: this.model.auto ? "yes" : "no" });
  }

  /**
   * A single prize gets no popup. Finding the grand prize also brings the prizes of the floor's
   * other eggs, so even one tapped egg can lead to a popup.
   */
  protected needsPopup(opened: readonly OpenedPrize[]) {
    return opened.length > 1;
  }

  protected showOpened(rewards: readonly ResEntry[]) {
    const { ActFestival_egg_txt4 } = DynamicConfigData.Desc;
    this.model.showOpened(rewards, this.model.getOneKeyShow(), ActFestival_egg_txt4);
  }
}

/** Odds on the current floor. */
export class ActEggRateView extends EventOddsView {
  override actConfigViewName = "ActEggView";
  declare model: ActFestivalEggModel;

  protected get place() {
    return {
      background: `Bg/${this.model.getBg()}.jpg`,
      top: 334,
      lift: 50,
      foreground: 17,
      ground: "flat",
      maxPerLine: 3,
    } as const;
  }

  protected override get note() {
    return DynamicConfigData.Desc.actEgg_odds;
  }

  protected odds() {
    const { model } = this;
    const { actEgg_great, actEgg_greatOneOf, eventParts_eachOther } = DynamicConfigData.Desc;
    const great = model.getBigReward();
    const small = model.getSmallRewardConfig();
    // Before a choice is made, getBigReward falls back to row 1, so the shared entry has that
    // row's weight while listing the prizes of the whole choice.
    const choices = model.mustChoose ? Object.values(model.getBigRewardConfigs()) : [great];
    const name = model.mustChoose ? actEgg_greatOneOf : actEgg_great;
    return oddsOf([
      ...(great ? [{ name, weight: great.weight, reward: choices.flatMap(({ reward }) => reward) }] : []),
      ...small.map((row) => ({ ...row, name: eventParts_eachOther })),
    ]);
  }
}

/** Prizes with the same name share an entry, with the chance of a single one. */
export function oddsOf(
  rows: readonly { name: string; weight: number; reward: readonly ResEntry[] }[],
): PrizeOdds[] {
  // Weights of 10, 30, 30 and 30 add up to 100. If the last three share a name, their entry says
  // 30.00, not 90.00, so rows with one name need equal weights for the figure to fit them.
  const totalWeight = rows.reduce((sum, { weight }) => sum + weight, 0);
  return [...new Set(rows.map(({ name }) => name))].map((name) => {
    const alike = rows.filter((row) => row.name === name);
    return {
      name,
      chance: ((alike[0].weight / totalWeight) * 100).toFixed(2),
      rewards: alike.flatMap(({ reward }) => reward),
    };
  });
}
