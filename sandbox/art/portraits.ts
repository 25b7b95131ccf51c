import { BACK_KINDS, back } from "./figures/backs";
import { type Figure, resting, roomOf } from "./figures/figure";
import { HIDDEN_WEAPON_KINDS, hiddenWeapon } from "./figures/hiddenWeapons";
import { MONSTER_KINDS, monster } from "./figures/monsters";
import { MOUNT_KINDS, mount } from "./figures/mounts";
import { PET_KINDS, pet } from "./figures/pets";
import { HEROES } from "./heroes";
import { drawn, named, type Picture } from "./Picture";
import { portraitGround, portraitRing } from "./skin/cells";
import { box, disc, scaled } from "./svg";

export const clipped = (shape: string, body: string) =>
  `<clipPath id="face">${shape}</clipPath><g clip-path="url(#face)">${body}</g>`;

/** A hero's face, its middle on the middle of a square. */
export const face = (figure: Figure, size: number, zoom: number) =>
  scaled(size / 2, size / 2 + 152 * zoom, zoom, resting(figure));

/** All of a figure, as large as a square of 80 allows. */
function whole(figure: Figure) {
  const { left, top, width, height } = roomOf(figure);
  const zoom = Math.min(1, 76 / Math.max(width, height));
  return scaled(40 - (left + width / 2) * zoom, 40 - (top + height / 2) * zoom, zoom, resting(figure));
}

const heroes = Object.keys(HEROES);

/** Heroes in a ring, and everyone as an icon for a cell, by the name of the skeleton. */
export const portraits: Record<string, Picture> = {
  ...named("portrait", heroes, (name) =>
    drawn(88, 88, () => {
      const round = clipped(disc(44, 44, 35, ""), face(HEROES[name](), 88, 0.6));
      return portraitGround() + round + portraitRing();
    }),
  ),
  ...named("head", heroes, (name) =>
    drawn(80, 80, () => clipped(box(80, 80, 0, 8, ""), face(HEROES[name](), 80, 0.62))),
  ),
  ...named("face", heroes, (name) =>
    drawn(72, 72, () => clipped(disc(36, 36, 36, ""), face(HEROES[name](), 72, 0.6))),
  ),
  ...named("monster", MONSTER_KINDS, (kind) => drawn(80, 80, () => whole(monster(kind)))),
  ...named("pet", PET_KINDS, (kind) => drawn(80, 80, () => whole(pet(kind)))),
  ...named("mount", MOUNT_KINDS, (kind) => drawn(80, 80, () => whole(mount(kind)))),
  ...named("back", BACK_KINDS, (kind) => drawn(80, 80, () => whole(back(kind)))),
  ...named("weapon", HIDDEN_WEAPON_KINDS, (kind) => drawn(80, 80, () => whole(hiddenWeapon(kind)))),
};
