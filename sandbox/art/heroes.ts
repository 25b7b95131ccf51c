/*
 * Builds the figures of the playable heroes on demand: a table maps a hero's name to a function
 * that calls hero() with that hero's style, weapon and colours. Because the table holds functions,
 * loading this module draws nothing. The text blocks above it describe additional parts in a
 * line-based drawing notation, with the part's name before the colon. They reach hero() as
 * `behind` or `extra`.
 */
import type { Figure } from "./figures/figure";
import { hero } from "./figures/humans";

const BROCADE = `
    brocade: skirt 0 -58 0
      line metal 2.5 M-30 22C-36 10 -20 6 -20 16C-14 8 -4 14 -10 22M14 22C8 10 24 6 24 16C30 10 38 16 34 22
      line sash 3 M2 4L2 24
      oval #7FD8B8 2 26 7`;

const FEATHER_CLOAK = `
    cape: body -8 -114 0
      shape snow M16 -4C-30 -10 -62 24 -86 78L-68 74L-72 98L-52 86L-48 106L-32 90L-22 106L24 90Z
      line #9CBCD0 3 M-26 20L-56 66M-14 34L-34 78`;

const FEATHER_COLLAR = `
    mantle: body 0 -58 0
      shape snow M-30 -64Q0 -50 32 -64L44 -44L30 -46L28 -30L14 -40L2 -26L-8 -40L-24 -28L-28 -42L-48 -38Z`;

/**
 * Cloths of the left pair. The right pair is derived by `mirrorPath`, so the paths must keep to M,
 * L, Q and Z with whole numbers and single spaces; it would leave an H or a decimal unmirrored or
 * garbled.
 */
const FLAG = {
  upper: "M-56 -114L-36 -70Q-74 -50 -124 -82Q-84 -88 -56 -114Z",
  lower: "M-100 -62L-62 -36Q-88 -10 -136 -22Q-108 -36 -100 -62Z",
};
/**
 * Mirrors at x = 2, since x becomes 4 - x: "M-6 0L-100 -62" turns into "M10 0L104 -62". The space
 * in the character class catches the second point of a Q.
 */
const mirrorPath = (path: string) =>
  path.replace(/([MLQ ])(-?\d+) (-?\d+)/g, (_, step, x, y) => `${step}${4 - x} ${y}`);

/** On the back of `desheng`, like a general's. */
const FLAGS = [(path: string) => path, mirrorPath]
  .map(
    (side, i) => `
    flags_${i}: body -2 -108 0
      rod wood 4 ${side("M-6 0L-100 -62")}
      shape #2E8F7C ${side(FLAG.lower)}
      line metal 3.5 ${side("M-97 -46L-74 -34Q-92 -22 -116 -24")}
      rod wood 4 ${side("M-6 0L-56 -114")}
      shape red ${side(FLAG.upper)}
      line metal 3.5 ${side("M-58 -98L-46 -73Q-72 -62 -102 -78")}`,
  )
  .join("");

/**
 * The tassets are mirrored by hand at x = 0, so a change to one side has to be repeated with
 * opposite signs.
 */
const ARMOUR = `
    tassets: skirt 0 -58 0
      shape metal M-32 -2L-42 20Q-28 30 -16 24L-10 0Z
      shape metal M32 -2L42 20Q28 30 16 24L10 0Z
      line metal-40 2.5 M-36 8Q-26 14 -14 10M36 8Q26 14 14 10
    mirror: body 0 -58 0
      oval metal 3 -34 15
      oval #E6F2F8 3 -34 8.5`;

/** Until players choose a career, women look like `nvxia` and all others like `jianke`. */
export const HEROES: Record<string, () => Figure> = {
  // Takes all defaults of hero(), so changing those alters this hero too.
  jianke: () => hero(),
  qiangke: () => hero({ style: "braid", weapon: "spear", robe: "#C9862E", sash: "#2C5E7E", hair: "#3A2A22" }),
  gongshou: () =>
    hero({ style: "scholar", weapon: "bow", robe: "#C9CDC2", sash: "#2E7A8A", metal: "#5FC2A4" }),
  shanke: () => hero({ style: "buns", weapon: "fan", robe: "#7A52B0", sash: "#E0607A" }),
  gunseng: () => hero({ style: "strawhat", weapon: "staff", robe: "#56744A", sash: "#C9702E" }),
  nvxia: () => hero({ style: "flowing", weapon: "sword", robe: "#C04A62", sash: "#2E8F7C" }),
  // From here on each hero sets a rarity, from 5 to 10; those above leave it to hero().
  xianweng: () => hero({ style: "elder", weapon: "sword", robe: "#3E7A92", sash: "#B9A88E", rarity: 10 }),
  chiyan: () =>
    hero({ style: "braid", weapon: "sabre", robe: "#C8502A", sash: "#33303E", hair: "#6A2A1E", rarity: 5 }),
  taxue: () => hero({ style: "flowing", weapon: "sword", robe: "#D8D2E6", sash: "#C9284C", rarity: 7 }),
  tinglei: () => hero({ style: "elder", weapon: "staff", robe: "#4A3C86", sash: "#5BC8C4", rarity: 9 }),
  jinyi: () =>
    hero({
      style: "courtier",
      robe: "#9A2430",
      sash: "#E0B04A",
      metal: "#FFE19A",
      rarity: 7,
      extra: BROCADE,
    }),
  xueyi: () =>
    hero({
      style: "plumed",
      robe: "#B9D3E0",
      sash: "#5A78B8",
      metal: "#E6F2F8",
      hair: "#4A4460",
      rarity: 6,
      behind: FEATHER_CLOAK,
      extra: FEATHER_COLLAR,
    }),
  // The arena leaves this hero out of its crowd by this very key.
  desheng: () =>
    hero({
      style: "champion",
      robe: "#F4EEE2",
      sash: "#C4302A",
      metal: "#F0C05A",
      rarity: 10,
      behind: FLAGS,
      extra: ARMOUR,
    }),
  yeyi: () =>
    hero({ style: "veiled", weapon: "sabre", robe: "#343A5A", sash: "#8A3FC6", metal: "#A8B0C8", rarity: 8 }),
};
