/*
 * Tests the way from the client's start to the main screen and back to the login, above all where
 * it is disturbed: servers that are gone or slow, requests that are lost or late, a storage that
 * refuses, an SDK that is cancelled or reports twice. Tests start their own client, directly with
 * startFresh or through a helper built on it, and may replace the device's storage, requests or
 * restart. setFaults then breaks and mends the sandbox's servers while the client runs. A second
 * start with the same storage or state file plays the same device's or the same servers' next day.
 */
import { join } from "node:path";
import { strFromU8, strToU8, unzlibSync, zlibSync } from "fflate";
import { expect, onTestFinished, test, vi } from "vitest";
import type { Host } from "#host";
import type { Faults } from "../sandbox/servers";
import type { Client } from "./client";
import { loseConnection } from "./loseConnection";
import { NO_SDK, nextAlert, sendToServers, startFresh, tapEnter, temporaryFolder } from "./restartingClient";

test('a new player chooses a server; one tap on "enter" then leads past notices, consent and account name into the game', async () => {
  const { memoryStore } = await import("#host");
  const state = join(temporaryFolder(), "state.json");
  // Both starts below share this storage and the state file: the device remembers what the player
  // has chosen, and the servers remember the hero.
  const device = { storage: memoryStore() };
  const { client } = await startFresh({ device, state });

  const notices = await client.screen("LoginNoticeView");
  const tabs = notices.ui.noticeWin.ui.list_title;
  await client.until(() => tabs.numItems === 2);
  await client.tap("LoginNoticeView", "noticeWin.checkBox");
  await client.tap("LoginNoticeView", "noticeWin.frame.closeButton");

  const login = await client.screen("LoginView");
  await client.tap("LoginView", "btn_server");
  const servers = await client.screen("ServerListView");
  const list = servers.ui.content.ui.serverList;
  await client.wait(1);
  const regions = servers.ui.content.ui.regionList;
  // The last region holds ten servers. Items are counted from 0, so item 4 is the fifth, "5服-观澜",
  // and the hero's id at the end, 5000001, fits this server.
  await client.tap(regions.getItem(regions.numItems - 1)!);
  await client.wait(0.5);
  expect(list.numItems).toBe(10);
  await client.tap(list.getItem(4)!);
  await client.wait(0.5);
  expect(login.ui.btn_server.ui.txt_chosenName.text).toBe("5服-观澜");

  // The notices were muted above, but the player can still open them by hand.
  await client.tap("LoginView", "btnList.0");
  await client.screen("LoginNoticeView");
  await client.wait(0.5);
  const { btn_begin } = login.ui.enterGame.ui;
  // The tap goes 8 units above the button's lower edge instead of into its middle, so the edge
  // must react too. It is converted because tapAt takes a place on the whole screen, not one
  // inside the button.
  await client.tapAt(btn_begin.localToGlobal(btn_begin.width / 2, btn_begin.height - 8));
  expect(login.ui.secrectHint.visible).toBe(true);
  await client.tap("LoginView", "secrectHint.yesBtn");
  expect(login.ui.btn_agree.selected).toBe(true);
  await client.type("LoginView", "accountPanel.frame.username", " yun ");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  const { ViewManager } = await import("#core");
  await client.screen("TransitionView");
  ViewManager.closeLastView(); // The "back" key doesn't close the progress screen.
  await client.screen("MainUIView");
  expect(client.sandbox.store.state.players.map(({ id }) => id)).toEqual([5_000_001]);

  const again = await startFresh({ device, state });
  await again.client.screen("LoginView");
  // Notices would need a moment to open, so a check right after the login screen's appearance
  // would prove nothing.
  await again.client.wait(2);
  expect(again.client.visibleViews()).not.toContain("LoginNoticeView");
  await again.client.tap("LoginView", "enterGame.btn_begin");
  await again.client.screen("MainUIView");
  // The second start got in with a single tap, without consent or account name, and a count of one
  // shows that it found the old hero instead of creating another.
  expect(again.client.sandbox.store.state.players).toHaveLength(1);
});

/** As a mini-game, until the client has asked the publisher's SDK to log the player in. */
async function startRelease(device: Partial<Host> = {}, faults: Partial<Faults> = {}) {
  // The mode must be set before the client starts. The clean-up is registered at once, so that a
  // failing test doesn't leave later ones in release mode.
  vi.stubEnv("MODE", "release");
  onTestFinished(() => void vi.unstubAllEnvs());
  const { fakePublisher, publisherLogin } = await import("../src/SdkPackage/fakePublisher");
  const publisher = fakePublisher();
  const { client } = await startFresh({ device: { kind: "bytedance", app: {}, ...device }, faults });
  // The SDK answers a question after the client has asked it: first the initialisation, with code
  // 200, then the login. This helper stops when the login has been asked for, and leaves the
  // answer to the test.
  await client.until(() => publisher.callsOf("h5_init").length > 0);
  publisher.answer("h5_init", { code: 200 });
  const login = await client.screen("LoginView");
  await client.until(() => publisher.callsOf("h5_login").length > 0);
  const data = { ...publisherLogin, unique_id: "yun", sign: client.sandbox.platformLogin("yun") };
  // Handed out as a function, so that a test can first store consent or install a spy, and can
  // report the login late, repeatedly or after a cancelled one.
  const sayWhoPlays = () => publisher.answer("h5_login", { code: 200, data });
  return { client, login, publisher, sayWhoPlays };
}

/** Its SDK has logged the player in. */
async function startMiniGame(device?: Partial<Host>, faults?: Partial<Faults>) {
  const started = await startRelease(device, faults);
  const { NetWork } = await import("#net");
  // The spy must be there before the SDK reports the player, because with consent already stored
  // the client connects by itself from then on. It still calls the real method, and just counts.
  const connect = vi.spyOn(NetWork.getInstance, "connect");
  started.sayWhoPlays();
  return { ...started, connect };
}

/** In the dialog, which opens by itself. */
async function agree({ client, login }: Awaited<ReturnType<typeof startMiniGame>>) {
  await client.until(() => login.ui.secrectHint.visible, "the question for consent");
  // Gives a window with notices the time to open, so that the next line can tell that none does.
  await client.wait(1);
  expect(client.visibleViews()).toEqual(["LoginView"]); // No window with notices covers the dialog.
  await client.tap("LoginView", "secrectHint.yesBtn");
}

test("in a mini-game the publisher's SDK logs in, and after accepting the agreements players enter without a button", async () => {
  const started = await startMiniGame();
  await agree(started);
  await started.client.screen("MainUIView");
  expect(started.client.sandbox.store.state.players.map(({ account }) => account)).toEqual(["yun"]);
});

test("if a mini-game that enters by itself gets no reply, the player can enter with the button", async () => {
  // startMiniGame would be too fast here: it reports the login at once, while this test first has
  // to swallow a connection and store the consent.
  const { client, sayWhoPlays } = await startRelease();
  const { NetWork } = await import("#net");
  // Just the first connection is swallowed. The client waits for a reply that can't come and shows
  // an alert; the tap on the button then connects for real.
  vi.spyOn(NetWork.getInstance, "connect").mockImplementationOnce(() => {});
  const { setConsent } = await import("../src/LoginPackage/consent");
  setConsent(true);
  sayWhoPlays();
  await client.screen("TransitionView");
  await client.tap((await nextAlert()).name, "okBtn");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
});

