/*
 * Plays the festival games through client requests against a test world and checks rewards, costs
 * and error codes. Most tests begin with startEvent, which switches an event on and hands out the
 * tokens, and then send the requests a player would. State the replies do not carry is read with
 * dataOf, inside a transaction. Test commands move the egg game to a given floor, and the chances
 * are checked against the weights in the data tables.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, grant, increaseCounter, itemAmount, rulesOf, TestType } from "#rules";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { LUCKY_BAG, TOKEN } from "../EventParts/drawTokens";
import { expectShare } from "../EventParts/testing";

const { EggLottery1, FestivalAct1, FestivalAct3, FestivalWarOrder1, BoxLottery, LoginReward } = ActivityType;

/** What the server would send to the client now. */
const dataOf = (hero: TestPlayer, type: "EggLottery1" | "FestivalWarOrder1") =>
  hero.inTransaction((player) => rulesOf(player).exclusiveHooks.events[type]!.data!(player));

function startEvent(type: ActivityType, things: Record<number, number> = {}) {
  const world = new TestWorld();
  const hero = world.enter("everything");
  hero.request("Test_Cmd", { type: TestType.Activity, value1: type, value2: 2 });
  // Object keys arrive as strings, hence the conversion back to a number.
  for (const [code, amount] of Object.entries(things))
    hero.inTransaction((player) => grant(player, [itemAmount(Number(code), amount)], "Test_Panel"));
  return { world, hero };
}

test("finding the grand prize of an egg game's floor opens all its eggs, and only then the next floor is available", () => {
  const { hero } = startEvent(FestivalAct1, { [TOKEN.hammer]: 60 });
  const smash = (id: number, oneKey = false) =>
    hero.request("Activity_EggLottery_Lottery", { activityType: EggLottery1, id, oneKey }).reward ?? {};
  const next = () => hero.request("Activity_EggLottery_Next", { activityType: EggLottery1 });
  const choose = (id: number) =>
    hero.request("Activity_EggLottery_SelectRare", { activityType: EggLottery1, id });
  const state = () => dataOf(hero, "EggLottery1").eggLottery!;

  // Before the first egg is opened, the next floor is refused, and so are a fifth egg, opening all
  // at once and choosing a prize on this first floor of four eggs.
  expect(next).toThrow("EggLottery_CannotGetReward");
  expect(() => smash(5)).toThrow("EggLottery_DataError");
  expect(() => smash(0, true)).toThrow("EggLottery_DataError");
  expect(() => choose(1)).toThrow("EggLottery_SelectRareError");
  let hammers = 0;
  // Opens the first egg still shut until the grand prize turns up, which takes four rounds at
  // most.
  while (!state().gotBig) {
    const place = [1, 2, 3, 4].find((id) => !state().reward?.[id])!;
    smash(place);
    hammers++;
    // Checked only while the prize is hidden, because afterwards the error is EggLottery_GotBig.
    if (!state().gotBig) expect(() => smash(place)).toThrow("EggLottery_Reapeat");
  }
  // Only the smashed eggs cost a hammer; those the grand prize opens are free, though all four
  // rewards are there.
  expect(hero.ownedAmount(TOKEN.hammer)).toBe(60 - hammers);
  expect(Object.keys(state().reward ?? {})).toHaveLength(4);
  expect(() => smash(1)).toThrow("EggLottery_GotBig");

  // On the fifth floor the player chooses one of several grand prizes.
  hero.request("Test_Cmd", { type: TestType.EggLottery, value1: 1, value2: 5 });
  expect(() => smash(0, true)).toThrow("EggLottery_NotSelectRare");
  choose(2);
  const before = hero.ownedAmount(TOKEN.hammer);
  // Pool 105 belongs to the fifth floor, and entry 2 is the prize chosen above.
  const wanted = hero.player.row("t_EggLotteryRarePool", 105)[2].reward[0];
  const found = Object.values(smash(0, true)).flatMap(({ reward }) => reward);
  expect(found).toHaveLength(9);
  expect(found).toContainEqual(wanted);
  // Nine eggs, but fewer hammers if the grand prize comes before the last one.
  expect(before - Number(hero.ownedAmount(TOKEN.hammer))).toBeLessThanOrEqual(9);
  expect(() => choose(1)).toThrow("EggLottery_GotBig");
  next();
  expect(state()).toMatchObject({ floorId: 6, totalFloor: 6, gotBig: false, selectId: 0 });
});

