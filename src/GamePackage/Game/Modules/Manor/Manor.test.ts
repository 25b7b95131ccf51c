/*
 * Drives a complete game client against the sandbox server and checks planting, theft, building
 * upgrades, the herb shop and the red dots of the manor as a player sees them. The tests share one
 * client and build on each other: beds, levels and open windows left by one test are the starting
 * point of the next, so their order matters. Some tests begin again by entering with another
 * account or by going home first. Taps go through the real windows, while expectations read either
 * the shown text or the state of the model. Further clients on the same sandbox play the rivals,
 * friends and owners of other gardens.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { ActivityType, ModelManager, RedManager, screenCenterOf, serverTime } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { HERBS, MANURE, PLANTS, TEA } from "../../../../../sandbox/features/Manor/gardenBalance";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { DAY, MINUTE, playing } from "../../../../../tests/client";
import { buyWithCoupons } from "../Recharge/testing";
import { LandPlot } from "./LandPlot";
import { ManorLogType } from "./sharedWithServer";

const client = playing("oneHour");
const model = () => ModelManager.ManorModel;
const VIEW = "ManorView";
/**
 * The narrow id type keeps the template a literal path, so that the compiler can check it against
 * the nodes of the view. Ids found at run time are therefore cast with `as 1`.
 */
const bed = (id: 1 | 2 | 3) => `land.landItem_${id}.ground` as const;
const SHOP = ActivityType.DrugManorShop;
const [FIRST_WARE, MANOR_CARD] = [1, 5];
/**
 * Reads the dot of the manor as a whole, whichever of its single dots is the cause.
 */
const isLit = () => RedManager.getTips("M_MANOR");

/**
 * Passes one chapter more than the manor needs. The chapter model is refreshed by hand after the
 * command, and the wait leaves time for the manor's data to arrive, without which `getManorLevel`
 * returns 0.
 */
