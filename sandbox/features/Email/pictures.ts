/*
 * Draws the pictures of the mailbox as SVG: the scene above the list, the head of an opened mail
 * and the icons for a mail's state. Letters and the crane are drawn around (0, 0), so that the
 * scenes and icons can place, turn and scale them. `letter` is also used inside the crane's
 * drawing and in the letterhead, so changing its size affects all of these.
 */
import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, house, lanternPost, pine, stone } from "../../art/scenery/props";
import { box, COLOR, line, paint, place, scaled, turned } from "../../art/svg";

/** An old-fashioned upright letter around (0, 0), with a coloured `panel` for the name. */
export const letter = (panel: string) =>
  draw(`
    shape cream M-21 -31L21 -31L21 31L-21 31Z
    patch ${panel} M-9 -23L9 -23L9 23L-9 23Z
    line cream 2.5 M0 -16L0 -7M0 -1L0 4M0 10L0 16`);

/**
 * The sheet comes first, so that the envelope covers its lower end. The sheet reaches down to y 10
 * and the envelope begins at -4, which hides 14 units.
 */
const openLetter = draw(`
  shape white M-18 -34L18 -34L18 10L-18 10Z
  line #9C9286 2.5 M10 -27L10 -10M2 -27L2 -14M-6 -27L-6 -10
  shape #E4D2AC M-23 -4L23 -4L23 34L-23 34Z
  patch #B9907A M-9 3L9 3L9 27L-9 27Z`);

/** A crane with a letter. */
const messenger =
  draw(`
  shape snow M6 -6C2 -34 14 -62 44 -76C42 -64 46 -58 40 -48C44 -40 38 -32 34 -28C36 -18 28 -8 20 0Z
  line ink 3 M-34 12L-84 26L-92 22M-32 16L-78 36L-88 36
  shape #3A3F4A M-30 -4L-62 0L-52 8L-58 16L-28 16Z
  shape snow M-38 6C-26 -12 8 -14 28 -4C42 2 52 -8 62 -16C72 -24 86 -18 84 -8C74 -6 68 -2 60 6C48 20 30 24 6 24C-14 24 -30 18 -38 6Z
  shape snow M14 2C8 -30 -16 -60 -66 -66C-60 -58 -58 -54 -58 -48C-52 -44 -50 -38 -50 -32C-42 -28 -38 -22 -38 -16C-28 -10 -22 -2 -18 6Z
  patch #3A3F4A M-66 -66L-50 -61C-46 -44 -38 -28 -28 -10L-38 -16L-50 -32L-58 -48Z
  shape bronze M83 -15L110 -6L82 -7Z
  dot red 72 -19 7 4
  dot ink 75 -12 2.2 2.2
  line red 2.5 M100 -6L100 14`) +
  `<g transform="translate(98 36) rotate(10) scale(.72)">${letter("red")}</g>`;

/** At the top of the mailbox. */
function station(width: number, height: number) {
  const haze = "#F2E8CC";
  // From back to front. Some helpers return one string and others a list, so the entries are
  // flattened before they are joined.
  const view = [
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#6FAAAA", 55: "#DDE3C6", 100: "#FBE7BE" }),
    glow(236, 96, 150, 150, "#FFFBEA/85"),
    '<circle cx="236" cy="96" r="62" fill="#FFFDF0"/>',
    mountainRange("50 150 150, 380 130 120, 560 170 170", height, { color: "#8DB8B2", haze }, 57),
    mountainRange(
      "-6 130 110, 622 130 128",
      height + 6,
      { color: "#4F8F8A", haze, tree: pine("#2C5C58") },
      83,
    ),
    scatter("352 34 0.42, 392 52 0.3", crane),
    gradientShape(
      `M0 ${height - 14}Q200 ${height - 4} 350 ${height - 26}T${width} ${height - 34}V${height}H0Z`,
      {
        0: "#8DB565",
        100: "#35706A",
      },
    ),
    scaled(580, height - 24, 0.62, pine("#2F6A54")),
    scaled(494, height - 26, 1.05, house({ levels: 2, width: 62, taper: 16 })),
    scaled(388, height - 18, 0.62, lanternPost),
    scatter(`346 ${height - 10} 0.5, 560 ${height - 10} 0.6`, stone),
    place(196, 108, messenger),
  ];
  // The nearer mountains start at x -6 and reach 6 below the picture, so without this clip they
  // would run over the frame. The group below refers to it by its id.
  const clip = `<clipPath id="station">${box(width, height, 1, 12, "")}</clipPath>`;
  // Stays outside the clipped group and comes last, so that the view neither cuts nor covers it.
  const edge = box(width, height, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  return `${clip}<g clip-path="url(#station)">${view.flat().join("")}</g>${edge}`;
}

/** At the top of a mail's window. */
function letterhead(width: number, height: number) {
  const ink = { color: "#C9AB7B", haze: COLOR.paper };
  // Three peaks on each side leave a gap between x 176 and 380 for the letter, which stands at 274
  // when the width is 548. Their positions are fixed, so another width needs new ones.
  const peaks = mountainRange(
    "40 90 56, 112 110 84, 176 80 44, 380 80 40, 440 110 72, 506 80 52",
    height - 4,
    ink,
    21,
  );
  // The birds are 26 apart, and every second one flies 9 higher.
  const birds = times(3, (i) =>
    line(`M${318 + 26 * i} ${30 - 9 * (i % 2)}q6 -7 10 0q4 -7 10 0`, COLOR.paperEdge, 2.5),
  );
  // The letter is 62 high, so around y 54 it takes up 23 to 85 before the tilt and fits into the
  // height of 96.
  const sent = turned(width / 2, 54, 8, letter("red"));
  return `<g opacity=".8">${peaks.join("")}</g>${birds.join("")}${sent}`;
}

/**
 * The letters are moved to (40, 40), the middle of their 80 pixels. The tick is drawn in the
 * picture's own coordinates, around (24, 24), and needs no moving.
 */
export const pictures: Record<string, SvgPicture> = {
  mail_station: sharpPicture(616, 200, station),
  mail_closed: sharpPicture(80, 80, () => place(40, 40, letter("red"))),
  mail_open: sharpPicture(80, 80, () => place(40, 40, openLetter)),
  mail_taken: sharpPicture(48, 48, () => draw("oval #2E8F7C 24 24 21\nline cream 5 M14 25L21 32L34 17")),
};

/**
 * The key is the path of the image. The size given here is also what `letterhead` receives as its
 * width and height.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/EmailContent_bg.png": sharpPicture(548, 96, letterhead),
};
