/** For the first purchase offer: a blade is drawn from its sheath. */

import { effect, type Light, type LightState } from "../../art/effects/effect";
import {
  during,
  easeOut,
  FULL_TURN,
  flash,
  moved,
  pulsingGlow,
  sparks,
  twinkle,
} from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";

/** In degrees; the hilt points to the upper right. */
const TILT = 38;
/**
 * The blade's tip is 190 below the sword's origin, so at this distance about 40 units of it stay
 * in the sheath.
 */
const DRAWN = 150;
const LIGHT = "#BFEFFF";

const sheath = draw(`
  shape #A8322A M-15 6L15 6L13 196Q0 214 -13 196Z
  line #F27A50 3 M-8 20L-7 180
  shape bronze M-18 2L18 2L17 24L-17 24Z
  shape bronze M-16 92L16 92L15 108L-15 108Z
  shape bronze M-14 178L14 178L12 200Q0 216 -12 200Z
  line #F0C05A 5 M17 100C40 112 30 140 44 158`);

const sword = draw(`
  shape steel M-10 0L10 0L9 168L0 190L-9 168Z
  line #7FA3B2 3 M0 8L0 166
  line white 3 M-6 6L-5 150
  shape #2E7A86 M-8 -62L8 -62L8 -8L-8 -8Z
  line #8FD0CC 2.5 M-7 -50L7 -40M-7 -36L7 -26M-7 -22L7 -12
  shape bronze M-34 -10Q0 -24 34 -10L28 6Q0 -4 -28 6Z
  oval bronze 0 -68 11
  line red 5 M0 -78C18 -92 8 -106 24 -118`);

/**
 * Position on the tilted axis, measured from the sheath's origin towards the hilt. The angle
 * counts clockwise from straight up, hence sine for x and a negative cosine for y: 150 gives about
 * (92, -118).
 */
const along = (distance: number): LightState => {
  const angle = (TILT / 360) * FULL_TURN;
  return { x: Math.sin(angle) * distance, y: -Math.cos(angle) * distance, turn: TILT };
};

/**
 * The sheath follows the sword because it has to cover the part of the blade still inside. The
 * distance is a function so that the same pair serves the moving and the resting blade.
 */
const blade = (distanceAt: (share: number) => number): Light[] => [
  { drawing: sword, at: (share) => along(distanceAt(share)) },
  { drawing: sheath, at: () => along(0) },
];

/** The blade moves in the second third of the animation. */
const drawnDistance = (share: number) => DRAWN * easeOut(Math.min(1, Math.max(0, 3 * share - 1)));
const mouth = along(20);

/**
 * In `weapon_show` the blade moves from 0.5 to 1 second. It ends at `DRAWN`, where `weapon_loop`
 * holds it, so the change between them shows no jump.
 */
export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/Gift/weapon": () =>
    effect({
      weapon_show: {
        seconds: 1.5,
        rate: 30,
        lights: [
          ...moved(mouth.x ?? 0, mouth.y ?? 0, during(0.2, 0.7, flash(LIGHT, 420))),
          ...blade(drawnDistance),
          ...moved(mouth.x ?? 0, mouth.y ?? 0, during(0.35, 0.95, sparks(LIGHT, 360, 10))),
        ],
      },
      weapon_loop: {
        seconds: 3,
        lights: [...pulsingGlow(LIGHT, 300), ...blade(() => DRAWN), ...twinkle(LIGHT, 260, 260)],
      },
    }),
};
