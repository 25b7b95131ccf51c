/*
 * Plays both small games through a running client, tapping as a player would, and checks the
 * windows, the model's progress and the positions of parts. The tests share one client, so what
 * one leaves open is still there for the next; most therefore go to the home screen first. A
 * command then sets the event's state, and begin() goes through the level selection into the game.
 * Waits are in game seconds and follow from the animation times of the views.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { ViewManager } from "#core";
import type { Point } from "#engine";
import { ActivityMap, ActivityType, ModelManager, screenCenterOf, upTo } from "#game";
import { playing } from "../../../../../tests/client";
import { stage } from "../../../../main/stage";
import type { Match3GameModel } from "./Match3GameModel";
import { COLUMNS } from "./riverPuzzle";
import { leadWater, playCards } from "./testing";

const client = playing("everything");
/** Until the client notices a dead connection and restores it. */
const RECONNECT_SECONDS = 14;

/**
 * Gives undefined if the activity has no model, so a comparison with 0 or 1 then fails instead of
 * passing by accident.
 */
const passedLevel = (type: ActivityType) =>
  (ModelManager.getActModelByActType(type) as Match3GameModel | undefined)?.getPassLevel();

/** In the river puzzle. */
const tileAt = ({ x, y }: Point) => Math.floor(x / 160) + COLUMNS * Math.floor(y / 160);

async function begin(type: ActivityType) {
  // The selection may still be open from before, and is then used as it is.
  if (!client.isSeen("SGameEnterView"))
    await client.open("SGameEnterView", { activityConfig: ActivityMap.actConfigByActType[type] });
  await client.tap("SGameEnterView", "btn_chanllenge");
}

/** Many deals can't be won, or are lost early. `random` chooses one that suits the test. */
async function beginCards(random: number) {
  // Must be in place before the window opens, because the cards are dealt while it is being built.
  const deal = vi.spyOn(Math, "random").mockReturnValue(random);
  await begin(ActivityType.SmallGame2);
  const view = await client.screen("Match3GameView");
  // From here on, chance is real again, for example for shuffles.
  deal.mockRestore();
  // The cards whirl for 1.15 seconds. After that they lie in their slots.
  await client.wait(1.5);
  return view;
}

test("winning the card game passes the level, even if the connection is lost at the last card", async () => {
  const type = ActivityType.SmallGame2;
  await client.goHome();
  await client.command("Activity", type, 2);
  // Shows that the 1 at the end comes from this win and not from an earlier test.
  expect(passedLevel(type)).toBe(0);
  await beginCards(0.75);
  await playCards(client, 47);
  // The 48th card wins, so its request meets a server that doesn't answer. The win must survive
  // until the connection is back.
  client.sandbox.game.freeze();
  await playCards(client, 1);
  await client.wait(RECONNECT_SECONDS);
  expect(passedLevel(type)).toBe(1);
  // The reward lies over the level selection, to which the game returns by itself after the
  // celebration.
  await client.close("AwardShowView");
  await client.screen("SGameEnterView");
  await client.close("SGameEnterView");
});

test("the river puzzle is passed when the water reaches the sea, even if the player leaves before the boat arrives", async () => {
  const type = ActivityType.SmallGame1;
  await client.command("Activity", type, 2);
  await begin(type);
  await leadWater(client);
  // The pass is requested as soon as the water arrives, so leaving now must not lose it.
  await client.tap("YuGameView", "btn_close");
  await client.wait(1);
  expect(passedLevel(type)).toBe(1);
});

test("a player who leaves the river puzzle with the back key before the boat arrives sees the reward on the home screen", async () => {
  const type = ActivityType.SmallGame1;
  await client.goHome();
  await client.command("Activity", type, 2);
  await begin(type);
  await leadWater(client);
  // Unlike the close button, this doesn't go through openEnterView(). The level selection stays
  // closed, and the reward has to come from the window's _exit().
  ViewManager.closeTopView();
  await client.screen("AwardShowView");
  expect(client.visibleViews()).not.toContain("SGameEnterView");
});

