/*
 * Plays the lamp pond from the first draw to a full pond, a new round, refusals and the ranking.
 * The tests share one client and must run in order: the second claims what the first left
 * unclaimed, and the third needs the fresh round of the second. Token counts are exact, so an
 * extra or lost draw shows up at once.
 */
import { expect, test } from "vitest";
import { ViewManager } from "#core";
import { ActivityMap, DynamicConfigData } from "#game";
import { playing } from "../../../../../tests/client";
import { KoiModel } from "./KoiModel";

const client = playing("everything");
const VIEW = "KoiLotteryView";
const TOKEN = 58007;
const TYPE = 92;
const args = () => ({ activityConfig: ActivityMap.actConfigByActType[TYPE] });
const open = () => client.open(VIEW, args());
/**
 * Reads the first number in the label, which is the count on the screen and can lag behind the
 * model during an animation.
 */
const shownLines = () => Number(client.text(VIEW, "txt_line_cnt").match(/\d+/));
const waitForPrizes = () => client.until(() => client.isSeen("KoiRewardView"), "the prizes", 20);

test("lamps light up one by one, a line counts after its animation, and automatic draws end when all lamps are lit", async () => {
  await client.command("Activity", TYPE, 2);
  await client.setAmount(TOKEN, 60);
  await open();
  await client.tap(VIEW, "btn_one");
  await client.wait(0.5);
  // Without a chosen grand prize, the draw button opens the choice first.
  await client.tap(client.find("KoiBigRewardSelView", "list_reward").getRows()[2]);
  await client.tap("KoiBigRewardSelView", "btn_ok");
  await client.wait(0.5);
  // The second of the two taps must be swallowed silently: no busy message appears, and 60 - 1 =
  // 59 tokens remain.
  client.tapsTwice = true;
  await client.tap(VIEW, "btn_one");
  client.tapsTwice = false;
  expect(client.text()).not.toContain(DynamicConfigData.Desc.Koi_Desc10);
  await waitForPrizes();
  expect([client.ownedAmount(TOKEN), KoiModel.model.lamps.filter(({ result }) => result).length]).toEqual([
    59, 1,
  ]);
  await client.close("KoiRewardView");
  expect(KoiModel.model.bAuto).toBe(false);

  // A player who leaves before the server replies to a draw still sees the prizes, even after returning before the
  // reply.
  for (const comesBack of [false, true]) {
    // The slow reply leaves time to close the window while the draw is still open.
    client.sandbox.setFaults({ slow: 800 });
    await client.tap(VIEW, "btn_one");
    await client.close(VIEW);
    if (comesBack) ViewManager.openByName(VIEW, args());
    await waitForPrizes();
    client.sandbox.setFaults({ slow: 0 });
    await client.close("KoiRewardView");
    await open();
  }

  client.tapsTwice = true;
  await client.tap(VIEW, "btn_auto_ten");
  client.tapsTwice = false;
  const seen = new Set<number>();
  // Samples the label while waiting, to catch the counts in between.
  await client.until(() => {
    seen.add(shownLines());
    return KoiModel.model.allClear && client.isSeen("KoiRewardView");
  }, "a full pond");
  // Each count from 0 to 12 must have been on the screen, which shows that lines are added one at
  // a time.
  expect([...seen].toSorted((a, b) => a - b)).toEqual(Array.from({ length: 13 }, (_, i) => i));
  // The two draws in the loop left 57 tokens, and the automatic draws used 30 of them.
  expect([client.ownedAmount(TOKEN), KoiModel.model.bAuto]).toEqual([27, false]);
  // Time for a further automatic draw, which must not come once all lamps are lit.
  await client.wait(3);
  expect(client.ownedAmount(TOKEN)).toBe(27);
  await client.close("KoiRewardView");
});

test("starting a new round of the lamp pond pays the unclaimed rewards", async () => {
  const before = client.money("Diamond");
  await client.tap(VIEW, "btn_open_new_round");
  await client.takeReward();
  // They include the grand prize, for which the player has chosen diamonds.
  expect(client.money("Diamond") - before).toBe(60);
  const { allClear, bigRewardIndex, totalLineCnt } = KoiModel.model;
  // The choice of the grand prize is cleared as well, so the new round needs another one.
  expect([allClear, bigRewardIndex, totalLineCnt, shownLines()]).toEqual([false, 0, 0, 0]);
});

test("a refused draw ends automatic draws, and the server refuses invalid requests", async () => {
  await expect(client.request("Activity_KoiDraw_StartDraw", {})).rejects.toThrow("BigRewardNotGet");
  for (const id of [0, 6])
    await expect(client.request("Activity_KoiDraw_SelectKoiBigReward", { id })).rejects.toThrow();
  await expect(client.request("Activity_KoiDraw_GetCumLigatureReward", { id: 1 })).rejects.toThrow(
    "timesRewardNot",
  );
  await expect(client.request("Activity_KoiDraw_OpenNewRound", {})).rejects.toThrow("ErrorData");
  // No grand prize is chosen in this round, so the server refuses the automatic draw, and the
  // refusal has to switch the mode off.
  KoiModel.model.bAuto = true;
  await client.wait(1);
  expect(KoiModel.model.bAuto).toBe(false);
  // Afterwards the window is closed and the tokens are gone.
  await client.command("Activity", TYPE, 3);
  expect([client.isSeen(VIEW), client.ownedAmount(TOKEN)]).toEqual([false, 0]);
});

test("the luckiest player's name is shown literally, even if it contains markup", async () => {
  await client.goHome();
  const name = "[b]囍";
  // All players get the name, so it doesn't matter who is ranked.
  client.onServer(({ realm }) => {
    for (const { record } of realm.players) record.name = name;
  });
  await client.open("KoiRankView", args());
  await client.wait(1);
  expect(client.text("KoiRankView")).toContain(name);
});
