/*
 * Brings a fresh client to a task that needs a won chapter, then taps the middle of the task bar
 * in rounds and expects the training panel after each. The panel is closed between rounds, so
 * every round starts from the main screen.
 */
import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { endFirstGuide, enterGuided } from "../Guide/testing";

const client = playing("fresh");
/** To win the first chapter. */
const TASK = 3;

test("if a chapter must be won, each tap or double tap on the task bar opens the training", async () => {
  await client.stopFighting();
  await endFirstGuide(client);
  await client.command("Task", TASK);
  await enterGuided(client, client.account);
  await client.stopFighting();
  await client.wait(3);
  const bar = client.find("MainUIView", "taskPanel");
  // Tapped as a fixed point, so a second tap hits whatever lies there by then.
  const place = bar.localToGlobal(bar.width / 2, bar.height / 2);
  // The last single tap shows that the bar still reacts after a double tap.
  for (const taps of [1, 2, 1]) {
    for (let tap = 0; tap < taps; tap++) {
      await client.tapAt(place);
      await client.wait(0.1);
    }
    await client.wait(0.5);
    expect(client.isSeen("MainUIView", "trainPanel")).toBe(true);
    await client.tap("MainUIView", "trainPanel.btn_close");
    await client.wait(0.5);
  }
});
