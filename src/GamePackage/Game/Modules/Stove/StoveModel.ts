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
import { type AutoStoveInfo, defaultSettings, readSettings } from "./AutoStoveInfo";
import { QuickTapSeries } from "./QuickTapSeries";
import { STRICTEST_QUALITY } from "./sharedWithServer";

declare global {
  interface Models {
    StoveModel: StoveModel;
  }
  interface RedDots {
    M_StoveUp: true;
    /** The furnace can now make more pieces per batch. */
    v_autoNum_change: true;
  }
}

/**
 * If automatic refining stops this many times in a row without any piece better than the worn one, its filter counts as
 * too low.
 */
const MAX_WEAK_STOPS = 3;

/**
 * Sends the furnace's requests, except for the batches of automatic refining (see `StoveController`), whose settings it
 * keeps. The furnace itself is in `EquipModel`, and so is the state of automatic refining.
 */
export class StoveModel extends BaseModel {
  autoInfo = defaultSettings();
  readonly taps = new QuickTapSeries();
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

  /** Called when automatic refining stops because its filter has kept pieces. `isAnyBetter`: than the worn ones. */
  noteStop(isAnyBetter: boolean) {
    this.weakStops = isAnyBetter ? 0 : this.weakStops + 1;
  }

  /** The windows for new pieces then suggest a stricter filter. */
  get isFilterLow() {
    return this.weakStops >= MAX_WEAK_STOPS && this.autoInfo.autoQuality < STRICTEST_QUALITY;
  }

  getAutoStoveInfo() {
    return this.autoInfo;
  }

  setAutoStoveInfo(settings: AutoStoveInfo) {
    this.weakStops = 0;
    this.autoInfo = settings;
    FileCacheManager.setStringForKey(FileDataType.STOVE_AUTO_SAVE, JSON.stringify(settings));
  }

  /** Of one piece of equipment. */
  get cost() {
    return DynamicConfigData.t_FurnaceConst[0].consume[0];
  }

  checkConsume(showTip = false) {
    const amount = this.cost.amount * this.autoInfo.autoMaxCount;
    return ModelManager.PlayerModel.checkCostEnough({ ...this.cost, amount }, showTip);
  }

  /** Whether the server filters the pieces of automatic refining, and not the client. */
  isLimitAuto() {
    return (
      ModelManager.ServerTimeModel.getOpenDay() + 1 < DynamicConfigData.t_FurnaceConst[0].ServiceOpeningDays
    );
  }

  mayAutoRefine() {
    return this.hasRefiningCard() || ModuleUtil.isOpen(ModuleId.StoveAuto.id);
  }

  hasRefiningCard() {
    return ModelManager.PrivilegeModel.hasBuy(PrivilegeCardType.k_Lian_qi);
  }

  get isAutoRunning() {
    return ModelManager.EquipModel.refining === "running";
  }

  equip_allDecided() {
    this.continueRun();
  }

  /** Also while it is on hold. */
  endRun() {
    Dispatcher.dispatchEvent("Stove_Begin_Stop");
  }

  continueRun() {
    if (this.checkConsume()) return Dispatcher.dispatchEvent("Stove_Begin_Auto", true);
    RollTips.show(DynamicConfigData.Desc.stove_ticketId_tips4);
    this.endRun();
  }

  /** Until the furnace upgrade ends. */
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

  reqFurnace(name: "Furnace_UpStage" | "Furnace_LevelUp" | "Furnace_GetInfo", onChanged?: () => void) {
    RPCReq.sendOrder(name, {}, ({ furnace }) => {
      ModelManager.EquipModel.UpdateFurnaceData(furnace);
      if (furnace) onChanged?.();
    });
  }

  reqPiece(onMade: () => void, onFailed: () => void) {
    const take = ({ equipData }: Requests["Furnace_GetEquip"]["reply"]) => {
      ModelManager.EquipModel.setLoginEquipData({ addEquipData: equipData });
      onMade();
    };
    RPCReq.sendOrUndo("Furnace_GetEquip", {}, take, () => {
      onFailed();
      return false;
    });
  }

  /** The upgrade may have ended while the player was confirming. */
  reqSpeedUp(payment: Requests["Furnace_SpeedUp"]["request"]) {
    if (this.secondsLeft === 0) return;
    RPCReq.sendOrder("Furnace_SpeedUp", payment, ({ furnace }) =>
      ModelManager.EquipModel.UpdateFurnaceData(furnace),
    );
  }

  /** The upgrade may end during the video. */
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

  /** Lit if a larger batch was unlocked since the player last opened the list of batch sizes. */
  private checkLargerBatch() {
    if (!this.mayAutoRefine()) return;
    const seen = FileCacheManager.getIntForKey(FileDataType.STOVE_RECOMMED_NUM, 1);
    RedManager.updateNews("v_autoNum_change", seen < ModelManager.EquipModel.furnaceLevel.autoMaxCount);
  }

  EquipModel_lvChange() {
    RedUpdateManager.regCheck(this.checkLargerBatch, this);
  }
}
