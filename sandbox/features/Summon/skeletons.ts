/** The origin is the middle of the effect. */

import { type EffectAnimation, effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  fire,
  flash,
  moved,
  petals,
  pulsingGlow,
  rays,
  risingStreaks,
  runningLight,
  shockwave,
  sparks,
  twinkle,
} from "../../art/effects/effectElements";
import { type Figure, figureMarkup } from "../../art/figures/figure";
import { draw, embedMarkup } from "../../art/figures/figureNotation";
import { type PetKind, pet } from "../../art/figures/pets";
import { WEAPONS } from "../../art/figures/weapons";
import { times } from "../../art/scenery/landscapePainting";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, disc, line, paint, scaled, verticalGradient } from "../../art/svg";

const TURN = 2 * Math.PI;
const VIOLET = "#C79BFF";
const JADE = "#A8F4D0";
const FIRE = "#FF9A4A";
const GOLD = COLOR.bronzeLight;

/** `markup` is drawn around (0, 0). */
const within = (size: number, markup: string) => embedMarkup(size, scaled(size / 2, size / 2, 1, markup));
/**
 * Spreads the copies evenly over a full circle: 4 copies stand at 0, 90, 180 and 270 degrees. The
 * index lets the copies differ.
 */
const around = (count: number, markup: (i: number) => string) =>
  times(count, (i) => `<g transform="rotate(${(i * 360) / count})">${markup(i)}</g>`).join("");

/**
 * Plays the lights `count` times per loop: with 2, a share of 0.75 becomes 0.5 of the second
 * round. `count` must be whole, or the last round is cut off.
 */
const repeated = (count: number, lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({ drawing, at: (share) => at((share * count) % 1) }));
/**
 * For a loop without a jump, `degrees` must be a multiple of the angle after which the drawing
 * looks the same.
 */
const turning = (drawing: string, degrees: number): Light[] => [
  { drawing, at: (share) => ({ turn: share * degrees }) },
];
/**
 * Swings by `height` to both sides of the resting place. `beats` must be whole for the end to meet
 * the start; `phase` is a fraction of one swing.
 */
const floating = (drawing: string, height: number, beats = 2, phase = 0): Light[] => [
  { drawing, at: (share) => ({ y: height * Math.sin(TURN * (share * beats + phase)) }) },
];

// Skill summon

const SIGNS = [
  "M-9 -170h18M-9 -162h18M-9 -154h18",
  "M-9 -170h6m6 0h6M0 -164v12M-8 -154h16",
  "M-8 -170l8 16l8 -16M-9 -160h18",
];
/**
 * The signs lie between the two circles, 15 degrees apart. As three signs alternate, the wheel
 * looks the same after every 45 degrees.
 */
const outerWheel = within(
  372,
  [180, 144].map((radius) => disc(0, 0, radius, paint("none", VIOLET, 3))).join("") +
    around(24, (i) => line(SIGNS[i % 3], "#F0E0FF", 2.5)),
);
/**
 * Eight lines at a distance of 95 from the middle form two squares, turned against each other by
 * 45 degrees. Their corners are 95 × √2 ≈ 134 away, which is where the dots sit.
 */
const innerWheel = within(
  290,
  `<g opacity=".7">${around(8, () => line("M-95 -95H95", GOLD, 2) + disc(0, -134, 5, `fill="${GOLD}"`))}</g>`,
);

const openScroll = draw(`
  shape #FFF8E4>#EED6A4 M-84 -52Q0 -40 84 -52L84 52Q0 64 -84 52Z
  line #6A4FB8 4 M-58 -28L-58 32M-42 -26L-42 14M42 -26L42 34M58 -28L58 8
  line red 4 M-22 -24L22 -24L22 30L-22 30L-22 -24M-11 19L-11 -13L11 -13L11 19L0 19L0 -2
  rod bronze 7 M-90 -70L-90 70M90 -70L90 70
  shape #7A4FC0 M-102 -56L-78 -56L-78 56L-102 56ZM78 -56L102 -56L102 56L78 56Z`);

