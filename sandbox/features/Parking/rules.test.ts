/*
 * Plays the parking rules through with simulated players: they send requests, `world.skip` moves
 * the clock, and the tests compare replies, purses, logs and pushed messages. The usual path is to
 * open the feature, park a mount or pick a guest, let time pass, and then rob, recall or read. Two
 * delays matter throughout: a mount can't be robbed just after its arrival, and a win counts only
 * some time after the duel began. Where requests can't set up a case, a test changes the stored
 * stays inside a transaction.
 */
import { expect, test } from "vitest";
import {
  chapterOfBotAt,
  DAY_MS,
  ErrorCode,
  FightAttrType,
  HOUR_MS,
  MINUTE_MS,
  SECOND_MS,
  startOfDay,
  TestType,
} from "#rules";
import { FEE, MAX_PARKED } from "../../../src/GamePackage/Game/Modules/Parking/sharedWithServer";
import { opensAt } from "../../balance";
import { changedOutsideTransaction } from "../../servers/core/Transaction";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import * as income from "./income";
import { stayAt } from "./parkedMounts";
import { incomes, LOOT, SLOTS } from "./parkingBalance";
import * as memories from "./parkingState";

/**
 * Puts the player one chapter past the one that opens parking. Calling it again with the same
 * account in the same world brings back the same player, with mounts and logs.
 */
function newcomer(world: TestWorld, account = "oneHour1") {
  const hero = world.enter(account);
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.parking + 1 });
  return hero;
}

/**
 * Asks the server as `hero`, so the answer can depend on who looks: a visitor gets no `records`.
 * `memories.yardOf`, in contrast, reads the stored yard directly.
 */
const yardOf = (hero: TestPlayer, owner = hero) =>
  hero.request("Parking_Info", { playerId: owner.player.id }).parkingInfo;
/**
 * Status 1 means that the mount is parked. `Object.values` goes through numeric keys in ascending
 * order, so this is the lowest id that is at home. If every mount is out, it throws.
 */
const firstMount = (hero: TestPlayer) => {
  const { mountData = {} } = hero.request("Parking_MountInfo", {}).mountInfo;
  return Object.values(mountData).find(({ status }) => status !== 1)!.id;
};
/**
 * Takes the first free place, one without a `playerId`. `more` is spread last and so wins over the
 * defaults, but `firstMount` runs even if `more` names a mount, so some mount must be at home.
 */
const park = (hero: TestPlayer, owner: TestPlayer, more: Partial<Records["ParkingWish"]> = {}) => {
  const pos = Object.values(yardOf(hero, owner).parking).find(({ playerId }) => !playerId)!.pos;
  const data = { mountId: firstMount(hero), opplayerId: owner.player.id, pos, ...more };
  return { ...data, slot: hero.request("Parking_StartParking", { data }).parking };
};
const fireOf = (hero: TestPlayer) => hero.ownedAmount("Parking");

test("a parked mount earns every minute, and is paid once when it comes home after a day", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const { mountId, pos } = park(hero, owner);
  // The income per minute at level 1, so the 90 minutes below must show 90 times this amount.
  const { reward } = incomes[mountId][1];
  const again = { mountId, opplayerId: hero.player.id, pos: 4 };
  expect(() => hero.request("Parking_StartParking", { data: again })).toThrow("Parking_MountAlreadyParking");
  world.skip(90 * MINUTE_MS);
  expect(yardOf(hero, owner).parking[pos].alreadyReward?.[0].amount).toBe(90 * reward);
  const before = fireOf(hero);
  // A stay lasts 24 hours, so after 60 the mount is home for certain and can have earned at most
  // 24 * 60 = 1440 minutes of income. The further hour and second request below must add nothing.
  world.skip(60 * HOUR_MS);
  hero.request("Parking_MountInfo", {});
  const gained = fireOf(hero) - before;
  world.skip(HOUR_MS);
  hero.request("Parking_MountInfo", {});
  expect(fireOf(hero) - before).toBe(gained);
  // The mount brings less than the full income if a bot has robbed it.
  expect(gained).toBeGreaterThan(0);
  expect(gained).toBeLessThanOrEqual(24 * 60 * reward);
  expect(yardOf(hero, owner).parking[pos].playerId).not.toBe(hero.player.id);
});

