/*
 * Tests the recorder through a real client whose socket to the recording server is replaced by a
 * fake. All tests share one client and one `machine`, and they depend on their order: the first
 * makes the connection that the second sends requests over and the third cuts. The fake lists the
 * addresses opened and the messages received.
 */
import { beforeAll, expect, test } from "vitest";
import { host, setHost } from "#host";
import { playing } from "../../tests/client";
import { registerBundles } from "../main/bundles";
import { settings } from "../settings";
import { FakeRecorderServer } from "./fakeRecorderServer";

/**
 * The first test sends a text that isn't JSON on purpose, and the recorder reports it as an error
 * with these words.
 */
const client = playing("fresh", { tolerated: [/sent invalid JSON/] });
const machine = new FakeRecorderServer();
const question: string = "AlerSystView1";
const address = "ws://recorder:9000/clickrecordersdk";

beforeAll(async () => {
  // Bound, because it is called below as a method of another object and would otherwise lose its
  // `this`.
  const openSocket: typeof host.openSocket = host.openSocket.bind(host);
  // Only the recorder's address leads to the fake; other connections go through the original
  // function.
  setHost({ ...host, openSocket: (to) => (to === address ? machine : { openSocket }).openSocket(to) });
  // On a slow machine, loading could take longer than the test waits for it.
  const bundle = await import(".");
  registerBundles({ ClickRecorderPackage: async () => bundle });
  await client.goToLogin();
});

async function lookAtInformation() {
  for (let taps = 0; taps < 6; taps++) await client.tap("LoginView", "btn_openDebug");
  await client.wait(1);
}

test("a tap on a screen that was already open is recorded as one step, with the path of the button", async () => {
  await lookAtInformation();
  await lookAtInformation();
  // As long as `settings.clickRecorder` isn't set, the same taps open no connection.
  expect(machine.opened).toEqual([]);

  settings.clickRecorder = "recorder";
  await client.goToLogin();
  await lookAtInformation();
  await lookAtInformation();
  await client.until(() => client.visibleViews().includes(question));
  expect(machine.opened).toEqual([address]);
  await client.tap(question, "noBtn");
  await client.wait(1);
  await client.tap("LoginView", "accountPanel.dim");
  // The taps on `noBtn` and the panel have sent no steps, since the server hasn't named a case
  // yet. `splice(0)` also empties the list for the next check.
  expect(machine.received.splice(0)).toEqual([{ method: "clickrecorder_record", sub_method: "start" }]);

  // Must not break the connection: the message after it still has to set the case name.
  machine.sendMessage("no JSON");
  machine.sendMessage({ method: "clickrecorder_record", name: "login" });
  await client.tap("LoginView", "btnList.0");
  const [{ payload, ...step }, ...others] = machine.received.splice(0);
  expect(others).toEqual([]);
  expect(step).toEqual({ method: "clickrecorder_record", sub_method: "step", case_name: "login" });
  expect(payload.name).toMatch(/^UIRoot\/.*LoginView.*btnList/);
  expect(payload.timestamp).toBeGreaterThan(0);
});

test("the recording server can request the screen's contents, and gets an error for an unknown method", () => {
  const tree = machine.request("dump");
  expect(JSON.stringify(tree)).toContain('"name":"btn_server"');
  expect(machine.request("Dump")).toEqual(tree);
  expect(machine.request("GetSDKVersion", 2)).toEqual({ id: 2, jsonrpc: "2.0", result: "1.1.0" });
  expect(machine.request("fly", 3)).toEqual({
    id: 3,
    jsonrpc: "2.0",
    error: { message: 'No such rpc method "fly", reqid: 3' },
  });
});

test("after a lost connection the recorder tries once to connect again", async () => {
  machine.opened = [];
  machine.disconnect();
  await client.wait(1);
  expect(machine.opened).toHaveLength(1);
  // The first reconnection succeeded, which allowed one more attempt. That one is now refused and
  // not repeated, so the count ends at two.
  machine.accepts = false;
  machine.disconnect();
  await client.wait(1);
  expect(machine.opened).toHaveLength(2);
});
