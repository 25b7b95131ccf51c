import type { Client } from "./client";

/** Restores the connection when the player is told to log in again. */
export async function loseConnection(client: Client, meanwhile = () => {}) {
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true });
  meanwhile();
  await client.until(() => client.text().includes("网络中断"), "the message that the connection is lost", 90);
  client.sandbox.setFaults({ gone: false });
}
