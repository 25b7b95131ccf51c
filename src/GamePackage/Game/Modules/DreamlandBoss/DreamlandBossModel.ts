import { BaseModel, Dispatcher, ViewManager } from "#core";
import {
  DateUtil,
  DynamicConfigData,
  ErrorCode,
  KEEP_OPENER_VISIBLE,
  localClock,
  ModelManager,
  playerRow,
  RollTips,
  serverTime,
  TimeLib,
} from "#game";
import { type OnFailed, RPCReq } from "#net";
import { afterFight } from "../Battle/afterFight";

declare global {
  interface Models {
    DreamlandBossModel: DreamlandBossModel;
  }
}

/**
 * There are two fights ("periods") a day; "doors" is the time before each in which players can enter the waiting room.
 */
export enum TimeState {
  BeforeFirst = 1,
  FirstDoors = 2,
  First = 3,
  Between = 4,
  SecondDoors = 5,
  Second = 6,
  Over = 7,
}

/** What the player can do now. The numbers are also pages of the entrance window. */
export enum FuncState {
  NotApplied = 0,
  Applied = 1,
  MayWait = 2,
  MayFight = 3,
  Left = 4,
}

interface Period {
  openForeShowTime: number;
  openTime: number;
  endTime: number;
}

export interface RewardGroup {
  name: string;
  reward: Records["ResEntry"][];
}

const RUNNING = [TimeState.First, TimeState.Second];

/** All guild members who have signed up fight the boss together. */
export class DreamlandBossModel extends BaseModel {
  applyStatus = false;
  applyCount = 0;
  state = FuncState.NotApplied;
  /** Whether the player has sent the final report of the current fight. */
  isJoin = false;
  hardLv = 1;
  bossLimitStatus = 0;
  /**
   * Whether the server is still accepting late reports of the last fight. Until it has settled that fight, nobody can
   * sign up for the next one.
   */
  isSettling = false;
  /** Damage in the player's last fight; 0 once they have seen its ranking. */
  myHurt = 0;
  continueTime = 600;
  /** HP removed by the guild's real players, in ten-thousandths, and the member who sent the latest final report. */
  hpPercent = 0;
  syncPlayerId = 0;
  /** The other members in the current fight. */
  battleInfo?: Records["CrowdInfo"];
  rankData: Records["RankRow"][] = [];
  myRankData?: Records["RankRow"];
  /** When the entrance opens, if a tester has set it; otherwise empty. */
  testOpenTime = "";
  /** In seconds since midnight. */
  private periods: readonly Period[] = [];
  /** The fight that the player has left before its end, as its `periodKey`. */
  private leftPeriod = "";

  // Fight times and pushes

  loginPlayerDataFinish() {
    this.readConst();
  }

  private readConst() {
    const [row] = Object.values(DynamicConfigData.t_FactionLimitBossConst);
    this.testOpenTime = "";
    this.continueTime = row.continueTime;
    this.periods = [
      periodAt(row.firstForeShowTime, row.firstStartTime, row.continueTime),
      periodAt(row.secondForeShowTime, row.secondStartTime, row.continueTime),
    ];
  }

  /** For testers. `start`: when the entrance opens. `length`: seconds of each phase. */
  setTestTime(start = soon(), length = this.continueTime) {
    const opens = DateUtil.getTimeSecByStr(start);
    this.testOpenTime = start;
    this.continueTime = length;
    this.periods = [0, 3 * length].map((later) => ({
      openForeShowTime: opens + later,
      openTime: opens + later + length,
      endTime: opens + later + 2 * length,
    }));
  }

  Guild_GuildBossLimitSync(_event: string, { score, syncPlayerId }: Pushes["Guild_GuildBossLimitSync"]) {
    this.hpPercent = score;
    this.syncPlayerId = syncPlayerId;
  }

  /** The server has settled the fight, so its ranking is final. */
  Guild_GuildBossLimitEnd() {
    this.isJoin = this.applyStatus = false;
    // The ranking shows the boss's level, which the client may not know yet if the player logged in after signing up.
    this.reqGetLitmitBossInfo();
    const status = this.getTimeState();
    afterFight(() => ViewManager.open("DreamlandRankView", { status }));
  }

