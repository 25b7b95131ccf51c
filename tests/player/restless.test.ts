/*
 * Checks that careless taps leave client and sandbox with equal data, once on a normal connection
 * and once on a bad one. `closeBooks` supplies both sides for the comparison when the tapping has
 * ended.
 */
import { expect, test } from "vitest";
import { playing } from "../client";
import { expectSameDotsAfterLogin } from "../visitor/dots";
import { closeBooks } from "./books";
import { RestlessFinger } from "./RestlessFinger";

// A socket that can't be opened says so.
const client = playing("oneHour", { tolerated: [/^onError$/, /^the login was not checked/] });

test("three hundred careless taps harm nothing", async () => {
  await new RestlessFinger(client, 1).play(300);
  const { inClient, inSandbox } = await closeBooks(client);
  expect(inClient).toEqual(inSandbox);
  await expectSameDotsAfterLogin(client);
});

test("nor do they on a bad line", async () => {
  // The last argument chooses the bad line, with half as many taps.
  await new RestlessFinger(client, 2, true).play(150);
  const { inClient, inSandbox } = await closeBooks(client);
  expect(inClient).toEqual(inSandbox);
});
