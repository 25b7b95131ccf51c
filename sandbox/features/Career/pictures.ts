import { draw } from "../../art/figures/notation";
import type { Picture } from "../../art/Picture";
import { drawn } from "../../art/pictures";
import { portraits } from "../../art/portraits";
import { cloudSea, framed } from "../../art/scenery/framed";
import { glow, range, scatter, times, wash } from "../../art/scenery/painting";
import { crane, house, maple, pine } from "../../art/scenery/things";
import { COLOR, disc, fade, line, mirrored, mix, paint, place } from "../../art/svg";
import { careers } from "./careers";

/** The rim of a portrait: before the branching, then two for each line. */
const LOOKS = ["#7FA3A6", "#E0A23C", "#8DB565", "#5FA8E0", "#7A5AB8", "#D5452D", "#C9589A"];
const WAYS = { plain: "#8A8478", lit: "#E8862A" };

const medallion = (color: string) =>
  disc(80, 80, 78, paint(fade(mix(color, "#FFFFFF", 0.3), color), COLOR.ink, 3));

/** A rack of spears, on its feet around (0, 0). */
const rack = [
  ...times(3, (i) =>
    place(
      i * 22 - 22,
      0,
      draw(`line #6B4A36 4 M0 -4L0 -104
        patch #DCE8EC M0 -130L6 -108L0 -100L-6 -108Z
        patch red M0 -102L7 -88L-7 -88Z`),
    ),
  ),
  line("M-40 0V-76M40 0V-76M-46 -66H46M-40 -20H40", "#5A3A2A", 6),
].join("");

/** The yard of a school in the mountains. */
const yard = () => [
  wash("M0 0H616V372H0Z", { 0: "#6FA9B4", 60: "#FBE7BE" }),
  disc(308, 150, 112, 'fill="#FFF8E4" opacity=".85"'),
  range("40 190 240, 190 150 150, 440 160 170, 590 190 250", 290, { color: "#8DB8B4", haze: "#F2E8CC" }, 31),
  scatter("308 272 0.9", house({ levels: 1, width: 420, taper: 0 })),
  wash("M0 120H616V280H0Z", { 0: "#F6EBCD/0", 100: "#F6EBCD/75" }),
  scatter("14 290 0.8", maple("#C8563A")),
  scatter("600 290 0.85", pine("#3F7A62")),
  wash("M0 270H616V372H0Z", { 0: "#E6D2A4", 100: "#C9AB7B" }),
  line(
    `M0 296H616M0 330H616${times(9, (i) => `M${68 + i * 60} 272L${i * 100 - 92} 372`).join("")}`,
    "#BFA273",
    1.5,
  ),
  mirrored(616, scatter("142 292 0.8", rack)),
];

/** Three ranges above one another, one for each line. */
const ranges = () => [
  wash("M0 0H616V964H0Z", { 0: "#F7DDB0", 45: "#D9EADB", 100: "#F3CDB8" }),
  glow(120, 130, 150, 150, "#FFFFFF/80"),
  ...["#D2AE78", "#8DB8B4", "#C9958A"].flatMap((color, i) => [
    range("40 190 170, 220 170 110, 560 220 230", 320 * (i + 1), { color, haze: "#F8EEDA" }, 11 + 9 * i),
    place(0, 320 * i, cloudSea(616, 250, 324, "#F8EEDA")),
  ]),
  scatter("90 90 0.7, 150 62 0.5, 110 700 0.55", crane),
];

export const pictures: Record<string, Picture> = {
  ...Object.fromEntries(
    LOOKS.map((color, i) => [`careerLook_${i}`, drawn(160, 160, () => medallion(color))]),
  ),
  careerChosen: drawn(184, 184, () => disc(92, 92, 86, paint("none", COLOR.cinnabarLight, 8))),
  ...Object.fromEntries(
    Object.entries(WAYS).map(([name, color]) => [
      `careerArrow_${name}`,
      drawn(64, 26, () => `<path d="M0 9H38V0L62 13L38 26V17H0Z" fill="${color}"/>`, [4, 0, 30, 0]),
    ]),
  ),
};

export const files: Record<string, Picture> = {
  ...Object.fromEntries(
    careers.map(({ id, spine }) => [`Icon/career/${id}.png`, portraits[`portrait_${spine}`]]),
  ),
  "Bg/career_yard.png": framed(616, 372, yard),
  "Bg/career_tree.png": framed(616, 964, ranges),
};
