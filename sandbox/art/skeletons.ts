/*
 * Maps each path to a function that builds its figure, so nothing is drawn until a path's function
 * is called. `inFolder` makes such entries from a list of kinds, and the effects come as ready
 * records of the same form. `MONSTER_KINDS` is used for three folders, so a new monster also
 * appears as elite and chief. Several groups share `Spine/role` and `Spine/UI` may be shared too;
 * with equal paths the later entry wins.
 */
import { CAREER_FIGURES, careerFigure, womansFigure, womansFigureName } from "./careerFigures";
import { FIELD_EFFECTS } from "./effects/battlefieldEffects";
import { EFFECTS } from "./effects/catalogue";
import { TASK_EFFECTS } from "./effects/finishedTaskAndFlyingChest";
import { FURNACE_EFFECTS } from "./effects/furnace";
import { HOME_EFFECTS } from "./effects/homeScreen";
import { BACK_DECORATION_KINDS, backDecorationFigure } from "./figures/backDecorations";
import type { Figure } from "./figures/figure";
import { FURNACE_KINDS, furnace } from "./figures/furnace";
import { HIDDEN_WEAPON_KINDS, hiddenWeapon } from "./figures/hiddenWeapons";
import { MONSTER_KINDS, monster } from "./figures/monsters";
import { MOUNT_KINDS, mount } from "./figures/mounts";
import { PET_KINDS, pet } from "./figures/pets";
import { SCENE_BOSSES, sceneBoss } from "./figures/sceneBosses";
import { banner } from "./figures/warBanner";
import { HEROES } from "./heroes";

/**
 * The kind is both the end of the path and the argument: `crane` in `Spine/pet` gives
 * `Spine/pet/crane` with `() => pet("crane")`. `make` gets the kind alone, without the index that
 * `map` would pass, which matters for functions with an optional second parameter such as
 * `monster`.
 */
const inFolder = <Kind extends string>(
  folder: string,
  kinds: readonly Kind[],
  make: (kind: Kind) => Figure,
) => Object.fromEntries(kinds.map((kind) => [`${folder}/${kind}`, () => make(kind)]));

/** All skeletons except the features' own, by the path under which the client loads them. */
export const skeletons: Record<string, () => Figure> = {
  ...inFolder("Spine/role", Object.keys(HEROES), (name) => HEROES[name]()),
  ...inFolder("Spine/role", CAREER_FIGURES, (name) => careerFigure(name)),
  ...inFolder("Spine/role", CAREER_FIGURES.map(womansFigureName), womansFigure),
  "Spine/role/zhanqi": banner,
  ...inFolder("Spine/monster", MONSTER_KINDS, monster),
  ...inFolder("Spine/elite", MONSTER_KINDS, (kind) => monster(kind, "elite")),
  ...inFolder("Spine/chief", MONSTER_KINDS, (kind) => monster(kind, "chief")),
  ...inFolder("Spine/beast", SCENE_BOSSES, sceneBoss),
  ...inFolder("Spine/pet", PET_KINDS, pet),
  ...inFolder("Spine/mount", MOUNT_KINDS, mount),
  ...inFolder("Spine/back", BACK_DECORATION_KINDS, backDecorationFigure),
  ...inFolder("Spine/weapon", HIDDEN_WEAPON_KINDS, hiddenWeapon),
  ...inFolder("Spine/UI", FURNACE_KINDS, furnace),
  ...EFFECTS,
  ...FURNACE_EFFECTS,
  ...HOME_EFFECTS,
  ...TASK_EFFECTS,
  ...FIELD_EFFECTS,
};
