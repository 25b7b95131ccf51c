/*
 * Plays the den through a test client and compares what the model says with what is drawn and what
 * the tools cost. The tests share one client, and the den stays as the previous test left it, so
 * they look for a fitting place instead of assuming one. The first test unlocks the den, and the
 * others depend on that.
 */
import { beforeAll, expect, test } from "vitest";
import { ViewManager } from "#core";
import {
  BOMB,
  type Cell,
  denRefusal,
  GROUND_COLUMNS,
  HARD_BRICK,
  isBrick,
  isDenBeast,
  MARTEN_ID,
  type MineItemType,
  ModelManager,
  neighboursOf,
  PLAIN_BRICK,
  ROCKET,
  SHOVEL,
  toolCount,
  toolRow,
} from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { denOf } from "../../../../../sandbox/features/Tunnel/den";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { digUntilMarten, nextPlace, pointOf } from "./testing";

const client = playing("oneHour");
const VIEW = "TunnelView";
/**
 * Looked up on each use, so that no test keeps a model from before a `comeBack`.
 */
const model = () => ModelManager.TunnelModel;

/** For what a test can't read from the screen. */
function groundRenderer() {
  const view = ViewManager.getView(VIEW);
  if (!view) throw new Error("the den isn't open");
  return view.ui.gridPanel.bindObj.renderer;
}

/**
 * What is drawn for each cell of the model. The renderer counts cells from the top of the den, the
 * model from the current depth: if a row had 6 cells, cell 3 at depth 10 would be 63.
 */
const shown = () =>
  model().grids.map((_, at): Cell => groundRenderer().at(model().depth * GROUND_COLUMNS + at));

/**
 * Builds the view anew from the model, which gives a picture to compare with.
 */
async function reopen() {
  await client.close(VIEW);
  await client.open(VIEW);
}

/**
 * Leaves the marten uncaught and returns its index. The 100 shovels keep the search from running
 * dry.
 */
async function findMarten() {
  await client.give(toolRow(SHOVEL).itemCode, 100);
  const marten = await digUntilMarten(client);
  if (marten === undefined) throw new Error("the marten wasn't found");
  return marten;
}

beforeAll(async () => {
  await client.stopFighting();
  await client.command("Chapters", opensAt.mine + 1);
  await client.comeBack(1);
});

test("the den is locked until the mine is deep enough, and unlocks without a new login", async () => {
  await client.open("MineView");
  await client.tap("MineView", "btn_tunnel");
  expect(client.isSeen(VIEW)).toBe(false);
  await client.close("MineView");
  // No `comeBack` follows, which is what shows that a new login isn't needed.
  await client.command("Mine", 520);
  await client.open("MineView");
  await client.tap("MineView", "btn_tunnel");
  await client.screen(VIEW);
});

// The last value is how many seconds after the tap the den is closed.
test.each([
  ["the shovel", SHOVEL, 0.1],
  ["the rocket", ROCKET, 0.5],
  ["the bomb", BOMB, 0.85],
])(
  "if the den is closed while %s is used, it is drawn correctly when it opens again",
  async (_, tool, moment) => {
    await client.open(VIEW);
    await client.give(toolRow(tool).itemCode, 2);
    // The second round starts from a den that has itself been reopened.
    for (let round = 0; round < 2; round++) {
      const { grids } = model();
      // The shovel has to meet a brick in the cell itself, the other tools in a neighbouring one.
      // Without a brick to break, the model wouldn't change and the check below would fail.
      const isFree = (at: number) => {
        const reached = tool === SHOVEL ? [at] : neighboursOf(at);
        return reached.some((near) => isBrick(grids[near].id)) && !denRefusal(grids, at, tool);
      };
      const index = grids.findLastIndex((__, at) => isFree(at));
      await client.tap(VIEW, `gridPanel.tools.btn_tool${tool as MineItemType}`);
      await client.tapAt(pointOf(index));
      await client.wait(moment);
      await reopen();
      expect(model().grids).not.toEqual(grids);
      expect(shown()).toEqual(model().grids);
    }
  },
);

test("catching the marten costs no shovel, and leads deeper even if the den is closed meanwhile", async () => {
  await client.open(VIEW);
  // The first three moments interrupt the scene by reopening the den; after 4 seconds it has
  // played to its end.
  for (const moment of [0.3, 1.7, 2.2, 4]) {
    const marten = await findMarten();
    await client.wait(2);
    const [shovels, { depth }] = [toolCount(SHOVEL), model()];
    const scenes = recordEvents("Tunnel_playTunnelEffect", (scene) => scene);
    // The second tap must have no effect.
    await client.tapAt(pointOf(marten));
    await client.tapAt(pointOf(marten));
    await client.wait(moment);
    if (moment < 4) await reopen();
    const [{ finds }] = scenes;
    const found = finds.filter(({ code }) => code === toolRow(SHOVEL).itemCode);
    expect(scenes).toHaveLength(1);
    // Only shovels found in the scene may change the count: 50 before and 3 found must give 53.
    expect(toolCount(SHOVEL)).toBe(found.reduce((sum, { amount }) => sum + amount, shovels));
    expect(model().depth).toBeGreaterThan(depth);
    expect(shown()).toEqual(model().grids);
    const before = model().grids;
    await client.tapAt(pointOf(nextPlace()!));
    await client.wait(0.5);
    // Compares the arrays themselves, since a successful dig gives the model a new one.
    expect(model().grids).not.toBe(before);
  }
});

