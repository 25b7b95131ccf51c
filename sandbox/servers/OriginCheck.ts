import type { IncomingMessage } from "node:http";
import { isIP, type Socket } from "node:net";
import { hostname } from "node:os";
import { textResponse, type WebResponse } from "./http";

/** What a browser says when the player has typed the address, or the sandbox's own page asks. */
const OWN_DOING = [undefined, "none", "same-origin"];

/** Without https, browsers say only to these addresses where a request comes from. */
const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])(:|$)/;
const FROM_LOOPBACK = /^(::ffff:)?127\.|^::1$/;

/** Who sends something. */
export interface Sender {
  /** Of the device; this process has none. */
  address: string;
  /** The only ones who may change the world for everybody: they sit at the machine on which it runs. */
  isOnServerMachine: boolean;
  /** The game's own page says that it asks. Pictures and links elsewhere name no page, or theirs. */
  isSameOrigin: boolean;
}

export const LOCAL_SENDER: Sender = { address: "", isOnServerMachine: true, isSameOrigin: true };

/** Tells who is asking, by where the connection comes from and what the browser says. */
export class OriginCheck {
  private readonly own: readonly string[];
  private readonly proxies: readonly string[];

  constructor(host: string, names: readonly string[] = []) {
    this.proxies = names.map((name) => name.toLowerCase());
    this.own = ["localhost", hostname(), `${hostname()}.local`, host]
      .map((name) => name.toLowerCase())
      .concat(this.proxies);
  }

  /**
   * Whether a page of another site has sent this through the player's browser: openly, or under a name of its own that it
   * has pointed at this machine.
   */
  isCrossSite({ headers: { host = "", origin } }: IncomingMessage) {
    const name = urlOf(`http://${host}`)?.hostname.replace(/^\[|\]$/g, "") ?? "";
    const isThisMachine = isIP(name) !== 0 || this.own.includes(name);
    return !isThisMachine || (origin !== undefined && !this.isOwnPage(origin, host));
  }

  /** Where the page that asks has found the servers. Many a proxy names its own target as the host. */
  originOf({ headers: { host, origin, referer = "" } }: IncomingMessage) {
    const page = urlOf(origin ?? referer);
    return page && this.proxies.includes(page.hostname) ? page.origin : `http://${host}`;
  }

  /** Whether the connection brings what many devices ask. */
  isProxy({ remoteAddress = "" }: Socket) {
    return this.proxies.length > 0 && FROM_LOOPBACK.test(remoteAddress);
  }

  /** Behind a proxy every connection comes from this machine, so nobody is known to sit at it. */
  senderOf(request: IncomingMessage): Sender {
    const { host = "", origin, referer, ...headers } = request.headers;
    const connected = request.socket.remoteAddress ?? "";
    const isBehindProxy = this.proxies.length > 0;
    const isLocal = FROM_LOOPBACK.test(connected);
    // Each proxy adds who has asked it.
    const asker = `${headers["x-forwarded-for"] ?? ""}`.split(/\s*,\s*/).at(-1);
    const page = origin ?? referer;
    const isSameOrigin = page !== undefined && this.isOwnPage(page, host);
    const isOwnDoing = isSameOrigin || (!page && OWN_DOING.includes(headers["sec-fetch-site"]));
    return {
      address: (isBehindProxy && isLocal && asker) || connected,
      isOnServerMachine: !isBehindProxy && isLocal && LOOPBACK.test(host) && isOwnDoing,
      isSameOrigin,
    };
  }

  /** A proxy may give its own name only in the page's address. */
  private isOwnPage(address: string, host: string) {
    const page = urlOf(address);
    return page !== undefined && (page.host === host || this.proxies.includes(page.hostname));
  }
}

const REFUSAL = "not for other sites; another name under which players reach this goes into NAMES";

/** The client's own page would blame the browser if its script just didn't come. */
export function crossSiteRefusal({ headers }: IncomingMessage): WebResponse {
  if (headers["sec-fetch-dest"] !== "script") return textResponse(403, REFUSAL);
  const words = `沙盒不认识这个地址：启动时写进 NAMES\nThe sandbox doesn't know this address: start it with NAMES=…`;
  const say = `const word = document.getElementById("word");
if (word) Object.assign(word, { textContent: ${JSON.stringify(words)} }).style.animation = "none";`;
  return textResponse(200, say, "text/javascript");
}

function urlOf(address: string) {
  return URL.canParse(address) ? new URL(address) : undefined;
}
