/*
 * Tests the tower by tapping through its windows in a sandboxed game and reading back texts, red
 * dots and PataModel. Before each test a player with a new name enters and running fights are
 * stopped, so that no progress carries over. startFight leads from the tower's window through the
 * squad window into a fight. Helpers then finish off one side, or the fight is left to run, and
 * the test follows the result to the windows and model values that it should change.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType, ModelManager, RedManager } from "#game";
import { DAY, MINUTE, playing } from "../../../../../tests/client";
import { battleSceneOf, FIGHT_TIMEOUT_SECONDS, killHeroes, killMonsters } from "../Battle/endFightForTests";
import { fullHpOf } from "../Battle/Scene/Referee";

const client = playing("oneHour");
const title = () => client.text("PataView", "txt_level");
const placed = () => client.text("PataTeamView", "txt_num");

/**
 * Needs PataView to be open and a squad with at least one hero, because PataTeamView refuses to
 * start with an empty one.
 */
async function startFight() {
  await client.tap("PataView", "btn_go");
  await client.tap("PataTeamView", "btn_go");
  return client.screen("PataFightView");
}

/**
 * Stays outside the hook so that names don't repeat: oneHour1, oneHour2 and so on.
 */
let players = 0;
beforeEach(async () => {
  await client.enter(`oneHour${++players}`);
  await client.stopFighting();
});

test("the saved squad wins a floor, and the tower moves on when the reward has been taken", async () => {
  await client.command("Tower", 1);
  await client.open("PataView");
  // The first floor with a prize on display is 10, and 10 - 1 = 9 floors remain.
  expect([title(), client.text("PataView", "txt_next")]).toEqual(["禁地1层", "9层后大奖"]);
  // At level 1 no floor has been won, so there is no daily reward yet and the side list holds just
  // the ranking.
  expect([RedManager.getTips("M_PATA_level0"), client.find("PataView", "btnList").numItems]).toEqual([
    true,
    1,
  ]);
  // This request goes past PataModel, so the model can only learn of the squad from what the
  // server sends. The squad window then copies it, and hero 2 alone should reach the fight.
  await client.request("Tower_SaveBattleRoles", { battleRoles: { 1: { pos: 1, id: 2 } } });
  await client.comeBack();
  await client.open("PataView");
  const fight = await startFight();
  expect(
    (await battleSceneOf(client, fight)).battleUtil.heroQueue.getAllObj().map(({ roleId }) => roleId),
  ).toEqual([2]);
  await killMonsters(client, fight);
  await client.screen("AwardShowView");
  expect(title()).toBe("禁地1层");
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  // The title changes with a delay, because PataView_updateWin redraws the window only when the
  // clouds have closed.
  await client.until(() => title() === "禁地2层");
  // Level 2 puts out the first dot, which needs a level below 2, and makes the first daily reward
  // available.
  expect((["M_PATA_level0", "M_PATA_dailyReward"] as const).map((key) => RedManager.getTips(key))).toEqual([
    false,
    true,
  ]);
});

test("the tower's daily reward is paid once a day, and its button returns if the request has failed", async () => {
  await client.open("PataView");
  const buttonCount = () => client.find("PataView", "btnList").numItems;
  const gold = client.money("Gold");
  // Without a connection the request fails, and the failure callback sets dayReward back to false.
  // That is why both buttons are there after the tap.
  client.sandbox.game.disconnectAll();
  // Index 0 is the ranking, so index 1 is the daily reward.
  await client.tap("PataView", "btnList.1");
  expect(buttonCount()).toBe(2);
  await client.wait(5);
  await client.tap("PataView", "btnList.1");
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  expect([client.money("Gold") > gold, buttonCount()]).toEqual([true, 1]);
  // Calls the model directly, because the button is gone by now. This second request on the same
  // day is refused.
  ModelManager.PataModel.reqDailyReward();
  await client.until(() => client.text().includes("今日奖励已领取"));
  expect(buttonCount()).toBe(2);
  await client.skip(DAY);
  expect(ModelManager.PataModel.hasDailyReward).toBe(true);
});

test("the tower's daily reward stays taken if an older push arrives between the tap and its reply", async () => {
  const { PataModel } = ModelManager;
  await client.open("PataView");
  const { level, teamData: battleRoles } = PataModel;
  PataModel.reqDailyReward();
  // Dispatched in the same step as the request, so it sets dayReward to false before the reply is
  // handled. The last check can only pass if the reply sets the value again.
  Dispatcher.dispatchEvent("Tower_PushInfo", { data: { level, battleRoles, dayReward: false } });
  await client.takeReward();
  expect(PataModel.hasDailyReward).toBe(false);
});

