import { svgDocument } from "../svg";
import {
  type Bone,
  FLASHES,
  type Motion,
  mapValues,
  matrix,
  tracksWithSprings,
  transformPoint,
} from "./motion";
import { bounds, type Limb, type Pair } from "./notation";

/** A picture whose upper left corner lies at (x, y) from its joint. */
export interface Image {
  x: number;
  y: number;
  width: number;
  height: number;
  svg: string;
}

export interface Part {
  /** The slot is called like the bone that carries it. */
  slot: string;
  /** Slots without a picture hold what the client hangs into them. */
  image?: Image;
  /** What is 0 only shows when an animation says so. */
  alpha: number;
}

/** Something drawn and moved: a puppet that looks right, or an effect. y runs down, angles turn clockwise. */
export interface Figure {
  /** Parents first. */
  bones: Bone[];
  /** In drawing order. */
  parts: Part[];
  /** Pictures to put into slots instead, by skin and slot. */
  skins: Record<string, Record<string, Image>>;
  animations: Record<string, Motion>;
  /** Steps of the client for each unit of the drawings. */
  scale: number;
  /** Pixels for each of these steps. */
  density: number;
}

/** The client shows a hero at 0.35 in battle and at 0.7 in windows. */
export const PUPPET_SCALE = 2.4;

/** Puts a puppet together. Its feet stand on (0, 0). */
export function figure(
  limbs: Limb[],
  motions: Record<string, Motion>,
  {
    skins = {},
    size = 1,
    density = 5 / 6,
  }: { skins?: Record<string, Record<string, string>>; size?: number; density?: number } = {},
): Figure {
  const bones = skeleton(limbs);
  const drawn = new Set(limbs.filter(({ drawing }) => drawing).map(({ name }) => name));
  const own = (motion: Motion): Motion => ({
    ...motion,
    tracks: tracksWithSprings(bones, motion),
    alphas: Object.fromEntries(Object.entries(motion.alphas).filter(([slot]) => drawn.has(slot))),
  });
  return {
    bones,
    parts: limbs.map(({ name: slot, drawing, origin }) => ({
      slot,
      image: drawing ? image(drawing, origin) : undefined,
      alpha: FLASHES.includes(slot) ? 0 : 1,
    })),
    skins: mapValues({ kong: {}, biaoqing: {}, ...skins }, (slots) =>
      mapValues(slots, (drawing) => image(drawing)),
    ),
    // Springs take time, and those who only want a portrait have no need of them.
    get animations() {
      return mapValues(motions, own);
    },
    scale: PUPPET_SCALE * size,
    density,
  };
}

/** The bones of limbs, parents first, each placed on its parent. */
function skeleton(limbs: Limb[]): Bone[] {
  const find = (name: string) => limbs.find((limb) => limb.name === name);
  const depth = ({ parent }: Limb): number => {
    const base = find(parent);
    return base ? 1 + depth(base) : 0;
  };
  const bones = limbs
    .toSorted((a, b) => depth(a) - depth(b))
    .map(({ name, parent, x, y, angle }) => {
      const base = find(parent);
      return !base || base.angle
        ? { name, parent, x, y, angle }
        : { name, parent, x: x - base.x, y: y - base.y, angle };
    });
  return [{ name: "root", x: 0, y: 0, angle: 0 }, ...bones];
}

/** The picture of a drawing and its place beside the joint. */
export function image(drawing: string, [originX, originY]: Pair = [0, 0]): Image {
  const { x, y, width, height } = bounds(drawing);
  const svg = svgDocument(width, height, `<g transform="translate(${-x} ${-y})">${drawing}</g>`);
  return { x: x - originX, y: y - originY, width, height, svg };
}

/** What can be seen of a figure at rest, without its shadow and halo. */
const bodyOf = ({ parts }: Figure) =>
  parts.flatMap(({ slot, image, alpha }) =>
    image && alpha > 0 && slot !== "shadow" && slot !== "halo" ? [{ slot, ...image }] : [],
  );

/** A figure at a moment of a movement as SVG markup, its feet on (0, 0). */
export function figureMarkupAt(figure: Figure, motion = "", time = 0) {
  const tracks = (motion && figure.animations[motion]?.tracks) || {};
  return bodyOf(figure)
    .map(({ slot, x, y, svg }) => {
      const place = matrix(figure.bones, slot, tracks, time).map((value) => value.toFixed(3));
      return `<g transform="matrix(${place.join(" ")})">${svg.replace("<svg", `<svg x="${x}" y="${y}"`)}</g>`;
    })
    .join("");
}

export const figureMarkup = (figure: Figure) => figureMarkupAt(figure);

export const unarmed = (figure: Figure): Figure => ({
  ...figure,
  parts: figure.parts.filter(({ slot }) => slot !== "wuqi"),
});

/** The room that a figure at rest takes. */
export function figureBounds(figure: Figure) {
  const corners = bodyOf(figure).flatMap(({ slot, x, y, width, height }) => {
    const place = matrix(figure.bones, slot, {}, 0);
    return [0, width].flatMap((right) =>
      [0, height].map((down) => transformPoint(place, [x + right, y + down])),
    );
  });
  const [xs, ys] = [0, 1].map((axis) => corners.map((corner) => corner[axis]));
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return { left, top, width: Math.max(...xs) - left, height: Math.max(...ys) - top };
}
