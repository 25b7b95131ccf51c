/** The digger, the workers at the entrance, and the effects of digging. */

import { type EffectAnimation, effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  flash,
  moved,
  shockwave,
  smoke,
  sparks,
  splash,
  star,
} from "../../art/effects/effectElements";
import type { Motion, MotionKey } from "../../art/figures/boneAnimation";
import type { Figure } from "../../art/figures/figure";
import { draw, embedMarkup } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { icon } from "../../art/skin/icons";
import { COLOR } from "../../art/svg";

const GOLD = COLOR.bronzeLight;
const FIRE = "#FF9A4A";
const EARTH = "#C89070";

const LAMP = `
    lamp: head 6 -74 0
      glow #FFE9A0/95 16 0 44 44
      shape bronze M-8 -12L18 -12L20 10L-8 10Z
      oval #FFF6C8 18 -1 9 10`;

/** Seconds between two hits of a worker. */
const PACE = 1.5;

/** A star that appears and fades over a find. */
const swelling = (drawing: string): Light[] => [
  {
    drawing,
    // Follows half a sine wave: size and alpha are 0 at both ends and greatest halfway, with scale
    // 3.2, alpha 1 and a turn of 30.
    at: (share) => ({
      x: 28,
      y: -30,
      turn: 60 * share,
      scale: 3.2 * Math.sin(Math.PI * share),
      alpha: Math.sin(Math.PI * share),
    }),
  },
];

/** Puts several figures into one skeleton. Each has its own animation, in which only this figure is visible. */
function company(workers: Record<string, Figure>): Figure {
  // The prefix keeps bones and slots of the same name apart, so `head` of `midao1` becomes
  // `midao1_head`. `root` keeps its name because all the figures share it.
  const named = (worker: string, bone: string) => (bone === "root" ? bone : `${worker}_${bone}`);
  const all = Object.entries(workers);
  // The first figure decides for the whole skeleton, so the others should have the same scale and
  // density. An empty record would fail here.
  const [{ scale, density }] = Object.values(workers);
  // Makes a looping animation from the figure's `attack`, with all names prefixed. The events of
  // the attack are dropped.
  const work = (worker: string, { parts, animations }: Figure): Motion => {
    const { tracks, alphas } = animations.attack;
    const own = <Value>(record: Record<string, Value>) =>
      Object.fromEntries(Object.entries(record).map(([bone, value]) => [named(worker, bone), value]));
    // The shared skeleton hides every part with alpha 0, so the animation must give this figure's
    // parts their own alpha back. Where the attack animates a part's alpha itself, that track
    // replaces this one, because `alphas` is spread last.
    const seen: Record<string, MotionKey[]> = Object.fromEntries(
      parts.map(({ slot, alpha }) => [slot, [{ at: 0, values: [alpha], ease: "linear" }]]),
    );
    return {
      duration: PACE,
      loop: true,
      tracks: own(tracks),
      alphas: own({ ...seen, ...alphas }),
      events: [],
    };
  };
  // Each figure's own root, the bone without a parent, is left out, and one common root takes its
  // place.
  return {
    bones: [
      { name: "root", x: 0, y: 0, angle: 0 },
      ...all.flatMap(([worker, { bones }]) =>
        bones
          .filter(({ parent }) => parent)
          .map((bone) => ({ ...bone, name: named(worker, bone.name), parent: named(worker, bone.parent!) })),
      ),
    ],
    parts: all.flatMap(([worker, { parts }]) =>
      parts.map((part) => ({ ...part, slot: named(worker, part.slot), alpha: 0 })),
    ),
    skins: { kong: {} },
    animations: Object.fromEntries(all.map(([worker, figure]) => [worker, work(worker, figure)])),
    scale,
    density,
  };
}

/**
 * Takes only the movement from `sparks` and swaps the drawings for clods in two alternating
 * browns, so the colour passed to it is never seen.
 */
