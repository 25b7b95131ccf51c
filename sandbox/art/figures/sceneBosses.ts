/** The giant monsters of the boss valleys. */

import { glow, scatter, times } from "../scenery/landscapePainting";
import { house, lantern, maple, pine } from "../scenery/props";
import { seededRandom } from "../seededRandom";
import { place, scaled } from "../svg";
import { bodyMotions } from "./bodyMotions";
import { type Figure, figure } from "./figure";
import { type Colors, draw, type Limb, PALETTE, readLimbs } from "./figureNotation";
import { CROWN } from "./monsters";
import { markerBones, shadow } from "./shadowAndMarkerBones";

/** Has a hill on its back. Without head and tail. */
const CARRIER = `
  leg_3: body -66 -120
    shape dark M-96 -130C-104 -80 -100 -40 -104 -22L-112 -2L-24 -2L-22 -24C-20 -60 -12 -96 -4 -130Z
    shape claw M-104 -2L-100 -16L-86 -16L-82 -2ZM-74 -2L-70 -16L-56 -16L-52 -2Z
  leg_1: body 138 -130
    shape dark M92 -140C86 -80 92 -44 90 -22L84 -2L172 -2L174 -24C176 -64 186 -100 192 -140Z
    shape claw M94 -2L98 -16L112 -16L116 -2ZM124 -2L128 -16L142 -16L146 -2Z
  body: puppet 0 -130
    shape rock M-214 -236C-226 -286 -190 -300 -184 -338C-176 -372 -140 -372 -126 -398C-104 -436 -50 -438 -30 -414
      C0 -440 52 -424 62 -388C92 -386 112 -362 114 -334C146 -316 160 -280 150 -240C60 -300 -120 -300 -214 -236Z
    patch rock-30 M62 -388C92 -386 112 -362 114 -334C146 -316 160 -280 150 -240C130 -254 100 -266 70 -272
      C84 -310 78 -350 62 -388Z
    patch rock-22 M-126 -398C-116 -360 -126 -320 -104 -280C-140 -276 -180 -260 -214 -236C-226 -286 -190 -300 -184 -338
      C-176 -372 -140 -372 -126 -398Z
    line rock-45 4 M-90 -380Q-84 -340 -92 -312M-24 -396Q-30 -350 -20 -318M30 -386Q40 -350 32 -320M-160 -330
      Q-154 -304 -164 -284M92 -336Q98 -312 92 -290
    shape moss M-192 -334C-196 -372 -160 -380 -132 -404C-106 -442 -50 -444 -28 -420C2 -446 58 -430 68 -394
      C98 -392 120 -366 120 -332C110 -326 104 -342 94 -346C88 -326 74 -334 70 -350C56 -342 46 -356 40 -366
      C24 -350 8 -360 2 -374C-14 -354 -34 -360 -38 -376C-54 -358 -72 -360 -78 -372C-92 -350 -108 -352 -116 -360
      C-126 -340 -142 -342 -148 -350C-160 -326 -180 -320 -192 -334Z
    patch moss+30 M-130 -398C-106 -436 -50 -438 -30 -414C0 -440 54 -424 64 -392C40 -404 10 -408 -28 -402
      C-64 -410 -100 -404 -130 -398Z
    shape main M-222 -150C-240 -222 -186 -280 -80 -292C40 -304 150 -290 186 -226C208 -170 182 -104 128 -86
      C40 -58 -110 -58 -172 -78C-208 -92 -218 -120 -222 -150Z
    patch main+22 M-206 -190C-196 -244 -140 -276 -70 -284C30 -294 130 -284 170 -236C110 -262 -130 -266 -206 -190Z
    patch ink/22 M-218 -140C-150 -90 80 -84 178 -132C170 -108 152 -94 128 -86C40 -58 -110 -58 -172 -78
      C-202 -90 -214 -112 -218 -140Z
    shape moss M-214 -226C-170 -290 -60 -302 30 -300C110 -298 164 -280 182 -236C170 -230 160 -244 148 -250
      C142 -226 122 -228 114 -250C102 -226 80 -232 74 -256C60 -228 34 -232 26 -260C10 -230 -16 -234 -24 -260
      C-40 -230 -66 -232 -74 -256C-88 -226 -112 -226 -120 -248C-134 -216 -158 -216 -166 -236C-180 -208 -204 -206 -214 -226Z
    line main-45 5 M-120 -190Q-96 -176 -100 -150M-84 -196Q-62 -182 -66 -158M-40 -198Q-20 -184 -24 -162
  leg_4: body -146 -140
    shape limb M-196 -150C-214 -96 -206 -44 -210 -24L-218 0L-114 0L-114 -26C-110 -66 -98 -100 -88 -136
      C-100 -180 -176 -190 -196 -150Z
    shape metal M-210 -58L-111 -54L-113 -32L-212 -36Z
    line metal-45 3 M-196 -48L-186 -44L-176 -48L-166 -43L-156 -47L-146 -42L-136 -46L-126 -41
    shape claw M-214 0L-210 -18L-192 -18L-186 0ZM-180 0L-176 -18L-158 -18L-152 0ZM-146 0L-142 -18L-124 -18L-118 0Z
  leg_2: body 84 -140
    shape limb M30 -150C20 -96 28 -44 22 -24L14 0L122 0L122 -26C124 -66 140 -104 148 -140C138 -186 50 -190 30 -150Z
    shape metal M24 -58L122 -54L121 -32L22 -36Z
    line metal-45 3 M38 -48L48 -44L58 -48L68 -43L78 -47L88 -42L98 -46L108 -41
    shape claw M18 0L22 -18L40 -18L46 0ZM52 0L56 -18L74 -18L80 0ZM86 0L90 -18L108 -18L114 0Z`;