test("a guest who pays the parking fee can't be robbed by the yard's owner, who gets a share of the income", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  owner.request("Parking_SetManageInfo", {
    manage: [
      { key: 1, value: 99 },
      { key: 2, value: 0 },
    ],
  });
  // Key 1 holds the fee in percent. An offer of 10 doesn't match the 99 that the owner demands, so
  // the mount isn't let in.
  expect(() => park(hero, owner, { isPay: true, expense: 10 })).toThrow("Parking_SetManageInfoError");
  const forMates = [
    { key: 1, value: 30 },
    { key: 2, value: 1 },
  ];
  owner.request("Parking_SetManageInfo", { manage: forMates });
  // The offer now equals the fee, but key 2 with value 1 still keeps this guest out. Without that
  // entry the same offer is accepted.
  expect(() => park(hero, owner, { isPay: true, expense: 30 })).toThrow("Parking_SetManageInfoError");
  owner.request("Parking_SetManageInfo", { manage: [forMates[0]] });
  const { pos } = park(hero, owner, { isPay: true, expense: 30 });
  const data = { parkingPlayerId: owner.player.id, opplayerId: hero.player.id, pos };
  expect(() => owner.request("Parking_StartChallenge", { data })).toThrow(
    "Parking_ParkingStartChallengeInfoError",
  );
  // The owner can't send a paying guest home right after the arrival either, which would cut the
  // paid stay short. After four hours the same request works.
  expect(() => owner.request("Parking_ManualRevenue", { data })).toThrow(
    "Parking_ParkingRemoveNotEnoughTime",
  );
  world.skip(4 * HOUR_MS);
  // Has to be read before the mount is sent home, as the place no longer shows its income
  // afterwards.
  const all = yardOf(owner).parking[pos].alreadyReward![0].amount;
  const before = [fireOf(hero), fireOf(owner)];
  owner.request("Parking_ManualRevenue", { data });
  // With an income of 1000 the guest gets 700 and the owner 300. `toEqual` compares exactly, and
  // `0.7 * all` could differ from this difference in the last binary digit.
  expect([fireOf(hero) - before[0], fireOf(owner) - before[1]]).toEqual([all - 0.3 * all, 0.3 * all]);
});

test("the owner of a yard gets no fees from places that the yard doesn't have", () => {
  const world = new TestWorld();
  const owner = newcomer(world);
  owner.request("Parking_SetManageInfo", { manage: [{ key: 1, value: FEE.low }] });
  // Gives a guest at such a place time to earn something from which a fee could be taken.
  world.skip(20 * HOUR_MS);
  const { id: parkingPlayerId, realm } = owner.player;
  // The request names both the guest and the place, so each player of the realm is tried with
  // places on either side of the real ones. The exact error matters: another one could come from a
  // different check, such as the one for the time.
  for (const { id: opplayerId } of realm.players)
    for (const pos of [-1, 0, 5, 6, 7, 8, 9, 10]) {
      const data = { parkingPlayerId, opplayerId, pos };
      expect(() => owner.request("Parking_ManualRevenue", { data })).toThrow("Parking_ParkingPosEmpty");
    }
});

