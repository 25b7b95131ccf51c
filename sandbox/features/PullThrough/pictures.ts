import { draw } from "../../art/figures/notation";
import type { Picture } from "../../art/Picture";
import { drawn } from "../../art/pictures";
import { cloudSea, framed } from "../../art/scenery/framed";
import { glow, range, times, wash } from "../../art/scenery/painting";
import { COLOR, disc, fade, line, paint, place, ring, scaled } from "../../art/svg";

const BOLT = "M0 0L-18 60L8 74L-22 150L-6 158L-30 230M8 74L40 120L34 156";
const bolt = glow(-6, 110, 70, 140, "#C8B8FF/45") + line(BOLT, "#A898F0", 7) + line(BOLT, "#FFFFFF", 2.5);

const thunderclouds = (width: number) =>
  times(Math.ceil(width / 70) + 1, (i) => glow(i * 70, 10 + (i % 3) * 18, 110, 60, "#14122A/95")).join("");

/** A stone that floats; its top lies around (0, 0). */
const stone =
  draw(`patch #2E3050 M-120 0L-96 44L-58 62L-24 112L14 84L52 70L98 40L120 0Z
    patch #454A70 M-120 0L-96 44L-58 62L-24 112L-30 50L-50 0Z`) +
  `<ellipse rx="120" ry="24" fill="#8088B0"/><ellipse rx="92" ry="16" ${paint("none", COLOR.bronzeLight)}/>`;

/** A storm gathers over the stone. The ring is the way of the breath, on which the eight marks lie. */
const storm = () => [
  wash("M0 0H616V560H0Z", { 0: "#1A1838", 55: "#3F4478", 100: "#8C88B0" }),
  scaled(52, 20, 0.8, bolt),
  scaled(590, 10, 0.65, bolt),
  thunderclouds(616),
  range("20 190 220, 600 200 250", 560, { color: "#33385E", haze: "#7A78A4" }, 19),
  glow(308, 300, 230, 230, "#9FDCFF/45"),
  disc(308, 310, 204, `${paint("none", "#C8DCFF", 3)} stroke-opacity=".5"`),
  cloudSea(616, 480, 560, "#B8B4D4"),
  place(308, 430, stone),
];

export const pictures: Record<string, Picture> = {
  pullMark_off: drawn(112, 112, () => ring(56, 56, 40, fade("#4A5078", "#20223F"))),
  pullMark_on: drawn(
    112,
    112,
    () => glow(56, 56, 56, 56, "#FFE19A/95") + ring(56, 56, 40, fade("#F8B04A", "#C8502A")),
  ),
  pullBolt: drawn(160, 280, () => place(80, 30, bolt)),
  pullStone: drawn(244, 144, () => place(122, 28, stone)),
};

export const files: Record<string, Picture> = { "Bg/pullThrough_storm.png": framed(616, 560, storm) };
