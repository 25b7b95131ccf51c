import { BattleLoseType, BattleType, DynamicConfigData } from "#game";
import { BattleCampType } from "../Const/enums";
import type { StepListener } from "../Manager/BattleTimerManager";
import type { BattleScene } from "./BattleScene";

/** Countdown of a fight's time limit. */
export class Countdown {
  /** Remaining time and whole time limit of the fight, in battle seconds. */
  private left = 0;
  private total = 0;
  /**
   * Id of the fight whose waves and restarts share the running countdown. Unset in the mount dungeon, where each wave
   * has a countdown of its own.
   */
  private fightId?: number;
  private listener?: StepListener;

  constructor(private readonly scene: BattleScene) {}

  /** Starts or continues the countdown when a wave begins. In the mount dungeon every wave has its own time limit. */
  update() {
    const { scene } = this;
    const { battleType, fightId } = scene.battleConfig;
    if (battleType === BattleType.Mount)
      return this.start(DynamicConfigData.t_MountCopyConst[0].mostersTimes[scene.triggerLevel - 1]);
    const limit = scene.getBattleTime();
    if (limit <= 0) return this.clear();
    if (fightId === this.fightId) return;
    this.start(limit / 1000);
    this.fightId = fightId;
  }

  /** Ends the countdown when the fight is decided or left. The next attempt starts with the full time. */
  clear() {
    this.scene.battleUtil.battleTimerMgr.ignore(this.listener);
    this.listener = this.fightId = undefined;
  }

  private start(seconds: number) {
    this.left = this.total = seconds;
    this.clear();
    this.listener = this.scene.battleUtil.battleTimerMgr.listen((dt) => this.run(dt));
    this.run(0);
  }

  private run(dt: number) {
    const { battleUtil, battleParam, triggerLevel, waves } = this.scene;
    if (battleUtil.isGameEnd || globalThis.NotOverBattle) return;
    // The fight's time limit doesn't run down while the fight waits for the server to send a wave.
    if (!waves.isAwaited) this.left = Math.max(0, this.left - dt);
    battleParam.onBattleCountdown(this.left, this.total);
    if (this.left > 0) return;
    battleParam.onBattleLose(
      triggerLevel,
      BattleLoseType.TimeOver,
      BattleCampType.Not,
      battleUtil.reportUtil.encode(),
    );
    this.clear();
    battleUtil.isGameEnd = true;
  }
}
