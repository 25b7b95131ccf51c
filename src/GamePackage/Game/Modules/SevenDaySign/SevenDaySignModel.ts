import { BaseModel, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ActivityType, autoOpen, canAutoOpen, ModelManager, ModuleId, ModuleUtil, RollTips } from "#game";
import { SDKUtil } from "#login";
import { RPCReq } from "#net";

declare global {
  interface Models {
    SevenDaySignModel: SevenDaySignModel;
  }
  interface EventNames {
    /** Today's is done. */
    SevenDaySign_signed: [];
  }
}

const SIGN = "Activity_SevenDaySign_Reward";
export const LAST_DAY = 7;
/** Seconds until today's lantern lights by itself. */
const SIGN_AFTER = 1.25;
/** Seconds from a screen's closing to the window; a reward that follows comes first. */
const PAUSE = 0.1;

/** The first seven sign-ins. Their window comes by itself, once the player is at home and has read what else greets them. */
export class SevenDaySignModel extends BaseModel {
  /** What counts as today: a day is over only when the next one begins. */
  day = 0;
  status = false;
  /** 1 once the loading screen has closed. */
  wait = 0;
  /** The window that came by itself is still open. */
  isOpen = false;
  /** The app's side bar has led the player here, to whom the window hasn't come yet. */
  private isSought = SDKUtil.isFromSideBar();
  private soon?: ScheduleHandle;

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

  /** The data may have come before the client knew that the module is open. */
  module_open(_event: string, id: number) {
    if (id === ModuleId.SevenDaySign.id) this.openSignView();
  }

  /** Whoever sees the window needn't tap. Closing it doesn't take the day away. */
  signSoon() {
    if (!this.status) this.soon ??= Scheduler.scheduleOnce(SIGN_AFTER, () => this.reqDaySign());
  }

  /** The window lights the day's lantern. Who has left it reads what that has brought. */
  reqDaySign() {
    Scheduler.unschedule(this.soon);
    this.soon = undefined;
    RPCReq.sendOrder(SIGN, {}, ({ reward = [] }) => {
      this.status = true;
      if (!ViewManager.dispatchIfOpen("SevenDaySignView", "SevenDaySign_signed")) RollTips.showReward(reward);
    });
  }

  private get isDue() {
    const isSigning = !!this.soon || RPCReq.pendingBodies(SIGN).length > 0;
    const isPending = this.day >= 1 && this.day <= LAST_DAY && !this.status && !isSigning;
    const isSought = this.isSought && ModelManager.ActivityModel.hasActivity(ActivityType.SevenDaySign);
    return this.wait === 1 && !this.isOpen && (isPending || isSought);
  }

  openSignView() {
    if (SDKUtil.isVerifyApp() || !ModuleUtil.moduleOpen(ModuleId.SevenDaySign.id, false)) return;
    if (!this.isDue || !canAutoOpen()) return;
    const { isSought } = this;
    Object.assign(this, { isOpen: true, isSought: false });
    autoOpen("SevenDaySignView", {}, () => Object.assign(this, { isOpen: false, isSought }));
  }
}
