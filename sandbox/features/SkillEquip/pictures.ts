import { drawn } from "../../art/pictures";
import { box, COLOR, disc, fade, line, mix, paint, QUALITY, ring } from "../../art/svg";

const byQuality = <Value>(name: string, make: (color: string) => Value) =>
  Object.fromEntries(QUALITY.map((color, i) => [`${name}_${i + 1}`, make(color)]));

const pill = (look: string) => drawn(64, 38, () => box(64, 38, 1, 18, look));

/** One stroke of a wet brush, 136 x 40. */
const stroke = (color: string) =>
  `<path d="M6 10Q2 20 7 32Q60 38 112 33L134 30L120 26L135 20L119 16L131 9Q70 2 6 10Z" ${paint(fade(mix(color, COLOR.ink, 0.05), mix(color, COLOR.ink, 0.45)), "none")} opacity=".92"/>`;

export const pictures = {
  // the buttons of a fight
  ...byQuality("skillRing", (color) =>
    drawn(
      64,
      64,
      () =>
        ring(32, 32, 30.5, "none") +
        disc(32, 32, 26.5, paint(fade(mix(color, COLOR.ink, 0.2), mix(color, COLOR.ink, 0.62)))),
    ),
  ),
  skillSocket: drawn(64, 64, () =>
    disc(32, 32, 29, paint(fade("#1E1214", COLOR.lacquerDark), COLOR.lacquerLight)),
  ),
  skillPlus: drawn(28, 28, () => line("M14 4V24M4 14H24", COLOR.bronzeLight, 5)),
  skillShade: drawn(54, 54, () => disc(27, 27, 26.5, `fill="${COLOR.night}" opacity=".72"`)),
  skillGlow: drawn(64, 64, () => disc(32, 32, 28.5, paint("none", "#FFF6C8", 5))),
  skillAuto_on: pill(paint(fade(COLOR.jadeLight, COLOR.jade))),
  skillAuto_off: pill(paint(COLOR.night, COLOR.bronze)),
  ...byQuality("speak_rank", (color) => drawn(136, 40, () => stroke(color))),
};
