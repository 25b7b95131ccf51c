/*
 * Builds a person as limb notation, one block of text per limb, and turns it into an animated
 * figure. `hero` fills in defaults, derives colours and adds decoration by rarity, then hands
 * everything to `human`, which merges it with the chosen hairstyle and weapon and passes the text
 * to `readLimbs`. The limbs come back to `hero`, which joins them with motions and a second facial
 * expression. Limb names tie these steps together, because the extra pieces hang on limbs that
 * `human` names. The order of the blocks matters as well, since later ones are painted over
 * earlier ones.
 */
import { mix, QUALITY } from "../svg";
import { bodyMotions } from "./bodyMotions";
import { type Figure, figure } from "./figure";
import { type Colors, draw, PALETTE, readLimbs } from "./figureNotation";
import { FACE, type HeadStyle, LOCKS, STYLES, type Style } from "./heads";
import { markerBones, shadow } from "./shadowAndMarkerBones";
import { TRAILS, WEAPONS, type Weapon, type WeaponKind } from "./weapons";

/**
 * Used for both legs and drawn around the hip. The sole is at y 34 and `human` puts the hips at
 * -34, so the feet meet the ground at 0; a longer leg needs a higher hip. The text starts with a
 * line break so that it can follow a limb's header directly.
 */
const LEG = `
    shape #3A3140 M-11 -12L-10 18L10 18L11 -12Z
    shape boots M-12 12L12 12L12 22C22 23 26 28 26 34L-12 34Z
    line metal 4 M-10 13L10 13`;

/**
 * The hand is painted first so that the sleeve covers its upper edge. Its centre, -4 48, is
 * repeated in `human` as the point where the weapon is held, so both must change together.
 */
const ARM = `
    oval skin -4 48 9
    shape robe M-10 -6C-18 8 -25 28 -22 42Q-4 50 16 42C16 24 14 6 10 -6C4 -12 -6 -12 -10 -6Z
    line trim 6 M-20 37Q-4 44 14 37`;
/**
 * Both paths start at 0 -9 and end at -2 9, so either fits the same place at the neck. The short
 * one reaches back to x -96, the long one to -152.
 */
const SCARF = {
  short: "M0 -9C-32 -19 -54 3 -92 -7C-86 3 -84 9 -96 19C-64 25 -44 15 -2 9Z",
  long: `M0 -9C-32 -24 -58 4 -94 -10C-112 -17 -128 -6 -146 -16C-140 -4 -140 4 -152 16C-124 26 -112 10 -92 14
    C-62 22 -42 14 -2 9Z`,
};

/** For women whose hairstyle was drawn for men. */
const TRESSES = `
    tresses: head -14 -176 0
      shape hair M-16 -14C-44 6 -38 66 -52 100C-30 104 -6 96 6 76L44 52C60 56 58 26 54 6Z`;

interface Human {
  /**
   * A key of STYLES. It supplies the hair behind the head, the part on top and sometimes a front
   * piece.
   */
  style: HeadStyle;
  /** By default the hairstyle decides. */
  isWoman?: boolean;
  /**
   * A key of WEAPONS, which settles the drawing, the angle in the hand, the attack and the light
   * trail.
   */
  weapon: WeaponKind;
  /**
   * Colours by the names used in the notation. `hero` passes robe, sash, metal, hair, boots, eye
   * and trim.
   */
  colors: Colors;
  /**
   * Path data alone, because `human` writes `shape sash` in front of it.
   */
  scarf?: string;
  /** Additional limbs, behind and in front of the person's own. */
  behind?: string;
  /**
   * Complete limbs with their headers. They are painted over the near arm but under the light
   * trail.
   */
  extra?: string;
}

