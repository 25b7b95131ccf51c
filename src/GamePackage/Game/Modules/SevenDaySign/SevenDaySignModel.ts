import { BaseModel, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ActivityType, autoOpen, canAutoOpen, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SevenDaySignModel: SevenDaySignModel;
  }
  interface EventNames {
    /** Raised only while the window is open. */
    SevenDaySign_signed: [];
  }
}

const SIGN = "Activity_SevenDaySign_Reward";
export const LAST_DAY = 7;
/** Seconds until the automatic sign-in. */
const SIGN_AFTER = 1.25;
/** Seconds to wait after another screen has closed, so that reward popups come first. */
const PAUSE = 0.1;

/** The window opens by itself once the player is on the home screen and has closed other popups. */
export class SevenDaySignModel extends BaseModel {
  /** Advances at midnight, but only if the player has signed in. */
  day = 0;
  status = false;
  /** 1 once the loading screen has closed. */
  wait = 0;
  /** Whether the window is still open after it has opened by itself. */
  isOpen = false;
  /** The game was started from the host app's side bar, and the window wasn't shown for that yet. */
  private isFromSideBar = SDKUtil.isFromSideBar();
  private signTimer?: ScheduleHandle;

  Activity_UpdateData(_event: string, { type, sevenDaySign, endState }: Pushes["Activity_UpdateData"]) {
    if (type !== ActivityType.SevenDaySign || endState || !sevenDaySign) return;
    this.status = sevenDaySign.status ?? false;
    this.day = sevenDaySign.day + (this.status ? 0 : 1);
    this.openSignView();
  }

  TransitionView_exit() {
    this.wait = 1;
    this.openSignView();
  }

  view_close() {
    if (this.isDue) Scheduler.scheduleOnce(PAUSE, () => this.openSignView());
  }

  /** The data may have arrived before, when the window couldn't open yet. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.SevenDaySign.id) this.openSignView();
  }

  /** Closing the window doesn't cancel the automatic sign-in. */
  signSoon() {
    if (!this.status) this.signTimer ??= Scheduler.scheduleOnce(SIGN_AFTER, () => this.reqDaySign());
  }

  reqDaySign() {
    Scheduler.unschedule(this.signTimer);
    this.signTimer = undefined;
    RPCReq.sendOrder(SIGN, {}, ({ reward = [] }) => {
      this.status = true;
      if (!ViewManager.dispatchIfOpen("SevenDaySignView", "SevenDaySign_signed")) RollTips.showReward(reward);
    });
  }

  private get isDue() {
    const isSigning = !!this.signTimer || RPCReq.pendingBodies(SIGN).length > 0;
    const isPending = this.day >= 1 && this.day <= LAST_DAY && !this.status && !isSigning;
    const isRequested =
      this.isFromSideBar && ModelManager.ActivityModel.hasActivity(ActivityType.SevenDaySign);
    return this.wait === 1 && !this.isOpen && (isPending || isRequested);
  }

  openSignView() {
    if (SDKUtil.isVerifyApp() || !ModuleUtil.isOpen(ModuleId.SevenDaySign.id)) return;
    if (!this.isDue || !canAutoOpen()) return;
    const { isFromSideBar } = this;
    Object.assign(this, { isOpen: true, isFromSideBar: false });
    autoOpen("SevenDaySignView", {}, () => Object.assign(this, { isOpen: false, isFromSideBar }));
  }
}
