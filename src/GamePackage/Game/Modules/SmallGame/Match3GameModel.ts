import { Dispatcher, StringUtil } from "#core";
import { ActTaskModel, DynamicConfigData, ModelManager, RedManager, type ResEntry, RollTips } from "#game";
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
  reward: readonly ResEntry[];
}

interface Content {
  gameName?: string;
  gameType?: smallGameType;
  activeBg?: string;
  datas?: Record<number, Level>;
}

/** The small games of the events: ladders of levels that the client plays by itself. */
export class Match3GameModel extends ActTaskModel {
  /** The level that is selected. */
  curCfg?: Level;
  /** What the last level has paid, until the player has seen it. */
  private gained: readonly ResEntry[] = [];

  getContent() {
    return this.getShowContent() as Content | undefined;
  }

  getGamePlayType() {
    return this.getContent()?.gameType;
  }

  getRewardCfgs(): readonly Level[] {
    return Object.values(this.getContent()?.datas ?? {});
  }

  getPassLevel() {
    const { levelData = {} } = (this.getReward ?? {}) as Records["SmallGameRecord"];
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
    const day = this.getOpenDay();
    const tip =
      day < 0
        ? common_txt2
        : day < openDays
          ? StringUtil.format(WarriorSpirit_str21, openDays - day)
          : checkLast && level > this.getPassLevel() + 1
            ? Match3Game_tip1
            : undefined;
    if (tip && showTip) RollTips.show(tip);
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
    const reward = level > this.getPassLevel() ? this.curCfg?.reward : undefined;
    RPCReq.sendSurely("Activity_SmallGame_Pass", { activityType: this.activityType ?? 0, level }, () => {
      this.gained = reward ?? [];
      Dispatcher.dispatchEvent("smallGame_Passed");
    });
  }

  /** Not before the game's last moment is over. */
  showGained() {
    if (this.gained.length > 0) RollTips.showReward(this.gained);
    this.gained = [];
  }

  getGameViewName() {
    const type = this.getGamePlayType();
    return type === smallGameType.yuGame ? "YuGameView" : type ? "Match3GameView" : undefined;
  }

  // Its red dot: a level waits, and nobody has looked today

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
