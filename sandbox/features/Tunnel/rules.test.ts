/*
 * Plays the den through the requests a client sends, against a `TestWorld`. `enterDen` prepares a
 * player with the den open and plenty of tools; `readCells` shows what that player may see, and
 * `use` digs at a zero-based place. The long test chooses its moves from the visible cells alone
 * and records the position of every prize paid, section after section. The others send moves that
 * must be refused, or set up cells by hand to check one rule.
 */
import { expect, test } from "vitest";
import { dice, grant, itemAmount, TestType } from "#rules";
import { denRefusal, isBrick, isDenBeast, MARTEN_ID } from "../../../src/GamePackage/Game/Digging/denRules";
import {
  BOMB,
  DUG_CELL,
  type MineItemType,
  ROCKET,
  SHOVEL,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { opensAt } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { ITEM_CODE } from "../Bag/itemRows";
import { denOf, visibleCells } from "./den";

const CODES = { [SHOVEL]: ITEM_CODE.shovel, [ROCKET]: ITEM_CODE.rocket, [BOMB]: ITEM_CODE.bomb };

function enterDen() {
  const hero = new TestWorld().enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.mine + 1 });
  // Equals `DEPTH` in the module's row. With less, the den would still be closed.
  hero.request("Test_Cmd", { type: TestType.Mine, value1: 500 });
  for (const code of Object.values(CODES))
    hero.inTransaction((player) => grant(player, [itemAmount(code, 5000)], "Test_Panel"));
  return hero;
}

const readCells = (hero: TestPlayer) => hero.inTransaction((player) => visibleCells(denOf(player)));
const use = (hero: TestPlayer, place: number, tool: MineItemType) =>
  hero.request("NewMine_UseItem", { pos: place + 1, itemCode: CODES[tool] });

test.each([
  ["the shovel alone", [SHOVEL]],
  ["all tools", [SHOVEL, SHOVEL, SHOVEL, ROCKET, BOMB]],
])("with %s the player finds the marten in each section, and gets its eight prizes once", (_, tools) => {
  const hero = enterDen();
  const random = dice(hero.player, "test");
  const shovels = hero.ownedAmount(ITEM_CODE.shovel);
  let won = 0;
  for (let section = 0; section < 25; section++) {
    const paid: number[] = [];
    // Each turn makes one move, preferring the marten, then a prize, then digging, then another
    // animal. The cells are read again every time, because a move changes them.
    for (let isCaught = false; !isCaught; ) {
      const cells = readCells(hero);
      const all = cells.map((cell, index) => ({ ...cell, place: index }));
      // The shovel is listed three times among all tools, so it is picked in three of five turns
      // on average.
      const tool = random.pick(tools);
      const beast = all.find(({ id }) => isDenBeast(id) && id !== MARTEN_ID);
      const places = all.filter(
        ({ id, place }) => (isBrick(id) || id === DUG_CELL) && !denRefusal(cells, place, tool),
      );
      // A cell that shows no `id` counts as 0, and so is no prize.
      const prize = all.find(({ id = 0 }) => id > 300 && id < MARTEN_ID);
      const marten = all.find(({ id }) => id === MARTEN_ID);
      if (marten) {
        const { reward = [], grids, info } = hero.request("NewMine_KillMonster", { pos: marten.place + 1 });
        paid.push(...reward.map(({ pos = 0 }) => pos));
        // The depth must be 14 after the first marten and 182 after the 25th. The section just
        // left is sent uncovered, so no brick may remain in `grids`.
        expect({ seen: grids?.some(({ id }) => isBrick(id)), depth: info.depth }).toEqual({
          seen: false,
          depth: 7 * (section + 2),
        });
        isCaught = true;
      } else if (prize) {
        const { reward = [] } = hero.request("NewMine_GetReward", { pos: prize.place + 1 });
        paid.push(...reward.map(({ pos = 0 }) => pos));
      } else if (places.length > 0) {
        const { reward = [] } = use(hero, random.pick(places).place, tool);
        paid.push(...reward.map(({ pos = 0 }) => pos));
      } else if (beast) {
        const { reward } = hero.request("NewMine_KillMonster", { pos: beast.place + 1 });
        expect(reward).toBeUndefined();
      } else throw new Error("no prize, brick or animal is in reach");
    }
    // Beating the marten also pays the prizes left behind, so the sum is eight whatever the path.
    // Eight different places prove that none was paid twice.
    expect({ prizes: paid.length, places: new Set(paid).size }).toEqual({ prizes: 8, places: 8 });
    won++;
  }
  const spent = (shovels - hero.ownedAmount(ITEM_CODE.shovel)) / won;
  // Shovels found in the den are already subtracted.
  expect(spent).toBeLessThan(40);
});

test.each<[what: string, refusal: string, cheat: (hero: TestPlayer) => unknown]>([
  ["a brick with no open cell beside it", "Mine_NearNotSpace", (hero) => use(hero, 41, SHOVEL)],
  ["a bomb on a brick", "Mine_ErrorData", (hero) => use(hero, 1, BOMB)],
  [
    "taking a prize from a cell without one",
    "Mine_NoRewardGrid",
    (hero) => hero.request("NewMine_GetReward", { pos: 2 }),
  ],
  [
    "fighting in a cell without an animal",
    "Mine_NoMonsterGrid",
    (hero) => hero.request("NewMine_KillMonster", { pos: 2 }),
  ],
])("in the den, %s is refused", (_, refusal, cheat) => {
  expect(() => cheat(enterDen())).toThrow(refusal);
});

test("a brick beside an animal can't be dug until the animal is beaten", () => {
  const hero = enterDen();
  hero.inTransaction((player) => {
    const cells = denOf(player);
    // Place 8 is position 9 in requests. The animal stands in an open cell, next to the brick at
    // place 9.
    cells[8] = { id: 401, flag: true, below: [] };
    cells[9] = { id: 3, below: [] };
  });
  expect(() => use(hero, 9, SHOVEL)).toThrow("Mine_NearHadMonster");
  const shovels = hero.ownedAmount(ITEM_CODE.shovel);
  for (let blow = 0; blow < 2; blow++) hero.request("NewMine_KillMonster", { pos: 9 });
  use(hero, 9, SHOVEL);
  // Two blows and one dig, at one shovel each.
  expect(shovels - hero.ownedAmount(ITEM_CODE.shovel)).toBe(3);
  expect(readCells(hero)[9].flag).toBe(true);
});
