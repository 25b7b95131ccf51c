import { createHash } from "node:crypto";
import type { Params } from "./web";

/** The fields of a form or a query; none when an escape in it is broken. */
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

/** Whether somebody who knows the key signed the fields. */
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

/** Clients treat the values differently before and after their login code is loaded. */
function bootText(value: string) {
  return escapeFirst(value.replace(/\s/g, ""));
}

function loginText(value: string) {
  return escapeFirst(value.trim()).replace("&", "%26");
}

/** Only the first of each kind, as clients do. */
function escapeFirst(value: string) {
  return value.replace("&", "&amp;").replace('"', "&quot;").replace("<", "&lt;").replace(">", "&gt;");
}
