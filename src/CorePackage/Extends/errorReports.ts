/*
 * Sends the uncaught errors of a release build to the backend, and silences warnings. Errors come
 * from the engine's listeners and from either the host or the global events, and all go through
 * `report`.
 */
import { errorListeners, published } from "#engine";
import { host } from "#host";
import { globals } from "../../main/globals";
import { StringUtil } from "../Utils/StringUtil";

/** To the backend, also the errors passed to `reportError`. */
export function reportUncaughtErrors() {
  if (!globals.__IS_RELEASE__) return;
  console.warn = () => {};
  errorListeners.add(report);
  const { app } = host;
  if (app?.onError) return app.onError(report);
  globalThis.addEventListener?.("error", ({ error, message }) => report(error ?? message));
  globalThis.addEventListener?.("unhandledrejection", ({ reason }) => report(reason));
}

/** Some hosts pass objects that only look like errors. */
function report(error: unknown) {
  // A thrown string has neither property: "broken" gives the message "broken" and an empty stack.
  const { message = String(error), stack = "" } = (error ?? {}) as Partial<Error>;
  const key = `wx error:${message}\n${stack}`;
  const text = StringUtil.base64_encode(`error Id :${Date.now()}\n${key}`);
  const kind = published("BugInfoType")?.TS_ERROR;
  if (kind) published("LoadingPHPUtil")?.reportBug(kind, text, key);
}
