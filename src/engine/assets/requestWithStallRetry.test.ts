import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Host, type HttpRequest, host, setHost } from "#host";
import { Clock } from "../Clock";
import { requestWithStallRetry, retryStalledRequests } from "./requestWithStallRetry";

const answer = { status: 200, body: new Uint8Array(3) };
const before = host;
let asked: HttpRequest[];
/** The replies to the test's requests, by address. Requests without an entry never get a reply. */
let answers: Record<string, () => Promise<typeof answer>>;

function setUpHost(traits: Partial<Host> = {}) {
  const request = (ask: HttpRequest) => {
    asked.push(ask);
    return answers[ask.address]?.() ?? new Promise<never>(() => {});
  };
  setHost({ ...before, reportsProgress: true, request, ...traits });
}

/** Advances the clock, and calls `each` once per second. */
async function pass(seconds: number, each = () => {}) {
  for (let time = 0; time < seconds; time++) {
    for (let frame = 0; frame < 4; frame++) Clock.tick(0.25);
    each();
    await new Promise((resolve) => setTimeout(resolve));
  }
}

const countOf = (address: string) => asked.filter((ask) => ask.address === address).length;

beforeEach(() => {
  [asked, answers] = [[], {}];
  setUpHost();
});
afterEach(() => setHost(before));

test("a request that got lost is sent again when no data has arrived for a while", async () => {
  const done = vi.fn();
  const onAbort = vi.fn();
  void requestWithStallRetry({ address: "picture", timeout: 60_000 }).then(done);
  void asked[0]!.abortWhen!.then(onAbort);
  answers.picture = async () => answer;
  await pass(4);
  expect([done.mock.calls, onAbort.mock.calls]).toEqual([[], []]);
  await pass(2);
  expect(done).toHaveBeenCalledExactlyOnceWith(answer);
  expect(onAbort).toHaveBeenCalled();
  expect(asked[1]!.timeout).toBeLessThan(56_000);
  await pass(60);
  expect(asked).toHaveLength(2);
});

test("after a reconnect, lost requests are sent again at once, also on hosts without progress events", async () => {
  setUpHost({ reportsProgress: false });
  void requestWithStallRetry({ address: "lost" });
  await pass(30);
  void requestWithStallRetry({ address: "fresh" });
  retryStalledRequests();
  expect([countOf("lost"), countOf("fresh")]).toEqual([2, 1]);
});

test("requests aren't repeated while any of them receives data, and a slow server gets more time", async () => {
  void requestWithStallRetry({ address: "waiting" });
  void requestWithStallRetry({ address: "large" });
  await pass(20, () => asked[1]!.onProgress!(1, 2));
  expect(asked).toHaveLength(2);
  await pass(40);
  expect(countOf("waiting")).toBe(4);
});

test("an error ends the request, unless it is from an attempt that was already replaced", async () => {
  const failures: ((error: Error) => void)[] = [];
  answers.picture = () => new Promise((_answer, reject) => failures.push(reject));
  const failed = vi.fn();
  requestWithStallRetry({ address: "picture" }).catch(failed);
  await pass(6);
  failures[0]!(new Error("hung up"));
  await pass(1);
  expect(failed).not.toHaveBeenCalled();
  failures[1]!(new Error("refused"));
  await pass(1);
  expect(failed).toHaveBeenCalledExactlyOnceWith(new Error("refused"));
});
