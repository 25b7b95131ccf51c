import { ActTaskModel, type ResEntry } from "#game";
import { RPCReq } from "#net";

export interface LoginDay {
  /** The day of the festival to which the login reward belongs, from 1. */
  days: number;
  reward: readonly ResEntry[];
  /** 1: after a purchase on that day, the login reward can be claimed a second time. */
  rechargeGet?: number;
}

/** Daily login rewards of a festival. */
export class ActLoginRewardModel extends ActTaskModel {
  private dayDatas: Record<number, Records["LoginDay"]> = {};

  override setReward({ dayDatas }: Records["LoginRewardRecord"]) {
    this.dayDatas = dayDatas ?? {};
  }

  getGiftList() {
    return Object.values((this.getShowContent()?.datas ?? {}) as Record<number, LoginDay>);
  }

  /** Returns how often the login reward of a festival's day was claimed, and whether it can be claimed now. */
  claimsOf({ days }: LoginDay) {
    const { gotTimes: got = 0, canGetTimes: allowed = 0 } = this.dayDatas[days] ?? {};
    return { got, isReady: allowed > got };
  }

  override updateRed() {
    this.setRedDot(this.getGiftList().some((day) => this.claimsOf(day).isReady));
  }

  reqGetReward({ days: day }: LoginDay) {
    RPCReq.sendConcurrently("Activity_LoginReward_GetRewards", { activityType: this.activityType ?? 0, day });
  }
}
