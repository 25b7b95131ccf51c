/*
 * Plays the mine through a test client and checks that what is drawn agrees with the model, even
 * if replies are slow, requests get lost or a window is closed halfway. The tests share one
 * client, so the depth, the tools and open windows carry over, and their order matters. Most of
 * them first set or give the tools that they need, then choose a tool and tap a place from
 * `placesFor`. The waits give replies and animations time to finish before the checks.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import {
  ActivityType,
  BOMB,
  type Cell,
  DUG_CELL,
  digRefusal,
  GROUND_CELLS,
  GROUND_COLUMNS,
  GROUND_ROWS,
  type MineItemType,
  ModelManager,
  PLAIN_BRICK,
  RedManager,
  ROCKET,
  RollTips,
  SHOVEL,
  toolCount,
  toolRow,
} from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { openSlots } from "../../../../../sandbox/features/Mine/autoDig";
import { shaft } from "../../../../../sandbox/features/Mine/shaft";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { stage } from "../../../../main/stage";
import { buyWithCoupons } from "../Recharge/testing";
import { digWithFinger, pointOf, takePrize } from "./testing";

const client = playing("oneHour");
const VIEW = "MineView";
const CARD = 6;
const model = () => ModelManager.MineModel;
const bombs = 50003;

/** For checks of what can't be seen on the screen. */
const panel = () => {
  // The result is undefined while the view is closed, so a test has to open it before using the
  // panel.
  const view = ViewManager.getView(VIEW);
  return view ? view.ui.gridPanel.bindObj : undefined;
};
/**
 * The places among the shown cells where the tool may be used, in ascending order. Rows are
 * numbered from the top, so the last place is one of the deepest.
 */
const placesFor = (tool: MineItemType) =>
  model().grids.flatMap((_, index) => (digRefusal(model().grids, index, tool) ? [] : [index]));
/**
 * The cast serves the type of the path; the value is the number of the tool itself.
 */
const choose = (tool: MineItemType) => client.tap(VIEW, `gridPanel.tools.btn_tool${tool as 1 | 2 | 3}`);

beforeAll(async () => {
  await client.stopFighting();
  // One more than the chapter at which the mine opens, so that the tests can enter it.
  await client.command("Chapters", opensAt.mine + 1);
  await client.comeBack(1);
});

test("on a slow connection a shovel is only used on a cell that was tapped", async () => {
  await client.open(VIEW);
  // Recording has to start before the first tap, or early blows would be missing.
  const dugCells = recordEvents("Mine_playMineEffect", ({ cell }) => cell);
  const tappedCells = new Set<number>();
  const shovels = toolCount(SHOVEL);
  client.sandbox.game.faults.set({ slow: 300 });
  for (let tap = 0; tap < 120; tap++) {
    // Determined anew for each tap, because blows that have landed meanwhile change which cells
    // can be dug. Tap 3 takes place 51 % 42 = 9, allowed or not; tap 4 takes the last but one of
    // three or more places.
    const places = placesFor(SHOVEL);
    // Mostly one of the deepest cells that can be dug, and sometimes any cell.
    const place =
      tap % 4 === 3 ? (tap * 17) % 42 : places[places.length - 1 - (tap % Math.min(3, places.length))];
    // Converts the place on the screen to the cell's number in the whole shaft. It is noted before
    // the tap, because a blow may scroll the ground.
    tappedCells.add(panel().renderer.top * GROUND_COLUMNS + place);
    await client.tapAt(pointOf(place));
  }
  // The delay is lifted and the remaining replies are awaited, so that late blows are counted,
  // too.
  client.sandbox.game.faults.set({ slow: 0 });
  await client.wait(3);
  expect(dugCells.filter((cell) => !tappedCells.has(cell))).toEqual([]);
  // Without this the check above would also succeed if hardly anything had been dug.
  expect({ depth: model().depth > 10, blows: dugCells.length > 40 }).toEqual({ depth: true, blows: true });
  // Some of the prizes in the ground are shovels.
  expect(toolCount(SHOVEL)).toBeGreaterThanOrEqual(shovels - dugCells.length);
});

