/*
 * Turns the animations of a skeleton file into tracks of keyframe times, start values, changes and
 * easings. Each animation is converted on request, by name. Bone tracks are combined with the
 * setup pose while reading, so playing them needs no further lookup of it. The different spellings
 * and curve formats of older and newer files are resolved here, and all tracks with easing end up
 * in the same method, which stores them keyframe by keyframe and channel by channel.
 */
import { Animation, type AttachmentTrack, type PoseTrack, type SkeletonEvent } from "./Animation";
import { PictureAttachment } from "./Attachment";
import { bezier, type EaseTable, KeyframeTrack } from "./KeyframeTrack";
import { BONE_SIZE, COLOR_SIZE, type Skin } from "./SkeletonData";
import {
  type AnimationEntry,
  type ColorKey,
  type DeformKey,
  findIndexByName,
  type KeyframeEntry,
  type NumberKey,
  readColor,
  type SkeletonFile,
} from "./skeletonFormat";

/** `at`: first value in the bone's pose that the keyframes change. `rest`: default of the changed values. */
const BONE_TRACKS = {
  translate: { at: 0, rest: 0 },
  rotate: { at: 2, rest: 0 },
  scale: { at: 3, rest: 1 },
  shear: { at: 5, rest: 0 },
} as const;

/** Converts animations to tracks that write directly to a pose. */
export class AnimationReader {
  /**
   * True if curves hold absolute times and values, false if they hold fractions from 0 to 1. A
   * version such as "4.1.20" is parsed as 4. A file without a version gives NaN, which compares as
   * false, so its curves are read as fractions.
   */
  private readonly curvesInSeconds: boolean;

  constructor(
    private readonly file: SkeletonFile,
    private readonly skins: ReadonlyMap<string, Skin>,
    private readonly setupPose: Float32Array,
  ) {
    this.curvesInSeconds = Number.parseInt(file.skeleton?.spine ?? "", 10) >= 4;
  }

  get names() {
    return Object.keys(this.file.animations ?? {});
  }

  /**
   * An unknown name gives an empty animation with a duration of 0 instead of an error.
   */
  read(name: string) {
    return this.readAnimation(name, this.file.animations?.[name] ?? {});
  }

  private readAnimation(name: string, entry: AnimationEntry) {
    const animation = new Animation(name);
    // Looks only at the last keyframe, so keyframes must be sorted by time. The result tells
    // whether there is anything to make a track of, because the track code divides by the number
    // of keyframes.
    const extendDuration = (keys: readonly KeyframeEntry[]) => {
      animation.duration = Math.max(animation.duration, keys.at(-1)?.time ?? 0);
      return keys.length > 0;
    };

    for (const [boneName, tracks] of Object.entries(entry.bones ?? {})) {
      const bone = findIndexByName(this.file.bones, boneName, "bone");
      for (const kind of Object.keys(BONE_TRACKS) as (keyof typeof BONE_TRACKS)[]) {
        const keys = tracks[kind] ?? [];
        if (extendDuration(keys)) animation.bones.push(this.boneTrack(kind, keys, bone * BONE_SIZE));
      }
    }
    for (const [slotName, tracks] of Object.entries(entry.slots ?? {})) {
      const slot = this.slot(slotName);
      // The first spelling present wins.
      const colors = tracks.rgba ?? tracks.color ?? tracks.rgba2 ?? tracks.twoColor ?? [];
      if (extendDuration(colors)) animation.colors.push(this.colorTrack(colors, slot * COLOR_SIZE));
      const shown = tracks.attachment ?? [];
      if (extendDuration(shown)) animation.attachments.push(attachmentTrack(shown, slot));
    }
    for (const [skinName, slots] of Object.entries(entry.attachments ?? {})) {
      for (const [slotName, attachments] of Object.entries(slots)) {
        const slot = this.slot(slotName);
        for (const [attachmentName, { deform = [] }] of Object.entries(attachments)) {
          const attachment = this.skins.get(skinName)?.[slot]?.get(attachmentName);
          // The order of the conditions matters: keyframes for a missing attachment or one that
          // isn't a picture are skipped before they can lengthen the animation.
          if (!(attachment instanceof PictureAttachment) || !extendDuration(deform)) continue;
          animation.deforms.push(this.deformTrack(deform, slot, attachment));
        }
      }
    }
    const orders = entry.drawOrder ?? [];
    if (extendDuration(orders)) {
      animation.order = {
        times: timesOf(orders),
        orders: orders.map(({ offsets = [] }) => this.readOrder(offsets)),
      };
    }
    const events = entry.events ?? [];
    // Events alone can make an animation longer than its last movement.
    extendDuration(events);
    animation.events = events.map((event) => this.readEvent(event));
    return animation;
  }

