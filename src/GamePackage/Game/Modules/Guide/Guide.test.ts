/** Most tests run guides of their own, not the real ones. */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher, UiKitUtil } from "#core";
import { later } from "#engine";
import { DynamicConfigData, GameResType, ModelManager, MoneyType, NameConfiger, RollTips } from "#game";
import { NetWork, RPCReq } from "#net";
import { UIRoot } from "#uikit";
import {
  at,
  DONE,
  guide,
  HOME,
  itemOf,
  onPage,
  tap,
  WEAK,
} from "../../../../../sandbox/features/Guide/guideBuilders";
import { closeButtonOf, GRADE } from "../../../../../sandbox/features/Guide/guideTargets";
import { playing } from "../../../../../tests/client";
import type { Guide, GuideRecord } from "./guideTableTypes";
import {
  endFirstGuide,
  enterGuided,
  enterWithOnlyGuide,
  followGuides,
  followHand,
  pointedTarget,
} from "./testing";

/**
 * All tests share this client, so anything a test changes in it must be undone by `beforeEach` or
 * by the test itself.
 */
const client = playing("oneHour");
const model = () => ModelManager.GuideModel;

/**
 * `TRAIN` opens the training panel and `CROSS` closes it. The target of `CROSS` is hidden until
 * the panel is open, so a guide with both needs them in this order.
 */
const TRAIN = tap(at(HOME, "btn_train"), "练功");
const CROSS = tap(at(HOME, "trainPanel/btn_close"), "关上");
const isTrainingOpen = () => client.isSeen("MainUIView", "trainPanel");

/** No guide blocks taps on the home screen. */
const isFree = () =>
  !client.isSeen("GuideView", "loader_lockClick") && !client.isSeen("GuideType2View", "touch0");

/**
 * Adds the guide to the model's table under its name, then requests it like the game does. With
 * `gRepeat` the controller doesn't check whether it has run before, and the model opens it without
 * asking the server, so a test can start the same name repeatedly.
 */
function start(guideName: string, steps: Guide) {
  model().guide_AllConfig[guideName] = steps;
  Dispatcher.dispatchEvent("guide_open", { guideName, guideMode: 2, gRepeat: true });
}
/**
 * All records passed here form a single step. Tests that need several steps call `start` with
 * their own `guide`.
 */
const run = (...records: GuideRecord[]) => start("made", guide(records));

// Spies are removed before the new login, so a stub from the previous test can't affect it.
// `showsGuides` is also reset before entering.
beforeEach(async () => {
  vi.restoreAllMocks();
  client.showsGuides = false;
  await client.enterNew("oneHour");
  await client.stopFighting();
});

test("only the highlighted target can be tapped, and only once", async () => {
  run(TRAIN, CROSS);
  await client.until(() => pointedTarget(client));
  await expect(client.tap("MainUIView", "btnAttrs")).rejects.toThrow("can't be tapped");
  await followHand(client);
  // The panel being open proves that the tap reached the button, and the new target proves that
  // the guide moved on by one record.
  expect([isTrainingOpen(), pointedTarget(client)?.at]).toEqual([true, "关上"]);
  await followHand(client);
  expect([isTrainingOpen(), model().IsGuiding()]).toEqual([false, false]);
});

test("a tap outside the game, in a wide browser window, doesn't close the window that the hand points at", async () => {
  const { stage } = UIRoot.instance;
  await client.open("BagView");
  run(tap(closeButtonOf("BagView"), "关上"));
  await client.until(() => pointedTarget(client));
  // The stage is now wider than it is high, so x = 200 lies beside the game. The touch goes
  // straight to the stage, since there is no node to tap there.
  stage.fit(1280, 720);
  await client.wait(1);
  stage.touches.begin(1, 200, 640);
  stage.touches.end(1, 200, 640);
  await client.wait(1);
  expect(client.visibleViews()).toContain("BagView");
  // The upright size is restored before the hand is followed. The window then closes, which shows
  // that the earlier touch didn't use up the guide's record.
  stage.fit(720, 1280);
  await followHand(client);
  expect(client.visibleViews()).not.toContain("BagView");
});

