import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import type { Socket } from "#host";
import { playing } from "../../../../../tests/client";
import { loseConnection } from "../../../../../tests/loseConnection";
import { fightDuel, lastDuel, winAsLineDies } from "./testing";

const client = playing("oneHour");

beforeEach(() => client.enterNew("oneHour"));

/** The next line comes to nothing, as on a network that has only just come back. The player reads so, and tries again. */
async function failOnce() {
  const spy = vi.spyOn(client.sandbox, "openSocket").mockImplementationOnce(() => {
    const socket: Socket = {
      readyState: 0,
      onopen: null,
      onmessage: null,
      onerror: null,
      onclose: null,
      send() {},
      close() {},
    };
    queueMicrotask(() => {
      Object.assign(socket, { readyState: 3 });
      socket.onerror?.();
      socket.onclose?.();
    });
    return socket;
  });
  onTestFinished(() => spy.mockRestore());
  await client.goToLogin();
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => client.text().includes("网络中断"), "the word that the line is gone");
}

/** The page is gone as soon as the server has let its player in, and so is what that has told. */
async function vanishOnTheWay() {
  const logIn = vi.spyOn(client.sandbox.game.world, "logIn");
  onTestFinished(() => logIn.mockRestore());
  await client.goToLogin();
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => logIn.mock.calls.length > 0, "the login");
  await client.goToLogin();
}

/** What the player reads at home of a duel from before, and what their record says. It is told once. */
async function toldAtHome() {
  await client.enter();
  client.sandbox.setFaults({ slow: 0 });
  const result = await client.screen("ArenaResultView");
  const told = { outcome: result.ui.frame.pageOf("outcome"), note: result.ui.txt_note.text };
  await client.close("ArenaResultView");
  await client.wait(5);
  const record = await lastDuel(client);
  await client.comeBack();
  await client.wait(5);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
  return { ...told, record };
}

test.each([
  ["over a network on which the first line fails", failOnce],
  ["over a line on which every answer takes three seconds", () => client.sandbox.setFaults({ slow: 3000 })],
  ["after the servers have been started anew", () => client.restartServers(5)],
  ["after a login that never came home", vanishOnTheWay],
])("a duel that was won as the line died is won for who comes back %s", async (_way, meet) => {
  await winAsLineDies(client);
  await meet();
  expect(await toldAtHome()).toEqual({
    outcome: "won",
    record: "won",
    note: expect.stringContaining("打完时断了线"),
  });
});

test("a won duel whose result got lost with the line is told after the login, and counts once", async () => {
  const win = await fightDuel(client);
  client.sandbox.setFaults({ lostReplies: 1 });
  win();
  await client.wait(1);
  await loseConnection(client);
  expect(await toldAtHome()).toMatchObject({ outcome: "won", record: "won" });
});

test("whoever leaves in the middle of a duel has lost it, and reads so as soon as they come home", async () => {
  await fightDuel(client);
  await vanishOnTheWay();
  await vanishOnTheWay();
  expect(await toldAtHome()).toEqual({
    outcome: "lost",
    record: "lost",
    note: expect.stringContaining("按落败计"),
  });
});
