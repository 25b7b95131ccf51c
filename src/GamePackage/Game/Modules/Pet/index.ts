import { registerFeature } from "#game";
import { PetModel } from "./PetModel";

registerFeature({ models: { PetModel } });
