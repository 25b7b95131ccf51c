import { Dispatcher } from "#core";
import { DynamicConfigData } from "#game";
import type { UIComponent, UIProgressBar } from "#uikit";
import { WindowBattle } from "../../Battle/FightWindow";

declare global {
  interface EventNames {
    /** Raised after a loss too. */
    battle_onWarriorSpiritWin: [result: { level: number; isWin: boolean }];
  }
}

/** What the trial's window must have. */
type Design = {
  ui: { txt_time: { text: string }; bat_time: UIProgressBar };
  play(move: "fadeIn"): void;
} & UIComponent;

/** The mode of one floor of the warrior spirits' trial. */
export class BattleWarriorSpiritCopy extends WindowBattle<Design> {
  level = 0;
  curConfig = { fightId: 0 };
  override extraParam = {};

  /** With the next floor of the trial's model, and its row. */
  setBossData(level: number, floor: { fightId: number }) {
    this.level = level;
    this.curConfig = floor;
    return this;
  }

  override onBattleInit() {
    const fight = this.fightRow(this.curConfig.fightId);
    if (!DynamicConfigData.t_monster[fight.mosterId1[0]]) console.log("怪物ID找不到");
    this.uiCom.play("fadeIn");
    this.begin(fight);
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    super.onBattleCountdown(secondsLeft, seconds);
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
