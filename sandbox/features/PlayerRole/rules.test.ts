/*
 * Tests training and heroes through the same requests that a client sends, on ready-made players
 * such as "fresh", "oneHour" and "everything". Test commands and direct grants prepare what play
 * would take long to reach; the checks then compare error codes, message order, owned amounts and
 * attribute values.
 */
import { describe, expect, test } from "vitest";
import {
  attribute,
  DAY_MS,
  FightAttrType,
  gainExp,
  goalRecords,
  grant,
  itemAmount,
  levelOf,
  measure,
  moneyAmount,
  RecordType,
  TestType,
} from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { taskPasses } from "../WarOrder/passes";
import { heroes } from "./heroes";

const { attack, hpRecover, dodge } = FightAttrType;
const give = (hero: TestPlayer, ...resources: Parameters<typeof grant>[1]) =>
  hero.inTransaction((player) => grant(player, resources, "Test_Panel"));
const strength = (hero: TestPlayer, name: keyof typeof FightAttrType) =>
  Number(hero.inTransaction((player) => attribute(player, name)));

describe("training of attributes", () => {
  test("a new player's gold buys two training levels, which are kept after a restart", () => {
    const world = new TestWorld();
    const hero = world.enter();
    const before = strength(hero, "attack");
    hero.request("Role_AttrLevelUp", { id: attack, level: 1 });
    // Progress records are left out so that the order of the other messages can be compared
    // exactly; the reply must come last.
    const received = hero.received.filter((message) => message !== "Record_SyncProgress");
    expect(received).toEqual(["Money_Update", "Duty_Expupdate", "Role_UpdateAttr", "reply"]);
    expect(hero.request("Role_AttrLevelUp", { id: attack, level: 1 }).attr.level).toBe(3);
    // Levels 1 and 2 are paid for by now, and the starting gold doesn't cover the third purchase.
    expect(() => hero.request("Role_AttrLevelUp", { id: attack, level: 1 })).toThrow("Money_NotEnough");
    world.restart();
    const again = world.enter();
    expect(again.baseData.role?.attrs?.[attack].level).toBe(3);
    expect(strength(again, "attack")).toBeGreaterThan(before);
    expect(again.inTransaction((player) => measure(player, "AttrLevel", attack))).toBe(3);
  });

  test("buying three training levels at once, across two price ranges, costs and gives the same as buying them one by one", () => {
    // Both ways of buying get a world of their own, so that neither sees the other's gold or
    // levels.
    const [atOnce, singly] = [[3], [1, 1, 1]].map((counts) => {
      const hero = new TestWorld().enter();
      // From level 99, the three purchases are priced at levels 99, 100 and 101.
      hero.request("Test_Cmd", { type: TestType.RoleAttrLevel, value1: attack, value2: 99 });
      give(hero, moneyAmount("Gold", 1e6));
      for (const level of counts) hero.request("Role_AttrLevelUp", { id: attack, level });
      return [hero.last("Duty_Expupdate"), hero.ownedAmount("Gold"), strength(hero, "attack")];
    });
    expect(atOnce).toEqual(singly);
  });

  // hpRecover needs hp at level 10, dodge has no row in `t_AttributeUnlock`, and counts must be
  // from 1 to 3. `train` pays only after its checks, so the gold must stay the same.
  test.each([
    ["fresh", hpRecover, 1, "Role_AttrNotUnlock"],
    ["fresh", dodge, 1, "ParamError"],
    ["fresh", attack, 0, "ParamError"],
    ["oneHour", attack, 4, "ParamError"],
    ["everything", attack, 1, "Role_AttrMaxLevel"],
  ])("the ready-made player %s can't raise attribute %i by %i training levels", (account, id, level, why) => {
    const hero = new TestWorld().enter(account);
    const gold = hero.ownedAmount("Gold");
    expect(() => hero.request("Role_AttrLevelUp", { id, level })).toThrow(why);
    expect(hero.ownedAmount("Gold")).toBe(gold);
  });

  // This player has no training level left to buy, so the tasks can count as done only because
  // `achievable` lowers their goal to 0.
  test("if nothing is left to train, no battle pass or event waits for more training", () => {
    const hero = new TestWorld().enter("everything");
    hero.request("Test_Cmd", { type: TestType.WiveStage, value1: 4 });
    const tasks = [
      ...taskPasses.flatMap(({ type: group, tasks }) => tasks.map((task) => ({ ...task, group }))),
      ...hero.player.rows("t_WiveTask").map((task) => ({ ...task, group: "WiveTask" as const })),
    ].filter(({ recordType }) => recordType === RecordType.AttrLevelEx);
    const finished = tasks.map(({ group, recordId }) =>
      hero.inTransaction((player) => goalRecords(player, group)[recordId].finish[0]),
    );
    // This also fixes the number of such tasks: another `AttrLevelEx` task in a pass or the event
    // changes the length of the list.
    expect(finished).toEqual([1, 1, 1]);
  });
});

