/*
 * Tests the spirit rules through requests to a simulated server, with a ready-made player who
 * already has spirits in slots. A shared helper creates the world and offers shortcuts that read
 * or change the player inside a transaction. Most tests compare dust, power or the owned spirits
 * before and after a request, so they don't depend on what the ready-made player starts with.
 * Refusals are checked by their error codes.
 */
import { expect, test } from "vitest";
import {
  DAY_MS,
  grant,
  ownedAmount as held,
  itemAmount,
  measure,
  moneyAmount,
  pay,
  power,
  profileOf,
} from "#rules";
import { TestType } from "../../../src/GamePackage/Configs/GameDefType/TestType";
import { goods } from "../../currenciesAndMaterials";
import { TestWorld } from "../../servers/testWorld";
import { dustOf, grantSpirit, ownedSpirits, setLevel, spiritState } from "./ownedSpirits";
import { dustIn, LEVELS } from "./spiritLevels";
import { PINK, RED, spiritsOf } from "./spirits";
import { trial } from "./trial";
import { floors } from "./trialFloors";

const [DUST, LANTERN] = [goods.spiritDust.code, goods.wishItems.code];
/**
 * In list order, `red` starts with 81012 and 81023, `pink` with 81003 and 81013. The tests rely on
 * this: `red[0]` shares its school with `pink[1]`, which sits in slot 2.
 */
const [red, pink] = [RED, PINK].map((quality) => spiritsOf(quality).map(({ id }) => id));

function enterWithSpirits() {
  const world = new TestWorld();
  const hero = world.enter("everything");
  return {
    world,
    hero,
    count: (code: number) => hero.inTransaction((player) => Number(held(player, itemAmount(code)))),
    owned: () => hero.inTransaction(ownedSpirits),
    // Grants a new copy on each call, even if the player already has this spirit, and returns its
    // uuid.
    spirit: (code: number, level = 1) =>
      hero.inTransaction((player) => setLevel(player, grantSpirit(player, code, "Test_Panel"), level).uuid),
    inSlot: (pos: number) => hero.inTransaction((player) => spiritState(player).warriorSpiritEquip[pos].uuid),
  };
}

test("warrior spirits in slots add power, appear in the profile, and exclude other spirits of their school", () => {
  const { hero, spirit, inSlot } = enterWithSpirits();
  // `fastForward` put the best spirit of the first school in slot 1, at the highest level.
  const [uuid, before] = [inSlot(1), BigInt(hero.inTransaction(power))];
  expect(hero.inTransaction(profileOf).warriorSpiritEquip?.[1]).toEqual({
    pos: 1,
    id: pink[0],
    level: LEVELS,
  });
  // Slot 1 has to be empty here, so that the refusals below come from slot 2 and not from a spirit
  // that is about to be replaced.
  hero.request("WarriorSpirit_TakeOffWarriorSpirit", { pos: 1 });
  expect(BigInt(hero.inTransaction(power))).toBeLessThan(before);

  const equip = (uuid: string, pos: number) => () =>
    hero.request("WarriorSpirit_EquipWarriorSpirit", { uuid, pos });
  // Spirit 81012 is refused in slot 1 because 81013, of the same school, is in slot 2.
  expect(equip(spirit(red[0]), 1)).toThrow("WarriorSpirit_EquipHadEquiped");
  // The second case moves a spirit that is still in another slot: it must be taken off first.
  expect(equip(inSlot(2), 1)).toThrow("WarriorSpirit_EquipHadEquiped");
  expect(equip(uuid, 9)).toThrow("WarriorSpirit_EquipNotOpen");
  expect(equip("nobody", 1)).toThrow("WarriorSpirit_NotGet");
  equip(uuid, 1)();
  // Power returns to exactly the old value, so taking off and equipping leave nothing behind.
  expect(BigInt(hero.inTransaction(power))).toBe(before);
  expect(() => hero.request("WarriorSpirit_LevelUp", { uuid })).toThrow("WarriorSpirit_EquipMaxLevel");
});

