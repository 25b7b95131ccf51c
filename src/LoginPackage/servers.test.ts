import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { memoryStore, setStorage } from "#host";
import { globals } from "../main/globals";
import { LoginDesc } from "./LoginDesc";
import { LoginModel } from "./LoginModel";
import { groupServers, type ServerRecord } from "./servers";
import { timeSince } from "./timeSince";

const names = { region: "体验", fresh: "新服", own: "已有角色" };
const server = (id: number, more: Partial<ServerRecord> = {}) =>
  ({
    server_id: id,
    unit_server: id,
    name: `s${id}`,
    ip: "host",
    port: id,
    health: 2,
    ...more,
  }) as ServerRecord;
const servers = (count: number) => Array.from({ length: count }, (_, i) => server(i + 1));
const shape = (groups: ReturnType<typeof groupServers>) =>
  groups.map(({ name, servers }) => `${name} ${servers.map(({ server_id }) => server_id)}`);

beforeAll(() => {
  Object.assign(LoginDesc, {
    Login_desc3: "服-",
    login_days: "%s天",
    login_hours: "%s小时",
    login_minutes: "%s分",
  });
});
beforeEach(() => {
  setStorage(memoryStore());
  globals.__IS_RELEASE__ = false;
});

test("the list shows the servers by region, then the new ones, then the player's own", () => {
  const list = { 1: [server(7, { health: 9 }), ...servers(5)], 2: [server(6, { health: 3 })] };
  const reply = {
    bigRegion: { 1: "", 2: "" },
    regionData: [
      { regionName: "一区", regionNum: 3 },
      { regionName: "二区", regionNum: 2 },
    ],
    roleInfoList: { 2: { level: "9" } },
  };
  const groups = groupServers(list, reply, names);
  expect(shape(groups)).toEqual(["一区 1,2,3", "二区 4,5", "二区 6,7", "新服 6,7", "已有角色 2"]);
  expect(groups[1]!.servers[1]!.areaIndex).toBe(2);
  expect(groups.at(-1)!.servers[0]!.roleInfo!.level).toBe(9);
  expect(shape(groupServers({}, reply, names))).toEqual(["新服 "]);
  // Without region sizes in the reply, the first region contains all servers.
  expect(shape(groupServers(list, { ...reply, regionData: [], roleInfoList: {} }, names))).toEqual([
    "体验 1,2,3,4,5,6,7",
    "新服 6,7",
  ]);
});

test("a merged server keeps its number and uses the address of the server it was merged into", () => {
  const host = server(5, {
    health: 0,
    merged_info: [5, 6].map((id) => ({ server_id: id, unit_server_id: id, name: `m${id}` })),
  });
  const [{ servers }] = groupServers({ 1: [host] }, { bigRegion: { 1: "" }, regionNum: 10 }, names) as any;
  expect(servers).toMatchObject([
    { server_id: 5, health: 4 },
    { server_id: 6, name: "m6", unit_server: 5, reg_unit_server: 6, ip: "host", health: 4 },
  ]);
});

test("the chosen server comes before the last one (ignored by release builds) and the recommended one", () => {
  const model = new LoginModel();
  const onChoice = vi.fn();
  Dispatcher.addEventListener("login_chooseServer", (_event, data) => onChoice(data), { name: "test" });
  expect([model.getLoginPort(), model.getUnitServerId()]).toEqual(["???", 0]);

  model.updateRecommendServer({ serverInfo: server(3, { name: "云起_extra" }) });
  expect([model.getServerName(), model.getUnitServerId()]).toEqual(["3服-云起", 3]);
  model.updateServerList({
    serverVersion: 2,
    serverList: { 1: [server(12), server(99005)] },
    bigRegion: { 1: "" },
  });
  model.qucikChooseSrv(91005);
  expect([model.getUnitServerId(), onChoice.mock.lastCall]).toEqual([99005, [91005]]);
  model.qucikChooseSrv(12);
  expect([model.getUnitServerId(), onChoice.mock.lastCall]).toEqual([12, [undefined]]);
  model.qucikChooseSrv(13);
  expect(model.getUnitServerId()).toBe(12);

  const next = new LoginModel();
  next.updateRecommendServer({ serverInfo: server(3) });
  next.readLastLoginServer();
  expect(next.getUnitServerId()).toBe(12);
  globals.__IS_RELEASE__ = true;
  expect(next.getUnitServerId()).toBe(3);
});

test("changing the account deletes the access token", () => {
  const model = new LoginModel();
  model.setUserName("yun");
  model.accessToken = "proof";
  model.setUserName("yun");
  expect(model.accessToken).toBe("proof");
  model.setUserName("mo");
  expect(model.accessToken).toBe("");
});

test.each([
  ["2024-05-06 10:00:00", "2天"],
  ["2024-05-08 10:00:00", "2小时"],
  ["2024-05-08 12:03:31", "1分"],
  ["2024-05-09 10:00:00", "1分"],
  ["", ""],
  ["0000-00-00", ""],
])("a login at %s is shown as %s ago", (date, text) => {
  expect(timeSince(date, Date.UTC(2024, 4, 8, 4, 5))).toBe(text);
});