describe("a guide never blocks the player for long", () => {
  test.each([
    ["its node doesn't exist", at(HOME, "nowhere")],
    ["its node is hidden", at(HOME, "trainPanel/btn_close")],
    ["its window never comes", at("BagView", "frame/closeButton")],
    ["its list is too short", itemOf(HOME, "MainUIMutual/list_fixed", 5)],
  ])("when %s: the screen is usable within two seconds, and the guide continues", async (_case, place) => {
    // The record that can't be reached comes first and `TRAIN` second, so a result with only "练功"
    // shows that the first was passed over and the guide went on.
    run(tap(place), TRAIN);
    await client.wait(0.3);
    // The block must be seen once, or the later check would also pass for a guide that never
    // started. The two waits add up to 0.3 + 1.7 = 2 seconds.
    expect(isFree()).toBe(false);
    await client.wait(1.7);
    expect(isFree()).toBe(true);
    expect(await followGuides(client)).toEqual(["练功"]);
  });

  test("when the target's window opens late: the guide also waits for the page in that window", async () => {
    run(tap(onPage("PlayerMainView", "SkillEquipView", "btn_autoEquip"), "装上"));
    // The window is missing for 2 seconds and then shows another page for 1.5 seconds. The guide
    // has to survive both before its target exists.
    await client.wait(2);
    await client.open("PlayerMainView", { page: "PlayerRoleView" });
    await client.wait(1.5);
    await client.open("PlayerMainView", { page: "SkillEquipView" });
    expect(await followHand(client, 2)).toBe("装上");
  });

  test("when the target is scrolled out of view, before or after the hand appears: the guide ends", async () => {
    await client.open("DailyTaskView");
    const { y } = client.find("DailyTaskView", "win");
    const row = tap(itemOf("DailyTaskView", "win/taskList", 0));
    // The same row is used twice: the first record loses its target while the hand points at it,
    // and the second starts when the row is already out of view.
    run(row, row);
    await client.until(() => pointedTarget(client));
    client.find("DailyTaskView", "win").y = y - 2000;
    await client.wait(2.5);
    expect(isFree()).toBe(true);
    await client.until(() => !model().IsGuiding(), "the guide's end", 5);
  });

  test("when a pop-up opens meanwhile: the guide hides until the pop-up is closed", async () => {
    const popUp = () => RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Gold, amount: 1 }]);
    popUp();
    await client.screen("AwardShowView");
    run(TRAIN);
    // The guide is requested under an open pop-up and must not give up during these thirty
    // seconds. The second pop-up below covers the other order, where the hand is already visible.
    await client.wait(30);
    await client.tap("AwardShowView", "awardPanel.btn_ok");
    await client.until(() => pointedTarget(client), "the hand", 1);
    popUp();
    await client.tap("AwardShowView", "awardPanel.btn_ok");
    await followHand(client, 1);
    expect(isTrainingOpen()).toBe(true);
  });

  test.each(["PowerSavingView", "WorldMapView"] as const)(
    "when %s covers the whole screen for a while: the hand comes back",
    async (view) => {
      run(TRAIN, CROSS);
      await client.until(() => pointedTarget(client));
      await client.open(view);
      await client.wait(2);
      await client.close(view);
      await client.wait(0.5);
      // The name belongs to the first record, so the guide has neither ended nor moved on to
      // `CROSS` while its target was covered.
      expect(pointedTarget(client)?.at).toBe("练功");
    },
  );

  test.each(["DailyTaskView", "SummonMainView"] as const)(
    "when the back key closes the target's window, %s: the guide continues with its next target",
    async (view) => {
      await client.open(view);
      run(tap(at(view, "win/frame/closeButton,frame")), TRAIN);
      await client.until(() => pointedTarget(client));
      // The window disappears without a tap on the guide's target. The first record therefore
      // never counts as followed, and only "练功" is in the result.
      Dispatcher.dispatchEvent("Close_Top_View");
      await client.wait(0.5);
      expect(await followGuides(client)).toEqual(["练功"]);
    },
  );

  test("when the target's window takes long to load: the guide waits", async () => {
    // The real function is taken out before the spy replaces it. Calling `UiKitUtil.loadPackage`
    // inside the stub would call the stub again without end.
    const { loadPackage } = UiKitUtil;
    vi.spyOn(UiKitUtil, "loadPackage").mockImplementation((path, onLoaded) => {
      later(8, () => loadPackage(path, onLoaded));
      // The caller gets a cancel function that does nothing, so the delayed load happens in any
      // case.
      return () => {};
    });
    run(tap(GRADE, "境界"), tap(closeButtonOf("GradeView"), "关上"));
    expect(await followGuides(client)).toEqual(["境界", "关上"]);
  });

  test("when the player is busy in other windows: the guide ends", async () => {
    await client.open("TerritoryView");
    run(TRAIN);
    // The button of `TRAIN` is on the home screen, behind `TerritoryView`, while another window
    // keeps opening and closing. There is no wait after the loop, so the guide must have ended
    // during these rounds.
    for (let i = 0; i < 6; i++) {
      await client.open("BagView");
      await client.close("BagView");
    }
    expect(model().IsGuiding()).toBe(false);
  });

  test("when a record of the guide has an unknown type, a broken command or broken arguments: the next record follows", async () => {
    // Both errors are announced before the guide starts, because they are logged while it runs.
    client.expectError(/the guide's command/);
    client.expectError(/the guide can't open/);
    // The lone "{" at the end of both strings is not complete JSON. The second record is still a
    // usable `TRAIN`, so its tap shows that neither the unknown type nor the broken strings stop
    // the guide.
    run({ type: 9 }, { ...TRAIN, func: "openView#BagView#{", funcType: "1", openView: "1,BagView,{" });
    expect(await followGuides(client)).toEqual(["练功"]);
  });

  test("when the connection is lost at the first tap: the guide continues after the reconnect", async () => {
    await enterGuided(client, "freshLine");
    await client.until(() => pointedTarget(client));
    client.expectError(/onError/);
    client.sandbox.setFaults({ gone: true }, 6000);
    // The loop ends as soon as main task 3 is reached. The limit of 30 taps makes a guide that
    // goes in circles fail at the check below instead of running forever.
    for (let taps = 0; ModelManager.MainTaskModel.getCurMainTaskId() < 3 && taps < 30; taps++)
      await followHand(client, 40);
    expect(ModelManager.MainTaskModel.getCurMainTaskId()).toBe(3);
  });
});

