import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";
import { hostname } from "node:os";

/** What a browser says when the player has typed the address, or the sandbox's own page asks. */
const OWN_DOING = [undefined, "none", "same-origin"];

/**
 * Whether a page of another site has sent this through the player's browser: openly, or under a name of its own that it
 * has pointed at this machine.
 */
export function isFromStranger({ headers: { host = "", origin } }: IncomingMessage, ownHost: string) {
  const name = urlOf(`http://${host}`)?.hostname.replace(/^\[|\]$/g, "") ?? "";
  const ownNames = ["localhost", ownHost, hostname(), `${hostname()}.local`].map((own) => own.toLowerCase());
  const isThisMachine = isIP(name) !== 0 || ownNames.includes(name);
  return !isThisMachine || (origin !== undefined && urlOf(origin)?.host !== host);
}

/** Only to these addresses do browsers without https say where a request comes from. */
const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])(:|$)/;

/** Links and pictures on other sites name no origin. They may lead to the game, but must not set anything off. */
export function mayBeLinkedFromElsewhere({ headers: { host = "", referer, ...headers } }: IncomingMessage) {
  return (
    !LOOPBACK.test(host) ||
    !OWN_DOING.includes(headers["sec-fetch-site"]) ||
    (referer !== undefined && urlOf(referer)?.host !== host)
  );
}

function urlOf(address: string) {
  return URL.canParse(address) ? new URL(address) : undefined;
}
