/*
 * Draws the hanging tablet of a rank tier as SVG markup, 160 wide and 176 high. The dan picks a
 * row of colours, and tablet joins the parts in painting order, so later ones cover earlier ones:
 * rays and leaves lie behind the cords and the body, the sign in front. Higher tiers gain
 * ornaments by comparing the dan with thresholds.
 */
import { icon, type Material } from "../../art/skin/icons";
import { COLOR, disc, line, mirrored, mix, paint, place, verticalGradient } from "../../art/svg";

interface Tablet {
  light: string;
  dark: string;
  sign: Material;
  cord: string;
}

/**
 * Read at index dan - 1, so the order must be that of DANS, which has eight tiers as well.
 */
const TABLETS: Tablet[] = [
  { light: "#CFE08A", dark: "#6E9A44", sign: "paper", cord: "#7A8F4A" },
  { light: "#D9A468", dark: "#8A5426", sign: "paper", cord: "#A8552E" },
  { light: "#D5D2C6", dark: "#878478", sign: "stone", cord: "#6E8A8A" },
  { light: "#9DB2BE", dark: "#4A5D6C", sign: "steel", cord: "#3F6F8E" },
  { light: "#F0B078", dark: "#A0522A", sign: "gold", cord: "#B8442E" },
  { light: "#FFFFFF", dark: "#A3B8C8", sign: "water", cord: "#3A78C8" },
  { light: "#FFF0A8", dark: "#DE9626", sign: "cinnabar", cord: "#C9282C" },
  { light: "#D8FBE8", dark: "#45B090", sign: "jade", cord: "#8A3FC6" },
];

/**
 * The first dan with each ornament: 5 and 6 have leaves only, 7 and 8 have leaves and rays.
 */
const [LEAVES_FROM, RAYS_FROM] = [5, 7];

const body = "M80 28C92 28 96 36 108 40L122 46V112Q122 134 80 150Q38 134 38 112V46L52 40C64 36 68 28 80 28Z";

const leaves = (light: string, dark: string) =>
  mirrored(
    160,
    [0, 1, 2]
      .map((i) => {
        const leaf = `<path d="M0 0C-22 -6 -30 -20 -28 -36C-10 -32 2 -18 0 0Z" ${paint(verticalGradient(light, dark), COLOR.ink, 3)}/>`;
        // Further leaves sit lower and lean over more: for i = 2 the leaf is at 50, 128 and turned
        // by -22 degrees.
        return `<g transform="translate(${44 + i * 3} ${80 + i * 24}) rotate(${6 - i * 14}) scale(.92)">${leaf}</g>`;
      })
      .join(""),
  );

/**
 * Twelve rays, 30 degrees apart, close the circle. They turn around the origin, so tablet has to
 * move them to its centre at 80, 88.
 */
const rays = Array.from({ length: 12 }, (_, i) => {
  const ray = `<path d="M-7 -58L0 -78L7 -58Z" ${paint(verticalGradient("#FFF6C8", "#F0B43C"), COLOR.ink, 2)}/>`;
  return `<g transform="rotate(${i * 30})">${ray}</g>`;
}).join("");

/** `dan` from 1 (the lowest). 160 x 176. */
export function tablet(dan: number) {
  // A dan outside 1 to 8 has no row, and taking it apart throws.
  const { light, dark, sign, cord } = TABLETS[dan - 1];
  const edge = mix(dark, COLOR.ink, 0.25);
  return [
    dan >= RAYS_FROM ? place(80, 88, rays) : "",
    dan >= LEAVES_FROM ? leaves(light, dark) : "",
    line("M80 30V12", COLOR.ink, 9) + line("M80 30V12", cord, 5),
    disc(80, 12, 8, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)),
    line("M80 146V170", COLOR.ink, 15) + line("M80 146V169", cord, 10),
    `<path d="${body}" ${paint(verticalGradient(light, dark), COLOR.ink, 5)} stroke-linejoin="round"/>`,
    `<path d="${body}" transform="translate(80 88) scale(.84) translate(-80 -88)" ${paint("none", edge, 3)} stroke-linejoin="round"/>`,
    `<path d="M46 52Q80 26 114 52" ${paint("none", "#FFFFFF", 5)} stroke-opacity=".5" stroke-linecap="round"/>`,
    place(45, 54, icon("power", 70, sign)),
    dan > 2 ? disc(80, 134, 6, paint(COLOR.bronzeLight, COLOR.ink, 2.5)) : "",
  ].join("");
}