test("on a slow connection every one of several bricks tapped quickly in the den is dug, hard ones by two taps", async () => {
  await client.give(toolRow(SHOVEL).itemCode, 100);
  // Changes the bricks on the server, hard ones on odd places and plain ones on even. The client
  // sees them after `comeBack`.
  client.onServer((player) => {
    for (const [place, cell] of denOf(player).entries())
      if (isBrick(cell.id)) cell.id = place % 2 ? HARD_BRICK : PLAIN_BRICK;
  });
  await client.comeBack(1);
  await client.open(VIEW);
  const scenes = recordEvents("Tunnel_playTunnelEffect", ({ cell }) => cell);
  const { grids } = model();
  // Only bricks that are unhit and can be dug right now, so that no tap depends on the result of
  // another.
  const bricks = grids.flatMap(({ id, times }, index) =>
    isBrick(id) && !times && !denRefusal(grids, index, SHOVEL) ? index : [],
  );
  // A plain brick at 2 and a hard one at 5 give the taps 2, 5, 5.
  const taps = bricks.flatMap((place) => (grids[place].id === HARD_BRICK ? [place, place] : [place]));
  // Makes sure that a hard brick is among them, or the two taps would go untested.
  expect(taps.length).toBeGreaterThan(bricks.length);
  // The taps follow each other without waiting for the slow replies, yet each must lead to a scene
  // of its own.
  client.sandbox.setFaults({ slow: 800 }, 2000);
  for (const place of taps) await client.tapAt(pointOf(place));
  await client.wait(10);
  expect(scenes).toHaveLength(taps.length);
});

test("each hit on an animal in the den uses one shovel, and extra taps use none", async () => {
  await client.open(VIEW);
  await client.give(toolRow(SHOVEL).itemCode, 200);
  const isEnemy = (place: number) => {
    const { id } = model().grids[place];
    // The marten is left out because catching it costs no shovel and leads deeper.
    return isDenBeast(id) && id !== MARTEN_ID && !denRefusal(model().grids, place, SHOVEL);
  };
  const find = () => model().grids.findIndex((_, index) => isEnemy(index));
  // Digs on until an animal can be reached. A marten met on the way is caught, and its longer
  // scene needs 4 seconds.
  for (let tap = 0; tap < 300 && find() < 0; tap++) {
    const marten = model().grids.findIndex(({ id }) => id === MARTEN_ID);
    await client.tapAt(pointOf(marten >= 0 ? marten : nextPlace()!));
    await client.wait(marten >= 0 ? 4 : 0.4);
  }
  const place = find();
  const scenes = recordEvents("Tunnel_playTunnelEffect", ({ finds }) => finds);
  const shovels = toolCount(SHOVEL);
  // Meant to be more taps than the animal withstands, so that some of them come too late.
  for (let tap = 0; tap < 8; tap++) await client.tapAt(pointOf(place));
  await client.wait(1);
  expect(isEnemy(place)).toBe(false);
  // The prize that an animal guarded may be a shovel.
  const blows = scenes.filter((finds) => finds.length === 0).length;
  const found = scenes.flat().filter(({ code }) => code === toolRow(SHOVEL).itemCode);
  // A scene without finds is a blow and costs one shovel. With 200 shovels, 3 blows and a prize of
  // 5, 202 must be left.
  expect(toolCount(SHOVEL)).toBe(found.reduce((sum, { amount }) => sum + amount, shovels - blows));
});

test("a player without bombs in the den can watch a video to get some", async () => {
  const { itemCode } = toolRow(BOMB);
  // Without bombs the tool offers a video instead.
  await client.setAmount(itemCode, 0);
  await client.open(VIEW);
  await client.wait(0.1);
  await client.tap(VIEW, "gridPanel.tools.btn_video_3");
  await client.watchVideo();
  await client.wait(0.5);
  expect(client.ownedAmount(itemCode)).toBe(2);
  // The den and the mine share the limit of videos for each tool.
  await client.setAmount(itemCode, 0);
  await client.open("MineView");
  await client.wait(0.1);
  // One of the three videos was used up in the den, so the mine must offer two.
  expect(client.find("MineView", "gridPanel.tools.btn_video_3").text).toBe("2/3");
});

test("after the marten was caught, the new section of the den gets no light from the old one", async () => {
  await client.open(VIEW);
  const marten = await findMarten();
  await client.wait(2);
  await client.tapAt(pointOf(marten));
  await client.wait(4);
  const light = () =>
    model().grids.map((_, at) => groundRenderer().isLit(model().depth * GROUND_COLUMNS + at));
  const afterCatch = light();
  // The reopened den never drew the old section, so its light is the measure for the one after the
  // catch.
  await reopen();
  expect(afterCatch).toEqual(light());
});
