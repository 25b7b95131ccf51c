/** The angler, the water with the fish under it, and other effects of the fishing screen. */

import { effect, effectAnimation, type Light } from "../../art/effects/effect";
import {
  during,
  easeOut,
  FULL_TURN,
  gleam,
  lightColorOf,
  pulsingGlow,
  rays,
  shockwave,
  sparks,
  spot,
  twinkle,
} from "../../art/effects/effectElements";
import type { Figure } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { times } from "../../art/scenery/landscapePainting";
import { seededRandom } from "../../art/seededRandom";
import { COLOR } from "../../art/svg";
import { angler } from "./anglerArt";
import { silhouette } from "./fishes";

const FOAM = "#D8F5FA";

const DROP = draw(
  "patch #E8FBFF M0 -12C9 0 8 10 0 10C-8 10 -9 0 0 -12Z\npatch #8FD4E8 M4 0C6 6 3 9 -2 9C4 8 5 4 4 0Z",
);
/**
 * From back to front: blue water, foam and white spray, with each layer smaller than the one
 * behind it. Their bases lie near y = 0, so stretching them vertically lets them rise out of the
 * water. The position in the list also sets the timing in `crown`.
 */
const CROWNS = [
  draw(
    `patch #8FD0DC M-112 12C-124 -30 -142 -50 -160 -62C-128 -62 -110 -50 -98 -36C-100 -70 -112 -96 -120 -120C-90 -104 -74 -74 -66 -46C-60 -80 -56 -110 -62 -146C-36 -116 -28 -80 -26 -48C-14 -80 -2 -110 12 -132C16 -100 12 -70 12 -48C30 -80 46 -110 72 -132C70 -96 58 -66 54 -42C74 -66 96 -86 124 -96C112 -70 98 -48 92 -32C110 -46 132 -52 158 -48C136 -34 120 -14 112 12Q0 40 -112 12Z`,
  ),
  draw(
    `patch ${FOAM} M-96 10C-104 -16 -112 -34 -126 -46C-104 -42 -92 -30 -84 -18C-88 -44 -92 -66 -100 -86C-78 -70 -66 -46 -58 -22C-54 -50 -50 -74 -54 -104C-34 -80 -26 -50 -22 -22C-10 -46 -4 -70 4 -92C8 -66 4 -44 6 -22C20 -48 34 -70 54 -92C52 -64 44 -42 42 -20C60 -40 76 -52 98 -62C88 -42 78 -28 74 -14C92 -26 108 -30 126 -30C108 -16 100 -4 96 10Q0 32 -96 10Z`,
  ),
  draw(
    `patch white M-70 10C-74 -8 -78 -20 -86 -30C-68 -24 -56 -12 -50 0C-48 -20 -46 -40 -48 -60C-32 -40 -24 -20 -18 0C-10 -18 -4 -34 0 -50C4 -32 4 -16 6 0C16 -18 26 -34 38 -48C38 -28 34 -14 34 0C46 -12 58 -20 72 -24C66 -12 62 0 66 10Q0 26 -70 10Z`,
  ),
];

/**
 * The second ring, at four fifths of the size, starts while the first is still spreading: a size
 * of 300 gives rings of 300 and 240.
 */
const rings = (size: number) => [
  ...during(0, 0.75, shockwave(FOAM, size, 0.32)),
  ...during(0.25, 1, shockwave(FOAM, size * 0.8, 0.32)),
];

/** A splash that shoots up and falls back. */
const crown = (size: number, from = 0): Light[] =>
  CROWNS.map((drawing, i) => ({
    drawing,
    at: (share) => {
      // Progress since `from`, and 0 before it: with `from` 0.2, a share of 0.6 gives 0.5. `from`
      // must stay below 1.
      const own = Math.max(0, (share - from) / (1 - from));
      // The factors 1.15, 1.07 and 0.99 let the back layer fall first, at about 87% of the time,
      // and the white one last. A fractional power of a negative number would be NaN, which `|| 0`
      // catches.
      const up = Math.sin(Math.PI * Math.min(1, own * (1.15 - 0.08 * i))) ** 0.7 || 0;
      return {
        scale: [size * (0.55 + 0.45 * easeOut(own)), size * Math.max(0.01, up)],
        alpha: own > 0 ? Math.min(1, up * 3) : 0,
      };
    },
  }));

