/*
 * Plays through the races, which are rankings that belong to activities, in a sandboxed client.
 * Points come from counters raised directly on the server, and a race ends by skipping days. The
 * tests share one client, so each one after the first goes home before it opens its windows.
 * Results that depend on a reply are awaited with `until`, since the window is updated some time
 * after the server's state.
 */
import { expect, test, vi } from "vitest";
import { ActivityType, BindManager, ModelManager, RedManager } from "#game";
import { increaseCounter, SummonType } from "#rules";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { DAY, playing } from "../../../../../tests/client";

const client = playing("everything");
const type = ActivityType.SummonRank;
/**
 * Read anew at each call. `race` is the dot for the whole feature: it is on while the gift alone
 * is waiting, and has to go out with the last of the other three.
 */
const dots = () => ({
  task: RedManager.getTips(`RankTask_reward_${type}`),
  round: RedManager.getTips(`RoundReward_${type}`),
  pack: RedManager.getTips(`RankGift_free${type}`),
  race: RedManager.getTips("M_ACTIVITY_RANK"),
});

test("a race's red dots go out when everything is claimed, its rounds follow each other, and its end closes the window", async () => {
  await client.open("RankActivityView");
  await client.tap("RankActivityView", "win.list_info.0.btn_go");
  await client.until(() => client.text("RankActivityMainView", "win.own.txt_next") === "召唤1次即可上榜");
  // Before the player has any points only the free gift can be claimed, and it lights the race's
  // dot too.
  expect(dots()).toEqual({ task: false, round: false, pack: true, race: true });

  // Enough summons and daily tasks to finish the tasks and the three rounds claimed below.
  client.onServer((player) => {
    increaseCounter(player, "SummonCount", 10_000, SummonType.Skill);
    increaseCounter(player, "DailyTask", 100);
  });
  await client.until(() => dots().round);
  await client.tap("RankTaskView", "taskList.0");
  await client.takeReward();
  // The round expected after each claim: the first leads to 2 and the second to 3. The third claim
  // stays at 3, because no round follows.
  for (const round of [2, 3, 3]) {
    await client.tap("RankTaskView", "roundReward.btn_getRoundReward");
    await client.takeReward();
    expect(ModelManager.RankActivityModel.roundOf(type)).toBe(round);
  }
  await client.tap("RankActivityMainView", "win.tabBar.3");
  await client.tap("RankGiftView", "list_gift.0.btn_free");
  await client.takeReward();
  expect(dots()).toEqual({ task: false, round: false, pack: false, race: false });

  await client.tap("RankActivityMainView", "win.tabBar.2");
  expect(client.text("RankActivityMainView", "win.own.txt_rank")).toBe("1");
  // Goes past the end of the race while its window is on top, where the message has to appear.
  await client.skip(2 * DAY);
  await client.until(() => client.text().includes("活动结束"));
});

test.each([
  ["the button below", () => client.tap("RankActivityMainView", "win.own.btn_go")],
  ["a task", () => client.tap("RankTaskView", "taskList.0.btn_get")],
])("the player's rank in a race is updated on return from the screen that %s opens", async (_opener, go) => {
  const activityType = ActivityType.WarriorSpiritRank;
  await client.goHome();
  await client.command("Activity", activityType, 2);
  await client.open("RankActivityMainView", { activityType });
  // Makes sure that the player starts without a rank, so that the 1 at the end can only come from
  // the points earned in between.
  await client.until(() => client.text("RankActivityMainView", "win.own.txt_unit") === "未上榜");
  await go();
  await client.screen("WarriorSpiritLotteryView");
  // The points arrive while the other screen covers the race. Closing that screen has to be enough
  // to update the rank.
  client.onServer((player) => increaseCounter(player, "WarriorSpiritCount", 1_000_000));
  await client.close("WarriorSpiritLotteryView");
  await client.until(() => client.text("RankActivityMainView", "win.own.txt_rank") === "1");
});

