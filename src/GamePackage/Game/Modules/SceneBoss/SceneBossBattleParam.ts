/*
 * Runs a valley boss fight in its window and passes on the damage dealt. Hits add to a decimal
 * string, which a repeating timer empties and hands to the battle model in batches. `setBossData`
 * must run before `onBattleInit`, which reads the row it stores.
 */
import { Dispatcher, Scheduler, ViewManager } from "#core";
import { BigNumUtil, ModelManager } from "#game";
import type { Part } from "#uikit";
import { SingleFightBattle } from "../Battle/FightWindow";
import { sum } from "../Battle/Tools/bigNumberArithmetic";
import { type BossRow, bossRow } from "./bossDisplay";
import type { SceneBossBattleScene } from "./SceneBossBattleScene";

declare global {
  interface EventNames {
    SceneBossbattle_Lose: [];
  }
}

/** Seconds. */
const [REPORT_INTERVAL, RESULT_DELAY] = [0.05, 0.5];

/** The server keeps the boss's HP; the client only reports damage. */
export class SceneBossBattleParam extends SingleFightBattle<Part<"SceneBoss/SceneBossBattleView">> {
  level = 0;
  declare curConfig: BossRow;
  cumulativeDamage = "0";

  private get scene() {
    return this.battleObj as SceneBossBattleScene;
  }

  setBossData(bossIndex: number) {
    this.level = bossIndex;
    this.curConfig = bossRow(bossIndex);
    this.uiCom.ui.com1.ui.txt_level.text = `Lv.${this.curConfig.level}`;
    return this;
  }

  override onBattleInit() {
    this.uiCom.ui.com1.ui.bar_hp.max = 100;
    this.showBossHp();
    this.begin(this.fightRow(this.curConfig.fightId));
    this.battleObj.schedule(this.report, REPORT_INTERVAL);
  }

  /**
   * An arrow field, so that `stop` can unschedule the very function that `onBattleInit` scheduled.
   */
  private readonly report = () => {
    const { cumulativeDamage: damage } = this;
    // Emptied before sending, so hits during the request start a new total. If "500" is lost while
    // "120" has gathered, the restored total is "620".
    this.cumulativeDamage = "0";
    if (damage === "0") return;
    // Called if the connection was lost.
    const restoreDamage = () => void (this.cumulativeDamage = sum(this.cumulativeDamage, damage));
    ModelManager.SceneBossMainModel.battleModel.syncCumulativeDamage(damage, restoreDamage);
  };

  override onBossSubHp(_wave: number, _bossId: number, damage: string) {
    this.cumulativeDamage = sum(this.cumulativeDamage, damage);
    this.showBossHp();
  }

  showBossHp() {
    const { bar_hp, txt_allHp } = this.uiCom.ui.com1.ui;
    const { curBossHp } = this.scene;
    // For 2,500 of 1,000,000 HP the share is 0.25: the text rounds up to 1%, while the bar gets
    // the exact value.
    const share = (100 * curBossHp) / Number(this.curConfig.hp);
    txt_allHp.text = `${BigNumUtil.bigToStr(curBossHp)}  ${Math.ceil(share)}%`;
    bar_hp.tweenValue(share, 0.1);
  }

  override onBattleLose() {
    // If the boss's result arrives during this delay, `battleEnd` is already set and the defeat is
    // dropped.
    Scheduler.scheduleOnce(RESULT_DELAY, () => {
      const { battleModel } = ModelManager.SceneBossMainModel;
      if (battleModel.battleEnd) return;
      battleModel.battleEnd = true;
      this.stop();
      battleModel.exitBattleField();
      Dispatcher.dispatchEvent("SceneBossbattle_Lose");
      ViewManager.open("SceneBossLoseView", [this.level]);
    });
  }

  stop() {
    this.battleObj.unschedule(this.report);
    if (this.battleObj.battleUtil) this.battleObj.pause();
  }
}
