/*
 * Tests elixirs in two ways. The first test plays through the requests as a hero in a `TestWorld`,
 * where each step relies on what the steps before it have left in the bag and in the count. The
 * second one needs no player and compares the calculated worths and limits with the planned
 * strength.
 */
import { expect, test } from "vitest";
import { attribute, grant, itemAmount } from "#rules";
import { CHAPTERS, pointsOf } from "../../balance";
import { dailyPay } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { elixirs, foundBetween, grades } from "./elixirs";

/**
 * Both are of the first grade, since codes run through the kinds before the next grade begins.
 */
const [attack, life] = elixirs;
const give = (hero: TestPlayer, code: number, amount: number) =>
  hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel"));

test("elixirs are taken one at a time or all at once, have a permanent effect, and can't exceed their maximum", () => {
  const world = new TestWorld();
  const take = (hero: TestPlayer, type: number) =>
    hero.request("InternalDan_Take", { type, code: attack.code }).amount;
  expect(() => take(world.enter("oneHour"), 1)).toThrow("InternalDan_NotOpen");
  const hero = world.enter("late");
  const chapter = CHAPTERS - 20;
  hero.inTransaction((player) => fastForwardTo(player, chapter));
  // Fast-forwarding has already counted the elixirs found up to this chapter as taken, so only
  // this many still fit.
  const room = attack.limit - foundBetween(attack.from, chapter);
  const before = Number(attribute(hero.player, "attack"));
  // With none in the bag, taking all still tries to pay for one, and that is refused.
  expect(() => take(hero, 2)).toThrow("NotEnough");
  give(hero, attack.code, room + 3);
  expect(() => take(hero, 3)).toThrow("ParamError");
  // The calls run from left to right: one is taken, then the rest of the room, and the 3 surplus
  // ones stay in the bag.
  expect([take(hero, 1), take(hero, 2), hero.ownedAmount(attack.code)]).toEqual([1, room - 1, 3]);
  expect(Number(attribute(hero.player, "attack")) - before).toBe(room * attack.worth);
  expect(() => take(hero, 1)).toThrow("InternalDan_UpperLimit");
  give(hero, life.code, 2);
  hero.request("InternalDan_OneKeyTake", {});
  expect([hero.ownedAmount(attack.code), hero.ownedAmount(life.code)]).toEqual([3, 0]);
  // Only the surplus attack elixirs are left, so the refusal names the maximum and not a lack of
  // items.
  expect(() => hero.request("InternalDan_OneKeyTake", {})).toThrow("InternalDan_UpperLimit");
});

test("each grade of elixirs is found from its chapter on, gives more and has a lower maximum; together they give the planned strength", () => {
  const ofAttack = elixirs.filter(({ points }) => points === "attack");
  const isFound = (code: number, chapter: number) =>
    dailyPay("idle", chapter).some((resource) => resource.code === code);
  for (const [i, { code, from, worth, limit }] of ofAttack.entries()) {
    expect([from - 1, from, CHAPTERS].map((chapter) => isFound(code, chapter))).toEqual([false, true, true]);
    if (i > 0) expect([worth > ofAttack[i - 1].worth, limit < ofAttack[i - 1].limit]).toEqual([true, true]);
  }
  for (const { from } of grades) {
    // A grade's worth is fitted to the end of its range. In between, the sum only comes near the
    // plan, hence the wide bounds. Grades that start later add 0.
    const chapter = from + 25;
    const given = ofAttack.reduce((sum, one) => sum + one.worth * foundBetween(one.from, chapter), 0);
    const part = given / pointsOf("elixirs", chapter).attack;
    expect(part).toBeGreaterThan(0.6);
    expect(part).toBeLessThan(2);
  }
});
