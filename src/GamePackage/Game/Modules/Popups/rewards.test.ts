/*
 * Checks how rewards become pop-ups: in which order they appear, what they list, and when
 * callbacks and events fire. `RollTips.showReward` puts a reward in a queue, where a hero gets a
 * `HeroShowView` before the rest is listed in an `AwardShowView`; `tapOk` closes the current
 * pop-up and so lets the next one come. Some tests open a pop-up directly to see that the queue
 * respects it. The client is shared, so it goes back home after each test.
 */
import { afterEach, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { DynamicConfigData, GamePlayType, GameResType, MoneyType, RollTips, ShowcaseType } from "#game";
import { playing } from "../../../../../tests/client";
import { withRows } from "../Battle/testing";

const client = playing("oneHour");
afterEach(() => client.goHome());

const gold = (amount: number | string) => ({ type: GameResType.Money, code: MoneyType.Gold, amount });
const diamonds = (amount: number) => ({ type: GameResType.Money, code: MoneyType.Diamond, amount });
const item = (code: number, amount = 1) => ({ type: GameResType.Item, code, amount });
const hero = () => DynamicConfigData.t_Hero[2];

const tapOk = (popup: "AwardShowView" | "HeroShowView" = "AwardShowView") =>
  client.tap(popup, "awardPanel.btn_ok");

/** Once all cells have appeared. */
async function rewardTexts() {
  // The cells appear one after the other, so reading sooner could miss the last ones.
  await client.wait(1.1);
  return client.texts("AwardShowView", "awardPanel.list_item");
}

/**
 * Stores the full arguments of each call, which begin with the event's name. The owner object ties
 * the listeners together, so one call removes them all when the test ends, even if it fails.
 */
function recordCalls(...events: string[]) {
  const calls: unknown[][] = [];
  const owner = { name: "test" };
  for (const event of events) Dispatcher.addEventListener(event, (...all) => void calls.push(all), owner);
  onTestFinished(() => Dispatcher.removeAllEventListener(owner));
  return calls;
}

test("a reward sent by the server is shown, and tapping one of its cells describes the item", async () => {
  await client.request("Role_GetAdReward", {});
  // Takes the first entry only; the expectation below holds as long as the table lists a single
  // reward.
  const [{ code, amount }] = DynamicConfigData.t_HeroConst[0].adReward;
  const { name, descStr } = DynamicConfigData.t_item[code];
  expect(await rewardTexts()).toEqual([String(amount), name]);
  await client.tap("AwardShowView", "awardPanel.list_item.0.itemCell");
  await client.screen("ItemTipsView");
  expect(client.text("ItemTipsView")).toContain(descStr);
});

test("a reward shows its hero first, then the rest by quality, and is finished before the next reward begins", async () => {
  const done: string[] = [];
  const calls = recordCalls("AwardShowView_closeEnd");
  // Given as gold, hero, nothing, diamonds. The hero goes first in a window of its own, the zero
  // amount is dropped, and the diamonds overtake the gold by quality, so the list reads 7, then 5.
  RollTips.showReward([gold(5), item(hero().itemId), gold(0), diamonds(7)], () => done.push("first"));
  // A one followed by 40 zeros, passed as a string, to see that even such an amount is shortened
  // for display.
  RollTips.showReward([gold("1".padEnd(41, "0"))], () => done.push("second"));
  await client.wait(1);
  expect(client.text("HeroShowView")).toContain(hero().name);

  await tapOk("HeroShowView");
  expect(await rewardTexts()).toEqual(["7", "元宝", "5", "金币"]);
  // Closing the hero's window ends only part of the reward, so its callback has to wait for the
  // list.
  expect(done).toEqual([]);

  await tapOk();
  expect(await rewardTexts()).toEqual([expect.stringContaining("万亿"), "金币"]);
  // The first reward is done, but the closing event stays out as long as another pop-up follows;
  // it comes once, after the last.
  expect([done, calls.length]).toEqual([["first"], 0]);

  await tapOk();
  expect([done, calls.length]).toEqual([["first", "second"], 1]);
  expect(client.isSeen("AwardShowView")).toBe(false);
});

test("a quick second tap on the reward pop-up's button doesn't reach what is below it", async () => {
  const seenAfter = async (pause: number) => {
    RollTips.showReward([gold(1)]);
    await client.wait(1);
    const button = client.find("AwardShowView", "awardPanel.btn_ok");
    // Worked out before the tap, as the button may be gone when the second tap goes to the same
    // place.
    const place = button.localToGlobal(button.width / 2, button.height / 2);
    await client.tap(button);
    await client.wait(pause);
    await client.tapAt(place);
    await client.wait(0.5);
    return client.visibleViews();
  };
  // After 0.1 seconds the second tap is swallowed. After 0.5 it reaches the main screen and opens
  // what lies at that place, so the protection must not last that long.
  expect(await seenAfter(0.1)).toEqual(["MainUIView"]);
  expect(await seenAfter(0.5)).toEqual(["MainUIView", "EquipNewTipsView"]);
});

test("a reward received between two pop-ups waits for its turn", async () => {
  RollTips.showReward([item(hero().itemId), gold(1)]);
  // Leaves the first reward between its hero and its list, with no pop-up open. A queue that only
  // looked for an open window would start the second reward here and put 2 before 1.
  ViewManager.close("HeroShowView");
  RollTips.showReward([gold(2)]);
  expect(await rewardTexts()).toEqual(["1", "金币"]);
  await tapOk();
  expect(await rewardTexts()).toEqual(["2", "金币"]);
});

test("a pop-up opened directly by a feature makes the queue wait, and calls back when the player closes it", async () => {
  const callback = vi.fn();
  // Goes past the queue, which must still notice the open window and hold back the hero pieces
  // behind it.
  await client.open("AwardShowView", { reward: [gold(1)], callback });
  RollTips.showReward([item(hero().heroPieceId, 20)], null, null, null, { type: ShowcaseType.HeroPieces });
  expect(client.isSeen("HeroShowView")).toBe(false);
  await tapOk();
  await client.wait(1);
  expect(callback).toHaveBeenCalledOnce();
  expect(client.text("HeroShowView", "awardPanel.itemCell")).toBe("20");
});

test("reward pop-ups opened at the same time are shown one after the other, and each calls back", async () => {
  const closed: number[] = [];
  // Both are opened in the same moment under the same view name. The second must neither replace
  // the first nor lose its own callback.
  for (const amount of [1, 2])
    ViewManager.open("AwardShowView", { reward: [gold(amount)], closeCallback: () => closed.push(amount) });
  for (const amount of [1, 2]) {
    expect(await rewardTexts()).toEqual([String(amount), "金币"]);
    await tapOk();
  }
  expect([closed, client.isSeen("AwardShowView")]).toEqual([[1, 2], false]);
});

test("the tower is notified of its pop-up at once, the first purchase's guide starts after the last pop-up", async () => {
  const calls = recordCalls("PataView_updateWin", "guide_open");
  // The guide belongs to the first of the three pop-ups, yet after two taps only the tower's event
  // has been sent. The third tap closes the last pop-up and lets the guide start.
  for (const type of [GamePlayType.FirstRecharge, GamePlayType.Tower, undefined])
    RollTips.showReward([gold(1)], null, null, null, { type });
  await tapOk();
  await tapOk();
  expect(calls).toEqual([["PataView_updateWin"]]);
  await tapOk();
  expect(calls.slice(1)).toEqual([["guide_open", { guideMode: 2, guideName: "charge" }]]);
});

test("the first purchase's guide also starts if the last pop-up shows only a hero", async () => {
  const calls = recordCalls("guide_open");
  RollTips.showReward([gold(1)], null, null, null, { type: GamePlayType.FirstRecharge });
  // Holds nothing but a hero, so no list follows. The guide must therefore start from the closing
  // of the hero's window as well.
  RollTips.showReward([item(hero().itemId)]);
  await tapOk();
  expect(calls).toEqual([]);
  await tapOk("HeroShowView");
  expect(calls).toHaveLength(1);
});

// Three and ten entries share the smallest height, 240; the eleventh adds 120, and 200 entries
// stop at 660. This fits rows of five cells: 660 / 120 = 5.5 rows, so six rows are in sight, which
// makes 30 cells.
test.each([
  [3, 240],
  [11, 360],
  [200, 660],
  [10, 240],
])(
  "the list of a reward pop-up with %i entries has a height of %i, and only visible cells are created",
  async (lines, height) => {
    RollTips.showReward(Array.from({ length: lines }, (_, i) => gold(i + 1)));
    const list = client.find("AwardShowView", "awardPanel.list_item");
    const seen = () => list.getRows().filter((cell) => cell.visible).length;
    await client.wait();
    // Taken right after opening, when only some of the cells have appeared.
    expect(seen()).toBeLessThan(Math.min(lines, 30));
    await client.wait(1);
    // The list may be scaled, so its height on screen is the product of the two.
    expect([list.height * list.scaleY, seen()]).toEqual([height, Math.min(lines, 30)]);
    // The amounts run from 1 to `lines`, so the text of the last cell equals the number of
    // entries.
    list.scrollToView(lines - 1);
    expect(client.texts("AwardShowView")).toContain(String(lines));
  },
);

test("the window with possible rewards ends in the middle of a row if there are more", async () => {
  const rewards = Object.values(DynamicConfigData.t_item).slice(0, 40);
  await client.open("RewardShowView", { rewards: rewards.map(({ code }) => item(code)) });
  const list = client.find("RewardShowView", "win.rewardlist");
  // The last row that begins above the list's lower edge. About half of it has to be visible, with
  // a tolerance of 0.05, to hint that the list can be scrolled.
  const last = list.getRows().findLast((cell) => cell.top < list.height);
  expect((list.height - last!.top) / last!.height).toBeCloseTo(0.5, 1);
});

test("a reward with an item that opens when received is only shown once the contents are known", async () => {
  const code = 999_001;
  withRows({ t_item: { [code]: { code, useType: 3 } } });
  RollTips.showReward([item(code, 2), gold(3)]);
  // Reports the contents for an amount of one, while the reward holds two, so it doesn't count:
  // nothing opens, and its single diamond is missing from the list later. Only the result for two
  // completes the reward.
  RollTips.onUserItemResult(code, 1, [diamonds(1)]);
  expect(client.isSeen("AwardShowView")).toBe(false);
  RollTips.onUserItemResult(code, 2, [diamonds(9)]);
  expect(await rewardTexts()).toEqual(["9", "元宝", "3", "金币"]);
});

test("the next player doesn't see the rewards of the previous one", async () => {
  const done = vi.fn();
  RollTips.showReward([item(hero().itemId), gold(1)], done);
  RollTips.showReward([gold(2)]);
  RollTips.add2RollTipsQueue("first");
  RollTips.add2RollTipsQueue("second");
  await client.enter("oneHour2");
  RollTips.showReward([gold(3)]);
  RollTips.add2RollTipsQueue("third");
  expect(await rewardTexts()).toEqual(["3", "金币"]);
  // "first" is left out of the search, as it may already have left the queue when the player
  // changes. "second" was still waiting and must be gone.
  expect(client.texts().filter((text) => /second|third/.test(text))).toEqual(["third"]);
  await tapOk();
  // The earlier player's callback is dropped together with the reward, not called late.
  expect([client.isSeen("AwardShowView"), done.mock.calls]).toEqual([false, []]);
});

test("the banner with received items closes by itself after the given time, and calls back", async () => {
  const closeCallBack = vi.fn();
  await client.open("FurnitureShowView", {
    reward: [gold(1)],
    autoCloseTime: 2,
    closeCallBack,
    closeCaller: "me",
  });
  expect(client.text("FurnitureShowView")).toContain("金币");
  await client.wait(2);
  // The callback receives `closeCaller` as its argument.
  expect(closeCallBack.mock.calls).toEqual([["me"]]);
});
