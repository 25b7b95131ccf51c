/*
 * Plays the home screen through one shared `client`: tests tap, send server commands or dispatch
 * events, wait, and then read what the views show. After each test the mocks are restored and the
 * player is led home. Whatever else a test changes, such as the stage size, the battle speed or
 * the list of home buttons, it registers for undoing with `onTestFinished`. Waiting times matter,
 * because many expectations depend on timers in the code under test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { CacheManager, Dispatcher, SpineObj, UIPackageManager, ViewManager } from "#core";
import {
  ChatTypeI,
  DynamicConfigData,
  FightAttrType,
  type HomeButton,
  homeButtons,
  IconFlyUtil,
  ModelManager,
  ModuleId,
  MoneyType,
  RecordType,
  RedManager,
  serverTime,
  startGuide,
  UpdateCode,
} from "#game";
import { SDKUtil } from "#login";
import { UIPackage } from "#uikit";
import { opensAt } from "../../../../../sandbox/balance";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { stage } from "../../../../main/stage";
import { BattleConfigure } from "../Battle/Const/BattleConfigure";
import { meetBoss } from "../Chapter/testing";
import { IdleHints } from "./IdleHints";

const client = playing("oneHour");
const home = () => client.screen("MainUIView");

afterEach(async () => {
  vi.restoreAllMocks();
  await client.goHome();
});

/**
 * Edits `homeButtons` for the length of one test. The array is changed in place because the client
 * holds the same imported array, and the event makes the home screen draw it again.
 */
function changeHomeButtons(change: () => void) {
  const before = [...homeButtons];
  const applyChange = (how: () => void) => {
    how();
    Dispatcher.dispatchEvent("mainui_updateMutualActBtns", false);
  };
  // Registered before the change is applied, so the old list also comes back if `change` throws or
  // a later expectation fails.
  onTestFinished(() => applyChange(() => homeButtons.splice(0, homeButtons.length, ...before)));
  applyChange(change);
}

test("the top bar follows the player's currencies and level, and shows names without interpreting markup", async () => {
  const { MainUIAvatar: avatar } = (await home()).ui;
  // Gives only the difference, so the balance ends at 9999 whatever it was before: with 9000
  // diamonds, 999 are added.
  await client.give("Diamond", 9999 - Number(client.money("Diamond")));
  await client.wait(0.5);
  expect(avatar.ui.money2.ui.txt_money2.text).toBe("9999");
  await client.command("RoleLevel", 57);
  expect(avatar.ui.txt_lv.text).toBe("Lv.57");
  // The name looks like a size tag. It must come out letter for letter, both here and in the text
  // read below.
  ModelManager.PlayerModel.username = "[size=90]大";
  Dispatcher.dispatchEvent("player_updateName");
  expect(client.text("MainUIView", "MainUIAvatar.txt_name")).toBe("[size=90]大");
});

test("after login the home screen's top bar and bottom bar slide in from the edges, but not after closing a window", async () => {
  const { ui } = await client.comeBack();
  // Screen positions of the top bar and of the bottom bar's list, read again at each call.
  const places = () =>
    [ui.MainUIAvatar, ui.mainBottom.ui.list_mainBtns].map((part) => part.localToGlobal().y);
  // Read straight after the return, while both bars are still at the start of their slide.
  const [head, bar] = places();
  await client.wait(0.5);
  const settled = places();
  // The top bar starts higher than its final place and the bottom bar lower, so both differences
  // are positive when the bars come from outside. Each must exceed 50 px.
  expect([settled[0] - head, bar - settled[1]].every((distance) => distance > 50)).toBe(true);
  await client.open("TerritoryView");
  await client.goHome();
  // Read without waiting after `goHome`: a slide that started again would show here as a different
  // position.
  expect(places()).toEqual(settled);
});

test("the home screen stays open if the connection is lost just after the login screen has closed", async () => {
  await client.comeBack();
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true }, 2000);
  await client.wait(10);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

