import { BaseModel, Dispatcher, FileCacheManager } from "#core";
import {
  CrossQualifyingStatus,
  DynamicConfigData,
  GamePlayType,
  HOUR,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RollTips,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";
import type { DuelHistory, DuelParties } from "../Arena/ArenaModel";
import type { DuelOutcome } from "../Battle/Duel/BattleDuel";
import { showDuel } from "../Battle/Duel/DuelWindow";

declare global {
  interface Models {
    CrossQualifyingModel: CrossQualifyingModel;
  }

  interface EventNames {
    /** The player's stage is known anew. */
    cq_status_changed: [];
    /** A challenge was bought or fought. */
    cq_buyTimes_changed: [];
    /** A positioning match is over. */
    cq_robotTimes_changed: [];
  }
}

type Record_ = Records["QualifyingRecord"];
type StageTimes = Records["StageTimesRecord"];
type Rewards = Requests["CrossQualifying_EndChallenge"]["reply"]["rewards"];

/** Milliseconds between the end of the sign-up and the first challenge. */
const GAME_INTERVAL = 5 * HOUR * 1000;
/** Remembers the dan that the player has last seen. */
const DAN_SEEN = "crossArena_dan";

/** The contest between servers: the player's dan, the two stages of the week, and which of them counts for the player. */
export class CrossQualifyingModel extends BaseModel {
  qualifyingInfo?: Record_;
  /** The player's sign-up; nothing for who hasn't signed up. */
  apply?: Record_["apply"];
  statusList?: Pushes["CrossQualifying_SyncActInfo"]["status"];
  statusTimestamp: readonly StageTimes[] = [];
  /** Of the stage that counts for the player. */
  curTimeInfo?: StageTimes;
  curActIndex = 0;
  status = CrossQualifyingStatus.End;
  hasOpen = false;
  /** The player's place in the room that was last seen; 0 without one. */
  place = 0;
  private challenged = new Set<number>();
  /** What has begun is reported as what it was, whatever the stage is in by then. */
  private isPositioning = false;

  // What the server tells

  Login_PlayerDataFinished() {
    this.hasOpen = ModuleUtil.moduleOpen(ModuleId.CrossQualifying.id, false);
    if (!this.hasOpen) return;
    this.updateQualifyingInfo();
    this.updateActInfo();
  }

  module_open(_event: string, id: number) {
    if (id === ModuleId.CrossQualifying.id && !this.hasOpen) this.Login_PlayerDataFinished();
  }

  serverTime_crossDay() {
    if (this.hasOpen) this.updateQualifyingInfo();
  }

  CrossQualifying_SyncActInfo(_event: string, push: Pushes["CrossQualifying_SyncActInfo"]) {
    this.takeSchedule(push);
    this.updateQualifyingInfo();
  }

  /** Somebody wants to see a fight again. */
  Battle_BattleRecordData(_event: string, { battleInfo }: Pushes["Battle_BattleRecordData"]) {
    if (battleInfo.gamePlayType === GamePlayType.CrossQualifying)
      showDuel("CrossQualifyingFightView", battleInfo);
  }

  updateQualifyingInfo() {
    RPCReq.sendQuery("CrossQualifying_GetInfo", {}, ({ result }) => {
      if (!result) return;
      this.takeRecord(result);
      this.updateMyActStatus();
    });
  }

  updateActInfo() {
    RPCReq.sendQuery("CrossQualifying_GetActInfo", {}, (reply) => {
      this.takeSchedule(reply);
      this.updateMyActStatus();
    });
  }

  private takeRecord(record: Record_) {
    this.qualifyingInfo = record;
    this.apply = record.apply;
    this.challenged = new Set(record.challengeList?.map(({ key }) => key));
  }

  private takeSchedule({ status, statusTimestamp }: Pushes["CrossQualifying_SyncActInfo"]) {
    this.statusList = status;
    if (statusTimestamp) this.statusTimestamp = statusTimestamp;
  }

  /** The stage of the player's sign-up, else the first for which one can still sign up, else the first of all. */
  updateMyActStatus() {
    const { statusList, statusTimestamp, apply } = this;
    if (!this.qualifyingInfo || !statusList) return;
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    const chosen = statusTimestamp.findIndex(({ endApplyTime }, place) =>
      apply
        ? apply[0]?.key === place + 1
        : statusList[place]?.value === CrossQualifyingStatus.Apply && now < endApplyTime,
    );
    const place = Math.max(0, chosen);
    this.curTimeInfo = chosen < 0 ? statusTimestamp[0] : withOwnStart(statusTimestamp[chosen]);
    this.curActIndex = statusList[place].key;
    this.status = statusList[place].value;
    Dispatcher.dispatchEvent("cq_status_changed");
  }

  // Questions

  get isPlaced() {
    return this.positioningLeft <= 0;
  }

  get canSignUp() {
    return !this.apply && this.status === CrossQualifyingStatus.Apply;
  }

  /** Milliseconds at which the next stage takes sign-ups. */
  get nextApplyTime() {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    const times = this.statusTimestamp.map(({ startApplyTime }) => startApplyTime);
    return Math.min(...times.filter((time) => time > now));
  }

  /** Positioning matches that the player may still fight. */
  get positioningLeft() {
    const { positioningMatch } = DynamicConfigData.t_CrossQualifyingConst[0];
    return positioningMatch - (this.qualifyingInfo?.positioningMatch ?? 0);
  }

  getMatchList() {
    return this.qualifyingInfo?.matchList ?? [];
  }

  getIsChallenge(playerId: number) {
    return this.challenged.has(playerId);
  }

  getBuyTimes() {
    return this.qualifyingInfo?.buyTimes ?? 0;
  }

  getCurBan() {
    return this.qualifyingInfo?.dan ?? 1;
  }

  getMatchDan() {
    const { dan, matchDan } = this.qualifyingInfo ?? {};
    return dan ?? matchDan ?? 1;
  }

  /** What the player's dan pays is known once the positioning is over, also before the first sign-up. */
  get paidDan() {
    return this.isPlaced ? this.getMatchDan() : this.qualifyingInfo?.dan;
  }

  /** The dan in which the last stage was fought; the present one before the first. */
  get lastDan() {
    return this.qualifyingInfo?.lastDan ?? this.getMatchDan();
  }

  /** Whether the player has risen since they last looked. */
  seeDan() {
    const dan = this.getMatchDan();
    const seen = FileCacheManager.getIntForKey(DAN_SEEN, dan);
    FileCacheManager.setIntForKey(DAN_SEEN, dan);
    return dan > seen;
  }

  getScore() {
    return this.qualifyingInfo?.score ?? 0;
  }

  /** Challenges left today. */
  getRankBattleTimes() {
    return this.qualifyingInfo?.refreshTimes ?? 0;
  }

  /** The wins that are still needed, and the dan to which they lead; without a next one, all wins and the dan reached. */
  getMatchWinCount(): [wins: number, dan: number] {
    const { wins, dan } = this.positioning;
    const next = positions().find((row) => row.dan > dan && row.winCount > wins);
    return next ? [next.winCount - wins, next.dan] : [wins, dan];
  }

  /** The dan that the positioning wins have reached. */
  getMatchBattleDan() {
    const { wins, dan } = this.positioning;
    const missed = positions().findIndex(({ winCount }) => winCount > wins);
    const reached = missed < 0 ? positions() : positions().slice(0, missed);
    return reached.at(-1)?.dan ?? dan;
  }

  private get positioning() {
    const { matchWinCount: wins = 0, matchDan = 1 } = this.qualifyingInfo ?? {};
    return { wins, dan: Math.max(positions()[0].dan, matchDan) };
  }

  // What the player does

  reqApply() {
    RPCReq.send("CrossQualifying_Apply", { stage: this.curActIndex }, ({ applyStatus }) => {
      this.apply = applyStatus;
      this.updateMyActStatus();
    });
  }

  reqStartChallenge(playerId: number) {
    const begun = ({ battleInfo }: ReplyBody<"CrossQualifying_StartChallenge">) =>
      this.fight(battleInfo, false);
    RPCReq.beginFight("CrossQualifying_EndChallenge", "CrossQualifying_StartChallenge", { playerId }, begun);
  }

  reqStartPositioningMatch(challengeId: number) {
    const [report, start] = [
      "CrossQualifying_EndPositioningMatch",
      "CrossQualifying_StartPositioningMatch",
    ] as const;
    RPCReq.beginFight(report, start, { challengeId }, ({ battleInfo }) => this.fight(battleInfo, true));
  }

  private fight(battleInfo: Records["BattleInfo"], isPositioning: boolean) {
    this.isPositioning = isPositioning;
    showDuel("CrossQualifyingFightView", battleInfo);
  }

  /** Only a challenge calls back: no result follows a positioning match. */
  reqEndChallenge({ win, rand }: DuelOutcome, callback: (players: DuelParties, rewards: Rewards) => void) {
    if (this.isPositioning) return this.endPositioningMatch(win);
    const report = { result: win, battleRand: rand };
    RPCReq.sendReliably("CrossQualifying_EndChallenge", report, ({ players, rewards }) => {
      callback(players, rewards);
      this.updateQualifyingInfo();
      Dispatcher.dispatchEvent("cq_buyTimes_changed");
    });
  }

  private endPositioningMatch(win: boolean) {
    RPCReq.sendReliably("CrossQualifying_EndPositioningMatch", { result: win }, ({ result }) => {
      const { crossArena_matchLost, crossArena_matchWon } = DynamicConfigData.Desc;
      if (result) this.takeRecord(result);
      RollTips.show(win ? crossArena_matchWon : crossArena_matchLost);
      Dispatcher.dispatchEvent("cq_robotTimes_changed");
    });
  }

  reqRecords(then: (reply: DuelHistory) => void) {
    RPCReq.sendQuery("CrossQualifying_QueryBattleRecord", {}, then);
  }

  reqRoom(then: (reply: Requests["CrossQualifying_GetRoomInfo"]["reply"]) => void) {
    RPCReq.sendQuery("CrossQualifying_GetRoomInfo", {}, then);
  }

  reqFinalRanking(then: (reply: ReplyBody<"CrossQualifying_GetFinalRankData">) => void) {
    RPCReq.send("CrossQualifying_GetFinalRankData", {}, then);
  }

  reqBuyTimes(num: number, onBought: () => void) {
    RPCReq.purchase("CrossQualifying_BuyTimes", { num }, (reply) => {
      this.setBuyTimes(reply);
      onBought();
    });
  }

  setBuyTimes({ buyTimes, refreshTimes }: Requests["CrossQualifying_BuyTimes"]["reply"]) {
    this.qualifyingInfo = { ...this.qualifyingInfo, buyTimes, refreshTimes };
    Dispatcher.dispatchEvent("cq_buyTimes_changed");
  }
}

/** From the lowest dan up. */
const positions = () => Object.values(DynamicConfigData.t_CQPositioningMatch);

/** A stage whose next sign-up is told with its last start begins some hours after that sign-up. */
function withOwnStart(times: StageTimes): StageTimes {
  const { startApplyTime, endApplyTime, startGameTime } = times;
  return startApplyTime > startGameTime ? { ...times, startGameTime: endApplyTime + GAME_INTERVAL } : times;
}
