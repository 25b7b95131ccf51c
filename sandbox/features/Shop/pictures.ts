/*
 * Draws the shop's backgrounds, its stall and the heaps of diamonds and coupons that are for sale.
 * The heaps are made once and used twice: as pictures of goods, and as decoration in the scenes.
 */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import { heaps, iconAt } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { countingScene, TABLE, woodenTable } from "../../art/scenery/countingTable";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { house, lantern, maple } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { COLOR, place, scaled } from "../../art/svg";
import { goodsPicture } from "../Gift/pictures";
import { awning, itemBackground, stall } from "../Gift/stallAndItemBackground";

/**
 * The scenes below take heaps by index, up to `diamonds[5]`, so there must be at least six.
 */
const diamonds = heaps((x, y, size) => iconAt("sycee", x, y, size), "#B4432E");

/**
 * Centered on 0 0, so that the heap can turn and scale it around its middle.
 */
const coupon = draw(`
  shape #F0603C M-26 -15L26 -15L26 15L-26 15Z
  line #FFE19A 2 M-20 -9L20 -9L20 9L-20 9Z
  oval bronze 0 0 6`);
/**
 * The tilt depends on the position, so that coupons side by side don't lie parallel: -8 degrees at
 * x = 0, none at 24, 8 at 48. A size of 56 draws the coupon at its original scale.
 */
const coupons = heaps(
  (x, y, size) =>
    `<g transform="translate(${x} ${y}) rotate(${x / 3 - 8}) scale(${size / 56})">${coupon}</g>`,
  "#2E7A8A",
);

/**
 * What comes later is painted on top: the diamonds lie in front of the house.
 */
const moneyHouse = () =>
  scaled(588, 152, 0.7, maple("#C9532E")) +
  scaled(452, 150, 1.25, house({ levels: 2, width: 92, taper: 24 })) +
  scatter("348 118 0.45, 556 118 0.45", lantern) +
  scaled(452, 162, 0.46, diamonds[5]);

/**
 * Returns a function because `vista` is given a painter, as with `moneyHouse`, not a finished
 * drawing.
 */
const couponStall = (x: number, y: number) => () =>
  place(x, y, stall(COLOR.jade, scaled(-50, 0, 0.45, coupons[2]) + scaled(34, 0, 0.5, coupons[4])));

/**
 * File numbers start at 1, so `coupons[4]` is also `coupons5.png`. In the stall, heights are
 * relative to `TABLE`, which keeps the goods on the table if it moves.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries([
    ...diamonds.map((heap, i) => [`Icon/recharge/recharge${i + 1}.png`, goodsPicture(heap)]),
    ...coupons.map((heap, i) => [`UI/Shop/OnSale/coupons${i + 1}.png`, goodsPicture(heap)]),
  ]),
  "Bg/shop_bg.png": vista(616, 168, "dusk", 0.5, moneyHouse),
  "Bg/shop_OnSale_bg.png": vista(616, 168, "dusk", 0.5, couponStall(474, 156)),
  "UI/Shop/stall.png": countingScene(() => [
    gradientShape(`M0 0H606V${TABLE}H0Z`, { 0: "#7FC0C4", 100: "#FFF0C8" }),
    glow(480, 130, 130, 120, "#FFFBE0"),
    mountainRange("70 150 210, 300 200 130, 540 160 190", TABLE, { color: "#7FB0A8", haze: "#F2E8CC" }, 23),
    scaled(566, TABLE, 0.9, maple("#D8603A")),
    draw(`rod wood 12 M16 60L16 ${TABLE}M590 60L590 ${TABLE}`),
    bystander({ style: "scholar", robe: "#2E8F7C", sash: "#E8B45E" }, 303, TABLE + 70, 1),
    woodenTable(606, TABLE, 706, "#E0A868", "#8A5030"),
    scaled(126, TABLE + 8, 1.2, diamonds[3]),
    scaled(480, TABLE + 8, 1.2, coupons[4]),
    scaled(303, 374, 2.75, awning(COLOR.cinnabar)),
    scatter("52 96 1.1, 554 96 1.1", lantern),
  ]),
  "UI/Shop/txt_adType1.png": sharpPicture(44, 44, () => icon("video", 44)),
};

export const pictures: Record<string, SvgPicture> = { shopNiche: itemBackground(180, 130, "gold") };
