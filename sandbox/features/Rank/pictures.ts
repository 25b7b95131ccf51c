/*
 * Draws the podium scenes of the ranking windows as SVG and lists them by file name. podium paints
 * what the scenes have in common, from the sky at the back to the clouds in front, and each scene
 * adds its colours and whatever stands behind the columns. The medals are taken over from the
 * shared pictures.
 */
import { RankType } from "../../../src/GamePackage/Configs/GameDefType/RankType";
import type { SvgPicture } from "../../art/SvgPicture";
import { CLOUD } from "../../art/scenery/battleMap";
import { cloudSea, framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { crane, house, pine } from "../../art/scenery/props";
import { pictures } from "../../art/sharedPictures";
import { COLOR, mix, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * Size without headroom. The coordinates of columns and scenery refer to this area.
 */
const [WIDTH, HEIGHT] = [616, 420];

/** The top of each column. The winner's is last, so that it is drawn in front. */
const COLUMNS = [
  { x: 108, y: 294, metal: "#C4D2DA" },
  { x: 508, y: 306, metal: "#D8956A" },
  { x: 308, y: 262, metal: "#FFD05A" },
];

/**
 * Drawn around the middle of its top, which `place` then moves to x and y.
 */
function column({ x, y, metal }: (typeof COLUMNS)[number]) {
  // A strip around the shaft: straight sides, a lower edge that bulges down by 20, and a straight
  // upper edge, which the ellipse of the column's top covers later.
  const band = (half: number, top: number, bottom: number, style: string) =>
    `<path d="M${-half} ${top}V${bottom}A${half} 20 0 0 0 ${half} ${bottom}V${top}Z" ${style}/>`;
  const shine = verticalGradient(mix(metal, "#FFFFFF", 0.5), mix(metal, COLOR.ink, 0.25));
  // The studs follow the same curve as the strip's edge: the middle one is at y 46, the outer
  // ones, 72 to either side, at about 38. An offset beyond 92 would make the root NaN.
  const studs = times(7, (i) => {
    const along = (i - 3) * 24;
    return `<circle cx="${along}" cy="${26 + 20 * Math.sqrt(1 - (along / 92) ** 2)}" r="3.5" ${paint(shine, COLOR.ink, 1.5)}/>`;
  });
  // The order matters: the metal rim covers the top of the red shaft, and the ellipse covers the
  // straight edge of the rim.
  return place(
    x,
    y,
    band(92, 0, 180, paint(verticalGradient(COLOR.cinnabar, COLOR.lacquerDark), COLOR.ink, 3)),
    ...studs,
    band(97, 0, 14, paint(shine, COLOR.ink, 3)),
    `<ellipse rx="97" ry="20" ${paint(verticalGradient("#F3EEE4", "#C9C2B8"), COLOR.ink, 3)}/>`,
    `<ellipse rx="70" ry="13" ${paint("none", mix(metal, COLOR.ink, 0.15), 3)}/>`,
  );
}

/**
 * Thirteen triangles with their tips at the origin, turned from -90 to 90 degrees in steps of 15,
 * so that they fill the upper half.
 */
const rays = (color: string) =>
  times(
    13,
    (i) => `<path d="M0 0L-34 -520H34Z" transform="rotate(${(i - 6) * 15})" fill="${color}" opacity=".14"/>`,
  );

const cloud = (color: string) => gradientShape(CLOUD, { 0: color, 60: color, 100: `${color}/55` });

/**
 * `headroom` makes the picture taller and moves everything except the sky down by the same amount,
 * so `behind` can use the same coordinates with or without it. With 56, the picture is 476 high.
 */
export const podium = (
  sky: Record<number, string>,
  haze: string,
  behind: () => (string | string[])[],
  headroom = 0,
) =>
  framed(WIDTH, HEIGHT + headroom, () => [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT + headroom}H0Z`, sky),
    place(
      0,
      headroom,
      place(WIDTH / 2, 260, ...rays("#FFFBEA")),
      ...behind().flat(),
      glow(WIDTH / 2, 170, 150, 150, "#FFFBEA/70"),
      cloudSea(WIDTH, 250, HEIGHT, haze),
      ...COLUMNS.map(column),
      scatter("-60 424 0.6, 150 436 0.6, 420 428 0.6", cloud(haze)),
    ),
  ]);

/**
 * Shared by all the scenes, which differ in the colours and the last number they pass along with
 * it.
 */
const PEAKS = "30 150 210, 150 110 130, 470 110 140, 590 150 230";

/** The upper right corner of the sky stays empty for a button. */
const hallOfFame = podium(
  { 0: "#C8643E", 35: "#F2AE6A", 70: "#FDE6B8" },
  "#FDEBCB",
  () => [
    mountainRange(PEAKS, 320, { color: "#C98468", haze: "#FDE6B8" }, 41),
    `<g opacity=".5">${scaled(WIDTH / 2, 300, 1.7, house({ levels: 3, width: 132, taper: 26, roof: "#8A4A3A", wall: "#D8784E" }))}</g>`,
    scatter("70 12 0.55, 124 40 0.4", crane),
  ],
  56,
);

/** Podiums of rankings that open as windows of their own. */
const titles: Partial<Record<RankType, SvgPicture>> = {
  [RankType.Tower]: podium({ 0: "#26306A", 35: "#6A80C0", 72: "#FFDCC8" }, "#F8E4E0", () => [
    stars(WIDTH, 150, 30),
    mountainRange(PEAKS, 320, { color: "#8A8CC0", haze: "#F4DCD8" }, 17),
    `<g opacity=".6">${scaled(WIDTH / 2, 300, 1.1, house({ levels: 8, width: 92, taper: 5, roof: "#34466E" }))}</g>`,
  ]),
  [RankType.Chapter]: podium({ 0: "#5FA0A6", 40: "#C4DCC4", 72: "#FBE7BE" }, "#F7EFD8", () => [
    mountainRange("220 130 190, 400 140 220", 310, { color: "#9CC3BC", haze: "#F2E8CC" }, 23),
    mountainRange(PEAKS, 320, { color: "#5C9490", haze: "#F2E8CC", tree: pine("#2F6A54") }, 29),
    scatter("470 46 0.55, 524 72 0.4", crane),
  ]),
  [RankType.GuildCopyDamage]: podium({ 0: "#1F4460", 38: "#5F929C", 72: "#FBDFA6" }, "#F3E6C4", () => [
    stars(WIDTH, 130, 26),
    mountainRange(PEAKS, 320, { color: "#6F9FA6", haze: "#E8DDB4", tree: pine("#2A5A5E") }, 37),
    `<g opacity=".7">${scaled(WIDTH / 2, 300, 1.6, house({ levels: 2, width: 130, taper: 40, roof: "#2F6A74", wall: "#A2452F" }))}</g>`,
  ]),
};

/**
 * The keys of `titles` are enum numbers, so the files are named by number, not by the name of the
 * ranking. A scene added there gets its file without a change here.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Rank/hall.png": hallOfFame,
  ...Object.fromEntries(Object.entries(titles).map(([type, scene]) => [`UI/Rank/title_${type}.png`, scene])),
  ...Object.fromEntries([1, 2, 3].map((rank) => [`UI/Rank/Rank_img_${rank}.png`, pictures[`medal_${rank}`]])),
};
