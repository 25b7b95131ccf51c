import { CLIENT_DIR } from "../../sandbox/buildFolders";
import { builtClient, startSandbox } from "../../sandbox/servers";
import type { JourneyContext } from "./JourneyContext";

/** The servers restart with a new client while a page is open. The page reloads by itself, and the player can go on. */
export default async function update(context: JourneyContext) {
  const page = await context.newPage();
  await context.enter(page);
  const { address, store } = context.sandbox;
  await context.sandbox.close();
  const reload = page.waitForEvent("load");
  const updated = await startSandbox({
    port: Number(new URL(address).port),
    state: store.state,
    page: Object.assign(builtClient(CLIENT_DIR), { version: () => "updated" }),
    checksProtocol: true,
  });
  try {
    await reload;
    await context.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
    await context.tap(page, "LoginView", "enterGame.btn_begin");
    await context.screen(page, "MainUIView");
  } finally {
    await updated.close();
  }
}
