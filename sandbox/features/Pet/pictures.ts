/*
 * Draws the pictures of the pet screens as SVG markup, from whole scenes down to small pieces such
 * as a nest or a plank. A scene is a list of layers in painting order, so a later entry covers an
 * earlier one. Small drawings are made once and then put at several spots with `scatter`. The two
 * tall popup scenes are exported by path in `files`, and the others go through `sharpPicture` into
 * `pictures`.
 */
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { sharpPicture } from "../../art/SvgPicture";
import { stroke } from "../../art/scenery/buildingParts";
import { glade } from "../../art/scenery/figureBackdrops";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo, house, stone } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { box, COLOR, flipped, mirrored, paint, scaled, verticalGradient } from "../../art/svg";

/**
 * The outlines use these two, but many points in between are plain numbers, so another size means
 * redrawing the clearing.
 */
const [WIDTH, HEIGHT] = [616, 276];

/**
 * A pad with three toes on its right, so the trail leads from left to right along the path.
 */
const pawPrint = draw(`
  dot #8A6A3A/45 0 0 6 3
  dot #8A6A3A/45 9 -3 2.4 1.4
  dot #8A6A3A/45 11 0 2.4 1.4
  dot #8A6A3A/45 9 3 2.4 1.4`);

/**
 * The blades are rooted at y 0 and grow upwards into negative y, so the spot given to `scatter` is
 * where the tuft touches the ground.
 */
const tuft = draw("line #3E7A48 3 M-7 -9L-2 0M0 -13L0 0M7 -9L2 0");

/** The squad's five pets stand on its path. */
function clearing() {
  // From back to front: sky, glow, mountains, meadow, house, path, and then what stands or is
  // printed on them. The path has to come before the paw prints, or it would hide them.
  const view = [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#6FB0A0", 35: "#D4E8C0", 60: "#F8F0C8" }),
    glow(350, 76, 220, 120, "#FFFBEA/90"),
    mountainRange("120 200 130, 300 150 86, 500 220 140", 170, { color: "#7CB094", haze: "#EAF0C8" }, 310),
    gradientShape(`M0 140Q160 122 330 132T${WIDTH} 124V${HEIGHT}H0Z`, { 0: "#B4D480", 100: "#4C8858" }),
    scaled(248, 138, 0.8, house({ levels: 1, width: 46, taper: 0, wall: "#C89858", roof: "#8A6A3A" })),
    gradientShape(
      `M0 214Q70 224 128 200T248 204T368 200T488 200T${WIDTH} 196V252Q548 274 488 252T368 254T248 254T128 252T0 268Z`,
      {
        0: "#F4E6BC",
        100: "#D8BC84",
      },
    ),
    scatter("8 246 1, 122 234 1, 240 240 1, 360 234 1, 480 240 1, 592 226 1", pawPrint),
    scatter("30 196 0.8, 150 184 0.7, 330 182 0.8, 470 180 0.7, 160 272 1, 300 274 0.9, 452 272 1", tuft),
    scatter("10 214 0.62, 606 206 0.62", bamboo("#2F7444")),
    scatter("14 274 0.7, 600 274 0.8", stone),
  ];
  // `flat` allows a layer to be a list of strings. The frame is drawn outside the clipped group so
  // that its stroke stays whole: 3 wide and centred 1.5 from the edge, it reaches from 0 to 3 and
  // covers the rim of the clip at 1.
  return `<clipPath id="clearing">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath><g clip-path="url(#clearing)">${view.flat().join("")}</g>
    ${box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3))}`;
}

/**
 * The grass starts 14 above GROUND, at 336, and the poles 30 above it, at 320. Both go down to the
 * bottom edge.
 */
const [SCENE_WIDTH, SCENE_HEIGHT, GROUND] = [606, 872, 350];

/** Its lower part may be stretched. The screen ties planks to the poles. */
const grove = popupScene(SCENE_HEIGHT, () => [
  glade(SCENE_WIDTH, GROUND).svg(),
  gradientShape(`M0 ${GROUND - 14}H${SCENE_WIDTH}V${SCENE_HEIGHT}H0Z`, { 0: "#68A462", 100: "#3E7A50" }),
  ...[16, 590].map((x) => {
    // The poles stand 16 from either side, as 606 - 590 is 16 too.
    const pole = `M${x} ${GROUND - 30}V${SCENE_HEIGHT}`;
    // One line is stroked three times, from wide to narrow. Of the ink, 20 wide, 3 remain visible
    // on each side of the green as an outline, and the thinnest stroke is the shine.
    return stroke(pole, COLOR.ink, 20) + stroke(pole, "#A8BC58", 14) + stroke(pole, "#DCE89A", 4);
  }),
  scatter(
    "60 750 1, 180 740 0.9, 420 746 1, 550 738 0.9, 52 862 1, 210 866 1.1, 396 860 1, 540 866 1.1",
    tuft,
  ),
]);

/** Of bamboo, tied to poles at both ends. */
const plank = (width: number, height: number) =>
  [
    box(width, height, 1.5, 8, paint(verticalGradient("#FFF6D6", "#EAD49C"), COLOR.ink, 3)),
    stroke(`M14 5V${height - 5}M${width - 14} 5V${height - 5}`, "#B8863E", 5),
    stroke(`M26 8H${width - 26}`, "#FFFFFF", 2.5, 0.8),
  ].join("");

