/*
 * Summons skills, pets and magic equipment as ready-made test players, then checks payment,
 * refusals, chances, levels, video limits and the daily limit on replaced tickets. Where the stock
 * of tickets matters, `hold` sets it first, since missing tickets are paid with money. Costs and
 * cooldowns are read from the tables, and random results are compared within bounds.
 */
import { expect, test } from "vitest";
import {
  SummonTimesType as Batch,
  DAY_MS,
  grant,
  ItemType,
  increaseCounter,
  itemAmount,
  measure,
  meetsConditions,
  pay,
  SECOND_MS,
  SummonType,
  TestType,
} from "#rules";
import { CHANCE_SCALE, CHAPTERS, oneTo } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { KINDS } from "./kinds";

const { Skill, Pet, GodEquip } = SummonType;
const TICKET = goods.petTickets.code;

const constantsOf = (hero: TestPlayer) => hero.player.row("t_SummonConst", 0);

/**
 * Sets the stock to exactly `amount`: everything owned is paid away first, then the new number is
 * granted.
 */
function hold(hero: TestPlayer, code: number, amount: number) {
  hero.inTransaction((player) => {
    pay(player, [itemAmount(code, hero.ownedAmount(code))], "Test_Panel");
    grant(player, [itemAmount(code, amount)], "Test_Panel");
  });
}

// The columns are case, tickets held, tickets left and tickets to replace. The batch costs 15, so
// 20 leave 5, while 10 leave none and 5 must be replaced.
test.each([
  ["all", 20, 5, 0],
  ["some", 10, 0, 5],
  ["none", 0, 0, 15],
])(
  "a player who has %s of the tickets pays for the missing ones with money",
  (_case, held, left, missing) => {
    const hero = new TestWorld().enter("oneHour");
    hold(hero, TICKET, held);
    // Read before the request, because both are compared as differences afterwards.
    const [money, draws] = [hero.ownedAmount("Diamond"), measure(hero.player, "SummonCount", Pet)];
    const { rewards } = hero.request("Summon_Summon", { type: Pet, id: Batch.One });
    expect(rewards.map(({ code }) => hero.player.row("t_item", code).type)).toEqual(
      Array(15).fill(ItemType.Pet),
    );
    expect([hero.ownedAmount(TICKET), money - hero.ownedAmount("Diamond")]).toEqual([
      left,
      missing * constantsOf(hero).replaceCost[0].amount,
    ]);
    expect(measure(hero.player, "SummonCount", Pet) - draws).toBe(15);
  },
);

// `Batch.Three` has 175 draws; `Batch.Four` is a single draw, which is refused for pets.
test.each([
  ["a locked kind", "oneHour", GodEquip, Batch.Four, "Summon_SummonNotOpen"],
  ["equipment", "everything", SummonType.Equip, Batch.One, "Summon_ErrorData"],
  ["the largest batch at too low a level", "oneHour", Skill, Batch.Three, "Summon_SummonLevelError"],
  ["a batch of another kind", "everything", Pet, Batch.Four, "Summon_ErrorData"],
])("a request to summon is refused for %s", (_case, account, type, id, refusal) => {
  expect(() => new TestWorld().enter(account).request("Summon_Summon", { type, id })).toThrow(refusal);
});

test("the chances of every summon level add up to 100 %, and the results follow them", () => {
  const hero = new TestWorld().enter("everything");
  for (const { type } of KINDS)
    for (const rates of Object.values(hero.player.row("t_SummonShow", type)))
      expect(rates.reduce((sum, { draw }) => sum + draw, 0)).toBe(CHANCE_SCALE);
  const won = Array.from(
    { length: 40 },
    () => hero.request("Summon_Summon", { type: Pet, id: Batch.Three }).rewards,
  );
  // A batch of 175 draws comes in at most 35 entries, each with an amount, so the check below adds
  // up amounts instead of counting entries.
  expect(Math.max(...won.map(({ length }) => length))).toBeLessThanOrEqual(35);
  for (const { id, draw } of hero.player.row("t_SummonShow", Pet)[20]) {
    const entries = won.flat().filter(({ code }) => hero.player.row("t_item", code).color === id);
    // A chance of 1 % leads to 70 of 7,000 draws; the sum may then be off by about 33, four times
    // the root of 70.
    const expected = (40 * 175 * draw) / CHANCE_SCALE;
    expect(Math.abs(entries.reduce((sum, { amount }) => sum + amount, 0) - expected)).toBeLessThan(
      4 * Math.sqrt(expected),
    );
  }
});

