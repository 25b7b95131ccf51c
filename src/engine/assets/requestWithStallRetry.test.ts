/*
 * Runs requests against a fake host while the clock is ticked by hand, so minutes of waiting pass
 * at once. The host records each attempt in `requests` and answers from `responses`, which are
 * both emptied before each test; the previous host is put back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type Host, type HttpRequest, host, setHost } from "#host";
import { Clock } from "../Clock";
import { requestWithStallRetry, retryStalledRequests } from "./requestWithStallRetry";

const response = { status: 200, body: new Uint8Array(3) };
const before = host;
let requests: HttpRequest[];
/** By address. Requests without an entry never get a reply. */
let responses: Record<string, () => Promise<typeof response>>;

function setUpHost(traits: Partial<Host> = {}) {
  const request = (httpRequest: HttpRequest) => {
    requests.push(httpRequest);
    return responses[httpRequest.address]?.() ?? new Promise<never>(() => {});
  };
  // Without progress reports no stall timer is started, so they are on by default; `traits` comes
  // last to let a test turn them off.
  setHost({ ...before, reportsProgress: true, request, ...traits });
}

async function advance(seconds: number, each = () => {}) {
  for (let time = 0; time < seconds; time++) {
    for (let frame = 0; frame < 4; frame++) Clock.tick(0.25);
    each();
    // Lets pending promise callbacks run before the next second begins.
    await new Promise((resolve) => setTimeout(resolve));
  }
}

const countOf = (address: string) => requests.filter((httpRequest) => httpRequest.address === address).length;

beforeEach(() => {
  [requests, responses] = [[], {}];
  setUpHost();
});
afterEach(() => setHost(before));

test("a request that got lost is sent again when no data has arrived for a while", async () => {
  const done = vi.fn();
  const onAbort = vi.fn();
  void requestWithStallRetry({ address: "picture", timeout: 60_000 }).then(done);
  void requests[0]!.abortWhen!.then(onAbort);
  // The first attempt was already sent without an entry and stays unanswered; only the second
  // finds this one.
  responses.picture = async () => response;
  await advance(4);
  expect([done.mock.calls, onAbort.mock.calls]).toEqual([[], []]);
  await advance(2);
  expect(done).toHaveBeenCalledExactlyOnceWith(response);
  expect(onAbort).toHaveBeenCalled();
  // The retry goes out after about 5 seconds, which leaves some 55,000 of the 60,000 milliseconds.
  expect(requests[1]!.timeout).toBeLessThan(56_000);
  await advance(60);
  expect(requests).toHaveLength(2);
});

test("after a reconnect, lost requests are sent again at once, also on hosts without progress events", async () => {
  setUpHost({ reportsProgress: false });
  void requestWithStallRetry({ address: "lost" });
  await advance(30);
  void requestWithStallRetry({ address: "fresh" });
  retryStalledRequests();
  expect([countOf("lost"), countOf("fresh")]).toEqual([2, 1]);
});

test("requests aren't repeated while any of them receives data, and a slow server gets more time", async () => {
  void requestWithStallRetry({ address: "waiting" });
  void requestWithStallRetry({ address: "large" });
  // Progress of one request counts for all, so "waiting" isn't sent again either.
  await advance(20, () => requests[1]!.onProgress!(1, 2));
  expect(requests).toHaveLength(2);
  await advance(40);
  // Data last came at 20 seconds. The patience of 5, 10 and 20 seconds then runs out at about 25,
  // 35 and 55: three repeats after the first attempt.
  expect(countOf("waiting")).toBe(4);
});

test("an error ends the request, unless it is from an attempt that was already replaced", async () => {
  const failures: ((error: Error) => void)[] = [];
  responses.picture = () => new Promise((_resolve, reject) => failures.push(reject));
  const failed = vi.fn();
  requestWithStallRetry({ address: "picture" }).catch(failed);
  await advance(6);
  failures[0]!(new Error("hung up"));
  await advance(1);
  expect(failed).not.toHaveBeenCalled();
  failures[1]!(new Error("refused"));
  await advance(1);
  expect(failed).toHaveBeenCalledExactlyOnceWith(new Error("refused"));
});
