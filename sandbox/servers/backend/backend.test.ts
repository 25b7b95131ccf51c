/*
 * Checks the web backend from the signature rules up to whole actions. The signature cases call
 * the functions directly; the other tests start a sandbox, send requests with askWeb and compare
 * the code and data of the reply. Where an answer depends on time, a ManualClock is advanced by
 * hand. Some tests also look at the recorded calls and the stored state, to see what a refused
 * request leaves behind.
 */
import { createHash } from "node:crypto";
import { expect, test } from "vitest";
import { DAY_MS, HOUR_MS } from "../core";
import { ManualClock } from "../ManualClock";
import { startSandbox } from "../startSandbox";
import { askWeb, GameClient, schema } from "../testClient";
import { isSigned, parseForm } from "./signature";
import { WebCode } from "./webAction";

const md5 = (text: string) => createHash("md5").update(text).digest("hex");

// Each row has a form as it is sent, and the text whose MD5 hash is its valid signature: the
// remaining entries joined by "&", then the key. In the first row "x%20y" is decoded to "x y" and
// loses its blank, which gives "a=xy" and then "key".
test.each([
  ["`bootText` removes all blanks", "a=x%20y", "a=xykey"],
  ["`loginText` removes only blanks at the ends", "a=x%20y%20", "a=x ykey"],
  ["`bootText` escapes the first ampersand", "a=x%26y%26z", "a=x&amp;y&zkey"],
  ["`loginText` escapes it twice", "a=x%26y%26z", "a=x%26amp;y&zkey"],
  ["whole entries are sorted", "a_b=1&a=2&B=3", "B=3&a=2&a_b=1key"],
  ["a zero is sent but not signed", "a=0&b=1&0=2", "b=1key"],
  ["without fields only the key is signed", "", "key"],
])("signature: %s", (_case, form, signed) => {
  const params = { ...parseForm(form), sign: md5(signed) };
  expect(isSigned(params, "key")).toBe(true);
  // A field added after signing must make the same signature invalid.
  expect(isSigned({ ...params, more: "1" }, "key")).toBe(false);
});

test("the backend answers signed requests only", async () => {
  const sandbox = await startSandbox({ schema });
  expect((await askWeb(sandbox, "get_version", { platform: "test" })).data).toMatchObject({
    platform: "test",
    resUrl: "http://sandbox/content/lists/1/",
  });
  expect((await askWeb(sandbox, "no_such_action")).code).toBe(WebCode.UnknownAction);
  // Sent without askWeb, so nothing signs it. The status is 200 all the same; the refusal shows
  // only in the code.
  const unsigned = await sandbox.request({ address: "http://sandbox/v1/client/get_version?platform=test" });
  expect(unsigned.status).toBe(200);
  expect(sandbox.calls.at(-1)!.code).toBe(WebCode.BadSignature);

  const session_id = sandbox.platformLogin("yun");
  // Without a `uid` the session alone tells who logs in. The next two requests show that a session
  // doesn't work for another account, and that a `uid` without a session proves nothing.
  expect((await askWeb(sandbox, "mvLogin", { platform: "some_store", session_id })).data.user_id).toBe("yun");
  expect((await askWeb(sandbox, "mvLogin", { platform: "some_store", uid: "mo", session_id })).code).toBe(
    WebCode.NotLoggedIn,
  );
  expect((await askWeb(sandbox, "mvLogin", { platform: "some_store", uid: "mo" })).code).toBe(
    WebCode.NotLoggedIn,
  );
});

test("the server list shows where an account has characters, and recommends the server last played on", async () => {
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, clock });
  expect(
    (await askWeb(sandbox, "get_recommend_server", { username: "yun" })).data.serverInfo.unit_server,
  ).toBe(19);
  await new GameClient(sandbox).enter("yun");
  const { data } = await askWeb(sandbox, "get_server", { username: "yun", serverVersion: 1 });
  expect(Object.keys(data.roleInfoList)).toEqual(["1"]);
  expect(data.serverList[1]).toHaveLength(18);
  expect((await askWeb(sandbox, "get_recommend_server", { username: "yun" })).data.serverInfo).toMatchObject({
    unit_server: 1,
    ip: "sandbox/game",
    roleInfo: { server_id: 1 },
  });
  // Puts the second visit later than the first; at the same time neither server would be the one
  // last played on.
  clock.advance(1000);
  await new GameClient(sandbox).authenticate("yun", { serverId: 5 });
  const { serverInfo } = (await askWeb(sandbox, "get_recommend_server", { username: "yun" })).data;
  expect(serverInfo.unit_server).toBe(5);
  // The client names the version it got before, so the list is left out of the reply.
  const known = await askWeb(sandbox, "get_server", { username: "yun", serverVersion: data.serverVersion });
  expect(known.data.serverList).toBeUndefined();
});

