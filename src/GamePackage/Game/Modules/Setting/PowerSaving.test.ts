/*
 * Plays one session on a simulated phone to check when the power-saving screen opens and how far a
 * slide must go to close it.
 */
import { expect, test } from "vitest";
import { MINUTE, playing } from "../../../../../tests/client";

const client = playing("tenMinutes", { device: { kind: "browser", userAgent: "Linux; Android 14; Mobile" } });
const isResting = () => client.isSeen("PowerSavingView");

test("on a phone the power-saving screen opens five minutes after the last touch; a long slide closes it, a short one doesn't", async () => {
  await client.stopFighting();
  await client.wait(20);
  await client.tap("MainUIView", "btn_train");
  // The tap above restarts the idle time. The checks fall 2 seconds before and 1 second after the
  // five minutes, so the earlier 20 seconds must not count.
  await client.wait(5 * MINUTE - 2);
  expect(isResting()).toBe(false);
  await client.wait(3);
  expect([isResting(), client.isSeen("MainUIView")]).toEqual([true, false]);

  const { ui } = await client.screen("PowerSavingView");
  // Letting go before the closing point puts the slider back to 0.
  await client.drag(ui.touchNode, { x: 150, y: 0 });
  expect([isResting(), ui.slider.value]).toEqual([true, 0]);
  await client.drag(ui.touchNode, { x: 310, y: 0 });
  expect([isResting(), client.isSeen("MainUIView", "trainPanel")]).toEqual([false, true]);
});
