/*
 * Paints the landscapes behind battles as SVG. A mood supplies colours, trees and buildings, and
 * `paintLayer` resolves these and passes them to the painter of one layer: far, middle and near
 * for the map itself, and ground for the strip below it. The sky above is painted separately and
 * ends in the colour with which the far layer starts. Seeds decide the mountains and the grass, so
 * equal arguments give equal pictures. Whatever crosses the left or right edge has to fit the
 * other edge, because the layers repeat sideways.
 */
import { seededRandom } from "../seededRandom";
import { COLOR, mix, place, scaled, svgDocument } from "../svg";
import {
  glow,
  gradientShape,
  MAP_WIDTH,
  mountainRange,
  outline,
  parseRows,
  scatter,
  stars,
  times,
  wrapAround,
} from "./landscapePainting";
import { bamboo, crane, type House, house, lanternPost, maple, pine, stone } from "./props";

const [WIDTH, HEIGHT] = [MAP_WIDTH, 548];
/** y of the ground's far edge. */
const GROUND = 424;

/** What a landscape's `colors` are used for, in order. */
const ROLES = ["sky", "horizon", "disc", "haze", "far", "middle", "near", "leaf", "grass", "path"] as const;

export interface Mood {
  /**
   * Ten colours separated by single spaces, in the order of `ROLES`. Leaving one out shifts all
   * those after it to the wrong role.
   */
  colors: string;
  /**
   * Gets the leaf colour in the near layer, but a darkened `middle` colour for the woods on the
   * middle mountains.
   */
  tree: (leaf: string) => string;
  /** On a mountain in the middle distance. */
  building: House | string;
  /**
   * Stars replace the fliers, and the clouds become fainter.
   */
  starry?: boolean;
  /** Replaces the usual mountains. */
  heights?: typeof mountainRange;
  /** Replaces the furthest mountains, if they have another shape than `heights`. */
  peaks?: typeof mountainRange;
  /** Beside the path, instead of lantern posts. */
  wayside?: string;
  /** Instead of stones. */
  boulder?: string;
  /** Instead of cranes. */
  fliers?: string;
  /** Large things in the sky, 1440 wide, in front of the furthest mountains. */
  aloft?: string;
  /** The sky above the map has no mountain tops. */
  isOpen?: boolean;
  /** Without grass. */
  bare?: boolean;
  /** In front of everything else in the nearest layer. */
  foreground?: string;
  /** Replaces the meadow below the map, which only tall screens show. */
  floor?: string;
}
/**
 * What the painters get: the colour string is replaced by one field per role.
 */
type ResolvedMood = Record<(typeof ROLES)[number], string> & Omit<Mood, "colors">;

/** The landscapes of the chapters. */
export const MOODS = {
  morning: {
    colors: "#5FA0A6 #FBE7BE #FFFBEA #F2E8CC #9CC3BC #5C9490 #35706A #2F6A54 #8DB565 #F1D9A4",
    tree: pine,
    building: { levels: 4, width: 60, taper: 7 },
  },
  dusk: {
    colors: "#5A4A6E #FFC08A #FFE9C0 #F7C9A0 #B98A94 #8A5A6C #5E3E52 #B8472E #B98A4A #EFC896",
    tree: maple,
    building: { levels: 2, width: 100, taper: 36, wall: "#A2452F", roof: "#4A3550" },
  },
  night: {
    colors: "#16283C #7FA3A6 #FFF3D2 #6E9499 #4A7484 #2F5668 #1F3F4E #1F4C50 #3F7468 #8FA59A",
    tree: pine,
    building: { levels: 5, width: 58, taper: 6, wall: "#8A3E30", roof: "#1E3947" },
    starry: true,
  },
  snow: {
    colors: "#7FA8C4 #F4F1EA #FFFFFF #EEF2F2 #BFD2DC #8AA9BA #5F8296 #3E6672 #DDE9EC #F6F3EA",
    tree: (leaf: string) => pine(leaf, "#F4F8F8"),
    building: { levels: 3, width: 76, taper: 16, roof: "#E6EEF0", trim: "#8AA9BA" },
  },
  bamboo: {
    colors: "#4F8A6E #E9F0C4 #FBFFE6 #DDEABF #9CC79C #5F9C74 #34704F #2C6B3C #7DB254 #E3D6A0",
    tree: bamboo,
    building: { levels: 1, width: 84, taper: 0, wall: "#C9A468", roof: "#6E5A34", trim: "#D8BE84" },
  },
} satisfies Record<string, Mood>;