/**
 * Its right edge at x -206 lies inside the body's outline, which starts near -222, so the body,
 * painted later, covers the joint. The colour `limb` matches it to the near legs.
 */
const BEAR_TAIL = `
  tail: body -214 -190
    shape limb M-206 -212C-236 -224 -258 -204 -252 -182C-248 -162 -222 -156 -206 -168Z`;

/**
 * The two ears come first, so the face overlaps them. They are the parts painted `main-12`, a text
 * that `inkbear` searches for and replaces. The bone must stay named `head`, because the crown
 * hangs on it.
 */
const BEAR_HEAD = `
  head: body 170 -190
    shape main-12 M118 -264C104 -310 142 -334 172 -312C186 -300 186 -276 178 -262Z
    shape main-12 M236 -280C240 -316 282 -322 296 -292C304 -270 292 -250 278 -244Z
    patch muzzle M130 -272C124 -300 144 -312 162 -302C170 -294 170 -280 164 -272ZM252 -278C256 -298 276 -300 284 -284C286 -270 280 -262 270 -258Z
    shape moss M116 -236C96 -200 92 -150 110 -112L122 -132L130 -96L146 -120L158 -88L172 -114L196 -104L190 -260Z
    shape face M140 -232C150 -284 226 -300 264 -256C296 -232 316 -196 312 -160C308 -118 262 -96 214 -102
      C166 -106 134 -150 140 -232Z
    patch face+28 M150 -236C162 -280 222 -290 256 -252C226 -262 184 -262 150 -236Z
    shape muzzle M216 -170C244 -196 296 -196 316 -166C326 -140 312 -110 282 -100C252 -92 216 -96 206 -116
      C200 -136 204 -156 216 -170Z
    shape ink M214 -134Q262 -146 318 -142Q312 -104 276 -98Q228 -94 214 -134Z
    shape #B8402E M232 -112Q262 -122 296 -112Q282 -100 262 -99Q242 -100 232 -112Z
    shape claw M222 -128L230 -166L244 -130ZM296 -134L312 -174L314 -134Z
    shape white M252 -138L258 -124L266 -138ZM272 -139L278 -125L286 -139Z
    shape ink M272 -186C284 -196 308 -196 314 -184C312 -170 298 -164 290 -166C280 -168 272 -176 272 -186Z
    shape mask M176 -224L238 -208Q236 -168 206 -170Q178 -180 176 -224ZM246 -210L292 -218Q296 -184 276 -180Q252 -184 246 -210Z
    dot #FF4A2E 210 -192 13 10
    dot #FFE08A 212 -194 5 6
    dot #FF4A2E 270 -196 11 9
    dot #FFE08A 271 -198 4 5
    line ink 9 M172 -228L234 -208M250 -210L294 -224`;

