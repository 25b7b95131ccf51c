/*
 * Plays the two draw events, a treasure hunt and a wishing tree, and checks that draws cost what
 * they should and that prizes, buttons, red dots and refunds survive interruptions. `visit` brings
 * the shared client to a known state: home screen, running event, given number of tokens, open
 * window. Most tests then disturb a draw, by a slow or dead connection, a closed window or a
 * second tap, and count the tokens left. Since automatic drawing keeps spending, they wait
 * `AUTO_DRAW_SECONDS` before counting, so that a draw too many shows up.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { ViewManager } from "#core";
import {
  ActivityMap,
  ActivityType,
  DynamicConfigData,
  homeButtons,
  ModelManager,
  ModuleId,
  ModuleUtil,
  PrivilegeCardType,
  RedManager,
} from "#game";
import { SDKUtil } from "#login";
import { EVENT_SOLD } from "../../../../sandbox/features/Activity/rows/t_Mail";
import { TOKEN } from "../../../../sandbox/features/EventParts/drawTokens";
import { DAY, HOUR, playing } from "../../../../tests/client";
import { expectSameDotsAfterLogin } from "../../../../tests/driver/expectSameDotsAfterLogin";
import { buyWithCoupons } from "../Modules/Recharge/testing";

const client = playing("everything");

/** If automatic drawing isn't stopped, it draws several times in this time. */
const AUTO_DRAW_SECONDS = 3;
/** Until the client has noticed that the connection is dead, and reconnected. */
const RECONNECT_SECONDS = 14;

const hunt = {
  name: "a hunt",
  view: "ActTreasureView",
  buttons: "win",
  type: ActivityType.Dunhuang,
  token: TOKEN.hunt,
} as const;
const tree = {
  name: "a wishing tree",
  view: "ActPrayLotteryView",
  buttons: "bottom_node",
  type: ActivityType.PrayLottery1,
  token: TOKEN.wish,
} as const;
type Draws = typeof hunt | typeof tree;

/**
 * Both windows have buttons with these names, but in different parts. The casts let one call serve
 * both, while the path really used is the event's own, such as "bottom_node.btn_one".
 */
const tap = ({ view, buttons }: Draws, button: "btn_one" | "btn_ten" | "btn_auto") =>
  client.tap(view as "ActTreasureView", `${buttons as "win"}.${button}`);

async function visit({ view, type, token }: Draws, tokens: number) {
  await client.goHome();
  // An event that an earlier test left running isn't started again.
  if (!ModelManager.ActivityModel.hasActivity(type)) await client.command("Activity", type, 2);
  await client.setAmount(token, tokens);
  await client.open(view, { activityConfig: ActivityMap.actConfigByActType[type] });
}

test("a player who can't pay for a draw of prizes is led to the event's tasks", async () => {
  await visit(hunt, 0);
  await tap(hunt, "btn_one");
  await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
  await client.close("ActTreasureTaskView");
});

describe.each([hunt, tree])("paying for single draws at $name", (event) => {
  // Shows that automatic drawing is really off: if it were still on, more than one token of the 45
  // would be gone after the wait.
  const expectOne = async () => {
    await client.setAmount(event.token, 45);
    await tap(event, "btn_one");
    await client.wait(AUTO_DRAW_SECONDS);
    expect(client.ownedAmount(event.token)).toBe(44);
    await client.close("ActPrayLotteryRewardView");
  };

  test("a single draw costs one token after automatic drawing that the player couldn't pay for", async () => {
    // 9 tokens don't pay for automatic drawing, so the window about missing items opens instead of
    // the prizes.
    await visit(event, 9);
    await tap(event, "btn_auto");
    await client.close("ItemNotEnoughView");
    await expectOne();
  });

  test("a single draw costs one token after automatic drawing that ended when its window was closed", async () => {
    await visit(event, 45);
    await tap(event, "btn_auto");
    await client.close("ActPrayLotteryRewardView");
    await expectOne();
  });

  test("a single draw costs one token after automatic drawing whose request never reached the server", async () => {
    await visit(event, 45);
    client.sandbox.game.freeze();
    await tap(event, "btn_auto");
    await client.wait(RECONNECT_SECONDS);
    // The frozen server never got the request, so nothing may have been paid. This also makes sure
    // that the single draw below starts from a clean count.
    expect(client.ownedAmount(event.token)).toBe(45);
    await expectOne();
  });

  test("a single draw costs one token even if its button is tapped twice on a slow connection", async () => {
    await visit(event, 45);
    client.sandbox.game.faults.set({ slow: 500 }, 3000);
    client.tapsTwice = true;
    await tap(event, "btn_one");
    // Reset at once, because the client is shared and later taps would be doubled too.
    client.tapsTwice = false;
    expect(client.text()).not.toContain(DynamicConfigData.Desc.ActTreasure_desc4);
    await client.wait(AUTO_DRAW_SECONDS);
    expect(client.ownedAmount(event.token)).toBe(44);
  });
});

