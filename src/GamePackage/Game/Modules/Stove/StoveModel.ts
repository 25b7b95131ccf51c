import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import { Clock } from "#engine";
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

declare global {
  interface Models {
    StoveModel: StoveModel;
  }
  interface RedDots {
    M_StoveUp: true;
  }
}

/** Stops for weaker pieces after which the filter is taken to be too low. */
const PATIENCE = 3;

/** Where automatic refining stands. */
export enum AutoRefineState {
  Off,
  /** A batch is asked for, or in the fire. */
  Running,
  /** Pieces wait to be worn or sold. Once none does, it goes on. */
  Waiting,
}

/** The settings and the state of automatic refining, and what the player can afford at the furnace. */
export class StoveModel extends BaseModel {
  autoInfo = defaultSettings();
  refining = AutoRefineState.Off;
  private tappedAt = Number.NEGATIVE_INFINITY;
  /** So many times running it has stopped for weaker pieces alone. */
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

  /** Automatic refining has stopped for pieces that passed the filter. */
  noteStop(isAnyBetter: boolean) {
    this.weakStops = isAnyBetter ? 0 : this.weakStops + 1;
  }

  /** The filter lets too much through: whoever decides about the pieces reads where it is raised. */
  get isFilterLow() {
    return this.weakStops >= PATIENCE;
  }

  getAutoStoveInfo() {
    return this.autoInfo;
  }

  setAutoStoveInfo(settings: AutoStoveInfo) {
    this.weakStops = 0;
    this.autoInfo = settings;
    FileCacheManager.setStringForKey(FileDataType.STOVE_AUTO_SAVE, JSON.stringify(settings));
  }

  /** The furnace was tapped, or a training card, above which its pieces come too. */
  noteTap() {
    this.tappedAt = Clock.now();
  }

  /**
   * Quick taps go on when a window has come over what they were for, and aren't meant for that: whether a tap on the
   * window follows one of them within so many seconds.
   */
  isStrayTap(within: number) {
    const isStray = Clock.now() - this.tappedAt < within;
    if (isStray) this.noteTap();
    return isStray;
  }

  /** Of one piece. */
  get cost() {
    return DynamicConfigData.t_FurnaceConst[0].consume[0];
  }

  /** Whether there is the money for a whole batch. */
  checkConsume(tellsShortage = false) {
    return this.canPay(this.cost, this.autoInfo.autoMaxCount, tellsShortage);
  }

  canPay(price: ResEntry, times = 1, tellsShortage = true) {
    return ModelManager.PlayerModel.checkCostEnough(
      { ...price, amount: price.amount * times },
      tellsShortage,
    );
  }

  /** In a server's first days it sorts the batches itself. */
  isLimitAuto() {
    return (
      ModelManager.ServerTimeModel.getOpenDay() + 1 < DynamicConfigData.t_FurnaceConst[0].ServiceOpeningDays
    );
  }

  /** The refining card opens it early. */
  mayAutoRefine(tellsLock = false) {
    return this.hasRefiningCard() || ModuleUtil.moduleOpen(ModuleId.StoveAuto.id, tellsLock);
  }

  hasRefiningCard() {
    return ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Lian_qi);
  }

  get isAutoRunning() {
    return this.refining === AutoRefineState.Running;
  }

  /** It goes on once no pieces wait any more. */
  get isOnHold() {
    return this.refining === AutoRefineState.Waiting;
  }

  /** Ends a run, whatever it is at. */
  endRun() {
    Dispatcher.dispatchEvent("Stove_Begin_Stop");
  }

  /** Nothing waits any more, or the last batch is dealt with: the next one, if there is the money for it. */
  continueRun() {
    if (this.checkConsume()) return Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    RollTips.show(DynamicConfigData.Desc.stove_ticketId_tips4);
    this.endRun();
  }

  /** Whether it goes on once no pieces wait any more. A run that isn't on hold is left alone by "no". */
  setOnHold(isOnHold: boolean) {
    if (isOnHold) this.refining = AutoRefineState.Waiting;
    else if (this.isOnHold) this.refining = AutoRefineState.Off;
  }

  /** Seconds until the running upgrade ends; 0 if none runs, or its time is over. */
  get secondsLeft() {
    const { upTime = 0 } = ModelManager.EquipModel.getFurnaceInfo();
    return Math.max(0, Math.ceil((upTime - ModelManager.ServerTimeModel.getServerTimeMS()) / 1000));
  }

  chackRed() {
    const { EquipModel } = ModelManager;
    const { level, consume, consumeStage } = EquipModel.furnaceLevel;
    const mayGoOn = level + 1 in DynamicConfigData.t_FurnaceUp && this.secondsLeft === 0;
    const isBought = EquipModel.getFurnaceInfo().stage === consumeStage;
    RedManager.updateValue("M_StoveUp", mayGoOn && (isBought || this.canPay(consume[0], 1, false)));
  }
}
