/*
 * Checks that event requests are refused when they should be, and that rewards given once stay
 * single. The tests share one player, so their order matters: the first needs the tree and its
 * packs closed, and later ones start events whose effects remain.
 */
import { expect, test } from "vitest";
import { ActivityType, GamePlayType, grant, itemAmount } from "#rules";
import { TestType } from "../../../src/GamePackage/Configs/GameDefType/TestType";
import { TestWorld } from "../../servers/testWorld";
import { titles } from "../ActPrayLottery/titles";
import { TOKEN } from "./drawTokens";

const { Dunhuang, Dunhuang2, ActivityGift3, PrayLottery1, PrayLottery2, PrayShop1 } = ActivityType;
const recruitType = GamePlayType.PrayLottery1;
/**
 * Paid packs have the ids 4 to 6, so this is the dearest one.
 */
const PAID_PACK = 6;

const hero = new TestWorld().enter("everything");
const giveTokens = () =>
  hero.inTransaction((player) =>
    grant(player, [itemAmount(TOKEN.hunt, 500), itemAmount(TOKEN.wish, 500)], "Test_Panel"),
  );
// Without tokens, draws could be refused merely because the player can't pay.
giveTokens();

/**
 * Takes functions, so that each request is sent between the two readings of the tokens. A refusal
 * may neither take nor give any; the key names the request that failed the check.
 */
function expectRefusals(requests: Record<string, () => unknown>) {
  const held = () => [hero.ownedAmount(TOKEN.hunt), hero.ownedAmount(TOKEN.wish)];
  for (const [what, send] of Object.entries(requests)) {
    const before = held();
    expect(send, what).toThrow();
    expect(held(), what).toEqual(before);
  }
}

test("event draws, claims and purchases are refused when their event isn't running", () =>
  expectRefusals({
    "the other hunt": () => hero.request("Activity_Dunhuang_ChooseReward", { activityType: Dunhuang2 }),
    "an event that is no hunt": () =>
      hero.request("Activity_Dunhuang_ChooseReward", { activityType: PrayLottery1 }),
    "a wish": () => hero.request("Recruit_Recruit", { recruitType, recruitNum: 1 }),
    tasks: () => hero.request("Activity_PrayLottery_GetTaskReward", { activityType: PrayLottery2, id: 0 }),
    "a free pack": () =>
      hero.request("Activity_ActivityGift_GetReward", { activityType: ActivityGift3, id: 1, num: 1 }),
    goods: () => hero.request("Activity_BuyGift", { activityType: PrayShop1, id: 1, num: 1 }),
  }));

test("invalid requests about running events are refused", () => {
  hero.request("Test_Cmd", { type: TestType.Activity, value1: PrayLottery1, value2: 2 });
  // A valid draw first shows that the tree is open, so the refusals below come from the requests'
  // own values.
  hero.request("Recruit_Recruit", { recruitType, recruitNum: 10 });
  const wish = (itemCode: number) =>
    hero.request("Recruit_SetWishItem", { recruitType, wishDatas: { 1: { index: 1, itemCode } } });
  // The negative number matters most for the token comparison: a price multiplied by -10 would pay
  // the player. Two free packs exceed the limit of one.
  expectRefusals({
    "seven draws": () => hero.request("Recruit_Recruit", { recruitType, recruitNum: 7 }),
    "draws that pay": () => hero.request("Recruit_Recruit", { recruitType, recruitNum: -10 }),
    "a wish for tokens": () => wish(TOKEN.wish),
    "a paid pack for nothing": () =>
      hero.request("Activity_ActivityGift_GetReward", { activityType: ActivityGift3, id: PAID_PACK, num: 1 }),
    "a hunt's paid pack": () =>
      hero.request("Activity_BuyGift", { activityType: Dunhuang, id: PAID_PACK, num: 1 }),
    "more free packs than there are": () =>
      hero.request("Activity_ActivityGift_GetReward", { activityType: ActivityGift3, id: 1, num: 2 }),
    "a reward for draws that weren't made": () =>
      hero.request("Activity_Dunhuang_GetTimesReward", { activityType: Dunhuang }),
  });
});

test("an event task's reward can be claimed only once", () => {
  hero.request("Test_Cmd", { type: TestType.Activity, value1: PrayLottery1, value2: 2 });
  // Earlier tokens were bought back when their event ended.
  giveTokens();
  // Makes 10 × 10 = 100 draws, enough for the first task and well within the 500 tokens.
  for (let time = 0; time < 10; time++) hero.request("Recruit_Recruit", { recruitType, recruitNum: 10 });
  const claim = () =>
    hero.request("Activity_PrayLottery_GetTaskReward", { activityType: PrayLottery1, id: 0 });
  claim();
  expect(claim).toThrow("Record_NoReward");
});

// The second round starts the same event again and makes another 100 draws. The amount has to stay
// at 1, which shows that the title is remembered beyond a single run of the event.
test("each player gets a wishing tree's title only once, also if the tree comes back", () => {
  for (let round = 0; round < 2; round++) {
    hero.request("Test_Cmd", { type: TestType.Activity, value1: PrayLottery2, value2: 2 });
    // Needed in each round, as a restart may have taken the tokens left from before.
    giveTokens();
    for (let time = 0; time < 10; time++)
      hero.request("Recruit_Recruit", { recruitType: GamePlayType.PrayLottery2, recruitNum: 10 });
    expect(hero.ownedAmount(itemAmount(titles[1].itemId))).toBe(1);
  }
});
