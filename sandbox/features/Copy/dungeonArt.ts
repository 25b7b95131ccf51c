/*
 * Draws the pictures of the dungeon page as SVG: landscape cards, boss portraits, and the mist and
 * frame that lie over a row. A named landscape goes through `landscapeCard`, which zooms and clips
 * it, while a row drawn by a function only gets the same edge and shade. `rowFiles` pairs a row's
 * background with its boss under the file names for one dungeon.
 */
import { panorama } from "../../art/backgrounds";
import { type Figure, figureBounds, figureMarkup } from "../../art/figures/figure";
import { type MonsterKind, monster } from "../../art/figures/monsters";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import type { DungeonLandscape } from "../../art/scenery/dungeonLandscapes";
import { box, COLOR, flipped, paint, scaled } from "../../art/svg";

/** Visible part of the landscape: its width and its lower edge, in px. */
const VIEW = { width: 900, foot: 520 };

/**
 * `over` is painted inside the clipped area but below the edge lines. A smaller `visibleWidth`
 * zooms in.
 */
export function landscapeCard(
  landscape: DungeonLandscape,
  width: number,
  height: number,
  over = () => "",
  visibleWidth = VIEW.width,
): SvgPicture {
  // The larger ratio wins, so the landscape fills the card in both directions. A row of 680 by 172
  // gets max(0.76, 0.33) = 0.76, and the part that doesn't fit is cut off at the top.
  const zoom = Math.max(width / visibleWidth, height / VIEW.foot);
  const body = () => `<clipPath id="view">${box(width, height, 1, 16, "")}</clipPath>
    <g clip-path="url(#view)">${scaled(0, height - VIEW.foot * zoom, zoom, panorama(landscape))}${over()}</g>
    ${box(width, height, 1.5, 16, paint("none", COLOR.ink, 3))}${box(width, height, 4, 13, paint("none", COLOR.bronze, 2))}`;
  return pictureWithScale(width, height, body, 1.5);
}

/** The boss faces left and stands on the lower edge of a square. */
export const bossPortrait = (kind: MonsterKind, size = 220) => portraitOf(() => monster(kind, "chief"), size);

export const portraitOf = (make: () => Figure, size = 220) =>
  sharpPicture(size, size, () => {
    const figure = make();
    const { left, top, width } = figureBounds(figure);
    // `top` is negative because figures stand at y = 0 and reach upwards. At size 220, a figure
    // 300 wide and 170 high gets min(1.2, 0.71, 1.2) = 0.71.
    const zoom = Math.min(1.2, (size - 8) / width, (size - 16) / -top);
    const shadow = `<ellipse cx="${size / 2}" cy="${size - 13}" rx="${size / 3}" ry="12" fill="${COLOR.ink}" fill-opacity=".28"/>`;
    // Flipping turns the figure's middle to the other side of its origin, so adding that distance
    // puts it back in the centre. The feet stand 12 px above the lower edge, on the shadow.
    return (
      shadow + scaled(size / 2 + (left + width / 2) * zoom, size - 12, zoom, flipped(figureMarkup(figure)))
    );
  });

const ROW = [680, 172] as const;

/** So that text on the left can be read. */
const shade = () => `<linearGradient id="shade"><stop stop-color="${COLOR.night}" stop-opacity=".8"/>
  <stop offset=".5" stop-color="${COLOR.night}" stop-opacity="0"/></linearGradient>${box(...ROW, 0, 0, 'fill="url(#shade)"')}`;

/**
 * A string names a landscape to be zoomed. A function must return markup already in the row's own
 * 680 by 172 coordinates.
 */
export const rowBackground = (landscape: DungeonLandscape | (() => string)) =>
  typeof landscape === "string"
    ? landscapeCard(landscape, ...ROW, shade)
    : pictureWithScale(...ROW, () => framedRow(landscape()), 1.5);

const framedRow = (body: string) => `<clipPath id="view">${box(...ROW, 1, 16, "")}</clipPath>
  <g clip-path="url(#view)">${body}${shade()}</g>
  ${box(...ROW, 1.5, 16, paint("none", COLOR.ink, 3))}${box(...ROW, 4, 13, paint("none", COLOR.bronze, 2))}`;

/** Lies over locked dungeons, except the one that unlocks next. */
export const rowMist = sharpPicture(...ROW, () => {
  const bank = (d: string, opacity: number) => `<path d="${d}" fill="#F7F3E2" fill-opacity="${opacity}"/>`;
  // Clipped a little inside the row, so that the bronze edge stays visible. The lower bank is
  // denser and comes last, which thickens the mist towards the bottom.
  return `<clipPath id="mist">${box(...ROW, 5, 12, "")}</clipPath><linearGradient id="haze">
    <stop stop-color="#C9DDD6" stop-opacity=".78"/><stop offset=".5" stop-color="#DCE8DE" stop-opacity=".42"/>
    <stop offset="1" stop-color="#E9EDDD" stop-opacity=".5"/></linearGradient>
    <g clip-path="url(#mist)">${box(...ROW, 0, 0, 'fill="url(#haze)"')}
    ${bank("M0 128Q60 96 130 118Q190 92 262 124Q330 104 400 130Q480 100 560 122Q620 98 680 116V172H0Z", 0.35)}
    ${bank("M0 152Q80 128 160 146Q250 126 330 150Q420 132 500 150Q590 126 680 146V172H0Z", 0.5)}</g>`;
});

/**
 * The wide, faint line below the narrow one makes the frame seem to glow.
 */
export const nextRowFrame = sharpPicture(
  ...ROW,
  () =>
    box(...ROW, 5, 12, `${paint("none", COLOR.bronzeLight, 10)} stroke-opacity=".3"`) +
    box(...ROW, 3, 14, paint("none", COLOR.bronzeLight, 5)),
);

export const rowFiles = (copyId: number, landscape: DungeonLandscape, chief: MonsterKind) => ({
  [`UI/Copy/copyListBg_${copyId}.png`]: rowBackground(landscape),
  [`UI/Copy/copyFlag_${copyId}.png`]: bossPortrait(chief),
});
