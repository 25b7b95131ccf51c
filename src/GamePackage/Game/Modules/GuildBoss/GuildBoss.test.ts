/*
 * Plays the guild's trial through one client that all the tests share, from the day of joining to
 * a midnight some days later. Tickets, boxes, open windows and the clock carry over, so the tests
 * depend on their order: the fight in the second test leaves the two tickets that the fourth one
 * starts with. Faults in the sandbox delay or cut off replies at the moments when a result could
 * be lost or counted twice.
 */
import { expect, test } from "vitest";
import { DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager, TimeLib } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { battleSceneOf, killHeroes } from "../Battle/endFightForTests";
import { GuildBoxType } from "./GuildBossModel";

const client = playing("everything");
const model = () => ModelManager.GuildBossModel;
/**
 * Gives the ticket dot first, then the box dot, read anew at each call.
 */
const dots = () => (["M_GUILD_fightNum", "M_GUILD_boxReward"] as const).map((key) => RedManager.getTips(key));

test("a new guild member can't open the trial's boxes on the day of joining, and sees red dots only from the next day on", async () => {
  await client.stopFighting();
  await client.open("GuildMainView");
  expect(dots()).toEqual([false, false]);
  // The request bypasses the window and its button, so this checks the refusal of the request
  // itself.
  await expect(client.request("Guild_GuildBossRewared", { type: 1 })).rejects.toThrow("Guild_ForbidBox");
  await client.skip(DAY);
  await client.wait(1);
  // Only the ticket dot is certain here, as the box dot also depends on whether the guild has won
  // boxes.
  expect(dots()[0]).toBe(true);
  ModuleUtil.setCloseModuleId([ModuleId.GuildBoss.id]);
  expect(RedManager.getTips("M_GUILD_BOSS")).toBe(false);
  // Reopening the module also matters for the later tests, which use the same client.
  ModuleUtil.setCloseModuleId([]);
  expect(RedManager.getTips("M_GUILD_BOSS")).toBe(true);
});

test("a fight of the guild's trial is rewarded exactly once, even if the connection is lost at its end", async () => {
  const merit = client.money("GuildSci");
  await client.open("GuildTrialView");
  await client.tap("GuildTrialView", "btn_go");
  const fight = await client.screen("GuildBossFightView");
  await battleSceneOf(client, fight);
  await client.wait(6);
  expect(client.find("GuildBossFightView", "bar_hp").value).toBeGreaterThan(0);
  client.expectError(/onError/);
  // The fault must be in place before the heroes die, because the end of the fight sends the
  // result.
  client.sandbox.setFaults({ gone: true }, 5000);
  await killHeroes(client, fight);
  const { level } = (await client.screen("GuildTrialSucessView"))._args;
  await client.wait(1);
  expect(level).toBeGreaterThan(80);
  // `level` counts the levels passed, while the label names the one reached: 85 passed would show
  // as Lv.86.
  expect(client.text("GuildTrialSucessView", "txt_level")).toBe(`Lv.${level + 1}`);
  await client.tap("GuildTrialSucessView", "btn_ok");
  // A result that was counted twice would bring 20 instead of 10.
  expect(client.money("GuildSci") - merit).toBe(10);
  expect(client.text("GuildTrialView", "btn_go.btn_fightNum.title")).toBe("还剩2次");
  // A ticket takes 8 hours to come back, so the countdown reads 07:59 once a few seconds have gone
  // by.
  expect(client.text("GuildTrialView", "txt_time")).toMatch(/^0[78]:\d\d:\d\d后回复一次$/);
  expect(client.text("GuildTrialView", "myRank.txt_rank")).not.toBe("未上榜");
});

test("every member may open the guild's boxes, up to the guild's daily limit", async () => {
  await client.tap("GuildTrialView", "stage.btn_test");
  await client.wait(0.5);
  const { normalBoxMax } = DynamicConfigData.t_Faction[ModelManager.GuildModel.getGuildInfo()?.level ?? 1];
  const won = model().getBoxNum(1);
  expect(won).toBeGreaterThanOrEqual(2);
  expect(client.text("GuildTrialBoxView")).toContain(ModelManager.PlayerModel.username);
  await client.tap("GuildTrialBoxView", "normal.btn_get");
  await client.takeReward();
  // One tap opens as many boxes as allowed: with 7 won and a limit of 5 it would be 5, with 3 won
  // it would be 3.
  expect(model().nBoxRewardTimes).toBe(Math.min(won, normalBoxMax));
  await client.tap("GuildTrialBoxView", "normal.btn_get");
  // Which toast appears depends on what ran out first, the guild's boxes or the member's daily
  // limit.
  expect(client.text()).toMatch(/没有可领取的宝箱|领取已达上限/);
  const { level } = ModelManager.GuildModel;
  await client.restart(60);
  await client.wait(1);
  expect(model().nBoxRewardTimes).toBe(Math.min(won, normalBoxMax));
  // The level limits the number of boxes. The player hasn't opened the guild's screen since the restart.
  expect(ModelManager.GuildModel.level).toBe(level);
});

test("a player who waits in the trial's window sees the next ticket arrive", async () => {
  await client.open("GuildTrialView");
  expect(client.text("GuildTrialView", "btn_go.btn_fightNum.title")).toBe("还剩2次");
  // The window stays open during the skip, so the count can only change if the window itself
  // notices that a ticket is due.
  await client.skip(8 * HOUR);
  await client.wait(2);
  expect(client.text("GuildTrialView", "btn_go.btn_fightNum.title")).toBe("还剩3次");
});

test("the next fight of the guild's trial can only begin after the result of the last one has arrived", async () => {
  await client.tap("GuildTrialView", "btn_go");
  const fight = await client.screen("GuildBossFightView");
  await battleSceneOf(client, fight);
  await client.wait(1);
  // Replies take 1.5 seconds, so the tap half a second after the fight still finds the result
  // pending.
  client.sandbox.setFaults({ slow: 1500 }, 4000);
  await killHeroes(client, fight);
  await client.wait(0.5);
  await client.tap("GuildTrialView", "btn_go");
  await client.screen("GuildTrialSucessView");
  // Leaves time for a fight that the early tap might have started late.
  await client.wait(3);
  expect(client.visibleViews()).not.toContain("GuildBossFightView");
});

test("at midnight the opened boxes are forgotten, even if the device's clock runs a little fast", async () => {
  // A new day makes boxes available to this member again, as an earlier test may have used up the
  // limit.
  await client.skip(DAY);
  await client.command("GuildBossBoxAdd", 1);
  model().reqGuildGetBoxRewared(GuildBoxType.k_Normal);
  await client.takeReward();
  // Without an opened box, the zero at the end would prove nothing.
  expect(model().nBoxRewardTimes).toBeGreaterThan(0);
  // The half second makes the client's check for a new day fall between the two midnights.
  await client.skip(TimeLib.getDayResidueSecond() - 3.5);
  const clock = ModelManager.ServerTimeModel;
  // The client now runs 0.99 seconds ahead, so it reaches midnight about 2.5 seconds from here and
  // the server after about 3.5. The wait of 6 seconds covers both.
  clock.startClock(clock.getServerTimeMS() + 990);
  await client.wait(6);
  expect(model().nBoxRewardTimes).toBe(0);
});