const drops = (size: number, count: number, seed = 1): Light[] => {
  // The fixed seed makes a splash look the same whenever it is built. Different seeds keep
  // splashes from resembling each other.
  const random = seededRandom(seed);
  return times(count, () => {
    // A drop flies up to half of `size` to either side, and between 0.4 and 0.9 of `size` high.
    // Changing the order of the random calls changes the picture.
    const [reach, height, scale] = [(random() - 0.5) * size, size * (0.4 + 0.5 * random()), 0.5 + random()];
    return {
      drawing: DROP,
      // Negative y is up. The factor 1.05 brings the drop down shortly before the end, while it
      // fades out over the last fifth.
      at: (share) => ({
        x: reach * (0.3 + 0.7 * share),
        y: -height * Math.sin(Math.PI * Math.min(1, share * 1.05)),
        turn: reach * 0.1 * (share - 0.5),
        scale,
        alpha: Math.min(1, 6 * share, 5 * (1 - share)),
      }),
    };
  });
};

const SHADOW = "#06202E";
/** As seen from above the water. */
const below = (fish: Parameters<typeof silhouette>[0]) => silhouette(fish, SHADOW, SHADOW);

const school = () => {
  // The position in this list sets a fish's size, its depth and its place on the common path, so
  // reordering changes more than the kinds.
  const fish = [below("croaker"), below("needle"), below("grouper"), below("croaker"), below("blueback")];
  return fish.map(
    (drawing, i): Light => ({
      drawing,
      at: (share) => {
        // The five fish are a fifth of a turn apart. As their movements consist of whole turns,
        // the animation repeats without a jump.
        const own = FULL_TURN * (share + i / fish.length);
        const size = 0.42 + 0.12 * (i % 3);
        // The fish turn at both ends of their path.
        const facing = Math.max(-1, Math.min(1, 6 * Math.cos(own)));
        // `facing` has the sign of the horizontal movement, so the fish look where they swim. In
        // the middle of a turn the width stays at 0.05 instead of shrinking to nothing.
        return {
          x: 270 * Math.sin(own),
          y: (i - 2) * 26 + 12 * Math.sin(own * 2),
          alpha: 0.26,
          scale: [size * (Math.abs(facing) < 0.05 ? 0.05 : facing), size],
        };
      },
    }),
  );
};

const nibbling: Light[] = [
  {
    drawing: below("grouper"),
    // Math.abs makes two nudges out of one turn: x goes from 96 to 80 and back twice. The negative
    // scale mirrors the fish.
    at: (share) => ({
      x: 96 - 16 * Math.abs(Math.sin(FULL_TURN * share)),
      y: 26,
      scale: [-0.85, 0.85],
      alpha: 0.42,
    }),
  },
];

const struggling: Light[] = [
  {
    drawing: below("grouper"),
    // Sideways it moves twice per cycle and vertically three times, which looks irregular but
    // still ends where it began.
    at: (share) => ({
      x: 46 + 26 * Math.sin(FULL_TURN * share * 2),
      y: 30 + 8 * Math.sin(FULL_TURN * share * 3),
      turn: 16 * Math.sin(FULL_TURN * share * 3),
      scale: [-0.95 + 0.2 * Math.sin(FULL_TURN * share * 2) ** 2, 0.95],
      alpha: 0.5,
    }),
  },
];