test("bots pay the yard owner's fee, fewer of them the higher it is, and guests who are already there aren't affected", () => {
  const world = new TestWorld();
  let owner = newcomer(world);
  const guests = () => Object.values(yardOf(owner).parking).filter(({ playerId }) => playerId);
  /** The fees that were paid in a month, and the share of the guests who paid. */
  const paying = (manage: { key: number; value: number }[]) => {
    // A new fee applies to later arrivals. Those who are already parked keep the terms under which
    // they came, so the list must be the same before and after the request.
    const before = guests();
    owner.request("Parking_SetManageInfo", { manage });
    expect(guests()).toEqual(before);
    // Lets the guests who came under the previous fee leave, so that they don't get into the
    // sample.
    world.skip(DAY_MS);
    // Sixty looks, 12 hours apart, cover 30 days and see each half-day cycle of bots once. `enter`
    // returns a new object, and `guests` reads the reassigned `owner`, so it asks through the
    // current login.
    const seen = Array.from({ length: 60 }, () => {
      owner.leave();
      world.skip(12 * HOUR_MS);
      owner = world.enter("oneHour1");
      return guests().map(({ isPay, expense }) => (isPay ? expense : 0));
    }).flat();
    // Guests without a fee count as 0 and drop out here, but still count in `seen`: 60 payers
    // among 240 guests give a part of 0.25.
    const fees = seen.filter((fee) => fee);
    return { fees: [...new Set(fees)], part: fees.length / seen.length };
  };
  expect(paying([])).toEqual({ fees: [], part: 0 });
  expect(paying([{ key: 1, value: 5 }])).toEqual({ fees: [5], part: 1 });
  const { fees, part } = paying([{ key: 1, value: 30 }]);
  expect(fees).toEqual([30]);
  expect(part).toBeLessThan(0.4);
});

test("a robber who wins takes part of a parked mount's income, once", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  // The first guest in a new yard pays no fee, so the player can rob it.
  const prey = yardOf(hero).parking[1];
  const data = { parkingPlayerId: hero.player.id, opplayerId: prey.playerId!, pos: 1 };
  const { toHp = 0, battleInfo } = hero.request("Parking_StartChallenge", { data });
  // During a duel, a request to rob another mount returns the same duel.
  expect(hero.request("Parking_StartChallenge", { data: { ...data, pos: 2 } })).toMatchObject({
    battleInfo,
    data,
  });
  // `toHp` is the mount's HP at the start of the duel. A win has to take all of it, so the report
  // names the same number.
  const won = { ...data, result: true, battleRand: [], reduceHp: toHp };
  // A win reported after one second is refused, as a later test shows; 20 seconds are enough.
  world.skip(20 * SECOND_MS);
  const all = yardOf(hero).parking[1].alreadyReward![0].amount;
  const before = fireOf(hero);
  expect(hero.request("Parking_EndChallenge", { data: won })).toMatchObject({
    parking: { pos: 1 },
    won: true,
  });
  // `LOOT` is a percentage, and the robber's share is rounded down: 20 percent of 1234 would be
  // 246. The first report ends the duel, so the same report can't be paid again.
  expect(fireOf(hero) - before).toBe(Math.floor((all * LOOT) / 100));
  expect(() => hero.request("Parking_EndChallenge", { data: won })).toThrow("Parking_ParkingBattleError");
  expect(yardOf(hero).parking[1]).toEqual({ pos: 1 });
  const [record] = hero.request("Parking_QueryBattleRecord", {}).records!;
  // The reply to this request doesn't carry the fight. It arrives as a message of its own, which
  // `last` picks up.
  hero.request("Battle_GetBattleRecord", { recordId: record.recordId! });
  expect(hero.last("Battle_BattleRecordData")).toMatchObject({
    recordId: record.recordId,
    battleInfo: { result: true },
  });
});

test("a mount that has just arrived can't be robbed, and a player can rob five times a day", () => {
  const world = new TestWorld();
  const [hero, guest] = [newcomer(world), newcomer(world, "oneHour2")];
  // Without a fee no new bot pays, so there are guests whom `lose` can attack.
  hero.request("Parking_SetManageInfo", { manage: [] });
  const { pos } = park(guest, hero);
  const start = (slot: Records["ParkingSlotRecord"]) => {
    const data = { parkingPlayerId: hero.player.id, opplayerId: slot.playerId!, pos: slot.pos };
    hero.request("Parking_StartChallenge", { data });
    return data;
  };
  expect(() => start(yardOf(hero).parking[pos])).toThrow("Parking_ParkingGuardTime");
  // A lost duel uses up one of the day's five robberies too. As no HP is taken, the mount stays in
  // its place and can serve as the target again.
  const lose = () => {
    world.skip(11 * MINUTE_MS);
    const data = start(
      Object.values(yardOf(hero).parking).find(({ playerId, isPay }) => playerId && !isPay)!,
    );
    world.skip(20 * SECOND_MS);
    hero.request("Parking_EndChallenge", { data: { ...data, result: false, battleRand: [], reduceHp: 0 } });
  };
  for (let plunder = 0; plunder < 5; plunder++) lose();
  expect(lose).toThrow("Parking_ParkingCdError");
  world.skip(DAY_MS);
  lose();
});

