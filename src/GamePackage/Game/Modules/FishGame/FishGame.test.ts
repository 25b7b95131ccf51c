/*
 * Plays the fishing screen through a test client, from the first catch to automatic fishing, lost
 * connections, the contest and the tension gauge. The tests share this client, and what one leaves
 * behind carries over to the next: some tap the fishing screen that an earlier test opened, and
 * the contest's baits are expected in it without opening it again. They therefore depend on their
 * order, and each one closes the windows and resets the switches that would disturb its
 * successors.
 */
import { beforeAll, describe, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { Clock } from "#engine";
import { ActivityType, DynamicConfigData, ModelManager, PrivilegeCardType, RollTips } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import { buyWithCoupons } from "../Recharge/testing";
import { FishingQte } from "./FishingQte";
import { FishingPhase, FishingResult, FishingShouGanState } from "./IFishGame";
import { fishOnce, fishUntil, hookFish, inPhase, landFish, strikeFish, tapRod, untilBite } from "./testing";

const client = playing("oneHour");
/**
 * Item codes of two baits. Automatic fishing ends only when neither is left.
 */
const WORM = 900_001;
const HOPPER = 900_002;

test("on the first evening a catch costs a worm, is entered in the handbook and increases the player's power", async () => {
  await client.command("Chapters", opensAt.fishing + 1);
  await client.restart();
  await client.stopFighting();
  const before = { worms: client.ownedAmount(WORM), power: client.power(), coins: client.money("FishGame") };
  const notices = vi.spyOn(RollTips, "showPlayerAddFightPointNew");
  await client.open("FishGameView");
  expect(await fishOnce(client)).toBe(true);
  expect(client.ownedAmount(WORM)).toBe(before.worms - 1);
  expect(client.text("FishInfoView")).toContain("新鱼入册");
  // The rise in power is announced after the window with the catch has closed, so no notice may
  // have been shown yet.
  expect(notices).not.toHaveBeenCalled();
  await client.tap("FishInfoView", "win.btn_collect");
  await client.wait(1);
  expect(client.power()).toBeGreaterThan(before.power);
  expect(client.money("FishGame")).toBeGreaterThan(before.coins);
  // The coins paid for the kept fish count towards the rod's next level, so the new total must
  // stand before the slash.
  expect(client.text("FishGameView", "pg_level")).toMatch(`${client.money("FishGame")}/`);
  expect(client.text("FishGameView")).toContain("图鉴收集：1/8");
  expect(notices).toHaveBeenCalledOnce();
});

test("after a double tap that casts the line or strikes, no toast asks the player to wait", async () => {
  const { Fish_Desc4, Fish_Desc5 } = DynamicConfigData.Desc;
  await client.give(WORM);
  const show = vi.spyOn(RollTips, "show");
  client.tapsTwice = true;
  await strikeFish(client);
  // Reset right after the strike, because landing the fish and the later tests need single taps.
  client.tapsTwice = false;
  const toasts = show.mock.calls.map(([text]) => text);
  // The texts are read first, because restoring a spy can discard its recorded calls.
  show.mockRestore();
  expect(toasts.filter((text) => text === Fish_Desc4 || text === Fish_Desc5)).toEqual([]);
  // A landed fish opens its window, which would otherwise still cover the fishing screen in the
  // next test.
  if (await landFish(client)) await client.close("FishInfoView");
});

test("a newly unlocked fishing place has a red dot until it is visited", async () => {
  const { FishModel } = ModelManager;
  await client.give(HOPPER, 3);
  await client.setAmount("FishGame", 10_000);
  await client.tap("FishGameView", "btn_level");
  // Level 8 is enough for the place at index 1 of the list, while the one at index 2 needs level
  // 18, as the toast below says.
  while (FishModel.fishData.level < 8) await client.tap("FishLevelView", "foot.btn_level");
  await client.close("FishLevelView");
  expect(client.isSeen("FishGameView", "btn_refresh.img_red")).toBe(true);
  await client.tap("FishGameView", "btn_refresh");
  // This place is still locked: the toast names the level, and the player stays at place 1.
  await client.tap("FishPlaceView", "list.2.btn_go");
  expect([client.text(), FishModel.cacheData.placeId]).toEqual([
    expect.stringContaining("鱼竿等级18解锁远岛钓点"),
    1,
  ]);
  await client.tap("FishPlaceView", "list.1.btn_go");
  // The scene changes behind the clouds after half a second, so the new name is there after one.
  await client.wait(1);
  expect(client.isSeen("FishPlaceView")).toBe(false);
  expect(client.text("FishGameView")).toContain("深海");
  expect(client.isSeen("FishGameView", "btn_refresh.img_red")).toBe(false);
});

test("automatic fishing goes on after interruptions", async () => {
  const { FishAutoModel, FishModel } = ModelManager;
  await client.give(HOPPER, 50);
  await client.tap("FishGameView", "checkAuto");
  expect(client.text()).toContain("自动钓鱼需要钓鱼特权卡激活");
  await client.close("PrivilegeCardView");
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Fish);
  await client.tap("FishGameView", "checkAuto");
  await inPhase(client, FishingPhase.IDLE);
  // Selecting the checkbox doesn't cast. `FishState_Paogan` reads it and turns `auto` on, so the
  // first cast has to be made by hand.
  await tapRod(client);
  expect(FishAutoModel.auto).toBe(true);

  const casts = recordEvents("FishState_Paogan", () => 1);
  const goesOn = async (what: string) => {
    // Counted anew for each interruption, so that a cast from before it isn't taken for the one
    // that follows.
    const before = casts.length;
    await client.until(() => casts.length > before, `the next cast after ${what}`, 60);
  };
  await goesOn("a first one");

  await client.until(() => client.isSeen("FishInfoView"), "a catch", 120);
  // The window would also close by its own countdown. Closed early in this way, it must still let
  // the next cast follow.
  Dispatcher.dispatchEvent("Close_Top_View");
  await goesOn("the back key");

  // Make the server forget the fish before the client requests it.
  await inPhase(client, FishingPhase.BITE_BAIT);
  await client.request("FishGame_QueryFishInfo", { result: FishingResult.FAIL }).catch(() => {});
  await goesOn("a refused question");

  await client.open("FishWikiView", { placeId: 1 });
  await goesOn("a look into the handbook");
  await client.open("FishInfoView", { fishId: 900_101, isShow: true });
  // A window that only shows a fish has no countdown, so it stays open for these 30 seconds
  // although automatic fishing is on.
  await client.wait(30);
  await client.close("FishInfoView");
  await goesOn("a long look at one fish");
  await client.close("FishWikiView");

  // If the player closes another fish's window while a catch is being landed, the catch's window opens early.
  await client.open("FishInfoView", { fishId: 900_101, isShow: true });
  // The angler is still reeling in, but the data already say that the fish is caught.
  const isLanding = () =>
    FishModel.fishingState.phase === FishingPhase.SHOU_GAN && FishModel.fishingData.bGotFish;
  await client.until(isLanding, "a catch", 120);
  await client.close("FishInfoView");
  await client.screen("FishInfoView");
  // The window's signal to continue now comes before the cast has ended. `FishState_Idle` later
  // finds no unseen catch and schedules the next cast itself.
  await client.close("FishInfoView");
  expect(isLanding()).toBe(true);
  await goesOn("a catch whose window was closed before the fish was landed");

  client.sandbox.game.faults.set({ lostReplies: 1 });
  await goesOn("a lost answer");

  // Without the server's reply to the cast the player can't pull, and the fish escapes.
  const escapes = recordEvents("Fish_Escape", () => 1);
  // The replacement only resets the data of the cast, so `result` stays FAIL. It stands in for a
  // single call, and the cast after the escape is a normal one again.
  vi.spyOn(FishModel, "FishGame_StartFish").mockImplementationOnce(() => FishModel.fishingData.reset());
  await client.until(() => escapes.length > 0, "an escape", 60);
  await goesOn("an escape");
  expect(FishAutoModel.auto).toBe(true);

  // Both kinds have to go, because `hasBait` is content with any bait that is left.
  await client.setAmount(HOPPER, 0);
  await client.setAmount(WORM, 0);
  await client.until(() => !FishAutoModel.auto, "its end without baits", 60);
  expect(FishModel.fishingState.phase).toBeLessThanOrEqual(FishingPhase.END);
});

