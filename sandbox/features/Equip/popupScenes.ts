import { draw } from "../../art/figures/figureNotation";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { lantern, stone } from "../../art/scenery/props";
import { sceneAround } from "../../art/scenery/signboard";
import { COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

const bronze = verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark);

const well = (x: number, y: number, radius: number) =>
  disc(x, y, radius, paint(bronze, COLOR.ink, 3)) + disc(x, y, radius - 9, paint("#0E1822", COLOR.ink, 3));

const claws = times(
  8,
  (i) =>
    `<g transform="rotate(${45 * i + 22.5})">${draw("shape bronze M-15 -84Q-12 -106 0 -112Q12 -106 15 -84Z")}</g>`,
).join("");

const pliers = draw(`
  rod #7E4732 8 M-12 78Q-22 44 -3 22M12 78Q22 44 3 22
  shape steel M-9 24Q-12 2 -3 -12L0 8L3 -12Q12 2 9 24Q0 32 -9 24Z
  oval bronze 0 20 4`);
const hammer = draw(`
  rod #9A6238 7 M0 78L0 6
  shape steel M-24 -8L14 -10L26 0L14 10L-24 8Z`);

/** Three gems flow into the setting of a better one. */
export const gemBench = sceneAround(740, () => [
  gradientShape("M-29 -57H577V170H-29Z", { 0: "#2E1C2A", 100: "#8A4C34" }),
  line(times(7, (i) => `M${40 + i * 84} -57V170`).join(""), "#1E121C", 2),
  glow(486, 30, 300, 190, "#FFC060/70"),
  line("M330 18H430", COLOR.ink, 7),
  line("M330 17H430", COLOR.bronze, 3),
  place(352, 36, pliers),
  place(404, 36, hammer),
  scaled(500, -40, 1.25, lantern),
  gradientShape("M-29 148H577V496H-29Z", { 0: "#D99A5C", 100: "#8E5530" }),
  line("M-29 148H577M-29 250H577M-29 380H577", "#5A2F22", 2),
  glow(400, 170, 340, 130, "#FFE2A0/70"),
  draw(`
    patch ink/35 M34 170L514 170Q548 170 550 204L556 462Q556 492 524 492L24 492Q-8 492 -8 462L-2 204Q0 170 34 170Z
    shape #F0C05A>#84501F M34 158L514 158Q546 158 548 190L552 448Q552 480 520 480L28 480Q-4 480 -4 448L0 190Q2 158 34 158Z
    shape #1F5C60>#123840 M40 169L508 169Q536 169 537 196L541 442Q541 469 514 469L34 469Q7 469 7 442L11 196Q12 169 40 169Z
    glow #7FF0D0/40 274 270 250 170
    rod #CC8F42 17 M92 384Q96 266 274 268M456 384Q452 266 274 268M274 390L274 268
    line #FFF3B8 5 M92 384Q96 266 274 268M456 384Q452 266 274 268M274 390L274 268`),
  glow(274, 262, 150, 130, "#FFE9A0/90"),
  place(274, 262, claws),
  well(274, 262, 90),
  [92, 274, 456].map((x) => well(x, 392, 62)),
  gradientShape("M-29 496H577V769H-29Z", { 0: "#6E3B2A", 100: "#2E1618" }),
  gradientShape("M-29 490H577V506H-29Z", { 0: "#F0B878", 100: "#A8683C" }),
  line("M-29 490H577M-29 507H577", COLOR.ink, 2.5),
  draw("line #CC8F42/60 2 M-14 522L562 522L562 754L-14 754Z"),
]);

const moss = draw(`
  patch #2F6A54 M-60 8Q-58 -12 -36 -14Q-16 -28 8 -18Q40 -24 60 8Z
  patch #5C9A62 M-50 0Q-40 -14 -22 -14Q-8 -24 12 -16Q0 -8 -20 -6Q-38 -4 -50 0Z`);

const ripples = times(9, (i) => {
  const [x, y] = [(i * 173) % 520, 176 + i * 42];
  return `M${x - 60} ${y}Q${x} ${y - 9} ${x + 60} ${y}`;
}).join("");

/** A waterfall washes what lies beside it. */
export const washingSpring = sceneAround(736, () => [
  gradientShape("M-29 -57H577V170H-29Z", { 0: "#17323E", 100: "#2F6470" }),
  draw(`
    patch #21444E M-29 -57L330 -57Q350 -10 332 40Q348 90 330 166L-29 166Z
    patch #2F5A62 M-29 40Q40 6 120 26Q220 6 300 60Q330 110 322 166L-29 166Z
    patch #21444E M577 -57L540 -57Q520 0 540 60Q524 110 546 166L577 166Z
    line #17323E/70 4 M40 -50Q60 -20 44 10M190 -50Q176 -24 200 4M286 -40Q300 0 284 40`),
  gradientShape("M346 -57H532Q520 40 540 170H322Q350 60 346 -57Z", {
    0: "#7FD8D8",
    60: "#D8FFF6",
    100: "#FFFFFF",
  }),
  line(
    "M372 -50Q378 60 356 150M410 -57Q412 50 402 156M448 -50Q446 60 452 150M492 -57Q488 40 500 156",
    "#58B4BC",
    5,
  ),
  gradientShape("M-29 150H577V765H-29Z", { 0: "#3CB4B4", 30: "#1F7C88", 100: "#0E3848" }),
  glow(436, 156, 190, 60, "#FFFFFF/90"),
  glow(436, 210, 240, 150, "#B8FFF0/60"),
  line(ripples, "#9FF0E8", 3),
  scatter("0 160 0.9, 100 158 0.6, 566 166 0.8, 312 160 0.5", moss),
  gradientShape("M-29 650Q60 622 160 640Q280 618 400 640Q500 624 577 648V765H-29Z", {
    0: "#7C8E8C",
    100: "#2E4650",
  }),
  line("M-29 650Q60 622 160 640Q280 618 400 640Q500 624 577 648", "#D8F0E4", 4),
  scatter("20 746 1.5, 70 758 1, 530 748 1.6, 476 760 1", stone),
  scatter("4 762 0.9, 556 764 0.9", moss),
]);

/** On the water, behind a rerollable attribute. */
export const washSlat = (width: number, height: number) =>
  draw(`
    patch #06303C/45 M8 12L${width - 8} 12L${width - 2} ${height}L2 ${height}Z
    shape #FBF6DC>#DDD6A4 M6 4Q2 ${height / 2} 6 ${height - 6}L${width - 6} ${height - 6}Q${width - 2} ${height / 2} ${width - 6} 4Z
    line white/90 3 M12 9L${width - 12} 9`);
