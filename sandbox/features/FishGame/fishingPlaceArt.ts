/** Three places by day and by night, with the pier, boat or reef on which the angler stands. */

import { draw } from "../../art/figures/figureNotation";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { crane, house, lantern, pine, stone } from "../../art/scenery/props";
import { seededRandom } from "../../art/seededRandom";
import { line, place, scaled } from "../../art/svg";

const WIDTH = 720;
/** How far the pictures extend above and below the designed screen, in px. */
export const ABOVE = 400;
const BELOW = 40;
/**
 * 400 + 1280 + 40 = 1720 px. The paintings count y from the top of the designed screen and reach
 * from -400 to 1320, so whoever renders one must move it down by `ABOVE`.
 */
export const SEA = { width: WIDTH, height: ABOVE + 1280 + BELOW };

/**
 * Y coordinate where the water begins. Hulls and clouds at the horizon reach a few px below it,
 * and the water, which is painted after them, covers their lower edges.
 */
const HORIZON = 470;
/**
 * Y coordinate at which the small picture of a place begins: just above the mountains. The far island is drawn at the
 * scale `SMALL` there, so that its mountain isn't cut off.
 */
export const SKYLINE = 268;
/**
 * With this scale the far island shrinks towards the point where the horizon meets the right edge,
 * see `far`.
 */
export const SMALL = 0.58;

/** Colours at a time of day. */
interface Hour {
  /**
   * The keys are positions in the gradient, from 0 to 100.
   */
  sky: Record<number, string>;
  water: Record<number, string>;
  /** The sun or the moon. */
  orb: string;
  /**
   * By night "/55" is appended as the opacity, so a night's halo must be a plain colour without an
   * opacity of its own.
   */
  halo: string;
  rays: string;
  glitter: string;
  crest: string;
  /**
   * Opacities such as "/60" are appended to it, so it must be a plain colour too.
   */
  cloud: string;
  /**
   * The first pair paints the farther mountains, the second pair the nearer ones with trees. On
   * the far island's picture the second pair belongs to the island itself.
   */
  peaks: [far: string, haze: string, near: string, haze: string];
  leaf: string;
  isNight: boolean;
}

/**
 * `more` is spread last and replaces whole fields, so `peaks` must bring all four colours when it
 * is given.
 */
const day = (sky: Hour["sky"], water: Hour["water"], more: Partial<Hour> = {}): Hour => ({
  sky,
  water,
  orb: "#FFFBE8",
  halo: "#FFF3C0",
  rays: "#FFF6D0",
  glitter: "#FFF6D0",
  crest: "#E8FBF4",
  cloud: "#FFFFFF",
  peaks: ["#7FB4B4", "#FBE3B4", "#4A8C90", "#D8DCB4"],
  leaf: "#2C6A62",
  isNight: false,
  ...more,
});
/**
 * Works like `day`. The deep sea replaces only `cloud` here, which tints both the clouds of
 * `openSea` and its own cloud towers.
 */
const night = (sky: Hour["sky"], water: Hour["water"], more: Partial<Hour> = {}): Hour => ({
  sky,
  water,
  orb: "#F4F2DC",
  halo: "#C8DCF0",
  rays: "#A8C4E0/0",
  glitter: "#E8F0FF",
  crest: "#9CC4DC",
  cloud: "#7E9CC0",
  peaks: ["#2E4E70", "#6A88A8", "#1E3850", "#48688A"],
  leaf: "#16303E",
  isNight: true,
  ...more,
});

/** Position of the sun. The moon is 120 px higher. */
const ORB = { x: 452, y: 392 };

/**
 * Paints from back to front, since later SVG elements cover earlier ones. `beyond` is everything
 * between the sky and the water, such as mountains and sails. What stands in front of the water,
 * such as the pier, is appended by the caller.
 */
