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

/** The contents of an opened egg or casket. */
export type OpenedPrize = Records["OpenedEgg"];

/** Seconds between showing the prizes of an automatic draw and the next draw. */
export const STEP_PAUSE = 0.6;

/** Base of games in which objects (eggs, caskets) hide prizes, and are opened one by one or all at once. */
export abstract class HiddenPrizesModel extends ActDrawModel {
  protected override drawsPerStep = 1;
  /** Icon on the button for automatic draws in the popup with found prizes. 0: the usual icon, 1: a hammer. */
  protected titleType = 0;

  /** Returns the contents of the egg or casket at this place; undefined while it is closed. */
  abstract getIndexReward(place: number): ResEntry | undefined;
  /** Whether the egg or casket at this place held a grand prize. */
  abstract isGreat(place: number): boolean;
  abstract getEggCloseUrl(): string;
  abstract getEggOpenUrl(): string;
  /** Opens a single egg or casket. */
  abstract openOne(place: number): void;

  refreshUiEvent() {
    Dispatcher.dispatchEvent("ActEggView_RefreshUi", this.activityType ?? 0);
  }

  /**
   * Called with the prizes from opened eggs or caskets. Boxes among the prizes, which would otherwise open at once,
   * stay closed until the player has seen all prizes.
   */
  protected onPrizesOpened(opened: readonly OpenedPrize[]) {
    this.run.stepSucceeded();
    const view = String(this.activityConfig?.view);
    if (!ViewManager.dispatchIfOpen(view, "ActEggView_reward", this.activityType ?? 0, opened))
      this.showMissedRewards(opened);
  }

  /** Shows the prizes from opened eggs or caskets in the reward popup, if the player left before seeing them. */
  showMissedRewards(opened: readonly OpenedPrize[]) {
    pauseBoxOpening(false);
    if (opened.length > 0) RollTips.showReward(mergeEntries(opened.flatMap(({ reward }) => reward)));
  }

  /** Shows the prizes from opened eggs or caskets in a popup that can start or continue automatic draws. */
  showOpened(rewards: readonly ResEntry[], canStartAuto: boolean, autoDes: string) {
    const cost = this.getStepCost();
    const qualityOf = ({ code }: ResEntry) => ItemConfiger.getQualityByCode(code);
    const finestFirst = mergeEntries(rewards).sort((a, b) => qualityOf(b) - qualityOf(a));
    const options = { delaytime: STEP_PAUSE, alwaysClose: true, titleType: this.titleType };
    this.showDraw({ model: this, rewards: finestFirst, cost, canStartAuto, autoDes, ...options });
  }

  /** Whether automatic draws can start. If not, the player is told why. */
  canRun() {
    return ModelManager.PlayerModel.isCostEnough(this.getStepCost());
  }
}