/**
 * Painted `dark` like the far legs, whereas the bear's tail has the colour of the near ones.
 */
const TUSKER_TAIL = `
  tail: body -210 -176
    shape dark M-206 -190C-248 -186 -268 -150 -262 -108C-274 -98 -276 -78 -268 -66C-256 -74 -248 -86 -246 -102
      C-246 -134 -232 -156 -206 -162Z`;

/** An elephant's. The bone `tongue` is its trunk. */
const TUSKER_HEAD = `
  tongue: body 258 -190
    shape face M236 -218C282 -222 300 -190 300 -150C300 -110 300 -76 326 -66C346 -60 356 -78 348 -94L370 -98
      C380 -62 356 -34 322 -40C276 -48 262 -90 262 -128C262 -146 252 -150 236 -152Z
    line face-45 4 M270 -170L298 -172M266 -146L300 -146M264 -120L300 -118M268 -94L302 -88M280 -70L308 -60
  head: body 170 -200
    shape main-14 M150 -270C96 -290 70 -240 84 -180C92 -140 120 -112 150 -124C170 -160 176 -220 150 -270Z
    patch muzzle/60 M144 -250C112 -262 94 -230 104 -188C110 -160 128 -142 144 -146C156 -176 160 -216 144 -250Z
    shape claw M214 -136C236 -108 284 -92 334 -118C322 -78 256 -62 206 -102Z
    shape face M136 -236C148 -296 230 -306 262 -258C280 -230 282 -190 268 -160C250 -120 190 -104 158 -132
      C136 -156 130 -196 136 -236Z
    patch face+28 M148 -246C164 -288 224 -292 250 -252C220 -266 180 -264 148 -246Z
    shape moss M138 -250C150 -306 240 -312 262 -264C252 -250 240 -262 232 -258C224 -238 206 -246 200 -260
      C190 -240 170 -240 160 -252C152 -236 142 -238 138 -250Z
    shape mask M178 -222L228 -208Q226 -178 204 -180Q180 -188 178 -222Z
    dot #FF4A2E 206 -196 13 10
    dot #FFE08A 208 -198 5 6
    line ink 9 M172 -230L232 -208
  arm_near: head 200 -130
    shape claw M196 -142C222 -112 280 -88 342 -116C334 -66 246 -48 186 -106Z
    shape metal M222 -122L238 -108L228 -84L208 -96Z`;

/**
 * Side of the square in which a hill is drawn. Half of it, 160, is taken off again by the
 * translation, so the square is centred on 0 0. The drawings' own zero is placed at 160 316 and
 * ends up at 0 156, which is 4 units above the lower edge that `origin` names.
 */
const LANDSCAPE_SIZE = 320;
/** Of the houses and trees on a monster's back, in units of the drawing. */
const LANDSCAPE_HEIGHT = 130;
/** The name makes it sway with a delay, like other loose parts. */
const landscape = (x: number, y: number, ...drawings: string[]): Limb => ({
  name: "leaf",
  parent: "body",
  x,
  y,
  angle: 0,
  origin: [0, LANDSCAPE_SIZE / 2],
  drawing: `<g data-size="${LANDSCAPE_SIZE}" transform="translate(${-LANDSCAPE_SIZE / 2} ${-LANDSCAPE_SIZE / 2})">${place(LANDSCAPE_SIZE / 2, LANDSCAPE_SIZE - 4, ...drawings)}</g>`,
});

/**
 * Two mirrored pairs of leaves and a single upright one, painted from dark to light. They all grow
 * from 0 0, so a tuft can be scaled and set on the stalk by its base: the largest one sits at 2
 * -112, just below the stalk's end at 2 -116.
 */
const CANE_LEAVES = draw(`
  patch #2F6A38 M0 0C18 -4 42 6 52 24C30 26 10 16 0 0ZM0 0C-18 -4 -42 6 -52 24C-30 26 -10 16 0 0Z
  patch #4E9248 M0 0C8 -22 30 -34 54 -30C42 -12 22 0 0 0ZM0 0C-8 -22 -30 -34 -54 -30C-42 -12 -22 0 0 0Z
  patch #7DB254 M0 2C-13 -14 -12 -38 2 -50C15 -36 13 -12 0 2Z`);
