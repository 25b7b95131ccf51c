/*
 * Paints the landscapes and interiors behind the spirit windows, along with a few movable pieces
 * such as a fire and a tripod. Each painting is a list of SVG fragments in which later ones cover
 * earlier ones, so sky, stars and moon come before mountains, ground and lights. Small helpers for
 * sky, moon and wisps are shared between the paintings, and lanterns drawn around (0, 0) are
 * scattered at several sizes to give depth. Some pictures are wrapped by `framed` or
 * `sharpPicture`, while the lake and the two trial layers are functions that return bare markup,
 * which their caller has to put into an SVG of the right size.
 */
import { draw } from "../../../art/figures/figureNotation";
import { sharpPicture } from "../../../art/SvgPicture";
import { CLOUD } from "../../../art/scenery/battleMap";
import { framed } from "../../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../../art/scenery/landscapePainting";
import { house, lantern, lanternPost, maple, pine } from "../../../art/scenery/props";
import { COLOR, disc, line, mirrored, paint, place, scaled } from "../../../art/svg";
import { soulFire } from ".";

/**
 * Stops in percent from top to bottom. This is the default of `sky`, so a change here recolours
 * the shrine, the river and the clearing together.
 */
const NIGHT = { 0: "#10222E", 55: "#22505A", 100: "#5E9C94" };
/**
 * The same colour as the last stop of `NIGHT`, so that the feet of the mountains melt into the
 * lower sky. Change both together.
 */
const HAZE = "#5E9C94";
/**
 * Keep this a plain hex colour: `wisps` and the clearing append an opacity such as "/60" to it.
 */
const GHOSTLY = "#A8F4E0";

/**
 * The height may be less than the picture's, which squeezes the whole gradient into the part that
 * stays visible. The river asks for 140 of its 220, because water covers everything from 132 down.
 */
const sky = (width: number, height: number, colors: Record<number, string> = NIGHT) =>
  gradientShape(`M0 0H${width}V${height}H0Z`, colors);
/**
 * The halo grows with the disc, so a size of 22 gives it 88 each way. It is painted first and
 * leaves the disc crisp.
 */
const moon = (x: number, y: number, size: number) =>
  glow(x, y, 4 * size, 4 * size, "#E4FFF0/55") + disc(x, y, size, 'fill="#F4FFF4"');
/**
 * Each place is x, y and scale, separated by commas. A fire about 280 high shrinks to about 31 at
 * 0.11, and a place's scale then applies on top: 1.1 makes it about 34. The glow sits at -14, near
 * the middle of the small flame.
 */
const wisps = (places: string, color = GHOSTLY) =>
  scatter(places, glow(0, -14, 34, 34, `${color}/60`) + scaled(0, 0, 0.11, soulFire(color)));

/** For the slots. */
export const shrine = framed(616, 412, () => [
  sky(616, 412),
  stars(616, 60, 24),
  gradientShape("M14 70H602V412H14Z", { 0: "#1C1014", 30: "#3A201E", 100: "#4A2A22" }),
  glow(308, 240, 330, 190, "#E8A04A/30"),
  ...[232, 390].map((y) => draw(`shape wood M10 ${y}L606 ${y}L606 ${y + 12}L10 ${y + 12}Z`)),
  mirrored(616, draw("shape #9A3426 M4 70L24 70L24 416L4 416Z")),
  draw(`
    shape #9A3426 M0 62L616 62L616 84L0 84Z
    shape #2C5662 M-12 46Q50 54 84 28L532 28Q566 54 628 46Q620 72 580 72L36 72Q-4 72 -12 46Z
    rod bronze 6 M66 14Q74 27 92 27L524 27Q542 27 550 14
    shape bronze M300 26L308 10L316 26Z`),
  times(
    19,
    (i) =>
      line(`M${92 + 24 * i} 36L${65 + 27 * i} 66`, "#1A3640", 3) +
      disc(65 + 27 * i, 68, 5, paint(COLOR.bronze)),
  ),
]);

/**
 * Drawn around the lantern's foot, so that `scatter` can shrink it without shifting it on the
 * water. The petals come last because they hide the lower edge of the lit box. The second glow
 * lies below the foot, on the water.
 */
const riverLantern =
  glow(0, -14, 52, 44, "#FFC878/70") +
  glow(0, 16, 22, 20, "#FFC878/45") +
  draw(`
    shape #FFF3C4>#F8B858 M-13 -4L-15 -34L15 -34L13 -4Z
    shape #F08A9A M-28 -12Q-16 -14 -10 -6Q0 -20 10 -6Q16 -14 28 -12Q22 6 0 6Q-22 6 -28 -12Z`);

