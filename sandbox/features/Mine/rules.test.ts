/*
 * Plays the mine through requests and checks what the server pays, refuses and refills. `miner`
 * supplies a player whose mine is open, `groundAndDepth` reads the stored ground, and `use`
 * strikes one cell of it. Time is moved with `world.skip` and `world.restart`; after a restart the
 * tests enter again and read from the new player object. The last test measures automatic digging
 * against the figures of the balance.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  DAY_MS,
  dice,
  grant,
  HOUR_MS,
  itemAmount,
  MINUTE_MS,
  ResearchEffectType,
  TestType,
} from "#rules";
import { PrivilegeCardType } from "../../../src/GamePackage/Configs/GameDefType/PrivilegeCardType";
import {
  type Cell,
  digRefusal,
  GROUND_CELLS,
  GROUND_COLUMNS,
  type Ground,
  groundRowOf,
  isRoom,
  type MineItemType,
  PLAIN_BRICK,
  roomAt,
  SHOVEL,
  TOOLS,
} from "../../../src/GamePackage/Game/Digging/groundRules";
import { dailyIncomeFrom, opensAt } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { ITEM_CODE } from "../Bag/itemRows";
import { payFor } from "../Recharge/testing";
import { startResearch } from "../Research/researchState";
import { depthAt, prizesOf, ROOMS } from "./buriedPrizes";
import { groundOf, shaft } from "./shaft";

const CODES = { 1: ITEM_CODE.shovel, 2: ITEM_CODE.rocket, 3: ITEM_CODE.bomb };

/**
 * Goes one chapter past `opensAt.mine`, because `fastForward` in the mine's rules does nothing for
 * chapters up to and including that one.
 */
function miner(world = new TestWorld()) {
  const hero = world.enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.mine + 1 });
  return hero;
}

/**
 * `groundOf` creates the cells of a new shaft when they are first read, so even this look can
 * write to the state and needs a transaction.
 */
const groundAndDepth = (hero: TestPlayer) =>
  hero.inTransaction((player) => ({ ground: groundOf(player), depth: shaft(player).depth }));
/**
 * `place` is an index that starts at 0, while `pos` in the request starts at 1.
 */
const use = (hero: TestPlayer, place: number, tool: MineItemType = SHOVEL) =>
  hero.request("Mine_UseItem", { pos: place + 1, itemCode: CODES[tool] });

/** Cells of rooms of which only one of the two rows is visible. */
const cutRooms = (ground: Ground) =>
  ground.filter(
    (cell, index) => isRoom(cell) && new Set(roomAt(ground, index).places.map(groundRowOf)).size === 1,
  );