test("in the egg game, smashing all eggs at once stops when the hammers are used up", () => {
  const { hero } = startEvent(FestivalAct1, { [TOKEN.hammer]: 2 });
  hero.request("Test_Cmd", { type: TestType.EggLottery, value1: 1, value2: 9 });
  const { reward = {} } = hero.request("Activity_EggLottery_Lottery", {
    activityType: EggLottery1,
    id: 0,
    oneKey: true,
  });
  // Running short is no error: two hammers open two eggs and the request still succeeds.
  expect([Object.keys(reward).length, hero.ownedAmount(TOKEN.hammer)]).toEqual([2, 0]);
});

test("in the casket game, each of the nine caskets opens once, for one key", () => {
  // Eleven keys come out even: one for casket 4, eight for the rest, one for the refresh and one
  // for the single casket that can still be opened after it. The refused requests cost nothing.
  const { hero } = startEvent(FestivalAct3, { [TOKEN.key]: 11 });
  const open = (which: { boxIndex?: number; openAll?: number }) =>
    hero.request("Activity_BoxLottery_Lottery", { activityType: BoxLottery, ...which });
  open({ boxIndex: 4 });
  expect(() => open({ boxIndex: 4 })).toThrow("BoxLottery_BoxIsOpen");
  expect(() => open({ boxIndex: 10 })).toThrow("ParamError");
  expect(open({ openAll: 0 }).reward).toHaveLength(8);
  expect(() => open({ openAll: 0 })).toThrow("BoxLottery_AllBoxOpen");
  hero.request("Activity_BoxLottery_Refresh", { activityType: BoxLottery });
  expect(open({ openAll: 0 }).reward).toHaveLength(1);
  expect(hero.ownedAmount(TOKEN.key)).toBe(0);
});

test("lucky bags are progress in the festival pass, and each step pays once per track that the player has", () => {
  const { hero } = startEvent(FestivalAct1, { [LUCKY_BAG]: 70 });
  const activityType = FestivalWarOrder1;
  const give = (useAmount: number) =>
    hero.request("Activity_FestivalWarOrder_AddExp", { activityType, useAmount });
  const claim = () => hero.request("Activity_FestivalWarOrder_GetLevelReward", { activityType });
  const reward = () => hero.last("Agent_PostGameRewardRes")?.reward ?? [];
  expect(claim).toThrow("WarOrder_NotReward");
  // Five bags make a level, so 11 reach level 2 and the claim pays two rewards.
  give(11);
  claim();
  expect(reward()).toHaveLength(2);
  expect(claim).toThrow("WarOrder_NotReward");
  // Delivers the purchase of a further track. If the offer were missing, the optional calls would
  // skip this silently, and the next claim would throw. That claim pays the same two levels again,
  // for the new track.
  hero.inTransaction((player) =>
    rulesOf(player).exclusiveHooks.offers.FestivalWarOrder1?.(player, 1)?.deliver(1),
  );
  claim();
  expect(reward()).toHaveLength(2);
  // Refused although 59 bags are left, since 11 + 50 = 61 goes beyond the 60 of level 12. The 49
  // below reach it exactly and leave 10.
  expect(() => give(50)).toThrow("ParamError");
  give(49);
  expect([hero.ownedAmount(LUCKY_BAG), dataOf(hero, "FestivalWarOrder1").festivalWarOrder?.level]).toEqual([
    10, 12,
  ]);
  hero.request("Activity_FestivalWarOrder_GetProgressReward", { activityType });
  expect(() => hero.request("Activity_FestivalWarOrder_GetProgressReward", { activityType })).toThrow(
    "WarOrder_NotReward",
  );
});

