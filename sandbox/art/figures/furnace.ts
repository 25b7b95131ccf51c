/*
 * Builds the animated figure of a furnace from the notation of its pot. limbsOf puts flames, feet
 * and body together as limbs, burn and forge move these by name, and flourish adds light for the
 * two strongest forgings. furnace then merges the light into the pot's animations of the same
 * name. That works only while both last equally long, so forge and flourish take their times from
 * the same two functions. furnaceAtRest uses the limbs alone.
 */
import { mapValues } from "../../mapValues";
import { effect, type Light } from "../effects/effect";
import { during, flash, moved, rays, sparks, shockwave as spreading } from "../effects/effectElements";
import { FORCES, PAUSE_BEFORE_POP, popAt, rattleTimes, settlingTime } from "../forgingTiming";
import { COLOR } from "../svg";
import { type Motion, poseMotion, wave, waveMotion } from "./boneAnimation";
import { type Figure, figure } from "./figure";
import { readLimbs } from "./figureNotation";
import { POTS } from "./furnaceBodies";

export type FurnaceKind = keyof typeof POTS;
/**
 * Object.keys returns plain strings, so the cast restores the names. Their order is that of the
 * entries in POTS.
 */
export const FURNACE_KINDS = Object.keys(POTS) as FurnaceKind[];

/** Below 1, because the drawing is larger than the furnace's place on the home screen. */
const SIZE = 0.82;
/** Where a new piece floats, in units of the drawing from the furnace's feet. */
const PIECE_Y = -226;
/** In client units. */
export const PIECE_HEIGHT = -PIECE_Y * SIZE;

/**
 * The tip is at y = -150 - height, so a height of 112 reaches -262. The base sags only to about
 * -147.5, which keeps it behind the rim, and the limb's joint at -150 makes a flame stretch from
 * there.
 */
const tongue = (color: string, width: number, height: number) => `
      patch ${color} M${-width} -158C${-width} ${-150 - height * 0.45} ${-width * 0.5} ${-150 - height * 0.5} ${-width * 0.52} ${-150 - height * 0.8}
        C${-width * 0.2} ${-150 - height * 0.7} ${width * 0.02} ${-150 - height * 0.84} 0 ${-150 - height}
        C${width * 0.5} ${-150 - height * 0.8} ${width * 0.4} ${-150 - height * 0.6} ${width * 0.64} ${-150 - height * 0.74}
        C${width * 0.7} ${-150 - height * 0.5} ${width} ${-150 - height * 0.4} ${width} -158C${width} -144 ${-width} -144 ${-width} -158Z`;

/**
 * The client attaches the new piece to "zhuangbei", the star of light that shows its quality to "pz", and the level
 * button to "dj".
 */
function limbsOf(kind: FurnaceKind) {
  const { colors, fire, mouth, feet, body } = POTS[kind];
  const [outer, middle, core] = fire;
  // The flames hang on "puppet" and tilt with the pot, while "legs" hangs on the root and stands
  // still. The last three limbs draw nothing and only give the client a place.
  return readLimbs(
    `
    halo: root 0 -170
      glow ${middle}/55 0 -170 170 130
    flame_1: puppet 0 -150 ${tongue(outer, mouth, 112)}
    flame_2: puppet 0 -150 ${tongue(middle, 0.7 * mouth, 84)}
    flame_3: puppet 0 -150 ${tongue(core, 0.38 * mouth, 54)}
    legs: root 0 0 ${feet}
    puppet: root 0 0 ${body}
    pz: root 0 ${PIECE_Y}
    zhuangbei: root 0 ${PIECE_Y}
    dj: root -283 -112`,
    { ...colors, ember: middle, heart: core },
  );
}

function burn(seconds: number, heat: number) {
  // Angle, x, y, width and height. The beats are whole numbers, so each flame ends a loop where it
  // began, and they differ, so that the three don't sway in step.
  const flame = (beats: number) => [
    wave(0, 3, 0, beats),
    ...[0, 0],
    wave(1, 0.05, 0.25, beats),
    wave(heat, 0.08, 0, beats),
  ];
  return waveMotion(seconds, {
    flame_1: flame(2),
    flame_2: flame(3),
    flame_3: flame(4),
    halo: [0, 0, 0, wave(heat, 0.05), wave(heat, 0.05)],
    zhuangbei: [0, 0, wave(0, 4)],
  });
}

/**
 * The middle flame leans against the other two, and the inner ones stretch slightly more: for a
 * height of 1 they get 1.04, 1.08 and 1.12.
 */
const flames = (turn: number, width: number, height: number) =>
  [1, 2, 3].map((i) => `flame_${i} ${i % 2 ? turn : -turn} 0 0 ${width} ${height + 0.04 * i}`).join(" | ");

