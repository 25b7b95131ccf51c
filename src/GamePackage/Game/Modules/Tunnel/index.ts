/*
 * Registers the den's model and its two windows with the game as one feature.
 */
import { registerFeature } from "#game";
import { TunnelModel } from "./TunnelModel";
import { TunnelHelpView, TunnelView } from "./TunnelView";

const views = { TunnelView, TunnelHelpView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { TunnelModel }, views });
