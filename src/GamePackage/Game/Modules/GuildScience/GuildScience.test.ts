/*
 * Checks learning guild talents through the real window: quick taps must stop at a talent's
 * highest level, and leaving the guild must keep what was learnt but end the reminder to learn
 * more. Both tests hand out currency and reset the tree first, so that levels start at 0 whatever
 * was learnt before.
 */
import { expect, test } from "vitest";
import { ModelManager, RedManager, screenCenterOf, upTo } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const VIEW = "GuildScienceView";
const model = () => ModelManager.GuildScienceModel;

test("once a guild talent has its highest level, further quick taps don't pay for the next talent", async () => {
  await client.give("GuildSci", 1e6);
  await client.give("Diamond", 1000);
  await client.open(VIEW);
  await client.tap(VIEW, "tree.btnPanel.btn_reset");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  // The first talent of each of the first two floors.
  const [[first], [next]] = model().floorsOf(1);
  const { levelMax } = model().getAttrConfigById(first.talentId);
  // The position is measured once, so the later taps hit the same spot even if the panel has moved
  // on to the next talent.
  const button = screenCenterOf(client.find(VIEW, "tree.btnPanel.btn_upgrade"));
  // Three taps more than needed: for a highest level of 5 that is 8 taps, and the last three must
  // not reach the next talent.
  for (const _tap of upTo(levelMax + 3)) await client.tapAt(button);
  const levels = [first, next].map(({ talentId }) => model().getTalentLevelById(talentId));
  expect(levels).toEqual([levelMax, 0]);
});

test("a member learns a talent with one tap; after leaving the guild it is kept, but there is no red dot for the next one", async () => {
  await client.stopFighting();
  await client.give("GuildSci", 5000);
  await client.give("Diamond", 1000);
  await client.open(VIEW);
  await client.tap(VIEW, "tree.btnPanel.btn_reset");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  const [[{ talentId }]] = model().floorsOf(1);
  const learnt = () => [model().getTalentLevelById(talentId), RedManager.getTips("V_GuildScience_upgrade_1")];
  expect(learnt()).toEqual([0, true]);
  const weak = client.power();
  await client.tap(VIEW, "tree.btnPanel.btn_upgrade");
  await client.wait(1);
  expect(learnt()).toEqual([1, true]);
  expect(client.power()).toBeGreaterThan(weak);
  // Outside a guild the model's isOpen is false, which is what should put out the red dot while
  // the level stays 1.
  await client.request("Guild_LeaveGuild", {});
  await client.wait(1);
  expect(learnt()).toEqual([1, false]);
});
