/**
 * All stages of a career branch share hairstyle and weapon type. Each has its own colours, later ones have more
 * equipment, and the last one has an emblem.
 */
import type { Figure } from "./figures/figure";
import type { HeadStyle } from "./figures/heads";
import { hero } from "./figures/humans";
import { type WeaponKind, weaponPicture } from "./figures/weapons";
import { times } from "./scenery/landscapePainting";
import { mix } from "./svg";

/**
 * Parts like this one name colours by role (`sash`, `metal`) instead of by value, so that one
 * drawing serves careers of different colours. Each text begins with a line break, which lets
 * `careerFigure` and `STAGES` join parts with a plain `+`; without it, the first line of a part
 * would run into the last line of the one before.
 */
const CAPE = `
    cape: body -8 -114 0
      shape sash-25 M16 -4C-24 -8 -52 30 -74 92Q-60 90 -52 100Q-36 92 -24 102L24 90Z
      line metal 4 M-67 86Q-57 85 -51 93Q-37 86 -25 95`;

/**
 * Both this and `DIADEM` define a part called `crest`, so a stage wears one or the other: the gem
 * at stage 3, the diadem from stage 4 on.
 */
const BROW_GEM = `
    crest: head 0 -120 0
      shape metal M10 -82L19 -71L10 -60L1 -71Z
      dot sash 10 -71 3 4`;

const DIADEM = `
    crest: head 0 -120 0
      shape metal M-30 -58L-62 -66L-50 -72L-66 -88L-46 -84L-50 -102L-26 -74Z
      rod metal 4 M-30 -64Q6 -78 43 -64
      shape metal M10 -94L22 -73L10 -58L-2 -73Z
      oval sash+20 10 -73 5`;

const TASSETS = `
    tassets: skirt 0 -58 0
      shape metal M-4 6L-8 34L6 44L20 34L16 6Z
      dot sash 6 24 4 6
      shape metal-15 M32 2L44 24L28 30L22 5Z`;

/** Degrees clockwise from the top; the distance is from the centre of the head. */
const at = (degrees: number, distance: number) => {
  // The angle starts at the top and y grows downwards, hence sine for x and negative cosine for y.
  // `at(0, 72)` gives "0 -72", straight up, and `at(90, 72)` gives "72 0", to the right.
  const turn = (degrees * Math.PI) / 180;
  return `${Math.round(distance * Math.sin(turn))} ${Math.round(-distance * Math.cos(turn))}`;
};
/** Around the head, except below it, where the body is. */
const fanned = (count: number, drawing: (degrees: number) => string) =>
  times(count, (i) => drawing(-110 + (220 * i) / (count - 1))).join("\n");
/**
 * The 37 points lie 10 degrees apart, from 0 to 360. The last one equals the first, which closes
 * the ring without a `Z`.
 */
const hoop = (color: string, distance: number) =>
  `rod ${color} 4 M${times(37, (i) => at(10 * i, distance)).join("L")}`;

/** Behind the head. */
const EMBLEMS = {
  sun: `${fanned(11, (a) => `shape metal M${at(a - 9, 72)}L${at(a, 104)}L${at(a + 9, 72)}Z`)}
    ${hoop("metal", 72)}`,
  pearls: `${hoop("metal", 84)}
    ${fanned(7, (a) => `oval sash+25 ${at(a, 84)} 13\ndot white/80 ${at(a - 2, 88)} 4`)}`,
  swords: fanned(
    7,
    (
      a,
    ) => `shape steel M${at(a - 5, 66)}L${at(a - 3.4, 104)}L${at(a, 118)}L${at(a + 3.4, 104)}L${at(a + 5, 66)}Z
      rod metal 3 M${at(a - 9, 68)}L${at(a + 9, 68)}`,
  ),
  moon: "shape #FFF6D0 M30 -98C-40 -120 -110 -70 -100 6C-94 50 -60 80 -24 84C-70 56 -84 6 -66 -36C-50 -74 -14 -96 30 -98Z",
  peaks: `${fanned(5, (a) => `shape sash M${at(a - 22, 70)}L${at(a - 14, 96)}L${at(a - 7, 90)}L${at(a, 114)}L${at(a + 22, 70)}Z`)}
    ${hoop("metal", 72)}`,
  flames: fanned(
    9,
    (
      a,
    ) => `shape #F0622E M${at(a - 15, 56)}Q${at(a - 18, 92)} ${at(a - 8, 116)}Q${at(a + 16, 92)} ${at(a + 15, 56)}Z
      patch #FFE19A M${at(a - 7, 60)}L${at(a - 5, 98)}L${at(a + 8, 60)}Z`,
  ),
};

