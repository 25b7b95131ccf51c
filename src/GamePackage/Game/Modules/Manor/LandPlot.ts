/*
 * Draws a garden bed from the server's record of it and plays effects when it changes. `draw`
 * derives the state and the stage of growth, shows their page and picture, writes the texts and
 * handles the thief. Last, it compares the result with the previous one to see whether an effect
 * is due. Countdowns are computed from the server's time at each call, so they move only if the
 * owner of the plot keeps calling `draw`.
 */
import { SoundManager } from "#core";
import { DynamicConfigData, ModelManager, playEffect, serverTime, showFigure, TimeLib } from "#game";
import type { Part } from "#uikit";
import { cropPicture, growthOf, RIPE, SPROUTS, stageOf } from "./crops";
import { LandEffect } from "./ManorModel";
import { ManorLogType } from "./sharedWithServer";

type Land = Records["ManorLandRecord"];

/** Pages of `stateCtrl`. */
export enum LandState {
  /**
   * Sprouting, Plucking and Plucked occur only in the player's own manor, Free and Robbed only in
   * another's.
   */
  Empty = 1,
  Sprouting = 2,
  Growing = 3,
  Ripe = 4,
  Plucking = 5,
  Plucked = 6,
  /** A ripe plant in another player's manor: `Robbed` if a thief is or was there. */
  Free = 7,
  Robbed = 8,
}

const SHOW_SECONDS = { sprouting: 2, plucking: 5 };
const SKELETON = "Spine/UI/yaozhuang";
/** Animation of a ring that turns beside a countdown. */
const WAITING = "7";
const THIEF_SIZE = 0.31;
/** Loot falls from the running thief's basket. */
const LOST = "lost";
/** The loot that a caught thief leaves. */
const SCATTERED = "scattered";

/**
 * Effects that are missing here play without a sound.
 */
const SOUNDS: { [Effect in LandEffect]?: string } = {
  [LandEffect.Planted]: "Sound/manor/sow.wav",
  [LandEffect.Plucking]: "Sound/manor/pluck.wav",
  [LandEffect.Hastened]: "Sound/manor/water.wav",
};

const clock = (seconds: number) => TimeLib.getTimeFormatOneDay3(Math.max(0, seconds));

/** A garden bed. When drawn, it plays the effect of what has changed. */
export class LandPlot {
  /** State and stage of growth, as last drawn. */
  private shown = "";
  /**
   * True during an effect that plays once. Until it is cleared, `draw` returns without doing
   * anything.
   */
  private isPlaying = false;
  /**
   * Whether the last drawing showed a thief. It lets `drawThief` notice the moments of coming and
   * going.
   */
  private hadThief = false;

  constructor(
    private readonly id: number,
    private readonly view: Part<"Manor/ManorLand">,
    readonly isOwn: boolean,
  ) {
    if (!isOwn) view.ui.toSow.alpha = 0;
  }

  get state(): LandState {
    // Read back from the view, so it is the state as last drawn and may lag behind the record
    // while an effect plays.
    const page = this.view.getController("stateCtrl")?.selectedIndex;
    return page ?? LandState.Empty;
  }

  draw(land: Land | undefined) {
    if (this.isPlaying) return;
    this.view.setPages({ lockCtrl: land ? "open" : "locked" });
    const state = land ? this.stateOf(land) : LandState.Empty;
    this.view.setPages({ stateCtrl: state });
    const { plantId } = land ?? {};
    // Stage 0 stands for no picture, as in a locked, empty or plucked bed.
    const stage = land && plantId ? this.stageOf(land, state) : 0;
    this.view.ui.plantLoader.url = stage > 0 ? cropPicture(plantId!, stage) : "";
    if (land) this.drawTexts(land, state);
    else if (this.isOwn) this.view.ui.txt_lock.text = `Lv.${ModelManager.ManorModel.levelOfLand(this.id)}`;
    this.drawThief(land);
    this.playStageChange(`${state} ${stage}`, state, plantId);
  }

