/*
 * Draws the chat's pictures as SVG and offers them in two tables, `pictures` by key and `files` by
 * path. Small functions such as `tag` and `lacquer` return the markup for a given size or state,
 * and the table hands them on inside arrow functions together with the picture's width and height.
 * The ids of emoji and stickers come from their positions in the lists of `./emojis`, so the order
 * of those lists decides which drawing belongs to which id.
 */
import { clipped } from "../../art/portraits";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { stars } from "../../art/scenery/landscapePainting";
import { type IconName, icon } from "../../art/skin/icons";
import { box, COLOR, disc, line, mirrored, mix, paint, place, ring, verticalGradient } from "../../art/svg";
import { bubbles } from "./art/bubbles";
import { emojiArt } from "./art/emojis";
import { moonGate } from "./art/moonGate";
import { planTerrace } from "./art/planTerrace";
import { emojiId, emojiNames, stickerId, stickers } from "./emojis";

/** In a text. The picture has twice the usual resolution, because the panel for choosing emoji shows it larger. */
const EMOJI = 44;
const STICKER = 112;

/**
 * Each key gives two pictures of the same icon, one under "channel" in the paper look and one
 * under "channelOpen" in the gold look.
 */
const CHANNELS: Record<string, IconName> = {
  world: "adventure",
  home: "city",
  guild: "guild",
  letters: "mail",
  news: "drum",
  boss: "boss",
};

/** At the side of the panel. */
function tag(isOpen: boolean) {
  // An open tag reaches the right edge of its 92 units wide picture, while a closed one spans only
  // 8 to 90.
  const [left, right] = isOpen ? [2, 92] : [8, 90];
  const look = isOpen
    ? verticalGradient(COLOR.cream, COLOR.paper)
    : verticalGradient(COLOR.lacquerLight, COLOR.lacquer);
  // Only the left corners are rounded. A closed tag runs from x = 90 to 24, curves down to x = 8,
  // and returns the same way at y = 82; filling closes the straight right side.
  return `<path d="M${right} 2H${left + 16}Q${left} 2 ${left} 18V66Q${left} 82 ${left + 16} 82H${right}" ${paint(look)}/>`;
}

/** The panel's background. */
function lacquer(width: number, height: number) {
  // The outline of one corner, within 62 units of the top left.
  const fitting = "M1 62V29A28 28 0 0 1 29 1H62C58 13 48 14 38 14C22 14 14 22 14 38C14 48 13 58 1 62Z";
  return (
    box(width, height, 1.5, 28, paint(verticalGradient(COLOR.lacquerLight, "#3A1C1A"), COLOR.ink, 3)) +
    box(width, height, 6, 23, paint("none", COLOR.bronze, 2.5)) +
    mirrored(
      width,
      `<path d="${fitting}" ${paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze))}/>${disc(17, 17, 3.5, `fill="${COLOR.bronzeDark}"`)}`,
    )
  );
}

/** Behind a shared loadout of skills or pets. */
const sky = (width: number, height: number) =>
  box(width, height, 1.5, 16, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 3)) +
  clipped(
    box(width, height, 6, 11, ""),
    box(width, height, 6, 11, `fill="${verticalGradient("#16233A", "#35636B")}"`) +
      stars(width, height - 40, 40) +
      `<path d="M-20 ${height}V${height - 6}q60 -50 110 -10q40 -44 90 -4q50 -34 90 4q50 -30 130 10V${height}Z" fill="#24485A"/>`,
  );

/** Makes the panel taller. */
const handle = () =>
  box(80, 36, 1.5, 16, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquer), COLOR.ink, 3)) +
  box(80, 36, 4.5, 13, paint("none", COLOR.bronze, 1.5)) +
  line("M28 23L40 13L52 23", COLOR.bronzeLight, 5);

/** Particles that fall from the bubble of a message that the player has just sent. */
const SHED: Record<string, [d: string, color: string]> = {
  feather: ["M0 14C-8 4 -4 -10 6 -14C9 -6 6 6 0 14Z", "#9CC8E4"],
  bamboo: ["M-12 8C-10 -4 0 -12 13 -9C10 2 0 10 -12 8Z", "#7CC05A"],
  peach: ["M0 12C-14 2 -10 -12 0 -8C10 -12 14 2 0 12Z", "#FF9FC0"],
  adventure: ["M-12 4C-8 -10 8 -12 12 -2C8 8 -4 12 -12 4Z", "#E8B878"],
  breakthrough: ["M0 -13L3 -3L13 0L3 3L0 13L-3 3L-13 0L-3 -3Z", "#DFF2FF"],
  goldBar: ["M0 -14L4 -4L14 0L4 4L0 14L-4 4L-14 0L-4 -4Z", "#FFD65A"],
};

/**
 * A later entry replaces an earlier one with the same key, so the number ranges must stay apart:
 * 24 emoji take 101 to 124, and 12 stickers take 301 to 312.
 */
export const pictures: Record<string, SvgPicture> = {
  ...bubbles,
  ...Object.fromEntries(
    emojiNames.map((name, i) => [
      emojiId(i),
      pictureWithScale(EMOJI, EMOJI, () => emojiArt(name, EMOJI, 0.38), 4),
    ]),
  ),
  ...Object.fromEntries(
    stickers.map(([name], i) => [
      stickerId(i),
      sharpPicture(STICKER, STICKER, () => emojiArt(name, STICKER, 0.9, 18)),
    ]),
  ),
  ...picturesByKey("shed", Object.keys(SHED), (name) => {
    const [d, color] = SHED[name];
    // The outlines are drawn around the origin and reach at most 14 units from it, so a shift by
    // 16 centres them in the 32 by 32 picture.
    return sharpPicture(32, 32, () =>
      place(16, 16, `<path d="${d}" ${paint(color, mix(color, COLOR.ink, 0.45), 1.5)}/>`),
    );
  }),
  ...picturesByKey("channel", Object.keys(CHANNELS), (name) =>
    sharpPicture(42, 42, () => icon(CHANNELS[name], 42, "paper")),
  ),
  ...picturesByKey("channelOpen", Object.keys(CHANNELS), (name) =>
    sharpPicture(42, 42, () => icon(CHANNELS[name], 42, "gold")),
  ),
  chatSheet: sharpPicture(144, 320, () => lacquer(144, 320), [64, 64, 64, 32]),
  chatHandle: sharpPicture(80, 36, handle),
  chatPlan: sharpPicture(374, 132, () => sky(374, 132)),
  chatTag: sharpPicture(92, 84, () => tag(false)),
  chatTagOpen: sharpPicture(92, 84, () => tag(true)),
  chatFaces: sharpPicture(
    64,
    64,
    () => ring(32, 32, 30, verticalGradient("#FFF3D9", "#E8C890")) + place(9, 8, emojiArt("大笑", 46, 1)),
  ),
};

export const files: Record<string, SvgPicture> = {
  "UI/Chat/moonGate.png": moonGate,
  "UI/Chat/planTerrace.png": planTerrace,
};