/**
 * Water starts at 132, while sky and mountains reach down to 140; the overlap leaves no gap at the
 * shore. The lanterns' scale rises with their y, from 0.35 at 146 to 1.1 at 202, which makes the
 * lower ones look nearer. The wisps do the opposite of drifting at random: they shrink and rise in
 * a line towards the moon.
 */
export const river = framed(616, 220, () => [
  sky(616, 140),
  stars(616, 90, 36),
  moon(470, 48, 22),
  mountainRange("50 170 110, 190 130 70, 380 120 50, 580 170 96", 140, { color: "#24505A", haze: HAZE }, 5),
  gradientShape("M0 132H616V220H0Z", { 0: "#4A8A88", 100: "#14303A" }),
  line("M440 146h60M452 158h40M60 160h50M250 204h70M520 196h56", "#C8F0E455", 2),
  scatter(
    "400 146 0.35, 340 152 0.45, 500 172 0.65, 270 168 0.65, 400 198 0.95, 180 184 0.85, 70 202 1.1",
    riverLantern,
  ),
  wisps("84 128 1.1, 190 112 0.9, 280 92 0.7, 346 78 0.5, 396 62 0.4"),
]);

/** With a stone, on which the figure of the wish window stands. */
const lotusStage =
  glow(0, 16, 190, 44, "#FFC878/45") +
  times(9, (i) => {
    // Nine petals are numbered from -4 to 4 around the middle, so x runs from -136 to 136 and the
    // lean from -36 to 36. The outer petals thus point away from the centre, and the middle one
    // hangs straight down.
    const [x, lean] = [(i - 4) * 34, (i - 4) * 9];
    // The middle petal gets 40 and the outermost 20, which rounds off the flower's lower outline.
    const depth = 40 - Math.abs(i - 4) * 5;
    // A petal is 48 wide at its base but the next one starts 34 further on, so neighbours overlap
    // by 14 and show no gaps. Their flat upper edge at y = 8 disappears under the stone, which is
    // painted after them.
    return draw(
      `shape #F4A8B4>#C8607C M${x - 24} 8Q${x - 30 + lean} ${depth} ${x + lean} ${depth + 14}Q${x + 30 + lean} ${depth} ${x + 24} 8Z`,
    );
  }).join("") +
  `<ellipse cy="6" rx="150" ry="30" ${paint("#8C8AA8", COLOR.ink, 4)}/><ellipse rx="150" ry="28" fill="#E8DCE0"/><ellipse rx="104" ry="18" ${paint("none", COLOR.bronze, 3)}/>`;

/** For the wish window. */
export const lake = () =>
  [
    sky(632, 400, { 0: "#0E1C34", 45: "#2A4A74", 80: "#7E8CB4", 100: "#E0B8A8" }),
    stars(632, 260, 90),
    moon(316, 196, 62),
    mountainRange(
      "40 210 230, 170 150 120, 470 150 130, 600 220 260",
      396,
      { color: "#2E3F6C", haze: "#B49CB0" },
      23,
    ),
    gradientShape("M0 388H632V640H0Z", { 0: "#C89CA0", 12: "#5A6C9C", 100: "#14203C" }),
    glow(316, 430, 90, 44, "#FFF3D0/60"),
    line(
      "M250 412h132M276 428h80M230 446h40M362 446h44M60 430h70M500 424h80M40 500h60M540 512h64M20 590h90M516 600h80",
      "#F4DCE044",
      2,
    ),
    scatter(
      "206 408 0.3, 428 404 0.28, 150 424 0.42, 486 428 0.42, 96 462 0.6, 540 470 0.62, 56 540 0.95, 582 552 1, 130 606 1.2, 508 616 1.2",
      riverLantern,
    ),
    wisps("96 360 0.7, 540 350 0.8, 60 300 0.5", "#FFD9A0"),
    place(316, 524, lotusStage),
  ].join("");

/**
 * Must stay a six-digit hex colour. The hearth appends "/60" to it for a glow, but also the bare
 * digits 55 and 99, which SVG reads as an alpha of one third and 0.6.
 */
const PINK_FIRE = "#F8A8D8";

