import { registerFeature } from "#game";
import { MainUIController } from "./MainUIController";
import { MainUIView } from "./MainUIView";

const views = { MainUIView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ controllers: { MainUIController }, views });
