/*
 * Draws the pictures of the skill screens as SVG. Small helpers return pieces of markup, and
 * `sharpPicture` or `popupScene` gets a function that puts them together. Within a picture the
 * order is the depth: what comes later covers what came before, so moving a line can hide a shape.
 * The results leave in two groups, `files` by path and `pictures` by name.
 */
import { sharpPicture } from "../../art/SvgPicture";
import { stroke as drawn, flat, solid } from "../../art/scenery/buildingParts";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { box, COLOR, disc, line, mix, paint, place, QUALITY, ring, verticalGradient } from "../../art/svg";

/**
 * Makes an entry for each colour in `QUALITY`, numbered from 1 because qualities start there: the
 * colour at index 0 becomes `skillRing_1`. A colour added to `QUALITY` therefore adds a ring and a
 * brush stroke too.
 */
const byQuality = <Value>(name: string, make: (color: string) => Value) =>
  Object.fromEntries(QUALITY.map((color, i) => [`${name}_${i + 1}`, make(color)]));

/**
 * Both states of the auto switch use this shape and differ only in `style`, so they can replace
 * each other without a shift.
 */
const pill = (style: string) => sharpPicture(64, 38, () => box(64, 38, 1, 18, style));

/** Behind the name of a skill that a hero casts. */
const stroke = (color: string) =>
  `<path d="M6 10Q2 20 7 32Q60 38 112 33L134 30L120 26L135 20L119 16L131 9Q70 2 6 10Z" ${paint(verticalGradient(mix(color, COLOR.ink, 0.05), mix(color, COLOR.ink, 0.45)), "none")} opacity=".92"/>`;

/** Behind the equipped skills, and behind the one in `SkillUpgradeView`. `x`: centre of the magic circle. */
function night(width: number, height: number, x: number) {
  // The circles are centred at half the height, which is 110 in a picture 220 high. Those with
  // radii of 112, 150 and 164 reach beyond the edge, and the clip path below cuts them off.
  const y = height / 2;
  // "none" draws an unbroken line; "3 9" draws dashes of 3 with gaps of 9.
  const circle = (radius: number, dashes = "none") =>
    disc(x, y, radius, `${paint("none", COLOR.jadeLight)} stroke-dasharray="${dashes}" opacity=".22"`);
  // The places come from the index and not from chance, so the sky is the same each time it is
  // drawn. With a height of 220, star 0 is at (11, 7) and star 1 at (48, 60) with radius 1.3. The
  // remainders keep the centres within the width and out of the lowest 50 units, where the hills
  // are.
  const stars = Array.from({ length: 46 }, (_, i) =>
    disc(
      (i * i * 37 + 11) % width,
      (i * 53 + 7) % (height - 50),
      0.8 + (i % 3) * 0.5,
      `fill="${COLOR.cream}" opacity=".5"`,
    ),
  );
  // One repeat of the three curves moves 84 + 58 + 62 = 204 to the right and -8 - 2 + 10 = 0 in
  // height, so repeats join without a step. Four of them span 816: from -60 the ridge reaches 756,
  // from -170 it reaches 646. A picture wider than 646 would need more repeats.
  const hills = (top: number, from: number, color: string) =>
    `<path d="M${from} ${height}V${top}${"q40 -58 84 -8q26 -34 58 -2q30 26 62 10".repeat(4)}V${height}Z" fill="${color}"/>`;
  // From back to front: sky, stars, circles, hills. The lower, darker ridge comes last because it
  // is the nearest.
  const body =
    box(width, height, 0, 0, `fill="${verticalGradient("#16233A", "#35636B")}"`) +
    stars.join("") +
    circle(96) +
    circle(112, "3 9") +
    circle(150, "46 14") +
    circle(164) +
    hills(height - 44, -60, "#24485A") +
    hills(height - 8, -170, "#182F3E");
  // The frame comes after the clipped group and outside it, so it lies over the edge of the scene
  // and isn't clipped itself.
  return sharpPicture(
    width,
    height,
    () =>
      `<clipPath id="night">${box(width, height, 1, 14, "")}</clipPath><g clip-path="url(#night)">${body}</g>` +
      box(width, height, 1.5, 14, paint("none", COLOR.bronzeDark, 3)),
  );
}

/** A manual on a desk, seen from above, whose title is being written. */
const manual = () => [
  gradientShape("M0 0H606V420H0Z", { 0: "#A8683C", 100: "#6A3C26" }),
  drawn("M0 74H606M0 168H606M0 262H606M0 356H606", "#4A2620", 2.6, 0.6),
  drawn("M40 120Q90 112 150 122M430 306Q500 298 570 310M60 396Q130 388 200 398", "#4A2620", 2, 0.4),
  glow(303, 190, 360, 210, "#FFE0A0/60"),
  flat("M70 84H552V306H70Z", COLOR.ink, 0.35),
  solid("M62 76H540V294H62Z", "#FFF9E8", "#D8C49A"),
  drawn("M70 286H532M70 280H532", "#A8845A", 1.6),
  solid("M56 68H534V276H56Z", "#F0CF92", "#C9985A"),
  drawn("M84 70V274", COLOR.ink, 3) + drawn(times(5, (i) => `M56 ${92 + i * 40}H84`).join(""), "#B8321E", 3),
  solid("M112 118H508V226H112Z", "#2E5A7A", "#1C3850", 2.4),
  drawn("M120 126H500V218H120Z", "#FFD98A", 2),
  place(
    556,
    318,
    drawn("M0 0L-74 -118", COLOR.ink, 13) + drawn("M0 0L-74 -118", "#E0B070", 7),
    solid("M-84 -150Q-92 -128 -82 -114L-68 -122Q-68 -138 -84 -150Z", "#6A4A3A", "#1C1418", 2.6),
  ),
  place(
    66,
    352,
    solid("M-44 -30H44V34H-44Z", "#5E6A72", "#333C46"),
    solid("M-34 -20H34V24H-34Z", "#15181E", "#2A2E3A", 2.4),
    glow(-8, -6, 18, 8, "#8FA3B8/60"),
  ),
];

