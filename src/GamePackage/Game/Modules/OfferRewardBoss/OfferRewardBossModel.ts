import { BaseModel, Dispatcher } from "#core";
import {
  ActivityType,
  CopyType,
  DateUtil,
  DynamicConfigData,
  HOUR,
  ModelManager,
  playerRow,
  RankType,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    OfferRewardBossModel: OfferRewardBossModel;
  }

  interface EventNames {
    /** The fight against the bounty boss was reported or given up. */
    offerbattle_exitWin: [];
    offerReward_rankUpdate: [];
  }
}

export enum BossOpenState {
  BeforeFirst = 0,
  Now = 1,
  Between = 2,
  AfterLast = 3,
}

/** In each hour. */
const STAY_SECONDS = 1200;

/** The bounty boss, which appears every hour from morning to night. */
export class OfferRewardBossModel extends BaseModel {
  readonly copyId = CopyType.BossReward;
  readonly startTime = "09:00:00";
  readonly endTime = "23:00:00";
  /** Today's difficulty. */
  copyLv = 1;
  /** At the start of a fight. */
  curBossLevel = 1;
  ticketCount = 0;
  finishTimes = 0;
  /** Sum of each player's best damage today. */
  allScore = 0;
  firstReward = false;
  bestData?: Records["RankRow"];
  battleInfo?: Records["CrowdInfo"];
  /** Until the ranking has arrived, an empty list doesn't mean that nobody is in it. */
  hasRanks = false;
  /** A running fight changes the rows too. */
  rankData: Records["RankRow"][] = [];
  myRankData?: Records["RankRow"];
  private timeState = BossOpenState.BeforeFirst;

  Activity_UpdateData(_event: string, { type, bossReward }: Pushes["Activity_UpdateData"]) {
    if (type !== ActivityType.BossReward) return;
    this.finishTimes = bossReward?.finishTimes ?? 0;
    this.ticketCount = bossReward?.ticketCount ?? 0;
  }

  reqGetInfo(callback?: () => void) {
    RPCReq.sendQuery(
      "Activity_BossReward_GetInfo",
      {},
      ({ hardLv, allScore = 0, finishTimes, firstReward, kingData }) => {
        Object.assign(this, {
          copyLv: hardLv,
          allScore,
          finishTimes,
          firstReward,
          bestData: kingData && playerRow(kingData, RankType.BossReward),
        });
        this.curBossLevel = Object.values(DynamicConfigData.t_CopyBossReward[hardLv])[0].num;
        callback?.();
      },
    );
  }

  /** On a new day the boss may be harder, and the ranking starts anew. */
  Rank_outdated() {
    if (this.hasRanks) this.reqGetInfo(() => this.reqRankData());
  }

  reqGetBattleInfos(callback?: (battleInfo: Records["CrowdInfo"]) => void) {
    const [report, start] = ["Activity_BossReward_FinishBoss", "Activity_BossReward_GetBattleInfos"] as const;
    RPCReq.beginFight(report, start, {}, ({ battleInfo }) => {
      this.battleInfo = battleInfo;
      callback?.(battleInfo);
    });
  }

  reqFinishBoss(score: number, battleTime: number, num: number, callback?: () => void) {
    const close = () => Dispatcher.dispatchEvent("offerbattle_exitWin");
    const onReply = () => {
      this.ticketCount--;
      close();
      Dispatcher.dispatchEvent("copy_copyInfoChange");
      callback?.();
    };
    RPCReq.sendReliably("Activity_BossReward_FinishBoss", { battleTime, score, num }, onReply, close);
  }

  reqRankData() {
    const { RankModel } = ModelManager;
    RankModel.reqGetRankData(RankType.BossReward, () => {
      this.hasRanks = true;
      this.rankData = RankModel.getRankList(RankType.BossReward);
      this.myRankData = RankModel.getMyRank(RankType.BossReward);
      Dispatcher.dispatchEvent("offerReward_rankUpdate");
    });
  }

  /** Tickets count as used while their fights are still being reported. */
  get triesLeft() {
    return this.ticketCount - RPCReq.pendingBodies("Activity_BossReward_FinishBoss").length;
  }

  /** With the reward for taking part. */
  get copyLevel() {
    return DynamicConfigData.t_Copy[this.copyId][this.copyLv];
  }

  getTodayBoss() {
    const { t_fight, t_monster } = DynamicConfigData;
    return t_monster[t_fight[this.copyLevel.fightId].mosterId1[0]];
  }

  /**
   * The current visit, or else the next one. After the day's last visit: the times between which the boss comes each
   * day.
   */
  getNextOpenTime(): [start: string, end: string, state: BossOpenState] {
    const { startTime, endTime } = this;
    const now = ModelManager.ServerTimeModel.getTodaySeconds();
    const [first, last] = [startTime, endTime].map((time) => DateUtil.getTimeSecByStr(time));
    if (now < first)
      return [startTime, DateUtil.getTimeStrBySec2(first + STAY_SECONDS), BossOpenState.BeforeFirst];
    const isOver = now % HOUR > STAY_SECONDS;
    const start = HOUR * (Math.floor(now / HOUR) + (isOver ? 1 : 0));
    if (start >= last) return [startTime, endTime, BossOpenState.AfterLast];
    return [
      DateUtil.getTimeStrBySec2(start),
      DateUtil.getTimeStrBySec2(start + STAY_SECONDS),
      isOver ? BossOpenState.Between : BossOpenState.Now,
    ];
  }

  get isBossThere() {
    return this.getNextOpenTime()[2] === BossOpenState.Now;
  }

  /** Since the last call. */
  hasChangeState() {
    const before = this.timeState;
    [, , this.timeState] = this.getNextOpenTime();
    return this.timeState !== before;
  }
}
