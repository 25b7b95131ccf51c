import { Dispatcher } from "#core";
import { BigNumUtil, BindManager, DynamicConfigData } from "#game";
import type { Part } from "#uikit";
import { BossHealthBar } from "../Battle/BossHealthBar";
import type { BossStage } from "../Battle/Entity/MultipleMonster";
import { FightPrizePanel } from "../Battle/FightPrizePanel";
import { CountdownBattle } from "../Battle/FightWindow";
import { difference, exceeds, sum } from "../Battle/Tools/bigNumberArithmetic";
import { BOX_LEVELS } from "../Guild/sharedWithServer";

declare global {
  interface EventNames {
    /** The fight of the guild's trial is over. */
    battle_onGuildBattleWin: [result: TrialResult];
  }
}

export interface TrialResult {
  /** Levels passed. */
  level: number;
  /** Total damage dealt. */
  totalHp: string;
  /** Damage in percent of `hp` in the fight's row of `t_fight`, at most 100. */
  percent: number;
}

/** The boss is a bell that strikes back harder with each level. */
export class BattleGuildBoss extends CountdownBattle<Part<"GuildBoss/GuildTrialFightView">> {
  level = 0;
  totalHp = "0";
  private marks: readonly BossStage[] = [];
  private bar?: BossHealthBar;
  private readonly prize = BindManager.addBind(FightPrizePanel, this.uiCom.ui.frame);

  override onBattleInit() {
    const levels = Object.values(DynamicConfigData.t_FactionCopy);
    let mark = "0";
    this.marks = levels.map(({ healthValue, attcackValue }) => [
      (mark = sum(mark, healthValue)),
      attcackValue,
    ]);
    this.extraParam = { monsterAttributeList: this.marks };
    this.bar = new BossHealthBar(this.uiCom.ui.bar_hp);
    this.prize.setMilestones(BOX_LEVELS.map((level) => ({ text: `Lv.${level}` })));
    this.begin(this.fightRow(levels[0].fightId));
    this.show();
    this.uiCom.play("fadeIn");
  }

  override onBossSubHp(_wave: number, _bossId: number, damage: string) {
    this.totalHp = sum(this.totalHp, damage);
    this.show();
  }

  /** After the last level, only the total damage still changes. */
  private show() {
    const { txt_level, txt_allHp } = this.uiCom.ui;
    const level = this.marks.findIndex(([mark]) => exceeds(mark, this.totalHp));
    if (level > this.level) {
      this.level = level;
      this.uiCom.play("levelUp");
      this.prize.reach(BOX_LEVELS.filter((each) => each <= level).length);
    }
    const [end, begin] = [this.marks[this.level][0], this.marks[this.level - 1]?.[0] ?? "0"];
    const left = BigNumUtil.getPercent(difference(end, this.totalHp), difference(end, begin));
    this.bar?.show(this.level + 1, left);
    txt_level.text = `Lv.${this.level + 1}`;
    txt_allHp.text = BigNumUtil.bigToStr(this.totalHp);
  }

  override onBattleCountdown(secondsLeft: number, seconds: number) {
    super.onBattleCountdown(secondsLeft, seconds);
    const { bat_time } = this.uiCom.ui;
    bat_time.max = seconds;
    bat_time.value = secondsLeft;
  }

  override onBattleWin() {
    const { level, totalHp } = this;
    const { t_FactionCopy, t_fight } = DynamicConfigData;
    const percent = Math.min(100, BigNumUtil.getPercent(totalHp, t_fight[t_FactionCopy[1].fightId].hp));
    Dispatcher.dispatchEvent("battle_onGuildBattleWin", { level, totalHp, percent });
  }

  /** The usual end of this fight: time is up, or the heroes have died. */
  override onBattleLose() {
    this.onBattleWin();
  }
}
