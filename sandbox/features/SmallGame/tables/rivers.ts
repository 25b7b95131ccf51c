import { _riverBlockType, ACROSS } from "../../../../src/GamePackage/Game/Modules/SmallGame/riverPuzzle";

/** Ways from the spring to the sea: the block in the upper line where one begins, and its steps. All end southwards. */
const WAYS: [from: number, steps: string][] = [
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
const STEP = { N: -ACROSS, E: 1, S: ACROSS, W: -1 };

/** A channel between two sides: the straight one joins west and east, the bent one north and east, before they turn. */
function channel(from: string, to: string) {
  const [a, b] = [from, to].map((side) => SIDES.indexOf(side)).sort();
  if ((b - a) % 2 === 0) return { blockType: _riverBlockType.Line, correctAngle: a === 0 ? 90 : 0 };
  return { blockType: _riverBlockType.Curve, correctAngle: b - a === 3 ? 270 : 90 * a };
}

const wayOf = (from: number, steps: string) => {
  const sides = ["S", ...steps, "S"];
  let uiIndex = from;
  return [...steps, "S"].map((step, i) => {
    const cameFrom = SIDES[(SIDES.indexOf(sides[i]) + 2) % SIDES.length];
    const row = { uiIndex, ...channel(cameFrom, step) };
    uiIndex += STEP[step as keyof typeof STEP];
    return row;
  });
};

export const FloodControl = WAYS.map((_, i) => ({ type: i + 1, weight: 10 }));
export const FloodControlLevel = Object.fromEntries(
  WAYS.map(([from, steps], i) => [i + 1, wayOf(from, steps)]),
);
