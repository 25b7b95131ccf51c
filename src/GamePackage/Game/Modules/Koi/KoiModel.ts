/*
 * Keeps the client's state of the lamp-pond event and sends its requests. Replies with
 * `koiDrawInfo` go through `merge`, which stores them with `setReward` and then recomputes the red
 * dots; only after that are windows told or opened. Automatic draws form a loop: `draw` sends one
 * step, the reward window shows the prizes, and the closing of that window schedules the next
 * step. `draw` also pauses the opening of boxes, and a failed request or the closing reward window
 * lifts the pause, so both ends must stay paired.
 */
import { Dispatcher, ViewManager } from "#core";
import {
  type ActivityEntry,
  ActivityType,
  ActTaskModel,
  BagType,
  CodeType,
  DynamicConfigData,
  type EventPack,
  hasFreePack,
  ModelManager,
  packsOnSale,
  RedManager,
  RepeatUntilStopped,
  type ResEntry,
  RollTips,
} from "#game";
import { RPCReq } from "#net";
import { KOI_MODULE } from "./sharedWithServer";

type Info = Records["PActivity_KoiDrawInfo"];
export type DrawReply = Requests["Activity_KoiDraw_StartDraw"]["reply"];

declare global {
  interface Models {
    KoiModel: KoiModel;
  }
  interface EventNames {
    Activity_KoiDraw_StartDrawResp: [reply: DrawReply];
    Activity_KoiDraw_GetRecordListResp: [winners: readonly Records["DrawRecord"][] | undefined];
  }
  interface RedDots {
    [lottery: `V_ACTIVITY_${number}_LOTTERY`]: true;
  }
}

/**
 * Values of `status`. A missing or zero status means not reached yet. Line checks accept any
 * non-zero status, so a claimed line still counts as complete, while the lottery red dot looks for
 * `Reached` alone.
 */
export enum LineState {
  Reached = 1,
  Claimed = 2,
}
const TEN = 10;
const CHOICE = "Activity_KoiDraw_SelectKoiBigReward";

/** The lamp pond: draws light lamps, and each complete line of five gives an extra reward. */
export class KoiModel extends ActTaskModel {
  /**
   * The choice confirmed by the server, from 1, or 0 for none. Read `bigRewardIndex` instead to
   * include a choice that is still on its way.
   */
  private chosenReward = 0;
  /**
   * Draws that the player needed for this round's first complete line, or has made so far without one. The last known
   * number stays until the first draw of a new round.
   */
  drawTimes = 0;
  buyGift: NonNullable<Info["buyGift"]> = {};
  timesRewardMap: NonNullable<Info["timesRewardMap"]> = {};
  lamps: Records["KoiLamp"][] = [];
  private lightUpInfo: NonNullable<Info["lightUpInfo"]> = {};
  /** Completed since the server's previous data. */
  newLineInfo: number[] = [];
  /**
   * Each step is a draw of ten, so the run needs the price of ten to go on, even if single draws
   * are still affordable.
   */
  private readonly run = new RepeatUntilStopped({
    canContinue: () => ModelManager.PlayerModel.isCostEnough(this.getCostList(true)),
    step: () => this.draw(true),
    onToggle: () => Dispatcher.dispatchEvent("Koi_Auto_Changed"),
  });

  static get model() {
    return ModelManager.getActModelByActType(ActivityType.KoiDraw) as KoiModel;
  }

  override _initData(entry: ActivityEntry) {
    super._initData(entry);
    // Makes the three dots children of the activity's own dot. `updateRed` writes only the
    // children, so their names must match the ones here.
    RedManager.addMap(`V_ACTIVITY_${entry.actType}`, [
      `V_ACTIVITY_${entry.actType}_TASK`,
      `V_ACTIVITY_${entry.actType}_GIFT`,
      `V_ACTIVITY_${entry.actType}_LOTTERY`,
    ]);
  }

  /** @published */
  getTaskRedName() {
    return `${this.getRedName()}_TASK`;
  }

  /** @published */
  getGiftRedName() {
    return `${this.getRedName()}_GIFT`;
  }

  /** @published */
  getLotteryRedName() {
    return `${this.getRedName()}_LOTTERY`;
  }

  /** Settings from the server. @published */
  getContent() {
    return this.getShowContent();
  }

  /** @published */
  onStopAuto() {
    this.bAuto = false;
  }

