import type { IncomingMessage } from "node:http";
import { isIP } from "node:net";
import { hostname } from "node:os";
import { type Answer, answerText } from "./http";

/** What a browser says when the player has typed the address, or the sandbox's own page asks. */
const OWN_DOING = [undefined, "none", "same-origin"];

/**
 * Whether a page of another site has sent this through the player's browser: openly, or under a name of its own that it
 * has pointed at this machine. `names` are those of this machine and of proxies before it.
 */
export function isFromStranger(
  { headers: { host = "", origin } }: IncomingMessage,
  names: readonly string[],
) {
  const own = ["localhost", hostname(), `${hostname()}.local`, ...names].map((name) => name.toLowerCase());
  const name = urlOf(`http://${host}`)?.hostname.replace(/^\[|\]$/g, "") ?? "";
  const isThisMachine = isIP(name) !== 0 || own.includes(name);
  return !isThisMachine || !isOwnPage(origin, host, names);
}

/** A proxy may give its own name only in the page's address. */
function isOwnPage(address: string | undefined, host: string, names: readonly string[]) {
  if (address === undefined) return true;
  const page = urlOf(address);
  return page?.host === host || names.some((name) => name.toLowerCase() === page?.hostname);
}

const REFUSAL = "not for other sites; another name under which players reach this goes into NAMES";

/** The client's own page would blame the browser if its script just didn't come. */
export function refusalFor({ headers }: IncomingMessage): Answer {
  if (headers["sec-fetch-dest"] !== "script") return answerText(403, REFUSAL);
  const words = `沙盒不认识这个地址：启动时写进 NAMES\nThe sandbox doesn't know this address: start it with NAMES=…`;
  const say = `const word = document.getElementById("word");
if (word) Object.assign(word, { textContent: ${JSON.stringify(words)} }).style.animation = "none";`;
  return answerText(200, say, "text/javascript");
}

/** Links and pictures on other sites name no origin. They may lead to the game, but must not set anything off. */
export function isLinkedFromElsewhere(
  { headers: { host = "", referer, ...headers } }: IncomingMessage,
  names: readonly string[],
) {
  return !OWN_DOING.includes(headers["sec-fetch-site"]) || !isOwnPage(referer, host, names);
}

/** Without https, browsers say only to these addresses where a request comes from. */
const LOOPBACK = /^(localhost|127\.0\.0\.1|\[::1\])(:|$)/;

export const isForLoopback = ({ headers: { host = "" } }: IncomingMessage) => LOOPBACK.test(host);

function urlOf(address: string) {
  return URL.canParse(address) ? new URL(address) : undefined;
}
