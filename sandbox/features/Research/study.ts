import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { pet } from "../../art/figures/pets";
import { clipped } from "../../art/portraits";
import type { SvgPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { COLOR, disc, paint, place, scaled, verticalGradient } from "../../art/svg";
import { countingScene, TABLE, woodenTable } from "../Bag/countingTable";
import { brushPot, candle } from "../Guild/art/windowBackgrounds";

const [WIDTH, HEIGHT, DESK] = [664, 1012, 572];
const MOON_X = 330;

/** A reader at a round window. Between her and the incense, the scroll that is being studied can hang. */
export const reader = (shelves: string[]): SvgPicture =>
  countingScene(() => [
    gradientShape(`M0 0H606V${TABLE}H0Z`, { 0: "#24161A", 100: "#5A382C" }),
    shelves,
    disc(MOON_X, 140, 122, paint(verticalGradient("#1E4A5E", "#8FB8A8"), COLOR.ink, 22)),
    clipped(
      disc(MOON_X, 140, 112, ""),
      disc(MOON_X + 44, 84, 24, 'fill="#FFF6D8"') +
        mountainRange(
          "250 130 110, 330 120 70, 410 120 130",
          262,
          { color: "#3F7A86", haze: "#B8D0BC" },
          7,
        ).join(""),
    ),
    disc(MOON_X, 140, 122, paint("none", "#B4683A", 14)),
    bystander({ style: "buns", robe: "#3E6A8A", sash: "#E8B45E" }, 108, TABLE + 36, 1, true),
    woodenTable(606, TABLE, 706, "#9A6248", "#4A2820"),
    glow(MOON_X, TABLE + 40, 300, 80, "#FFD08A/50"),
    place(MOON_X - 42, TABLE - 70, icon("incense", 84)),
    scaled(516, TABLE + 6, 1.25, figureMarkup(pet("inkling"))),
    scatter("40 34 1, 566 34 1", lantern),
  ]);

/** The desk, and the beam above the bookshelves, which are visible in between. */
export const study: SvgPicture = framed(WIDTH, HEIGHT, () => [
  solid(`M-4 -4H${WIDTH + 4}V22H-4Z`, "#C2432E", "#7A2420"),
  stroke(`M0 15H${WIDTH}`, COLOR.bronzeLight, 2.5),
  gradientShape(`M0 ${DESK - 26}H${WIDTH}V${DESK}H0Z`, { 0: "#1C1012/0", 100: "#1C1012/70" }),
  woodenTable(WIDTH, DESK, HEIGHT),
  glow(WIDTH / 2, DESK + 120, 380, 110, "#FFD08A/50"),
  scaled(40, DESK + 2, 1.25, candle),
  scaled(624, DESK + 2, 1.25, brushPot),
]);
