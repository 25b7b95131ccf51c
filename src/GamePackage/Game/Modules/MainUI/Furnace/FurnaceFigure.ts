/*
 * Draws the furnace and plays its animations for `EquipMakeItem`. The constructor creates the
 * skeletons and the equipment cell, and once the pot has loaded, `attachParts` hangs the movable
 * parts into its slots. `produce` then plays one production; its animation event calls `onPop`,
 * upon which the owner is expected to call `showPiece` or `hidePiece`. The level button is
 * borrowed from the owner's view, so `destroy` must be called to give it back before another
 * figure is built.
 */
import { type ScheduleHandle, Scheduler, SoundManager, type SpineObj, UISoundType, ViewManager } from "#core";
import {
  addSkeleton,
  BindManager,
  type EquipItemCell,
  ModelManager,
  qualityOfPiece,
  type ShownPiece,
} from "#game";
import { createPart, type UIComponent, type UIObject } from "#uikit";

const FOLDER = "Spine/UI";
const IDLE = "daiji";
/** Animation event at which the new piece comes out. */
const POP = "stack_key";
const APPEARANCE_WITH_TWO_FIRES = 1002;
const SKELETON_WITH_WAIT_ANIMATION = "ronglu_kelianzhi";
const LAST_WITH_OWN_LIGHT = 9;

/**
 * Qualities up to 9 have their own animation, such as lv9; from 10 on, they share lv99.
 */
const lightOf = (quality: number) => `lv${quality > LAST_WITH_OWN_LIGHT ? 99 : quality}`;

/** The pot with its fire and lights, and the new piece of equipment that floats above it. */
export class FurnaceFigure {
  /**
   * Everything made by `skeleton`, so that `destroy` misses none.
   */
  private readonly skeletons: SpineObj[] = [];
  private readonly pot: SpineObj;
  private readonly light: SpineObj;
  /** Changes its colour step by step until it shows the quality of the new piece. */
  private readonly qualityBall: SpineObj;
  private readonly aura: SpineObj;
  private readonly burst: SpineObj;
  private readonly cellView = createPart("UIPublic/EquipCellSmall");
  private readonly cell: EquipItemCell = BindManager.bindEquipItemCell(this.cellView);
  private readonly levelPlace: { x: number; y: number };
  private climbing?: ScheduleHandle;

  constructor(
    private readonly holder: UIComponent,
    private readonly appearance: Tables["t_Figue"],
    private readonly levelButton: UIObject,
    onPop: () => void,
  ) {
    const [scale, x, y] = appearance.scaleAndPos;
    // Recorded before `attachParts` moves the button into the pot.
    this.levelPlace = { x: levelButton.x, y: levelButton.y };
    this.light = this.skeleton(holder, appearance.spine4, IDLE, x, y);
    this.pot = this.skeleton(holder, appearance.spine, IDLE, x, y);
    this.pot.setScale(scale);
    if (appearance.id === APPEARANCE_WITH_TWO_FIRES)
      this.skeleton(holder, appearance.spine, "daiji_xx", x, y).setScale(scale);
    this.qualityBall = this.skeleton(undefined, appearance.spine3);

    this.cellView.belong = this.qualityBall.belong = holder.belong;
    const { effectLoader, frameLoader } = this.cellView.ui;
    const middle = this.cellView.width / 2;
    this.aura = this.skeleton(effectLoader, appearance.spine2, lightOf(1), middle, -middle);
    this.burst = this.skeleton(effectLoader, appearance.spine2, undefined, middle, -middle);
    frameLoader.visible = this.cellView.touchable = false;
    // The table gives a percentage. The scale must be set before the next line reads it: a cell
    // 100 wide at 80 gets the position (-40, -40), so that its middle lies on the slot's origin.
    this.cellView.setScale(appearance.scale / 100);
    this.cellView.setPosition(-middle * this.cellView.scaleX, -middle * this.cellView.scaleY);
    this.cell.setColorEffectShow(false);
    this.hidePiece();

    this.pot.setEventListener((_animation, { data }) => data.name === POP && onPop());
    // An animation that played once returns to idle at its end, while looping ones simply go on.
    for (const skeleton of [this.pot, this.light])
      skeleton.setCompleteListener(() => skeleton.getIsLoop() || playIdle(skeleton));
    this.pot.whenLoaded(() => this.attachParts(), 0);
  }

  /** The new piece comes last, so that it is in front. */
  private attachParts() {
    const { pot, levelButton } = this;
    // Pots without this slot leave the level button in its normal place, and the quality ball
    // isn't attached.
    if (pot.getNodeForSlot("dj")) {
      pot.addChildToSlot("dj", levelButton);
      levelButton.setPosition(0, 0);
      // Cancels the pot's own scale, so the button keeps its size: in a pot scaled by 2 it gets
      // 0.5.
      levelButton.setScale(1 / pot.scaleX);
      pot.addChildToSlot("pz", this.qualityBall);
    }
    pot.addChildToSlot("zhuangbei", this.cellView);
  }

