/*
 * Assembles the arena's pictures from scenery and from the parts in `ladderTowerArt`. `pictures`
 * holds small ones by name, `files` holds those that are saved under a path. Most scenes are
 * passed on as functions, and the size given beside them must match the coordinates in which they
 * are painted. The evening sky with the stands is shared by the honours screen and the head of the
 * rewards board.
 */
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { arenaStage, tribune } from "../../art/scenery/arena";
import { solid } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, stars, times } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { box, COLOR, line, notchedLine, paint, place, verticalGradient } from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import {
  dojo,
  helperLight,
  helperRing,
  helperShade,
  storey,
  tally,
  ticketBooth,
  towerAtNight,
  towerTop,
} from "./ladderTowerArt";
import { tablet } from "./rankTierIcons";
import { DANS } from "./rankTiers";
import { duelReport, reportWall } from "./reportWall";

/** How far the background extends beyond the designed screen, in px. */
const [ABOVE, BELOW] = [400, 40];

/** Two colours that meet in the middle, one for each side of a fight. */
function duel(width: number, height: number) {
  // The seam leans around the middle: at a width of 374 it runs from about 206 at the top to 168
  // at the bottom, with 187 halfway.
  const [upper, lower] = [0.55 * width, 0.45 * width];
  // The first box is red over the full size, and the green side is painted over its left part. The
  // bright line then covers the edge where they meet.
  return [
    box(width, height, 1.5, 14, paint(verticalGradient("#E8603C", "#9E2A20"), COLOR.ink, 3)),
    `<path d="M15 3H${upper}L${lower} ${height - 3}H15Q3 ${height - 3} 3 ${height - 15}V15Q3 3 15 3Z" fill="${verticalGradient("#3FA08E", "#185A52")}"/>`,
    line(`M${upper} 3L${lower} ${height - 3}`, COLOR.bronzeLight, 3),
    place(0, 0, notchedLine(width, height, 7, 8, "#FFE19A88")),
  ].join("");
}

/**
 * `light` is the height of the sun and `heads` that of the stands, both measured from the top. The
 * rays go below the glow, so that their common starting point disappears in it. The first part of
 * the stands is left out.
 */
const evening = (width: number, height: number, light: number, heads: number, rays = "") => [
  gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#1D2B52", 45: "#5A5A92", 75: "#F0A878" }),
  stars(width, 130, 30),
  place(width / 2, light, rays),
  glow(width / 2, light - 8, 190, 150, "#FFE9B0/75"),
  place(0, heads, ...tribune(width).slice(1)),
];

/** Where players claim the ladder's rewards. */
const honours = () => [
  ...evening(606, 676, 138, 290, rays),
  gradientShape("M0 424H606V464H0Z", { 0: "#7E2A22", 100: "#5A1E1E" }),
  gradientShape("M0 460H606V676H0Z", { 0: "#E8C48A", 100: "#A8744A" }),
  place(303, 496, arenaStage(270, 50, 26)),
];

/** After a duel. Below the stage, the sand may stretch. */
const sunsetStage = () => [
  gradientShape("M0 0H606V180H0Z", { 0: "#D8604A", 100: "#FFE0A0" }),
  glow(303, 40, 260, 90, "#FFF6D0"),
  place(0, 44, ...tribune(606).slice(1)),
  gradientShape("M0 179H606V220H0Z", { 0: "#7E2A22", 100: "#5A1E1E" }),
  times(8, (i) => solid(`M${14 + i * 76} 150h46v40l-23 12l-23 -12Z`, "#F0B04A", "#C8802E", 2.6)),
  gradientShape("M0 216H606V800H0Z", { 0: "#FFE0A4", 50: "#E8B878", 100: "#A8704A" }),
  place(303, 324, arenaStage(284, 66, 24)),
];

/**
 * Each ray starts at (0, 0), so `evening` can move them all to the sun. They are about 26 degrees
 * apart and 7 wide, which leaves gaps of sky. `honours` reads this constant only when it is
 * called, so it may stand above, but `files` has to come after it.
 */
const rays = times(
  14,
  (i) => `<path d="M0 0L-26 -400H26Z" transform="rotate(${(i * 360) / 14})" fill="#FFE9B0" opacity=".13"/>`,
).join("");

/**
 * The drawing functions receive width and height. The helper pictures use just the first as their
 * size, so they have to be square.
 */
export const pictures: Record<string, SvgPicture> = {
  chatDuel: sharpPicture(374, 132, duel),
  arenaStorey: sharpPicture(704, 118, (width, height) => storey(width, height, false)),
  arenaOwnStorey: sharpPicture(704, 118, (width, height) => storey(width, height, true)),
  duelWon: sharpPicture(
    548,
    152,
    duelReport("victory", ["#FFF6DE", "#F2DDB0"], ["#F27A50", "#A82A20"], "#FFE9A0/80"),
  ),
  duelLost: sharpPicture(
    548,
    152,
    duelReport("defeat", ["#E8E6DE", "#C8C8C4"], ["#7A8CA4", "#36465E"], "#D8E8F8/50"),
  ),
  ladderTally: sharpPicture(48, 96, () => tally),
  helperRing: sharpPicture(64, 64, helperRing),
  helperShade: sharpPicture(64, 64, helperShade),
  helperLight: sharpPicture(64, 64, helperLight),
};

/**
 * The tablets are numbered from 1, like `dan` and `icon` in the ladder's tiers. The background is
 * 400 + 1280 + 40 = 1720 high, and moving the tower down by `ABOVE` brings its sky, which starts
 * at -400, to the upper edge.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    DANS.map((_, i) => [`UI/Arena/${i + 1}.png`, sharpPicture(160, 176, () => tablet(i + 1))]),
  ),
  "UI/Arena/arena_ladder.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, towerAtNight()),
    1.25,
  ),
  "UI/Arena/honours.png": framed(606, 676, honours),
  "UI/Arena/result.png": framed(606, 800, sunsetStage),
  "UI/Arena/reports.png": reportWall,
  "UI/Arena/booth.png": framed(606, 676, ticketBooth),
  "UI/Arena/rewards.png": boardHead(() => evening(664, 264, 60, 118), []),
  "UI/Arena/arena_team.jpg": framed(616, 380, dojo),
  ...bannerOf("Arena", "rank", towerTop, { x: 0, y: 70, width: 720 }),
};
