/*
 * Registers the territory page and adds its type to `Views`.
 */
import { registerFeature } from "#game";
import { TerritoryView } from "./TerritoryView";

const views = { TerritoryView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