  /** Shown over the ranking. */
  Guild_GuildBossLimitKillReward(_event: string, pay: Pushes["Guild_GuildBossLimitKillReward"]) {
    const { Dreamland_reward1, Dreamland_reward2, Dreamland_reward3, Dreamland_reward4 } =
      DynamicConfigData.Desc;
    const groups = [
      { name: Dreamland_reward1, reward: pay.killReward },
      { name: Dreamland_reward2, reward: pay.rankReward },
      { name: Dreamland_reward3, reward: pay.joinReward },
      { name: Dreamland_reward4, reward: pay.applyReward },
    ];
    const rewards = groups.flatMap(({ name, reward = [] }) => (reward.length > 0 ? [{ name, reward }] : []));
    const isSlain = !!pay.killReward?.length;
    afterFight(() => ViewManager.open("DreamlandResultView", { rewards, isSlain, ...KEEP_OPENER_VISIBLE }));
  }

  // State and times

  getTimeState(): TimeState {
    const now = ModelManager.ServerTimeModel.getTodaySeconds();
    const marks = this.periods.flatMap(({ openForeShowTime, openTime, endTime }) => [
      openForeShowTime,
      openTime,
      endTime,
    ]);
    return marks.filter((mark) => mark <= now).length + 1;
  }

  getFuncState(): FuncState {
    return (this.state = this.funcState());
  }

  private funcState() {
    const time = this.getTimeState();
    if (this.isSettling) return FuncState.Left;
    if (!this.applyStatus) return FuncState.NotApplied;
    if (this.isJoin || this.leftPeriod === this.periodKey) return FuncState.Left;
    if (RUNNING.includes(time)) return FuncState.MayFight;
    return time === TimeState.FirstDoors || time === TimeState.SecondDoors
      ? FuncState.MayWait
      : FuncState.Applied;
  }

  /** Of the current or next fight. */
  private get periodKey() {
    const isTomorrow = this.getTimeState() === TimeState.Over;
    const day = ModelManager.ServerTimeModel.getOpenDay() + Number(isTomorrow);
    return `${day} ${this.isFirst() ? 1 : 2}${this.testOpenTime}`;
  }

  /** Whether the current or next fight is the day's first. */
  isFirst() {
    const time = this.getTimeState();
    return time < TimeState.Between || time === TimeState.Over;
  }

  get secondsLeft() {
    const now = ModelManager.ServerTimeModel.getTodaySeconds();
    const running = this.periods.find(({ openTime, endTime }) => openTime <= now && now < endTime);
    return running ? running.endTime - now : 0;
  }

  /** Start of the running or next fight, in seconds since midnight. */
  getNextTime() {
    return this.periods[this.isFirst() ? 0 : 1].openTime;
  }

  getNextForeShowTime() {
    return this.periods[this.isFirst() ? 0 : 1].openForeShowTime;
  }

  /** When the entrance opens. */
  getNextDateTime() {
    // Whole seconds, as in `getTimeState`: otherwise date and state would change at different moments at midnight.
    const now = 1000 * serverTime();
    const isTomorrow = this.getTimeState() === TimeState.Over;
    const clock = this.testOpenTime || DateUtil.getTimeStrBySec2(this.getNextForeShowTime());
    return dateText(now + (isTomorrow ? TimeLib.msperday : 0), clock);
  }

  /** When the entrance opens for both fights, and when they begin. */
  get clocks() {
    const clocksOf = (mark: "openForeShowTime" | "openTime") =>
      this.periods.map((period) => localClock(DateUtil.getTimeStrBySec2(period[mark])));
    return [...clocksOf("openForeShowTime"), ...clocksOf("openTime")];
  }

  getTodayBoss() {
    const { t_FactionLimitBoss, t_fight, t_monster } = DynamicConfigData;
    return t_monster[t_fight[t_FactionLimitBoss[this.hardLv].fightId].mosterId1[0]];
  }