async function unlockManor() {
  await client.stopFighting();
  await client.command("Chapters", opensAt.manor + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(1);
}

beforeAll(unlockManor);

test("planting, manuring and harvesting by tap brings the manor a new level", async () => {
  // The manor works at once, although it was unlocked while the player was online.
  expect([model().getManorLevel(), isLit()]).toEqual([1, true]);
  // The same bed is tapped four times and each tap means something else: choose a seed, open the
  // plant's window to hasten it, pluck the ripe plant, and collect the herbs. The waits between
  // them let the effects and replies finish, as a tap that comes too early would meet the bed in
  // its former state.
  await client.open(VIEW);
  await client.tap(VIEW, bed(1));
  await client.tap("SeedChooseView", "btn_speed");
  await client.wait(4);
  await client.tap(VIEW, bed(1));
  await client.tap("PlantInfoView", "btn_speed");
  expect(client.text("ManorBuyView", "txt_num")).toBe("2/2");
  await client.tap("ManorBuyView", "btn_ok");
  await client.wait(3);
  await client.tap(VIEW, bed(1));
  await client.wait(7);
  await client.tap(VIEW, bed(1));
  await client.wait(2);
  await client.takeReward();
  expect({
    herbs: client.ownedAmount(HERBS),
    manure: client.ownedAmount(MANURE.common),
    seeds: client.ownedAmount(PLANTS[0].seed),
    level: model().getManorLevel(),
    text: client.text(VIEW, "txt_level"),
  }).toEqual({ herbs: 7, manure: 4, seeds: 9, level: 2, text: "等级2" });
  // The harvest must also be in the log, with the same 7 herbs that were added to the bag.
  await client.tap(VIEW, "btn_record");
  await client.wait(0.5);
  expect(client.text("ManorRecordView", "win.list_record.0")).toContain("收获了7个山菇");
  await client.close("ManorRecordView");
});

test("a ripe plant attracts a thief, who can be caught and leaves all the loot", async () => {
  await client.tap(VIEW, bed(2));
  await client.tap("SeedChooseView", "btn_speed");
  // `time` is in minutes. The extra half minute lies after ripening, since a thief only comes for
  // a ripe plant.
  await client.skip((PLANTS[0].time + 0.5) * MINUTE);
  await client.wait(2);
  expect(client.text(VIEW)).toContain("有贼！");
  await client.tap(VIEW, bed(2));
  await client.tap("PlantStealingView", "win.btn_fight");
  await client.screen("ManorFightView");
  // The fight plays by itself, so the test waits for its window to go, with a limit of 120 instead
  // of a fixed pause.
  await client.until(() => !client.visibleViews().includes("ManorFightView"), "the fight's end", 120);
  await client.wait(0.5);
  expect(client.text()).toContain("驱赶成功");
  expect(isLit()).toBe(true);
  await client.tap(VIEW, bed(2));
  await client.wait(1);
  // The plucked plant still yields 7 herbs, as many as the undisturbed harvest in the first test,
  // so the thief has taken nothing.
  expect(model().getLandInfo(2)?.num).toBe(7);
  const hasNews = () => RedManager.getTips("V_Manor_NewRecord");
  expect(hasNews()).toBe(true);
  // Opening the log is what marks its entries as seen, hence the dot is read once before and once
  // after.
  await client.tap(VIEW, "btn_record");
  await client.wait(0.5);
  expect(hasNews()).toBe(false);
  await client.close("ManorRecordView");
});

test("if the fight's result arrives after the thief has gone, the thief got away, and no error is shown", async () => {
  // No fight is in progress here, so the server refuses the report. Although `true` is passed in,
  // the callback must get `false`.
  const outcomes: boolean[] = [];
  model().reqEndChallenge(true, (isDrivenOff) => outcomes.push(isDrivenOff));
  await client.wait(0.5);
  expect(outcomes).toEqual([false]);
  expect(client.text()).not.toContain("没有进行中的战斗");
});

test("a plant that ripens at home plays no effect in another player's garden, where the player can steal", async () => {
  await client.wait(7);
  await client.tap(VIEW, bed(1));
  await client.tap("SeedChooseView", "btn_speed");
  // Leaves 20 seconds of growth, enough to reach the other garden before the plant at home ripens.
  await client.skip(PLANTS[0].time * MINUTE - 20);
  await client.tap(VIEW, "btn_steal");
  await client.wait(1);
  const { nearbyList = [] } = await client.request("DrugManor_QueryStealList", { type: 3 });
  await client.tap("StealListView", "list_main.1.list_data.0.btn_steal");
  await client.screen("ManorOtherView");
  await client.wait(1);
  // `sec` is the server time of ripening, so the difference is the number of seconds still to
  // wait. It must be positive, or the effect would have played before the spy is in place.
  const ripensIn = () => (model().getLandInfo(1)?.sec ?? 0) - serverTime();
  expect(ripensIn()).toBeGreaterThan(0);
  // A spy on the prototype sees the calls of the plots in both gardens, and `mock.contexts` tells
  // which plot each call was made on. Exactly one call is expected, from a plot at home.
  const play = vi.spyOn(LandPlot.prototype, "play");
  await client.wait(ripensIn() + 2);
  const playedInOwnGarden = play.mock.contexts.map((one) => (one as LandPlot).isOwn);
  play.mockRestore();
  expect(playedInOwnGarden).toEqual([true]);
  // The title is the owner's name with a suffix. Without the suffix it can be looked up in the
  // list of neighbours to find the player's id.
  const name = client.text("ManorOtherView", "txt_otherName").replace("的庄园", "");
  const { playerId } = nearbyList.find((neighbour) => neighbour.name === name)!;
  const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
  const now = serverTime();
  // Ripe for stealing means planted, past its time and without a thief at work. `sec` defaults to
  // 0, so a plant without a time counts as ripe.
  const ripe = info.land?.find(({ plantId, sec = 0, playerInfo }) => plantId && sec < now && !playerInfo);
  expect(ripe).toBeDefined();
  const robbed = `land.landItem_${ripe!.id as 1}.ground` as const;
  // Slow replies hold the theft open long enough for the second tap to fall between request and
  // answer.
  client.sandbox.setFaults({ slow: 800 }, 3000);
  await client.tap("ManorOtherView", robbed);
  await client.tap("PlantInfoView", "btn_steal");
  // The theft has already begun.
  await client.tap("ManorOtherView", robbed);
  await client.screen("PlantInfoView");
  // The window may open again, but must not offer a second theft of the same plant.
  expect(client.isSeen("PlantInfoView", "btn_steal")).toBe(false);
  await client.close("PlantInfoView");
  await client.wait(2);
  expect(model().getStealingLeftTime()[0]).toBeGreaterThan(60);
  expect(client.isSeen("ManorOtherView", "txt_stealime")).toBe(true);
  await client.skip(model().getStealingLeftTime()[0]);
  // Success and being driven out are both valid ends, so the pattern accepts either message.
  const ended = /偷取了\d+个花果|被赶了出来/;
  await client.until(() => ended.test(client.text()), "word of how the theft has ended", 5);
});

test("a plant that another player has just begun to steal is shown with its thief", async () => {
  const now = serverTime();
  const { nearbyList = [] } = await client.request("DrugManor_QueryStealList", { type: 3 });
  // Looks into all neighbouring gardens at once, because the list alone doesn't tell which of them
  // has a ripe plant.
  const gardens = await Promise.all(
    nearbyList.map(async ({ playerId, name }) => {
      const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
      // Stricter than a look at the time alone: a plant with `num` has already been plucked and
      // can't be stolen.
      const ripe = info.land?.find(
        (bed) => bed.plantId && !bed.num && (bed.sec ?? 0) < now && !bed.playerInfo,
      );
      return { playerId, playerName: name, ripe };
    }),
  );
  const { ripe, ...garden } = gardens.find((one) => one.ripe)!;
  const bed = `land.landItem_${ripe!.id as 1}` as const;
  await client.open("ManorOtherView", garden);
  await client.wait(1);
  await client.tap("ManorOtherView", `${bed}.ground`);
  await client.screen("PlantInfoView");
  // The rival enters only after the player's window is open. That window thus still shows a plant
  // without a thief when the player taps to steal, and the refusal has to bring the garden up to
  // date.
  const rival = new GameClient(client.sandbox);
  await rival.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  await rival.request("DrugManor_StealDrug", { playerId: garden.playerId, id: ripe!.id });
  await client.tap("PlantInfoView", "btn_steal");
  await client.wait(1);
  expect(client.find("ManorOtherView", bed).pageOf("stealCtrl")).toBe("yes");

  // The other thief gets away, whatever became of the player's own last theft.
  model().manorInfo!.record = [{ id: ManorLogType.WasDrivenOut, sec: serverTime() }];
  const flee = vi.spyOn(
    LandPlot.prototype as unknown as { playEscape(isCaught: boolean): void },
    "playEscape",
  );
  // Plant ids start at 1 and the table at 0, hence the subtraction. `sneak` is the length of a
  // theft in minutes.
  await client.skip(PLANTS[ripe!.plantId! - 1].sneak * MINUTE);
  await client.wait(2);
  // One call with `false`: the rival leaves once and uncaught, although the newest entry in the
  // player's own log tells of being driven out.
  expect(flee.mock.calls).toEqual([[false]]);
  flee.mockRestore();
  await rival.close();
});

test("when a building upgrade finishes by itself, the window to speed it up closes", async () => {
  await client.close("ManorOtherView");
  await client.give("BuildingPoint", 500);
  await client.wait(0.5);
  // Building 2 is watched while building 1 is upgraded. Its dot must go out even if there are
  // points enough for it.
  const hasUpgradeDot = () => RedManager.getTips("Manor_upBuilding_2");
  expect(hasUpgradeDot()).toBe(true);
  await client.tap(VIEW, "land.building_1");
  await client.tap("BuildingInfoView", "btn_up");
  await client.wait(1);
  // Only one building can be upgraded at a time.
  expect(hasUpgradeDot()).toBe(false);
  await client.tap("BuildingInfoView", "btn_speed");
  await client.screen("UseItemView");
  // Five minutes outlast this first upgrade, so it ends without any item being used while the
  // window is open.
  await client.skip(5 * MINUTE);
  await client.wait(2);
  expect(client.visibleViews()).not.toContain("UseItemView");
  expect(model().getBuildingInfo(1).level).toBe(2);
});

test("just after a building's upgrade has ended, a tap doesn't pay for the next one, whose price isn't shown yet", async () => {
  await client.goHome();
  await client.give("BuildingPoint", 500);
  await client.open(VIEW);
  await client.tap(VIEW, "land.building_2");
  await client.tap("BuildingInfoView", "btn_up");
  await client.wait(1);
  // Read after the upgrade has been paid for. Any later difference would mean that the second tap
  // had bought another level.
  const timber = client.money("BuildingPoint");
  const left = () => model().getUpBuildingInfo()[1];
  // Jumps to three seconds before the end and lets the rest pass normally, so that the tap comes
  // right at the change.
  await client.skip(left() - 3);
  await client.until(() => left() <= 0, "the end");
  await client.tap("BuildingInfoView", "btn_up");
  await client.wait(2);
  expect([client.money("BuildingPoint"), model().getBuildingInfo(2).level]).toEqual([timber, 2]);
});

test("the same on a connection that has become slow, when the garden has already asked for the new level", async () => {
  await client.goHome();
  await client.give("BuildingPoint", 500);
  await client.open(VIEW);
  await client.tap(VIEW, "land.building_3");
  await client.tap("BuildingInfoView", "btn_up");
  await client.wait(1);
  const timber = client.money("BuildingPoint");
  // The level is compared with its value before the upgrade, not with a fixed number.
  const { level } = model().getBuildingInfo(3);
  const left = () => model().getUpBuildingInfo()[1];
  await client.skip(left() - 3);
  // The delay is longer than the 0.6 seconds waited below, so the request for the new level is
  // still unanswered when the tap comes. `BuildingLevelUp` must then send nothing.
  client.sandbox.setFaults({ slow: 1500 }, 6000);
  await client.until(() => left() < 0, "the end");
  await client.wait(0.6);
  await client.tap("BuildingInfoView", "btn_up");
  // Long enough for the slow replies to arrive, so that a wrongly sent upgrade would show in the
  // points.
  await client.wait(6);
  expect([client.money("BuildingPoint"), model().getBuildingInfo(3).level]).toEqual([timber, level + 1]);
});

test("a privilege card adds its bed at once, and the shop's prices fall again at midnight", async () => {
  const beds = () => model().manorInfo?.land?.length ?? 0;
  const before = beds();
  await buyWithCoupons(client, ActivityType.Privilege, MANOR_CARD);
  await client.wait(1);
  expect(beds()).toBe(before + 1);

  await client.open("ActivityShopView", { activityType: SHOP, type: 2 });
  const shown = () => client.text("ActivityShopView", "win.list_shop.0");
  // The text of the first ware with the price for no purchases is kept, to be compared after the
  // purchase and after midnight.
  const first = shown();
  await client.give(HERBS, 5000);
  await client.request("Activity_ShopExchange", { activityType: SHOP, id: FIRST_WARE, amount: 1 });
  expect(shown()).not.toBe(first);
  // A whole day passes midnight whatever the hour at which the test starts.
  await client.skip(DAY);
  expect(shown()).toBe(first);
});

test("a second tap on a bed while the seed is being planted doesn't open the seed window again", async () => {
  await client.goHome();
  await client.open(VIEW);
  // Keeps the planting request pending while the second tap is made; with a quick reply the bed
  // would already be planted and the case not be tested.
  client.sandbox.setFaults({ slow: 800 }, 3000);
  await client.tap(VIEW, bed(3));
  await client.tap("SeedChooseView", "btn_speed");
  await client.tap(VIEW, bed(3));
  await client.wait(2);
  expect(model().getLandInfo(3)?.plantId).toBeDefined();
  expect(client.visibleViews()).toEqual([VIEW]);
});

test("the window with the thief closes when the theft ends", async () => {
  // The window gets invented data with an end five seconds ahead, so neither a garden nor a real
  // thief is needed.
  const playerInfo = { playerId: 1, name: "守炉小虎", head: "0", grade: 1, sec: serverTime() + 5 };
  await client.open("PlantStealingView", { landInfo: { id: 1, plantId: 1 }, playerInfo });
  expect(client.text("PlantStealingView", "win.txt_time")).toContain("秒");
  await client.wait(6);
  expect(client.visibleViews()).not.toContain("PlantStealingView");
});

test("a player without a manor can visit another player's garden, and reads when they can steal there", async () => {
  await client.enterNew("oneHour");
  const friend = new GameClient(client.sandbox);
  // The friend's account supplies a garden with ripe plants, while the new player hasn't reached
  // the manor's chapter.
  await friend.enter("everything3", ModelManager.LoginModel.getUnitServerId());
  const { playerId, name: playerName } = friend.last("Login_PlayerData").baseData;
  const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
  const ripe = info.land?.find(({ plantId, num, sec = 0, playerInfo }) => {
    return plantId && !num && sec < serverTime() && !playerInfo;
  });
  await client.open("ManorOtherView", { playerId, playerName });
  await client.wait(1);
  await client.tap("ManorOtherView", `land.landItem_${ripe!.id as 1}.ground`);
  await client.tap("PlantInfoView", "btn_steal");
  expect(client.text()).toContain(`通关第${opensAt.manor}关开启庄园`);
  await friend.close();
});

test("a player who steals stays visible in the other garden while the owner's fight delays the end of the theft", async () => {
  await client.enterNew("oneHour");
  await unlockManor();
  const owner = new GameClient(client.sandbox);
  await owner.enter("everything4", ModelManager.LoginModel.getUnitServerId());
  const { playerId, name: playerName } = owner.last("Login_PlayerData").baseData;
  const { info } = await client.request("DrugManor_QueryDrugManor", { playerId });
  const ripe = info.land?.find(
    ({ plantId, num, sec = 0, playerInfo }) => plantId && !num && sec < serverTime() && !playerInfo,
  );
  const id = ripe!.id as 1;
  await client.open("ManorOtherView", { playerId, playerName });
  await client.wait(1);
  await client.tap("ManorOtherView", `land.landItem_${id}.ground`);
  await client.tap("PlantInfoView", "btn_steal");
  await client.wait(1);
  const isThere = () => client.find("ManorOtherView", `land.landItem_${id}`).pageOf("stealCtrl") === "yes";
  // Ten seconds are left when the owner starts the fight. The 20 seconds waited afterwards go past
  // the original end, so the thief is only still there if the client has learnt of the delay.
  await client.skip(model().getStealingLeftTime()[0] - 10);
  // `playerId` names the thief, who is this client's player; `id` is a bed in the garden of the
  // owner who sends the request.
  await owner.request("DrugManor_StartChallenge", { playerId: ModelManager.PlayerModel.userid, id });
  await client.wait(20);
  expect(isThere()).toBe(true);
  await owner.request("DrugManor_EndChallenge", { result: true });
  await client.wait(2);
  expect(isThere()).toBe(false);
  await owner.close();
});

test("the manor shows a red dot for seeds and a free bed, and as soon as a plant is ripe", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", opensAt.manor + 1);
  await client.comeBack(1);
  await client.stopFighting();
  const bedDots = () => ({
    free: RedManager.getTips("V_Manor_CanPlant"),
    ripe: RedManager.getTips("V_Manor_CanCollect"),
  });
  expect(bedDots()).toEqual({ free: true, ripe: false });
  // Fills every open bed, since a single free one would keep the first dot lit while there are
  // seeds.
  for (const { id } of model().manorInfo?.land ?? []) model().PlantSeed(id, PLANTS[0].seed);
  await client.wait(1);
  expect(bedDots()).toEqual({ free: false, ripe: false });
  // Nothing is tapped or requested here: the dot must light through the timer that the model's red
  // dot check has set for itself.
  await client.skip(PLANTS[0].time * MINUTE);
  await client.wait(2);
  expect(bedDots()).toEqual({ free: false, ripe: true });
});

