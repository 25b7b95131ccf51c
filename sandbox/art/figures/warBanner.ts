/*
 * Builds a standing war banner with a single motion, `stand`. Cloth, streamer, bar and tassels all
 * hang on the pole, which has no wave of its own. The streamer is listed before the pole and so
 * appears behind it. The two tassels differ just in the last number of their wave, which keeps
 * them from swinging in step.
 */
import { wave, waveMotion } from "./boneAnimation";
import { type Figure, figure } from "./figure";
import { readLimbs } from "./figureNotation";

/**
 * Drawn downwards from 0 0, so that one text fits both ends of the bar, at -74 and 74. The leading
 * line break ends the limb's header.
 */
const TASSEL = `
      line #FFE19A 2.5 M0 0L0 22
      oval bronze 0 24 5
      shape red M-4 30L4 30L8 58L0 52L-8 58Z`;

/** Of the feature `Contract`. */
export const banner = (): Figure =>
  figure(
    readLimbs(`
    shadow: root 0 0
      dot ink/28 0 0 44 8
    streamer: pole 2 -226
      shape #F0B040 M2 -232C36 -246 62 -218 104 -236L92 -224L106 -216C64 -202 36 -230 2 -220Z
    pole: root 0 0
      rod wood 7 M0 -6L0 -228
      shape steel M0 -264C10 -250 11 -240 5 -230L-5 -230C-11 -240 -10 -250 0 -264Z
      oval bronze 0 -226 7
      shape bronze M-20 0L-12 -16L12 -16L20 0Z
    cloth: pole 0 -204
      shape #F0B040 M-62 -204L62 -204L62 -78L50 -82L48 -62L34 -68L28 -50L14 -56L0 -34L-14 -56L-28 -50L-34 -68L-48 -62L-50 -82L-62 -78Z
      shape #C8322A M-52 -204L52 -204L52 -94L0 -56L-52 -94Z
      line #FFE19A 2.5 M-43 -194L43 -194L43 -99L0 -68L-43 -99Z
      oval #3A1E22 0 -144 33
      shape #FFE19A M-25 -130L-14 -152L-7 -143L2 -167L14 -145L18 -150L26 -130Q0 -122 -25 -130Z
      line #FFE19A 3 M-18 -96Q-9 -104 0 -96Q9 -88 18 -96
    bar: pole 0 -204
      line #FFE19A 2.5 M-58 -206L0 -224L58 -206
      rod wood 6 M-72 -204L72 -204
      oval bronze -74 -204 6
      oval bronze 74 -204 6
    tassel_left: pole -74 -200 0 ${TASSEL}
    tassel_right: pole 74 -200 0 ${TASSEL}`),
    {
      stand: waveMotion(2.8, {
        cloth: [wave(0, 1.6), 0, 0, wave(0.99, 0.015, 0.2)],
        streamer: [wave(0, 5, 0, 2), 0, 0, wave(0.96, 0.05, 0.2, 2)],
        tassel_left: wave(-3, 7, 0.1),
        tassel_right: wave(-3, 7, 0.2),
      }),
    },
  );
