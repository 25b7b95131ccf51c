/*
 * Draws the pictures for the first purchase offers as vector markup: three pack pictures that
 * share one size and ground line, a seller's counter, and a backdrop at dusk. The pack drawings
 * have their origin in the middle of their base, so negative heights lie above the ground.
 * `onGround` moves that origin into place and adds the shadow. `files` maps each finished picture
 * to its path.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { GIFT_ART, glints, iconAt, shadow } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, scatter } from "../../art/scenery/landscapePainting";
import { place, scaled } from "../../art/svg";

/**
 * Width and height of the pack pictures. The open cloth reaches 150 to either side of the middle
 * at 154, which leaves 4 at each edge.
 */
const SIZE = [308, 280] as const;

/** A tied bundle of cloth. */
const wrapped = draw(`
  shape #C23A2A M-96 -70C-104 -20 -96 0 -70 0L70 0C96 0 104 -20 96 -70C84 -128 40 -136 0 -136C-40 -136 -84 -128 -96 -70Z
  line #8A1F1A 4 M-10 -126C-40 -90 -52 -50 -50 -10M10 -126C40 -90 52 -50 50 -10
  shape #E8583E M-14 -132C-44 -186 -92 -172 -86 -142C-80 -120 -40 -122 -14 -132ZM14 -132C44 -186 92 -172 86 -142C80 -120 40 -122 14 -132Z
  oval #F27A50 0 -134 20 16
  oval bronze -52 -52 9
  oval bronze 54 -52 9
  oval bronze 0 -66 9
  oval bronze -6 -22 9`);

/** The bundle's cloth lies open on the counter, and one corner hangs over its edge. */
const opened = () =>
  [
    glow(0, -110, 170, 130, "#FFE9A0/90"),
    draw(`
      shape #A8321F M-150 -8C-120 -40 -60 -46 0 -46C60 -46 120 -40 150 -8Z
      shape #C23A2A M-150 -8C-96 4 -60 6 -44 8L0 20L44 8C60 6 96 4 150 -8C104 -24 -104 -24 -150 -8Z
      line #F2B24A 3 M-132 -7C-90 4 -56 0 -40 1L0 12L40 1C56 0 90 4 132 -7`),
    iconAt("skillTicket", -92, -80, 124),
    iconAt("petTicket", 98, -84, 112),
    iconAt("sycee", 0, -118, 108),
    iconAt("sycee", -46, -42, 108),
    iconAt("sycee", 46, -42, 108),
    glints("-128 -156 1.4, 104 -164 1.6, 134 -30 0.9, -66 -184 1"),
  ].join("");

/**
 * Leaves 22 below the ground line, because the corner of the open cloth hangs 20 below it and ends
 * at 278 of 280.
 */
const GROUND = 258;
/**
 * The shadow comes before the body, so that the body covers it.
 */
const onGround = (body: string) => sharpPicture(...SIZE, () => place(SIZE[0] / 2, GROUND, shadow(110), body));

/** Below the master's head. */
const COUNTER_TOP = 170;
/**
 * His origin is 76 below the counter's top. The counter follows him in the markup and hides his
 * lower part, so the two can't be swapped.
 */
const MASTER = hero({ style: "elder", robe: "#5E7A52", sash: "#E0B04A" });

/**
 * The master's, with him behind it. The pack stands on it, and its contents lie in the lit compartment, above a strip
 * for their names.
 */
const counter = () =>
  scaled(108, COUNTER_TOP + 76, 0.84, figureMarkup(unarmed(MASTER))) +
  place(
    0,
    COUNTER_TOP,
    draw(`
    shape #6A3222 M10 18L562 18L562 206L10 206Z
    patch #2A1618 M20 36L552 36L552 160L20 160Z
    glow #C8743A/55 286 150 270 90
    patch #14090A/50 M20 36L552 36L552 46L20 46Z
    shape #F6E6C4>#E2CDA4 M16 158L556 158L556 196L16 196Z
    shape #B9683E M2 4L570 4L570 34L2 34Z
    line #F0B98A/80 3 M8 10L564 10
    oval bronze 18 19 5
    oval bronze 554 19 5`),
  );

/**
 * `firstBundle` and `firstFurnace` are also the `bgIcon` names in the packs table, so rename them
 * together. The counter's picture ends 210 below its top, 4 below its lowest edge.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Gift/firstWrapped.png": onGround(wrapped),
  "UI/Gift/firstBundle.png": onGround(opened()),
  "UI/Gift/firstFurnace.png": onGround(scaled(0, 0, 1.66, GIFT_ART.brazier)),
  "UI/Gift/firstCounter.png": sharpPicture(572, COUNTER_TOP + 210, counter),
  "UI/Gift/firstRechargeBg.png": vista(548, 340, "dusk", 0.5, () =>
    [glow(274, 310, 170, 26, "#FFE19A/70"), scatter("110 90 1, 440 70 1.2", glints("0 0 1"))].join(""),
  ),
};
