import type { SvgPicture } from "../../art/SvgPicture";
import { pasture } from "../../art/scenery/figureBackdrops";
import { altar, kiteHill } from "../../art/scenery/sanctums";

const PLACES = { mount: pasture, hiddenWeapon: altar, backDecoration: kiteHill };

/** Each kind's place, in its window and in the pop-up of a new level. */
export const files: Record<string, SvgPicture> = Object.fromEntries(
  Object.entries(PLACES).flatMap(([kind, place]) => [
    [`Bg/${kind}_bg.png`, place(616, 400)],
    [`UI/Companion/${kind}.png`, place(548, 264)],
  ]),
);