test("after cancelling the SDK's login, the player is told how to open it again", async () => {
  const { client, login, publisher, sayWhoPlays } = await startRelease();
  // A code other than 200 stands for a cancelled login. The label that otherwise names the server
  // now asks the player to log in.
  publisher.answer("h5_login", { code: 500 });
  expect(login.ui.btn_server.ui.txt_chosenName.text).toContain("登录");
  await client.tap("LoginView", "btn_server");
  // The first call came from the start, the second from the tap on the server button, which opens
  // the SDK's login again as long as no player is known.
  expect(publisher.callsOf("h5_login")).toHaveLength(2);
  sayWhoPlays();
  await client.until(() => login.ui.btn_server.ui.txt_chosenName.text === "19服-烟波");
});

test("publication information of any length covers neither the buttons nor the version, on short and tall screens", async () => {
  const { client } = await startFresh();
  const { LoadingConfig } = await import("../src/LoadingPackage/LoadingConfig");
  const { stage } = await import("../src/main/stage");
  await client.screen("LoginView");
  for (const lines of [1, 2, 4]) {
    LoadingConfig.getVerData!.zfinfo = Array(lines).fill("出版物号：ISBN 978-7-498-12345-6").join(" \n");
    // The text is changed before the client goes back to the login, so that the screen checked
    // next shows the new number of lines.
    await client.goToLogin();
    const { ui } = await client.screen("LoginView");
    for (const height of [1560, 1280]) {
      stage.fit(720, height);
      // Listed from top to bottom, because each part is measured against the one before it. If a
      // part moves to another place on the screen, it must move in this list too.
      const parts = [ui.btn_server, ui.enterGame, ui.btn_agree, ui.txt_zfInfo, ui.versionText];
      // The gap is a part's top minus the bottom of the part above. With tops at 1000 and 1100 and
      // a height of 80 above, it is 1100 - 1000 - 80 = 20; a negative gap means that the two
      // overlap.
      const gaps = parts.slice(1).map((part, i) => part.top - parts[i].top - parts[i].height);
      expect(Math.min(...gaps), `${lines} lines, ${height} high`).toBeGreaterThanOrEqual(0);
    }
  }
});

test("a device whose settings are in the app's own storage isn't treated as new at each start", async () => {
  // The app's storage answers in a microtask, after the call has returned. A client that doesn't
  // wait for the answer would make up a new device id, and some request would carry it.
  const kept = JSON.stringify({ deviceId: "D1", firstEnterGame: "1" });
  vi.stubGlobal("GameGlobal", { isIOSHighPerformanceMode: true });
  vi.stubGlobal("sdkGetStorage", (_key: string, answer: (text: string) => void) =>
    queueMicrotask(() => answer(kept)),
  );
  onTestFinished(() => void vi.unstubAllGlobals());
  const { client } = await startRelease();
  // Requests without a device id are left out. Among the others, a single id other than "D1" makes
  // the set differ.
  const devices = client.sandbox.calls.map(({ params }) => params.deviceId).filter(Boolean);
  expect(new Set(devices)).toEqual(new Set(["D1"]));
});

test("an SDK that reports the same login again neither enters twice nor ends the game", async () => {
  const started = await startMiniGame();
  // The SDK has already reported once inside startMiniGame. The same report comes again at three
  // more moments: while the question for consent is open, right after the consent, and in the
  // game.
  started.sayWhoPlays();
  await agree(started);
  started.sayWhoPlays();
  await started.client.screen("MainUIView");
  started.sayWhoPlays();
  // A repeated report that ended the game or connected again would show its effect within these
  // seconds.
  await started.client.wait(5);
  expect(started.client.visibleViews()).not.toContain("LoginView");
  expect(started.connect).toHaveBeenCalledOnce();
});

test("a mini-game that finds its server late doesn't enter while the player is reading a window", async () => {
  // The SDK has logged in and the consent is stored below, so the recommended server is the last
  // thing missing. When it arrives, nothing but the open window may hold the client back.
  const { client, login } = await startMiniGame({}, { cut: "get_recommend_server" });
  client.expectError("no server was recommended");
  const { setConsent } = await import("../src/LoginPackage/consent");
  setConsent(true);
  await client.wait(1);
  await client.open("LoginServiceView");
  client.sandbox.setFaults({ cut: "" });
  await client.until(() => login.ui.btn_server.ui.txt_chosenId.text);
  // Long enough for a mistaken entry to begin: the server is known by now, and the progress screen
  // would be visible.
  await client.wait(2);
  expect(client.visibleViews()).not.toContain("TransitionView");
  // With both windows closed, the player enters with the button as usual.
  for (const view of ["LoginNoticeView", "LoginServiceView"] as const) await client.close(view);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
});

test.each([
  ["the window for notices", "btnList.0"],
  ["the age rating", "tipsbtn"],
])("notices that arrive while %s is open are shown", async (_window, button) => {
  // While this request fails, the window opens without notices. Once it succeeds, both the server
  // and the notices arrive.
  const { client } = await startFresh({ faults: { cut: "get_recommend_server" } });
  client.expectError("no server was recommended");
  const { ui } = await client.screen("LoginView");
  await client.tap("LoginView", button);
  await client.screen("LoginNoticeView");
  client.sandbox.setFaults({ cut: "" });
  await client.until(() => ui.btn_server.ui.txt_chosenId.text);
  await client.wait(2);
  // Nothing has closed or reopened the window since the tap, so the one that was opened empty must
  // have filled itself: the hint for an empty list is gone, and two notices are listed.
  const { noticeWin } = (await client.screen("LoginNoticeView")).ui;
  expect([noticeWin.ui.txt_empty.visible, noticeWin.ui.list_title.numItems]).toEqual([false, 2]);
});

test("changing the server from within the game asks first, then restarts on the new server", async () => {
  const { memoryStore } = await import("#host");
  // The restart is a mere record here and doesn't end the client. The test plays it itself with a
  // second startMiniGame on the same device, whose storage carries the chosen server over.
  const device = { storage: memoryStore(), restart: vi.fn() };
  const started = await startMiniGame(device);
  await agree(started);
  await started.client.screen("MainUIView");
  await started.client.open("ServerListView", { isFromSetting: true });
  await started.client.tap("ServerListView", "content.regionList.3");
  // Item 3 is server 4, which is full, so the player is told so. Item 4 is server 5, which can be
  // chosen, and leads to the question.
  await started.client.tap("ServerListView", "content.serverList.3");
  expect(started.client.text()).toContain("当前服已爆满");
  await started.client.tap("ServerListView", "content.serverList.4");
  const { name } = await nextAlert();
  // The question alone must not restart anything; the restart belongs to the player's "yes".
  expect(device.restart).not.toHaveBeenCalled();
  await started.client.tap(name, "yesBtn");
  await started.client.wait(1);
  expect(device.restart).toHaveBeenCalledOnce();

  const { client, connect } = await startMiniGame(device);
  await client.screen("MainUIView");
  expect(connect).toHaveBeenCalledOnce();
  // The second start has fresh servers, since no state file is shared, so the hero created on
  // server 5 is the only one here.
  expect(client.sandbox.store.state.players.map(({ serverId }) => serverId)).toEqual([5]);
});

