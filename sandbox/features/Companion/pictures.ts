import type { SvgPicture } from "../../art/SvgPicture";
import { altar, kiteHill, pasture } from "../../art/scenery/companionBackgrounds";

const PLACES = { mount: pasture, hiddenWeapon: altar, backDecoration: kiteHill };

/** Landscapes: `Bg/` for windows, `UI/Companion/` for the pop-up that shows a new level. */
export const files: Record<string, SvgPicture> = Object.fromEntries(
  Object.entries(PLACES).flatMap(([kind, place]) => [
    [`Bg/${kind}_bg.png`, place(616, 400)],
    [`UI/Companion/${kind}.png`, place(548, 264)],
  ]),
);
