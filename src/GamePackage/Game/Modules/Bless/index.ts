/*
 * Adds the blessing, gift and VIP windows with their model to the game on import, and puts a
 * button to them on the home screen.
 */
import { HomeDot, homeButtons, ModuleId, registerFeature } from "#game";
import { BlessModel } from "./BlessModel";
import { BlessGiftView, BlessView, VipView } from "./blessingAndVipViews";

const views = { BlessView, VipView, BlessGiftView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { BlessModel }, views });

homeButtons.push({ id: ModuleId.Bless.id, title: "Bless_door", redType: "V_Bless", dot: HomeDot.Offer });
