/*
 * Lets a random tester tap around in the `oneHour` game, first on a good connection, then on a bad
 * one. Afterwards client and sandbox must still agree about the player.
 */
import { expect, test } from "vitest";
import { playing } from "../client";
import { expectSameDotsAfterLogin } from "../driver/expectSameDotsAfterLogin";
import { stateOnBothSides } from "./clientAndServerState";
import { MonkeyTester } from "./MonkeyTester";

// A failed connection causes these errors.
const client = playing("oneHour", { tolerated: [/^onError$/, /^the login was not checked/] });

test("three hundred random taps do no harm", async () => {
  await new MonkeyTester(client, 1).play(300);
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
  // Needs a new login, so the state that the taps have left is compared before it.
  await expectSameDotsAfterLogin(client);
});

test("random taps on a bad connection do no harm", async () => {
  await new MonkeyTester(client, 2, true).play(150);
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
