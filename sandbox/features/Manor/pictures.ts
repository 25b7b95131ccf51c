/*
 * Draws the manor's art as SVG: the fence, the lane between the gardens, the gates, the signs on
 * beds and buildings, the plants and the windows' scenes. Small functions return markup that is
 * joined in painting order, so that later parts cover earlier ones, and `sharpPicture`,
 * `pictureWithScale` or `framed` turns it into a picture of a given size. The results are exported
 * in two tables, `pictures` by name and `files` by image path. Both are built while the module
 * loads, so the constants and builders that they use have to be defined above them.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { clipped } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import {
  BASKET,
  bed,
  crop,
  gardenScene,
  scarecrow,
  stakes,
  wheel,
  wheelStand,
} from "../../art/scenery/garden";
import { gradientShape, mountainRange, outline, scatter, times } from "../../art/scenery/landscapePainting";
import { pine } from "../../art/scenery/props";
import { mist } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  line,
  mirrored,
  notchedLine,
  paint,
  place,
  scaled,
  verticalGradient,
} from "../../art/svg";
import { PLANTS } from "./gardenBalance";
import { thief } from "./skeletons";
import { buildingSite, buildingTerrace, diary, manuringBed, ripeningBed, seedShed } from "./windowScenes";

/**
 * Of the design's screen, in px. The fence and the background span it.
 */
const WIDTH = 720;
/** Px by which the background extends above and below the design's screen. */
const [ABOVE, BELOW] = [400, 40];

/**
 * Width of the picture above the offer of a video.
 */
const BANNER = 548;

/** The landscape in the windows' pictures. */
const hillside = (width: number, height: number, body: string) =>
  clipped(
    box(width, height, 0, 16, ""),
    gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#8FC4BE", 60: "#FBE7BE" }) +
      mountainRange(
        `60 180 150, ${width - 70} 220 180`,
        height - 40,
        {
          color: "#9CC3BC",
          haze: "#F4EBCB",
          tree: pine("#5C9484"),
        },
        21,
      ).join("") +
      gradientShape(`M0 ${height - 62}Q${width / 2} ${height - 88} ${width} ${height - 60}V${height}H0Z`, {
        0: "#CCE090",
        100: "#88B65C",
      }) +
      body,
  );

/**
 * For the pictures of single buildings. The middle is at x = 160, where each of them is placed.
 */
const building = (body: string) => sharpPicture(320, 256, () => body);

const ROAD = { 0: "#F6E6BC", 100: "#E0C48A" };

/** `far`: y of the horizon. */
const windingRoad = (middle: number, far: number, near: number) => {
  // The points of one side from the horizon to the viewer; `side` is -1 for the left and 1 for the
  // right. Both sides share the same bends, so the road keeps its width through a curve.
  const edge = (side: number) =>
    times(25, (i) => {
      // Runs from 0 at the horizon to exactly 1 at the near end, hence 25 points for 24 steps.
      const depth = i / 24;
      // The road widens from 2 × 3 = 6 px at the horizon to 2 × 55 = 110 px in front. The exponent
      // 0.7 crowds the bends together in the distance, and the factor `depth ** 0.4` flattens them
      // towards the horizon. At depth 1 the sine of 8 is about 0.99, so the road ends some 24 px
      // left of `middle`; the figure on the lane stands 22 px to the left to match.
      const x = middle - 24 * Math.sin(8 * depth ** 0.7) * depth ** 0.4 + side * (3 + 52 * depth);
      return [x, far + (near - far) * depth];
    });
  // Both lists start at the horizon.
  const [left, right] = [edge(-1), edge(1)];
  // The right side is reversed so that the outline goes down one side and back up the other;
  // otherwise the shape would cross itself. The borders are two separate strokes, which leaves
  // both ends of the road without a line.
  return [
    gradientShape(`M${outline([...left, ...right.toReversed()])}Z`, ROAD),
    line(`M${outline(left)}M${outline(right)}`, "#9DBB62", 5),
  ];
};

/**
 * The stems start around y = 0 and grow upwards, so a position given to `scatter` is the spot on
 * the ground.
 */
const FLOWERS = draw(`
  line #7FAE58 3 M-12 0L-16 -12M0 0L0 -16M12 0L16 -12M24 2L26 -8
  dot #FFF6E0 -17 -16 4.5
  dot #F0A0B8 0 -20 5.5
  dot #FFF6E0 17 -15 4`);

