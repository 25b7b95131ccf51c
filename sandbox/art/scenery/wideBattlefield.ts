import { panorama } from "../backgrounds";
import { pictureWithScale, type SvgPicture } from "../SvgPicture";
import { mix, place } from "../svg";
import { FOREGROUND } from "./battleMap";
import type { DungeonLandscape } from "./dungeonLandscapes";
import { gradientShape, scatter } from "./landscapePainting";
import { stone } from "./props";

const SKY_HEIGHT = 479;
/** The landscape is moved up by `RAISED`, so that the clearing can begin at y = `VERGE`. */
const [RAISED, VERGE] = [104, 360];
const FOOT = 548 + FOREGROUND;

/** A landscape with a wide clearing in front of it, as space for many characters; 720 x 1203. */
export const wideBattlefield = (
  name: DungeonLandscape,
  sky: string,
  light: string,
  dark: string,
): SvgPicture =>
  pictureWithScale(
    720,
    SKY_HEIGHT + FOOT,
    () => {
      const deep = mix(dark, "#120E22", 0.4);
      const ground = gradientShape(`M0 ${VERGE}H720V${FOOT}H0Z`, {
        0: `${light}/0`,
        4: light,
        54: dark,
        100: deep,
      });
      const stones = scatter(
        "420 400 0.5, 690 440 0.7, 20 540 0.8, 440 542 0.6, 250 604 0.9, 600 632 1.1, 70 690 1.3, 450 706 1",
        stone,
      );
      const night = `<path d="M0 0H720V${SKY_HEIGHT}H0Z" fill="${sky}"/>`;
      return night + place(0, SKY_HEIGHT - RAISED, panorama(name)) + place(0, SKY_HEIGHT, ground, stones);
    },
    1.5,
  );
