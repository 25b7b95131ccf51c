/*
 * Registers the model and the three windows; the global `Views` types derive from the same object,
 * so both stay in step.
 */
import { registerFeature } from "#game";
import { ContractModel } from "./ContractModel";
import { ContractView } from "./ContractView";
import { ContractHelpView, ContractNameEditView } from "./oddsAndRenameViews";

const views = { ContractView, ContractHelpView, ContractNameEditView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ContractModel }, views });
