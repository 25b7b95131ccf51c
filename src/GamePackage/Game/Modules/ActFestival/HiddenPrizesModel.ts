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
    /** Sent when eggs or caskets were opened, so that the screen animates them. */
    ActEggView_reward: [type: number, opened: readonly OpenedPrize[]];
    ActEggView_RefreshUi: [type: number];
  }
}

export type OpenedPrize = Records["OpenedEgg"];

/** Seconds between an automatic draw's prizes and the next draw. */
export const STEP_PAUSE = 0.6;

/** Base of games in which objects (eggs, caskets) hide prizes, and are opened one by one or all at once. */
export abstract class HiddenPrizesModel extends ActDrawModel {
  protected override drawsPerStep = 1;
  /** Icon on the popup's button for automatic draws. 0: the usual one, 1: a hammer. */
  protected titleType = 0;

  /** Undefined while the egg or casket is closed. */
  abstract getIndexReward(place: number): ResEntry | undefined;
  /** Whether a grand prize was found at this place. */
  abstract isGreat(place: number): boolean;
  abstract getEggCloseUrl(): string;
  abstract getEggOpenUrl(): string;
  abstract openOne(place: number): void;

  refreshUiEvent() {
    Dispatcher.dispatchEvent("ActEggView_RefreshUi", this.activityType ?? 0);
  }

  protected onPrizesOpened(opened: readonly OpenedPrize[]) {
    this.run.stepSucceeded();
    const view = String(this.activityConfig?.view);
    if (!ViewManager.dispatchIfOpen(view, "ActEggView_reward", this.activityType ?? 0, opened))
      this.showMissedRewards(opened);
  }

  /** Also lets boxes in the player's bag open again, so call it even if nothing was missed. */
  showMissedRewards(opened: readonly OpenedPrize[]) {
    pauseBoxOpening(false);
    if (opened.length > 0) RollTips.showReward(mergeEntries(opened.flatMap(({ reward }) => reward)));
  }

  /** In a popup. */
  showOpened(rewards: readonly ResEntry[], canStartAuto: boolean, autoDes: string) {
    const cost = this.getStepCost();
    const qualityOf = ({ code }: ResEntry) => ItemConfiger.getQualityByCode(code);
    const finestFirst = mergeEntries(rewards).sort((a, b) => qualityOf(b) - qualityOf(a));
    const options = { delaytime: STEP_PAUSE, alwaysClose: true, titleType: this.titleType };
    this.showDraw({ model: this, rewards: finestFirst, cost, canStartAuto, autoDes, ...options });
  }

  /** If not, the player is told why. */
  canRun() {
    return ModelManager.PlayerModel.isCostEnough(this.getStepCost());
  }
}
