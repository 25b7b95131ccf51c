/** The marten, glowing prizes, and the effects of digging in the den. */

import { effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  flash,
  moved,
  pulsingGlow,
  shockwave,
  smoke,
  sparks,
  splash,
  twinkle,
} from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw, embedMarkup } from "../../art/figures/figureNotation";
import { marten, martenFace } from "../../art/figures/marten";
import { BURIED_ITEMS } from "../../art/scenery/buriedItems";
import { times } from "../../art/scenery/landscapePainting";
import { seededRandom } from "../../art/seededRandom";
import { COLOR, place, scaled } from "../../art/svg";
import { bombDrop, rocketFlight, rubble } from "../Mine/skeletons";

const GOLD = COLOR.bronzeLight;
const VIOLET = "#B48AFF";

/**
 * Draws a jagged line in seven segments between two points. The seed fixes its shape, so the same
 * arguments give the same bolt.
 */
function bolt([x1, y1]: number[], [x2, y2]: number[], seed: number, width = 9) {
  const random = seededRandom(seed);
  const [dx, dy] = [x2 - x1, y2 - y1];
  const length = Math.hypot(dx, dy);
  const points = times(8, (i) => {
    // The offset is 0 at both ends (`i` 0 and 7), so the bolt starts and stops exactly at the
    // given points. Between them it is at most a tenth of the length to either side, at right
    // angles to the bolt: up to 43 for the end [-40, -430].
    const off = i % 7 ? (random() - 0.5) * length * 0.2 : 0;
    return [x1 + (dx * i) / 7 - (dy / length) * off, y1 + (dy * i) / 7 + (dx / length) * off];
  });
  const path = `M${points.map(([x, y]) => `${x.toFixed(0)} ${y.toFixed(0)}`).join("L")}`;
  // Three twigs, from the third to the fifth point. Each goes 30 to 70 down and up to 45 sideways,
  // whichever way the bolt runs.
  const twigs = points
    .slice(2, 5)
    .map(
      ([x, y]) =>
        `M${x.toFixed(0)} ${y.toFixed(0)}L${(x + (random() - 0.5) * 90).toFixed(0)} ${(y + 30 + random() * 40).toFixed(0)}`,
    )
    .join("");
  // The same path is drawn from wide and faint to narrow and white, which looks like a glow. With
  // the default width the strokes are 30.6, 15.3 and 9 wide, and the twigs 5.4.
  return draw(`line ${VIOLET}/35 ${width * 3.4} ${path}
    line #D4B4FF/70 ${width * 1.7} ${path}
    line #D4B4FF ${width * 0.6} ${twigs}
    line white ${width} ${path}`);
}

/** Of the lightning bolts, relative to the caught marten. Most go up, because it is in one of the lower four rows. */
const ENDS = [
  [-40, -430],
  [250, -360],
  [-300, -390],
  [420, -170],
  [-470, -190],
  [170, -600],
  [-180, -620],
  [-330, 70],
  [310, 80],
];

/**
 * The bolts start one after another and overlap. The ninth runs from 0.584 to 0.984 of the
 * animation; a tenth at this pace would end after 1, so more bolts need a shorter interval.
 */
const storm = (): Light[] =>
  ENDS.flatMap((end, i) =>
    during(i * 0.073, i * 0.073 + 0.4, [
      {
        drawing: bolt([0, 0], end, 3 + 7 * i),
        // Flickers: bright, dim from 0.3 to 0.45, bright again until 0.8, then dim.
        at: (share) => ({ alpha: share < 0.3 || (share > 0.45 && share < 0.8) ? 1 : 0.25 }),
      },
    ]),
  );