test("it is possible to change between two servers on the same machine", async () => {
  const restart = vi.fn();
  const { client } = await startFresh({ device: { restart } });
  const { login, model } = await tapEnter("");
  const { PHPUtil } = await import("#net");
  PHPUtil.getServerList();
  await client.until(() => model.getGroupNum() > 0);
  // The panel for the account name is put aside, and name and server are set in the model, because
  // this test is about the change of servers and not about the dialogs. The list must have loaded
  // before server 1 can be chosen.
  login.ui.accountPanel.visible = false;
  model.setUserName("yun");
  model.qucikChooseSrv(1);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
  await client.open("ServerListView", { isFromSetting: true });
  await client.tap("ServerListView", "content.regionList.3");
  // Item 1 is server 2, the neighbour of the server the player is on.
  await client.tap("ServerListView", "content.serverList.1");
  const { name } = await nextAlert();
  await client.tap(name, "yesBtn");
  await client.wait(1);
  // The restart is faked, so the client lives on and its model can be asked which server was
  // chosen.
  expect(model.getServerName()).toBe("2服-听雨");
  expect(restart).toHaveBeenCalledOnce();
});

test("a release build never runs code from a problem report", async () => {
  const started = await startMiniGame();
  await agree(started);
  const { client } = started;
  await client.screen("MainUIView");
  const form = (await client.open("ServiceCommitView")).ui.com_serviceCommit.ui;
  // In development builds, a problem report with this title runs its text as code.
  form.$txt_titile.ui.txt_input.typed("tstest");
  form.$txt_content.ui.txt_input.typed("LoginUtil.wasHere = true;");
  form.$txt_myqq.ui.txt_input.typed("12345");
  form.$txt_myphone.ui.txt_input.typed("13900000000");
  await client.tap(form.$btn_Commit);
  // If the text had run as code, LoginUtil would have the new property. The report must also have
  // reached the store, or the test would pass merely because nothing was sent.
  const { LoginUtil } = await import("#login");
  expect(LoginUtil).not.toHaveProperty("wasHere");
  expect(client.sandbox.store.state.feedback.map(({ title }) => title)).toEqual(["tstest"]);
});

test("in a native app the SDK's login opens by itself", async () => {
  vi.stubEnv("MODE", "release");
  onTestFinished(() => void vi.unstubAllEnvs());
  const callNative = vi.fn();
  const { client } = await startFresh({
    device: { kind: "ios", callNative },
    tolerated: ["server_res_list_app.bin"],
  });
  await client.screen("LoginView");
  await client.wait(0.5);
  // The list must match as a whole, so a second opening of the SDK's login would fail as well.
  expect(callNative.mock.calls).toEqual([["SDKBridge", "login"]]);
});

test("an accepted invitation reports its sender, whatever characters the name has, at each login until that succeeds", async () => {
  const reports: URLSearchParams[] = [];
  // Counts the attempts to send the report. The first three fail, with lost at 1, 2 and 3; the
  // fourth passes and is noted. A further attempt would be noted too, and would make the list
  // below too long.
  let lost = 0;
  const request: Host["request"] = async (httpRequest) => {
    if (httpRequest.address.endsWith("/AcceptInvitation")) {
      if (++lost <= 3) throw new Error("cut off");
      reports.push(new URLSearchParams(String(httpRequest.body)));
    }
    return sendToServers(httpRequest);
  };
  // The name arrives percent-encoded and means "a&b=李". If the client sent it on without encoding
  // it properly, the "&" would cut the form's field short, and the server would read another name.
  const query = { uuid: "5_9_1", platform: "test", userName: "a%26b%3D%E6%9D%8E", unitServer: "5" };
  const { client } = await startFresh({
    device: { kind: "wechat", app: {}, query, request },
    tolerated: [NO_SDK],
  });
  for (const _login of [1, 2, 3]) {
    await client.enter("yun");
    await client.wait(1);
    await client.goToLogin();
  }
  expect(reports.map((form) => [form.get("beUsername"), form.get("toUsername")])).toEqual([
    ["a&b=李", "yun"],
  ]);
});

test.each([
  ["gone", { gone: true }, "正在重新连接"],
  ["sending invalid replies", { nonsense: true }, "正在重新连接"],
  ["slow", { slow: 7000 }, "网络较慢"],
])("while the backend is %s, the start waits and tells the player why", async (_case, faults, message) => {
  const { client, LoadingScreen } = await startFresh({ faults, tolerated: ["getVersion error"] });
  await client.until(() => LoadingScreen.message);
  expect(LoadingScreen.message).toContain(message);
  // Resets all three faults, whichever the case has set. The start must then go on by itself,
  // without a restart.
  client.sandbox.setFaults({ gone: false, nonsense: false, slow: 0 });
  await client.screen("LoginView");
});

test("if the content server delivers the file list but no files, the start waits too", async () => {
  const { client, LoadingScreen } = await startFresh({ faults: { cut: "/GameAssets/" } });
  client.expectError("the login's texts error");
  await client.until(() => LoadingScreen.message.includes("正在重新连接"));
  // A minute without files goes well beyond the first tries, and the client must still be trying
  // when the files are back.
  await client.wait(60);
  client.sandbox.setFaults({ cut: "" });
  await client.screen("LoginView");
  // The message belongs to the outage and must not stay on the loading screen.
  expect(LoadingScreen.message).toBe("");
});

test("without a backend the login screen says so, and finds a server once the backend is back", async () => {
  const { client } = await startFresh({ faults: { cut: "get_recommend_server" } });
  client.expectError("no server was recommended");
  const login = await client.screen("LoginView");
  const name = login.ui.btn_server.ui.txt_chosenName;
  // The same label first says that a server is being looked for, then that the client is
  // reconnecting, and in the end names the server. No tap is needed for any of this.
  expect(name.text).toContain("正在寻找服务器");
  await client.until(() => name.text.includes("正在重新连接"));
  client.sandbox.setFaults({ cut: "" });
  await client.until(() => name.text === "19服-烟波");
});

