/*
 * Plays the manor's rules as a client would: players in a test world send requests, and the tests
 * compare replies, owned items and log entries. Each scenario builds its own world, brings players
 * to the manor with `newcomer`, and moves time with `skip`. Ripening, thefts and refills depend on
 * that time, so the order of requests and skips is part of what is tested. Numbers in the expected
 * logs are entry ids, newest first.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  attribute,
  chapterOfBot,
  DAY_MS,
  DrugManorStealStatus,
  FightAttrType,
  grant,
  HOUR_MS,
  itemAmount,
  MINUTE_MS,
  moneyAmount,
  pay,
  power,
  SECOND_MS,
  TestType,
} from "#rules";
import { ManorLogType } from "../../../src/GamePackage/Game/Modules/Manor/sharedWithServer";
import { stealableOf } from "../../../src/GamePackage/Game/Modules/Manor/yields";
import { opensAt } from "../../balance";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { Building, HERBS, MANURE, PLANTS, REFILL, START_ITEMS, THEFT } from "./gardenBalance";
import { addManorLog, hasManor } from "./manorState";

/**
 * The gap in the pattern skips the second plant, so `RARE` is the third.
 */
const [COMMON, , RARE] = PLANTS;

/**
 * Moves the account just past the chapter that opens the manor. Without this, `currentManor` would
 * refuse its requests.
 */
function newcomer(world: TestWorld, account = "oneHour1", serverId = 1) {
  const hero = world.enter(account, serverId);
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.manor + 1 });
  return hero;
}

/**
 * Querying one's own manor also runs `updateManor`, so some tests call this for that effect and
 * ignore the reply.
 */
const manorOf = (hero: TestPlayer) => hero.request("DrugManor_QueryDrugManor", {}).info;
/**
 * Newest first: right after sowing, index 0 holds `Sowed`.
 */
const entries = (hero: TestPlayer) => (manorOf(hero).record ?? []).map(({ id }) => id);
/**
 * Returns the growing time in milliseconds, so `world.skip(plant(hero, 1))` sows and then waits
 * exactly until the plant is ripe.
 */
function plant(hero: TestPlayer, id: number, { seed, time }: (typeof PLANTS)[number] = COMMON) {
  hero.request("DrugManor_PlantSeed", { id, seedId: seed });
  return time * MINUTE_MS;
}

test("with manure a new manor has its first harvest at once, and reaches level 2", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  expect(manorOf(hero).land).toHaveLength(2);
  plant(hero, 1);
  expect(() => hero.request("DrugManor_PluckDrug", { id: 1 })).toThrow("DrugManor_LandPlantCanNotGain");
  // One portion takes off five minutes. The hero owns six, and two are used, which leaves four.
  const hasted = hero.request("DrugManor_SpeedUp", { code: MANURE.common, id: 1, amount: 5 });
  // Only two of the five portions of manure are used, because the plant is ripe after them.
  expect([hasted.land.sec, hero.ownedAmount(MANURE.common)]).toEqual([hero.player.nowInSeconds(), 4]);
  expect(hero.request("DrugManor_PluckDrug", { id: 1 }).land.num).toBe(7);
  // Plucking has only set `num` to 7. The herbs arrive with this request, which also empties the
  // bed, so the returned land has nothing but its id.
  expect(hero.request("DrugManor_GainDrug", { id: 1 })).toEqual({ land: { id: 1 }, plantId: 1, amount: 7 });
  expect(hero.ownedAmount(HERBS)).toBe(7);
  // The experience from one harvest pays for level 2, but not for another level after it.
  expect(hero.request("DrugManor_ManorLevelUp", {}).level).toBe(2);
  expect(() => hero.request("DrugManor_ManorLevelUp", {})).toThrow();
});

