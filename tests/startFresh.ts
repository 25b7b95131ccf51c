// For tests that start the client many times, each with modules of its own.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, onTestFinished, vi } from "vitest";
import { startSandbox } from "../sandbox/servers";
import type { Client } from "./client";

/** What the client says without the SDK of a mini-game's publisher. */
export const NO_SDK = "no publisher's SDK";

/** The client of this test, if one has been started. */
export let client: Client | undefined;

/** Ends the client of this test, if there is one. What it has complained of counts. */
async function end() {
  const ended = client;
  client = undefined;
  await ended?.end();
  ended?.errorMonitor.settle();
}

afterEach(async () => {
  await end().finally(vi.restoreAllMocks);
});

/** A folder that goes with the test. */
export function temporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), "login-"));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/** A start with modules of its own, as after a reload of the page. */
export async function startFresh(options: Parameters<typeof import("./client")["startClient"]>[0] = {}) {
  await end();
  vi.resetModules();
  await import("./setup");
  const { startClient } = await import("./client");
  const { memoryStore } = await import("#host");
  const { LoadingScreen } = await import("../src/main/LoadingScreen");
  // Last: the client would run on during an import, for as long as that takes the machine.
  client = await startClient({ servers: startSandbox, ...options });
  return { client, memoryStore, LoadingScreen };
}

/** The alert that comes up. */
export async function nextAlert() {
  const isAlert = (view: string) => view.startsWith("AlerSystView");
  const name = await client!.until(() => client!.visibleViews().find(isAlert), "an alert");
  await client!.wait(0.5);
  return { name, text: client!.text(name, "label") };
}

/** Up to the tap on the way into the game. */
export async function tapEnter(account = "yun") {
  const login = await client!.screen("LoginView");
  const { LoginUtil } = await import("#login");
  const { ViewManager } = await import("#core");
  await client!.until(() => LoginUtil.LoginModel.getLoginServerInfo());
  await client!.wait(1);
  ViewManager.close("LoginNoticeView");
  await client!.wait(0.5);
  if (!login.ui.btn_agree.selected) await client!.tap("LoginView", "btn_agree");
  LoginUtil.LoginModel.setUserName(account);
  await client!.tap("LoginView", "enterGame.btn_begin");
  return { login, model: LoginUtil.LoginModel };
}
