/*
 * Tests what a player gains over time: levels, attributes, goals, open modules and the limits on
 * reported fights. Most tests plug a small feature into a fresh world, change its values through
 * variables or stored state, and then look at the messages that the last transaction sent. The
 * order of the steps matters, because later expectations build on what earlier transactions left
 * behind.
 */
import { expect, test } from "vitest";
import { TestWorld } from "../testWorld";
import {
  attribute,
  ModuleOpenConditionType as Condition,
  checkFight,
  claimable,
  DAY_MS,
  EntityAttribute,
  FightAttrType,
  gainExp,
  goalRecords,
  HOUR_MS,
  increaseCounter,
  isOpen,
  levelOf,
  MINUTE_MS,
  markClaimed,
  maxDamagePerSecond,
  meetsConditions,
  power,
  RecordType,
  type Rules,
  requireOpen,
  restartGoals,
  storedState,
} from ".";

type Bonuses = { [Name in keyof typeof FightAttrType]?: number | bigint };

const enter = (rules: Rules = {}) => new TestWorld({ Feature: rules }).enter();

test("experience can raise several levels at once, announces each, and stops at the maximum level", () => {
  const hero = enter();
  const [first, second, ...rest] = hero.player.rows("t_HeroLevel");
  // Enough for two levels with 1 point left over, hence level 3 and experience 1 below.
  hero.inTransaction((player) => gainExp(player, first.process + second.process + 1));
  expect(hero.received[0]).toBe("Attr_UpdateRoleInfo");
  expect(hero.all("Player_SendPlayerSingleAttr")).toEqual([
    { type: EntityAttribute.PlayerLevel, val: 2 },
    { type: EntityAttribute.PlayerLevel, val: 3 },
    { type: EntityAttribute.PlayerExp, val: 1 },
  ]);
  // More than all levels need together. At the maximum level the experience stops at the last
  // row's full amount, and further gains send nothing.
  hero.inTransaction((player) => gainExp(player, 1e15));
  expect(hero.last("Attr_UpdateRoleInfo")).toEqual({
    level: levelOf(hero.player),
    exp: rest.at(-1)?.process,
  });
  hero.inTransaction((player) => gainExp(player, 1));
  expect(hero.received).toEqual([]);
});

test("attributes are the sum of their sources, and each change is sent to the client once", () => {
  // Values are stored as text, because JSON can't hold a BigInt.
  const bonuses = storedState("Test.bonuses", (): { [Name in keyof Bonuses]: string } => ({}));
  const hero = enter({
    attributes: (player) =>
      Object.entries(bonuses(player)).map(([name, value]) => ({
        id: FightAttrType[name as keyof Bonuses],
        value: BigInt(value),
      })),
  });
  const { player } = hero;
  const improve = (more: Bonuses) =>
    hero.inTransaction(() =>
      Object.assign(
        bonuses(player),
        Object.fromEntries(Object.entries(more).map(([name, value]) => [name, `${value}`])),
      ),
    );
  const inborn = { attack: attribute(player, "attack"), hp: attribute(player, "hp"), power: power(player) };
  // Subtracting the inborn values makes the totals exactly 1000 attack and 10 ** 20 hp, whatever a
  // new player starts with.
  improve({ attack: 1000n - inborn.attack, hp: 10n ** 20n - inborn.hp });
  improve({ attackAdd: 1000, attackPercent: 5000, attackEx: 350, finalAttackAdd: 2500 });
  expect(hero.received).toEqual(["Role_UpdateAttr"]);
  // The numbers agree with percentages in ten-thousandths: (1000 * 1.1 * 1.5 + 350) * 1.25 = 2500.
  expect(hero.last("Role_UpdateAttr")?.attrs[FightAttrType.finalAttack].value).toBe("2500");

  improve({ hpPercent: 10_000, hpRecover: 10n ** 18n });
  // A bonus of 10,000 doubles the hp. The recovery is a share of the doubled value: 10 ** 18 of 2
  // * 10 ** 20 is 0.005, or 50 ten-thousandths.
  expect([attribute(player, "finalHp"), attribute(player, "finalHpRecover")]).toEqual([2n * 10n ** 20n, 50n]);
  const before = power(player);
  improve({ FakeCombat: 7 });
  expect(hero.last("Role_UpdateAttr")?.combat).toBe(`${before + 7n}`);
  hero.inTransaction(() => {});
  expect(hero.received).toEqual([]);
});

