/** Where a boss has fallen, and where it has won. The windows show the boss itself. */
import { draw } from "../../../art/figures/figureNotation";
import { flat, groundShadow, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, scatter, sunbeams, times } from "../../../art/scenery/landscapePainting";
import { stone } from "../../../art/scenery/props";
import { inscription, popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, place, scaled } from "../../../art/svg";
import { vista } from "./land";

/**
 * popupScene is only given a height, so the shapes here rest on this width. Several paths below
 * repeat 606 as a literal and have to change with it.
 */
const WIDTH = 606;
const MIDDLE = WIDTH / 2;

/**
 * The butt is at (0, 0) and the tip at y -232, so a spear is placed by the point where it stands:
 * at y 392 in full size its tip reaches 160. The defeat scene for players rotates it around a
 * point 10 above the butt, which makes the two spears lean towards each other.
 */
const spear = draw(`
  rod wood 7 M0 0L0 -190
  shape steel M-11 -188L0 -232L11 -188L0 -176Z
  shape red M-9 -176L9 -176L15 -146L0 -156L-15 -146Z`);

/** The spoils lie on the cloth. */
export const fallenBossScene = popupScene(596, () => [
  vista("bamboo", WIDTH, 596, 320),
  sunbeams(MIDDLE, 170, 620, 18, "#FFF6B8"),
  glow(MIDDLE, 170, 250, 190, "#FFFDE0/95"),
  groundShadow(230, 22, 0.3, MIDDLE, 352),
  scaled(44, 392, 1, spear) + scaled(562, 392, 1, spear),
  flat("M40 440H566L606 586H0Z", COLOR.ink, 0.3),
  solid("M42 430H564L596 570H10Z", "#C8402E", "#7E2420", 4),
  stroke("M56 441H550L578 559H28Z", "#F0C878", 3),
  stroke(times(23, (i) => `M${20 + i * 25.7} 572v10`).join(""), "#F0C878", 4),
]);

/**
 * Multiplying by 157 and 89 and taking remainders spreads the 40 drops without a random generator,
 * and no x or y occurs twice. Drop 4, for example, starts at (8, 356). Some start just right of
 * the 606 wide scene and slant into it.
 */
const rain = times(40, (i) => `M${(i * 157) % 620} ${(i * 89) % 420}l-9 30`).join("");

/** The road on which players get stronger leads away from it. */
export const victoriousBossScene = popupScene(640, () => [
  vista("night", WIDTH, 640, 364),
  gradientShape("M0 0H606V300H0Z", { 0: "#2A1030/90", 60: "#7A2A3A/70", 100: "#C8604A/20" }),
  disc(348, 160, 122, 'fill="#F2704A"'),
  glow(348, 160, 250, 210, "#FF8A5A/70"),
  stroke(rain, "#D8E4F0", 2, 0.3),
  gradientShape("M0 322Q303 300 606 322V640H0Z", { 0: "#3E5E6A", 100: "#1A2C3C" }),
  flat("M236 318H370L660 640H-54Z", "#C8B8A0", 0.4),
  scatter("30 356 1, 580 350 0.9, 96 330 0.6, 520 334 0.6", stone),
  place(112, 336, `<g transform="rotate(28)">${scaled(0, 10, 0.7, spear)}</g>`),
  place(486, 340, `<g transform="rotate(-34)">${scaled(0, 10, 0.62, spear)}</g>`),
  inscription(MIDDLE, 360, 480),
]);

/** Below the icon and name of a way to get stronger. */
export const waySign = draw(`
  dot ink/35 64 148 34 6
  shape wood M56 108L72 108L72 148L56 148Z
  shape #E8B878>#A8703C M6 8L122 4L126 112L2 114Z
  line #FFE6B8 3 M14 15L115 12
  line #7A4A28/60 2 M10 46L30 46M98 60L118 60M10 84L24 84`);
