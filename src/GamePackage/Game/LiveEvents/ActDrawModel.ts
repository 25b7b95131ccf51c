import { Dispatcher, ViewManager } from "#core";
import { RPCReq } from "#net";
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import { ModelManager } from "../FMVC/Core/ModelManager";
import type { ResEntry } from "../Types/ResEntry";
import { AutoRepeat } from "../UI/AutoRepeat";
import { RollTips } from "../UI/RollTips";
import { ActTaskModel } from "./ActTaskModel";

declare global {
  interface EventNames {
    /** A run has begun or ended. */
    ActEggView_refreshBtnAuto: [type: number | undefined];
    ActPrayLotteryRewardView_update: [result: DrawResult];
    ActTreasureViwe_records: [winners: readonly Records["DrawRecord"][] | undefined];
  }
}

/** What a draw has brought, and how it may go on by itself. */
export interface DrawResult {
  model?: ActDrawModel;
  rewards?: readonly ResEntry[];
  /** Of a step. */
  cost?: readonly ResEntry[];
  /** Seconds to the next step. */
  delaytime?: number;
  /** Each step opens the window anew. */
  alwaysClose?: boolean;
  /** The title of the button that lets it go on, and the page of that button. */
  autoDes?: string;
  titleType?: number;
  /** It is offered although nothing goes on yet. */
  canStartAuto?: boolean;
}

type ListRequest = "Activity_Dunhuang_GetRecordList" | "Activity_PrayLottery_GetRecordList";

/** Boxes that a draw brings wait until the last of its windows has closed. */
export const pauseBoxOpening = (isHeld: boolean) =>
  ModelManager.PackModel.setPauseOpenBox(isHeld, "ActDrawModel");

/** The model of an event in which things are drawn. */
export abstract class ActDrawModel extends ActTaskModel {
  /** Draws of ten go on by themselves. The windows that show what they bring say when. */
  readonly run = new AutoRepeat({
    canContinue: () => ModelManager.PlayerModel.isCostEnough(this.getStepCost(), false),
    step: () => this.drawOnly((failed) => this.sendDraw(true, failed)),
    onToggle: () => Dispatcher.dispatchEvent("ActEggView_refreshBtnAuto", this.activityType),
  });
  protected drawsPerStep = 10;

  /** Turned on it draws, and is off after a failure or when the window of what it brings closes. */
  get auto() {
    return this.run.isOn;
  }
  set auto(isOn: boolean) {
    this.run.isOn = isOn;
  }

  /** Sends a draw, or ten at once. `failed` must run when it is refused or lost. */
  protected abstract sendDraw(isTen: boolean, failed: () => void): void;

  /** What one draw or ten cost. */
  abstract getCostList(draws: number): ResEntry[];

  /** What the next step of a run costs. */
  getStepCost() {
    return this.getCostList(this.drawsPerStep);
  }

  /** By hand. */
  drawReward(isTen: boolean) {
    if (this.mayDraw()) this.drawOnly((failed) => this.sendDraw(isTen, failed));
  }

  /** Nobody draws by hand beside a run; they are told. */
  mayDraw() {
    if (this.auto) RollTips.show(DynamicConfigData.Desc.Koi_Desc13);
    return !this.auto;
  }

  protected drawOnly(send: (failed: () => void) => void) {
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

  protected askForWinners(request: ListRequest) {
    RPCReq.sendQuery(request, { activityType: this.activityType ?? 0 }, ({ recordList }) =>
      Dispatcher.dispatchEvent("ActTreasureViwe_records", recordList),
    );
  }
}
