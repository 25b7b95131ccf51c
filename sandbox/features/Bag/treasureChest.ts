/*
 * Paints an open chest full of coins in front of sunbeams, with smaller caskets at its sides. The
 * parts are listed from back to front: background, lid, coins, then the chest's front with its
 * fittings. Changing their order changes what covers what.
 */
import { draw } from "../../art/figures/figureNotation";
import { casket, shadow } from "../../art/giftAndPrivilegeCardArt";
import { glow, scatter, sunbeams, times } from "../../art/scenery/landscapePainting";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { line, mirrored, scaled } from "../../art/svg";

/**
 * Drawn around the origin, because the entries of `coins` say where each copy goes.
 */
const coin = draw("oval #F6C04A 0 0 17 9\nline #FFF3B8 2.5 M-9 -2Q0 -6 9 -2");
/**
 * The remainder makes the heap look uneven without random numbers, so the picture is the same each
 * time. For `i` = 3, x is 88.5, and y is 262 - (21 % 5) * 6 = 256.
 */
const coins = times(26, (i) => `${30 + i * 19.5} ${262 - ((i * 7) % 5) * 6} 1`).join(", ");

/** It is open, and others wait beside it. */
export const treasureChest = sceneAround(584, () => [
  sceneBand(470, { 0: "#141C3C", 100: "#34407A" }),
  sunbeams(274, 230, 620, 16, "#FFD88A"),
  glow(274, 190, 380, 250, "#FFC050/70"),
  sceneBand(613, { 0: "#4A5288", 100: "#1C2148" }, 452),
  line("M-29 452H577M-29 524H577M120 452L70 613M428 452L478 613", "#141C3C", 3),
  draw(`
    solid #9A5A34 M6 176L18 30Q30 -42 104 -44L444 -44Q518 -42 530 30L542 176Z
    shape #7A2436>#B83A40 M34 176L44 36Q54 -20 110 -22L438 -22Q494 -20 504 36L514 176Z
    line #F6CE6A 4 M50 170L59 40Q66 -8 114 -9L434 -9Q482 -8 489 40L498 170
    patch #3A1420 M10 170L538 170L538 290L10 290Z`),
  glow(274, 226, 290, 90, "#FFE9A0"),
  scatter(coins, coin),
  draw(`
    patch ink/40 M-16 470L564 470L584 490L-36 490Z
    solid #A8623A M-8 284L556 284L542 476L6 476Z
    line #6A3826 3 M-4 340L552 340M0 408L548 408
    shape #F6CE6A>#B87A34 M-16 272L564 272L562 296L-14 296Z
    shape #FFF8E4>#F4DFB4 M30 310L518 310L512 460L36 460Z`),
  mirrored(548, draw("shape #F6CE6A>#B87A34 M-7 296L18 296L26 476L6 476Z")),
  draw(
    "shape #FFE08A>#C8842E M244 264L304 264L304 294Q304 312 274 314Q244 312 244 294Z\ndot ink 274 284 5 7",
  ),
  mirrored(548, scaled(46, 572, 0.9, shadow(60) + casket("#3E7A5A"))),
]);
