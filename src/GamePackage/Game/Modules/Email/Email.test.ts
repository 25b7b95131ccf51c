/*
 * Tests the mailbox with a client and a sandbox server, from the red dot to reading, claiming,
 * deleting and expiring. Mails are sent on the server's side by `post` or `sendMail`, and the
 * windows are then used as a player would. The tests share one client: the first needs the
 * untouched welcome mail, and the later ones set up their own mailbox. Slow or lost connections
 * are simulated to check what happens when replies come late or overlap.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { ViewManager } from "#core";
import { DAY, ModelManager, RedManager, RollTips } from "#game";
import { NetWork } from "#net";
import { OwnMail } from "../../../../../sandbox/features/Email/mailTemplateFormat";
import { type MailContent, sendMail } from "../../../../../sandbox/features/Email/rules";
import { moneyAmount } from "../../../../../sandbox/servers/core";
import { playing } from "../../../../../tests/client";
import { stage } from "../../../../main/stage";
import { withRows } from "../Battle/testing";

const client = playing("fresh");

/** Empties the mailbox first. */
async function post(...mails: MailContent[]) {
  // The sandbox has just this client's player, so the first one is the receiver.
  const [player] = client.sandbox.game.allPlayers();
  await client.command("Mail", 4);
  // The mails are sent one after the other, so the last argument is the newest mail.
  for (const mail of mails) {
    player.inTransaction(() => sendMail(player, mail));
    await client.wait();
  }
}

async function openMailbox() {
  await client.tap("MainUIView", "MainUIAvatar.btnleftbar");
  await client.tap("PlayerLeftBarView", "list_menu.1");
  await client.screen("EmailView");
  await client.wait(0.5);
}

/**
 * The titles come from the model in display order, which also covers mails that are scrolled out
 * of sight.
 */
const titles = () =>
  ModelManager.EmailModel.sortMailList().map((mail) => ModelManager.EmailModel.getEmailTitle(mail));

test("a new player gets a welcome mail: it shows a red dot, can be read, its gift claimed, and then it can be deleted", async () => {
  expect(RedManager.getTips("M_MAIL")).toBe(true);
  await openMailbox();
  await client.tap("EmailView", "emailWin.emailList.0.area");
  await client.screen("EmailContentView");
  await client.wait(0.5);
  // The parts must follow in this order: greeting, date with time, and the gift's amounts 100 and
  // 20. The flag `s` lets the dots match line breaks too.
  expect(client.text("EmailContentView")).toMatch(/少侠亲启.* \d{4}\/\d\d\/\d\d \d\d:\d\d .* 100 20/s);
  // Reading clears the dot for new mails, while the one for rewards stays until the gift is
  // claimed.
  expect((["V_MAIL_NEW", "V_MAIL_REWARD"] as const).map(RedManager.getTips)).toEqual([false, true]);

  await client.tap("EmailContentView", "win.btn_get");
  await client.screen("AwardShowView");
  expect(client.money("Diamond")).toBe(100);
  expect(client.isSeen("EmailContentView")).toBe(false);
  await client.close("AwardShowView");
  await client.wait(0.5);
  expect(RedManager.getTips("M_MAIL")).toBe(false);

  // A claimed mail stays in the list until it is deleted.
  await client.tap("EmailView", "emailWin.emailList.0.btn_read");
  await client.tap("EmailContentView", "win.btn_delete");
  await client.wait(0.5);
  expect(client.text("EmailView")).toContain("还没有来信");
  await client.goHome();
});

test("a mail that arrives while another one is being claimed keeps its red dot", async () => {
  await post({ title: "gift", reward: [moneyAmount("Gold", 1)] });
  await openMailbox();
  const [player] = client.sandbox.game.allPlayers();
  client.sandbox.game.faults.set({ slow: 1500 }, 4000);
  // The second mail is sent after the list was loaded and just before the claim, so the news of it
  // and the claim's reply overlap.
  player.inTransaction(() => sendMail(player, { title: "news", content: "…" }));
  await client.tap("EmailView", "emailWin.emailList.0.btn_get");
  await client.close("EmailView");
  await client.takeReward();
  await client.wait(2);
  // The claim may clear the gift's dot, but not the one of the mail that nobody has read.
  expect(RedManager.getTips("V_MAIL_NEW")).toBe(true);
  await client.goHome();
});

