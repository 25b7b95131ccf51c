/*
 * Plays the parking feature through a simulated client: it taps in the views, lets hours pass on
 * the sandbox and checks texts, page states, red dots and money. The tests share one client and
 * run in order, so most start from the yard, money and open windows that earlier ones left;
 * enterNew breaks the chain with a new player, for whom the yard must be unlocked again. Where
 * another player has to act, a second GameClient enters the same sandbox and sends requests
 * directly. Some tests feed the model or replace reqYard instead, to reach states that the server
 * wouldn't give on demand.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { DynamicConfigData, ModelManager, RedManager, serverTime } from "#game";
import { opensAt } from "../../../../../sandbox/balance";
import { incomes } from "../../../../../sandbox/features/Parking/parkingBalance";
import { GameClient } from "../../../../../sandbox/servers/testClient";
import { HOUR, MINUTE, playing } from "../../../../../tests/client";
import { drawPlace, readPlace } from "./helpRequestMessage";
import { ownId, ParkingBuff } from "./ParkingModel";

const client = playing("oneHour");
const VIEW = "ParkingMainView";
const model = () => ModelManager.ParkingModel;
/**
 * Upper limit for client.until while a whole duel plays, far longer than the short waits
 * elsewhere.
 */
const FIGHT_TIMEOUT = 150;
/**
 * The notice that the mount has left. It must appear after a robbery, but not when the player has
 * sent the mount home.
 */
const LEFT = "坐骑已经离开";

/**
 * Needed again after each enterNew, because a new player hasn't reached the chapter that unlocks
 * parking.
 */
async function openYard() {
  await client.command("Chapters", opensAt.parking + 1);
  await client.comeBack(1);
  await client.stopFighting();
}

beforeAll(openYard);

/** If there is none, waits for a guest to leave. */
async function freePlace() {
  // Reads the state page that ParkingCell sets, so a place counts as free only once the view shows
  // it so.
  const find = () =>
    ([1, 2, 3, 4] as const).find((pos) => client.find(VIEW, `mapComp.cell${pos}`).pageOf("state") === "free");
  // A stay lasts a day at most, so 24 skips of an hour outlast the guests who were there at the
  // start. If a place is free already, no time passes.
  for (let hours = 0; hours < 24 && !find(); hours++) await client.skip(HOUR);
  return find()!;
}

test("a call for help in the chat opens its mount, even if another mount's preview is open under the chat", async () => {
  const PREVIEW = "ParkingPosPreView";
  // Keeps occupied places only, without those where the player's own mount stands.
  const guestsOf = (playerId: number) =>
    client
      .request("Parking_Info", { playerId })
      .then(({ parkingInfo: { parking } }) =>
        Object.values(parking).filter((place) => place.playerId && place.playerId !== ownId()),
      );
  await client.goHome();
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  let calls: number[][] = [];
  for (const { miniPlayer } of spareParkingList) {
    const owner = miniPlayer.playerId ?? 0;
    // Stops at the first yard with two guests, since two different mounts are needed. If the yards
    // have 1, 3 and 2 guests, calls holds one pair, then three, and the third yard isn't
    // requested.
    if (calls.length < 2) calls = (await guestsOf(owner)).map(({ pos }) => [owner, pos]);
  }
  const seen: string[] = [];
  // First mount, second, first again: the preview stays open in between, so each step must replace
  // what it shows.
  for (const shareParams of [calls[0], calls[1], calls[0]]) {
    const row = { ui: { btn_item: { addClickListener: (tap: () => void) => tap() } } };
    drawPlace(row as never, readPlace({ shareParams } as never)!);
    await client.screen(PREVIEW);
    await client.wait(0.5);
    seen.push(client.text(PREVIEW, "txt_name"));
  }
  // The first name is compared with itself and proves nothing. The check lies in the other two:
  // the second must differ from the first, and the third must be the first again.
  expect(seen).toEqual([seen[0], expect.not.stringMatching(seen[0]), seen[0]]);
  await client.close(PREVIEW);
});