test("everybody whose mount leaves a yard has paid its owner once, and nobody else has", () => {
  const world = new TestWorld();
  let owner = newcomer(world, "oneHour0");
  const guests = ["oneHour1", "oneHour2", "oneHour3", "oneHour4"].map((name) => newcomer(world, name));
  const parkers = new Map<string, number>();
  // Place and start time together identify a stay. A mount seen at several hourly looks is
  // therefore counted once, while a player who comes back later counts again.
  const look = () => {
    for (const { pos, playerId, startTime } of Object.values(yardOf(guests[0], owner).parking))
      if (playerId) parkers.set(`${pos} ${startTime}`, playerId);
  };
  look();
  // Bots come in cycles of half a day. At the end of one all places are free, and the players take them for a day.
  for (let hour = 0; hour < 21; hour++, look()) world.skip(HOUR_MS);
  world.skip(59 * MINUTE_MS);
  for (const guest of guests) {
    const { pos } = park(guest, owner);
    // So that no bot attacks the mount.
    owner.inTransaction((player) => Object.assign(memories.yardOf(player).stays[pos], { visited: 99 }));
  }
  look();
  for (const player of [owner, ...guests]) player.leave();
  // The four players' stays end after 24 hours, while nobody is online. Their payments must be in
  // the log at the next login all the same.
  world.skip(25 * HOUR_MS);
  owner = world.enter("oneHour0");
  const paid = (yardOf(owner).records ?? []).map(({ opPlayerId }) => opPlayerId);
  // `toSorted` compares numbers as text here, which does no harm because both sides are sorted
  // alike. Duplicates remain, so a payment made twice or left out makes the lists differ.
  expect(paid.toSorted()).toEqual([...parkers.values()].toSorted());
});

test("the first guests in a new yard stay the same while the player grows", () => {
  const hero = newcomer(new TestWorld());
  const guests = () => Object.values(yardOf(hero).parking).map(({ playerId }) => playerId);
  const before = guests();
  // The choice of the first guests must not depend on the player's present strength. Otherwise a
  // yard would change its guests between two looks.
  hero.request("Test_Cmd", { type: TestType.AddAttr, value1: FightAttrType.attack, value2: 1_000_000 });
  expect(guests()).toEqual(before);
});

test("a mount gains levels by parking", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const mountId = firstMount(hero);
  const levelNow = () => hero.request("Parking_MountInfo", {}).mountInfo.mountData?.[mountId].level;
  for (let day = 0; day < 3; day++) {
    // The level is read before each day's parking: 1 after no day and after one day, 2 after two
    // days. `park` also needs the mount to be home again each time, so every stay must have ended
    // by then.
    expect(levelNow()).toBe(day < 2 ? 1 : 2);
    park(hero, owner, { mountId });
    world.skip(DAY_MS);
  }
});

test("five mounts can be parked at once, each in another yard", () => {
  const hero = new TestWorld().enter("everything");
  const { spareParkingList = [] } = hero.request("Parking_GetSpareParking", {});
  const ids = spareParkingList.map(({ miniPlayer }) => miniPlayer.playerId!);
  const send = (opplayerId: number) => {
    const { parking } = hero.request("Parking_Info", { playerId: opplayerId }).parkingInfo;
    const { pos } = Object.values(parking).find(({ playerId }) => !playerId)!;
    hero.request("Parking_StartParking", { data: { mountId: firstMount(hero), opplayerId, pos } });
  };
  const isOut = Object.values(hero.request("Parking_MountInfo", {}).mountInfo.mountData ?? {});
  // The account may already have mounts out. With two of five parked, three more are sent and the
  // fourth must fail. It goes to a yard not used before, so that the refusal comes from the count
  // and not from a second mount in one yard.
  const free = MAX_PARKED - isOut.filter(({ status }) => status === 1).length;
  for (const id of ids.slice(0, free)) send(id);
  expect(() => send(ids[free])).toThrow("Parking_ParkingMountCountFull");
});

