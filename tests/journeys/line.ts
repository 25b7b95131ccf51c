import { deepEqual } from "node:assert/strict";
import type { Page } from "playwright-core";
import type { Ground } from "./Ground";

/** Seconds for which a train is in a tunnel. */
const TUNNEL = 20;

/** What the client hears of each loss: nothing is missed, nothing comes twice. */
const story = ["NetWork_ShowReconnectWait_True", "SwitchConfirm", "Mail_HasNewMail"];

// The line to the game server is lost in every way; the player reads so, and what happens meanwhile isn't missed.

export const lineCut = (ground: Ground) => loseAndMend(ground, () => ground.sandbox.game.cut());

export const lineFrozen = (ground: Ground) => loseAndMend(ground, () => ground.sandbox.game.freeze());

export const lineInTunnel = (ground: Ground) =>
  loseAndMend(ground, (page) => {
    // By itself an offline page still takes what the server sends, and keeps it from its scripts.
    ground.sandbox.game.freeze();
    setTimeout(() => page.context().setOffline(false), TUNNEL * 1000);
    return page.context().setOffline(true);
  });

export async function lineGone(ground: Ground) {
  const page = await ground.newPage();
  await ground.enter(page);
  ground.sandbox.setFaults({ gone: true });
  const alert = await page.waitForFunction(() => {
    const { ViewManager, AlerSystView } = globalThis as any;
    return ViewManager.viewsOf(AlerSystView)[0]?._viewName;
  });
  await page.waitForTimeout(500);
  await ground.picture(page, "lost");
  ground.sandbox.setFaults({ gone: false });
  await ground.tap(page, await alert.jsonValue(), "okBtn");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.screen(page, "MainUIView");
}

async function loseAndMend(ground: Ground, lose: (page: Page) => unknown) {
  const page = await ground.newPage();
  await ground.enter(page);
  await page.evaluate(listen, story);
  await lose(page);
  ground.sendMail();
  await page.waitForFunction(() => (globalThis as any).heard.length > 0);
  await ground.picture(page, "lost");
  await page.waitForFunction((last) => (globalThis as any).heard.includes(last), story.at(-1));
  deepEqual(await page.evaluate(() => (globalThis as any).heard), story);
  await ground.picture(page, "mended");
}

/** Runs in the page and notes these events of the client from then on. */
function listen(events: string[]) {
  const heard: string[] = [];
  Object.assign(globalThis, { heard });
  for (const event of events)
    (globalThis as any).Dispatcher.addEventListener(event, () => heard.push(event), heard);
}