test("a player who steals from a bot stays visible in its garden until the theft ends", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  const visit = (playerId: number) => hero.request("DrugManor_QueryDrugManor", { playerId }).info.land ?? [];
  // A bed without `sec` counts as ripe, and the check of the plant's id rules out empty beds.
  const isRipe = ({ plantId, sec = 0 }: Records["ManorLandRecord"]) =>
    plantId === COMMON.id && sec <= hero.player.nowInSeconds();
  // Bots without a manor have to be left out before their gardens are visited.
  const bots = hero.player.realm.players.filter((one) => one.isBot && hasManor(one));
  const playerId = bots.find((one) => visit(one.id).some(isRipe))!.id;
  const { id } = visit(playerId).find(isRipe)!;
  hero.request("DrugManor_StealDrug", { playerId, id });
  const bed = () => visit(playerId).find((one) => one.id === id);
  const stolen = bed();
  expect(stolen?.playerInfo?.playerId).toBe(hero.player.id);
  // Stops five seconds before the thief is due to leave. Until then repeated visits must show the
  // same bed, with the same plant and thief.
  world.skip(COMMON.sneak * MINUTE_MS - 5 * SECOND_MS);
  expect(bed()).toEqual(stolen);
  world.skip(DAY_MS);
  expect(bed()?.playerInfo).toBeUndefined();
});

test("an owner who catches a thief, also one from another server, loses nothing, and both see it in their logs", () => {
  const world = new TestWorld();
  // The first and third accounts play on server 1, the thief on server 2.
  const [owner, thief, third] = [1, 2, 1].map((serverId, i) => newcomer(world, `oneHour${i + 1}`, serverId));
  world.skip(plant(owner, 1));
  const theft = { playerId: owner.player.id, id: 1 };
  // The expected loot at a bonus of 300, which is what a water wheel of level 1 gives. A later
  // test multiplies the same number by the wheel's level.
  const herbs = stealableOf({ amount: COMMON.amount, switch: 1 }, 300, THEFT);
  const { land } = thief.request("DrugManor_StealDrug", theft);
  expect(land.playerInfo?.playerId).toBe(thief.player.id);
  // The thief gets the same refusal as a stranger, because the bed is checked before the limit of
  // one theft per player.
  for (const late of [third, thief])
    expect(() => late.request("DrugManor_StealDrug", theft)).toThrow("DrugManor_LandPlantBeStealing");
  expect(() => owner.request("DrugManor_PluckDrug", { id: 1 })).toThrow("DrugManor_CanNotPluckForSteal");

  // The theft would end in ten seconds, but it lasts as long as the owner fights the thief.
  world.skip(COMMON.sneak * MINUTE_MS - 10 * SECOND_MS);
  // The bed's id refers to the owner's garden, although the player named is the thief.
  const guard = { playerId: thief.player.id, id: 1 };
  owner.request("DrugManor_StartChallenge", guard);
  // A win so soon after the start of the fight doesn't count. The owner may try again while the thief is there.
  owner.request("DrugManor_EndChallenge", { result: true });
  owner.request("DrugManor_StartChallenge", guard);
  // Goes 20 seconds past the original end of the theft, so without the fight the thief would have
  // escaped by now.
  world.skip(30 * SECOND_MS);
  // Updates the thief's manor during the fight. This must not pay out the herbs, though the
  // planned time is over.
  manorOf(thief);
  owner.request("DrugManor_EndChallenge", { result: true });
  // The accepted win has closed the fight, so the same report can't count twice.
  expect(() => owner.request("DrugManor_EndChallenge", { result: true })).toThrow(
    "DrugManor_NotUnderFighting",
  );
  // The full 7 again: a thief who was driven away takes nothing from the yield.
  expect(owner.request("DrugManor_PluckDrug", { id: 1 }).land.num).toBe(7);
  // In the owner's log, 2 is the sowing and 6 the victory over the thief. The win that came too
  // early has left no entry.
  expect({ thief: [thief.ownedAmount(HERBS), entries(thief)], owner: entries(owner) }).toEqual({
    thief: [0, [5]],
    owner: [6, 2],
  });

  // The second round uses another bed and lets the thief finish undisturbed.
  world.skip(plant(owner, 2));
  const again = { ...theft, id: 2 };
  thief.request("DrugManor_StealDrug", again);
  world.skip(COMMON.sneak * MINUTE_MS);
  // The array is evaluated from left to right, so the query settles the theft before the herbs are
  // counted.
  expect([manorOf(thief).stealSec, thief.ownedAmount(HERBS)]).toEqual([undefined, herbs]);
  // A finished theft stays recorded on the plant, which protects it from a second one until it is
  // harvested.
  expect(() => third.request("DrugManor_StealDrug", again)).toThrow("DrugManor_LandPlantHadBeStealed");
  expect(owner.request("DrugManor_PluckDrug", { id: 2 }).land.num).toBe(7 - herbs);
  // Type 3 is neither a refresh nor the list of friends, so it returns the enemies without
  // counting another look at the neighbours.
  const { ememyList = [] } = owner.request("DrugManor_QueryStealList", { type: 3 });
  expect(ememyList.map(({ playerId }) => playerId)).toEqual([thief.player.id]);
});

