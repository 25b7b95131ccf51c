/*
 * Hides the chapter battlefield behind an animated transition, either on the mist part or, for a
 * boss, on this component's own view. The public play methods go through `show`, which first
 * clears whatever ran before, then starts the named transition and schedules its callbacks. The
 * timers, the hero and the boss are shared state that `stopAllScheduler` releases at the end of a
 * transition, before a new one and on exit. A figure must therefore be created after `show`, not
 * before it.
 */
import { type ScheduleHandle, Scheduler, SoundManager, type SpineObj, UISoundType } from "#core";
import { Node } from "#engine";
import {
  AppearanceType,
  addSkeleton,
  binderOf,
  DynamicConfigData,
  Face,
  ModelManager,
  PlayerFigure,
} from "#game";
import type { Part, UIComponent } from "#uikit";
import { BattleObjPoolUtil, type BattleSpine } from "../Battle/Tools/BattleObjPoolUtil";
import type { BattleUtil } from "../Battle/Tools/BattleUtil";

/** Seconds until the mist covers the battlefield. */
const COVER_DELAY = 0.9;
const HERO_SIZE = 0.6;
const RIDER_SIZE = 0.42;
const BOSS_SIZE = 0.7;

/** Covers the chapter battle between two fights, at the battle's speed. */
export class ChapterTransitionCom extends binderOf("BattleScene/ChapterTransition") {
  declare _args: { battle: BattleUtil; mist: Part<"BattleScene/ChapterMist"> };
  declare private spineDown: SpineObj;
  declare private spineUp: SpineObj;
  private hero?: Node;
  private boss?: BattleSpine;
  private schedulerList: ScheduleHandle[] = [];

  override _initOnce() {
    const stage = () => addSkeleton(this.ui.loader_pos, "Spine/duijue_texiao");
    this.spineDown = stage();
    this.spineUp = stage();
  }

  override _exit() {
    this.stopAllScheduler();
  }

  playNext(onCovered?: () => void) {
    this.show(this._args.mist, "next", { onCovered });
  }

  playWon() {
    this.show(this._args.mist, "won");
  }

  /** Only the end of the transition, because the battlefield has already changed. */
  playNextAbnormal() {
    this.show(this._args.mist, "nextAbnormal");
  }

  /** The hero and the chapter's boss face each other. */
  playBoss(monsterId: number, onEnd: () => void) {
    const { model, monsterName } = DynamicConfigData.t_monster[monsterId];
    // Must come before the figures are created, because `show` calls `stopAllScheduler`, which
    // would destroy the hero and give the boss back.
    this.show(this.view, "startBoss", { onEnd });
    this.ui.txt_boss.text = monsterName;

    this.hero = new Node("hero");
    const { figure } = ModelManager.PlayerModel;
    const parts = PlayerFigure.addSpines(this.hero, figure);
    this.hero.scale = figure[AppearanceType.Mount]?.useId ? RIDER_SIZE : HERO_SIZE;
    this.boss = BattleObjPoolUtil.takeSpine(`Spine/${model}`);
    // The negative horizontal scale mirrors the boss.
    this.boss.setScale(-BOSS_SIZE, BOSS_SIZE);
    this.boss.setSkin(Face.calm);
    this.boss.setAnimation(0, "stand", true);
    this.spineDown.addChildToSlot("juese_1", this.hero, 1);
    this.spineDown.addChildToSlot("juese_2", this.boss, 2);

    this.spineDown.setAnimation(0, "di_down", false);
    this.spineUp.setAnimation(0, "zi_up", false);
    // `show` sets the speed of the transition alone, so the skeletons need it too.
    for (const spine of [...parts, this.boss, this.spineDown, this.spineUp])
      if (spine) spine.setAnimationSpeed(this.speed);
    if (this.view.node.activeInHierarchy) SoundManager.playUISound(UISoundType.Battle_Boss_Start);
  }

  stopAllScheduler() {
    // `splice(0)` empties the list while returning its handles, so no handle is cancelled twice.
    for (const timer of this.schedulerList.splice(0)) Scheduler.unschedule(timer);
    this.spineDown.clearLoadCompleteListener();
    // The hero was created here and is destroyed, while the boss came from the pool and goes back
    // to it.
    this.hero?.destroy();
    BattleObjPoolUtil.returnSpine(this.boss);
    this.hero = this.boss = undefined;
    this.view.visible = this._args.mist.visible = false;
  }

  private get speed() {
    return this._args.battle.getBattleSpeed();
  }

  private show(
    part: UIComponent,
    name: "startBoss" | "next" | "won" | "nextAbnormal",
    { onCovered, onEnd }: { onCovered?: () => void; onEnd?: () => void } = {},
  ) {
    this.stopAllScheduler();
    for (const other of part.transitions) other.stop();
    part.visible = true;
    const transition = part.getTransition(name);
    if (transition) transition.timeScale = this.speed;
    transition?.play();
    // Schedule `onCovered` first: the callback for the transition's end cancels all other timers, and at high speed
    // both may be due in the same frame.
    if (onCovered) this.after(COVER_DELAY, onCovered);
    // Without such a transition the delay is 0, and `onEnd` still runs. The cleanup comes before
    // `onEnd`, so that a transition started by `onEnd` isn't stopped at once.
    this.after(transition?.totalDuration ?? 0, () => {
      this.stopAllScheduler();
      onEnd?.();
    });
  }

  private after(seconds: number, callback: () => void) {
    // At speed 2, the 0.9 seconds of `COVER_DELAY` become 0.45, in step with the transition's
    // `timeScale`.
    this.schedulerList.push(Scheduler.scheduleOnce(seconds / this.speed, callback));
  }
}
