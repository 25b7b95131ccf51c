import { equal } from "node:assert/strict";
import type { Ground } from "./Ground";

/** From the login through the game's first screens, back to the login and in again. */
export default async function play(ground: Ground) {
  const page = await ground.newPage();
  await ground.enter(page);
  await ground.open(page, "ChatView");
  await ground.tap(page, "ChatView", "sheet.msgInput");
  await page.keyboard.type("hello");
  await page.waitForTimeout(500);
  // The sheet has risen above the keyboard, and what is typed with it.
  const line = await ground.find(page, "ChatView", "sheet.msgInput");
  await ground.picture(page, "typing");
  const tagThere = () => page.evaluate(({ x, y }) => document.elementFromPoint(x, y)?.tagName, line);
  equal(await tagThere(), "INPUT");
  await page.keyboard.press("Enter");
  equal(await tagThere(), "CANVAS");
  await page.evaluate(() => (globalThis as any).ViewManager.close("ChatView"));

  ground.sendMail();
  await page.waitForFunction(() => (globalThis as any).RedManager.getTips("V_MAIL_NEW"));
  await ground.open(page, "EmailView");
  await ground.tap(page, "EmailView", "emailWin.emailList.0.btn_read");
  await ground.screen(page, "EmailContentView");
  await ground.picture(page, "mail");

  await page.evaluate(() => void (globalThis as any).Dispatcher.dispatchEvent("game_restart"));
  await page.waitForFunction(() => (globalThis as any).ViewManager.getView("LoginView")?.inited);
  await ground.picture(page, "back");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.screen(page, "MainUIView");
  await ground.tap(page, "MainUIView", "MainUIAvatar.btnleftbar");
  await ground.screen(page, "PlayerLeftBarView");
  await ground.picture(page, "again");
}