/** The first entry is unused. */
const STAGES = [
  { rarity: 1 },
  { rarity: 1 },
  { rarity: 4 },
  { rarity: 4, behind: CAPE, extra: BROW_GEM },
  { rarity: 7, behind: CAPE, extra: TASSETS + DIADEM },
  { rarity: 10, behind: CAPE, extra: TASSETS + DIADEM },
];

interface CareerDesign {
  /**
   * Index into `STAGES`, from 1 to 5. It decides rarity and equipment, and how strongly
   * `careerWeapon` tints the steel.
   */
  stage: number;
  /**
   * As men wear it. `careerFigure` replaces `shaven` and `beaded` for women and keeps the other
   * styles.
   */
  style: HeadStyle;
  weapon: WeaponKind;
  /** Robe, sash, metal and hair. */
  colors: string;
  /**
   * Drawing commands without a part header, which `careerFigure` adds. Only the last stage of a
   * branch has one.
   */
  emblem?: string;
}

/** Careers split into branches at the second stage. */
const branch = (name: string, style: HeadStyle, weapon: WeaponKind, emblem: string, stages: string[]) =>
  stages.map((colors, i): [string, CareerDesign] => [
    `${name}${i + 2}`,
    { stage: i + 2, style, weapon, colors, emblem: i === stages.length - 1 ? emblem : undefined },
  ]);

/**
 * The three careers of stage 1 have plain names. `branch` numbers its names by stage, so the four
 * colour strings of "jingang" become `jingang2` to `jingang5`, and their order is the order of the
 * stages. With six branches that makes 27 designs. A fifth string in a branch would ask for stage
 * 6, for which `STAGES` has no entry.
 */
const CAREER_DESIGNS: Record<string, CareerDesign> = {
  quanshi: { stage: 1, style: "shaven", weapon: "fists", colors: "#D8962E #9A3A2E #F0C05A #33262F" },
  jianshi: { stage: 1, style: "ponytail", weapon: "sword", colors: "#D5E2E6 #2F68B0 #F0C05A #33262F" },
  daoke: { stage: 1, style: "helmet", weapon: "sabre", colors: "#8A2E3A #3A4668 #F0C05A #33262F" },
  ...Object.fromEntries([
    ...branch("jingang", "beaded", "fists", EMBLEMS.sun, [
      "#B8602A #E8B84A #F0C05A #33262F",
      "#77705E #D8862E #E0C080 #33262F",
      "#46566A #C8402E #D5E2E6 #33262F",
      "#E8B040 #B8281E #FFE19A #33262F",
    ]),
    ...branch("lingyuan", "pelt", "fists", EMBLEMS.pearls, [
      "#6E9A3E #D8862E #F0C05A #8A5A32",
      "#2E7A52 #E8C84A #F0C05A #C8863A",
      "#2A6A72 #8FD87A #D5E2E6 #5A5A6A",
      "#E6EAD8 #2EA87A #FFE19A #E8E4DC",
    ]),
    ...branch("yujian", "crowned", "sword", EMBLEMS.swords, [
      "#4A8AC0 #E6EEF2 #8FD8C0 #33262F",
      "#B9D8EA #3A78C8 #F0C05A #2E3A5A",
      "#2E3E86 #7AC8F0 #D5E2E6 #6A78B0",
      "#F0EEE6 #3FB8D8 #FFE19A #DCE6F0",
    ]),
    ...branch("yingjian", "hood", "sword", EMBLEMS.moon, [
      "#4A4660 #7A5AB8 #B8C0CC #33262F",
      "#33507A #C8D0E0 #E8D890 #33262F",
      "#5A2E7A #D85AA0 #F0C05A #33262F",
      "#2C2638 #A878F0 #E6E0FF #DCDCE8",
    ]),
    ...branch("badao", "horned", "sabre", EMBLEMS.peaks, [
      "#7A828A #B8322A #C8A060 #33262F",
      "#A8382A #33303E #F0C05A #33262F",
      "#3E6A5E #D8602A #F0C05A #33262F",
      "#3A3038 #D8322A #FFD860 #33262F",
    ]),
    ...branch("kuangdao", "mane", "sabre", EMBLEMS.flames, [
      "#7A3A52 #D8B890 #C8A060 #4A2E32",
      "#3E4A5A #D8487A #D5E2E6 #A8402A",
      "#B8401E #3A2E38 #F0C05A #F08A2E",
      "#6E1A2E #F8A030 #FFE19A #FFE6B0",
    ]),
  ]),
};

