import { runSafely } from "../errorReporting";
import type { Animation, SkeletonEvent } from "./Animation";
import type { Poser, Skeleton } from "./Skeleton";
import { BONE_SIZE } from "./SkeletonData";

/** An animation that plays on one of a skeleton's tracks. */
export class TrackEntry {
  /** Seconds since the start of the animation's current pass. */
  private time = 0;
  private passes = 0;
  /**
   * Time in the animation's current pass up to which its events have been reported. -1 at the start, because the first
   * event may be at 0.
   */
  private reportedUntil = -1;
  /**
   * Time in the animation's current pass at which the next event or the end is due. Until then nothing needs to be
   * checked.
   */
  private nextEventTime = 0;

  constructor(
    readonly animation: Animation,
    public loop: boolean,
  ) {}

  /** Current time within the animation. A finished animation stays at its end. */
  getAnimationTime() {
    return this.time;
  }

  /** Whether the animation has reached its end at least once. */
  isComplete() {
    return this.passes > 0;
  }

  /**
   * Advances the animation's time. Adds the events that it passes to `queuedEvents`, and the end of each pass through
   * the animation.
   */
  advance(seconds: number, queuedEvents: QueuedEvent[]) {
    this.time += seconds;
    if (this.time < this.nextEventTime) return;
    const { duration } = this.animation;
    if (this.loop && duration > 0) {
      for (; this.time >= duration; this.time -= duration) this.finishPass(queuedEvents);
    } else if (this.time >= duration) {
      this.time = duration;
      if (this.passes === 0) this.finishPass(queuedEvents);
      return;
    }
    this.queueEventsUntil(this.time, queuedEvents);
  }

  private finishPass(queuedEvents: QueuedEvent[]) {
    this.queueEventsUntil(this.animation.duration, queuedEvents);
    this.reportedUntil = -1;
    this.passes++;
    queuedEvents.push({ entry: this, event: null });
  }

  private queueEventsUntil(time: number, queuedEvents: QueuedEvent[]) {
    this.nextEventTime = this.animation.duration;
    for (const event of this.animation.events) {
      if (event.time > time) this.nextEventTime = Math.min(this.nextEventTime, event.time);
      else if (event.time > this.reportedUntil) queuedEvents.push({ entry: this, event });
    }
    this.reportedUntil = time;
  }
}

/**
 * Something that a skeleton animation reports to the game: an event or, if `event` is null, that the animation has
 * reached its end.
 */
interface QueuedEvent {
  entry: TrackEntry;
  event: SkeletonEvent | null;
}

/** Plays animations on a skeleton: one per track. Higher tracks override lower ones. */
export class AnimationState implements Poser {
  /** Called at the end of each pass of an animation, also when it loops. */
  onComplete: ((entry: TrackEntry) => void) | null = null;
  onEvent: ((entry: TrackEntry, event: SkeletonEvent) => void) | null = null;

  private readonly tracks: (TrackEntry | undefined)[] = [];
  private queuedEvents: QueuedEvent[] = [];

  constructor(private readonly skeleton: Skeleton) {}

  /** Starts an animation from the beginning. Returns null, and changes nothing, if the skeleton doesn't have it. */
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

  /** Stops all animations of the skeleton without changing its pose. */
  clearTracks() {
    this.skeleton.updatePose();
    this.tracks.length = 0;
  }

  /** Advances all animations of the skeleton, then reports their events. */
  advance(seconds: number) {
    const { tracks, queuedEvents } = this;
    for (let track = 0; track < tracks.length; track++) tracks[track]?.advance(seconds, queuedEvents);
    this.skeleton.invalidatePose(this);
    if (queuedEvents.length === 0) return;
    this.queuedEvents = [];
    for (const { entry, event } of queuedEvents) {
      // If a listener has started another animation, drop the remaining events of the old one.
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