test("the bottom bar moves into the opened page, and a second tap, closing the page or the back key leads home", async () => {
  const bar = (await home()).ui.mainBottom;
  const button = bar.ui.list_mainBtns.getRows()[3];
  // The name of the window that holds the bar, whether the button is marked as chosen, and whether
  // the home screen can be seen.
  const state = () => [bar.parent?.parent?.name, button.pageOf("chooseCtrl"), client.isSeen("MainUIView")];
  const returnActions = [
    () => client.tap(button),
    () => client.close("TerritoryView"),
    () => Dispatcher.dispatchEvent("Close_Top_View"),
  ];
  // Each way back is tried on a page that was opened anew, because the previous round ended on the
  // home screen.
  for (const goBack of returnActions) {
    await client.tap(button);
    await client.screen("TerritoryView");
    expect(state()).toEqual(["TerritoryView", "yes", false]);
    await goBack();
    await client.wait(0.5);
    expect(state()).toEqual(["MainUIView", "no", true]);
  }
});

test("the bottom bar stays at the bottom of the screen when the device is rotated, on every page", async () => {
  const bar = (await home()).ui.mainBottom;
  onTestFinished(() => stage.fit(720, 1280));
  const places = [];
  for (const page of ["MainUIView", "TerritoryView"] as const) {
    if (page === "TerritoryView") await client.tap(bar.ui.list_mainBtns.getRows()[3]);
    const { view } = await client.screen(page);
    for (const height of [1600, 1280]) {
      stage.fit(720, height);
      // Gap between the lower edge of the view and that of the bar, whose bottom is converted into
      // the view's coordinates. Zero means they touch.
      places.push(view!.height - bar.localToObject({ x: 0, y: bar.height }, view!).y);
    }
  }
  // Two pages at two heights each.
  expect(places).toEqual([0, 0, 0, 0]);
});

test("on a tall screen, the ground below the fight is there when the loading screen closes", async () => {
  const chapter = DynamicConfigData.t_Chapter[ModelManager.ChapterModel.ChapterId];
  const { map } = DynamicConfigData.t_fight[chapter.monsterFight];
  const hasGround = () => Boolean(CacheManager.get(`Map/${map}_ground.png`, "texture"));
  // The real method is kept before it is replaced. Calling `Dispatcher.dispatchEvent` inside the
  // mock would call the mock again without end.
  const { dispatchEvent } = Dispatcher;
  const found: boolean[] = [];
  vi.spyOn(Dispatcher, "dispatchEvent").mockImplementation((event, ...args) => {
    // Looks at the cache at the very moment of the event. A check after the wait below could find
    // a texture that arrived too late.
    if (event === "TransitionDegree_close") found.push(hasGround());
    return Reflect.apply(dispatchEvent, Dispatcher, [event, ...args]);
  });
  await client.goToLogin();
  onTestFinished(() => stage.fit(720, 1280));
  // Set before entering the game, so the tall screen already applies while things are loaded.
  stage.fit(720, 1560);
  await client.enter();
  await client.until(() => found.length > 0, "the end of the loading screen");
  expect(found[0]).toBe(true);
});

test("a page of the bottom bar stays open until the next one has loaded, and after several quick taps the last one counts", async () => {
  const buttons = (await home()).ui.mainBottom.ui.list_mainBtns.getRows();
  await client.tap(buttons[0]);
  await client.screen("PlayerMainView");
  // Clicked without waiting, so the next line sees the moment in which the new page is requested
  // but not yet there.
  buttons[5].fireClick();
  expect(client.visibleViews()).toEqual(["PlayerMainView"]);
  // A second choice while the page of button 5 is still loading. That page must not turn up
  // afterwards.
  buttons[1].fireClick();
  await client.wait(1);
  expect(client.visibleViews()).toEqual(["PetMainPageView"]);
  // The page left behind and the one that was overtaken must both be gone, not merely covered by
  // the current page.
  expect(["PlayerMainView", "SummonMainView"].filter((name) => ViewManager.isShow(name))).toEqual([]);
  expect(buttons.map((button) => button.pageOf("chooseCtrl")).indexOf("yes")).toBe(1);

  // The package of the page that was closed before it was built isn't kept for ever.
  UIPackageManager.clearUnusedAssets(true);
  expect(UIPackage.getByName("Summon")).toBe(null);
});

