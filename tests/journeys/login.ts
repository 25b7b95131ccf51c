import type { Page } from "playwright-core";
import type { Ground } from "./Ground";

/** A new player's way from the address to the game, and the shorter one on the next day. */
export default async function login(ground: Ground) {
  const page = await ground.newPage();
  await ground.picture(page, "1-loading");
  await ground.screen(page, "LoginNoticeView");
  await ground.picture(page, "2-notices");
  await ground.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
  await page.waitForTimeout(1500);
  await ground.picture(page, "3-login");

  await ground.tap(page, "LoginView", "btn_service1");
  await ground.screen(page, "LoginServiceView");
  await ground.picture(page, "4-agreement");
  await ground.tap(page, "LoginServiceView", "frame.closeButton");
  await ground.tap(page, "LoginView", "btn_server");
  await ground.screen(page, "ServerListView");
  await ground.tap(page, "ServerListView", "content.regionList.2");
  await page.waitForTimeout(500);
  await ground.picture(page, "5-servers");
  await ground.tap(page, "ServerListView", "frame.closeButton");

  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await page.waitForTimeout(300);
  await ground.picture(page, "6-consent");
  await ground.tap(page, "LoginView", "secrectHint.yesBtn");
  await ground.tap(page, "LoginView", "accountPanel.frame.username");
  await page.waitForSelector("input:focus");
  await compose(page, "云起");
  await ground.picture(page, "7-account");
  await ground.tap(page, "LoginView", "accountPanel.frame.okBtn");
  await ground.screen(page, "TransitionView");
  await ground.picture(page, "8-entering");
  await ground.screen(page, "MainUIView");

  await page.reload();
  await ground.screen(page, "LoginNoticeView");
  await ground.tap(page, "LoginNoticeView", "noticeWin.checkBox");
  await ground.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.screen(page, "MainUIView");

  ground.sandbox.setFaults({ gone: true }, 12_000);
  await page.reload().catch(() => {});
  await page.waitForTimeout(8000);
  await ground.picture(page, "9-no-servers");
  await ground.screen(page, "LoginView");
  await page.close();
}

/** Letters as a phone's keyboard puts them together, without a last word that they are finished. */
async function compose(page: Page, text: string) {
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send("Input.imeSetComposition", {
    text,
    selectionStart: text.length,
    selectionEnd: text.length,
  });
}
