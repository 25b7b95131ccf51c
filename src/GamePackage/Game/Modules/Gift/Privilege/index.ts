/*
 * Registers the privilege model and its views, and derives their entries in the global `Views`
 * type from the same object.
 */
import { registerFeature } from "#game";
import { FightCardView, LianQiCardView, PrivilegeCardView } from "./cardWindows";
import { PrivilegeMainView } from "./PrivilegeMainView";
import { PrivilegeModel } from "./PrivilegeModel";

const views = { PrivilegeMainView, PrivilegeCardView, LianQiCardView, FightCardView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { PrivilegeModel }, views });
