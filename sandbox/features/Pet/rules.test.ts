/*
 * Checks the pet rules by sending requests to a TestWorld and comparing answers, pushes and
 * refusals. The players are ready-made accounts at different stages, and the expected costs and
 * bonuses are read from the tables, so that a change of balance needs no change here. Each test
 * enters a world of its own, so nothing carries over between them.
 */
import { expect, test } from "vitest";
import { attribute, grant, itemAmount, measure } from "#rules";
import { bonusOf, READY_MADE_PLAYERS } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { ownedPets } from "./ownedPets";
import { pets } from "./pets";
import rules from "./rules";

const [rabbit, pigeon] = pets;
/**
 * The last design, and so of the highest quality, 8.
 */
const dragon = pets[pets.length - 1];
/**
 * Fragments are granted as bag items, so the first one passes through the item's `received` rule
 * and unlocks the pet.
 */
const give = (hero: TestPlayer, { item: code }: { item: number }, amount: number) =>
  hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel"));
/**
 * squadOf(101, 102) gives { 0: { id: 101, pos: 0 }, 1: { id: 102, pos: 1 } }.
 */
const squadOf = (...ids: number[]) => Object.fromEntries(ids.map((id, pos) => [pos, { id, pos }]));

test("a new player has one squad, and the first fragment of a pet unlocks it", () => {
  const hero = new TestWorld().enter("fresh");
  expect(Object.keys(hero.baseData.pet?.petSquads ?? {})).toEqual(["1"]);
  give(hero, dragon, 3);
  expect(hero.all("Pet_ActivatePet")).toEqual([{ pet: { id: dragon.id, level: 1 } }]);
  // Unlocking uses up one of the three fragments. At level 1 the bonus is just the first value,
  // with no step added.
  expect([hero.ownedAmount(dragon.item), Number(attribute(hero.player, "attackPercent"))]).toEqual([
    2,
    hero.player.row("t_Pet", dragon.id).ownAtt[0].value,
  ]);
  give(hero, dragon, 1);
  // A pet that is owned already isn't unlocked again: nothing is pushed and the fragment is kept,
  // 2 + 1 = 3.
  expect([hero.all("Pet_ActivatePet"), hero.ownedAmount(dragon.item)]).toEqual([[], 3]);
  // The measure counts pets of at least the given quality, so the dragon counts for 8 but not for
  // 9.
  expect([8, 9].map((quality) => measure(hero.player, "PetQualityCount", quality))).toEqual([1, 0]);
});

test("pets are upgraded one level at a time or all at once, up to the highest level", () => {
  const hero = new TestWorld().enter("tenMinutes");
  const { id } = dragon;
  // Spends what the ready-made player has saved up. Otherwise the later batch could raise other
  // pets too, and the count of two upgrades would be wrong.
  hero.request("Pet_LevelUpBatch", {});
  expect(() => hero.request("Pet_LevelUp", { id })).toThrow("Pet_PetNotGet");
  const cost = (level: number) => hero.player.row("t_PetLevel", level).cost;
  // One fragment goes into unlocking, which leaves the player one short of the first upgrade.
  give(hero, dragon, cost(1));
  expect(() => hero.request("Pet_LevelUp", { id })).toThrow("Pet_PetNotEnough");
  // Makes up for the missing one and adds the second price, so exactly two upgrades can be paid
  // and nothing is left over.
  give(hero, dragon, 1 + cost(2));
  const before = measure(hero.player, "PetUpLevelTimes");
  expect(hero.request("Pet_LevelUp", { id })).toEqual({ pet: { id, level: 2 } });
  expect(hero.request("Pet_LevelUpBatch", {}).petData?.[id]).toEqual({ id, level: 3 });
  expect([hero.ownedAmount(dragon.item), measure(hero.player, "PetUpLevelTimes") - before]).toEqual([0, 2]);
  // More than the remaining levels cost, so the batch has to stop at the highest level and not for
  // lack of fragments.
  give(hero, dragon, 9999);
  expect(hero.request("Pet_LevelUpBatch", {}).petData?.[id].level).toBe(
    hero.player.row("t_Pet", id).maxLevel,
  );
  expect(() => hero.request("Pet_LevelUp", { id })).toThrow("Pet_PetMaxLevel");
});