test("a garden's owner whose fight was ended by a reload still finds the thief, and can try again", () => {
  const world = new TestWorld();
  const [owner, thief] = ["oneHour1", "oneHour2"].map((account) => newcomer(world, account));
  world.skip(plant(owner, 1));
  thief.request("DrugManor_StealDrug", { playerId: owner.player.id, id: 1 });
  const fight = { playerId: thief.player.id, id: 1 };
  // Leaves ten seconds of the theft, so that the fight begins just in time.
  world.skip(COMMON.sneak * MINUTE_MS - 10 * SECOND_MS);
  const { battleInfo } = owner.request("DrugManor_StartChallenge", fight);
  world.skip(30 * SECOND_MS);
  // During a fight, another request returns the same fight, whichever bed it names.
  expect(owner.request("DrugManor_StartChallenge", { ...fight, id: 2 }).battleInfo).toEqual(battleInfo);
  // Entering again stands for the reload. The login handler calls `leaveGuard`, which gives up the
  // fight but not the chance to start another.
  const back = world.enter("oneHour1");
  // The theft should have ended 20 seconds ago, yet the thief must still be there after the
  // reload.
  expect(manorOf(back).land?.[0].playerInfo?.sec).toBeGreaterThan(back.player.nowInSeconds());
  expect(() => back.request("DrugManor_EndChallenge", { result: true })).toThrow(
    "DrugManor_NotUnderFighting",
  );
  // Fights that are started again and again don't hold the thief for ever.
  const leaves = manorOf(back).land?.[0].playerInfo?.sec;
  back.request("DrugManor_StartChallenge", fight);
  // A second fight must leave the thief's time of departure where it was after the first.
  expect(manorOf(back).land?.[0].playerInfo?.sec).toBe(leaves);
  world.skip(10 * SECOND_MS);
  back.request("DrugManor_EndChallenge", { result: true });
  // The single entry 5 tells the thief of being driven out. An entry for a successful theft would
  // show that the plant was lost.
  expect(entries(thief)).toEqual([5]);
});

test("a garden's owner can drive away a thief five times as strong, because the fight evens out their attributes", () => {
  const world = new TestWorld();
  const [owner, thief] = ["oneHour1", "oneHour2"].map((account) => newcomer(world, account));
  owner.inTransaction((player) => fastForwardTo(player, opensAt.manor));
  thief.inTransaction((player) => fastForwardTo(player, opensAt.manor + 35));
  // Checks the premise of the test: with 0 digits, the ratio may differ from 5 by less than 0.5.
  expect(Number(power(thief.player)) / Number(power(owner.player))).toBeCloseTo(5, 0);
  world.skip(plant(owner, 1));
  thief.request("DrugManor_StealDrug", { playerId: owner.player.id, id: 1 });
  owner.request("DrugManor_StartChallenge", { playerId: thief.player.id, id: 1 });
  world.skip(30 * SECOND_MS);
  owner.request("DrugManor_EndChallenge", { result: true });
  // Had raw power decided the fight, the weaker owner's reported win would not have counted.
  expect(entries(thief)[0]).toBe(ManorLogType.WasDrivenOut);
});

test("a thief who escapes from one garden bed doesn't end the owner's fight for another bed", () => {
  const world = new TestWorld();
  const [owner, first, second] = ["oneHour1", "oneHour2", "oneHour3"].map((account) =>
    newcomer(world, account),
  );
  plant(owner, 1);
  // Both beds are sown at the same moment, so one wait makes both ripe.
  world.skip(plant(owner, 2));
  first.request("DrugManor_StealDrug", { playerId: owner.player.id, id: 2 });
  // The ten seconds keep the two thefts apart: the first ends that much earlier than the second.
  world.skip(10 * SECOND_MS);
  const other = { playerId: owner.player.id, id: 1 };
  // The bed itself is free, so the refusal comes from the thief's own limit of one theft at a
  // time.
  expect(() => first.request("DrugManor_StealDrug", other)).toThrow("DrugManor_StealingLandMax");
  second.request("DrugManor_StealDrug", other);
  // Now the first thief has 5 seconds left and the second 15.
  world.skip(COMMON.sneak * MINUTE_MS - 15 * SECOND_MS);
  owner.request("DrugManor_StartChallenge", { playerId: second.player.id, id: 1 });
  // Three seconds after the first theft has ended and seven before the second would, while the
  // owner is still fighting.
  world.skip(8 * SECOND_MS);
  // Entry 4 reports the first thief's success. Reading the log settles that theft, which touches
  // the same garden as the fight.
  expect(entries(first)).toEqual([4]);
  owner.request("DrugManor_EndChallenge", { result: true });
  expect(entries(second)).toEqual([5]);
});