test("the countdown to free manure is only shown while the player lacks some", async () => {
  await client.open(VIEW);
  const isCountingDown = () => client.find(VIEW, "moneyBoard.moneyItem_4").pageOf("timeCtrl") === "yes";
  expect(isCountingDown()).toBe(true);
  // Brings the manure to its limit, at which no more free manure is due.
  await client.give(MANURE.common, 10);
  expect(isCountingDown()).toBe(false);
  await client.close(VIEW);
});

test("buying several of an item costs the sum of its rising prices", async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  const BUY = "BuyItemView";
  await client.setAmount(HERBS, 5000);
  await client.open("ActivityShopView", { activityType: SHOP, type: 2 });
  // A tap on the item's picture would show its details.
  await client.tapAt(screenCenterOf(client.find("ActivityShopView", "win.list_shop.0.txt_price")));
  // The price of the first, second and third piece, each asked for singly. This expects an account
  // that hasn't bought the ware yet.
  const prices = [0, 1, 2].map((bought) => model().getShopStagePrice(FIRST_WARE, bought, 1));
  // The window starts at one piece, so two taps for the remaining prices make three.
  for (const _more of prices.slice(1)) await client.tap(BUY, "btn_add");
  const total = prices.reduce((sum, price) => sum + price);
  expect(client.text(BUY, "costItem")).toContain(`${total}`);
  await client.tap(BUY, "btn_ok");
  await client.wait(1);
  expect(client.ownedAmount(HERBS)).toBe(5000 - total);
  await client.goHome();
});

test("a tea shortens the building upgrade at once", async () => {
  await client.give("BuildingPoint", 500);
  await client.give(TEA);
  model().BuildingLevelUp(3);
  await client.wait(1);
  const left = () => model().getUpBuildingInfo()[1];
  const before = left();
  model().reqBuildSpeedUp(1);
  await client.wait(1);
  // The wait alone lowers the time by about a second, so a drop of more than a minute is needed to
  // prove the effect of the tea.
  expect(left()).toBeLessThan(before - MINUTE);
});

test("a double tap for other neighbours doesn't say that the player has to wait for them", async () => {
  await client.open("StealListView");
  await client.wait(3);
  // Turns the next tap into a double one. It is reset directly afterwards, as the setting belongs
  // to the shared client.
  client.tapsTwice = true;
  await client.tap("StealListView", "list_main.1.btn_refresh");
  client.tapsTwice = false;
  expect(client.text()).not.toContain("秒后可刷新");
});
