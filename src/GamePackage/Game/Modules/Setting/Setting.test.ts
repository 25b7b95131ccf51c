/*
 * Drives the settings windows as a player would, by taps and typing, against a sandboxed server,
 * and checks what is shown, stored and applied. The tests share one client, which enters anew
 * before each of them. Faults are produced in two ways: the sandbox slows replies down, or a spy
 * replaces a call of the host or of the network. Stored settings are read straight from the
 * device's storage, so that a change held only in the model can't pass for a saved one.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { FileCacheManager, SoundManager, ViewManager } from "#core";
import { DynamicConfigData, ModelManager, RollTips } from "#game";
import { host } from "#host";
import { LoginDesc } from "#login";
import { NetWork } from "#net";
import { playing } from "../../../../../tests/client";
import { LoadingConfig } from "../../../../LoadingPackage/LoadingConfig";

const client = playing("oneHour");

/**
 * Uses the key and flags with which SettingModel saves. The default "{}" keeps JSON.parse from
 * throwing while nothing is stored.
 */
const stored = () => JSON.parse(FileCacheManager.getStringForKey("game_setting", "{}", false, true));
/**
 * getView gives false for a window that isn't open, hence the comparison with false itself.
 */
const isOpen = (name: keyof Views) => ViewManager.getView(name) !== false;

beforeEach(() => client.enterNew("oneHour"));

test("opening the settings changes no volume; changed switches keep their state when the window is opened again", async () => {
  // Unequal volumes that differ from the defaults of 100 and 60, so a window that resets or swaps
  // them on opening is noticed.
  ModelManager.SettingModel.data.sound = { 1: 35, 2: 60 };
  await client.open("GameSettingView");
  await client.close("GameSettingView");
  await client.open("PlayerSettingView", { index: 2 });
  await client.tap("PlayerSettingView", "sysSettingView.switch_soundEff.toggle");
  await client.tap("PlayerSettingView", "sysSettingView.switch_power.toggle");
  await client.close("PlayerSettingView");
  // Music is still 35, so only the effects switch had an influence: it took 60 to 0. The power
  // switch stored sd as 0, which means that power saving is on.
  expect(stored()).toMatchObject({ sound: { 1: 35, 2: 0 }, sd: 0 });
  await client.comeBack();
  expect([SoundManager.bgMusicVolume, SoundManager.soundVolume]).toEqual([35, 0]);
  expect(ViewManager.openPowerSaveMode).toBe(true);
});

test("the sound tab changes volumes at once, the other tab shows them, and closing the window saves them", async () => {
  await client.open("PlayerSettingView", { index: 2 });
  await client.tap("PlayerSettingView", "sysSettingView.btn_more");
  await client.tap("SettingView", "tabBar.1");
  // The default button sets both volumes to 60; the tap on the second row's slider then changes
  // the effects alone to 50.
  await client.tap("SoundSettingView", "$btn_def");
  await client.tap("SoundSettingView", "$soundList.1.slider");
  expect([SoundManager.bgMusicVolume, SoundManager.soundVolume]).toEqual([60, 50]);
  await client.tap("SettingView", "tabBar.0");
  const effects = () => client.text("GameSettingView", "sheet.$soundSetting2.slider.num");
  expect(effects()).toBe("50");
  await client.tap("GameSettingView", "sheet.switch_soundEff.toggle");
  expect(effects()).toBe("0");
  // This tap raises the volume from 0 again, so the next toggle must count as switching off and
  // lead back to 0. A switch that kept its old state would turn the sound on instead.
  await client.tap("GameSettingView", "sheet.$soundSetting2.slider");
  await client.tap("GameSettingView", "sheet.switch_soundEff.toggle");
  expect([effects(), SoundManager.soundVolume]).toEqual(["0", 0]);
  await client.tap("GameSettingView", "sheet.$soundSetting2.slider");
  await client.tap("SettingView", "frame.closeButton");
  // The settings are saved when the window exits, so the store is read a moment after the tap.
  await client.wait(1);
  expect(stored().sound).toEqual({ 1: 60, 2: 50 });
});

