/*
 * Paints the popup scene of a robbery, a boss between two flag poles at dusk, and separately the
 * flag that hangs from a pole. The scene scales the figure from its measured bounds, so a change
 * to the drawing keeps its width. The flag takes a colour and is a picture of its own, so one
 * scene serves all flag colours.
 */
import { figureBounds, figureMarkup } from "../../../art/figures/figure";
import { sceneBoss } from "../../../art/figures/sceneBosses";
import { sharpPicture } from "../../../art/SvgPicture";
import { groundShadow, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow } from "../../../art/scenery/landscapePainting";
import { inscription, popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, mirrored, mix, paint, scaled } from "../../../art/svg";
import { vista } from "./land";

const WIDTH = 606;
const MIDDLE = WIDTH / 2;
/** Of the left flag pole. */
const POLE = 118;

/**
 * Drawn once, around x 118; mirroring at the scene's width puts the other at 488. The base and the
 * knob come after the shaft to cover its two ends.
 */
const pole = () =>
  [
    groundShadow(46, 8, 0.35, POLE, 414),
    solid(`M${POLE - 6} 412V62H${POLE + 6}V412Z`, "#D89A5A", "#7A4630", 3),
    solid(`M${POLE - 34} 416L${POLE - 20} 396H${POLE + 20}L${POLE + 34} 416Z`, "#C9CBBB", "#7A7E86", 3),
    disc(POLE, 56, 11, paint("#FFD873", COLOR.ink, 3)),
  ].join("");

/** A boss between the flags of two players, one of whom has robbed the other. */
export const robbery = () => {
  const bear = sceneBoss("hillbear");
  const { left, width } = figureBounds(bear);
  // Makes the bear 400 wide whatever its own bounds are. Subtracting its scaled centre below then
  // puts the middle of those bounds at x 185.
  const size = 400 / width;
  return popupScene(566, () => [
    ...vista("dusk", WIDTH, 566, 230),
    glow(MIDDLE, 240, 280, 200, "#FFF0B8/85"),
    groundShadow(170, 15, 0.4, MIDDLE - 100, 382),
    scaled(MIDDLE - 118 - (left + width / 2) * size, 384, size, figureMarkup(bear)),
    mirrored(WIDTH, pole()),
    inscription(154, 440, 286),
    inscription(452, 440, 286),
  ]);
};

/**
 * A notch 28 deep at the middle, x 85, forms the two tails. The bar painted last hides the upper
 * edge.
 */
const FLAG = "M6 12H164V228L85 200L6 228Z";

/** Below the pole's tip. */
export const robbersFlag = (color: string) =>
  sharpPicture(170, 236, () =>
    [
      solid(FLAG, mix(color, "#FFFFFF", 0.16), mix(color, COLOR.ink, 0.3), 3),
      stroke("M16 22H154V212L85 188L16 212Z", COLOR.bronzeLight, 2.4),
      solid("M0 4H170V16H0Z", "#E0B45E", "#84501F", 3),
    ].join(""),
  );
