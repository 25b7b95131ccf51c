import { GIFT_ART } from "../../art/giftAndPrivilegeCardArt";
import { scatter } from "../../art/scenery/landscapePainting";

/** At the left and right edge of a seller's board. */
export const STALL_GOODS =
  scatter("76 232 0.62", GIFT_ART.gemBoxes) + scatter("588 232 0.62", GIFT_ART.gemChest);