test("a parked mount earns every minute, and brings its income home", async () => {
  expect(RedManager.getTips("M_PARKING_CAN_PARKING")).toBe(true);
  await client.open(VIEW);
  await client.wait(1);
  // Place 3 is free, so the tap leads to the window for sending out a mount and not to a preview.
  await client.tap(VIEW, "mapComp.cell3");
  await client.tap("ParkingMyManageView", "btn_use");
  await client.wait(1);
  // ParkingMainView switches this dot off while it builds its UI.
  expect(RedManager.getTips("M_PARKING_CAN_PARKING")).toBe(false);
  const [{ id }] = model().parkedMounts;
  await client.skip(90 * MINUTE);
  // With the 90 minutes skipped, 62 seconds more complete the 91st minute but not the 92nd. A
  // reward of 2 a minute would make 91 * 2 = 182.
  await client.wait(62);
  await client.tap(VIEW, "list_monutStatus.0");
  const earned = 91 * incomes[id][1].reward;
  const shown = () => client.text("ParkingIncomeView", "txt_rewardNum");
  expect(shown()).toBe(`${earned}`);
  // Passes another full minute with the window open, which must then show the higher income
  // without being opened again.
  await client.wait(62);
  expect(Number(shown())).toBeGreaterThan(earned);
  await client.tap("ParkingIncomeView", "btn_get");
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  expect(client.text()).not.toContain(LEFT); // The player has sent it home themselves.
  await client.takeReward();
  // At least, not exactly: further minutes may have been paid since the amount was computed.
  expect([client.money("Parking") >= earned, model().parkedMounts]).toEqual([true, []]);
});

test("the first guest can be robbed, and watching the duel again doesn't repeat the robbery", async () => {
  const before = client.money("Parking");
  // Delays the replies, so that the second tap on the place comes while the challenge is still
  // unanswered.
  client.sandbox.setFaults({ slow: 800 }, 2000);
  await client.tap(VIEW, "mapComp.cell1");
  await client.tap("ParkingPosPreView", "btn_go");
  // Before the reply, a second tap doesn't open the preview again.
  await client.tap(VIEW, "mapComp.cell1");
  await client.screen("ParkingFightView");
  await client.until(() => client.visibleViews().includes("ParkingResultView"), "the result", FIGHT_TIMEOUT);
  await client.wait(1);
  expect(client.texts("ParkingResultView")).toContain("掠夺成功");
  await client.close("ParkingResultView");
  // The yard must be the only view left; a preview opened by the second tap would still be listed
  // here.
  expect(client.visibleViews()).toEqual([VIEW]);
  expect(client.money("Parking")).toBeGreaterThan(before);
  expect(client.find(VIEW, "mapComp.cell1").pageOf("state")).toBe("free");

  // Taken after the robbery has been paid, so that a second payment by the replay would show as a
  // difference.
  const after = client.money("Parking");
  await client.tap(VIEW, "tab_1");
  await client.tap("ParkingMsgView", "tab_2");
  client.sandbox.setFaults({ slow: 800 }, 2000);
  await client.tap("ParkingMsgView", "list_record.0.btn_replay");
  // Another one, before the reply.
  model().watch("1-1");
  await client.screen("ParkingFightView");
  // A replay ends with the fight view closing, so the test waits for that and not for a result.
  // The pause after it gives a late result window the time to appear.
  await client.until(() => !client.visibleViews().includes("ParkingFightView"), "its end", FIGHT_TIMEOUT);
  await client.wait(3);
  expect(client.visibleViews()).not.toContain("ParkingResultView");
  expect(client.money("Parking")).toBe(after);
  await client.close("ParkingMsgView");
});