test("the bottom bar's locked pages say when they are unlocked", async () => {
  await client.tap("MainUIView", "mainBottom.list_mainBtns.4");
  expect(client.text()).toContain(`第${opensAt.guild}关`);
  await client.open("TerritoryView");
  const states = (["btn_pata", "btn_xiulian", "btn_midao"] as const).map((place) =>
    client.find("TerritoryView", `cmp.${place}`).pageOf("state"),
  );
  expect(states).toEqual(["open", "locked", "locked"]);
  await client.tap("TerritoryView", "cmp.btn_xiulian");
  expect(client.text()).toContain(`第${opensAt.research}关`);
});

test("home buttons fill their grid from below, count down, and fold away behind one red dot", async () => {
  const area = (await home()).ui.MainUIMutual;
  const tapped: string[] = [];
  // Modules with this flag can be folded away. Their buttons would take up cells of the grid and
  // spoil the expected layout.
  const isFolding = (id: number) => DynamicConfigData.t_module[id]?.shrinkAndExtend === 1;
  const now = serverTime();
  // Chosen for the three formats of the countdown: days with hours, hours with minutes (245 s are
  // 4 minutes and 5 seconds), and minutes with seconds (247 s are 04:07).
  const ends: Record<string, number> = {
    甲: now + 2 * DAY + 5 * HOUR,
    乙: now + 3 * HOUR + 245,
    丙: now + 247,
  };
  // All four borrow the recharge module's id and so its table row. With equal `iconSort` they keep
  // the order of the list, because sorting is stable.
  const testButtons = [..."甲乙丙丁"].map(
    (name): HomeButton => ({
      id: ModuleId.Recharge.id,
      title: () => name,
      redType: `test_${name}`,
      // 丁 has no end, so its remaining time is far below zero and no countdown is expected for it.
      leftTime: () => (ends[name] ?? 0) - serverTime(),
      onTap: () => tapped.push(name),
    }),
  );
  changeHomeButtons(() => {
    // `splice(0)` empties the list and returns what was in it. Of the folding modules only
    // recharge stays, so the grid holds that button and the four test buttons.
    const others = homeButtons.splice(0).filter(({ id }) => !isFolding(id) || id === ModuleId.Recharge.id);
    homeButtons.push(...others, ...testButtons);
  });
  // Cells that can't be touched are the empty ones and are listed as an empty string.
  const shown = () =>
    area.ui.list_btns
      .getRows()
      .map((row) => (row.touchable ? `${row.text} ${row.ui.txt_time.text}`.trim() : ""));
  // Five buttons need two rows. The first three, 充值, 甲 and 乙, are in the lower row, and 丙 and 丁
  // start the upper one, which leaves one empty cell.
  expect(shown()).toEqual(["丙 04分07秒", "丁", "", "充值", "甲 2天05小时", "乙 03小时04分"]);
  await client.wait(2);
  // Two seconds off 247 leave 245, which is 04:05. One second more is allowed for the moment of
  // the last redraw.
  expect(shown()[0]).toMatch(/^丙 04分0[56]秒$/);
  await client.skip(60); // Simulates a hidden page, in which no frames run.
  await client.wait(2);
  // About 64 of the 247 seconds have passed, which leaves 183, or 03:03. The countdown must follow
  // the clock and not the number of frames.
  expect(shown()[0]).toContain("03分0");
  await client.tap(area.ui.list_btns.getRows()[1]);
  expect(tapped).toEqual(["丁"]);

  // The dot belongs to a button that is about to be folded away, so the shared dot has to stand in
  // for it.
  RedManager.updateValue("test_乙", true);
  await client.tap(area.ui.btn_shrink);
  expect([shown(), RedManager.getTips("MainUI_Buttons_red")]).toEqual([[], true]);
  expect(client.text("MainUIView", "MainUIMutual.list_showMutual")).toContain("每日");
  // Removes the four test buttons, which were added last. With 乙 gone, unfolding must also clear
  // the shared dot.
  homeButtons.splice(-testButtons.length);
  await client.tap(area.ui.btn_extend);
  expect([shown(), RedManager.getTips("MainUI_Buttons_red")]).toEqual([["充值"], false]);
});