export type MoodName = keyof typeof MOODS;
/**
 * The order matters: `mapLayer` derives its seeds from it, so inserting a mood before others
 * changes their mountains.
 */
export const MOOD_NAMES = Object.keys(MOODS) as MoodName[];

/**
 * The painters are declared further down, which works because function declarations are hoisted.
 * As arrow functions in constants they would fail here when the module loads.
 */
const LAYERS = { ground: groundLayer, near: nearLayer, middle: middleLayer, far: farLayer };
export type LayerName = keyof typeof LAYERS;

/** Height of the ground that tall screens show below a map. */
export const FOREGROUND = 176;

/** Repeats seamlessly. Each `variation` has different mountains. */
export function mapLayer(mood: MoodName, layer: LayerName, variation = 0) {
  // The third mood in its second variation gets seed 100 * 2 + 1000 * 1 = 1200. Painters add less
  // than 100, so their seeds don't run into those of the next mood.
  return svgDocument(
    WIDTH,
    layer === "ground" ? FOREGROUND : HEIGHT,
    paintLayer(MOODS[mood], layer, 100 * MOOD_NAMES.indexOf(mood) + 1000 * variation),
  );
}

/** SVG markup without a document around it. */
export function paintLayer({ colors, ...rest }: Mood, layer: LayerName, seed: number) {
  const palette = Object.fromEntries(colors.split(" ").map((color, i) => [ROLES[i], color]));
  // Painters return strings and lists of strings, at most one level deep, which is as far as
  // flat() goes.
  return LAYERS[layer]({ ...palette, ...rest } as ResolvedMood, seed)
    .flat()
    .join("");
}

export const SKY_HEIGHT = 580;

/** At its lower edge it has the colour with which the furthest layer begins. */
export const mapSky = (mood: MoodName) => svgDocument(720, SKY_HEIGHT, paintSky(MOODS[mood], SKY_HEIGHT));

export function paintSky({ colors, starry }: Mood, height = 480) {
  // Reads the first two colours alone, so their place in the string is fixed here too.
  const [sky, horizon] = colors.split(" ");
  const cloud = gradientShape(CLOUD, {
    0: `${mix(horizon, "#FFFFFF", 0.6)}/${starry ? 20 : 60}`,
    100: `${horizon}/8`,
  });
  // Ends in plain `sky`, the colour at the top of the far layer, so no seam shows between them.
  const air = gradientShape(`M0 0H720V${height}H0Z`, { 0: mix(sky, COLOR.night, 0.3), 100: sky });
  // The places are meant for a height of 480. At 580 the clouds move down by 100 and keep their
  // distance from the lower edge.
  const clouds = place(0, height - 480, scatter("20 370 0.8, 430 300 0.65, 200 150 0.55", cloud));
  return air + (starry ? stars(720, height, 70) : "") + clouds;
}

/** Above a dungeon landscape, where more of the sky is visible: mountain tops above a sea of clouds. */
export function paintHighSky(mood: Mood, seed: number) {
  // Skips `disc` and `haze` to reach the fifth colour.
  const [sky, horizon, , , far] = mood.colors.split(" ");
  const peaks = (mood.peaks ?? mood.heights ?? mountainRange)(
    "110 180 300, 640 200 380, 500 130 190, 235 110 170",
    SKY_HEIGHT - 30,
    { color: mix(sky, far, 0.45), haze: sky },
    seed,
  );
  const bank = (strength: number) =>
    gradientShape(CLOUD, { 0: `${mix(sky, horizon, 0.6)}/${strength}`, 100: `${mix(sky, horizon, 0.3)}/0` });
  // The last shape fades into plain `sky` over the lowest 90 pixels. It must stay last, or banks
  // and mountain feet would be cut off visibly at the lower edge. The empty list for open skies
  // disappears in flat().
  return [
    paintSky(mood, SKY_HEIGHT),
    mood.isOpen ? [] : peaks,
    scatter("-90 440 1, 180 462 1.1, 470 436 1.2", bank(mood.starry ? 45 : 70)),
    scatter("-20 486 1.2, 330 492 1.3", bank(mood.starry ? 60 : 90)),
    gradientShape(`M0 ${SKY_HEIGHT - 90}H720V${SKY_HEIGHT}H0Z`, { 0: `${sky}/0`, 100: sky }),
  ]
    .flat()
    .join("");
}