test("two players who steal from each other in the same second both get their herbs", () => {
  const world = new TestWorld();
  const [one, other] = ["oneHour1", "oneHour2"].map((account) => newcomer(world, account));
  plant(one, 1);
  world.skip(plant(other, 1));
  // Each player is thief and victim at once, so settling one manor leads to the other and back.
  // Neither theft may get lost on the way.
  one.request("DrugManor_StealDrug", { playerId: other.player.id, id: 1 });
  other.request("DrugManor_StealDrug", { playerId: one.player.id, id: 1 });
  world.skip(COMMON.sneak * MINUTE_MS);
  // Entry 4 is for the loot gained and 7 for the plant lost. Their order is left open, and the
  // sowing is in the log too.
  for (const hero of [one, other]) expect(entries(hero)).toEqual(expect.arrayContaining([4, 7]));
});

test("after an absence the same thieves have come whichever request is first, and even in a month no plant is robbed twice", () => {
  // Runs one fixed scenario in a new world, where `first` is whatever happens before the owner
  // returns. Equal results show that thieves don't depend on who triggers the calculation.
  const after = (first: (hero: TestPlayer, world: TestWorld) => void, away: number) => {
    const world = new TestWorld();
    const hero = newcomer(world);
    // With a valid level as its value, the command sets the manor's level, which here provides the
    // six beds needed below.
    hero.request("Test_Cmd", { type: TestType.DrugManor, value1: 10 });
    hero.inTransaction((player) => grant(player, [itemAmount(RARE.seed, 6)], "GM_Recharge"));
    // At midnight the bots, and so the thieves, catch up with the hero.
    world.skip(DAY_MS);
    for (const id of [1, 2, 3, 4, 5, 6]) plant(hero, id, RARE);
    // The owner has to be away, since the test is about thieves who come during an absence.
    hero.leave();
    world.skip(away);
    first(hero, world);
    const back = world.enter("oneHour1");
    const { land = [], record } = manorOf(back);
    return { land: land.map(({ playerInfo }) => playerInfo), record };
  };
  const atOnce = after(() => {}, 18 * HOUR_MS);
  // A visitor's look at the garden is the first request here, before the owner is back.
  const neighbour = after((hero, world) => {
    world.enter("oneHour2").request("DrugManor_QueryDrugManor", { playerId: hero.player.id });
  }, 18 * HOUR_MS);
  // A restart in between shows that the thieves don't depend on what the server held in memory.
  const later = after((_, world) => world.restart(), 18 * HOUR_MS);
  expect(neighbour).toEqual(atOnce);
  expect(later).toEqual(atOnce);
  // Guards the comparisons above: they would also hold if no thief had come at all.
  expect(atOnce.land.filter((thief) => thief && !thief.banish).length).toBeGreaterThan(1);
  const month = after(() => {}, 30 * 24 * HOUR_MS);
  // Six plants allow at most six entries with id 7, one for each robbed plant.
  expect(month.record?.filter(({ id }) => id === 7).length).toBeLessThanOrEqual(6);
});

