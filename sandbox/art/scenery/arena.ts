/*
 * Paints the arena as SVG markup: tiers of cheering spectators, onlookers seen from behind, the
 * round stage and its torches. Crowds are drawn from seeded random numbers, so the same arguments
 * give the same crowd, and finished spectator drawings are shared through a cache. Pictures are
 * layered from back to front, with a wall after each tier to cover the feet. Some functions return
 * one string and others a list of strings, which the caller has to join.
 */
import { CAREER_FIGURES, careerFigure } from "../careerFigures";
import { type Figure, figureMarkup, unarmed } from "../figures/figure";
import { HEROES } from "../heroes";
import { seededRandom } from "../seededRandom";
import { COLOR, disc, flipped, line, mix, paint, place, scaled, turned, verticalGradient } from "../svg";
import { post, roof } from "./buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "./landscapePainting";
import { crane, lantern, pine } from "./props";

const WIDTH = 720;
const CLOTHS = ["#D5452D", "#2E8F7C", "#E8A23A", "#3A78C8"];

/** Cached, because each appears many times. */
const spectatorDrawing = (() => {
  const drawn = new Map<string, string>();
  // Swaps in the `biaoqing` image for the slots that have one and keeps the other images. It
  // copies the parts, so the given figure stays unchanged.
  const glad = (figure: Figure): Figure => ({
    ...figure,
    parts: figure.parts.map((part) => ({ ...part, image: figure.skins.biaoqing?.[part.slot] ?? part.image })),
  });
  return (name: string, isGlad: boolean) => {
    // Two drawings per name at most, such as "jianketrue" and "jiankefalse".
    const key = `${name}${isGlad}`;
    const make = () => {
      // Names of heroes win over names of careers, and weapons are taken away.
      const figure = unarmed(HEROES[name]?.() ?? careerFigure(name));
      return figureMarkup(isGlad ? glad(figure) : figure);
    };
    // `make` runs on a miss only, because ?? doesn't evaluate its right side otherwise; `set`
    // returns the map, so the new drawing can be read in the same expression.
    return drawn.get(key) ?? (drawn.set(key, make()).get(key) as string);
  };
})();

const pennon = (color: string) =>
  `${line("M0 0V-88", COLOR.ink, 7)}${line("M0 0V-88", "#C98A4A", 3.4)}<path d="M1 -88L46 -80L34 -68L46 -54L1 -50Z" ${paint(color, COLOR.ink, 3)}/>`;

/** Not among the spectators: the flags on his back would hide the others. */
const CHAMPION = "desheng";

/** One row. The wall in front hides their feet. */
function spectators(y: number, size: number, gap: number, seed: number, from = -10, to = WIDTH + 10) {
  // All choices in a row come from this one sequence. An additional draw, or a draw in another
  // place, changes everyone after it.
  const random = seededRandom(seed);
  // A new hero or career changes the length of this list, and with it whom the draws pick in every
  // row.
  const names = [...Object.keys(HEROES), ...CAREER_FIGURES].filter((name) => name !== CHAMPION);
  // From -10 to 730 with a gap of 38 there are ceil(740 / 38) = 20 people, the last near x = 712.
  return times(Math.ceil((to - from) / gap), (i) => {
    const name = names[Math.floor(random() * names.length)];
    // Shifts people by up to 12% of the gap to either side, so neighbours keep at least 76% of it
    // between them.
    const x = from + i * gap + (random() - 0.5) * gap * 0.24;
    // About a quarter jump by 32 * size, the others rise by less than 7. In the tiers of `stands`
    // the feet still stay behind the wall: 376 - 10.6 is below its top at 352.
    const hop = random() < 0.24 ? 32 * size : random() * 7;
    const flag = random() < 0.2 ? place(34, -96, pennon(CLOTHS[Math.floor(random() * CLOTHS.length)])) : "";
    const body = spectatorDrawing(name, random() < 0.5);
    // The flag is drawn first, behind its bearer, and isn't mirrored with the body in the right
    // half.
    return scaled(x, y - hop, size, flag + (x > WIDTH / 2 ? flipped(body) : body));
  }).join("");
}

