/*
 * Paints the place where each kind of companion lives, with a hanging cloth as the background for
 * texts. `PLACES` holds what differs between the kinds, and `scene` stacks it from back to front:
 * landscape, ground, floor, support, cloth with its fields, then the edge. The last table builds
 * every place twice, as a tall window background with one page on the cloth and as a smaller
 * pop-up with two panels. Floors are drawn upwards from y = 0 and supports around the cloth's
 * upper edge, so the same parts fit both sizes.
 */
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { flat, solid, stroke } from "../../art/scenery/buildingParts";
import { altar, kiteHill, pasture } from "../../art/scenery/companionBackgrounds";
import { framed } from "../../art/scenery/framedPainting";
import { times } from "../../art/scenery/landscapePainting";
import { COLOR, place } from "../../art/svg";

/**
 * Three strokes on one path, widest first, or the ink would cover the rest. Width 12 gives ink of
 * 18, which leaves an outline of 3 on each side, and a highlight of 3.
 */
const rail = (d: string, color: string, width: number) =>
  stroke(d, COLOR.ink, width + 6) + stroke(d, color, width) + stroke(d, "#FFE9C0", width / 4, 0.5);

/**
 * Uprights stand 12 units in from each side, at 12 and 632 for a width of 644. The crossbar runs
 * 10 units past both sides, so its ends don't show.
 */
const poles = (width: number, color: string) =>
  rail(`M12 -36V600M${width - 12} -36V600M-10 2H${width + 10}`, color, 12);

/**
 * Four vanes, each the previous one turned by 90 degrees about the origin, so the point given to
 * `place` is the hub.
 */
const PINWHEEL = draw(`
  shape #D5452D M0 0L0 -34Q22 -28 20 -8Z
  shape #F0C05A M0 0L34 0Q28 22 8 20Z
  shape #4FB09C M0 0L0 34Q-22 28 -20 8Z
  shape #FFF3D9 M0 0L-34 0Q-28 -22 -8 -20Z
  ball #6E4A40 0 0 6`);

/**
 * The remainders scatter 34 tufts in a fixed pattern that looks irregular: tuft 7 stands at x 679
 * % 640 = 39 and y -84 + 217 % 80 = -27.
 */
const grass = stroke(
  times(34, (i) => `M${(i * 97) % 640} ${-84 + ((i * 31) % 80)}l-5 -10m5 10v-14m0 14l6 -9`).join(""),
  "#3E7A48",
  2.5,
  0.7,
);
/**
 * Two rows of boards, 36 units high each, with the joints of one row set apart from those of the
 * other.
 */
const planks = stroke("M0 -72H644M0 -36H644M120 -72V-36M430 -72V-36M270 -36V0M530 -36V0", "#3E2018", 3, 0.6);

interface Place {
  landscape: typeof pasture;
  ground: string;
  /** Ends at y = 0. */
  floor: string;
  /** Holds the cloth, whose upper edge is at y = 0. */
  support: (width: number) => string;
  /**
   * Painted after the cloth, so it covers the cloth's upper edge. Places without it get an empty
   * string.
   */
  edge?: string;
  cloth: [color: string, trim: string];
}

/**
 * The keys become part of the file names, such as Bg/mount_bg.png, so renaming one renames its
 * pictures.
 */
const PLACES: Record<string, Place> = {
  mount: {
    landscape: pasture,
    ground: "#6C9858",
    floor: grass,
    support: (width) => poles(width, "#C98A52"),
    cloth: ["#2E8A84", "#F6C860"],
  },
  hiddenWeapon: {
    landscape: altar,
    ground: "#74432A",
    floor: planks,
    // Nothing stands behind the cloth here; the beam in `edge` seems to carry it.
    support: () => "",
    edge: solid("M-10 -16H654V8H-10Z", "#A85A3A", "#6A2E22", 3.5),
    cloth: ["#B03A2E", "#F6C860"],
  },
  backDecoration: {
    landscape: kiteHill,
    ground: "#5E9E62",
    floor: grass,
    support: (width) => poles(width, "#B8C468") + place(34, -34, PINWHEEL) + place(width - 34, -34, PINWHEEL),
    cloth: ["#5A6EB8", "#FFE9A8"],
  },
};

/** A companion's place, and a cloth that hangs there, for texts. `bar`: its upper edge. */
const scene = (
  { landscape, ground, floor, support, edge = "", cloth: [color, trim] }: Place,
  [width, height]: [number, number],
  [horizon, bar]: [number, number],
  [clothWidth, clothHeight]: [number, number],
  fields: string,
) =>
  framed(width, height, () => [
    landscape(width, horizon).svg(),
    flat(`M0 ${horizon - 14}H${width}V${height}H0Z`, ground),
    place(0, height, floor),
    place(0, bar, support(width)),
    place(
      (width - clothWidth) / 2,
      bar,
      stroke(times(clothWidth / 12, (i) => `M${7 + i * 12} ${clothHeight}v14`).join(""), trim, 5),
      solid(
        `M0 0H${clothWidth}V${clothHeight}Q${clothWidth * 0.75} ${clothHeight + 10} ${clothWidth / 2} ${clothHeight}T0 ${clothHeight}Z`,
        color,
        color,
        3.5,
      ),
      fields,
    ),
    place(0, bar, edge),
  ]);

/**
 * Drawn for a cloth of exactly 566 by 252. The two panels share a bent border with its tip at 298
 * 126, so the left one points at the right one.
 */
const levels = (trim: string) =>
  stroke("M9 10H557V243H9Z", trim, 3) +
  solid("M18 18H280L298 126L280 234H18Z", "#FBF2DF", "#E8D8B8", 2) +
  solid("M280 18H548V234H280L298 126Z", "#FFF8D4", "#FFDC82", 2);

/**
 * Fits the window's cloth of 644 by 420, leaving 7 units free at the left and right.
 */
const PAGE = solid("M7 14H637V414H7Z", "#FFF6E0", "#F2E2C0", 2);

/** `Bg/` for the tabs of a window, `UI/Companion/` for the pop-up that compares the new level with the previous one. */
export const companionScenes: Record<string, SvgPicture> = Object.fromEntries(
  Object.entries(PLACES).flatMap(([name, where]) => [
    [`Bg/${name}_bg.png`, scene(where, [644, 928], [420, 414], [644, 420], PAGE)],
    [`UI/Companion/${name}.png`, scene(where, [606, 736], [440, 372], [566, 252], levels(where.cloth[1]))],
  ]),
);
