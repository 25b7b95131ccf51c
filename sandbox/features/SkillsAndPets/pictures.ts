/*
 * Draws four small SVG pictures: a plate, a socket, an upward pointer and a brush. Each entry
 * gives the width, the height and a function returning the markup. The brush handle is stroked
 * twice, 8 wide in ink and then 4 wide in bronze, which leaves a 2 px outline.
 */
import { sharpPicture } from "../../art/SvgPicture";
import { box, COLOR, line, paint, verticalGradient } from "../../art/svg";

export const pictures = {
  rosterPlate: sharpPicture(264, 52, () => box(264, 52, 1, 25, paint(COLOR.night, COLOR.bronze))),
  rosterSocket: sharpPicture(
    104,
    104,
    () =>
      box(104, 104, 1, 14, `fill="${COLOR.night}" opacity=".7"`) +
      box(104, 104, 2, 13, `${paint("none", COLOR.bronze)} opacity=".8"`),
  ),
  rosterPointer: sharpPicture(
    44,
    48,
    () =>
      `<path d="M22 3L41 26H30V45H14V26H3Z" ${paint(verticalGradient(COLOR.bronzeLight, COLOR.bronze), COLOR.ink, 3)}/>`,
  ),
  rosterBrush: sharpPicture(
    36,
    36,
    () =>
      line("M31 5L17 19", COLOR.ink, 8) +
      line("M31 5L17 19", COLOR.bronze, 4) +
      `<path d="M14 16L20 22Q17 32 3 33Q6 28 7 23Q9 17 14 16Z" ${paint(COLOR.cinnabar)}/>`,
  ),
};
