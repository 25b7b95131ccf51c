/*
 * Registers the mail model and both windows, and derives the global window types from the same
 * `views` object.
 */
import { registerFeature } from "#game";
import { EmailContentView } from "./EmailContentView";
import { EmailModel } from "./EmailModel";
import { EmailView } from "./EmailView";

const views = { EmailView, EmailContentView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { EmailModel }, views });
