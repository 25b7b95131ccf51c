/*
 * Checks which system is derived from a host's kind and user agent. Each case replaces the global
 * host, and the original is restored after the last one.
 */
import { afterAll, expect, test } from "vitest";
import { type HostKind, host, setHost } from "#host";
import { DeviceUtil, OsType } from "./DeviceUtil";

const original = host;
afterAll(() => setHost(original));

// The first row has "Linux" in its user agent but must not count as Android. The last has no user
// agent, so the kind alone decides.
test.each<[string, HostKind, string, OsType]>([
  ["desktop", "browser", "Mozilla/5.0 (X11; Linux x86_64) Chrome/140.0", OsType.Other],
  ["phone", "browser", "Mozilla/5.0 (Linux; Android 15; Pixel 9) Chrome/140.0 Mobile", OsType.Android],
  ["iPhone", "browser", "Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X) Mobile/15E148", OsType.Ios],
  ["mini-game on a phone", "wechat", "Mozilla/5.0 (iPad; U; CPU OS 17_0 like Mac OS X)", OsType.Ios],
  ["mini-game on a desktop", "wechat", "Mozilla/5.0 (Windows NT 10.0)", OsType.Other],
  ["native shell", "ios", "", OsType.Ios],
])("a %s is recognised by what its host reports", (_case, kind, userAgent, os) => {
  setHost({ ...original, kind, userAgent });
  expect(DeviceUtil.getOsType()).toBe(os);
});
