/*
 * Draws the pictures of titles: a ribbon with a medal, an item icon and the medal alone. All three
 * share `medal`, and the quality sets the hue of the ribbon and of the item's tails. `titleFiles`
 * makes the files of one title, and `titlePictures` collects those of a list of awards by path.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { ICON_NAMES, icon } from "../../art/skin/icons";
import {
  COLOR,
  mirrored,
  mix,
  notchedLine,
  paint,
  place,
  QUALITY,
  ring,
  scaled,
  verticalGradient,
} from "../../art/svg";
import { type TitleAward, titleIcon } from "./appearanceCatalogue";

/** For the appearance window, which enlarges the pictures. */
export const sharp = (picture: SvgPicture): SvgPicture => ({ ...picture, scale: 5 });

/**
 * Looking the name up narrows a plain string to a known icon name, and a misspelt one stops with
 * an error instead of leaving the medal empty.
 */
export function emblem(name: string, size: number) {
  const known = ICON_NAMES.find((each) => each === name);
  if (!known) throw new Error(`There is no icon named "${name}".`);
  return icon(known, size);
}

/** `color`: quality. */
interface Motif {
  picture: string;
  color: number;
}

/** Next to a player's name it is shown without the ribbon. */
const medal = ({ picture }: Motif) =>
  ring(28, 28, 25, verticalGradient(COLOR.dusk, COLOR.night)) + place(12, 12, emblem(picture, 32));

/** The screens add the text. */
function ribbon(motif: Motif) {
  // Qualities count from 1, the array from 0: quality 3 takes `QUALITY[2]`.
  const hue = QUALITY[motif.color - 1];
  const shade = (share: number) => mix(hue, COLOR.ink, share);
  return (
    mirrored(200, `<path d="M2 16H30V48H2L11 32Z" ${paint(shade(0.55))} stroke-linejoin="round"/>`) +
    `<rect x="18" y="10" width="164" height="36" rx="4" ${paint(verticalGradient(shade(0.1), shade(0.5)))}/>` +
    place(18, 10, notchedLine(164, 36, 4, 4, COLOR.bronzeLight)) +
    place(8, 0, medal(motif))
  );
}

function itemIcon(motif: Motif) {
  const hue = QUALITY[motif.color - 1];
  const shade = (share: number) => mix(hue, COLOR.ink, share);
  const tail = `<path d="M34 40L12 76L24 72L30 80L46 48Z" ${paint(verticalGradient(shade(0.1), shade(0.5)))} stroke-linejoin="round"/>`;
  // The medal is drawn 56 wide. Enlarged to 66 and moved by 7, it is centred in the 80 of the icon
  // and covers the upper ends of the tails.
  return mirrored(80, tail) + scaled(7, 0, 66 / 56, medal(motif));
}

export function titleFiles(icon: string, motif: Motif): [path: string, SvgPicture][] {
  const picture = sharpPicture(200, 56, () => ribbon(motif));
  return [
    [`Icon/appearance/${icon}.png`, sharp(picture)],
    [`Icon/item/${icon}.png`, sharpPicture(80, 80, () => itemIcon(motif))],
    [`Icon/appearance/medal_${icon}.png`, sharpPicture(56, 56, () => medal(motif))],
  ];
}

/**
 * Awards with the same icon share their paths, so the last one's pictures remain.
 */
export const titlePictures = (awards: readonly TitleAward[]) =>
  Object.fromEntries(awards.flatMap((award) => titleFiles(titleIcon(award), award)));
