/*
 * Registers the guide editor's view and declares its type globally.
 */
import { registerFeature } from "#game";
import { GuideEditView } from "./GuideEditView";

const views = { GuideEditView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