test("when the event ends, the question whether to try the river puzzle again disappears", async () => {
  const type = ActivityType.SmallGame1;
  await client.goHome();
  await client.command("Activity", type, 2);
  await begin(type);
  // An attempt lasts 120 seconds; the rest is a margin.
  await client.wait(122);
  // Without this, the last check would also pass if the question had never appeared.
  await client.screen("AlertView");
  await client.command("Activity", type, 3);
  await client.wait(1);
  expect(client.isSeen("AlertView")).toBe(false);
});

test("when the screen gets taller, the player's figure stays at its level of the small game", async () => {
  // The stage is shared, so its size is restored even if the test fails.
  onTestFinished(() => stage.fit(720, 1280));
  const type = ActivityType.SmallGame1;
  await client.goHome();
  await client.command("Activity", type, 2);
  const { ui } = await client.open("SGameEnterView", {
    activityConfig: ActivityMap.actConfigByActType[type],
  });
  // With no level passed, the figure stands at the first station. If just the station moved with
  // the new height, this distance would change.
  const distance = () => ui.figure.y - ui.station1.y;
  const before = distance();
  stage.fit(720, 1560);
  expect(distance()).toBe(before);
});

test("if a small game has more levels than its path has stations, the path shows those around the chosen level", async () => {
  const type = ActivityType.SmallGame1;
  await client.goHome();
  await client.command("Activity", type, 2);
  const model = ModelManager.getActModelByActType(type) as Match3GameModel;
  // Without `openDays` no level has to wait for a day.
  const levels = upTo(9).map((level) => ({ level, reward: [] }));
  vi.spyOn(model, "getRewardCfgs").mockReturnValue(levels);
  // With seven levels passed, the eighth is the one chosen at first.
  vi.spyOn(model, "getPassLevel").mockReturnValue(7);
  const { ui } = await client.open("SGameEnterView", {
    activityConfig: ActivityMap.actConfigByActType[type],
  });
  // For level 8 of 9, 8 - 4 = 4 is limited to 9 - 7 = 2, so the path starts at the third level and
  // ends at the last.
  expect([ui.txt_level.text, ui.station1.text, ui.station7.text]).toEqual(["第8关", "3", "9"]);
  await client.tap("SGameEnterView", "station1");
  // For level 3, 3 - 4 is limited to 0, so the path moves back to its beginning.
  expect([ui.txt_level.text, ui.station1.text]).toEqual(["第3关", "1"]);
});

test("a double tap on the button that shuffles the cards uses only one shuffle", async () => {
  await client.goHome();
  await client.command("Activity", ActivityType.SmallGame2, 2);
  await begin(ActivityType.SmallGame2);
  await client.wait(1.5);
  // Switched on for this one tap, since it would double the taps of later steps too.
  client.tapsTwice = true;
  await client.tap("Match3GameView", "RefreshButton");
  client.tapsTwice = false;
  // A second shuffle would leave "0/2".
  expect(client.text("Match3GameView", "RefreshButton.txt_num")).toBe("1/2");
});

test("a double tap on a card takes only this card, not the one below it", async () => {
  const type = ActivityType.SmallGame2;
  await client.command("Activity", type, 2);
  await client.open("SGameEnterView", { activityConfig: ActivityMap.actConfigByActType[type] });
  await client.tap("SGameEnterView", "btn_chanllenge");
  const { parts, slots, table } = await client.screen("Match3GameView");
  // The positions measured below are right only once the cards have come to rest.
  await client.wait(1.5);
  const isFree = (card: number) => !table.isCovered(slots.find(({ index }) => index === card)!);
  // Looks for a card with exactly one card above it, which is itself free. Taking the upper card
  // uncovers the lower one at once, so a second tap could reach it.
  const below = slots.find(({ upperIndexs: [above, ...more] }) => above && isFree(above) && !more.length)!;
  const [one, other] = [below.index, below.upperIndexs[0]].map((card) => screenCenterOf(parts.get(card)!));
  client.tapsTwice = true;
  // The middle between the two centres lies on both cards, as they overlap.
  await client.tapAt({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 });
  client.tapsTwice = false;
  expect(table.handCards).toHaveLength(1);
});