  // Requests, and leaving the fight

  reqGetLitmitBossInfo() {
    RPCReq.sendQuery("Guild_GetBossLimitInfo", {}, (info) => {
      const { hardLv = 1, hpPercent = 0, applyCount = 0, bossLimitStatus = 0 } = info;
      const { applyStatus = false, isJoin = false } = info;
      Object.assign(this, { hardLv, hpPercent, applyCount, bossLimitStatus, applyStatus, isJoin });
      const next = this.isFirst() ? TimeState.Between : TimeState.Over;
      this.isSettling = bossLimitStatus > 0 && bossLimitStatus !== next;
      Dispatcher.dispatchEvent("Dreamland_updateInfo");
    });
  }

  reqApply() {
    RPCReq.send("Guild_BossLimitApply", {}, () => {
      this.applyCount++;
      this.state = FuncState.Applied;
      this.applyStatus = true;
      Dispatcher.dispatchEvent("Dreamland_updateInfo");
    });
  }

  reqGetBattleInfos(onReply: () => void) {
    RPCReq.send("Guild_BossLimitBattleInfos", {}, ({ battleInfo }) => {
      this.battleInfo = battleInfo;
      onReply();
    });
  }

  /** Counts if no final report follows, for example because the device is asleep at the end of the fight. */
  reqScoreSoFar(score: number, hpPercent: number) {
    const ignore = () => false;
    RPCReq.sendNow("Guild_BossLimitSync", { score, hpPercent, isRunning: true }, ignore, ignore);
  }

  /** The final damage, once per fight. The window closes whatever the server replies. */
  reqBossLimitSync(score: number, hpPercent: number, onReply?: () => void) {
    const close = () => Dispatcher.dispatchEvent("dreamland_exitWin");
    const onAccepted = () => {
      this.myHurt = score;
      this.isJoin = true;
      onReply?.();
      close();
    };
    // The server refuses a report after the fight was settled, but the damage sent before has been paid.
    const onRefused: OnFailed = (error) => {
      const isLate = error?.repError === ErrorCode.Guild_GuildBossLimitNotAllpy;
      if (isLate) RollTips.show(DynamicConfigData.Desc.dream_late);
      close();
      return !isLate;
    };
    RPCReq.sendReliably("Guild_BossLimitSync", { score, hpPercent }, onAccepted, onRefused);
  }

  /** `week`: day number. Without it, the latest ranking. */
  reqRankData(week?: number, status?: number) {
    const body = week === undefined ? {} : { week, bossLimitStatus: status };
    RPCReq.sendQuery("Guild_BossLimitBattleRankData", body, ({ rankData = [], myRankData }) => {
      this.rankData = rankData.map((row) => playerRow(row));
      this.myRankData = myRankData;
      Dispatcher.dispatchEvent("limitboss_updateRanklist");
    });
  }

  /** Also called at the end of the fight. */
  exitBattle() {
    // After the fight's last second, `periodKey` would name the next one.
    if (this.secondsLeft > 0) this.leftPeriod = this.periodKey;
    this.state = FuncState.Left;
    Dispatcher.dispatchEvent("Dreamland_updateState");
  }
}

/** A time of the server's day in the player's time zone, such as "3月8日 12:27". */
export function dateText(ms: number, clock: string) {
  const { ServerTimeModel: time } = ModelManager;
  const start = time.getDateStamp(ms) + 1000 * DateUtil.getTimeSecByStr(clock);
  const [month, day] = time.dateOf(start).split(".");
  return `${month}月${day}日 ${localClock(clock)}`;
}

const soon = () => DateUtil.getTimeStrBySec2(ModelManager.ServerTimeModel.getTodaySeconds() + 10);

function periodAt(foreShow: string, start: string, length: number): Period {
  const openTime = DateUtil.getTimeSecByStr(start);
  return { openForeShowTime: DateUtil.getTimeSecByStr(foreShow), openTime, endTime: openTime + length };
}