/** Thick, with large leaves, so that it can be recognised when the monster is small. */
const CANE = [
  draw("line #9CC25E 15 M0 6L2 -116\nline #4E7A34 4.5 M-8 -30L9 -30M-7 -58L10 -58M-7 -86L10 -86"),
  scaled(-16, -58, 0.4, CANE_LEAVES),
  scaled(18, -84, 0.4, CANE_LEAVES),
  scaled(2, -112, 0.74, CANE_LEAVES),
].join("");

/**
 * What differs between the monsters that share the body and legs of `CARRIER`. The strings become
 * part of one text of limbs, whereas the hill is a finished limb, because its drawing is SVG and
 * not notation.
 */
interface Carrier {
  /**
   * Laid over the defaults in `sceneBoss`. `main` is required there, and `dark`, `face`, `muzzle`,
   * `moss` and `rock` have no default in that function.
   */
  colors: Colors;
  /**
   * Goes before the shared body in the text and is therefore painted behind it.
   */
  tail: string;
  /**
   * Goes after the shared body and legs, in front of them. It has to define the bone that `crown`
   * names.
   */
  head: string;
  /**
   * Just the parent and the joint, as in "head 206 -284". `sceneBoss` appends the angle 0 and the
   * drawing, so a third number here would shift what follows.
   */
  crown: string;
  /**
   * Inserted after the text has been parsed, at a place found by a limb's name.
   */
  hill: Limb;
}

/**
 * Fixes the slender proportions, so that a caller chooses just the height and the roof. The house
 * on `snowtusk` is wider and has a trim, and so calls `house` itself.
 */
const temple = (levels: number, roof: string) => house({ levels, width: 46, taper: 8, roof });

/**
 * The keys become members of `SceneBossKind`, so a new entry is a new kind without further
 * changes. The three hills share the joint -40 -384, which lies below the crest of the rock, near
 * y -414 there; the body is painted later and hides the foot of the trees. In `inkbear`, `main` is
 * nearly white, so the ears are switched to the dark `limb` by replacing the exact text `main-12`.
 * If that shade is changed in `BEAR_HEAD`, the replacement finds nothing and the ears turn pale.
 */
const CARRIERS = {
  hillbear: {
    colors: {
      main: "#4A6E8C",
      dark: "#33506C",
      face: "#557C9A",
      muzzle: "#C9B79A",
      moss: "#7FA052",
      rock: "#8C8496",
    },
    tail: BEAR_TAIL,
    head: BEAR_HEAD,
    crown: "head 206 -284",
    hill: landscape(
      -40,
      -384,
      scaled(-92, 12, 0.62, pine("#3E7A56")),
      scaled(88, -2, 0.66, maple("#D0502E")),
      scaled(130, 36, 0.4, maple("#E08A3A")),
      place(0, -14, scaled(0, 0, 0.98, temple(3, "#3A4668"))),
      scaled(-46, -4, 0.4, maple("#E08A3A")),
    ),
  },
  snowtusk: {
    colors: {
      main: "#7C93AE",
      dark: "#566C88",
      face: "#8CA3BC",
      muzzle: "#E2B8B0",
      moss: "#F4F8FA",
      rock: "#9AA7B8",
    },
    tail: TUSKER_TAIL,
    head: TUSKER_HEAD,
    crown: "head 200 -292",
    hill: landscape(
      -40,
      -384,
      scaled(-96, 12, 0.66, pine("#4E7A80", "#F4F8FA")),
      scaled(86, -2, 0.6, pine("#4E7A80", "#F4F8FA")),
      scaled(128, 36, 0.4, pine("#5E8A8E", "#F4F8FA")),
      place(
        0,
        -34,
        scaled(0, 0, 1, house({ levels: 2, width: 56, taper: 18, roof: "#DCE8F0", trim: "#FFFFFF" })),
      ),
      glow(0, -66, 60, 40, "#FFD890/60"),
    ),
  },
  inkbear: {
    colors: {
      main: "#EFEBE0",
      dark: "#2E2A34",
      face: "#F6F2E8",
      muzzle: "#E2DCCB",
      moss: "#6FA04E",
      rock: "#8A9488",
      limb: "#35303C",
      mask: "#2A2630",
    },
    tail: BEAR_TAIL,
    head: BEAR_HEAD.replaceAll("main-12", "limb"),
    crown: "head 206 -284",
    hill: landscape(
      -40,
      -384,
      scatter("-104 22 0.66, -62 6 0.86, 34 4 0.88, 110 20 0.7", CANE),
      scatter("-14 4 1.02, 74 8 0.8", CANE),
    ),
  },
} satisfies Record<string, Carrier>;

