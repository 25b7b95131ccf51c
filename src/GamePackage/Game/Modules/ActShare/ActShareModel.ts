import { Dispatcher, FileCacheManager } from "#core";
import {
  ActivityType,
  BaseActModel,
  canInvite,
  DateUtil,
  RedManager,
  RedUpdateManager,
  rewardState,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    ActShareModel: ActShareModel;
  }
  interface EventNames {
    shareCode_dataUpdate: [];
  }
}

type ShareTaskRecord = Partial<Records["ShareTask"]>;

/** A task for inviting new players, from the activity's `showContent`. */
export interface ShareTask {
  id: number;
  name: string;
  /**
   * What the invitation task counts. 1: the days on which the player has invited somebody; other values: the new
   * players who came through the invitations.
   */
  type: number;
  /** How often the reward of an invitation task can be claimed. */
  times: number;
  value?: number;
  reward: Records["ResEntry"][];
}

/** Storage key for the day on which the player last opened the invitation window. */
const SEEN = "acShareCode";
/** Handles an error without showing a toast. */
const ignoreError = () => {};

/** Invitations of new players, and the rewards for them. */
export class ActShareModel extends BaseActModel {
  override activityType = ActivityType.ShareToNewer;
  isShare = false;
  newcomers = 0;
  tasks: Record<number, ShareTaskRecord> = {};

  Activity_UpdateData(_event: string, { type, shareToNewer }: Pushes["Activity_UpdateData"]) {
    if (type !== this.activityType || !shareToNewer) return;
    const { isShare = false, tasks = {}, newcomers = 0 } = shareToNewer;
    Object.assign(this, { isShare, tasks, newcomers });
    Dispatcher.dispatchEvent("shareCode_dataUpdate");
    this.redCheck();
  }

  getTaskInfoById(id: number): ShareTaskRecord | undefined {
    return this.tasks[id];
  }

  stateOf({ id, times }: ShareTask) {
    const { finishTimes = 0, rewardTimes = 0 } = this.tasks[id] ?? {};
    return rewardState(rewardTimes < finishTimes, rewardTimes > 0 && rewardTimes >= times);
  }

  getShareReward(activityType: number, id: number) {
    RPCReq.send("Activity_ShareToNewer_GetTaskReward", { activityType, id }, undefined, ignoreError);
  }

  markOpened() {
    FileCacheManager.setIntForKey(SEEN, DateUtil.getOppostieDays());
    this.redCheck();
  }

  redCheck() {
    RedUpdateManager.regCheck(this.check, this);
  }

  private check() {
    const isEarned = Object.values(this.tasks).some(
      ({ finishTimes = 0, rewardTimes = 0 }) => finishTimes > rewardTimes,
    );
    const isNewDay = FileCacheManager.getIntForKey(SEEN, 0) !== DateUtil.getOppostieDays();
    // No red dot on hosts that can't send invitations: they have no button that leads to the invitation window.
    RedManager.updateValue("V_ACTIVITY_28", canInvite() && (isEarned || isNewDay));
  }
}