test("a spirit in a slot can't be broken down or merged, and none counts twice in a request", () => {
  const { hero, spirit, inSlot, owned } = enterWithSpirits();
  // Two reds of different schools, neither in a slot, so they are valid ingredients themselves.
  const [a, b] = [spirit(red[0]), spirit(red[1])];
  const before = owned();
  const resolve = (uuids: string[]) => () => hero.request("WarriorSpirit_WarriorSpiritResolve", { uuids });
  const blend = (type: number, uuids: string[]) => () =>
    hero.request("WarriorSpirit_WarriorSpiritBlend", { type, uuids });
  // One spirit in a slot makes the whole request fail, and the valid `a` must survive too.
  expect(resolve([a, inSlot(1)])).toThrow("WarriorSpirit_EquipHadEquiped");
  expect(resolve([a, a])).toThrow("ParamError");
  // Pink, red, red fits recipe 2, so only the slot can be the reason for the refusal.
  expect(blend(2, [inSlot(1), a, b])).toThrow("WarriorSpirit_BlendEquip");
  // Four reds would fit recipe 1, but these are two spirits named twice. The next case is simply
  // two too few.
  expect(blend(1, [a, b, a, b])).toThrow("ParamError");
  expect(blend(1, [a, b])).toThrow("ParamError");
  expect(owned()).toEqual(before);
});

test("resetting a warrior spirit returns all dust spent on the levels, and is refused at level 1", () => {
  const { hero, spirit, count } = enterWithSpirits();
  const uuid = spirit(red[0]);
  // `dustIn(9)` is the sum of the eight prices from level 1 to level 9, which the loop below then
  // pays.
  hero.inTransaction((player) => grant(player, [itemAmount(DUST, dustIn(9))], "Test_Panel"));
  const before = count(DUST);
  for (let i = 0; i < 8; i++) hero.request("WarriorSpirit_LevelUp", { uuid });
  expect(count(DUST)).toBeLessThan(before);
  hero.request("WarriorSpirit_WarriorSpiritReset", { uuids: [uuid] });
  expect(count(DUST)).toBe(before);
  expect(hero.request("WarriorSpirit_GetInfo", {}).warriorSpiritData?.[uuid].level).toBe(1);
  expect(() => hero.request("WarriorSpirit_WarriorSpiritReset", { uuids: [uuid] })).toThrow("ParamError");
});

test("merging warrior spirits gives another pink spirit or loses a red one, but never loses dust", () => {
  const { hero, spirit, owned, count } = enterWithSpirits();
  // Dust in the bag plus dust spent on levels: a merge may move dust between the two but must keep
  // the sum.
  const allDust = () => count(DUST) + dustOf(owned());
  const outcomes = new Set<boolean>();
  for (let i = 0; i < 24; i++) {
    // The different levels show which dust goes where. The red one at level 4 comes last, as the
    // one lost on failure.
    const uuids = [spirit(pink[0], 20), spirit(red[0], 9), spirit(red[1], 4)];
    // Measured after the grants, since the new spirits bring levels, and so dust, of their own.
    const [dust, before] = [allDust(), owned()];
    const { succ } = hero.request("WarriorSpirit_WarriorSpiritBlend", { type: 2, uuids });
    outcomes.add(succ);
    const after = owned();
    expect(allDust()).toBe(dust);
    // Success uses up all three; failure keeps the first two and takes only the last.
    expect(uuids.filter((uuid) => after.some((kept) => kept.uuid === uuid))).toEqual(
      succ ? [] : uuids.slice(0, 2),
    );
    // Success removes three and adds one, a net loss of two; failure removes one.
    expect(after).toHaveLength(before.length - (succ ? 2 : 1));
    if (!succ) continue;
    // The result is never the pink spirit that was put in, `pink[0]`.
    expect(pink.slice(1)).toContain(after[after.length - 1].code);
    // The new spirit takes over at least the dust of the highest ingredient, level 20.
    expect(dustOf(after.slice(-1))).toBeGreaterThanOrEqual(dustIn(20));
  }
  // Both branches must have occurred, or the checks above would have covered only one of them.
  expect(outcomes.size).toBe(2);
});