test.each([
  ["a slot that isn't unlocked", { id: rabbit.id, pos: 3 }, "Pet_PetPosNotOpen"],
  ["a slot that doesn't exist", { id: rabbit.id, pos: -1 }, "Pet_PetPosNotOpen"],
  ["a pet that isn't owned", { id: dragon.id, pos: 1 }, "Pet_PetNotGet"],
  ["a pet that is already placed", { id: pigeon.id, pos: 1 }, "Pet_PetHadEquiped"],
])("placing a pet is refused for %s", (_case, slot, refusal) => {
  const hero = new TestWorld().enter("oneHour");
  // Position 0 is now taken and 1 is still free, so the last two cases are refused because of the
  // pet and not the slot.
  hero.request("Pet_EquipPet", { id: pigeon.id, pos: 0 });
  expect(() => hero.request("Pet_EquipPet", slot)).toThrow(refusal);
});

// `oldId` 0 asks for a new squad; another number names the squad to be changed. The `id` inside
// `squads` is the number it is to have afterwards.
test.each([
  ["a fourth squad", 0, { id: 4 }, "Pet_PetSquadsFull"],
  ["a new squad with a used number", 0, { id: 1 }, "Pet_PetSquadsReplaceError"],
  ["a changed squad number", 1, { id: 2 }, "Pet_PetSquadsReplaceError"],
  ["a squad that doesn't exist", 2, { id: 2 }, "Pet_PetNoSquads"],
  ["the same pet twice", 1, { id: 1, squads: squadOf(rabbit.id, rabbit.id) }, "Pet_PetSquadsIdDuplication"],
  ["a pet that isn't owned", 1, { id: 1, squads: squadOf(dragon.id) }, "Pet_PetNotGet"],
  ["a name that is too long", 1, { id: 1, name: "一二三四五六七八九" }, "ParamError"],
])("changing a squad is refused for %s", (_case, oldId, squads, refusal) => {
  expect(() => new TestWorld().enter("oneHour").request("Pet_UpdatePetSquad", { oldId, squads })).toThrow(
    refusal,
  );
});

test("each squad keeps its own pets, also after a server restart", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Noted before the second squad exists, to show at the end that placing the rabbit left the
  // first one as it was.
  const first = hero.baseData.pet?.petSquads?.[1];
  expect(() => hero.request("Pet_PetSquadEquip", { id: 2 })).toThrow("Pet_PetNoSquads");
  hero.request("Pet_UpdatePetSquad", { oldId: 0, squads: { id: 2, name: "打首领" } });
  hero.request("Pet_PetSquadEquip", { id: 2 });
  // Goes into the current squad, which is number 2 after the request before.
  hero.request("Pet_EquipPet", { id: rabbit.id, pos: 0 });
  world.restart();
  expect(world.enter("oneHour").baseData.pet).toMatchObject({
    currentSquadId: 2,
    petSquads: { 1: first, 2: { name: "打首领", squads: squadOf(rabbit.id) } },
  });
});

test.each(["tenMinutes", "oneHour", "everything"] as const)(
  "the pets of the ready-made player %s give about the planned share of strength",
  (name) => {
    const { player } = new TestWorld().enter(name);
    const [{ value }] = rules.attributes?.(player) ?? [];
    // The difference of logarithms treats too much and too little alike: for a planned bonus of
    // 100, values between about 74 and 135 pass.
    expect(
      Math.abs(Math.log(Number(value) / bonusOf("pets", READY_MADE_PLAYERS[name].chapter))),
    ).toBeLessThan(Math.log(1.35));
    if (name === "everything") expect(ownedPets.owned(player)).toHaveLength(pets.length);
  },
);
