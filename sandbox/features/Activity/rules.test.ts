/*
 * Plays through the calendar in simulated worlds whose clock the tests move forward, and checks
 * which events run, how long they last and what the player is mailed afterwards. `activityRecords`
 * shows the server's view, while requests and pushed messages show the client's. The calendar is
 * shared by all tests here, so changes to it have to be undone.
 */
import { expect, onTestFinished, test } from "vitest";
import { ActivityType, DAY_MS, grant, itemAmount } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { TOKEN } from "../EventParts/drawTokens";
import { calendar } from "./calendar";
import type { EventSchedule } from "./event";
import { activityRecords } from "./runningEvents";

const mainEvents = calendar.filter(({ week }) => week !== undefined);
/**
 * The first member's type is also the key under which an event's round is stored.
 */
const leaderOf = (event: (typeof calendar)[number]) => Object.keys(event.members)[0];

test("during sixty days exactly one main event runs each day, and every one gets its turn", () => {
  const world = new TestWorld();
  const met = new Set<string>();
  for (let day = 1; day <= 60; day++) {
    const hero = world.enter("everything");
    const types = [...activityRecords(hero.player).keys()];
    const main = mainEvents.filter((event) => types.some((type) => type === leaderOf(event)));
    expect(main.length, `day ${day}`).toBe(1);
    for (const event of main) met.add(leaderOf(event));
    hero.leave();
    world.skip(DAY_MS);
  }
  // The set drops repeated rounds, and both sides are sorted because events are met in a different
  // order than they are listed.
  expect([...met].sort()).toEqual(mainEvents.map(leaderOf).sort());
});

/**
 * Changes the calendar entry in place, which takes effect at once because `when` is read anew at
 * each check. The old schedule is put back even if the test fails.
 */
function rescheduleRace(when: EventSchedule) {
  const race = calendar.find(({ members }) => "SummonRank" in members)!;
  const { when: before } = race;
  onTestFinished(() => void (race.when = before));
  race.when = when;
}

test("runs of an event's later schedule are as long as that says", () => {
  rescheduleRace({ first: 1, days: 2, later: { first: 1, days: 3 } });
  const { player } = new TestWorld().enter("everything");
  const { realStartMs, realEndMs } = activityRecords(player).get("SummonRank")!;
  expect(realEndMs - realStartMs).toBe(3 * DAY_MS);
});

test("an event that runs while an update changes the calendar ends on the announced day", () => {
  const world = new TestWorld();
  const isRunning = () => activityRecords(world.enter("everything").player).has("SummonRank");
  // This has to come before the rescheduling: it makes sure that a round with the old end is
  // already stored.
  expect(isRunning()).toBe(true);
  rescheduleRace({ first: 100, days: 2 });
  world.skip(DAY_MS);
  // The new schedule has no run before day 100, but the stored end is still ahead, so `isOver`
  // stays false.
  expect(isRunning()).toBe(true);
  world.skip(DAY_MS);
  expect(isRunning()).toBe(false);
});

test("after weeks of absence a player gets one mail with the event's rewards, and the next round starts from zero", () => {
  const world = new TestWorld();
  const activityType = ActivityType.Dunhuang;
  const hero = world.enter("everything");
  // Enough for one draw of ten but not for a second, so some tokens are left to refund.
  hero.inTransaction((player) => grant(player, [itemAmount(TOKEN.hunt, 13)], "Test_Panel"));
  hero.request("Activity_Dunhuang_ChooseReward", { activityType, isTen: true });
  const draw = () => hero.request("Activity_Dunhuang_ChooseReward", { activityType, isTen: true });
  expect(draw).toThrow("ItemNotEnough");
  // The event ends during the absence, so it is settled when the player comes back.
  world.restart(20 * DAY_MS);

  const back = world.enter("everything");
  const mails = back.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  const eventMails = mails.filter(({ contentParam }) => contentParam?.[0] === "寻宝会·入山");
  expect(eventMails).toHaveLength(1);
  // A refund for unused draw tokens, and the reward for ten draws.
  expect(eventMails[0].gameRes?.length).toBeGreaterThanOrEqual(2);
  // The unclaimed rewards of tasks are draw tokens, so the mail contains a refund instead.
  expect(eventMails[0].gameRes?.map(({ code }) => code)).not.toContain(TOKEN.hunt);
  expect(back.ownedAmount(TOKEN.hunt)).toBe(0);

  back.leave();
  // Long enough for the same event to come round again, with its counters reset by the new
  // beginning.
  world.restart(30 * DAY_MS);
  const again = world.enter("everything");
  const hunt = again.all("Activity_UpdateData").find(({ type }) => type === activityType)?.dunhuang;
  expect(hunt).toMatchObject({ times: 0, totalTimes: 0 });
  // Events without unclaimed rewards send no mail.
  const { mailList: all = [] } = again.request("Mail_GetMail", { page: 1 });
  expect(all.filter(({ hasItem }) => !hasItem)).toEqual([]);
});
