/*
 * Base window of the dungeon fights, which turns the two battle events into an outcome. A win is
 * sent to the server, and its reply leads to the display of the reward; a defeat opens the failure
 * window directly. Either way this window closes, and results that fail `isOwn` are ignored.
 */
import { Dispatcher, ViewManager } from "#core";
import { CopyType, ModelManager, RollTips, startGuideOnce } from "#game";
import type { FightEnding } from "../../Battle/BattleParam";
import { FightWindow } from "../../Battle/FightWindow";

declare global {
  interface EventNames {
    battle_onCopyBattleWin: [result: CopyResult];
    battle_onCopyBattleLose: [ending: FightEnding];
  }
}

export interface CopyResult extends FightEnding {
  copyId: number;
  /** Finished waves; in the trial dungeon, the stage reached. */
  bossNum: number;
  /** Damage to the dungeon's bosses. */
  totalHp: string;
}

/** Reports wins to the server, but no defeats. */
export class CopyWindow extends FightWindow {
  declare _args: { id: number; level: number };

  battle_onCopyBattleWin(_event: string, result: CopyResult) {
    if (!this.isOwn(result)) return;
    const { bossNum, totalHp } = result;
    const { id, level } = this._args;
    const isTrial = id === CopyType.Copy4;
    // `num` carries the stage only in the trial: a `bossNum` of 6 is sent as 6 there, but as 0
    // from other dungeons.
    const report = { id, level, damage: totalHp, num: isTrial ? bossNum : 0, battleTime: this.battleTime };
    ModelManager.CopyModel.reqReward(report, (reward) => {
      Dispatcher.dispatchEvent("copypass_refresh");
      if (isTrial) ViewManager.open("CopyRewardView", { reward, boxNum: bossNum, hpNum: totalHp });
      else RollTips.showReward(reward);
      if (isTrial) startGuideOnce("reset");
      else if (id === CopyType.Copy3 && level === 1) startGuideOnce("collectionLock");
      Dispatcher.dispatchEvent("battle_onCopyResult");
    });
    // Doesn't wait for the reply, so the callback above works with constants taken beforehand and
    // not with this window.
    this.closeView();
  }

  battle_onCopyBattleLose(_event: string, ending: FightEnding) {
    if (!this.isOwn(ending)) return;
    ViewManager.open("CopyFailedView");
    this.closeView();
  }
}
