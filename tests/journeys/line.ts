import type { Page } from "playwright-core";
import type { Ground } from "./Ground";

/** Seconds for which a train is in a tunnel. */
const TUNNEL = 20;

/** The line to the game server is lost in every way; the player reads so, and what happens meanwhile isn't missed. */
export default async function line(ground: Ground) {
  const { sandbox } = ground;
  const page = await ground.newPage();
  const losses = {
    cut: () => sandbox.game.cut(),
    frozen: () => sandbox.game.freeze(),
    tunnel: () => {
      setTimeout(() => page.context().setOffline(false), TUNNEL * 1000);
      return page.context().setOffline(true);
    },
  };
  await ground.enter(page);
  await ground.tap(page, "MainUIView", "list_doors.0");
  for (const [name, lose] of Object.entries(losses)) {
    const heard = await listen(page);
    await ground.tap(page, "PigeonView", "btn_release");
    await lose();
    await heard("NetWork_ShowReconnectWait_True");
    await ground.picture(page, name);
    await heard("SwitchConfirm");
    await heard("Pigeon_Arrived");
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
  await ground.tap(page, "LoginView", "enterGame._GButton$begin");
  await ground.tap(page, "MainUIView", "list_doors.0");
}

/** Notes what the client's event bus says from now on; the answer waits for an event. */
async function listen(page: Page) {
  await page.evaluate(() => {
    const { Dispatcher } = globalThis as any;
    const heard = new Set<string>();
    Object.assign(globalThis, { heard });
    for (const name of ["NetWork_ShowReconnectWait_True", "SwitchConfirm", "Pigeon_Arrived"])
      Dispatcher.addEventListener(name, () => heard.add(name), heard);
  });
  return (event: string) => page.waitForFunction((name) => (globalThis as any).heard.has(name), event);
}
