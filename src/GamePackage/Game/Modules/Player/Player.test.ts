/*
 * Checks the player's data and what the client does with the server's pushes: money, combat power,
 * rewards, statistics, new days, notices, appearances and pictures. Many tests send a push through
 * the dispatcher with `push`, as if the server had sent it, and then look at the resulting events,
 * calls, texts or windows. Where the client merges or delays something, the test waits a little
 * longer than that delay. Spies are undone after each test.
 */
import { md5 } from "js-md5";
import { afterEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher } from "#core";
import {
  Alert,
  AppearanceState,
  AppearanceType,
  DynamicConfigData,
  GamePlayType,
  GameResType,
  ModelManager,
  MoneyType,
  PlayerHeadUtil,
  RedManager,
  RollTips,
  StatType,
} from "#game";
import { type Host, host, SdkOperation, setHost } from "#host";
import { AgentConfiger, SDKUtil } from "#login";
import { PHPUtil } from "#net";
import { DAY, playing } from "../../../../../tests/client";
import { settings } from "../../../../settings";

const client = playing("tenMinutes");
const gold = (amount: string) => ({ type: GameResType.Money, code: MoneyType.Gold, amount });
/**
 * The type parameter ties the body to the push's name, so a body of the wrong shape doesn't
 * compile.
 */
const push = <Name extends keyof Pushes>(name: Name, body: Pushes[Name]) =>
  Dispatcher.dispatchEvent<string>(name, body);
afterEach(() => vi.restoreAllMocks());

/**
 * Collects the arguments of each later dispatch, without the event's name. The returned array
 * keeps growing, so a test can look at it again after more steps.
 */
function recordArguments(event: string) {
  const calls: unknown[][] = [];
  Dispatcher.addEventListener(event, (_event, ...args) => calls.push(args), { name: "test" });
  return calls;
}

describe("costs that the player can or can't pay", () => {
  test("prices with more digits than a number can hold are compared exactly, and only the first one that the player can't pay is reported", async () => {
    const { PlayerModel } = ModelManager;
    const tip = vi.spyOn(PlayerModel, "tipItem").mockImplementation(() => {});
    // These amounts have 21 digits, but a number is exact only to about 16. As numbers, the two
    // prices below would be equal, and the one that is too high by 1 would seem payable.
    PlayerModel.updateMoney(MoneyType.Gold, "100000000000000000001");
    const [exact, tooMuch] = [gold("100000000000000000001"), gold("100000000000000000002")];
    const pills = { type: GameResType.Item, code: DynamicConfigData.t_HeroConst[0].item, amount: 1e6 };
    // Without any costs there is nothing to lack, so the answer is true.
    expect([PlayerModel.isCostEnough([exact]), PlayerModel.isCostEnough()]).toEqual([true, true]);
    expect(PlayerModel.canPay([tooMuch])).toBe(false);
    expect(PlayerModel.isCostEnough([exact, pills, tooMuch])).toBe(false);
    // `exact` can be paid and is passed over, the million pills are the first that can't, and
    // `tooMuch` after them isn't reported. The single call also shows that `canPay` answers
    // without a tip.
    expect(tip.mock.calls).toEqual([[pills]]);
  });

  test("if the player can't pay, a window shows where to get more, or only a toast appears", async () => {
    // With `true` only a toast appears; without it, the call below opens the window.
    ModelManager.PlayerModel.tipItem(gold("5"), true);
    await client.wait(0.5);
    expect(client.text()).toContain("金币数量不足");
    ModelManager.PlayerModel.tipItem(gold("5"));
    await client.screen("ItemNotEnoughView");
    await client.goHome();
  });

  test("several money updates in a row cause one event with all changes and the last reason", async () => {
    const changes = recordArguments("money_change");
    // Repeats the amount that the player already has, so this currency must be missing from the
    // reported changes.
    const same = { type: MoneyType.Talent, amount: String(client.money("Talent")) };
    push("Money_Update", { moneyUpdateInfo: [{ type: MoneyType.Gold, amount: "7" }, same], updateCode: 1 });
    // Short enough for the second push to arrive before the event of the first one is sent; the
    // later wait of 0.3 seconds lets the event go out.
    await client.wait(0.05);
    push("Money_Update", { moneyUpdateInfo: [{ type: MoneyType.Diamond, amount: "8" }], updateCode: 2 });
    await client.wait(0.3);
    expect(changes).toEqual([[{ [MoneyType.Gold]: true, [MoneyType.Diamond]: true }, 2]]);
  });
});

