import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { findValley } from "./testing";

const client = playing("oneHour");

test("main", async () => {
  await findValley(client);
  await client.open("SceneBossMainView");
  expect(client.text("SceneBossMainView", "com3.txt_name")).toBe("拦路熊");
});
