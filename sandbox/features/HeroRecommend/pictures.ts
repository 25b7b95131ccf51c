import { drawn, type Picture } from "../../art/Picture";
import { framed } from "../../art/scenery/framed";
import { glow, range, times, wash } from "../../art/scenery/painting";
import { pine } from "../../art/scenery/things";
import { icon } from "../../art/skin/icons";
import { box, COLOR, fade, line, paint, place } from "../../art/svg";
import { suits } from "./suits";

/** A study at night, where fights are thought over at a desk before a map of the mountains. */
const study = () => [
  wash("M0 0H616V376H0Z", { 0: "#4A2E28", 100: "#24151A" }),
  line(times(7, (i) => `M${44 + i * 88} 0V180`).join(""), `${COLOR.ink}40`, 3),
  place(172, -12, box(428, 182, 0, 8, paint(fade("#3E6A70", "#22404C"), COLOR.bronzeDark, 4))),
  place(
    180,
    0,
    '<clipPath id="map"><path d="M0 0H412V170H0Z"/></clipPath><g clip-path="url(#map)" opacity=".5">',
    ...range(
      "40 90 90, 150 110 130, 270 80 80, 370 110 140",
      172,
      { color: "#7FB0A8", haze: "#2E5460", tree: pine("#A9CFC0") },
      41,
    ),
    "</g>",
  ),
  wash("M0 180H616V376H0Z", { 0: "#7A4630", 100: "#4A281E" }),
  line("M0 180H616", "#C98A52", 4),
  line("M0 224Q200 216 616 226M0 300Q300 308 616 296M0 352Q240 346 616 354", `${COLOR.ink}30`, 2),
  glow(92, 96, 150, 130, "#FFC865/75"),
];

export const pictures: Record<string, Picture> = { heroStudy: framed(616, 376, study) };

export const files: Record<string, Picture> = Object.fromEntries(
  suits.map((suit) => [`Icon/Emblem/${suit.icon}.png`, drawn(72, 72, () => icon(suit.icon, 72))]),
);
