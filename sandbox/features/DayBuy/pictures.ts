/*
 * Draws the pedlar's shop as SVG: the banners, the chest's inside behind the list, and the small
 * parts of a pack. Each helper returns markup in painting order, so later pieces cover earlier
 * ones, and the exports join it and give it a size. `files` is keyed by image path, `pictures` by
 * short name.
 */
import { figureMarkup } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { casket, GIFT_ART, iconAt, shadow } from "../../art/giftAndPrivilegeCardArt";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { gradientShape, scatter } from "../../art/scenery/landscapePainting";
import { crane, lanternPost } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

const pedlar = () =>
  figureMarkup(hero({ style: "elder", weapon: "staff", robe: "#5A7A4A", sash: "#D5863A" }));

/**
 * Serves both banners, which are equally wide but 228 and 244 high, so the coordinates have to
 * suit the lower one. The shadow comes before the pedlar to lie under his feet.
 */
const scene = () =>
  [
    scatter("470 50 0.5, 510 74 0.36", crane),
    place(46, 214, lanternPost),
    place(196, 212, shadow(40), scaled(0, 0, 0.65, pedlar())),
    scaled(
      370,
      212,
      1.25,
      casket(
        "#8A3A26",
        iconAt("ruby", -24, -92, 40) + iconAt("pill", 16, -96, 44) + iconAt("scroll", 0, -76, 40),
      ),
    ),
    scaled(500, 212, 0.8, GIFT_ART.hay),
  ].join("");

/** The inside of the chest, behind the list of packs. */
const inside = () => [
  gradientShape("M0 0H664V1012H0Z", { 0: "#7A4630", 100: "#3E2018" }),
  line("M40 0V1012M624 0V1012", "#2A1410", 6),
  line("M44 0V1012M620 0V1012", "#A86A48", 2),
];

/**
 * The darker front starts at y 52, below a strip along the top, and ends 14 above the bottom edge:
 * at 200 by 168 it spans x 12 to 188 and y 52 to 154.
 */
const drawer = (width: number, height: number) => [
  box(width, height, 1.5, 12, paint(verticalGradient("#A8643E", "#6E3A26"), COLOR.ink, 3)),
  box(width, height, 7, 9, paint("none", "#D89A62", 2)),
  `<path d="M12 52H${width - 12}V${height - 14}H12Z" fill="#2A1410" fill-opacity=".35"/>`,
  line(`M12 52H${width - 12}`, "#4E2618", 3),
];

/**
 * An empty slot: a dashed frame around a plus sign centred on 40, 40. The frame's stroke is 3 wide
 * and centred on its edge, so it reaches from 1.5 to 78.5 and isn't cut off at 80.
 */
const slot = () => [
  box(80, 80, 1.5, 12, 'fill="#2A1410" fill-opacity=".5"'),
  `<rect x="3" y="3" width="74" height="74" rx="11" fill="none" stroke="#FFD98F" stroke-width="3" stroke-dasharray="9 6"/>`,
  line("M40 24V56M24 40H56", "#FFE9B8", 6),
];

export const files: Record<string, SvgPicture> = {
  "UI/ActTreasure/banner_4.png": vista(616, 228, "dusk", 0.5, scene),
  // For the page that lists the current offers.
  "UI/ActTreasure/pedlar.png": vista(616, 244, "dusk", 0.5, scene),
  "UI/ActTreasure/bg1.png": pictureWithScale(664, 1012, () => inside().join(""), 1),
};

/**
 * Sizes are given twice, to `sharpPicture` and to the drawing, and have to agree. In `swapMark`
 * the icon of 20 starts at 5, which centres it on the disc at 15.
 */
export const pictures: Record<string, SvgPicture> = {
  drawer: sharpPicture(200, 168, () => drawer(200, 168).join(""), [20, 60, 20, 20]),
  slotOpen: sharpPicture(80, 80, () => slot().join("")),
  swapMark: sharpPicture(
    30,
    30,
    () =>
      disc(15, 15, 13, paint(verticalGradient(COLOR.jadeLight, COLOR.jade), COLOR.ink, 2)) +
      place(5, 5, icon("swap", 20)),
  ),
};
