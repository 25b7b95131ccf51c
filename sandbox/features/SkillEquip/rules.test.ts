/*
 * Checks that a loadout with invalid casting delays is refused as a whole.
 */
import { expect, test } from "vitest";
import { TestWorld } from "../../servers/testWorld";

// The last two cases use 1000 and 2000, so that the slot is at fault and not the value.
test.each([
  ["a value that players can't choose", [{ key: 1, value: 1 }]],
  ["a delay for a slot that doesn't exist", [{ key: 6, value: 1000 }]],
  ["two delays for one slot", [1000, 2000].map((value) => ({ key: 1, value }))],
])("the server rejects casting delays of skills with %s", (_what, skillDelay) => {
  const hero = new TestWorld().enter("everything");
  expect(() => hero.request("Skill_UpdateSkillSquad", { oldId: 1, squads: { id: 1, skillDelay } })).toThrow(
    "ParamError",
  );
});
