/*
 * Builds a night scene with a drum stand between two torches, and the drum's face as a separate
 * picture to go with it. The stand is drawn around its own foot, so one scatter entry sets its
 * place and size. The face is layered from the outside in: rim, studs, skin, ring and crossed
 * sticks.
 */
import { draw } from "../../../art/figures/figureNotation";
import { pictureWithScale } from "../../../art/SvgPicture";
import { glow, scatter, times } from "../../../art/scenery/landscapePainting";
import { inscription, popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, paint, verticalGradient } from "../../../art/svg";
import { torch, vista } from "./land";

/** Stands on (0, 0). The window shows the drum itself, which moves. */
const stand = draw(`
  dot #15212B/50 0 2 190 16
  rod wood 14 M-126 0L-112 -252M126 0L112 -252
  rod wood 17 M-146 -254L146 -254
  rod wood 11 M-142 -34L142 -34
  shape #D5452D M-146 -264L-166 -282L-158 -246ZM146 -264L166 -282L158 -246Z`);

/**
 * One stud every 15 degrees. At radius 95 they reach from 89.5 to 100.5, which keeps them on the
 * rim between the skin's edge at 82 and the outer edge at 108.
 */
const studs = times(24, (i) =>
  disc(
    112 + 95 * Math.cos((i * Math.PI) / 12),
    112 + 95 * Math.sin((i * Math.PI) / 12),
    5.5,
    paint(COLOR.bronzeLight, COLOR.ink, 2),
  ),
);

/** Seen from the front, with its sticks. */
export const drumFace = pictureWithScale(
  224,
  224,
  [
    disc(112, 112, 108, paint(verticalGradient("#F2664A", "#8A2622"), COLOR.ink, 4)),
    ...studs,
    disc(112, 112, 82, paint(verticalGradient("#FFF8E4", "#E2BE88"), COLOR.ink, 3.5)),
    disc(112, 112, 64, paint("none", "#C9503A", 4)),
    draw(`
      rod #D8A050 9 M58 186L146 76M166 186L78 76
      dot ink 146 76 15
      dot ink 78 76 15
      dot #E8603C 146 76 12
      dot #E8603C 78 76 12`),
  ].join(""),
  1.5,
);

/** By torchlight, above the valley. */
export const warDrum = popupScene(656, () => [
  ...vista("night", 606, 656, 370),
  glow(303, 210, 280, 230, "#FFB050/75"),
  scatter("66 356 1.7, 540 356 1.7", torch),
  scatter("303 342 1", stand),
  inscription(303, 388, 440),
  inscription(303, 436, 440),
]);