test("a higher combat power is shown once for several purchases in a row, and reported to the backend when it gets another digit", async () => {
  await client.comeBack();
  const { PlayerRoleModel: model } = ModelManager;
  const popup = vi.spyOn(RollTips, "showPlayerAddFightPointNew").mockReturnValue(true);
  const report = vi.spyOn(PHPUtil, "updatePlayer").mockImplementation(() => {});
  const start = model.combat;
  const setPower = (combat: string) => push("Role_UpdateAttr", { attrs: model.attrsValue, combat });
  // Appending a digit makes the power longer by one: 1234 becomes 12340. The later values, 12341
  // to 12345, have that same length, so a single report to the backend is expected.
  const longer = `${start}0`;
  for (const combat of [longer, `${start}1`]) {
    model.hideCombatView();
    setPower(combat);
  }
  expect(popup).not.toHaveBeenCalled();
  model.hideCombatView(1);
  model.setIsPauseShowCombat(true);
  setPower(`${start}2`);
  setPower(`${start}3`);
  model.setIsPauseShowCombat(false);
  model.hideCombatView();
  setPower(`${start}4`);
  setPower(`${start}5`);
  // For a start of 1234, the steps shown are 1234 to 12341, 12341 to 12343 and 12343 to 12345.
  // Each begins where the last one ended, and 12340, 12342 and 12344 are never shown by
  // themselves.
  expect(popup.mock.calls).toEqual([
    [start, `${start}1`],
    [`${start}1`, `${start}3`],
    [`${start}3`, `${start}5`],
  ]);
  expect(report).toHaveBeenCalledOnce();
});

test("the server's push decides whether rewards are shown in a window, as a toast, later, or not at all", async () => {
  const [popup, toast] = [vi.spyOn(RollTips, "showReward"), vi.spyOn(RollTips, "show")];
  const reward = [{ type: GameResType.Money, code: MoneyType.Diamond, amount: 3 }];
  // Asks for a window, but this type is dropped unless `ParkingMainView` is being shown, so
  // neither a window nor a toast may follow.
  push("Agent_PostGameRewardRes", { show: 1, type: GamePlayType.Parking, reward });
  push("Agent_PostGameRewardRes", { show: 2, reward });
  // With 0 the reward is held back until `show_gameReward` asks for this type.
  push("Agent_PostGameRewardRes", { show: 0, type: GamePlayType.Duty, reward });
  expect(popup).not.toHaveBeenCalled();
  expect(toast.mock.calls).toEqual([["获得元宝 x 3"]]);
  Dispatcher.dispatchEvent("show_gameReward", { gamePlayType: GamePlayType.Duty });
  await client.screen("AwardShowView");
  await client.comeBack();
});

test("rewards that arrive while a promotion is being celebrated are shown after it, one by one and only once", async () => {
  // While this window is open, rewards are held back even though their pushes ask for a window at
  // once.
  await client.open("MainTaskUpgradeView", { level: 4 });
  // One reward has a type and two have none: closing the window must release them all, in the
  // order of their arrival.
  for (const [amount, type] of [[31], [32, GamePlayType.Tower], [33]]) {
    const reward = [{ type: GameResType.Money, code: MoneyType.Gold, amount }];
    push("Agent_PostGameRewardRes", { show: 1, type, reward });
  }
  expect(client.isSeen("AwardShowView")).toBe(false);
  await client.close("MainTaskUpgradeView");
  for (const amount of ["31", "32", "33"]) {
    await client.screen("AwardShowView");
    expect(client.texts("AwardShowView")).toContain(amount);
    await client.tap("AwardShowView", "awardPanel.btn_ok");
  }
  // Everything has been released by now, so asking once more must show nothing.
  Dispatcher.dispatchEvent("show_gameReward");
  expect(client.isSeen("AwardShowView")).toBe(false);
});

test("only the first purchase is tracked as the first one", () => {
  const [track, paid] = [vi.spyOn(SDKUtil, "eventTrack"), vi.spyOn(SDKUtil, "payReport")];
  // The pushes carry the total so far: going from 600 to 1800 is a second purchase of 1200, and
  // that difference is what `payReport` must get.
  for (const value of [600, 1800]) push("Stat_Update", { type: StatType.ChargeRmb, value });
  expect(track.mock.calls).toEqual([["complete_first_recharge"]]);
  expect(paid.mock.calls).toEqual([[600], [1200]]);
});

