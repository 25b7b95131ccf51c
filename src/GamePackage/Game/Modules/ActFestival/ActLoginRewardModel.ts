import { ActTaskModel, type ResEntry } from "#game";
import { RPCReq } from "#net";

export interface LoginDay {
  /** Day of the festival, from 1. */
  days: number;
  reward: readonly ResEntry[];
  /** 1: after real money was spent on that day, the reward can be claimed a second time. */
  rechargeGet?: number;
}

export class ActLoginRewardModel extends ActTaskModel {
  private dayDatas: Record<number, Records["LoginDay"]> = {};

  override setReward({ dayDatas }: Records["LoginRewardRecord"]) {
    this.dayDatas = dayDatas ?? {};
  }

  getGiftList() {
    return Object.values((this.getShowContent()?.datas ?? {}) as Record<number, LoginDay>);
  }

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
