/*
 * Plays whole card flip events through the same requests a client sends, and checks what carries
 * over from one to the next. Test commands start an event (2) and end it (3), so a test can run
 * several in a row with one player.
 */
import { expect, test } from "vitest";
import { ActivityType, grant, itemAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { TOKEN } from "../EventParts/drawTokens";
import { titles } from "./cardFlipPrizes";

test("each reward for a number of turned cards in the card flip game is paid once: by a claim, or by mail at the end", () => {
  const hero = new TestWorld().enter("everything");
  const command = (value2: number) =>
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.Flop, value2 });
  const [{ times, reward }] = Object.values(hero.player.row("t_FlopReward", 1));
  // Adds up this reward over all mails so far, not only those of the last event. The first two
  // events must therefore leave it at 0 for the final check to be exact.
  const sent = () =>
    (hero.request("Mail_GetMail", { page: 1 }).mailList ?? [])
      .flatMap(({ gameRes = [] }) => gameRes)
      .filter(({ code }) => code === reward[0].code)
      .reduce((sum, { amount }) => sum + Number(amount), 0);
  const claim = () => hero.request("Activity_Flop_GetTimesReward", { times });
  // Starts a new event and turns `cards` cards of its first layer. Prize 11 is the first of the
  // first group, which layer 1 already allows. Positions aren't reused, so `cards` can't exceed
  // one layer.
  const play = (cards: number) => {
    command(2);
    hero.inTransaction((player) => grant(player, [itemAmount(TOKEN.flip, cards)], "Test_Panel"));
    hero.request("Activity_Flop_ChooseBigReward", { id: 11 });
    for (let pos = 1; pos <= cards; pos++) hero.request("Activity_Flop_Lottery", { pos });
  };
  // One card too few: neither a claim nor the end of the event may pay.
  play(times - 1);
  expect(claim).toThrow("Flop_CanNotGetReward");
  command(3);
  expect(sent()).toBe(0);

  play(times);
  // Read after the cards are turned, so that small prizes don't count as part of the claimed
  // reward.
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

test("a player who has won the card flip game's title can't choose it in the next event, unlike the other prizes", () => {
  const hero = new TestWorld().enter("everything");
  const groups = Object.values(hero.player.row("t_Flop", 1)).map((group) => Object.values(group));
  const title = groups.flat().find(({ reward: [{ code }] }) => code === titles[0].itemId)!;
  const win = ({ id }: { id: number }) => {
    hero.request("Activity_Flop_ChooseBigReward", { id });
    // Ends at the latest with the layer's last card, because one of them hides the chosen prize.
    for (let pos = 1; !hero.request("Activity_Flop_Lottery", { pos }).big; pos++);
    hero.request("Activity_Flop_NextLayer", {});
  };
  const reachTitle = () => {
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.Flop, value2: 2 });
    hero.inTransaction((player) => grant(player, [itemAmount(TOKEN.flip, 100)], "Test_Panel"));
    // Each win leads one layer up. For a title on floor 3, the first prizes of floors 1 and 2 are
    // won, which leaves the player on layer 3.
    for (const [row] of groups.slice(0, title.floor - 1)) win(row);
  };
  reachTitle();
  win(title);
  reachTitle();
  expect(() => win(title)).toThrow("Flop_BigRewardTimesDone");
});
