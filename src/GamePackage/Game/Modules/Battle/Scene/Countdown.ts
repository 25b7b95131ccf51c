import { BattleLoseType, BattleType, DynamicConfigData } from "#game";
import { BattleCampType } from "../Const/enums";
import type { StepListener } from "../Manager/BattleTimerManager";
import type { BattleScene } from "./BattleScene";

/** The time limit of a fight. */
export class Countdown {
  /** Battle seconds. */
  private left = 0;
  private total = 0;
  /** The fight that it runs for, whose waves and restarts share it. */
  private fightId?: number;
  private listener?: StepListener;

  constructor(private readonly scene: BattleScene) {}

  /** A wave begins. The mount copy has a limit for each. */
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

  /** The fight is decided, or was left: at its next try it has its full time again. */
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
    // Nobody loses time to a slow line.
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
