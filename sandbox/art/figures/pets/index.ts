/*
 * Merges six groups of pets into one table, from which the type, the list and the lookup follow.
 */
import { type Animal, animal } from "../animalFigure";
import { BEASTS } from "./beasts";
import { BIRDS } from "./birds";
import { INSECTS } from "./insects";
import { LIVING_OBJECTS } from "./livingPlantsAndObjects";
import { LUCKY_ANIMALS } from "./luckyAnimals";
import { SWIMMERS } from "./swimmers";

/**
 * If two groups share a key, the later spread replaces the earlier entry without an error.
 */
const PETS = {
  ...BEASTS,
  ...BIRDS,
  ...SWIMMERS,
  ...INSECTS,
  ...LIVING_OBJECTS,
  ...LUCKY_ANIMALS,
} satisfies Record<string, Animal>;

export type PetKind = keyof typeof PETS;
export const PET_KINDS = Object.keys(PETS) as PetKind[];

export const pet = (kind: PetKind) => animal(PETS[kind], 38, -92);