test("a card that the player takes flies to the hand in front of the cards on the table", async () => {
  await client.goHome();
  await client.command("Activity", ActivityType.SmallGame2, 2);
  await begin(ActivityType.SmallGame2);
  const { parts, table, ui } = await client.screen("Match3GameView");
  await client.wait(1.5);
  // Two cards can't make a set of three, so both stay in the hand.
  await playCards(client, 2);
  const depthOf = (slot: number) => ui.gameContent1.getChildIndex(parts.get(slot)!);
  const inHand = table.handCards.map(({ slot }) => slot);
  // With an empty hand, Math.min() would give Infinity and the comparison below would prove
  // nothing.
  expect(inHand.length).toBeGreaterThan(0);
  const onTable = [...parts.keys()].filter((slot) => table.kindAt(slot) !== undefined);
  // A higher child index is drawn further in front, so even the rearmost card of the hand must
  // beat the foremost on the table.
  expect(Math.min(...inHand.map(depthOf))).toBeGreaterThan(Math.max(...onTable.map(depthOf)));
});

test("cards that have vanished can be seen again after the player undoes the last step", async () => {
  await client.goHome();
  await client.command("Activity", ActivityType.SmallGame2, 2);
  // With this deal, three cards vanish while others stay in the hand.
  const { parts, table } = await beginCards(0.5);
  const handSize = () => table.handCards.length;
  let held = 0;
  // With an empty hand, the last step can't be undone.
  while (handSize() >= held || handSize() === 0) {
    // The size before the next card. The loop ends when that card makes a set: from 4 cards, for
    // example, the hand goes to 2.
    held = handSize();
    await playCards(client, 1);
  }
  // The set has burst after 0.66 seconds, so its parts are then in their vanished state.
  await client.wait(1);
  await client.tap("Match3GameView", "GoBackButton");
  expect(handSize()).toBe(held);
  // The right number of cards isn't enough: a part left at the end of its burst would be in the
  // hand but invisible.
  expect(table.handCards.map(({ slot }) => parts.get(slot)!.alpha)).toEqual(table.handCards.map(() => 1));
});

test("if the river is cut behind the boat and restored at once, the boat doesn't leave the river", async () => {
  await client.goHome();
  await client.command("Activity", ActivityType.SmallGame1, 2);
  await begin(ActivityType.SmallGame1);
  const { tiles, ui, yuData } = await client.screen("YuGameView");
  const riverTiles = () => [yuData.start, ...yuData.curIndexList];
  const cutAt = () => riverTiles().findIndex((index) => yuData.blockList[index].canRotate);
  // The puzzle is a random one, so the first tile that can be turned isn't always the same.
  for (let tiles = 6; tiles < 10 && riverTiles().length <= cutAt() + 4; tiles++)
    await leadWater(client, tiles);
  // Remembered now, because the turns below change `curIndexList`.
  const [river, cut] = [riverTiles(), cutAt()];
  const { boat } = ui.board.ui;
  // Gives -1 when the boat is over a tile outside the river.
  const boatAt = () => river.indexOf(tileAt(boat));
  await client.until(() => boatAt() >= cut + 4, "the boat to be far from the cut");
  // The first turn cuts the river and the fourth brings the tile back to its old direction.
  for (let turn = 0; turn < 4; turn++) await client.tapAt(screenCenterOf(tiles[river[cut]]));
  expect([yuData.start, ...yuData.curIndexList]).toEqual(river);
  const places = [boatAt()];
  // The boat needs 0.5 seconds per tile, so between two samples it moves a tenth of a tile and
  // can't pass one unseen.
  for (let time = 0; time < 5; time += 0.05) {
    await client.wait(0.05);
    places.push(boatAt());
  }
  // Collects samples off the river and jumps of more than one tile. The first sample has no
  // predecessor; its difference is NaN, which counts as no jump.
  expect(places.filter((place, i) => place < 0 || Math.abs(place - places[i - 1]) > 1)).toEqual([]);
  expect(places.at(-1)).toBe(river.length - 1);
});
