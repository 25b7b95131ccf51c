/*
 * Tests appearances through the requests that a client sends, against a `TestWorld` created anew
 * for each test or case. Items are granted directly in a transaction, so a test can set up exactly
 * the stock that a request needs. The last test checks the catalogue against the main tasks'
 * rewards instead.
 */
import { expect, test } from "vitest";
import { AppearanceType, grant, itemAmount, power, profileOf } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { prizesByChapter } from "../MainTask/chapterPrizes";
import { cardDecorations, outfits } from "./appearanceCatalogue";

const { HeadFrame, Bubble, Weapon, Mount, Fashion } = AppearanceType;

test("a decoration's item unlocks it once, and its HP bonus counts from then on", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const avatarFrame = { appearanceType: HeadFrame, appearanceId: 6 };
  const code = hero.player.row("t_AppearanceActive", HeadFrame)[6].itemId ?? 0;
  expect(() => hero.request("Appearance_ActiveAppearance", avatarFrame)).toThrow("ItemNotEnough");
  expect(() => hero.request("Appearance_ChangeAppearance", avatarFrame)).toThrow("Appearance_NotActive");
  // Two items, so that one is left after unlocking. The second attempt below then fails because
  // the frame is already owned, not for lack of an item.
  hero.inTransaction((player) => grant(player, [itemAmount(code, 2)], "Appearance_ActiveAppearance"));
  const before = Number(power(hero.player));
  hero.request("Appearance_ActiveAppearance", avatarFrame);
  expect(Number(power(hero.player))).toBeGreaterThan(before);
  expect(() => hero.request("Appearance_ActiveAppearance", avatarFrame)).toThrow("ParamError");
  hero.request("Appearance_ChangeAppearance", avatarFrame);
  // The frame must still be worn after a restart, which shows that it was stored.
  world.restart();
  expect(world.enter("oneHour").baseData.useAppearance?.[HeadFrame].useId).toBe(6);
});

test("some bots wear the chat bubbles that they have earned", () => {
  const bots = new TestWorld().enter("oneHour").player.realm.players.filter(({ isBot }) => isBot);
  const bubbles = bots.map((bot) => profileOf(bot).useAppearance?.[Bubble]?.useId);
  // Bots without a bubble add undefined to the set as one value, so more than 2 means at least two
  // different bubbles.
  expect(new Set(bubbles).size).toBeGreaterThan(2);
});

test.each([
  ["unlocking a weapon appearance", "Appearance_ActiveAppearance", Weapon, 13, "ParamError"],
  [
    "unlocking an appearance that doesn't exist",
    "Appearance_ActiveAppearance",
    HeadFrame,
    99,
    "Appearance_ActiveNotUnlock",
  ],
  [
    "wearing a mount without the mounts' own request",
    "Appearance_ChangeAppearance",
    Mount,
    101,
    "Appearance_Appearance",
  ],
  [
    "wearing an outfit without the outfits' own request",
    "Appearance_ChangeAppearance",
    Fashion,
    1,
    "Appearance_Appearance",
  ],
  ["taking off a chat bubble", "Appearance_ChangeAppearance", Bubble, 0, "ParamError"],
] as const)("for appearances, %s is refused", (_what, request, appearanceType, appearanceId, refusal) => {
  // The player is new and owns none of these items, so the expected error also shows that the
  // request is refused for its kind or id before any cost matters.
  const hero = new TestWorld().enter("fresh");
  expect(() => hero.request(request, { appearanceType, appearanceId })).toThrow(refusal);
});

test("an outfit can be worn once its first level is unlocked", () => {
  const hero = new TestWorld().enter("fresh");
  const [{ item: code }] = outfits;
  // Wearing comes first here to show that it is refused until the level-up below has unlocked the
  // outfit.
  expect(() => hero.request("Fashionable_Wear", { id: 1 })).toThrow("ParamError");
  hero.inTransaction((player) => grant(player, [itemAmount(code)], "Fashionable_LevelUp"));
  hero.request("Fashionable_LevelUp", { id: 1 });
  hero.request("Fashionable_Wear", { id: 1 });
  expect(profileOf(hero.player).useAppearance?.[Fashion]).toMatchObject({ useId: 1, level: 1 });
});

test("each level of each outfit costs one of its items", () => {
  const hero = new TestWorld().enter("fresh");
  for (const { id, item: code } of outfits) {
    const upgrade = () => hero.request("Fashionable_LevelUp", { id }).info;
    // The levels are bought in the order of the rows, each with exactly its own cost.
    for (const { cost } of Object.values(hero.player.row("Fashionable", id))) {
      expect(cost).toEqual([itemAmount(code, 1)]);
      // Also shows that the level before left no item over.
      expect(upgrade).toThrow("ItemNotEnough");
      hero.inTransaction((player) => grant(player, cost, "Fashionable_LevelUp"));
      upgrade();
      expect(hero.ownedAmount(itemAmount(code))).toBe(0);
    }
    // All levels are bought now. With an item in stock, the refusal can only come from the level
    // limit.
    hero.inTransaction((player) => grant(player, [itemAmount(code)], "Fashionable_LevelUp"));
    expect(upgrade).toThrow("ParamError");
  }
});

test("main tasks give every outfit, and every decoration that players don't own from the start", async () => {
  // Outfits are given in turn and can occur repeatedly, so the codes are only checked for
  // presence, not counted.
  const paid = [...(await prizesByChapter()).values()].flat().map(({ code }) => code);
  const wanted = [
    ...outfits.map(({ item }) => item),
    ...cardDecorations.flatMap(({ itemId }) => itemId || []),
  ];
  // Comparing the list with an empty one makes a failure name the codes that no task gives.
  expect(wanted.filter((code) => !paid.includes(code))).toEqual([]);
});
