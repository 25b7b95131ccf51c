import { BaseModel, Dispatcher, Scheduler, ViewManager } from "#core";
import {
  DateUtil,
  DynamicConfigData,
  ErrorCode,
  KEEP_OPENER_VISIBLE,
  localClock,
  MINUTE,
  ModelManager,
  serverTime,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    DreamlandBossModel: DreamlandBossModel;
  }
}

/** Where the day stands. */
export enum TimeState {
  BeforeFirst = 1,
  FirstDoors = 2,
  First = 3,
  Between = 4,
  SecondDoors = 5,
  Second = 6,
  Over = 7,
}

/** Where the player stands, and the pages of the button that leads on. */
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

/** The dream behind the guild's portal: twice a day the members who have signed up fight there side by side. */
export class DreamlandBossModel extends BaseModel {
  applyStatus = false;
  applyCount = 0;
  state = FuncState.NotApplied;
  /** The player has reported a fight of the period. */
  isJoin = false;
  hardLv = 1;
  bossLimitStatus = 0;
  /** The last period is over, but late reports still count: nobody can sign up for the next. */
  isSettling = false;
  /** The damage of the last fight, until its board has been seen. */
  myHurt = 0;
  continueTime = 600;
  /** What the guild has broken so far, in ten-thousandths, and who has told of it. */
  hpPercent = 0;
  syncPlayerId = 0;
  /** The others of the period. */
  battleInfo?: Records["CrowdInfo"];
  rankData: Records["RankRow"][] = [];
  myRankData?: Records["RankRow"];
  /** When a test began. */
  testOpenTime = "";
  /** Both of a day, in its seconds. */
  private periods: readonly Period[] = [];
  /** Which period the player has left. */
  private leftPeriod = "";

  // What comes in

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

  /** For testers: the doors open at a time of day, and each step lasts so many seconds. */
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

  /** Push */
  Guild_GuildBossLimitSync(_event: string, { score, syncPlayerId }: Pushes["Guild_GuildBossLimitSync"]) {
    this.hpPercent = score;
    this.syncPlayerId = syncPlayerId;
  }

  /** Push: the period is settled. */
  Guild_GuildBossLimitEnd() {
    this.isJoin = this.applyStatus = false;
    // Whoever has come back in the meantime doesn't know the difficulty yet.
    this.reqGetLitmitBossInfo();
    const status = this.getTimeState();
    afterFights(() => ViewManager.open("DreamlandRankView", { status }));
  }

  /** Push: what it has paid, over the board. */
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
    afterFights(() => ViewManager.open("DreamlandResultView", { rewards, isSlain, ...KEEP_OPENER_VISIBLE }));
  }

  // Questions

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

  /** The day, and which of its periods comes next or runs. */
  private get periodKey() {
    const isTomorrow = this.getTimeState() === TimeState.Over;
    const day = ModelManager.ServerTimeModel.getOpenDay() + Number(isTomorrow);
    return `${day} ${this.isFirst() ? 1 : 2}${this.testOpenTime}`;
  }

  /** The next period, or the one that runs, is the first of a day. */
  isFirst() {
    const time = this.getTimeState();
    return time < TimeState.Between || time === TimeState.Over;
  }

  /** Of the period that runs; 0 while none does. */
  get secondsLeft() {
    const now = ModelManager.ServerTimeModel.getTodaySeconds();
    const running = this.periods.find(({ openTime, endTime }) => openTime <= now && now < endTime);
    return running ? running.endTime - now : 0;
  }

  /** When it begins, in seconds of the day. */
  getNextTime() {
    return this.periods[this.isFirst() ? 0 : 1].openTime;
  }

  getNextForeShowTime() {
    return this.periods[this.isFirst() ? 0 : 1].openForeShowTime;
  }

  /** Month, day and time at which its doors open. */
  getNextDateTime() {
    // The state counts whole seconds, and so has to the date: midnight comes for both at once.
    const now = 1000 * serverTime();
    const isTomorrow = this.getTimeState() === TimeState.Over;
    const clock = this.testOpenTime || DateUtil.getTimeStrBySec2(this.getNextForeShowTime());
    return dateText(now + (isTomorrow ? TimeLib.msperday : 0), clock);
  }

  /** When the doors of a day's periods open, and when they begin. */
  get clocks() {
    const clocksOf = (mark: "openForeShowTime" | "openTime") =>
      this.periods.map((period) => localClock(DateUtil.getTimeStrBySec2(period[mark])));
    return [...clocksOf("openForeShowTime"), ...clocksOf("openTime")];
  }

  getTodayBoss() {
    const { t_FactionLimitBoss, t_fight, t_monster } = DynamicConfigData;
    return t_monster[t_fight[t_FactionLimitBoss[this.hardLv].fightId].mosterId1[0]];
  }

  // Requests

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

  /** What a fight has come to so far, for whom a sleeping device keeps from its end. */
  reqScoreSoFar(score: number, hpPercent: number) {
    const ignored = () => {};
    RPCReq.sendNow("Guild_BossLimitSync", { score, hpPercent, isRunning: true }, ignored, ignored, ignored);
  }

  /** Once for each fight. The window closes whatever comes of it. */
  reqBossLimitSync(score: number, hpPercent: number, onReply?: () => void) {
    const close = () => Dispatcher.dispatchEvent("dreamland_exitWin");
    const taken = () => {
      this.myHurt = score;
      this.isJoin = true;
      onReply?.();
      close();
    };
    // Who has slept past the settlement is paid for what was known, and reads just that.
    const refused = ({ repError }: { repError?: number }) => {
      close();
      return repError !== ErrorCode.Guild_GuildBossLimitNotAllpy;
    };
    RPCReq.sendReliably("Guild_BossLimitSync", { score, hpPercent }, taken, refused);
  }

  /** The last board, or that of a day and period. */
  reqRankData(week?: number, status?: number) {
    const body = week === undefined ? {} : { week, bossLimitStatus: status };
    RPCReq.sendQuery("Guild_BossLimitBattleRankData", body, ({ rankData = [], myRankData }) => {
      this.rankData = rankData.map((row) => ModelManager.RankModel.getRankItem(row));
      this.myRankData = myRankData;
      Dispatcher.dispatchEvent("limitboss_updateRanklist");
    });
  }

  /** The player has left the period's fight, and waits for its end. */
  exitBattle() {
    // After its last second the next one would be meant.
    if (this.secondsLeft > 0) this.leftPeriod = this.periodKey;
    this.state = FuncState.Left;
    Dispatcher.dispatchEvent("Dreamland_updateState");
  }
}

/** By the end of a period some of its fighters are in the next fight, which nothing should cover. */
function afterFights(show: () => void) {
  if (ViewManager.isInBattleView()) Scheduler.scheduleOnce(1, () => afterFights(show));
  else show();
}

/** "3月8日 12:27": a time of the server's day, by the clock that the player lives by. */
export function dateText(ms: number, clock: string) {
  const { ServerTimeModel: time } = ModelManager;
  const seconds = DateUtil.getTimeSecByStr(clock) + MINUTE * time.localMinutesAhead;
  const [month, day] = time.dateOf(time.getDateStamp(ms) + 1000 * seconds).split(".");
  return `${month}月${day}日 ${localClock(clock)}`;
}

const soon = () => DateUtil.getTimeStrBySec2(ModelManager.ServerTimeModel.getTodaySeconds() + 10);

function periodAt(foreShow: string, start: string, length: number): Period {
  const openTime = DateUtil.getTimeSecByStr(start);
  return { openForeShowTime: DateUtil.getTimeSecByStr(foreShow), openTime, endTime: openTime + length };
}