  /**
   * The order of the checks matters. An own bed planted 1 second ago is sprouting although `sec`,
   * the time of ripeness, lies ahead; after 2 seconds it counts as growing. Once `sec` has passed
   * it is ripe, and when `num` tells of a harvest it is being plucked for 5 seconds and then
   * plucked.
   */
  private stateOf({ plantId, sec = 0, num = 0, playerInfo }: Land): LandState {
    const { plantTime, collectTime } = ModelManager.ManorModel;
    // A bed without a noted time gives infinity, so it doesn't count as just planted or just
    // plucked.
    const secondsSince = (times: Record<number, number>) =>
      serverTime() - (times[this.id] ?? Number.NEGATIVE_INFINITY);
    if (!plantId) return LandState.Empty;
    if (this.isOwn && secondsSince(plantTime) <= SHOW_SECONDS.sprouting && serverTime() <= sec)
      return LandState.Sprouting;
    if (sec && serverTime() <= sec) return LandState.Growing;
    if (this.isOwn && num > 0 && secondsSince(collectTime) <= SHOW_SECONDS.plucking)
      return LandState.Plucking;
    // A harvest in another's manor keeps the page of a ripe bed, while `drawTexts` writes the
    // amount.
    if (num > 0) return this.isOwn ? LandState.Plucked : LandState.Ripe;
    if (this.isOwn) return LandState.Ripe;
    return playerInfo ? LandState.Robbed : LandState.Free;
  }

  private stageOf(land: Land, state: LandState) {
    if (state === LandState.Sprouting) return SPROUTS;
    if (state === LandState.Plucked) return 0;
    // The bare `stageOf` is the function imported from `crops`, not this method. During plucking
    // the ripe plant stays in sight.
    return state === LandState.Growing ? stageOf(land) : RIPE;
  }

  private drawTexts({ plantId = 0, sec = 0, num = 0 }: Land, state: LandState) {
    const { ui } = this.view;
    const { manor_ripe, manor_free } = DynamicConfigData.Desc;
    const { plantTime, collectTime } = ModelManager.ManorModel;
    if (state === LandState.Sprouting) {
      // The time is known here, because `stateOf` chooses this state only with a recent entry in
      // `plantTime`.
      const passed = serverTime() - plantTime[this.id];
      ui.txt_sproutTime.text = clock(SHOW_SECONDS.sprouting - passed);
      fill(ui.pg_sprout, passed, SHOW_SECONDS.sprouting);
      startLoopingEffect(ui.waintingEff_sprout);
    } else if (state === LandState.Growing) {
      const growth = growthOf(plantId);
      ui.txt_growTime.text = clock(sec - serverTime());
      // The bar shows the time grown so far: with 600 seconds of growth and 150 left it stands at
      // 450.
      fill(ui.pg_grow, growth - (sec - serverTime()), growth);
      startLoopingEffect(ui.waintingEff_grow);
    } else if (state === LandState.Plucking) {
      const passed = serverTime() - collectTime[this.id];
      ui.txt_collectTime.text = clock(SHOW_SECONDS.plucking - passed);
      fill(ui.pg_collect, passed, SHOW_SECONDS.plucking);
      startLoopingEffect(ui.waintingEff_collect);
    } else if (num > 0) ui.txt_getNum.text = `x${num}`;
    else if (state === LandState.Free) ui.txt_getNum.text = manor_free;
    else ui.txt_getNum.text = manor_ripe;
    // `stateOf` still reports plucking at exactly 5 seconds, but the effect ends there.
    if (state !== LandState.Plucking || serverTime() - collectTime[this.id] >= SHOW_SECONDS.plucking)
      this.stopPlucking();
  }

  get hasThief() {
    return this.hadThief;
  }

  private drawThief(land: Land | undefined) {
    const { ui } = this.view;
    const { playerInfo, plantId } = land ?? {};
    const isThere = playerInfo !== undefined && plantId !== undefined && this.isStealing(playerInfo);
    this.view.setPages({ stealCtrl: isThere ? "yes" : "no" });
    ui.stealEffect.visible = isThere;
    ui.badge.visible = !isThere;
    if (isThere) {
      const left = playerInfo.sec - serverTime();
      ui.txt_stealTime.text = clock(left);
      // `sneak` is in minutes. The value is the time left, so this bar runs empty where the others
      // fill up.
      fill(ui.pg_steal, left, 60 * DynamicConfigData.t_ManorPlant[plantId].sneak);
      startLoopingEffect(ui.waintingEff_steal);
      startLoopingEffect(ui.lostEffect, LOST);
      showFigure(ui.stealEffect, "Spine/UI/daoyaoxiaoren", THIEF_SIZE, "run");
      // Sounds once, at the first drawing with the thief, because `hadThief` is still false then.
      if (!this.hadThief && this.isOwn) SoundManager.playNamed("Sound/manor/thief.wav");
    } else if (this.hadThief) {
      const { ManorModel, PlayerModel } = ModelManager;
      const isPlayer = playerInfo?.playerId === PlayerModel.userid;
      const wasDrivenOut = ManorModel.lastTheft?.id === ManorLogType.WasDrivenOut;
      // How the player's own theft ended is read from the latest theft in the model, that of
      // anybody else from the `banish` flag in the record.
      this.playEscape(isPlayer ? wasDrivenOut : playerInfo?.banish === true);
    }
    // Set last, since the checks above need the value of the previous drawing.
    this.hadThief = isThere;
  }

