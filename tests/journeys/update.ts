import { CLIENT_DIR } from "../../sandbox/folders";
import { builtClient, startSandbox } from "../../sandbox/servers";
import type { Ground } from "./Ground";

/** The servers come back with another client while a page is open: it starts anew by itself, and the player goes on. */
export default async function update(ground: Ground) {
  const page = await ground.newPage();
  await ground.enter(page);
  const { address, store } = ground.sandbox;
  await ground.sandbox.close();
  const reload = page.waitForEvent("load");
  const updated = await startSandbox({
    port: Number(new URL(address).port),
    state: store.state,
    page: Object.assign(builtClient(CLIENT_DIR), { version: () => "updated" }),
    checksProtocol: true,
  });
  try {
    await reload;
    await ground.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
    await ground.tap(page, "LoginView", "enterGame.btn_begin");
    await ground.screen(page, "MainUIView");
  } finally {
    await updated.close();
  }
}
