/*
 * Checks when a new version of the page makes the client restart: at the login screen or on
 * entering, but not during play. `updatedPage` supplies a version that a test changes while the
 * client runs. `restart` is a mock, so nothing really restarts and the calls can be counted.
 */
import { expect, test, vi } from "vitest";
import { startFresh, tapEnter } from "./restartingClient";

/** The test can change the page's version, as an update does. */
function updatedPage() {
  const servers = { version: "old" };
  // `version` reads `servers` at each call, so a change reaches a client that has already started.
  return Object.assign(() => () => {}, { servers, version: () => servers.version });
}

test("a page that was open during an update restarts at the login screen, or when the player enters", async () => {
  const { memoryStore } = await import("#host");
  const device = { restart: vi.fn(), storage: memoryStore() };
  const page = updatedPage();
  const { client } = await startFresh({ page, device });
  const { LoginUtil } = await import("#login");
  await tapEnter();
  await client.screen("MainUIView");
  LoginUtil.backToLogin();
  await client.screen("LoginView");
  await client.wait(1);
  expect(device.restart).not.toHaveBeenCalled();
  page.servers.version = "new";
  await tapEnter();
  await client.wait(1);
  expect(device.restart).toHaveBeenCalledOnce();
  LoginUtil.backToLogin();
  await client.wait(1);
  expect(device.restart).toHaveBeenCalledTimes(2);

  // Both starts share the device and thus its storage, so the notice appears on the first and not
  // again on the second.
  for (const showsNotice of [true, false]) {
    const next = await startFresh({ page, device });
    await next.client.screen("LoginView");
    await next.client.wait(1);
    expect(next.client.text().includes("游戏已更新")).toBe(showsNotice);
  }
});

test("a player in the game isn't interrupted, however late the update is noticed", async () => {
  const restart = vi.fn();
  const page = updatedPage();
  const { client } = await startFresh({ page, device: { restart } });
  const { LoginUtil } = await import("#login");
  await client.screen("LoginView");
  await client.until(() => LoginUtil.LoginModel.getLoginServerInfo());
  const { request } = client.sandbox;
  const late: (() => void)[] = [];
  // Calls the `request` taken before the spy was set, as it would otherwise call itself. The
  // version's reply is fetched but held until the test lets it arrive.
  vi.spyOn(client.sandbox, "request").mockImplementation(async (httpRequest) => {
    const response = await request(httpRequest);
    if (/get_version/.test(httpRequest.address)) await new Promise<void>((resolve) => late.push(resolve));
    return response;
  });
  page.servers.version = "new";
  await tapEnter();
  await client.screen("MainUIView");
  await client.wait(5);
  expect(late).toHaveLength(1);
  for (const arrive of late) arrive();
  await client.wait(2);
  expect(restart).not.toHaveBeenCalled();
  vi.restoreAllMocks();
  LoginUtil.backToLogin();
  await client.wait(1);
  expect(restart).toHaveBeenCalledOnce();
});