test('a player who taps "enter" before a server was found enters as soon as there is one', async () => {
  const { client } = await startFresh();
  // A first visit as "yun" settles the consent, so that the taps below meet the missing server and
  // not the dialog.
  await client.enter("yun");
  await client.goToLogin();
  client.sandbox.setFaults({ cut: "get_recommend_server" });
  client.expectError("no server was recommended");
  await client.tap("LoginView", "btnList.1");
  await client.type("LoginView", "accountPanel.frame.username", "mo");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.wait(1);
  // The tap on "enter" got a tip as its answer, and no progress screen has opened.
  expect(client.visibleViews()).toEqual(["LoginView", expect.stringContaining("LoginRollTips")]);
  // The player can already open the server list while the client is still looking for a server.
  await client.tap("LoginView", "btn_server");
  await client.screen("ServerListView");
  await client.close("ServerListView");
  await client.tap("LoginView", "enterGame.btn_begin");
  // From here on nothing is tapped. The tap above is remembered, and the player enters as "mo" as
  // soon as the server is found.
  client.sandbox.setFaults({ cut: "" });
  await client.screen("MainUIView");
  expect(client.sandbox.store.state.players.map(({ account }) => account)).toEqual(["yun", "mo"]);
});

test("on a slow connection no notice or other window interrupts a new player between typing a name and the game", async () => {
  // With every reply delayed by four seconds, notices and server data arrive in the middle of
  // these steps. The test closes no window, so one that opened over the dialogs would stand in the
  // way of the next step.
  const { client } = await startFresh({ faults: { slow: 4000 } });
  await client.screen("LoginView");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.tap("LoginView", "secrectHint.yesBtn");
  await client.type("LoginView", "accountPanel.frame.username", "yun");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  await client.screen("MainUIView");
});

test("a reloaded server list keeps its scroll position", async () => {
  const { client } = await startFresh();
  await client.screen("LoginNoticeView");
  await client.close("LoginNoticeView");
  // With this delay the list is shown from what is already known, and the reloaded one arrives
  // after the player has scrolled.
  client.sandbox.setFaults({ slow: 1500 });
  await client.tap("LoginView", "btn_server");
  const { regionList, serverList } = (await client.screen("ServerListView")).ui.content.ui;
  await client.wait(0.5);
  await client.tap(regionList.getItem(regionList.numItems - 1)!);
  serverList.scrollToView(serverList.numItems - 1);
  const place = serverList.scrollPane!.posY;
  // Without this check, a list too short to scroll would stay at 0 and pass the comparison below
  // for nothing.
  expect(place).toBeGreaterThan(0);
  // Twice the delay of 1.5 seconds, so the reloaded list has certainly had time to replace the old
  // one.
  await client.wait(3);
  expect(serverList.scrollPane!.posY).toBe(place);
});

test("a player who enters while the servers are down is told why it takes so long, and gets in when they are back", async () => {
  const { client } = await startFresh();
  await client.screen("LoginNoticeView");
  client.sandbox.setFaults({ gone: true });
  client.expectError("the login was not checked");
  await tapEnter();
  const { ui } = await client.screen("TransitionView");
  await client.until(() => ui.title.text.includes("网络较慢"));
  // The player waits on the progress screen for another minute. After that, the same attempt must
  // succeed, without a new tap.
  await client.wait(60);
  client.sandbox.setFaults({ gone: false });
  await client.screen("MainUIView");
});

test("the notices open even if the first request for them is lost", async () => {
  let isLost = false;
  const request: Host["request"] = async (httpRequest) => {
    if (isLost || !httpRequest.address.includes("game_notice")) return sendToServers(httpRequest);
    // Set before the error is thrown, so just the first request for notices is lost and the next
    // one passes.
    isLost = true;
    throw new Error("cut off");
  };
  const { client } = await startFresh({ device: { request } });
  await client.screen("LoginNoticeView");
  // Shows that a request really was lost; otherwise the test would say nothing about trying again.
  expect(isLost).toBe(true);
});

test("notices and a server list that arrive late don't open in the game", async () => {
  // Holds the functions that let the delayed requests go on. Notices and the server list wait
  // here, but "get_recommend_server" doesn't match the pattern, because it doesn't end in
  // "get_server". So the player gets a server and can enter.
  const late: (() => void)[] = [];
  const request: Host["request"] = async (httpRequest) => {
    if (/game_notice|get_server$/.test(httpRequest.address))
      await new Promise<void>((resolve) => late.push(resolve));
    return sendToServers(httpRequest);
  };
  const { client } = await startFresh({ device: { request } });
  await client.screen("LoginView");
  await client.until(() => late.length > 0);
  await client.tap("LoginView", "btn_server");
  await tapEnter();
  // Released when the player has already tapped "enter", so the replies arrive on the way into the
  // game, where neither notices nor the server list may open any more.
  for (const release of late) release();
  await client.screen("MainUIView");
  await client.wait(1);
  expect(client.visibleViews().filter((name) => /Login|Server/.test(name))).toEqual([]);
});

/** As on a slow connection. */
async function enterWithoutCode() {
  const { client } = await startFresh();
  const { registerBundles } = await import("../src/main/bundles");
  const { GameMain } = await import("../src/GamePackage/GameMain");
  // Does nothing until the client asks for the game's code; then the function that completes the
  // loading takes its place. It must therefore be read after the wait below, as the return does.
  // Read earlier, it would be this empty one, and the code would never finish loading.
  let finishLoading = () => {};
  registerBundles({ GamePackage: () => new Promise<void>((resolve) => (finishLoading = resolve)) });
  await tapEnter();
  const { LoginUtil } = await import("#login");
  // At this point everything but the game's code is ready.
  await client.until(() => LoginUtil.TransitionModel.isCanInGame);
  return { client, finishLoading, entering: vi.spyOn(GameMain.prototype, "onUILoaded") };
}

test("a player who waits only for the game's code enters when it has loaded", async () => {
  const { client, finishLoading, entering } = await enterWithoutCode();
  finishLoading();
  await client.screen("MainUIView");
  // Leaves time for a second entry, which the count below would show.
  await client.wait(1);
  expect(entering).toHaveBeenCalledOnce();
});

test("a player who was sent back to the login stays there when the game's code has loaded, and can enter again", async () => {
  const { client, finishLoading } = await enterWithoutCode();
  // The restart of the servers throws the player out while the code is still loading. After the
  // alert has been confirmed, the login screen is open again, and only then does the code arrive.
  await client.restartServers();
  await client.tap((await nextAlert()).name, "okBtn");
  await client.wait(1);
  finishLoading();
  // An entry that was still pending from the first attempt would begin in this time.
  await client.wait(6);
  // No progress screen and no main screen: the old attempt is over, and the player has to tap
  // again.
  expect(client.visibleViews()).toEqual(["LoginView"]);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
});