describe("fishing while the connection is lost", () => {
  beforeAll(async () => {
    await client.enterNew("everything");
    await client.stopFighting();
    // The test of automatic fishing has ended without baits, so this block brings its own supply.
    await client.give(WORM, 200);
    await client.open("FishGameView");
  });

  test("a fish doesn't escape after the pull, and is requested until the server replies", async () => {
    await hookFish(client);
    // Frozen between the bite and the pull, so that the request for the fish is the one left
    // without a reply.
    client.sandbox.game.freeze();
    await tapRod(client);
    expect(await landFish(client)).toBe(true);
    await client.close("FishInfoView");
  });

  test("the tension gauge is paused while the connection is lost, because taps are impossible", async () => {
    // A strike may also bring up a small fish or nothing, so casts are repeated until one leads to
    // the gauge.
    await fishUntil(client, async () => (await strikeFish(client)) === FishingShouGanState.QTE);
    client.expectError("onError");
    client.sandbox.setFaults({ gone: true }, 10_000);
    await client.until(() => ViewManager.isConnectionLost);
    const { img_up } = client.find("FishGameView", "pb_up").ui;
    // Read only when the connection counts as lost, since the gauge still moves until then.
    const before = img_up.fillAmount;
    await client.wait(5);
    expect(img_up.fillAmount).toBe(before);
    await client.until(() => !ViewManager.isConnectionLost);
    expect(await landFish(client)).toBe(true);
  });
});