/** For merging spirits. The screen shows a tripod in the middle; four lines of light lead to its fire. */
export const hearth = framed(616, 340, () => [
  sky(616, 340, { 0: "#1A1430", 60: "#40285A", 100: "#7A4A78" }),
  stars(616, 220, 50),
  mountainRange(
    "60 200 170, 210 130 90, 420 130 100, 570 190 180",
    320,
    { color: "#34244E", haze: "#7A4A78" },
    9,
  ),
  gradientShape("M0 300Q308 264 616 300V340H0Z", { 0: "#3A2A4E", 100: "#1C1428" }),
  glow(308, 140, 210, 170, `${PINK_FIRE}/60`),
  [118, 132].map((radius) => disc(308, 150, radius, paint("none", `${PINK_FIRE}55`, 2))),
  mirrored(616, line("M150 84Q220 70 270 120M150 240Q210 220 262 160", `${PINK_FIRE}99`, 3)),
]);

/**
 * The fire's foot stands in the middle of the lower edge. At 0.56 its tip, 288 above the foot,
 * comes to about 161 of the 168 px, and its sides, at most 118 from the middle, to about 66 of 68.
 * A larger scale would cut it off.
 */
export const blaze = sharpPicture(136, 168, () => scaled(68, 168, 0.56, soulFire(PINK_FIRE)));

/**
 * Legs and handles are drawn before bowl and rim, which cover the places where they join. Moved
 * down by 34, the handles' tops at -26 come to 8 and the feet at 112 come to 146, within the
 * height of 150.
 */
export const tripod = sharpPicture(176, 150, () =>
  place(
    88,
    34,
    draw(`
      shape #6A8A78 M-52 60L-64 108L-44 108L-28 70ZM52 60L64 108L44 108L28 70ZM-10 70L-8 112L8 112L10 70Z
      rod #6A8A78 7 M-62 0L-70 -26L-50 -26L-46 0M62 0L70 -26L50 -26L46 0
      shape #6A9A84 M-70 8C-82 60 -46 82 0 82C46 82 82 60 70 8Z
      shape bronze M-78 -4L78 -4L74 12L-74 12Z
      line bronze 3 M-56 48L-56 28L-36 28L-36 42L-46 42M56 48L56 28L36 28L36 42L46 42M-20 48L-20 28L20 28L20 48L-8 48L-8 38L8 38`),
  ),
);

/** Behind a single spirit. */
export const clearing = framed(548, 300, () => [
  sky(548, 300),
  stars(548, 180, 40),
  moon(470, 62, 24),
  mountainRange("50 170 170, 170 120 100, 400 120 90, 510 160 150", 280, { color: "#24505A", haze: HAZE }, 3),
  gradientShape("M0 268Q274 236 548 268V300H0Z", { 0: "#2A565E", 100: "#14303A" }),
  glow(274, 274, 130, 20, `${GHOSTLY}/70`),
  wisps("120 230 0.9, 430 210 1.1, 486 250 0.7"),
]);

/** For the window that shows where to get spirits. */
export const posters = [
  framed(548, 160, () => [
    sky(548, 160, { 0: "#141A38", 100: "#7C62A0" }),
    stars(548, 130, 40),
    mountainRange("80 200 80, 300 160 60, 480 180 100", 164, { color: "#454080", haze: "#8E74A8" }, 2),
    scatter("330 62 0.8, 400 16 1.5, 476 52 1.1, 276 26 0.6", glow(0, 24, 44, 44, "#FFC878/60") + lantern),
  ]),
  framed(548, 160, () => [
    sky(548, 160, { 0: "#12303E", 100: "#7EB4A4" }),
    moon(300, 44, 20),
    mountainRange("60 190 70, 250 150 60, 520 200 120", 164, { color: "#24505A", haze: "#7EB4A4" }, 12),
    glow(418, 100, 120, 70, "#FFD887/50"),
    scaled(418, 150, 0.72, house({ levels: 2, width: 130, taper: 40, wall: "#C89A4A", roof: "#1E3947" })),
    scatter("324 154 0.4, 512 156 0.46", pine("#2E6258")),
  ]),
  framed(548, 160, () => [
    sky(548, 160, { 0: "#3A2226", 100: "#7A4A38" }),
    glow(410, 90, 170, 90, "#FFC878/45"),
    draw("shape wood M286 128L534 128L534 142L286 142Z"),
    ...["#A8F4E0", "#F8A8D8", "#FFD27A", "#A8C8FF"].map((fire, i) =>
      place(
        318 + i * 62,
        128,
        glow(0, -34, 34, 40, `${fire}/60`),
        scaled(0, -6, 0.16, soulFire(fire)),
        draw(
          "line #F3E4C0 2.5 M-22 0Q-28 -40 -14 -56L14 -56Q28 -40 22 0Z\npatch bronze M-16 -62L16 -62L16 -55L-16 -55Z",
        ),
      ),
    ),
    times(8, (i) =>
      draw(
        `patch ${i % 2 ? "#FFF3D9" : "#B8472E"} M${282 + i * 32} 0L${314 + i * 32} 0L${314 + i * 32} 22Q${298 + i * 32} 36 ${282 + i * 32} 22Z`,
      ),
    ),
  ]),
];