test("notices that are still loading when the player enters don't open in the game", async () => {
  const { memoryStore } = await import("#host");
  // The first visit fills this storage, so the second one needs neither consent nor account name
  // and a single tap leads into the game.
  const storage = memoryStore();
  const { client: first } = await startFresh({ device: { storage } });
  await tapEnter();
  await first.screen("MainUIView");

  const held: (() => void)[] = [];
  let isSlow = false;
  const request: Host["request"] = async (httpRequest) => {
    const isFile = httpRequest.address.includes("/GameAssets/");
    // The files of the start pass. From the request for a recommended server on, further files are
    // held back, among them what the window with notices needs.
    if (isSlow && isFile) await new Promise<void>((resolve) => held.push(resolve));
    isSlow ||= httpRequest.address.endsWith("get_recommend_server");
    return sendToServers(httpRequest);
  };
  const { client: again } = await startFresh({ device: { storage, request } });
  const { ViewManager } = await import("#core");
  // getView returns something other than false as soon as the window is being opened, even if it
  // can't be seen yet. That is the moment this test needs.
  await again.until(() => ViewManager.getView("LoginNoticeView") !== false);
  await again.tap("LoginView", "enterGame.btn_begin");
  // Must come before the release: otherwise the game's own files would be held back too, with
  // nobody left to release them.
  isSlow = false;
  for (const release of held) release();
  await again.screen("MainUIView");
  await again.wait(1);
  expect(again.visibleViews()).not.toContain("LoginNoticeView");
});

test('the "back" key closes windows over the login screen, but not the screen itself', async () => {
  const { client } = await startFresh();
  const { Dispatcher } = await import("#core");
  await client.screen("LoginNoticeView");
  await client.close("LoginNoticeView");
  const { accountPanel, secrectHint } = (await client.screen("LoginView")).ui;
  await client.tap("LoginView", "btnList.1");
  // This event does what the device's "back" key does. It closes the account panel here and the
  // question for consent below, although both are parts of the login screen and not windows of
  // their own.
  Dispatcher.dispatchEvent("Close_Top_View");
  expect(accountPanel.visible).toBe(false);
  await client.tap("LoginView", "enterGame.btn_begin");
  Dispatcher.dispatchEvent("Close_Top_View");
  expect(secrectHint.visible).toBe(false);
  await client.tap("LoginView", "btnList.0");
  await client.screen("LoginNoticeView");
  // The first press closes the notices. The login screen must survive the other presses, which
  // lead to a tip that another press leaves the game.
  for (let times = 0; times < 3; times++) {
    Dispatcher.dispatchEvent("Close_Top_View");
    await client.wait(1);
  }
  expect(client.visibleViews()).toEqual(["LoginView", "RollTipsView0"]);
  expect(client.text()).toContain("再按一次返回，离开游戏");
});

test('a press of the "back" key on the progress screen asks once whether to leave, not again on the home screen', async () => {
  const { client } = await startFresh();
  const { SDKUtil } = await import("#login");
  const { ViewManager } = await import("#core");
  // Replaces the real exit, so that the calls can be counted and the client goes on.
  const leave = vi.spyOn(SDKUtil, "exitGameBySdk").mockReturnValue();
  onTestFinished(() => leave.mockRestore());
  await tapEnter();
  await client.screen("TransitionView");
  ViewManager.goBack();
  await client.screen("MainUIView");
  // A press that was kept for the home screen would ask a second time within this second, and the
  // count would be two.
  await client.wait(1);
  expect(leave).toHaveBeenCalledOnce();
});

test("the developers' network test is switched off whenever the login screen opens", async () => {
  const { client } = await startFresh();
  const { LoginUtil } = await import("#login");
  const { Dispatcher, ViewManager } = await import("#core");
  const { globals } = await import("../src/main/globals");
  // The switch's label, the login's protocol and the global flag for the socket must change
  // together, so they are compared together.
  const state = (text: string) => [text, LoginUtil.LoginModel._loginType, globals.__NET_TEST__];
  await client.screen("LoginNoticeView");
  await client.close("LoginNoticeView");
  const showSwitch = async () => {
    const { accountPanel } = (await client.screen("LoginView")).ui;
    await client.tap("LoginView", "btnList.1");
    // The switch lies in a part of the panel that is for developers, and this page makes it
    // appear.
    accountPanel.setPages({ developer: "yes" });
    return accountPanel.ui.developerPart.ui.btn_net;
  };
  const before = await showSwitch();
  await client.tap(before);
  expect(state(before.text)).toEqual(["Https", "wss", true]);
  // The screen is closed and opened again as the client itself does it. The label is then read
  // from the new screen, so it can't be a leftover of the old one.
  ViewManager.close("LoginView");
  Dispatcher.dispatchEvent("login_showLoginView");
  expect(state((await showSwitch()).text)).toEqual(["Http", "ws", false]);
});

test("an outdated client shows both versions and restarts", async () => {
  const restart = vi.fn();
  // The version 7 is the one the server asks for, as the alert's text shows; the client's own
  // number stays as it is and is therefore the wrong one.
  const { client } = await startFresh({ clientVersion: 7, device: { restart } });
  await tapEnter();
  const { name, text } = await nextAlert();
  expect(text).toContain("客户端版本：202406133 服务器版本：7");
  await client.tap(name, "okBtn");
  expect(restart).toHaveBeenCalledOnce();
});

test("if the game server doesn't reply, the player returns to the login, and the next try succeeds", async () => {
  const restart = vi.fn();
  const { client } = await startFresh({ device: { restart } });
  const { NetWork } = await import("#net");
  // Just the first connection is swallowed, so the client waits in vain and gives up. The second
  // tap reaches the real server.
  const connect = vi.spyOn(NetWork.getInstance, "connect").mockImplementationOnce(() => {});
  const { login } = await tapEnter();
  expect(connect).toHaveBeenCalledOnce();
  const { name, text } = await nextAlert();
  expect(text).toBe("网络中断，请重新登陆");
  expect(client.visibleViews()).not.toContain("TransitionView");
  await client.tap(name, "okBtn");
  // Here the player can simply log in again, so the alert's button leads back to the login without
  // restarting the client.
  expect(restart).not.toHaveBeenCalled();
  await client.wait(1);
  expect(login.ui.enterGame.visible).toBe(true);
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
});

test("a login on another device ends the game on the first one, which restarts once the player has read why", async () => {
  const restart = vi.fn();
  const { client } = await startFresh({ device: { restart } });
  await tapEnter();
  await client.screen("MainUIView");
  const { GameClient } = await import("../sandbox/servers/testClient");
  // The same account logs in a second time, through a client that has no screens, as another
  // device would.
  await new GameClient(client.sandbox).enter("yun");
  const { name, text } = await nextAlert();
  expect(text).toContain("另一地方登录");
  await client.wait(5);
  // After five seconds the alert is still open over the login screen and nothing has restarted.
  // The restart waits for the tap, or the player would never learn the reason.
  expect([client.visibleViews(), restart.mock.calls]).toEqual([["LoginView", name], []]);
  await client.tap(name, "okBtn");
  expect(restart).toHaveBeenCalledOnce();
});