  private slot(name: string) {
    return findIndexByName(this.file.slots ?? [], name, "slot");
  }

  /**
   * The file stores changes relative to the setup pose: scales are multiplied with it, everything
   * else is added. A bone with a setup rotation of 90 and a keyframe of -90 ends at 0. The
   * parameter bone is the place of the bone's first value in the pose, not its index.
   */
  private boneTrack(kind: keyof typeof BONE_TRACKS, keys: NumberKey[], bone: number): PoseTrack {
    const { at, rest } = BONE_TRACKS[kind];
    const numbers: number[] = kind === "rotate" ? rotationValues(keys) : [];
    if (kind !== "rotate") for (const { x = rest, y = rest } of keys) numbers.push(x, y);
    const track = this.track(keys, numbers, (value, channel) => {
      const setup = this.setupPose[bone + at + channel]!;
      return kind === "scale" ? setup * value : setup + value;
    });
    return { track, at: bone + at };
  }

  /**
   * Gives four channels, or seven with a dark colour. Either all keyframes must have a dark colour
   * or none, because the number of channels is derived from the total.
   */
  private colorTrack(keys: ColorKey[], at: number): PoseTrack {
    const numbers: number[] = [];
    for (const { color, light, dark } of keys) {
      numbers.push(...readColor(color ?? light ?? "", 4));
      if (dark !== undefined) numbers.push(...readColor(dark, 3));
    }
    return { track: this.track(keys, numbers), at };
  }

  private deformTrack(keys: DeformKey[], slot: number, { source, bones, vertices }: PictureAttachment) {
    // With bones, a vertex has x, y and weight for each bone that moves it, and each of these gets
    // its own x and y offset. Twelve numbers therefore need eight offsets.
    const size = bones ? (vertices.length / 3) * 2 : vertices.length;
    const deforms = keys.map(({ offset = 0, vertices: moved = [] }) => {
      const deform = new Float32Array(size);
      // Numbers beyond the room left after the offset are cut off, because set throws if they
      // don't fit.
      deform.set(moved.slice(0, size - offset), offset);
      return deform;
    });
    // All vertices move with the same easing, so only one number is animated: the keyframe's index. The file's curves
    // go from 0 to 1 between two keyframes, so add the index to their values.
    const counted = keys.map((key, index) => {
      const { curve } = key;
      if (!this.curvesInSeconds || !Array.isArray(curve)) return key;
      // Even places hold times and stay as they are, odd places hold values.
      return { ...key, curve: curve.map((number, at) => (at % 2 === 0 ? number : number + index)) };
    });
    return { slot, mesh: source, deforms, progress: this.track(counted, [...keys.keys()]) };
  }

  /** The named slots move by their offsets, the others fill the gaps in their old order. */
  private readOrder(offsets: { slot: string; offset: number }[]) {
    const count = this.file.slots?.length ?? 0;
    // Here -1 marks a free place. With slots a to e, moving b by 2 and e by -4 gives e, free,
    // free, b, free, and then a, c and d fill the gaps: e a c b d. Without offsets the result is
    // the order of the file.
    const order = new Array<number>(count).fill(-1);
    const moved = new Set<number>();
    for (const { slot: name, offset } of offsets) {
      const slot = this.slot(name);
      // A place outside the array reads as undefined, so this one comparison catches it as well as
      // an occupied place.
      if (order[slot + offset] !== -1)
        throw new Error(`slot "${name}" moves to an invalid or occupied place in the drawing order`);
      order[slot + offset] = slot;
      moved.add(slot);
    }
    let next = 0;
    return Uint16Array.from(order, (slot) => {
      if (slot >= 0) return slot;
      while (moved.has(next)) next++;
      return next++;
    });
  }

  private readEvent(event: NonNullable<AnimationEntry["events"]>[number]): SkeletonEvent {
    const { time = 0, name } = event;
    // Values of the keyframe take precedence over those of the event's definition, which take
    // precedence over 0 and the empty string.
    const values = { int: 0, float: 0, string: "", ...this.file.events?.[name] };
    const { int = values.int, float = values.float, string = values.string } = event;
    return { data: { name }, time, int, float, string };
  }

