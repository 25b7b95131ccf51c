import type { Ground } from "./Ground";

/** From the login through the game's first screens, back to the login and in again. */
export default async function play(ground: Ground) {
  const page = await ground.newPage();
  await ground.enter(page);
  await ground.open(page, "PigeonView");
  await ground.tap(page, "PigeonView", "btn_release");
  await page.waitForFunction(() => (globalThis as any).RedManager.getTips("M_PIGEON"));
  await page.waitForTimeout(500);
  await ground.picture(page, "red-dots");

  await page.evaluate(() => void (globalThis as any).Dispatcher.dispatchEvent("game_restart"));
  await page.waitForFunction(() => (globalThis as any).ViewManager.getView("LoginView")?.inited);
  await ground.picture(page, "back");
  await ground.tap(page, "LoginView", "enterGame.btn_begin");
  await ground.screen(page, "MainUIView");
  await ground.open(page, "PigeonView");
  await page.waitForTimeout(500);
  await ground.picture(page, "again");
}