test("services that the operators have disabled are hidden, and the remaining agreement buttons close the gap", async () => {
  // LoadingConfig is shared by all tests in this file, so the real version data is put back even
  // if an expectation fails.
  const record = LoadingConfig.getVerData;
  onTestFinished(() => void (LoadingConfig.getVerData = record));
  // Once "extend" exists, an offer that it doesn't list counts as disabled. Only the user
  // agreement is left, and the children's button goes too because it depends on the privacy offer.
  LoadingConfig.getVerData = record && { ...record, extend: { userAgreement: "1" } };
  const { ui } = await client.open("PlayerSettingView", { index: 2 });
  const { btn_screet, btn_agreement, btn_children } = ui.sysSettingView.ui;
  const hidden = [btn_screet, btn_children, ui.roleSettingView.ui.btncode];
  expect(hidden.some(({ visible }) => visible)).toBe(false);
  // The hidden privacy button takes no step, so the user agreement stands at its place.
  expect(btn_agreement.x).toBe(btn_screet.x);
  await client.tap(btn_agreement);
  const { $noticeList: lines } = (await client.screen("LoginServiceView")).ui.reader.ui;
  await client.until(() => lines.numItems > 0);
  // Slow replies leave a moment in which the second tab is chosen but its text hasn't arrived. The
  // list must be empty then, and fill later.
  client.sandbox.setFaults({ slow: 800 }, 1000);
  await client.tap("LoginServiceView", "reader.list_change.1");
  expect(lines.numItems, "lines of the first agreement below the second one's tab").toBe(0);
  await client.until(() => lines.numItems > 0);
  await client.close("LoginServiceView");
});

test("the hidden support button reacts only to the tenth and the eleventh tap", async () => {
  const copy = vi.spyOn(host, "copyText").mockResolvedValue(true);
  const copies = [];
  await client.open("PlayerSettingView");
  for (let tap = 1; tap <= 12; tap++) {
    await client.tap("PlayerSettingView", "loader_log");
    copies.push(copy.mock.calls.length);
  }
  // The slice begins with the ninth tap: no copy yet, one after the tenth, two after the eleventh,
  // and still two after the twelfth.
  expect(copies.slice(8)).toEqual([0, 1, 2, 2]);
});

test("the player reads whether the id was copied", async () => {
  const { PlayerController_desc6: copied } = DynamicConfigData.Desc;
  await client.open("GameSettingView");
  for (const [isCopied, toast] of [
    [true, copied],
    [false, LoginDesc.login_notCopied],
  ] as const) {
    vi.spyOn(host, "copyText").mockResolvedValue(isCopied);
    await client.tap("GameSettingView", "sheet.btn_copy");
    expect(client.text()).toContain(toast);
  }
});

test("renaming refuses invalid and unchanged names, and costs diamonds after the free changes are used up", async () => {
  async function rename(name: string) {
    // A refused name leaves the window open, so it is opened only when needed.
    if (!isOpen("NameEditView")) await client.tap("PlayerSettingView", "roleSettingView.btn_editname");
    await client.type("NameEditView", "edittext.txt_input", name);
    await client.tap("NameEditView", "Btn");
    await client.wait(1);
  }
  await client.open("PlayerSettingView");
  const diamonds = client.money("Diamond");
  // None of these names may use up a free change; otherwise the diamonds would already fall in the
  // loop below.
  for (const [name, toast] of [
    ["", "名字不能为空"],
    [ModelManager.PlayerModel.username, "请输入新的昵称"],
    // Phone keyboards add a space after a suggested word.
    [`${ModelManager.PlayerModel.username} `, "请输入新的昵称"],
  ]) {
    await rename(name);
    expect(client.text()).toContain(toast);
  }
  // Two changes are free. The third, below, costs 200 diamonds.
  for (const name of ["青崖", "青崖客"]) await rename(name);
  expect(client.money("Diamond")).toBe(diamonds);
  await rename("青崖老人");
  expect(client.money("Diamond")).toBe(diamonds - 200);
  expect(client.text("PlayerSettingView", "roleSettingView.txtname")).toBe("青崖老人");
  // A bot's name is certain to be taken. After the refusal the window must still offer the typed
  // name for editing.
  const [{ name: taken }] = client.onServer((player) => player.realm.players.filter(({ isBot }) => isBot));
  await rename(taken);
  expect((await client.screen("NameEditView")).ui.edittext.ui.txt_input.text).toBe(taken);
});

test("an emoji in a new name counts as one character", async () => {
  // Six characters, but a JavaScript length of 7, because the emoji takes two UTF-16 units.
  const name = "月下小狐狸🦊";
  await client.open("NameEditView");
  await client.type("NameEditView", "edittext.txt_input", name);
  await client.tap("NameEditView", "Btn");
  await client.wait(1);
  expect(ModelManager.PlayerModel.username).toBe(name);
});

test("after the platform's name has used up the free change of name, the name window shows the price", async () => {
  const { PlayerModel } = ModelManager;
  await client.open("NameEditView");
  // This uses the first free change; the platform's name below uses the second, so no free one is
  // left.
  await client.type("NameEditView", "edittext.txt_input", "青崖");
  await client.tap("NameEditView", "Btn");
  await client.wait(1);
  PlayerModel.reqPlatformIdentity("阿青", `${"0".repeat(32)}.jpg`);
  await client.until(() => PlayerModel.username === "阿青", "the platform's name");
  const { view } = await client.open("NameEditView");
  expect(view.pageOf("freeCtrl")).toBe("paid");
});

