import { Dispatcher, RollTipsUtil, Scheduler, StringUtil, ViewManager } from "#core";
import {
  ActTaskModel,
  Alert,
  DynamicConfigData,
  ModelManager,
  mergeEntries,
  RedManager,
  type ResEntry,
  RollTips,
  serverTime,
} from "#game";
import { RPCReq } from "#net";

declare global {
  interface Models {
    Match3GameModel: Match3GameModel;
  }
}

export enum smallGameType {
  Match3 = 1001,
  yuGame = 1002,
}

export interface Level {
  level: number;
  /** First day of the event on which this level can be played. */
  openDays?: number;
  /** `reward` in events, `rewards` in the trial game. */
  reward?: readonly ResEntry[];
  rewards?: readonly ResEntry[];
}

interface Content {
  gameName?: string;
  gameType?: smallGameType;
  activeBg?: string;
  datas?: Record<number, Level>;
}

/** The level selection, the card game and the river puzzle. */
const WINDOWS = ["SGameEnterView", "Match3GameView", "YuGameView"] as const;

const TRIAL_SECONDS = 120;

/** Also during the trial game, when `RollTips.show` shows nothing. */
export const showToast = (text: string) =>
  void (RollTipsUtil.extendIfRepeated(text) || RollTipsUtil.show(text));

/**
 * The levels of the small games. Each event has its own instance. The instance without an event is the trial game: some
 * links let the player play it for two minutes before the main game.
 */
export class Match3GameModel extends ActTaskModel {
  /** The selected level. */
  curCfg?: Level;
  private unshownRewards: readonly ResEntry[] = [];
  /** The trial game's progress. */
  private smallGameData?: Records["SmallGameRecord"];
  /** Seconds left of it. */
  private currentSec = 0;
  /** The player has started it, and hasn't continued to the main game. */
  private noInView = false;
  private timerId?: ReturnType<typeof Scheduler.scheduleLasting>;

  isAct() {
    return !!this.activityType;
  }

  getContent() {
    return this.getShowContent() as Content | undefined;
  }

  getGamePlayType() {
    return this.isAct() ? this.getContent()?.gameType : smallGameType.Match3;
  }

  getRewardCfgs(): readonly Level[] {
    const { SmallGameRewards } = DynamicConfigData;
    return Object.values(
      (this.isAct() ? this.getContent()?.datas : SmallGameRewards[smallGameType.Match3]) ?? {},
    );
  }

  getConfigReward(row?: Level) {
    return row?.reward ?? row?.rewards ?? [];
  }

  getPassLevel() {
    const record = this.isAct()
      ? (this.getReward as Records["SmallGameRecord"] | undefined)
      : this.smallGameData;
    const { levelData = {} } = record ?? {};
    return Math.max(0, ...Object.values(levelData).map(({ level }) => level));
  }

  setCurConfig(row?: Level) {
    this.curCfg = row;
  }

  getCurLv() {
    return this.curCfg?.level ?? 0;
  }

  getOpenDay() {
    return ModelManager.ActivityModel.getActOpenDay(this.activityType ?? 0);
  }

  /** Passed levels can be repeated. */
  isCanEnter({ level, openDays = 0 }: Level, checkLast = true, showTip = false) {
    const { common_txt2, Match3Game_tip1, WarriorSpirit_str21 } = DynamicConfigData.Desc;
    const day = this.isAct() ? this.getOpenDay() : openDays;
    const tip =
      day < 0
        ? common_txt2
        : day < openDays
          ? StringUtil.format(WarriorSpirit_str21, openDays - day)
          : checkLast && level > this.getPassLevel() + 1
            ? Match3Game_tip1
            : undefined;
    if (tip && showTip) showToast(tip);
    return !tip;
  }

  getFightMaxLv(checkLast = true) {
    const open = this.getRewardCfgs().filter((row) => this.isCanEnter(row, checkLast));
    return Math.max(0, ...open.map(({ level }) => level));
  }

