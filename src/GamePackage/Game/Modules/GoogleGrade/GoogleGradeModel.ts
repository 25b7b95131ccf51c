/*
 * Decides when the rating window opens and requests its reward. An opened module or newly loaded
 * settings lead to `checkOpen`, which needs three things: no reward received, no stored mark for
 * this user, and a suitable build and settings. The window reports back through `markClosed` and
 * `reqGetReward`.
 */
import { BaseModel, FileCacheManager } from "#core";
import { ActivityType, ModelManager, ModuleId, ModuleUtil } from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";
import { globals } from "../../../../main/globals";

declare global {
  interface Models {
    GoogleGradeModel: GoogleGradeModel;
  }
}

/** Asks players from one app store to rate the game, once, and rewards them. */
export class GoogleGradeModel extends BaseModel {
  isReceive = false;

  Activity_UpdateData(_event: string, { type, douyin }: Pushes["Activity_UpdateData"]) {
    // An update for this activity without `douyin` data resets the flag to false.
    if (type === ActivityType.GoogleScore) this.isReceive = douyin?.status === 1;
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.GoogleGrade.id) this.checkOpen();
  }

  Get_ClientPublicSetting() {
    if (!ModelManager.GuideModel.IsGuiding()) this.checkOpen();
  }

  isCanOpenAgent() {
    // Missing settings leave the feature enabled, since Number(undefined) is NaN and not 1. Both 1
    // and "1" switch it off.
    const isEnabled = Number(LoadingConfig.publicSetting?.data?.closeScore) !== 1;
    return !SDKUtil.isVerifyApp() && isEnabled && globals.__AGENT_CODE__.includes("google");
  }

  checkOpen() {
    const isClosed = FileCacheManager.getBoolForKey(this.closedKey, false);
    if (!this.isReceive && !isClosed && this.isCanOpenAgent())
      ModuleUtil.openModule(ModuleId.GoogleGrade, false);
  }

  markClosed() {
    FileCacheManager.setBoolForKey(this.closedKey, true);
  }

  /**
   * Contains the user id, so accounts on one device are asked separately.
   */
  private get closedKey() {
    return `Google_Grade_Close_${ModelManager.PlayerModel.userid}`;
  }

  /** Returns false while an earlier request is pending. */
  reqGetReward(callback: () => void) {
    return RPCReq.sendOrder(
      "Activity_DouyinActivity_GetReward",
      { activityType: ActivityType.GoogleScore },
      () => {
        this.isReceive = true;
        callback();
      },
    );
  }
}