function openSea({ sky, water, orb, halo, rays, glitter, crest, cloud, isNight }: Hour, ...beyond: string[]) {
  // The fixed seed gives the same picture on every run. The waves and the reflection draw from
  // this one sequence, so one more call in the waves also shifts every strip of the reflection.
  const random = seededRandom(41);
  const { x, y } = ORB;
  const beams = times(16, (i) => {
    // Y grows downwards, so angles from pi to almost 2 pi fan out over the upper half. The last
    // beam, i = 15, is about 174° from the first. Each beam is 0.09 rad wide, about 5°.
    const angle = Math.PI + (i * Math.PI) / 15.5;
    const at = (turn: number) =>
      `${(x + Math.cos(turn) * 1000).toFixed(0)} ${(y + Math.sin(turn) * 1000).toFixed(0)}`;
    return `M${x} ${y}L${at(angle - 0.045)}L${at(angle + 0.045)}Z`;
  });
  const waves = times(16, (i) => {
    // The square term makes the rows crowd at the horizon and spread towards the viewer: i = 0
    // gives 486, i = 15 about 1240.
    const top = HORIZON + 16 + 2.95 * i * i + 6 * i;
    // Grows with the distance below the horizon and isn't capped at 1: the last row has about
    // 1.54, which makes its `width` about 265 px instead of 39 in the first row.
    const near = (top - HORIZON) / 500;
    const width = 34 + 150 * near;
    let d = "";
    // Starting at a random distance left of the picture keeps the rows from beginning in one
    // column. The loop ends because `at` grows by a positive length in each round.
    for (let at = -random() * width; at < WIDTH; ) {
      const long = width * (0.6 + random() * 0.9);
      // About 28 of 100 crests are left out, so that the rows look irregular. A crest is a
      // crescent: one curve runs right with a high bend, the other returns with a flatter one.
      if (random() < 0.72)
        d += `M${at.toFixed(0)} ${top.toFixed(0)}q${(long / 2).toFixed(0)} ${(-7 - 16 * near).toFixed(0)} ${long.toFixed(0)} 0q${(-long / 2).toFixed(0)} ${(-2 - 8 * near).toFixed(0)} ${(-long).toFixed(0)} 0Z`;
      // Leaves a gap of 0.3 crest lengths, also after a crest that was left out.
      at += long * 1.3;
    }
    return `<path d="${d}" fill="${crest}" fill-opacity="${(0.2 + 0.22 * near).toFixed(2)}"/>`;
  });
  const reflection = times(70, () => {
    // The exponent below 1 moves the strips towards the viewer: 0.5 becomes about 0.57.
    const near = random() ** 0.8;
    const wide = (8 + 46 * near) * (0.5 + random());
    // Half the width is subtracted to centre the strip. The strips' centres scatter over 60 px at
    // the horizon and over 300 px at `near` = 1, so the reflection fans out below the orb.
    const left = x + (random() - 0.5) * (60 + 240 * near) - wide / 2;
    return `<rect x="${left.toFixed(0)}" y="${(HORIZON + 4 + near * 420).toFixed(0)}" width="${wide.toFixed(0)}" height="${(2 + 5 * near).toFixed(1)}" rx="3" fill="${glitter}" fill-opacity="${(0.75 - near * 0.45).toFixed(2)}"/>`;
  });
  const clouds = `patch ${cloud}/60 M40 250C60 232 90 236 100 246C118 230 150 236 158 250C176 250 186 258 188 264L20 264C22 256 30 250 40 250ZM560 226C576 212 600 216 610 224C626 212 650 218 656 228C672 230 680 236 682 242L542 242C544 234 550 228 560 226Z
    patch ${cloud}/45 M430 40C452 20 486 24 498 36C516 18 556 24 566 42C590 42 602 52 606 60L402 60C406 48 416 42 430 40ZM-20 -110C6 -134 50 -130 64 -114C84 -136 128 -130 138 -108C164 -108 176 -96 180 -86L-40 -86C-38 -100 -32 -108 -20 -110Z`;
  // The sky reaches 10 px below the horizon, so no gap can show where the water begins. Stars take
  // the place of the beams by night. The moon is smaller than the sun, with a radius of 50 instead
  // of 76, and its glow stays at the sun's position, 120 px lower.
  return [
    gradientShape(`M0 ${-ABOVE}H${WIDTH}V${HORIZON + 10}H0Z`, sky),
    isNight
      ? place(0, -ABOVE, stars(WIDTH, ABOVE + 330, 130))
      : `<path d="${beams.join("")}" fill="${rays}" fill-opacity=".2"/>`,
    glow(x, y, isNight ? 220 : 330, isNight ? 200 : 300, isNight ? `${halo}/55` : halo),
    `<circle cx="${x}" cy="${isNight ? y - 120 : y}" r="${isNight ? 50 : 76}" fill="${orb}"/>`,
    draw(clouds),
    ...beyond,
    gradientShape(`M0 ${HORIZON}H${WIDTH}V${1280 + BELOW}H0Z`, water),
    ...reflection,
    ...waves,
  ].join("");
}

