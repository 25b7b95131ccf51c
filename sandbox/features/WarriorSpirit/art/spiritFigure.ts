/** A pale warrior without feet, in front of a picture from its story. */

import { draw } from "../../../art/figures/figureNotation";
import { FACE } from "../../../art/figures/heads";
import { mix, place, sideBySide } from "../../../art/svg";

/**
 * In the figures' notation. The spirit stands on (0, 0). What is drawn around it must fit within 290 px upwards and
 * 170 px to either side.
 */
export interface Likeness {
  /** Of robe, sash and hair. In the drawings, "light" is the colour of the spirit's school. */
  colors: string;
  behind?: string;
  /** Repeated behind the spirit, in a fan of `spread` degrees. The drawing points up from the chest. */
  rays?: [count: number, spread: number, rows: string];
  /** Behind the head (`hair`) and on top of it (`head`), such as a fringe or a hat. Both are relative to the chin. */
  hair?: string;
  head: string;
  face: keyof typeof FACES;
  dress?: keyof typeof DRESSES;
  cape?: boolean;
  /** Degrees; 0 hangs down. The far arm holds the object. */
  arms?: [near: number, far: number];
  /** The drawing points up from the hand. */
  held?: [angle: number, rows: string];
  front?: string;
  /** Replaces the mist in which the spirit ends. */
  seat?: string;
}

const eyes = (color: string) => `eye ${color} -6 -28 1\neye ${color} 25 -28 1`;
const LASHES = "line ink 3.5 M-14 -36Q-6 -41 1 -36M18 -36Q26 -41 33 -36";

const FACES = {
  calm: `${eyes("ink")}\nline hair 5 M-14 -45L1 -43M17 -43L32 -45\n${FACE.smile}`,
  fierce: `${eyes("ink")}\nline ink 6 M-16 -44L3 -34M16 -34L35 -44\nline #A8483A 3 M5 -9Q11 -13 18 -9`,
  gentle: `${eyes("#5A2A3A")}\n${LASHES}\n${FACE.smile}`,
  proud: `${eyes("robe-45")}\nline ink 4.5 M-17 -40L2 -34M17 -34L36 -40\nline red 4 M7 -10Q12 -8 17 -12`,
  serene: `line ink 4 M-15 -29Q-6 -22 2 -29M17 -29Q26 -22 34 -29\n${FACE.smile}`,
  merry: `line ink 4.5 M-14 -25Q-6 -37 2 -25M17 -25Q25 -37 33 -25\n${FACE.open}`,
  amazed: `${eyes("ink")}\noval #A8383A 11 -9 3.5 4`,
};

const TAIL = `
  shape light+35 M-36 -40C-34 -10 -14 -4 -18 8C-22 18 -36 20 -52 16C-34 38 4 34 20 12C32 -4 38 -18 38 -40Z`;
const CAPE = `
  shape sash-15 M-20 -120C-60 -120 -84 -70 -124 -44Q-100 -44 -96 -22Q-74 -34 -62 -12Q-40 -26 -20 -20L30 -40Z`;
const TRUNK = "M-24 -120C-33 -108 -36 -78 -33 -58L33 -58C35 -78 33 -108 24 -120C12 -127 -12 -127 -24 -120Z";
const SKIRT = "M-32 -64L-46 -22C-20 -12 22 -12 46 -24L32 -64Z";
const BELT = "shape sash M-35 -74Q0 -64 35 -74L34 -56Q0 -46 -34 -56Z";
const LAPELS = "line ink 12 M16 -121L-2 -99M-14 -121L20 -74\nline cream 6 M16 -121L-2 -99M-14 -121L20 -74";
const HAND = "oval pale -4 48 9";
const SLEEVE = `${HAND}
  shape robe M-10 -6C-18 8 -25 28 -22 42Q-4 50 16 42C16 24 14 6 10 -6C4 -12 -6 -12 -10 -6Z
  line sash 5 M-19 38Q-4 44 13 38`;
const NARROW = `${HAND}
  shape robe M-12 -4L-15 40L7 40L12 -4C6 -12 -6 -12 -12 -4Z
  shape sash M-15 28L9 28L7 41L-15 41Z`;

