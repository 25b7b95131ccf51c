import { equal } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { Ground } from "./Ground";

/** From the login through the game's first screens, back to the login and in again. */
export default async function play(ground: Ground) {
  const page = await ground.newPage();
  await ground.enter(page);
  await ground.open(page, "ChatView");
  await ground.tap(page, "ChatView", "sheet.msgInput");
  await page.keyboard.type("hello");
  // The sheet rises above the keyboard, and what is typed with it.
  await untilAtLine(ground, page, "INPUT");
  await ground.picture(page, "typing");
  await page.keyboard.press("Enter");
  await untilAtLine(ground, page, "CANVAS");
  await page.evaluate(() => (globalThis as any).ViewManager.close("ChatView"));

  ground.sendMail();
  await page.waitForFunction(() => (globalThis as any).RedManager.getTips("V_MAIL_NEW"));
  await ground.open(page, "EmailView");
  await ground.tap(page, "EmailView", "emailWin.emailList.0.btn_read");
  await ground.screen(page, "EmailContentView");
  await ground.picture(page, "mail");
  // The browser's back key closes one window after the other.
  for (const window of ["EmailContentView", "EmailView"]) {
    await page.goBack();
    await page.waitForFunction((name) => !(globalThis as any).ViewManager.getView(name), window);
    await page.waitForFunction(() => history.state?.isInside);
  }
  // Then it leaves the game, but only if it is pressed again soon.
  await page.goBack();
  await page.waitForTimeout(500);
  await ground.picture(page, "leaving");
  await page.waitForFunction(() => history.state?.isInside);

  await page.evaluate(() => void (globalThis as any).Dispatcher.dispatchEvent("game_restart"));
  await page.waitForFunction(() => (globalThis as any).ViewManager.getView("LoginView")?.inited);
  await ground.picture(page, "back");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.screen(page, "MainUIView");
  await ground.tap(page, "MainUIView", "MainUIAvatar.btnleftbar");
  await ground.screen(page, "PlayerLeftBarView");
  await ground.picture(page, "again");
}

/** Waits for what a finger on the chat's line would touch. */
async function untilAtLine(ground: Ground, page: Page, tag: string) {
  let there: string | undefined;
  for (let tries = 0; there !== tag && tries < 50; tries++) {
    const line = await ground.find(page, "ChatView", "sheet.msgInput");
    there = await page.evaluate(({ x, y }) => document.elementFromPoint(x, y)?.tagName, line);
    if (there !== tag) await page.waitForTimeout(200);
  }
  equal(there, tag);
}