test("the red dot for the tower's daily reward stays until it is taken, and returns on the next day", async () => {
  const isLit = () => RedManager.getTips("M_PATA_dailyReward");
  await client.open("PataView");
  expect(isLit()).toBe(true);
  await client.tap("PataView", "btnList.1");
  await client.takeReward();
  expect(isLit()).toBe(false);
  await client.skip(DAY);
  expect(isLit()).toBe(true);
});

test("the place for a second hero in the tower's squad opens exactly when its floor is won", async () => {
  const places: (string | undefined)[] = [];
  // The command sets the next floor to fight for. At 10, floor 10 is not won yet, and isPlaceOpen
  // needs a level above the lock's layer of 10, so 11 is the first level that opens the place.
  for (const floor of [10, 11]) {
    await client.command("Tower", floor);
    await client.open("PataTeamView");
    // The text ends in the number of open places, as in 可上阵：0/1, so its last character is enough.
    places.push(placed().at(-1));
    await client.tap("PataTeamView", "btn_close");
  }
  expect(places).toEqual(["1", "2"]);
});

test("changes in the window for the tower's squad are only saved by a fight, and the player is told why a hero can't be placed", async () => {
  await client.command("Tower", 5);
  await client.open("PataTeamView");
  await client.tap("PataTeamView", "hero2");
  expect(client.text()).toContain("10层解锁");
  await client.tap("PataTeamView", "hero1");
  // This tap takes a hero out: the saved squad also has one in a place that is closed at level 5.
  // Only after both taps is the squad empty, so that btn_go refuses to start.
  await client.tap("PataTeamView", "teamList.0");
  await client.tap("PataTeamView", "btn_go");
  expect([placed(), client.text().includes("请先上阵")]).toEqual(["可上阵：0/1", true]);
  await client.command("Tower", 5); // Sends the saved squad again, as midnight does.
  // The hero removed above must not come back. PataView_update only adds heroes who were not in
  // the saved squad when the window last saw it.
  expect(placed()).toBe("可上阵：0/1");
  await client.tap("PataTeamView", "teamList.0");
  // Only one place is open at this level, and the tap before has filled it.
  await client.tap("PataTeamView", "teamList.1");
  expect([placed(), client.text().includes("出战已满")]).toEqual(["可上阵：1/1", true]);
  await client.tap("PataTeamView", "btn_close");
  // The window edited its own copy and closed without a fight, so the model still has hero 1 in
  // place 1.
  expect(ModelManager.PataModel.teamData[1].id).toBe(1);
});

test("heroes defeated in the tower are reported by their own ids, and are back in the open squad window after a rest", async () => {
  await client.open("PataView");
  const first = await startFight();
  const { heroQueue } = (await battleSceneOf(client, first)).battleUtil;
  // Hero 2 falls while the rest of the squad fights on, so the win that follows has exactly one
  // loss to report.
  heroQueue
    .getAllObj()
    .find(({ roleId }) => roleId === 2)
    ?.onCrush();
  await client.wait(1);
  await killMonsters(client, first);
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  expect(ModelManager.PataModel.dedeadRoles).toEqual([2]);

  await killHeroes(client, await startFight());
  await client.screen("CopyFailedView");
  await client.close("CopyFailedView");
  await client.tap("PataView", "btn_go");
  // A defeated hero is refused by toggle with a message, and the count stays at 0 of 2.
  await client.tap("PataTeamView", "teamList.1");
  expect([placed(), client.text().includes("该侠客已重伤")]).toEqual(["可上阵：0/2", true]);
  // The squad window stays open during the rest, so the recovered heroes have to arrive through
  // PataView_update. It puts them into the two free places.
  await client.skip(3 * MINUTE);
  expect(placed()).toBe("可上阵：2/2");
});

test("a player who leaves a lost fight in the tower before the server replies doesn't get the window with advice", async () => {
  await client.open("PataView");
  const fight = await startFight();
  const { heroQueue } = (await battleSceneOf(client, fight)).battleUtil;
  // The slowed reply leaves time to close the window before the report is answered.
  client.sandbox.game.faults.set({ slow: 1000 }, 1000);
  // Loops over a copy, so that changes to the queue while heroes fall can't make it skip one.
  for (const hero of [...heroQueue.getAllObj()]) hero.onCrush();
  await client.until(() => fight.battleObj?.battleUtil.isGameEnd);
  await client.tap("PataFightView", "btn_close");
  // The model has to take in the reply although the window is gone, because whileOpen ties only
  // the callback to the window. The seconds after it give an unwanted window time to appear.
  await client.until(() => ModelManager.PataModel.dedeadRoles.length > 0, "the answer");
  await client.wait(3);
  expect(client.isSeen("CopyFailedView")).toBe(false);
});