test("missed login rewards can be claimed later, a day with a purchase pays twice, and unclaimed ones come by mail", () => {
  const first = startEvent(FestivalAct3);
  const { world } = first;
  let hero = first.hero;
  // Logging out before the skip and in again after it makes the new day count as a login. The
  // variable hero is replaced, and claim picks up the new one.
  const comeBack = (days: number) => {
    hero.leave();
    world.skip(days * DAY_MS);
    hero = world.enter("everything");
  };
  const claim = (day: number) =>
    hero.request("Activity_LoginReward_GetRewards", { activityType: LoginReward, day });
  expect(() => claim(2)).toThrow("LoginReward_DaysNotEnough");
  // Two days later it is day 3, so days 1 and 3 can be claimed. Day 2 is left open on purpose for
  // the mail at the end.
  comeBack(2);
  claim(1);
  claim(3);
  expect(() => claim(3)).toThrow("LoginReward_TimesNotEnough");
  // Counts as a purchase on day 3, which allows one more claim for that day, but not a third.
  hero.inTransaction((player) => increaseCounter(player, "AccRMB", 6));
  claim(3);
  expect(() => claim(3)).toThrow("LoginReward_TimesNotEnough");
  comeBack(6);
  const mails = hero.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  // The first parameter of the mail is the event's name, so this string must match the one in the
  // event rows.
  expect(mails.filter(({ contentParam }) => contentParam?.[0] === "踏雪集")).toHaveLength(1);
});

test("the egg game's grand prizes and each kind of casket come as often as the games' windows say", () => {
  const DRAWS = 400;
  const { hero } = startEvent(FestivalAct1, { [TOKEN.hammer]: DRAWS, [TOKEN.key]: DRAWS });
  let great = 0;
  for (let i = 0; i < DRAWS; i++) {
    // Goes back to the first floor before each smash, so that each draw is made with all four eggs
    // shut.
    hero.request("Test_Cmd", { type: TestType.EggLottery, value1: 1, value2: 1 });
    hero.request("Activity_EggLottery_Lottery", { activityType: EggLottery1, id: 1 + (i % 4) });
    if (dataOf(hero, "EggLottery1").eggLottery?.gotBig) great++;
  }
  const { weight } = hero.player.row("t_EggLotteryRarePool", 101)[1];
  const small = Object.values(hero.player.row("t_EggLotteryPool", 1));
  // The sum starts with the grand prize's own weight, so the total covers both pools.
  const share = weight / small.reduce((sum, row) => sum + row.weight, weight);
  expect(share).toBe(0.25);
  expectShare(great, share, DRAWS);

  hero.request("Test_Cmd", { type: TestType.Activity, value1: FestivalAct3, value2: 2 });
  // Nothing is opened here; each refresh costs a key and deals new caskets, so DRAWS keys are just
  // enough.
  const caskets = Array.from({ length: DRAWS }, () => {
    return hero.request("Activity_BoxLottery_Refresh", { activityType: BoxLottery }).poolInfos ?? [];
  }).flat();
  const pools = [1, 2, 3].map((id) => Object.values(hero.player.row("t_BoxLotteryPool", id)));
  const weigh = (rows: { weight1: number }[]) => rows.reduce((sum, { weight1 }) => sum + weight1, 0);
  // A kind's expected share is the weight of its pool divided by that of all three pools together.
  for (const [i, rows] of pools.entries())
    expectShare(
      caskets.filter(({ poolId }) => poolId === i + 1).length,
      weigh(rows) / weigh(pools.flat()),
      caskets.length,
    );
});