/** Path data of a cloud around (x, y). */
function wool(x: number, y: number, rx: number, ry: number, curls: number, seed: number) {
  // Seeded, so that the same arguments give the same outline on every run. The rim takes the first
  // numbers and the curls the following ones, so another count of curls changes the whole shape.
  const random = seededRandom(seed);
  const rim = times(curls, (i) => {
    // Equal steps, each moved forward by a random part of up to 0.3 of a step if the numbers lie
    // between 0 and 1. With 7 curls a step is about 51 degrees and the shift at most 15, so the
    // points stay in order around the ellipse.
    const angle = (2 * Math.PI * (i + 0.3 * random())) / curls;
    return [x + rx * Math.cos(angle), y + ry * Math.sin(angle), angle] as const;
  });
  // Draws one bulge from point i to the next. The path already stands at point i, so that one
  // serves to compute the control points and isn't written out.
  const curl = ([toX, toY, to]: (typeof rim)[number], i: number) => {
    const [fromX, fromY, from] = rim[i];
    // The last curl runs from the largest angle back to the first, hence the added turn. With 4
    // even points it goes from 4.71 to 0: the middle becomes (4.71 + 6.28) / 2 = 5.5, while
    // without the turn it would be 2.36, and the curl would bulge inwards across the cloud.
    const middle = (from + (to < from ? to + 2 * Math.PI : to)) / 2;
    // In units of the drawing and independent of the radii, so small clouds get relatively large
    // curls. The curve itself stays short of this distance, since a Bézier curve doesn't reach its
    // control points.
    const out = 24 + 12 * random();
    // Two control points and the end point. The control points lean 0.35 radians, about 20
    // degrees, to either side of the middle direction, which makes the curl round instead of
    // pointed.
    const points = [
      [fromX + out * Math.cos(middle - 0.35), fromY + out * Math.sin(middle - 0.35)],
      [toX + out * Math.cos(middle + 0.35), toY + out * Math.sin(middle + 0.35)],
      [toX, toY],
    ];
    return `C${points.map((point) => point.map((value) => value.toFixed(1)).join(" ")).join(" ")}`;
  };
  // The remainder makes the last curl end at point 0, so that Z closes the path without a visible
  // straight edge. At least one curl is needed, because the path starts at `rim[0]`.
  return `M${rim[0][0].toFixed(1)} ${rim[0][1].toFixed(1)}${rim.map((_, i) => curl(rim[(i + 1) % curls], i)).join("")}Z`;
}

/**
 * Body, neck and then horns and head form a chain, so the lights on the horns follow each movement
 * of the neck. The horns are listed before the head and so grow from behind it. `sceneBoss` looks
 * up `horns` by name and hangs the crown on `head`. Each cloud of wool has its own seed: the tail,
 * for example, is centred on -140 -190 with radii 26 and 20, 7 curls and seed 4.
 */
