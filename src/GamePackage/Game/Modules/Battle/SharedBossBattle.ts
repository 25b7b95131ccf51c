/*
 * Keeps the damage totals of a battle against one shared boss and draws its level and health bar.
 * `onBossSubHp` only changes numbers, in the totals and in `boss`. Drawing runs on the timer from
 * `keepDrawing`, so hits between two ticks show as one change. `boss` must be set before the first
 * hit or redraw.
 */
import { type ScheduleHandle, Scheduler } from "#core";
import { ModelManager } from "#game";
import type { Part, UIComponent, UIText } from "#uikit";
import { CountdownBattle } from "./FightWindow";
import type { BossLevels } from "./sharedBossHealth";

const REFRESH_SECONDS = 0.5;
const BAR_TWEEN_SECONDS = 0.1;
const COLORS = 5;

interface BossDesign {
  ui: { txt_time: UIText; txt_level: UIText; bar_hp: Part<"BattleScene/StageBar"> };
  play(move: "levelUp"): void;
}

/** Many players fight one boss. The player's score is the damage of their own hits. */
export class SharedBossBattle<Design extends UIComponent & BossDesign> extends CountdownBattle<Design> {
  myTotalHurtVal = 0;
  totalHurtVal = 0;
  isFinished = false;
  /** Subclasses set it in `setBossData`. */
  declare boss: BossLevels;
  private battleInfo?: Records["CrowdInfo"];
  private drawnLevel = 0;
  private updateUITimer?: ScheduleHandle;

  setBattleInfo(battleInfo?: Records["CrowdInfo"]) {
    this.battleInfo = battleInfo;
    return this;
  }

  override getBattleInfo() {
    return this.battleInfo;
  }

  override onBossSubHp(_wave: number, _bossId: number, damage: string, _maxHp: string, attackerId = 0) {
    const amount = Math.trunc(Number(damage));
    if (attackerId === ModelManager.PlayerModel.userid) this.myTotalHurtVal += amount;
    this.totalHurtVal += amount;
    if (amount > 0) this.boss.take(amount);
  }

  protected keepDrawing() {
    this.updateUITimer = Scheduler.schedule(() => this.updateUI(), REFRESH_SECONDS);
  }

  protected stopDrawing() {
    Scheduler.unschedule(this.updateUITimer);
  }

  protected updateUI() {
    this.showBoss();
  }

  protected showBoss() {
    const { bar_hp, txt_level } = this.uiCom.ui;
    const { curBossLv, curMaxHp, bossHp } = this.boss;
    const left = Math.max(0, bossHp);
    // Within a level the bar glides. A new level sets it at once, because the maximum changes too.
    if (curBossLv === this.drawnLevel) return bar_hp.tweenValue(left, BAR_TWEEN_SECONDS);
    // 0 means that nothing is drawn yet, so the first draw plays no animation.
    if (this.drawnLevel > 0) this.uiCom.play("levelUp");
    this.drawnLevel = curBossLv;
    txt_level.text = `Lv.${curBossLv}`;
    // The states repeat every five levels: level 5 gives 4, level 6 gives 0 again.
    bar_hp.setPages({ state: (curBossLv - 1) % COLORS });
    bar_hp.max = curMaxHp;
    bar_hp.value = left;
  }
}