describe("which of several guides runs", () => {
  test("a weak guide blocks nothing, and any tap closes it", async () => {
    run({ ...TRAIN, ...WEAK });
    await client.wait(0.3);
    // A strong guide rejects a tap on this button. Here the tap opens its window and ends the
    // guide, and the closed training panel shows that the guide's own target wasn't pressed as
    // well.
    await client.tap("MainUIView", "btnAttrs");
    await client.screen("AttributeReview");
    expect([model().IsGuiding(), isTrainingOpen()]).toEqual([false, false]);
  });

  test("strong guides replace a running weak one and wait for each other; weak guides requested meanwhile are dropped", async () => {
    const weak = guide([{ ...TRAIN, ...WEAK, desc: "weak" }]);
    start("hint", weak);
    await client.until(() => pointedTarget(client));
    // "one" enters the queue and closes the weak guide, because a strong request may replace a
    // hint. "two" finds the model busy and queues behind it.
    start("one", guide([TRAIN]));
    start("two", guide([CROSS]));
    await client.wait(0.2);
    // By now a strong guide is running, so the controller returns early for this weak, repeated
    // request. If it were queued, "weak" would appear in the result.
    start("hint", weak);
    expect(await followGuides(client)).toEqual(["练功", "关上"]);
  });

  test("the hint at the current task isn't shown while the furnace works automatically", async () => {
    const raise = async () => {
      // The name matters: while `refining` isn't "off", `guide_open` drops the guides listed under
      // "StoveIgnoreGuide". The second call differs only in that state.
      start("taskClick", guide([{ ...TRAIN, ...WEAK }]));
      await client.wait(0.3);
      return model().IsGuiding();
    };
    ModelManager.EquipModel.refining = "running";
    expect(await raise()).toBe(false);
    ModelManager.EquipModel.refining = "off";
    expect(await raise()).toBe(true);
  });

  test("a named guide runs once per account, also in place of a repeated hint, and never for accounts without guides", async () => {
    // Unlike `start`, this request has no `gRepeat`, so it passes through the controller's set of
    // names and the question to the server.
    const raise = async () => {
      Dispatcher.dispatchEvent("guide_open", { guideName: "speed", guideMode: 2 });
      await client.wait(0.3);
      return model().IsGuiding();
    };
    await client.enterNew("fresh");
    await enterWithOnlyGuide(client);
    run({ ...TRAIN, ...WEAK });
    await client.until(() => pointedTarget(client));
    expect([await raise(), model().guideName]).toEqual([true, "speed"]);
    await client.comeBack();
    const requests = vi.spyOn(RPCReq, "sendQuery");
    // The first request after the return asks the server, which refuses it. The second is stopped
    // by the controller's own set, which is why only one query is counted.
    expect([await raise(), await raise()]).toEqual([false, false]);
    expect(requests.mock.calls.filter(([name]) => name === "Attr_UpdateGuideMap")).toHaveLength(1);
    // An account name that contains "nog" switches off guides, except for repeated ones, in builds
    // without the SDK login.
    await enterGuided(client, "fresh_nog");
    expect(await raise()).toBe(false);
  });

  test("a guide for a module that has opened since the last login waits for the home screen", async () => {
    await client.enterNew("fresh");
    // An unfinished first guide would be resumed before other requests are handled, and the hand
    // would then belong to it.
    await endFirstGuide(client);
    await client.command("Task", 20);
    // "skillLock" starts only if the bag holds at least `summonCost` of these tickets. With fewer,
    // the controller would postpone it, and the hand wouldn't appear for it.
    await client.give(DynamicConfigData.t_SummonConst[0].skillSummonCost, 15);
    await enterGuided(client, client.account);
    await client.until(() => pointedTarget(client));
    expect(model().guideName).toBe("skillLock");
  });

  test("a guide's resumed step skips all records up to the level of its last checkpoint", async () => {
    const named = (desc: string, more = {}) => ({ ...TRAIN, desc, noclick: true, ...more });
    // Records count from 1, so the saved index 3 below stands for "b", and the checkpoint before
    // it is "a". Both are skipped, while "way" is shown again because of its higher level,
    // although it comes before them.
    const step = [
      named("way", { level: 3 }),
      named("a", DONE),
      named("b"),
      named("c", { ...DONE, level: 2 }),
      named("d", { level: 3 }),
    ];
    model().guide_AllConfig.made = guide(step);
    // Puts the model into the state that a login with a saved guide leaves behind. `guide_first`
    // then resumes it, provided that no guide window is open.
    Object.assign(model(), { guideName: "made", step: 1, index: 3, indexTop: 3 });
    Dispatcher.dispatchEvent("guide_first");
    expect(await followGuides(client)).toEqual(["way", "c", "d"]);
  });
});

