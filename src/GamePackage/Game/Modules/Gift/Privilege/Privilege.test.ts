/*
 * Plays through the privilege cards in a simulated client: listing, buying, daily rewards,
 * upgrades, expiry and the offer behind video buttons. The tests tap the real windows and then
 * check texts, money, red dots and the values of `PrivilegeModel`. They share one `client`, which
 * goes back to the home screen after each test, and they move its clock forward to reach later
 * days.
 */
import { afterEach, expect, test, vi } from "vitest";
import { PrivilegeCardType as Card, CopyType, ModelManager, PrivilegeAddType, RedManager } from "#game";
import { AdSwitch, SDKUtil } from "#login";
import { DAY, playing } from "../../../../../../tests/client";
import { redOfCard } from "./PrivilegeModel";

const client = playing("oneHour");
afterEach(async () => {
  // Spies on `SDKUtil` are removed before going home, so a faked video setting can't reach the
  // next test.
  vi.restoreAllMocks();
  await client.goHome();
});

/**
 * Both windows name their gift card `giftItem`, so one helper serves them. It also takes the
 * reward that follows the payment.
 */
async function pay(view: "PrivilegeCardView" | "FightCardView") {
  await client.tap(view, "giftItem.btn_buy");
  await client.takeReward();
}

/**
 * Card names from top to bottom; the order matters to the tests.
 */
const listed = () =>
  client
    .find("PrivilegeMainView", "list_info")
    .getRows()
    .map(({ ui }) => ui.txt_name.text);

test("only cards of unlocked features are listed, and they are marked as new until they have been seen", async () => {
  const lit = () => [Card.k_Monthly, Card.k_Life].filter((card) => RedManager.getTips(redOfCard(card)));
  expect(lit()).toEqual([Card.k_Monthly, Card.k_Life]);
  await client.open("PrivilegeMainView");
  expect(listed()).toEqual(["月卡", "终身卡", "免广告卡", "炼器卡", "战斗卡"]);
  await client.tap("PrivilegeMainView", "btn_oneKey");
  expect(client.text()).toContain("暂无可领奖励");
  await client.close("PrivilegeMainView");
  await client.wait(0.5);
  expect(lit()).toEqual([]);
  // The dots must stay dark after coming back too, so having seen the cards has to be remembered.
  await client.comeBack();
  await client.wait(0.5);
  expect(lit()).toEqual([]);
});

test("a button that sells a card up to a certain day since the server's opening disappears the next day", async () => {
  // `day` is declared on the next line, which works because the function reads it only when
  // called. It equals the current day counted from 1, so the button is on its last day.
  const isShown = () => ModelManager.PrivilegeModel.btnCardTypeVisible(null, Card.k_Fight, day);
  const day = ModelManager.ServerTimeModel.getOpenDay() + 1;
  expect(isShown()).toBe(true);
  await client.skip(DAY);
  expect(isShown()).toBe(false);
});

test("the month card is tracked once, pays daily, adds dungeon tickets, and loses all effects when it expires", async () => {
  const tracked = vi.spyOn(SDKUtil, "eventTrack");
  // In order: furnace speed-up, extra dungeon tickets, whether the button that sells the card
  // shows, and whether its red dot is lit. Buying must give 5000, 1, false and true; expiry must
  // reverse all four.
  const effects = () => [
    ModelManager.PrivilegeModel.getPrivilegeValue(PrivilegeAddType.FurnaceSpeedUp),
    ModelManager.PrivilegeModel.getPrivilegeValue(CopyType.Copy1 as number),
    ModelManager.PrivilegeModel.btnCardTypeVisible(null, Card.k_Monthly),
    RedManager.getTips(redOfCard(Card.k_Monthly)),
  ];
  await client.open("PrivilegeCardView", { id: Card.k_Monthly });
  await pay("PrivilegeCardView");
  expect(effects()).toEqual([5000, 1, false, true]);
  const before = client.money("Diamond");
  await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
  await client.takeReward();
  await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
  // Two taps together bring 100 diamonds: the second only shows the text "come back tomorrow".
  expect([client.money("Diamond") - before, client.text().includes("明天再来")]).toEqual([100, true]);
  // After 29.5 days, part of a day remains and is shown as "1 day left". Skipping another day
  // passes the expiry while the client is running, without a new login.
  await client.comeBack(29.5 * DAY);
  await client.open("PrivilegeMainView");
  expect(client.text("PrivilegeMainView", "list_info.1")).toContain("剩余1天");
  await client.skip(DAY);
  expect(effects()).toEqual([0, 0, true, false]);
  // The calls are flattened into one list of arguments, so the event is found at any position. One
  // hit means that neither the claims nor coming back tracked it again.
  expect(tracked.mock.calls.flat().filter((event) => event === "complete_monthly_card")).toHaveLength(1);
});

