import { runSafely } from "../log";
import type { Animation, SkeletonEvent } from "./Animation";
import type { Poser, Skeleton } from "./Skeleton";
import { BONE_SIZE } from "./SkeletonData";

/** An animation as it plays on a track. */
export class TrackEntry {
  /** Seconds within the current pass. */
  private time = 0;
  private passes = 0;
  /** Events up to this moment of the pass have been told; the first one may lie at 0. */
  private told = -1;
  /** Nothing happens before this moment of the pass. */
  private quietUntil = 0;

  constructor(
    readonly animation: Animation,
    public loop: boolean,
  ) {}

  /** Where in the animation it is; a finished one stays at its end. */
  getAnimationTime() {
    return this.time;
  }

  /** Whether the end has been reached at least once. */
  isComplete() {
    return this.passes > 0;
  }

  /** Goes on by some seconds and collects what happens on the way. */
  advance(seconds: number, happened: Happening[]) {
    this.time += seconds;
    if (this.time < this.quietUntil) return;
    const { duration } = this.animation;
    if (this.loop && duration > 0) {
      for (; this.time >= duration; this.time -= duration) this.finishPass(happened);
    } else if (this.time >= duration) {
      this.time = duration;
      if (this.passes === 0) this.finishPass(happened);
      return;
    }
    this.tellUntil(this.time, happened);
  }

  private finishPass(happened: Happening[]) {
    this.tellUntil(this.animation.duration, happened);
    this.told = -1;
    this.passes++;
    happened.push({ entry: this, event: null });
  }

  private tellUntil(time: number, happened: Happening[]) {
    this.quietUntil = this.animation.duration;
    for (const event of this.animation.events) {
      if (event.time > time) this.quietUntil = Math.min(this.quietUntil, event.time);
      else if (event.time > this.told) happened.push({ entry: this, event });
    }
    this.told = time;
  }
}

/** Something to tell the game of: an event, or without one the end of a pass. */
interface Happening {
  entry: TrackEntry;
  event: SkeletonEvent | null;
}

/** Plays animations on a skeleton: one on each track, higher tracks over lower ones. */
export class AnimationState implements Poser {
  /** The end of each pass, of loops too. */
  onComplete: ((entry: TrackEntry) => void) | null = null;
  onEvent: ((entry: TrackEntry, event: SkeletonEvent) => void) | null = null;

  private readonly tracks: (TrackEntry | undefined)[] = [];
  private happened: Happening[] = [];

  constructor(private readonly skeleton: Skeleton) {}

  /** Starts an animation from its beginning. One that the skeleton lacks changes nothing. */
  setAnimation(track: number, name: string, loop: boolean) {
    const animation = this.skeleton.data.findAnimation(name);
    if (!animation) return null;
    const entry = new TrackEntry(animation, loop);
    this.tracks[track] = entry;
    this.skeleton.invalidatePose(this);
    return entry;
  }

  getCurrent(track: number) {
    return this.tracks[track] ?? null;
  }

  /** The pose stays as it is. */
  clearTracks() {
    this.skeleton.updatePose();
    this.tracks.length = 0;
  }

  /** Goes on by some seconds, then tells what happened on the way. */
  advance(seconds: number) {
    const { tracks, happened } = this;
    for (let track = 0; track < tracks.length; track++) tracks[track]?.advance(seconds, happened);
    this.skeleton.invalidatePose(this);
    if (happened.length === 0) return;
    this.happened = [];
    for (const { entry, event } of happened) {
      // A listener may have started something else: then the rest of the old animation no longer counts.
      if (!tracks.includes(entry)) continue;
      runSafely(`a listener of animation "${entry.animation.name}" failed`, () => {
        if (event) this.onEvent?.(entry, event);
        else this.onComplete?.(entry);
      });
    }
  }

  pose() {
    if (this.tracks.length === 0) return;
    const { skeleton } = this;
    skeleton.setBonesToSetupPose();
    skeleton.setSlotsToSetupPose();
    for (const entry of this.tracks) entry?.animation.apply(skeleton, entry.getAnimationTime());
  }

  poseBones(pose: Float32Array, count: number) {
    if (this.tracks.length === 0) return;
    const end = count * BONE_SIZE;
    const { setupPose } = this.skeleton.data;
    for (let at = 0; at < end; at++) pose[at] = setupPose[at]!;
    for (const entry of this.tracks) entry?.animation.applyToBones(pose, entry.getAnimationTime(), end);
  }
}