// The numbers are the seconds between start and report, and the part of the mount's HP that the
// robber claims to have taken. Each row breaks one condition: too little time, HP left over, or a
// robber who is too weak for such a win.
test.each([
  ["reported too early", "everything2", 1, 1],
  ["over a mount that has HP left", "everything2", 20, 0.9],
  ["over a much stronger player", "oneHour", 20, 1],
])(
  "a robber's win %s isn't accepted: the robbery is lost, and the next one is still possible",
  (_case, account, seconds, part) => {
    const world = new TestWorld();
    const [hero, owner] = [newcomer(world, account), world.enter("everything1")];
    const { id } = owner.player;
    // The owner's own mount is already parked in this yard. The wait makes sure that it is no
    // longer protected as a new arrival.
    world.skip(15 * MINUTE_MS);
    const { pos } = Object.values(yardOf(owner).parking).find(({ playerId }) => playerId === id)!;
    const data = { parkingPlayerId: id, opplayerId: id, pos };
    const begin = () => hero.request("Parking_StartChallenge", { data }).toHp ?? 0;
    const life = begin();
    world.skip(seconds * SECOND_MS);
    const before = fireOf(hero);
    const claim = { ...data, result: true, battleRand: [], reduceHp: part * life };
    // A refused win doesn't make the request fail. The reply says that the robbery is lost and
    // still shows the mount in its place, while the error comes as a separate message.
    const { won, parking } = hero.request("Parking_EndChallenge", { data: claim });
    expect({ won, playerId: parking.playerId }).toEqual({ won: false, playerId: id });
    expect([fireOf(hero) - before, hero.last("Error")?.code]).toEqual([0, ErrorCode.DataError]);
    world.skip(6 * MINUTE_MS);
    // The refused win hasn't beaten the mount. If its defender is far too strong for the robber, it has hardly lost HP.
    expect(begin()).toBeGreaterThan(account === "oneHour" ? 0.99 * life : 0);
  },
);

test("a mount with more HP than its owner has now can still be beaten", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const { pos } = park(hero, owner);
  const stay = owner.inTransaction((player) => memories.yardOf(player).stays[pos]);
  // A stay keeps the HP with which the mount was parked, whatever happens to its owner later.
  // Doubling both values gives, for example, 2000 HP where the owner would now bring 1000, and a
  // win over all 2000 must still count.
  owner.inTransaction(() => Object.assign(stay, { initHp: 2 * stay.initHp, hp: 2 * stay.hp }));
  world.skip(15 * MINUTE_MS);
  const data = { parkingPlayerId: owner.player.id, opplayerId: hero.player.id, pos };
  const { toHp } = owner.request("Parking_StartChallenge", { data });
  world.skip(20 * SECOND_MS);
  const won = { ...data, result: true, battleRand: [], reduceHp: toHp };
  expect(owner.request("Parking_EndChallenge", { data: won }).won).toBe(true);
});

test("a robbery is lost if somebody else has attacked the mount before the report, also after midnight, and both players can read about it, also after a restart", () => {
  const world = new TestWorld();
  const [hero, owner, third] = ["oneHour1", "oneHour2", "oneHour3"].map((name) => newcomer(world, name));
  const now = hero.player.now();
  // Moves the clock to 23:45. The mount is parked then, the owner attacks at 23:59, the third
  // player at 0:03, and only then does the owner report the win.
  world.skip(startOfDay(now) + DAY_MS - now - 15 * MINUTE_MS);
  const { pos } = park(hero, owner);
  world.skip(14 * MINUTE_MS);
  const data = { parkingPlayerId: owner.player.id, opplayerId: hero.player.id, pos };
  const { toHp } = owner.request("Parking_StartChallenge", { data });
  world.skip(4 * MINUTE_MS);
  third.request("Parking_StartChallenge", { data });
  const claim = { ...data, result: true, battleRand: [], reduceHp: toHp };
  const { won, isLate } = owner.request("Parking_EndChallenge", { data: claim });
  expect({ won, isLate }).toEqual({ won: false, isLate: true });
  // Player 2 is the defender, and the unchanged HP shows that the late win took nothing.
  // `toMatchObject` also compares the length of an array, so there must be exactly one fight.
  const fights = [{ players: { 2: { endHp: toHp } } }];
  expect(owner.request("Parking_QueryBattleRecord", {}).records).toMatchObject(fights);
  world.restart();
  expect(world.enter("oneHour1").request("Parking_QueryBattleRecord", {}).records).toMatchObject(fights);
});

