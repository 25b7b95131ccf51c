/** Flashes, rings, sparks, splashes, smoke, gleams and running lights play once; all others repeat. */

import { draw } from "../figures/figureNotation";
import { times } from "../scenery/landscapePainting";
import { seededRandom } from "../seededRandom";
import { COLOR, mix, QUALITY } from "../svg";
import type { Light, LightState } from "./effect";

/**
 * The length of one full cycle in radians. Sines over `FULL_TURN * share` begin and end at the
 * same value, so repeating lights have no jump.
 */
export const FULL_TURN = 2 * Math.PI;
/**
 * Fast at first and slow at the end: half of the time already gives 1 - 0.5 ** 3 = 0.875.
 */
export const easeOut = (share: number) => 1 - (1 - share) ** 3;
export const swell = (share: number) => Math.sin(Math.PI * share);
/**
 * Qualities count from 1. Those above the length of `QUALITY` take its last colour, while 0 would
 * look up index -1 and find none.
 */
export const lightColorOf = (quality: number) =>
  mix(QUALITY[Math.min(quality, QUALITY.length) - 1], "#FFFFFF", 0.25);

/**
 * Squeezes the whole course of the lights into a part of the duration: with 0.15 and 1, share
 * 0.575 becomes (0.575 - 0.15) / 0.85 = 0.5. `to` must be greater than `from`, because their
 * difference is the divisor.
 */
export const during = (from: number, to: number, lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({
    drawing,
    at: (share) => {
      const within = (share - from) / (to - from);
      // Outside its window a light waits in its first or last pose. Without it, `effect` would put
      // the light at 0, 0, and the linear keys would slide it across at the window's edge. `alpha:
      // 0` has to follow the spread, or the light's own alpha would win.
      return within < 0 || within > 1 ? { ...at(within < 0 ? 0 : 1), alpha: 0 } : at(within);
    },
  }));

export const moved = (x: number, y: number, lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({
    drawing,
    at: (share) => {
      const state = at(share);
      return { ...state, x: (state.x ?? 0) + x, y: (state.y ?? 0) + y };
    },
  }));

/** 100 wide. It can be enlarged, because it has no sharp edges. */
export const spot = (color: string) => draw(`glow ${color} 0 0 50 50`);

export const pulsingGlow = (color: string, width: number, height = width): Light[] => [
  {
    drawing: spot(color),
    // `spot` is 100 wide, so 0.01 per unit of width gives the wanted size, here with 6% more or
    // less. Alpha runs between 0.5 and 1.
    at: (share) => {
      const grown = 0.01 + 0.0006 * Math.sin(FULL_TURN * share);
      return { scale: [width * grown, height * grown], alpha: 0.75 + 0.25 * Math.sin(FULL_TURN * share) };
    },
  },
];

export const flash = (color: string, size: number): Light[] => [
  {
    drawing: spot(color),
    // Appears within an eighth of the duration. At that moment alpha is 0.875 ** 2 * 1.5 = 1.15,
    // which `effect` cuts to 1, so the flash stays at full strength briefly before it fades.
    at: (share) => ({
      scale: (size / 100) * (0.3 + 0.7 * easeOut(share)),
      alpha: Math.min(1, share * 8) * (1 - share) ** 2 * 1.5,
    }),
  },
];

export const circle = (radius: number) => {
  const bend = radius * 0.55;
  return `M0 ${-radius}C${bend} ${-radius} ${radius} ${-bend} ${radius} 0C${radius} ${bend} ${bend} ${radius} 0 ${radius}C${-bend} ${radius} ${-radius} ${bend} ${-radius} 0C${-radius} ${-bend} ${-bend} ${-radius} 0 ${-radius}Z`;
};

/** With a small `flatness` it lies on the ground. */
export const shockwave = (color: string, size: number, flatness = 1): Light[] => [
  {
    drawing: draw(`line ${color} 5 ${circle(96)}`),
    // The circle is 192 wide, so `size / 200` lets it end just below `size`, after starting at a
    // fifth of that.
    at: (share) => {
      const scale = (size / 200) * (0.2 + 0.8 * easeOut(share));
      return { scale: [scale, scale * flatness], alpha: Math.min(1, share * 10) * (1 - share) };
    },
  },
];

