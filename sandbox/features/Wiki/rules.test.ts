/*
 * Checks the handbook by sending requests as test players. The first test feeds the two pets of
 * one set in steps and compares the set's level after each; the second expects a different refusal
 * from each of three accounts.
 */
import { expect, test } from "vitest";
import { grant, itemAmount, TestType } from "#rules";
import { opensAt, taskAfter } from "../../balance";
import { TestWorld } from "../../servers/testWorld";
import { pets } from "../Pet/pets";

/** With two pets, a tiger and a crane. */
const SET = 307;

test("a handbook set is upgraded to the level of its weakest member, but not beyond its maximum", () => {
  const hero = new TestWorld().enter("fresh");
  // Moves the new player past the chapter that opens the handbook; before it, every upgrade would
  // be refused as not open.
  hero.request("Test_Cmd", { type: TestType.Task, value1: taskAfter(opensAt.handbook) });
  const cost = (level: number) => hero.player.row("t_PetLevel", level).cost;
  const raise = () => hero.request("Wiki_LevelUp", { id: SET }).info?.level;
  const feed = (figure: string, fragments: number) => {
    const fragmentAmounts = pets
      .filter((pet) => pet.figure === figure)
      .map((pet) => itemAmount(pet.item, fragments));
    hero.inTransaction((player) => grant(player, fragmentAmounts, "Test_Panel"));
    hero.request("Pet_LevelUpBatch", {});
  };
  // A strong tiger alone is not enough, because the weakest member decides.
  feed("tiger", 999);
  expect(raise).toThrow("Wiki_CanNotLevelUp");
  // One fragment for the crane itself, then the costs of levels 1 and 2, which bring it to level
  // 3.
  feed("crane", 1 + cost(1) + cost(2));
  expect(raise()).toBe(3);
  expect(raise).toThrow("Wiki_CanNotLevelUp");
  feed("crane", 999);
  expect(raise()).toBe(hero.player.row("t_Wiki", SET).maxLevel);
  expect(raise).toThrow("Wiki_WikiMaxLevel");
});

test.each([
  ["tenMinutes", "Wiki_WikiNotOpen"],
  ["oneHour", "Wiki_ChordCanNotLevelUp"],
  ["everything", "Wiki_WikiChordMaxLevel"],
])("player %s can't raise the handbook's resonance bonus: %s", (account, refusal) => {
  expect(() => new TestWorld().enter(account).request("Wiki_ChordLevelUp", {})).toThrow(refusal);
});
