import { mapValues } from "../../mapValues";
import { svgDocument } from "../svg";
import { type Bone, FLASHES, type Motion, matrix, tracksWithSprings, transformPoint } from "./boneAnimation";
import { bounds, type Limb, type Pair } from "./figureNotation";

/** `x` and `y`: offset of the upper left corner from the joint. */
export interface Image {
  x: number;
  y: number;
  width: number;
  height: number;
  svg: string;
}

export interface Part {
  /** The bone that carries the part has the same name. */
  slot: string;
  /** Missing, for example, where the client attaches its own objects. */
  image?: Image;
  /** While the figure is at rest. Parts with 0 are only visible in some animations. */
  alpha: number;
}

/**
 * An animated drawing, such as a character or an effect. Characters look to the right. y points down, angles turn
 * clockwise.
 */
export interface Figure {
  /** Parents come before their children. */
  bones: Bone[];
  /** From back to front. */
  parts: Part[];
  /** Other pictures for the parts, by the name of the skin and of the slot. */
  skins: Record<string, Record<string, Image>>;
  animations: Record<string, Motion>;
  /** Client units per unit of the drawing. */
  scale: number;
  /** Rendered pixels per client unit. */
  density: number;
}

/** Larger than shown, because the client scales characters down: heroes in battle, for example, to 0.35. */
export const PUPPET_SCALE = 2.4;

/** Characters have their feet at (0, 0). */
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
    // Simulating the springs is slow, and pictures of figures at rest don't need them.
    get tracks() {
      return tracksWithSprings(bones, motion);
    },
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
    animations: mapValues(motions, own),
    scale: PUPPET_SCALE * size,
    density,
  };
}

/** Positions are relative to the parent. */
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

/** The joint is at `[originX, originY]` in the drawing. */
export function image(drawing: string, [originX, originY]: Pair = [0, 0]): Image {
  const { x, y, width, height } = bounds(drawing);
  const svg = svgDocument(width, height, `<g transform="translate(${-x} ${-y})">${drawing}</g>`);
  return { x: x - originX, y: y - originY, width, height, svg };
}

const bodyOf = ({ parts }: Figure) =>
  parts.flatMap(({ slot, image, alpha }) =>
    image && alpha > 0 && slot !== "shadow" && slot !== "halo" ? [{ slot, ...image }] : [],
  );

/** Around the figure's own (0, 0). */
export function figureMarkupAt(figure: Figure, motion = "", time = 0) {
  const tracks = (motion && figure.animations[motion]?.tracks) || {};
  return bodyOf(figure)
    .map(({ slot, x, y, svg }) => {
      const transform = matrix(figure.bones, slot, tracks, time).map((value) => value.toFixed(3));
      return `<g transform="matrix(${transform.join(" ")})">${svg.replace("<svg", `<svg x="${x}" y="${y}"`)}</g>`;
    })
    .join("");
}

export const figureMarkup = (figure: Figure) => figureMarkupAt(figure);

export const unarmed = (figure: Figure): Figure => ({
  ...figure,
  parts: figure.parts.filter(({ slot }) => slot !== "wuqi"),
});

/** At rest. */
export function figureBounds(figure: Figure) {
  const corners = bodyOf(figure).flatMap(({ slot, x, y, width, height }) => {
    const transform = matrix(figure.bones, slot, {}, 0);
    return [0, width].flatMap((right) =>
      [0, height].map((down) => transformPoint(transform, [x + right, y + down])),
    );
  });
  const [xs, ys] = [0, 1].map((axis) => corners.map((corner) => corner[axis]));
  const [left, top] = [Math.min(...xs), Math.min(...ys)];
  return { left, top, width: Math.max(...xs) - left, height: Math.max(...ys) - top };
}