/**
 * Runs 10 beyond both edges of the picture, so the ends of its lines aren't seen.
 */
const parapet = (y: number, height: number, top: string, foot: string) =>
  `${gradientShape(`M-10 ${y}H730V${y + height}H-10Z`, { 0: top, 100: foot })}${line(`M-10 ${y}H730`, COLOR.ink, 2.6)}${line(`M-10 ${y + 5}H730`, "#FFF3D988", 5)}`;

const hangings = (y: number, height: number) =>
  times(9, (i) => {
    // Cycles through three of the four colours, leaving out the second.
    const color = CLOTHS[[0, 2, 3][i % 3]];
    // The sides end 8 above `height` and the tip 4 below it: for 44 at 36 and 48.
    const cloth = `M0 0H56V${height - 8}L28 ${height + 4}L0 ${height - 8}Z`;
    return place(
      4 + i * 82,
      y,
      `<path d="${cloth}" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.18), mix(color, COLOR.ink, 0.14)), COLOR.ink, 2.4)}/>`,
    );
  }).join("");

/**
 * Clear at its top and at full strength from 40% down. In `stands` each haze ends where the next
 * wall begins (290 + 62 = 352), and further tiers get a stronger one, which makes them look more
 * distant.
 */
const haze = (y: number, height: number, strength: number) =>
  gradientShape(`M-10 ${y}H730V${y + height}H-10Z`, {
    0: "#F6E6C0/0",
    40: `#F6E6C0/${strength}`,
    100: `#F6E6C0/${strength}`,
  });

/** With the sky and the mountains behind them. The wall in front ends at y = 562. */
export const stands = () =>
  [
    gradientShape("M0 0H720V620H0Z", { 0: "#3F8896", 40: "#93C6BC", 70: "#FBE7BE" }),
    glow(360, 210, 420, 260, "#FFFBE6/95"),
    disc(360, 190, 92, 'fill="#FFFBEA"'),
    scatter("150 120 0.7, 206 92 0.5, 560 110 0.56", crane),
    mountainRange(
      "60 210 330, 660 220 360, 210 170 210, 520 180 220",
      380,
      { color: "#9CC3BC", haze: "#F2E8CC" },
      310,
    ),
    mountainRange(
      "-10 180 240, 730 190 250",
      400,
      { color: "#5C9490", haze: "#DDE3C6", tree: pine("#2C5C58") },
      331,
    ),
    `<path d="M210 240H510V360H210Z" fill="#5A2A22"/>`,
    glow(360, 300, 150, 60, "#FFC865/80"),
    spectators(352, 0.34, 46, 12, 240, 490),
    [-140, -70, 70, 140].map((x) => place(360 + x, 340, post(96, 13))),
    place(360, 246, roof({ eaves: 212, ridge: 92, height: 62, lift: 22, color: "#2E6A72", tiles: 11 })),
    scatter("184 236 0.6, 536 236 0.6", lantern),
    spectators(376, 0.33, 38, 5),
    haze(290, 62, 40),
    parapet(352, 30, "#C9B88E", "#A8926C"),
    spectators(450, 0.4, 47, 17),
    haze(352, 68, 30),
    parapet(420, 38, "#D8C294", "#A88A62"),
    spectators(534, 0.48, 57, 29),
    haze(420, 76, 20),
    parapet(496, 66, "#B9502F", "#7E2A22"),
    hangings(500, 44),
  ].flat();

/**
 * `width` limits where people stand; sky and walls keep their fixed width.
 */
export const tribune = (width: number) => [
  gradientShape("M0 0H730V140H0Z", { 0: "#93C6BC", 60: "#FBE7BE" }),
  spectators(66, 0.38, 45, 17, 8, width - 8),
  parapet(38, 30, "#D8C294", "#A88A62"),
  spectators(132, 0.46, 54, 29, 12, width - 12),
  parapet(96, 40, "#B9502F", "#7E2A22"),
];