  override getActList() {
    return [ActivityType.KoiDraw];
  }

  override getActModuleIdList() {
    return [KOI_MODULE];
  }

  // From the server

  override setReward(info: Info) {
    // Fields missing from a reply keep their old value, except the chosen reward, which falls back
    // to 0.
    if (info.records) this.records.reset({ ...info.records });
    this.chosenReward = info.bigRewardIndex ?? 0;
    // `||` rather than `??`, so a 0 from the server also leaves the last known number in place.
    this.drawTimes = info.drawTimes || this.drawTimes;
    this.buyGift = info.buyGift ?? this.buyGift;
    this.timesRewardMap = info.timesRewardMap ?? this.timesRewardMap;
    if (info.koiDrawChessboard)
      this.lamps = Object.values(info.koiDrawChessboard).sort((a, b) => a.pos - b.pos);
    const before = this.lightUpInfo;
    this.lightUpInfo = info.lightUpInfo ?? before;
    const completedLines = Object.values(this.lightUpInfo).filter(
      ({ id, status }) => status && !before[id]?.status,
    );
    this.newLineInfo = completedLines.map(({ id }) => id);
    if (this.allClear) this.bAuto = false;
  }

  /**
   * The red dots are computed from the stored maps, so storing comes first.
   */
  private merge({ koiDrawInfo }: { koiDrawInfo: Info }) {
    this.setReward(koiDrawInfo);
    this.updateRed();
  }

  protected override changed() {
    super.changed();
    Dispatcher.dispatchEvent("ActTreasureViwe_update");
    Dispatcher.dispatchEvent("ActTreasureGiftView_update");
    Dispatcher.dispatchEvent("ActTreasureTaskView_update");
  }

  /** From 1. */
  get bigRewardIndex() {
    // While a choice is being sent, the latest pending one is shown; without one, the confirmed
    // choice counts.
    return RPCReq.pendingBodies(CHOICE).at(-1)?.id ?? this.chosenReward;
  }

  /**
   * Also true while `lamps` is empty, so `draw` sends nothing before the board has arrived.
   */
  get allClear() {
    return this.lamps.every(({ result }) => result);
  }

  isLineComplete(line: number) {
    return Boolean(this.lightUpInfo[line]?.status);
  }

  get totalLineCnt() {
    return Object.values(this.lightUpInfo).filter(({ status }) => status).length;
  }

  /** Automatic draws of ten. Switching them on starts the first one. */
  get bAuto() {
    return this.run.isOn;
  }
  set bAuto(isOn: boolean) {
    this.run.isOn = isOn;
  }

  /**
   * `KoiRewardView` dispatches an event of this name when it closes, so the next automatic draw
   * waits until the prizes have been shown.
   */
  KoiRewardShowView_closeEnd() {
    this.run.scheduleNextStep();
  }

  // Tables

  getConst() {
    return DynamicConfigData.t_KoiDrawConstConfig[this.getModuleID()];
  }

  /**
   * A module without rows gives an empty list. Numeric keys come out in ascending order, which the
   * odds window relies on to find the last draw.
   */
  private rows<Row>(table: Record<number, Record<number, Row>>) {
    return Object.values(table[this.getModuleID()] ?? {});
  }

  getDrawConfig() {
    return this.rows(DynamicConfigData.t_KoiDrawConfig);
  }

  getLigatrueConfig() {
    return this.rows(DynamicConfigData.t_KoiLigatureConfig);
  }

  getTimesRewardConfig() {
    return this.rows(DynamicConfigData.t_KoiTimesRewardConfig);
  }

  getTasks() {
    return this.rows(DynamicConfigData.t_KoiTaskConfig);
  }

  /**
   * The prizes the player can choose from are those of the first row with more than one reward. A
   * prize's position plus 1 is the id that `chooseBigReward` sends.
   */
  getTimesRewardConfigBigRewardArr(): readonly ResEntry[] {
    return this.getTimesRewardConfig().find(({ reward }) => reward.length > 1)?.reward ?? [];
  }

  getGifts(): EventPack[] {
    return packsOnSale(ActivityType.KoiDraw, this.getModuleID(), (id) => this.getGiftBuyTimes(id));
  }

  getGiftBuyTimes(id: number) {
    return this.buyGift[id]?.times ?? 0;
  }

  // Requests

