/*
 * Paints the backgrounds of the guild's two talent trees as one aisle between shelves, varied by
 * wood, light and a faint sign in the middle. Both signs are drawn around (0, 0) and then moved to
 * the centre of the rings.
 */
import type { SvgPicture } from "../../art/SvgPicture";
import { flat, lamp, solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { disc, mix, paint, place, scaled } from "../../art/svg";
import { rolls } from "../Guild/art/buildings";

const [WIDTH, HEIGHT] = [616, 604];

/** Behind the talent tree. */
const aisle = (wood: string, light: string, sign: string) => {
  const dark = mix(wood, "#0E1420", 0.5);
  const shelves = (x: number, width: number, seed: number) =>
    times(12, (i) => {
      // Twelve shelves from 56 down to 584. Adding `i` to the seed varies the rolls from shelf to
      // shelf, and the starting seeds 31 and 61 are far enough apart that the two sides share
      // none.
      const y = 56 + i * 48;
      return place(
        x,
        y,
        scaled(0, 0, 2, rolls(0, 0, width / 2, seed + i)),
        solid(`M-4 0H${width + 4}V7H-4Z`, wood, dark, 2),
      );
    }).join("");
  // Painted from back to front. The rings grow from 90 to 246 while their opacity falls from 0.34
  // to 0.13.
  return [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: dark, 100: mix(dark, "#0E1420", 0.4) }),
    shelves(14, 132, 31),
    shelves(470, 132, 61),
    [156, 452].map((x) => solid(`M${x} -8h8V${HEIGHT + 8}h-8Z`, wood, dark, 2.4)).join(""),
    glow(308, 250, 240, 330, `${light}/60`),
    times(4, (i) =>
      disc(308, 250, 90 + 52 * i, `${paint("none", light, 2)} stroke-opacity="${0.34 - 0.07 * i}"`),
    ).join(""),
    flat(`M206 ${HEIGHT}L262 470H354L410 ${HEIGHT}Z`, light, 0.16),
    place(308, 250, stroke(sign, light, 9, 0.28)),
    [196, 420].map((x) => place(x, 0, lamp(0.9))).join(""),
  ];
};

const GIVE = "M-60 30C-60 -40 -10 -70 40 -60M60 -30C60 40 10 70 -40 60M-14 0H14";
const SECRET = "M-70 0C-30 -50 30 -50 70 0C30 50 -30 50 -70 0M0 -18V18M-18 0H18";

export const files: Record<string, SvgPicture> = {
  "Bg/guildScience.jpg": framed(WIDTH, HEIGHT, () => aisle("#8A5230", "#FFE2A0", GIVE)),
  "Bg/guildScience_2.jpg": framed(WIDTH, HEIGHT, () => aisle("#4A3A6E", "#D8B8FF", SECRET)),
};
