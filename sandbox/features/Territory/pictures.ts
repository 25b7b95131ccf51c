import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo, crane, house, lanternPost, maple, pine, stone } from "../../art/scenery/props";
import { bridge, groundEllipse, type Spot, terrace } from "../../art/scenery/rockPillars";
import { plaque } from "../../art/skin/frames";
import { icon } from "../../art/skin/icons";
import { disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { PLACES } from "./places";

const WIDTH = 720;
/** How many px the territory's background extends above and below the design's screen. */
const [ABOVE, BELOW] = [400, 40];
const HEIGHT = ABOVE + 1280 + BELOW;
const LEAF = "#2F6A54";

function landscape() {
  const { tower, research, contract, mine, parking, manor, fishing } = PLACES;
  const at = ({ x, y }: Spot, dx: number, dy: number) => ({ x: x + dx, y: y + dy });
  const on = (spot: Spot, half: number, ...plants: string[]) =>
    place(spot.x, spot.y, terrace(half), ...plants);
  const mist = (y: number) => [60, 380, 700].map((x) => glow(x, y, 340, 70, "#FFF8E4/80")).join("");
  return [
    gradientShape(`M0 ${-ABOVE}H${WIDTH}V${1280 + BELOW}H0Z`, {
      0: "#3F838C",
      24: "#5FA0A6",
      46: "#FBE7BE",
      72: "#CFDDC2",
      100: "#8FB4A6",
    }),
    glow(540, 210, 260, 260, "#FFFBEA/85"),
    disc(540, 210, 52, 'fill="#FFFBEA"'),
    scatter("120 170 0.6, 180 140 0.44, 70 128 0.4, 560 -120 0.5", crane),
    mountainRange(
      "30 200 330, 200 170 230, 520 190 200, 690 200 340",
      540,
      { color: "#9CC3BC", haze: "#FBE7BE" },
      11,
    ),
    mountainRange("-10 190 300, 730 190 260, 380 150 170", 900, { color: "#8AB5AE", haze: "#DDE2C2" }, 31),
    on(tower, 120, scatter("-92 4 0.42, 96 2 0.36", pine(LEAF))),
    bridge(at(research, 90, -8), at(tower, -84, 16)),
    bridge(at(contract, -88, -10), at(tower, 84, 16)),
    on(research, 116, scatter("-92 2 0.4", bamboo(LEAF))),
    on(contract, 116, scatter("96 0 0.42", maple("#B8472E"))),
    mist(680),
    on(mine, 128, scatter("-106 4 0.42", pine(LEAF)), scatter("104 12 0.5", stone)),
    on(parking, 124, scatter("104 2 0.4", pine(LEAF))),
    bridge(at(mine, 118, 4), at(parking, -114, 0)),
    mist(910),
    on(manor, 132, scatter("-108 0 0.44", maple("#C9703A"))),
    on(fishing, 150, scatter("128 0 0.46", bamboo(LEAF)), scatter("-128 4 0.5", lanternPost)),
    bridge(at(manor, 122, 4), at(fishing, -140, 4)),
    mist(1150),
  ].join("");
}

const banner = (color: string) =>
  draw(`rod wood 4 M0 0L0 -124
  shape ${color} M3 -120L44 -120L44 -60L24 -72L3 -60Z
  line #FFD98A 3 M13 -108L34 -108M13 -96L34 -96`);

const fence = (half: number) =>
  line(
    `M${-half} -16H${half}M${-half} -4H${half}${times(5, (i) => `M${half * (i / 2 - 1)} -24V6`).join("")}`,
    "#8A5A34",
    5,
  );

const HUT = { levels: 1, taper: 0, wall: "#C9A468", roof: "#6E5A34", trim: "#D8BE84" };

/** The building on each terrace of the territory. Its foot is at (0, 0). */
const buildings: Record<keyof typeof PLACES, () => string> = {
  tower: () => scaled(0, 4, 0.86, house({ levels: 6, width: 70, taper: 6.5 })),
  research: () =>
    scaled(0, -6, 0.9, house({ levels: 2, width: 66, taper: 22, wall: "#E6D3AD", roof: "#2F6A6A" })) +
    place(26, -42, icon("lotus", 56)),
  contract: () =>
    scatter("-70 0 0.9, 34 0 0.9", banner("#D5452D")) +
    scatter("-20 -12 1", banner("#F1C232")) +
    place(-32, -52, icon("drum", 64)),
  mine: () =>
    draw(`shape #7C8C88 M-84 4C-88 -50 -60 -104 -14 -116C30 -124 80 -70 84 4Z
    patch #A9B3B0 M-76 -10C-76 -56 -52 -98 -14 -108C-30 -84 -52 -60 -58 -10Z
    shape #1A1114 M-34 4L-34 -54Q0 -76 34 -54L34 4Z
    rod wood 8 M-38 2L-38 -60M38 2L38 -60M-48 -62L48 -62`) + place(28, -44, icon("mine", 56)),
  parking: () =>
    scaled(-8, -14, 1.15, house({ ...HUT, width: 62, roof: "#7E4732" })) +
    place(14, -62, icon("mount", 60)) +
    place(0, 6, fence(76)),
  manor: () =>
    scaled(-28, -12, 1.1, house({ ...HUT, width: 52 })) +
    place(48, 0, groundEllipse(50, 15, paint("#7A4630"))) +
    scatter("8 -38 1, 38 -46 1, 64 -36 1", icon("herb", 38)),
  fishing: () =>
    groundEllipse(104, 28, paint(verticalGradient("#4796D8", "#9FDCEF"), "#6E7B7A", 6), -2) +
    line("M-70 4h30M30 12h36M-20 -14h26", "#FFFFFF", 2.5) +
    place(-56, -98, icon("boat", 104)) +
    place(44, -38, icon("carp", 44)),
};

/** Draws a building of the territory in a picture 224 px wide. Its foot is 32 px above the lower edge. */
const building = (height: number, drawing: () => string) =>
  sharpPicture(224, height, () => place(112, height - 32, drawing()));

export const pictures: Record<string, SvgPicture> = {
  placeName: sharpPicture(136, 48, plaque, [40, 20, 40, 20]),
};

export const files: Record<string, SvgPicture> = {
  // The territory's buildings are single files, so that they aren't loaded with the home screen's package.
  ...Object.fromEntries(
    Object.entries(buildings).map(([name, drawing]) => [
      `UI/Territory/${name}.png`,
      building(name === "tower" ? 304 : 176, drawing),
    ]),
  ),
  "Bg/Territory_bg.jpg": pictureWithScale(WIDTH, HEIGHT, () => place(0, ABOVE, landscape()), 1.5),
};
