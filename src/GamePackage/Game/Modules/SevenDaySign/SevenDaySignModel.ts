import { BaseModel, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ActivityType, autoOpen, canAutoOpen, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SevenDaySignModel: SevenDaySignModel;
  }
  interface EventNames {
    /** The player has signed in for today's reward of the seven-day sign-in. */
    SevenDaySign_signed: [];
  }
}

const SIGN = "Activity_SevenDaySign_Reward";
export const LAST_DAY = 7;
/** Seconds until today's sign-in (for the daily reward) happens automatically. */
const SIGN_AFTER = 1.25;
/**
 * Seconds between the closing of another screen and the opening of the sign-in window, so that reward popups come
 * first.
 */
const PAUSE = 0.1;

/**
 * The seven-day sign-in. Its window opens by itself once the player is on the home screen and has closed other popups.
 */
export class SevenDaySignModel extends BaseModel {
  /** The current day of the seven-day sign-in. It advances at midnight, but only if the player has signed in. */
  day = 0;
  status = false;
  /** 1 once the loading screen has closed, else 0. The sign-in window doesn't open by itself before that. */
  wait = 0;
  /** Whether the seven-day sign-in's window, after opening by itself, is still open. */
  isOpen = false;
  /** Whether the game was started from the host app's side bar, and the sign-in window wasn't shown for that yet. */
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

  /**
   * Opens the sign-in window when its module is unlocked. The data may have arrived before that, when the window
   * couldn't open yet.
   */
  module_open(_event: string, id: number) {
    if (id === ModuleId.SevenDaySign.id) this.openSignView();
  }

  /** Signs in for today's reward automatically after a moment. Closing the window doesn't cancel it. */
  signSoon() {
    if (!this.status) this.signTimer ??= Scheduler.scheduleOnce(SIGN_AFTER, () => this.reqDaySign());
  }

  /** Signs in for today's reward. The open window animates the reward; otherwise it is shown in a pop-up. */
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
