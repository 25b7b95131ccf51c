/*
 * Shows the current and the next grade with their attributes, the tasks in between, and bars for
 * qi and career. `drawGrades` redraws everything, while `GradeView_update` and `Grade_updateExp`
 * are also event handlers that refresh just the tasks or the bars. All state comes from
 * GradeModel, so a tap only sends a request, and the display follows through the model's events.
 */
import { Dispatcher, LayerDepth, StringUtil } from "#core";
import {
  BigNumUtil,
  BindManager,
  DynamicConfigData,
  MathUtil,
  ModelManager,
  playEffect,
  RedManager,
  RollTips,
  showGoal,
  TaskConfiger,
  TaskState,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { GradeState } from "./GradeModel";
import { listGradeAttributes } from "./listGradeAttributes";

/** Seconds between two taps on the button for the next grade. */
const TAP_BLOCK = 1;
/** UI units by which each step of the staircase is further right than the one below. */
const STEP_OFFSET = 32;
/** Of the progress bar towards the next career change. */
const MIN_PERCENT = 5;

/** The current and the next grade, and the tasks between them as steps. */
export class GradeView extends windowOf("MainTask/GradeView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;
  protected override backgroundPath = "Bg/GradeView_bg.png";
  private readonly model = ModelManager.GradeModel;

  override _initUI() {
    Dispatcher.dispatchEvent("openView_mark", this._viewName);
    this.ui.scene.ui.bg_icon.url = this.backgroundPath;
    this.ui.btn_upgrade.addClickListener(() => this.levelUp());
    this.drawGrades();
  }

  /**
   * Only ties the dot to its key. GradeModel decides when it is on.
   */
  override _addRed() {
    RedManager.register("M_Grade_up", this.ui.btn_upgrade.ui.img_red);
  }

  GradeView_update() {
    const { tasks } = this.model;
    this.ui.taskList.fill(tasks, (row, task, index) => {
      // The width starts from `sourceWidth`, so repeated fills don't add up. With three tasks the
      // rows become 64, 32 and 0 units wider, from first to last.
      row.width = row.sourceWidth + STEP_OFFSET * (tasks.length - 1 - index);
      this.drawTask(row, task);
    });
    this.setPages({ state: this.model.checkCanLevelUp() });
    this.ui.scene.setPages({ state: this.model.isMaxLevel() ? "highest" : "rising" });
  }

  Grade_updateExp() {
    const { Desc } = DynamicConfigData;
    const { isMax, curLv, nextLv } = this.model.getNextTransferLv();
    const qi = [this.model.getCurExp(), this.model.grade?.cost].map(MathUtil.toMoneyStr);
    const percent = this.model.getExpPercent();
    // The percentage isn't limited, so with more qi than needed the bar gets a value above 100.
    showBar(this.ui.qi, Desc.duty_qi, percent, qi.join("/"));
    this.ui.qi.ui.step.setPages({ state: percent < 100 ? "open" : "reached" });
    // No further career change is left, so there is no next level to compare with, and the bar is
    // simply full.
    if (isMax) return showBar(this.ui.transfer, Desc.duty_desc3, 100, "MAX");
    // Keeps a small piece of the bar filled at low levels: level 1 of 30 is about 3 percent and is
    // raised to 5.
    const levelPercent = Math.max(MIN_PERCENT, BigNumUtil.getPercent(curLv, nextLv));
    const levelText = Desc.duty_career + StringUtil.format(Desc.duty_desc2, nextLv);
    showBar(this.ui.transfer, levelText, levelPercent, `${curLv}/${nextLv}`);
  }

  /** The career's progress bar depends on it. */
  player_updateLevel() {
    this.Grade_updateExp();
  }

  Grade_updateData() {
    this.drawGrades();
  }

  private drawGrades() {
    const { scene, oldList, curList } = this.ui;
    const { grade, nextGrade } = this.model;
    BindManager.bindDutyName(scene.ui.oldTitle).setData(grade, true);
    // At the highest grade the current title fills this place, too, while the attribute list below
    // receives undefined.
    BindManager.bindDutyName(scene.ui.curTitle).setData(nextGrade ?? grade, true);
    listGradeAttributes(oldList, grade, "now");
    listGradeAttributes(curList, nextGrade, "next");
    this.GradeView_update();
    this.Grade_updateExp();
  }

  private drawTask(row: Part<"MainTask/GradeTask">, task: Tables["t_GradeTask"]) {
    const { itemCell, progressBar, txt_name, effect, step } = row.ui;
    const state = this.model.records.stateOf(task);
    const isClaimable = state === TaskState.Ready;
    const reward = BindManager.bindItemCell(itemCell);
    reward.setEntry(task.reward[0]);
    // While a reward can be claimed, the item cell doesn't take taps itself, so that tapping it
    // can claim the reward as part of the row.
    reward.setClickable(!isClaimable);
    for (const part of [row, step]) part.setPages({ state });
    txt_name.text = TaskConfiger.getTaskDesc(task, task.name);
    showGoal(progressBar, this.model.records.doneOf(task), task.count);
    if (isClaimable) playEffect(effect, "Spine/UI/jinji_texiao", "animation", true);
    // `isClaimable` is fixed when the row is drawn. `GradeView_update` draws the rows again after
    // each change of a task, which renews it.
    row.addClickListener(() => isClaimable && this.model.reqGettReward(task.recordId));
  }

  private levelUp() {
    // Covers open tasks and the highest grade. Missing qi isn't noticed here, so the request is
    // still sent and the server decides.
    if (this.model.checkCanLevelUp() !== GradeState.Ready)
      return RollTips.show(DynamicConfigData.Desc.duty_desc1);
    this.ui.btn_upgrade.touchable = false;
    // The button returns after a fixed time and not with the reply, so it also becomes usable
    // again if the request fails.
    this.scheduleOnce(() => (this.ui.btn_upgrade.touchable = true), TAP_BLOCK);
    this.model.reqLevelUp(
      this.whileOpen(() => {
        // The model has already stored the new grade at this point. If that was the last one, the
        // window closes without the effect.
        if (this.model.isMaxLevel()) return this.closeView();
        playEffect(this.ui.scene.ui.up_effectLoader, "Spine/UI/p7_touxian_shengji", "animation");
        this.ui.scene.play("risen");
      }),
    );
  }
}

/**
 * Used for both the qi bar and the career bar, whose parts share these three elements. The caller
 * supplies the finished text and percentage.
 */
function showBar(
  { ui }: Part<"MainTask/GradeBar" | "MainTask/GradeStep">,
  what: string,
  percent: number,
  title: string,
) {
  ui.txt_Des.text = what;
  ui.progress.value = percent;
  ui.progress.ui.title.text = title;
}
