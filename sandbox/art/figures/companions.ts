/** What a hero carries without hands: wings and the like on the back, and hidden weapons that float beside the head. */
import { type Figure, figure } from "./figure";
import { cycle, strike, wave } from "./motion";
import { type Colors, read } from "./notation";

/** A wing that spreads to the upper left from (0, 0), with five rounded feathers below. */
function feathers(color: string, length: number) {
  const at = (x: number, y: number) => `${Math.round(x * length)} ${Math.round(y * length)}`;
  const tips = [
    [at(-1.14, -0.5), at(-0.94, -0.34)],
    [at(-1.1, -0.14), at(-0.82, -0.08)],
    [at(-0.92, 0.14), at(-0.6, 0.1)],
    [at(-0.62, 0.34), at(-0.34, 0.2)],
    [at(-0.3, 0.38), at(-0.02, 0.1)],
  ];
  const edge = tips.map(([bulge, end]) => `Q${bulge} ${end}`).join("");
  return `
      shape ${color} M${at(0, -0.08)}C${at(-0.2, -0.66)} ${at(-0.7, -0.8)} ${at(-1.02, -0.7)}${edge}Z`;
}

const WINGS = `
    puppet: root 0 0
    wing_far: puppet 14 0 34 ${feathers("far", 92)}
    wing_near: puppet -4 2 0 ${feathers("main", 124)} ${feathers("light", 78)}
      oval metal -4 4 9`;

const BACKS = {
  cranewings: { far: "#B9CBD0", main: "#F4F8F6", light: "#FFFFFF", metal: "#F0C05A" },
  phoenixwings: { far: "#A8322A", main: "#E8583A", light: "#FFC05A", metal: "#FFE19A" },
  jadewings: { far: "#2E7A6C", main: "#4FB09C", light: "#BDE9D2", metal: "#F0C05A" },
  nightwings: { far: "#2A2440", main: "#4A4078", light: "#8A7AC8", metal: "#C8D4DE" },
} satisfies Record<string, Colors>;

export type BackKind = keyof typeof BACKS;
export const BACK_KINDS = Object.keys(BACKS) as BackKind[];

const flap = (seconds: number, swing: number) =>
  cycle(seconds, { wing_near: wave(0, swing), wing_far: wave(0, swing, -0.1) });

/** Its middle lies on the bone "wings" of a body, whose movements it shares. */
export const back = (kind: BackKind): Figure =>
  figure(read(WINGS, BACKS[kind]), {
    stand: flap(3.2, 7),
    run: flap(0.56, 12),
    attack: strike(`
      0.15 in   | puppet 0 -14 | wing_near 18 | wing_far 14
      0.24 blow | puppet 0 30 | wing_near -24 | wing_far -20
      0.38 both | puppet 0 34 | wing_near -18 | wing_far -14
      0.70 end`),
  });

/** The banner of a contract, planted in the ground. */
export const banner = (): Figure =>
  figure(
    read(`
    shadow: root 0 0
      dot ink/28 0 0 40 8
    pole: root 0 0
      rod wood 7 M0 0L0 -236
      oval #FFE19A 0 -240 9
    tail: pole 4 -222
      shape #D5452D M4 -226C40 -238 70 -212 112 -226L100 -184L114 -146C74 -132 42 -158 4 -146Z
      line #FFE19A 4 M16 -214C44 -222 66 -202 94 -210M16 -158C44 -166 66 -146 94 -154
      oval #FFE19A 54 -186 13`),
    { stand: cycle(2.4, { tail: [wave(0, 4), 0, 0, wave(0.98, 0.03, 0.2)] }) },
  );

const HIDDEN_WEAPONS = {
  star: {
    spins: true,
    drawing: `
      shape steel M0 -40L9 -9L40 0L9 9L0 40L-9 9L-40 0L-9 -9Z
      oval #D5452D 0 0 7`,
  },
  gourd: {
    drawing: `
      line #D5452D 4 M0 -30C14 -26 18 -12 26 -6
      shape #D8902E M0 38C-28 38 -34 4 -14 -4C-22 -16 -16 -32 0 -32C16 -32 22 -16 14 -4C34 4 28 38 0 38Z
      shape #8A5230 M-6 -32L-4 -44L5 -44L6 -32Z
      line #FFE19A 4 M-13 -3Q0 2 13 -3`,
  },
  umbrella: {
    drawing: `
      rod wood 5 M0 -30L0 44
      shape #D5452D M-46 -2C-40 -34 -16 -46 0 -50C16 -46 40 -34 46 -2Q30 -10 16 -2Q0 -10 -16 -2Q-30 -10 -46 -2Z
      line #84201A 3 M0 -48L-16 -4M0 -48L16 -4`,
  },
  lotus: {
    drawing: `
      shape #F584BE M0 20C-44 20 -48 -10 -40 -18C-26 -14 -16 -2 0 20C16 -2 26 -14 40 -18C48 -10 44 20 0 20Z
      shape #FFC5D0 M0 22C-26 8 -22 -24 0 -40C22 -24 26 8 0 22Z
      shape #4FB09C M-28 20Q0 34 28 20Q14 30 0 30Q-14 30 -28 20Z`,
  },
} satisfies Record<string, { drawing: string; spins?: boolean }>;

export type HiddenWeaponKind = keyof typeof HIDDEN_WEAPONS;
export const HIDDEN_WEAPON_KINDS = Object.keys(HIDDEN_WEAPONS) as HiddenWeaponKind[];

export function hiddenWeapon(kind: HiddenWeaponKind): Figure {
  const { drawing, spins }: { drawing: string; spins?: boolean } = HIDDEN_WEAPONS[kind];
  const notation = `
    halo: root 0 0 0
      glow #FFF3C4/60 0 0 62
    puppet: root 0 0 0 ${drawing}`;
  const turn = spins ? (share: number) => 360 * share : wave(0, 7, 0.2);
  return figure(read(notation), { animation: cycle(2, { puppet: [turn, 0, wave(0, 8)] }) });
}
