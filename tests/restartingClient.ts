// For tests that start the client several times, each time with newly loaded modules.
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, onTestFinished, vi } from "vitest";
import type { Host } from "#host";
import { startSandbox } from "../sandbox/servers";
import type { Client } from "./client";

/** The client's error in a mini-game without an SDK. */
export const NO_SDK = "no publisher's SDK";

export let client: Client | undefined;

async function end() {
  const ended = client;
  client = undefined;
  await ended?.end();
  ended?.errorMonitor.verify();
}

afterEach(async () => {
  await end().finally(vi.restoreAllMocks);
});

/** For devices that intercept some requests. */
export const sendToServers: Host["request"] = (httpRequest) => client!.sandbox.request(httpRequest);

export function temporaryFolder() {
  const folder = mkdtempSync(join(tmpdir(), "login-"));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/** As if the page had been reloaded. The servers are new, too, unless `options.servers` returns the earlier ones. */
export async function startFresh(options: Parameters<typeof import("./client")["startClient"]>[0] = {}) {
  await end();
  vi.resetModules();
  await import("./setup");
  const { startClient } = await import("./client");
  const { memoryStore } = await import("#host");
  const { LoadingScreen } = await import("../src/main/LoadingScreen");
  // Only after the imports: they take real time, during which the client would already run.
  client = await startClient({ servers: startSandbox, ...options });
  return { client, memoryStore, LoadingScreen };
}

export async function nextAlert() {
  const isAlert = (view: string) => view.startsWith("AlerSystView");
  const name = await client!.until(() => client!.visibleViews().find(isAlert), "an alert");
  await client!.wait(0.5);
  return { name, text: client!.text(name, "label") };
}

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
