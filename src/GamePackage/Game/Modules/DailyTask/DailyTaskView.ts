import { Dispatcher, LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BindManager,
  DynamicConfigData,
  doneOf,
  IconFlyUtil,
  ModelManager,
  ModuleId,
  middleOf,
  openTaskModule,
  RecordType,
  RollTips,
  showProgress,
  showTheWay,
  TaskState,
  TimeLib,
  Video,
  watchVideo,
  windowOf,
} from "#game";
import type { Part, UIObject } from "#uikit";

type Task = Tables["t_TaskDaily"];

const FLYING_DIAMONDS = 5;
/** The quality whose light shines around a chest that can be opened. */
const READY_LIGHT = 5;

/** The day's tasks below the chests that their points open. */
export class DailyTaskView extends windowOf("DailyTask/DailyTaskView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.DailyTaskModel;

  override _initUI() {
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    const { bar_active, taskList, more } = this.ui.win.ui;
    bar_active.max = this.model.chests.at(-1)?.point ?? 1;
    taskList.setArrow({ bottomArrowp: more });
    this.schedule(() => this.showTimeLeft(), 1);
    this.showTimeLeft();
    this.DailyTask_update();
    this.DailyTask_activeUpdate();
  }

  DailyTask_update() {
    this.ui.win.ui.taskList.fill(this.model.tasks, (row, task) => this.drawTask(row, task));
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

  private drawTask(row: Part<"DailyTask/DailyTaskRow">, task: Task) {
    const { itemCell, name, progressBar, txtactive, buttons } = row.ui;
    const { btn_get, btn_video, btn_share } = buttons.ui;
    const state = this.model.stateOf(task);
    const isReady = state === TaskState.Ready;
    const kind = task.recordType === RecordType.WeChatShare ? "share" : task.ad === 1 ? "video" : "plain";
    const done = doneOf(this.model.getTaskRecordsData(task.recordId), task.count);
    row.turn({ state, ad: kind });
    BindManager.bindItemCell(itemCell).setLine(task.reward[0]);
    name.text = StringUtil.format(task.name, task.count);
    txtactive.text = StringUtil.format(DynamicConfigData.Desc.dailyTask_points, task.activeValue);
    showProgress(progressBar, done, task.count);

    btn_share.visible = kind === "share" && !isReady;
    btn_video.visible = kind === "video";
    btn_get.visible = !btn_share.visible && !btn_video.visible;
    btn_get.turn({ state: isReady ? "finished" : "open" });
    btn_video.grayed = !isReady;
    btn_video.touchable = btn_video.ui.img_red.visible = isReady;
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    btn_get.addClickListener(() => (isReady ? this.claim(task, itemCell) : this.goTo(task)));
    btn_video.addClickListener(() => {
      if (!this.model.isClaiming) watchVideo(Video.DailyTask, () => this.claim(task, itemCell));
    });
    btn_share.addClickListener(() => openTaskModule(ModuleId.ActShare.id));
  }

  private drawChest(row: Part<"DailyTask/DailyChest">, chest: Tables["t_TaskDailyBox"]) {
    const state = this.model.getActiveRewardState(chest);
    const isReady = state === TaskState.Ready;
    const cell = BindManager.bindItemCell(row.ui.itemCell);
    cell.setLine(chest.reward[0]);
    cell.setClickable(state === TaskState.Open);
    if (isReady) cell.setColorEffect(READY_LIGHT);
    cell.setColorEffectShow(isReady);
    cell.setEffectShow(isReady);
    row.ui.txtpoint.text = String(chest.point);
    row.turn({ getctrl: state });
    row.addClickListener(() => {
      if (isReady) this.model.reqGetActiveReward();
      else if (state === TaskState.Claimed) RollTips.show(DynamicConfigData.Desc.Roll_Tip4);
    });
  }

  private claim({ id, ad }: Task, cell: UIObject) {
    const claimed = () => {
      const from = middleOf(cell);
      IconFlyUtil.flyDiamand(FLYING_DIAMONDS, from, 0, ViewManager.getParentLayer(LayerDepth.Tips));
      this.DailyTask_activeUpdate();
    };
    this.model.reqGettReward(id, ad, this.whileOpen(claimed));
  }

  private goTo({ id, windowId }: Task) {
    this.closeView();
    openTaskModule(windowId);
    showTheWay(`dailyTaskClick${id}`);
  }
}
