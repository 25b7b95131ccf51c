/*
 * Turns figures into square pictures for the user interface and collects them in one table. Heroes
 * are shown by their faces, cut to a circle or a rounded box, while monsters, pets, mounts, back
 * decorations and hidden weapons are fitted in whole. Each group has its own key prefix, which
 * keeps equal names in different groups apart.
 */
import { BACK_DECORATION_KINDS, backDecorationFigure } from "./figures/backDecorations";
import { type Figure, figureBounds, figureMarkup } from "./figures/figure";
import { HIDDEN_WEAPON_KINDS, hiddenWeapon } from "./figures/hiddenWeapons";
import { MONSTER_KINDS, monster } from "./figures/monsters";
import { MOUNT_KINDS, mount } from "./figures/mounts";
import { PET_KINDS, pet } from "./figures/pets";
import { HEROES } from "./heroes";
import { picturesByKey, type SvgPicture, sharpPicture } from "./SvgPicture";
import { portraitGround, portraitRing } from "./skin/cellsAndBadges";
import { box, disc, scaled } from "./svg";

/**
 * The id is fixed, so one SVG document can hold one clipped body.
 */
export const clipped = (shape: string, body: string) =>
  `<clipPath id="face">${shape}</clipPath><g clip-path="url(#face)">${body}</g>`;

/** The head in the middle of a square. */
export const face = (figure: Figure, size: number, zoom: number) =>
  scaled(size / 2, size / 2 + 152 * zoom, zoom, figureMarkup(figure));

/** Scaled down to fit a square of 80. */
function whole(figure: Figure) {
  const { left, top, width, height } = figureBounds(figure);
  // Leaves 2 pixels free on each side and never enlarges. Bounds of 152 by 100 give a zoom of 0.5,
  // so 76 by 50.
  const zoom = Math.min(1, 76 / Math.max(width, height));
  return scaled(40 - (left + width / 2) * zoom, 40 - (top + height / 2) * zoom, zoom, figureMarkup(figure));
}

const heroes = Object.keys(HEROES);

export const portraits: Record<string, SvgPicture> = {
  ...picturesByKey("portrait", heroes, (name) =>
    sharpPicture(88, 88, () => {
      // The figure's origin lands at y = 44 + 152 * 0.6 = 135.2, far below the picture, which
      // brings the head to the middle.
      const round = clipped(disc(44, 44, 35, ""), face(HEROES[name](), 88, 0.6));
      // The ring comes last so that it covers the cut edge of the face.
      return portraitGround() + round + portraitRing();
    }),
  ),
  ...picturesByKey("head", heroes, (name) =>
    sharpPicture(80, 80, () => clipped(box(80, 80, 0, 8, ""), face(HEROES[name](), 80, 0.62))),
  ),
  ...picturesByKey("face", heroes, (name) =>
    sharpPicture(72, 72, () => clipped(disc(36, 36, 36, ""), face(HEROES[name](), 72, 0.6))),
  ),
  ...picturesByKey("monster", MONSTER_KINDS, (kind) => sharpPicture(80, 80, () => whole(monster(kind)))),
  ...picturesByKey("pet", PET_KINDS, (kind) => sharpPicture(80, 80, () => whole(pet(kind)))),
  ...picturesByKey("mount", MOUNT_KINDS, (kind) => sharpPicture(80, 80, () => whole(mount(kind)))),
  ...picturesByKey("back", BACK_DECORATION_KINDS, (kind) =>
    sharpPicture(80, 80, () => whole(backDecorationFigure(kind))),
  ),
  ...picturesByKey("weapon", HIDDEN_WEAPON_KINDS, (kind) =>
    sharpPicture(80, 80, () => whole(hiddenWeapon(kind))),
  ),
};