test("wherever the player digs in the mine, each find pays once, no room is cut off, and there is always something to dig", () => {
  const hero = miner();
  const random = dice(hero.player, "test");
  // With 500 of each tool for 500 blows, no blow can fail for want of a tool, whatever the dice
  // choose.
  for (const code of Object.values(CODES))
    hero.inTransaction((player) => grant(player, [itemAmount(code, 500)], "Test_Panel"));
  const paid = new Set<string>();
  for (let blow = 0; blow < 500; blow++) {
    // Read before the blow, because the blow may scroll the ground and so change both the depth
    // and the meaning of `place`.
    const { ground, depth } = groundAndDepth(hero);
    const placesFor = (tool: MineItemType) =>
      ground.flatMap((_, index) => (digRefusal(ground, index, tool) ? [] : [index]));
    // The weights are 8, 1 and 1, so about 80% of the draws are shovels.
    const drawnTool = random.pick(TOOLS, (one) => (one === SHOVEL ? 8 : 1));
    // Rocket and bomb need a dug cell, and a room doesn't count as one.
    const tool = placesFor(drawnTool).length > 0 ? drawnTool : SHOVEL;
    const places = placesFor(tool);
    expect({ places: places.length > 0, cut: cutRooms(ground) }).toEqual({ places: true, cut: [] });
    const place = random.pick(places);
    const { reward, info } = use(hero, place, tool);
    // Looks for open rooms of which no prize has been taken. A room counts once, at its anchor.
    // After its first prize is taken the cell has `rewards`, so the room is not claimed again
    // after a later blow.
    const claims = info.grids.flatMap((cell, at) =>
      cell.flag && isRoom(cell) && roomAt(info.grids, at).anchor === at && !cell.rewards ? [at] : [],
    );
    // Finds of the blow belong to the ground before it scrolled, hence the old depth. The prize of
    // a room is requested afterwards, so its position belongs to `info.depth`.
    const finds = reward.map((entry) => ({ ...entry, depth }));
    if (claims.length > 0)
      finds.push({
        ...hero.request("Mine_GetRoomReward", { pos: claims[0] + 1, idx: 1 }).reward[0],
        depth: info.depth,
      });
    for (const { pos = 0, idx, depth } of finds) {
      // Numbers the cells from the top of the mine, six to a row, so that a cell keeps its number
      // when the ground scrolls. Position 8 at depth 10 gives 60 + 7 = 67, and so does position 2
      // at depth 11, 66 + 1. `idx` separates several prizes of one cell.
      const find = `${6 * depth + pos - 1} ${idx}`;
      expect(paid.has(find), find).toBe(false);
      paid.add(find);
    }
    const { id } = ground[place];
    // `ground` is from before the blow, so the cell still has the id of the brick. Cells of rooms
    // are left out, as their prizes are requested separately.
    if (tool === SHOVEL && !isRoom(ground[place])) expect(reward).toHaveLength(prizesOf(id).length);
  }
  // Without this, the test would also pass if digging paid hardly anything.
  expect(paid.size).toBeGreaterThan(100);
});

test("free shovels arrive one by one up to the limit, and all are there after a night", () => {
  const world = new TestWorld();
  const hero = miner(world);
  const [full, { player }] = [hero.ownedAmount(ITEM_CODE.shovel), hero];
  expect(full).toBe(120);
  // Gives the first cell that a shovel may dig. If there were none, -1 would become position 0,
  // which the server refuses, so the test would fail visibly.
  const diggable = () =>
    groundAndDepth(hero).ground.findIndex((_, index, ground) => !digRefusal(ground, index, SHOVEL));
  use(hero, diggable());
  // `itemSec` is a point in time in seconds, not a duration: here 360 seconds from now.
  expect(hero.last("Mine_RefreshItemSec")?.itemSec).toBe(player.nowInSeconds() + (6 * MINUTE_MS) / 1000);
  // Together with the first one this makes nine blows, so that the stock is still below the limit
  // when the two shovels arrive.
  for (let blow = 0; blow < 8; blow++) use(hero, diggable());
  const left = hero.ownedAmount(ITEM_CODE.shovel);
  world.skip(6 * MINUTE_MS);
  world.skip(6 * MINUTE_MS);
  expect(hero.ownedAmount(ITEM_CODE.shovel)).toBe(left + 2);
  // The client updates its countdown when it receives the number of shovels.
  expect(hero.received.slice(-2)).toEqual(["Mine_RefreshItemSec", "Bag_ItemOpers"]);
  // Eight hours are 80 intervals of 6 minutes, far more than the few missing shovels need. The
  // stock must stop at the limit, and `next` is 0 because no further shovel is due.
  world.restart(8 * HOUR_MS);
  const back = world.enter("oneHour");
  expect({
    shovels: back.ownedAmount(ITEM_CODE.shovel),
    next: back.last("Mine_RefreshItemSec")?.itemSec,
  }).toEqual({
    shovels: full,
    next: 0,
  });
  // Another day with a full stock must not add anything.
  world.restart(DAY_MS);
  expect(world.enter("oneHour").ownedAmount(ITEM_CODE.shovel)).toBe(full);
});

