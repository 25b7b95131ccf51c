import { deepEqual } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

/** Seconds for which a train is in a tunnel. */
const TUNNEL = 20;

/** What the client hears of each loss: nothing is missed, nothing comes twice. */
const story = ["NetWork_ShowReconnectWait_True", "SwitchConfirm", "Mail_HasNewMail"];

// The line to the game server is lost in every way; the player reads so, and what happens meanwhile isn't missed.

export const connectionCut = (context: JourneyContext) =>
  loseAndMend(context, () => context.sandbox.game.disconnectAll());

export const connectionFrozen = (context: JourneyContext) =>
  loseAndMend(context, () => context.sandbox.game.freeze());

export const connectionInTunnel = (context: JourneyContext) =>
  loseAndMend(context, (page) => {
    // By itself an offline page still takes what the server sends, and keeps it from its scripts.
    context.sandbox.game.freeze();
    setTimeout(() => page.context().setOffline(false), TUNNEL * 1000);
    return page.context().setOffline(true);
  });

export async function connectionGone(context: JourneyContext) {
  const page = await context.newPage();
  await context.enter(page);
  context.sandbox.setFaults({ gone: true });
  const alert = await page.waitForFunction(() => {
    const { ViewManager, AlerSystView } = globalThis as any;
    return ViewManager.viewsOf(AlerSystView)[0]?._viewName;
  });
  await page.waitForTimeout(500);
  await context.picture(page, "lost");
  context.sandbox.setFaults({ gone: false });
  await context.tap(page, await alert.jsonValue(), "okBtn");
  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await context.screen(page, "MainUIView");
}

async function loseAndMend(context: JourneyContext, lose: (page: Page) => unknown) {
  const page = await context.newPage();
  await context.enter(page);
  await page.evaluate(listen, story);
  await lose(page);
  context.sendMail();
  await page.waitForFunction(() => (globalThis as any).heard.length > 0);
  await context.picture(page, "lost");
  await page.waitForFunction((last) => (globalThis as any).heard.includes(last), story.at(-1));
  deepEqual(await page.evaluate(() => (globalThis as any).heard), story);
  await context.picture(page, "mended");
}

/** Runs in the page and notes these events of the client from then on. */
function listen(events: string[]) {
  const heard: string[] = [];
  Object.assign(globalThis, { heard });
  for (const event of events)
    (globalThis as any).Dispatcher.addEventListener(event, () => heard.push(event), heard);
}
