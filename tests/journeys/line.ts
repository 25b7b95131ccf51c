import { deepEqual } from "node:assert/strict";
import type { Ground } from "./Ground";

/** Seconds for which a train is in a tunnel. */
const TUNNEL = 20;

/** What the client hears of each loss: nothing is missed, nothing comes twice. */
const story = ["NetWork_ShowReconnectWait_True", "SwitchConfirm", "Pigeon_Arrived"];

/** The line to the game server is lost in every way; the player reads so, and what happens meanwhile isn't missed. */
export default async function line(ground: Ground) {
  const { sandbox } = ground;
  const page = await ground.newPage();
  const losses = {
    cut: () => sandbox.game.cut(),
    frozen: () => sandbox.game.freeze(),
    tunnel: () => {
      // By itself an offline page still takes what the server sends, and keeps it from its scripts.
      sandbox.game.freeze();
      setTimeout(() => page.context().setOffline(false), TUNNEL * 1000);
      return page.context().setOffline(true);
    },
  };
  await ground.enter(page);
  await ground.tap(page, "MainUIView", "list_doors.0");
  await page.evaluate(listen, story);
  for (const [name, lose] of Object.entries(losses)) {
    await ground.tap(page, "PigeonView", "btn_release");
    await lose();
    await page.waitForFunction(() => (globalThis as any).heard.length > 0);
    await ground.picture(page, name);
    await page.waitForFunction((last) => (globalThis as any).heard.includes(last), story.at(-1));
    deepEqual(await page.evaluate(() => (globalThis as any).heard.splice(0)), story, name);
    await ground.picture(page, `${name}-mended`);
  }

  sandbox.setFaults({ gone: true });
  const alert = await page.waitForFunction(() => {
    const { ViewManager, View } = globalThis as any;
    return ViewManager.viewsOf(View).find(({ _viewName }: any) => _viewName.startsWith("AlerSystView"))
      ?._viewName;
  });
  await page.waitForTimeout(500);
  await ground.picture(page, "lost");
  sandbox.setFaults({ gone: false });
  await ground.tap(page, await alert.jsonValue(), "okBtn");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.tap(page, "MainUIView", "list_doors.0");
}

/** Runs in the page and notes these events of the client from then on. */
function listen(events: string[]) {
  const heard: string[] = [];
  Object.assign(globalThis, { heard });
  for (const event of events)
    (globalThis as any).Dispatcher.addEventListener(event, () => heard.push(event), heard);
}