const RAM = `
  leg_1: body 74 -120
    shape dark M58 -140L60 -62L52 -4L90 -4L94 -62L108 -146Z
    shape #2A2440 M51 -16L90 -16L91 -2L50 -2Z
  leg_3: body -58 -120
    shape dark M-88 -140C-86 -100 -62 -86 -68 -56L-82 -4L-46 -4L-40 -56C-34 -84 -30 -104 -28 -136Z
    shape #2A2440 M-83 -16L-46 -16L-46 -2L-84 -2Z
  tail: body -130 -186
    shape wool ${wool(-140, -190, 26, 20, 7, 4)}
  body: puppet 0 -150
    shape wool ${wool(-14, -180, 112, 62, 17, 7)}
    patch #FFFFFF/55 ${wool(-24, -206, 80, 26, 13, 9)}
    patch #6A4A8A/22 M-118 -160C-60 -116 60 -112 100 -160C96 -128 66 -108 30 -106C-20 -100 -76 -108 -104 -126Z
    line wool-30 4 M-84 -190Q-70 -206 -58 -190M-40 -170Q-26 -188 -12 -170M6 -198Q20 -214 34 -198M44 -166Q58 -182 70 -166M-66 -152Q-54 -166 -42 -152
  leg_4: body -82 -136
    shape main M-116 -150C-132 -116 -112 -92 -118 -58L-130 0L-88 0L-80 -56C-78 -84 -46 -96 -46 -146C-62 -172 -104 -174 -116 -150Z
    shape metal M-121 -50L-81 -50L-86 -30L-126 -30Z
    shape #2A2440 M-128 -12L-88 -12L-88 0L-131 0Z
  leg_2: body 46 -140
    shape main M18 -150C20 -112 40 -98 52 -84L96 -76L92 -32L128 -34L130 -92C124 -108 92 -112 78 -126L70 -156Z
    shape metal M93 -66L130 -66L129 -48L92 -48Z
    shape #2A2440 M91 -40L129 -42L134 -26L90 -22Z
  neck: body 60 -200
    shape wool ${wool(72, -246, 46, 58, 12, 12)}
    line wool-30 4 M48 -262Q60 -276 72 -262M62 -226Q76 -240 88 -226M50 -204Q62 -218 74 -204
    rod #D5452D 8 M24 -206Q66 -166 116 -204
    oval metal 70 -184 15
    dot #D5452D 70 -184 7
  horns: neck 100 -310
    rod horn 26 M84 -318C60 -348 8 -340 -4 -384C-14 -426 34 -440 34 -474C34 -500 8 -512 -14 -502
    rod horn 26 M120 -320C150 -350 196 -338 204 -380C212 -424 164 -434 166 -470C168 -498 194 -508 216 -496
    line horn-40 6 M58 -348L66 -326M30 -362L42 -344M2 -384L20 -376M-2 -408L18 -408M16 -434L32 -424M26 -456L44 -452M20 -482L36 -490M146 -348L136 -328M176 -360L164 -342M204 -384L184 -376M204 -408L184 -408M186 -434L170 -422M158 -456L176 -454M162 -484L178 -492
  head: neck 100 -300
    shape dark M52 -316C14 -334 -6 -324 -12 -304C8 -292 34 -292 58 -300Z
    shape main+6 M50 -322C60 -362 128 -362 142 -322C166 -308 196 -290 202 -268C202 -246 176 -240 152 -246
      C126 -238 84 -248 66 -274C52 -290 44 -306 50 -322Z
    patch main+30 M60 -326C72 -352 118 -352 132 -324C110 -334 82 -336 60 -326Z
    patch wool M202 -268C202 -246 176 -240 152 -246C162 -258 180 -268 196 -278Z
    shape wool ${wool(94, -336, 34, 16, 9, 21)}
    dot ink 194 -270 7 5
    line ink 3 M164 -252Q180 -252 192 -258
    shape ink M94 -310L140 -296Q136 -272 116 -276Q96 -286 94 -310Z
    dot #FF4A2E 118 -291 12 10
    dot #FFE08A 120 -293 4.5 6
    line ink 8 M84 -322L146 -300`;

/**
 * Side of the square for what surrounds the horns. Unlike in `landscape`, the drawings' zero is
 * its centre, which coincides with the joint.
 */
const LIGHTS_SIZE = 420;
/**
 * The joint 100 -420 lies between the two horns, and drawings are given relative to it. Each
 * caller chooses the name, which must be unique among the limbs.
 */
