/*
 * Breaks the connection of a player on the main screen in several ways and checks how the client
 * recovers. Three journeys differ only in how the line is lost: they share one routine, which
 * records the client's events in the page and compares them with the expected list.
 * `connectionGone` instead keeps the fault on until the cover shows a long outage, and then logs
 * in again.
 */
import { deepEqual } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { JourneyContext } from "./JourneyContext";

const OFFLINE_SECONDS = 20;
/** The button on the cover, which isn't a screen. */
const BACK_TO_LOGIN = { x: 360, y: 830 };

/** After losing the connection the player sees a message, and then gets what happened meanwhile. */
const expectedEvents = ["NetWork_ShowReconnectWait_True", "SwitchConfirm", "Mail_HasNewMail"];

export const connectionCut = (context: JourneyContext) =>
  loseAndMend(context, () => context.sandbox.game.disconnectAll());

export const connectionFrozen = (context: JourneyContext) =>
  loseAndMend(context, () => context.sandbox.game.freeze());

export const connectionInTunnel = (context: JourneyContext) =>
  loseAndMend(context, (page) => {
    // The timer isn't awaited, so the mail is sent while the page is still offline. The line
    // returns after 20 * 1000 ms.
    setTimeout(() => page.context().setOffline(false), OFFLINE_SECONDS * 1000);
    return page.context().setOffline(true);
  });

export async function connectionGone(context: JourneyContext) {
  const page = await context.newPage();
  await context.enter(page);
  context.sandbox.setFaults({ gone: true });
  await page.waitForFunction(() => {
    const { ViewManager, LayerDepth } = globalThis as any;
    const [cover] = ViewManager.getParentLayer(LayerDepth.OverGame).children;
    return cover?.getController("outage").selectedPage === "long";
  });
  await context.picture(page, "lost");
  await page.mouse.click(BACK_TO_LOGIN.x, BACK_TO_LOGIN.y);
  // Has to come before the tap, because logging in needs the servers again.
  context.sandbox.setFaults({ gone: false });
  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await context.screen(page, "MainUIView");
}

async function loseAndMend(context: JourneyContext, lose: (page: Page) => unknown) {
  const page = await context.newPage();
  await context.enter(page);
  // Listens before the line is lost, or the first events could be missed.
  await page.evaluate(listen, expectedEvents);
  await lose(page);
  context.sendMail();
  await page.waitForFunction(() => (globalThis as any).heard.length > 0);
  await context.picture(page, "lost");
  await page.waitForFunction((last) => (globalThis as any).heard.includes(last), expectedEvents.at(-1));
  // Compares the whole list, so an event that comes twice or out of order fails the journey too.
  deepEqual(await page.evaluate(() => (globalThis as any).heard), expectedEvents);
  await context.picture(page, "mended");
}

/** Runs in the browser page. */
function listen(events: string[]) {
  const heard: string[] = [];
  Object.assign(globalThis, { heard });
  for (const event of events)
    (globalThis as any).Dispatcher.addEventListener(event, () => heard.push(event), heard);
}