describe("how a guide's record (one action) ends", () => {
  test("a search for the guide's target that has a time limit ends at the first attempt after it", async () => {
    run(tap(at(HOME, "nowhere"), undefined, { checkNext: "1,8" }));
    // The two checks enclose the moment of the end: the search is still running after 8.9 seconds
    // and is over after 8.9 + 0.9 = 9.8.
    await client.wait(8.9);
    expect(model().IsGuiding()).toBe(true);
    await client.wait(0.9);
    expect(model().IsGuiding()).toBe(false);
  });

  test("a guide's record that waits for an event ignores events for other steps, and the event can name the next record", async () => {
    run({ ...TRAIN, noNext: 1 }, TRAIN, CROSS);
    await followHand(client);
    Dispatcher.dispatchEvent("guide_runNext", 2);
    await client.wait(1);
    expect([pointedTarget(client), isFree(), isTrainingOpen()]).toEqual([undefined, true, false]);
    // Now the event is for the current step. The guide lands on `CROSS`, the third record, without
    // showing the second one.
    Dispatcher.dispatchEvent("guide_runNext", "1", 2);
    await client.wait();
    // The current record is checked instead of the hand, because the training panel is closed and
    // the target of `CROSS` can't be seen.
    expect(model().curData?.desc).toBe("关上");
  });

  test("a guide's record that waits for the server continues after ten seconds", async () => {
    run({ ...TRAIN, waitServer: 1 }, CROSS);
    await followHand(client);
    // Nine seconds pass without a hand, then it must come within the short limit below, so the ten
    // seconds are checked from both sides.
    await client.wait(9);
    expect(pointedTarget(client)).toBeUndefined();
    await followHand(client, 2);
  });

  test.each([
    { tounchDelegate: "0" },
    { tounchDelegate: "2" },
    { tounchDelegate: "3" },
    { doNode: "anySelection" },
  ])("with %o a tap continues the guide but doesn't reach the target", async (more) => {
    run({ ...TRAIN, ...more });
    await client.wait(0.5);
    // The tap goes to a point on the screen and not to a node, so whatever lies on top there
    // receives it, as with a real finger.
    await client.tapAt(client.find("MainUIView", "btn_train").localToGlobal(40, 40));
    expect([model().IsGuiding(), isTrainingOpen()]).toEqual([false, false]);
  });

  test("any tap on a guide's text page continues it, and from its second step on it can be skipped", async () => {
    // The guide has two steps, the second with two records. `TRAIN` is still to come when the
    // guide is skipped, so its end can't come from having run out of records.
    start("tale", guide([{ type: 1, text: "一" }], [{ type: 1, text: "二" }, TRAIN]));
    await client.tap("GuideType1View", "$imageBg");
    expect(client.text("GuideType1View", "$text1")).toBe("二");
    await client.tap("GuideView", "$nextbt");
    await client.tap("AlertView", "yesBtn");
    expect(model().IsGuiding()).toBe(false);
  });
});

