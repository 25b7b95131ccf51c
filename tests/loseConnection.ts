import type { UIComponent } from "#uikit";
import type { Client } from "./client";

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