test("from the tenth on, home buttons are on a second page, and the arrow that leads there has their red dot", async () => {
  const area = (await home()).ui.MainUIMutual;
  const isFolding = (id: number) => DynamicConfigData.t_module[id]?.shrinkAndExtend;
  const others = homeButtons.filter(({ id }) => !isFolding(id) || id === ModuleId.Recharge.id);
  const testButtons = [..."甲乙丙丁戊己庚辛壬癸"].map(
    (name): HomeButton => ({ id: ModuleId.Recharge.id, title: () => name, redType: `test_${name}` }),
  );
  // Recharge and ten test buttons make eleven for the grid: nine on the first page, and 壬 and 癸 on
  // the second.
  changeHomeButtons(() => homeButtons.splice(0, homeButtons.length, ...others, ...testButtons));
  const shown = () => area.ui.list_btns.getRows().map(({ text }) => text);
  const dot = () => client.isSeen("MainUIView", "MainUIMutual.btn_shrink.img_red.img_red");
  expect([shown().length, dot()]).toEqual([9, false]);
  // 癸 is on the second page, so its dot can be noticed only at the arrow.
  RedManager.updateValue("test_癸", true);
  await client.wait(0.1);
  expect(dot()).toBe(true);
  const pages = [];
  // The first tap turns to the second page, the next one folds the grid away, and the last one
  // unfolds it at the first page.
  for (const arrow of ["btn_shrink", "btn_shrink", "btn_extend"] as const) {
    await client.tap(area.ui[arrow]);
    pages.push(shown().join(""));
  }
  // The first page reads 己庚辛, 丙丁戊, 充值甲乙 from top to bottom, since the rows fill from below.
  expect(pages).toEqual(["壬癸", "", "己庚辛丙丁戊充值甲乙"]);
});

test.each([0, 5])(
  "with %d more home buttons, the boss's health bar and the damage numbers stay below all of them",
  async (more) => {
    const { list_btns: grid } = (await home()).ui.MainUIMutual.ui;
    const button: HomeButton = { id: ModuleId.Recharge.id, title: () => "门" };
    changeHomeButtons(() => homeButtons.push(...Array.from({ length: more }, () => button)));
    const scene = await meetBoss(client);
    // Waits until a monster has come far enough into the picture, because its health bar and
    // numbers are measured where it stands.
    const boss = await client.until(() => scene.battleUtil.monsterQueue.find(({ x }) => x < 640));
    // Hides the imported `stage` for the rest of this test.
    const { BattleScene: stage } = (await home()).ui;
    // The grid's lower edge, converted to the coordinates of `com_battle` by taking off the
    // offsets of the two containers. The positions below are compared in that system.
    const buttonsBottom = grid.y + grid.height - stage.y - stage.ui.com_battle.y;
    // With the fight paused, the two hits below should be the only ones whose numbers are playing.
    // The length check confirms that.
    scene.pause();
    await client.wait(1);
    boss.subHp("1");
    boss.subHp("2", undefined, undefined, undefined, { isCrit: true });
    await client.wait(0.5);
    // Upper edges of the visible texts. The text is centred in its label, so half of the label's
    // spare height is added: a text of 40 in a label of 60 starts 10 lower.
    const tops = scene.flyTexts.flyTextList
      .filter(({ isPlaying }) => isPlaying)
      .map(
        ({ comObj, height }) =>
          comObj.y + comObj.ui.lbl_damage.y + (comObj.ui.lbl_damage.height - height) / 2,
      );
    expect(tops).toHaveLength(2);
    // Larger values are further down, so the smallest one is the highest point. The health bar's
    // `y` has the opposite sign and is negated to be comparable.
    expect(Math.min(...tops, -(boss.hpObj?.y ?? 0))).toBeGreaterThanOrEqual(buttonsBottom);
    scene.resume();
  },
);

