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
  /** The day of the event from which it can be played. */
  openDays?: number;
  /** That of an event's level, and that of one on the way in. */
  reward?: readonly ResEntry[];
  rewards?: readonly ResEntry[];
}

interface Content {
  gameName?: string;
  gameType?: smallGameType;
  activeBg?: string;
  datas?: Record<number, Level>;
}

/** The stations, and the games themselves. */
const WINDOWS = ["SGameEnterView", "Match3GameView", "YuGameView"] as const;

/** Seconds for the game on the way in. */
const FRONT_TIME = 120;

/** Says it also while the game's own toasts are silent. */
export const showToast = (words: string) =>
  void (RollTipsUtil.extendIfRepeated(words) || RollTipsUtil.show(words));

/**
 * The small games: ladders of levels that the client plays by itself. Each event has an instance; the one without an
 * event is the front game, which some links let a player play for two minutes on the way in.
 */
export class Match3GameModel extends ActTaskModel {
  /** The level that is selected. */
  curCfg?: Level;
  /** What the last level has paid, until the player has seen it. */
  private gained: readonly ResEntry[] = [];
  /** What the server keeps of the front game. */
  private smallGameData?: Records["SmallGameRecord"];
  /** Seconds left of the front game. */
  private currentSec = 0;
  /** The front game has begun, and the player hasn't gone on into the game yet. */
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

  /** Whether a level can be played, passed ones too. */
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

  /** The highest level that can be played. */
  getFightMaxLv(checkLast = true) {
    const open = this.getRewardCfgs().filter((row) => this.isCanEnter(row, checkLast));
    return Math.max(0, ...open.map(({ level }) => level));
  }

  /** The selected level has been won. The server hears of it even if the line breaks meanwhile. */
  ReqSmallGamePass() {
    const level = this.getCurLv() || Math.min(this.getPassLevel() + 1, this.getRewardCfgs().length);
    const reward = level > this.getPassLevel() ? this.getConfigReward(this.curCfg) : [];
    const passed = () => {
      this.gained = [...this.gained, ...reward];
      Dispatcher.dispatchEvent("smallGame_Passed");
      this.showOutside();
    };
    if (this.activityType)
      return RPCReq.sendReliably(
        "Activity_SmallGame_Pass",
        { activityType: this.activityType, level },
        passed,
      );
    RPCReq.sendReliably("SmallGame_Pass", { gameType: smallGameType.Match3, level }, ({ record }) => {
      this.smallGameData = record;
      passed();
      this.showGained();
    });
  }

  /** Not before the game's last moment is over, nor before the player has gone on from the front game. */
  showGained() {
    if (this.isInSmallGame()) return;
    if (this.gained.length > 0) RollTips.showReward(mergeEntries(this.gained));
    this.gained = [];
  }

  /** Whoever has left the games sees it where they are. */
  showOutside() {
    if (!WINDOWS.some((view) => ViewManager.isOpenView(view))) this.showGained();
  }

  getGameViewName() {
    const type = this.getGamePlayType();
    return type === smallGameType.yuGame ? "YuGameView" : type ? "Match3GameView" : undefined;
  }

  // The front game

  loginPlayerDataShare({ smallGame }: Records["PlayerBaseData"]) {
    this.smallGameData = smallGame?.records[smallGameType.Match3] ?? this.smallGameData;
  }

  override clear() {
    this.stopClock();
  }

  getCurSec() {
    return this.currentSec;
  }

  /** Whether there is time for another game. */
  isCanStart() {
    return this.isAct() || this.currentSec > 0;
  }

  /** The game's toasts are silent meanwhile. */
  isInSmallGame() {
    return this.currentSec > 0 || this.noInView;
  }

  /** Begins the countdown, unless it runs. */
  startRemain() {
    this.noInView = true;
    if (this.timerId) return;
    const now = () => serverTime();
    const end = Math.ceil(now()) + FRONT_TIME;
    this.currentSec = FRONT_TIME;
    this.timerId = Scheduler.scheduleLasting(() => {
      this.currentSec = Math.max(0, Math.floor(end - now()));
      if (this.currentSec === 0) this.exitSmallGame();
    }, 1);
  }

  /** The time is up: the player goes on into the game. */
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
    this.showGained();
  }

  private stopClock() {
    if (this.timerId) Scheduler.unschedule(this.timerId);
    this.timerId = undefined;
    this.currentSec = 0;
  }

  // Its red dot: a level waits, and nobody has looked today

  /** A new day opens a new level. */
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
