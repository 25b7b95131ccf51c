import { registerFeature } from "#game";
import { SingleArenaFightView } from "./SingleArenaFightView";

const views = { SingleArenaFightView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ views });
