/** The game's name, 炉火江湖, in brush calligraphy. */
import { COLOR, paint, verticalGradient } from "../svg";
import { parseRows, times } from "./landscapePainting";

/** Strokes of each character in a square of 100. Each point: x, y and width of the brush. */
const NAME = [
  // 炉
  [
    "6 36 5, 12 46 11, 14 58 8",
    "42 32 7, 37 44 11, 29 55 4",
    "24 6 10, 25 40 12, 20 70 10, 1 95 3",
    "25 56 6, 34 70 11, 40 84 7",
    "64 2 6, 72 9 13, 77 19 8",
    "50 29 10, 70 27 9, 94 25 12",
    "92 24 11, 91 40 10, 89 57 10",
    "52 57 9, 70 55 9, 90 54 10",
    "52 28 10, 52 56 11, 47 80 9, 33 98 3",
  ],
  // 火
  [
    "12 34 5, 21 46 13, 24 62 9",
    "90 26 8, 82 44 13, 67 59 4",
    "49 2 7, 53 20 15, 50 46 15, 38 74 12, 4 98 3",
    "52 50 8, 64 72 14, 82 88 18, 100 91 4",
  ],
  // 江
  [
    "8 6 6, 18 13 14, 25 25 8",
    "2 36 6, 12 42 14, 19 53 8",
    "5 97 12, 13 82 11, 29 58 3",
    "37 22 13, 62 19 11, 94 18 15",
    "65 20 13, 64 50 13, 65 84 13",
    "31 89 14, 62 86 12, 100 85 16",
  ],
  // 湖
  [
    "4 6 5, 12 13 12, 17 24 7",
    "0 36 5, 8 42 12, 13 52 7",
    "2 96 11, 9 80 10, 21 58 3",
    "24 31 10, 40 29 9, 60 27 11",
    "42 5 10, 42 28 10, 42 52 9",
    "29 53 10, 30 70 10, 31 90 9",
    "28 55 9, 42 53 9, 57 52 10",
    "56 51 10, 55 70 10, 54 90 9",
    "31 84 8, 42 83 8, 54 82 8",
    "67 10 10, 68 50 11, 65 76 9, 55 97 3",
    "67 12 9, 80 10 9, 96 9 11",
    "95 8 11, 95 50 11, 95 86 12, 90 95 9, 80 90 3",
    "69 36 8, 80 35 8, 94 34 8",
    "69 60 8, 80 59 8, 94 58 8",
  ],
];

/**
 * Position of 火 in `NAME`, whose face gets the redder gradient. It has to follow any change in the
 * order of the characters.
 */
const FIRE_INDEX = 1;

/** Smooth outline of a stroke, as path data. */
function brush(text: string) {
  const points = parseRows(text);
  // Repeats the end points, so that the curve also has neighbours before the first point and after
  // the last.
  const at = (i: number) => points[Math.min(points.length - 1, Math.max(0, i))];
  // Eight samples for each pair of neighbouring points, plus the last point: three points give 17
  // samples.
  const samples = points.slice(1).flatMap((_, i) =>
    times(8, (step) => {
      // Stays below 1, because the end of one section is the start of the next and would otherwise
      // be sampled twice.
      const share = step / 8;
      const between = (axis: number) => {
        // A Catmull-Rom curve from `b` to `c`, which passes through every given point. The width
        // is interpolated like x and y. For x values 6, 6, 12, 14 and a share of 0.5 the result is
        // 8.875.
        const [a, b, c, d] = [i - 1, i, i + 1, i + 2].map((k) => at(k)[axis]);
        return (
          0.5 *
          (2 * b +
            (c - a) * share +
            (2 * a - 5 * b + 4 * c - d) * share ** 2 +
            (3 * b - a - 3 * c + d) * share ** 3)
        );
      };
      return [0, 1, 2].map(between);
    }),
  );
  // The sections leave out their ends, so the stroke's last point is added here.
  samples.push(at(points.length - 1));
  // One edge of the stroke, half the width away at a right angle to its direction. For a stroke to
  // the right with width 10, turn 1 gives y + 5 and turn -1 gives y - 5.
  const side = (turn: number) =>
    samples.map(([x, y, width], i) => {
      const [before, after] = [samples[Math.max(0, i - 1)], samples[Math.min(samples.length - 1, i + 1)]];
      const [dx, dy] = [after[0] - before[0], after[1] - before[1]];
      // If both neighbours coincide, the direction is zero. Dividing by 1 then keeps the point,
      // instead of writing NaN into the path.
      const long = Math.hypot(dx, dy) || 1;
      return `${(x - (turn * dy * width) / 2 / long).toFixed(1)} ${(y + (turn * dx * width) / 2 / long).toFixed(1)}`;
    });
  // The second edge runs backwards, so that the outline goes round the stroke instead of crossing
  // it.
  return `M${[...side(1), ...side(-1).toReversed()].join("L")}Z`;
}

/** Centred on x = 0. */
export const wordmark = (size: number, gap: number) => {
  const letters = NAME.map((strokes, i) => {
    // The 1.5 is the middle index of four characters. With size 100 and gap 10 they begin at -215,
    // -105, 5 and 115, and the last ends at 215.
    const x = (i - 1.5) * (size + gap) - size / 2;
    const face =
      i === FIRE_INDEX ? verticalGradient("#FFF0A8", "#F0582E") : verticalGradient("#FFF8D8", "#F2A236");
    return { place: `translate(${x} 0) scale(${size / 100})`, d: strokes.map(brush).join(""), face };
  });
  // One layer holds all letters, so a wide outline can't cover a neighbour's face. `down` is
  // applied outside the scaling and stays the same at any size, while `edge` scales with the
  // letter.
  const layer = (down: number, color: string, edge: number) =>
    letters.map(
      ({ place, d }) =>
        `<path transform="translate(0 ${down}) ${place}" d="${d}" ${paint(color, color, edge)} stroke-linejoin="round"/>`,
    );
  return [
    ...layer(7, COLOR.ink, 15),
    ...layer(0, COLOR.ink, 15),
    ...layer(0, "#A83020", 7),
    ...letters.map(({ place, d, face }) => `<path transform="${place}" d="${d}" fill="${face}"/>`),
  ].join("");
};
