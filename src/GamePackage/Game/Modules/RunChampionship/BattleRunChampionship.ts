import { Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { BindManager, DynamicConfigData, ModelManager, TimeLib } from "#game";
import type { Part } from "#uikit";
import { FightPrizePanel } from "../Battle/FightPrizePanel";
import { SingleFightBattle } from "../Battle/FightWindow";
import { LocalPlayer } from "../Battle/Tools/LocalPlayer";

declare global {
  interface EventNames {
    battle_onRunChampionshipBattleWin: [result: RunResult];
  }
}

export interface RunResult {
  meter: number;
  win: boolean;
}

/**
 * `STEPS`: in which the displayed metres rise while the hero runs to the next wave or to the distance mark. `RUNS`:
 * such runs in a segment of the track.
 */
const [STEPS, RUNS] = [10, 5];
/** Body temperature in °C at the start of a run, and the one at which the red glow over the scene is strongest. */
const [COOL, HOT] = [37, 57];

/** The hero fights wave after wave along a segment of the track, while the heat costs HP. */
export class BattleRunChampionship extends SingleFightBattle<
  Part<"RunChampionship/RunChampionshipFightView">
> {
  private curMeter = 0;
  private maxMeter = 0;
  private gapMeter = 0;
  private metreTimer?: ScheduleHandle;

  override onBattleInit() {
    const segments = Object.values(DynamicConfigData.t_RunChampionshipFight);
    const { value: reached = 0, maxValue = 0 } = ModelManager.RunChampionshipModel.playerInfo ?? {};
    const { meter, fightId, reward } =
      segments.find((segment) => segment.meter > reached) ?? segments[segments.length - 1];
    this.gapMeter = segments[1].meter - segments[0].meter;
    this.maxMeter = meter;
    this.curMeter = meter - this.gapMeter;
    const { frame, pg_way, txt_from, txt_mark } = this.uiCom.ui;
    BindManager.addBind(FightPrizePanel, frame).setReward(meter > Math.max(reached, maxValue) ? reward : []);
    txt_from.text = `${this.curMeter}M`;
    txt_mark.text = `${meter}M`;
    pg_way.max = this.gapMeter;
    this.showMetres(this.curMeter);
    this.begin(this.fightRow(fightId));
  }

  override onNextAnimationStart(_wave: number, run: number, _runs: number, seconds: number) {
    let left = STEPS;
    Scheduler.unschedule(this.metreTimer);
    const step = seconds / STEPS / this.getBattleSpeed();
    const from = this.curMeter;
    const goal = Math.min(this.maxMeter, this.maxMeter - this.gapMeter + ((run + 1) * this.gapMeter) / RUNS);
    this.metreTimer = Scheduler.schedule(
      () => {
        left--;
        this.curMeter = goal - ((goal - from) * left) / STEPS;
        this.showMetres(this.curMeter);
      },
      step,
      STEPS,
    );
  }

  override onLoopBattleSkillSpeak(dt: number) {
    super.onLoopBattleSkillSpeak(dt);
    const { playerleader: hero, battleUtil, waves } = this.battleObj;
    // The heat doesn't rise while the fight waits for the server's data about the monsters.
    if (waves.isAwaited) for (const runner of battleUtil.allHeroes) runner.birthTime += dt;
    if (hero?.isAlive) this.showHeat(battleUtil.getRunTime() - hero.birthTime);
  }

  /** Follows the battle's clock, like the HP loss from the heat, so both match at any battle speed. */
  private showHeat(seconds: number) {
    const { huo, txt_wendu } = this.uiCom.ui;
    const degrees = Math.floor((100 * seconds) / (100 + LocalPlayer.chaseStageBonus));
    txt_wendu.text = `${COOL + degrees}°`;
    huo.alpha = Math.min(1, degrees / (HOT - COOL));
  }

  override onBattleCountdown(secondsLeft: number) {
    this.uiCom.ui.txt_resetTime.text = TimeLib.GetMinSecTime(secondsLeft);
  }

  override onBattleWin() {
    this.end({ meter: this.maxMeter, win: true });
  }

  override onBattleLose() {
    this.end({ meter: Math.ceil(this.curMeter), win: false });
  }

  override onBattleExit() {
    Scheduler.unschedule(this.metreTimer);
  }

  private end(result: RunResult) {
    this.onBattleExit();
    this.showMetres(result.meter);
    this.uiCom.play("lose", () => Dispatcher.dispatchEvent("battle_onRunChampionshipBattleWin", result));
  }

  private showMetres(metres: number) {
    const { pg_way, txt_dist } = this.uiCom.ui;
    txt_dist.text = `${Math.ceil(metres)}M`;
    pg_way.value = metres - this.maxMeter + this.gapMeter;
  }
}