/** Between a visitor and the garden, with an open gate. */
const fence = () => {
  // They start at -8, outside the picture, so that no line end shows at its edge, and stop at 284,
  // where the gatepost begins.
  const rails = "M-8 56H284M-8 92H284";
  // The left half, up to the gatepost at 284 to 308. Mirrored in a width of 720, it leaves an
  // opening from 308 to 412. The rails are stroked twice, 14 px in ink and 8 px in colour, which
  // leaves an outline of 3 px. The pickets stand 48 px apart, and every second one is 8 px taller.
  const half = [
    line(rails, COLOR.ink, 14),
    line(rails, "#C8A050", 8),
    ...times(6, (i) =>
      draw(
        `shape #D8B468 M${4 + i * 48} 150L${4 + i * 48} ${34 - (i % 2) * 8}L${24 + i * 48} ${26 - (i % 2) * 8}L${24 + i * 48} 150Z`,
      ),
    ),
    draw("shape #B0462E M284 160L284 12L308 12L308 160Z\nshape bronze M278 4L314 4L314 16L278 16Z"),
    scatter("60 152 1.2, 176 150 1, 262 154 1.2", FLOWERS),
  ].join("");
  // The path comes first because it widens to 284 to 436 at its foot, more than the opening, and
  // the posts have to cover its edges.
  return gradientShape("M318 40H402L436 170H284Z", { 0: "#F6E6BC/0", 50: "#EBD4A0" }) + mirrored(WIDTH, half);
};

/** Runs between the gardens. The list of gates scrolls over it. */
const lane = (width: number, height: number, besideIt = "") =>
  framed(
    width,
    height,
    () => [
      gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#8FC4BE", 30: "#FBE7BE" }),
      mountainRange(
        "70 220 150, 330 200 110, 590 240 170",
        190,
        { color: "#9CC3BC", haze: "#F4EBCB", tree: pine("#5C9484") },
        21,
      ),
      gradientShape(`M0 170Q${width / 2} 140 ${width} 172V${height}H0Z`, { 0: "#CCE090", 100: "#7FAE58" }),
      ...windingRoad(width / 2, 156, height),
      scatter(
        times(Math.floor(height / 90), (i) => {
          // The remainders scatter the flowers without chance, so the picture is the same each
          // time. `x` stays below 230, which keeps the left flowers between 24 and 253 and, at a
          // width of 640, the right ones between 371 and 600. For `i` = 1, `x` is 167: one flower
          // at 191, 294 and one at 573, 328.
          const [x, y] = [(i * 167) % 230, 210 + 84 * i];
          return `${24 + x} ${y} 1, ${width - 40 - ((x + 90) % 230)} ${y + 34} 1`;
        }).join(", "),
        FLOWERS,
      ),
      besideIt,
    ],
    () =>
      [
        bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, width / 2 - 22, height - 40, 0.66),
        scaled(width / 2 + 64, height - 32, 0.42, draw(BASKET)),
      ].join(""),
  );

const caught = framed(548, 340, () => {
  // The same size as passed to `framed`; change both together.
  const [width, height] = [548, 340];
  // 18 rays, one every 20 degrees, around the point 310, 190.
  const rays = times(18, (i) => {
    // The farthest corner is about 364 px from the centre, so at 600 px the rays' outer ends lie
    // outside the picture.
    const tip = (angle: number) =>
      `${(310 + Math.cos(angle) * 600).toFixed(0)} ${(190 + Math.sin(angle) * 600).toFixed(0)}`;
    const middle = (i * Math.PI) / 9;
    // 0.09 radians to either side make a ray about 10 degrees wide, so rays and gaps are nearly
    // equal.
    return `M310 190L${tip(middle - 0.09)}L${tip(middle + 0.09)}Z`;
  });
  // The origin lies inside the drop, and SVG applies the scale first, then the turn, then the
  // shift. So `x` and `y` stay the drop's place whatever its turn, and a positive `turn` tips its
  // point to the right.
  const drop = (x: number, y: number, turn: number, size: number) =>
    `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})"><path d="M0 -13C10 0 8 9 0 9C-8 9 -10 0 0 -13Z" ${paint(verticalGradient("#D8F4FC", "#8FD4F4"), COLOR.ink, 3)}/></g>`;
  // The sky fills the whole picture and must come first. The negative horizontal scale mirrors the
  // scarecrow.
  return [
    `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient("#F28A54", "#FFD98A")}"/>`,
    `<path d="${rays.join("")}" fill="#FFF3C4" opacity=".38"/>`,
    gradientShape(`M0 ${height - 76}Q${width / 2} ${height - 96} ${width} ${height - 72}V${height}H0Z`, {
      0: "#A8C868",
      100: "#5F9650",
    }),
    `<g transform="translate(${width - 100} ${height - 16}) scale(-1.2 1.2)">${scarecrow}</g>`,
    drop(346, 62, 40, 1.3) + drop(366, 92, 70, 1),
  ];
});

