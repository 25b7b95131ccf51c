/*
 * Builds each river of the table with 50 seeds, then solves it by quarter turns and compares the
 * water's path with the solution.
 */
import { expect, test } from "vitest";
import { seededRandom } from "../../../../../sandbox/art/seededRandom";
import { FloodControlLevel } from "../../../../../sandbox/features/SmallGame/tables/rivers";
import { YuData } from "./riverPuzzle";

test.each(Object.entries(FloodControlLevel))(
  "river %s isn't solved at the start, but can be solved",
  (_, solution) => {
    for (let seed = 0; seed < 50; seed++) {
      const random = seededRandom(seed);
      const river = new YuData((count) => Math.floor(random() * count));
      // Gives 2 to 5 fixed tiles: seed 7 gives 2 + 3 = 5, which are spring, sea and three between
      // them.
      river.YuCRCreateLevelData(solution, 2 + (seed % 4));
      expect(river.isConnect).toBe(false);
      const kinds = new Set(river.blockList.map(({ blockType }) => blockType));
      expect(kinds.size).toBe(6);
      // Turn each tile until the water flows on to the next.
      for (const [i, { uiIndex }] of solution.entries())
        for (let turn = 0; turn < 4 && i > 0 && i < solution.length - 1; turn++) {
          const next = solution[i + 1].uiIndex - 1;
          // `curIndexList` leaves out the spring, so solution tile `i` is at `i - 1`. A straight
          // tile may pass here half a turn away from its `correctAngle`.
          if (river.curIndexList[i - 1] === uiIndex - 1 && river.curIndexList[i] === next) break;
          river.YuCRChangeBlockAngle(uiIndex - 1);
          // Needed when the next tile is still closed to the water, because the path can't show
          // yet that this one fits.
          if (river.blockList[uiIndex - 1].angle % 360 === solution[i].correctAngle) break;
        }
      expect(river.isConnect).toBe(true);
      expect(river.curIndexList).toEqual(solution.slice(1).map(({ uiIndex }) => uiIndex - 1));
    }
  },
);
