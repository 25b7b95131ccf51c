import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { BindManager } from "../../FMVC/Core/BindManager";
import { ModelManager } from "../../FMVC/Core/ModelManager";
import { binderOf } from "../../FMVC/Core/viewBaseClasses";
import type { TaskProgress } from "../../Types/TaskProgress";
import { rewardState, TaskState } from "../../Types/TaskRecord";
import { showGoal } from "../progressBars";
import { RollTips } from "../RollTips";
import { ItemCell, type ShownEntry } from "./ItemCell";
import { TapTag } from "./Widget";

interface ShownTask {
  task: { recordId: number; count: number; reward: readonly ShownEntry[] };
  /** Of the feature to which the task belongs. */
  records: TaskProgress;
  text: string;
  /** Beside the progress bar, such as the points earned. */
  note?: string;
  /** Called when a finished task's row is tapped. */
  claim(): void;
  /** Opens the screen where the task can be done. */
  go?(): void;
  goTitle?: string;
  /** Replaces `claim` if the reward needs a video: plays it, then claims the reward. */
  watch?(): void;
  /** Why the reward can't be claimed, even if the task is finished. */
  lockReason?: string;
}

/** Between the parts of a row, in UI units. */
const GAP = 14;
/** With a note beside the progress bar. */
const BAR_WIDTH = 196;

export class TaskRow extends binderOf("UIPublic/TaskRow") {
  setData({ task, records, text, note = "", claim, go, goTitle, watch, lockReason }: ShownTask) {
    const { Desc } = DynamicConfigData;
    const { btn_get, btn_video } = this.ui;
    const state = lockReason ? TaskState.Open : records.stateOf(task);
    const [isOpen, isReady] = [TaskState.Open, TaskState.Ready].map((each) => each === state);
    this.setPages({ state });
    this.showReward(task.reward, isReady);
    this.showTexts(text, note);
    const done = records.doneOf(task);
    const isWaiting = isOpen && !go && !watch;
    showGoal(this.ui.progressBar, done, task.count);
    this.ui.progressBar.visible = !isWaiting;
    this.showWaiting(isWaiting, done, task.count, lockReason);

    btn_get.visible = !watch && (isReady || (isOpen && !!go));
    btn_get.text = isReady ? Desc.task_claim : (goTitle ?? Desc.task_go);
    btn_get.addClickListener(() => isOpen && go?.());
    btn_video.visible = !!watch && (isOpen || isReady);
    btn_video.grayed = !isReady;
    btn_video.ui.img_red.visible = false;
    btn_video.addClickListener(() => isReady && watch?.());
    ModelManager.PrivilegeModel.setIconAd(btn_video);
    this.addClickListener(() => {
      if (isReady && !watch) claim();
      else if (isWaiting) RollTips.show(Desc.common_nofinish);
    }, TapTag.cell);
  }

  /** For an open task whose row has no button. */
  private showWaiting(isWaiting: boolean, done: number, count: number, text = `${done}/${count}`) {
    const { thinBar, txt_open } = this.ui;
    thinBar.visible = txt_open.visible = isWaiting;
    thinBar.max = count;
    thinBar.value = done;
    txt_open.text = text;
  }

  private showReward(reward: readonly ShownEntry[], isReady: boolean) {
    const { list_reward } = this.ui;
    ItemCell.fill(list_reward, reward);
    for (const row of list_reward.getRows()) BindManager.bindItemCell(row.ui.itemCell).setClickable(!isReady);
    list_reward.resizeToFit();
  }

  /** Between the rewards and the button. */
  private showTexts(text: string, note: string) {
    const { list_reward, txt_name, txt_note, progressBar, thinBar, btn_get } = this.ui;
    const left = list_reward.x + list_reward.width + GAP;
    const width = btn_get.x - GAP - left;
    txt_name.text = text;
    txt_note.text = note;
    progressBar.width = thinBar.width = note ? BAR_WIDTH : width;
    txt_name.width = width;
    txt_name.x = progressBar.x = thinBar.x = left;
    txt_note.x = left + BAR_WIDTH + GAP;
    txt_note.width = width - BAR_WIDTH - GAP;
  }
}

export class ClaimCell extends binderOf("UIPublic/ClaimCell") {
  setData(entry: ShownEntry, state: TaskState, claim: () => void) {
    const isReady = state === TaskState.Ready;
    const cell = BindManager.bindItemCell(this.ui.itemCell);
    cell.setEntry(entry);
    cell.setClickable(!isReady);
    this.setPages({ state });
    this.addClickListener(() => isReady && claim(), TapTag.cell);
  }
}

/** The server's record. */
interface Pass {
  /** Threshold of the last step whose free rewards were claimed; `seniorLevel` is for the premium ones. */
  commonLevel?: number;
  seniorLevel?: number;
  /** The player has bought the premium rewards. */
  isSenior?: boolean;
}

interface PassStep {
  threshold: number;
  /** Shown instead of the threshold. */
  title?: string;
  /** Of the threshold, shown below it, such as 关 (chapters). */
  unit?: string;
  free: readonly ShownEntry[];
  premium: readonly ShownEntry[];
}

export class PassRow extends binderOf("UIPublic/PassRow") {
  setData(
    { threshold, title, unit = "", free, premium }: PassStep,
    pass: Pass,
    reached: number,
    claim: () => void,
  ) {
    const { levelItem, list_reward1, list_reward2 } = this.ui;
    const isReached = reached >= threshold;
    const stateOf = (claimed = 0) => rewardState(isReached, claimed >= threshold);
    this.setPages({ reached: isReached ? "yes" : "no" });
    levelItem.ui.title.text = title ?? String(threshold);
    levelItem.ui.txt_unit.text = unit;
    levelItem.setPages({ unit: unit ? "some" : "none" });
    const fill = (list: typeof list_reward1, entries: readonly ShownEntry[], state: TaskState) =>
      list.fill(entries, (row, entry) => BindManager.bindClaimCell(row).setData(entry, state, claim));
    fill(list_reward1, free, stateOf(pass.commonLevel));
    fill(list_reward2, premium, pass.isSenior ? stateOf(pass.seniorLevel) : TaskState.Open);
  }
}
