/**
 * Defeated bosses lie behind grass in their own colours: first knocked out, then asleep with moss over their eyes.
 */

import { type Figure, figureBounds, figureMarkup, type Part } from "../../../art/figures/figure";
import { bounds, draw } from "../../../art/figures/figureNotation";
import { times } from "../../../art/scenery/landscapePainting";
import { seededRandom } from "../../../art/seededRandom";
import { box, COLOR, line, mix, paint, place, scaled, verticalGradient } from "../../../art/svg";

/** As in the bosses' drawings: eyes of another colour would stay open. */
const EYE_COLOR = "#FF4A2E";
const EYE_HIGHLIGHTS = /<path d="[^"]+" fill="#FFE08A"[^>]*\/>/g;
/** The eyebrows are removed so that a sleeping boss looks peaceful. */
const BROWS = new RegExp(`<path d="[^"]+" fill="none" stroke="${COLOR.ink}" stroke-width="[89]"[^>]*/>`, "g");
const EYE = new RegExp(
  `<path d="([^"]+)" fill="(?:${EYE_COLOR}|${verticalGradient(mix(EYE_COLOR, "#FFFFFF", 0.22), mix(EYE_COLOR, COLOR.ink, 0.22)).replace(/[()]/g, "\\$&")})"[^>]*/>`,
  "g",
);

const MOSS = draw(`
  shape #7FA84E M-17 -9C-12 -18 13 -18 18 -8C23 -1 19 7 13 5C11 13 4 12 2 6C-1 14 -8 13 -9 6C-15 10 -22 2 -17 -9Z
  patch #A9CC6E M-13 -9C-8 -15 9 -15 13 -8C5 -11 -5 -11 -13 -9Z`);

/** Over the eyes of a boss that was knocked out. */
const CROSS = line("M-9 -9L9 9M9 -9L-9 9", COLOR.ink, 11) + line("M-9 -9L9 9M9 -9L-9 9", COLOR.cream, 5);

const overEyes = (outline: string, cover: string, size: number) =>
  outline
    .split(/(?<=Z)(?=M)/)
    .map((eye) => {
      const { x, y, width, height } = bounds(`<path d="${eye}"/>`);
      return scaled(x + width / 2, y + height / 2, size * Math.max(width / 25, height / 18, 0.9), cover);
    })
    .join("");

const withCoveredEyes = (part: Part, cover: string, size: number): Part => {
  if (!part.image || part.slot === "ears") return part;
  const svg = part.image.svg
    .replace(EYE_HIGHLIGHTS, "")
    .replace(BROWS, "")
    .replace(EYE, (_, outline: string) => overEyes(outline, cover, size));
  return { ...part, image: { ...part.image, svg: svg.replace("<svg ", '<svg overflow="visible" ') } };
};

/** Without legs if it has four, as if lying on them. Small eyes in a large face need a larger `cover`. */
function lying(figure: Figure, cover: string, size: number): Figure {
  const isLying = figure.parts.some(({ slot }) => slot === "leg_4");
  const parts = figure.parts.filter(({ slot }) => !isLying || !slot.startsWith("leg_"));
  return { ...figure, parts: parts.map((part) => withCoveredEyes(part, cover, size)) };
}

export const asleep = (figure: Figure, mossSize = 1) => lying(figure, MOSS, mossSize);

const tuft = draw(`
  shape #6E9A48 M-24 6C-22 -8 -16 -14 -14 -26C-8 -18 -7 -10 -5 -4C-4 -16 0 -26 6 -34C8 -22 7 -12 8 -4C12 -12 18 -18 24 -20
    C21 -10 22 -2 24 6Z`);
const flower = draw(
  "dot #FFF3D9 0 -5 4\n dot #FFF3D9 5 0 4\n dot #FFF3D9 0 5 4\n dot #FFF3D9 -5 0 4\n dot #F2B23A 0 0 3",
);

function meadow(width: number) {
  const random = seededRandom(19);
  const count = Math.round(width / 30);
  return times(count, (i) => {
    const x = ((i + 0.5) / count - 0.5) * width;
    const bloom = i % 4 === 1 ? place(x + 9, -20, flower) : "";
    return scaled(x, 6, 0.7 + 0.5 * random(), tuft) + bloom;
  }).join("");
}

/** `ground`: its y in the picture. */
export const SLEEPER = { width: 720, height: 620, ground: 580 };
/** The client shows on it the time until the boss wakes. */
const BOARD = { x: 360, y: -46, width: 236, height: 48 };

const board = () =>
  place(
    BOARD.x - BOARD.width / 2,
    BOARD.y - BOARD.height / 2,
    box(BOARD.width, BOARD.height, 1.5, 10, paint(verticalGradient("#B07A44", "#7A4A28"), COLOR.ink, 4)),
    box(BOARD.width, BOARD.height, 7, 6, paint("none", "#E8B878", 2)),
  );

/** Where the board hangs: x distance from the middle of the boss's body, then x and y distance from its neck. */
const HANGS = { ram: [30, 14, 34], beast: [50, 50, 70], monster: [16, 0, 26] };

/** The boss faces left. */
export function sleeper(figure: Figure, size: number, build: keyof typeof HANGS) {
  const body = asleep(figure, build === "monster" ? 1 : 1.6);
  const { left, top, width, height } = figureBounds(body);
  const drop = -(top + height) * size;
  const [middle, aside, below] = HANGS[build];
  const x = BOARD.x + middle * size;
  const rope = [-1, 1].map(
    (side) =>
      `M${BOARD.x + side * (BOARD.width / 2 - 20)} ${BOARD.y - 18}L${BOARD.x - aside + side * 12} ${BOARD.y - 24 - below}`,
  );
  return place(
    0,
    SLEEPER.ground,
    `<g transform="translate(${x} ${drop}) scale(${-size} ${size})">${figureMarkup(body)}</g>`,
    line(rope.join(""), COLOR.ink, 9) + line(rope.join(""), "#D8B070", 4.5),
    board(),
    place(x - (left + width / 2) * size, 4, meadow(width * size * 0.96)),
  );
}

/**
 * Just after the fight, between the result's banner and the damage. The landscape on a beast's back is lower than its
 * bounds.
 */
export function knockedOut(figure: Figure, isBeast: boolean) {
  const body = lying(figure, CROSS, isBeast ? 1.6 : 1);
  const { left, top, width, height } = figureBounds(body);
  const size = Math.min(680 / width, (isBeast ? 570 : 460) / height);
  const x = SLEEPER.width / 2 + (left + width / 2) * size;
  return place(
    0,
    SLEEPER.ground,
    `<g transform="translate(${x} ${-(top + height) * size}) scale(${-size} ${size})">${figureMarkup(body)}</g>`,
    place(SLEEPER.width / 2, 4, meadow(width * size * 0.96)),
  );
}