export const rubble = (size: number): Light[] =>
  moved(
    0,
    0,
    sparks("#7E4C32", size, 7, 4).map(({ at }, i) => ({
      drawing: draw(`shape ${i % 2 ? EARTH : "#8A5A40"} M-7 -4L2 -8L8 -1L4 7L-6 5Z`),
      at,
    })),
  );

const toolIcon = (name: "rocket" | "bomb", size: number, at: Light["at"]): Light[] => [
  { drawing: embedMarkup(size, icon(name, size)), at },
];

/**
 * UI units and seconds. The rocket passes a row of the ground in 0.13 seconds; `GroundPanel` breaks one row every 0.14
 * seconds.
 */
const [FLIGHT, FLIGHT_TIME] = [760, 1];

/**
 * The rocket moves evenly from y -60 to 700 in one second and is hidden from 96% of the way. At
 * 760 units a second, the 0.13 seconds for a row correspond to about 99 units.
 */
export const rocketFlight = (): EffectAnimation => ({
  ...effectAnimation(
    FLIGHT_TIME,
    toolIcon("rocket", 96, (share) => ({
      y: -60 + FLIGHT * share,
      turn: 45,
      alpha: share < 0.96 ? 1 : 0,
    })),
    [0.1, 0.2, 0.3].flatMap((late) =>
      flash(FIRE, 120).map(({ drawing }) => ({
        drawing,
        // Three flames trail the rocket at its speed, each further behind, smaller and fainter.
        // For 0.1 the flame starts at y -140 with scale 0.9 and alpha 0.7; for 0.3 it starts at
        // -200 with 0.5 and 0.3. They vanish together with the rocket.
        at: (share: number) => ({
          y: -110 - 300 * late + FLIGHT * share,
          scale: 1.1 - 2 * late,
          alpha: share < 0.96 ? 0.9 - 2 * late : 0,
        }),
      })),
    ),
  ),
  rate: 30,
});

/** The bomb is thrown, ticks and swells until `GroundPanel` breaks the cells. */
export const bombDrop = (): EffectAnimation => ({
  ...effectAnimation(
    0.8,
    toolIcon("bomb", 84, (share) => ({
      y:
        -150 * Math.max(0, 1 - 4 * share) ** 2 -
        26 * Math.max(0, Math.sin(8 * Math.PI * (share - 0.25))) * (share < 0.4 ? 1 : 0),
      scale: 1 + (share > 0.5 ? 0.25 * (share - 0.5) + 0.08 * Math.sin(24 * Math.PI * share) : 0),
      alpha: share < 1 ? 1 : 0,
    })),
    moved(24, -40, during(0.1, 1, sparks(FIRE, 50, 6))),
  ),
  rate: 30,
});

/**
 * The entries are functions, so loading the module draws nothing. In the skeleton made by
 * `company`, the keys `midao1` and `midao2` are also the names of the animations, so renaming one
 * renames its animation, bones and slots.
 */
export const skeletons: Record<string, () => Figure> = {
  "Spine/role/wakuangxiaoren": () => hero({ weapon: "pickaxe", extra: LAMP }),
  "Spine/UI/p7_wakuanghouzi": () =>
    company({
      midao1: hero({ style: "bandit", weapon: "pickaxe", robe: "#8A5A3A", sash: "#2E8F7C" }),
      midao2: hero({ style: "pelt", weapon: "pickaxe", robe: "#C9862E", sash: "#5A78B8" }),
    }),
  "Spine/UI/midao_2_texiao": () =>
    effect({
      // A hit with the shovel.
      dianji: effectAnimation(
        0.45,
        during(0.3, 1, [...splash(GOLD, 80), ...rubble(110), ...sparks(GOLD, 110, 6)]),
      ),
      lei_a: rocketFlight(),
      lei_b: bombDrop(),
      glint: effectAnimation(0.8, swelling(star(GOLD))),
      zhadan_bz: effectAnimation(
        0.5,
        flash("#FFFFFF", 210),
        flash(FIRE, 180),
        splash(GOLD, 110),
        rubble(190),
        smoke(150, 5),
        shockwave(GOLD, 150),
      ),
    }),
};
