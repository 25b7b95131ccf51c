/*
 * Tests the bounty boss from its timetable to whole fights in a sandbox game. The first tests are
 * plain calculations, with the clock mocked where it matters. Those within "one day with the
 * bounty boss" share one client and build on each other: windows, tickets and ranking stay as the
 * test before left them, so their order matters and they can't run alone. The last test enters a
 * new game and looks at effects that must be counted per figure.
 */
import { afterEach, describe, expect, onTestFinished, test, vi } from "vitest";
import { BigNumUtil, DateUtil, DynamicConfigData, FightAttrType, ModelManager } from "#game";
import { host, setHost } from "#host";
import { RPCReq } from "#net";
import { FIGHT_SECONDS } from "../../../../../sandbox/features/OfferRewardBoss/offerBossBalance";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { battleSceneOf, FIGHT_TIMEOUT_SECONDS } from "../Battle/endFightForTests";
import { BattleScene } from "../Battle/Scene/BattleScene";
import { CollectionSkillUpdateType } from "../Battle/Skill/skillEnums";
import { BossLevels } from "../Battle/sharedBossHealth";
import { rowsOf } from "../Battle/testing";
import { hoursText } from "./bountyBossTexts";
import { openOfferFight, skipToTimeOfDay, unlockOfferBoss } from "./testing";

const client = playing("oneHour");
const SKILL = 777;
/**
 * Text, because subHp and getHp deal in strings and a number can't hold forty digits exactly.
 */
const FATAL = "9".repeat(40);
const model = () => ModelManager.OfferRewardBossModel;

// The spies sit on shared models and on a prototype, so without this a mocked clock or battle time
// would carry over into the next test.
afterEach(() => void vi.restoreAllMocks());

// The last column is the BossOpenState. The boss stays 1200 seconds of each hour, and the last
// second counts: at 09:20:00 the remainder is 1200, which isn't more than 1200, so it is still
// there. One second later the next start is 10:00. At 22:20:01 that start would be 23:00, the end
// of the day, so the whole day's range is returned instead.
test.each([
  ["08:59:59", "09:00:00", "09:20", 0],
  ["09:00:00", "09:00", "09:20", 1],
  ["09:20:00", "09:00", "09:20", 1],
  ["09:20:01", "10:00", "10:20", 2],
  ["22:20:00", "22:00", "22:20", 1],
  ["22:20:01", "09:00:00", "23:00:00", 3],
  ["23:10:00", "09:00:00", "23:00:00", 3],
])("the bounty boss's next hours at %s", (time, ...hours) => {
  vi.spyOn(ModelManager.ServerTimeModel, "getTodaySeconds").mockReturnValue(DateUtil.getTimeSecByStr(time));
  expect(model().getNextOpenTime()).toEqual(hours);
});

// The timetable is in the server's time, UTC+8. At UTC-5 it shifts by 13 hours, so 09:00-23:00
// becomes 20:00-10:00; the server's 22:30 is 09:30 there, and 20:00 is still to come the same day.
// At UTC+1 the server's 05:00 is 22:00 of the day before, so the visit at 2:00 gets the prefix for
// tomorrow.
test.each([
  [8, "22:30:00", "明日09:00-23:00"],
  [8, "05:00:00", "09:00-09:20"],
  [-5, "22:30:00", "20:00-10:00"],
  [1, "05:00:00", "明日2:00-2:20"],
])(
  "at UTC%i, when the server's clock shows %s, the bounty boss's next hours are shown as %s",
  (hoursFromUtc, time, hours) => {
    const home = host;
    // Registered before the host is replaced, so that the old one returns even if the expectation
    // fails.
    onTestFinished(() => setHost(home));
    setHost({ ...home, hoursFromUtc: () => hoursFromUtc });
    vi.spyOn(ModelManager.ServerTimeModel, "getTodaySeconds").mockReturnValue(DateUtil.getTimeSecByStr(time));
    expect(hoursText().hours).toBe(hours);
  },
);