/**
 * Built once and reused at every place. The last stop is fully transparent, so a cloud has no hard
 * lower edge.
 */
const cloud = gradientShape(CLOUD, { 0: "#9CCCC0/70", 100: "#9CCCC0/0" });

/** Behind the floors of the trial. */
export const mountains = () =>
  [
    sky(720, 1720, { 0: "#0A1620", 30: "#14303A", 62: "#3E7478", 80: HAZE, 100: "#2A565E" }),
    stars(720, 900, 130),
    mountainRange("60 220 420, 250 180 260, 660 240 520", 1100, { color: "#24505A", haze: "#467E80" }, 11),
    mountainRange("30 200 300, 690 220 340", 1460, { color: "#1C3E46", haze: HAZE }, 4),
    scatter("-80 1040 1.3, 420 1180 1.4, 60 1380 1.6", cloud),
  ].join("");

/** Centres. The screen's design puts the guardians there. */
const TERRACES = [
  [250, 470],
  [480, 700],
  [270, 930],
];

/**
 * The point is the centre of the flat top, on which buildings and posts can stand, and not the
 * middle of the rock. `reach` is half the width.
 */
function terrace([x, y]: number[], reach = 140) {
  // Narrows downwards: with a reach of 140 the rock is 280 wide at the top and 154 wide 260 px
  // lower, where its gradient has faded to nothing.
  const rock = `M${-reach} 0C${-reach} 90 ${-reach * 0.6} 130 ${-reach * 0.55} 260H${reach * 0.55}C${reach * 0.6} 130 ${reach} 90 ${reach} 0Z`;
  // The dark ellipse lies 10 px below the light one and shows as the slab's edge. Both extend 4 px
  // beyond the rock to hide its straight upper rim, so they must be painted after it.
  return place(
    x,
    y,
    gradientShape(rock, { 0: "#1C3A42", 45: "#24484E", 100: "#24484E/0" }),
    `<ellipse cy="10" rx="${reach + 4}" ry="38" fill="#4E6E6C"/><ellipse rx="${reach + 4}" ry="38" fill="#A4B8AA"/>`,
    `<ellipse rx="${reach * 0.66}" ry="23" ${paint("none", "#7E968C", 3)}/>`,
  );
}

/**
 * Pass the upper end first: each step is painted over the one before it, and the lower step has to
 * cover the foot of the upper one. At least two steps are needed, because the positions divide by
 * `count - 1`.
 */
const stairs = ([x0, y0]: number[], [x1, y1]: number[], count = 9) =>
  times(count, (i) => {
    // Both ends get a step. From (420, 312) to (330, 432) in nine steps, each one lies 11.25 px
    // further left and 15 px lower.
    const [x, y] = [x0 + ((x1 - x0) * i) / (count - 1), y0 + ((y1 - y0) * i) / (count - 1)];
    // `x` is the middle of a step 84 wide. With a distance of 15 px, the 11 px of light tread and
    // 4 px of the dark front stay visible, and the next step hides the rest.
    return `<rect x="${x - 42}" y="${y}" width="84" height="24" rx="4" fill="#4E6E6C"/><rect x="${x - 42}" y="${y}" width="84" height="11" rx="4" fill="#A4B8AA"/>`;
  }).join("");

/** Foreground of the trial, 720 × 1200. */
export const mountainPath = () =>
  [
    moon(190, 170, 42),
    terrace([500, 290], 150),
    glow(500, 220, 200, 150, "#FFD887/40"),
    scaled(500, 292, 1.25, house({ levels: 2, width: 130, taper: 40, wall: "#C89A4A", roof: "#1E3947" })),
    scaled(636, 292, 0.5, maple("#C89A3A")),
    stairs([420, 312], [330, 432]),
    terrace(TERRACES[0]),
    scaled(128, 466, 0.55, pine("#2E6258")),
    stairs([320, 496], [390, 660], 11),
    terrace(TERRACES[1]),
    scaled(590, 698, 0.7, lanternPost),
    stairs([400, 724], [366, 890], 11),
    terrace(TERRACES[2]),
    scaled(150, 928, 0.7, lanternPost),
    stairs([370, 956], [470, 1120], 11),
    wisps("110 700 1.2, 180 640 0.8, 620 480 1, 560 900 1.3, 630 850 0.8"),
  ].join("");