test("a problem report is listed, and answered after a minute", async () => {
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, clock });
  await askWeb(sandbox, "feedBack", { username: "yun", title: "炉子", content: "不热" });
  expect((await askWeb(sandbox, "feedBack", { username: "yun", title: "炉子" })).code).toBe(
    WebCode.BadParameter,
  );
  // 100,000 characters exceed the form limit of 32,000 even before they are encoded.
  const flood = await askWeb(sandbox, "feedBack", {
    username: "yun",
    title: "炉子",
    content: "长".repeat(100_000),
  });
  expect(flood.code).toBe(WebCode.BadParameter);
  // The fields go with an upload whose first bytes are given in hex. The two calls below differ
  // only in these bytes, so they alone decide whether the file is accepted.
  const withFile = (start: string) =>
    askWeb(sandbox, "feedBack", { title: "坐骑", content: "飞了" }, Buffer.from(start, "hex"));
  expect((await withFile("3c68746d6c")).code).toBe(WebCode.BadParameter);
  expect((await withFile("89504e470d")).code).toBe(WebCode.Success);
  // The flood must leave no trace: its text is neither in the recorded calls nor in the state.
  expect(JSON.stringify([sandbox.calls, sandbox.store.state]).length).toBeLessThan(2000);
  const list = async () => (await askWeb(sandbox, "feedBackMy", { username: "yun" })).data;
  expect((await list()).no_reply[1]).toMatchObject({
    title: "炉子",
    create_time: "2024-06-01 08:00:00",
    rep_flag: 0,
    read: 0,
  });
  clock.advance(60_000);
  // Neither another account nor an empty name may mark the report as read; the list is then
  // checked to be unchanged.
  for (const username of ["mo", ""])
    expect((await askWeb(sandbox, "feedBackUpdate", { id: 1, username })).code).toBe(WebCode.BadParameter);
  expect((await list()).has_reply[1].read).toBe(0);
  await askWeb(sandbox, "feedBackUpdate", { id: 1, username: "yun" });
  expect((await list()).has_reply[1]).toMatchObject({ rep_flag: 1, read: 1 });
  // The report with the picture was sent without a name. A request without one must still not be
  // shown it.
  for (const other of [{ username: "qing" }, undefined])
    expect((await askWeb(sandbox, "feedBackMy", other)).data).toEqual({ no_reply: {}, has_reply: {} });
});

/** Each of these control characters takes six in the state file, because JSON writes it as an escape sequence. */
const LONG = "\u0001".repeat(10_000);

// The first row uses a new name for each report, so a limit per name wouldn't be enough. The
// second ignores the number and repeats the same order for one player. Percent-encoded, the long
// text takes 30,000 characters, which still fits into a form.
test.each([
  [
    "problem reports under made-up names",
    "feedBack",
    (name: number) => ({ username: `${name}`, title: "t", content: LONG }),
  ],
  [
    "orders that nobody pays",
    "mvOrder",
    (_name: number, player_id: number) => ({
      platform: "test",
      username: "oneHour",
      player_id,
      product_id: "diamonds6",
      money_num: 6,
      order_expand: `0_0_6_${LONG}`,
    }),
  ],
] as const)(
  "however many %s arrive, the state file stays small, and those of other players are kept for some time",
  async (_what, action, paramsOf) => {
    const clock = new ManualClock();
    const sandbox = await startSandbox({ schema, clock, commands: true });
    const client = await new GameClient(sandbox).enter("oneHour");
    const { playerId } = client.last("Login_PlayerData").baseData;
    await client.close();
    clock.advance(HOUR_MS);
    const { state } = sandbox.store;
    // Comes from another sender than the flood, and is put straight into the state so that it is
    // older.
    const earlier = { id: 1, owner: "yun", title: "炉子", content: "不热", isRead: false, hasPicture: false };
    state.feedback.push({ ...earlier, createdAt: clock.now(), from: "192.168.1.2" });

    const send = async (name: number) => (await askWeb(sandbox, action, paramsOf(name, playerId))).code;
    // The first one is accepted, so the later refusal is due to the number of requests and not to
    // their content.
    expect(await send(1)).toBe(WebCode.Success);
    for (let name = 2; name < 30; name++) await send(name);
    expect(await send(30)).toBe(WebCode.BadParameter);
    // A long text takes 60,000 characters here, so fewer than five can have been stored in full.
    expect(JSON.stringify([state.feedback, state.orders]).length).toBeLessThan(300_000);
    // Room must not be made by dropping what somebody else reported shortly before.
    expect(state.feedback[0].owner).toBe("yun");
    // The refusal isn't permanent: after enough time the same sender is accepted again.
    clock.advance(100 * DAY_MS);
    expect(await send(31)).toBe(WebCode.Success);
  },
);