  destroy() {
    const { levelButton, levelPlace } = this;
    Scheduler.unschedule(this.climbing);
    // The button has to leave the pot before the skeletons are destroyed, or it would go with
    // them. If the owner's view is already gone, there is nothing to give back.
    if (levelButton.isValid) {
      levelButton.parent?.node.addChild(levelButton.node);
      levelButton.setPosition(levelPlace.x, levelPlace.y);
      levelButton.setScale(1);
    }
    this.cellView.dispose();
    for (const skeleton of this.skeletons) skeleton.destroy();
  }

  startWaitAnimation() {
    Scheduler.unschedule(this.climbing);
    if (this.appearance.spine === SKELETON_WITH_WAIT_ANIMATION)
      this.pot.setAnimation(0, "animation1_1", true);
  }

  /** No new piece has arrived from the server. */
  stopWaitAnimation() {
    // The wait animation loops but a production doesn't, so a late call can't cut off a production
    // that has begun.
    if (this.pot.getIsLoop()) playIdle(this.pot);
  }

  produce(quality: number, speed: number) {
    const { pot, light, qualityBall, appearance } = this;
    const { dynamicEffect } = ModelManager.EquipModel.furnaceLevel;
    // A quality without an entry of its own uses the first one.
    const { resId } = dynamicEffect.find((effect) => effect.quality === quality) ?? dynamicEffect[0];
    this.cellView.visible = false;
    pot.setAnimationSpeed(speed);
    pot.setAnimation(0, resId, false);
    light.setAnimation(0, `animation${quality}`, false);
    qualityBall.setAnimationSpeed(speed);
    // The ball reaches its last colour within the first half of the animation. For 4 seconds,
    // quality 3 and speed 2, a step takes 4 / 2 / 4 / 2 = 0.25 seconds.
    this.climb(quality, pot.getAnimationDuration(resId) / 2 / (quality + 1) / speed);
    const sounds: Partial<Record<string, unknown>> = UISoundType;
    // For example, "animation3" with the sound name "pot" looks up "pot_3". Without such a sound,
    // the production is silent.
    const sound = sounds[resId.replace("animation", `${appearance.soundName}_`)];
    if (typeof sound !== "number" || ViewManager.isCovered(this.holder)) return;
    // At a higher speed, the beginning of the sound is skipped, so that the chime still matches the moment the piece
    // comes out.
    const popsAt = pot.findAnimation(resId)?.events.find(({ data }) => data.name === POP)?.time ?? 0;
    // If the piece comes out at 2 seconds and the speed is 1.25, the sound starts at 0.4. The
    // remaining 1.6 seconds are just what the faster animation needs.
    SoundManager.playUISound(sound, pot, { from: popsAt * (1 - 1 / speed) });
  }

  showPiece(piece: ShownPiece) {
    const quality = qualityOfPiece(piece);
    // Otherwise a step still pending could change the ball's colour after the final one is set
    // below.
    Scheduler.unschedule(this.climbing);
    this.cellView.visible = true;
    this.cell.setWearData(piece);
    this.cell.setEffectShow(true);
    this.cell.setUpGrade(Boolean(piece.type) && ModelManager.EquipModel.isBetter(piece));
    this.aura.setAnimation(0, lightOf(quality), true);
    this.burst.setAnimation(0, `${lightOf(quality)}_1`, false);
    this.glow(quality);
  }

  hidePiece() {
    this.cellView.visible = false;
    this.qualityBall.setVisible(false);
  }

  /** Weapons have a different icon for each type of career. */
  redrawPiece() {
    // Sets the same data again to make the cell choose its icon anew.
    this.cell.setWearData(this.cell.equipData);
    this.cell.setEffectShow(true);
  }

  private climb(quality: number, secondsPerStep: number) {
    // The first colour is shown at once, so quality 4 needs three more steps, and quality 1 needs
    // no timer.
    let reached = 1;
    Scheduler.unschedule(this.climbing);
    this.glow(reached);
    if (quality > 1)
      this.climbing = Scheduler.schedule(() => this.glow(++reached), secondsPerStep, quality - 1);
  }

  private glow(quality: number) {
    this.qualityBall.setVisible(true);
    this.qualityBall.setAnimation(0, lightOf(quality), false);
  }

  /**
   * Without a holder, the skeleton isn't on the screen until it is attached to something, as
   * `attachParts` does with the quality ball.
   */
  private skeleton(holder: UIObject | undefined, name: string, animation?: string, x = 0, y = 0) {
    const skeleton = addSkeleton(holder, `${FOLDER}/${name}`, { animation, at: { x, y } });
    this.skeletons.push(skeleton);
    return skeleton;
  }
}

function playIdle(skeleton: SpineObj) {
  // Undoes the speed that `produce` may have set. An idle animation that is already running isn't
  // restarted, which would make it jump.
  skeleton.setAnimationSpeed(1);
  if (skeleton.getAniName() !== IDLE) skeleton.setAnimation(0, IDLE, true);
}
