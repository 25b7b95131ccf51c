/*
 * Builds the SVG artwork for the passes' windows. Small builders return markup strings or lists of
 * them, and these are painted strictly in order, so a later piece covers an earlier one. Two
 * exported maps collect the results: `files` is keyed by the asset paths that the pictures stand
 * for, `pictures` by short names. Tables indexed by pass (`views`, `folders`, `offers`) supply the
 * colours, folder names and scenes, which a few generic painters turn into backgrounds, framed
 * offers and paintings. The coordinates of separate builders depend on each other, so sizes and
 * anchor points have to be changed together.
 */
import { figureMarkup, figureMarkupAt } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { casket, GIFT_ART, glints, shadow } from "../../art/giftAndPrivilegeCardArt";
import { clipped } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { crane, house, maple, pine } from "../../art/scenery/props";
import { box, COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { bubbleFiles } from "../Appearance/pictures";
import { HEIGHT, light, type PaintedPass, paintings, swordswoman, treasures, WIDTH } from "./passArt";
import { chatBubbles } from "./passes";

// The scroll on which a pass lists its thresholds

const PAPER = { width: 628, height: 1200 };
/**
 * The column of the premium track, 602 - 358 = 244 wide. Its right edge is where the teal border
 * of the paper begins, so moving one means moving the other.
 */
const GOLD = { left: 358, right: 602 };

/**
 * Paints from back to front: paper, three bands of hills with their props, the gold column, then
 * the borders. The gold comes after the landscape because the hills run on beneath it and must not
 * show there. The final `flat` merges parts that are lists with parts that are plain strings.
 */
function paper() {
  const { width, height } = PAPER;
  // A closed rectangle over the full height, from x 358 to x 602.
  const gold = `M${GOLD.left} 0H${GOLD.right}V${height}H${GOLD.left}Z`;
  const hills = (y: number) =>
    mountainRange(
      "80 170 230, 210 150 180, 330 190 250",
      y,
      { color: "#C8CDB8", haze: "#FBF0D4", tree: pine("#B8C4AC") },
      y,
    );
  return [
    `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient("#FFF8E6", "#F0DDB4")}"/>`,
    hills(330),
    scatter("200 150 0.4, 236 130 0.34, 268 164 0.3", crane.replaceAll("#FFFFFF", "#A8B8A8")),
    hills(640),
    scaled(258, 600, 0.4, maple("#E8B8A0")),
    hills(980),
    scaled(70, 880, 0.4, pine("#B4C0A8")),
    gradientShape(gold, { 0: "#FFE9A0", 60: "#F4B44A", 100: "#F0A63A" }),
    line(`M${GOLD.left} 0V${height}`, "#B8782A", 3),
    `<path d="M0 0H26V${height}H0ZM602 0H628V${height}H602Z" fill="#2E7A78"/>`,
    line(`M2 0V${height}M626 0V${height}`, COLOR.ink, 4),
    line(`M27 0V${height}M601 0V${height}`, "#C9AB7B", 2),
  ].flat();
}

/** One of two that close the premium track. */
const cord = () =>
  line("M9 9V591", COLOR.ink, 13) +
  line("M9 9V591", COLOR.cinnabar, 8) +
  `<path d="M9 9V591" stroke="#FFD98F" stroke-width="2" stroke-dasharray="8 7"/>`;

/**
 * The first box clips the gradient, the light and the crossed ties to rounded corners. The second
 * one draws the border after the clipped group, so that the clip can't cut into its stroke.
 */
const goldSlip = (width: number, height: number) => {
  // Both diagonals run 10 px past the sides, so that the clip hides their ends: for 548 × 152 one
  // goes from (-10, -4) to (558, 156). Three calls with shrinking strokes (13, 8, 2) make the
  // outline, the cord and its dashed thread.
  const tie = (style: string) =>
    `<path d="M-10 -4L${width + 10} ${height + 4}M${width + 10} -4L-10 ${height + 4}" fill="none" ${style}/>`;
  return (
    clipped(
      box(width, height, 1, 12, ""),
      [
        `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient("#FFEFB0", "#F2AC40")}"/>`,
        light(width / 2, height / 2, 620, "#FFFBE0"),
        tie(`stroke="${COLOR.ink}" stroke-width="13"`),
        tie(`stroke="${COLOR.cinnabar}" stroke-width="8"`),
        tie('stroke="#FFD98F" stroke-width="2" stroke-dasharray="8 7"'),
      ].join(""),
    ) + box(width, height, 1.5, 12, paint("none", "#B8782A", 3))
  );
};

/**
 * The shackle is three strokes on top of each other, 30 wide in ink, 18 light and 5 as shading.
 * The body has to follow them, because it covers the open ends at y -26.
 */
const padlock = draw(`line ink 30 M-30 -26L-30 -50C-30 -92 30 -92 30 -50L30 -26
  line #FFF0B8 18 M-30 -26L-30 -50C-30 -92 30 -92 30 -50L30 -26
  line #D8983E 5 M-24 -26L-24 -50C-24 -82 24 -82 24 -50
  shape #F0B040 M-56 -30Q0 -42 56 -30L52 44Q0 62 -52 44Z
  line #FFF3B8 4 M-46 -24Q0 -34 46 -24
  line #8A5010 3 M-44 36Q0 50 44 36
  oval #7A3A0E 0 0 13
  shape #7A3A0E M-6 6L6 6L9 30L-9 30Z`);

/**
 * Centred on (0, 0), 700 px wide. `isThick`: the lower one, which holds the part of the scroll that isn't unrolled yet.
 */
function roller(height: number, isThick: boolean) {
  // Both end radii are fractions of the height and stay below half of it, so the ends look thinner
  // than the body. Height 64 gives 32, 19.2 and 24.32.
  const [half, knob, ring] = [height / 2, height * 0.3, height * 0.38];
  // `side` is -1 or 1 and mirrors the x coordinates. The outer edge at 350 makes the whole roller
  // 700 wide, which leaves 2 px on either side in the 704 px pictures.
  const end = (side: number) =>
    draw(`shape #7A3A26 M${330 * side} ${-knob}L${350 * side} ${-knob}L${350 * side} ${knob}L${330 * side} ${knob}Z
      shape bronze M${320 * side} ${-ring}L${332 * side} ${-ring}L${332 * side} ${ring}L${320 * side} ${ring}Z`);
  const body = isThick ? verticalGradient("#FFF3D6", "#B8925E") : verticalGradient("#A8613C", "#5A2A20");
  // Starts 2 px below the top and ends 2 px above the bottom, because the inner half of the body's
  // 4 px outline lies there.
  const silk = `<path d="M-318 ${2 - half}h16v${height - 4}h-16ZM302 ${2 - half}h16v${height - 4}h-16Z" fill="#2E7A78"/>`;
  // The shadow comes first and the body after the ends, so that its outline covers the joints at x
  // ±320. For height 64 the shadow reaches 32 + 8 + 10 = 50 below the centre. `passRoll` puts the
  // centre at y 36, so the shadow ends at 86 of 88 px.
  return [
    isThick ? `<ellipse cx="0" cy="${half + 8}" rx="340" ry="10" fill="#0A141C" fill-opacity=".5"/>` : "",
    end(-1) + end(1),
    `<path d="M-320 ${-half}H320V${half}H-320Z" ${paint(body, COLOR.ink, 4)} stroke-linejoin="round"/>`,
    isThick
      ? `<path d="M-318 ${5 - half}H318V${15 - half}H-318Z" fill="#fff" fill-opacity=".55"/>` +
        line(`M-318 ${height * 0.16}H318M-318 ${height * 0.32}H318`, "#9A7444", 2) +
        silk
      : line("M-316 -4H316", "#D89A6A", 2.5),
  ].join("");
}

// Backgrounds and paintings of the windows

/** At the bottom of all backgrounds. */
const DEEP = "#16262F";
/** Includes some extra sky for tall screens. */
const VIEW = { width: 720, height: 660 };

/**
 * What distinguishes the background of one pass from another; the shapes of the hills are the same
 * for every pass.
 */
interface View {
  /**
   * `low` also serves as the haze of the far hills, which makes them fade into the sky behind
   * them.
   */
  sky: [top: string, low: string];
  hills: [far: string, near: string];
  /**
   * Replaces the warm glow in the sky with stars.
   */
  isNight?: boolean;
  /** SVG; stands on the hills. */
  object?: string;
}

/**
 * Also stands in the offer picture of WarOrderPata, there at scale 1.06 instead of 0.9.
 */
const tower = house({ levels: 5, width: 56, taper: 6, wall: "#A2452F", roof: "#23284E" });
const temple = house({ levels: 2, width: 76, taper: 18, wall: "#B4533A", roof: "#5E7E92", trim: "#FFFFFF" });

/**
 * The `Record` type demands an entry for every painted pass, here and in `folders`, so a new pass
 * doesn't compile until it has both.
 */
const views: Record<PaintedPass, View> = {
  WarOrderActivity: { sky: ["#7FB8B8", "#F6E8C4"], hills: ["#8FBCB0", "#4E8A88"] },
  LevelWarOrder: { sky: ["#1F6A68", "#BFE4C4"], hills: ["#6FB09C", "#2F7A6E"] },
  FurnaceWarOrder: { sky: ["#4A2426", "#F0A05A"], hills: ["#A85A3E", "#6A3230"] },
  BattleFlagFund: { sky: ["#E8A04A", "#FFF0C0"], hills: ["#D8A868", "#9A6238"] },
  TreasureFund: { sky: ["#0F3A5A", "#8FD0CC"], hills: ["#4F9AA8", "#1F5A76"] },
  WarriorWarOrder: { sky: ["#8FB4CC", "#F4F1EA"], hills: ["#B8CCD8", "#7A9CB0"], object: temple },
  WarOrder: { sky: ["#E0683E", "#FFE0A0"], hills: ["#E09A6A", "#A84E3A"] },
  WarOrder2: { sky: ["#3A2E4E", "#E0A868"], hills: ["#8A6A6E", "#4E3E56"], isNight: true },
  WarOrderPata: { sky: ["#1A1E46", "#A884C0"], hills: ["#5E5496", "#342E66"], isNight: true, object: tower },
};

/**
 * The object is painted between the two ranges, so that the near hills can overlap its foot. The
 * last shape goes from transparent to opaque DEEP, which lets every view end in the same colour at
 * the bottom. The widths inside are literal 720s, so a change of `VIEW.width` has to be repeated
 * there.
 */
const view = ({ sky, hills, isNight, object }: View): SvgPicture =>
  pictureWithScale(
    VIEW.width,
    VIEW.height,
    () =>
      [
        gradientShape(`M0 0H720V${VIEW.height}H0Z`, { 0: sky[0], 52: sky[1], 100: DEEP }),
        isNight ? stars(720, 270, 80) : glow(360, 190, 360, 150, "#FFF3CC/60"),
        mountainRange(
          "60 220 190, 250 150 130, 560 210 170, 700 220 220",
          370,
          { color: hills[0], haze: sky[1] },
          128,
        ),
        object ? scaled(610, 320, 0.9, object) : "",
        mountainRange(
          "-10 200 130, 160 180 90, 470 190 110, 690 220 150",
          400,
          { color: hills[1], haze: mix(sky[1], hills[0], 0.4), tree: pine(mix(hills[1], COLOR.ink, 0.25)) },
          140,
        ),
        gradientShape(`M0 290H720V${VIEW.height}H0Z`, { 0: `${DEEP}/0`, 60: `${DEEP}/80`, 100: DEEP }),
      ]
        .flat()
        .join(""),
    1,
  );

/**
 * The frame is inset by 1.75, half of its 3.5 px stroke. On the very edge, the outer half of the
 * stroke would fall outside the picture.
 */
const framedPainting = (pass: PaintedPass) =>
  pictureWithScale(
    WIDTH,
    HEIGHT,
    () =>
      paintings[pass].art().join("") +
      `<path d="M1.75 1.75H${WIDTH - 1.75}V${HEIGHT - 1.75}H1.75Z" ${paint("none", "#FFE9B8", 3.5)}/>`,
    1,
  );

/** Below "UI/Activity". */
const folders: Record<PaintedPass, string> = {
  WarOrder: "WarOrder",
  WarOrder2: "WarOrder2",
  LevelWarOrder: "LevelWarOrder",
  FurnaceWarOrder: "FurnaceWarOrder",
  WarOrderActivity: "WarOrderChapter",
  WarOrderPata: "WarOrderPata",
  BattleFlagFund: "BattleFlagFund",
  TreasureFund: "TreasureFund",
  WarriorWarOrder: "WarriorWarOrder",
};

// For the window that sells the premium track: where progress is made, and what it brings

const OFFER = { width: 548, height: 264 };
/**
 * Fills the whole offer picture, so it has to be the first layer of a background. Inside `view`
 * the same name means the pair of colours instead.
 */
const sky = (top: string, low: string) =>
  gradientShape(`M0 0H${OFFER.width}V${OFFER.height}H0Z`, { 0: top, 100: low });
const ground = (top: string, low: string) =>
  gradientShape(`M0 226Q150 206 300 220T${OFFER.width} 214V${OFFER.height}H0Z`, { 0: top, 100: low });
/**
 * The casket stands on its shadow at (424, 248), with the treasures passed into it. Two of the
 * backgrounds centre a glow on x 424 to light it, so the position is shared with them.
 */
const hoard = (color: string) =>
  place(424, 248, shadow(104)) + scaled(424, 248, 1.62, casket(color, place(-89, -178, treasures)));

/**
 * Background and front stay separate because `framed` takes them as two arguments. The keys decide
 * which passes get an offer picture at all.
 */
const offers = {
  WarOrder: {
    background: () => [
      sky("#E0603A", "#FFD98A"),
      light(250, 150, 760, "#FFF3C0"),
      mountainRange("40 150 130, 250 130 90, 520 170 150", 236, { color: "#D8845A", haze: "#FFD9A0" }, 57),
      ground("#E8A45E", "#A8502E"),
      glow(424, 150, 150, 120, "#FFF6C8/90"),
    ],
    // The hoard comes first, so that the figure and the glints may overlap it. The shadow precedes
    // the runner for the same reason, and both stand at y 246, on the ground.
    front: () =>
      hoard("#B8463A") +
      place(176, 246, shadow(80)) +
      scaled(166, 246, 1.02, figureMarkupAt(swordswoman(), "run", 0.14)) +
      glints("338 66 1.5, 500 58 1.8, 420 30 1.2, 60 70 1"),
  },
  WarOrder2: {
    background: () => [
      sky("#2E2648", "#C98A52"),
      stars(OFFER.width, 130, 40),
      mountainRange("60 160 120, 300 150 90, 520 170 140", 236, { color: "#5E4A68", haze: "#B88460" }, 71),
      ground("#8A5A3E", "#4E3230"),
      glow(290, 170, 280, 130, "#FFD98A/80"),
    ],
    front: () =>
      hoard("#3E6A8A") +
      scaled(286, 250, 1.2, GIFT_ART.scrolls) +
      scaled(140, 250, 1.86, figureMarkup(pet("owl"))) +
      glints("338 66 1.5, 500 58 1.8, 420 30 1.2"),
  },
  WarOrderPata: {
    // Glow and disc share the centre (300, 84), so that the moon sits in its own halo. The tower
    // comes after the ground, since its foot at y 230 lies below the ground's upper edge.
    background: () => [
      sky("#1A1E46", "#8A68B4"),
      stars(OFFER.width, 150, 50),
      glow(300, 84, 150, 130, "#E8D0FF/60"),
      disc(300, 84, 46, 'fill="#FFF3D0"'),
      mountainRange("10 150 120, 230 140 90, 520 170 150", 236, { color: "#4A4284", haze: "#7A62A8" }, 44),
      ground("#5E5496", "#2E2860"),
      scaled(132, 230, 1.06, tower),
      glow(424, 160, 150, 110, "#FFE6A0/70"),
    ],
    front: () =>
      hoard("#7A4AA8") +
      place(262, 248, shadow(40)) +
      scaled(256, 248, 0.6, figureMarkupAt(hero(), "run", 0.14)) +
      glints("338 76 1.5, 500 58 1.8, 420 30 1.2"),
  },
};
/**
 * `Object.keys` returns plain strings, so the cast restores the names that index `offers` and
 * `folders`.
 */
const offerNames = Object.keys(offers) as (keyof typeof offers)[];
const passNames = Object.keys(paintings) as PaintedPass[];

/**
 * The folder comes from `folders`, not from the name of the pass: the background of
 * WarOrderActivity becomes "UI/Activity/WarOrderChapter/bannerBg1.png". With equal keys the later
 * entry would silently replace the earlier one.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.assign({}, ...chatBubbles.map((bubble) => bubbleFiles(`bubble_${bubble.picture}`, bubble))),
  ...Object.fromEntries(
    passNames.map((pass) => [`UI/Activity/${folders[pass]}/bannerBg1.png`, view(views[pass])]),
  ),
  ...Object.fromEntries(
    offerNames.map((pass) => [
      `UI/Activity/${folders[pass]}/WarOrder_bg1.png`,
      framed(OFFER.width, OFFER.height, offers[pass].background, offers[pass].front),
    ]),
  ),
  ...Object.fromEntries(
    (["WarOrder", "WarOrder2"] as const).map((pass) => [
      `UI/Activity/${folders[pass]}/bannerTitle1.png`,
      framedPainting(pass),
    ]),
  ),
  "UI/Activity/WarOrderPata/bannerHero1.png": pictureWithScale(
    130,
    150,
    () => place(62, 146, scaled(0, 0, 0.62, figureMarkupAt(hero(), "run", 0.14))),
    1.5,
  ),
  "UI/Activity/WarOrderChapter/scroll.png": pictureWithScale(
    PAPER.width,
    PAPER.height,
    () => paper().join(""),
    1,
  ),
};

/**
 * Each size has to fit the drawing inside it. The cord, for example, is a 13 px line at x 9, which
 * leaves 2.5 px on both sides of an 18 px picture.
 */
export const pictures: Record<string, SvgPicture> = {
  passCord: sharpPicture(18, 600, cord),
  passLock: sharpPicture(100, 120, () => place(50, 74, scaled(0, 0, 0.8, padlock))),
  /** Behind the premium rewards in the window that sells them. */
  passGold: pictureWithScale(548, 152, () => goldSlip(548, 152), 1.5),
  passRayed: pictureWithScale(480, 480, () => light(240, 240, 480, "#FFFBE0"), 1),
  passRollerTop: sharpPicture(704, 28, () => place(352, 14, roller(22, false))),
  passRoll: sharpPicture(704, 88, () => place(352, 36, roller(64, true))),
  passChest: sharpPicture(110, 100, () => place(55, 94, scaled(0, 0, 0.82, casket("#B8463A")))),
};
