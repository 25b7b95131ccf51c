/*
 * Takes a simulated player through chapters and days and checks that the button of a running event
 * can be found from the home screen. Each test first asserts with `isOn` that the event runs, so a
 * failure tells a missing event from a missing button. `buttonTexts` then gathers the texts to
 * search.
 */
import { expect, test } from "vitest";
import { ActivityType, ModelManager } from "#game";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("tenMinutes");

const LISTS = [
  ["活动", "ActivityInfoView"],
  ["福利", "ActivityEnterView"],
] as const;

/** Of the home buttons, including those on the second page, and of the screens in `LISTS`. */
async function buttonTexts() {
  await client.stopFighting();
  await client.goHome();
  await client.wait(2);
  const read = [client.text("MainUIView", "MainUIMutual")];
  // The tap turns to the other page. Its texts are added to those of the first, so both pages are
  // searched.
  if (client.isSeen("MainUIView", "MainUIMutual.btn_shrink")) {
    await client.tap("MainUIView", "MainUIMutual.btn_shrink");
    read.push(client.text("MainUIView", "MainUIMutual"));
  }
  for (const [buttonText, list] of LISTS) {
    // An event inside a list counts only if the list's own label has been read before.
    if (!read.join(" ").includes(buttonText)) continue;
    await client.open(list);
    await client.wait(1);
    read.push(client.text());
    await client.goHome();
  }
  return read.join(" ");
}

const isOn = (type: ActivityType) => ModelManager.ActivityModel.hasActivity(type);

async function reach(chapter: number) {
  await client.command("Chapters", chapter);
  await client.comeBack();
}

test("the home screen has a button for the first purchase offer while that is available", async () => {
  await client.enterNew("tenMinutes");
  await reach(73);
  expect(isOn(ActivityType.NewFirstRecharge)).toBe(true);
  expect(await buttonTexts()).toContain("首礼");
  const { ui } = await client.screen("MainUIView");
  const button = ui.MainUIMutual.ui.list_btns.getRows().find(({ text }) => text === "首礼");
  await client.tap(button!);
  await client.wait(1);
  await client.goHome();
  // The home buttons are back on their first page.
  expect(client.text("MainUIView", "MainUIMutual")).toContain("充值");
});

test('the home screen has a button for the event "the master\'s feast" while that is running', async () => {
  await client.enterNew("tenMinutes");
  await reach(40);
  // Five days pass in all, three after chapter 40 and two after chapter 73.
  await client.comeBack(3 * DAY);
  await reach(73);
  await client.comeBack(2 * DAY);
  expect(isOn(ActivityType.WiveTask)).toBe(true);
  expect(await buttonTexts()).toMatch(/请柬|庆典/);
});