test("the second day is tracked once, and the city found at the first login is kept", async () => {
  const track = vi.spyOn(SDKUtil, "eventTrack");
  const lookUp = vi.spyOn(PHPUtil, "checkIp");
  await client.comeBack(DAY);
  // A second login on the same day must not track the day again.
  await client.comeBack();
  expect(track.mock.calls).toEqual([["complete_2_day"]]);
  const { province, cityId } = ModelManager.PlayerModel;
  expect(DynamicConfigData.t_provinces[province][cityId].city).toBe("上海");
  expect(lookUp).not.toHaveBeenCalled();
});

test("a reconnect doesn't count as entering the game, and starts a new day only if there is one", async () => {
  // `map` also passes an index and the array, which `recordArguments` ignores.
  const [games, days] = ["public_enterGame", "public_firstEnterGameToday"].map(recordArguments);
  const finish = async () => {
    push("Login_PlayerDataFinished", {});
    // Outlasts the 0.1 seconds by which the controller delays the event for a new day.
    await client.wait(0.3);
    return [games.length, days.length];
  };
  // The client is already in the game and has already stored today's date, so neither event may
  // come. After the skipped day only the second one does.
  expect(await finish()).toEqual([0, 0]);
  await client.skip(DAY);
  expect(await finish()).toEqual([0, 1]);
});

test("if the server's clock jumps to another day, the client follows within seconds", async () => {
  const { ServerTimeModel } = ModelManager;
  const before = ServerTimeModel.getServerTimeMS();
  const days = recordArguments("serverTime_crossDay");
  await client.command("ServerSpeedup", 2, 0, 20 * 60);
  await client.wait(4);
  // Milliseconds divided by 3,600,000 are hours, so a jump of 1200 minutes gives 20. Two decimals
  // allow a difference of 0.005 hours, or 18 seconds, which leaves room for the wait of 4 seconds.
  expect((ServerTimeModel.getServerTimeMS() - before) / 3_600_000).toBeCloseTo(20, 2);
  expect(days).toHaveLength(1);
});

test("a notice that the server sends several times opens only one window", async () => {
  const alert = vi.spyOn(Alert, "show");
  for (let times = 0; times < 3; times++) push("Player_TipsNotify", { code: 3 });
  // Alerts are delayed by one second and merged by their text, so by now the three pushes must
  // have led to a single call.
  await client.wait(1.5);
  expect(alert.mock.calls).toEqual([["服务器即将维护，请尽快下线"]]);
  await client.close("AlertView");
});

test("an item that unlocks an outfit shows a red dot; after that the outfit counts as new until it is worn", async () => {
  const { PlayerModel } = ModelManager;
  const { Fashion } = AppearanceType;
  const { id, itemId = 0, spine } = DynamicConfigData.AppearanceActive[Fashion][1];
  // Returns the outfit's state, the dot of the outfit itself, which means that it can be paid for,
  // and the dot of its kind, which here means that something is new. The wait lets replies and
  // pushes arrive first.
  const seen = async () => {
    await client.wait(0.5);
    const dots = ([`V_Fashion_${id}`, `V_Fashion_ACTIVE_${Fashion}`] as const).map(
      (key) => !!RedManager.getTips(key),
    );
    return [PlayerModel.getAppearanceState(id, Fashion), ...dots];
  };
  await client.give(itemId);
  expect(await seen()).toEqual([AppearanceState.Locked, true, false]);
  PlayerModel.reqFashionLevelup(id);
  expect(await seen()).toEqual([AppearanceState.Owned, false, true]);
  PlayerModel.reqFashionableWear(id);
  expect(await seen()).toEqual([AppearanceState.Worn, false, false]);
  expect(PlayerModel.currentSpine()).toBe(spine);
  // Taking the outfit off must not make it new again, because wearing it has cleared that mark.
  PlayerModel.reqFashionableWear();
  expect(await seen()).toEqual([AppearanceState.Owned, false, false]);
});

