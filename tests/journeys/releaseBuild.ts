/*
 * Plays a login in the built release files without a real publisher or server. Requests and
 * sockets of the page are intercepted: the game's own host is answered from the build folder,
 * everything else by the sandbox. A script that runs before the page's own ones replaces the SDK
 * and reports the player "yun", whose account must then be the one that the sandbox has stored.
 */
import { deepEqual } from "node:assert/strict";
import { join } from "node:path";
import type { Page } from "playwright-core";
import { RELEASE_DIR } from "../../sandbox/buildFolders";
import type { Sandbox } from "../../sandbox/servers";
import { SdkCallbackType } from "../../src/host/sdk";
import type { JourneyContext } from "./JourneyContext";

const HOST = "play.furnace-and-heroes.example";

/** The release build on a publisher's page, whose SDK logs the player in. */
export default async function releaseBuild(context: JourneyContext) {
  const page = await context.blankPage();
  // Routes and the SDK's script must be in place before the page is opened, because they don't act
  // on what has already loaded.
  await connect(page, context.sandbox);
  const login = { uid: "yun", sign: context.sandbox.platformLogin("yun") };
  await page.addInitScript({ content: sdkOf(login) });
  await page.goto(`https://${HOST}/`);

  await context.tap(page, "LoginNoticeView", "noticeWin.frame.closeButton");
  await context.tap(page, "LoginView", "btn_agree");
  await context.picture(page, "login");
  await context.tap(page, "LoginView", "enterGame.btn_begin");
  await page.waitForFunction(() => (globalThis as any).ViewManager.getView("MainUIView")?.inited);
  const accounts = context.sandbox.store.state.players.map(({ account }) => account);
  deepEqual(accounts, [login.uid]);
  const showsTestButton = await page.evaluate(
    () => (globalThis as any).ViewManager.getView("MainUIView").ui.btn_openTest.visible,
  );
  deepEqual(showsTestButton, false);
}

/** Requests to the game's host get files of the release build, all others the sandbox's replies. */
async function connect(page: Page, sandbox: Sandbox) {
  await page.route(/^https:/, async (route) => {
    const request = route.request();
    const { host, pathname } = new URL(request.url());
    // The path "/" becomes index.html; any other path, such as "/a/b.js", is looked up under the
    // release folder.
    if (host === HOST)
      return route.fulfill({ path: join(RELEASE_DIR, pathname === "/" ? "index.html" : pathname) });
    const { status, body } = await sandbox.request({
      address: request.url(),
      method: request.method() as "GET" | "POST",
      body: request.postDataBuffer() ?? undefined,
    });
    // The page comes from another host than these replies, so the browser would keep them from the
    // game without this header.
    return route.fulfill({
      status,
      body: Buffer.from(body),
      headers: { "access-control-allow-origin": "*" },
    });
  });
  await page.routeWebSocket(/^wss:/, (webSocket) => {
    const socket = sandbox.openSocket();
    // Packets pass in both directions, and closing either end closes the other.
    socket.onmessage = (packet) => webSocket.send(Buffer.from(packet));
    socket.onclose = () => webSocket.close();
    webSocket.onMessage((packet) => socket.send(Buffer.from(packet as Buffer)));
    webSocket.onClose(() => socket.close());
  });
}

/** Replaces the publisher's SDK in the page. */
const sdkOf = (login: object) => `Object.assign(globalThis, {
  sdkInit: () => onSDKCallback(${SdkCallbackType.INIT}, {}),
  sdkLogin: () => onSDKCallback(${SdkCallbackType.LOGIN}, ${JSON.stringify(login)}),
})`;