test("when wishing for spirits, missing lanterns are paid with money, and full wish progress gives a red spirit", () => {
  const { hero, owned, count } = enterWithSpirits();
  const { consume2, scoreMax } = hero.player.row("t_WarriorSpiritCost", 0);
  const had = count(LANTERN);
  // Empties the lanterns first, so that exactly four are left after the next grant.
  hero.inTransaction((player) => pay(player, [itemAmount(LANTERN, had)], "Test_Panel"));
  hero.inTransaction((player) =>
    grant(player, [itemAmount(LANTERN, 4), moneyAmount("Diamond", 10_000)], "Test_Panel"),
  );
  const diamonds = Number(hero.ownedAmount("Diamond"));
  const wishes = measure(hero.player, "WarriorSpiritCount");
  const wish = (times: number) => hero.request("WarriorSpirit_WarriorSpiritWish", { times }).score;
  let score = wish(10);
  // Ten wishes with four lanterns: all four are used and the other six are paid at the price in
  // `consume2`.
  expect([count(LANTERN), diamonds - Number(hero.ownedAmount("Diamond"))]).toEqual([
    0,
    6 * consume2[0].amount,
  ]);
  expect(measure(hero.player, "WarriorSpiritCount") - wishes).toBe(10);
  expect(() => wish(-10)).toThrow("ParamError");
  // A red spirit may come by luck on the way and lower the score, hence a loop until the maximum
  // instead of a fixed number of wishes.
  while (score !== scoreMax) score = wish(1);
  expect(wish(1)).toBe(0);
  expect(owned().at(-1)?.quality).toBe(RED);
});

test("the floors of the spirits' trial are won in order, open on certain days, and pay a daily reward for yesterday's floor", () => {
  const { world, hero, count } = enterWithSpirits();
  world.skip(DAY_MS);
  // Floor ids start at 1, so the index plus one is the id of the first floor that opens on day 3.
  // The world is on day 2 now.
  const late = floors.findIndex(({ openDay }) => openDay === 3) + 1;
  // Puts the player two floors below it, with no floor reached yesterday and so nothing to claim.
  hero.inTransaction((player) => Object.assign(trial(player), { id: late - 2, yesterdayId: 0 }));
  const fight = (id: number, result = true) =>
    hero.request("WarriorSpirit_WarriorSpiritTrial", { id, result, battleTime: 9000 }).id;
  const claim = () => hero.request("WarriorSpirit_WarriorSpiritTrialReward", {});
  // A lost fight isn't an error: it returns the unchanged progress.
  expect(fight(late - 1, false)).toBe(late - 2);
  expect(fight(late - 1)).toBe(late - 1);
  expect(() => fight(late - 1)).toThrow("ParamError");
  expect(() => fight(late)).toThrow("WarriorSpirit_DayLimit");
  expect(claim).toThrow("WarriorSpirit_GetRewardError");

  world.skip(DAY_MS);
  expect(fight(late)).toBe(late);
  const before = count(DUST);
  claim();
  // The reward is for floor `late - 1`, reached before the day changed, although `late` has been
  // won since. Its index in the array is `late - 2`.
  expect(count(DUST) - before).toBe(floors[late - 2].dailyReward.find(({ code }) => code === DUST)?.amount);
  expect(claim).toThrow("WarriorSpirit_GetRewardError");
});

test("after a test command has emptied the bags, the spirits in slots are gone and the game still works", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const before = BigInt(hero.inTransaction(power));
  expect(hero.request("Test_Cmd", { type: TestType.Bag, value1: 1 })).toMatchObject({ ret: 0 });
  expect(BigInt(hero.inTransaction(power))).toBeLessThan(before);
  // Logging in again must work even though the spirits that filled the slots no longer exist.
  expect(world.enter("everything").received).toContain("Login_PlayerData");
});
