import { type Animal, animal } from "../animalFigure";
import { BEASTS } from "./beasts";
import { BIRDS } from "./birds";
import { INSECTS } from "./insects";
import { SPIRITS } from "./livingPlantsAndObjects";
import { OMENS } from "./luckyAnimals";
import { SWIMMERS } from "./swimmers";

const PETS = { ...BEASTS, ...BIRDS, ...SWIMMERS, ...INSECTS, ...SPIRITS, ...OMENS } satisfies Record<
  string,
  Animal
>;

export type PetKind = keyof typeof PETS;
export const PET_KINDS = Object.keys(PETS) as PetKind[];

/** The figure of a pet, which runs beside the hero. */
export const pet = (kind: PetKind) => animal(PETS[kind], 38, -92);
