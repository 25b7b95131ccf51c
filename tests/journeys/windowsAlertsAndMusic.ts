/*
 * Checks that the login's music gives way to the home screen's, then leads the mail window through
 * its life: not loaded, open, hidden, shown again, closed and freed. After each step the whole
 * result of stateOf is compared, so a package left in memory or a window built anew is noticed as
 * well as a wrong visibility.
 */
import { deepEqual } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

/** The login and the home screen play their music. A window opens and closes, with an alert and toasts above it. */
export default async function windowsAlertsAndMusic(context: JourneyContext) {
  const page = await context.newPage();
  await page.waitForFunction(isPlaying, "login");
  await context.enter(page);
  await page.waitForFunction(isPlaying, "home");

  deepEqual(await stateOf(page), { isLoaded: false, isSeen: false, id: undefined });
  await context.open(page, "EmailView");
  const opened = await stateOf(page);
  // The id isn't known in advance, so it is compared with itself here; it counts in the next two
  // comparisons, where hiding and reopening must keep the same window.
  deepEqual(opened, { isLoaded: true, isSeen: true, id: opened.id });
  await page.evaluate(() => (globalThis as any).ViewManager.hide("EmailView"));
  deepEqual(await stateOf(page), { ...opened, isSeen: false });
  await page.evaluate(() => void (globalThis as any).ViewManager.open("EmailView"));
  deepEqual(await stateOf(page), opened);

  const tips = await page.evaluate(() => {
    const { AlertUtil, RollTipsUtil, RollTipsView, ViewManager } = globalThis as any;
    AlertUtil.show({ text: "删除这封信？", type: "yes_no", check: true, id: 1 });
    for (let tip = 1; tip <= 6; tip++) RollTipsUtil.show(`第${tip}封信到了`);
    return ViewManager.viewsOf(RollTipsView).map((tip: any) => tip.ui.title.text);
  });
  await page.waitForTimeout(600);
  await context.picture(page, "messages");
  // Six tips were shown, but five are left: the first has made room.
  deepEqual(
    tips,
    [2, 3, 4, 5, 6].map((tip) => `第${tip}封信到了`),
  );
  await context.tap(page, "AlerSystView1", "yesBtn");

  await context.tap(page, "EmailView", "emailWin.frame.closeButton");
  // Closing drops the window but keeps its package, which goes when memory is freed.
  deepEqual(await stateOf(page), { isLoaded: true, isSeen: false, id: undefined });
  await page.evaluate(() => (globalThis as any).UIPackageManager.freeMemory());
  deepEqual(await stateOf(page), { isLoaded: false, isSeen: false, id: undefined });
}

function stateOf(page: Page) {
  return page.evaluate(() => {
    const { ViewManager, UiKitUtil } = globalThis as any;
    const view = ViewManager.getView("EmailView");
    return {
      isLoaded: UiKitUtil.hasPackage("Email"),
      isSeen: !!view && view.getVisible(),
      id: view?.SymbolId,
    };
  });
}

/** Runs in the browser page. */
function isPlaying(music: string) {
  // A position beyond 0.5 shows that the music really runs and wasn't just chosen.
  const { path, sound } = (globalThis as any).SoundManager?.music ?? {};
  return path === `Sound/bgm/${music}.mp3` && sound?.position > 0.5;
}