test("a player is told when the mount that they are looking at is robbed, and a red dot leads to the fight", async () => {
  await client.tap(VIEW, "mapComp.cell4");
  await client.tap("ParkingMyManageView", "btn_use");
  await client.wait(1);
  await client.skip(HOUR);
  await client.wait(62);
  await client.tap(VIEW, "list_monutStatus.0");
  await client.tap("ParkingIncomeView", "btn_get");
  // The player stops at the confirmation for taking the mount home. The robbery must close both
  // this window and the income view under it.
  await client.screen("AlertView");
  const robber = new GameClient(client.sandbox);
  await robber.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  // Both ids are the player's own, because the robbed mount stands in its owner's yard, at place
  // 4.
  const data = { parkingPlayerId: ownId(), opplayerId: ownId(), pos: 4 };
  const reply = await robber.request("Parking_StartChallenge", { data });
  await client.wait(20);
  // The robber's client reports the outcome itself. Its reduceHp is the toHp that came with the
  // reply to the challenge.
  const won = { ...data, result: true, battleRand: [], reduceHp: reply?.body.toHp };
  await robber.request("Parking_EndChallenge", { data: won });
  await client.wait(1);
  expect([client.isSeen("ParkingIncomeView"), client.isSeen("AlertView")]).toEqual([false, false]);
  expect(client.text()).toContain(LEFT);
  expect(client.isSeen(VIEW, "tab_1.img_red")).toBe(true);
  await robber.close();
  // Opens the messages on one page, closes them and has the model work out the red dot afresh, so
  // the result shows whether that page counts as read.
  const isLitAfter = async (page: "tab_1" | "tab_2") => {
    await client.tap(VIEW, "tab_1");
    await client.tap("ParkingMsgView", page);
    await client.close("ParkingMsgView");
    // As the model does when a mount comes home.
    model().redCheck();
    await client.wait(1);
    return client.isSeen(VIEW, "tab_1.img_red");
  };
  // The order matters: the first page must leave the dot lit, and only the second, which lists the
  // fights, puts it out.
  expect([await isLitAfter("tab_1"), await isLitAfter("tab_2")]).toEqual([true, false]);
});

test("a stay ends by itself after a day, and the client requests the yard only a few times", async () => {
  await client.wait(2);
  await client.tap(VIEW, "mapComp.cell4");
  await client.tap("ParkingMyManageView", "btn_use");
  await client.wait(1);
  // Stops a few seconds before the end of the stay, so that it ends during the wait below, while
  // the view's timers run, and not inside the skip.
  await client.skip(24 * HOUR - 5);
  // Set up after the skip, to count only the requests around the end of the stay.
  const requests = vi.spyOn(model(), "reload");
  await client.wait(20);
  expect(model().parkedMounts).toEqual([]);
  // A request every second after the end would make about 16 in these 20 seconds.
  expect(requests.mock.calls.length).toBeLessThan(4);
});

test("a mount that comes back while the player is on another screen has brought its income, and can be parked again", async () => {
  await client.tap(VIEW, `mapComp.cell${await freePlace()}`);
  await client.tap("ParkingMyManageView", "btn_use");
  // Asked if the mount has already earned its full income today.
  if (client.isSeen("AlertView", "yesBtn")) await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  await client.goHome();
  const before = client.money("Parking");
  // The whole stay passes while the yard isn't on screen, so the money must arrive without a tap
  // on the income window.
  await client.skip(24 * HOUR + 10 * MINUTE);
  await client.wait(2);
  expect(client.money("Parking")).toBeGreaterThan(before);
  expect(RedManager.getTips("M_PARKING_CAN_PARKING")).toBe(true);
  await client.open(VIEW);
});

