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
  const known = names.map((name) => name.toLowerCase());
  const own = ["localhost", hostname(), `${hostname()}.local`].map((name) => name.toLowerCase());
  const name = urlOf(`http://${host}`)?.hostname.replace(/^\[|\]$/g, "") ?? "";
  const isThisMachine = isIP(name) !== 0 || own.includes(name) || known.includes(name);
  // A proxy may give its own name only there.
  const from = origin === undefined ? undefined : urlOf(origin);
  const isOwnPage = origin === undefined || from?.host === host || known.includes(from?.hostname ?? "");
  return !isThisMachine || !isOwnPage;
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
