/*
 * Opens the comparison window with values derived from the player's own, and reads the mark of
 * each basic attribute.
 */
import { expect, test } from "vitest";
import { FightAttrType, ModelManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("tenMinutes");

test("a comparison marks higher and lower values, but not values that are displayed alike", async () => {
  const { attack, hp, defense, hpRecover, attackSpeed } = FightAttrType;
  const mine = (id: FightAttrType) => Number(ModelManager.PlayerRoleModel.getAttrValue(id));
  // Attack and recovery are equal, hp is ten times higher, and one more point of attack speed
  // doesn't alter the displayed text. Defense is left out and counts as 0.
  const attrs = {
    [attack]: mine(attack),
    [hp]: 10 * mine(hp),
    [hpRecover]: mine(hpRecover),
    [attackSpeed]: mine(attackSpeed) + 1,
  };
  await client.open("AttsCompareView", { attrs });
  const rows = client.find("AttsCompareView", "attPanel.baseList").getRows();
  // With no defense of their own, the third row would be "none" instead of "higher".
  expect(mine(defense)).toBeGreaterThan(0);
  expect(rows.map(({ ui }) => ui.attupdown.pageOf("stateCtrl"))).toEqual([
    "none",
    "notHigher",
    "higher",
    "none",
    "none",
  ]);
});