/** Marks a hit. */
export function splash(color: string, size: number): Light[] {
  const jagged = (radius: number) => {
    const tips = times(16, (i) => {
      // Odd points are the notches. Of the even ones, multiples of 4 reach the full radius and the
      // others 0.78 of it, which gives four long and four short tips.
      const reach = radius * (i % 2 ? 0.42 : i % 4 ? 0.78 : 1);
      return `${(Math.cos((i * FULL_TURN) / 16) * reach).toFixed(1)} ${(Math.sin((i * FULL_TURN) / 16) * reach).toFixed(1)}`;
    });
    return `M${tips.join("L")}Z`;
  };
  return [
    {
      drawing: draw(`patch ${color} ${jagged(size / 2)}\npatch #FFFBE6 ${jagged(size * 0.38)}`),
      at: (share) => ({
        scale: 0.4 + 0.6 * easeOut(Math.min(1, share * 3)),
        turn: 12,
        alpha: Math.min(1, (1 - share) * 2),
      }),
    },
  ];
}

const STAR = "M0 -12Q1.6 -1.6 12 0Q1.6 1.6 0 12Q-1.6 1.6 -12 0Q-1.6 -1.6 0 -12Z";
export const star = (color: string) => draw(`patch ${color} ${STAR}\npatch white ${circle(2.5)}`);
export const PETAL = "M0 -9C9 -9 12 4 2 10C-9 9 -11 -5 0 -9Z";

export function sparks(color: string, size: number, count = 10, seed = 1): Light[] {
  // `effect` calls `at` anew for turn, position, scale and alpha, so `at` must give the same
  // result for the same share. Random values are therefore drawn beforehand, once for each spark.
  const random = seededRandom(seed);
  const drawing = star(color);
  return times(count, (i) => {
    const angle = ((i + random() * 0.7) / count) * FULL_TURN;
    const [reach, end] = [size * (0.3 + random() * 0.2), 0.7 + random() * 0.3];
    const grown = (0.6 + random() * 0.8) * Math.max(1, size / 260);
    return {
      drawing,
      at: (share) => {
        // The spark's own progress, complete at `end`: with `end` 0.8, share 0.4 gives 0.5. From
        // `end` on it is hidden. Its square pulls the spark down by up to 30, whatever the size.
        const own = Math.min(1, share / end);
        const distance = easeOut(own) * reach;
        return {
          x: Math.cos(angle) * distance,
          y: Math.sin(angle) * distance + 30 * own ** 2,
          turn: own * 120,
          scale: grown * (1 - own ** 3),
          alpha: own < 1 ? Math.min(1, own * 8) : 0,
        };
      },
    };
  });
}

export function twinkle(color: string, width: number, height: number, count = 6, seed = 1): Light[] {
  const random = seededRandom(seed);
  const drawing = star(color);
  return times(count, (i) => {
    const [x, y, grown] = [(random() - 0.5) * width, (random() - 0.5) * height, 0.9 + random() * 0.9];
    return {
      drawing,
      at: (share) => {
        // Negative halves of the sine count as 0, so each star is dark for half of the time. The
        // phase spreads the peaks: of six stars, number 0 peaks at share 0.25 and number 3 at
        // 0.75.
        const shown = Math.max(0, Math.sin(FULL_TURN * (share + i / count))) ** 2;
        return { x, y, scale: grown * (0.3 + 0.7 * shown), alpha: shown };
      },
    };
  });
}

export function risingStreaks(color: string, width: number, height: number, count = 7, seed = 1): Light[] {
  const random = seededRandom(seed);
  const drawing = draw(`patch ${color}/90 M0 -40Q4 0 0 40Q-4 0 0 -40Z`);
  return times(count, (i) => {
    const [start, grown] = [(i + random() * 0.5) / count, 0.6 + random() * 0.7];
    // Steps of three keep streaks that start one after another apart: with seven, the columns are
    // 0, 3, 6, 2, 5, 1, 4.
    const x = ((((i * 3) % count) + 0.5) / count - 0.5) * width;
    return {
      drawing,
      at: (share) => {
        const own = (share + start) % 1;
        return { x, y: height * (0.5 - own), scale: grown, alpha: own === 0 ? 0 : swell(own) };
      },
    };
  });
}

export function petals(width: number, height: number, count = 12, seed = 1): Light[] {
  const random = seededRandom(seed);
  const colors = ["#F27A6A", "#FFC5D0", "#FFE19A"];
  return times(count, (i) => {
    const [start, grown] = [random(), 0.7 + random() * 0.8];
    const [x, drift, spin] = [
      ((i + random()) / count - 0.5) * width,
      20 + random() * 40,
      random() < 0.5 ? -1 : 1,
    ];
    return {
      drawing: draw(`patch ${colors[i % 3]} ${PETAL}`),
      at: (share) => {
        // A petal returns to the top while its alpha is near 0, which hides the jump. Sway and
        // turn go through whole periods, so they match there too. Its height changes sign four
        // times in a fall, as if it tumbled.
        const own = (share + start) % 1;
        return {
          x: x + drift * Math.sin(FULL_TURN * own),
          y: height * (own - 0.5),
          turn: spin * 180 * Math.sin(FULL_TURN * own),
          scale: [grown, grown * Math.cos(FULL_TURN * own * 2)],
          alpha: Math.min(1, swell(own) * 3),
        };
      },
    };
  });
}