/**
 * `y` is the middle of the roller. The light bar is longer than the dark one by 18 on both sides,
 * so its ends stick out as knobs. Rollers have to be drawn after the paper, whose upper and lower
 * edges they cover: the one at 504 spans 491 to 517, and the paper ends at 496.
 */
const roller = (y: number) =>
  solid(`M8 ${y - 8}H598V${y + 8}H8Z`, "#FFE19A", "#84501F") +
  solid(`M26 ${y - 13}H580V${y + 13}H26Z`, "#8E4A34", "#4A2020");

/** Hangs in the study at night. More skills make it longer. */
const hangingScroll = () => [
  gradientShape("M0 0H606V626H0Z", { 0: "#2A2450", 60: "#4A3A6E", 100: "#3A2A50" }),
  disc(303, 70, 190, paint(verticalGradient("#3E6EA0", "#C8DCE0"), "#1A1434", 12)),
  disc(390, 44, 46, 'fill="#FFFBE0"'),
  glow(390, 44, 110, 100, "#FFFBE0/60"),
  glow(70, 480, 200, 190, "#FFC060/75"),
  flat("M44 130H576V500H44Z", "#120E28", 0.45),
  solid("M36 120H570V496H36Z", "#3A9490", "#1C5462"),
  drawn("M46 124V492M560 124V492", "#F0C878", 4) + drawn("M54 124V492M552 124V492", "#F0C878", 1.6),
  glow(303, 290, 220, 200, "#8FF0E0/30"),
  gradientShape("M0 512H606V626H0Z", { 0: "#B0704A", 100: "#5A3226" }),
  drawn("M0 512H606", COLOR.ink, 4) + drawn("M0 520H606", "#F0B880", 4, 0.7),
  flat("M30 512H576V526H30Z", COLOR.ink, 0.35),
  roller(118),
  roller(504),
  place(
    84,
    590,
    flat("M-40 4Q0 -10 40 4Q0 18 -40 4Z", COLOR.ink, 0.35),
    solid("M-34 0L-26 -14H26L34 0Z", "#FFE19A", "#84501F"),
    solid("M-14 -12V-74H14V-12Z", "#FFF3D9", "#E8B48A"),
    glow(0, -96, 90, 90, "#FFD070/90"),
    solid("M0 -124C18 -102 16 -80 0 -78C-16 -80 -18 -100 0 -124Z", "#FFE08A", "#F2603A", 2.6),
  ),
  place(
    516,
    588,
    solid("M-50 -26H40L50 10H-60Z", "#5E6A72", "#333C46"),
    solid("M-40 -20H32L38 2H-48Z", "#15181E", "#2A2E3A", 2.4),
    drawn("M-6 -8L44 -72", COLOR.ink, 10) + drawn("M-6 -8L44 -72", "#E0B070", 5),
  ),
];

/**
 * The heights match the backgrounds that the scenes paint, 420 and 626. Change both together.
 */
export const files = {
  "UI/SkillEquip/naming.png": popupScene(420, manual),
  "UI/SkillEquip/hangingScroll.png": popupScene(626, hangingScroll),
};

/**
 * In `skillSky` the magic circle is in the middle, at half of 616. In `skillSkySmall` it is on the
 * left, at 104 of 548.
 */
export const pictures = {
  skillSky: night(616, 220, 308),
  skillSkySmall: night(548, 220, 104),

  // Skill buttons in a fight, and the brush strokes behind announced skill names. Empty slots in other screens also
  // show `skillPlus`.
  ...byQuality("skillRing", (color) =>
    sharpPicture(
      64,
      64,
      () =>
        ring(32, 32, 30.5, "none") +
        disc(32, 32, 26.5, paint(verticalGradient(mix(color, COLOR.ink, 0.2), mix(color, COLOR.ink, 0.62)))),
    ),
  ),
  skillSocket: sharpPicture(64, 64, () =>
    disc(32, 32, 29, paint(verticalGradient("#1E1214", COLOR.lacquerDark), COLOR.lacquerLight)),
  ),
  skillPlus: sharpPicture(28, 28, () => line("M14 4V24M4 14H24", COLOR.bronzeLight, 5)),
  skillShade: sharpPicture(54, 54, () => disc(27, 27, 26.5, `fill="${COLOR.night}" opacity=".58"`)),
  skillGlow: sharpPicture(64, 64, () => disc(32, 32, 28.5, paint("none", "#FFF6C8", 5))),
  skillAuto_on: pill(paint(verticalGradient(COLOR.jadeLight, COLOR.jade))),
  skillAuto_off: pill(paint(COLOR.night, COLOR.bronze)),
  ...byQuality("speak_rank", (color) => sharpPicture(136, 40, () => stroke(color))),
};
