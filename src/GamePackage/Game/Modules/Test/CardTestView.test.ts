import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { GameDef, ModelManager } from "#game";
import { RPCReq } from "#net";
import { playing } from "../../../../../tests/client";

const client = playing("fresh");

beforeEach(() => client.tap("MainUIView", "btn_openTest").then(() => client.pass(0.5)));
afterEach(() => {
  vi.restoreAllMocks();
  return client.goHome();
});

/** Finds a command by its title, and taps its row. */
async function choose(title: string) {
  await client.type("CardTestView", "com_title.txt_search", title);
  await client.tap("CardTestView", "com_title.btn_search");
  await client.pass(0.3);
  const marked = (await client.screen("CardTestView")).ui.list_btn
    .getRows()
    .filter((row) => row.ui.img_red.visible);
  expect(marked.map((row) => row.ui.title.text)).toEqual([title]);
  await client.tap(marked[0]);
}

function sentCommands() {
  const send = vi.spyOn(RPCReq, "send");
  return () => send.mock.calls.filter(([name]) => name === "Test_Cmd").map(([, body]) => Object.values(body));
}

test("what is typed reaches the server, and its answer the tester", async () => {
  await client.type("CardTestView", "com_title.txt_value1", "2");
  await client.type("CardTestView", "com_title.txt_value2", "2");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.pass(0.3);
  expect(client.money("Diamond")).toBe(99_999_999);
  expect(client.text()).toContain("执行成功");

  await choose("主角等级");
  expect(client.isSeen("CardTestView", "com_title.txt_value2")).toBe(false);
  await client.type("CardTestView", "com_title.txt_value1", "12");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.until(() => ModelManager.PlayerModel.level === 12);

  await choose("钓鱼玩法");
  await client.tap("CardTestView", "com_title.btn_send");
  await client.until(() => client.text().includes("服务器还没有这条命令"));
});

test("the fourth field travels as the text when there is no fifth", async () => {
  const sent = sentCommands();
  await choose("充值");
  await client.tap("CardTestView", "com_title.btn_send");
  expect(sent()).toEqual([[GameDef.TestType.Recharge, 0, 30, 88, "0_1_1__30_"]]);
});

test("one key makes an account rich", async () => {
  const sent = sentCommands();
  await client.tap("CardTestView", "list_btn2.0");
  await client.until(() => client.money("Crystal") >= 999_999_999);
  expect(sent()).toHaveLength(107);
  expect(sent().at(-1)).toEqual([GameDef.TestType.Mine, 500, 1, 1, "200"]);
});
