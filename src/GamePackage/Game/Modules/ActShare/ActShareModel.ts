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

/** From the activity's `showContent`. */
export interface ShareTask {
  id: number;
  name: string;
  /** 1: counts the days with an invitation; other values: the invited players who have joined. */
  type: number;
  /** How often the reward can be claimed. */
  times: number;
  value?: number;
  reward: Records["ResEntry"][];
}

/** Storage key for the day on which the window was last opened. */
const SEEN = "acShareCode";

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
    RPCReq.send("Activity_ShareToNewer_GetTaskReward", { activityType, id }, undefined, () => false);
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
    RedManager.updateValue("V_ACTIVITY_28", canInvite() && (isEarned || isNewDay));
  }
}
