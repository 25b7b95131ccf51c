import { expect, test, vi } from "vitest";
import { start, tapEnter } from "./starts";

test("a page that was open over an update starts anew, on its way back to the login or into the game", async () => {
  const restart = vi.fn();
  let version = "old";
  const page = Object.assign(() => () => {}, { version: () => version });
  const { client } = await start({ page, device: { restart } });
  const { LoginUtil } = await import("#login");
  await tapEnter();
  await client.screen("MainUIView");
  LoginUtil.backToLogin();
  await client.screen("LoginView");
  await client.pass(1);
  expect(restart).not.toHaveBeenCalled();
  version = "new";
  await tapEnter();
  await client.pass(1);
  expect(restart).toHaveBeenCalledOnce();
  LoginUtil.backToLogin();
  await client.pass(1);
  expect(restart).toHaveBeenCalledTimes(2);
});