/**
 * (x, y) lies in the middle of the hull, which reaches 16 units down. At 468 and size 0.6 it ends
 * at 477.6, so the water hides its lowest part.
 */
const sail = (x: number, y: number, size: number) =>
  scaled(
    x,
    y,
    size,
    draw(
      "patch #5A3A2A M-44 0L44 0L30 16L-30 16Z\npatch #FFF6E0 M-4 -4L-4 -84C-40 -70 -46 -30 -40 -4ZM4 -4L4 -78C30 -60 40 -30 38 -4Z",
    ),
  );

/**
 * `y` is the top of the post, and the pale ellipse lies around its foot: 822 with a height of 62
 * meets the water at 884.
 */
const post = (x: number, y: number, height: number) =>
  `<ellipse cx="${x}" cy="${y + height}" rx="26" ry="7" fill="#E8FBFF" fill-opacity=".5"/>` +
  draw(`shape #7A4C30 M${x - 13} ${y}L${x + 13} ${y}L${x + 12} ${y + height}L${x - 12} ${y + height}Z
    line #4E2E20 3 M${x + 4} ${y + 16}L${x + 4} ${y + height - 12}`);

/**
 * The origin is at the middle of the bottom, so that the basket can be set on a surface. The fish
 * come first, because the front of the basket must hide their lower ends.
 */
const basket = draw(`
  shape #F0A02C M-20 -54C-30 -66 -26 -82 -14 -84C-4 -78 -4 -62 -8 -52Z
  shape #9AB6E8 M6 -52C4 -70 14 -82 26 -80C32 -70 28 -58 20 -50Z
  shape #C8924E M-38 -52L38 -52L30 0Q0 6 -30 0Z
  line #8A5A2C 3 M-36 -38L36 -38M-33 -22L33 -22M-31 -8L31 -8M-18 -50L-14 2M0 -50L0 3M18 -50L14 2
  shape #E0B070 M-42 -60L42 -60L40 -48L-40 -48Z`);

/**
 * The order builds the depth: shadow, two long posts, then the deck, which hides their tops at 822
 * behind its front edge from 808 to 832. The short post and the basket come last, as they stand on
 * the planks. The deck starts at x = -10, so its left end lies outside the picture.
 */
const pier = () =>
  [
    `<path d="M0 862H330L300 892H0Z" fill="#0C3A4C" fill-opacity=".4"/>`,
    post(60, 822, 62),
    post(292, 822, 58),
    draw(`shape #9A683E M-10 808L338 808L338 832L-10 832Z
      shape #C89258 M-10 770L318 770L342 810L-10 810Z
      line #8A5A34 3 M-10 783L324 783M-10 796L332 796M70 770L66 810M170 770L176 810M262 770L276 810
      line #FFE2A8/70 3 M-8 773L316 773`),
    post(318, 764, 24),
    line("M307 778h22M307 786h22", "#E8D0A0", 4),
    scaled(44, 792, 0.95, basket),
  ].join("");

/** Of the boat on the deep sea. */
const bow = () =>
  [
    `<path d="M0 884H380Q340 910 0 912Z" fill="#062436" fill-opacity=".5"/>`,
    draw(`shape #8A4A34 M-10 806L360 790C344 838 318 872 290 892L-10 892Z
      patch #B4634A/70 M-10 812L352 797L346 812L-10 828Z
      line #5A2A20 3 M-10 846L330 834M-10 872L308 864
      shape #C89258 M-10 768L300 768L362 782L360 800L-10 812Z
      line #8A5A34 3 M-10 782L330 780M-10 796L350 790M64 769L62 808M160 769L164 804M250 769L266 799
      line #FFE2A8/70 3 M-8 771L298 771
      rod wood 8 M346 790L372 700
      line #E8D0A0 5 M-6 900C60 906 200 904 296 892`),
    scaled(366, 698, 0.62, lantern),
    draw(`shape #D8B478 M10 792C6 778 20 768 40 768C62 768 74 778 70 792C62 800 18 800 10 792Z
      line #9A7434 3 M18 784Q40 776 62 784M16 790Q40 784 64 790
      oval #8A5A34 40 778 10 4`),
    `<path d="M280 894q40 -16 86 -2q-40 14 -86 2Z" fill="#E8FBFF" fill-opacity=".6"/>`,
  ].join("");

