/*
 * Registers the story window and adds it to the global `Views` type.
 */
import { registerFeature } from "#game";
import { AdView } from "./AdView";

const views = { AdView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