test("the preview announces an unlocked feature, gives its reward once, and then shows the next feature", async () => {
  const shownPreview = () => [
    client.text("MainUIView", "MainUIMutual.list_center"),
    RedManager.getTips("V_FUNC_PREVIEW"),
  ];
  // The model's first two entries: the one announced now, and the one that must take its place
  // after the reward.
  const [next, later] = ModelManager.FuncPreviewModel.getSortConfig();
  expect(shownPreview()).toEqual([expect.stringContaining(next.name), false]);
  // Passes exactly the chapters that the first condition asks for, which unlocks the announced
  // feature.
  await client.command("Chapters", next.condition[0].value);
  await client.comeBack();
  await client.wait(0.5);
  expect(shownPreview()).toEqual([expect.stringContaining(next.name), true]);
  const before = client.money("Diamond");
  await client.tap("MainUIView", "MainUIMutual.list_center.0");
  await client.tap("FuncPreviewView", "funcList.0.btn_collect");
  expect(client.money("Diamond")).toBe(before + Number(next.reward[0].amount));
  // The client no longer offers a second reward, so the request is sent directly to show that the
  // server refuses it too.
  await expect(client.request("Preview_BatchGetReward", {})).rejects.toThrow("Preview_AlreadyRewards");
  await client.comeBack();
  expect(shownPreview()).toEqual([expect.stringContaining(later.name), false]);
});

test("on the home screen, only what monsters drop is animated, and only where the player can see it", async () => {
  const flights = vi.spyOn(IconFlyUtil, "flyGold");
  // Changes the gold balance, reports the change with the given reason, and tells whether coins
  // flew. A negative amount is an expense.
  const gain = async (reason: UpdateCode, amount = 10n ** 9n) => {
    const { PlayerModel } = ModelManager;
    // Forgets earlier flights, so that the result is about this change alone.
    flights.mockClear();
    // The balance must be set before the event, which says only which currency changed and not by
    // how much.
    PlayerModel.updateMoney(
      MoneyType.Gold,
      String(BigInt(PlayerModel.getMoneyByType(MoneyType.Gold)) + amount),
    );
    Dispatcher.dispatchEvent("money_change", { [MoneyType.Gold]: true }, reason);
    await client.wait(0.15);
    return flights.mock.calls.length > 0;
  };
  const { Chapter_MonsterCoin: monsters, Mail_GetItem: mail } = UpdateCode;
  // A drop is animated, a mail is not, and neither is a loss, even when the reason is that of a
  // drop.
  expect([await gain(monsters), await gain(mail), await gain(monsters, -(10n ** 9n))]).toEqual([
    true,
    false,
    false,
  ]);
  // The next gain counts although the player still has less than before this purchase.
  await gain(UpdateCode.Research_BuySpeedItem, -(10n ** 9n));
  // One coin is enough. Compared with the balance before the purchase it would still look like a
  // loss.
  expect(await gain(monsters, 1n)).toBe(true);
  await client.open("TerritoryView");
  // The reason is the right one again, but another page now covers the home screen.
  expect(await gain(monsters)).toBe(false);
});

test("the gains of a sale are split among five labels, and the gains of repeated training add up", async () => {
  const { ui } = await home();
  Dispatcher.dispatchEvent("MainUIView_getMoney", { addExp: 12, addGold: 3 });
  const labels = (kind: 1 | 2) =>
    ([1, 2, 3, 4, 5] as const).map((share) => ui[`sell${kind}_${share}`].ui.numText.text).join(" ");
  // 12 / 5 is 2 with 2 left over, so the first two labels get one more. For 3 gold, three labels
  // get 1 and the others 0. The shares add up to the whole gain.
  expect([labels(1), labels(2)]).toEqual(["+3 +3 +2 +2 +2", "+1 +1 +1 +0 +0"]);

  const { win } = ui.attrUpShow.ui;
  // Reports a gain of 10 and returns the text at once, without a wait, as the event is handled
  // synchronously.
  const train = (id: FightAttrType, oldValue: number) => {
    Dispatcher.dispatchEvent("MainUI_AttrUp", {
      id,
      level: 2,
      oldValue,
      value: oldValue + 10,
      pos: { x: 0, y: 700 },
    });
    return win.ui.attrAdd.ui.txt_add.text;
  };
  const { attack, hp } = FightAttrType;
  // The second attack gain is counted from the first old value: 120 - 100 = 20. Another attribute
  // starts again at 10. Centred on x = 0 the panel would stick out to the left, so it is held at
  // 0.
  expect([train(attack, 100), train(attack, 110), train(hp, 500), win.x]).toEqual(["+10", "+20", "+10", 0]);
  // Just longer than the second after which the panel hides and forgets the first gain.
  await client.wait(1.1);
  // `visible` is read before the new gain shows the panel again. Without the forgetting, hp would
  // be counted from 500 and show +20.
  expect([win.visible, train(hp, 510)]).toEqual([false, "+10"]);
  // The usual text for a gain of 10 would be "0", so the fallback divides by 10,000.
  expect(train(FightAttrType.attackSpeed, 10_000)).toBe("+0.001");
});

