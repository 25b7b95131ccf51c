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
    /** The season of the run championship or the player's record has changed. */
    RunChampionshipView_update: [];
    /** The ranking of the run championship or its rewards have changed. */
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

/** The run championship: the season, the player's record, and the ranking. */
export class RunChampionshipModel extends BaseModel {
  status?: RunChampionshipStatus;
  /** When the season of the run championship or the break after it ends, in seconds of server time. */
  nextTime = 0;
  playerInfo?: RunRecord;
  /** Whether the player must still be shown their rank in the run championship's new season. */
  isNew = false;
  /** Whether the player has taken part in this season of the run championship. */
  isJoin = false;
  rankInfo?: readonly RankRow[];
  myRankData?: RankRow;
  /** Whether the next run in the run championship starts automatically after a won one. */
  autoBattle = false;

  // Pushes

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

  /**
   * When the run championship is unlocked, updates its red dot and requests the ranking: the season's data may have
   * arrived before, when both were skipped.
   */
  module_open(_event: string, id: number) {
    if (id !== ModuleId.RunChampionship.id) return;
    this.checkDay();
    if (!this.rankInfo) this.reqRank();
  }

  serverTime_crossDay() {
    this.checkDay();
  }

  private checkDay() {
    // No daily red dot during the break between two seasons of the run championship: no run can be started then.
    if (this.status === RunChampionshipStatus.Rest) RedManager.updateValue(DAILY, false);
    else if (this.isRunning && isOpen()) RedManager.checkDayRed(DAILY);
  }

  // Requests

  reqSetTeamData(teamData: number[], onDone: () => void) {
    RPCReq.beginFight("RunChampionship_EndChallenge", "RunChampionship_SetTeamData", { teamData }, onDone);
  }

  /**
   * Reports the end of a fight in the run championship to the server. `battleTime` is the fight's duration in whole
   * milliseconds.
   */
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

  /**
   * Whether the result of a run in the run championship is pending. Until it arrives the client doesn't know where the
   * next run begins.
   */
  isResultPending() {
    return RPCReq.mustWaitFor("RunChampionship_EndChallenge");
  }

  get isRunning() {
    return this.status === RunChampionshipStatus.Start;
  }

  get dan() {
    return this.playerInfo?.dan ?? 1;
  }

  /**
   * If the run championship has a break and the player didn't run in the last season, tells them to wait and returns
   * true.
   */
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

  /** Returns the time left in the run championship's season or break, as text; false if it is over. */
  getLeftTime() {
    const left = this.getLeftTimeSec();
    return left > 0 && TimeLib.GetTimeFormatDay1(left);
  }

  /** Returns the time left in the run championship's season or break, in hours and minutes. */
  getXiuxiLeftTime() {
    const minutes = Math.floor(this.getLeftTimeSec() / 60);
    const { common_hour, common_minute } = DynamicConfigData.Desc;
    return (
      this.getLeftTimeSec() > 0 && `${Math.floor(minutes / 60)}${common_hour}${minutes % 60}${common_minute}`
    );
  }

  /** Returns the player's place in the ranking of the run championship; 0 without one. */
  get place() {
    return (this.rankInfo?.findIndex(({ id }) => id === ModelManager.PlayerModel.userid) ?? -1) + 1;
  }

  /** Returns the picture of the reward box for a place in the run championship, and its contents. */
  getBoxRewardIcon(place: number) {
    const bands = Object.values(DynamicConfigData.t_RunChampionshipReward[this.dan]);
    const band = bands.find(({ max }) => place <= max);
    return band ? ([pictureOf(band.icon), band.reward] as const) : (["", false] as const);
  }

  getDanIcon() {
    return pictureOf(DynamicConfigData.t_RunChampionshipConfig[this.dan].icon);
  }

  /**
   * Whether the reward for the run championship's last season is unclaimed. Doesn't check whether the player's place
   * gets a reward.
   */
  get isRankRewardDue() {
    return this.isJoin && this.status === RunChampionshipStatus.Rest && !this.playerInfo?.rankReward;
  }

  private redCheck() {
    const { place } = this;
    // A player without a place in the run championship's ranking has nothing to claim.
    const isDue =
      this.isRankRewardDue && (!this.rankInfo || (place > 0 && !!this.getBoxRewardIcon(place)[1]));
    RedManager.updateValue("V_ACTIVITY_11_RANKREWARD", isDue);
    RedManager.updateValue("V_ACTIVITY_11_JIONREWARD", false);
  }

  /** Called when the run championship's window opens: clears the daily red dot. */
  markSeen() {
    RedManager.checkDayRed(DAILY, true);
  }
}

const isOpen = () => ModuleUtil.isOpen(ModuleId.RunChampionship.id);
const pictureOf = (name: string) => `UI/RunChampionship/${name}.png`;
