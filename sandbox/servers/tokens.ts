/*
 * Issues and checks tokens of three parts joined by dots: the account in base64url, the expiry
 * time in milliseconds and an HMAC-SHA256 signature. Nothing is stored: `checkToken` recomputes
 * the signature from the first two parts, so it needs the same kind and secret as `issueToken`. It
 * returns the account, or undefined.
 */
import { createHmac, timingSafeEqual } from "node:crypto";
import { DAY_MS } from "./core/time";

/** The client gets one from the platform and exchanges it for another of the web backend. */
export type TokenKind = "platform" | "login";

const LIFETIME = DAY_MS;

export function issueToken(kind: TokenKind, account: string, secret: string, now: number) {
  const claim = `${Buffer.from(account).toString("base64url")}.${now + LIFETIME}`;
  return `${claim}.${sign(kind, claim, secret)}`;
}

export function checkToken(kind: TokenKind, token: string, secret: string, now: number) {
  const [account, end, signature = ""] = token.split(".");
  const expected = Buffer.from(sign(kind, `${account}.${end}`, secret));
  const given = Buffer.from(signature);
  // `timingSafeEqual` throws if the lengths differ, so they are compared first.
  const isGenuine = given.length === expected.length && timingSafeEqual(given, expected);
  return isGenuine && now < Number(end) ? Buffer.from(account, "base64url").toString() : undefined;
}

function sign(kind: TokenKind, claim: string, secret: string) {
  // The kind is signed but isn't in the token, so a "platform" token fails as a "login" token.
  return createHmac("sha256", secret).update(`${kind}.${claim}`).digest("base64url");
}