/** Includes the shadow and the light trail of the attack. */
export function human({
  style,
  isWoman,
  weapon,
  colors,
  scarf = SCARF.short,
  behind = "",
  extra = "",
}: Human) {
  // `front` needs the empty default, or a style without one would put the word "undefined" into
  // the notation.
  const { isWomans, back, top, front = "" }: Style = STYLES[style];
  // With `??` an explicit `false` still overrides a woman's hairstyle; `||` would lose it.
  const isFemale = isWoman ?? isWomans;
  // True only if the caller asks for a woman and the style is a man's. Then TRESSES goes behind
  // the head and LOCKS under the top hair.
  const needsLongHair = isWoman && !isWomans;
  // `trail` falls back to `attack`, so `attack` has to be destructured before it.
  const { angle, attack, drawing, limbs = "", trail = attack }: Weapon = WEAPONS[weapon];
  // Line width followed by the path, completing `line hair` below: thin curves for women, thick
  // slanting strokes otherwise.
  const brows = isFemale
    ? "3 M-12 -45Q-5 -48 2 -45M18 -45Q25 -48 31 -45"
    : "6.5 M-16 -47L2 -42M16 -42L34 -47";
  // Blocks run from back to front, so the weapon lies behind the arm that holds it. That arm is
  // turned by -78, and the 78 added to the weapon's angle cancels this: an angle of 10 becomes 88
  // in the hand and 10 relative to the body. `wings` has no drawing of its own here. Optional
  // pieces that are absent leave only blank space.
  return readLimbs(
    `${shadow(52)}
    ${behind}
    leg_far: puppet 20 -34 -6 ${LEG}
    leg_near: puppet -18 -34 5 ${LEG}
    wuqi: arm_far -4 48 ${78 + angle}
      ${drawing} ${limbs}
    arm_far: body 22 -108 -78 ${ARM}
    scarf: body -12 -113 0
      shape sash ${scarf}
    skirt: body 0 -58 0
      shape robe M-32 -6L-46 36C-20 46 22 46 46 34L32 -6Z
      line trim 6 M-44 31C-20 40 22 40 44 29
      line robe-40 3 M6 4L12 34M-16 4L-22 34
    body: puppet 0 -58 0
      shape robe M-24 -62C-33 -50 -36 -20 -33 0L33 0C35 -20 33 -50 24 -62C12 -69 -12 -69 -24 -62Z
      line ink 14 M16 -64L-3 -40
      line trim 8 M16 -64L-3 -40
      line ink 14 M-14 -64L22 -12
      line trim 8 M-14 -64L22 -12
      shape sash M-35 -16Q0 -6 35 -16L34 2Q0 12 -34 2Z
      shape metal M-6 -14L8 -14L8 2L-6 2Z
    ${needsLongHair ? TRESSES : ""}
    hair: head ${back}
    head: body 0 -120 0
      shape skin M-35 -42C-38 -12 -20 2 4 2C30 2 42 -14 39 -42C36 -74 -32 -74 -35 -42Z
      dot #F08A6A/45 -16 -15 7 4.5
      dot #F08A6A/45 30 -15 5 4.5
      line hair ${brows}
    eyes: head 10 -148 0
      ${FACE[isFemale ? "soft" : "bold"]}
    mouth: head 0 -120 0
      ${FACE.smile}
    hat: head 0 -120 0
      ${needsLongHair ? LOCKS : ""}
      ${top}
    collar: body 0 -58 0
      shape sash M-30 -62C-14 -50 18 -50 32 -62C36 -54 32 -46 24 -43C6 -38 -14 -40 -28 -46C-36 -50 -36 -58 -30 -62Z
    ${front}
    arm_near: body -25 -104 16 ${ARM}
    ${extra}
    slash: puppet 0 0 0
      ${TRAILS[trail]}
    wings: body -16 -100
    ${markerBones(-224)}`,
    colors,
  );
}

/**
 * Colours as a whole and the scarf are left out of the picked fields because `hero` works them out
 * itself.
 */
export interface Hero extends Partial<Pick<Human, "style" | "isWoman" | "weapon" | "behind" | "extra">> {
  robe?: string;
  sash?: string;
  /**
   * Also colours the trim once the rarity is above 3.
   */
  metal?: string;
  /**
   * A style with its own hair colour takes precedence for the hair, but the boots are still mixed
   * from this value.
   */
  hair?: string;
  /** A quality from 1 to 13. Rarer heroes have more decoration. */
  rarity?: number;
}

/**
 * The `= {}` lets `hero()` work without arguments. Decoration accumulates with rarity: metal trim
 * from 4, long scarf and shoulder piece from 7, halo from 10. A hero of rarity 7 thus has the
 * first three but no halo.
 */
export function hero({
  robe = "#2C6E86",
  sash = "#D5452D",
  metal = "#F0C05A",
  hair = "#33262F",
  style = "topknot",
  isWoman,
  weapon = "sword",
  rarity = 1,
  behind = "",
  extra = "",
}: Hero = {}): Figure {
  // `trim` is missing here because it depends on the rarity and is added in the call below.
  const colors = {
    robe,
    sash,
    metal,
    hair: (STYLES[style] as Style).hair ?? hair,
    boots: mix(hair, "#7A4630", 0.6),
    eye: PALETTE.ink,
  };
  // Rarity counts from 1 and QUALITY from 0, so rarity 10 takes QUALITY[9]. The halo comes before
  // `behind` and is therefore painted further back; its closing line break keeps the next limb's
  // header on a line of its own.
  const limbs = human({
    style,
    isWoman,
    weapon,
    colors: { ...colors, trim: rarity > 3 ? metal : "#F6E6C4" },
    scarf: rarity > 6 ? SCARF.long : SCARF.short,
    behind: (rarity > 9 ? `halo: body 0 -112 0\n glow ${QUALITY[rarity - 1]}+20/80 0 0 130\n` : "") + behind,
    extra: extra + (rarity > 6 ? SHOULDER : ""),
  });
  // The attack motion comes from the same weapon entry as the drawing, so the movement fits what
  // is held.
  return figure(limbs, bodyMotions(["breathe", "sprint", WEAPONS[weapon].attack]), {
    skins: EXPRESSION,
  });
}

/**
 * The inner keys must match the limbs `eyes` and `mouth` in `human`, whose drawings these replace.
 * Being a `const` below `hero`, it is ready only once the module has loaded this far, so `hero`
 * can't be called while the lines above are being evaluated.
 */
export const EXPRESSION = { biaoqing: { eyes: draw(FACE.squeezed), mouth: draw(FACE.open) } };

/**
 * Hangs on `arm_near` and so swings with it. `hero` appends it to `extra`, which follows that arm
 * in the text, so the metal covers the top of the sleeve. The leading line break separates it from
 * whatever `extra` holds.
 */
const SHOULDER = `
    shoulder: arm_near 0 0 0
      shape metal M-19 2C-24 -20 -6 -26 4 -22C18 -18 20 -6 19 4C8 12 -8 10 -19 2Z
      line metal-40 3 M-14 0Q0 8 14 1`;
