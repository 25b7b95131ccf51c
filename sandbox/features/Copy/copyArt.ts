/** Pictures that tell where a fight takes place and against whom. */
import { type Figure, figureBounds, figureMarkup } from "../../art/figures/figure";
import { type MonsterKind, monster } from "../../art/figures/monsters";
import { panorama } from "../../art/maps";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import type { DungeonLandscape } from "../../art/scenery/dungeonLandscapes";
import { box, COLOR, flipped, paint, scaled } from "../../art/svg";

/** What a picture shows of a landscape: how wide a stretch, and down to where. */
const VIEW = { width: 900, foot: 520 };

/** A landscape in a bronze edge; `over` is painted on it. */
export function landscapeCard(
  landscape: DungeonLandscape,
  width: number,
  height: number,
  over = () => "",
  stretch = VIEW.width,
): SvgPicture {
  const zoom = Math.max(width / stretch, height / VIEW.foot);
  const body = () => `<clipPath id="view">${box(width, height, 1, 16, "")}</clipPath>
    <g clip-path="url(#view)">${scaled(0, height - VIEW.foot * zoom, zoom, panorama(landscape))}${over()}</g>
    ${box(width, height, 1.5, 16, paint("none", COLOR.ink, 3))}${box(width, height, 4, 13, paint("none", COLOR.bronze, 2))}`;
  return pictureWithScale(width, height, body, 1.5);
}

/** A chief who looks left, on the lower edge of a square. */
export const bossPortrait = (kind: MonsterKind, size = 220) => portraitOf(() => monster(kind, "chief"), size);

export const portraitOf = (make: () => Figure, size = 220) =>
  sharpPicture(size, size, () => {
    const figure = make();
    const { left, top, width } = figureBounds(figure);
    const zoom = Math.min(1.2, (size - 8) / width, (size - 16) / -top);
    const shadow = `<ellipse cx="${size / 2}" cy="${size - 13}" rx="${size / 3}" ry="12" fill="${COLOR.ink}" fill-opacity=".28"/>`;
    return (
      shadow + scaled(size / 2 + (left + width / 2) * zoom, size - 12, zoom, flipped(figureMarkup(figure)))
    );
  });

const ROW = [680, 172] as const;

/** Words stand on the left of a row. */
const shade = () => `<linearGradient id="shade"><stop stop-color="${COLOR.night}" stop-opacity=".8"/>
  <stop offset=".5" stop-color="${COLOR.night}" stop-opacity="0"/></linearGradient>${box(...ROW, 0, 0, 'fill="url(#shade)"')}`;

/** A landscape behind the words of a row. */
export const rowGround = (landscape: DungeonLandscape | (() => string)) =>
  typeof landscape === "string"
    ? landscapeCard(landscape, ...ROW, shade)
    : pictureWithScale(...ROW, () => framedRow(landscape()), 1.5);

const framedRow = (body: string) => `<clipPath id="view">${box(...ROW, 1, 16, "")}</clipPath>
  <g clip-path="url(#view)">${body}${shade()}</g>
  ${box(...ROW, 1.5, 16, paint("none", COLOR.ink, 3))}${box(...ROW, 4, 13, paint("none", COLOR.bronze, 2))}`;

/** The files of a row of the copy page. */
export const rowFiles = (copyId: number, landscape: DungeonLandscape, chief: MonsterKind) => ({
  [`UI/Copy/copyListBg_${copyId}.png`]: rowGround(landscape),
  [`UI/Copy/copyFlag_${copyId}.png`]: bossPortrait(chief),
});