test("a robber who leaves the duel for a parked mount has lost it, and finds it in the list of fights after the next login", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  const data = { parkingPlayerId: hero.player.id, opplayerId: yardOf(hero).parking[1].playerId!, pos: 1 };
  const { toHp } = hero.request("Parking_StartChallenge", { data });
  // A duel that is still running isn't listed. The new login below closes it as lost, with the
  // defender's HP as it was at the start.
  expect(hero.request("Parking_QueryBattleRecord", {}).records).toEqual([]);
  const { records } = world.enter("oneHour1").request("Parking_QueryBattleRecord", {});
  expect(records).toMatchObject([{ players: { 2: { hp: toHp, endHp: toHp } } }]);
});

test("a player who returns after leaving a duel doesn't end another player's duel for the same mount", () => {
  const world = new TestWorld();
  const [owner, first, second] = ["oneHour1", "oneHour2", "oneHour3"].map((name) => newcomer(world, name));
  const data = { parkingPlayerId: owner.player.id, opplayerId: yardOf(owner).parking[1].playerId!, pos: 1 };
  first.request("Parking_StartChallenge", { data });
  first.leave();
  // After three minutes the abandoned duel no longer blocks the mount, so the second player can
  // start one. The login of the first must then close nothing but that player's own duel.
  world.skip(3 * MINUTE_MS);
  second.request("Parking_StartChallenge", { data });
  world.skip(SECOND_MS);
  world.enter("oneHour2");
  expect(() => owner.request("Parking_StartChallenge", { data })).toThrow("Parking_ParkingBattleOnStatus");
});

test("a bot that was driven away doesn't come back after the next mount there has left", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  const pos = 1;
  const data = { parkingPlayerId: hero.player.id, opplayerId: yardOf(hero).parking[pos].playerId!, pos };
  const { toHp = 0 } = hero.request("Parking_StartChallenge", { data });
  world.skip(20 * SECOND_MS);
  hero.request("Parking_EndChallenge", { data: { ...data, result: true, battleRand: [], reduceHp: toHp } });
  // The place freed by the robbery is the first free one, so the player's own mount goes exactly
  // there.
  expect(park(hero, hero).pos).toBe(pos);
  world.skip(MINUTE_MS);
  hero.request("Parking_ManualRevenue", { data: { ...data, opplayerId: hero.player.id } });
  // The yard remembers by place, in `gone`, until when bots stay away. If the player's stay wiped
  // that out, the beaten bot would show up here again.
  expect(yardOf(hero).parking[pos]).toEqual({ pos });
});

test("a player who has lost to a mount and then wins isn't told that somebody else started a duel", () => {
  const world = new TestWorld();
  const hero = newcomer(world);
  const prey = yardOf(hero).parking[1];
  const data = { parkingPlayerId: hero.player.id, opplayerId: prey.playerId!, pos: 1 };
  const fight = (result: boolean) => {
    const { toHp = 0 } = hero.request("Parking_StartChallenge", { data });
    world.skip(20 * SECOND_MS);
    // The lost fight takes 1 HP, so the second duel starts against a mount that is already hurt,
    // with this same player as its earlier attacker.
    hero.request("Parking_EndChallenge", {
      data: { ...data, result, battleRand: [], reduceHp: result ? toHp : 1 },
    });
    world.skip(10 * MINUTE_MS);
  };
  fight(false);
  fight(true);
  const { records = [] } = yardOf(hero);
  expect(records.filter(({ type }) => type === 2 || type === 3)).toMatchObject([{ type: 2 }]);
});

