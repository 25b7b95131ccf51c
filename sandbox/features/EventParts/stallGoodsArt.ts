import { scatter } from "../../art/scenery/painting";
import { GIFT_ART } from "../Gift/giftArt";

/** What a seller has put on the edge of their board, to the left and right. */
export const STALL_GOODS =
  scatter("76 232 0.62", GIFT_ART.gemBoxes) + scatter("588 232 0.62", GIFT_ART.gemChest);
