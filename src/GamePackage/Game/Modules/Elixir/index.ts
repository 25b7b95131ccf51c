/*
 * Registers the elixir model and its three views, whose global types come from the registered
 * object itself.
 */
import { registerFeature } from "#game";
import { ElixirModel } from "./ElixirModel";
import { ElixirView } from "./ElixirView";
import { ElixirAttrReview, ElixirUseView } from "./takeElixirViews";

const views = { ElixirView, ElixirUseView, ElixirAttrReview };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { ElixirModel }, views });
