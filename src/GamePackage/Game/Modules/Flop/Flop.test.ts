/*
 * Plays the card flip game through its screens and by direct requests: turning cards, slow
 * replies, refused requests, the end of the event and the red dots. Up to the last test, which
 * enters with a new player, the tests share one player and depend on their order. The first starts
 * the event and wins layer 1, the second wins layer 2, the third ends on layer 4, and the fourth
 * needs that layer untouched, with no grand prize chosen.
 */
import { expect, test } from "vitest";
import { ModelManager, RedManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("everything");
const VIEW = "FlopView";
const TOKEN = 58006;
const flop = () => ModelManager.FlopModel;
/**
 * Places count from 1 and grid items from 0, so place 16 is item 15.
 */
const tapCard = (place: number) => client.tap(client.find(VIEW, "grid").getItem(place - 1)!);

async function choose(group: number, row: number) {
  await client.open("FlopRewardView");
  const groups = client.find("FlopRewardView", "win.rewardList").getRows();
  await client.tap(groups[group].ui.list.getRows()[row]);
  await client.tap("FlopRewardView", "win.btn_ok");
  await client.wait(0.3);
}

test("no card can be turned before a grand prize is chosen, and it is among the layer's sixteen cards", async () => {
  await client.command("Activity", 23, 2);
  // Enough for a whole layer: sixteen cards at one token each.
  await client.setAmount(TOKEN, 20);
  await client.open(VIEW);
  await tapCard(1);
  expect(client.text("RollTipsView")).toContain("请先选择本层大奖");
  await choose(0, 0);
  let turned = 0;
  while (!flop().getIsOpenBigRewards()) {
    await tapCard(++turned);
    await client.wait(1);
  }
  await client.takeReward();
  // The tap before the choice must have cost nothing, so the tokens spent equal the cards turned
  // in the loop.
  expect([client.ownedAmount(TOKEN), flop().getTaskData()?.times]).toEqual([20 - turned, turned]);
  expect(flop().timesWon(11)).toBe(1);
  await client.tap(VIEW, "rewardBtn.itemCell");
  await client.wait(2);
  expect([client.text(VIEW, "txt_level"), flop().getTaskData()?.lottery]).toEqual(["第2层", {}]);
});

test("a player who leaves before the server replies still sees the grand prize", async () => {
  await choose(0, 0);
  await client.setAmount(TOKEN, 16);
  client.sandbox.game.faults.set({ slow: 300 });
  // The view is closed before the delayed reply arrives, so the card has to be recorded without
  // it. The loop ends only if the model learns of the grand prize in this way.
  for (let place = 1; !flop().getIsOpenBigRewards(); place++) {
    await client.open(VIEW);
    await tapCard(place);
    await client.close(VIEW);
    await client.wait(1);
  }
  client.sandbox.game.faults.set({ slow: 0 });
  await client.takeReward();
  await client.open(VIEW);
  const { lottery = {} } = flop().getTaskData() ?? {};
  // Goes on by tapping the grand prize's own card, which is already turned, instead of the reward
  // button.
  await tapCard(Number(Object.keys(lottery).find((place) => lottery[Number(place)].big)));
  await client.wait(2);
  expect(client.text(VIEW, "txt_level")).toBe("第3层");
});

test("a card turned on a slow connection is shown on its own layer, also after leaving and coming back", async () => {
  const states = () =>
    client
      .find(VIEW, "grid")
      .getRows()
      .map((card) => card.pageOf("state"));
  const lottery = () => flop().getTaskData()?.lottery ?? {};
  // The lowest place not yet turned, or 0 when all sixteen are.
  const free = () => Array.from({ length: 16 }, (_, index) => index + 1).find((at) => !lottery()[at]) ?? 0;
  await choose(0, 1);
  await client.setAmount(TOKEN, 20);
  await client.open(VIEW);
  client.sandbox.game.faults.set({ slow: 1000 });
  const place = free();
  await tapCard(place);
  await client.close(VIEW);
  await client.open(VIEW);
  await client.wait(2);
  // The reply came after the view was opened again, and the new view must show the card too.
  expect(states()[place - 1]).not.toBe("covered");

  client.sandbox.game.faults.set({ slow: 0 });
  while (!flop().getIsOpenBigRewards()) {
    await tapCard(free());
    await client.wait(1);
  }
  await client.takeReward();
  client.sandbox.game.faults.set({ slow: 1000 });
  // Once the grand prize is found, turning another card asks for confirmation first. The reward
  // button is then tapped while the reply is still on its way: the player must stay on layer 3,
  // and only the later tap leads to layer 4.
  await tapCard(free());
  await client.tap("AlertView", "yesBtn");
  await client.tap(VIEW, "rewardBtn.itemCell");
  await client.wait(4);
  client.sandbox.game.faults.set({ slow: 0 });
  expect([client.text(VIEW, "txt_level"), states().includes("covered")]).toEqual(["第3层", true]);
  await client.tap(VIEW, "rewardBtn.itemCell");
  await client.wait(1);
  expect([client.text(VIEW, "txt_level"), new Set(states())]).toEqual(["第4层", new Set(["covered"])]);
});

test("the server refuses invalid requests about the card flip game", async () => {
  // The casts let the test send any name and body, including ones that the request types don't
  // allow.
  const sendRequest = (name: string, body: object) =>
    client.request(name as "Activity_Flop_Lottery", body as { pos: number });
  await expect(sendRequest("Activity_Flop_Lottery", { pos: 3 })).rejects.toThrow("NotChooseBigReward");
  await expect(sendRequest("Activity_Flop_ChooseBigReward", { id: 51 })).rejects.toThrow(
    "NotAcivitateReward",
  );
  await expect(sendRequest("Activity_Flop_NextLayer", {})).rejects.toThrow("BigRewardNotLottery");
  await sendRequest("Activity_Flop_ChooseBigReward", { id: 21 });
  // The nearest positions outside the valid range of 1 to 16.
  for (const pos of [0, 17]) await expect(sendRequest("Activity_Flop_Lottery", { pos })).rejects.toThrow();
  await client.give(TOKEN, 20);
  await sendRequest("Activity_Flop_Lottery", { pos: 3 });
  await expect(sendRequest("Activity_Flop_Lottery", { pos: 3 })).rejects.toThrow("PosHadLottery");
  await expect(sendRequest("Activity_Flop_GetTimesReward", { times: 55 })).rejects.toThrow("CanNotGetReward");
});

test("the card flip game's tasks are among the daily tasks, and unused tokens are refunded after the event", async () => {
  const tasks = () => ModelManager.DailyTaskModel.tasks.filter(({ activeType }) => activeType === 23).length;
  expect(tasks()).toBe(4);
  await client.open("FlopRewardView");
  // Ending the event must remove its tasks and tokens and also close its windows, one of which was
  // opened just before.
  await client.command("Activity", 23, 3);
  expect([tasks(), client.ownedAmount(TOKEN)]).toEqual([0, 0]);
  expect([client.isSeen(VIEW), client.isSeen("FlopRewardView")]).toEqual([false, false]);
});

test("the red dot for the first visit stays lit until the player has opened the game, also after a new login", async () => {
  await client.enterNew("everything");
  await client.command("Activity", 23, 2);
  const isLitAfterLogin = async () => {
    await client.comeBack();
    await client.wait(1);
    return RedManager.getTips("V_ACTIVITY_23_FIRST");
  };
  // Has to be read before the view opens, because opening it puts the dot out for good.
  const before = await isLitAfterLogin();
  await client.open(VIEW);
  expect([before, await isLitAfterLogin()]).toEqual([true, false]);
});