test("a place that another mount has just taken is shown as taken", async () => {
  // The place is chosen before the rival comes, and must still be free when the player opens the
  // window for it.
  const pos = await freePlace();
  const rival = new GameClient(client.sandbox);
  await rival.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  await client.tap(VIEW, `mapComp.cell${pos}`);
  await client.screen("ParkingMyManageView");
  const { mountInfo } = (await rival.request("Parking_MountInfo"))!.body;
  // The keys of mountData are the mount ids, as strings; any mount of the rival will do.
  const [mountId] = Object.keys(mountInfo.mountData).map(Number);
  // Happens between the opening of the window and the tap on its button, so the player acts on an
  // outdated view of the place.
  await rival.request("Parking_StartParking", { data: { mountId, opplayerId: ownId(), pos } });
  await client.tap("ParkingMyManageView", "btn_use");
  if (client.isSeen("AlertView", "yesBtn")) await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  // The refusal must close the window and also refresh the yard behind it.
  expect(client.visibleViews()).not.toContain("ParkingMyManageView");
  expect(client.find(VIEW, `mapComp.cell${pos}`).pageOf("state")).not.toBe("free");

  // The log already includes the guest who has just left.
  await client.skip(HOUR);
  await client.wait(2);
  // The rival's own yard carries the rival's player id, which is needed to name the guest who
  // leaves.
  const guest = (await rival.request("Parking_Info"))!.body.parkingInfo.playerId;
  await rival.request("Parking_ManualRevenue", {
    data: { parkingPlayerId: ownId(), opplayerId: guest, pos },
  });
  await client.tap(VIEW, "tab_1");
  await client.wait(0.5);
  // The skipped hour and the few seconds around it must be reported as one hour.
  expect(client.text("ParkingMsgView", "list_msg.0")).toMatch(/在这里领悟了1小时/);
  await client.close("ParkingMsgView");
  await rival.close();
});

test("if the owner has just changed the fee, the player is refused and asked the new fee", async () => {
  const owner = new GameClient(client.sandbox);
  await owner.enter("everything2", ModelManager.LoginModel.getUnitServerId());
  // The entry with key 1 is the fee in percent: a value of 10 is shown as "10%".
  const setFee = (fee: number) =>
    owner.request("Parking_SetManageInfo", { manage: [{ key: 1, value: fee }] });
  await setFee(10);
  const { parkingInfo } = (await owner.request("Parking_Info"))!.body;
  model().gotoParking(parkingInfo.playerId);
  await client.wait(1);
  // Goes all the way from a free place to the fee window, so the second call shows what the client
  // knows after the refusal, not what an open window still displays.
  const requestedFee = async () => {
    await client.tap(VIEW, `mapComp.cell${await freePlace()}`);
    await client.tap("ParkingMyManageView", "btn_use");
    if (client.isSeen("AlertView", "yesBtn")) await client.tap("AlertView", "yesBtn");
    return client.text("ParkingHandInView", "txt_scale");
  };
  expect(await requestedFee()).toBe("10%");
  // Changed while the fee window shows 10%, so the confirmation below carries an outdated fee.
  await setFee(20);
  await client.tap("ParkingHandInView", "priceYesBtn");
  await client.tap("ParkingHandInView", "btn_sure");
  await client.wait(1);
  expect(await requestedFee()).toBe("20%");
  await client.close("ParkingHandInView");
  await owner.close();
});

test("a player who chooses a mount that is already parked is told so, and not asked about a fee", async () => {
  model().gotoParking();
  await client.wait(1);
  const pos = await freePlace();
  const { id: mountId } = model().restingMounts[0];
  // Parks through the model without a window, which leaves mountId naming a mount that is already
  // out.
  model().reqPark({ mountId, opplayerId: ownId(), pos, isPay: false, isDefend: false, expense: 0 });
  await client.wait(1);
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  // Opens the window in a stranger's yard, where a fee could be asked. The check of the mount must
  // come before that question.
  await client.open("ParkingMyManageView", {
    hostId: spareParkingList[0].miniPlayer.playerId ?? 0,
    pos: 1,
    mountId,
  });
  await client.tap("ParkingMyManageView", "btn_use");
  expect(client.text()).toContain("坐骑已在洞天中");
  expect(client.visibleViews()).not.toContain("ParkingHandInView");
  await client.close("ParkingMyManageView");
});

test("the profile of another player, opened in a yard, leads to their yard", async () => {
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  const { playerId, serverId } = spareParkingList[0].miniPlayer;
  ModelManager.PlayerModel.openPlayerInfo(serverId, playerId);
  await client.screen("PlayerInfoView");
  await client.tap("PlayerInfoView", "btn_parking");
  await client.wait(1);
  // Checks the model's shown yard as well as the closed profile, since closing alone wouldn't
  // prove that the player has arrived.
  expect([client.visibleViews().includes("PlayerInfoView"), model().showPlayerId]).toEqual([false, playerId]);
});

