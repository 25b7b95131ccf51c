/*
 * Runs the fight for one floor of the trial and keeps the panel with the prize and the foes up to
 * date. The caller must hand over the floor with setBossData before onBattleInit reads it. Nothing
 * is reported to the server from here: win and defeat both leave as one event, which
 * WarriorSpiritFightView passes on.
 */
import { Dispatcher } from "#core";
import { BindManager, DynamicConfigData, type ResEntry } from "#game";
import type { Part } from "#uikit";
import { wavesOf } from "../../Battle/Const/fightRowTypes";
import { FightPrizePanel } from "../../Battle/FightPrizePanel";
import { CountdownBattle } from "../../Battle/FightWindow";

declare global {
  interface EventNames {
    /** The player has won or lost a fight in the warrior spirits' trial. */
    battle_onWarriorSpiritWin: [result: { level: number; isWin: boolean }];
  }
}

interface Floor {
  fightId: number;
  firstReward: readonly ResEntry[];
}

export class BattleWarriorSpiritCopy extends CountdownBattle<Part<"WarriorSpirit/WarriorSpiritFightView">> {
  /**
   * Kept for the result event, so that the report names the floor that was fought even if the
   * model has moved on since.
   */
  level = 0;
  /**
   * Holds no real fight until setBossData replaces it.
   */
  curConfig: Floor = { fightId: 0, firstReward: [] };
  override extraParam = {};
  private readonly prize = BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame);

  setBossData(level: number, floor: Floor) {
    this.level = level;
    this.curConfig = floor;
    return this;
  }

  override onBattleInit() {
    const fight = this.fightRow(this.curConfig.fightId);
    // A missing monster is only logged; the fight still begins.
    if (!DynamicConfigData.t_monster[fight.mosterId1[0]]) console.log("怪物ID找不到");
    this.uiCom.play("fadeIn");
    this.prize.setReward(this.curConfig.firstReward);
    // The panel gets the foes of all waves as one flat list, so onMonsterDead can ignore the wave.
    this.prize.setFoes(wavesOf(fight).flat());
    this.begin(fight);
  }

  override onMonsterDead(_wave: number, monsterId: number) {
    this.prize.markBeaten(monsterId);
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    super.onBattleCountdown(secondsLeft, seconds);
    // The bar drains: with 45 of 60 seconds left it is three quarters full.
    const { bat_time } = this.uiCom.ui;
    bat_time.max = seconds;
    bat_time.value = secondsLeft;
  }

  override onBattleWin() {
    Dispatcher.dispatchEvent("battle_onWarriorSpiritWin", { level: this.level, isWin: true });
  }

  override onBattleLose() {
    Dispatcher.dispatchEvent("battle_onWarriorSpiritWin", { level: this.level, isWin: false });
  }
}
