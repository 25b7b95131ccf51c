/*
 * Replaces the client's socket by a `BadLine` and decides how the next connections end: refused,
 * broken after some packets, or silent. Each test queues such fates, lets the client connect or
 * cuts its line, and waits until it has recovered. Then it checks that the player can go on, in
 * two tests by comparing the state of client and server.
 */
import { beforeAll, expect, test } from "vitest";
import { ModelManager } from "#game";
import { LoginUtil } from "#login";
import { fightDuel, lastDuel } from "../src/GamePackage/Game/Modules/SingleArena/testing";
import { BadLine, type Fate } from "./BadLine";
import { MINUTE, playing } from "./client";
import { stateOnBothSides } from "./player/clientAndServerState";

const client = playing("oneHour");
const RECOVERY_SECONDS = 25;
let line: BadLine;

beforeAll(() => {
  // The server is passed as a function and looked up for each new connection, so a replaced
  // sandbox is found as well.
  line = new BadLine(() => client.sandbox.game);
});

const upgrades = () => ModelManager.EquipModel.getFurnaceInfo().stage ?? 0;

async function expectSameState() {
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
}

test.each<[nextConnections: string, Fate[]]>([
  ["is refused", [{ isRefused: true }]],
  ["breaks at once", [{ sent: 0 }]],
  ["is silent", [{ sent: 0, isSilent: true }]],
  ["breaks before the server's answer has arrived", [{ sent: 1 }]],
  ["becomes silent before the server's answer has arrived", [{ sent: 1, isSilent: true }]],
  ["breaks right after the server's answer", [{ received: 1 }]],
  ["breaks while lost packets are sent again", [{ received: 2 }, { received: 3, isSilent: true }]],
  ["breaks like the two after it", [{ sent: 0 }, { sent: 1 }, { sent: 0 }]],
])("a player whose connection is cut plays on even if the next one %s", async (_case, fates) => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.give("Gold", 1e8);
  await client.open("StoveUpgradeView");
  const before = upgrades();
  await client.tap("StoveUpgradeView", "btn_Buy");
  // Copied because `BadLine` takes entries out of its list. It must be filled before the cut, as
  // the next connection takes the first one.
  line.fates = [...fates];
  line.cut();
  await client.wait(RECOVERY_SECONDS);
  // An empty list proves that the client went through all the planned connections.
  expect([client.visibleViews(), line.fates]).toEqual([["MainUIView", "StoveUpgradeView"], []]);
  await client.tap("StoveUpgradeView", "btn_Buy");
  await client.wait(1);
  // One or two upgrades are fine, since the first tap may have been lost with the line.
  expect(upgrades() - before).toBeGreaterThan(0);
  await expectSameState();
});

test.each<[when: string, Fate]>([
  ["at once", { sent: 0 }],
  ["before the login is accepted", { sent: 2 }],
  ["after it is accepted", { received: 2 }],
  ["when the player's data begin to arrive", { received: 4 }],
  ["while the player's data arrive", { received: 20 }],
  ["silently while the player's data arrive", { received: 20, isSilent: true }],
])("a player gets into the game even if the connection breaks %s", async (_when, fate) => {
  await client.goToLogin();
  line.fates = [fate];
  // Makes a separate user for each case: `{ received: 20, isSilent: true }` adds
  // "received20isSilenttrue" to the account.
  LoginUtil.LoginModel.setUserName(`${client.account}${Object.entries(fate).flat().join("")}`);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => !client.isSeen("LoginView") && client.isSeen("MainUIView"), "the main screen");
  await expectSameState();
});

test("a player plays on after nine minutes in a tunnel, and a duel that was won there counts", async () => {
  await client.enterNew("oneHour");
  const win = await fightDuel(client);
  // Enough refusals for nine minutes: 540 seconds would need almost two attempts per second to use
  // them up.
  line.fates = Array.from({ length: 1000 }, () => ({ isRefused: true }));
  line.cut();
  await client.wait(5);
  // The duel is won after the cut, so its result has to wait for a connection.
  win();
  await client.wait(9 * MINUTE);
  expect(client.text()).toContain("网络中断，恢复后自动重连");
  line.fates = [];
  await client.wait(10);
  expect(client.visibleViews()).toContain("ArenaResultView");
  expect(await lastDuel(client)).toBe("won");
});