test("research raises the limit of free shovels, and all are there after the next night", () => {
  const world = new TestWorld();
  const hero = miner(world);
  // Finds the research by the effect of its first level instead of a fixed id, so the test doesn't
  // depend on the numbering in the table.
  const [id, levels] = Object.entries(hero.player.tables.t_ResearchData).find(
    ([, rows]) => rows?.[1]?.type === ResearchEffectType.IronAxeLimit,
  )!;
  hero.inTransaction((player) => startResearch(player, +id, 0));
  const [added] = levels![1]!.para;
  // The stock was full, so no shovel was due. The countdown can only come from the higher limit,
  // which `counterIncreased` in the rules passes on to the timer.
  expect(hero.last("Mine_RefreshItemSec")?.itemSec).toBe(hero.player.nowInSeconds() + (6 * MINUTE_MS) / 1000);
  world.restart(8 * HOUR_MS);
  expect(world.enter("oneHour").ownedAmount(ITEM_CODE.shovel)).toBe(120 + added);
});

test("the privilege card raises the limit of free shovels, and new ones arrive from then on", () => {
  const world = new TestWorld();
  const hero = miner(world);
  expect(hero.ownedAmount(ITEM_CODE.shovel)).toBe(120);
  payFor(hero, ActivityType.Privilege, PrivilegeCardType.k_mining);
  expect(hero.last("Mine_RefreshItemSec")?.itemSec).toBe(hero.player.nowInSeconds() + (6 * MINUTE_MS) / 1000);
  world.restart(8 * HOUR_MS);
  // The card adds 60 to the limit of 120. At 6 minutes each, 60 shovels take 6 hours, so 8 hours
  // are enough.
  expect(world.enter("oneHour").ownedAmount(ITEM_CODE.shovel)).toBe(180);
});

// The places refer to a new shaft, in which columns 2 and 3 of the top row are already dug. With
// six cells to a row, place 2 is such a cell, place 1 is a brick beside it, and place 20 is in
// column 2, three rows further down.
test.each<[what: string, refusal: string, cheat: (hero: TestPlayer) => unknown]>([
  ["a cell with no dug cell beside it", "Mine_NearNotSpace", (hero) => use(hero, 20)],
  ["a cell that is already dug", "Mine_CanNotClickSpace", (hero) => use(hero, 2)],
  ["a cell outside the visible ground", "Mine_ErrorData", (hero) => use(hero, GROUND_CELLS)],
  ["a rocket on a brick", "Mine_ErrorData", (hero) => use(hero, 1, 2)],
  [
    "using an item that isn't a tool",
    "Mine_NotMineItem",
    (hero) => hero.request("Mine_UseItem", { pos: 2, itemCode: 5000 }),
  ],
  [
    "taking a prize from a closed room",
    "Mine_NoRewardGrid",
    (hero) => hero.request("Mine_GetRoomReward", { pos: 42, idx: 1 }),
  ],
  [
    "automatic digging without the privilege card",
    "Common_NotOpen",
    (hero) => hero.request("Mine_AutoMine", { type: 1 }),
  ],
  [
    "watching more videos than a day has",
    "Mine_MineItemAdTimesDone",
    (hero) => [1, 2, 3, 4].map(() => hero.request("Mine_GetAdItem", { itemCode: ITEM_CODE.bomb })),
  ],
])("in the mine, %s is refused, and costs nothing", (_, refusal, cheat) => {
  const hero = miner();
  const tools = () => Object.values(CODES).map((code) => hero.ownedAmount(code));
  const [shovels, rockets] = tools();
  expect(() => cheat(hero)).toThrow(refusal);
  // Bombs are left out because the case with the videos earns some before its fourth request is
  // refused. The shovel cases also show that a tool spent before the refusal is given back.
  expect(tools().slice(0, 2)).toEqual([shovels, rockets]);
});

test("the mine and the den share a day's videos for a digging tool", () => {
  const world = new TestWorld();
  const hero = miner(world);
  hero.request("Test_Cmd", { type: TestType.Mine, value1: 500 });
  const watch = (game: "Mine" | "NewMine") =>
    hero.request(`${game}_GetAdItem`, { itemCode: ITEM_CODE.rocket });
  // Three videos, spread over both games, use up the day. The fourth is refused although the den
  // itself has shown only one.
  const watchAll = () => {
    for (const game of ["Mine", "NewMine", "Mine"] as const) watch(game);
    expect(() => watch("NewMine")).toThrow("Mine_MineItemAdTimesDone");
  };
  watchAll();
  world.skip(DAY_MS);
  watchAll();
});

