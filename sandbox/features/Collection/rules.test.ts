/*
 * Tests the treasure rules through requests to a test world, as a client would send them. The
 * cases cover finding every treasure, raising one to its maximum level and rejected loadouts. The
 * last test sends no requests: it compares the planned spending on treasures with the planned
 * income of coins.
 */
import { expect, test } from "vitest";
import { attribute, grant, itemAmount, measure, moneyAmount } from "#rules";
import { CHAPTERS, incomeBetween } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { bonusAtLevel, findPrices, LEVELS, levelPrices, plannedTreasures, treasures } from "./treasures";

const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);
/**
 * Gives enough coins that no request in these tests fails for lack of them.
 */
const enrich = (hero: TestPlayer) =>
  hero.inTransaction((player) => grant(player, [moneyAmount("Spade", 10_000_000)], "Test_Panel"));

test("each treasure is found once, rare ones late, at rising prices; it takes a free slot only in the first loadout", () => {
  const world = new TestWorld();
  expect(() => world.enter("fresh").request("Collection_getCollection", {})).toThrow();
  for (const plan of [1, 2]) {
    const hero = world.enter(`oneHour${plan}`);
    const owned = Object.keys(hero.baseData.collection?.collectionData ?? {}).map(Number);
    enrich(hero);
    const before = Number(hero.ownedAmount("Spade"));
    // Empties the first loadout, so that all its slots are free whichever treasures the player
    // already has.
    hero.request("Collection_UpdateCollectionSquad", { oldId: 1, squads: { id: 1, squads: {} } });
    hero.request("Collection_CollectionSquadEquip", { id: plan });
    // The prices only supply the count here: one request for each treasure still missing.
    const finds = findPrices.slice(owned.length).map(() => hero.request("Collection_getCollection", {}));
    expect([...owned, ...finds.map(({ collection }) => collection?.id)].sort()).toEqual(
      treasures.map(({ id }) => id),
    );
    const qualities = finds.map(
      ({ collection }) => treasures.find(({ id }) => id === collection?.id)?.quality ?? 0,
    );
    // With an odd number of finds the earlier half is the larger one: 5 split into 3 and 2. The
    // later finds must then outweigh it in quality although they are fewer.
    const half = Math.ceil(qualities.length / 2);
    expect(sum(qualities.slice(half))).toBeGreaterThan(sum(qualities.slice(0, half)));
    expect(finds.flatMap(({ pos }) => pos ?? []).sort()).toEqual(plan === 1 ? [1, 2, 3, 4, 5, 6] : []);
    // The price depends on how many treasures are owned, not on which one is found, so the total
    // is known despite the random order.
    expect(before - Number(hero.ownedAmount("Spade"))).toBe(sum(findPrices.slice(owned.length)));
    expect(() => hero.request("Collection_getCollection", {})).toThrow("Collection_CollectionMaxNum");
  }
});

test("a treasure received as an item is owned, and can be raised to its maximum level", () => {
  const hero = new TestWorld().enter("oneHour");
  const { id, item: code } = treasures[3];
  const strength = () => [
    Number(attribute(hero.player, "attackPercent")),
    measure(hero.player, "ColletionLevelCount"),
  ];
  const [attack, levels] = strength();
  enrich(hero);
  expect(() => hero.request("Collection_LevelUp", { id })).toThrow("Collection_CollectionNotGet");
  hero.inTransaction((player) => grant(player, [itemAmount(code)], "Test_Panel"));
  expect(hero.all("Collect_ActivateCollect")).toEqual([{ collect: { id, level: 1 } }]);
  // The treasure arrives at level 1 and each price buys one more level, so paying all of them ends
  // at `LEVELS`.
  for (const _price of levelPrices) hero.request("Collection_LevelUp", { id });
  expect(strength()).toEqual([attack + bonusAtLevel(LEVELS), levels + LEVELS]);
  expect(() => hero.request("Collection_LevelUp", { id })).toThrow("Collection_CollectionMaxLevel");
});

// Each row holds a description, the number of the loadout to replace, the loadout sent and a part
// of the expected refusal; `toThrow` accepts a matching substring.
test.each([
  ["a treasure that isn't owned", 2, { id: 2, squads: { 1: { pos: 1, id: 104 } } }, "NotGet"],
  ["a treasure in another type's slot", 2, { id: 2, squads: { 2: { pos: 2, id: 101 } } }, "ReplaceError"],
  ["a changed plan number", 2, { id: 3 }, "ReplaceError"],
  ["a fourth plan", 0, { id: 0 }, "SquadsFull"],
  ["an unknown plan", 9, { id: 9 }, "NotFound"],
  ["a name that is too long", 1, { id: 1, name: "长".repeat(9) }, "ParamError"],
])("the server rejects a treasure loadout with %s", (_what, oldId, squads, refusal) => {
  const hero = new TestWorld().enter("oneHour");
  expect(() => hero.request("Collection_UpdateCollectionSquad", { oldId, squads })).toThrow(refusal);
});

test.each([40, 80, 130, 200, CHAPTERS])(
  "at chapter %i a player who progresses as planned has spent about as many coins on treasures as came in",
  (chapter) => {
    const { found, level } = plannedTreasures(chapter);
    // Every found treasure is counted at the same level. Reaching level 3, for example, costs the
    // first two level prices.
    const spent = sum(findPrices.slice(0, found)) + found * sum(levelPrices.slice(0, level - 1));
    expect(Math.abs(spent / incomeBetween("oldCoins", 0, chapter) - 1)).toBeLessThan(0.25);
  },
);