test("an owner's offer to guild mates is shown to one who hasn't opened the guild yet", async () => {
  await client.command("Chapters", opensAt.guild + 1);
  const { infos = [] } = await client.request("Guild_GetRecommendGuild", {});
  await client.request("Guild_JoinGuildReq", { id: infos[0].id });
  // Joined by a plain request and then a return to the game, so no guild window has been opened
  // that could have loaded the guild's data.
  await client.comeBack(1);
  await client.open(VIEW);
  await client.wait(1);
  // Key 1 is the fee, key 2 the group that the offer is for: 1 means guild mates, 2 friends.
  const manage = [
    { key: 1, value: 15 },
    { key: 2, value: 1 },
  ];
  const serverId = ModelManager.LoginModel.getUnitServerId();
  const shownFor = (owner: { guildId: number; serverId: number }) => {
    // Feeds the yard straight into the model, with a made-up owner, and reads the button at once:
    // assigning it has to refresh the view.
    model().parkingInfoMap = { playerId: 9, parking: {}, manage, miniPlayer: owner };
    return client.text(VIEW, "btn_manage");
  };
  expect(shownFor({ guildId: infos[0].id, serverId })).toContain("15%");
  // A guild of another server with the same id is a different one.
  expect(shownFor({ guildId: infos[0].id, serverId: serverId + 1 })).not.toContain("15%");
  const FRIENDS = 2;
  // Changes the array that shownFor closes over, so the next call offers the fee to friends, and
  // this owner isn't one.
  manage[1].value = FRIENDS;
  expect(shownFor({ guildId: infos[0].id, serverId })).not.toContain("15%");
});

test("an owner who has set no rules sees the default ones", async () => {
  await client.goHome();
  await client.open(VIEW);
  await client.tap(VIEW, "btn_manage");
  const feeSwitch = () => client.find("ParkingManageView", "btn_cost").pageOf("switchCtrl");
  expect(feeSwitch()).toBe("on");
  await client.tap("ParkingManageView", "btn_cost.btn_switch");
  await client.tap("ParkingManageView", "btn_sure");
  // Opens the window anew, so that the switch shows the saved rule and not the state left by the
  // tap.
  await client.tap(VIEW, "btn_manage");
  expect(feeSwitch()).toBe("off");
  await client.close("ParkingManageView");
});

test("a yard shows its places only after the server has sent who is there", async () => {
  await client.goHome();
  // The request goes nowhere, which holds the view in the state before the first reply, when
  // ParkingMainView keeps its places hidden.
  const silent = vi.spyOn(model(), "reqYard").mockImplementation(() => {});
  await client.open(VIEW);
  expect(client.isSeen(VIEW, "mapComp.cell3")).toBe(false);
  silent.mockRestore();
  model().gotoParking();
  await client.wait(0.2);
  expect(client.isSeen(VIEW, "mapComp.cell3")).toBe(true);
  await client.close(VIEW);
});

test("while the server's clock is behind, the yard is requested at most once a second", async () => {
  await client.goHome();
  await client.open(VIEW);
  await client.wait(1);
  const yard = model().shownYard!;
  const { time } = DynamicConfigData.t_ParkingBuff[ParkingBuff.Plunder][1];
  // The view adds 60 * time seconds to sec, so this effect ends 2 seconds from now.
  const debuff = { type: ParkingBuff.Plunder, num: 1, sec: serverTime() - MINUTE * time + 2 };
  // Once the effect has ended, the view falls back on plunderFailCd. Being a minute old, it counts
  // as expired at once and calls for a request.
  const late = { ...yard, buff: { [debuff.type]: debuff }, plunderFailCd: serverTime() - 60 };
  // Answers immediately with the same outdated yard, as a server would whose clock is behind. If a
  // reply could itself trigger a request, this would never come to rest.
  const requests = vi
    .spyOn(model(), "reqYard")
    .mockImplementation((_id, then) => then(late as Records["ParkingLotRecord"]));
  model().parkingInfoMap = late;
  await client.wait(6);
  const { length } = requests.mock.calls;
  requests.mockRestore();
  // The effect runs for 2 of the 6 seconds, so about four requests are expected: at least one, and
  // fewer than one for each second.
  expect([length > 0, length < 6]).toEqual([true, true]);
});

