import { scatter } from "../../art/scenery/painting";
import { STILL_LIFES } from "../Gift/stillLifes";

/** What a seller has put on the edge of their board, to the left and right. */
export const PARCELS =
  scatter("76 232 0.62", STILL_LIFES.gemBoxes) + scatter("588 232 0.62", STILL_LIFES.gemChest);
