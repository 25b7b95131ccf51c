import { _riverBlockType, COLUMNS } from "../../../../src/GamePackage/Game/Modules/SmallGame/riverPuzzle";

/**
 * The tile in the top row where the river begins, and the directions of its steps. After the last step it flows out to
 * the south.
 */
const SOLUTIONS: [from: number, steps: string][] = [
  [1, "SENEESWSSWS"],
  [1, "SEENESSWSS"],
  [1, "SEESWSES"],
  [2, "SWSEEESWS"],
  [3, "SSESSWNWS"],
  [3, "SESWSWWS"],
  [4, "SWWSEESWS"],
  [4, "SWNWSWSSS"],
];

const SIDES = "NESW";
const STEP = { N: -COLUMNS, E: 1, S: COLUMNS, W: -1 };

/** At angle 0 a straight piece connects west and east, a bent one north and east. */
function channel(from: string, to: string) {
  const [a, b] = [from, to].map((side) => SIDES.indexOf(side)).sort();
  if ((b - a) % 2 === 0) return { blockType: _riverBlockType.Line, correctAngle: a === 0 ? 90 : 0 };
  return { blockType: _riverBlockType.Curve, correctAngle: b - a === 3 ? 270 : 90 * a };
}

const tilesOf = (from: number, steps: string) => {
  const sides = ["S", ...steps, "S"];
  let uiIndex = from;
  return [...steps, "S"].map((step, i) => {
    const cameFrom = SIDES[(SIDES.indexOf(sides[i]) + 2) % SIDES.length];
    const row = { uiIndex, ...channel(cameFrom, step) };
    uiIndex += STEP[step as keyof typeof STEP];
    return row;
  });
};

export const FloodControl = SOLUTIONS.map((_, i) => ({ type: i + 1, weight: 10 }));
export const FloodControlLevel = Object.fromEntries(
  SOLUTIONS.map(([from, steps], i) => [i + 1, tilesOf(from, steps)]),
);