/** They turn by a twelfth of a circle, after which they look the same again. */
export function rays(color: string, size: number): Light[] {
  const tip = (angle: number) => [Math.cos(angle) * 200, Math.sin(angle) * 200].join(" ");
  const wedges = times(12, (i) => {
    const angle = (i / 12) * FULL_TURN;
    return `M0 0L${tip(angle - 0.13)}L${tip(angle + 0.13)}Z`;
  });
  // The size is not part of the id, because it only changes the scale: rays of one colour have the
  // same gradient.
  const id = `rays-${color.slice(1)}`;
  const gradient = `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="200"><stop stop-color="${color}" stop-opacity=".8"/><stop offset="1" stop-color="${color}" stop-opacity="0"/></radialGradient>`;
  return [
    {
      drawing: `${gradient}<path d="${wedges.join("")}" fill="url(#${id})"/>`,
      at: (share) => ({ turn: share * 30, scale: size / 400 }),
    },
  ];
}

/**
 * `radius` may be at most half of the shorter side, or the straight parts would run backwards. At
 * exactly half the height, as in `rim`, the vertical sides shrink to nothing.
 */
function outline(color: string, width: number, height: number, radius: number) {
  const [x, y, r] = [width / 2, height / 2, radius];
  const d = `M${r - x} ${-y}L${x - r} ${-y}Q${x} ${-y} ${x} ${r - y}L${x} ${y - r}Q${x} ${y} ${x - r} ${y}L${r - x} ${y}Q${-x} ${y} ${-x} ${y - r}L${-x} ${r - y}Q${-x} ${-y} ${r - x} ${-y}Z`;
  const stroke = (stroked: string, lineWidth: number, opacity: number) =>
    `<path d="${d}" fill="none" stroke="${stroked}" stroke-width="${lineWidth}" opacity="${opacity}"/>`;
  return stroke(color, 16, 0.25) + stroke(color, 9, 0.5) + stroke(mix(color, "#FFFFFF", 0.7), 3, 1);
}

/** Pulsates, and two sparkles run along it. */
export function glowingFrame(color: string, width: number, height = width): Light[] {
  const glint = draw(`glow #FFFFFF 0 0 20 20\npatch white ${STAR}`);
  const around = (share: number): LightState => {
    // The distance from the top left corner, clockwise. A frame of 358 by 66 has a way of 848, so
    // share 0.5 is 424, the bottom right corner. The remainder lets the sparkle that is half a
    // round ahead start over.
    const distance = (share % 1) * 2 * (width + height);
    if (distance < width) return { x: distance - width / 2, y: -height / 2 };
    if (distance < width + height) return { x: width / 2, y: distance - width - height / 2 };
    if (distance < 2 * width + height) return { x: width / 2 - (distance - width - height), y: height / 2 };
    return { x: -width / 2, y: height / 2 - (distance - 2 * width - height) };
  };
  return [
    {
      drawing: outline(color, width, height, 16),
      at: (share) => ({ alpha: 0.75 + 0.25 * Math.sin(FULL_TURN * share * 2) }),
    },
    { drawing: glint, at: (share) => ({ ...around(share), scale: 0.8 }) },
    { drawing: glint, at: (share) => ({ ...around(share + 0.5), scale: 0.8 }) },
  ];
}

/** A steady outline in the shape of a pill. */
export const rim = (color: string, width: number, height: number): Light[] => [
  { drawing: outline(color, width, height, height / 2), at: () => ({ alpha: 0.7 }) },
];

/** Closes in on an item's cell and disappears. */
export const frameFlash = (color: string, width: number, height = width): Light[] => [
  {
    drawing: outline(color, width, height, 16),
    // Shrinks quickly, then settles: halfway, the scale is 1.35 - 0.35 * 0.875 = 1.04, while alpha
    // is still 0.875.
    at: (share) => ({
      scale: 1.35 - 0.35 * easeOut(share),
      alpha: Math.min(1, share * 5) * (1 - share ** 3),
    }),
  },
];

