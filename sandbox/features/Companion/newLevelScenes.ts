/*
 * Paints the pop-up background for a new level, one picture for each kind of companion. `scene`
 * lays down the landscape and the ground and then adds the things in the order given, so each
 * entry decides what covers what. The mount's cloth comes after its rail and hangs in front of it;
 * in the other two the beam or rail comes after the cloth and covers its upper edge.
 */
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { flat, solid, stroke } from "../../art/scenery/buildingParts";
import { altar, kiteHill, pasture } from "../../art/scenery/companionBackgrounds";
import { times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, place } from "../../art/svg";

/**
 * `BAR` is the upper edge of the cloth, which is 252 high and so ends at 624. The ground starts 14
 * units above `HORIZON` and overlaps the foot of the landscape.
 */
const [WIDTH, HEIGHT, HORIZON, BAR] = [606, 736, 440, 372];

/** The previous and the new level's attributes are written on it. */
const cloth = (color: string, trim: string) =>
  place(
    20,
    BAR,
    stroke(times(47, (i) => `M${7 + i * 12} 252v14`).join(""), trim, 5),
    solid("M0 0H566V252Q424 262 283 252T0 252Z", color, color, 3.5),
    stroke("M9 10H557V243H9Z", trim, 3),
    solid("M18 18H280L298 126L280 234H18Z", "#FBF2DF", "#E8D8B8", 2),
    solid("M280 18H548V234H280L298 126Z", "#FFF8D4", "#FFDC82", 2),
  );

/**
 * The strokes must go from widest to narrowest to stay visible: width 14 gives ink of 20, colour
 * of 14 and a highlight of 3.5.
 */
const rail = (d: string, color: string, width: number) =>
  stroke(d, COLOR.ink, width + 6) + stroke(d, color, width) + stroke(d, "#FFE9C0", width / 4, 0.5);

/**
 * Drawn around 0 0, so `place` sets the position of its hub.
 */
const PINWHEEL = draw(`
  shape #D5452D M0 0L0 -34Q22 -28 20 -8Z
  shape #F0C05A M0 0L34 0Q28 22 8 20Z
  shape #4FB09C M0 0L0 34Q-22 28 -20 8Z
  shape #FFF3D9 M0 0L-34 0Q-28 -22 -8 -20Z
  ball #6E4A40 0 0 6`);

/**
 * Tufts stand at y 652 to 731 and are 14 high, so they stay below the cloth's fringe, which ends
 * at 638. Tuft 7 lands at x 679 % 606 = 73, y 652 + 57 = 709.
 */
const grass = stroke(
  times(34, (i) => `M${(i * 97) % WIDTH} ${652 + ((i * 31) % 80)}l-5 -10m5 10v-14m0 14l6 -9`).join(""),
  "#3E7A48",
  2.5,
  0.7,
);
/**
 * The boards start at 664, also below the fringe, and the lower joints run to 740, just past the
 * picture's edge at 736.
 */
const planks = stroke(
  "M0 664H606M0 700H606M120 664V700M430 664V700M270 700V740M530 700V740",
  "#3E2018",
  3,
  0.6,
);

const scene = (landscape: typeof pasture, ground: string, ...things: string[]) =>
  popupScene(HEIGHT, () => [
    landscape(WIDTH, HORIZON).svg(),
    flat(`M0 ${HORIZON - 14}H${WIDTH}V${HEIGHT}H0Z`, ground),
    ...things,
  ]);

/** For the pop-up that shows a new level: the companion's place, and a cloth that hangs there. */
export const newLevelScenes: Record<string, SvgPicture> = {
  "UI/Companion/mount.png": scene(
    pasture,
    "#6C9858",
    grass,
    rail(`M12 ${BAR - 40}V710M594 ${BAR - 40}V710M-10 ${BAR + 2}H616`, "#C98A52", 14),
    cloth("#2E8A84", "#F6C860"),
  ),
  "UI/Companion/hiddenWeapon.png": scene(
    altar,
    "#74432A",
    planks,
    cloth("#B03A2E", "#F6C860"),
    solid(`M-10 ${BAR - 16}H616V${BAR + 8}H-10Z`, "#A85A3A", "#6A2E22", 3.5),
  ),
  "UI/Companion/backDecoration.png": scene(
    kiteHill,
    "#5E9E62",
    grass,
    cloth("#5A6EB8", "#FFE9A8"),
    rail(`M12 ${BAR - 30}V710M594 ${BAR - 30}V710M-10 ${BAR}H616`, "#B8C468", 10),
    place(22, BAR - 34, PINWHEEL) + place(584, BAR - 34, PINWHEEL),
  ),
};
