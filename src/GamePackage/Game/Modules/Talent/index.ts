/*
 * Registers the talents' model, views and tree binder, and derives the global `Views` types from
 * the same object.
 */
import { registerFeature } from "#game";
import { TalentModel } from "./TalentModel";
import { TalentTree } from "./TalentTree";
import { TalentHelpView, TalentView } from "./TalentView";

const views = { TalentView, TalentHelpView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { TalentModel }, views, binders: { TalentTree } });
