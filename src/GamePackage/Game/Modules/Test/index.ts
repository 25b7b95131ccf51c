import { registerFeature } from "#game";
import { CardTestView } from "./CardTestView";

const views = { CardTestView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
