/*
 * Tests the mailbox through the requests that a client sends, while mails arrive through
 * `sendMail` inside a transaction. Most tests start from `withEmptyMailbox`, so their counts
 * include just the mails that they send. Expiry is tested by moving the world's clock, and here it
 * matters whether the hero is in a session at the moment of sending.
 */
import { expect, test } from "vitest";
import { DAY_MS, moneyAmount, TestType } from "#rules";
import { TestWorld } from "../../servers/testWorld";
import { OwnMail } from "./mailTemplateFormat";
import { sendMail } from "./rules";

/**
 * New players get a welcome mail, which would disturb the counts. Command 4 clears it. `mails`
 * sends a new request at each call, so it shows the current state.
 */
function withEmptyMailbox() {
  const world = new TestWorld();
  const hero = world.enter();
  hero.request("Test_Cmd", { type: TestType.Mail, value1: 4 });
  return { world, hero, mails: (page = 1) => hero.request("Mail_GetMail", { page }).mailList ?? [] };
}

/**
 * Without `days` or a template, so the usual thirty days apply and it merges with no other mail.
 */
const gift = { title: "礼", reward: [moneyAmount("Crystal", 5)] };

test("a mail's reward is paid only once and only to the mail's owner, and the mail can't be deleted before that", () => {
  const { world, hero, mails } = withEmptyMailbox();
  hero.inTransaction((player) => sendMail(player, gift));
  const [{ mailId }] = mails();
  hero.request("Mail_SetMailHasRead", { mailId });
  expect(mails()[0].hasRead).toBe(true);
  // Reading isn't enough: while the reward is unclaimed, the mail can neither be deleted nor
  // cleaned away.
  expect(() => hero.request("Mail_DeleteMail", { mailId })).toThrow("ParamError");
  expect(() => hero.request("Mail_CleanMail", { page: 1 })).toThrow("Mail_NotNeedClean");
  // Mails are looked up in the requesting player's own mailbox, so another player's id isn't found
  // there.
  expect(() => world.enter("other").request("Mail_GetItem", { mailId })).toThrow("Mail_MailNotEixst");
  hero.request("Mail_GetItem", { mailId });
  expect(() => hero.request("Mail_GetItem", { mailId })).toThrow("Mail_OneKeyExtractError");
  expect(hero.ownedAmount("Crystal")).toBe(5);
  hero.request("Mail_DeleteMail", { mailId });
  expect(mails()).toEqual([]);
});

test("claiming and deleting mails page by page includes all, shows only one reward window, and leaves out mails with a video", () => {
  const { hero, mails } = withEmptyMailbox();
  hero.inTransaction((player) => {
    sendMail(player, { template: OwnMail.VideoGift, reward: gift.reward });
    for (let i = 0; i < 60; i++) sendMail(player, gift);
  });
  // The mail with the video was sent first, so it is the last of 61 and stands at the end of the
  // second page.
  expect([mails(1).length, mails(2).length]).toEqual([50, 11]);
  // The request for page 1 already claims all 60 gifts, 60 × 5 = 300. The one for page 2 finds
  // nothing left but isn't refused, because only page 1 reports that.
  const popups = [1, 2].flatMap(
    (page) => hero.request("Mail_OneKeyExtract", { page }) && hero.all("Agent_PostGameRewardRes"),
  );
  expect(popups.map(({ reward }) => reward)).toEqual([[moneyAmount("Crystal", 300)]]);
  for (const page of [1, 2]) hero.request("Mail_CleanMail", { page });
  expect(mails().map(({ confId }) => confId)).toEqual([OwnMail.VideoGift]);
});

test("a mail that arrives while the player is offline is announced at the next login, unless it has expired", () => {
  const { world, hero } = withEmptyMailbox();
  hero.leave();
  // With `days` the expiry date is set at once, even though the player is offline. One day later
  // the mail is still there, and after the second day it is gone.
  hero.inTransaction((player) => sendMail(player, { ...gift, days: 2 }));
  world.restart(DAY_MS);
  expect(world.enter().received).toEqual(
    expect.arrayContaining(["Mail_HasNewMail", "Mail_HasMailItemNotGet"]),
  );
  world.restart(DAY_MS);
  const back = world.enter();
  expect(back.received).not.toContain("Mail_HasNewMail");
  expect(back.request("Mail_GetMail", { page: 1 }).mailList).toEqual([]);
});

test("the thirty days of a mail that came during an absence begin with the return, whoever looked at the player meanwhile", () => {
  const { world, hero } = withEmptyMailbox();
  hero.leave();
  hero.inTransaction((player) => sendMail(player, gift));
  world.skip(50 * DAY_MS);
  // Sending looks through the mailbox as well. This mustn't start the first mail's thirty days or
  // remove it, although it is 50 days old by now.
  hero.inTransaction((player) => sendMail(player, gift));
  world.restart(50 * DAY_MS);
  const back = world.enter();
  const count = () =>
    back.request("Mail_GetMail", { page: 1 }).mailList?.filter(({ title }) => title === gift.title).length;
  const counts = [count()];
  for (const days of [29, 2]) {
    world.skip(days * DAY_MS);
    counts.push(count());
  }
  // Both mails are still there 29 days after the return and gone after 31.
  expect(counts).toEqual([2, 2, 0]);
});

test("daily mails of the same kind are merged into one until it is opened", () => {
  const { world, hero, mails } = withEmptyMailbox();
  const pay = (rank: number) =>
    hero.inTransaction((player) =>
      sendMail(player, { ...gift, template: OwnMail.DailyGift, params: [rank], mergesWithUnopened: true }),
    );
  pay(7);
  const [{ mailId }] = mails();
  hero.inTransaction((player) => sendMail(player, gift));
  world.skip(25 * DAY_MS);
  pay(8);
  world.skip(25 * DAY_MS);
  // On day 50 the plain gift from day 0 has expired. The merged mail was renewed on day 25, so it
  // lasts until day 55, with the old id, the new rank and 5 + 5 crystals.
  expect(mails()).toMatchObject([{ mailId, contentParam: ["8"], gameRes: [moneyAmount("Crystal", 10)] }]);
  hero.request("Mail_SetMailHasRead", { mailId });
  pay(9);
  // The opened mail no longer merges, so the third payment arrives as a mail of its own, ahead of
  // the older one.
  expect(mails().map(({ gameRes }) => gameRes?.[0].amount)).toEqual([5, 10]);
  hero.request("Mail_OneKeyExtract", { page: 1 });
  expect(hero.ownedAmount("Crystal")).toBe(15);
});