test("a robbery also counts if the device has slept past its end", async () => {
  await client.enterNew("oneHour");
  await openYard();
  await client.open(VIEW);
  await client.wait(1);
  await client.tap(VIEW, "mapComp.cell1");
  await client.tap("ParkingPosPreView", "btn_go");
  await client.screen("ParkingFightView");
  // The clock jumps while the duel is on screen, past the time at which it should have ended.
  await client.skip(3 * MINUTE);
  await client.until(() => client.visibleViews().includes("ParkingResultView"), "the result", FIGHT_TIMEOUT);
  await client.wait(1);
  expect(client.texts("ParkingResultView")).toContain("掠夺成功");
  await client.close("ParkingResultView");
  expect(client.find(VIEW, "mapComp.cell1").pageOf("state")).toBe("free");
});

test("a player without favourites can visit the last suggested yard without scrolling", async () => {
  await client.open("ParkingFriendView");
  await client.tap("ParkingFriendView", "tab_2");
  const button = client.find("ParkingFriendView", "page2Comp.list_idle.2.btn_go");
  // Taps the screen at the button's centre instead of the button itself, so a row outside the
  // visible part of the list would be missed. For a button of 80 by 40, the local point is (40,
  // 20).
  await client.tapAt(button.localToGlobal(button.width / 2, button.height / 2));
  expect(client.isSeen("ParkingFriendView")).toBe(false);
  await client.screen(VIEW);
});

test("a yard can be added to the favourites, and removed with a second tap", async () => {
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  const { playerId } = spareParkingList[0].miniPlayer;
  await client.open(VIEW);
  model().gotoParking(playerId);
  await client.wait(1);
  const kept: boolean[] = [];
  // Two rounds, one tap each: the first adds the yard, the second removes it.
  for (const _tap of "12") {
    await client.tap(VIEW, "btn_collect");
    await client.wait(1);
    // Asks the server, because the star in the view already changes before any reply.
    const { collectList = [] } = await client.request("Parking_GetCollect", {});
    kept.push(collectList.some(({ miniPlayer }) => miniPlayer.playerId === playerId));
  }
  expect(kept).toEqual([true, false]);
});

test("the income of a mount in another player's yard is up to date, also if the player has left that yard", async () => {
  await client.enterNew("oneHour");
  await openYard();
  await client.open(VIEW);
  const { spareParkingList = [] } = await client.request("Parking_GetSpareParking", {});
  model().gotoParking(spareParkingList[0].miniPlayer.playerId);
  await client.wait(1);
  await client.tap(VIEW, `mapComp.cell${await freePlace()}`);
  await client.tap("ParkingMyManageView", "btn_use");
  // Appears only if the owner asks for a fee.
  if (client.isSeen("ParkingHandInView")) await client.tap("ParkingHandInView", "btn_sure");
  await client.wait(1);
  // Leaves the host's yard before the time passes, so the income can't come from the yard on
  // screen.
  model().gotoParking(ownId());
  await client.skip(90 * MINUTE);
  await client.wait(2);
  const [{ id }] = model().parkedMounts;
  await client.tap(VIEW, "list_monutStatus.0");
  await client.wait(1);
  // A loose bound, with room for a share that goes to the owner. With a reward of 2 a minute it
  // asks for more than 80, while 90 full minutes make 180.
  expect(Number(client.text("ParkingIncomeView", "txt_rewardNum"))).toBeGreaterThan(
    (80 * incomes[id][1].reward) / 2,
  );
});
