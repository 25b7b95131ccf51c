/*
 * Plays the pigeon feature through its screens: the first release brings a letter and the second a
 * gift. After each step the test checks which red dots are lit.
 */
import { expect, test } from "vitest";
import { playing } from "../../../../../tests/client";

const client = playing("fresh");

test("a pigeon's return lights the tab and the door that lead to its letter, until the letter is read", async () => {
  const main = await client.screen("MainUIView");
  await client.tap("MainUIView", "list_doors.0");
  const { ui } = await client.screen("PigeonView");
  // In this order: the door on the main screen, the letters' tab, the gifts' tab.
  const lit = () =>
    [main.ui.list_doors.getChildAt(0), ui.tabBar.getChildAt(0), ui.tabBar.getChildAt(1)].map(
      (item) => item.getChild("img_red").visible,
    );
  expect(lit()).toEqual([false, false, false]);
  await client.tap("PigeonView", "btn_release");
  await client.pass(3);
  expect(lit()).toEqual([true, true, false]);
  await client.tap("PigeonView", "btn_release");
  await client.pass(3);
  expect(lit()).toEqual([true, true, true]);

  await client.tap("PigeonLettersView", "list_letters.0.btn_open");
  const letter = await client.screen("PigeonLetterView");
  expect(letter.ui.txt_text.text).toMatch(/少侠/);
  await client.tap("PigeonLetterView", "frame.closeButton");
  await client.pass(1);
  // The door stays lit because the gift still hasn't been opened.
  expect(lit()).toEqual([true, false, true]);
});
