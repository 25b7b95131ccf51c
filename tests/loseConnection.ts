import type { UIComponent } from "#uikit";
import type { Client } from "./client";

/** Seconds until the client stops trying to resume the session. */
const MAX_OUTAGE = 15 * 60;

/** The player doesn't wait until it is restored, but returns to the login screen. */
export async function loseConnection(client: Client, meanwhile = () => {}, seconds = 0) {
  const { LayerDepth, ViewManager } = await import("#core");
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true });
  meanwhile();
  await client.until(() => client.text().includes("网络中断"), "the message that the connection is lost", 90);
  const [cover] = ViewManager.getParentLayer(LayerDepth.OverGame).children as UIComponent[];
  await client.tap(cover.getChild("btn_login")!);
  await client.wait(seconds);
  client.sandbox.setFaults({ gone: false });
}

/** A connection that is gone stays so until the player has to log in again. */
export async function loseSession(client: Client) {
  await client.until(() => client.text().includes("恢复后自动重连"), "the cover");
  await client.skip(MAX_OUTAGE);
  await client.until(() => client.text().includes("请重新登陆"), "the end of the session");
  client.sandbox.setFaults({ gone: false });
}
