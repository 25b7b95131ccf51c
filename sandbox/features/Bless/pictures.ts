import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, scatter } from "../../art/scenery/landscapePainting";
import { house, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import type { IconName } from "../../art/skin/icons";
import { COLOR, place, scaled } from "../../art/svg";
import { iconAt } from "../Gift/giftAndPrivilegeCardArt";

const LANTERNS: [color: string, sign: IconName][] = [
  ["#E9A83A", "coins"],
  ["#E2553A", "attack"],
  ["#9A6AD0", "skill"],
];

const lantern = (color: string, sign: IconName, isLit: boolean) =>
  sharpPicture(140, 140, () =>
    place(
      70,
      64,
      isLit ? glow(0, 0, 70, 64, "#FFC865/100") : "",
      draw(`
        line ink 3 M0 -62L0 -46
        rod red 4 M-8 48L-9 66M0 48L0 70M8 48L9 66
        shape ${isLit ? color : COLOR.stone} M-20 -42C-62 -38 -62 38 -20 42L20 42C62 38 62 -38 20 -42Z
        line ${isLit ? "#FFE9B0" : COLOR.stoneLight} 2 M-18 -38C-44 -24 -44 24 -18 38M18 -38C44 -24 44 24 18 38
        shape bronze M-22 -50L22 -50L22 -40L-22 -40ZM-22 40L22 40L22 49L-22 49Z`),
      iconAt(sign, 0, 0, 56, isLit ? "paper" : "stone"),
    ),
  );

const shrine = () =>
  scaled(512, 162, 0.6, pine("#1F4C50")) +
  scaled(424, 158, 1, house({ levels: 2, width: 62, taper: 18 })) +
  scatter("300 100 0.34, 336 44 0.26, 496 36 0.22, 268 40 0.18", skyLantern);

export const pictures: Record<string, SvgPicture> = {
  blessShrine: vista(548, 176, "night", 0.78, shrine),
  ...Object.fromEntries(
    LANTERNS.flatMap(([color, sign], i) => [
      [`blessLit_${i + 1}`, lantern(color, sign, true)],
      [`blessDark_${i + 1}`, lantern(color, sign, false)],
    ]),
  ),
};
