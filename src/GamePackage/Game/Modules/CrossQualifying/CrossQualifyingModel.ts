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
    /** The player's data in the cross-server contest, or the phase of their contest stage, have changed. */
    cq_status_changed: [];
    /** The player has bought challenges in the cross-server contest, or fought one. */
    cq_buyTimes_changed: [];
    /** The player has finished a positioning match of the cross-server contest. */
    cq_robotTimes_changed: [];
  }
}

type Record_ = Records["QualifyingRecord"];
type StageTimes = Records["StageTimesRecord"];
type Rewards = Requests["CrossQualifying_EndChallenge"]["reply"]["rewards"];

/** Between the end of the sign-up and the first challenge. */
const GAME_DELAY_MS = 5 * HOUR * 1000;
const LAST_SEEN_DAN_KEY = "crossArena_dan";

/**
 * The cross-server contest. It has two stages (rounds) per week, for each of which players sign up. This model holds
 * the player's rank tier (dan) and the stage that they see: the one they have signed up for, or one that is open for
 * sign-ups, or else the first.
 */
export class CrossQualifyingModel extends BaseModel {
  qualifyingInfo?: Record_;
  /** The only entry is the stage that the player has signed up for. */
  apply?: Record_["apply"];
  statusList?: Pushes["CrossQualifying_SyncActInfo"]["status"];
  statusTimestamp: readonly StageTimes[] = [];
  /** Of the stage that the player sees. */
  curTimeInfo?: StageTimes;
  curActIndex = 0;
  status = CrossQualifyingStatus.End;
  hasOpen = false;
  /** In the group that was loaded last; 0 if the player isn't in it. */
  place = 0;
  private challenged = new Set<number>();
  /** The running duel must be reported as it began, even if the contest has entered another phase since. */
  private isPositioning = false;

  // Data from the server

  Login_PlayerDataFinished() {
    this.hasOpen = ModuleUtil.isOpen(ModuleId.CrossQualifying.id);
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

  /** The player wants to watch a replay. */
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

  /** Chooses the stage that the player sees. */
  updateMyActStatus() {
    const { statusList, statusTimestamp, apply } = this;
    if (!this.qualifyingInfo || !statusList) return;
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    const chosen = statusTimestamp.findIndex(({ endApplyTime }, index) =>
      apply
        ? apply[0]?.key === index + 1
        : statusList[index]?.value === CrossQualifyingStatus.Apply && now < endApplyTime,
    );
    const stageIndex = Math.max(0, chosen);
    this.curTimeInfo = chosen < 0 ? statusTimestamp[0] : withOwnStart(statusTimestamp[chosen]);
    this.curActIndex = statusList[stageIndex].key;
    this.status = statusList[stageIndex].value;
    Dispatcher.dispatchEvent("cq_status_changed");
  }

  // Current state

  get isPlaced() {
    return this.positioningLeft <= 0;
  }

  get canSignUp() {
    return !this.apply && this.status === CrossQualifyingStatus.Apply;
  }

  /** In ms since 1970. That is now if a sign-up has begun and the server hasn't announced it yet. */
  get nextApplyTime() {
    const now = ModelManager.ServerTimeModel.getServerTimeMS();
    const times = this.statusTimestamp
      .filter(({ endApplyTime }) => endApplyTime > now)
      .map(({ startApplyTime }) => Math.max(now, startApplyTime));
    return times.length > 0 ? Math.min(...times) : now;
  }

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

  /** Known after the positioning matches, even before the first sign-up. */
  get rewardDan() {
    return this.isPlaced ? this.getMatchDan() : this.qualifyingInfo?.dan;
  }

  /** In the player's last finished stage; before there is one, the current tier. */
  get lastDan() {
    return this.qualifyingInfo?.lastDan ?? this.getMatchDan();
  }

  /** Since the last call. */
  checkPromotion() {
    const dan = this.getMatchDan();
    const seen = FileCacheManager.getIntForKey(LAST_SEEN_DAN_KEY, dan);
    FileCacheManager.setIntForKey(LAST_SEEN_DAN_KEY, dan);
    return dan > seen;
  }

  getScore() {
    return this.qualifyingInfo?.score ?? 0;
  }

  /** Challenges left today. */
  getRankBattleTimes() {
    return this.qualifyingInfo?.refreshTimes ?? 0;
  }

  /** Wins that are missing for the next rank tier, and that tier. */
  getMatchWinCount(): [wins: number, dan: number] {
    const { wins, dan } = this.positioning;
    const next = positions().find((row) => row.dan > dan && row.winCount > wins);
    return next ? [next.winCount - wins, next.dan] : [wins, dan];
  }

  /** The rank tier reached by wins in the positioning matches. */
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

  // Requests

  reqApply() {
    RPCReq.send("CrossQualifying_Apply", { stage: this.curActIndex }, ({ applyStatus }) => {
      this.apply = applyStatus;
      this.updateMyActStatus();
    });
  }

  reqStartChallenge(playerId: number) {
    const onStarted = ({ battleInfo }: ReplyBody<"CrossQualifying_StartChallenge">) =>
      this.fight(battleInfo, false);
    RPCReq.beginFight(
      "CrossQualifying_EndChallenge",
      "CrossQualifying_StartChallenge",
      { playerId },
      onStarted,
    );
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

  /** `callback` isn't called after a positioning match, which has no result window. */
  reqEndChallenge({ win, rand }: DuelOutcome, callback: (players: DuelParties, rewards: Rewards) => void) {
    if (this.isPositioning) return this.endPositioningMatch(win);
    const report = { result: win, battleRand: rand };
    RPCReq.sendReliably("CrossQualifying_EndChallenge", report, ({ players, rewards }) => {
      callback(players, rewards);
      this.updateQualifyingInfo();
      // For the result. The contest's page loads the group only while it is open.
      this.reqGroup();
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

  reqGroup(then?: (group: readonly Records["RoomFighterRecord"][]) => void) {
    RPCReq.sendQuery("CrossQualifying_GetRoomInfo", {}, ({ roomInfo = [] }) => {
      this.place = roomInfo.findIndex(({ playerId }) => playerId === ModelManager.PlayerModel.userid) + 1;
      then?.(roomInfo);
    });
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

/** Rank tiers that positioning matches can give, from the lowest. */
const positions = () => Object.values(DynamicConfigData.t_CQPositioningMatch);

/** The server may send the next stage's sign-up times together with the last stage's start. */
function withOwnStart(times: StageTimes): StageTimes {
  const { startApplyTime, endApplyTime, startGameTime } = times;
  return startApplyTime > startGameTime ? { ...times, startGameTime: endApplyTime + GAME_DELAY_MS } : times;
}