test("the training panel opens for a guide, and closes when the player goes home or presses back", async () => {
  const leave = vi.spyOn(SDKUtil, "exitGameBySdk").mockReturnValue();
  const isOpen = () => client.isSeen("MainUIView", "trainPanel");
  Dispatcher.dispatchEvent("Attr_Guide_CLick", FightAttrType.attack);
  await client.wait(0.3);
  expect(isOpen()).toBe(true);
  Dispatcher.dispatchEvent("MainUIView_TypeChange", "attr");
  expect(isOpen()).toBe(false);
  await client.tap("MainUIView", "btn_train");
  await client.wait(0.5);
  // The first press only closes the panel. The second finds nothing left to close and asks to
  // leave the game.
  const presses = [1, 2].map(() => {
    Dispatcher.dispatchEvent("Close_Top_View");
    return [isOpen(), leave.mock.calls.length];
  });
  expect(presses).toEqual([
    [false, 0],
    [false, 1],
  ]);
});

// Vitest spreads the outer array over the parameters, so the inner pair arrives as the single
// argument `order`.
test.each([[[1, 2]], [[2, 1]]])(
  "players who are blocked in the order %j both disappear from the chat strip",
  async (order) => {
    for (const playerId of [1, 2]) {
      const fromPlayer = { name: `路人${playerId}`, playerId, serverId: 1 };
      Dispatcher.dispatchEvent("chat_newMsg", { chatType: ChatTypeI.World, content: "卖号", fromPlayer });
      // Gives each message time to reach the strip, as messages in quick succession are reduced to
      // the last one.
      await client.wait(0.6);
    }
    const blocked = new Set<number>();
    // Looks into the set at each call, so adding a player there is enough. The event then makes
    // the strip check again.
    vi.spyOn(ModelManager.ChatModel, "isBlocked").mockImplementation(
      ({ fromPlayer }) => !!fromPlayer && blocked.has(fromPlayer.playerId),
    );
    for (const playerId of order) {
      blocked.add(playerId);
      Dispatcher.dispatchEvent("friend_AddOrDelete");
    }
    // Whoever was blocked first, the strip must not fall back to a message of the other one.
    expect(client.text("MainUIView", "bottomBtnBar")).not.toContain("路人");
  },
);

test("the chat strip shows the last of several quick messages, shortened to fit, and no markup of other players", async () => {
  // The bar's text goes on after the chat message, so everything from " 侠客" on is cut off.
  const strip = () => client.text("MainUIView", "bottomBtnBar").replace(/ 侠客.*/, "");
  const say = (chatType: ChatTypeI, name: string, content: string) =>
    Dispatcher.dispatchEvent("chat_newMsg", {
      chatType,
      content,
      fromPlayer: { name, playerId: 1, serverId: 1 },
    });
  say(ChatTypeI.World, "青岚", "第一句");
  say(ChatTypeI.World, "[size=9]客", "<img/>好");
  // This message and the system's come last but don't belong on the strip, so the second one said
  // is expected there.
  say(ChatTypeI.world2, "云游", "只在本服说");
  say(ChatTypeI.System, "", "维护");
  await client.wait(0.6);
  expect(strip()).toBe("跨服 [size=9]客:<img/>好");
  // A code for an emote, which the strip has to show as its words.
  say(ChatTypeI.World, "青岚", "{/301}");
  await client.wait(0.6);
  expect(strip()).toBe("跨服 青岚:加油！");
  say(ChatTypeI.World, "青岚", "长".repeat(30));
  await client.wait(0.6);
  // Where exactly the text is cut depends on the width of the letters, so five to nine of the
  // thirty are accepted before the dots.
  expect(strip()).toMatch(/^跨服 青岚:长{5,9}\.{3}$/);
});