test("a floor of the tower that was won while the connection was lost counts, even if the player saves the next squad meanwhile", async () => {
  const { PataModel } = ModelManager;
  const { level } = PataModel;
  await client.open("PataView");
  await startFight();
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true }, 2000);
  await client.wait(0.5);
  // Sends the end of the fight by hand, so that the win is reported while the connection is down.
  Dispatcher.dispatchEvent("battle_onPataBattleWin", { deadHero: [2] });
  await client.tap("PataFightView", "btn_close");
  await client.until(() => {
    // Repeated with each check of the condition. As long as the report is pending, reqSetTeamData
    // sends nothing, so these calls must not get ahead of the win.
    PataModel.reqSetTeamData({ 1: { pos: 1, id: 1 } });
    return PataModel.level > level;
  }, "the win");
});

test("for a player far ahead, the tower's window shows by how much its monsters are really stronger", async () => {
  // Four floors above the day's limit. Attack grows by 1.08⁴ ≈ 1.360, shown as 36%, and health by
  // 1.1⁴ = 1.4641, shown as 46%.
  const level = DynamicConfigData.t_PataLonely[ModelManager.ServerTimeModel.getOpenDay() + 1].layer + 4;
  await client.command("Tower", level);
  await client.open("PataView");
  expect(client.texts("PataView")).toEqual(expect.arrayContaining(["怪物攻击：+36%", "怪物血量：+46%"]));
  const { monsterQueue } = (await battleSceneOf(client, await startFight())).battleUtil;
  const [guard] = await client.until(() => monsterQueue.getObjCount() > 0 && monsterQueue.getAllObj());
  // Rebuilds the guard's health without the extra strength: the fight's value times the monster's
  // share, which is stored in ten-thousandths. Dividing the real health by it leaves the bare
  // factor, 1.4641.
  const usual = DynamicConfigData.t_fight[DynamicConfigData.t_Pata[level].fightId].hp;
  const share = DynamicConfigData.t_monster[guard.entityId].strength.hp / 10_000;
  expect(Number(fullHpOf(guard)) / (usual * share)).toBeCloseTo(1.4641, 3);

  // Closing the window abandons a fight that is still undecided. More than a minute later it must
  // not have reported a result.
  const report = vi.spyOn(ModelManager.PataModel, "reqBattleEnd");
  await client.tap("PataFightView", "btn_close");
  await client.wait(70);
  expect(report).not.toHaveBeenCalled();
});

test("after the last floor the tower's window shows that floor's name, and pays its daily reward", async () => {
  // Floors are numbered from 1 without gaps, so the number of rows is also the last floor. One
  // level higher has no row, which is how the window recognises the roof.
  const last = Object.keys(DynamicConfigData.t_Pata).length;
  await client.command("Tower", last + 1);
  await client.open("PataView");
  expect([title(), client.isSeen("PataView", "btn_go")]).toEqual([`禁地${last}层`, false]);
  expect(client.text("PataView")).not.toContain("0点后可再领每日奖励");
  await client.tap("PataView", "btn_daily");
  await client.takeReward();
  expect(client.isSeen("PataView", "btn_daily")).toBe(false);
  expect(client.text("PataView")).toContain("0点后可再领每日奖励");
});

test("on a floor of the tower that gives a hero, the hero is shown first, then the other rewards and the victory", async () => {
  await client.command("Tower", 50);
  await client.command("AddAttr", FightAttrType.attack, 1e7);
  await client.open("PataView");
  // Floor 50 has a prize of its own on display, so the text speaks of this floor and not of a
  // distance.
  expect(client.text("PataView", "txt_next")).toBe("本层大奖");
  await killMonsters(client, await startFight());
  // The order of the two taps is part of the test: the hero's window comes before the one with the
  // other rewards.
  await client.tap("HeroShowView", "awardPanel.btn_ok");
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  await client.until(() => ModelManager.PlayerRoleModel.getRole(3));
  await client.until(() => client.isSeen("PataView") && title() === "禁地51层");
});

test.each([
  ["oneHour", 17],
  ["everything", 299],
  ["everything", 300],
])("player %s wins floor %i of the tower without a tap", async (player, floor) => {
  // Replaces the player from the hook. The floor in the name keeps the two runs with "everything"
  // apart.
  await client.enter(`${player}${floor}`);
  // On a server this old, no floor makes the monsters stronger.
  await client.comeBack(61 * DAY);
  await client.goHome();
  await client.command("Tower", floor);
  await client.open("PataView");
  const fight = await startFight();
  // The fight window closes itself once its report is answered, so this waits for the fight and
  // the report together.
  await client.until(() => fight._isClosing, "the fight's end", FIGHT_TIMEOUT_SECONDS);
  // The empty list also demands that no hero fell on the way.
  expect([ModelManager.PataModel.level, ModelManager.PataModel.dedeadRoles]).toEqual([floor + 1, []]);
});
