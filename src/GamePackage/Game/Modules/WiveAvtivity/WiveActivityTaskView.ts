/*
 * Shows the current stage of an event: its tasks, reward, two figures, countdown and a button for
 * a gift pack. `_initUI` wires the buttons, then a model event redraws the whole window through
 * `ActWiveTaskView_update`, while a schedule refreshes just the times. A gift pack that appears
 * while the window is open is remembered in `isGiftNew` and offered once the reward popup closes.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  ActivityType,
  DynamicConfigData,
  fitWindowToList,
  ItemCell,
  ModelManager,
  openTaskModule,
  PathConfiger,
  resizeWindowPart,
  showFigure,
  showGoal,
  showTaskHint,
  TimeLib,
  windowOf,
} from "#game";
import type { Part } from "#uikit";

const FIGURE_SCALE = 0.48;
/**
 * Compared with the name in `view_close`, so it has to match the popup's view name exactly.
 */
const REWARD_POPUP = "AwardShowView";

export class WiveActivityTaskView extends windowOf("WiveAvtivity/WiveActivityTaskView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly model = ModelManager.WiveAvtivityModel;
  /** `homologousMark` of the pack on the gift button. */
  private gift?: number;
  /**
   * Set by `gift_change`, cleared by `view_close`.
   */
  private isGiftNew = false;
  /** Of the claim button's area. Only set while that area is collapsed. */
  private restoreHeight?: () => void;

  override init() {
    this.model.markSeen();
  }

  override _initUI() {
    const { load_bg, btn_close, btn_gift, btn_reward } = this.ui.win.ui;
    load_bg.url = PathConfiger.getBg("WiveBg.png");
    btn_close.addClickListener(() => this.closeView());
    btn_gift.addClickListener(() => this.showGift());
    btn_reward.addClickListener(() => this.model.reqReward());
    // Can stay lit, because `hasReward` and `makeRoom` decide whether the button's area is shown.
    btn_reward.ui.img_red.visible = true;
    // Must precede the first update. Otherwise `gift_change` would compare with undefined and take
    // a pack that was already there for a new one.
    this.gift = this.model.getCurGift();
    this.ActWiveTaskView_update();
    this.schedule(() => this.showTimes(), 1);
  }

  ActWiveTaskView_update() {
    // Once the event is over the window closes on the next frame, and nothing is drawn from its
    // data.
    if (!this.model.isOpen()) return this.closeViewNextFrame();
    this.drawStage();
    this.drawFigures();
    this.gift_change();
  }

  override get eventType() {
    return ActivityType.WiveTask;
  }

  private drawStage() {
    const { model } = this;
    const { win } = this.ui;
    const { title, desc, mainName, dialogue3, stageReward } = model.row;
    const { load_title, load_desc, rightWords, taskList, list_reward } = win.ui;
    load_title.ui.picture.url = PathConfiger.GetWiveIcon(title);
    load_title.ui.title.text = StringUtil.format(
      DynamicConfigData.Desc.wive_stage,
      StringUtil.transNumToChnNum(model.getStage()),
      mainName,
    );
    load_desc.url = PathConfiger.GetWiveIcon(desc);
    rightWords.ui.txt_right.text = dialogue3;
    taskList.fill(model.tasks, (row, task) => this.drawTask(row, task));
    ItemCell.fill(list_reward, stageReward);
    win.setPages({ hasReward: model.hasReward() ? "yes" : "no" });
    // The window is fitted to its tasks first; then the claim area is collapsed or restored.
    fitWindowToList(taskList);
    this.makeRoom(model.hasReward());
    this.showTimes();
  }

  /**
   * Safe to repeat with the same value: `??=` collapses the area only if no restore function is
   * held, and restoring clears it, so the height is neither removed nor added twice.
   */
  private makeRoom(isNeeded: boolean) {
    if (isNeeded) {
      this.restoreHeight?.();
      this.restoreHeight = undefined;
    } else this.restoreHeight ??= resizeWindowPart(this.ui.win.ui.claimRoom, 0);
  }

  private drawTask(row: Part<"WiveAvtivity/WiveTaskRow">, task: Tables["t_WiveTask"]) {
    const { name, progressBar, btn_get } = row.ui;
    name.text = task.name;
    showGoal(progressBar, this.model.doneOf(task), task.count);
    row.setPages({ state: this.model.isFinished(task) ? "done" : "open" });
    btn_get.addClickListener(() => {
      // This window closes before the task's module opens, and the hint comes last because it
      // belongs to that module.
      this.closeView();
      openTaskModule(task.windowId);
      showTaskHint(`dailyTaskClick${task.id}`);
    });
  }

  private drawFigures() {
    const { spine, spine2 } = this.model.row;
    const { spine_left, spine_right } = this.ui.win.ui;
    // `showFigure` may return nothing, so the skin is set only on figures that exist.
    for (const figure of [
      showFigure(spine_left, `Spine/${spine}`, FIGURE_SCALE),
      showFigure(spine_right, `Spine/${spine2}`, -FIGURE_SCALE),
    ])
      figure?.setSkin("kong");
  }

  /**
   * Runs on each redraw and then once per interval of the schedule, so it touches only texts and
   * pages that depend on time.
   */
  private showTimes() {
    const { model } = this;
    const { win } = this.ui;
    // A stage without its own end lasts until the event's end.
    const untilEnd = model.getCountTime() || ModelManager.ActivityModel.getLeftTimeSec(ActivityType.WiveTask);
    const untilAnnouncement = model.getPopCountTime();
    // The second element is the text, with a place for the remaining time. Without an announcement
    // it falls back to an empty string.
    const [, text = ""] = model.announcement ?? [];
    // While the announcement counts down it replaces the left figure's dialogue; at 0 the stage's
    // own line returns.
    win.ui.leftWords.ui.txt_left.text =
      untilAnnouncement > 0
        ? StringUtil.format(text, TimeLib.GetTimeFormatDay1(untilAnnouncement))
        : model.row.dialogue;
    win.setPages({ hasTime: untilEnd > 0 ? "yes" : "no" });
    win.ui.time.ui.txt_time.text = StringUtil.format(
      DynamicConfigData.Desc.Wive_Time,
      TimeLib.GetTimeFormatDay2(untilEnd),
    );
  }

  /**
   * Also runs as part of the full update. The button is hidden if there is no pack or no item for
   * it.
   */
  gift_change() {
    const { btn_gift } = this.ui.win.ui;
    const gift = this.model.getCurGift();
    const item = gift && ModelManager.GiftModel.getGiftItem(gift);
    btn_gift.visible = !!item;
    btn_gift.text = item ? item.name : "";
    // Stays true once set, until the popup closes. From pack 3 to pack 5 counts as new; from 3 to
    // none doesn't.
    this.isGiftNew ||= !!gift && gift !== this.gift;
    this.gift = gift;
  }

  view_close(_event: string, name: string) {
    // Other windows closing are ignored, so the offer doesn't cover the reward popup.
    if (name !== REWARD_POPUP || !this.isGiftNew) return;
    // Cleared before opening, so a later reward popup doesn't offer the same pack again.
    this.isGiftNew = false;
    this.showGift();
  }

  private showGift() {
    // Asks the model again on each call, so a pack that is gone by now opens nothing.
    const giftType = this.model.getCurGift();
    if (giftType)
      ViewManager.open("FirstRechargeNewGiftView2", { giftType, activityType: ActivityType.ResidentGift });
  }
}