describe("heroes", () => {
  // `fastForward` leaves the last stage that the level allows, so the hero starts one stage behind
  // and the player's level is already at the cap.
  test("pills stop at the stage's maximum level, and work again after the next stage", () => {
    const hero = new TestWorld().enter("oneHour");
    const id = heroes[0].id;
    give(hero, amountOf("heroPills", 100));
    expect(() => hero.request("Role_LevelUp", { id })).toThrow("Role_RoleMaxLevel");
    const before = strength(hero, "attackPercent");
    expect(hero.request("Role_StageUp", { id }).role?.stage).toBe(2);
    expect(strength(hero, "attackPercent")).toBeGreaterThan(before);
    // The player's level is below what stage 3 needs.
    expect(() => hero.request("Role_StageUp", { id })).toThrow("Role_RoleCanNotStageUp");
    expect(hero.request("Role_LevelUp", { id }).role.exp).toBe(10);
    // If the push were missing, its index would be -1 and the comparison would fail too.
    expect(hero.received.indexOf("Role_ActivateRole")).toBeGreaterThan(hero.received.indexOf("reply"));
  });

  // Both cards stay in the bag: the first unlocks the hero, and the second isn't converted until
  // the client asks.
  test("the first card of a hero unlocks the hero, who has the player's level; the hero's skill counts only in battle", () => {
    const hero = new TestWorld().enter("oneHour");
    const { id, card } = heroes[2];
    expect(() => hero.request("Role_EquipRole", { id })).toThrow("Role_RoleNotGet");
    give(hero, itemAmount(card, 2));
    expect(hero.ownedAmount(card)).toBe(2);
    // A change of experience pushes the data of all owned heroes in the order of `heroes`, so the
    // last message is about the new hero.
    hero.inTransaction((player) => gainExp(player, 5000));
    const { role } = hero.last("Role_ActivateRole") ?? {};
    expect(role).toMatchObject({ id, stage: 0, level: hero.inTransaction(levelOf) });
    const before = strength(hero, "dodge");
    hero.request("Role_EquipRole", { id });
    // At stage 0 the skill gives its plain 200. The hero who leaves the battle gives doubleAttack,
    // so no dodge is lost.
    expect(strength(hero, "dodge")).toBe(before + 200);
  });

  // The first hero is owned from the start, and the second after an hour of play.
  test.each([
    ["fresh", 0],
    ["oneHour", 1],
  ])("the card of a hero whom a new %s player already has is converted to pieces", (account, place) => {
    const hero = new TestWorld().enter(account);
    const { card, pieces } = heroes[place];
    give(hero, itemAmount(card, 1));
    expect(hero.request("Role_TransformRole", { code: card }).code).toBe(pieces);
  });

  test("the heroes' video reward is available once per day, and not before the heroes are unlocked", () => {
    const world = new TestWorld();
    expect(() => world.enter().request("Role_GetAdReward", {})).toThrow("Common_NotOpen");
    const hero = world.enter("oneHour");
    hero.request("Role_GetAdReward", {});
    expect(() => hero.request("Role_GetAdReward", {})).toThrow("Role_RoleAdRewardHadGot");
    // Passing midnight runs `newDay`, which clears `isAd` and pushes the refresh message.
    world.skip(DAY_MS);
    expect(hero.received).toContain("Role_RefreshAdReward");
    expect(() => hero.request("Role_GetAdReward", {})).not.toThrow();
  });
});
