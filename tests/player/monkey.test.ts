import { expect, test } from "vitest";
import { playing } from "../client";
import { expectSameDotsAfterLogin } from "../driver/redDots";
import { MonkeyTester } from "./MonkeyTester";
import { stateOnBothSides } from "./playerState";

// A socket that can't be opened says so.
const client = playing("oneHour", { tolerated: [/^onError$/, /^the login was not checked/] });

test("three hundred careless taps harm nothing", async () => {
  await new MonkeyTester(client, 1).play(300);
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
  await expectSameDotsAfterLogin(client);
});

test("nor do they on a bad line", async () => {
  await new MonkeyTester(client, 2, true).play(150);
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