const SPELLS: IconName[] = ["fireball", "icicle", "lightning", "tornado", "lotus", "relicBlade"];
const spells = SPELLS.map(
  (name, i): Light => ({
    drawing: within(
      72,
      disc(0, 0, 32, paint(verticalGradient("#4A3C8A", "#1C1840"), GOLD, 3)) +
        scaled(-23, -23, 1, icon(name, 46)),
    ),
    at: (share) => {
      // Six icons are 60 degrees apart and go clockwise, the first one starting at the top. The
      // radius of 162 is midway between the circles of the outer wheel. Only the position changes,
      // so the icons stay upright.
      const angle = TURN * (share + i / SPELLS.length);
      return { x: 162 * Math.sin(angle), y: -162 * Math.cos(angle) };
    },
  }),
);

/**
 * Both wheels repeat every 45 degrees, so turns of -90 and 135 end on the picture they began with.
 * `rate` stands after the spread so that it wins over any rate set there.
 */
const spellcasting = (): EffectAnimation => ({
  ...effectAnimation(
    24,
    repeated(8, pulsingGlow(VIOLET, 460)),
    turning(outerWheel, -90),
    turning(innerWheel, 135),
    repeated(8, moved(0, 90, risingStreaks(VIOLET, 220, 190, 7))),
    repeated(8, pulsingGlow("#FFF0C8", 280, 220)),
    floating(openScroll, 8, 8),
    spells,
    repeated(6, twinkle(GOLD, 560, 360, 8)),
  ),
  rate: 10,
});

// Pet summon

const whirl = (color: string, width: number) =>
  within(
    300,
    `<g opacity=".55">${around(5, () => line("M0 -20C50 -40 96 0 84 56C76 92 50 116 24 136", color, width))}</g>`,
  );

const paw = draw(`
  patch #FFFBE6 M0 -4C18 -4 38 22 30 36C22 46 10 38 0 38C-10 38 -22 46 -30 36C-38 22 -18 -4 0 -4Z
  dot #FFFBE6 -38 -8 10 14
  dot #FFFBE6 -15 -30 11 16
  dot #FFFBE6 15 -30 11 16
  dot #FFFBE6 38 -8 10 14`);

/**
 * The five arms of a whirl repeat every 72 degrees; 144 and 216 are two and three times that, so
 * both close their loop although one is faster.
 */
const gateway = () =>
  effectAnimation(
    8,
    moved(0, 10, [
      ...turning(whirl(JADE, 9), 144),
      ...turning(whirl("#FFFFFF", 3), 216),
      ...repeated(2, pulsingGlow("#F0FFD8", 300)),
      ...floating(paw, 5),
    ]),
  );

/** Hops or floats on the spot. */
function visitor(kind: PetKind, x: number, y: number, size: number, phase: number, hovers = false): Light {
  return {
    drawing: within(200, scaled(0, 60, 1.25, figureMarkup(pet(kind)))),
    // The figure's origin lies 60 below the middle of its drawing. Subtracting `60 * size *
    // stretch` keeps that point at `y` while the body stretches; otherwise the feet would slide.
    at: (share) => {
      const beat = Math.sin(TURN * (share * 3 + phase));
      // Only the top of each swing lifts a hopping pet: below a beat of 0.7 it stays down, and at
      // 1 it is 18 up.
      const lift = hovers ? 10 * beat : 60 * Math.max(0, beat - 0.7);
      const stretch = hovers ? 1 : 1 + 0.03 * beat;
      // Pets right of the middle get a negative horizontal scale, which mirrors them.
      return {
        x,
        y: y - lift - 60 * size * stretch,
        scale: [x > 0 ? -size : size, size * stretch],
        turn: hovers ? 3 * beat : 0,
      };
    },
  };
}

/**
 * Different phases keep the pets from moving in step.
 */
const visitors = () => [
  visitor("dragon", -196, -40, 0.86, 0.1, true),
  visitor("moth", 200, -60, 0.74, 0.6, true),
  visitor("fox", -124, 232, 1, 0),
  visitor("panda", 130, 236, 1, 0.45),
];

// Magic equipment summon

const blade = within(
  300,
  scaled(0, 92, 1.9, draw(WEAPONS.sword.drawing, { sash: "#D5452D", metal: "#F0C05A" })),
);