test("mails that need the player come first, the newest on top, and a mail disappears when it expires", async () => {
  const reward = [moneyAmount("Gold", 1)];
  // `days` is a fraction here: 125 / DAY makes the mail expire after 125 seconds.
  await post(
    { title: "old gift", reward },
    { title: "words", content: "…" },
    { title: "brief", reward, days: 125 / DAY },
  );
  await openMailbox();
  // Both gifts come before the plain mail, although it is newer than the old gift. Among the
  // gifts, the newer one is on top.
  expect(titles()).toEqual(["brief", "old gift", "words"]);
  await client.wait(3);
  // After about 3 of the 125 seconds, 2:00 to 2:02 are left. The range allows for the time that
  // opening the mailbox takes.
  expect(client.text("EmailView", "emailWin.emailList.0.txt_time")).toMatch(/^02:0[0-2]到期$/);
  // 3 + 122 seconds reach the end of the mail's time, and the wait after it leaves room for the
  // list to change.
  await client.skip(122);
  await client.wait(2);
  expect(titles()).toEqual(["old gift", "words"]);
  const [player] = client.sandbox.game.allPlayers();
  // A mail sent now shows that the list still updates after one has expired.
  player.inTransaction(() => sendMail(player, { title: "late", content: "…" }));
  await client.wait(1);
  expect(client.text("EmailView")).toContain("late");
  await client.goHome();
});

test("if a mail expires while it is being read, claiming its gift shows an error and closes the mail", async () => {
  await post({ title: "brief", content: "…", reward: [moneyAmount("Gold", 1)], days: 10 / DAY });
  await openMailbox();
  await client.tap("EmailView", "emailWin.emailList.0.btn_read");
  await client.screen("EmailContentView");
  // The mail lasts 10 seconds, so it is gone on the server while its window is still open.
  await client.skip(12);
  await client.tap("EmailContentView", "win.btn_get");
  expect([client.text().includes("邮件不存在"), client.isSeen("EmailContentView")]).toEqual([true, false]);
  await client.goHome();
});

test("the mailbox grows with its mails up to a maximum, and an empty one has room for its text", async () => {
  // The stage is shared with the later tests, so its size is restored even if this one fails.
  onTestFinished(() => stage.fit(720, 1280));
  stage.fit(720, 1640);
  const heights: number[] = [];
  const measure = async () => heights.push((await client.screen("EmailView")).ui.emailWin.height);
  // Twenty mails are more than fit on the screen, and one leaves the list almost empty.
  for (const mailCount of [20, 1]) {
    await client.goHome();
    await post(...Array.from({ length: mailCount }, () => ({ title: "words", content: "…" })));
    await openMailbox();
    await measure();
  }
  // Deleting the single mail gives the third height, that of an empty mailbox.
  await client.tap("EmailView", "emailWin.emailList.0.btn_read");
  await client.tap("EmailContentView", "win.btn_delete");
  await client.wait(0.5);
  await measure();
  await client.goHome();
  // As designed, the list is 652 UI units high, a mail 112, and the text of an empty list 268.
  expect(heights).toEqual([1104 + 248, 1104 - 652 + 112, 1104 - 652 + 268]);
});

test("on a slow connection, requesting the mail list again doesn't discard the reply that is on its way", async () => {
  await post({ title: "brief", days: 3 / DAY });
  await openMailbox();
  client.sandbox.game.faults.set({ slow: 1500 }, 20_000);
  // The mail expires after 3 seconds and a reply takes 1.5, so 8 seconds are enough if the first
  // reply is used. If each new request dropped the reply before it, the old mail could stay.
  await client.wait(8);
  expect(client.text("EmailView")).not.toContain("brief");
  // The skip goes past the slow period, so that it doesn't affect the next test.
  await client.skip(20);
  await client.goHome();
});

test("a second tap during a request causes no error, and the mails of every page are claimed and deleted", async () => {
  const refusal = vi.spyOn(RollTips, "showError");
  const sent = vi.spyOn(NetWork, "send");
  // `flatMap` joins the pages of all matching requests, whether `page` is a number or a list.
  // Requests without a page add nothing.
  const requestedPages = (request: string) =>
    sent.mock.calls.flatMap(([name, body]) => (name === request && body && "page" in body ? body.page : []));
  // The second tap comes while the first request is still waiting for its delayed reply.
  const tapTwice = async (button: "btnJustGet" | "btnDelete") => {
    for (const _tap of [1, 2]) await client.tap("EmailView", `emailWin.${button}`);
    await client.wait(3);
  };
  // With the plain mail there are 61 mails, which need two pages.
  const gifts = Array.from({ length: 60 }, () => ({ title: "gift", reward: [moneyAmount("EquipWash", 1)] }));
  await post({ title: "words", content: "…" }, ...gifts);
  await openMailbox();
  const stones = client.money("EquipWash");
  client.sandbox.game.faults.set({ slow: 400 }, 8000);
  await tapTwice("btnJustGet");
  await client.takeReward();
  expect(client.text("EmailView", "emailWin.emailList.1")).toContain("已领取");
  await tapTwice("btnDelete");
  // The difference is compared because the player may have had stones before. All 60 gifts are
  // paid once, and the unread mail without a gift survives the deletion.
  expect([client.money("EquipWash") - stones, titles()]).toEqual([60, ["words"]]);
  expect(refusal).not.toHaveBeenCalled();
  // Each page is requested exactly once, so the second tap has sent nothing.
  for (const name of ["Mail_OneKeyExtract", "Mail_CleanMail"]) expect(requestedPages(name)).toEqual([1, 2]);
  await client.goHome();
});

