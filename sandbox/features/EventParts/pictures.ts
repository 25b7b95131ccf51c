import { resting } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { draw } from "../../art/figures/notation";
import { drawn, named, type Picture, painted } from "../../art/Picture";
import { glow, range, scatter, times } from "../../art/scenery/painting";
import { shopFront } from "../../art/scenery/shopFront";
import { lantern, maple } from "../../art/scenery/things";
import { icon } from "../../art/skin/icons";
import { box, COLOR, fade, flipped, notchedLine, paint, place, scaled } from "../../art/svg";
import { STILL_LIFES } from "../Gift/stillLifes";
import { stall, vista } from "../Gift/vistas";

const wares = (left: string, middle: string, right: string) =>
  scatter("-62 0 0.42", left) + scatter("0 0 0.42", middle) + scatter("60 0 0.42", right);

/** A stall full of parcels, and somebody who can't decide. */
const parcelStall = () =>
  scaled(588, 196, 0.8, maple("#C9532E")) +
  scatter("356 132 0.4", lantern) +
  scaled(
    462,
    196,
    1.14,
    stall(COLOR.cinnabar, wares(STILL_LIFES.gemBoxes, STILL_LIFES.bundle, STILL_LIFES.gemChest)),
  ) +
  scaled(296, 198, 0.58, resting(hero({ style: "buns", weapon: "fan", robe: "#7A52B0", sash: "#E0607A" })));

/** Errands on a board before the inn. */
function noticeBoard() {
  const slips = times(9, (i) => {
    const [x, y, turn] = [-84 + (i % 5) * 42, i < 5 ? -128 : -78, [4, -3, 2, -5, 3, -2, 4, -4, 2][i]];
    const color = i % 4 === 1 ? "#E8503A" : "#FFF3D9";
    const ink = i % 4 === 1 ? "#FFD98A" : "#8A6A4A";
    return `<g transform="translate(${x + (i < 5 ? 0 : 20)} ${y}) rotate(${turn})">${draw(`
      patch ${color} M-15 0L15 0L15 38L-15 38Z
      line ${ink} 2.4 M-9 9L9 9M-9 17L9 17M-9 25L3 25`)}</g>`;
  }).join("");
  const board = draw(`
    dot ink/22 0 4 130 8
    rod wood 9 M-112 0L-112 -150M112 0L112 -150
    shape #B07A44 M-120 -142L120 -142L120 -32L-120 -32Z
    shape #35606A M-146 -140Q-112 -144 -96 -168L96 -168Q112 -144 146 -140L132 -130L-132 -130Z`);
  return (
    place(452, 196, board, slips) +
    scatter("306 74 0.46, 596 74 0.46", lantern) +
    scaled(
      300,
      200,
      0.58,
      resting(hero({ style: "strawhat", weapon: "staff", robe: "#56744A", sash: "#C9702E" })),
    ) +
    scaled(
      590,
      202,
      0.54,
      flipped(resting(hero({ style: "scholar", weapon: "fan", robe: "#B9772E", sash: "#2E8F7C" }))),
    )
  );
}

/** Pale ink at the foot of a sheet. */
const inkwash = (width: number, height: number, front = "") =>
  painted(
    width,
    height,
    () =>
      [
        ...range(
          `${width * 0.12} 150 ${height * 0.5}, ${width * 0.9} 190 ${height * 0.66}, ${width * 0.7} 130 ${height * 0.4}`,
          height + 4,
          { color: "#DCCBA4", haze: "#EEDDBC" },
          57,
        ),
        front,
      ].join(""),
    1,
  );

export const files: Record<string, Picture> = {
  "UI/ActTreasure/banner_1.png": vista(616, 208, "dusk", 0.2, parcelStall),
  "UI/ActTreasure/banner_2.png": vista(616, 208, "morning", 0.2, noticeBoard),
  "UI/ActTreasure/bg2.png": inkwash(584, 228),
  "UI/ActTreasure/rewardBg.png": inkwash(
    584,
    300,
    glow(292, 60, 240, 120, "#FFE6A8/60") + scatter("60 150 0.7, 524 120 0.8", lantern),
  ),
  "Bg/ActFestivalshop_bg3.png": shopFront({
    cloth: "#C8506A",
    figure: hero({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }),
    wares: scatter("-214 0 0.7", STILL_LIFES.censer) + scatter("214 0 0.7", STILL_LIFES.lanterns),
  }),
};

export const pictures: Record<string, Picture> = {
  ...named("eventTab", ["gift", "task", "shop", "pass"] as const, (name) =>
    drawn(56, 56, () => icon(name, 56, "gold")),
  ),
  /** A way to what runs beside an event. */
  eventTab: drawn(
    88,
    62,
    (width, height) =>
      box(width, height, 1.5, 14, paint(fade("#8A5238", COLOR.lacquer), COLOR.ink, 3)) +
      notchedLine(width, height, 6, 8, COLOR.bronze),
    [28, 0, 28, 0],
  ),
};
