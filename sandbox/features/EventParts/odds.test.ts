/*
 * Draws thousands of prizes through ordinary requests and compares how often each group comes with
 * the odds that the tables show to players. Guaranteed prizes would distort the shares, so they
 * are left out of the counts or checked separately by the longest wait.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, GamePlayType, grant, itemAmount } from "#rules";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { TOKEN } from "./drawTokens";
import { expectShare } from "./testing";

const DRAWS = 20_000;

/**
 * `all` is the number of draws that the shares refer to. A name that was never drawn counts as 0,
 * so a missing prize fails too.
 */
function expectShares(counts: Map<string, number>, shares: Record<string, number>, all: number) {
  for (const [name, share] of Object.entries(shares)) expectShare(counts.get(name) ?? 0, share, all, name);
}

/**
 * One token per draw, so the grant covers exactly the 2,000 requests of ten draws.
 */
const grantTokens = (hero: TestPlayer, token: number) =>
  hero.inTransaction((player) => grant(player, [itemAmount(token, DRAWS)], "Test_Panel"));
const count = (counts: Map<string, number>, name: string) => counts.set(name, (counts.get(name) ?? 0) + 1);

test("treasure hunt prizes come as often as the odds window says, not counting guaranteed ones", () => {
  const hero = new TestWorld().enter("everything");
  const { player } = hero;
  const activityType = ActivityType.Dunhuang;
  grantTokens(hero, TOKEN.hunt);
  const board = Object.entries(player.row("t_Dunhuang", 1));
  // The reply doesn't name a prize's group, so it is found by code and amount. If two groups had
  // the same prize, the first would be taken.
  const groupOf = ({ code, amount }: { code: number; amount: number }) =>
    board.find(([, places]) =>
      places.some(({ reward: [resource] }) => resource.code === code && resource.amount === amount),
    )![0];
  const counts = new Map<string, number>();
  // `since` counts draws since the last prize of group 1, `free` those that weren't guaranteed.
  let [since, free] = [0, 0];
  for (let i = 0; i < DRAWS / 10; i++)
    for (const prize of hero.request("Activity_Dunhuang_ChooseReward", { activityType, isTen: true })
      .rewards) {
      const group = groupOf(prize);
      since++;
      // With a `number` of 50, for example, draws 1 to 49 after a group 1 prize would be counted,
      // and the 50th would have to be from group 1.
      if (since < player.row("t_DunhuangConst", 1).number) {
        free++;
        count(counts, group);
      } else expect(group).toBe("1");
      // Comes after the check and also applies to prizes won by chance, which restart the wait.
      if (group === "1") since = 0;
    }
  const odds = Object.values(player.row("t_DunhuangOddsshow", 1));
  expectShares(counts, Object.fromEntries(odds.map(({ type, odds }) => [type, odds / 10_000])), free);
});

test("wishing tree prizes come as often as the odds window says, before and after a wish", () => {
  const world = new TestWorld();
  world.enter("everything").leave();
  world.skip(14 * DAY_MS);
  const hero = world.enter("everything");
  const recruitType = GamePlayType.PrayLottery1;
  // Granted only after the skip, since tokens left over when an event ends are bought back.
  grantTokens(hero, TOKEN.wish);
  const ponds = Object.values(hero.player.row("t_Recruit", recruitType));
  const [wishes] = ponds;
  const wishFor = (place: number) =>
    hero.request("Recruit_SetWishItem", {
      recruitType,
      wishDatas: { 1: { index: 1, itemCode: codeAt(place) } },
    });
  const codeAt = (place: number) => hero.player.row("t_RecruitPond", wishes.id).pondItems[place].code;
  // This place can't be wished for until a prize of the first pond has been won.
  expect(() => wishFor(2)).toThrow("PrayLottery_CannotGetReward");

  const counts = new Map<string, number>();
  const won: number[] = [];
  const kinds = new Map(ponds.map(({ id }) => [id, hero.player.row("t_RecruitPond", id).type]));
  /** Draws since the last prize, for each kind that is guaranteed within `most` draws. */
  const waits = ponds
    .filter(({ ensureGroup }) => ensureGroup.length > 0)
    .map(({ id, ensureGroup: [most] }) => ({ kind: kinds.get(id), most, since: 0, longest: 0 }));
  for (let i = 0; i < DRAWS / 10; i++) {
    const { reward = [] } = hero.request("Recruit_Recruit", { recruitType, recruitNum: 10 });
    for (const { pondId, reward: lines } of reward) {
      count(counts, `${pondId}`);
      for (const wait of waits) {
        // A prize from another pond of the same kind ends the wait as well.
        wait.since = wait.kind === kinds.get(pondId) ? 0 : wait.since + 1;
        wait.longest = Math.max(wait.longest, wait.since);
      }
      if (pondId === wishes.id) won.push(lines[0].code);
    }
    // The wish is set after the first such prize and repeated until there are three, so the first
    // prize comes without a wish and the last one with it.
    if (won.length > 0 && won.length < 3) wishFor(2);
  }
  expect([won[0], won.at(-1)]).toEqual([codeAt(0), codeAt(2)]);
  // A guarantee within 10 draws allows 9 misses in a row, but not 10.
  expect(waits.filter(({ most, longest }) => longest >= most)).toEqual([]);
  // Guaranteed prizes come more often than their odds say.
  const common = ponds.filter(({ ensureGroup }) => ensureGroup.length === 0).map(({ id }) => `${id}`);
  // Shares are taken among these ponds only: weights of 30 and 10 would mean 75% and 25%, whatever
  // the guaranteed ponds give.
  const all = common.reduce((sum, id) => sum + (counts.get(id) ?? 0), 0);
  const weights = common.map((id) => hero.player.row("t_RecruitPond", id).showWeight);
  const whole = weights.reduce((sum, weight) => sum + weight, 0);
  expectShares(counts, Object.fromEntries(common.map((id, i) => [id, weights[i] / whole])), all);
});
