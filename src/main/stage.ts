import { Stage } from "#engine";

/** The one screen of the client. */
export const stage = new Stage();
