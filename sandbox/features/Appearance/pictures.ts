/*
 * Builds the picture files of the appearance window: its background, decorations, bots' avatars,
 * outfit heads and weapons. `files` goes through the catalogue lists and turns each entry into
 * pairs of path and picture, so a new entry there gets its files without a change here, provided
 * its drawing exists. Weapons are composed instead of listed: `weaponFiles` adds parts and colours
 * by quality to one drawing per kind. `WEAPONS` can name a kind more than once, so it is reduced
 * to a set first.
 */
import { AppearanceType as Kind } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { draw } from "../../art/figures/figureNotation";
import { WEAPONS as DRAWINGS, type WeaponKind, weaponPicture } from "../../art/figures/weapons";
import { portraits } from "../../art/portraits";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { COLOR, mix, notchedLine, paint, place, QUALITY, scaled, verticalGradient } from "../../art/svg";
import { WEAPONS } from "../Career/careers";
import { BLADES, type CardDecoration, cardDecorations, outfits } from "./appearanceCatalogue";
import { armoury, weaponShelf } from "./armoury";
import { FRAME_SIZE, HEAD_FRAMES } from "./avatarFrameArt";
import { botAvatarArt, botAvatars } from "./botAvatars";
import { emblem, sharp, titleFiles } from "./titleArt";

/** Its tail is on the left. */
function bubble({ picture, color }: Pick<CardDecoration, "picture" | "color">) {
  // Colours count from 1, the array from 0.
  const hue = QUALITY[color - 1];
  const d = "M28 10H182Q194 10 194 22V52Q194 64 182 64H28Q16 64 16 52V40L4 28H16V22Q16 10 28 10Z";
  const paper = verticalGradient(mix(hue, "#FFFFFF", 0.9), mix(hue, COLOR.cream, 0.62));
  return (
    `<path d="${d}" ${paint(paper, mix(hue, COLOR.ink, 0.6), 3)} stroke-linejoin="round"/>` +
    place(16, 10, notchedLine(178, 54, 6, 5, mix(hue, COLOR.ink, 0.15))) +
    place(168, 0, emblem(picture, 32))
  );
}

/** For a chat bubble that another feature awards. */
export function bubbleFiles(
  icon: string,
  motif: Pick<CardDecoration, "picture" | "color">,
): Record<string, SvgPicture> {
  // Both paths share one drawing, which only the appearance icon passes through `sharp`.
  const picture = sharpPicture(200, 72, () => bubble(motif));
  return { [`Icon/appearance/${icon}.png`]: sharp(picture), [`Icon/item/${icon}.png`]: picture };
}

/**
 * Frames are looked up by `picture`, portraits by the full `icon`, such as `face_jianke`. Titles
 * must not get here, because `files` hands them to `titleFiles` first.
 */
function decorationPicture(decoration: CardDecoration) {
  if (decoration.kind === Kind.HeadFrame)
    return sharpPicture(FRAME_SIZE, FRAME_SIZE, HEAD_FRAMES[decoration.picture]);
  if (decoration.kind === Kind.Bubble) return sharpPicture(200, 72, () => bubble(decoration));
  return portraits[decoration.icon];
}

/** Without the hand, for the icon. */
const GAUNTLET = `
  shape sash M-20 -26L20 -26L24 14L-24 14Z
  shape steel M-28 -30C-40 -50 -38 -84 -30 -92Q0 -104 30 -92C38 -80 36 -48 26 -30Z
  line ink 3 M-15 -95L-15 -72M0 -97L0 -72M15 -95L15 -72
  shape steel M-36 -64Q-10 -72 6 -62Q6 -50 -6 -50L-28 -44Z
  shape metal M-30 -36L30 -36L28 -20L-28 -20Z`;

/** On a blade's hilt or a gauntlet's cuff. */
const FITTINGS: [minQuality: number, drawing: string][] = [
  [10, "shape metal M-8 -22L-24 -46L-7 -38L0 -54L7 -38L24 -46L8 -22Z"],
  [
    7,
    "shape metal M0 -8C-14 -4 -30 -12 -34 -32C-24 -24 -12 -22 0 -24C12 -22 24 -24 34 -32C30 -12 14 -4 0 -8Z",
  ],
  [4, "oval sash+25 0 -15 7\ndot white/80 -2 -17 2.5"],
];