test("of magic equipment of the same quality, pieces with fewer stars come more often", () => {
  const hero = new TestWorld().enter("everything");
  // 30 batches of 10 draws use 300 tickets, so no ticket has to be replaced and the daily limit on
  // that doesn't interfere.
  hold(hero, goods.magicTickets.code, 300);
  const stars = oneTo(30)
    .flatMap(() => hero.request("Summon_Summon", { type: GodEquip, id: Batch.Five }).rewards)
    .map(({ code }) => hero.player.row("t_GodEquip", code).stars);
  const [one, two, three] = [1, 2, 3].map((count) => stars.filter((each) => each === count).length);
  expect([one > 2 * two, two > 2 * three]).toEqual([true, true]);
});

test("summons raise the summon level; with full progress it rises as soon as a chapter meets its conditions", () => {
  const hero = new TestWorld().enter("tenMinutes");
  const levels = hero.player.row("t_Summon", Pet);
  // Index 0 belongs to level 1, hence the added 1. The result is the first level that can't be
  // left yet, as its conditions aren't met.
  const gated = Object.values(levels).findIndex((row) => !meetsConditions(hero.player, row)) + 1;
  hold(hero, TICKET, 100_000);
  const summon = () => hero.request("Summon_Summon", { type: Pet, id: Batch.Two }).data;
  hero.request("Test_Cmd", { type: TestType.Summon, value1: Pet, value2: 1 });
  // Enough batches of 35 draws to fill the levels up to and including the one after `gated`: a sum
  // of 100 would take 3.
  const drawn = Math.ceil(oneTo(gated + 1).reduce((sum, level) => sum + levels[level].exp, 0) / 35);
  // The level must stop at `gated`, although the progress would suffice for more.
  expect(oneTo(drawn).map(summon).at(-1)?.level).toBe(gated);
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: CHAPTERS });
  // No summon follows, so the rise must come from the passed chapter, and it must go up more than
  // one level at once.
  hero.inTransaction((player) => increaseCounter(player, "ChapterPassTimes"));
  expect(hero.last("Summon_RefreshAdTimes")?.summonData?.[Pet].level).toBeGreaterThan(gated + 1);
});

test("videos for summons have a cooldown and a daily limit, and each gives one more summon than the last, up to the maximum", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const { original, max, adSummonCd } = constantsOf(hero);
  const watch = () => hero.request("Summon_AdvertSummon", { type: Skill }).rewards.length;
  expect(watch()).toBe(original);
  expect(watch).toThrow("Summon_AdvertSummonInCd");
  world.skip(adSummonCd * SECOND_MS);
  expect(watch()).toBe(original + 1);
  world.skip(adSummonCd * SECOND_MS);
  // The cooldown is over, so this refusal comes from the limit of two videos a day.
  expect(watch).toThrow("Summon_AdvertTimesDone");
  world.skip(DAY_MS);
  // The new day clears `adTimes`, but `adNum` stays at 2, so the next video gives `original` + 2.
  expect(hero.last("Summon_RefreshAdTimes")?.summonData?.[Skill]).toMatchObject({ adTimes: 0, adNum: 2 });
  expect(watch()).toBe(original + 2);
  // Each day's video adds one summon until the maximum, so `max` days are enough to reach it.
  for (let day = 0; day < max; day++) {
    world.skip(DAY_MS);
    watch();
  }
  world.skip(DAY_MS);
  expect(watch()).toBe(max);
});

test("the number of magic tickets that money can replace per day is limited", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const summon = () => hero.request("Summon_Summon", { type: GodEquip, id: Batch.Five }).data.replaceCount;
  hold(hero, goods.magicTickets.code, 0);
  // Each batch lacks all 10 tickets, so the count of replaced ones goes from 10 to 20; a third
  // batch would exceed the limit.
  expect([summon(), summon()]).toEqual([10, 20]);
  expect(summon).toThrow("Summon_SummonReplaceLimitError");
  // With tickets in stock nothing is replaced, so the request passes and the count stays at 20.
  hold(hero, goods.magicTickets.code, 10);
  expect(summon()).toBe(20);
  world.skip(DAY_MS);
  // The count starts afresh, and the 10 held tickets are used up, so all 10 are replaced again.
  expect(summon()).toBe(10);
});
