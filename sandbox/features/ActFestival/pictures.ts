/*
 * Assembles the festival's artwork into two tables of pictures: `files`, whose keys are image
 * paths, and `pictures`, whose keys are short names for smaller parts such as stalls, tags and
 * lanterns. Scenes come from the neighbouring art modules as layers, and small helpers here crop,
 * shift or frame them, so that one scene can serve as background, banner and greeting. The boards
 * and hill banners are painted here, the boards from a set of colours per town. Everything is
 * drawn as SVG, where later parts cover earlier ones, so the order within each list matters.
 */
import { rays } from "../../art/effects/effectElements";
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { house, lantern, maple, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { seededRandom } from "../../art/seededRandom";
import { plaque, speechBubble } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import { STALL_GOODS } from "../EventParts/stallGoodsArt";
import {
  autumnEggGameBackground,
  casketGameBackground,
  eggAndCasketPictures,
  eggGameBackground,
} from "./eggAndCasketArt";
import { dayLantern, homeward, ledge } from "./loginRewardsArt";
import { AUTUMN, FALLEN, NIGHT, riverside } from "./riversideArt";
import { snowfair, wanderers } from "./snowFairArt";
import { greetingStalls, riverLamp, riverStalls, snowStalls } from "./stallArt";

/**
 * A scene is a function, so it is painted only when a picture asks for it. Its entries may be
 * strings or lists of strings, which is why the helpers flatten the result.
 */
type Layers = () => (string | string[])[];

/** A backdrop's layers begin 160 px above the designed screen, for tall phones. */
const whole = (above: string, below: string, layers: Layers) =>
  backdrop(above, below, () => [place(0, 160, ...layers().flat())]);

/**
 * Shows a 600 by 800 section of a scene: the shift by -60 cuts 60 from the left of a scene 720
 * wide and leaves 60 over on the right. `front` is not shifted, so its coordinates count from the
 * corner of the finished picture.
 */
const greeting = (layers: Layers, front: string) =>
  framed(600, 800, () => [place(-60, -90, ...layers().flat()), front]);

/**
 * Painted once and reused by the river and autumn greetings; only the snow festival needs the
 * other version.
 */
const STALLS = greetingStalls(false);
const SNOWY_STALLS = greetingStalls(true);

/**
 * The unmirrored river scene, used alike for the background, the banner and the greeting of the
 * first festival.
 */
const night: Layers = () => riverside(NIGHT);
/** Mirrored, so that the river comes from the other side. */
const autumn: Layers = () =>
  riverside(AUTUMN).map((part) => `<g transform="translate(720 0) scale(-1 1)">${part}</g>`);

/**
 * Everything in which the towns differ; the buildings and their places are the same for all and
 * are fixed in `view`.
 */
interface Town {
  sky: [top: string, low: string];
  hills: string;
  tree: string;
  ground: [string, string];
}

/**
 * `tree` holds a finished drawing, not a name, so `view` only has to place and scale it.
 */
const TOWNS: Record<"river" | "autumn" | "snow", Town> = {
  river: {
    sky: ["#16283C", "#5C8A98"],
    hills: "#3F6A7C",
    tree: maple("#C8648A"),
    ground: ["#3C5C62", "#22394A"],
  },
  autumn: {
    sky: ["#8A4E72", "#FFC890"],
    hills: "#B06A72",
    tree: maple("#D5502E"),
    ground: ["#C08A5A", "#7E5648"],
  },
  snow: {
    sky: ["#4A5E90", "#F0D4C4"],
    hills: "#8EA2C4",
    tree: pine("#3E6672", "#F2F7FA"),
    ground: ["#F4F2F4", "#B4C8E0"],
  },
};

/**
 * A town of 616 by 208, painted from back to front: sky and sun, hills, houses, ground, then a
 * tree and a row of lanterns in front. The lower sky colour is also the haze of the hills, which
 * lets them fade into the horizon; the ground starts at about y = 166 and covers the feet of the
 * hills and houses, which are painted before it.
 */
const view = ({ sky, hills, tree, ground }: Town) => [
  gradientShape("M0 0H616V208H0Z", { 0: sky[0], 80: sky[1] }),
  glow(150, 76, 150, 130, "#FFF0C0/70"),
  disc(150, 76, 40, 'fill="#FFF6DC"'),
  ...mountainRange(
    "20 120 110, 250 130 80, 420 120 96, 600 140 130",
    164,
    { color: hills, haze: sky[1] },
    57,
  ),
  scaled(262, 168, 0.52, house({ levels: 4, width: 60, taper: 7 })),
  scaled(350, 170, 0.44, house({ levels: 1, width: 84, taper: 16 })),
  gradientShape("M0 166Q300 152 616 164V208H0Z", { 0: ground[0], 100: ground[1] }),
  scaled(44, 182, 0.62, tree),
  scatter("102 20 0.34, 214 12 0.3, 330 24 0.34, 400 10 0.28", lantern),
];

/**
 * Taken from the parameters of boardHead, so the figures described below are checked against
 * whatever that function accepts.
 */
type Holder = Parameters<typeof boardHead>[1][0];

/** Above the tasks and packs. */
const townBoard = (town: Town, holder: Holder, wares = "") =>
  boardHead(() => [scaled(-20, 0, 1.16, view(town).join(""))], [holder], wares);

/**
 * Centre line of the path, from beyond the left edge up to the house on the hill. `hill` strokes
 * it twice, 13 wide in a dark colour and then 9 wide in a light one, which leaves a dark border of
 * 2 on each side. The lamps are placed by the screen, so a changed curve has to be matched there.
 */
const WAY = "M-10 189L30 190C150 192 336 188 334 160C332 138 198 148 206 128C214 108 340 116 420 90L466 76";

/** Banner of the pass. The screen adds a lamp for each step. */
const hill = (sky: [top: string, low: string], hills: string, tree: string, ground: [string, string]) =>
  framed(616, 208, () => [
    gradientShape("M0 0H616V208H0Z", { 0: sky[0], 80: sky[1] }),
    glow(560, 56, 120, 100, "#FFF0C0/70"),
    disc(560, 56, 30, 'fill="#FFF6DC"'),
    mountainRange("60 200 120, 260 150 90, 600 180 110", 176, { color: hills, haze: sky[1] }, 57),
    gradientShape("M-10 212V176C60 172 130 166 190 136C270 92 380 66 470 68C560 70 600 110 630 150V212Z", {
      0: ground[0],
      100: ground[1],
    }),
    line(WAY, "#2A1A1C55", 13),
    line(WAY, "#E8CF9C", 9),
    scaled(486, 78, 0.34, house({ levels: 2, width: 84, taper: 16 })),
    glow(486, 60, 60, 44, "#FFC060/70"),
    scaled(120, 170, 0.36, tree),
    scaled(566, 128, 0.42, tree),
    scaled(420, 172, 0.46, tree),
    scaled(520, 200, 0.56, tree),
  ]);

/**
 * Passed to all three banners, so they use the same area of their scenes: the full width of 720,
 * from y = 366 downwards.
 */
const TOWN = { x: 0, y: 366, width: 720 };

/**
 * The full backgrounds go through `whole` and the greetings through `greeting`, with the same
 * scenes in both. The autumn greeting calls riverside directly and is therefore not mirrored,
 * unlike the autumn background and banner. An entry written below the spread lists would replace
 * one of the same name from them.
 */
export const files: Record<string, SvgPicture> = {
  ...eggAndCasketPictures,
  ...bannerOf("FestivalAct1", "lotus", night, TOWN),
  ...bannerOf("FestivalAct2", "mapleLeaf", autumn, TOWN),
  ...bannerOf("FestivalAct3", "ice", snowfair, TOWN),
  "Bg/ActFestival_eggs.jpg": whole("#141C38", "#2E171E", eggGameBackground),
  "Bg/ActFestival_eggs2.jpg": whole("#5A4A6E", "#3A2630", autumnEggGameBackground),
  "Bg/ActFestival_caskets.jpg": whole("#16203E", "#5A6E9C", casketGameBackground),
  "Bg/ActFestival_bg1.jpg": whole("#101D33", "#122A44", night),
  "Bg/ActFestival_bg2.jpg": whole("#5A4A6E", "#3E3258", autumn),
  "Bg/ActFestival_bg3.jpg": whole("#26365E", "#8CA6C8", () => [...snowfair(), wanderers()]),
  "Bg/ActFestival_greeting1.png": greeting(
    night,
    STALLS + scatter("470 690 1, 400 620 0.7, 520 600 0.6", riverLamp),
  ),
  "Bg/ActFestival_greeting2.png": greeting(() => riverside(AUTUMN), STALLS),
  "Bg/ActFestival_greeting3.png": greeting(snowfair, SNOWY_STALLS),
  "Bg/ActFestivalshop_bg5.jpg": pictureWithScale(664, 1012, () => homeward().join(""), 1.5),
  "UI/ActFestival/banner1.png": townBoard(
    TOWNS.river,
    { style: "buns", isWoman: true, robe: "#C04A62", sash: "#E8C84A" },
    STALL_GOODS,
  ),
  "UI/ActFestival/banner2.png": townBoard(
    TOWNS.autumn,
    { style: "braid", isWoman: true, robe: "#C9702E", sash: "#F4E0A8" },
    STALL_GOODS,
  ),
  "UI/ActFestival/banner3.png": townBoard(
    TOWNS.snow,
    { style: "flowing", isWoman: true, robe: "#4A6FB0", sash: "#F4F2F4" },
    STALL_GOODS,
  ),
  "UI/ActFestival/board1.png": townBoard(TOWNS.river, { style: "flowing", robe: "#3A6FA8", sash: "#E8A23A" }),
  "UI/ActFestival/board2.png": townBoard(TOWNS.autumn, {
    style: "scholar",
    robe: "#3E7A5E",
    sash: "#E8A23A",
  }),
  "UI/ActFestival/board3.png": townBoard(TOWNS.snow, { style: "buns", robe: "#A83A4A", sash: "#F2F7FA" }),
  "UI/ActFestival/hill1.png": hill(["#16283C", "#5C8A98"], "#3F6A7C", maple("#C8648A"), [
    "#4E7A70",
    "#1E3A46",
  ]),
  "UI/ActFestival/hill2.png": hill(["#8A4E72", "#FFC890"], "#B06A72", maple("#D5502E"), [
    "#C89A5A",
    "#6E4A42",
  ]),
};

/**
 * Paints 70 flakes on an area of 360 by 640, the size that `snowVeil` declares; the two have to be
 * changed together.
 */
const flakes = () => {
  // The generator is created anew with a fixed seed on each call, so the veil looks the same every
  // time it is painted. One shared by the whole module would make the result depend on earlier
  // calls.
  const random = seededRandom(5);
  const one = () => {
    // Takes three numbers from the sequence, and the opacity below takes a fourth, so adding or
    // reordering a call rearranges all later flakes. Radii run from 0.8 to 2.6 and opacities from
    // 0.4 to 0.9, which makes some flakes seem nearer than others.
    const [x, y, r] = [random() * 360, random() * 640, 0.8 + random() * 1.8];
    return `<circle cx="${x.toFixed(1)}" cy="${y.toFixed(1)}" r="${r.toFixed(1)}" fill-opacity="${(0.4 + random() * 0.5).toFixed(2)}"/>`;
  };
  // The colour is set once on the group, so each circle carries only its place, size and opacity.
  return `<g fill="#FFFFFF">${times(70, one).join("")}</g>`;
};

/**
 * A paper tag with cut corners on a cord. The dark cord is painted first and runs behind the
 * paper, then come the paper and its eyelet, and the thin light cord last, so that it seems to
 * pass through the hole at 33, 23. The paper stays 2 away from the edges of the 66 by 98 picture,
 * which leaves room for its outline of 2.5, half of which lies outside the shape.
 */
const tag = (top: string, low: string) =>
  sharpPicture(
    66,
    98,
    line("M33 0V20", "#5A2F22", 3) +
      `<path d="M15 12H51L64 27V96H2V27Z" ${paint(verticalGradient(top, low), COLOR.ink, 2.5)} stroke-linejoin="round"/>` +
      disc(33, 23, 4.5, paint("#7E4E2C", COLOR.ink, 2)) +
      line("M33 0V22", "#E8C07A", 2),
  );

/**
 * Drawings made around the origin, such as the lamps and the leaf, are moved into the middle of
 * their picture with `place` or `scaled`; without that, three quarters of them would be cut off. A
 * new size therefore needs a new centre: 140 by 140 goes with 70, 70. Pictures that come in two
 * states, such as the ledge and the day lantern, keep the same size in both, so that one can
 * replace the other on the screen.
 */
export const pictures: Record<string, SvgPicture> = {
  ...riverStalls,
  ...snowStalls,
  festivalBoard: sharpPicture(176, 50, plaque, [24, 0, 24, 0]),
  /** Name board of the most important stall. */
  festivalSign: sharpPicture(
    176,
    50,
    (width, height) =>
      box(
        width,
        height,
        1.5,
        16,
        paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), COLOR.ink, 3),
      ) + box(width, height, 6, 11, paint("none", "#FFD98F", 2)),
    [24, 0, 24, 0],
  ),
  greatHalo: pictureWithScale(
    240,
    240,
    () => glow(120, 120, 108, 108, "#FFF6D0/90") + scaled(120, 120, 0.58, rays("#FFE9A8", 0)[0].drawing),
    1,
  ),
  /** Hang above the caskets, and show their prizes. */
  casketTag: tag("#FFF3D9", "#EBD6AC"),
  casketTagGold: tag("#FFE9A0", "#F0B84A"),
  keeperSays: sharpPicture(196, 70, speechBubble),
  fallingHammer: sharpPicture(96, 96, () => icon("goldenHammer", 96)),
  riverLamp: sharpPicture(128, 100, () => place(64, 58, riverLamp)),
  skyLantern: sharpPicture(140, 140, () => place(70, 70, skyLantern)),
  fallenLeaf: sharpPicture(36, 36, () => scaled(18, 18, 1.7, draw(`patch #E8713A ${FALLEN}`))),
  /** Rows in the list of login rewards. */
  snowLedge: sharpPicture(456, 100, () => ledge(456, 100, false)),
  snowLedgeWarm: sharpPicture(456, 100, () => ledge(456, 100, true)),
  dayLantern: sharpPicture(72, 80, () => dayLantern(false)),
  dayLanternLit: sharpPicture(72, 80, () => dayLantern(true)),
  orderLamp: sharpPicture(76, 76, () =>
    place(
      38,
      38,
      draw(`
        glow #FFC865/80 0 0 38 38
        shape #F0603C M-24 -20C-32 -10 -32 10 -24 20L24 20C32 10 32 -10 24 -20Z
        line #FFD98A 2.5 M-10 -18Q-16 0 -10 18M10 -18Q16 0 10 18
        shape bronze M-14 -26L14 -26L14 -19L-14 -19ZM-14 19L14 19L14 26L-14 26Z`),
    ),
  ),
  /** Scaled to the screen and repeated. */
  snowVeil: pictureWithScale(360, 640, flakes, 1),
};