/**
 * Hand guards and, on swords, barbs (`EDGES`). They distinguish consecutive qualities that have the same `FITTINGS`.
 */
const GUARDS = [
  "",
  "shape metal M-30 -26Q0 -8 30 -26L24 -8Q0 4 -24 -8Z",
  "shape metal M-20 -8L-34 -18L-30 -34L-18 -20L18 -20L30 -34L34 -18L20 -8Z",
];
/**
 * Has the same length as `GUARDS`, because one index selects from both.
 */
const EDGES = [
  "",
  "shape steel M-6 -34L-15 -44L-6 -54ZM6 -34L15 -44L6 -54Z",
  "shape steel M-6 -70L-19 -92L-6 -96ZM6 -70L19 -92L6 -96Z",
];

/**
 * `quality` runs from 1 to the length of `BLADES`, which is 13.
 */
function weaponFiles(kind: WeaponKind, quality: number): [string, SvgPicture][] {
  const blade = BLADES[quality - 1];
  const colors = {
    steel: `${mix(blade, "#FFFFFF", 0.45)}>${blade}`,
    sash: mix(QUALITY[quality - 1], COLOR.ink, 0.2),
    metal: quality < 4 ? "#A8865A" : "#F0C05A",
  };
  // Cycles through the guards while `FITTINGS` gains a part every three qualities, at 4, 7 and 10.
  // Quality 8 gives 7 % 3 = 1: the first barbs (swords only), the first guard, and the fittings
  // from 7 and 4. Qualities 10 and 13 have the same parts and differ only in colour. Within this
  // function the name hides the imported `place`.
  const place = (quality - 1) % GUARDS.length;
  const fittings = [
    ...(place > 0 ? [...(kind === "sword" ? [EDGES[place]] : []), GUARDS[place]] : []),
    ...FITTINGS.flatMap(([from, drawing]) => (quality >= from ? drawing : [])),
  ];
  // The fittings come after the weapon, so they are drawn over it.
  const drawing = draw(
    [kind === "fists" ? GAUNTLET : DRAWINGS[kind].drawing, ...fittings].join("\n"),
    colors,
  );
  // The shift applies before the rotation. It moves the hilt down by 38, so that the weapon turns
  // about a point on its blade and stays in the middle of the icon.
  const slanted = `<g transform="rotate(42) translate(0 38)">${drawing}</g>`;
  return [
    [`Spine/equip/${kind}_${quality}.png`, weaponPicture(kind, colors, kind === "fists" ? [] : fittings)],
    [
      `Icon/appearance/${kind}_${quality}.png`,
      sharp(sharpPicture(80, 80, () => scaled(40, 40, 0.56, slanted))),
    ],
  ];
}

export const pictures = { weaponShelf };

export const files: Record<string, SvgPicture> = Object.fromEntries([
  ["UI/Appearance/armoury.png", armoury],
  ...cardDecorations.flatMap((decoration) => {
    const { kind, icon } = decoration;
    // `titleFiles` supplies all files of a title, so the paths below are for the other kinds.
    // Avatars get one of them, bubbles two and frames three.
    if (kind === Kind.Title) return titleFiles(icon, decoration);
    const picture = decorationPicture(decoration);
    return [
      [`Icon/appearance/${icon}.png`, sharp(picture)],
      ...(kind === Kind.HairColor ? [] : [[`Icon/item/${icon}.png`, picture]]),
      ...(kind === Kind.HeadFrame ? [[`Icon/HeadFrame/${icon}.png`, picture]] : []),
    ];
  }),
  ...botAvatars.map(({ icon, place }) => [`Icon/appearance/${icon}.png`, botAvatarArt(place)]),
  ...outfits.map(({ spine }) => [`Icon/appearance/head_${spine}.png`, portraits[`head_${spine}`]]),
  ...[...new Set(WEAPONS)].flatMap((kind) => BLADES.flatMap((_, i) => weaponFiles(kind, i + 1))),
]);