test.each([
  [4, "爆满", "请选择新服体验"],
  [7, "维护", "正在维护中"],
  [20, "待开", "即将开放"],
])("server %i (%s) refuses new players and says why", async (id, status, reason) => {
  const { client } = await startFresh();
  const { login, model } = await tapEnter("");
  const { PHPUtil } = await import("#net");
  // The wait isn't awaited: it keeps the client's time running beside the request, and the promise
  // ends when the list has arrived.
  await new Promise((onSuccess) => {
    PHPUtil.getServerList({ onSuccess });
    void client.wait(2);
  });
  login.ui.accountPanel.visible = false;
  model.setUserName("mo");
  // Chosen through the model and not by a tap in the list, so that the check at "enter" is tested
  // and not the list's own.
  model.qucikChooseSrv(id);
  await client.wait(0.2);
  expect(login.ui.btn_server.ui.txt_status.text).toBe(status);
  await client.tap("LoginView", "enterGame.btn_begin");
  const tip = await client.until(() =>
    client.visibleViews().find((view) => view.startsWith("LoginRollTips")),
  );
  expect(client.text(tip)).toContain(reason);
  // The refusal comes before the client sets out: there is a tip, but no progress screen.
  expect(client.visibleViews()).not.toContain("TransitionView");
});

test("a problem report is sent to customer service, and a double tap shows its reply", async () => {
  const { client } = await startFresh();
  const { ViewManager } = await import("#core");
  await client.screen("LoginView");
  await client.wait(1);
  ViewManager.close("LoginNoticeView");
  ViewManager.open("ServiceCommitView");
  await client.screen("ServiceCommitView");
  const type = (field: string, text: string) =>
    client.type("ServiceCommitView", `com_serviceCommit.${field}` as string, text);
  const send = () => client.tap("ServiceCommitView", "com_serviceCommit.$btn_Commit");
  // The list shows this title shortened to six characters, one emoji and "...". Each emoji takes
  // two UTF-16 units, so a cut that counted units could leave half of one behind.
  await type("$txt_titile", "炉子点不着火🙏🙏");
  // The brackets look like the markup for a text size. They must appear as typed, which is why a
  // backslash is expected before them in the list.
  await type("$txt_content", "[size=99]打不着火");
  await type("$txt_myqq", "12345");
  // The tap beside the form only closes the keyboard.
  await client.tap("ServiceCommitView", "com_serviceCommit.$txt_myphone");
  await client.tap("ServiceCommitView", "blackBg1");
  // This number is refused on the device itself: after the tap on "send", the store is still
  // empty.
  await type("$txt_myphone", "12900000000");
  await send();
  expect(client.sandbox.store.state.feedback).toEqual([]);
  await type("$txt_myphone", "13900000000");
  client.sandbox.setFaults({ gone: true });
  await send();
  await client.until(() => client.text().includes("提交失败"));
  client.sandbox.setFaults({ gone: false });
  // Sent again without typing anything, so the form must have stayed open and filled after the
  // failure. It closes once the report has arrived.
  await send();
  await client.until(() => client.sandbox.store.state.feedback.length === 1);
  await client.until(() => !ViewManager.getView("ServiceCommitView"));

  await client.wait(61);
  ViewManager.open("ServiceCommitView");
  const again = await client.screen("ServiceCommitView");
  await client.tap("ServiceCommitView", "com_serviceCommit.$btn_jindu");
  const list = again.ui.com_serviceCommit.ui.$list_info;
  await client.until(() => list.numItems === 1 && list.getItem(0));
  await client.wait(0.2);
  expect(list.getItem(0)!.ui.txt_title1.text).toBe("炉子点不着火🙏...");
  const reply = list.getItem(0)!.ui.txt_runeSeleName;
  // A function and not a value, because the place of the reply is compared once before the entry
  // unfolds and once after.
  const replyBottom = () => reply.y + reply.height;
  // Folded, the entry ends above the reply's lower edge, so the reply is cut off. After the double
  // tap it must be high enough for all of it.
  expect(list.getItem(0)!.height).toBeLessThan(replyBottom());
  client.tapsTwice = true;
  await client.tap(list.getItem(0)!);
  // Switched off again, since it would double all later taps of this client.
  client.tapsTwice = false;
  expect(list.getItem(0)!.height).toBeGreaterThan(replyBottom());
  expect(list.getItem(0)!.ui.txt_runeName.text).toContain("\\[size=99]打不着火");
  expect(list.getItem(0)!.ui.txt_runeSeleName.text).toContain("来信已经读过");
  // Unfolding the entry also tells the server that the reply has been read.
  await client.until(() => client.sandbox.store.state.feedback[0]!.isRead);
});

