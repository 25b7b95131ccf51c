/*
 * Registers the rating model and window, and adds the window's type to `Views`.
 */
import { registerFeature } from "#game";
import { GoogleGradeModel } from "./GoogleGradeModel";
import { GoogleGradeView } from "./GoogleGradeView";

const views = { GoogleGradeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GoogleGradeModel }, views });
