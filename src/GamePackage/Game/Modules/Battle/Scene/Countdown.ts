import { BattleLoseType, BattleType, DynamicConfigData } from "#game";
import { BattleCampType } from "../Const/enums";
import type { StepListener } from "../Manager/BattleTimerManager";
import type { BattleScene } from "./BattleScene";

export class Countdown {
  /** In battle seconds. */
  private left = 0;
  private total = 0;
  /**
   * The fight's waves share the countdown, and a change of career doesn't reset it. Unset in the mount dungeon, where
   * each wave has its own.
   */
  private fightId?: number;
  private listener?: StepListener;

  constructor(private readonly scene: BattleScene) {}

  /** Called when a wave begins. */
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

  /** The next attempt starts with the full time. */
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
    // A slow connection doesn't cost the player any time.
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
