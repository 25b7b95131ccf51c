/*
 * Checks that gold prizes keep their worth for winners of differing progress.
 */
import { expect, test } from "vitest";
import { incomePerDay } from "../../balance";
import { contentsAt, MONEYBAG, wheels } from "./wheelPrizes";

test.each([38, 120, 300])(
  "at chapter %i the wheel's two gold prizes are worth 1/8 and 1/40 of a day's income, however old the server is",
  (chapter) => {
    for (const { prizes } of wheels) {
      const bags = prizes.flatMap(({ reward }) => (reward.code === MONEYBAG.code ? reward : []));
      const parts = bags.map(
        (bag) => incomePerDay("gold", chapter) / Number(contentsAt(chapter, bag).amount),
      );
      // In the order of the places. Bags are whole, so the quotients may be off by up to 0.5 and
      // 5.
      expect(parts).toEqual([expect.closeTo(8, 0), expect.closeTo(40, -1)]);
    }
  },
);
