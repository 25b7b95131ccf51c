import { drawn, type Picture } from "../../art/Picture";
import { box, COLOR, disc, fade, line, mix, paint } from "../../art/svg";

const FILLS = { own: "#4FC9A4", other: "#5AA7E8", enemy: "#E8553A", trail: "#FFE9B8", shield: "#CDEBFF" };

const fill = (color: string) =>
  drawn(12, 8, box(12, 8, 0, 3, `fill="${fade(mix(color, "#FFFFFF", 0.35), color)}"`), [3, 3, 3, 3]);

/** What is left of a monster: the paper charm that gave it life, and splinters. */
const charm = `<path d="M6 3H22L21 37L17 33L13 38L10 33L6 37Z" ${paint(fade("#FFE9A0", "#F0C050"))}/>
  ${line("M10 9H18M14 7V16M10 15Q14 21 18 15M11 22H17M14 22V29", COLOR.cinnabar, 2)}`;
const splinter = `<path d="M3 9L11 2L19 6L18 15L8 18Z" ${paint(fade("#CFC4B0", "#857A68"))}/>`;

const coin = `${disc(22, 22, 19, paint(fade(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 3))}
  ${disc(22, 22, 13.5, paint("none", "#84501F", 1.5))}<path d="M17 17H27V27H17Z" ${paint("#84501F", COLOR.ink, 2)}/>`;

/** What the field rests on; the buttons of the skills sit in it. */
const beam = `<path d="M0 0H16V72H0Z" fill="${fade(COLOR.lacquer, "#33181A")}"/>
  <path d="M0 1H16V9H0Z" fill="${fade(COLOR.bronzeLight, "#84501F")}"/>${line("M0 1H16M0 10H16M0 71H16", COLOR.ink, 2)}`;

/** The bars of a boss take these colours in turn. */
const STAGE_COLORS = ["#E8553A", "#EF9A2C", "#56B04F", "#3A96E0", "#9A5BD8"];

const stageFill = (color: string) =>
  drawn(32, 22, box(32, 22, 0, 10, `fill="${fade(mix(color, "#FFFFFF", 0.4), color)}"`), [11, 0, 11, 0]);

export const pictures: Record<string, Picture> = {
  hpTrough: drawn(20, 14, box(20, 14, 1, 6, paint("#3A2A2C")), [7, 6, 7, 6]),
  ...Object.fromEntries(Object.entries(FILLS).map(([name, color]) => [`hpFill_${name}`, fill(color)])),
  ...Object.fromEntries(STAGE_COLORS.map((color, i) => [`stageFill_${i}`, stageFill(color)])),
  beam: drawn(16, 72, beam, [4, 0, 4, 0]),
  section_1: drawn(28, 41, charm),
  section_2: drawn(22, 21, splinter),
  coin: drawn(44, 44, coin),
};