test("a fish that the player leaves on the hook is set free", async () => {
  await client.goHome();
  await client.give(WORM, 5);
  await client.open("FishGameView");
  await untilBite(client);
  // Closing during a cast asks for confirmation. After the yes, `_exit` gives up the fish, and the
  // server must refuse the question about it below.
  await client.tap("FishGameView", "btnClose");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  await expect(client.request("FishGame_QueryFishInfo", { result: FishingResult.SUCCESS })).rejects.toThrow(
    "FishGame_NoFishInfo",
  );
});

test("the weekend's fishing contest adds its golden baits while the fishing screen is open", async () => {
  await client.open("FishGameView");
  await client.command("Activity", ActivityType.FishGameRank, 3);
  expect(client.text("FishGameView")).not.toContain("金饵");
  await client.command("Activity", ActivityType.FishGameRank, 2);
  await client.wait(1);
  // The screen was open all the time, so `activity_open` alone must have refreshed the baits.
  expect(client.text("FishGameView")).toMatch(/金饵.*后清零/);
});

test("the points for a record catch in the contest stand above the comparison and the reward", async () => {
  const [fishId] = Object.keys(DynamicConfigData.t_FishIndex).map(Number);
  // Nine stars give a value of 90 and five stars one of 50, so the new fish is better and the
  // comparison is visible.
  const caught = (star: number) => ({ fishId, star, weight: 43_000, attVal: 10 * star });
  vi.spyOn(ModelManager.FishWikiModel, "getFishInfoById").mockReturnValue(caught(9));
  const exReward = [{ type: 2, code: 23, amount: 12 }];
  await client.open("FishInfoView", { newInfo: caught(9), oldInfo: caught(5), exReward });
  const { txt_score, list_attr, cell_reward, btn_collect } = client.find("FishInfoView", "win").ui;
  // Upper and lower edge of each element, listed from top to bottom. If two overlapped, sorting
  // would move an edge: [0, 40, 30, 60] would become [0, 30, 40, 60]. `toSorted` returns a copy,
  // so the original order remains for the comparison.
  const edges = [txt_score, list_attr, cell_reward, btn_collect].flatMap(({ y, height }) => [y, y + height]);
  expect(edges).toEqual(edges.toSorted((a, b) => a - b));
  await client.close("FishInfoView");
  vi.mocked(ModelManager.FishWikiModel.getFishInfoById).mockRestore();
});

test.each([30, 120])(
  "at %i frames per second the tension gauge is lost without taps, and won by tapping or by automatic fishing",
  async (rate) => {
    await client.open("FishGameView");
    const { FishModel, FishAutoModel } = ModelManager;
    // The gauge reports its result through this request. The empty replacement records it and
    // sends nothing.
    const results = vi.spyOn(FishModel, "FishGame_GetHighFish").mockImplementation(() => {});
    const gauge = client.find("FishGameView", "pb_up");
    // Plays one gauge with hand-made frames until it reports a result. After 60 simulated seconds,
    // which are 1800 frames at a rate of 30, it gives up and `result` is undefined.
    const play = (onFrame: (qte: FishingQte) => void) => {
      const qte = new FishingQte(gauge);
      results.mockClear();
      qte.start(3);
      let frames = 0;
      for (; results.mock.calls.length === 0 && frames < 60 * rate; frames++) {
        Clock.tick(1 / rate);
        onFrame(qte);
      }
      // Rounded to tenths of a second: 111 frames at a rate of 30 give 37 / 10 = 3.7.
      return { result: results.mock.calls[0]?.[0], seconds: Math.round((10 * frames) / rate) / 10 };
    };
    const byHand = (qte: FishingQte) => {
      // Taps only in frames where the bar is more than 70% full, not in each one.
      if (gauge.ui.img_up.fillAmount > 0.7) qte.onClick();
    };
    // With 0 digits, `closeTo` accepts a difference below 0.5, so small deviations between the
    // frame rates don't matter.
    expect(play(() => {})).toEqual({ result: FishingResult.FAIL, seconds: expect.closeTo(3.7, 0) });
    expect(play(byHand).result).toBe(FishingResult.SUCCESS);
    FishAutoModel.auto = true;
    expect(play(() => {}).result).toBe(FishingResult.SUCCESS);
    // Turned off for the next rate, whose first game has to be lost without taps.
    FishAutoModel.auto = false;
    results.mockRestore();
  },
);
