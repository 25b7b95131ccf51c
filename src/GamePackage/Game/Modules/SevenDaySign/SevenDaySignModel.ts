import { BaseModel, Dispatcher, Scheduler, ViewManager } from "#core";
import { ActivityType, greet, ModuleId, ModuleUtil, mayGreet } from "#game";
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

export const LAST_DAY = 7;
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

  reqDaySign() {
    RPCReq.send("Activity_SevenDaySign_Reward", {}, () => {
      this.status = true;
      Dispatcher.dispatchEvent("SevenDaySign_signed");
    });
  }

  private get isDue() {
    const isPending = this.day >= 1 && this.day <= LAST_DAY && !this.status;
    return this.wait === 1 && isPending && !this.isOpen;
  }

  openSignView() {
    if (SDKUtil.isVerifyApp() || !ModuleUtil.moduleOpen(ModuleId.SevenDaySign.id, false)) return;
    if (this.isDue) {
      if (!mayGreet()) return;
      this.isOpen = true;
      greet("SevenDaySignView", {}, () => {
        this.isOpen = false;
      });
    } else if (SDKUtil.isFromSideBar()) ViewManager.open("SevenDaySignView");
  }
}
