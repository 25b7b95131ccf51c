import { drawn } from "../../art/pictures";
import { box, COLOR, fade, paint } from "../../art/svg";

const plate = (top: string, bottom: string) =>
  drawn(
    124,
    44,
    () =>
      box(124, 44, 1.5, 21, paint(fade(top, bottom), COLOR.ink, 3)) +
      box(124, 44, 4, 18, paint("none", COLOR.bronze, 1.5)),
  );

export const pictures = {
  speedPlate: plate(COLOR.dusk, COLOR.night),
  speedPlateOn: plate(COLOR.jade, COLOR.jadeDark),
  speedArrows: drawn(
    28,
    24,
    () =>
      `<path d="M2 3L14 12L2 21ZM14 3L26 12L14 21Z" ${paint(fade(COLOR.bronzeLight, COLOR.bronze))} stroke-linejoin="round"/>`,
  ),
};