test("a gift code sends its gift once, by mail, and can't be used again after a server restart", async () => {
  async function redeem(code: string) {
    if (!isOpen("ActivationCodeView")) await client.open("ActivationCodeView");
    await client.type("ActivationCodeView", "txt_input.txt_input", code);
    await client.tap("ActivationCodeView", "btn_exchange");
    await client.wait(1);
    return client.text();
  }
  // match gives null when there is no such mail, so the result is then undefined and not 0.
  const gifts = async () =>
    JSON.stringify(await client.request("Mail_GetMail", { page: 1 })).match(/兑换码礼包/g)?.length;
  // Every plain JavaScript object inherits a property of this name, so a careless lookup in a
  // table of codes would find something.
  expect(await redeem("constructor")).toContain("兑换码无效");
  // The leading space and the lower case must not matter. After the restart the same code in
  // capitals must count as used.
  expect(await redeem(" jianghu")).toContain("兑换成功");
  expect(isOpen("ActivationCodeView")).toBe(false);
  await client.restart();
  expect(await redeem("JIANGHU")).toContain("已经使用过");
  expect(await gifts()).toBe(1);
});

test.each([
  [2, "礼包会通过邮件发放"],
  [1, "兑换成功"],
])("if the reply to a gift code comes too late %d times, the player reads %s", async (times, text) => {
  await client.open("ActivationCodeView");
  await client.type("ActivationCodeView", "txt_input.txt_input", "KAILU888");
  // Taken before the spy replaces it, so that the mock can still send a real request.
  const { request } = host;
  const requests = vi.spyOn(host, "request");
  for (let i = 0; i < times; i++)
    requests.mockImplementationOnce(async (httpRequest) => {
      // With one late reply the server does receive the code and only its answer is lost. The next
      // attempt must then report success, not a code that was already used. With two, neither
      // request reaches the server.
      if (times === 1) await request(httpRequest);
      throw new DOMException("", "TimeoutError");
    });
  const toasts = vi.spyOn(RollTips, "show");
  await client.tap("ActivationCodeView", "btn_exchange");
  await client.wait(1);
  // Exactly one toast: the failed attempt in between must stay unseen by the player.
  expect(toasts.mock.calls).toEqual([[expect.stringContaining(text)]]);
  vi.restoreAllMocks();
});

test("on a slow connection each gift code gets its own reply, and the news loads when it is opened again", async () => {
  client.sandbox.setFaults({ slow: 800 }, 4000);
  const toasts = vi.spyOn(RollTips, "show");
  await client.open("ActivationCodeView");
  // The second code is sent while the reply to the first is still under way. Both names are also
  // inherited object properties, and both must be refused.
  for (const code of ["constructor", "prototype"]) {
    await client.type("ActivationCodeView", "txt_input.txt_input", code);
    await client.tap("ActivationCodeView", "btn_exchange");
  }
  await client.wait(1.5);
  expect(toasts.mock.calls).toEqual([["兑换码无效"], ["兑换码无效"]]);

  // Closes the news before its reply can arrive. The abandoned request must not leave the error
  // text in the window that is opened next.
  await client.open("GameNoticeView");
  await client.close("GameNoticeView");
  await client.open("GameNoticeView");
  await client.wait(1.5);
  expect(client.text("GameNoticeView")).not.toContain("暂时取不到内容");
  await client.goHome();
});

test("a scene mode is applied only after the player has selected one", async () => {
  await client.open("SceneModeSettingView");
  // Without a selection the window only shows a hint and stays open, which the next two taps rely
  // on.
  await client.tap("SceneModeSettingView", "btn_enter");
  await client.tap("SceneModeSettingView", "com_view.loader_1");
  await client.tap("SceneModeSettingView", "btn_enter");
  // The first picture stands for scene 0. A new record has 1, so 0 can only come from the
  // selection.
  expect(stored().scene).toBe(0);
});

test("if a new name can't be sent, the window opens again with it", async () => {
  await client.open("NameEditView");
  await client.type("NameEditView", "edittext.txt_input", "青崖");
  // Fails one send through its last callback, as if the message had never left; later calls go
  // through again.
  vi.spyOn(NetWork, "send").mockImplementationOnce((_name, _body, _onOk, _onErr, onFail) => {
    onFail?.();
    return 0;
  });
  await client.tap("NameEditView", "Btn");
  await client.wait(1);
  expect(client.text("NameEditView", "edittext")).toContain("青崖");
});

test("a changed setting is stored while its window is still open, because choosing another server there restarts the client", async () => {
  await client.open("GameSettingView");
  await client.tap("GameSettingView", "sheet.switch_blink.toggle");
  await client.tap("GameSettingView", "sheet.$soundSetting1.btn_back");
  await client.wait(0.5);
  // Compares the whole record before the window closes, so saving on exit can't be what makes this
  // pass.
  expect(stored()).toEqual(ModelManager.SettingModel.data);
  await client.close("GameSettingView");
});
