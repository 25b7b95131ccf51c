/** Backgrounds. The animations are in `skeletons.ts`. */
import { draw } from "../../art/figures/figureNotation";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { bamboo, crane, house, lanternPost, maple, pine, stone } from "../../art/scenery/props";
import { disc, line, mirrored, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * The paths of `sky` and `ground`, the stars and the mirroring below repeat these numbers, so a
 * new size has to be changed there too.
 */
export const SCENE = { width: 632, height: 640 };
/** The client places the animation at this point. */
export const EFFECT_POSITION = { x: 316, y: 350 };

const { x, y } = EFFECT_POSITION;
const sky = (colors: Record<number, string>) => gradientShape("M0 0H632V640H0Z", colors);
/**
 * The upper edge swings between about 506 and 540. Things that stand on the ground need a base
 * below it.
 */
const ground = (colors: Record<number, string>) =>
  gradientShape("M0 540Q160 500 316 506T632 534V640H0Z", colors);
/**
 * Centred on the ground's edge, to soften the line where the mountains meet it.
 */
const mist = (color: string) => glow(x, 520, 460, 90, color);

/**
 * Three round steps around a point at the middle of the scene, 530 down. The widest and lowest is
 * drawn first, so that each higher one covers the back of the one below.
 */
function altar(rock: string, light: string) {
  // The front edge bulges as deep as the oval on top: a curve reaches three quarters of its
  // control points' depth, and 0.75 × 0.24 is 0.18. For a reach of 130 both are 23.4. Change the
  // two factors together.
  const step = (top: number, reach: number) => `
    shape ${rock}-25 M${-reach} ${top}L${-reach} ${top + 18}C${-reach} ${top + 18 + reach * 0.24} ${reach} ${top + 18 + reach * 0.24} ${reach} ${top + 18}L${reach} ${top}Z
    oval ${rock} 0 ${top} ${reach} ${reach * 0.18}`;
  const ring = `<ellipse rx="104" ry="17" ${paint("none", light, 4)}/>`;
  return place(
    x,
    530,
    draw(step(40, 226) + step(20, 178) + step(0, 130)),
    glow(0, 0, 130, 26, `${light}/80`),
    ring,
  );
}

/** Skill summon. */
function starTerrace() {
  // Five signs, 34 apart, from -196 down to -60 on the stele. Odd ones have their last stroke on
  // the other side.
  const signs = times(
    5,
    (i) =>
      `M-9 ${-196 + i * 34}h18M0 ${-204 + i * 34}v18M${i % 2 ? -9 : 9} ${-184 + i * 34}l${i % 2 ? 6 : -6} -6`,
  );
  const stele = draw(`
    shape #5A6488 M-26 -20L-23 -214Q0 -246 23 -214L26 -20Z
    shape #454E70 M-38 0L-34 -24L34 -24L38 0Z`);
  // Listed from back to front, as later entries cover earlier ones. The mist has to follow the
  // mountains and precede the ground, and the altar comes last to stand in front.
  return [
    sky({ 0: "#141A38", 45: "#33346E", 78: "#7C62A0", 100: "#C8A0B0" }),
    stars(632, 420, 90),
    line("M40 190l44 -26l40 18l22 -40M500 170l38 22l34 -12l26 36", "#FFF6DC55", 1.5),
    glow(x, y, 330, 330, "#8A6CE8/70"),
    mountainRange(
      "70 220 300, 220 150 150, 570 230 340, 420 150 130",
      560,
      { color: "#454080", haze: "#8E74A8" },
      100,
    ),
    scaled(574, 236, 0.42, house({ levels: 3, width: 60, taper: 8, wall: "#6A3A58", roof: "#232650" })),
    mist("#E8D0F0/80"),
    ground({ 0: "#3A3A68", 100: "#1C1C38" }),
    mirrored(
      632,
      place(62, 572, stele, glow(0, -130, 40, 110, "#C79BFF/60"), line(signs.join(""), "#E8D8FF", 3)),
    ),
    altar("#7C82AA", "#D8B8FF"),
  ];
}

/** Pet summon. */
function moonGate() {
  // The joints reach from 150 to 182, just the width of the stone ring. Starting at 11 degrees,
  // about half a step, puts the top between two joints.
  const joints = times(
    16,
    (i) => `<path d="M0 -150V-182" transform="rotate(${i * 22.5 + 11})" ${paint("none", "#7C8478", 2.5)}/>`,
  );
  // Uses the gate's middle as its origin, so it sits across the top of the ring, whose outer edge
  // is at -183.
  const roof = draw(`
    shape #35606A M-172 -176Q-130 -178 -108 -214L108 -214Q130 -178 172 -176Q160 -160 136 -162L-136 -162Q-160 -160 -172 -176Z
    rod #E8C07A 5 M-122 -224Q-116 -214 -104 -214L104 -214Q116 -214 122 -224
    line #23444C 3 M-72 -206L-86 -168M-36 -206L-43 -168M0 -206L0 -168M36 -206L43 -168M72 -206L86 -168`);
  const flowers = draw("dot #F8A8B8 0 0 6\ndot #FFF3D9 14 6 5\ndot #F8A8B8 -13 8 4\ndot #F0C05A 0 0 2");
  // The gate is a large disc, then the joints, then a smaller disc that leaves a ring 33 wide. The
  // path before it is centred on 316 and widens from 132 to 268 towards the viewer.
  return [
    sky({ 0: "#4F9488", 40: "#B4D8B0", 75: "#F8EEC0" }),
    glow(x, 240, 340, 260, "#FFFBEA/80"),
    scatter("470 170 0.6, 520 200 0.42", crane),
    mountainRange("90 240 330, 560 240 370", 550, { color: "#86B898", haze: "#EAF0C8" }, 310),
    mist("#FBF8DC/90"),
    ground({ 0: "#9CC46C", 100: "#3F7C54" }),
    scatter("34 560 1.35, 604 560 1.35", bamboo("#2F7444")),
    gradientShape("M250 520H382L450 640H182Z", { 0: "#F1E2B0", 100: "#D8BC84" }),
    place(
      x,
      y + 10,
      disc(0, 0, 183, paint(verticalGradient("#E8E8D8", "#98A090"), "#2A1A1C", 4)),
      ...joints,
      disc(0, 0, 150, paint(verticalGradient("#1F6A68", "#5CC8A8"), "#2A1A1C", 4)),
      roof,
    ),
    place(
      x,
      548,
      draw("shape #C8CCBC M-150 0L-132 -34L132 -34L150 0Z\nshape #A8B0A0 M-176 20L-166 0L166 0L176 20Z"),
    ),
    mirrored(632, scaled(84, 572, 1.05, lanternPost) + scaled(40, 600, 1.1, stone)),
    scatter("150 596 1, 500 600 1.1, 96 620 0.8, 560 622 0.9", flowers),
  ];
}

/** Magic equipment summon. */
function skyForge() {
  // Stands on its origin, so `place` takes the spot on the ground. Placed at 76, its mirror image
  // stands at 556.
  const brazier = draw(`
    rod #84501F 7 M-22 -50L-32 0M22 -50L32 0M0 -50L0 4
    shape #CC8F42 M-42 -84L42 -84C42 -56 24 -42 0 -42C-24 -42 -42 -56 -42 -84Z
    shape bronze M-48 -92L48 -92L46 -80L-46 -80Z
    line #84501F 3 M-20 -66Q-10 -74 0 -66Q10 -58 20 -66`);
  // The horn makes it reach 126 to the left but only 92 to the right; placing it 10 further right
  // brings it closer to the middle. Its base at 532 rests on the altar's top step at 530.
  const anvil = draw(`
    shape #566070 M-70 0L-56 -22L-32 -30L-32 -52L32 -52L32 -30L56 -22L70 0Z
    shape #76849A M-126 -92L92 -92L92 -66Q60 -64 48 -48L-48 -48Q-96 -54 -126 -92Z
    line #FFC88A 4 M-108 -86L84 -86
    line bronze 3 M-18 -66Q-9 -76 0 -66Q9 -56 18 -66`);
  return [
    sky({ 0: "#2C1C38", 35: "#7A3448", 65: "#E07848", 85: "#FFC880" }),
    stars(632, 200, 24),
    glow(x, y, 340, 320, "#FFA850/70"),
    mountainRange(
      "60 230 360, 200 140 170, 580 240 320, 440 140 150",
      560,
      { color: "#7C3C50", haze: "#E89468", tree: pine("#4A2438") },
      128,
    ),
    mist("#FFD8A0/80"),
    ground({ 0: "#5C3038", 100: "#28161E" }),
    scatter("-6 560 1.3, 640 556 1.2", maple("#B8372A")),
    altar("#8A7478", "#FFB050"),
    place(x + 10, 532, anvil),
    mirrored(632, place(76, 600, brazier)),
  ];
}

/** By `SummonType`. */
export const SCENES = { 2: starTerrace, 3: moonGate, 4: skyForge };