  getCostList(isTen = false) {
    return [{ type: CodeType.ITEM, code: this.getConst().itemId, amount: isTen ? TEN : 1 }];
  }

  /** @published */
  get drawCost() {
    return this.getCostList();
  }

  /** @published */
  get drawCostTen() {
    return this.getCostList(true);
  }

  /** Boxes may only open by themselves once the prizes were shown. */
  pauseBoxes(isPaused: boolean) {
    ModelManager.PackModel.setPauseOpenBox(isPaused, "KoiModel");
    ModelManager.PackModel.setPauseUseAllItems(BagType.Normal, isPaused);
  }

  get isDrawing() {
    return RPCReq.isPending("Activity_KoiDraw_StartDraw");
  }

  draw(isTen: boolean) {
    // Ends automatic draws too, since a run reaches this point through its own step.
    if (this.allClear || !ModelManager.PlayerModel.isCostEnough(this.getCostList(isTen))) {
      this.bAuto = false;
      return;
    }
    // Set before sending, so that boxes among the prizes can't open ahead of the display. Success
    // doesn't lift it here; `KoiRewardView` does so on closing.
    this.pauseBoxes(true);
    const onFailed = () => {
      this.pauseBoxes(false);
      this.bAuto = false;
      Dispatcher.dispatchEvent("Activity_KoiDraw_StartDrawFail");
    };
    const onDrawn = (reply: DrawReply) => {
      // Merging first lets `setReward` switch automatic draws off when the last lamp is lit,
      // before the run hears that its step succeeded.
      this.merge(reply);
      this.run.stepSucceeded();
      // An open main view receives the reply and handles the display itself. Otherwise the reward
      // window is opened directly.
      if (!ViewManager.dispatchIfOpen("KoiLotteryView", "Activity_KoiDraw_StartDrawResp", reply))
        ViewManager.open("KoiRewardView", { rewards: reply.reward });
      this.requestWinners();
    };
    RPCReq.sendOrUndo("Activity_KoiDraw_StartDraw", { isTen }, onDrawn, onFailed);
  }

  openNewRound() {
    RPCReq.send("Activity_KoiDraw_OpenNewRound", {}, (reply) => {
      this.merge(reply);
      Dispatcher.dispatchEvent("Activity_KoiDraw_OpenNewRoundResp");
    });
  }

  claimLines(id: number) {
    RPCReq.sendConcurrently("Activity_KoiDraw_GetCumLigatureReward", { id }, (reply) => {
      this.merge(reply);
      Dispatcher.dispatchEvent("Activity_KoiDraw_GetCumLigatureRewardResp");
      this.requestWinners();
    });
  }

  chooseBigReward(id: number) {
    const { Koi_Desc7, Koi_Desc8 } = DynamicConfigData.Desc;
    // Choosing the confirmed reward again only shows a hint and sends no request.
    if (id === this.chosenReward) return RollTips.show(Koi_Desc8);
    RPCReq.send(CHOICE, { id }, (reply) => {
      this.merge(reply);
      Dispatcher.dispatchEvent("Activity_KoiDraw_SelectKoiBigRewardResp");
      RollTips.show(Koi_Desc7);
    });
  }

  requestWinners() {
    const activityType = ActivityType.KoiDraw;
    RPCReq.sendQuery("Activity_KoiDraw_GetRecordList", { activityType }, ({ recordList }) =>
      Dispatcher.dispatchEvent("Activity_KoiDraw_GetRecordListResp", recordList),
    );
  }

  GetAllTaskReward() {
    RPCReq.sendConcurrently("Activity_Dunhuang_GetTaskReward", {
      activityType: ActivityType.KoiDraw,
      taskId: 0,
    });
  }

  // Red dots

  override updateRed() {
    // Without an activity type there is no valid key to write to.
    if (!this.activityType) return;
    const key = `V_ACTIVITY_${this.activityType}` as const;
    const isDone = this.records.hasReady(this.getTasks());
    const isFree = hasFreePack(this.getGifts(), (id) => this.getGiftBuyTimes(id));
    const isDue = Object.values(this.timesRewardMap).some(({ status }) => status === LineState.Reached);
    RedManager.updateValue(`${key}_TASK`, isDone);
    RedManager.updateValue(`${key}_GIFT`, isFree);
    RedManager.updateValue(`${key}_LOTTERY`, isDue);
  }
}
