import { runSafely } from "../errorReporting";
import type { Animation, SkeletonEvent } from "./Animation";
import type { Poser, Skeleton } from "./Skeleton";
import { BONE_SIZE } from "./SkeletonData";

export class TrackEntry {
  /** Seconds since the start of the current pass. */
  private time = 0;
  private passes = 0;
  /** In the current pass. Starts below 0, because the first event may be at the very beginning. */
  private reportedUntil = -1;
  /** When the next event or the end of the current pass is due. */
  private nextEventTime = 0;

  constructor(
    readonly animation: Animation,
    public loop: boolean,
  ) {}

  /** A finished animation stays at its end. */
  getAnimationTime() {
    return this.time;
  }

  isComplete() {
    return this.passes > 0;
  }

  /** Adds the events on the way, and the end of each pass, to `queuedEvents`. */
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

/** Without an `event`, the animation has reached its end. */
interface QueuedEvent {
  entry: TrackEntry;
  event: SkeletonEvent | null;
}

/** One animation per track. Higher tracks override lower ones. */
export class AnimationState implements Poser {
  onComplete: ((entry: TrackEntry) => void) | null = null;
  onEvent: ((entry: TrackEntry, event: SkeletonEvent) => void) | null = null;

  private readonly tracks: (TrackEntry | undefined)[] = [];
  private queuedEvents: QueuedEvent[] = [];

  constructor(private readonly skeleton: Skeleton) {}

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

  /** Doesn't change the pose. */
  clearTracks() {
    this.skeleton.updatePose();
    this.tracks.length = 0;
  }

  advance(seconds: number) {
    const { tracks, queuedEvents } = this;
    for (let track = 0; track < tracks.length; track++) tracks[track]?.advance(seconds, queuedEvents);
    this.skeleton.invalidatePose(this);
    if (queuedEvents.length === 0) return;
    this.queuedEvents = [];
    for (const { entry, event } of queuedEvents) {
      // A listener may have started another animation.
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