export const CLOUD =
  "M24 74H300C326 74 326 46 300 44H276C276 20 244 14 230 28C218 2 166 0 156 30C138 14 104 22 104 44H40C10 46 4 72 24 74Z";

/**
 * The glow reaches 420 to either side of x, the same reach that is given to `wrapAround`, since
 * several of them cross an edge of the map.
 */
const mist = (places: number[], y: number, haze: string) =>
  places.map((x) => wrapAround(x, 420, glow(0, y, 420, 66, `${mix(haze, "#FFFFFF", 0.35)}/85`)));

function farLayer(
  { sky, horizon, disc, haze, far, starry, fliers = crane, aloft = "", ...mood }: ResolvedMood,
  seed: number,
) {
  const heights = mood.peaks ?? mood.heights ?? mountainRange;
  // From back to front: the sun or moon is partly covered by mountains, `aloft` lies over those,
  // and mist veils their feet.
  return [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: sky, 30: mix(sky, horizon, 0.5), 62: horizon }),
    starry ? stars(WIDTH, 240, 90) : scatter("276 210 0.5, 322 188 0.38, 240 188 0.34", fliers),
    glow(360, GROUND - 170, 300, 250, `${disc}/90`),
    `<circle cx="360" cy="${GROUND - 176}" r="60" fill="${disc}"/>`,
    heights(
      "70 190 300, 230 150 200, 420 190 160, 590 170 260, 715 150 340",
      GROUND,
      { color: far, haze },
      seed,
    ),
    heights("880 190 210, 1030 160 310, 1180 200 180, 1330 170 250", GROUND, { color: far, haze }, seed + 40),
    aloft,
    mist([100, 460, 820, 1180], GROUND - 86, haze),
  ];
}

function middleLayer({ haze, middle, tree, building, heights = mountainRange }: ResolvedMood, seed: number) {
  // Bamboo isn't used for distant woods; pine takes its place. The comparison is by identity, so a
  // function wrapping `bamboo` wouldn't be recognised.
  const wood = (tree === bamboo ? pine : tree)(mix(middle, COLOR.night, 0.45));
  const peaks = "-10 220 330, 590 150 150, 740 230 280, 1020 190 220, 1180 150 130";
  // The mountain at x = 150 comes after the others and without trees, as it carries the building,
  // which is placed at the same x. Move both together.
  return [
    heights(peaks, GROUND + 10, { color: middle, haze, tree: wood }, seed + 31),
    heights("150 160 190", GROUND + 10, { color: middle, haze }, seed + 36),
    scaled(150, GROUND - 172, 0.42, typeof building === "string" ? building : house(building)),
    mist([120, 640, 1040, 1330], GROUND - 36, haze),
  ];
}

type Curve = (x: number) => number;

/** A gently curved line across the map. It ends at the height where it began, so that the map can repeat. */
const swell = (y: number, swing: number, turns: number) => (x: number) =>
  y + swing * Math.sin((x / WIDTH) * turns * 2 * Math.PI);

function band(top: Curve, bottom: Curve, colors: Record<number, string>) {
  // 73 points, 20 apart, cover 0 to 1440, both edges included.
  const along = (curve: Curve) => times(73, (i) => [i * 20, curve(i * 20)]);
  // The lower curve is followed backwards, so the outline goes round the band instead of crossing
  // itself.
  return gradientShape(`M${outline([...along(top), ...along(bottom).toReversed()])}Z`, colors);
}