// The numbers are the seconds between the tap and the closing of the mine.
test.each([
  ["the shovel", SHOVEL, 0.1],
  ["the rocket", ROCKET, 0.5],
  ["the bomb", BOMB, 0.85],
])(
  "if the mine is closed while %s is used, it is drawn correctly when it opens again",
  async (_, tool, moment) => {
    await client.open(VIEW);
    // One for each round. The second round starts in the view that the first one reopened.
    await client.give(toolRow(tool).itemCode, 2);
    for (let round = 0; round < 2; round++) {
      const place = placesFor(tool).at(-1)!;
      const before = JSON.stringify(model().grids);
      await choose(tool);
      await client.tapAt(pointOf(place));
      await client.wait(moment);
      await client.close(VIEW);
      await client.open(VIEW);
      // The tool must have had its effect although the mine was closed. Otherwise the comparison
      // below would prove nothing.
      expect(JSON.stringify(model().grids)).not.toBe(before);
      // Reads each visible cell from the renderer, which numbers cells from the top of the shaft,
      // while the model's list starts at the current depth.
      const shown = model().grids.map(
        (__, at) => panel().renderer.at(model().depth * GROUND_COLUMNS + at) as Cell,
      );
      expect(shown).toEqual(model().grids);
    }
  },
);

test("if rockets follow each other quickly, all crystals that they find reach the counter", async () => {
  await client.open(VIEW);
  await client.give(toolRow(ROCKET).itemCode, 40);
  for (let pair = 0; pair < 20; pair++) {
    const place = placesFor(ROCKET).at(-1)!;
    // The cell in the bottom row of the same column. It is tapped without a wait, so the second
    // rocket follows while the first may still be at work.
    const below = GROUND_COLUMNS * (GROUND_ROWS - 1) + (place % GROUND_COLUMNS);
    for (const tapped of [place, below]) {
      await choose(ROCKET);
      await client.tapAt(pointOf(tapped));
    }
    await client.wait(3);
  }
  expect(client.text(VIEW, "moneyItem2")).toBe(String(client.money("Crystal")));
});

test("a cancelled touch digs nothing, and the selected tool stays selected", async () => {
  await client.open(VIEW);
  await client.wait(1);
  // Keeps the list itself and not a copy, so that `toBe` below can tell whether it was replaced.
  const [ground, place] = [model().grids, placesFor(SHOVEL)[0]];
  const { x, y } = pointOf(place);
  // Starts the touch directly on the stage, because a tap by the client would also end it. The
  // stage counts y from the bottom, so it is flipped, and x is shifted by the root's offset.
  stage.touches.begin(1, x + stage.root.x, stage.height - y);
  await client.wait(0.1);
  stage.touches.cancelAll();
  await client.wait(0.5);
  expect(model().grids).toBe(ground);

  await client.tapAt(pointOf(place));
  // Chosen right after the shovel's tap, so what follows from that blow must not switch the
  // selection back.
  await choose(BOMB);
  await client.wait(1);
  expect(panel().shelf.tool).toBe(BOMB);
  // The selection carries over to the next test, which digs with the shovel.
  await choose(SHOVEL);
});

test("crystals are added to the shown amount only when they have flown there", async () => {
  await client.open(VIEW);
  await client.give(toolRow(SHOVEL).itemCode, 100);
  const held = () => client.money("Crystal");
  const shown = () => client.text(VIEW, "moneyItem2");
  // Digs once and tells whether the counter now lags behind the amount that the player owns.
  const isHeldBack = async () => {
    await digWithFinger(client, 1);
    return shown() !== String(held());
  };
  // The work is done in the condition. Not each blow finds crystals, so up to 100 are tried. If
  // none is found, the amounts are equal and the next check fails.
  for (let blow = 0; blow < 100 && !(await isHeldBack()); blow++);
  expect(Number(shown())).toBeLessThan(Number(held()));
  await client.wait(2);
  expect(shown()).toBe(String(held()));
});

test("a prize that was tapped in a room is gone from there", async () => {
  await client.open(VIEW);
  await client.give(toolRow(SHOVEL).itemCode, 100);
  const finds = () => openSlots(model().grids);
  for (let blow = 0; blow < 100 && finds().length === 0; blow++) await digWithFinger(client, 1);
  // Fails here if no prize came to light. Comparing with `others` afterwards shows that the tapped
  // prize is gone and the rest are untouched.
  const [{ place, slot }, ...others] = finds();
  await takePrize(client, place, slot);
  await client.wait(1);
  expect(finds()).toEqual(others);
});

