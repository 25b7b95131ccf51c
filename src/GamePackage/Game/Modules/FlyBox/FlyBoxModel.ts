import { BaseModel, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { DynamicConfigData, ModuleId, ModuleUtil, serverTime } from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    FlyBoxModel: FlyBoxModel;
  }
}

export enum FlyBoxOperation {
  Dismiss = 0,
  Claim = 1,
}

enum QueryResult {
  NotBefore = -1,
  NotNow = 0,
  Due = 1,
}

const CHECK_SECONDS = 8;
const USUAL_KIND = 2;
/** While one of these is open, no chest is requested. `AdView` stands in for a video. */
const WINDOWS = ["FlyView", "FlyBoxView", "AdView"];

/**
 * Asks the server from time to time whether a flying chest is due, while the player is on the home screen and hasn't
 * claimed all of today's.
 */
export class FlyBoxModel extends BaseModel {
  /** Claimed today, by kind. */
  flyBoxData: Record<number, Records["FlyBoxDay"]> = {};
  /** Server time in seconds before which no chest comes. */
  netTime = 0;
  /** The chest that can be claimed now. */
  rewardData: Requests["FlyBox_QueryFlyBox"]["reply"] | false = false;
  private schedulerId?: ScheduleHandle;

  loginPlayerDataShare({ flyBox }: Records["PlayerBaseData"]) {
    this.flyBoxData = flyBox?.boxData ?? {};
  }

  loginPlayerDataFinish() {
    this.delayNextQuery();
    this.watch();
  }

  /** Today's claims start over. */
  FlyBox_SyncFlyBoxInfo(_event: string, { flyBox }: Pushes["FlyBox_SyncFlyBoxInfo"]) {
    this.flyBoxData = flyBox?.boxData ?? {};
    this.delayNextQuery();
    this.watch();
  }

  module_open(_event: string, moduleId: number) {
    if (moduleId === ModuleId.FlyBox.id) this.watch();
  }

  /** The server still offers a chest that was neither claimed nor dismissed: ask for it again. */
  view_close(_event: string, name: string) {
    if (this.rewardData && WINDOWS.includes(name)) this.watch();
  }

  override clear() {
    this.stopWatching();
    super.clear();
  }

  get kind() {
    return (this.rewardData ? this.rewardData.id : undefined) ?? USUAL_KIND;
  }

  getHasReward() {
    return Object.values(this.flyBoxData).some(
      ({ id, times }) => times < DynamicConfigData.t_FlyBox[id]?.number,
    );
  }

  getTimes(kind: number): Records["FlyBoxDay"] | undefined {
    return this.flyBoxData[kind];
  }

  checkFlyBox() {
    if (WINDOWS.some((name) => ViewManager.isOpenView(name))) return;
    if (serverTime() > this.netTime && isAtHome()) this.reqFlyBox();
  }

  reqFlyBox() {
    RPCReq.sendNow("FlyBox_QueryFlyBox", {}, (reply) => {
      if (reply.result === QueryResult.NotNow) this.delayNextQuery();
      if (reply.result === QueryResult.NotBefore) this.netTime = reply.sec ?? 0;
      if (reply.result !== QueryResult.Due) return;
      this.rewardData = reply;
      this.stopWatching();
      if (ViewManager.isOpenView("FlyView")) ViewManager.close("FlyView");
      Scheduler.scheduleNextFrame(() => ViewManager.open("FlyView"));
    });
  }

  /** A claim was earned with a video, so it is resent until it arrives. */
  reqFlyBoxReward(type: FlyBoxOperation, then?: () => void, onFailed?: () => void) {
    const onReply = ({ id }: Requests["FlyBox_OperatorFlyBox"]["reply"]) => {
      this.rewardData = false;
      if (id) {
        const today = this.getTimes(id);
        if (today && type === FlyBoxOperation.Claim) today.times++;
        this.stopWatching();
        this.watch();
      }
      then?.();
    };
    if (type === FlyBoxOperation.Claim)
      RPCReq.sendReliably("FlyBox_OperatorFlyBox", { type }, onReply, onFailed);
    else RPCReq.sendOrUndo("FlyBox_OperatorFlyBox", { type }, onReply, onFailed);
  }

  private delayNextQuery() {
    const [{ OnlineTime }] = Object.values(DynamicConfigData.t_FlyBoxConst);
    this.netTime = serverTime() + 60 * OnlineTime;
  }

  private watch() {
    if (ModuleUtil.isOpen(ModuleId.FlyBox.id) && this.getHasReward())
      this.schedulerId ??= Scheduler.scheduleLasting(() => this.checkFlyBox(), CHECK_SECONDS);
  }

  private stopWatching() {
    Scheduler.unschedule(this.schedulerId);
    this.schedulerId = undefined;
  }
}

export function isAtHome() {
  const home = ViewManager.getView("MainUIView");
  return !!home && home.getVisible();
}