/**
 * Shared by the gate and the garden behind it, so that the two line up when laid over each other.
 */
const [VIEW, VIEW_HEIGHT] = [180, 150];

const gardenBehindGate = framed(VIEW, VIEW_HEIGHT, () => [
  gradientShape(`M0 0H${VIEW}V${VIEW_HEIGHT}H0Z`, { 0: "#8FC4BE", 60: "#FBE7BE" }),
  mountainRange("20 90 60, 150 110 76", 100, { color: "#9CC3BC", haze: "#F4EBCB" }, 21).join(""),
  gradientShape(`M0 98Q90 82 ${VIEW} 98V${VIEW_HEIGHT}H0Z`, { 0: "#CCE090", 100: "#88B65C" }),
]);

/**
 * They add up to `VIEW`, which keeps the gate symmetrical about x = 90.
 */
const [POST_LEFT, POST_RIGHT] = [26, 154];

/** The board is for the garden's status. */
const gate = (isOpen: boolean) =>
  sharpPicture(VIEW, VIEW_HEIGHT, () => {
    // Short pieces of fence outside the posts; they are there whether the gate is open or shut.
    const sides = `M2 116H${POST_LEFT}M2 134H${POST_LEFT}M10 106V146M${POST_RIGHT} 116H178M${POST_RIGHT} 134H178M170 106V146`;
    // Two rails and six bars. The bars are 18 px apart, except for 24 px in the middle, where the
    // two leaves meet.
    const bars = isOpen
      ? ""
      : "M32 112H148M32 134H148M42 102V144M60 102V144M78 102V144M102 102V144M120 102V144M138 102V144";
    const board = isOpen
      ? verticalGradient(COLOR.jadeLight, COLOR.jade)
      : verticalGradient("#8A5A3A", "#5E3A2A");
    const posts = `M${POST_LEFT} 30V146M${POST_RIGHT} 30V146`;
    // An open leaf, swung outwards from its post: from 26 to 6 on the left, from 154 to 174 on the
    // right. Its outer edge is lower, as if nearer to the viewer.
    const leaf = (side: number) =>
      draw(
        `shape #B4783E M${side} 100L${side + (side < 90 ? -20 : 20)} 108L${side + (side < 90 ? -20 : 20)} 148L${side} 142Z`,
      );
    // Sides and bars form one path, so that all ink lies beneath all wood and no outline cuts
    // through a crossing. The posts then cover the rails' ends, and the board covers the posts'
    // tops; it is 50 px high on a shut gate and 36 px on an open one.
    return [
      line(sides + bars, COLOR.ink, 10),
      line(sides + bars, "#B4783E", 5),
      isOpen ? leaf(POST_LEFT) + leaf(POST_RIGHT) : "",
      line(posts, COLOR.ink, 15),
      line(posts, "#A8703E", 9),
      place(8, 4, box(164, isOpen ? 36 : 50, 1.5, 10, paint(board, COLOR.ink, 3))),
    ].join("");
  });

/**
 * `manorBed` has its origin 112 - 50 = 62 px above its lower edge, as do the plants in `files`
 * with 176 - 114. Both are 256 px wide, so a plant whose picture shares the bed's lower edge
 * stands in the right place. Change these numbers together.
 */
