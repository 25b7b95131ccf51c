import { Dispatcher, ViewManager } from "#core";
import { RPCReq } from "#net";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import { RepeatUntilStopped } from "../UI/RepeatUntilStopped";
import { RollTips } from "../UI/RollTips";
import { ActTaskModel } from "./ActTaskModel";

declare global {
  interface EventNames {
    /** Automatic drawing of prizes has started or stopped. */
    ActEggView_refreshBtnAuto: [type: number | undefined];
    ActPrayLotteryRewardView_update: [result: DrawResult];
    ActTreasureViwe_records: [winners: readonly Records["DrawRecord"][] | undefined];
  }
}

export interface DrawResult {
  model?: ActDrawModel;
  rewards?: readonly ResEntry[];
  /** Of the next automatic draw. */
  cost?: readonly ResEntry[];
  /** Seconds until the next automatic draw. */
  delaytime?: number;
  /** The window with the results closes and opens again for each automatic draw. */
  alwaysClose?: boolean;
  /** `autoDes`, `titleType`: text and icon of the button that starts automatic draws. */
  autoDes?: string;
  titleType?: number;
  /** From the window with the results. */
  canStartAuto?: boolean;
}

type ListRequest = "Activity_Dunhuang_GetRecordList" | "Activity_PrayLottery_GetRecordList";

/** Boxes won in a draw would otherwise open at once and cover the results. */
export const pauseBoxOpening = (isHeld: boolean) =>
  ModelManager.PackModel.setPauseOpenBox(isHeld, "ActDrawModel");

export abstract class ActDrawModel extends ActTaskModel {
  /** Automatic draws. The window that shows the results calls `scheduleNextStep` for the next one. */
  readonly run = new RepeatUntilStopped({
    canContinue: () => ModelManager.PlayerModel.canPay(this.getStepCost()),
    step: () => this.sendWithBoxesPaused((failed) => this.sendDraw(true, failed)),
    onToggle: () => Dispatcher.dispatchEvent("ActEggView_refreshBtnAuto", this.activityType),
  });
  protected drawsPerStep = 10;

  /**
   * Setting it to true starts with a draw. It also turns off by itself, for example after a failure or when the player
   * closes the window with the results.
   */
  get auto() {
    return this.run.isOn;
  }
  set auto(isOn: boolean) {
    this.run.isOn = isOn;
  }

  /**
   * Some events ignore `isTen`, and choose the number of draws themselves. `failed` must be called if the request is
   * refused or lost.
   */
  protected abstract sendDraw(isTen: boolean, failed: () => void): void;

  abstract getCostList(draws: number): ResEntry[];

  getStepCost() {
    return this.getCostList(this.drawsPerStep);
  }

  /** Called for a tap on a draw button. */
  drawReward(isTen: boolean) {
    if (this.mayDraw()) this.sendWithBoxesPaused((failed) => this.sendDraw(isTen, failed));
  }

  /** By hand. Not while the last draw's prizes are still loading. */
  mayDraw() {
    if (this.auto) RollTips.show(DynamicConfigData.Desc.Koi_Desc13);
    return !this.auto && !ViewManager.isOpenView("ActPrayLotteryRewardView");
  }

  protected sendWithBoxesPaused(send: (failed: () => void) => void) {
    pauseBoxOpening(true);
    send(() => {
      this.auto = false;
      pauseBoxOpening(false);
    });
  }

  isCostEnough(draws: number, showTip = false) {
    return ModelManager.PlayerModel.isCostEnough(this.getCostList(draws), showTip);
  }

  protected showDraw(result: DrawResult) {
    this.run.stepSucceeded();
    const popup = "ActPrayLotteryRewardView";
    if (!ViewManager.dispatchIfOpen(popup, "ActPrayLotteryRewardView_update", result))
      ViewManager.open(popup, result);
  }

  protected requestWinners(request: ListRequest) {
    RPCReq.sendQuery(request, { activityType: this.activityType ?? 0 }, ({ recordList }) =>
      Dispatcher.dispatchEvent("ActTreasureViwe_records", recordList),
    );
  }
}
