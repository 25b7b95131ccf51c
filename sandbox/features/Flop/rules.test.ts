import { expect, test } from "vitest";
import { ActivityType, grant, itemAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { TOKEN } from "../EventParts/drawTokens";

test("each reward for a number of turned cards in the card flip game is paid once: by a claim, or by mail at the end", () => {
  const hero = new TestWorld().enter("everything");
  const command = (value2: number) =>
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.Flop, value2 });
  const [{ times, reward }] = Object.values(hero.player.row("t_FlopReward", 1));
  const sent = () =>
    (hero.request("Mail_GetMail", { page: 1 }).mailList ?? [])
      .flatMap(({ gameRes = [] }) => gameRes)
      .filter(({ code }) => code === reward[0].code)
      .reduce((sum, { amount }) => sum + Number(amount), 0);
  const claim = () => hero.request("Activity_Flop_GetTimesReward", { times });
  const play = (cards: number) => {
    command(2);
    hero.inTransaction((player) => grant(player, [itemAmount(TOKEN.flip, cards)], "Test_Panel"));
    hero.request("Activity_Flop_ChooseBigReward", { id: 11 });
    for (let pos = 1; pos <= cards; pos++) hero.request("Activity_Flop_Lottery", { pos });
  };
  play(times - 1);
  expect(claim).toThrow("Flop_CanNotGetReward");
  command(3);
  expect(sent()).toBe(0);

  play(times);
  const before = hero.ownedAmount(reward[0]);
  claim();
  expect(hero.ownedAmount(reward[0]) - before).toBe(reward[0].amount);
  expect(claim).toThrow("Flop_CanNotGetReward");
  command(3);
  expect(sent()).toBe(0);

  play(times);
  command(3);
  expect(sent()).toBe(reward[0].amount);
});