test("each prize of an open room in the mine is given once, and only for its own slot", () => {
  const hero = miner();
  // The anchor is the lower right cell of the room, here in column 1 of the bottom row. The room
  // therefore fills columns 0 and 1 of the last two rows.
  const [room, anchor] = [
    ROOMS.find(({ prizes }) => prizes.length === 2)!,
    GROUND_CELLS - GROUND_COLUMNS + 1,
  ];
  hero.inTransaction((player) => {
    // Plain bricks everywhere else make sure that no other room is on the ground. `flag` on all
    // four cells makes this one open.
    const cells = groundOf(player).map((): Cell => ({ id: PLAIN_BRICK }));
    for (const place of [anchor - GROUND_COLUMNS - 1, anchor - GROUND_COLUMNS, anchor - 1, anchor])
      cells[place] = { id: room.id, flag: true };
    shaft(player).cells = cells;
  });
  const take = (place: number, idx: number) => hero.request("Mine_GetRoomReward", { pos: place + 1, idx });
  expect(take(anchor, 1).reward).toHaveLength(1);
  expect(() => take(anchor, 1)).toThrow("Mine_RoomRewardHadGot");
  expect(take(anchor, 2).reward).toHaveLength(1);
  // The room has slots 1 and 2, so 0 and 3 are the nearest numbers outside the range.
  for (const slot of [0, 3]) expect(() => take(anchor, slot)).toThrow("Mine_NoRewardGrid");
  // Slot 2 exists and the cell belongs to the open room, but prizes are given only at the anchor.
  expect(() => take(anchor - 1, 2)).toThrow("Mine_NoRewardGrid");
});

test.each([1, 2])(
  "after automatic digging of type %i, the finds include no tools that it has used up",
  (type) => {
    const hero = miner();
    // Without the card, automatic digging is refused above a certain depth, so the player starts
    // far below it.
    hero.request("Test_Cmd", { type: TestType.Mine, value1: 10_000 });
    const { reward } = hero.request("Mine_AutoMine", { type });
    const listed = (code: number) => reward.find((resource) => resource.code === code)?.amount ?? 0;
    expect(listed(goods.crystals.code)).toBeGreaterThan(0);
    // A tool that was found and used up again is no longer owned, so a list of everything found
    // would exceed the stock.
    for (const code of Object.values(CODES)) expect(listed(code)).toBeLessThanOrEqual(hero.ownedAmount(code));
  },
);

test("a visit to the mine pays its share of the daily income, and gets as deep as the balance assumes", () => {
  const world = new TestWorld();
  // A single visit depends on the dice, so the test takes the mean of twelve players who start
  // alike.
  const visits = Array.from({ length: 12 }, (_, i) => {
    const hero = world.enter(`oneHour${i}`);
    hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.mine + 1 });
    hero.request("Test_Cmd", { type: TestType.Mine, value1: 10_000 });
    const { info, reward } = hero.request("Mine_AutoMine", { type: 2 });
    const gained = (code: number) => reward.find((resource) => resource.code === code)?.amount ?? 0;
    return {
      crystals: gained(goods.crystals.code),
      diamonds: gained(goods.diamonds.code),
      metres: info.depth - 10_000,
    };
  });
  const mean = (of: keyof (typeof visits)[0]) =>
    visits.reduce((sum, visit) => sum + visit[of], 0) / visits.length;
  const [{ amount }] = dailyIncomeFrom("mine", 300);
  expect(mean("crystals") / amount).toBeGreaterThan(0.85);
  expect(mean("crystals") / amount).toBeLessThan(1.35);
  expect(Math.abs(mean("diamonds") - 30)).toBeLessThan(10);
  // Players win chapter 180 after 14 days, and chapter 240 after 30.
  const aDay = (depthAt(240) - depthAt(180)) / (30 - 14);
  // Allows 15% either way. If the two chapters were 480 metres apart, a day would be 480 / 16 = 30
  // metres, and the mean would have to lie between 25.5 and 34.5.
  expect(Math.abs(mean("metres") / aDay - 1)).toBeLessThan(0.15);
});
