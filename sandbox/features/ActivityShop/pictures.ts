import { hero } from "../../art/figures/humans";
import type { SvgPicture } from "../../art/SvgPicture";
import { scatter } from "../../art/scenery/landscapePainting";
import { type Keeper, shopCase, shopHead } from "../../art/scenery/shopFront";
import { GIFT_ART } from "../Gift/giftAndPrivilegeCardArt";

const wares = (left: keyof typeof GIFT_ART, right: keyof typeof GIFT_ART) =>
  scatter("-214 0 0.7", GIFT_ART[left]) + scatter("214 0 0.7", GIFT_ART[right]);

/** The exchange shops' keepers, by page of the shop window's controller `titleCtrl`. */
const keepers: Record<string, Keeper> = {
  races: {
    cloth: "#D98A2E",
    figure: hero({ style: "courtier", robe: "#B9472E", sash: "#E0B04A" }),
    wares: wares("gemBoxes", "scrolls"),
  },
  guild: {
    cloth: "#3E6A9A",
    figure: hero({ style: "scholar", robe: "#5A7AA0", sash: "#C8502A" }),
    wares: wares("scrolls", "censer"),
  },
  manor: {
    cloth: "#2E8F7C",
    figure: hero({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }),
    wares: wares("fodder", "basket"),
  },
  arena: {
    cloth: "#C04A3A",
    figure: hero({ style: "braid", robe: "#C9862E", sash: "#33303E" }),
    wares: wares("bundle", "brazier"),
  },
  parking: {
    cloth: "#7A52B0",
    figure: hero({ style: "elder", robe: "#6A5AA8", sash: "#B9A88E" }),
    wares: wares("hay", "gemChest"),
  },
};

export const files: Record<string, SvgPicture> = {
  "Bg/activityShop_bg.png": shopCase(),
  ...Object.fromEntries(
    Object.entries(keepers).map(([shop, keeper]) => [`UI/ActivityShop/${shop}.png`, shopHead(keeper)]),
  ),
};