test("automatic drawing that was delayed by the connection doesn't start with the next single draw", async () => {
  await visit(hunt, 45);
  await tap(hunt, "btn_ten");
  await client.close("ActPrayLotteryRewardView");
  client.sandbox.setFaults({ slow: 800 });
  await client.tap("ActTreasureView", "win.list_reward.list_reward.0.cell");
  await client.wait(0.3);
  // Tapped while the window opened by the previous tap is still loading, so that the start of
  // automatic drawing is delayed.
  await tap(hunt, "btn_auto");
  await client.takeReward();
  client.sandbox.setFaults({ slow: 0 });
  // The delayed drawing may have spent tokens, so the count is set anew; only the single draw
  // below matters for the result.
  await client.setAmount(hunt.token, 45);
  await tap(hunt, "btn_one");
  await client.wait(AUTO_DRAW_SECONDS);
  expect(client.ownedAmount(hunt.token)).toBe(44);
});

test("while the prizes of ten wishes are still loading, another tap doesn't pay for ten more", async () => {
  await visit(tree, 45);
  client.sandbox.game.faults.set({ slow: 600 });
  await tap(tree, "btn_ten");
  await client.wait(1);
  ModelManager.StoveModel.reqFurnace("Furnace_GetInfo"); // Pop-ups wait for the reply.
  await client.wait(0.4);
  await tap(tree, "btn_ten");
  client.sandbox.game.faults.set({ slow: 0 });
  await client.wait(AUTO_DRAW_SECONDS);
  // 45 - 10 = 35. Had the second tap paid as well, 25 would be left.
  expect(client.ownedAmount(tree.token)).toBe(35);
});

test("leaving during the animation shows the drawn prizes at once, and boxes open again afterwards", async () => {
  await visit(hunt, 45);
  await client.tap("ActTreasureView", "win.checkBox");
  // The spy records the calls and still lets them through, so the pause really takes effect.
  const pause = vi.spyOn(ModelManager.PackModel, "setPauseOpenBox");
  await tap(hunt, "btn_ten");
  await client.wait(AUTO_DRAW_SECONDS);
  // Proves that the animation is still running, so that closing the window now does interrupt it.
  expect(client.isSeen("ActPrayLotteryRewardView")).toBe(false);
  ViewManager.closeTopView();
  await client.close("ActPrayLotteryRewardView");
  const pauses = pause.mock.calls.map(([isPaused]) => isPaused);
  // The hunt's window is gone, and boxes were paused once and released once. A missing `false`
  // would leave them paused after the player has left.
  expect([client.isSeen("ActTreasureView"), pauses]).toEqual([false, [true, false]]);
});

test("while an app store reviews the client on iOS, draw events have no button and can't be opened", async () => {
  await visit(hunt, 45);
  await client.goHome();
  const { id } = ModuleId.ActTreasure;
  const shownButtons = () => homeButtons.filter((button) => button.id === id && button.checkShowFunc?.());
  // Without this check, the empty list below could also mean that the button is missing for
  // another reason.
  expect(shownButtons()).toHaveLength(1);
  const isReviewed = vi.spyOn(SDKUtil, "isIosReview").mockReturnValue(true);
  // Runs even if an expectation fails, so that the tests after this one don't see a client under
  // review.
  onTestFinished(() => isReviewed.mockRestore());
  expect(shownButtons()).toEqual([]);
  // Goes around the hidden button, because other parts of the game can open a module by its id
  // too.
  ModuleUtil.openModule(id);
  await client.wait(1);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

test("after buying the month card, a red dot shows the treasure hunt's free pack for its holders", async () => {
  await client.enterNew("everything");
  await visit(hunt, 0);
  await client.goHome();
  const isLit = () => RedManager.getTips(`V_ACTIVITY_${hunt.type}_GIFT`);
  // Gets the first pack out of the way. The dot is off afterwards, so if it lights up later, the
  // card must be the cause.
  await client.request("Activity_BuyGift", { activityType: hunt.type, id: 1, num: 1 });
  await client.takeReward();
  expect(isLit()).toBe(false);
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Monthly);
  await client.wait(0.1);
  expect(isLit()).toBe(true);
});

test("a treasure hunt that ends at midnight closes while the player watches, and its tokens are refunded by mail", async () => {
  await client.enterNew("everything");
  await client.skip(6 * DAY + 10 * HOUR);
  await visit(hunt, 45);
  await tap(hunt, "btn_ten");
  await client.screen("ActPrayLotteryRewardView");
  // Passes the event's end while the prizes cover its window, so the notice is expected only after
  // they are closed.
  await client.skip(4 * HOUR);
  await client.close("ActPrayLotteryRewardView");
  expect(client.text()).toContain(DynamicConfigData.Desc.common_txt2);
  await client.tap("AlertView", "yesBtn");
  // The tokens left over from the draw are taken away; the mail checked below has to bring
  // something in return.
  expect([client.isSeen("ActTreasureView"), client.ownedAmount(hunt.token)]).toEqual([false, 0]);
  const { mailList = [] } = await client.request("Mail_GetMail", { page: 1 });
  expect(mailList.find(({ confId }) => confId === EVENT_SOLD)?.hasItem).toBe(true);
  await expectSameDotsAfterLogin(client);
});
