import { type Figure, figure } from "./figure";
import { cycle, type Motion, mapped, strike, wave } from "./motion";
import { type Colors, read } from "./notation";

const tongue = (color: string, width: number, height: number) => `
      patch ${color} M${-width} -8C${-width} ${-height * 0.45} ${-width * 0.5} ${-height * 0.5} ${-width * 0.52} ${-height * 0.8}
        C${-width * 0.2} ${-height * 0.7} ${width * 0.02} ${-height * 0.84} 0 ${-height}
        C${width * 0.5} ${-height * 0.8} ${width * 0.4} ${-height * 0.6} ${width * 0.64} ${-height * 0.74}
        C${width * 0.7} ${-height * 0.5} ${width} ${-height * 0.4} ${width} -8C${width} 14 ${-width} 14 ${-width} -8Z`;

/** The furnace that makes equipment. The client hangs the new piece into "zhuangbei", its light into "pz", the level into "dj". */
const LIMBS = `
    halo: root 0 -190 0
      glow #FF8A3A/60 0 0 170 130
    flame_1: puppet 0 -150 0 ${tongue("#E8482E", 62, 118)}
    flame_2: puppet 0 -150 0 ${tongue("#F79A3A", 44, 88)}
    flame_3: puppet 0 -150 0 ${tongue("#FFF0A8", 24, 56)}
    legs: root 0 0
      shape metal-25 M-62 -70C-72 -46 -70 -20 -78 0L-48 0C-46 -20 -40 -40 -30 -56Z
      shape metal-25 M62 -70C72 -46 70 -20 78 0L48 0C46 -20 40 -40 30 -56Z
    puppet: root 0 0
      shape metal-10 M-78 -146L-78 -182L-56 -182L-56 -148L-62 -148L-62 -168L-72 -168L-72 -146Z
      shape metal-10 M78 -146L78 -182L56 -182L56 -148L62 -148L62 -168L72 -168L72 -146Z
      shape metal M-74 -142C-78 -90 -56 -50 0 -50C56 -50 78 -90 74 -142Z
      patch white/25 M-64 -132C-66 -100 -54 -74 -32 -62C-46 -84 -50 -108 -48 -132Z
      line metal-45 3.5 M-62 -112C-50 -118 -42 -106 -50 -100C-56 -96 -60 -104 -54 -106M62 -112C50 -118 42 -106 50 -100C56 -96 60 -104 54 -106
      shape metal+12 M-84 -156L84 -156L80 -140L-80 -140Z
      oval metal+25 0 -100 34
      oval #4A1E1A 0 -100 26
      patch #FF9A3A M-20 -88C-22 -104 -10 -106 -8 -118C0 -110 4 -112 6 -120C16 -110 20 -102 20 -88C14 -76 -14 -76 -20 -88Z
      line ink 5 M-13 -122L-13 -78M0 -126L0 -74M13 -122L13 -78
    pz: puppet 0 -236 0
    zhuangbei: puppet 0 -236 0
    dj: puppet 0 -24 0`;

/** Fire that flickers, more or less hot. */
function burn(seconds: number, heat: number) {
  const flame = (beats: number) => [
    wave(0, 3, 0, beats),
    ...[0, 0],
    wave(1, 0.05, 0.25, beats),
    wave(heat, 0.08, 0, beats),
  ];
  return cycle(seconds, {
    ...{ flame_1: flame(2), flame_2: flame(3), flame_3: flame(4) },
    halo: [0, 0, 0, wave(heat, 0.05), wave(heat, 0.05)],
    zhuangbei: [0, 0, wave(0, 4)],
  });
}

/** The pot gathers itself, the fire leaps up and the piece flies out; better pieces shake it harder. */
const forge = (force: number) =>
  strike(`
    0.16 in   | puppet 0 0 0 ${1 + 0.04 * force} ${1 - 0.05 * force} | flame_1 0 0 0 0.9 0.6 | flame_2 0 0 0 0.9 0.6
              | flame_3 0 0 0 0.9 0.6 | halo 0 0 0 0.8 0.8 | zhuangbei 0 0 90 0.1 0.1 | pz 0 0 90 0.1 0.1
    ${0.3 + 0.05 * force} blow | puppet 0 0 0 ${1 - 0.03 * force} ${1 + 0.06 * force} | flame_1 0 0 0 1.2 ${1.3 + 0.15 * force}
              | flame_2 0 0 0 1.2 ${1.3 + 0.18 * force} | flame_3 0 0 0 1.2 ${1.3 + 0.2 * force} | halo 0 0 0 1.4 1.4
              | zhuangbei 0 0 40 0.5 0.5 | pz 0 0 40 0.5 0.5
    ${0.5 + 0.05 * force} both | puppet ${force} 0 0 1 1 | flame_1 0 0 0 1.05 1.1 | flame_2 0 0 0 1.05 1.1 | flame_3 0 0 0 1.05 1.1
              | halo 0 0 0 1.1 1.1 | zhuangbei 0 0 -14 1.12 1.12 | pz 0 0 -14 1.12 1.12
    ${0.75 + 0.08 * force} end`);

export function furnace({ metal = "#A8703A" }: Colors = {}): Figure {
  const idle = burn(2, 1);
  const whole = figure(read(LIMBS, { metal }), {
    daiji: idle,
    daiji_xx: onlyFire(idle),
    animation1_1: burn(0.8, 1.2),
    ...mapped({ animation1: 1, animation2: 2, animation3: 3, animation4: 4 }, forge),
  });
  return { ...whole, scale: 1, density: 2 };
}

/** A second furnace over the first one, of which only the fire shows. */
const onlyFire = (motion: Motion): Motion => ({
  ...motion,
  alphas: mapped({ legs: 0, puppet: 0, halo: 0 }, () => [{ at: 0, values: [0], ease: "linear" as const }]),
});