const aroundHorns = (name: string, ...drawings: string[]): Limb => ({
  name,
  parent: "horns",
  x: 100,
  y: -420,
  angle: 0,
  origin: [0, 0],
  drawing: `<g data-size="${LIGHTS_SIZE}" transform="translate(${-LIGHTS_SIZE / 2} ${-LIGHTS_SIZE / 2})">${place(LIGHTS_SIZE / 2, LIGHTS_SIZE / 2, ...drawings)}</g>`,
});
/**
 * Kept apart from the lanterns because it belongs behind the horns and they belong in front.
 */
const shine = aroundHorns("halo", glow(0, -10, 200, 150, "#FFC860/70"));
/**
 * The offsets follow the curve of the horns in `RAM`: -112 -78 from the joint 100 -420 gives -12
 * -498, next to the left tip at -14 -502. When the horns are redrawn, these have to be adapted.
 */
const lights = aroundHorns(
  "tassel",
  ...[
    [-112, -78, 0.72],
    [-62, -40, 0.6],
    [-104, 40, 0.66],
    [114, -72, 0.72],
    [64, -38, 0.6],
    [106, 46, 0.66],
  ].map(([x, y, size]) => scaled(x, y, size, lantern)),
);

export type SceneBossKind = keyof typeof CARRIERS | "lampram";
/**
 * `Object.keys` returns plain strings, hence the cast. `lampram` has no entry in the table and is
 * therefore named by hand here, in the type and in `sceneBoss`.
 */
export const SCENE_BOSSES = [...Object.keys(CARRIERS), "lampram"] as SceneBossKind[];

/** Per unit of the drawing they have fewer pixels than other figures, because they are drawn larger. */
const LOOK = { size: 0.5, density: 1.1 };
/**
 * Built once and shared by all the bosses.
 */
const MOVES = bodyMotions(["breathe", "gallop", "ram"]);

/**
 * Joins the pieces into one text, has it parsed into limbs and then inserts the ready-made SVG
 * limbs. The position in the list decides what is painted in front, independently of the parent.
 */
export function sceneBoss(kind: SceneBossKind): Figure {
  // Spread first in both branches, so that a monster's own colours can override these.
  const common = { claw: "#F3E4C0", metal: PALETTE.bronze };
  // Handled first, which also narrows `kind` to the keys of `CARRIERS` for the lookup below.
  if (kind === "lampram") {
    const colors = { ...common, main: "#5A4384", dark: "#3E2E62", wool: "#FFF4E6>#E9C4C8", horn: "#F2D8A8" };
    // `shadow` comes first and also defines `puppet`, on which the legs and body depend. With a
    // top of -520, the marker above the head lies at -520 - 28 = -548.
    const limbs = readLimbs(
      `${shadow(150)} ${RAM}\n crown: head 96 -350 0 ${CROWN} ${markerBones(-520)}`,
      colors,
    );
    // The glow goes directly before the horns, so it shines behind them but in front of the body
    // and neck. Its parent is thus listed after it. A renamed bone would give -1, which inserts
    // the glow before the last limb without an error.
    const horns = limbs.findIndex(({ name }) => name === "horns");
    return figure([...limbs.toSpliced(horns, 0, shine), lights], MOVES, LOOK);
  }
  const { colors, tail, head, crown, hill }: Carrier = CARRIERS[kind];
  const { main } = colors;
  // The order matters: `colors` comes last and wins. `hillbear` sets neither `limb` nor `mask`, so
  // its limbs take `main`, #4A6E8C, while `inkbear` replaces both.
  const all = { ...common, limb: main, mask: "#2A1A1C", ...colors };
  // The tail precedes the shared body and the head follows it, which layers them. The second
  // argument raises just the marker above the head, to -430 - 130 - 28 = -588, so that it clears
  // the buildings.
  const limbs = readLimbs(
    `${shadow(250)} ${tail} ${CARRIER} ${head}\n crown: ${crown} 0 ${CROWN} ${markerBones(-430, LANDSCAPE_HEIGHT)}`,
    all,
  );
  // `leg_3` is the first limb of `CARRIER`. Inserting the hill there leaves the tail behind it and
  // puts the legs, rock and head in front.
  const behind = limbs.findIndex(({ name }) => name === "leg_3");
  return figure(limbs.toSpliced(behind, 0, hill), MOVES, LOOK);
}
