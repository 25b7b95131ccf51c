import { registerFeature } from "#game";
import { StoveAutoEquipView } from "./StoveAutoEquipView";
import { StoveChangeView } from "./StoveChangeView";
import { StoveController } from "./StoveController";
import { StoveModel } from "./StoveModel";
import { StoveUpgradeView } from "./StoveUpgradeView";

const views = { StoveAutoEquipView, StoveChangeView, StoveUpgradeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { StoveModel }, controllers: { StoveController }, views });
