/*
 * Decides for each configured preview whether it is locked, due or collected, and sorts the
 * previews so that the most urgent comes first. Collected ids come from the login data and from
 * replies to the reward request, both through `mark`; whether a feature is unlocked is computed
 * anew from the player's progress at each call. The home button and the window read the same
 * sorted list, and events tell them when to read it again.
 */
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

/**
 * The window passes these numbers on as pages of its rows, so the order of the members matters
 * there. The order in the list comes from `ORDER` instead.
 */
export enum PreviewState {
  Locked,
  Due,
  Collected,
}

/**
 * The position in this array is the sort key: due 0, locked 1, collected 2.
 */
const ORDER = [PreviewState.Due, PreviewState.Locked, PreviewState.Collected];

/** Previews with other conditions stay locked. */
const progressFunctions: Partial<Record<Condition, () => number>> = {
  // These are functions, not values, so that progress is read at the time of each check and no
  // model is needed while the module loads.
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
  /** Whether it was collected, by id of the preview. */
  private readonly reward = new Map<number, boolean>();
  /** Id of the current main task. */
  private task = 0;

  loginPlayerDataShare({ preview }: Records["PlayerBaseData"]) {
    this.mark(preview?.reward);
  }

  /** The home button shows how many tasks are left until the next feature. */
  MainTask_update() {
    // The event may come without a change of the number, and then nothing is dispatched. Otherwise
    // the button needs a new text only if the first preview waits for a main task.
    const task = conditionProgress(Condition.MainTask);
    if (task === this.task) return;
    this.task = task;
    if (this.getFirst()?.condition[0].type === Condition.MainTask)
      Dispatcher.dispatchEvent("activity_update");
  }

  /**
   * The mark is checked before the progress, so a collected preview stays collected whatever the
   * progress says.
   */
  getRewardState(preview: Preview) {
    if (this.reward.get(preview.id)) return PreviewState.Collected;
    return this.getFuncState(preview) ? PreviewState.Due : PreviewState.Locked;
  }

  /**
   * Only the first condition counts. A preview without conditions, or with a type that has no
   * progress function, is never unlocked. Reaching the value is enough: progress 10 unlocks a
   * value of 10.
   */
  getFuncState({ condition: [first] }: Preview) {
    const getProgress = first && progressFunctions[first.type as Condition];
    return getProgress ? getProgress() >= first.value : false;
  }

  getSortConfig() {
    const sortKey = (preview: Preview) => ORDER.indexOf(this.getRewardState(preview));
    // `Object.values` makes a new array, so sorting leaves the configuration as it is. Equal
    // states are ordered by id: locked 3, collected 1 and due 7 become 7, 3, 1.
    return Object.values(DynamicConfigData.t_Preview).sort((a, b) => sortKey(a) - sortKey(b) || a.id - b.id);
  }

  getFirst(): Preview | undefined {
    return this.getSortConfig()[0];
  }

  canCollect(preview: Preview) {
    return this.getRewardState(preview) === PreviewState.Due;
  }

  /**
   * Collected previews are sorted last, so if the first is collected, all are. An empty table
   * gives false.
   */
  isAllCollected() {
    const first = this.getFirst();
    return first !== undefined && this.getRewardState(first) === PreviewState.Collected;
  }

  fillIn(text: string, { condition: [{ value }] }: Preview) {
    return StringUtil.format(text, value - conditionProgress(Condition.MainTask));
  }

  /** Collects the rewards of all unlocked features, whatever the id. */
  reqGetReward(_id?: number, onDone?: () => void) {
    // The marks are stored first, so both the callback and the listeners to the event already see
    // the new states.
    RPCReq.send("Preview_BatchGetReward", {}, ({ state }) => {
      this.mark(state);
      onDone?.();
      Dispatcher.dispatchEvent("funcPreview_updateFuncList");
    });
  }

  /**
   * Overwrites the marks of the given ids and keeps all others; missing data count as an empty
   * list.
   */
  private mark(marks: Records["PreviewMark"][] = []) {
    for (const { key, value } of marks) this.reward.set(key, value);
  }
}