test("the sex can only be changed after choosing another one", async () => {
  await client.open("SexEditView");
  await client.tap("SexEditView", "sexlist.2");
  // The second tap on the same entry takes the choice back, so confirming must ask for one.
  await client.tap("SexEditView", "sexlist.2");
  await client.tap("SexEditView", "sureBtn");
  expect(client.text()).toContain("请选择性别");
  await client.tap("SexEditView", "sexlist.2");
  await client.tap("SexEditView", "sureBtn");
  expect(ModelManager.PlayerModel).toMatchObject({ sex: 3, modifySexTimes: 1 });
  await client.open("SexEditView");
  expect(client.text("SexEditView", "costItem.txt_num")).toContain("200");
  // Nothing was tapped after reopening, so this confirms the sex that the player already has,
  // which is refused.
  await client.tap("SexEditView", "sureBtn");
  expect(client.text()).toContain("请选择不同性别");
});

// In the expected paths, `~` is replaced by `PlayerHeadPath`. A missing head and "0" lead to the
// same default icon. File names are escaped, so that a slash, question mark or hash stays part of
// the name: "../x?y#z" becomes "..%2Fx%3Fy%23z".
test.each([
  [undefined, "Icon/head/10006.png"],
  ["0", "Icon/head/10006.png"],
  [-1, "Icon/head/10002.png"],
  ["ab12.jpg", "~ab12.jpg"],
  ["../x?y#z", "~..%2Fx%3Fy%23z"],
])("the picture of a player whose `head` is %s is at %s", (head, path) =>
  expect(PlayerHeadUtil.getUserHead(head)).toBe(path.replace("~", AgentConfiger.PlayerHeadPath)),
);

test.each([
  ["was uploaded", 200],
  ["is found to be stored already", 409],
])("a platform's avatar becomes the player's picture only after it %s", async (_case, stored) => {
  const device = host;
  const avatar = `https://avatars.example/${stored}`;
  const uploads: string[] = [];
  // The first upload is refused with this status. Later the test assigns `stored`, which the
  // request function below picks up because it reads the variable at each call.
  let status = 403;
  const request: Host["request"] = async (options) => {
    if (options.address === avatar) return { status: 200, body: Uint8Array.of(1, 2, 3) };
    // Only the avatar and the storage are answered here; all other requests still go to the real
    // host.
    if (!options.address.startsWith("https://storage.example/")) return device.request(options);
    uploads.push(options.address);
    return { status, body: new Uint8Array() };
  };
  setHost({ ...device, kind: "wechat", request });
  // The host is replaced by `setHost` and not by a spy, so `restoreAllMocks` wouldn't bring it
  // back.
  onTestFinished(() => setHost(device));
  const storage = {
    address: "https://storage.example/",
    region: "r",
    bucket: "b",
    accessId: "i",
    secret: "s",
  };
  vi.spyOn(settings, "portraitStorage", "get").mockReturnValue(storage);
  vi.spyOn(SDKUtil, "getPlayerWxInfo").mockImplementation((callback) =>
    callback({ name: "阿青", head: avatar }),
  );
  PlayerHeadUtil.init();

  client.expectError(/could not be stored/);
  const before = ModelManager.PlayerModel.head;
  PlayerHeadUtil.getWechatHead();
  await client.wait(1);
  expect(ModelManager.PlayerModel.head).toBe(before);
  status = stored;
  PlayerHeadUtil.getWechatHead();
  await client.wait(1);
  // The file is named after the hash of the avatar's address, not of its content, so the same
  // address leads to the same name. The upload's path is the region, the bucket and this name.
  const head = `${md5(avatar)}.jpg`;
  expect(ModelManager.PlayerModel).toMatchObject({ username: "阿青", head });
  expect(uploads.at(-1)).toBe(`https://storage.example/r/b/${head}`);
});

test("the report of a new character says when the server was opened", async () => {
  const opened: number[] = [];
  // Reads the opening time at the moment of the report. Reading it only after the login would also
  // pass if the time were set too late.
  vi.spyOn(SDKUtil, "recordRoleInfo").mockImplementation((operation) => {
    if (operation === SdkOperation.SDK_RECORD_CREATE_ROLE)
      opened.push(ModelManager.ServerTimeModel.getOpenDateTime());
  });
  await client.enter("freshComer");
  expect(opened).toEqual([ModelManager.ServerTimeModel.getOpenDateTime()]);
});