export const CAREER_FIGURES = Object.keys(CAREER_DESIGNS);

/**
 * `womansFigureName` appends this and `womansFigure` cuts it off again by its length: "jianshi"
 * becomes "jianshi_nv" and then "jianshi" once more.
 */
const WOMAN = "_nv";
/** Women who have no career yet look like "nvxia" of heroes.ts. */
export const womansFigureName = (name: string) => (name in CAREER_DESIGNS ? name + WOMAN : "nvxia");
/** For careers whose men's hairstyle leaves no room for long hair. */
const HAIR_OF_WOMEN: Partial<Record<HeadStyle, HeadStyle>> = { shaven: "buns", beaded: "braid" };

/**
 * The name must be that of a career with the suffix, since the last characters are cut off unseen.
 * "nvxia", which `womansFigureName` returns for other names, has no design here and would throw in
 * `careerFigure`.
 */
export const womansFigure = (name: string) => careerFigure(name.slice(0, -WOMAN.length), true);

export function careerFigure(name: string, isWoman = false): Figure {
  const { stage, style: head, weapon, colors, emblem } = CAREER_DESIGNS[name];
  // Women whose style has no entry in `HAIR_OF_WOMEN` fall through to the men's style.
  const style = (isWoman && HAIR_OF_WOMEN[head]) || head;
  // The order must match the colour strings in `CAREER_DESIGNS`; `careerWeapon` relies on the same
  // order.
  const [robe, sash, metal, hair] = colors.split(" ");
  // `behind` is taken out because the emblem has to be joined to it. Its default matters at stages
  // 1 and 2, where the text "undefined" would otherwise end up in the drawing. `worn` keeps the
  // rarity and, if there is one, `extra`.
  const { behind = "", ...worn } = STAGES[stage];
  // The header makes the emblem a part of its own, fixed to the body. It comes before the cape in
  // the joined text.
  const floating = emblem ? `emblem: body 0 -166 0\n${emblem}` : "";
  return hero({ style, isWoman, weapon, robe, sash, metal, hair, ...worn, behind: floating + behind });
}

/** Held by male players who wear neither an outfit nor a weapon skin. */
export function careerWeapon(name: string) {
  const { stage, weapon, colors } = CAREER_DESIGNS[name];
  const [, sash, metal] = colors.split(" ");
  // The last argument grows with the stage: 0 at stage 1, 0.2 at stage 2 and 0.8 at stage 5. So
  // even the last stage keeps some of the common steel colour.
  const tint = mix("#9FC0CC", weapon === "fists" ? metal : sash, (stage - 1) / 5);
  return weaponPicture(weapon, { sash, metal, steel: `#FFFFFF>${tint}` });
}