test("the yard's owner and the mount's owner both see the mount's HP at once after an attack", () => {
  const world = new TestWorld();
  const [hero, owner, third] = ["oneHour1", "oneHour2", "oneHour3"].map((name) => newcomer(world, name));
  const { pos, mountId } = park(hero, owner);
  world.skip(15 * MINUTE_MS);
  const data = { parkingPlayerId: owner.player.id, opplayerId: hero.player.id, pos };
  const { toHp = 0 } = third.request("Parking_StartChallenge", { data });
  world.skip(20 * SECOND_MS);
  third.request("Parking_EndChallenge", {
    data: { ...data, result: false, battleRand: [], reduceHp: toHp - 5 },
  });
  // Neither of the two has sent a request since the attack, so these messages must have been
  // pushed to them. The robber took all but 5 HP, and both must see that rest.
  expect(hero.last("Parking_RefreshMountData")?.mountInfo).toMatchObject({ id: mountId, status: 1, hp: 5 });
  expect(owner.last("Parking_RefreshParkingPosInfo")?.parkingInfo).toMatchObject({ pos, hp: 5 });
});

test("in the first second of a day a parked mount has earned nothing yet", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const midnight = startOfDay(hero.player.now()) + DAY_MS;
  // Leaves one hour until midnight, in which the mount is parked. Those 3600 seconds belong to the
  // old day, so at midnight the new day's count is 0 and starts from midnight itself.
  world.skip(midnight - hero.player.now() - HOUR_MS);
  const { mountId, pos } = park(hero, owner);
  world.skip(HOUR_MS);
  const { parkingAccSec, syncTime } = hero.request("Parking_MountInfo", {}).mountInfo.mountData![mountId];
  const { parkingStartAccSec } = yardOf(hero, owner).parking[pos];
  expect([parkingAccSec, syncTime, parkingStartAccSec]).toEqual([
    0,
    midnight / SECOND_MS,
    midnight / SECOND_MS,
  ]);
});

test("a duel for a parked mount that is running at midnight still counts", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const now = hero.player.now();
  const midnight = startOfDay(now) + DAY_MS;
  world.skip(midnight - now - 15 * MINUTE_MS);
  const { pos } = park(hero, owner);
  // The duel starts at 23:59:50 and is reported at 0:00:10. The change of day in between must
  // neither end it nor make its report invalid.
  world.skip(15 * MINUTE_MS - 10 * SECOND_MS);
  const data = { parkingPlayerId: owner.player.id, opplayerId: hero.player.id, pos };
  const { toHp = 0 } = owner.request("Parking_StartChallenge", { data });
  world.skip(20 * SECOND_MS);
  expect(owner.player.now()).toBeGreaterThan(midnight);
  const won = { ...data, result: true, battleRand: [], reduceHp: toHp };
  expect(owner.request("Parking_EndChallenge", { data: won }).parking).toEqual({ pos });
});

