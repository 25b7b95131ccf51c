/*
 * Taps the start button of automatic refining twice in a row and checks by the stamina spent that
 * the run goes on.
 */
import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";
import { strengthenWornPieces } from "./testing";

const client = playing("oneHour");

test("a double tap on the button that starts automatic refining doesn't stop it again", async () => {
  await client.stopFighting();
  strengthenWornPieces(client);
  await client.open("StoveAutoEquipView");
  // Keep only the highest quality on offer, so that no piece interrupts automatic refining.
  await client.tap("StoveAutoEquipView", "colorSelButton");
  await client.tap("StoveAutoEquipView", "blackbgCloseTemp.colorSePanel.list.9");
  await client.wait(1);
  const stamina = client.money("Talent");
  const start = client.find("StoveAutoEquipView", "btn_Get");
  // Computed before the first tap, because the second one has to hit the same spot, whatever is
  // shown there by then.
  const place = start.localToGlobal(start.width / 2, start.height / 2);
  await client.tap(start);
  await client.tapAt(place);
  await client.wait(15);
  // A run stopped by the second tap would hardly spend stamina in these 15 seconds.
  expect(stamina - client.money("Talent")).toBeGreaterThan(3);
});
