import { BaseModel, Dispatcher } from "#core";
import {
  Alert,
  DynamicConfigData,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeAddType,
  RankType,
  RedManager,
  RunChampionshipStatus,
  serverTime,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    RunChampionshipModel: RunChampionshipModel;
  }

  interface EventNames {
    /** The run championship's season or the player's record has changed. */
    RunChampionshipView_update: [];
    /** The run championship's ranking was loaded, or its reward claimed. */
    RunChampionshipRank_update: [];
  }
}

type RunRecord = Records["RunRecord"];
type RankRow = Records["RankRow"];
type Reward = Requests["RunChampionship_EndChallenge"]["reply"]["reward"];

enum RewardType {
  Rank = 1,
  Join = 2,
}

const DAILY = "V_ACTIVITY_11_DAY";

export class RunChampionshipModel extends BaseModel {
  status?: RunChampionshipStatus;
  /** When the season or the break after it ends, in seconds of server time. */
  nextTime = 0;
  playerInfo?: RunRecord;
  /** The player must still be shown their rank in the new season. */
  isNew = false;
  /** In this season. */
  isJoin = false;
  rankInfo?: readonly RankRow[];
  myRankData?: RankRow;
  /** Start the next run after a won one. */
  autoBattle = false;

  // Pushes and events

  RunChampionship_SyncActInfo(_event: string, { status, nextTime }: Pushes["RunChampionship_SyncActInfo"]) {
    this.status = status;
    this.nextTime = nextTime;
    this.checkDay();
    this.redCheck();
    Dispatcher.dispatchEvent("RunChampionshipView_update");
  }

  RunChampionship_SyncPlayerInfo(
    _event: string,
    { playerInfo, isNew = false, isJoin = false }: Pushes["RunChampionship_SyncPlayerInfo"],
  ) {
    this.playerInfo = { ...playerInfo, maxValue: playerInfo.maxValue ?? 0 };
    this.isNew = isNew;
    this.isJoin = isJoin;
    this.redCheck();
    if (!this.rankInfo && isOpen()) this.reqRank();
    Dispatcher.dispatchEvent("RunChampionshipView_update");
  }

  /** The season's data may have arrived before, when red dot and ranking were skipped. */
  module_open(_event: string, id: number) {
    if (id !== ModuleId.RunChampionship.id) return;
    this.checkDay();
    if (!this.rankInfo) this.reqRank();
  }

  serverTime_crossDay() {
    this.checkDay();
  }

  private checkDay() {
    // No run can be started during the break between two seasons.
    if (this.status === RunChampionshipStatus.Rest) RedManager.updateValue(DAILY, false);
    else if (this.isRunning && isOpen()) RedManager.checkDayRed(DAILY);
  }

  // Requests

  reqSetTeamData(teamData: number[], onDone: () => void) {
    RPCReq.beginFight("RunChampionship_EndChallenge", "RunChampionship_SetTeamData", { teamData }, onDone);
  }

  /** `battleTime`: whole milliseconds. */
  reqEndChallenge(value: number, battleTime: number, onDone: (reward: Reward) => void) {
    RPCReq.sendReliably("RunChampionship_EndChallenge", { value, battleTime }, ({ reward }) => {
      const maxValue = Math.max(this.playerInfo?.maxValue ?? 0, value);
      this.playerInfo = { ...this.playerInfo, value, maxValue };
      onDone(reward);
      this.reqRank();
      Dispatcher.dispatchEvent("RunChampionshipView_update");
    });
  }

  reqGetReward(type: RewardType = RewardType.Rank) {
    RPCReq.send("RunChampionship_GetReward", { type }, () => {
      const isRank = type === RewardType.Rank;
      this.playerInfo = { ...this.playerInfo, [isRank ? "rankReward" : "joinReward"]: true };
      this.redCheck();
      Dispatcher.dispatchEvent(isRank ? "RunChampionshipRank_update" : "RunChampionshipView_update");
    });
  }

  /** @published */
  reqSetModel(id: number) {
    RPCReq.sendQueued("RunChampionship_SetModel", { id });
  }

  reqRank() {
    const { RankModel } = ModelManager;
    RankModel.reqGetRankData(RankType.RunChampionship, () => {
      this.rankInfo = RankModel.getRankList(RankType.RunChampionship);
      this.myRankData = RankModel.getMyRank(RankType.RunChampionship);
      this.redCheck();
      Dispatcher.dispatchEvent("RunChampionshipRank_update");
    });
  }

  // Reading

  /** Until the server confirms the last run's result, the client doesn't know where the next run begins. */
  isResultPending() {
    return RPCReq.mustWaitFor("RunChampionship_EndChallenge");
  }

  get isRunning() {
    return this.status === RunChampionshipStatus.Start;
  }

  get dan() {
    return this.playerInfo?.dan ?? 1;
  }

  /** During a break, tells players who didn't run in the last season to wait, and returns true. */
  showTips() {
    if (this.status !== RunChampionshipStatus.Rest || this.isJoin) return false;
    const text = DynamicConfigData.Desc.runChampionshipView_desc6;
    Alert.show({ text, type: "ok", lock: true });
    return true;
  }

  isVip() {
    return ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.RunChampionship) > 0;
  }

  /** @published */
  isSlowlyTemperatureChange() {
    return ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.RunChampionship2) > 0;
  }

  getLeftTimeSec() {
    return Math.max(0, this.nextTime - serverTime());
  }

  /** Of the season or break. */
  getLeftTime() {
    const left = this.getLeftTimeSec();
    return left > 0 && TimeLib.GetTimeFormatDay1(left);
  }

  /** Only shown during the break between two seasons (xiuxi). */
  getXiuxiLeftTime() {
    const minutes = Math.floor(this.getLeftTimeSec() / 60);
    const { common_hour, common_minute } = DynamicConfigData.Desc;
    return (
      this.getLeftTimeSec() > 0 && `${Math.floor(minutes / 60)}${common_hour}${minutes % 60}${common_minute}`
    );
  }

  /** In the ranking, of which `rankInfo` has only the beginning; 0 without one. */
  get place() {
    return this.myRankData?.rank ?? 0;
  }

  /** Picture and contents. */
  getBoxRewardIcon(place: number) {
    const bands = Object.values(DynamicConfigData.t_RunChampionshipReward[this.dan]);
    const band = bands.find(({ max }) => place <= max);
    return band ? ([pictureOf(band.icon), band.reward] as const) : (["", false] as const);
  }

  getDanIcon() {
    return pictureOf(DynamicConfigData.t_RunChampionshipConfig[this.dan].icon);
  }

  /** Doesn't check whether the player's place gets a reward. */
  get isRankRewardDue() {
    return this.isJoin && this.status === RunChampionshipStatus.Rest && !this.playerInfo?.rankReward;
  }

  private redCheck() {
    const { place } = this;
    // Until the ranking is loaded, the player's place is assumed to get a reward.
    const isDue = this.isRankRewardDue && (place === 0 || !!this.getBoxRewardIcon(place)[1]);
    RedManager.updateValue("V_ACTIVITY_11_RANKREWARD", isDue);
    RedManager.updateValue("V_ACTIVITY_11_JIONREWARD", false);
  }

  markSeen() {
    RedManager.checkDayRed(DAILY, true);
  }
}

const isOpen = () => ModuleUtil.isOpen(ModuleId.RunChampionship.id);
const pictureOf = (name: string) => `UI/RunChampionship/${name}.png`;
