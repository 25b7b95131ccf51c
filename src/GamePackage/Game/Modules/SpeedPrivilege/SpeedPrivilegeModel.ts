/*
 * Keeps the server's record of the speed-up and derives the battle speed and the home button from
 * it. Server pushes, the home screen, opened modules and bought privileges lead to
 * `checkSpeedOpen`, which works everything out again from the current state and announces a
 * changed speed. A confirmed request calls it too, without waiting for the new end time.
 */
import { BaseModel, Dispatcher, FileCacheManager, ViewManager } from "#core";
import {
  ActivityType,
  BattleSpeedType,
  BindManager,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  serverTime,
} from "#game";
import { FileDataType } from "#login";
import { RPCReq } from "#net";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { SpeedButton } from "./SpeedButton";

declare global {
  interface Models {
    SpeedPrivilegeModel: SpeedPrivilegeModel;
  }
}

/** The temporary speed-up of all battles without a speed of their own. Also updates the home screen's button. */
export class SpeedPrivilegeModel extends BaseModel {
  /** Undefined until the server has sent it. */
  speedPrivilege?: Records["SpeedPrivilege"] & { adTimes: number; freeTimes: number };

  override clear() {
    // The speed lives outside this model, so it would outlast it without this reset.
    BattleConfigure.BattleSpeed = BattleSpeedType.Normal;
  }

  get repeatsBossFights() {
    // Needs both the privilege and the player's saved switch, which is off by default.
    return (
      ModelManager.PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoChallengeBoss) &&
      FileCacheManager.getBoolForKey(FileDataType.Auto_Challenge_Boss, false)
    );
  }

  isSpeedOn() {
    return this.secondsLeft > 0;
  }

  private get secondsLeft() {
    // 0 before the first push and after the end, never negative.
    return Math.max(0, (this.speedPrivilege?.expireSec ?? 0) - serverTime());
  }

  /** Today's speed-ups for videos. */
  get videos() {
    const bonus = ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.QuickFight);
    // The privilege adds to the table's number: 3 in the table, a bonus of 2 and one video used
    // leave 4 of 5.
    const all = DynamicConfigData.t_Speed[0].ad + bonus;
    return { all, left: all - (this.speedPrivilege?.adTimes ?? 0) };
  }

  /** Today's free speed-ups. */
  get gifts() {
    const { isGift, freeTimes = 0 } = this.speedPrivilege ?? {};
    const all = DynamicConfigData.t_Speed[0].free;
    // Without `isGift` none are left, whatever the count says.
    return { all, left: isGift ? all - freeTimes : 0 };
  }

  /** The server decides whether this counts as a free speed-up or as one for a watched video. */
  reqSpeedUp(onDone?: () => void) {
    RPCReq.sendReliably("Activity_SpeedPrivilege_GetSpeedUp", {}, () => {
      // Comes before `onDone`, so the caller already finds the battle speed raised.
      this.checkSpeedOpen(true);
      onDone?.();
    });
  }

  /** `forceOn`: the server has confirmed a speed-up whose end time may not have arrived yet. */
  checkSpeedOpen(forceOn = false) {
    if (!this.speedPrivilege) return;
    const left = this.secondsLeft;
    const isRunning = forceOn || left > 0;
    // A privilege value of 0 means no raise, so the offer falls back to 2X.
    const offered =
      ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.FightSpeed) || BattleSpeedType.Speed2X;
    const button = homeButton();
    // At its end the countdown calls this method again, which then finds no time left, shows the
    // offer and sets the normal speed.
    if (left > 0) button?.countDown(left, () => this.checkSpeedOpen());
    else button?.offer(offered, !isRunning && this.videos.left > 0);
    const usual = isRunning ? BattleSpeedType.Speed2X : BattleSpeedType.Normal;
    // A confirmation without an end time gives 2X even if 3X is offered. The push with the end
    // time then raises it to 3X, provided that the home button exists.
    const speed = button && left > 0 ? offered : usual;
    // Most calls change nothing, and listeners would redraw for each of them without this check.
    if (speed === BattleConfigure.BattleSpeed) return;
    BattleConfigure.BattleSpeed = speed;
    Dispatcher.dispatchEvent("Battle_Speed_Change");
  }

  Activity_UpdateData(_event: string, { type, speedPrivilege }: Pushes["Activity_UpdateData"]) {
    if (type !== ActivityType.SpeedPrivilege) return;
    const { adTimes = 0, freeTimes = 0 } = speedPrivilege ?? {};
    // The counts stand after the spread, so that missing ones become 0 and the subtractions above
    // work.
    this.speedPrivilege = { ...speedPrivilege, adTimes, freeTimes };
    this.checkSpeedOpen();
    Dispatcher.dispatchEvent("SpeedPrivilege_change");
  }

  MainUIView_delay() {
    this.checkSpeedOpen();
  }

  module_open() {
    this.checkSpeedOpen();
  }

  gift_change(_event: string, type: ActivityType) {
    // A privilege card can change both the offered speed and the number of videos.
    if (type === ActivityType.Privilege) this.checkSpeedOpen();
  }
}

/**
 * Undefined while the home screen isn't there or the feature is still locked; battles can be sped
 * up even then.
 */
function homeButton() {
  const home = ViewManager.getView("MainUIView") || undefined;
  if (!home?.view || !ModuleUtil.isOpen(ModuleId.SpeedPrivilege.id)) return undefined;
  return BindManager.addBind(SpeedButton, home.ui.speedBtn);
}