test("one hit ends at most one level of the bounty boss, and none ends the last level", () => {
  const rows = DynamicConfigData.t_CopyBossReward[1];
  const levels = Object.values(rows);
  const boss = new BossLevels(rows, 1, true);
  // The blow exceeds both levels together by 5. It ends level 1 and what is left over is taken
  // from level 2, which stands at -5 but isn't ended until the next blow.
  boss.take(levels[0].healthValue + levels[1].healthValue + 5);
  expect([boss.curBossLv, boss.bossHp]).toEqual([2, -5]);
  // -5 less 1 is -6, so level 3 begins with 6 hit points missing.
  boss.take(1);
  expect([boss.curBossLv, boss.bossHp]).toEqual([3, levels[2].healthValue - 6]);
  const last = new BossLevels(rows, levels.length, true);
  // With no level to follow, a blow larger than the remaining hit points is dropped as a whole,
  // and the level stays full.
  last.take(2 * last.bossHp);
  expect([last.curBossLv, last.bossHp]).toEqual([levels.length, last.curMaxHp]);
});

describe("one day with the bounty boss", () => {
  test("the first time after a login the window shows today's difficulty and total damage, not the defaults", async () => {
    await client.skip(2 * DAY);
    await unlockOfferBoss(client);
    await client.open("MainUICopyView");
    await client.tap("MainUICopyView", "btn_offer");
    await client.screen("OfferEnterView");
    // Time for the reply to reqGetInfo to arrive and the window to draw again.
    await client.wait(0.5);
    // The model starts with 1, so a higher level can't be the default.
    expect(model().curBossLevel).toBeGreaterThan(1);
    expect(client.text("OfferEnterView", "txtdesc")).toContain(
      DynamicConfigData.t_BossReward[model().copyLv].desc,
    );
    expect(client.find("OfferEnterView", "goals.hurtbar").value).toBeGreaterThan(0);
    expect(client.text("OfferEnterView", "own.txtrank")).toBe("未上榜");
    // The total is made up of all players' best damage, so the first goal can be passed while this
    // player has no rank yet.
    const goals = ["goals.hurt1", "goals.hurt2", "goals.hurt3"] as const;
    expect(goals.map((goal) => client.find("OfferEnterView", goal).pageOf("state"))).toEqual([
      "passed",
      "ahead",
      "ahead",
    ]);
  });

  test("a ranking that opens before its data has arrived shows no names, and then fills", async () => {
    // The window before has loaded the ranking already, so the model is put back to its state from
    // before any reply. The ranking window must then show neither the text for an empty board nor
    // a taken place.
    Object.assign(model(), { hasRanks: false, rankData: [], myRankData: undefined });
    await client.open("OfferRankView");
    const first = () => client.find("OfferRankView", "podium.rankRole_1").pageOf("state");
    expect([client.text("OfferRankView").includes("还没有人"), first()]).toEqual([false, "unknown"]);
    model().reqRankData();
    await client.until(() => first() === "taken");
    await client.close("OfferRankView");
  });

  test("giving up costs no ticket and reports nothing", async () => {
    const report = vi.spyOn(model(), "reqFinishBoss");
    // Simulate treasures that make the fight ten seconds longer.
    vi.spyOn(BattleScene.prototype, "getBattleTime").mockReturnValue(1000 * (FIGHT_SECONDS + 10));
    await openOfferFight(client);
    await client.wait(5);
    const { value, max } = client.find("OfferBattleView", "time_bar");
    expect(value).toBeLessThan(max);
    await client.tap("OfferBattleView", "btn_close");
    await client.tap("AlertView", "yesBtn");
    // Waits on after leaving, in case the abandoned fight still reports itself later.
    await client.wait(70);
    expect(report).not.toHaveBeenCalled();
    // The ticket count falls in the reply to the report, so without a report both tries remain.
    expect(client.texts("OfferEnterView")).toEqual(expect.arrayContaining(["还剩2次", "未上榜"]));
  });

  test("healing is only shown on the player's own figure", async () => {
    const { battleUtil, playerleader } = await battleSceneOf(client, await openOfferFight(client));
    // Guests may not be in the queue yet when the scene is found, so this waits for the first one.
    const guest = await client.until(() => battleUtil.heroQueue.getAllObj().find(({ isGuest }) => isGuest));
    guest.addHp("777");
    playerleader?.addHp("888");
    expect([client.text().includes("+777"), client.text().includes("+888")]).toEqual([false, true]);
    await client.tap("OfferBattleView", "btn_close");
    await client.tap("AlertView", "yesBtn");
  });

  test("only the player's own damage counts as score, and it is reported once", async () => {
    const report = vi.spyOn(model(), "reqFinishBoss");
    const fight = await openOfferFight(client);
    const { battleUtil, battleParam } = await battleSceneOf(client, fight);
    await client.wait(0.5);
    expect([battleUtil.heroQueue.getObjCount(), battleUtil.petList.length]).toEqual([6, 0]);
    // As on a slow connection, the ranking arrives after the fight has started.
    model().reqRankData();
    // Opens the question about giving up and leaves it unanswered, so that the fight ends
    // underneath it.
    await client.tap("OfferBattleView", "btn_close");
    await client.until(() => fight._isClosing, "the fight's end", FIGHT_TIMEOUT_SECONDS);
    await client.tap("AwardShowView", "awardPanel.btn_ok");
    // The question whether to give up has closed with the fight.
    expect(client.text()).not.toContain("退出不消耗本时段挑战次数");
    // Takes the first call apart; the next line makes sure that there was no second one.
    const [[score, time, level]] = report.mock.calls;
    expect(report).toHaveBeenCalledOnce();
    // Milliseconds. May be less than the limit: the boss grows stronger and can defeat the player.
    expect(time).toBeGreaterThan(1000);
    expect(time).toBeLessThanOrEqual(1000 * FIGHT_SECONDS);
    // The level reached is above the one at the start, so at least one level fell during the
    // fight.
    expect(level).toBeGreaterThan(model().curBossLevel);
    expect(score).toBeGreaterThan(0);
    // The score must stay below half of the fight's whole damage, so a score that included the
    // guests' blows would fail here.
    expect(score).toBeLessThan(Reflect.get(battleParam, "totalHurtVal") / 2);
    expect(client.texts("OfferResultView")).toEqual(
      expect.arrayContaining([
        BigNumUtil.bigToStr(score),
        `${model().myRankData?.rank}`,
        "今日最高纪录已刷新！",
      ]),
    );
    await client.tap("OfferResultView", "btn_ok");
    // One of the two tries is gone now that a fight has been reported.
    expect(client.text("OfferEnterView", "btn_challenge.txttimes")).toBe("还剩1次");
  });

  test("a fight with less damage, which ends with the player's defeat, doesn't change the best score", async () => {
    const best = client.text("OfferEnterView", "own.txthurt");
    const { battleUtil } = await battleSceneOf(client, await openOfferFight(client));
    // Slows the replies down, so that the report is still pending when the window is closed below.
    client.sandbox.game.faults.set({ slow: 1000 });
    // Ends the fight at once by felling the whole side, before it can do as much damage as in the
    // test before.
    for (const hero of battleUtil.heroQueue.getAllObj()) hero.onCrush();
    await client.until(() => RPCReq.isPending("Activity_BossReward_FinishBoss"), "the report");
    // The window closes without a question, because the fight is over.
    await client.tap("OfferBattleView", "btn_close");
    expect([client.isSeen("AlertView"), client.isSeen("OfferBattleView")]).toEqual([false, false]);
    // Lets the reply through, without which the result window wouldn't open.
    client.sandbox.game.faults.set({ slow: 0 });
    await client.screen("OfferResultView");
    await client.wait(0.5);
    expect(client.find("OfferResultView", "updown").pageOf("stateCtrl")).toBe("down");
    await client.tap("OfferResultView", "btn_ok");
    expect(client.text("OfferEnterView", "own.txthurt")).toBe(best);
    // Both tickets are spent on the two reported fights, so this tap gets the hint about missing
    // tries instead of a fight.
    await client.tap("OfferEnterView", "btn_challenge");
    expect(client.text()).toContain("挑战次数不足");
  });

  test("the reward for the player's rank is found, although the table's keys aren't ranks", async () => {
    const { rank = 0 } = model().myRankData ?? {};
    // Makes sure the case is a real one: if the rank were also a key of the table, a plain lookup
    // by rank would pass unnoticed.
    expect(DynamicConfigData.t_BRRankReward[rank]).toBeUndefined();
    await client.tap("OfferEnterView", "stage.btnrank");
    await client.tap("OfferRankView", "btnreward");
    await client.screen("OfferRankRewardView");
    await client.wait(0.5);
    expect(client.text("OfferRankRewardView", "txtrank")).toBe(`第${rank}名`);
    expect(client.find("OfferRankRewardView", "list").numItems).toBe(2);
  });

  test("on the next morning there are new tickets and a new ranking, but no boss yet", async () => {
    await client.close("OfferRankRewardView");
    await client.close("OfferRankView");
    // 08:00 is before the first visit at 09:00. The new tickets matter here, since challenge()
    // checks them first and would otherwise never get to the hint about the boss.
    await skipToTimeOfDay(client, 8 * HOUR);
    await client.tap("OfferEnterView", "btn_challenge");
    expect(client.text()).toContain("首领尚未出现");
    expect(client.texts("OfferEnterView")).toEqual(expect.arrayContaining(["还剩2次", "未上榜"]));
  });
});