describe("what a guide's record (one action) can show", () => {
  const handAt = () => client.find("GuideType2View", "$hand.finger").localToGlobal();

  test("a guide demonstrates a drag, and continues when the player has made it too", async () => {
    const dragged = async () => {
      Dispatcher.dispatchEvent("guide_runNext", "playerSeatLatout");
      await client.wait(0.2);
      return pointedTarget(client)?.at;
    };
    run(
      { ...TRAIN, doNode: "1,1,btn_train,btnAttrs", tounchDelegate: "0" },
      { ...TRAIN, desc: "second" },
      TRAIN,
    );
    await client.until(() => pointedTarget(client));
    const start = handAt();
    await client.wait(1);
    const [from, to] = [client.find("MainUIView", "btn_train"), client.find("MainUIView", "btnAttrs")];
    // The distance moved is divided by the distance between the two buttons, so 1 means that the
    // finger has arrived. Differences below 0.05 pass: 192 of 200 gives 0.96. The buttons must
    // differ in both x and y, or the division would be by zero.
    expect((handAt().x - start.x) / (to.x - from.x)).toBeCloseTo(1, 1);
    expect((handAt().y - start.y) / (to.y - from.y)).toBeCloseTo(1, 1);
    // Only the first event moves the guide on, since the second record doesn't wait for a drag.
    // The third record is there so that one advance too many would show as "练功".
    expect([await dragged(), await dragged()]).toEqual(["second", "second"]);
  });

  test.each([
    ["the first whose child is visible", "visible,btn_video/img_red,true", 2],
    ["the first whose child is hidden", "visible,txt_note,false", 3],
    ["the first whose controller is on a page", "controller,self,state,2", 2],
    ["the one with a certain text", "text,txt_name,12", 1],
    ["the one with the smallest number, ignoring other texts", "findmin,txt_name", 2],
  ])("a rule can choose the list item that a guide points at: %s", async (_case, listParam, chosen) => {
    await client.open("DailyTaskView");
    const rows = client.find("DailyTaskView", "win.taskList").getRows();
    // One setup serves all five rules. The names of rows 0 to 3 become 30, 12, 7 and 7, so "12"
    // picks row 1, and the smallest number picks row 2, the first of two equal ones.
    for (const [index, text] of ["30", "12", "7", "7"].entries()) rows[index].ui.txt_name.text = text;
    rows[2].setPages({ state: "claimed" });
    rows[2].ui.btn_video.ui.img_red.visible = true;
    rows[3].ui.txt_note.visible = false;
    const tapped = vi.fn();
    for (const [index, row] of rows.entries()) row.addClickListener(() => tapped(index));
    run(
      tap(at("DailyTaskView", "win/taskList", { nodeType: 3, listParam, eventNode: "self", pointType: 4 })),
    );
    await followHand(client);
    // Each call is a list of arguments, so `[[2]]` means that exactly one tap arrived, and on row
    // 2.
    expect(tapped.mock.calls).toEqual([[chosen]]);
  });

  test("after the current guide the others of its group run, the last one first, and the remaining ones are saved", async () => {
    const send = vi.spyOn(NetWork, "send");
    const named = (desc: string) => guide([{ ...TRAIN, desc, noclick: true }]);
    Object.assign(model().guide_AllConfig, { a: named("a"), b: named("b"), c: named("c") });
    Object.assign(model(), { guideName: "a", step: 1, index: 0, guideGroup: ["a", "b", "c"] });
    Dispatcher.dispatchEvent("guide_first");
    expect(await followGuides(client)).toEqual(["a", "c", "b"]);
    // `strValue` is JSON inside JSON, so its quotes are escaped in the text, and the pattern looks
    // for g\": up to the closing brace. This works because `g` comes last: `w` is undefined here
    // and therefore left out. Messages without a match add nothing.
    const groups = send.mock.calls.flatMap(
      ([, body]) => JSON.stringify(body).match(/(?<=g\\":).*(?=}")/) ?? [],
    );
    // The set drops repeated saves of the same group and keeps their order. The model stores an
    // empty group as `{}`, which is why the last entry isn't `[]`.
    expect([...new Set(groups.map((group) => group.replace(/[\\"]/g, "")))]).toEqual([
      "[a,b,c]",
      "[b,c]",
      "[b]",
      "{}",
    ]);
  });
});

describe("choosing a name", () => {
  // Ready-made players with progress already have a name.
  beforeEach(() => client.enterNew("fresh"));

  test("a player who closes the window gets the suggested name, and the picture of the chosen sex", async () => {
    const avatarUrl = () => client.find("MainUIView", "MainUIAvatar.avatar.heroCell.iconLoader").url;
    const before = avatarUrl();
    await client.open("GuideNameView");
    await client.tap("GuideNameView", "sexlist.1");
    // The server would refuse a bot's name, and the client would replace it.
    const isTaken = (name: string) => JSON.stringify(client.sandbox.store.state).includes(name);
    // This looks for the name anywhere in the stored state, so a name that is only part of a
    // longer one is rolled again too.
    while (isTaken(client.text("GuideNameView", "txt_name"))) await client.tap("GuideNameView", "btn_dice");
    const proposed = client.text("GuideNameView", "txt_name");
    // Half a name is typed but not confirmed. Closing the window must discard it and use the name
    // that was proposed before.
    await client.type("GuideNameView", "txt_name", "写了一半");
    await client.tap("GuideNameView", "frame.closeButton");
    expect(avatarUrl()).not.toBe(before);
    await client.comeBack();
    expect([ModelManager.PlayerModel.username, avatarUrl() === before]).toEqual([proposed, false]);
  });

  test("a typed name is checked, is still there after a reload, and isn't asked for again", async () => {
    await client.open("GuideNameView");
    const taken = client.sandbox.game.world
      .player(ModelManager.PlayerModel.userid)
      ?.realm.players.find(({ isBot }) => isBot);
    // The blank and the taken name must leave the window open, which is checked at the start of
    // the next round. The third name is accepted.
    for (const name of [" ", taken?.name ?? "", "云起"]) {
      expect(client.isSeen("GuideNameView")).toBe(true);
      await client.type("GuideNameView", "txt_name", name);
      await client.tap("GuideNameView", "btn_ok");
      await client.wait(0.3);
    }
    await client.comeBack();
    expect(client.text("MainUIView", "MainUIAvatar")).toContain("云起");
    // A first name can be set only once, so the server refuses even a new name now.
    await expect(client.request("Player_SetFirstName", { name: "云落", sex: 1 })).rejects.toThrow(
      "ParamError",
    );
  });

  test("a player gets the suggested name if the window is closed before the typed one is refused", async () => {
    await client.open("GuideNameView");
    const proposed = client.text("GuideNameView", "txt_name");
    const { userid } = ModelManager.PlayerModel;
    const realm = client.sandbox.game.world.player(userid)?.realm;
    await client.type("GuideNameView", "txt_name", realm?.players.find(({ isBot }) => isBot)?.name ?? "");
    client.sandbox.setFaults({ slow: 1500 });
    await client.tap("GuideNameView", "btn_ok");
    // The window may be closed only after the request has left, or the test would cover a plain
    // close without a typed name. The slow server keeps the answer back until then.
    await client.until(() => RPCReq.isPending("Player_SetFirstName"));
    await client.tap("GuideNameView", "frame.closeButton");
    client.sandbox.setFaults({ slow: 0 });
    await client.until(() => ModelManager.PlayerModel.renameTimes > 0);
    expect(ModelManager.PlayerModel.username).toBe(proposed);
  });

  test("a suggested name never looks like an account in another app", async () => {
    // The value for one call is used first, whatever the order in this chain. The first suggestion
    // is therefore the one with digits, and its replacement is "云起".
    vi.spyOn(NameConfiger, "randomName").mockReturnValue("云起").mockReturnValueOnce("风123456");
    await client.open("GuideNameView");
    expect(client.text("GuideNameView", "txt_name")).toBe("云起");
  });

  test("suggested names that are taken are replaced, but only a limited number of times", async () => {
    // Each replacement is the same taken name, so retrying can't succeed and has to stop by its
    // limit. Eleven orders are sent in all.
    vi.spyOn(NameConfiger, "randomName").mockReturnValue("云起");
    const send = vi.spyOn(RPCReq, "sendOrder");
    await client.open("GuideNameView");
    await client.tap("GuideNameView", "btn_ok");
    await client.until(() => client.text().includes("名字已被使用"));
    expect(send).toHaveBeenCalledTimes(11);
  });
});
