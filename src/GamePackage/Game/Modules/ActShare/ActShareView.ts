import { LayerDepth, StringUtil } from "#core";
import {
  ColorUtil,
  DynamicConfigData,
  ItemCell,
  ModelManager,
  ShareData,
  showGoal,
  TaskState,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import type { Part } from "#uikit";
import { globals } from "../../../../main/globals";
import type { ShareTask } from "./ActShareModel";

const COUNTS_INVITATIONS = 1;

export class ActShareView extends windowOf("ActShare/ActShareView") {
  declare _args: { extraParams?: { fromTask?: boolean } };
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.ActShareModel;

  override _initUI() {
    const { btn_close, loader_bg } = this.ui.win.ui;
    loader_bg.url = "UI/ActShare/bg.png";
    btn_close.addClickListener(() => this.closeView());
    this.model.markOpened();
    this.shareCode_dataUpdate();
  }

  shareCode_dataUpdate() {
    const tasks = this.model.getShowContent()?.tasks as ShareTask[] | undefined;
    if (!tasks) return;
    const isDone = (task: ShareTask) => Number(this.model.stateOf(task) === TaskState.Claimed);
    const sorted = tasks.toSorted((a, b) => isDone(a) - isDone(b) || a.id - b.id);
    this.ui.win.ui.list_task.fill(sorted, (row, task, i) => this.draw(row, task, i === 0));
  }

  private draw(row: Part<"ActShare/ShareRow">, task: ShareTask, isFirst: boolean) {
    const { btn_get, btn_share, list_reward, progress, task_desc, txt_num } = row.ui;
    const state = this.model.stateOf(task);
    const isShown = isFirst && state === TaskState.Open && this._args.extraParams?.fromTask;
    row.setPages({ typeCtrl: state, handCtrl: isShown ? "shown" : "none" });
    const done = this.model.getTaskInfoById(task.id)?.finishTimes ?? 0;
    const progressText = StringUtil.format(DynamicConfigData.Desc.actShare_times, done, task.times);
    showGoal(progress, done, task.times, progressText);
    task_desc.text = task.name;
    txt_num.text = this.countOf(task);
    ItemCell.fill(list_reward, task.reward);
    btn_get.ui.img_red.visible = state === TaskState.Ready;
    btn_get.addClickListener(() => this.model.getShareReward(this.model.activityType, task.id));
    btn_share.addClickListener(() =>
      SDKUtil.wxShare(ShareData.shareUrl[globals.__AGENT_CODE__] ?? ShareData.shareUrl.defaultAgent),
    );
  }

  private countOf({ id, type, times, value = 0 }: ShareTask) {
    const { actShareCode_tips, actShareCode_tips2 } = DynamicConfigData.Desc;
    if (type !== COUNTS_INVITATIONS)
      return StringUtil.format(actShareCode_tips2, Math.min(this.model.newcomers, value), value);
    const left = times - (this.model.getTaskInfoById(id)?.rewardTimes ?? 0);
    return StringUtil.format(actShareCode_tips, ColorUtil.textColorStr[left > 0 ? "green" : "red"], left);
  }
}