/** Marks a free slot. */
const nest = draw(
  `dot ink/28 52 46 48 8
  shape straw-10 M8 22Q6 46 30 50L74 50Q98 46 96 22Z
  line straw-45 2.5 M18 34L40 42M34 44L66 46M60 38L86 33M26 28L48 34M72 44L88 38
  line straw+30 2.5 M22 40L34 34M48 40L70 35M78 30L90 28
  oval straw 52 22 45 12
  dot #5A3A20 52 23 35 8
  line straw+20 3 M20 27Q50 38 84 27
  line straw-30 2.5 M4 16L18 22M100 15L86 21M10 32L2 36M94 33L102 38`,
  { straw: "#D9A755" },
);

/** Marks a slot that isn't unlocked yet. */
const hurdle = draw(
  `dot ink/28 52 68 48 6
  rod cane 6 M8 24L96 24M8 50L96 50
  rod cane-12 7 M14 10L14 68M52 8L52 68M90 10L90 68
  line cane-40 2 M11 34L17 34M49 36L55 36M87 34L93 34`,
  { cane: "#B8A468" },
);

/**
 * Three patches of one colour, each smaller than the one before: the darkened one at the back, the
 * plain one, and the lightened one near the top, as if light fell from above. The colour is put
 * straight into the notation, with the shade added behind it.
 */
const leaves = (color: string) =>
  draw(`
  patch ${color}-25 M-70 14Q-84 -18 -50 -30Q-36 -62 0 -52Q40 -66 54 -32Q88 -22 72 14Q52 40 24 26Q0 46 -26 28Q-54 40 -70 14Z
  patch ${color} M-62 0Q-70 -20 -46 -28Q-32 -54 0 -46Q36 -56 48 -28Q74 -20 62 2Q40 16 20 4Q0 18 -22 4Q-46 14 -62 0Z
  patch ${color}+25 M-40 -24Q-26 -44 0 -40Q20 -46 34 -32Q10 -34 -4 -28Q-24 -28 -40 -24Z`);

/**
 * Left open at the top. The fill adds the closing Z itself, while the ink stroke goes without it
 * and so draws no line across the upper edge.
 */
const TRUNK =
  "M36 0V476Q30 532 0 548L106 572Q166 556 202 580L303 560L404 580Q440 556 500 572L606 548Q576 532 570 476V0";
/**
 * Nine grooves for the left half of the trunk; `mirrored` provides the right half.
 */
const bark = stroke(
  times(9, (i) => {
    // From 64 to 304, which is about the middle of the 606 wide scene.
    const x = 64 + 30 * i;
    // The remainders make the ends uneven without any randomness, so each run draws the same bark:
    // the first three grooves start at 150, 187 and 164. At the foot they bend outwards, by 20 for
    // the first and only 4 for the last, following the roots.
    return `M${x} ${150 + ((i * 37) % 60)}V${440 + ((i * 23) % 36)}Q${x} 520 ${x - 20 + 2 * i} 548`;
  }).join(""),
  "#3A2018",
  4,
  0.45,
);

/** The raised pets live in its trunk, which more of them make higher. */
const petTree = popupScene(626, () => [
  gradientShape("M0 0H606V626H0Z", { 0: "#BCE4A8", 40: "#F8F4C4", 80: "#9CCB7C" }),
  gradientShape("M0 500Q303 470 606 500V626H0Z", { 0: "#A8D070", 100: "#3E8452" }),
  gradientShape(`${TRUNK}Z`, { 0: "#5A3626", 50: "#8A5A3A", 100: "#5E3A28" }),
  stroke(TRUNK, COLOR.ink, 4),
  mirrored(SCENE_WIDTH, stroke("M46 100V476Q44 524 24 540", "#C08A58", 6, 0.8) + bark),
  glow(303, 300, 250, 240, "#FFD98A/40"),
  scatter("40 92 1.2, 160 96 1, 300 84 1.1, 440 96 1, 566 92 1.2", leaves("#3F8A4E")),
  scatter("-10 60 1.2, 100 56 1.3, 230 60 1.2, 370 60 1.2, 500 56 1.3, 616 60 1.2", leaves("#5CAA56")),
  scatter("40 14 1.4, 180 10 1.4, 320 14 1.4, 460 10 1.4, 580 14 1.4", leaves("#86C862")),
  scatter("20 616 1.1, 170 612 0.9, 440 614 1, 590 616 1.1", tuft),
  scaled(94, 606, 0.84, figureMarkup(pet("fox"))),
  scaled(514, 606, 0.8, flipped(figureMarkup(pet("rabbit")))),
]);

export const files = { "UI/Pet/grove.png": grove, "UI/Pet/tree.png": petTree };

/**
 * The nest and the hurdle are drawn around x 52, half of the width of 104 given here. Another
 * width would put them off centre.
 */
export const pictures = {
  petClearing: sharpPicture(WIDTH, HEIGHT, clearing),
  petNest: sharpPicture(104, 56, () => nest),
  petHurdle: sharpPicture(104, 76, () => hurdle),
  petPlank: sharpPicture(72, 60, plank, [28, 16, 28, 16]),
  petKind: sharpPicture(88, 40, () =>
    box(88, 40, 1, 19, paint(verticalGradient(COLOR.jadeLight, COLOR.jade))),
  ),
};
