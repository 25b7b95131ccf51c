/*
 * Walks one page through three starts against the sandbox, with numbered pictures on the way: a
 * first login past notices, agreement, server list, consent and account name, then a reload that
 * needs far fewer steps, then a reload while the servers are gone. The parts share the page and
 * what it has stored, so their order matters.
 */
import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

/** A new player's first login, the shorter second one, and a start while the servers are gone. */
export default async function login(context: JourneyContext) {
  const page = await context.newPage();
  await context.picture(page, "1-loading");
  await context.screen(page, "LoginNoticeView");
  await context.picture(page, "2-notices");
  await context.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
  await page.waitForTimeout(1500);
  await context.picture(page, "3-login");

  await context.tap(page, "LoginView", "btn_service1");
  await context.screen(page, "LoginServiceView");
  await context.picture(page, "4-agreement");
  await context.tap(page, "LoginServiceView", "frame.closeButton");
  await context.tap(page, "LoginView", "btn_server");
  await context.screen(page, "ServerListView");
  await context.tap(page, "ServerListView", "content.regionList.2");
  await page.waitForTimeout(500);
  await context.picture(page, "5-servers");
  await context.tap(page, "ServerListView", "frame.closeButton");

  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await page.waitForTimeout(300);
  await context.picture(page, "6-consent");
  await context.tap(page, "LoginView", "secrectHint.yesBtn");
  await context.tap(page, "LoginView", "accountPanel.frame.username");
  // The composed text goes to the element that has the focus, so the input must have it first.
  await page.waitForSelector("input:focus");
  await compose(page, "云起");
  await context.picture(page, "7-account");
  await context.tap(page, "LoginView", "accountPanel.frame.okBtn");
  await context.screen(page, "TransitionView");
  await context.picture(page, "8-entering");
  await context.screen(page, "MainUIView");

  // No step for consent or an account name follows here: if either were asked again, the main
  // screen wouldn't come.
  await page.reload();
  await context.screen(page, "LoginNoticeView");
  await context.tap(page, "LoginNoticeView", "noticeWin.checkBox");
  await context.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await context.screen(page, "MainUIView");

  // This ends by itself after 12 seconds. The picture at about 8 seconds still shows the outage,
  // and the login screen must then appear without another reload.
  context.sandbox.setFaults({ gone: true }, 12_000);
  // Without servers the reload itself may be rejected, which is expected here.
  await page.reload().catch(() => {});
  await page.waitForTimeout(8000);
  await context.picture(page, "9-no-servers");
  await context.screen(page, "LoginView");
  await page.close();
}

/** As a phone's keyboard does while it composes characters, without the event that ends the composition. */
async function compose(page: Page, text: string) {
  // Playwright's own keyboard can't leave a composition open, but Chromium's protocol can.
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send("Input.imeSetComposition", {
    text,
    selectionStart: text.length,
    selectionEnd: text.length,
  });
}