/** Spectators seen from behind. */
export function onlookers(rows: { color: string; y: number; size: number; count: number; gap: number }[]) {
  // Shared by all rows, so a change to the count of one row alters the rows after it.
  const random = seededRandom(7);
  const hair = ["", "0 -80 14", "-24 -74 13, 24 -74 13"];
  return rows.map(({ color, y, size, count, gap }, row) => {
    const people = times(count, (i) => {
      const buns = hair[Math.floor(random() * hair.length)];
      const arm =
        random() < 0.4
          ? '<path d="M38 4Q60 -40 54 -96H68Q78 -30 62 30Z"/><circle cx="61" cy="-100" r="12"/>'
          : "";
      const body = `<circle cy="-34" r="28"/><path d="M-52 90Q-56 6 -18 -6H18Q56 6 52 90Z"/>${arm}`;
      // The circle has a radius of 1, so the third number of a place is the bun's radius. An empty
      // entry means no bun.
      const bun = buns && scatter(buns, '<circle r="1"/>');
      // Every further row is moved by half a gap, so heads appear between those of the row before.
      return scaled(40 + (i + row / 2) * gap + random() * 16, y, size, body + bun);
    });
    // Bodies, arms and buns name no colour of their own and take it from this group.
    return `<g fill="${color}">${people.join("")}</g>`;
  });
}

/** The middle of its top is at (0, 0). */
export function arenaStage(rx: number, ry: number, depth: number, [light, dark] = ["#9FB0A6", "#4E6668"]) {
  const rim = (share: number, color: string, width: number) =>
    `<ellipse rx="${rx * share}" ry="${ry * share}" ${paint("none", color, width)}/>`;
  const seams = times(15, (i) => {
    // Equal angles from 6 to 174 degrees along the front, 12 apart, so the seams crowd together
    // towards the sides, as on a real cylinder.
    const angle = (Math.PI * (i + 0.5)) / 15;
    return `M${-Math.cos(angle) * rx} ${Math.sin(angle) * ry + 4}v${depth - 7}`;
  });
  // Drawn for a circle of radius `rx`, from 0.48 to 0.72 of it. The group at the end squashes
  // petals and inner ring by ry / rx to fit the ellipse.
  const petal = `M0 ${-rx * 0.48}C${-rx * 0.09} ${-rx * 0.56} ${-rx * 0.07} ${-rx * 0.68} 0 ${-rx * 0.72}C${rx * 0.07} ${-rx * 0.68} ${rx * 0.09} ${-rx * 0.56} 0 ${-rx * 0.48}Z`;
  const petals = times(16, (i) => turned(0, 0, i * 22.5 + 11, line(petal, "#FFD98FC0", 3)));
  return [
    `<ellipse cy="${depth + 14}" rx="${rx * 1.04}" ry="${ry * 1.04}" fill="${COLOR.ink}" fill-opacity=".3"/>`,
    `<path d="M${-rx} 0V${depth}A${rx} ${ry} 0 0 0 ${rx} ${depth}V0Z" ${paint(verticalGradient(light, dark), COLOR.ink, 3.4)}/>`,
    line(seams.join(""), `${mix(dark, COLOR.ink, 0.3)}80`, 2.4),
    `<ellipse rx="${rx}" ry="${ry}" ${paint(verticalGradient("#F2E6C6", "#CDBB90"), COLOR.ink, 3.4)}/>`,
    rim(0.93, "#8A6A3E", 3),
    `<ellipse rx="${rx * 0.86}" ry="${ry * 0.86}" fill="${verticalGradient("#D8603E", "#B23A28")}"/>`,
    rim(0.86, COLOR.bronzeLight, 4),
    rim(0.77, COLOR.bronzeLight, 2),
    `<g transform="scale(1 ${ry / rx})">${petals.join("")}${disc(0, 0, rx * 0.42, paint("none", "#FFD98F", 4))}</g>`,
  ].join("");
}

/** Beside the stage, with its foot at (0, 0). */
export const torch = `<path d="M-6 0V-156H6V0Z" ${paint("#C2432E", COLOR.ink, 3)}/>
  <path d="M-13 -156H13V-148H-13Z" ${paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink, 2.4)}/>${scaled(0, -148, 0.7, lantern)}`;
