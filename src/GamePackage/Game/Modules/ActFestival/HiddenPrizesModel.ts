import { Dispatcher, ViewManager } from "#core";
import {
  ActDrawModel,
  ItemConfiger,
  ModelManager,
  mergeEntries,
  pauseBoxOpening,
  type ResEntry,
  RollTips,
} from "#game";

declare global {
  interface EventNames {
    /** Places have opened, and how they do so is worth seeing. */
    ActEggView_reward: [type: number, opened: readonly OpenedPrize[]];
    ActEggView_RefreshUi: [type: number];
  }
}

/** What a place has hidden. */
export type OpenedPrize = Records["OpenedEgg"];

/** Seconds from what a step has brought to the next one. */
export const STEP_PAUSE = 0.6;

/** Things that hide a prize each, and are opened one by one or all at a stroke: eggs, caskets. */
export abstract class HiddenPrizesModel extends ActDrawModel {
  protected override drawsPerStep = 1;
  /** 1 where things are smashed: the button that goes on bears a hammer. */
  protected titleType = 0;

  /** What lies in a place, once that is open. */
  abstract getIndexReward(place: number): ResEntry | undefined;
  /** A great prize has lain there. */
  abstract isGreat(place: number): boolean;
  abstract getEggCloseUrl(): string;
  abstract getEggOpenUrl(): string;
  /** Opens a single one. */
  abstract openOne(place: number): void;

  protected update() {
    Dispatcher.dispatchEvent("ActEggView_RefreshUi", this.activityType ?? 0);
  }

  /** Until its prizes have been seen, boxes in the bag wait. */
  protected arrived(opened: readonly OpenedPrize[]) {
    this.run.stepSucceeded();
    const view = String(this.activityConfig?.view);
    if (!ViewManager.dispatchIfOpen(view, "ActEggView_reward", this.activityType ?? 0, opened))
      this.toastRewards(opened);
  }

  /** For whoever has left before all was seen. */
  toastRewards(opened: readonly OpenedPrize[]) {
    pauseBoxOpening(false);
    if (opened.length > 0) RollTips.showReward(mergeEntries(opened.flatMap(({ reward }) => reward)));
  }

  /** From its popup a run can begin, or goes on. */
  showOpened(rewards: readonly ResEntry[], canStartAuto: boolean, autoDes: string) {
    const cost = this.getStepCost();
    const qualityOf = ({ code }: ResEntry) => ItemConfiger.getQualityByCode(code);
    const finestFirst = mergeEntries(rewards).sort((a, b) => qualityOf(b) - qualityOf(a));
    const how = { delaytime: STEP_PAUSE, alwaysClose: true, titleType: this.titleType };
    this.showDraw({ model: this, rewards: finestFirst, cost, canStartAuto, autoDes, ...how });
  }

  /** A run may begin now; else the player hears why not. */
  canRun() {
    return ModelManager.PlayerModel.isCostEnough(this.getStepCost());
  }
}