function grass(curve: Curve, height: number, color: string, seed: number) {
  const random = seededRandom(seed);
  let blades = "";
  // Tufts are 7 to 21 apart and keep 8 away from both edges, where the map repeats.
  for (let x = 8; x < WIDTH - 8; x += 7 + random() * 14) {
    // For a height of 16, blades are between 8 and 20.8 high.
    const h = height * (0.5 + random() * 0.8);
    const rise = `q${-2 - random() * 5} ${-h * 0.6} ${-5 + random() * 2} ${-h}`;
    // Comes down from the first blade, goes up and down a second one, and ends almost level with
    // the start: -1 + 0.62 - 0.9 + 1.3 = 0.02 of `h`.
    const fall = `q5 ${h * 0.3} 6 ${h * 0.62}q1 ${-h * 0.5} 6 ${-h * 0.9}q0 ${h * 0.6} 0 ${h * 1.3}Z`;
    // Feet are 3 below the curve, so a band painted afterwards along the same curve hides them.
    blades += `M${x} ${curve(x) + 3}${rise}${fall}`;
  }
  return `<path d="${blades}" fill="${color}"/>`;
}

function nearLayer(mood: ResolvedMood, seed: number) {
  const { haze, near, leaf, grass: green, path, tree } = mood;
  const { heights = mountainRange, wayside = lanternPost, boulder = stone, foreground = "" } = mood;
  const tufts = mood.bare ? () => "" : grass;
  const hills = "80 360 88, 330 420 66, 620 380 92, 900 420 70, 1140 360 96, 1360 320 70";
  // 0 gives the grass colour, 1 that of the near hills.
  const shade = (share: number) => mix(green, near, share);
  // Whole numbers of turns make both ends meet. The curves swing around 422, 451 and 532 by at
  // most 5, so they never cross and the path between the last two stays about 81 high.
  const [meadow, verge, edge] = [
    swell(GROUND - 2, 4, 2),
    swell(GROUND + 27, 5, 2),
    swell(GROUND + 108, 4, 3),
  ];
  // The tufts along `verge` are painted before the path, which covers their feet. Those along
  // `meadow` come after their band, but share the colour of its upper edge and merge with it.
  return [
    heights(hills, GROUND + 20, { color: near, haze: mix(near, haze, 0.5) }, seed + 61),
    parseRows("30 0.78, 676 0.95, 1010 0.8, 1290 0.98").map(([x, size]) =>
      wrapAround(x, 99, scaled(0, 432, size, tree(leaf))),
    ),
    band(meadow, () => HEIGHT, { 0: green, 20: shade(0.35), 100: shade(0.8) }),
    tufts(meadow, 16, green, seed + 4),
    tufts(verge, 13, shade(0.15), seed + 9),
    band(verge, edge, { 0: path, 100: mix(path, "#7A4630", 0.3) }),
    scatter("330 446 0.6, 520 442 0.45, 40 538 0.7, 694 538 0.6, 980 444 0.5, 1190 537 0.7", boulder),
    scatter("120 442 0.8, 840 442 0.8", wayside),
    tufts(swell(GROUND + 118, 0, 1), 18, shade(0.5), seed + 14),
    foreground,
  ];
}

/** Below the map: the same meadow as in the nearest layer, seen from closer. */
function groundLayer(mood: ResolvedMood, seed: number) {
  const { near, grass: green, boulder = stone, floor } = mood;
  // An empty `floor` counts as none and gives the meadow.
  if (floor) return [floor];
  const tufts = mood.bare ? () => "" : grass;
  const shade = (share: number) => mix(green, near, share);
  const dark = mix(near, COLOR.night, 0.35);
  const [rise, brink] = [swell(30, 5, 2), swell(104, 6, 3)];
  const end = () => FOREGROUND;
  // Starts with the shade in which the meadow of the near layer ends, 0.8, so the strip continues
  // it. The last tufts are rooted at 180, below the lower edge at 176, so just their blades show.
  return [
    gradientShape(`M0 0H${WIDTH}V${FOREGROUND}H0Z`, { 0: shade(0.8), 100: shade(0.9) }),
    tufts(rise, 20, shade(0.35), seed + 17),
    band(rise, end, { 0: shade(0.3), 100: shade(0.75) }),
    scatter("210 76 1, 560 60 0.8, 905 84 1.1, 1290 62 0.85", boulder),
    tufts(brink, 34, shade(0.6), seed + 23),
    band(brink, end, { 0: shade(0.6), 100: mix(shade(0.9), dark, 0.6) }),
    scatter("60 150 1.5, 720 158 1.35, 1110 148 1.2", boulder),
    tufts(swell(FOREGROUND + 4, 0, 1), 44, dark, seed + 29),
  ];
}