export const pictures: Record<string, SvgPicture> = {
  /** Between the lane and a gate. */
  manorSteps: sharpPicture(44, 30, () =>
    [
      [13, 17, 11, 7],
      [32, 12, 10, 6],
    ]
      .map(
        ([x, y, rx, ry]) =>
          `<ellipse cx="${x}" cy="${y + 3}" rx="${rx}" ry="${ry}" fill="#5F7F48"/><ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="#E4DCC4"/>`,
      )
      .join(""),
  ),
  manorFence: pictureWithScale(WIDTH, 170, fence, 1.5),
  /** At the lower edge of the list of manors, when there are more below. */
  manorMist: sharpPicture(634, 72, () => mist(634, 72, "#84B05C")),
  manorBed: sharpPicture(256, 112, () => place(128, 50, bed())),
  manorStakes: sharpPicture(256, 150, () => place(128, 134, stakes)),
  /** Behind the countdown on a bed or a building. */
  manorClock: sharpPicture(
    120,
    44,
    box(120, 44, 0, 14, `fill="${COLOR.night}" fill-opacity=".78"`),
    [16, 16, 16, 16],
  ),
  manorTheft: sharpPicture(
    120,
    80,
    box(120, 80, 1.5, 16, paint(COLOR.cinnabarDark, COLOR.ink, 3)) +
      `<rect x="1.5" y="1.5" width="117" height="72" rx="16" ${paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), COLOR.ink, 3)}/>` +
      `<rect x="6" y="6" width="108" height="63" rx="12" ${paint("none", "#FFD98F", 1.5)}/>`,
  ),
  /** Hangs on two cords from the element above it. */
  manorOwnTheft: sharpPicture(
    176,
    78,
    line("M30 2V22M146 2V22", COLOR.ink, 7) +
      line("M30 2V22M146 2V22", COLOR.bronze, 3) +
      place(
        0,
        16,
        box(176, 62, 1.5, 14, paint(verticalGradient(COLOR.lacquerLight, COLOR.lacquerDark), COLOR.ink, 3)),
      ) +
      place(0, 16, notchedLine(176, 62, 6, 8, COLOR.bronze)),
  ),
  manorShout: sharpPicture(
    128,
    76,
    `<path d="M18 2H110Q126 2 126 18V38Q126 54 110 54H76L60 72L54 54H18Q2 54 2 38V18Q2 2 18 2Z" ${paint(verticalGradient("#FFFFFF", "#FFE6C8"), COLOR.ink, 3.5)} stroke-linejoin="round"/>`,
  ),
  manorRipe: sharpPicture(
    96,
    38,
    `<rect x="1" y="1" width="94" height="36" rx="18" ${paint(verticalGradient(COLOR.jadeLight, COLOR.jade), COLOR.ink)}/>`,
  ),
  manorSack: sharpPicture(96, 96, () => scaled(86, 131, 0.64, draw(BASKET))),
  manorThief: sharpPicture(100, 84, () => scaled(56, 80, 0.4, figureMarkup(thief()))),
  manorCaught: caught,
  manorBehind: gardenBehindGate,
  manorStolen: sharpPicture(
    204,
    32,
    box(204, 32, 1, 8, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), COLOR.ink)),
  ),
  /** Shown in place of the list of enemies while nobody has stolen from the player. */
  manorGuard: sharpPicture(84, 84, () => scaled(42, 82, 0.3, scarecrow)),
  manorGateOpen: gate(true),
  manorGateShut: gate(false),
};

/**
 * The plants' paths hold the stage and then the plant's id: stage 4 of plant 2 is `manor_4_2.png`,
 * and three plants with four stages give 12 files. The numbers of the building banners are the
 * values of `Building`. The background is 400 + 1280 + 40 = 1720 px high, and its scene is moved
 * down by `ABOVE`, so that y = 0 in the scene is the top of the design's screen.
 */
export const files: Record<string, SvgPicture> = {
  // In the window that offers a video for seeds or manure.
  "UI/Summon/ad_act_1.png": framed(BANNER, 240, () => [
    hillside(
      BANNER,
      240,
      scaled(BANNER - 74, 230, 0.62, scarecrow) +
        scaled(92, 226, 0.62, draw(BASKET)) +
        place(160, 70, icon("seed", 116)) +
        place(282, 70, icon("magicDust", 116, "jade")),
    ),
  ]),
  "UI/Manor/lane.png": lane(640, 988),
  "UI/Manor/friends.png": lane(640, 660, scaled(126, 604, 0.8, scarecrow)),
  "Bg/Manor_bg.jpg": pictureWithScale(
    WIDTH,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, gardenScene(ABOVE)),
    1.5,
  ),
  ...Object.fromEntries(
    PLANTS.flatMap(({ id }) =>
      [1, 2, 3, 4].map((stage) => [
        `UI/Manor/manor_${stage}_${id}.png`,
        sharpPicture(256, 176, () => place(128, 114, crop(id, stage))),
      ]),
    ),
  ),
  "UI/Manor/diary.png": diary,
  "UI/Manor/seedShed.png": seedShed,
  "UI/Manor/ripeningBed.png": ripeningBed,
  "UI/Manor/manuringBed.png": manuringBed,
  "UI/Manor/buildingSite.png": buildingSite,
  "UI/Manor/buildingTerrace.png": buildingTerrace,
  "UI/Manor/buildingBanner_1.png": building(scaled(160, 136, 1.08, wheelStand + wheel())),
  "UI/Manor/buildingBanner_2.png": building(scaled(160, 250, 0.92, scarecrow)),
  "UI/Manor/buildingBanner_3.png": building(scaled(160, 244, 1.36, stakes)),
  "Icon/item/seed1.png": sharpPicture(80, 80, () => icon("seed", 80)),
  "Icon/item/seed2.png": sharpPicture(80, 80, () => icon("seed", 80, "water")),
  "Icon/item/seed3.png": sharpPicture(80, 80, () => icon("seed", 80, "gold")),
  "Icon/item/manure1.png": sharpPicture(80, 80, () => icon("magicDust", 80, "jade")),
  "Icon/item/manure2.png": sharpPicture(80, 80, () => icon("magicDust", 80, "cinnabar")),
};