test("bots that attack a mount are about as advanced as its owner and usually win if further ahead, and four fifths of the income is kept", () => {
  const world = new TestWorld();
  newcomer(world).leave();
  // Until the bots have made about as much progress as the player.
  world.skip(6 * 24 * HOUR_MS);
  const hero = newcomer(world);
  const mountId = firstMount(hero);
  const places = hero.player.realm.players
    .filter(({ isBot }) => isBot)
    .flatMap((owner) => SLOTS.map((pos) => ({ owner, pos })));
  let whole = 0;
  // Requests allow few mounts at a time, so the stays are written straight into every place of all
  // bots' yards, with the same mount in each. Starts lie one second apart, and `whole` sums up
  // what the stays would bring without any robbery.
  hero.inTransaction((player) => {
    for (const [i, { owner, pos }] of places.entries()) {
      const start = player.nowInSeconds() + i;
      const stay = {
        playerId: player.id,
        mountId,
        level: 1,
        start,
        end: start + 24 * 3600,
        before: 0,
        isPay: false,
        isDefend: false,
        expense: 0,
        ...memories.newStayHealth(1000),
      };
      memories.yardOf(owner).stays[pos] = stay;
      whole += income.fireOf(owner, stay, stay.end);
    }
  });
  world.skip(25 * HOUR_MS);
  const before = fireOf(hero);
  const fights = hero.inTransaction((player) =>
    places.flatMap(({ owner, pos }) => {
      // Emptied before each place, so that the list read below holds the fights of this one stay.
      // Otherwise earlier fights would be counted again. `stayAt` is called for what it settles,
      // not for its result.
      memories.parkingState(player).fights = [];
      stayAt(owner, pos);
      return memories.parkingState(player).fights.map(({ sec, players }) => {
        const visitor = player.world.player(players[1].playerId)!;
        // The player stays one chapter past the opening one. If parking opened at chapter 30, that
        // would be 31, and a bot at chapter 33 during the fight would be 2 ahead.
        const ahead = chapterOfBotAt(visitor, sec * SECOND_MS) - opensAt.parking - 1;
        return { ahead, hasWon: players[2].endHp === 0 };
      });
    }),
  );
  // Fights between equals are in neither group. An empty group gives 0 / 0 = NaN, which fails both
  // comparisons, so the test can't pass without such fights.
  const winners = (among: typeof fights) => among.filter(({ hasWon }) => hasWon).length / among.length;
  expect(winners(fights.filter(({ ahead }) => ahead > 0))).toBeGreaterThan(0.7);
  expect(winners(fights.filter(({ ahead }) => ahead < 0))).toBeLessThan(0.3);
  // One digit of precision allows a deviation of less than 0.05, so between 75 and 85 percent of
  // the full income must arrive.
  expect((fireOf(hero) - before) / whole).toBeCloseTo(0.8, 1);
});

test("there is always room for another mount, and each log entry about the player's absence is added once", () => {
  const world = new TestWorld();
  const [hero, owner] = [newcomer(world), newcomer(world, "oneHour2")];
  const spare = () => {
    const { spareParkingList = [] } = hero.request("Parking_GetSpareParking", {});
    expect(spareParkingList).toHaveLength(8);
    return spareParkingList.map(({ miniPlayer }) => miniPlayer.playerId);
  };
  // One request shows eight yards, which needn't include a given one. Three in a row must bring up
  // the other player's yard, and after parking there none of them may.
  const looks = () => [...spare(), ...spare(), ...spare()];
  expect(looks()).toContain(owner.player.id);
  park(hero, owner);
  // A player can park only one mount in each yard.
  expect(looks()).not.toContain(owner.player.id);
  world.skip(40 * HOUR_MS);
  const { records = [] } = yardOf(hero);
  expect(records.length).toBeGreaterThan(0);
  // Opening the yard adds what happened during the absence to the log. A second look must find the
  // same entries and not add them again.
  expect(yardOf(hero).records).toEqual(records);
  expect(yardOf(newcomer(world, "oneHour2"), hero).records).toBeUndefined();
  // The player can visit the yards of everybody in the log.
  for (const { opPlayerId } of records) hero.request("Parking_Info", { playerId: opPlayerId });
  expect(records.filter(({ opPlayerName, mountPlayerName }) => !opPlayerName || !mountPlayerName)).toEqual(
    [],
  );
});

test("a mount that comes home while another player looks for free yards is saved as such", () => {
  const world = new TestWorld();
  const [hero, owner, third] = ["oneHour1", "oneHour2", "oneHour3"].map((name) => newcomer(world, name));
  park(hero, owner);
  world.skip(25 * HOUR_MS);
  third.request("Parking_GetSpareParking", {});
  // The search looks into yards of others and can thereby end stays there, which affects the
  // guest, the owner and the realm. A change made outside a transaction would be listed here.
  for (const { record } of [owner.player.realm, hero.player, owner.player])
    expect(changedOutsideTransaction(record.features)).toEqual([]);
});

test("the yards of all friends are listed, however many there are", () => {
  const hero = newcomer(new TestWorld());
  const playerIds = hero.player.realm.players
    .filter((other) => other.isBot && memories.hasYard(other))
    .map(({ id }) => id);
  // Makes sure that the request is long enough for a limit of 35 yards or fewer to show.
  expect(playerIds.length).toBeGreaterThan(35);
  const { parkingInfos = [] } = hero.request("Parking_GetFriendParkingInfo", { playerIds });
  expect(parkingInfos).toHaveLength(playerIds.length);
});