  /** If the player is the thief, the thief stays until the server has sent the result of the theft. */
  private isStealing({ playerId, sec, banish }: NonNullable<Land["playerInfo"]>) {
    // A thief who was driven out is gone at once, even if time was left.
    if (banish) return false;
    if (this.isOwn || playerId !== ModelManager.PlayerModel.userid) return sec > serverTime();
    const { stealSec } = ModelManager.ManorModel.manorInfo ?? {};
    // After its time is up, the player's own thief stays as long as `manorInfo` still holds the
    // same `stealSec`.
    return stealSec !== undefined && (sec > serverTime() || sec === stealSec);
  }

  private playEscape(isCaught: boolean) {
    const { runaway, effectLoader } = this.view.ui;
    const thief = showFigure(runaway, "Spine/UI/daoyaoxiaoren", THIEF_SIZE, "run");
    thief?.setSkin(isCaught ? "caught" : "default");
    this.view.play("flee");
    SoundManager.playNamed("Sound/manor/flee.wav");
    // Only a caught thief leaves loot behind. The loader for it is hidden again when the animation
    // is complete.
    if (!isCaught) return;
    effectLoader.visible = true;
    playEffect(effectLoader, SKELETON, SCATTERED).setCompleteListener(() => (effectLoader.visible = false));
  }

  private playStageChange(step: string, state: LandState, plantId?: number) {
    const before = this.shown;
    // Noted before the return below, so that the first drawing becomes the basis for later
    // comparisons.
    this.shown = step;
    // At the first drawing nothing has changed yet, so a bed that is already ripe appears without
    // an effect.
    if (!before || before === step) return;
    const wasGrowing = before.startsWith(`${LandState.Growing} `);
    const wasSprouting = before.startsWith(`${LandState.Sprouting} `);
    // Going from `3 1` to `3 2` is a step of growth, and so is the change from sprouting to
    // growing.
    if (state === LandState.Growing && (wasGrowing || wasSprouting)) this.play(LandEffect.Grown, plantId);
    const isRipe = state === LandState.Ripe || state === LandState.Free;
    if (isRipe && wasGrowing) this.play(LandEffect.Ripe, plantId);
  }

  /** Until the effect ends, the bed isn't redrawn, except during an effect that loops. */
  play(kind: LandEffect, plantId?: number, isLoop = false) {
    const { updateEffectLoader } = this.view.ui;
    // Growth has an animation for each plant, so the plant's id is part of its name. The other
    // effects look the same for all plants.
    const name = kind === LandEffect.Grown ? `${kind}_${plantId}` : `${kind}`;
    const sound = SOUNDS[kind];
    if (sound) SoundManager.playNamed(sound);
    updateEffectLoader.visible = true;
    const effect = playEffect(updateEffectLoader, SKELETON, name, isLoop);
    // A loop mustn't block `draw`, or the countdown beside it would stand still.
    this.isPlaying = !isLoop;
    // The loader stays visible here. The next drawing of the bed's texts hides it through
    // `stopPlucking`.
    effect.setCompleteListener(() => {
      this.isPlaying = false;
    });
  }

  private stopPlucking() {
    // The loader is shared with the effects that play once, which must not be cut short.
    if (!this.isPlaying) this.view.ui.updateEffectLoader.visible = false;
  }
}

const fill = (bar: Part<"Manor/ManorProgress">, value: number, max: number) => {
  bar.max = max;
  bar.value = value;
};

/**
 * Remembers the holders whose loop runs, since `draw` asks for it again each time. Being weak, the
 * set doesn't keep discarded holders in memory.
 */
const started = new WeakSet<object>();

/**
 * The first call decides the animation. A later one for the same holder does nothing, even with
 * another name.
 */
export function startLoopingEffect(
  holder: Part<"Manor/ManorLand">["ui"]["waintingEff_grow"],
  animation = WAITING,
) {
  if (started.has(holder)) return;
  started.add(holder);
  playEffect(holder, SKELETON, animation, true);
}