test("a report can have one picture, which is sent unchanged and can be removed; other files are refused", async () => {
  const bytes = new Uint8Array(6_000_000);
  bytes.set([0x89, 0x50, 0x4e, 0x47]);
  const unreadable = new Uint8Array(24);
  let file = { type: "text/plain", bytes };
  // The variable is read at each tap, so the test changes the picked file by assigning to it.
  const { client } = await startFresh({ device: { pickPicture: async () => file } });
  const request = vi.spyOn(client.sandbox, "request");
  await client.enter();
  const form = (await client.open("ServiceCommitView")).ui.com_serviceCommit.ui;
  client.expectError(/a picture can't be read/);
  // Two ways to be no picture: a file of the wrong type, and one that calls itself a picture but
  // can't be read. Both get the same message.
  for (const other of [file, { type: "image/heic", bytes: unreadable }]) {
    file = other;
    await client.tap(form.$btn_jietu);
    const { name, text } = await nextAlert();
    expect(text).toBe("文件必须为图片！");
    await client.tap(name, "okBtn");
  }
  file = { type: "image/png", bytes };
  await client.tap(form.$btn_jietu);
  expect(form.$btn_jietu.visible).toBe(false);
  form.$txt_titile.ui.txt_input.typed("炉子");
  form.$txt_content.ui.txt_input.typed("火".repeat(2000));
  form.$txt_myqq.ui.txt_input.typed("12345");
  form.$txt_myphone.ui.txt_input.typed("13900000000");
  // The next request is answered with HTTP status 413, which means that the content is too large.
  // Later requests reach the sandbox again.
  request.mockResolvedValueOnce({ status: 413, body: new Uint8Array() });
  await client.tap(form.$btn_Commit);
  await client.until(() => client.text().includes("图片太大"));
  // What was typed survives the refusal, so the player can remove the picture, or choose it again
  // as below, and send the same report.
  expect(form.$txt_titile.ui.txt_input.text).toBe("炉子");
  await client.tap(form.btn_removePicture);
  expect(form.btn_removePicture.visible).toBe(false);
  await client.tap(form.$btn_jietu);
  await client.until(() => form.btn_removePicture.visible);
  await client.tap(form.$btn_Commit);
  const [{ hasPicture, content }] = client.sandbox.store.state.feedback;
  // The character 火 takes three bytes in UTF-8 and so nine characters when percent-encoded. The
  // 2000 typed ones would need 18,000; to stay below 7000, at most 777 of them can be left.
  expect([hasPicture, encodeURIComponent(content).length < 7000]).toEqual([true, true]);
  // Compares the array itself and not its content, so a picture that was packed again or copied
  // would fail.
  expect(request.mock.calls.some(([{ body }]) => body === bytes)).toBe(true);
});

test.each([
  ["GameNoticeView", "game_notice"],
  ["LoginServiceView", ".txt"],
] as const)("%s shows a message if its text can't be loaded", async (view, source) => {
  const request: Host["request"] = async (httpRequest) => {
    // Just the one source fails; all else is answered, so the window itself opens and has to
    // explain why it is empty.
    if (httpRequest.address.endsWith(source)) throw new Error("cut off");
    return sendToServers(httpRequest);
  };
  const { client } = await startFresh({ device: { request }, tolerated: [/cut off|\.txt/] });
  await client.enter();
  await client.open(view);
  await client.until(() => client.text(view).includes("暂时取不到内容"));
});

test("back at the login screen, the player can choose another server", async () => {
  const { client } = await startFresh();
  await client.enter("yun");
  await client.goToLogin();
  await client.tap("LoginView", "btn_server");
  await client.screen("ServerListView");
  await client.tap("ServerListView", "content.regionList.3");
  await client.tap("ServerListView", "content.serverList.4");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
  // The same account now has a hero on each of the two servers: the recommended one, 19, and the
  // chosen one, 5.
  expect(client.sandbox.store.state.players.map(({ serverId }) => serverId)).toEqual([19, 5]);
});

test("after another account was typed, its own server is found", async () => {
  const { client } = await startFresh();
  await client.enter("yun");
  await client.goToLogin();
  await client.tap("LoginView", "btn_server");
  await client.tap("ServerListView", "content.regionList.3");
  await client.tap("ServerListView", "content.serverList.4");
  const { txt_chosenName } = (await client.screen("LoginView")).ui.btn_server.ui;
  // Makes sure that the choice was made for "yun", so that the label's change to server 19 below
  // really comes from typing "mo".
  expect(txt_chosenName.text).toBe("5服-观澜");
  await client.tap("LoginView", "btnList.1");
  await client.type("LoginView", "accountPanel.frame.username", "mo");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  await client.until(() => txt_chosenName.text === "19服-烟波");
  await client.wait(1);
  // Choosing an account doesn't enter the game.
  expect(client.visibleViews()).not.toContain("TransitionView");
});

test("a hero whose account a phone's keyboard capitalised is found by the name as typed, unless that has its own", async () => {
  const { client } = await startFresh();
  for (const account of ["Yun", "mo", "Mo", "Everything1"]) await client.enter(account);
  const { LoginUtil } = await import("#login");
  // "yun" leads to "Yun", since no account is spelled as typed. "mo" stays, because it exists
  // beside "Mo". "everything1" isn't led to "Everything1" but becomes an account of its own, the
  // fifth in the list at the end.
  for (const [typed, found] of [
    ["yun", "Yun"],
    ["mo", "mo"],
    ["everything1", "everything1"],
  ] as const) {
    await client.goToLogin();
    await client.tap("LoginView", "btnList.1");
    await client.type("LoginView", "accountPanel.frame.username", typed);
    await client.tap("LoginView", "accountPanel.frame.okBtn");
    await client.tap("LoginView", "enterGame.btn_begin");
    await client.screen("MainUIView");
    expect(LoginUtil.LoginModel.getUserName()).toBe(found);
  }
  const accounts = client.sandbox.store.state.players.map(({ account }) => account);
  expect(accounts).toEqual(["Yun", "mo", "Mo", "Everything1", "everything1"]);
});

test('on a new device, a quick tap on "enter" after typing an account still leads to its hero', async () => {
  // The servers' state is shared, but not the device's storage: the second client knows nothing of
  // "Yun", while the servers do.
  const state = join(temporaryFolder(), "state.json");
  const before = await startFresh({ state });
  await before.client.enter("Yun");
  const { client } = await startFresh({ state });
  await client.screen("LoginNoticeView");
  await client.close("LoginNoticeView");
  await client.tap("LoginView", "btn_agree");
  // With slow replies, the tap on "enter" comes before the server has said which account fits the
  // typed name. A client that didn't wait for this would create a second hero, "yun".
  client.sandbox.setFaults({ slow: 1500 });
  await client.tap("LoginView", "btnList.1");
  await client.type("LoginView", "accountPanel.frame.username", "yun");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
  expect(client.sandbox.store.state.players.map(({ account }) => account)).toEqual(["Yun"]);
});

test("after another account was typed, the first one's problem reports are hidden", async () => {
  const { client } = await startFresh();
  await client.enter("yun");
  const { LoginUtil } = await import("#login");
  const report = { contact: "12345", phone: "13900000000", title: "炉子", content: "打不着火" };
  // Sent through the model, because the form has its own test above.
  LoginUtil.ServiceCommitModel.feedBack(report, () => {});
  await client.wait(1);
  await client.goToLogin();
  await client.tap("LoginView", "btnList.2");
  await client.until(() => LoginUtil.ServiceCommitModel.feedbackList.length === 1);
  await client.close("ServiceCommitView");
  await client.tap("LoginView", "btnList.1");
  await client.type("LoginView", "accountPanel.frame.username", "mo");
  await client.tap("LoginView", "accountPanel.frame.okBtn");
  // The reply for the new account is still on its way when the window is read. So the old list
  // must vanish with the change of accounts, and not when the new one arrives.
  client.sandbox.setFaults({ slow: 1000 });
  await client.tap("LoginView", "btnList.2");
  await client.tap("ServiceCommitView", "com_serviceCommit.$btn_jindu");
  expect(client.text("ServiceCommitView")).toContain("还没有提交过问题");
});

test("the server list begins with the player's own servers, and shows only uploaded portraits", async () => {
  const { client } = await startFresh({ tolerated: ["portraits."] });
  const { PHPUtil } = await import("#net");
  await client.screen("LoginView");
  // The account has no character yet. The list that is shown later must contain the character all the same.
  PHPUtil.getServerList();
  await client.enter("yun");
  const { ModelManager } = await import("#game");
  // The values "0" and "-1" name no uploaded picture, so the portrait stays hidden; a file name
  // shows it.
  for (const [head, isShown] of [
    ["0", false],
    ["-1", false],
    ["me.jpg", true],
  ] as const) {
    ModelManager.PlayerModel.head = head;
    // The server list comes from the backend, so the changed portrait has to be sent there before
    // the list is opened.
    PHPUtil.updatePlayer();
    await client.wait(1.5);
    const { serverList } = (await client.open("ServerListView", { isFromSetting: true })).ui.content.ui;
    await client.wait(0.5);
    const [own, ...others] = serverList.getRows();
    // The hero appears in one row, and no other follows it.
    expect(others).toEqual([]);
    expect([own!.pageOf("c1"), own!.ui.role.visible]).toEqual(["Logged", isShown]);
    await client.close("ServerListView");
  }
});

/**
 * Stands for any method of the storage, and throws as browsers do when a page may not use it.
 */
const refuse = () => {
  throw new Error("not here");
};

test.each([
  ["is forbidden", { getItem: refuse, setItem: refuse, removeItem: refuse }],
  ["is full", { getItem: () => null, setItem: refuse, removeItem() {} }],
])("the game works on a device whose storage %s", async (_case, storage) => {
  const { client } = await startFresh({ device: { storage } });
  // Reaching the main screen is the whole test: an error from the storage that isn't caught would
  // end the login.
  await client.enter();
});

// The first four are valid JSON of the wrong shape: a number, an empty list, a wrong field and
// wrong values deeper inside. The last can't be parsed at all.
test.each([
  "5",
  "[]",
  '{"serverList":7}',
  '{"serverVersion":9,"serverList":{"1":[null]},"username":[1]}',
  "{",
])("stored data such as %s is ignored", async (text) => {
  const storage = (await import("#host")).memoryStore();
  // All three entries get the same text, so each reader meets each kind of damage.
  for (const key of ["server_list", "last_login_user_info", "last_sel_server"])
    storage.setItem(`login_${key}_test`, text);
  const { client } = await startFresh({ device: { storage } });
  const read = vi.spyOn(storage, "getItem");
  await client.enter();
  // Guards the test itself: if the client used other keys, it wouldn't see the damaged data, and
  // the test would pass for nothing.
  expect(read).toHaveBeenCalledWith("login_last_sel_server_test");
  expect(client.sandbox.store.state.players.map(({ serverId }) => serverId)).toEqual([19]);
});

test("the login screen opens again if another screen has closed it, because there is no other way into the game", async () => {
  const { client } = await startFresh();
  await client.enter("oneHour");
  await client.goToLogin();
  // This screen takes the login's place. Without a way back to it, the player could do nothing but
  // restart.
  await client.open("MainUICopyView");
  await client.screen("LoginView");
  await client.enter();
});

async function enterAlmost() {
  const { client } = await startFresh();
  const { ViewManager } = await import("#core");
  await tapEnter();
  // Waits until the main screen's view exists, not until it can be seen, because the tests that
  // use this need the moment in between.
  await client.until(() => ViewManager.getView("MainUIView"));
  await client.wait(0.5);
  return client;
}

test("a short loss of the connection just before the main screen opens doesn't keep the player out", async () => {
  const client = await enterAlmost();
  client.sandbox.game.disconnectAll();
  // The answer "home" alone means that the main screen opened and that no alert had to be tapped
  // away.
  expect(await enterAndReadAlerts(client, 2)).toEqual(["home"]);
});

test("if the connection is lost for long just before the main screen opens, the player can return to the login screen", async () => {
  const client = await enterAlmost();
  await loseConnection(client);
  expect(await enterAndReadAlerts(client, 3)).toEqual(["home"]);
});

test("if the servers end just before the main screen opens, the player sees a message and can log in again", async () => {
  const client = await enterAlmost();
  await client.restartServers();
  const { name, text } = await nextAlert();
  await client.wait(2);
  // The alert lies over the login screen, and nothing of the half-opened game is left.
  expect([text, client.visibleViews()]).toEqual(["网络中断，请重新登陆", ["LoginView", name]]);
  await client.tap(name, "okBtn");
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.screen("MainUIView");
});

const HOUR = 3600;

/** Returns the alerts' texts, followed by "home" if the home screen has opened in time. */
async function enterAndReadAlerts(client: Client, taps: number) {
  const { ViewManager } = await import("#core");
  const read: string[] = [];
  // Each round waits five seconds and then does one thing: it stops at home, taps an alert away or
  // taps "enter". So the parameter limits the rounds, and a round in which nothing can be tapped
  // counts as well.
  for (let tap = 0; tap < taps; tap++) {
    await client.wait(5);
    // Both are checked, because the main screen's view may exist while the login screen is still
    // open.
    if (ViewManager.getView("MainUIView") && !ViewManager.getView("LoginView")) return [...read, "home"];
    const alert = client.visibleViews().find((name) => name.startsWith("AlerSystView"));
    if (alert) {
      read.push(client.text(alert, "label"));
      await client.tap(alert, "okBtn");
      // What the alert's button sets off gets the next round's five seconds before anything else
      // is tapped.
      continue;
    }
    // Notices may have opened over the login screen and would cover the button.
    ViewManager.close("LoginNoticeView");
    await client.wait(0.5);
    if (client.isSeen("LoginView", "enterGame")) await client.tap("LoginView", "enterGame.btn_begin");
  }
  return read;
}

test("after a day away the player is told once that the connection was lost, and can log in again", async () => {
  const { client } = await startFresh();
  await client.enter("yun");
  client.sandbox.game.disconnectAll();
  // The connection is lost first and the day passes afterwards, as on a device that sleeps. One
  // alert is expected for all that time, and then the way home.
  await client.skip(25 * HOUR);
  expect(await enterAndReadAlerts(client, 6)).toEqual(["网络中断，请重新登陆", "home"]);
});

test("a mini-game that slept for a day restarts, because its SDK logs in only once per start", async () => {
  const restart = vi.fn();
  const started = await startMiniGame({ restart });
  await agree(started);
  await started.client.screen("MainUIView");
  await started.client.wait(5);
  started.client.sandbox.game.disconnectAll();
  await started.client.skip(25 * HOUR);
  // The result is ignored, because the faked restart doesn't end the client and it may go on in
  // several ways. That a restart was asked for is what counts, once or more.
  await enterAndReadAlerts(started.client, 10);
  expect(restart).toHaveBeenCalled();
});

test("a maintenance notice opens at every start, even if muted; a player who waits for its end can enter", async () => {
  // Read anew for each reply, so assigning another value later ends the maintenance for a client
  // that is already running.
  let health = 4;
  const { memoryStore } = await import("#host");
  const request: Host["request"] = async (httpRequest) => {
    const response = await sendToServers(httpRequest);
    if (!httpRequest.address.endsWith("get_recommend_server")) return response;
    // The reply is JSON packed with zlib. It is unpacked, given the other value and packed again,
    // so the client reads it like any real reply.
    const reply = JSON.parse(strFromU8(unzlibSync(response.body)));
    Object.assign(reply.data.serverInfo, { health });
    return { ...response, body: zlibSync(strToU8(JSON.stringify(reply))) };
  };
  const device = { storage: memoryStore(), request };
  const { client: first } = await startFresh({ device });
  await first.screen("LoginNoticeView");
  // Mutes the notices on this device. The second start uses the same storage, and its notices open
  // all the same.
  await first.tap("LoginNoticeView", "noticeWin.checkBox");
  const { client } = await startFresh({ device });
  await client.screen("LoginNoticeView");
  await tapEnter();
  // One round during the maintenance brings neither an alert nor the home screen: the player stays
  // at the login.
  expect(await enterAndReadAlerts(client, 1)).toEqual([]);
  health = 2;
  expect(await enterAndReadAlerts(client, 8)).toEqual(["home"]);
});

test("a device that caches no files shows the login screen again after ten minutes of play and three without servers", async () => {
  // The pattern matches any message that isn't empty, because without servers files fail to load
  // in many places, and this test is about the screen alone.
  const { client } = await startFresh({ tolerated: [/./] });
  await client.enter("yun");
  await client.wait(600, 0.25);
  // The 180 seconds are the three minutes without servers. The login screen must then open with
  // what the client still has in memory.
  await loseConnection(client, undefined, 180);
  await client.screen("LoginView");
});
