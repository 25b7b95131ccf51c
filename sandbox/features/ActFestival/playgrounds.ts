/** Where eggs are smashed and caskets opened, 720 x 1280, and how those look shut and open. */
import { draw } from "../../art/figures/notation";
import { drawn, type Picture } from "../../art/Picture";
import { glow, scatter, stars, times, wash } from "../../art/scenery/painting";
import { lantern, maple, pine } from "../../art/scenery/things";
import { box, COLOR, fade, line, paint, place, scaled } from "../../art/svg";

/**
 * The cord is a quadratic curve, which passes halfway to its control point, so a control 2 * sag
 * lower makes it hang sag deep in the middle. The lanterns follow the same parabola: in rope(40,
 * 60, 7, 0.6) the fourth has way 0.5 and hangs at x 360, y 40 + 4 * 60 * 0.25 = 100, on the cord.
 */
const rope = (y: number, sag: number, count: number, size: number) => {
  const at = (i: number) => {
    const way = (i + 0.5) / count;
    return `${way * 720} ${y + 4 * sag * way * (1 - way)} ${size}`;
  };
  return (
    line(`M-10 ${y}Q360 ${y + 2 * sag} 730 ${y}`, "#2A1A1C", 3) +
    scatter(times(count, at).join(", "), lantern)
  );
};

interface Cloth {
  sky: Record<number, string>;
  ground: Record<number, string>;
  /**
   * Must be a colour without an opacity, because clothOf appends "/50" to it.
   */
  light: string;
  /**
   * Six-digit hex: clothOf appends 55 to the bottom colour to get a translucent eight-digit one,
   * such as #7E202855.
   */
  cloth: [top: string, bottom: string];
  /** Woven into the cloth. */
  leaf: string;
  /**
   * Painted before the ground, which hides whatever reaches below the horizon at about y 350.
   */
  above: string;
  /** Lies on the cloth. */
  strewn: string;
}

const NIGHT: Cloth = {
  sky: { 0: "#141C38", 60: "#2A2A52", 100: "#5A3A5A" },
  ground: { 0: "#7A3A3A", 30: "#5E2A34", 100: "#2E171E" },
  light: "#FFB060",
  cloth: ["#C8463A", "#7E2028"],
  leaf: draw("patch #F6C86A/60 M0 -18C10 -10 10 8 0 18C-10 8 -10 -10 0 -18Z"),
  above: stars(720, 300, 50),
  strewn: "",
};

/** Its middle lies on (70, 74). */
const MAPLE_LEAF =
  "M46 74C54 62 60 68 64 44C68 68 76 62 94 60C84 72 92 74 100 88C84 84 84 92 72 90L70 106L66 106L66 90C54 94 52 84 40 88C50 80 42 78 46 74Z";
/**
 * Moves the leaf's middle to the origin, so that the rotation in clothOf turns it on the spot. At
 * size 0.6 the shift is -42, -44.4.
 */
const leafOf = (color: string, size = 0.34) =>
  scaled(-70 * size, -74 * size, size, draw(`patch ${color} ${MAPLE_LEAF}`));
/**
 * The arrow passes the colour alone; map(leafOf) would hand over the index as the size.
 */
const [RED, GOLD] = ["#D5452D", "#F6B24A"].map((color) => leafOf(color));

const DUSK: Cloth = {
  sky: { 0: "#5A4A6E", 55: "#B0627A", 100: "#FFB87A" },
  ground: { 0: "#9A6A4A", 30: "#7A4E42", 100: "#3A2630" },
  light: "#FFD890",
  cloth: ["#3E8478", "#1E4A4C"],
  leaf: leafOf("#F6C86A/70", 0.6),
  above: scatter("-10 400 1.5, 736 404 1.6", maple("#D5502E")) + scatter("130 372 0.5", maple("#E8863A")),
  strewn:
    scatter("130 470 1.3, 610 520 1.5, 96 820 1.7, 268 934 1.4, 640 850 1.6", RED) +
    scatter("560 428 1.2, 70 610 1.4, 500 950 1.6, 664 700 1.3", GOLD),
};

/** A cloth under lanterns; the golden eggs lie on it. */
function clothOf({ sky, ground, light, cloth, leaf, above, strewn }: Cloth) {
  // Sixteen leaves, 22.5 degrees apart, on an ellipse between the two golden rings of the cloth.
  // The extra 90 degrees turn the upper end of a leaf outwards: number 0 lies at (656, 690) and
  // points right, number 4 at (360, 966) and points down.
  const woven = times(16, (i) => {
    const angle = (i * Math.PI) / 8;
    const [x, y] = [360 + Math.cos(angle) * 296, 690 + Math.sin(angle) * 276];
    return `<g transform="translate(${x.toFixed(0)} ${y.toFixed(0)}) rotate(${i * 22.5 + 90})">${leaf}</g>`;
  });
  const oval = (rx: number, ry: number, look: string) =>
    `<ellipse cx="360" cy="690" rx="${rx}" ry="${ry}" ${look}/>`;
  // Later entries cover earlier ones, so the order is the depth. The shadow's centre lies 14 lower
  // than the cloth's and leaves a dark rim of 16 below it. Sky and ground reach past 0 and 1280
  // for taller screens.
  return [
    wash("M0 -180H720V420H0Z", sky),
    above,
    glow(360, 380, 460, 160, `${light}/50`),
    wash("M0 352Q360 330 720 352V1500H0Z", ground),
    glow(360, 690, 420, 400, "#FFC060/45"),
    `<ellipse cx="360" cy="704" rx="352" ry="330" fill="#1A0C12" fill-opacity=".45"/>`,
    oval(350, 328, paint(fade(...cloth), COLOR.ink, 4)),
    oval(332, 310, paint("none", "#F0C05A", 4)),
    oval(262, 242, paint(`${cloth[1]}55`, "#F0C05A", 2)),
    ...woven,
    strewn,
    rope(40, 60, 7, 0.6),
    rope(130, 50, 5, 0.44),
  ];
}

