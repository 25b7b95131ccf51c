import { Dispatcher, Scheduler, StringUtil, ViewManager } from "#core";
import {
  BaseActModel,
  DynamicConfigData,
  earnByVideo,
  entryKey,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  type ResEntry,
  RollTips,
  VideoPurpose,
  watchVideo,
} from "#game";
import { type OnReply, RPCReq } from "#net";

const DRAW = "Activity_OnlineTurntable_ChooseReward";
type Drawn = Requests[typeof DRAW]["reply"];

declare global {
  interface EventNames {
    LuckyWheel_DrawResp: [reply: Drawn];
  }
}

/** Seconds. */
const CHECK_INTERVAL = 3;

/** Reward boxes, which open automatically, must wait until the prizes have been shown. */
export const pauseBoxOpening = (isPaused: boolean) =>
  ModelManager.PackModel.setPauseOpenBox(isPaused, "ActivityLuckyPlateModel");

/** The daily turns of the lucky wheel: some are free, some need a video. */
export class ActivityLuckyPlateModel extends BaseActModel {
  private data = { drawCount: 0, nextDrawTime: 0 };
  /** Position of each prize. */
  private rewardMap = new Map<string, number>();
  private laterCheck?: ReturnType<typeof Scheduler.schedule>;

  override upateActData({ type, onlineTurntable }: Pushes["Activity_UpdateData"]) {
    if (type === this.activityType && onlineTurntable) this.setTurns(onlineTurntable);
  }

  private setTurns({ times = 0, cd = 0 }: Partial<Drawn>) {
    this.data = { drawCount: times, nextDrawTime: cd };
    this.redCheck();
    this.laterRecCheck();
    Dispatcher.dispatchEvent("activity_update", this.activityType);
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.OnlineTurntable.id) this.redCheck();
  }

  serverTime_crossDay() {
    this.rewardMap.clear();
  }

  // Prizes

  getConst() {
    return DynamicConfigData.t_TurntableConst[0];
  }

  /** Today's prizes, by position. */
  getConfigs() {
    const day = ModelManager.ServerTimeModel.getOpenDay() + 1;
    const pool = Object.values(DynamicConfigData.t_PoolSelect).find(
      ({ openDays: [first, last] }) => first <= day && day <= last,
    );
    const rows = Object.values(DynamicConfigData.t_Turntable[pool?.poolId ?? 1] ?? {});
    return rows.toSorted((a, b) => a.seq - b.seq);
  }

  getSortByReward(reward: ResEntry) {
    if (this.rewardMap.size === 0)
      this.rewardMap = new Map(this.getConfigs().map(({ seq, reward: [prize] }) => [entryKey(prize), seq]));
    return this.rewardMap.get(entryKey(reward));
  }

  // Turning the wheel

  get remainTimes() {
    return Math.max(0, this.getConst().times - this.data.drawCount);
  }

  get remainAdTimes() {
    const { times, advTimes } = this.getConst();
    return this.remainTimes > 0 ? advTimes : Math.max(0, times + advTimes - this.data.drawCount);
  }

  get cdEndTime() {
    return this.data.nextDrawTime;
  }

  /** Seconds until the next turn, rounded up. */
  isInCd() {
    const left = this.data.nextDrawTime - ModelManager.ServerTimeModel.getServerTimeMS();
    return Math.max(0, Math.ceil(left / 1000));
  }

  luckyWheelDraw() {
    const { LuckyPlate_Desc0, LuckyPlate_Desc1 } = DynamicConfigData.Desc;
    const pause = this.isInCd();
    if (this.remainTimes + this.remainAdTimes === 0) return RollTips.show(LuckyPlate_Desc0);
    if (pause > 0) return RollTips.show(StringUtil.format(LuckyPlate_Desc1, pause));
    if (this.remainTimes > 0 || ModelManager.GiftModel.hasBuyIngoreAdGift()) return this.draw();
    earnByVideo(
      (onWatched) => watchVideo(VideoPurpose.Wheel, this.withBoxesPaused(onWatched)),
      DRAW,
      {},
      this.onDrawn,
    );
  }

  private draw() {
    this.withBoxesPaused(() => RPCReq.sendOrUndo(DRAW, {}, this.onDrawn, () => pauseBoxOpening(false)))();
  }

  private withBoxesPaused(send: () => void) {
    return () => {
      pauseBoxOpening(true);
      send();
    };
  }

  private readonly onDrawn: OnReply<typeof DRAW> = (reply) => {
    this.setTurns(reply);
    if (ViewManager.dispatchIfOpen("ActivityLuckyPlateView", "LuckyWheel_DrawResp", reply)) return;
    pauseBoxOpening(false);
    const { reward = [], contents = reward } = reply;
    if (contents.length > 0) RollTips.showReward(contents);
  };

  redCheck() {
    const isOpen = ModuleUtil.hasModuleOpen(ModuleId.OnlineTurntable.id);
    const hasTurn = this.remainTimes + this.remainAdTimes > 0 && this.isInCd() === 0;
    RedManager.updateValue(`V_ACTIVITY_${this.activityType ?? 0}`, isOpen && hasTurn);
  }

  /** Checks the clock repeatedly, because timers stop while the device sleeps. */
  laterRecCheck() {
    Scheduler.unschedule(this.laterCheck);
    if (this.isInCd() === 0) return;
    this.laterCheck = Scheduler.schedule(() => {
      if (this.isInCd() > 0) return;
      Scheduler.unschedule(this.laterCheck);
      this.redCheck();
    }, CHECK_INTERVAL);
  }
}