test("a player can steal back from a thief, also if they have unlocked the manor late", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  // The week passes right after the manor has opened, so the bots have had time to get ahead of
  // the player.
  world.skip(7 * 24 * HOUR_MS);
  // Make the player as strong as bots with the same progress.
  const factor = hero.inTransaction((player) => {
    // Takes a bot that has reached the manor's chapter as the measure, because weaker ones tell
    // nothing about likely thieves.
    const bot = player.realm.players.find((one) => one.isBot && chapterOfBot(one) >= opensAt.manor)!;
    return Number(power(bot)) / Number(power(player));
  });
  for (const name of ["attack", "hp"] as const) {
    // Adds just the missing part: with a factor of 3 and an attack of 100, the command gets 200.
    const value = (factor - 1) * hero.inTransaction((player) => Number(attribute(player, name)));
    hero.request("Test_Cmd", {
      type: TestType.AddAttr,
      value1: FightAttrType[name],
      value2: Math.round(value),
    });
  }
  // The extra hour after ripening gives a thief time to come and to finish.
  world.skip(plant(hero, 1) + HOUR_MS);
  // The newest entry must be the robbery, and it names the thief.
  const [{ id, playerId }] = manorOf(hero).record!;
  const { ememyList = [] } = hero.request("DrugManor_QueryStealList", { type: 3 });
  expect([id, ememyList.map((enemy) => enemy.playerId)]).toEqual([7, [playerId]]);
});

test("each refresh lists other manors: half of real players, active ones always first, and the rest of bots", () => {
  const world = new TestWorld();
  // Nineteen real players who leave at once and count as inactive after the week below.
  for (let account = 2; account <= 20; account++) newcomer(world, `oneHour${account}`).leave();
  world.skip(7 * DAY_MS);
  const hero = newcomer(world);
  // The one real player besides the hero who is active now, and so expected at the top.
  const friend = newcomer(world, "oneHour21");
  // Type 2 asks for a refresh, so two calls in a row should give different neighbours.
  const refreshList = () =>
    (hero.request("DrugManor_QueryStealList", { type: 2 }).nearbyList ?? []).map(({ playerId }) => playerId);
  const [first, second] = [refreshList(), refreshList()];
  const isReal = (id: number) => !hero.player.world.player(id)!.isBot;
  // Twelve manors, six of them of real players, with the active one first.
  for (const list of [first, second])
    expect([list.length, list.filter(isReal).length, list[0]]).toEqual([12, 6, friend.player.id]);
  // Only the active player may appear twice. Five of the nineteen inactive players fill each list,
  // so two lists need ten and no repetition is necessary.
  expect(second.filter((id) => first.includes(id))).toEqual([friend.player.id]);
});

test("the manor's log keeps news about thieves however much the owner works, and the owner's work despite such news", () => {
  const world = new TestWorld();
  const [owner, thief] = [newcomer(world), newcomer(world, "oneHour2")];
  owner.inTransaction((player) =>
    grant(player, [itemAmount(COMMON.seed, 50), itemAmount(MANURE.common, 100)], "Test_Panel"),
  );
  // One complete theft from bed 1, settled by the owner's query at the end.
  const rob = () => {
    world.skip(plant(owner, 1));
    thief.request("DrugManor_StealDrug", { playerId: owner.player.id, id: 1 });
    world.skip(COMMON.sneak * MINUTE_MS);
    manorOf(owner);
  };
  rob();
  expect(entries(owner)).toContain(ManorLogType.WasRobbed);
  // Each round logs a sowing, a manuring and a harvest, so 36 entries follow the robbery and could
  // push it out.
  for (let harvest = 0; harvest < 12; harvest++) {
    plant(owner, 2);
    owner.request("DrugManor_SpeedUp", { id: 2, code: MANURE.common, amount: 5 });
    owner.request("DrugManor_PluckDrug", { id: 2 });
    owner.request("DrugManor_GainDrug", { id: 2 });
  }
  expect(entries(owner)).toContain(ManorLogType.WasRobbed);
  // Writes the news straight into the log, because 40 played thefts would take long and add other
  // entries.
  owner.inTransaction((player) => {
    for (let theft = 0; theft < 40; theft++)
      addManorLog(player, ManorLogType.WasRobbed, [], player.nowInSeconds());
  });
  plant(owner, 2);
  // The sowing must get its place even after 40 entries about thieves.
  expect(entries(owner)[0]).toBe(ManorLogType.Sowed);
});