/** Rocking waves, and the reflection of sun or moon, which begins just below (0, 0) and widens towards the viewer. */
function water(light: string, glitter: string) {
  // Crests and gleams draw from the same sequence, so another number of crests also moves the
  // gleams.
  const random = seededRandom(12);
  const crests = times(9, (i): Light => {
    // 0 is at the horizon and 1 nearest to the viewer. Width, height and distance grow with it:
    // the crests are 50 wide at the back and 180 in front.
    const near = i / 8;
    const width = 50 + 130 * near;
    const x = -420 + 680 * random();
    return {
      drawing: draw(
        `patch ${light} M0 0Q${width / 2} ${-10 - 14 * near} ${width} 0Q${width / 2} ${-4 - 6 * near} 0 0Z`,
      ),
      at: (share) => {
        const own = FULL_TURN * (share + i * 0.37);
        return {
          x: x + 26 * Math.sin(own),
          y: 40 + 330 * near ** 1.4 + 5 * Math.cos(own),
          alpha: 0.22 + 0.2 * Math.sin(own),
        };
      },
    };
  });
  // One gleam falls at random into each sixteenth of the depth, so there are neither large gaps
  // nor clusters.
  const gleams = times(16, (i): Light => {
    const near = (i + random()) / 16;
    const [x, width] = [(random() - 0.5) * (70 + 230 * near), 12 + 44 * near];
    return {
      drawing: draw(`patch ${glitter} M0 -2Q${width / 2} -4 ${width} -2Q${width / 2} 3 0 -2Z`),
      // The negative half of the sine is cut off, so a gleam is dark half of the time and lights
      // up twice per cycle.
      at: (share) => ({
        x: x - width / 2,
        y: 12 + 390 * near,
        scale: [1, 0.6 + near],
        alpha: Math.max(0, Math.sin(FULL_TURN * (share * 2 + i * 0.29))),
      }),
    };
  });
  return [...crests, ...gleams];
}

/** Clouds that cover the whole screen, and open again. */
function curtain(): Light[] {
  const random = seededRandom(3);
  return times(26, (i): Light => {
    // The clouds come from the right and the left in turn.
    const side = i % 2 ? 1 : -1;
    // The heights are evenly spaced, about 65 apart from -808 to 808, and only the sideways
    // position and size are random. That way no row stays uncovered.
    const [x, y, size] = [side * (40 + 330 * random()), -840 + (1680 * (i + 0.5)) / 26, 6.4 + 2.6 * random()];
    return {
      drawing: spot(i % 3 ? "#FFFFFF" : "#E4F2F6"),
      at: (share) => {
        // Completely shut from 0.36 to 0.6 of the time, which is when the scene behind can change
        // unseen.
        const shut = Math.min(1, Math.min(share / 0.36, (1 - share) / 0.4));
        // Eases the movement at both ends: a quarter of the way in time is only about 0.16 of the
        // way in distance.
        const progress = shut * shut * (3 - 2 * shut);
        return { x: x + side * 620 * (1 - progress), y, scale: size, alpha: Math.min(1, progress * 1.6) };
      },
    };
  });
}

const GOLD = COLOR.bronzeLight;

/**
 * The values are functions, so a figure is drawn when it is asked for. `day` and `night` must
 * match `dayWave` and `nightWave` in t_FishPlace.
 */
export const skeletons: Record<string, () => Figure> = {
  "Spine/UI/diaoyv": angler,
  "Spine/UI/diaoyv_changjing": () =>
    effect({
      day: effectAnimation(6, water("#FFFFFF", "#FFFBE0")),
      night: effectAnimation(6, water("#A8C8E4", "#EAF2FF")),
    }),
  "Spine/UI/yu": () =>
    effect({
      yv: effectAnimation(24, school()),
      yaogou: effectAnimation(1, nibbling),
      zhengzha: { seconds: 1, rate: 30, lights: struggling },
    }),
  "Spine/UI/diaoyv_texiao": () =>
    effect({
      1: effectAnimation(0.8, rings(190), crown(0.42), drops(150, 7)),
      6: effectAnimation(0.9, rings(300), crown(0.5), during(0.1, 1, drops(230, 9, 4))),
      leap: { seconds: 1.1, rate: 30, lights: [...rings(460), ...crown(1.12), ...drops(480, 18, 9)] },
    }),
  // Covers the change to another fishing place, and to the next layer of the card flip game.
  "Spine/UI/Ef_guochangyun": () => effect({ animation: effectAnimation(1.3, curtain()) }),
  "Spine/UI/jdt_texiao": () =>
    effect({ animation: effectAnimation(0.8, gleam(300, 30), during(0.2, 1, sparks(GOLD, 220, 9))) }),
  "Spine/UI/neigong_texiao_2": () =>
    effect(
      Object.fromEntries(
        times(13, (i) => [
          `lv${i + 1}`,
          effectAnimation(
            4,
            rays(lightColorOf(i + 1), 460),
            pulsingGlow(lightColorOf(i + 1), 300),
            twinkle("#FFFFFF", 280, 200, 7),
          ),
        ]),
      ),
    ),
};