const DRESSES = {
  robe: {
    arm: SLEEVE,
    body: `shape robe ${SKIRT}\nline robe-40 3 M6 -54L12 -24M-16 -54L-22 -24\nshape robe ${TRUNK}\n${LAPELS}\n${BELT}`,
  },
  gown: {
    arm: `${HAND}
      shape robe M-10 -6C-20 10 -38 34 -34 56Q-14 40 18 42C16 24 14 6 10 -6C4 -12 -6 -12 -10 -6Z
      line sash 5 M-30 49Q-12 37 15 38`,
    body: `shape robe M-30 -70C-34 -44 -46 -26 -60 -14Q-30 -20 -22 -8Q4 -16 20 -6Q34 -16 54 -14C42 -30 34 -48 30 -70Z
      shape robe ${TRUNK}\n${LAPELS}\n${BELT}
      shape sash M-2 -58L-10 -20L0 -26L8 -18L10 -58Z
      oval bronze 4 -60 7`,
  },
  jacket: {
    arm: NARROW,
    body: `shape robe-20 M-32 -64L-42 -30L-14 -20L-4 -32L10 -20L42 -30L32 -64Z\nshape robe ${TRUNK}
      rod wood 6 M-22 -118L28 -74\n${BELT}`,
  },
  armour: {
    arm: `${NARROW}
      shape bronze M-20 6C-26 -18 -6 -24 4 -20C18 -16 22 -4 20 8C8 16 -8 14 -20 6Z
      line bronze-40 3 M-15 2Q0 10 15 3`,
    body: `shape robe ${SKIRT}
      line robe-45 3 M-35 -46Q0 -36 36 -47M-40 -33Q0 -23 40 -35M-18 -54L-24 -19M2 -52L2 -17M20 -54L26 -20
      shape robe ${TRUNK}
      line robe-45 3 M-30 -100L30 -100M-32 -86L32 -86
      oval steel 6 -95 14\n${BELT}
      shape bronze M-8 -74L18 -74L16 -56L5 -48L-6 -56Z`,
  },
  bare: {
    arm: `shape pale M-13 -6C-24 12 -18 28 -14 44L6 44C14 26 20 10 12 -6C6 -12 -6 -12 -13 -6Z\noval pale -4 48 12
      shape robe M-17 28L11 28L8 39L-15 39Z`,
    body: `shape robe ${SKIRT}
      shape pale M-30 -120C-46 -104 -44 -76 -33 -58L33 -58C46 -76 46 -104 30 -120C12 -127 -12 -127 -30 -120Z
      line ink 3 M-24 -96Q-8 -88 4 -98Q16 -88 30 -96\n${BELT}`,
  },
};

const SKULL = `
  shape pale M-35 -42C-38 -12 -20 2 4 2C30 2 42 -14 39 -42C40 -92 -36 -92 -35 -42Z
  dot #F08A6A/45 -16 -15 7 4.5
  dot #F08A6A/45 30 -15 5 4.5`;

const turned = (degrees: number, body: string) => `<g transform="rotate(${degrees})">${body}</g>`;

const fadingBelow = (body: string) =>
  `<linearGradient id="fading" gradientUnits="userSpaceOnUse" x2="0" y1="-100" y2="-14"><stop stop-color="#FFF"/><stop offset="1"/></linearGradient>
  <mask id="fadingBelow"><path d="M-170 -292H170V0H-170Z" fill="url(#fading)"/></mask><g mask="url(#fadingBelow)">${body}</g>`;

export function apparition(likeness: Likeness, light: string) {
  const { behind, rays, hair, head, face, dress = "robe", cape, arms, held, front, seat } = likeness;
  const [robe, sash, hairColor] = likeness.colors.split(" ");
  const colors = { robe, sash, hair: hairColor, light, pale: `#FFFFFF>${mix(light, "#FFFFFF", 0.62)}` };
  const drawn = (rows?: string) => (rows ? draw(rows, colors) : "");
  const [near, far] = arms ?? [16, -78];
  const { arm, body } = DRESSES[dress];
  const [count = 0, spread = 0, ray] = rays ?? [];
  const inHand = held ? place(-4, 48, turned(held[0] - far, drawn(held[1]))) : "";
  return [
    drawn("glow light/70 0 -126 168 160"),
    place(
      0,
      -130,
      sideBySide(count, 0, (i) => turned(spread * (i / (count - 1) - 0.5), drawn(ray))),
    ),
    fadingBelow(drawn(behind)),
    cape ? drawn(CAPE) : "",
    seat ? "" : drawn(TAIL),
    place(0, -120, drawn(hair)),
    place(24, -108, turned(far, inHand + drawn(arm))),
    drawn(body),
    place(0, -120, drawn(SKULL), drawn(FACES[face]), drawn(head)),
    place(-27, -104, turned(near, drawn(arm))),
    drawn(front),
    drawn(seat),
  ].join("");
}
