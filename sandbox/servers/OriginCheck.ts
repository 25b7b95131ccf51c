import type { IncomingMessage } from "node:http";
import { isIP, type Socket } from "node:net";
import { hostname } from "node:os";
import { textResponse, type WebResponse } from "./requestAndResponse";

/**
 * Values of `sec-fetch-site` with which a request counts as made by the player: the sandbox's own page sent it, the
 * player typed its address, or the program doesn't send the header.
 */
const SAME_SITE_VALUES = [undefined, "none", "same-origin"];

/** Addresses for which browsers send `sec-fetch-site` also without https. */
const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])(:|$)/;
const FROM_LOOPBACK = /^(::ffff:)?127\.|^::1$/;

export interface Sender {
  /** IP address; empty for a client in this process. */
  address: string;
  /** Only the server's own machine may change the world for everybody. */
  isOnServerMachine: boolean;
  /** According to the browser. Links and images on other sites can't claim it. */
  isSameOrigin: boolean;
}

export const LOCAL_SENDER: Sender = { address: "", isOnServerMachine: true, isSameOrigin: true };

/** Finds out who sends a request to the servers, from the connection's address and the request's headers. */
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
   * Whether a page of another site may have sent this request through the player's browser. Such a page has another
   * origin, or its domain name was pointed at this machine (DNS rebinding).
   */
  isCrossSite({ headers: { host = "", origin } }: IncomingMessage) {
    const name = urlOf(`http://${host}`)?.hostname.replace(/^\[|\]$/g, "") ?? "";
    const isThisMachine = isIP(name) !== 0 || this.own.includes(name);
    return !isThisMachine || (origin !== undefined && !this.isOwnPage(origin, host));
  }

  /** The server's address as the page uses it. Many proxies replace the host header with their own target. */
  originOf({ headers: { host, origin, referer = "" } }: IncomingMessage) {
    const page = urlOf(origin ?? referer);
    return page && this.proxies.includes(page.hostname) ? page.origin : `http://${host}`;
  }

  /** A connection from the configured proxy carries requests of many devices. */
  isProxy({ remoteAddress = "" }: Socket) {
    return this.proxies.length > 0 && FROM_LOOPBACK.test(remoteAddress);
  }

  /** Behind a proxy every connection comes from this machine, whoever has sent the request. */
  senderOf(request: IncomingMessage): Sender {
    const { host = "", origin, referer, ...headers } = request.headers;
    const remoteAddress = request.socket.remoteAddress ?? "";
    const isBehindProxy = this.proxies.length > 0;
    const isLocal = FROM_LOOPBACK.test(remoteAddress);
    // Each proxy appends the address of its client, so only the last entry can be trusted.
    const forwardedFor = `${headers["x-forwarded-for"] ?? ""}`.split(/\s*,\s*/).at(-1);
    const page = origin ?? referer;
    const isSameOrigin = page !== undefined && this.isOwnPage(page, host);
    const isUserInitiated = isSameOrigin || (!page && SAME_SITE_VALUES.includes(headers["sec-fetch-site"]));
    return {
      address: (isLocal && forwardedFor) || remoteAddress,
      isOnServerMachine: !isBehindProxy && !forwardedFor && isLocal && LOOPBACK.test(host) && isUserInitiated,
      isSameOrigin,
    };
  }

  private isOwnPage(address: string, host: string) {
    const page = urlOf(address);
    return page !== undefined && (page.host === host || this.proxies.includes(page.hostname));
  }
}

const REFUSAL =
  "Requests from other sites are refused. If players use this host name for the sandbox, add it to NAMES.";

/** A script shows the reason on the page, which would otherwise only advise to try again or to use a newer browser. */
export function crossSiteRefusal({ headers }: IncomingMessage): WebResponse {
  if (headers["sec-fetch-dest"] !== "script") return textResponse(403, REFUSAL);
  const message = `沙盒不认识这个地址：启动时写进 NAMES\nThe sandbox doesn't know this host name. Add it to NAMES when you start the sandbox.`;
  const script = `const word = document.getElementById("word");
if (word) Object.assign(word, { textContent: ${JSON.stringify(message)} }).style.animation = "none";`;
  return textResponse(200, script, "text/javascript");
}

function urlOf(address: string) {
  return URL.canParse(address) ? new URL(address) : undefined;
}
