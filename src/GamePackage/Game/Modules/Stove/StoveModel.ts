import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeCardType,
  RedManager,
  type ResEntry,
  RollTips,
} from "#game";
import { FileDataType } from "#login";
import { type AutoStoveInfo, defaultSettings, readSettings } from "./AutoStoveInfo";
import { QuickTapSeries } from "./QuickTapSeries";

declare global {
  interface Models {
    StoveModel: StoveModel;
  }
  interface RedDots {
    M_StoveUp: true;
  }
}

/**
 * If automatic refining stops this many times in a row without any piece better than the worn one, its filter counts as
 * too low.
 */
const MAX_WEAK_STOPS = 3;

export enum AutoRefineState {
  Off,
  /** Automatic refining runs: a batch of equipment was requested or is being made. */
  Running,
  /**
   * Automatic refining is paused while pieces of equipment are waiting to be worn or sold. It continues once none are
   * left.
   */
  Waiting,
}

/** Settings and state of automatic refining, and what the player can afford at the furnace. */
export class StoveModel extends BaseModel {
  autoInfo = defaultSettings();
  refining = AutoRefineState.Off;
  readonly taps = new QuickTapSeries();
  /** How many times in a row automatic refining has stopped for pieces that were all worse than the worn ones. */
  private weakStops = 0;

  Login_PlayerDataFinished() {
    this.chackRed();
    this.autoInfo = readSettings(FileCacheManager.getStringForKey(FileDataType.STOVE_AUTO_SAVE, ""));
  }

  Furnace_Info_Change() {
    this.chackRed();
  }

  money_change(_event: string, changed: Record<number, boolean> = {}) {
    if (changed[MoneyType.Gold]) this.chackRed();
  }

  /**
   * Called when automatic refining stops because its filter has kept pieces. `isAnyBetter`: whether one of them is
   * better than the worn piece.
   */
  noteStop(isAnyBetter: boolean) {
    this.weakStops = isAnyBetter ? 0 : this.weakStops + 1;
  }

  /**
   * Whether the filter of automatic refining lets too many weak pieces through. The windows for new pieces then suggest
   * a higher one.
   */
  get isFilterLow() {
    return this.weakStops >= MAX_WEAK_STOPS;
  }

  getAutoStoveInfo() {
    return this.autoInfo;
  }

  setAutoStoveInfo(settings: AutoStoveInfo) {
    this.weakStops = 0;
    this.autoInfo = settings;
    FileCacheManager.setStringForKey(FileDataType.STOVE_AUTO_SAVE, JSON.stringify(settings));
  }

  /** Price of making one piece of equipment in the furnace. */
  get cost() {
    return DynamicConfigData.t_FurnaceConst[0].consume[0];
  }

  /** Whether the player can pay for a whole batch of equipment from the furnace. */
  checkConsume(showTip = false) {
    return this.canPay(this.cost, this.autoInfo.autoMaxCount, showTip);
  }

  canPay(price: ResEntry, times = 1, showTip = true) {
    return ModelManager.PlayerModel.checkCostEnough({ ...price, amount: price.amount * times }, showTip);
  }

  /**
   * Whether the server, and not the client, filters the equipment from automatic refining. It does so in the first days
   * after the server's opening.
   */
  isLimitAuto() {
    return (
      ModelManager.ServerTimeModel.getOpenDay() + 1 < DynamicConfigData.t_FurnaceConst[0].ServiceOpeningDays
    );
  }

  /** Whether the furnace may make equipment automatically. The refining card unlocks this early. */
  mayAutoRefine(showTip = false) {
    return this.hasRefiningCard() || ModuleUtil.moduleOpen(ModuleId.StoveAuto.id, showTip);
  }

  hasRefiningCard() {
    return ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Lian_qi);
  }

  get isAutoRunning() {
    return this.refining === AutoRefineState.Running;
  }

  /** Whether automatic refining is paused until no new equipment is waiting for the player's decision. */
  get isOnHold() {
    return this.refining === AutoRefineState.Waiting;
  }

  /** Ends automatic refining, whatever it is doing at the moment. */
  endRun() {
    Dispatcher.dispatchEvent("Stove_Begin_Stop");
  }

  /** Starts the next batch of automatic refining if the player can pay for it; otherwise ends it. */
  continueRun() {
    if (this.checkConsume()) return Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    RollTips.show(DynamicConfigData.Desc.stove_ticketId_tips4);
    this.endRun();
  }

  /**
   * `true` pauses automatic refining until no new equipment is waiting for the player's decision. `false` switches
   * refining off if it is paused, and otherwise does nothing.
   */
  setOnHold(isOnHold: boolean) {
    if (isOnHold) this.refining = AutoRefineState.Waiting;
    else if (this.isOnHold) this.refining = AutoRefineState.Off;
  }

  /** Seconds until the furnace upgrade ends; 0 if none is running or its time is over. */
  get secondsLeft() {
    const { upTime = 0 } = ModelManager.EquipModel.getFurnaceInfo();
    return Math.max(0, Math.ceil((upTime - ModelManager.ServerTimeModel.getServerTimeMS()) / 1000));
  }

  chackRed() {
    const { EquipModel } = ModelManager;
    const { level, consume, consumeStage } = EquipModel.furnaceLevel;
    const canUpgrade = level + 1 in DynamicConfigData.t_FurnaceUp && this.secondsLeft === 0;
    const isBought = EquipModel.getFurnaceInfo().stage === consumeStage;
    RedManager.updateValue("M_StoveUp", canUpgrade && (isBought || this.canPay(consume[0], 1, false)));
  }
}