// The ids 201 and 202 lie on both sides of the last guided task. The last case has a low id but a
// kind of task that gets no hint.
test.each([
  [
    "better equipment available",
    { betterPieceWaits: true, task: { id: 5, recordType: RecordType.PlayerLevel } },
    ["betterEquipClick"],
  ],
  [
    "an early main task",
    { betterPieceWaits: false, task: { id: 201, recordType: RecordType.PlayerLevel } },
    ["taskClick"],
  ],
  [
    "a late main task",
    { betterPieceWaits: false, task: { id: 202, recordType: RecordType.PlayerLevel } },
    [],
  ],
  ["a chapter to win", { betterPieceWaits: false, task: { id: 3, recordType: RecordType.ChapterPass } }, []],
])("an idle player with %s gets a hint at most once", async (_case, situation, guides) => {
  // The home screen raises its own hint, which must not be counted.
  await client.wait(16);
  const raised = recordEvents("guide_open", ({ guideName }) => guideName);
  const hints = new IdleHints();
  hints.check(situation);
  // Shorter than both waiting times, so the second check comes while the first hint is pending and
  // must replace it. Otherwise two would be raised.
  await client.wait(1);
  hints.check(situation);
  // Covers the longer of the two delays, 2 and 15 seconds.
  await client.wait(16);
  expect(raised).toEqual(guides);
});

test("while the training panel is open there is only one hint; the one at the task appears once the training is done", async () => {
  onTestFinished(() => void Dispatcher.dispatchEvent("MainUIView_closeOpenPanel"));
  // The latest training task that may still get a hint. Tasks with a `tag` are those done in the
  // training panel.
  const task = Object.values(DynamicConfigData.t_Task).findLast(({ id, tag }) => tag && id <= 201)!;
  const raised = recordEvents("guide_open", ({ guideName }) => guideName);
  // Opens the panel over the furnace, which makes `situation` leave out an unfinished task with a
  // tag.
  Dispatcher.dispatchEvent("Attr_Guide_CLick", task.tag!);
  await client.command("Task", task.id);
  await client.wait(16);
  expect(raised).not.toContain("taskClick");
  // Raises the attribute to the task's goal. A finished task is no longer left out, so its hint
  // comes although the panel is still open.
  await client.command("RoleAttrLevel", task.tag, task.count);
  await client.wait(16);
  expect(raised).toContain("taskClick");
});

test("the hint at the task is replaced by one at better equipment, and both go when that is equipped", async () => {
  const { taskClick, betterEquipClick } = DynamicConfigData.GuideConfig_module;
  const { GuideModel, EquipModel } = ModelManager;
  // Only the two guides needed here are configured, and the configuration is emptied again at the
  // end.
  GuideModel.guide_AllConfig = { taskClick, betterEquipClick };
  onTestFinished(() => void (GuideModel.guide_AllConfig = {}));
  startGuide("taskClick");
  await client.screen("GuideView");
  await client.command("Equip", 1, 20110);
  await client.until(
    () => GuideModel.IsGuiding() && GuideModel.guideName === "betterEquipClick",
    "the hint at better equipment",
    4,
  );
  // Sells everything that waits in `equipData`, so no better piece is left and the guide has
  // nothing to point at.
  await client.request("Equip_EquipSell", { uuids: [...EquipModel.equipData.keys()] });
  await client.wait(0.2);
  expect(client.isSeen("GuideView")).toBe(false);
});

test("a very fast battle shows fewer effects, until the player turns them on again", async () => {
  const { btn_cut } = (await home()).ui.MainUIMutual.ui.simplifyComp.ui;
  const state = () => [btn_cut.selected, SpineObj.startCutEffect];
  const speed = BattleConfigure.BattleSpeed;
  // Assigning the speed alone tells nobody. The event makes the home screen react to it.
  const setSpeed = (value: number) => {
    BattleConfigure.BattleSpeed = value;
    Dispatcher.dispatchEvent("Battle_Speed_Change");
  };
  onTestFinished(() => setSpeed(speed));
  setSpeed(5);
  // The switch turned itself on because of the speed, without a tap.
  expect(state()).toEqual([true, true]);
  await client.tap(btn_cut);
  expect([...state(), client.text().includes("技能特效已恢复显示")]).toEqual([false, false, true]);
});

