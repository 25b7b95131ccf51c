/** Converts figures to the engine's skeleton format, in which y points up and angles turn counterclockwise. */
import type {
  AnimationEntry,
  AttachmentEntry,
  SkeletonFile,
} from "../../../src/engine/skeleton/skeletonFormat";
import { mapValues } from "../../mapValues";
import { renderSvg } from "../render";
import { packRegions, type Region } from "./atlas";
import { EASING, type Motion, type MotionKey } from "./boneAnimation";
import type { Figure, Image } from "./figure";
import { WEAPON_DENSITY, WEAPON_ROOM } from "./weapons";

export interface SkeletonAssets {
  skeleton: SkeletonFile;
  atlas: string;
  /** A PNG file. The atlas refers to it by the skeleton's name. */
  readonly page: Uint8Array;
}

/** By which the client enlarges a weapon's picture before it attaches it to a character's hand. */
const WEAPON_ZOOM = 4;
/** Pixels that are enough for the longer side of a drawing of soft light, by the name of its gradient. */
const SOFT_PIXELS = { glow: 128, rays: 402 };

export function skeletonOf(name: string, figure: Figure): SkeletonAssets {
  const { bones, parts, skins, animations, scale, density } = figure;
  const regions = new Map<string, Region>();

  const attach = (path: string, image: Image): AttachmentEntry => {
    // A weapon isn't tinted: the tint would also colour the weapon that the client puts in its place.
    const { svg, color } = path === "wuqi" ? { svg: image.svg } : whitened(image.svg);
    const region = regions.get(svg) ?? {
      ...image,
      svg,
      name: path,
      density: densityOf(image, density * scale),
    };
    regions.set(svg, region);
    if (path === "wuqi") return weaponIn(region, image, scale);
    const { x, y, width, height } = image;
    const middle = upward(scale, x + width / 2, y + height / 2);
    const size = { width: rounded(width * scale), height: rounded(height * scale) };
    return { path: region.name, color, ...middle, ...size };
  };
  const skinOf = (skin: string, images: Record<string, Image>) => {
    const slots = Object.entries(images).map(([slot, image]) => {
      const path = skin === "default" ? slot : `${skin}/${slot}`;
      return [slot, { [slot]: attach(path, image) }];
    });
    return { name: skin, attachments: Object.fromEntries(slots) };
  };
  const drawn = parts.flatMap(({ slot, image }) => (image ? [[slot, image]] : []));

  const skeleton: SkeletonFile = {
    bones: bones.map(({ name, parent, x, y, angle }) => ({
      name,
      parent,
      rotation: rounded(-angle),
      ...upward(scale, x, y),
    })),
    slots: parts.map(({ slot, image, alpha }) => ({
      name: slot,
      bone: slot,
      color: whiteWithAlpha(alpha),
      attachment: image && slot,
    })),
    skins: [
      skinOf("default", Object.fromEntries(drawn)),
      ...Object.entries(skins).map(([skin, images]) => skinOf(skin, images)),
    ],
    events: Object.fromEntries(
      Object.values(animations).flatMap(({ events }) => events.map(({ name }) => [name, {}])),
    ),
    animations: mapValues(animations, (motion) => animationOf(motion, scale)),
  };
  const { atlas, page } = packRegions(`${name}.png`, [...regions.values()]);
  return {
    skeleton,
    atlas,
    get page() {
      return renderSvg(page, 1).png();
    },
  };
}

/** Only drawings of a single colour: those that differ only in colour then share one place on the atlas page. */
function whitened(svg: string): { svg: string; color?: string } {
  const paints = [...svg.matchAll(/(?:fill|stroke|stop-color)="(?!none|url)([^"]+)"/g)];
  const [color, other] = new Set(paints.map(([, paint]) => paint));
  if (other || !/^#\w{6}$/.test(color)) return { svg };
  const digits = color.slice(1);
  // Also in the ids of the drawing's gradients, which contain the colour, and in the references to them.
  return { svg: svg.replace(new RegExp(`(?<=[#-])${digits}(?=[")])`, "g"), "FFFFFF"), color: `${digits}ff` };
}

/** In pixels per unit. */
function densityOf({ svg, width, height }: Image, usual: number) {
  const shapes = svg.match(/<(path|circle|ellipse|rect)\b[^>]*>/g) ?? [];
  const [, pixels = Number.POSITIVE_INFINITY] =
    Object.entries(SOFT_PIXELS).find(
      ([name]) => shapes.length > 0 && shapes.every((shape) => shape.includes(`url(#${name}-`)),
    ) ?? [];
  return Math.min(usual, pixels / Math.max(width, height));
}

/** Places a weapon's picture in an area of the standard size, so that the client can replace it by another weapon. */
function weaponIn(region: Region, { x, y, height }: Image, size: number): AttachmentEntry {
  const { left, top, ...room } = WEAPON_ROOM;
  region.room = { ...room, left: x + left, bottom: room.height - (y + top) - height };
  const zoom = WEAPON_DENSITY * WEAPON_ZOOM;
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
const whiteWithAlpha = (alpha: number) =>
  `ffffff${Math.round(alpha * 255)
    .toString(16)
    .padStart(2, "0")}`;

function animationOf({ tracks, alphas, events }: Motion, size: number): AnimationEntry {
  const bones = mapValues(tracks, ({ rotate = [], translate = [], scale = [] }) => ({
    rotate: withoutNeedlessKeys(rotate, 0.25, 0).map((key) => ({
      ...timing(key),
      value: rounded(-key.values[0]),
    })),
    translate: withoutNeedlessKeys(translate, 0.25, 0).map((key) => ({
      ...timing(key),
      ...upward(size, key.values[0], key.values[1]),
    })),
    scale: withoutNeedlessKeys(scale, 0.004, 1).map((key) => ({
      ...timing(key),
      x: rounded(key.values[0]),
      y: rounded(key.values[1]),
    })),
  }));
  return {
    bones,
    slots: mapValues(alphas, (keys) => ({
      rgba: withoutNeedlessKeys(keys, 0.01).map((key) => ({
        ...timing(key),
        color: whiteWithAlpha(key.values[0]),
      })),
    })),
    events: events.map(({ at, name }) => ({ time: at, name })),
  };
}

const timing = ({ at, ease }: MotionKey) => ({
  time: Math.round(at * 1000) / 1000,
  curve: ease === "linear" ? undefined : EASING[ease],
});

function withoutNeedlessKeys(keys: MotionKey[], tolerance: number, rest?: number) {
  if (keys.every(({ values }) => values.every((value) => value === rest))) return [];
  let from = 0;
  return keys.filter((_, i) => {
    if (i > 0 && i < keys.length - 1 && isStraight(keys.slice(from, i + 2), tolerance)) return false;
    from = i;
    return true;
  });
}

function isStraight(keys: MotionKey[], tolerance: number) {
  const [first, last] = [keys[0], keys.at(-1)!];
  return keys.slice(0, -1).every(({ at, values, ease }) => {
    const share = (at - first.at) / (last.at - first.at);
    const strays = values.map(
      (value, i) => value - first.values[i] - (last.values[i] - first.values[i]) * share,
    );
    return ease === "linear" && strays.every((stray) => Math.abs(stray) < tolerance);
  });
}