export const eggGround = () => clothOf(NIGHT);
export const eggGroundInAutumn = () => clothOf(DUSK);

/** Shelves in a tent in the snow. */
export function casketGround() {
  const shelf = (y: number) =>
    place(
      24,
      y,
      `<path d="M6 26H666V44H6Z" fill="#12080A" fill-opacity=".5"/>`,
      box(672, 30, 1.5, 6, paint(fade("#B07A44", "#6E4426"), COLOR.ink, 3)),
      line("M14 9H658", "#E0B07A", 2.5),
    );
  // The snow strip repeats the curve of the ground's upper edge, so change both together. The
  // uprights are stroked twice, 14 and then 8 wide, which leaves a dark edge of 3 on either side.
  return [
    wash("M0 -180H720V1500H0Z", { 0: "#1E2C50", 22: "#3E5A8A", 34: "#7A90B4" }),
    stars(720, 260, 40),
    scatter("70 352 0.9, 650 352 0.96", pine("#3E6672", "#F2F7FA")),
    wash("M0 338Q360 310 720 338V1500H0Z", { 0: "#8A4A34", 40: "#5E3026", 100: "#3A1E1C" }),
    `<path d="M0 338Q360 310 720 338V358Q360 330 0 358Z" fill="#F4F6FA"/>`,
    glow(360, 660, 420, 360, "#FFC070/50"),
    shelf(546),
    shelf(752),
    shelf(958),
    line("M36 360V1010M684 360V1010", "#3A1E16", 14),
    line("M36 360V1010M684 360V1010", "#A86A3E", 8),
    rope(334, 18, 6, 0.46),
  ];
}

const cushion = (color: string) =>
  draw(`
  dot #12080A/45 70 140 62 9
  shape ${color} M16 122C10 112 26 108 40 110L100 110C114 108 130 112 124 122C132 134 118 140 104 137L36 137C22 140 8 134 16 122Z
  line #F0C05A 3 M26 124Q70 132 114 124`);

/** The shell, the light on it, and what is painted there. */
type Shell = [color: string, light: string, painting: string];

const egg = ([color, light, painting]: Shell) =>
  draw(`
  shape ${color} M70 14C104 14 118 62 114 88C110 112 94 122 70 122C46 122 30 112 26 88C22 62 36 14 70 14Z
  patch ${light}/80 M54 26C36 44 32 74 38 92C48 84 52 52 66 32Z
  ${painting}`);

/**
 * Rests on the same lowest point as the whole egg, (70, 122), so swapping the pictures does not
 * make it jump. The painting is left out.
 */
const shell = ([color, light]: Shell) =>
  draw(`
  shape ${color} M26 88L38 72L50 90L64 70L78 90L92 72L102 88L114 80C116 108 96 122 70 122C46 122 28 112 26 88Z
  patch ${light}/70 M36 92L42 104C54 116 84 116 98 102C84 124 44 122 36 92Z
  line #B8741E 3 M46 108Q70 118 96 106
  shape ${color} M8 118L22 104L28 122ZM116 116L130 106L132 122Z`);

const WAVES: Shell = [
  "#F6C040",
  "#FFF0A8",
  "line #B8741E 4 M28 90Q42 76 56 90Q70 104 84 90Q98 76 112 90M64 56C54 48 64 36 72 44C80 50 78 62 66 66",
];
/**
 * The leaf needs no shift here: its middle already lies on the egg's axis, x 70.
 */
const MAPLE: Shell = [
  "#F0A63A",
  "#FFE6A0",
  `patch #C83E2A ${MAPLE_LEAF}
  line #FFD98A 2.5 M68 56L69 88M69 76L86 68M68 80L52 76`,
];

/**
 * The lid comes before the chest, so the chest's front covers what hangs below y 84, such as the
 * lower part of the glow in LIFTED.
 */
const body = (lid: string) =>
  draw(`
    dot #12080A/45 90 160 78 9
    ${lid}
    shape #B4432E M20 84L160 84L154 158L26 158Z
    shape bronze M38 84L54 84L55 158L41 158ZM142 84L126 84L125 158L139 158Z
    oval bronze 90 110 15
    dot ink 90 110 4 7`);

const SHUT = `shape #C8563E M24 82L34 34Q90 18 146 34L156 82Z
    line bronze 4 M44 44Q90 30 136 44`;
const LIFTED = `shape #7E2A20 M26 84L20 30Q90 14 160 30L154 84Z
    patch #FFE6A0 M36 84L32 44Q90 32 148 44L144 84Z
    glow #FFF0B8/90 90 70 74 56`;

/**
 * The two states of a thing share one canvas size and one base, so they can replace each other in
 * place. The festival rows refer to the second egg by the bare names egg_close2 and egg_open2.
 */
export const looks: Record<string, Picture> = {
  "UI/ActFestival/egg_close1.png": drawn(140, 150, cushion("#7A3AA8") + egg(WAVES)),
  "UI/ActFestival/egg_open1.png": drawn(140, 150, cushion("#7A3AA8") + shell(WAVES)),
  "UI/ActFestival/egg_close2.png": drawn(140, 150, cushion("#B4432E") + egg(MAPLE)),
  "UI/ActFestival/egg_open2.png": drawn(140, 150, cushion("#B4432E") + shell(MAPLE)),
  "UI/ActFestival/box_close1.png": drawn(180, 170, scaled(0, 0, 1, body(SHUT))),
  "UI/ActFestival/box_open1.png": drawn(180, 170, scaled(0, 0, 1, body(LIFTED))),
};
