/*
 * Stands in for the publisher's SDK in tests. Each published method logs its plain arguments in
 * `calls` and keeps its callbacks in `waiting`, from where `answer` runs one later. The fake is
 * unpublished when the test finishes.
 */
import { onTestFinished } from "vitest";
import { publish } from "#engine";
import type { PublisherSdk } from "./publisherSdkTypes";

type Name = keyof PublisherSdk;

/** Records calls, and replies only when the test calls `answer`. `callback`: index among the call's callbacks. */
export function fakePublisher() {
  const calls: [name: Name, ...values: unknown[]][] = [];
  const waiting = new Map<Name, ((answer?: unknown) => void)[]>();
  const record =
    (name: Name) =>
    (...args: any[]) => {
      calls.push([name, ...args.filter((value) => typeof value !== "function")]);
      const callbacks = args.filter((value) => typeof value === "function");
      // A later call of the same method replaces the callbacks, so `answer` reaches only the
      // newest ones.
      if (callbacks.length > 0) waiting.set(name, callbacks);
    };
  const names: Name[] = ["h5_init", "h5_login", "h5_logout", "h5_pay", "h5_content_check"];
  names.push("h5_show_init", "h5_show_ad", "notify_wd", "notify_cp");
  publish({
    zadev: Object.fromEntries(names.map((name) => [name, record(name)])) as unknown as PublisherSdk,
  });
  onTestFinished(() => publish({ zadev: undefined }));
  return {
    calls,
    // For `h5_pay`, `callback` 0 is success, 1 failure and 2 an expired token.
    answer: (name: Name, reply?: unknown, callback = 0) => waiting.get(name)![callback]!(reply),
    callsOf: (name: Name) => calls.filter(([called]) => called === name).map(([, ...values]) => values),
  };
}

export const publisherLogin = {
  unique_id: "u1",
  user_id: "7",
  channel_id: "c2",
  wd_channel_id: "w3",
  package_id: "p4",
  sign: "s5",
  time: 1700000000,
};
