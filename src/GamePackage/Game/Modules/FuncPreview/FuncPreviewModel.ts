import { BaseModel, Dispatcher, StringUtil } from "#core";
import {
  ModuleOpenConditionType as Condition,
  conditionProgress,
  DynamicConfigData,
  ModelManager,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    FuncPreviewModel: FuncPreviewModel;
  }
}

type Preview = NonNullable<(typeof DynamicConfigData.t_Preview)[number]>;

export enum PreviewState {
  Locked,
  Due,
  Collected,
}

const ORDER = [PreviewState.Due, PreviewState.Locked, PreviewState.Collected];

/** Kinds of unlock conditions that the client can check, each with a function that returns the player's progress. */
const progressFunctions: Partial<Record<Condition, () => number>> = {
  [Condition.MainTask]: () => conditionProgress(Condition.MainTask),
  [Condition.Chapter]: () => ModelManager.ChapterModel.ChapterId,
  [Condition.MineLevel]: () => conditionProgress(Condition.MineLevel),
  [Condition.ServerOpenDays]: () => ModelManager.ServerTimeModel.getOpenDay(),
  [Condition.Tower]: () => conditionProgress(Condition.Tower),
  [Condition.RoleLevel]: () => conditionProgress(Condition.RoleLevel),
  [Condition.Grade]: () => conditionProgress(Condition.Grade),
  [Condition.SexChange]: () => conditionProgress(Condition.SexChange),
};

/** Features that will be unlocked, and the small reward for unlocking each. */
export class FuncPreviewModel extends BaseModel {
  /** For each announced feature, whether the player has collected the reward for its unlocking. */
  private readonly reward = new Map<number, boolean>();
  /** Id of the current main task. */
  private task = 0;

  loginPlayerDataShare({ preview }: Records["PlayerBaseData"]) {
    this.mark(preview?.reward);
  }

  /** Updates the home button, which shows how many tasks are left until the next feature is unlocked. */
  MainTask_update() {
    const task = conditionProgress(Condition.MainTask);
    if (task === this.task) return;
    this.task = task;
    if (this.getFirst()?.condition[0].type === Condition.MainTask)
      Dispatcher.dispatchEvent("activity_update");
  }

  getRewardState(preview: Preview) {
    if (this.reward.get(preview.id)) return PreviewState.Collected;
    return this.getFuncState(preview) ? PreviewState.Due : PreviewState.Locked;
  }

  /** Whether the player has met the condition for unlocking the announced feature. */
  getFuncState({ condition: [first] }: Preview) {
    const getProgress = first && progressFunctions[first.type as Condition];
    return getProgress ? getProgress() >= first.value : false;
  }

  /**
   * Returns the announced features: first those with a reward to collect, then locked ones, then those whose reward was
   * collected.
   */
  getSortConfig() {
    const sortKey = (preview: Preview) => ORDER.indexOf(this.getRewardState(preview));
    return Object.values(DynamicConfigData.t_Preview).sort((a, b) => sortKey(a) - sortKey(b) || a.id - b.id);
  }

  getFirst(): Preview | undefined {
    return this.getSortConfig()[0];
  }

  canCollect(preview: Preview) {
    return this.getRewardState(preview) === PreviewState.Due;
  }

  isAllCollected() {
    const first = this.getFirst();
    return first !== undefined && this.getRewardState(first) === PreviewState.Collected;
  }

  /** Inserts the number of tasks that are left until the feature is unlocked into a text. */
  fillIn(text: string, { condition: [{ value }] }: Preview) {
    return StringUtil.format(text, value - conditionProgress(Condition.MainTask));
  }

  /** Collects the rewards of all unlocked features at once, not only of the one that the player has tapped. */
  reqGetReward(_id?: number, onDone?: () => void) {
    RPCReq.send("Preview_BatchGetReward", {}, ({ state }) => {
      this.mark(state);
      onDone?.();
      Dispatcher.dispatchEvent("funcPreview_updateFuncList");
    });
  }

  private mark(marks: Records["PreviewMark"][] = []) {
    for (const { key, value } of marks) this.reward.set(key, value);
  }
}
