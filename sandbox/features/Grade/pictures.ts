import { draw } from "../../art/figures/notation";
import type { Picture } from "../../art/Picture";
import { drawn } from "../../art/pictures";
import { cloudSea, framed } from "../../art/scenery/framed";
import { glow, range, scatter, stars, times, wash } from "../../art/scenery/painting";
import { crane } from "../../art/scenery/things";
import { icon } from "../../art/skin/icons";
import { COLOR, disc, fade, line, mirrored, mix, paint, place } from "../../art/svg";

/** Two realms share a colour: jade, water, gold, violet, cinnabar. */
const REALMS = ["#277A6D", "#2C62A8", "#A8701C", "#6E38A8", "#B02C1C"];

/** A pointed tablet in a bronze edge, 200 x 52. The higher realms have more clouds at its ends. */
function plaque(color: string, rank: number) {
  const shape = (inset: number) =>
    `M${10 + inset * 1.3} 26L${28 + inset * 0.5} ${4 + inset}H${172 - inset * 0.5}L${190 - inset * 1.3} 26L${172 - inset * 0.5} ${48 - inset}H${28 + inset * 0.5}Z`;
  const bronze = fade(COLOR.bronzeLight, COLOR.bronzeDark);
  const curls = ["M24 12C12 2 2 12 10 17", "M24 40C12 50 2 40 10 35"].slice(0, Math.floor(rank / 2));
  return [
    mirrored(200, curls.map((d) => line(d, COLOR.ink, 7) + line(d, COLOR.bronzeLight, 3)).join("")),
    `<path d="${shape(0)}" ${paint(bronze, COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
    `<path d="${shape(4.5)}" ${paint(fade(mix(color, "#FFFFFF", 0.12), mix(color, COLOR.ink, 0.45)), COLOR.ink, 1.5)}/>`,
    mirrored(200, disc(32, 26, 3.5, paint(COLOR.bronzeLight, COLOR.ink, 1.5))),
  ].join("");
}

/** The flat top of a rock pillar around (0, 0), with one who sits on it; as a shade where nobody sits yet. */
function perch(width: number, rock: string, size: number, isReached: boolean) {
  const half = width / 2;
  const sitter = place(-size / 2, -size * 0.9, icon("meditation", size, isReached ? "jade" : "gold"));
  return [
    wash(
      `M${-half} 0Q${-half * 1.1} 60 ${-half * 0.8} 130T${-half * 0.9} 400H${half * 0.9}Q${half * 0.7} 200 ${half * 0.85} 120T${half} 0Z`,
      {
        0: rock,
        70: `${rock}/0`,
      },
    ),
    `<ellipse rx="${half}" ry="${width / 9}" fill="${mix(rock, "#FFF3D9", 0.4)}"/>`,
    glow(0, -size * 0.45, size * 0.95, size * 0.95, isReached ? "#C8FFE4/55" : "#FFE19A/85"),
    isReached ? sitter : `<g opacity=".8">${sitter}</g>`,
  ].join("");
}

/** Above the clouds at dawn: steps float from the player's rock to a higher one. 616 x 288. */
function ascent() {
  const haze = "#F7C9A0";
  const steps = times(6, (i) =>
    place(
      232 + i * 32,
      190 - i * 11,
      draw("patch #6E4A62 M-15 0L15 0L9 10L-7 12Z\npatch #F3DFC4 M-15 0L-11 -4L12 -4L15 0Z"),
    ),
  );
  return [
    wash("M0 0H616V288H0Z", { 0: "#4A4470", 45: "#C98A94", 80: "#FFC08A" }),
    stars(616, 80, 26),
    glow(466, 84, 190, 150, "#FFE8B8/70"),
    range("30 150 170, 310 170 130, 600 140 200", 280, { color: "#A87C92", haze }, 77),
    scatter("270 70 0.55, 318 48 0.4", crane),
    place(466, 132, perch(112, "#6E4A62", 100, false)),
    place(150, 196, perch(136, "#4E3650", 112, true)),
    steps,
    cloudSea(616, 214, 288, "#FBE7CE"),
  ];
}

/** A lone rock under the stars, its top a little below the middle. 720 x 1600. */
function summit() {
  const haze = "#4E6A8C";
  return [
    wash("M0 0H720V1600H0Z", { 0: "#0E1630", 45: "#26356A", 75: "#6A6A9A", 100: "#B58CA0" }),
    stars(720, 900, 120),
    glow(360, 800, 420, 420, "#8FB8E8/55"),
    range("40 260 560, 690 280 640", 1460, { color: "#33466E", haze }, 91),
    wash("M200 940Q180 1060 230 1200T210 1600H510Q470 1360 496 1190T520 940Z", {
      0: "#2A2E4E",
      100: "#1A1E36",
    }),
    '<ellipse cx="360" cy="940" rx="160" ry="34" fill="#6E7498"/>',
    cloudSea(720, 1330, 1600, "#8C88B0"),
  ]
    .flat()
    .join("");
}

export const pictures: Record<string, Picture> = Object.fromEntries(
  REALMS.map((color, i) => [`gradePlaque_${i + 1}`, drawn(200, 52, () => plaque(color, i))]),
);

export const files: Record<string, Picture> = {
  "Bg/GradeView_bg.png": framed(616, 288, ascent),
  "Bg/duty_bg.jpg": { ...drawn(720, 1600, summit), scale: 1 },
};