test("a player without bombs can watch a video, and one without shovels is told so before a window opens", async () => {
  // The button for the video is expected just while no bomb is left, and it has to be hidden again
  // after the reward.
  await client.setAmount(bombs, 0);
  await client.open(VIEW);
  await client.wait(0.1);
  expect(client.find(VIEW, "gridPanel.tools.btn_video_3").text).toBe("3/3");
  await client.tap(VIEW, "gridPanel.tools.btn_video_3");
  await client.tap("CopyConsumeVideoView", "win.btn_video");
  await client.watchVideo();
  await client.wait(0.5);
  expect({
    bombs: client.ownedAmount(bombs),
    video: client.isSeen(VIEW, "gridPanel.tools.btn_video_3"),
  }).toEqual({
    bombs: 2,
    video: false,
  });

  await client.setAmount(50001, 1);
  // If a single place can be dug, `second` equals `first`, and the next place is looked up after
  // the first tap.
  const [first, second = first] = placesFor(SHOVEL);
  await client.tapAt(pointOf(first));
  await client.tapAt(pointOf(second === first ? placesFor(SHOVEL)[0] : second));
  // The first tap used the last shovel. The one after it must not open the window yet; that is
  // left to a later tap.
  expect(client.isSeen("PrivilegeCardView")).toBe(false);
  await client.wait(1.5);
  await client.tapAt(pointOf(placesFor(SHOVEL)[0]));
  await client.screen("PrivilegeCardView");
  await client.close("PrivilegeCardView");
});

test("the privilege card raises the limit of shovels at once, and allows automatic digging until no tool is left", async () => {
  // Exactly the limit without the card, so the hint for a full store is on until the card raises
  // the limit to 180.
  await client.setAmount(50001, 120);
  await client.open(VIEW);
  expect([client.text(VIEW, "shovels"), RedManager.getTips("M_MINE_itemFull")]).toEqual(["120/120", true]);
  await buyWithCoupons(client, ActivityType.Privilege, CARD);
  await client.wait(0.1);
  expect(RedManager.getTips("M_MINE_itemFull")).toBe(false);
  // Below the new limit a countdown to the next shovel appears. Its minutes may be 05 or 06, as
  // some time has passed.
  expect(client.text(VIEW, "shovels")).toMatch(/^120\/180 \+1 0[56]:\d\d$/);
  // Copies the number before digging, to be compared with the depth in the result.
  const { depth } = model();
  await client.tap(VIEW, "btn_auto");
  await client.tap("MineAutoView", "win.btn_refreshOrGet");
  await client.screen("MineAutoSucessView");
  await client.wait(1.5);
  expect(client.text("MineAutoSucessView", "win.txt_depth")).toBe(`${depth}m → ${model().depth}m`);
  expect([SHOVEL, ROCKET, BOMB].map(toolCount)).toEqual([0, 0, 0]);
  await client.tap("MineAutoSucessView", "win.btn_ok");
  expect(client.text(VIEW, "txt_depth")).toBe(`${model().depth}m`);
});

// The seconds lie between the taps for the rocket and the start of automatic digging.
test.each([0.1, 0.5, 0.8])(
  "automatic digging %d s after a rocket leaves the ground in its place",
  async (seconds) => {
    await client.open(VIEW);
    await client.give(toolRow(ROCKET).itemCode, 1);
    await choose(ROCKET);
    await client.tapAt(pointOf(placesFor(ROCKET).at(-1)!));
    await client.tap(VIEW, "btn_auto");
    await client.wait(seconds);
    await client.give(toolRow(SHOVEL).itemCode, 20);
    await client.tap("MineAutoView", "win.btn_refreshOrGet");
    await client.screen("MineAutoSucessView");
    await client.wait(2);
    const { ground } = client.find(VIEW, "gridPanel.list_grid").ui;
    const { renderer } = panel();
    // The ground is in its place if its own offset cancels the position of the top row: for a row
    // at 800 the ground must be at -800.
    const top = renderer.cornerOf(renderer.top * GROUND_COLUMNS).y;
    expect([renderer.top, ground.y + top]).toEqual([model().depth, 0]);
    await client.close("MineAutoSucessView");
  },
);

