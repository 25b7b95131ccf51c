import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  DynamicConfigData,
  earnByVideo,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeCardType,
  RedManager,
  RedUpdateManager,
  RollTips,
  VideoPurpose,
  watchVideo,
} from "#game";
import { FileDataType } from "#login";
import { RPCReq } from "#net";
import { AutoRefineState } from "../Equip/EquipModel";
import { type AutoStoveInfo, defaultSettings, readSettings } from "./AutoStoveInfo";
import { QuickTapSeries } from "./QuickTapSeries";

declare global {
  interface Models {
    StoveModel: StoveModel;
  }
  interface RedDots {
    M_StoveUp: true;
    /** Red dot: the furnace can now make more pieces per batch. */
    v_autoNum_change: true;
  }
}

/**
 * If automatic refining stops this many times in a row without any piece better than the worn one, its filter counts as
 * too low.
 */
const MAX_WEAK_STOPS = 3;

/** Settings and state of automatic refining, and what the player can afford at the furnace. */
export class StoveModel extends BaseModel {
  autoInfo = defaultSettings();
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
    const amount = this.cost.amount * this.autoInfo.autoMaxCount;
    return ModelManager.PlayerModel.checkCostEnough({ ...this.cost, amount }, showTip);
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
  mayAutoRefine() {
    return this.hasRefiningCard() || ModuleUtil.isOpen(ModuleId.StoveAuto.id);
  }

  hasRefiningCard() {
    return ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Lian_qi);
  }

  get isAutoRunning() {
    return ModelManager.EquipModel.refining === AutoRefineState.Running;
  }

  /** Whether automatic refining is paused until no new equipment is waiting for the player's decision. */
  get isOnHold() {
    return ModelManager.EquipModel.checkAutoRestart;
  }

  equip_allDecided() {
    this.continueRun();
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

  setOnHold(isOnHold: boolean) {
    ModelManager.EquipModel.setCheckAutoRestart(isOnHold);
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
    RedManager.updateValue("M_StoveUp", canUpgrade && (isBought || ModelManager.PlayerModel.canPay(consume)));
  }

  // Requests

  /** Upgrades the furnace, or only requests its current state. */
  reqFurnace(name: "Furnace_UpStage" | "Furnace_LevelUp" | "Furnace_GetInfo", onChanged?: () => void) {
    RPCReq.sendOrder(name, {}, ({ furnace }) => {
      ModelManager.EquipModel.UpdateFurnaceData(furnace);
      if (furnace) onChanged?.();
    });
  }

  /**
   * Makes one piece of equipment in the furnace. `onFailed` is called if none arrives; the player sees no error
   * message then.
   */
  reqPiece(onMade: () => void, onFailed: () => void) {
    const take = ({ equipData }: Requests["Furnace_GetEquip"]["reply"]) => {
      ModelManager.EquipModel.setLoginEquipData({ addEquipData: equipData });
      onMade();
    };
    RPCReq.send("Furnace_GetEquip", {}, take, onFailed, onFailed);
  }

  /**
   * Pays to shorten the running furnace upgrade. Does nothing if the upgrade has ended while the player was confirming.
   */
  reqSpeedUp(payment: Requests["Furnace_SpeedUp"]["request"]) {
    if (this.secondsLeft === 0) return;
    // `sendOrder` ignores further taps while the request to speed up the furnace is pending, even if they pay another
    // amount.
    RPCReq.sendOrder("Furnace_SpeedUp", payment, ({ furnace }) =>
      ModelManager.EquipModel.UpdateFurnaceData(furnace),
    );
  }

  /** Shortens the furnace upgrade for a watched video. Does nothing if the upgrade has ended during the video. */
  speedUpByVideo(opType: number) {
    earnByVideo(
      (onWatched) => watchVideo(VideoPurpose.Furnace, () => this.secondsLeft > 0 && onWatched()),
      "Furnace_SpeedUp",
      { opType },
      ({ furnace }) => ModelManager.EquipModel.UpdateFurnaceData(furnace),
    );
  }

  reqFigure(id: number) {
    RPCReq.sendQueued("Furnace_SetFigue", { id }, (reply) => {
      ModelManager.EquipModel.Furnace_RefreshFigue("Furnace_RefreshFigue", reply);
      Dispatcher.dispatchEvent("furnace_Figue_Refresh");
    });
  }

  /**
   * Shows a red dot if automatic refining has unlocked a larger batch size since the player last opened the list of
   * batch sizes.
   */
  private checkLargerBatch() {
    if (!this.mayAutoRefine()) return;
    const seen = FileCacheManager.getIntForKey(FileDataType.STOVE_RECOMMED_NUM, 1);
    RedManager.updateNews("v_autoNum_change", seen < ModelManager.EquipModel.furnaceLevel.autoMaxCount);
  }

  EquipModel_lvChange() {
    RedUpdateManager.regCheck(this.checkLargerBatch, this);
  }
}