test("an effect that works once per fight is counted for each figure separately", async () => {
  await client.enterNew("oneHour2");
  await unlockOfferBoss(client);
  await client.open("OfferEnterView");
  const scene = await battleSceneOf(client, await openOfferFight(client));
  const { battleUtil, playerleader } = scene;
  const own = playerleader!;
  await client.until(() => battleUtil.monsterQueue.getObjCount() > 0, "the boss");
  const guest = await client.until(() => battleUtil.heroQueue.getAllObj().find(({ isGuest }) => isGuest));
  const cooldown = 100;
  guest.collectionSkillManager.triggerSubHpResetSkillCDNum = 0;
  // Stores a cooldown under the player's party. The guest's loss of a hit point just after must
  // leave it alone, so its third entry is still 100.
  battleUtil.updateCommonSkillCDData(own.party, SKILL, [battleUtil.getRunTime(), 1, cooldown]);
  guest.subHp("1");
  expect(battleUtil.getCommonSkillCDData(own.party, SKILL)[2]).toBe(cooldown);

  // Found by its description, which says that it wards off one blow per fight, so the test doesn't
  // depend on a skill id.
  const rescue = Object.values(rowsOf("t_skill")).find(({ skillDesc }) =>
    `${skillDesc}`.includes("每次出战可抵挡一次"),
  )!;
  own.extraSkillList.push(rescue.skillId);
  // Both updates come after the push, so that the line-up takes the added skill into account.
  scene.lineUp.updateAttributes();
  scene.lineUp.updateCollections(CollectionSkillUpdateType.Update);
  own.subHp(FATAL);
  // The skill has caught the fatal blow and left a single hit point. That was its one use for this
  // figure.
  expect(own.getHp()).toBe("1");
  // Wait until the skill's effect no longer protects the player. Meanwhile the boss mustn't kill them: each of its new
  // levels raises its attack.
  for (let halfSeconds = 0; halfSeconds < 6; halfSeconds++) {
    for (const boss of battleUtil.monsterQueue.getAllObj()) boss.setAttr(FightAttrType.finalAttack, "1");
    await client.wait(0.5);
  }
  // The guest falls between the player's two fatal blows. If that renewed the player's one use,
  // the second blow would leave 1 again instead of 0.
  guest.onCrush();
  await client.wait(0.5);
  own.subHp(FATAL);
  expect(own.getHp()).toBe("0");
});