/**
 * The pale ellipse comes first and shows only where it sticks out around the rock. The lit top and
 * the dark sides are patches over one outline, followed by the cracks, the green fringe and the
 * small sea creatures.
 */
const reef = () =>
  [
    `<ellipse cx="186" cy="880" rx="226" ry="24" fill="#E8FBFF" fill-opacity=".5"/>`,
    draw(`shape #7A7468 M334 876L342 842L364 828L390 836L408 858L402 878Z
      patch #B4AC98 M346 844L364 832L386 840L370 852Z
      shape #6E685E M-20 786L24 766L74 774L124 762L190 770L252 760L306 772L340 800L356 846L336 876L280 888L-20 888Z
      patch #C8BCA0 M-20 790L24 770L74 778L124 766L190 774L252 764L302 776L326 800L262 812L196 800L130 814L66 802L-20 812Z
      patch #8E8674 M-20 816L66 806L90 842L58 886L-20 886ZM130 818L196 804L222 838L196 886L140 886L112 850Z
      line #4A443C 3 M66 804L90 842L58 884M196 802L222 838L198 884M326 802L300 840L318 878
      patch #5FA88A/85 M-20 872C20 862 50 876 96 868C150 858 210 874 262 866C300 860 326 866 346 860L336 876L280 886L-20 886Z
      shape #F08A5A M32 782L40 768L48 782L64 782L52 792L56 806L40 798L26 806L30 792L18 782Z
      dot #FFD9A8 40 788 4 3
      rod #3F9A6A 4 M84 776C78 762 86 754 80 742M92 778C94 764 102 760 102 748
      shape #F07A7A M296 778C298 758 292 750 280 746C272 740 276 726 286 728C292 730 292 740 298 742C302 730 300 718 308 714C318 714 316 728 312 742C322 740 324 728 332 730C340 736 332 750 322 756C312 762 312 770 314 780Z`),
  ].join("");

/**
 * The farther range must come before the nearer one, so that it is covered by it. The cranes fly
 * only by day; the empty string by night adds nothing when the parts are joined. The pier is
 * appended after the whole sea and so stands in front of the waves.
 */
const near = (hour: Hour) =>
  openSea(
    hour,
    ...mountainRange(
      "40 190 170, 160 150 96, 640 210 190, 560 130 84",
      484,
      { color: hour.peaks[0], haze: hour.peaks[1] },
      211,
    ),
    ...mountainRange(
      "-14 200 160, 724 190 150",
      492,
      { color: hour.peaks[2], haze: hour.peaks[3], tree: pine(hour.leaf) },
      260,
    ),
    scaled(640, 424, 0.42, house({ levels: 3, width: 60, taper: 8, wall: "#B4533A", roof: "#35505A" })),
    hour.isNight ? "" : scatter("250 324 0.7, 296 300 0.5, 214 294 0.42", crane),
    sail(316, 468, 0.6),
  ) + pier();

/**
 * Three overlapping layers with different opacities. Their flat bottoms at 476 are below the
 * horizon and vanish behind the water.
 */
const cloudTowers = (color: string) =>
  draw(`
    patch ${color}/70 M-20 476C-30 440 0 420 22 424C20 380 64 356 92 376C104 330 170 330 178 376C214 366 236 396 224 424C252 424 268 450 258 476Z
    patch ${color}/85 M-20 476C-26 452 -4 438 16 442C16 410 54 396 76 412C92 380 140 382 148 414C178 410 194 432 186 450C206 452 216 464 212 476Z
    patch ${color}/60 M560 476C552 448 576 430 598 436C602 396 648 386 664 412C684 392 726 400 740 430L740 476Z`);

/**
 * The sail at scale 0.34 looks farther away than the one at 0.5. The bow comes after the sea, as
 * it is in the foreground.
 */
const deep = (hour: Hour) =>
  openSea(hour, cloudTowers(hour.cloud), sail(330, 470, 0.34), sail(610, 472, 0.5)) + bow();

/**
 * Uses the coordinates of the whole picture at full size. Only `far` scales it, as one piece, so
 * that the mountain, the beach and the house keep their places relative to each other.
 */
