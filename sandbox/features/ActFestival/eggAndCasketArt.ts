/** The backgrounds extend above and below the designed screen of 720 x 1280, for tall phones. */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { GIFT_ART } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { leaning } from "../../art/scenery/noticeBoard";
import { lantern, maple, pine } from "../../art/scenery/props";
import { box, COLOR, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { herbs, parcels } from "./stallArt";

/**
 * The lanterns don't follow the rope by themselves; `places` must put them on it. A rope from y =
 * -20 with its control point at y = 20 passes y = 0 in the middle, where its lanterns hang.
 */
const festoon = (rope: string, places: string) => line(rope, "#2A1A1C", 3) + scatter(places, lantern);

/**
 * What differs between the egg game backgrounds; `drawEggGame` holds the layout they share.
 */
interface EggGameScene {
  sky: Record<number, string>;
  ground: Record<number, string>;
  /**
   * Must be a plain colour without opacity, because `/50` and `/55` are appended to it.
   */
  light: string;
  /**
   * The bottom colour needs six hex digits: `55` is appended as its alpha for the inner oval,
   * which makes it one third opaque.
   */
  cloth: [top: string, bottom: string];
  /** Woven into the cloth. */
  leaf: string;
  /**
   * Drawn between sky and ground, so the ground covers whatever reaches below its edge at about y
   * = 350.
   */
  above: string;
  /** Lying on the cloth beside the eggs. */
  strewn: string;
  /**
   * A `behind` given here would be replaced by the mallet.
   */
  keeper: Parameters<typeof hero>[0];
}

/**
 * The rod ends at y = -84, inside the head, which spans -128 to -74, so no gap shows between them.
 */
const MALLET = `mallet: arm_far -4 48 106
  rod wood+15 8 M0 36L0 -84
  solid #F6C040 M-46 -128L46 -128L46 -74L-46 -74Z
  shape bronze M-56 -132L-40 -132L-40 -70L-56 -70ZM40 -132L56 -132L56 -70L40 -70Z
  line #FFF0A8 4 M-30 -116L30 -116`;

/** The screen adds a speech bubble beside the figure. */
const withMallet = (keeper: EggGameScene["keeper"]) =>
  scaled(112, 452, 0.98, figureMarkup(unarmed(hero({ ...keeper, behind: MALLET }))));

const NIGHT: EggGameScene = {
  sky: { 0: "#141C38", 60: "#2A2A52", 100: "#5A3A5A" },
  ground: { 0: "#7A3A3A", 30: "#5E2A34", 100: "#2E171E" },
  light: "#FFB060",
  cloth: ["#C8463A", "#7E2028"],
  leaf: draw("patch #F6C86A/60 M0 -12C8 -7 8 6 0 12C-8 6 -8 -7 0 -12Z"),
  above: stars(720, 300, 50),
  strewn: "",
  keeper: { style: "strawhat", robe: "#56744A", sash: "#C9702E" },
};

/** Its centre is at (70, 74). */
const MAPLE_LEAF =
  "M46 74C54 62 60 68 64 44C68 68 76 62 94 60C84 72 92 74 100 88C84 84 84 92 72 90L70 106L66 106L66 90C54 94 52 84 40 88C50 80 42 78 46 74Z";
/**
 * Shifts the leaf so that its centre lies at the origin; at size 0.34 the shift is -23.8 and
 * -25.16. Without it, the leaves woven into the cloth would turn about a point outside their
 * middle.
 */
const leafOf = (color: string, size = 0.34) =>
  scaled(-70 * size, -74 * size, size, draw(`patch ${color} ${MAPLE_LEAF}`));
/**
 * The arrow function is needed: passing `leafOf` itself to `map` would hand it the index as
 * `size`, giving 0 for the first leaf and 1 for the second.
 */
const [RED, GOLD] = ["#D5452D", "#F6B24A"].map((color) => leafOf(color));

/**
 * Two of the maples stand at x = -10 and 736, just outside the width of 720, so they frame the
 * scene from its edges.
 */
const DUSK: EggGameScene = {
  sky: { 0: "#5A4A6E", 55: "#B0627A", 100: "#FFB87A" },
  ground: { 0: "#9A6A4A", 30: "#7A4E42", 100: "#3A2630" },
  light: "#FFD890",
  cloth: ["#3E8478", "#1E4A4C"],
  leaf: leafOf("#F6C86A/70", 0.36),
  above: scatter("-10 400 1.5, 736 404 1.6", maple("#D5502E")) + scatter("130 372 0.5", maple("#E8863A")),
  strewn:
    scatter("130 470 1.3, 610 520 1.5, 96 820 1.7, 268 934 1.4, 640 850 1.6", RED) +
    scatter("560 428 1.2, 70 610 1.4, 500 950 1.6, 664 700 1.3", GOLD),
  keeper: { style: "braid", isWoman: true, robe: "#B4432E", sash: "#F6B24A", hair: "#4A2E22" },
};

/** The screen places the golden eggs on the cloth. */
function drawEggGame({ sky, ground, light, cloth, leaf, above, strewn, keeper }: EggGameScene) {
  // Sixteen leaves at steps of 22.5 degrees around the cloth's centre. Their radii of 310 and 288
  // lie between those of the two golden rings, 288 by 266 and 332 by 310.
  const woven = times(16, (i) => {
    const angle = (i * Math.PI) / 8;
    const [x, y] = [360 + Math.cos(angle) * 310, 690 + Math.sin(angle) * 288];
    // The extra 90 degrees turn the leaf's top outwards: the first leaf sits to the right of the
    // centre at (670, 690), and a quarter turn points it to the right.
    return `<g transform="translate(${x.toFixed(0)} ${y.toFixed(0)}) rotate(${i * 22.5 + 90})">${leaf}</g>`;
  });
  const oval = (rx: number, ry: number, attributes: string) =>
    `<ellipse cx="360" cy="690" rx="${rx}" ry="${ry}" ${attributes}/>`;
  // Later entries cover earlier ones. The sky runs down to 420 behind the ground so that no gap
  // shows at the curved horizon, and the keeper comes before the cloth, whose upper edge at y =
  // 690 - 328 = 362 then hides the lower part of the figure.
  return [
    gradientShape("M0 -180H720V420H0Z", sky),
    above,
    glow(360, 380, 460, 160, `${light}/50`),
    gradientShape("M0 352Q360 330 720 352V1500H0Z", ground),
    glow(360, 690, 420, 400, "#FFC060/45"),
    glow(120, 330, 190, 150, `${light}/55`),
    withMallet(keeper),
    `<ellipse cx="360" cy="704" rx="352" ry="330" fill="#1A0C12" fill-opacity=".45"/>`,
    oval(350, 328, paint(verticalGradient(...cloth), COLOR.ink, 4)),
    oval(332, 310, paint("none", "#F0C05A", 4)),
    oval(288, 266, paint(`${cloth[1]}55`, "#F0C05A", 2)),
    ...woven,
    strewn,
    festoon("M-10 -20Q360 20 730 -20", "344 0 0.6, 410 0 0.6"),
    festoon("M-10 130Q160 190 340 150", "70 154 0.44"),
  ];
}

export const eggGameBackground = () => drawEggGame(NIGHT);
export const autumnEggGameBackground = () => drawEggGame(DUSK);

/**
 * Heights of the boards. The glows behind them at 470, 680 and 890 are written separately and must
 * be moved along with them.
 */
const SHELVES = [554, 766, 978];

/**
 * Height of the top beam. The posts, the lanterns, the upper edge of the back wall and the keeper
 * move with it, while the shelves and the foot of the wall stay.
 */
const TOP = 250;

/**
 * Twelve flaps of 54 make 648, the width of the back wall from 36 to 684. The control point at 34
 * pulls each flap down only to y = 22, halfway between it and the corners at 10.
 */
const fringe = times(12, (i) => {
  const dye = i % 2 ? verticalGradient("#FFF3D9", "#E0C090") : verticalGradient("#E8604A", "#A8302A");
  return `<path d="M${i * 54} 0H${(i + 1) * 54}V10Q${i * 54 + 27} 34 ${i * 54} 10Z" ${paint(dye, COLOR.ink, 2)}/>`;
}).join("");

/**
 * The board is drawn after the fringe and hides its straight upper part: it is 26 high and the
 * fringe begins at 16. At 668 wide it stands out 10 beyond the wall on either side.
 */
const shelf = (y: number) =>
  place(
    36,
    y,
    gradientShape("M0 20H648V90H0Z", { 0: "#12080A/60", 100: "#12080A/0" }),
    place(0, 16, fringe),
    place(-10, 0, box(668, 26, 1.5, 6, paint(verticalGradient("#C88A50", "#7E4E2C"), COLOR.ink, 3))),
    line("M2 7H646", "#F0C890", 2.5),
  );

const underTheShelf = () => [
  `<ellipse cx="360" cy="1150" rx="330" ry="26" fill="#12080A" fill-opacity=".4"/>`,
  scaled(150, 1150, 0.94, GIFT_ART.gemBoxes),
  scaled(572, 1150, 0.9, GIFT_ART.bundle),
  scaled(360, 1154, 0.74, figureMarkup(pet("fox"))),
];

/** The screen adds the caskets, and tags with the prizes. */
export function casketGameBackground() {
  // The figure comes in two parts so that the beam can be drawn between them, over the body and
  // under the hands.
  const keeper = leaning({ style: "buns", isWoman: true, robe: "#3E6A9A", sash: "#F0C05A", x: 360 }, TOP);
  // The post reaches 13 to either side, so at x = 30 and 690 it covers the wall's edges at 36 and
  // 684.
  const post = draw(`
    shape #8A5230 M-13 0L13 0L13 780L-13 780Z
    line #C88A50 3 M-7 8L-7 772
    shape snow M-19 4C-24 -12 -8 -16 0 -14C10 -18 24 -10 19 4C12 10 4 4 -2 8C-8 10 -14 8 -19 4Z`);
  // Painted from back to front. The sky's last stop is at 28 because the snow covers what lies
  // lower: 28 % of the height of 1680, counted from -180, is about y = 290.
  return [
    gradientShape("M0 -180H720V1500H0Z", { 0: "#16203E", 12: "#2A3E6C", 24: "#6E86B4", 28: "#D0B4B8" }),
    stars(720, 200, 40),
    mountainRange(
      "40 260 130, 240 300 90, 470 300 100, 690 270 140",
      290,
      { color: "#54709C", haze: "#A8B4D0" },
      41,
    ),
    scatter("196 262 0.62, 540 262 0.66", pine("#3E6672", "#F2F7FA")),
    scaled(70, 274, 0.86, herbs(true)),
    scaled(650, 274, 0.86, parcels(true)),
    gradientShape("M0 262Q360 246 720 262V1500H0Z", { 0: "#DCE6F2", 40: "#9CB0D0", 100: "#5A6E9C" }),
    glow(360, 190, 190, 130, "#FFC870/70"),
    keeper.body,
    // Back wall.
    gradientShape(`M36 ${TOP + 10}H684V1016H36Z`, { 0: "#7A4630", 50: "#8E5436", 100: "#4E2A22" }),
    line(times(5, (i) => `M${144 + i * 108} ${TOP + 10}V1016`).join(""), "#2A1A1C44", 3),
    ...[470, 680, 890].map((y) => glow(360, y, 330, 120, "#FFC060/45")),
    ...SHELVES.map(shelf),
    place(30, TOP, post),
    place(690, TOP, post),
    place(14, TOP, box(692, 36, 1.5, 8, paint(verticalGradient("#C88A50", "#7E4E2C"), COLOR.ink, 3))),
    line(`M24 ${TOP + 7}H696`, "#F0C890", 2.5),
    keeper.hands,
    scatter(`30 ${TOP + 46} 0.7, 690 ${TOP + 46} 0.7`, lantern),
    ...underTheShelf(),
  ];
}

/**
 * The top edge is at y = 110 and the eggs reach down to 122, so an egg drawn over the cushion
 * seems to rest on it.
 */
const cushion = (color: string) =>
  draw(`
  dot #12080A/45 70 140 62 9
  shape ${color} M16 122C10 112 26 108 40 110L100 110C114 108 130 112 124 122C132 134 118 140 104 137L36 137C22 140 8 134 16 122Z
  line #F0C05A 3 M26 124Q70 132 114 124`);

/**
 * `painting` is figure notation for the decoration, drawn last on a whole egg and left out of a
 * broken one.
 */
type Shell = [color: string, light: string, painting: string];

const egg = ([color, light, painting]: Shell) =>
  draw(`
  shape ${color} M70 14C104 14 118 62 114 88C110 112 94 122 70 122C46 122 30 112 26 88C22 62 36 14 70 14Z
  patch ${light}/80 M54 26C36 44 32 74 38 92C48 84 52 52 66 32Z
  ${painting}`);

/**
 * Keeps the width of 26 to 114 and the bottom at 122 from `egg`, so the egg doesn't jump when one
 * picture replaces the other.
 */
const brokenEgg = ([color, light]: Shell) =>
  draw(`
  shape ${color} M26 88L38 72L50 90L64 70L78 90L92 72L102 88L114 80C116 108 96 122 70 122C46 122 28 112 26 88Z
  patch ${light}/70 M36 92L42 104C54 116 84 116 98 102C84 124 44 122 36 92Z
  line #B8741E 3 M46 108Q70 118 96 106
  shape ${color} M8 118L22 104L28 122ZM116 116L130 106L132 122Z`);

const WAVES: Shell = [
  "#F6C040",
  "#FFF0A8",
  "line #B8741E 4 M28 90Q42 76 56 90Q70 104 84 90Q98 76 112 90M64 56C54 48 64 36 72 44C80 50 78 62 66 66",
];
/**
 * The leaf is used at its own size and place, since its centre at x = 70 is also the middle of the
 * egg.
 */
const MAPLE: Shell = [
  "#F0A63A",
  "#FFE6A0",
  `patch #C83E2A ${MAPLE_LEAF}
  line #FFD98A 2.5 M68 56L69 88M69 76L86 68M68 80L52 76`,
];

/**
 * The lid is drawn before the body, which covers its lower rim. A lid must therefore end at y =
 * 86, the body's upper edge, between x = 22 and 158, as both lids below do.
 */
const casket = (lid: string) =>
  draw(`
    dot #12080A/45 90 160 78 9
    ${lid}
    solid #B4432E M18 86L162 86L156 158L24 158Z
    shape bronze M36 86L54 86L55 158L41 158ZM144 86L126 86L125 158L139 158Z
    shape bronze M70 78L110 78L110 110Q90 126 70 110Z
    patch ink M90 88C98 88 98 98 93 100L95 110L85 110L87 100C82 98 82 88 90 88Z`);

const SHUT = `solid #C8563E M22 86C20 44 34 28 90 26C146 28 160 44 158 86Z
    shape bronze M36 86C34 56 42 38 52 33L69 30C56 42 53 60 54 86ZM144 86C146 56 138 38 128 33L111 30C124 42 127 60 126 86Z
    line #FFC8A0 3 M76 36Q90 34 104 36`;
/**
 * The glow is centred at y = 70, just above the body's edge, so light seems to rise from inside
 * while the body hides its lower part.
 */
const LIFTED = `shape #7E2A20 M22 86L14 36C40 12 140 12 166 36L158 86Z
    patch #FFE6A0 M34 84L28 46C56 30 124 30 152 46L146 84Z
    glow #FFF0B8/90 90 70 74 56`;

export const shutCasket = casket(SHUT);
export const openCasket = casket(LIFTED);

/**
 * The closed and open pictures of a pair have the same size and the same cushion or body, so they
 * can be swapped in place.
 */
export const eggAndCasketPictures: Record<string, SvgPicture> = {
  "UI/ActFestival/egg_close1.png": sharpPicture(140, 150, cushion("#7A3AA8") + egg(WAVES)),
  "UI/ActFestival/egg_open1.png": sharpPicture(140, 150, cushion("#7A3AA8") + brokenEgg(WAVES)),
  "UI/ActFestival/egg_close2.png": sharpPicture(140, 150, cushion("#B4432E") + egg(MAPLE)),
  "UI/ActFestival/egg_open2.png": sharpPicture(140, 150, cushion("#B4432E") + brokenEgg(MAPLE)),
  "UI/ActFestival/box_close1.png": sharpPicture(180, 170, shutCasket),
  "UI/ActFestival/box_open1.png": sharpPicture(180, 170, openCasket),
};
