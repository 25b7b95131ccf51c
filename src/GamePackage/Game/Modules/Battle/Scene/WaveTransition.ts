import { type ScheduleHandle, Scheduler, type SpineObj } from "#core";
import { NodeEvent, tweenValue } from "#engine";
import { addSkeleton, BattleType, DynamicConfigData, FightAttrType } from "#game";
import { CharacterState } from "../Const/enums";
import type { Player } from "../Entity/Player";
import { parseNumbers } from "../Skill/skillRows";
import type { BattleScene } from "./BattleScene";
import { WALKING_SPEED } from "./LineUp";

type Run = Tables["t_NextAnimation"];

/** Plays the running animation, but hardly moves the hero. */
const ON_THE_SPOT = "0.00000001";
const RUNNING_OFF = "300";

/**
 * The run from one wave to the next: the leading hero runs ahead while the background scrolls fast, and is moved back
 * to its slot when the monsters appear. Its phases go by frame time, even while the battle is paused.
 */
export class WaveTransition {
  /** Finished runs in this fight. */
  playNextAniCount = 0;
  /** Keys in `t_NextAnimation` of this fight's runs. If there are none, the default run is used. */
  private nextAniConfig: readonly number[] = [];
  private nextSchedulerList: ScheduleHandle[] = [];
  private speedLines?: SpineObj;
  private returnToSlot?: { cancel(): void; finish(): void };

  constructor(private readonly scene: BattleScene) {}

  plan(runs: string) {
    this.nextAniConfig = parseNumbers(runs);
    this.playNextAniCount = 0;
  }

  get isPlanned() {
    return this.playNextAniCount < this.nextAniConfig.length;
  }

  start() {
    const { playerleader: leader, triggerLevel, battleConfig } = this.scene;
    const run = DynamicConfigData.t_NextAnimation[this.nextAniConfig[this.playNextAniCount] ?? 0];
    this.cancel();
    if (triggerLevel !== 1 || battleConfig.battleType !== BattleType.Chapter || run.startTime1 <= 0)
      return this.setOff(run);
    this.walk("0");
    leader?.stateMachine.setState(CharacterState.Standby);
    this.later(run.startTime1 / 1000, () => this.setOff(run));
  }

  /** The wave may be won while the leading hero is still moving back. Then the next run begins where the hero is. */
  endReturnToSlot() {
    this.returnToSlot?.finish();
  }

  cancel() {
    for (const timer of this.nextSchedulerList.splice(0)) Scheduler.unschedule(timer);
    this.returnToSlot?.cancel();
    this.scene.closeNextAnimation();
  }

  showSpeedLines(isShown: boolean) {
    const { loader_effect } = this.scene.ui.com_battle.ui;
    const path = "Spine/UI/guochangsuduxian_texiao";
    if (isShown) this.speedLines ??= addSkeleton(loader_effect, path, { animation: "fx_stack_up" });
    this.speedLines?.setVisible(isShown);
  }

  private setOff(run: Run) {
    const { scene } = this;
    const { battleUtil, playerleader: leader } = scene;
    const setSpeeds = (hero: number, landscape: number) => {
      this.walk(hero === 0 ? ON_THE_SPOT : String(hero));
      scene.rollBgCom.rollSpeed = landscape;
    };
    const at = (milliseconds: number, phase: () => void) =>
      this.later(milliseconds / 1000 / battleUtil.getBattleSpeed(), phase);
    setSpeeds(run.roleSpeed1, run.bgSpeed1);
    if (scene.isHasNextTriggerLevel()) battleUtil.isGameEnd = false;
    scene.openNextAnimation();
    if (leader) {
      leader.isOpenSeekTargetObj = false;
      leader.targetObj = undefined;
      if (leader.state === CharacterState.Halt) leader.stateMachine.setState(CharacterState.Walking);
    }
    const eventArgs = [
      scene.triggerLevel,
      this.playNextAniCount,
      this.nextAniConfig.length || 1,
      secondsOf(run),
    ] as const;
    scene.battleParam.onNextAnimationStart(...eventArgs);
    at(run.startTime2, () => setSpeeds(run.roleSpeed2, run.bgSpeed2));
    at(run.startTime3, () => setSpeeds(run.roleSpeed3, run.bgSpeed3));
    at(run.startTime4, () => this.meetWave(run, () => scene.battleParam.onNextAnimationEnd(...eventArgs)));
  }

  private meetWave(run: Run, reportEnd: () => void) {
    const { scene } = this;
    const { playerleader: leader, rollBgCom, battleUtil } = scene;
    scene.closeNextAnimation();
    if (!leader?.isValid) return;
    scene.updateStart();
    this.walk(String(run.roleSpeed4));
    leader.updateStartBuff();
    rollBgCom.rollSpeed = run.bgSpeed4;
    if (!battleUtil.isGameEnd) {
      leader.isOpenSeekTargetObj = true;
      scene.putMonster(leader.x - leader.bornPoint.x);
      scene.updateBattleCountdown();
    }
    this.bringBack(leader, run.backTime / 1000 / battleUtil.getBattleSpeed(), () => {
      reportEnd();
      if (battleUtil.isGameEnd) return scene.onCallRunWin();
      this.playNextAniCount++;
      this.walk(String(WALKING_SPEED));
    });
  }

  /** Background and monsters move with the hero, as if a camera caught up. */
  private bringBack(leader: Player, seconds: number, onArrival: () => void) {
    const { rollBgCom, battleUtil } = this.scene;
    let before = leader.x;
    const moveMonsters = () => {
      for (const monster of battleUtil.monsterQueue.getAllObj())
        if (monster.state !== CharacterState.Come) monster.x += leader.x - before;
      before = leader.x;
    };
    const cancel = () => {
      stop();
      leader.off(NodeEvent.Position, moveMonsters);
      rollBgCom.follow(undefined);
      this.returnToSlot = undefined;
    };
    const finish = () => {
      cancel();
      onArrival();
    };
    const stop = tweenValue(leader.x, leader.bornPoint.x, seconds, {
      ease: "quadOut",
      onStep: (x) => (leader.x = x),
      onEnd: finish,
    });
    rollBgCom.follow(leader);
    leader.on(NodeEvent.Position, moveMonsters);
    this.returnToSlot = { cancel, finish };
  }

  /**
   * Called when a run ends and the fight is already decided. If another wave was to come, the time is up, and the
   * heroes just run on. After the last wave, the win has only waited for the end of the run.
   */
  runOut() {
    const { scene } = this;
    const { battleUtil, battleParam, playerleader: leader } = scene;
    if (this.nextAniConfig.length === 0 || scene.isHasNextTriggerLevel() || !leader)
      return this.walk(RUNNING_OFF);
    battleParam.onBattleWin(scene.triggerLevel, leader.campType, battleUtil.reportUtil.encode());
    battleUtil.isGameEnd = true;
  }

  private walk(speed: string) {
    this.scene.playerleader?.setAttr(FightAttrType.moveSpeed, speed);
  }

  private later(seconds: number, phase: () => void) {
    this.nextSchedulerList.push(Scheduler.scheduleOnce(seconds, phase));
  }
}

const secondsOf = ({ startTime4, backTime }: Run) => (startTime4 + backTime) / 1000;
