/*
 * Registers the bag model with the game on import.
 */
import { registerFeature } from "#game";
import { PackModel } from "./PackModel";

registerFeature({ models: { PackModel } });
