import { ActTaskModel, type ResEntry } from "#game";
import { RPCReq } from "#net";

export interface LoginDay {
  /** From 1. */
  days: number;
  reward: readonly ResEntry[];
  /** 1: who has paid on the day may claim once more. */
  rechargeGet?: number;
}

/** A reward for each day of a festival. */
export class ActLoginRewardModel extends ActTaskModel {
  private dayDatas: Record<number, Records["LoginDay"]> = {};

  override setReward({ dayDatas }: Records["LoginRewardRecord"]) {
    this.dayDatas = dayDatas ?? {};
  }

  getGiftList() {
    return Object.values((this.getShowContent()?.datas ?? {}) as Record<number, LoginDay>);
  }

  /** Claims of a day, made and allowed so far. */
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