test("goals are checked after every transaction, can be claimed once, and count from their last restart", () => {
  let floor = 0;
  // The three goals get their values in different ways: from a counter limited to the key 2, from
  // a measure that the feature supplies, and from the logins.
  const goals = [
    { recordId: 1, recordType: RecordType.SummonCount, p1: 2, count: 3 },
    { recordId: 2, recordType: RecordType.CopyLevel, count: 5 },
    { recordId: 3, recordType: RecordType.DayLogin, count: 1 },
  ];
  const world = new TestWorld({
    Feature: {
      goals: { TaskDaily: () => goals },
      measures: { CopyLevel: () => floor },
      newDay: (player) => restartGoals(player, "TaskDaily"),
    },
  });
  const hero = world.enter();
  const progress = () =>
    hero.all("Record_SyncProgress").map(({ recordId, acc, finish }) => [recordId, acc, finish?.[0]]);
  const take = (recordId: number) => () =>
    hero.inTransaction((player) => markClaimed(player, "TaskDaily", recordId));
  expect(progress()).toEqual([]);

  // The key 3 doesn't match the goal's p1, so these nine don't count.
  hero.inTransaction((player) => increaseCounter(player, "SummonCount", 9, 3));
  expect(progress()).toEqual([]);
  hero.inTransaction((player) => increaseCounter(player, "SummonCount", 2, 2));
  expect(progress()).toEqual([[1, 2, 0]]);
  // Goal 1 stands at 2 of 3, and goal 77 doesn't exist. Both give the same refusal.
  expect(take(1)).toThrow("Record_NoReward");
  expect(take(77)).toThrow("Record_NoReward");

  hero.inTransaction((player) => {
    increaseCounter(player, "SummonCount", 5, 2);
    floor = 5;
  });
  floor = 4; // A goal stays reached, even if its value falls again.
  expect(claimable(hero.player, "TaskDaily")).toEqual([1, 2, 3]);
  take(1)();
  expect(hero.received).toEqual(["Record_SyncRewardStatus"]);
  expect(take(1)).toThrow("Record_RewardGot");

  world.skip(DAY_MS);
  // After the restart, goal 1 counts from 0 again, while goal 2 shows the current floor, 4 of 5,
  // and is no longer reached.
  expect(progress()).toEqual([
    [1, 0, 0],
    [2, 4, 0],
    [3, 1, 1], // This goal counts logins, and the new day's login counts at once.
  ]);
  expect(goalRecords(hero.player, "TaskDaily")[1].got).toEqual([0]);
});

/**
 * Values of openType. When it is undefined, all conditions are required.
 */
const [ALL, ANY] = [1, 2];
const when = (kind: keyof typeof Condition, val: number) => ({ type: Condition[kind], val });
/**
 * Unlike a condition that the server ignores, this one counts as not fulfilled.
 */
const never = { type: -1, val: 0 };

test.each([
  ["a chapter that is reached but not won", [when("Chapter", 10)], ALL, false],
  ["a chapter that is won", [when("Chapter", 9)], ALL, true],
  ["a floor that is reached, given as a value", [{ type: Condition.Tower, value: 4 }], ALL, true],
  ["one of two is fulfilled, and one is enough", [never, when("Tower", 4)], ANY, true],
  ["one of two is fulfilled, but all are required", [when("RoleLevel", 2), when("Tower", 4)], ALL, false],
  ["only a condition that the server ignores", [when("Career", 9)], ANY, true],
  [
    "an ignored condition beside one that isn't fulfilled",
    [when("Career", 9), when("Tower", 5)],
    undefined,
    false,
  ],
])("module conditions: %s", (_case, condition, openType, isMet) => {
  // The measures are the chapter being played and the floors already won. So chapter 9 is won and
  // 10 isn't, while floor 4 is reached and 5 isn't.
  const { player } = enter({ measures: { Chapter: () => 10, Tower: () => 3 } });
  expect(meetsConditions(player, { condition, openType })).toBe(isMet);
});

test("an open module stays open, and ready-made players start with their modules open", () => {
  let reached = 0;
  const world = new TestWorld({ Feature: { measures: { Chapter: () => reached, MainTask: () => reached } } });
  const { player } = world.enter();
  expect(() => requireOpen(player, "Pet")).toThrow("Common_NotOpen");
  reached = 999;
  requireOpen(player, "Pet");
  // The measure falls back below the requirement, so only the remembered opening can keep the
  // module open.
  reached = 0;
  expect(isOpen(player, "Pet")).toBe(true);
  const early = world.enter("tenMinutes").player;
  // The measures are 0 here, so the open module comes from the player's setup. One that needs more
  // progress stays closed.
  expect([isOpen(early, "Pet"), isOpen(early, "Pata")]).toEqual([true, false]);
});

test("a fight is refused if the player is too weak for its damage or had too little time since the last one; after a long pause several fit", () => {
  const world = new TestWorld({});
  const { player } = world.enter();
  // The most damage that the player can do in 60 seconds, so each such report uses up a full
  // minute.
  const aMinute = 60n * maxDamagePerSecond(player);
  const report = (damage: string | bigint, battleTime?: number) =>
    player.inTransaction(() => checkFight(player, damage, { maxTime: MINUTE_MS }, battleTime));
  // No time has passed since the player entered, so even one fight doesn't fit.
  expect(() => report(aMinute)).toThrow("DataError");
  world.skip(HOUR_MS);
  // The hour's pause leaves room for nine fights of a minute, but not for eighteen, so the time
  // that can be saved up is limited.
  for (let fight = 0; fight < 9; fight++) report(`${aMinute}`);
  expect(() => {
    for (let fight = 0; fight < 9; fight++) report(aMinute);
  }).toThrow("DataError");
  world.skip(HOUR_MS);
  // Twice a minute's damage exceeds the maximum time of the fight. Claiming a minute, an hour or
  // no time at all doesn't change that.
  for (const claimed of [MINUTE_MS, HOUR_MS, 0])
    expect(() => report(2n * aMinute, claimed)).toThrow("DataError");
  expect(() => report("-5")).toThrow("ParamError");
});