const island = ({ peaks, leaf, cloud }: Hour) =>
  mountainRange(
    "596 300 214, 700 190 130, 500 150 70",
    480,
    { color: peaks[2], haze: peaks[3], tree: pine(leaf) },
    77,
  ).join("") +
  draw(`patch ${cloud}/70 M590 262C580 244 596 228 612 234C618 212 648 214 650 234C668 232 674 252 660 260C640 270 606 272 590 262Z
    patch #FFFBEA/85 M586 300L594 340L588 400L600 470L612 470L604 400L608 340L602 300Z
    patch #F2D9A0 M430 478C480 462 560 468 620 464C680 462 720 466 740 470L740 484L430 484Z`) +
  scaled(520, 470, 0.3, house({ levels: 1, width: 60, taper: 0, wall: "#C9A468", roof: "#6E5A34" }));

/**
 * The shift by `1 - size` keeps the point (720, 470) fixed, so a smaller island still touches the
 * right edge and the horizon. With 0.58 the shift is 302.4 and 197.4, and 302.4 + 720 * 0.58 is
 * 720 again. A size of 1 shifts nothing.
 */
const far = (hour: Hour, size = 1) =>
  openSea(
    hour,
    ...mountainRange("60 170 90, 160 120 54", 480, { color: hour.peaks[0], haze: hour.peaks[1] }, 19),
    scaled(WIDTH * (1 - size), HORIZON * (1 - size), size, island(hour)),
    hour.isNight ? "" : scatter("240 330 0.6, 290 300 0.44, 380 250 0.36", crane),
  ) +
  reef() +
  scatter("404 866 0.5, 640 640 0.5", stone);

const DAWN = { 0: "#2F7EA4", 24: "#3F93B4", 58: "#8CC9C4", 84: "#FCE6B0", 100: "#FFD894" };
const NIGHT = { 0: "#0A1426", 40: "#12233E", 75: "#2C4A70", 100: "#7C98B4" };

/** By fishing place. `island` is the scale of the far island. */
export const SEAS: Record<number, { day: (island?: number) => string; night: () => string }> = {
  1: {
    // The paintings are functions, so that one is built only when a picture asks for it. This
    // place has no island and ignores the scale, which lets callers pass it for every place.
    day: () =>
      near(
        day(DAWN, {
          0: "#FBE0A0",
          5: "#A8D2BC",
          18: "#4FA9AE",
          45: "#2A8398",
          75: "#17596F",
          100: "#0E3A50",
        }),
      ),
    night: () =>
      near(night(NIGHT, { 0: "#8CA8C0", 6: "#4A6E90", 30: "#24486A", 70: "#14304C", 100: "#0A1C30" })),
  },
  2: {
    day: () =>
      deep(
        day(
          { 0: "#1F5E9C", 40: "#4A94C8", 80: "#BFE0EA", 100: "#FFF0CC" },
          { 0: "#DCEFE8", 6: "#6FB4CC", 26: "#2E7CA8", 60: "#16507C", 100: "#0A2E50" },
        ),
      ),
    night: () =>
      deep(
        night(
          { 0: "#0C0E28", 45: "#1C2048", 80: "#3E4A80", 100: "#8A88B4" },
          { 0: "#7C86B0", 8: "#3E4C80", 35: "#1E2C58", 100: "#080E26" },
          { cloud: "#6A74A8" },
        ),
      ),
  },
  3: {
    // Without an argument `size` is undefined, and the default of `far` draws the island at full
    // size.
    day: (size) =>
      far(
        day(
          { 0: "#2E8CB0", 45: "#6CC0CC", 82: "#D8F0DC", 100: "#FFF3D0" },
          { 0: "#E8F6DC", 6: "#9CE0D0", 26: "#3FBFC0", 60: "#1E8CA4", 100: "#0E5674" },
          { peaks: ["#8CC4C0", "#E4F2D8", "#4A9A7C", "#CFE6BC"], leaf: "#2A7A50" },
        ),
        size,
      ),
    // Takes no scale, since the small picture in the list of places is painted by day.
    night: () =>
      far(
        night(
          { 0: "#081A2C", 45: "#10344C", 80: "#2A6274", 100: "#84B4B0" },
          { 0: "#8CBCB8", 8: "#3C7C8C", 35: "#1A5066", 100: "#08222F" },
          { peaks: ["#2A5A6A", "#6A9CA4", "#173E48", "#3F6E74"] },
        ),
      ),
  },
};
