import { createHash } from "node:crypto";
import type { Params } from "./webAction";

/** Returns no fields if the text contains an invalid escape sequence. */
export function parseForm(text: string): Params {
  try {
    return Object.fromEntries(
      text.split("&").map((entry) => {
        const [name, ...value] = entry.split("=");
        return [name, decodeURIComponent(value.join("="))];
      }),
    );
  } catch {
    return {};
  }
}

export function isSigned({ sign, ...params }: Params, key: string) {
  return [bootText, loginText].some((textOf) => digest(params, textOf, key) === sign);
}

function digest(params: Params, textOf: (value: string) => string, key: string) {
  const entries = Object.entries(params)
    .filter(([name, value]) => name !== "0" && name !== "" && value !== "0")
    .map(([name, value]) => `${name}=${textOf(value)}`)
    .sort();
  return createHash("md5")
    .update(entries.join("&") + key)
    .digest("hex");
}

/** As the client's `LoadingHttpUtil` encodes the values that it signs. */
function bootText(value: string) {
  return escapeFirst(value.replace(/\s/g, ""));
}

/** As the client's `HttpUtil` does. */
function loginText(value: string) {
  return escapeFirst(value.trim()).replace("&", "%26");
}

function escapeFirst(value: string) {
  return value.replace("&", "&amp;").replace('"', "&quot;").replace("<", "&lt;").replace(">", "&gt;");
}