test("the life card offers its next grade after today's reward is claimed; a completed card is listed last, and one button claims all daily rewards", async () => {
  const { PrivilegeModel } = ModelManager;
  // The life card replaces the month card in the open window.
  for (const id of [Card.k_Monthly, Card.k_Life]) await client.open("PrivilegeCardView", { id });
  await pay("PrivilegeCardView");
  // The upgrade is hidden until today's reward has been claimed.
  expect(client.isSeen("PrivilegeCardView", "giftItem.btn_buy")).toBe(false);
  await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
  await client.takeReward();
  // Button titles of the two upgrades, for 98 and 128 yuan. Auto summon is checked before each
  // payment, so it must still be missing at the second grade and arrive only with the third.
  for (const title of ["98元升级", "128元升级"]) {
    expect([
      client.text("PrivilegeCardView", "giftItem.btn_buy"),
      PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoSummon),
    ]).toEqual([title, false]);
    await pay("PrivilegeCardView");
  }
  expect([
    PrivilegeModel.hadPrivilege(PrivilegeAddType.AutoSummon),
    PrivilegeModel.getIsCanBuy(Card.k_Life),
  ]).toEqual([true, false]);
  await client.open("PrivilegeMainView");
  // The name means "life card, grade three". An unfinished life card stands second in the list, as
  // the first test shows.
  expect(listed().at(-1)).toBe("终身卡三级");

  // On the next day the rewards are due again. The second tap on the button must find nothing left
  // to claim.
  await client.skip(DAY);
  const before = client.money("Diamond");
  await client.tap("PrivilegeMainView", "btn_oneKey");
  await client.takeReward();
  expect(client.money("Diamond")).toBeGreaterThan(before);
  await client.tap("PrivilegeMainView", "btn_oneKey");
  expect(client.text()).toContain("暂无可领奖励");
});

test("a card's popup ignores early taps, and sells its grades one after the other", async () => {
  ModelManager.PrivilegeModel.openModule(Card.k_Fight);
  await client.screen("FightCardView");
  // The same tap closes the popup at the end of the test; here it comes right after opening and
  // must have no effect.
  await client.tapAt({ x: 10, y: 10 });
  await pay("FightCardView");
  await pay("FightCardView");
  // The text means "owned" and appears after the second payment, when both grades are bought.
  expect(client.text("FightCardView")).toContain("已拥有");
  await client.tapAt({ x: 10, y: 10 });
  expect(client.isSeen("FightCardView")).toBe(false);
});

test("where videos aren't played, a video button first offers the reward card", async () => {
  const { PrivilegeModel } = ModelManager;
  // Nothing has been bought here, yet the reward card counts as owned, so no window opens and the
  // video button can go on.
  expect([PrivilegeModel.tryOpenBuyView(), PrivilegeModel.hasBuy(Card.k_Reward)]).toEqual([false, true]);
  vi.spyOn(SDKUtil, "getAdSwitch").mockReturnValue(AdSwitch.AdFree);
  // With videos switched off, the ad card counts as owned before any payment, but the window still
  // opens to sell the reward card. Once that is paid for, no further offer comes.
  expect([PrivilegeModel.tryOpenBuyView(), PrivilegeModel.hasBuy(Card.k_Ad)]).toEqual([true, true]);
  await pay("PrivilegeCardView");
  expect(PrivilegeModel.tryOpenBuyView()).toBe(false);
});
