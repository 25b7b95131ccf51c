/*
 * Tests the guild's talents through requests to a test world, as a client would send them. Each
 * test first brings a new player to the chapter where guilds open and hands out merit and
 * diamonds, because learning costs merit and a reset has its own fee. Amounts and attributes are
 * compared before and after, so the tests don't depend on exact prices.
 */
import { expect, test } from "vitest";
import { attribute, grant, measure } from "#rules";
import { opensAt } from "../../balance";
import { amountOf, goods } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";

test("a member learns talents one after the other, keeps them without a guild, and gets the whole price back after a reset", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.inTransaction((player) => {
    fastForwardTo(player, opensAt.guild);
    grant(player, [amountOf("merit", 500), amountOf("diamonds", 5000)], "Activity_BuyWeekGift");
  });
  const { player } = hero;
  const [first, second] = player.rows("t_FactionGiftAtt").filter(({ type }) => type === 1);
  const learn = ({ talentId: id }: typeof first) => hero.request("Guild_TalentLevelUp", { id }).talent?.level;
  // Without a guild even the first talent is refused.
  expect(() => learn(first)).toThrow();
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });

  // Taken before anything is learnt, as the values that the reset has to restore exactly.
  const [merit, attack] = [hero.ownedAmount("GuildSci"), Number(attribute(player, "finalAttack"))];
  // The second talent stays locked until the first is learnt, here up to its highest level.
  expect(() => learn(second)).toThrow("Guild_TalentNotUnlock");
  for (let level = 1; level <= first.levelMax; level++) expect(learn(first)).toBe(level);
  expect(() => learn(first)).toThrow("Guild_TalentMaxLevel");
  expect(hero.ownedAmount("GuildSci")).toBeLessThan(merit);
  const learnt = Number(attribute(player, "finalAttack"));
  expect(learnt).toBeGreaterThan(attack);

  hero.request("Guild_LeaveGuild", {});
  expect(Number(attribute(player, "finalAttack"))).toBe(learnt);
  expect(() => learn(second)).toThrow();
  // Works without a guild, although learning was refused just before.
  hero.request("Guild_ResetTalent", { type: 1 });
  expect(hero.ownedAmount("GuildSci")).toBe(merit);
  expect(Number(attribute(player, "finalAttack"))).toBe(attack);
});

test("the guild race, which counts spent merit, doesn't count what a reset has given back", () => {
  const hero = new TestWorld().enter("oneHour");
  hero.inTransaction((player) => {
    fastForwardTo(player, opensAt.guild);
    grant(player, [amountOf("merit", 500), amountOf("diamonds", 5000)], "Activity_BuyWeekGift");
  });
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });
  const [{ talentId: id, cost }] = hero.player.rows("t_FactionGiftAtt").filter(({ type }) => type === 1);
  const spent = () => hero.inTransaction((player) => measure(player, "ItemCost", goods.merit.code));
  const before = spent();
  const learn = () => {
    hero.request("Guild_TalentLevelUp", { id });
    // In units of the first level's price, so that the expected values are plain counts.
    return (spent() - before) / Number(cost[0].amount);
  };
  expect(learn()).toBe(1);
  hero.request("Guild_ResetTalent", { type: 1 });
  // The counter stays at 1, because this level is paid with the merit that the reset has returned.
  expect(learn()).toBe(1);
  // The returned merit is used up by now, so this level counts in full. The 2 also needs it to
  // cost as much as the first.
  expect(learn()).toBe(2);
});