  /** Uses plain loops for speed: a character only appears when its first animation has been read. */
  private track(
    keys: readonly KeyframeEntry[],
    numbers: readonly number[],
    toPose = (value: number, _channel: number) => value,
  ) {
    // The numbers lie keyframe by keyframe, so the same channel of the next keyframe is this many
    // places further on.
    const channels = numbers.length / keys.length;
    const values = new Float32Array(numbers.length);
    const deltas = new Float32Array(numbers.length);
    const eases: (EaseTable | null)[] = [];
    for (let index = 0, at = 0; index < keys.length; index++) {
      const key = keys[index]!;
      const next = keys[index + 1];
      const isConstant = !next || key.curve === "stepped";
      const curves = !isConstant && this.curvesInSeconds && Array.isArray(key.curve) && key.curve;
      const shared = isConstant || curves ? null : easeOf(key);
      for (let channel = 0; channel < channels; channel++, at++) {
        const from = numbers[at]!;
        // The last keyframe has no successor to read, and a stepped one holds its value until the
        // next.
        let delta = isConstant ? 0 : numbers[at + channels]! - from;
        let ease = shared;
        if (curves) {
          // Each channel has its own four curve numbers, one channel after the other.
          ease = easeInSeconds(key, next, curves.slice(channel * 4, channel * 4 + 4), from, delta);
          // If two keyframes have the same value, the curve between them may still go out and back. Curves are stored
          // as fractions of the change between the keyframes, which is 0 here, so use 1 instead.
          delta ||= 1;
        }
        values[at] = toPose(from, channel);
        // Converts both ends and subtracts, so the change is in units of the pose too. With a
        // setup scale of 2, going from 1 to 1.5 gives a value of 2 and a change of 1.
        deltas[at] = toPose(from + delta, channel) - toPose(from, channel);
        eases.push(ease);
      }
    }
    return new KeyframeTrack(timesOf(keys), values, deltas, eases);
  }
}

/** For a keyframe whose curve applies to all channels. */
function easeOf({ curve, c2 = 0, c3 = 1, c4 = 1 }: KeyframeEntry) {
  if (typeof curve === "number") return bezier(curve, c2, c3, c4);
  if (!Array.isArray(curve)) return null;
  const [x1 = 0, y1 = 0, x2 = 1, y2 = 1] = curve;
  return bezier(x1, y1, x2, y2);
}

/**
 * Converts a curve of absolute times and values to fractions. Between value 0 at 0 s and value 10
 * at 2 s, the points 0, 10, 0, 10 become 0, 1, 0, 1. With equal values the height is 1 and the
 * curve ends at 0, so it returns to where it began.
 */
function easeInSeconds(
  { time: start = 0 }: KeyframeEntry,
  next: KeyframeEntry,
  curve: number[],
  from: number,
  delta: number,
) {
  const [x1 = 0, y1 = 0, x2 = 0, y2 = 0] = curve;
  const seconds = (next.time ?? 0) - start;
  const height = delta || 1;
  return bezier(
    (x1 - start) / seconds,
    (y1 - from) / height,
    (x2 - start) / seconds,
    (y2 - from) / height,
    delta === 0 ? 0 : 1,
  );
}

const timesOf = (keys: readonly { time?: number }[]) => new Float32Array(keys.map(({ time = 0 }) => time));

function attachmentTrack(keys: { time?: number; name?: string | null }[], slot: number): AttachmentTrack {
  return { slot, times: timesOf(keys), names: keys.map(({ name }) => name ?? null) };
}

/**
 * Values of the newer format are used as they are, so they can turn more than once around. Angles
 * of the older format are unrolled: 170 followed by -170 becomes 170 and 190, a turn of 20 degrees
 * instead of -340.
 */
function rotationValues(keys: readonly NumberKey[]) {
  let last = 0;
  return keys.map(({ value, angle = 0 }, index) => {
    if (value !== undefined) return value;
    last = index === 0 ? angle : last + shorterTurn(angle - last);
    return last;
  });
}

/**
 * The result is at least -180 and less than 180.
 */
const shorterTurn = (degrees: number) => degrees - 360 * Math.round(degrees / 360);