/** A hole opens, and the marten jumps into it. */
const getaway = (): Light[] => {
  // From back to front: a pale rim, the dark opening, and a violet sheen inside it.
  const hole = draw(`oval #FFF3C0 0 40 118 48
    oval #120C28 0 40 108 40
    patch #3A2A78 M-84 50C-60 30 60 30 84 50C60 74 -60 74 -84 50Z`);
  // A parabola that is 0 at both ends and 1 in the middle.
  const leap = (share: number) => 4 * share * (1 - share);
  return [
    {
      drawing: hole,
      // Fully open after a fifth of the time, and fading during the last sixth.
      at: (share) => ({ scale: Math.min(1, 5 * share), alpha: Math.min(1, 6 * (1 - share)) }),
    },
    {
      drawing: embedMarkup(520, place(290, 300, marten())),
      // The marten moves from the left to the middle of the hole. It is highest at a share of
      // about 0.43 (`y` is -170) and lands at about 0.87. From 0.85 on it shrinks from 0.6, as if
      // falling in; the lower limit of 0.02 keeps the scale from reaching zero.
      at: (share) => ({
        x: -60 + 60 * share,
        y: -190 * leap(Math.min(1, 1.15 * share)) + 20,
        turn: -30 + 90 * share,
        scale: share < 0.85 ? 0.5 + 0.5 * leap(share) : Math.max(0.02, (1 - share) / 0.15) * 0.6,
      }),
    },
    ...during(0.8, 1, flash("#FFFFFF", 300)),
  ];
};

/**
 * The sine has the same value at the start and the end, so the floating repeats without a jump.
 */
const prize = (name: keyof typeof BURIED_ITEMS) =>
  effectAnimation(
    2.4,
    pulsingGlow("#F4ECFF", 96),
    [
      {
        drawing: embedMarkup(100, BURIED_ITEMS[name]),
        at: (share) => ({ y: 3 * Math.sin(2 * Math.PI * share), scale: 0.86 }),
      },
    ],
    twinkle(GOLD, 70, 70, 3),
  );

/**
 * Each figure is a function, so its drawings are made only when it is asked for. In `midao_tubiao`
 * the animation's number is the position in the list of names: `tubiao_0` is the cluster and
 * `tubiao_4` the crystal, so a change of order changes which prize is shown.
 */
export const skeletons: Record<string, () => Figure> = {
  "Spine/pet/marten": () =>
    effect({
      stand: effectAnimation(
        1.6,
        pulsingGlow(VIOLET, 130),
        [
          {
            drawing: embedMarkup(130, place(65, 68, scaled(0, 0, 0.95, martenFace()))),
            at: (share) => ({
              y: 4 * Math.sin(2 * Math.PI * share),
              turn: 4 * Math.sin(2 * Math.PI * share),
            }),
          },
        ],
        twinkle("#FFFFFF", 100, 90, 4),
      ),
    }),
  "Spine/UI/midao_tubiao": () =>
    effect(
      Object.fromEntries(
        (["cluster", "chest", "sycee", "shovel", "crystal"] as const).map((name, i) => [
          `tubiao_${i}`,
          prize(name),
        ]),
      ),
    ),
  "Spine/UI/midao_texiao": () =>
    effect({
      dianji: effectAnimation(0.45, during(0.3, 1, [...splash(GOLD, 80), ...rubble(110)])),
      lei_a: rocketFlight(),
      lei_b: bombDrop(),
      zhadan_bz: effectAnimation(
        0.5,
        flash("#FFFFFF", 210),
        splash(GOLD, 110),
        rubble(190),
        smoke(150, 5),
        shockwave(GOLD, 150),
      ),
      // A brick breaks in lightning.
      shandian_bz: effectAnimation(
        0.5,
        flash(VIOLET, 210),
        splash("#D4B4FF", 120),
        sparks("#FFFFFF", 170, 8),
      ),
      // An animal is hit (`a`) or beaten (`b`).
      gongji_a: effectAnimation(0.4, splash("#FFFFFF", 90), sparks("#FF9C8A", 140, 6)),
      gongji_b: effectAnimation(
        0.6,
        splash(GOLD, 110),
        sparks(GOLD, 190, 10),
        moved(0, 0, shockwave(GOLD, 130)),
      ),
      shandian: { ...effectAnimation(1.1, storm()), rate: 30 },
      ssd: { ...effectAnimation(0.9, getaway()), rate: 30 },
    }),
};
