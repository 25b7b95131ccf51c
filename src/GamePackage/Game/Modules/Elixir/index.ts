import { registerFeature } from "#game";
import { ElixirView } from "./ElixirView";
import { ElixirAttrReview, ElixirUseView } from "./popups";

const views = { ElixirView, ElixirUseView, ElixirAttrReview };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
