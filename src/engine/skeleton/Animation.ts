import type { PictureAttachment } from "./Attachment";
import { type KeyframeTrack, keyAt } from "./KeyframeTrack";
import type { Skeleton } from "./Skeleton";

/** Something that the game reacts to, such as the moment a blow lands. */
export interface SkeletonEvent {
  data: { name: string };
  time: number;
  int: number;
  float: number;
  string: string;
}

/** Writes to `Skeleton.pose` (bones) or `Skeleton.colors` (slots), from index `at` on. */
export interface PoseTrack {
  track: KeyframeTrack;
  at: number;
}

export interface AttachmentTrack {
  slot: number;
  times: Float32Array;
  names: readonly (string | null)[];
}

export interface DeformTrack {
  slot: number;
  mesh: PictureAttachment["source"];
  deforms: readonly Float32Array[];
  /**
   * Index in `deforms`, which may be a fraction: at 1.5 the mesh's shape is halfway between the second and the third.
   */
  progress: KeyframeTrack;
}

export interface OrderTrack {
  times: Float32Array;
  orders: readonly Uint16Array[];
}

/** Changes only what it has keyframes for. */
export class Animation {
  duration = 0;
  readonly bones: PoseTrack[] = [];
  readonly colors: PoseTrack[] = [];
  readonly attachments: AttachmentTrack[] = [];
  readonly deforms: DeformTrack[] = [];
  order: OrderTrack | null = null;
  /** Sorted by time, as in the file. */
  events: readonly SkeletonEvent[] = [];

  constructor(readonly name: string) {}

  applyToBones(pose: Float32Array, time: number, end = pose.length) {
    for (const { track, at } of this.bones) if (at < end) track.apply(time, pose, at);
  }

  apply(skeleton: Skeleton, time: number) {
    const { pose, colors } = skeleton;
    this.applyToBones(pose, time);
    for (const { track, at } of this.colors) track.apply(time, colors, at);
    for (const { times, names, slot } of this.attachments) {
      const key = keyAt(times, time);
      if (key >= 0) skeleton.names[slot] = names[key]!;
    }
    for (const track of this.deforms) applyDeform(track, skeleton, time);
    const key = this.order ? keyAt(this.order.times, time) : -1;
    if (key >= 0) skeleton.order.set(this.order!.orders[key]!);
  }
}

const progress = new Float32Array(1);

function applyDeform(
  { slot, mesh, deforms, progress: track }: DeformTrack,
  skeleton: Skeleton,
  time: number,
) {
  progress[0] = -1;
  track.apply(time, progress, 0);
  if (progress[0] < 0) return;
  const index = Math.min(progress[0] | 0, deforms.length - 1);
  const from = deforms[index]!;
  const to = deforms[index + 1] ?? from;
  const share = progress[0] - index;
  const out = skeleton.deform(slot, mesh, from.length);
  for (let at = 0; at < out.length; at++) out[at] = from[at]! + (to[at]! - from[at]!) * share;
}