/** The fire rises and the furnace shakes, then the fire sinks for a moment, and the piece flies out. */
function forge(force: number) {
  const pop = popAt(force);
  const rattling = rattleTimes(force).map((at, i) => {
    // Heat grows towards 1 as the pop comes near, and the side alternates. With force 4 and full
    // heat the pot tilts by 4 and hops by 6 on every other pose.
    const [heat, side] = [at / pop, i % 2 ? -1 : 1];
    const pot = `puppet ${side * (0.8 + 0.8 * force * heat)} 0 ${i % 2 ? 0 : -1.5 * force * heat} 1 1`;
    const fire = flames(4 * side, 1 + 0.15 * heat, 1.1 + (0.35 + 0.14 * force) * heat + 0.06 * side);
    return `${at} both | ${pot} | ${fire} | halo 0 0 0 ${1 + 0.4 * heat} ${1 + 0.4 * heat}`;
  });
  // The pot is squashed just before the pop and stretched after it; for force 4 its height goes
  // from 0.83 to 1.11. The settling time must be longer than 0.14, or the end would come before
  // the stretch.
  return poseMotion(`
    ${rattling.join("\n")}
    ${pop - PAUSE_BEFORE_POP / 3} in | puppet 0 0 0 ${1.04 + 0.025 * force} ${0.95 - 0.03 * force} | ${flames(0, 0.9, 0.55)} | halo 0 0 0 0.8 0.8
    ${pop} blow | puppet 0 0 0 1 1 | ${flames(0, 1, 1)} | zhuangbei 0 0 70 0.3 0.3
    ${pop + 0.14} both | puppet 0 0 ${-2 * force} ${0.98 - 0.012 * force} ${1.03 + 0.02 * force}
              | ${flames(0, 1.25, 1.5 + 0.14 * force)} | halo 0 0 0 1.6 1.6
              | zhuangbei 0 0 ${-16 - 7 * force} ${1.1 + 0.07 * force} ${1.1 + 0.07 * force}
    ${pop + settlingTime(force)} end`);
}

/** Makes sparks fly inwards. */
const gathering = (lights: Light[]): Light[] =>
  lights.map(({ drawing, at }) => ({ drawing, at: (share) => at(1 - share) }));

/** For rare pieces. */
function flourish(force: number) {
  const seconds = popAt(force) + settlingTime(force);
  // The pop as a share of the whole effect, because during() counts in shares and not in seconds.
  const pop = popAt(force) / seconds;
  const size = 260 * force;
  const fading = (lights: Light[]): Light[] =>
    lights.map(({ drawing, at }) => ({ drawing, at: (share) => ({ ...at(share), alpha: 1 - share ** 2 }) }));
  const lights = [
    ...during(0.05, pop * 0.7, gathering(sparks(COLOR.bronzeLight, 0.6 * size, 8, 2))),
    ...during(pop * 0.4, pop, gathering(sparks("#FFFFFF", 0.6 * size, 3 * force, 5))),
    ...during(pop, 1, [...fading(rays(COLOR.bronzeLight, size)), ...flash("#FFFFFF", 0.8 * size)]),
    ...during(pop, 1, [...spreading("#FFFFFF", size), ...sparks(COLOR.bronzeLight, size, 5 * force, 7)]),
  ];
  return { seconds, lights: moved(0, PIECE_Y, lights) };
}

export const furnaceAtRest = (kind: FurnaceKind) => figure(limbsOf(kind), {});

export function furnace(kind: FurnaceKind): Figure {
  const idle = burn(2, 1);
  const pot = figure(limbsOf(kind), {
    daiji: idle,
    daiji_xx: onlyFire(idle),
    animation1_1: burn(0.8, 1.2),
    ...Object.fromEntries(FORCES.map((force) => [`animation${force}`, forge(force)])),
  });
  const light = effect({ animation3: flourish(3), animation4: flourish(4) });
  const lit = Object.entries(pot.animations).map(([name, motion]) => {
    // Most animations have no light; spreading undefined then adds nothing. Where there is one,
    // its tracks win over the pot's, so the two must not use the same bone names.
    const { tracks, alphas } = light.animations[name] ?? {};
    return [
      name,
      { ...motion, tracks: { ...motion.tracks, ...tracks }, alphas: { ...motion.alphas, ...alphas } },
    ];
  });
  // The light's bones without a parent are left out, because the pot brings its own root.
  return {
    bones: [...pot.bones, ...light.bones.filter(({ parent }) => parent)],
    parts: [...pot.parts, ...light.parts],
    skins: {},
    animations: Object.fromEntries(lit),
    scale: SIZE,
    density: 2,
  };
}

/**
 * A shimmer of the fire. The client draws one kind of furnace twice, the second time in this way, so that its fire
 * looks stronger.
 */
const onlyFire = (motion: Motion): Motion => ({
  ...motion,
  alphas: mapValues({ legs: 0, puppet: 0, halo: 0, flame_1: 0, flame_2: 0, flame_3: 0.3 }, (alpha) => [
    { at: 0, values: [alpha], ease: "linear" as const },
  ]),
});