/** A soft, slightly slanted reflection that passes over a picture. */
export function gleam(width: number, height: number): Light[] {
  const [reach, lean, top] = [34, 4, height / 2];
  // The gradient depends on the height alone, through `slant`, so equal ids mean equal gradients
  // whatever the width.
  const id = `gleam-${height}`;
  // Degrees by which the gradient must be skewed to run parallel to the sides of the band: for a
  // height of 84, atan(-4 / 42) is about -5.44.
  const slant = (Math.atan(-lean / top) * 360) / FULL_TURN;
  const stop = (offset: number, opacity: number) =>
    `<stop offset="${offset}" stop-color="#FFFBE6" stop-opacity="${opacity}"/>`;
  const gradient = `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="${-reach}" x2="${reach}" y1="0" y2="0" gradientTransform="skewX(${slant.toFixed(2)})">${stop(0, 0)}${stop(0.5, 0.85)}${stop(1, 0)}</linearGradient>`;
  const outline = `M${lean - reach} ${-top}L${reach + lean} ${-top}L${reach - lean} ${top}L${-reach - lean} ${top}Z`;
  return [
    {
      drawing: `${gradient}<path d="${outline}" fill="url(#${id})"/>`,
      // The pass takes the first half of the duration. After that the band stays at the far side,
      // faded out.
      at: (share) => ({ x: (Math.min(1, share * 2) - 0.5) * width, alpha: swell(Math.min(1, share * 2)) }),
    },
  ];
}

/** A light that leaves a glowing line behind it, which fades at the end. */
export const runningLight = (color: string, length: number, bend = 0): Light[] => [
  {
    drawing: draw(
      `line ${color}/100 7 M0 0Q${length / 2} ${bend} ${length} 0\nline white 3 M0 0Q${length / 2} ${bend} ${length} 0`,
    ),
    at: (share) => ({ scale: [Math.max(0.02, easeOut(share)), 1], alpha: Math.min(1, (1 - share) * 3) }),
  },
  {
    drawing: draw(`glow ${color} 0 0 26 26\npatch white ${circle(6)}`),
    // The curve's control point lies at half the length, so x is simply `length * progress`. The
    // formula for y is that of a quadratic curve, which peaks at half of `bend`.
    at: (share) => {
      const progress = easeOut(share);
      return {
        x: length * progress,
        y: bend * 2 * progress * (1 - progress),
        alpha: Math.min(1, (1 - share) * 6),
      };
    },
  },
];

/** On (0, 0). `colors`: from the outside to the centre. */
export function fire(width: number, height: number, colors = ["#E8482E", "#F79A3A", "#FFF0A8"]): Light[] {
  const tongue = (w: number, h: number) =>
    `M${-w} ${-h * 0.22}C${-w} ${-h * 0.5} ${-w * 0.45} ${-h * 0.55} ${-w * 0.5} ${-h * 0.8}C${-w * 0.1} ${-h * 0.72} ${w * 0.02} ${-h * 0.86} 0 ${-h}C${w * 0.5} ${-h * 0.8} ${w * 0.4} ${-h * 0.62} ${w * 0.62} ${-h * 0.74}C${w * 0.7} ${-h * 0.55} ${w} ${-h * 0.45} ${w} ${-h * 0.22}C${w} 0 ${-w} 0 ${-w} ${-h * 0.22}Z`;
  // Each colour lies on the one before and is about a quarter of the full size smaller: the widths
  // are 1, 0.74 and 0.48. A fifth colour would get a negative width.
  return colors.map((color, i) => ({
    drawing: draw(`patch ${color} ${tongue((width / 2) * (1 - i * 0.26), height * (1 - i * 0.27))}`),
    at: (share) => {
      // Whole numbers of beats (2, 3 and 4 for three colours) close the cycle without a jump, and
      // the offset keeps the colours out of step.
      const beat = FULL_TURN * (share * (i + 2) + i * 0.3);
      return {
        scale: [1 + 0.05 * Math.cos(beat), 1 + 0.09 * Math.sin(beat)],
        x: width * 0.02 * Math.sin(beat),
      };
    },
  }));
}

export function smoke(size: number, count = 5, color = COLOR.cream, seed = 1): Light[] {
  const random = seededRandom(seed);
  return times(count, (i) => {
    const angle = ((i + random()) / count) * FULL_TURN;
    const grown = 0.6 + random() * 0.6;
    return {
      drawing: spot(color),
      // The puffs drift apart in a flattened ring and also rise. With `size` 220, a puff whose
      // `grown` is 1 widens from 40 to 140.
      at: (share) => ({
        x: Math.cos(angle) * size * 0.34 * easeOut(share),
        y: Math.sin(angle) * size * 0.2 * easeOut(share) - size * 0.1 * share,
        scale: (size / 220) * grown * (0.4 + share),
        alpha: (1 - share) * 0.9,
      }),
    };
  });
}
