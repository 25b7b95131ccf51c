import { pictureWithScale } from "../../art/SvgPicture";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { COLOR, line } from "../../art/svg";

/** A wall of pale planks between two posts. */
export const armoury = sceneAround(792, () => [
  sceneBand(821, { 0: "#E2C196", 60: "#C0925F", 100: "#8E6240" }),
  line(times(9, (i) => `M${-2 + i * 69} -57V821`).join(""), "#9A6E48", 2),
  glow(274, 460, 420, 300, "#FFC878/50"),
  sceneBand(821, { 0: "#A8683C", 100: "#5A2F22" }, 700),
  line("M-29 700H577", COLOR.ink, 3),
  line("M-29 704H577", "#FFD9A0", 3),
  line("M-29 748H577M-29 790H577", "#5A2F22", 2),
  gradientShape("M-29 -57H-8V704H-29ZM556 -57H577V704H556Z", { 0: "#C2432E", 100: "#84201A" }),
  line("M-8 -57V704M556 -57V704", COLOR.ink, 3),
  scatter("40 -62 0.9, 508 -62 0.9", lantern),
]);

/** Continues in the next cell's. */
export const weaponShelf = pictureWithScale(
  184,
  40,
  gradientShape("M0 0H184V9H0Z", { 0: "#F0B878", 100: "#C98A50" }) +
    gradientShape("M0 9H184V40H0Z", { 0: "#7E4732", 100: "#4A2620" }) +
    line("M-2 9H186M-2 1H186M-2 39H186", COLOR.ink, 2),
  1.5,
);
