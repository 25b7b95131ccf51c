/*
 * Holds the player's record of the tower pass and measures it against the tower level in
 * PataModel. The record arrives with the login-independent push Activity_UpdateData: the handler
 * stores it, asks for a red dot check and then raises WarOrderPata_update, on which the window
 * redraws. What has been reached is worked out from the config at each call, so it follows the
 * tower without being stored here.
 */
import { BaseModel, Dispatcher, StringUtil } from "#core";
import { ActivityType, DynamicConfigData, ModelManager, RedManager, RedUpdateManager, TimeLib } from "#game";
import { RPCReq } from "#net";
import type { PassRecord } from "./WarOrderActivityModel";
import { secondsLeftOfPeriod } from "./WarOrderModel";

declare global {
  interface Models {
    WarOrderPataModel: WarOrderPataModel;
  }
  interface EventNames {
    WarOrderPata_update: [];
  }
}

const TYPE = ActivityType.TowerWarOrder;
const RED = `V_ACTIVITY_${TYPE}_REWARD` as const;

/** The battle pass that rewards tower floors. */
export class WarOrderPataModel extends BaseModel {
  taskData: PassRecord = { round: 1, level: 1 };

  readonly hasOffer = true;

  getActType() {
    return TYPE;
  }

  getRound() {
    return 1;
  }

  getConfig(): { [round: number]: Tables["t_TowerWarOrder"] } {
    return DynamicConfigData.t_TowerWarOrder;
  }

  getRoundConfig() {
    return this.getConfig()[this.getRound()];
  }

  getLevelConfigs() {
    return Object.values(DynamicConfigData.t_TowerWarOrderLevel[this.getRound()] ?? {});
  }

  getPremium() {
    const steps = this.getLevelConfigs().map(({ chapter, reward }) => ({ at: chapter, reward }));
    return { steps, reached: this.getCurLevel() };
  }

  getPath() {
    return "UI/Activity/WarOrderPata/";
  }

  /** The last reached threshold. A floor counts once it is cleared. */
  getCurLevel() {
    const next = ModelManager.PataModel.level;
    // PataModel.level is the next floor to clear, hence the strict comparison. With thresholds 10
    // and 20, level 20 gives 10 and level 21 gives 20. The search runs from the end, so the
    // configs must be in ascending order.
    return this.getLevelConfigs().findLast(({ chapter }) => chapter < next)?.chapter ?? 0;
  }

  private get clearedFloors() {
    return ModelManager.PataModel.level - 1;
  }

  getProgressText() {
    const { patawaroder_tips2 } = DynamicConfigData.Desc;
    return StringUtil.format(patawaroder_tips2, this.clearedFloors).replace("\n", "");
  }

  getProgressFraction() {
    return this.clearedFloors / (this.getLevelConfigs().at(-1)?.chapter ?? 1);
  }

  getLeftTime() {
    return TimeLib.GetTimeFormatDay1(secondsLeftOfPeriod(this.taskData.startDay, TYPE));
  }

  Activity_UpdateData(_event: string, { type, chapterWarOrder = {} }: Pushes["Activity_UpdateData"]) {
    // The push serves other activities too. Without this check, one of theirs would replace the
    // record, at worst with the empty default.
    if (type !== TYPE) return;
    this.taskData = chapterWarOrder;
    this.redCheck();
    Dispatcher.dispatchEvent("WarOrderPata_update");
  }

  Pata_levelUp() {
    this.redCheck();
  }

  module_open() {
    this.redCheck();
  }

  reqGetLevelReward() {
    RPCReq.send("Activity_ChapterWarOrder_GetLevelReward", { activityType: TYPE });
  }

  redCheck() {
    RedUpdateManager.regCheck(this._redCheck, this);
  }

  _redCheck() {
    if (!ModelManager.ActivityModel.hasActivity(TYPE)) return;
    // A pushed record may lack fields, and a missing level counts as nothing claimed.
    const { commonLevel = 0, seniorLevel = 0, isSenior = false } = this.taskData;
    const reached = this.getCurLevel();
    // Claimed levels are thresholds, like the reached one. With 20 reached, commonLevel 20 and
    // seniorLevel 10, the dot shows only for a buyer.
    RedManager.updateValue(RED, commonLevel < reached || (isSenior && seniorLevel < reached));
  }
}
