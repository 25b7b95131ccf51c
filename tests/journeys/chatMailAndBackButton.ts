import { equal } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

export default async function play(context: JourneyContext) {
  const page = await context.newPage();
  await context.enter(page);
  await context.open(page, "ChatView");
  await context.tap(page, "ChatView", "sheet.msgInput");
  await page.keyboard.type("hello");
  // The chat window moves above the keyboard, together with the text input.
  await waitForElementAtInput(context, page, "INPUT");
  await context.picture(page, "typing");
  await page.keyboard.press("Enter");
  await waitForElementAtInput(context, page, "CANVAS");
  await page.evaluate(() => (globalThis as any).ViewManager.close("ChatView"));

  context.sendMail();
  await page.waitForFunction(() => (globalThis as any).RedManager.getTips("V_MAIL_NEW"));
  await context.open(page, "EmailView");
  await context.tap(page, "EmailView", "emailWin.emailList.0.btn_read");
  await context.screen(page, "EmailContentView");
  await context.picture(page, "mail");
  // The browser's "back" button closes one window after the other, however quickly it is pressed.
  await pressBackTwice(page);
  for (const window of ["EmailContentView", "EmailView"])
    await page.waitForFunction((name) => !(globalThis as any).ViewManager.getView(name), window);
  await page.waitForTimeout(500);

  // With no window open, the "back" button leaves the game, but only if it is pressed twice within a short time.
  await page.goBack();
  await page.waitForTimeout(500);
  await context.picture(page, "leaving");
  await page.waitForFunction(() => history.state?.entry);

  await page.evaluate(() => void (globalThis as any).Dispatcher.dispatchEvent("game_restart"));
  await page.waitForFunction(() => (globalThis as any).ViewManager.getView("LoginView")?.inited);
  await context.picture(page, "back");
  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await context.screen(page, "MainUIView");
  await context.tap(page, "MainUIView", "MainUIAvatar.btnleftbar");
  await context.screen(page, "PlayerLeftBarView");
  await context.picture(page, "again");
}

/** Doesn't wait until the page has reacted to the first press, as `goBack` would. */
async function pressBackTwice(page: Page) {
  const browser = await page.context().newCDPSession(page);
  const { currentIndex, entries } = await browser.send("Page.getNavigationHistory");
  const presses = [1, 2].map((times) => ({ entryId: entries[currentIndex - times]!.id }));
  await Promise.all(presses.map((press) => browser.send("Page.navigateToHistoryEntry", press)));
}

async function waitForElementAtInput(context: JourneyContext, page: Page, tag: string) {
  let there: string | undefined;
  for (let tries = 0; there !== tag && tries < 50; tries++) {
    const input = await context.find(page, "ChatView", "sheet.msgInput");
    there = await page.evaluate(({ x, y }) => document.elementFromPoint(x, y)?.tagName, input);
    if (there !== tag) await page.waitForTimeout(200);
  }
  equal(there, tag);
}