test("a late reply to an earlier mail's claim doesn't close the mail that the player has opened since", async () => {
  await post({ title: "gift", reward: [moneyAmount("Gold", 1)] }, { title: "news", content: "…" });
  await openMailbox();
  // The delay keeps the claim's reply on its way while the other mail is opened.
  client.sandbox.game.faults.set({ slow: 800 }, 1500);
  await client.tap("EmailView", "emailWin.emailList.0.btn_get");
  await client.tap("EmailView", "emailWin.emailList.1.btn_read");
  await client.takeReward();
  await client.wait(1);
  // A claim normally closes the mail's window, but this reply belongs to the other mail.
  expect(client.text("EmailContentView")).toContain("news");
  await client.goHome();
});

test("the mails stay visible while the list is being loaded again", async () => {
  await post({ title: "gift", reward: [moneyAmount("Gold", 1)] }, { title: "words", content: "…" });
  await openMailbox();
  const { emailList } = (await client.screen("EmailView")).ui.emailWin.ui;
  client.sandbox.game.faults.set({ slow: 800 }, 3000);
  const [player] = client.sandbox.game.allPlayers();
  // The new mail makes the client load the list again, and the claim follows during that time.
  player.inTransaction(() => sendMail(player, { title: "news", content: "…" }));
  await client.wait(0.3);
  await client.tap("EmailView", "emailWin.emailList.0.btn_get");
  const seen = new Set<number>();
  // `add` returns the set, so each check records the current number of rows and ends when there
  // are 3.
  await client.until(() => seen.add(emailList.numItems).has(3), "the new letter");
  // A list that was emptied in between would add a 0. The set keeps its order, so this also shows
  // that 2 came before 3.
  expect([...seen]).toEqual([2, 3]);
  await client.takeReward();
  await client.goHome();
});

test("a mail with a video pays only after the video was watched, and only one video is requested, even on a slow connection", async () => {
  await post({ template: OwnMail.VideoGift, reward: [moneyAmount("Crystal", 7)] });
  await openMailbox();
  await client.tap("EmailView", "emailWin.emailList.0.btn_video");
  await client.screen("AdView");
  await client.wait(2);
  // The video is still running, so nothing may have been paid yet.
  expect(client.money("Crystal")).toBe(0);
  // The delay starts before the video is closed, so the claim is still pending at the second tap.
  // That tap must not start another video.
  client.sandbox.game.faults.set({ slow: 800 }, 1500);
  await client.tap("AdView", "btn_close");
  await client.tap("EmailView", "emailWin.emailList.0.btn_video");
  expect(client.isSeen("AdView")).toBe(false);
  await client.until(() => client.money("Crystal") === 7);
  await client.goHome();
});

test("two overlapping requests for a full mailbox give four pages, with each mail only once", async () => {
  const model = ModelManager.EmailModel;
  await post(...Array.from({ length: 210 }, (_, i) => ({ title: `${i}` })));
  // The second request starts before the first has been answered, so both could add the same
  // mails.
  model.reqMailList();
  model.reqMailList();
  await client.wait(1);
  // A page has 50 mails. 210 mails fill 4 pages and part of a fifth, so `maxPage` is 5, but only
  // the first 4 pages are loaded. Without protection from duplicates there would be more than 200.
  expect([model.mailList.length, model.maxPage]).toEqual([200, 5]);
  await client.command("Mail", 4);
  // Emptying the mailbox on the server must reach the client without another request from this
  // test.
  expect(model.mailList).toEqual([]);
});

test("a mailbox opened while the connection was lost is loaded when it is back", async () => {
  // The previous test left the mailbox empty, so this command provides the letter that is expected
  // below.
  await client.command("Mail", 3);
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true }, 4000);
  await client.wait(1);
  // The window opens while the connection is gone, so its list can't be loaded yet.
  ViewManager.open("EmailView");
  await client.screen("EmailView");
  await client.until(() => client.text("EmailView").includes("山中故人来信"), "the letter", 30);
  await client.goHome();
});

test("missing text parameters become 0, without a template the mail's own text is used, and the time until a mail expires is rounded", () => {
  const model = ModelManager.EmailModel;
  const mail = { mailId: "", serverMailId: new Uint8Array(), content: "own", contentParam: ["甲"] };
  // Template 900 has two placeholders but the mail has one parameter, so `%d` becomes 0. There is
  // no row 901, so that mail falls back to `own`.
  withRows({ t_Mail: { 900: { emailId: 900, content: "%s得了第%d名" } } });
  expect([900, 901].map((confId) => model.getEmailContent({ ...mail, confId }))).toEqual([
    "甲得了第0名",
    "own",
  ]);
  // 90,061 seconds are a day, an hour and 61 seconds, and the rest below an hour is dropped. 7200
  // are exactly 2 hours. Under an hour, minutes and seconds are shown: 125 gives 02:05.
  expect([90_061, 7200, 125].map((seconds) => model.getEmailPassTime(seconds))).toEqual([
    "1天1小时到期",
    "2小时到期",
    "02:05到期",
  ]);
});