test("the winners stay on their podium while the player turns to another tab", async () => {
  await client.goHome();
  await client.command("Activity", type, 2);
  await client.open("RankActivityMainView", { activityType: type });
  await client.wait(1);
  expect(client.find("RankActivityMainView", "win.rankRole_1.roleModel").visible).toBe(true);
  // Set up after the podium has been built, so it counts only the figures that the change of tab
  // would build again.
  const builtFigures = vi.spyOn(BindManager, "bindRoleModelItem");
  await client.tap("RankActivityMainView", "win.tabBar.1");
  await client.wait(1);
  expect(builtFigures).not.toHaveBeenCalled();
});

test("the open window of the fishing contest is updated when the contest starts", async () => {
  const activityType = ActivityType.FishGameRank;
  await client.goHome();
  await client.command("Activity", activityType, 3);
  await client.open("RankActivityMainView", { activityType });
  expect(client.isSeen("RankActivityMainView", "win.pill")).toBe(false);
  await client.until(() => client.text("RankActivityMainView", "win.own.txt_next") === "周末开放");
  // The window isn't reopened. It said that the contest opens at the weekend, and now has to show
  // the pill and the invitation by itself.
  await client.command("Activity", activityType, 2);
  await client.until(() => client.isSeen("RankActivityMainView", "win.pill"));
  await client.until(() => client.text("RankActivityMainView", "win.own.txt_next") === "钓得1分即可上榜");
});

test("a race that ends while another window covers it closes without a message", async () => {
  await client.goHome();
  const races = ModelManager.ActivityModel.getRankActivityInfoList();
  const activityType = races.find((race) => race.type !== ActivityType.FishGameRank)?.type;
  await client.open("RankActivityMainView", { activityType });
  await client.open("FishGameView");
  // The race ends while the fishing screen lies on top of its window.
  await client.skip(2 * DAY);
  await client.wait(2);
  // The same message that the first test waits for. It mustn't appear over a screen that has
  // nothing to do with the race.
  expect(client.text()).not.toContain("活动结束");
  await client.close("FishGameView");
  expect(client.isSeen("RankActivityMainView")).toBe(false);
});

test("the fishing screen's button opens the fishing contest, even if another race's window is open below", async () => {
  const activityType = ActivityType.GemLvRank;
  await client.goHome();
  await client.command("Activity", activityType, 2);
  await client.open("RankActivityMainView", { activityType });
  await client.open("FishGameView");
  // A window of the same name is already open below with the gem race, so its contents have to
  // change to the fishing contest.
  await client.tap("FishGameView", "btn_rank");
  await client.wait(1);
  expect(client.text("RankActivityMainView", "win.plaque")).toContain("鱼王争霸");
});

test("players who can't earn points in a race read why, instead of an invitation", async () => {
  const { ChapterRank, CostItemRank, CostItemRank2, GemLvRank, SceneBossRank } = ActivityType;
  // Starts a race, opens it and returns the line below the player's rank, with whether the button
  // is there. Waiting for 未上榜 makes sure that the own row has been filled.
  const invitation = async (activityType: ActivityType) => {
    await client.goHome();
    await client.command("Activity", activityType, 2);
    await client.open("RankActivityMainView", { activityType });
    await client.until(() => client.text("RankActivityMainView", "win.own.txt_unit") === "未上榜");
    const hasButton = client.isSeen("RankActivityMainView", "win.own.btn_go");
    return [client.text("RankActivityMainView", "win.own.txt_next"), hasButton];
  };
  // This player has everything at its maximum and can't earn more points. The race's name is
  // passed along so that a failure tells which one it was.
  for (const type of [ChapterRank, CostItemRank, CostItemRank2, GemLvRank])
    expect(await invitation(type), ActivityType[type]).toEqual(["已达最高，不再计分", false]);
  await client.enter("oneHour");
  // Stage 90 lies before 112, where the bosses in the wild open. The boss race therefore names
  // that condition, while the race for fodder can already be joined and keeps its button.
  client.onServer((player) => fastForwardTo(player, 90));
  await client.comeBack();
  expect(await invitation(SceneBossRank)).toEqual(["通关第112关开启野外首领", false]);
  expect(await invitation(CostItemRank)).toEqual(["喂1份草料即可上榜", true]);
});
