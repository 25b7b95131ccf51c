/** The old character disappears in light, and the new one appears from it. Their feet are at (0, 0). */
import type { Figure } from "../figures/figure";
import { COLOR } from "../svg";
import { effect, effectAnimation, type Light } from "./effect";
import {
  during,
  easeOut,
  flash,
  moved,
  petals,
  rays,
  risingStreaks,
  shockwave,
  sparks,
  spot,
  swell,
  twinkle,
} from "./effectElements";

/**
 * Builds the change in two animations that meet in a flash. "fx_up" draws light inwards and ends
 * with the pillar at 300 units and the blaze at full strength; "fx_down" starts from that same
 * state and lets it fade, so the exchange of the characters is covered. "fx_rays" is separate and
 * turns on its own time.
 */
const GOLD = COLOR.bronzeLight;
const CHEST_Y = -150;
/** For rings on the ground. */
const FLAT = 0.24;

/**
 * Feeds each light its share from the end, so rings contract and sparks gather instead of flying
 * apart.
 */
const backwards = (lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({ drawing, at: (share) => at(1 - share) }));

/**
 * Multiplies the alpha that a light already has, so its own fading is kept. A light without alpha
 * counts as 1.
 */
const swelling = (lights: Light[], strength: (share: number) => number): Light[] =>
  lights.map(({ drawing, at }) => ({
    drawing,
    at: (share) => {
      const state = at(share);
      return { ...state, alpha: (state.alpha ?? 1) * strength(share) };
    },
  }));

/** Rises from the platform into the sky and hides the character. */
function pillar(width: (share: number) => number): Light {
  const stop = (offset: number, color: string, opacity: number) =>
    `<stop offset="${offset}" stop-color="${color}" stop-opacity="${opacity}"/>`;
  const stops = [
    stop(0, GOLD, 0),
    stop(0.28, GOLD, 0.5),
    stop(0.42, "#FFFBE6", 0.95),
    stop(0.58, "#FFFBE6", 0.95),
    stop(0.72, GOLD, 0.5),
    stop(1, GOLD, 0),
  ];
  // The width is set by scaling and not in the drawing, so every pillar can carry the same
  // gradient under the same id.
  const gradient = `<linearGradient id="pillar" gradientUnits="userSpaceOnUse" x1="-30" x2="30" y1="0" y2="0">${stops.join("")}</linearGradient>`;
  return {
    drawing: `${gradient}<path d="M-30 4L-30 -280L30 -280L30 4Z" fill="url(#pillar)"/>`,
    // The path is 60 wide, so a width of 300 is a scale of 5. The minimum avoids a scale of 0, and
    // below 40 units the pillar also fades.
    at: (share) => ({ scale: [Math.max(0.01, width(share) / 60), 4], alpha: Math.min(1, width(share) / 40) }),
  };
}

/** At its strongest it covers the whole figure. */
const blaze = (strength: (share: number) => number): Light => ({
  drawing: spot("#FFFDF2/100"),
  at: (share) => ({ y: CHEST_Y, scale: 3 + 8 * strength(share), alpha: strength(share) }),
});

/**
 * The pillar grows only from half of the 2.4 seconds on, and the blaze only in the last fifth,
 * after the last ring has closed at 0.84.
 */
const disappearing = () =>
  effectAnimation(
    2.4,
    ...[0, 0.2, 0.38, 0.54].map((from) => during(from, from + 0.3, backwards(shockwave(GOLD, 640, FLAT)))),
    swelling(moved(0, -210, risingStreaks(GOLD, 320, 560, 18)), (share) => Math.min(1, share * 1.6)),
    ...[0.1, 0.34, 0.56].map((from, i) =>
      during(from, from + 0.36, moved(0, CHEST_Y, backwards(sparks(GOLD, 760, 16, i + 2)))),
    ),
    [pillar((share) => 300 * Math.max(0, (share - 0.5) / 0.5) ** 2)],
    [blaze((share) => Math.max(0, (share - 0.8) / 0.2) ** 1.5)],
  );

/**
 * Pillar and blaze vanish early, by 0.3 and 0.22, to uncover the new character while rings, sparks
 * and petals go on.
 */
const appearing = () =>
  effectAnimation(
    2.1,
    during(0, 0.3, [pillar((share) => 300 * (1 - easeOut(share)))]),
    during(0, 0.22, [blaze((share) => 1 - share)]),
    during(0, 0.4, moved(0, CHEST_Y, flash(GOLD, 1100))),
    ...[0, 0.08, 0.2].map((from, i) =>
      during(from, from + 0.55, shockwave(i === 1 ? "#FFFBE6" : GOLD, 900, FLAT)),
    ),
    during(0, 0.6, moved(0, CHEST_Y, sparks(GOLD, 900, 26, 7))),
    during(0.06, 0.8, moved(0, CHEST_Y, sparks("#FFFBE6", 620, 16, 9))),
    swelling(moved(0, -240, petals(640, 820, 18)), (share) => swell(Math.min(1, share * 1.05)) ** 0.5),
    swelling(moved(0, -190, twinkle(GOLD, 460, 420, 10)), (share) => Math.min(1, share * 3)),
  );

export const newCareer = (): Figure =>
  effect({
    fx_up: disappearing(),
    fx_down: appearing(),
    fx_rays: effectAnimation(6, moved(0, CHEST_Y, rays(GOLD, 1160))),
  });
