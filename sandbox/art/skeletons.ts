/** Figures in the form that the engine's skeletons are read from: y up, angles counter-clockwise. */
import type { AnimationEntry, AttachmentEntry, SkeletonFile } from "../../src/engine/skeleton/format";
import { packRegions, type Region } from "./figures/atlas";
import type { Figure, Image } from "./figures/figure";
import { EASING, type Key, type Motion, mapped } from "./figures/motion";
import { WEAPON_ROOM } from "./figures/weapons";

export interface SkeletonAssets {
  skeleton: SkeletonFile;
  atlas: string;
  /** A PNG; the atlas calls it by the skeleton's name. */
  page: Uint8Array;
}

/** Steps of a skeleton for each unit in which figures are drawn: the client shows a hero at 0.35 in battle. */
const SIZE = 2.4;

/** Pixels for each unit of a drawing. */
const DENSITY = 2;

/** The client enlarges a weapon's picture this many times before it puts it into a hand. */
const WEAPON_ZOOM = 4;

export function skeletonOf(name: string, figure: Figure): SkeletonAssets {
  const { bones, parts, skins, animations, scale } = figure;
  const size = SIZE * scale;
  const regions: Region[] = [];

  const attach = (path: string, image: Image): AttachmentEntry => {
    const region: Region = { ...image, name: path, density: DENSITY * scale };
    regions.push(region);
    if (path === "wuqi") return weaponIn(region, image, size);
    const { x, y, width, height } = image;
    const middle = upward(size, x + width / 2, y + height / 2);
    return { path, ...middle, width: rounded(width * size), height: rounded(height * size) };
  };
  const skinOf = (skin: string, images: Record<string, Image>) => {
    const slots = Object.entries(images).map(([slot, image]) => {
      const path = skin === "default" ? slot : `${skin}/${slot}`;
      return [slot, { [slot]: attach(path, image) }];
    });
    return { name: skin, attachments: Object.fromEntries(slots) };
  };

  const skeleton: SkeletonFile = {
    bones: bones.map(({ name, parent, x, y, angle }) => ({
      ...{ name, parent, rotation: rounded(-angle) },
      ...upward(size, x, y),
    })),
    slots: parts.map(({ slot, alpha }) => ({
      ...{ name: slot, bone: slot, attachment: slot },
      color: shade(alpha),
    })),
    skins: [
      skinOf("default", Object.fromEntries(parts.map((part) => [part.slot, part]))),
      ...Object.entries({ kong: {}, biaoqing: {}, ...skins }).map(([skin, images]) => skinOf(skin, images)),
    ],
    events: { stack_key: {} },
    animations: mapped(animations, (motion) => animationOf(motion, size)),
  };
  return { skeleton, ...packRegions(`${name}.png`, regions) };
}

/** A weapon takes the same room as all others, in the size that a picture put there later gets. */
function weaponIn(region: Region, { x, y, height }: Image, size: number): AttachmentEntry {
  const { left, top, ...room } = WEAPON_ROOM;
  region.room = { ...room, left: x + left, bottom: room.height - (y + top) - height };
  const zoom = DENSITY * WEAPON_ZOOM;
  return {
    ...upward(size, room.width / 2 - left, room.height / 2 - top),
    width: room.width * zoom,
    height: room.height * zoom,
    scaleX: size / zoom,
    scaleY: size / zoom,
  };
}

const rounded = (value: number) => Math.round(value * 100) / 100 || 0;
const upward = (size: number, x: number, y: number) => ({ x: rounded(x * size), y: rounded(-y * size) });
const shade = (alpha: number) =>
  `ffffff${Math.round(alpha * 255)
    .toString(16)
    .padStart(2, "0")}`;

function animationOf({ tracks, alphas, events }: Motion, size: number): AnimationEntry {
  const bones = mapped(tracks, ({ rotate = [], translate = [], scale = [] }) => ({
    rotate: moving(rotate, 0).map((key) => ({ ...timing(key), value: rounded(-key.values[0]) })),
    translate: moving(translate, 0).map((key) => ({
      ...timing(key),
      ...upward(size, key.values[0], key.values[1]),
    })),
    scale: moving(scale, 1).map((key) => ({
      ...timing(key),
      x: rounded(key.values[0]),
      y: rounded(key.values[1]),
    })),
  }));
  return {
    bones,
    slots: mapped(alphas, (keys) => ({
      rgba: keys.map((key) => ({ ...timing(key), color: shade(key.values[0]) })),
    })),
    events: events.map(({ at, name }) => ({ time: at, name })),
  };
}

const timing = ({ at, ease }: Key) => ({
  time: Math.round(at * 1000) / 1000,
  curve: ease === "linear" ? undefined : EASING[ease],
});

/** The keys of what moves at all, without those that a straight way passes anyway. */
function moving(keys: Key[], rest: number) {
  if (keys.every(({ values }) => values.every((value) => value === rest))) return [];
  let from = 0;
  return keys.filter((_, i) => {
    if (i > 0 && i < keys.length - 1 && isStraight(keys.slice(from, i + 2), rest ? 0.004 : 0.25))
      return false;
    from = i;
    return true;
  });
}

function isStraight(keys: Key[], tolerance: number) {
  const [first, last] = [keys[0], keys.at(-1)!];
  return keys.slice(0, -1).every(({ at, values, ease }) => {
    const share = (at - first.at) / (last.at - first.at);
    const strays = values.map(
      (value, i) => value - first.values[i] - (last.values[i] - first.values[i]) * share,
    );
    return ease === "linear" && strays.every((stray) => Math.abs(stray) < tolerance);
  });
}