/**
 * The handle's end is the origin and thus the pivot. The turn reaches 62 degrees at 0.86 of the
 * cycle, is still 46.5 halfway through the fall, and is back at 0 at the end, where the next cycle
 * starts.
 */
const hammer: Light = {
  drawing: draw(`
    rod wood 9 M0 0L-104 0
    shape #8A98AC M-132 -32L-94 -32L-94 32L-132 32Z
    line bronze 5 M-129 -20L-97 -20M-129 20L-97 20`),
  // Rises slowly, and falls fast.
  at: (share) => ({
    x: 172,
    y: 56,
    turn: 62 * (share < 0.86 ? Math.sin((share / 0.86) * (Math.PI / 2)) : 1 - ((share - 0.86) / 0.14) ** 2),
  }),
};

/**
 * Hammer and sparks are repeated together, so each flash starts just as the hammer lands. The
 * flash is at (58, 88), the underside of the resting head: 172 - 113 across, 56 + 32 down.
 */
const forging = () =>
  effectAnimation(
    4,
    ...[-240, 240].map((x) => moved(x, 162, [...pulsingGlow(FIRE, 190), ...repeated(2, fire(66, 92))])),
    moved(0, -50, [...pulsingGlow("#FFF0B8", 190, 380), ...floating(blade, 7, 1)]),
    repeated(2, [
      hammer,
      ...moved(
        58,
        88,
        during(0, 0.4, [...flash(GOLD, 260), ...shockwave(FIRE, 260, 0.3), ...sparks(GOLD, 300, 12)]),
      ),
    ]),
    moved(0, 20, risingStreaks(FIRE, 420, 340, 9)),
  );

export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/p7_zhaohuan": () => effect({ zhaohuan_fashu: spellcasting() }),
  "Spine/UI/p7_zhaohuantongban": () =>
    effect({
      daiji_down: gateway(),
      diaji_up: effectAnimation(
        8,
        visitors(),
        petals(580, 520, 12),
        repeated(2, twinkle("#FFFBE6", 260, 260, 6)),
      ),
    }),
  "Spine/UI/duanzhao_texiao": () =>
    effect({ duanzhao: forging(), beijing: effectAnimation(6, moved(0, -40, rays(GOLD, 600))) }),
  // Runs along the bar during automatic summoning.
  "Spine/UI/zdzh_texiao": () =>
    effect({
      animation: effectAnimation(
        1.2,
        ...[-47, 47].map((y) => moved(-260, y, runningLight(GOLD, 520))),
        twinkle(GOLD, 560, 70, 6),
      ),
    }),
};

/** Px from the middle, up and down. */
const STILL_REACH = 130;

/**
 * Freezes an animation at one moment, in the order of its lights. Faint lights are left out, as
 * are those placed too far up or down.
 */
const atRest = (lights: Light[]) =>
  lights
    .map(({ drawing, at }) => {
      // The defaults stand in for whatever a light doesn't change. A scale given as a pair is
      // printed as "a,b", which SVG accepts.
      const { x = 0, y = 0, turn = 0, scale = 1, alpha = 1 } = at(0.3);
      // The SVG renderer fails on some drawings near or beyond the picture's edge.
      return alpha < 0.5 || Math.abs(y) > STILL_REACH
        ? ""
        : `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${drawing}</g>`;
    })
    .join("");

/** SVG markup, by `SummonType`. */
export const SUMMON_STILLS = {
  // At this moment the top and bottom icons of the circle lie about 158 from the middle and are
  // dropped; the other four remain.
  2: () => atRest(spellcasting().lights),
  // Has visitors of its own, because the fox of the animation stands at 232 and would fall outside
  // the reach. At 130 its drawing is centred near 65 and stays.
  3: () =>
    atRest([
      ...gateway().lights,
      visitor("dragon", -210, 0, 0.86, 0.1, true),
      visitor("fox", 200, 130, 1.1, 0),
    ]),
  // The hammer runs twice per loop, so 0.3 is 0.6 of its swing: it is shown raised, at about 55
  // degrees.
  4: () => atRest(forging().lights),
};
