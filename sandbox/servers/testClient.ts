/*
 * Lets tests talk to a sandbox over both of its channels: signed web requests and packets of the
 * game protocol. `askWeb` stands alone, while a `GameClient` holds one socket and sorts what
 * arrives into pushes, in order of arrival, and replies by session number. Logging in needs both
 * channels: the web login yields a token, which then goes to the game server with the answer to
 * its challenge. Sending methods wait for `settle`, so a test can look at the results right after
 * awaiting them.
 */
import { createHash } from "node:crypto";
import { unzlibSync } from "fflate";
import { Sproto } from "../../src/NetPackage/Net/sproto";
import { CONTENT_DIR } from "../buildFolders";
import { Content } from "./content";
import type { Sandbox } from "./startSandbox";

export const { schema } = new Content(CONTENT_DIR);

export async function askWeb(
  sandbox: Sandbox,
  action: string,
  params: Record<string, string | number> = {},
  file?: Uint8Array,
) {
  // Parameters that are the number 0 are neither signed nor sent; the text "0" is kept.
  const entries = Object.entries(params).filter(([, value]) => value !== 0);
  // The signature covers the sorted pairs with their values unencoded. For example, uid "a b" and
  // platform "test" give `platform=test&uid=a b`, followed by the default `signingKey` of
  // `startSandbox`; a sandbox with another key would expect another signature.
  const text = entries.map((entry) => entry.join("=")).sort();
  const sign = createHash("md5")
    .update(`${text.join("&")}sandbox-key-1`)
    .digest("hex");
  const fields = entries.map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  const form = [...fields, `sign=${sign}`].join("&");
  const address = `${sandbox.address}/v1/client/${action}`;
  const { body } = await sandbox.request({
    method: "POST",
    ...(file ? { address: `${address}?${form}`, body: file } : { address, body: form }),
  });
  return JSON.parse(new TextDecoder().decode(unzlibSync(body)));
}

/** Speaks the game protocol without running the real client. */
export class GameClient {
  readonly pushes: { name: string; body: any }[] = [];
  readonly replies = new Map<number, { body: any; error?: number; detail?: string }>();
  isClosed = false;
  private codec;
  private encode;
  private session = 0;
  private socket;

  constructor(
    private sandbox: Sandbox,
    messages = schema,
  ) {
    this.codec = new Sproto(messages);
    this.encode = this.codec.attach();
    this.socket = sandbox.openSocket();
    this.socket.onmessage = (packet) => this.handlePacket(packet);
    this.socket.onclose = () => {
      this.isClosed = true;
    };
  }

  /** Until all packets have arrived, except those that the server sends after a delay. */
  settle() {
    // Promise callbacks that are already queued run before this.
    return new Promise((resolve) => setImmediate(resolve));
  }

  async push(name: string, body = {}) {
    await this.settle();
    this.socket.send(this.encode(name, body)!);
    await this.settle();
  }

  /** `reportNumber`: if the request reports something that the player has earned. */
  async request(name: string, body = {}, reportNumber?: number) {
    await this.settle();
    // Counts from 1 and ties the reply to this request. If no reply has come after settling, the
    // result is undefined.
    const session = ++this.session;
    this.socket.send(this.encode(name, body, session, { reportNumber })!);
    await this.settle();
    return this.replies.get(session);
  }

  last(name: string) {
    return this.pushes.findLast((push) => push.name === name)?.body;
  }

  async authenticate(account: string, changes: object = {}) {
    const { data } = await askWeb(this.sandbox, "mvLogin", { platform: "test", uid: account });
    // Must come before the next line, which reads the `Challenge` that the server pushes in
    // response.
    await this.push("ConnectHost");
    const eAccount = Buffer.from(this.last("Challenge").challenge + account).toString("base64");
    return this.request("StartAuth", {
      eAccount,
      eToken: data.access_token,
      version: 1,
      protocol: this.codec.version,
      serverId: 1,
      ...changes,
    });
  }

  /**
   * Plays the first character in the reply, and throws if there was no reply.
   */
  async enter(account: string, serverId = 1) {
    const reply = await this.authenticate(account, { serverId });
    await this.push("DoLogin", { playerId: reply!.body.userDataSeq[0].playerId });
    return this;
  }

  close() {
    this.socket.close();
    return this.settle();
  }

  sendBytes(bytes: Uint8Array) {
    this.socket.send(bytes);
    return this.settle();
  }

  private handlePacket(packet: Uint8Array) {
    const message = this.codec.dispatch(packet)!;
    if (message.replay === "REQUEST") this.pushes.push({ name: message.name, body: message.result });
    else
      this.replies.set(message.session, {
        body: message.result,
        error: message.ud?.repError,
        detail: message.ud?.repErrorStr,
      });
  }
}