test("a player in a window or another battle gets the hint after returning to the home screen", async () => {
  await client.open("TerritoryView");
  const raised = recordEvents("guide_open", ({ guideName }) => guideName);
  new IdleHints().check({ betterPieceWaits: true });
  // The hint comes due after 2 and 4 seconds, finds another window on top both times, and is put
  // off again.
  await client.wait(5);
  expect(raised).toEqual([]);
  await client.goHome();
  // One whole interval of the hint, so a retry must fall into it after the return.
  await client.wait(2);
  expect(raised).toEqual(["betterEquipClick"]);
});

test("of home buttons with the same place only one is shown: an urgent one, or else the first in the table's order", async () => {
  const area = (await home()).ui.MainUIMutual;
  const isFolding = (id: number) => DynamicConfigData.t_module[id]?.shrinkAndExtend;
  const others = homeButtons.filter(({ id }) => !isFolding(id));
  // The buttons' functions read these variables at each call, so a new value counts from the next
  // redraw on.
  let [isRunning, isUrgent] = [true, false];
  const testButtons: HomeButton[] = [
    { id: ModuleId.Bless.id, title: () => "首礼", place: "event", isUrgent: () => isUrgent },
    { id: ModuleId.Recharge.id, title: () => "庆典", place: "event", checkShowFunc: () => isRunning },
    { id: ModuleId.ActivityEnter.id, title: () => "福利" },
  ];
  const shown = () => area.ui.list_btns.getRows().flatMap(({ touchable, text }) => (touchable ? text : []));
  changeHomeButtons(() => homeButtons.splice(0, homeButtons.length, ...others, ...testButtons));
  // 首礼 and 庆典 compete for one place. Neither is urgent, so the table's order decides for 庆典.
  expect(shown()).toEqual(["庆典", "福利"]);
  // 首礼 wins in both cases: first because it is urgent, then because its rival is no longer shown.
  for (const change of [
    { isRunning: true, isUrgent: true },
    { isRunning: false, isUrgent: false },
  ]) {
    // The parentheses are needed, since a line that starts with a brace would be read as a block.
    ({ isRunning, isUrgent } = change);
    Dispatcher.dispatchEvent("mainui_updateMutualActBtns", false);
    expect(shown()).toEqual(["福利", "首礼"]);
  }
});

test("the home button and the red dot of a module closed by the operators disappear at once, and return with it", async () => {
  const area = (await home()).ui.MainUIMutual;
  // Stands in for a dot on the screen and remembers whether it was last switched on or off.
  const dot = { isDisposed: false, isLit: false, setVisible: (isLit: boolean) => void (dot.isLit = isLit) };
  RedManager.register("V_SHOP_VIEW", dot, ModuleId.Recharge.id);
  RedManager.updateValue("V_SHOP_VIEW", true);
  await client.wait(0.5);
  changeHomeButtons(() =>
    homeButtons.splice(0, homeButtons.length, { id: ModuleId.Recharge.id, title: () => "充值" }),
  );
  const shown = () => area.ui.list_btns.getRows().filter(({ touchable }) => touchable).length;
  // Sends the complete list of closed modules. Called without arguments it sends an empty list,
  // which opens them all again.
  const close = async (...idList: number[]) => {
    client.onServer((player) => player.push("Player_CloseClientModule", { idList }));
    await client.wait(0.5);
    return [shown(), dot.isLit];
  };
  expect([shown(), dot.isLit]).toEqual([1, true]);
  expect(await close(ModuleId.Recharge.id)).toEqual([0, false]);
  expect(await close()).toEqual([1, true]);
});

test("closing a window that counts as a page of the bottom bar also deselects the page's button", async () => {
  // Goes past the chapter that unlocks the guild, as a locked page would only show a message.
  await client.command("Chapters", opensAt.guild + 2);
  await client.comeBack(1);
  const buttons = (await home()).ui.mainBottom.ui.list_mainBtns.getRows();
  // Gives -1 when no button is chosen, which is what the end of the test expects.
  const chosen = () => buttons.findIndex((button) => button.pageOf("chooseCtrl") === "yes");
  await client.tap(buttons[4]);
  await client.screen("GuildListView");
  expect(chosen()).toBe(4);
  Dispatcher.dispatchEvent("Close_Top_View");
  await client.wait(1);
  expect(chosen()).toBe(-1);
});
