/*
 * Plays the guild boss fight and then shows its outcome. GuildBossFightView starts the battle;
 * when the battle reports its result, the view sends damage, level and duration to the server and
 * closes. The reply opens GuildTrialSucessView, which gets the numbers and rewards as arguments.
 */
import { ViewManager } from "#core";
import {
  type BigNumLike,
  BigNumUtil,
  DynamicConfigData,
  ModelManager,
  Reveal,
  type RewardEntry,
  showRewardCell,
} from "#game";
import { fightWindowOf } from "../Battle/FightWindow";
import { resultWindowOf } from "../Battle/ResultWindow";
import { BattleGuildBoss, type TrialResult } from "./BattleGuildBoss";
import { showBell } from "./GuildTrialView";

export class GuildBossFightView extends fightWindowOf("GuildBoss/GuildTrialFightView") {
  override _initUI() {
    this.ui.desc.text = DynamicConfigData.t_FactionConst[0].desc;
    this.fight(this.ui, (scene) => new BattleGuildBoss(scene, this.view));
  }

  battle_onGuildBattleWin(_event: string, { level, totalHp: cur }: TrialResult) {
    const { GuildBossModel: model } = ModelManager;
    // The best damage and the rewards are read inside the callback, so they are the model's values
    // at the time of the reply, not those from before the fight. The callback uses nothing of this
    // view, which is closed by then.
    model.reqEnterGuildBoss(cur, level, this.battleTime, () =>
      ViewManager.open("GuildTrialSucessView", {
        level,
        cur,
        history: model.bossMaxDamage,
        reward: model.rewardItemMap,
      }),
    );
    this.closeView();
  }

  Guild_close() {
    this.closeView();
  }
}

export class GuildTrialSucessView extends resultWindowOf("GuildBoss/GuildTrialSucessView") {
  declare _args: {
    /** Index of the level that was reached. */
    level: number;
    /** Damage in this fight, and in the best one so far. */
    cur: BigNumLike;
    history: BigNumLike;
    reward: readonly RewardEntry[];
  };
  private reveal?: Reveal;

  override _initUI() {
    const { frame, bell, txt_level, now, best, list_reward, btn_ok } = this.ui;
    const { level, cur, history, reward } = this._args;
    showBell(bell.ui.boss_icon);
    // Levels are counted from 0 in the data and from 1 on screen: index 0 is "Lv.1".
    txt_level.text = `Lv.${level + 1}`;
    now.ui.txt_value.text = BigNumUtil.bigToStr(cur);
    best.ui.txt_value.text = BigNumUtil.bigToStr(history);
    btn_ok.addClickListener(() => this.closeView());
    // Kept in a field so that _exit can stop a reveal that is still running when the player closes
    // the window early.
    const reveal = (this.reveal = new Reveal(list_reward));
    reveal.start(reward.length, () =>
      list_reward.fill(reward, (cell, entry, index) => reveal.cell(cell, index, showRewardCell(cell, entry))),
    );
    this.playOutcome(frame);
  }

  override _exit() {
    this.reveal?.stop();
  }
}