test("there is always a neighbour to steal from, and a theft brings the amount that was shown", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  // Counts successful thefts only, because a bot may catch the hero.
  let stolen = 0;
  for (let visit = 0; visit < 12; visit++) {
    // Refreshes on each visit, so that the list must offer a new target although earlier ones have
    // been robbed.
    const { nearbyList = [] } = hero.request("DrugManor_QueryStealList", { type: 2 });
    const rich = nearbyList.find(({ status }) => status === DrugManorStealStatus.CanSteal);
    expect(nearbyList).toHaveLength(12);
    expect(rich).toBeDefined();
    const { playerId } = rich!;
    const { info } = hero.request("DrugManor_QueryDrugManor", { playerId });
    // Looks for a planted, ripe bed where no thief is or has been, since the request would refuse
    // others.
    const ripe = info.land!.find(
      ({ plantId, sec = 0, playerInfo }) => plantId && sec <= hero.player.nowInSeconds() && !playerInfo,
    )!;
    const before = hero.ownedAmount(HERBS);
    hero.request("DrugManor_StealDrug", { playerId, id: ripe.id });
    // Plant ids start at 1 and the array at 0. The additional second goes safely beyond the end of
    // the theft.
    world.skip(PLANTS[ripe.plantId! - 1].sneak * MINUTE_MS + SECOND_MS);
    manorOf(hero);
    const gained = hero.ownedAmount(HERBS) - before;
    // No gain means that the bot has caught the hero, and then there is no promise to compare.
    if (gained > 0) {
      const wheel = info.building![0].level;
      // Calculated from the level seen during the visit: a wheel at level 2 gives a bonus of 600.
      const promised = stealableOf({ ...PLANTS[ripe.plantId! - 1], switch: 1 }, 300 * wheel, THEFT);
      expect(gained).toBe(promised);
      stolen++;
    }
  }
  expect(stolen).toBeGreaterThan(3);
});

test("free manure arrives again as soon as the water wheel increases the limit", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  // Fills the manure exactly to its limit, counting what the manor gave at the start, and adds
  // points for the upgrade.
  const gifts = [
    itemAmount(MANURE.common, REFILL.manure - START_ITEMS.manure),
    moneyAmount("BuildingPoint", 10),
  ];
  hero.inTransaction((player) => grant(player, gifts, "GM_Recharge"));
  world.skip(REFILL.minutes * MINUTE_MS);
  // At the limit, a whole refill period brings nothing.
  expect(hero.ownedAmount(MANURE.common)).toBe(REFILL.manure);
  hero.request("DrugManor_BuildingLevelUp", { id: Building.Wheel });
  // Covers the upgrade and one refill period after it. Exactly one more portion shows that the
  // time spent at the limit wasn't saved up.
  world.skip(10 * MINUTE_MS + REFILL.minutes * MINUTE_MS);
  expect(hero.ownedAmount(MANURE.common)).toBe(REFILL.manure + 1);
});

test("the manor's seeds are refilled every day, and the daily videos for seeds are available again", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  const watch = () => hero.request("DrugManor_GetAdReward", { type: 1 });
  const watchAll = () => {
    for (let video = 0; video < 3; video++) watch();
    expect(watch).toThrow("DrugManor_AdTimesDone");
  };
  watchAll();
  const seeds = () => hero.ownedAmount(COMMON.seed);
  // Pays away the remaining seeds, so that the amount on the next day is the refill alone.
  hero.inTransaction((player) => pay(player, [itemAmount(COMMON.seed, seeds())], "Test_Panel"));
  world.skip(DAY_MS);
  expect(seeds()).toBe(REFILL.seeds);
  watchAll();
});

// The number is how many days pass before the purchases. After four it is Sunday, so the following
// day tests the weekly start.
test.each([
  ["the next day", 0],
  // The shop's event begins anew on Mondays.
  ["Monday if it is Sunday", 4],
])("each purchase in the herb shop raises the price until %s", (_until, days) => {
  const world = new TestWorld();
  world.skip(days * 24 * HOUR_MS);
  const hero = newcomer(world);
  hero.inTransaction((player) => grant(player, [itemAmount(HERBS, 1000)], "GM_Recharge"));
  // Returns the herbs spent, which is the price actually charged.
  const buy = (amount: number) => {
    const before = hero.ownedAmount(HERBS);
    hero.request("Activity_ShopExchange", { activityType: ActivityType.DrugManorShop, id: 1, amount });
    return before - hero.ownedAmount(HERBS);
  };
  // The price doubles with each piece: two cost 40 + 80 in one purchase, and the third costs 160.
  // The purchases must run in this order.
  expect([buy(2), buy(1)]).toEqual([40 + 80, 160]);
  world.skip(24 * HOUR_MS);
  expect(buy(1)).toBe(40);
});