test("a player who leaves the mine during automatic digging still sees its result", async () => {
  await client.setAmount(50001, 10);
  // The mine is still open from the test before, and the result that appears at the end stays open
  // for the next one to close.
  await client.tap(VIEW, "btn_auto");
  await client.tap("MineAutoView", "win.btn_refreshOrGet");
  await client.close(VIEW);
  await client.screen("MineAutoSucessView");
});

test("automatic digging waits for the replies to earlier taps, and starts only once", async () => {
  await client.close("MineAutoSucessView");
  await client.setAmount(50001, 10);
  await client.open(VIEW);
  // Keeps the replies to the three taps outstanding while automatic digging is requested.
  client.sandbox.setFaults({ slow: 800 }, 5000);
  for (const place of placesFor(SHOVEL).slice(0, 3)) await client.tapAt(pointOf(place));
  const refused = vi.spyOn(RollTips, "showError");
  // The second attempt must neither start another run nor raise an error message.
  for (const _try of [1, 2]) {
    await client.tap(VIEW, "btn_auto");
    await client.tap("MineAutoView", "win.btn_refreshOrGet");
  }
  await client.screen("MineAutoSucessView");
  await client.wait(2);
  expect([toolCount(SHOVEL), refused.mock.calls]).toEqual([0, []]);
});

test("if the request for automatic digging is lost with the connection, taps queued behind it are dropped, too", async () => {
  await client.close("MineAutoSucessView");
  await client.setAmount(50001, 10);
  await client.open(VIEW);
  client.sandbox.game.freeze();
  await client.tap(VIEW, "btn_auto");
  await client.tap("MineAutoView", "win.btn_refreshOrGet");
  await client.tapAt(pointOf(placesFor(SHOVEL)[0]));
  // A tap counts as spent at once, without an answer from the server. When it is dropped, the
  // number has to return to 10.
  expect(model().left(SHOVEL)).toBe(9);
  await client.until(() => model().left(SHOVEL) === 10, "the tap to be forgotten", 30);
});

test("if the player digs deeper while a bomb explodes, the ground doesn't scroll back afterwards", async () => {
  // The first cell of the bottom row.
  const deepest = GROUND_CELLS - GROUND_COLUMNS;
  // Digs out the first column down to the row above the bottom and fills the rest with plain
  // bricks, so that the bottom cell can be reached and the bomb has something to destroy.
  client.onServer((player) => {
    shaft(player).cells = Array.from({ length: GROUND_CELLS }, (_, place) =>
      place % GROUND_COLUMNS === 0 && place < deepest ? { id: DUG_CELL, flag: true } : { id: PLAIN_BRICK },
    );
  });
  // The cells were changed on the server, so the client has to load them again.
  await client.comeBack();
  await client.open(VIEW);
  await client.give(bombs, 1);
  const { depth } = model();
  await choose(BOMB);
  await client.tapAt(pointOf(0));
  // Sent without a wait, so the bottom cell is dug while the bomb is still exploding.
  await client.tapAt(pointOf(deepest));
  await client.wait(3);
  expect(model().depth).toBeGreaterThan(depth);
  expect(panel().renderer.top).toBe(model().depth);
});

test("the shown number of shovels is right even if the server's messages about a blow arrive one by one", async () => {
  await client.open(VIEW);
  await client.setAmount(50001, 10);
  let delay = 0;
  const slow = vi.spyOn(client.sandbox.game.faults.active, "slow", "get");
  // Each read of the delay returns 100 more than the last: 100, 200, 300. Messages that belong to
  // one blow therefore arrive apart.
  slow.mockImplementation(() => (delay += 100));
  await client.tapAt(pointOf(placesFor(SHOVEL)[0]));
  await client.wait(3);
  slow.mockRestore();
  expect(client.text(VIEW, "gridPanel.tools.btn_tool1")).toBe(String(toolCount(SHOVEL)));
});
