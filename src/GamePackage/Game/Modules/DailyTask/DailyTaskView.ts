/*
 * Shows the daily tasks with the points they give, the chests these points open, and the time left
 * until the reset. The window keeps no state of its own: it draws from `DailyTaskModel`, once when
 * it opens and again when the model sends the event that a drawing method is named after. Taps go
 * back to the model as requests, or close the window and lead to the screen where a task can be
 * done.
 */
import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  fitWindowToList,
  IconFlyUtil,
  ModelManager,
  ModuleId,
  openTaskModule,
  RecordType,
  RollTips,
  screenCenterOf,
  showTaskHint,
  TaskState,
  TimeLib,
  VideoPurpose,
  watchVideo,
  windowOf,
} from "#game";
import type { Part, UIObject } from "#uikit";

type Task = Tables["t_TaskDaily"];

/**
 * The number of icons that fly, whatever amount the reward has.
 */
const FLYING_DIAMONDS = 5;
/** The light around a chest that can be opened has this quality's colour. */
const READY_LIGHT = 5;

export class DailyTaskView extends windowOf("DailyTask/DailyTaskView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  private readonly model = ModelManager.DailyTaskModel;

  override _initUI() {
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    const { bar_active, taskList, more } = this.ui.win.ui;
    // The bar is full at the last chest's points, so the table has to end with the chest that
    // needs the most. The 1 stands in when there are no chests.
    bar_active.max = this.model.chests.at(-1)?.point ?? 1;
    taskList.setArrow({ bottomArrowp: more });
    this.schedule(() => this.showTimeLeft(), 1);
    // Shown at once, so that the text isn't missing until the first tick.
    this.showTimeLeft();
    this.DailyTask_update();
    this.DailyTask_activeUpdate();
  }

  DailyTask_update() {
    const { taskList } = this.ui.win.ui;
    taskList.fill(this.model.tasks, (row, task) => this.drawTask(row, task));
    // The window's size follows from the rows, so they have to be filled in first.
    fitWindowToList(taskList);
  }

  DailyTask_activeUpdate() {
    const { txt_active, bar_active, rewardlist } = this.ui.win.ui;
    txt_active.text = String(this.model.activeValue);
    bar_active.value = this.model.activeValue;
    rewardlist.fill(this.model.chests, (row, chest) => this.drawChest(row, chest));
  }

  private showTimeLeft() {
    const left = TimeLib.formatTime(TimeLib.getDayResidueSecond(), true);
    this.ui.win.ui.txt_time.text = StringUtil.format(DynamicConfigData.Desc.dailyTask_resets, left);
  }

  private drawTask(row: Part<"UIPublic/TaskRow">, task: Task) {
    const { Desc } = DynamicConfigData;
    const claim = () => this.claim(task, row.ui.list_reward);
    const isShare = task.recordType === RecordType.WeChatShare;
    const watch = () => {
      // Checked before the video starts; the check in `reqGettReward` would come only after it had
      // been watched.
      if (!this.model.isClaiming) watchVideo(VideoPurpose.DailyTask, claim);
    };
    BindManager.bindTaskRow(row).setData({
      task,
      records: this.model.records,
      text: StringUtil.format(task.name, task.count),
      note: StringUtil.format(Desc.dailyTask_points, task.activeValue),
      claim,
      go: isShare ? () => openTaskModule(ModuleId.ActShare.id) : () => this.goTo(task),
      goTitle: isShare ? Desc.dailyTask_share : undefined,
      watch: task.ad === 1 ? watch : undefined,
    });
  }

  private drawChest(row: Part<"DailyTask/DailyChest">, chest: Tables["t_TaskDailyBox"]) {
    const state = this.model.getActiveRewardState(chest);
    const isReady = state === TaskState.Ready;
    const cell = BindManager.bindItemCell(row.ui.itemCell);
    cell.setEntry(chest.reward[0]);
    // Only a locked chest's cell reacts to taps itself. Otherwise the tap is meant for the row,
    // which opens the chest or tells that it is already opened.
    cell.setClickable(state === TaskState.Open);
    if (isReady) cell.setColorEffect(READY_LIGHT);
    // Set for every state, so that the light of an earlier drawing goes out once the chest is
    // opened.
    cell.setColorEffectShow(isReady);
    cell.setEffectShow(isReady);
    row.ui.txtpoint.text = String(chest.point);
    row.setPages({ getctrl: state });
    row.addClickListener(() => {
      if (isReady) this.model.reqGetActiveReward();
      else if (state === TaskState.Claimed) RollTips.show(DynamicConfigData.Desc.Roll_Tip4);
    });
  }

  private claim({ id, ad }: Task, cell: UIObject) {
    const onClaimed = () => {
      const from = screenCenterOf(cell);
      IconFlyUtil.flyDiamand(FLYING_DIAMONDS, from, 0, ViewManager.getParentLayer(LayerDepth.Tips));
      this.DailyTask_activeUpdate();
    };
    // `ad` tells the server whether a video was watched. The callback redraws the points and
    // chests itself, since a claim sends no event for them, and it needs the window's parts, hence
    // `whileOpen`.
    this.model.reqGettReward(id, ad, this.whileOpen(onClaimed));
  }

  /**
   * Closes the window first, so that it doesn't cover the screen where the task is done.
   */
  private goTo({ id, windowId }: Task) {
    this.closeView();
    openTaskModule(windowId);
    showTaskHint(`dailyTaskClick${id}`);
  }
}
