/*
 * Plays the lamp event through requests on a test world. One test checks that a reward for lines
 * is paid a single time, whether by a claim or by the next round; the other that a title which the
 * player has can't be chosen again. Both start the event with a test command, which also resets
 * the round.
 */
import { expect, test } from "vitest";
import { ActivityType, AppearanceType, grant, itemAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { TOKEN } from "../EventParts/drawTokens";
import { titles } from "./lampBingoPrizes";

test("each reward for a number of complete lines of lamps is paid once, by a claim or at the start of the next round", () => {
  const hero = new TestWorld().enter("everything");
  hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.KoiDraw, value2: 2 });
  // A request for ten draws costs ten lamps, so these pay for ten requests.
  hero.inTransaction((player) => grant(player, [itemAmount(TOKEN.lamp, 100)], "Test_Panel"));
  hero.request("Activity_KoiDraw_SelectKoiBigReward", { id: 1 });
  const all = Object.values(hero.player.row("t_KoiTimesRewardConfig", 1));
  const [
    {
      number: id,
      reward: [first],
    },
  ] = all;
  const claim = () => hero.request("Activity_KoiDraw_GetCumLigatureReward", { id });
  expect(claim).toThrow("KoiDraw_timesRewardNot");
  const draw = () => hero.request("Activity_KoiDraw_StartDraw", { isTen: true }).koiDrawInfo;
  // The condition does the work: each check draws ten times, until no lamp is dark.
  while (Object.values(draw()?.koiDrawChessboard ?? {}).some(({ result }) => !result));
  const held = () => hero.ownedAmount(first);
  const before = held();
  claim();
  expect(held() - before).toBe(first.amount);
  expect(claim).toThrow("KoiDraw_timesRewardNot");
  hero.request("Activity_KoiDraw_OpenNewRound", {});
  // Only rewards of the same resource as the first are added up, because `held` counts nothing
  // else.
  const others = all
    .slice(1)
    .map(({ reward: [resource] }) => (resource.code === first.code ? Number(resource.amount) : 0));
  // The first reward is in the sum once, so paying it again with the new round would fail here.
  expect(held() - before).toBe(others.reduce((sum, amount) => sum + amount, Number(first.amount)));
  const { recordList = [] } = hero.request("Activity_KoiDraw_GetRecordList", {
    activityType: ActivityType.KoiDraw,
  });
  // The grand prize was paid by the new round, which has to enter it in the list once.
  expect(recordList.filter(({ name }) => name === hero.player.name)).toHaveLength(1);
});

test("a player who has the lamp pond's title has to choose another grand prize", () => {
  const hero = new TestWorld().enter("everything");
  const begin = () =>
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.KoiDraw, value2: 2 });
  const choose = (id: number) => hero.request("Activity_KoiDraw_SelectKoiBigReward", { id });
  begin();
  choose(1);
  const [title] = Object.values(hero.player.row("t_KoiTimesRewardConfig", 1)).at(-1)!.reward;
  hero.inTransaction((player) => grant(player, [title], "Test_Panel"));
  begin();
  expect(() => choose(1)).toThrow("CommonErrorStr");
  // The title was refused as an item in the bag; it has to be refused as an active appearance too.
  hero.request("Appearance_ActiveAppearance", {
    appearanceType: AppearanceType.Title,
    appearanceId: titles[0].id,
  });
  expect(() => choose(1)).toThrow("CommonErrorStr");
  choose(2);
});