  ReqSmallGamePass() {
    const level = this.getCurLv() || Math.min(this.getPassLevel() + 1, this.getRewardCfgs().length);
    const reward = level > this.getPassLevel() ? this.getConfigReward(this.curCfg) : [];
    const onPassed = () => {
      this.unshownRewards = [...this.unshownRewards, ...reward];
      Dispatcher.dispatchEvent("smallGame_Passed");
      this.showRewardsIfClosed();
    };
    if (this.activityType)
      return RPCReq.sendReliably(
        "Activity_SmallGame_Pass",
        { activityType: this.activityType, level },
        onPassed,
      );
    RPCReq.sendReliably("SmallGame_Pass", { gameType: smallGameType.Match3, level }, ({ record }) => {
      this.smallGameData = record;
      onPassed();
      this.showRewards();
    });
  }

  showRewards() {
    if (this.isInSmallGame()) return;
    if (this.unshownRewards.length > 0) RollTips.showReward(mergeEntries(this.unshownRewards));
    this.unshownRewards = [];
  }

  isWindowOpen() {
    return WINDOWS.some((view) => ViewManager.isOpenView(view));
  }

  showRewardsIfClosed() {
    if (!this.isWindowOpen()) this.showRewards();
  }

  getGameViewName() {
    const type = this.getGamePlayType();
    return type === smallGameType.yuGame ? "YuGameView" : type ? "Match3GameView" : undefined;
  }

  // Trial game

  loginPlayerDataShare({ smallGame }: Records["PlayerBaseData"]) {
    this.smallGameData = smallGame?.records[smallGameType.Match3] ?? this.smallGameData;
  }

  override clear() {
    this.stopClock();
  }

  getCurSec() {
    return this.currentSec;
  }

  isCanStart() {
    return this.isAct() || this.currentSec > 0;
  }

  isInSmallGame() {
    return this.currentSec > 0 || this.noInView;
  }

  startRemain() {
    this.noInView = true;
    if (this.timerId) return;
    const now = () => serverTime();
    const end = Math.ceil(now()) + TRIAL_SECONDS;
    this.currentSec = TRIAL_SECONDS;
    this.timerId = Scheduler.scheduleLasting(() => {
      this.currentSec = Math.max(0, Math.floor(end - now()));
      if (this.currentSec === 0) this.exitSmallGame();
    }, 1);
  }

  /** The time is up, so the player continues to the main game. */
  exitSmallGame() {
    this.stopClock();
    Alert.show({
      text: DynamicConfigData.Desc.smallGame_enter,
      type: "ok",
      align: "center",
      noClose: "yes",
      lock: true,
      onClose: () => Dispatcher.dispatchEvent("small_openGame"),
    });
    Dispatcher.dispatchEvent("smallGame_timeEnd");
  }

  small_openGame() {
    if (this.isAct()) return;
    this.noInView = false;
    ViewManager.close("SGameEnterView");
    ViewManager.close("Match3GameView");
    this.showRewards();
  }

  private stopClock() {
    if (this.timerId) Scheduler.unschedule(this.timerId);
    this.timerId = undefined;
    this.currentSec = 0;
  }

  // Red dot: lit while an unlocked level isn't passed, until the level selection is opened that day.

  /** A new day may unlock a level. */
  serverTime_crossDay() {
    if (this.isAct()) this.changed();
  }

  getActKey() {
    return `ActLoginView${this.activityType}`;
  }

  setActKey() {
    ModelManager.GiftModel.setActKey(this.getActKey(), this.activityType ?? 0);
    this.updateRed();
  }

  override updateRed() {
    const red = this.getRedName();
    const isNew = ModelManager.GiftModel.getActIsCanOpen(this.getActKey(), this.activityType ?? 0);
    if (red) RedManager.updateValue(red, isNew && this.getFightMaxLv(false) > this.getPassLevel());
  }
}
