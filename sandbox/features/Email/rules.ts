import {
  DAY_MS,
  grant,
  mergeAmounts,
  moneyAmount,
  newId,
  type Player,
  type Reason,
  type ResourceAmount,
  refuse,
  resEntries,
  rules,
  SECOND_MS,
  showReward,
  storedState,
} from "#rules";
import { MAILS_PER_PAGE } from "../../../src/GamePackage/Game/Modules/Email/sharedWithServer";
import { OwnMail } from "./mailTemplateFormat";

const DAYS_KEPT = 30;

const WELCOME_GIFT = [moneyAmount("Diamond", 100), moneyAmount("Talent", 20)];
const SMALL_GIFT = [moneyAmount("Diamond", 20)];

enum Command {
  Daily = 1,
  Plain = 2,
  WithGifts = 3,
  Clear = 4,
}

/**
 * Either a row of `t_Mail`, whose title can be replaced, or a text of its own. Texts are markup, so escape everything
 * that players have written.
 */
export type MailContent = (
  | { template: number; params?: (string | number)[]; title?: string }
  | { title: string; content?: string }
) & {
  reward?: readonly ResourceAmount[];
  /** Sent to the client when the reward is paid. */
  reason?: Reason;
  /** Until the mail expires, if that is sooner than usual. */
  days?: number;
  /** With an earlier mail of the same template. */
  mergesWithUnopened?: boolean;
};

/**
 * A mail to an offline player gets its expiry date (`expireSec`) at the next login, so it can't expire before, unless
 * it was sent with `days`.
 */
type Mail = Omit<Records["PMail_Mail"], "mailId"> & { id: number; expireSec?: number; reason: Reason };

/** Newest first. */
const mailbox = storedState("Email", () => ({ mails: [] as Mail[] }));

export function sendMail(player: Player, mailContent: MailContent) {
  if (player.isBot) return;
  const {
    reward = [],
    reason = "Mail_GetItem",
    days = player.hasSession ? DAYS_KEPT : undefined,
  } = mailContent;
  const last = findReplacedMail(player, mailContent);
  const gameRes = resEntries(mergeAmounts([...(last?.gameRes ?? []), ...reward]));
  if (last) keepOnly(player, (mail) => mail !== last);
  const mail: Mail = {
    id: last?.id ?? newId(player),
    ...textFields(player, mailContent),
    createTime: `${player.now()}`,
    expireSec: days && secondAfter(player, days),
    hasRead: false,
    hasGet: false,
    hasItem: gameRes.length > 0,
    gameRes,
    reason,
  };
  mailsOf(player).unshift(mail);
  notify(player, [mail]);
}

export default rules({
  newPlayer: (player) => sendMail(player, { template: OwnMail.Welcome, reward: WELCOME_GIFT }),

  /** Ready-made test players don't need the welcome mail. */
  fastForward(player) {
    const box = mailbox(player);
    box.mails = box.mails.filter(({ confId }) => confId !== OwnMail.Welcome);
  },

  Login_PlayerDataFinished(player) {
    const mails = mailsOf(player);
    for (const mail of mails) mail.expireSec ??= secondAfter(player, DAYS_KEPT);
    notify(player, mails);
  },

  Mail_GetMail(player, { page }) {
    if (!(page >= 1)) refuse("ParamError");
    const mails = mailsOf(player).slice((page - 1) * MAILS_PER_PAGE, page * MAILS_PER_PAGE);
    return { mailList: mails.map((mail) => ({ ...mail, mailId: idOf(mail) })) };
  },

  Mail_SetMailHasRead(player, { mailId }) {
    find(player, mailId).hasRead = true;
    return { mailId, hasRead: true };
  },

  Mail_GetItem(player, { mailId }) {
    const mail = find(player, mailId);
    if (!hasUnclaimedReward(mail)) refuse("Mail_OneKeyExtractError");
    claim(player, [mail]);
    return { success: true };
  },

  Mail_DeleteMail(player, { mailId }) {
    const mail = find(player, mailId);
    if (hasUnclaimedReward(mail)) refuse("ParamError");
    keepOnly(player, (other) => other !== mail);
    return { success: true };
  },

  // The client sends one request for each page of the mailbox. The first one claims the mails of all pages, except
  // those that ask for a video, so that there is only one reward window and no page is left out.
  Mail_OneKeyExtract(player, { page }) {
    const isFree = ({ confId = 0 }: Mail) => !player.tables.t_Mail[confId]?.isAd;
    const mails = mailsOf(player).filter((mail) => hasUnclaimedReward(mail) && isFree(mail));
    if (mails.length > 0) claim(player, mails);
    else if (page === 1) refuse("Mail_OneKeyExtractError");
    return {};
  },

  Mail_CleanMail(player, { page }) {
    const removed = keepOnly(player, (mail) => !mail.hasRead || hasUnclaimedReward(mail));
    if (removed.length === 0 && page === 1) refuse("Mail_NotNeedClean");
    return {};
  },

  commands: {
    Mail(player, { value1 }) {
      const reason = "Mail_GMMail";
      if (value1 === Command.Daily)
        for (const template of [OwnMail.DailyGift, OwnMail.VideoGift])
          sendMail(player, { template, reward: SMALL_GIFT, reason: "Mail_DailyMail", days: 1 });
      else if (value1 === Command.Plain)
        sendMail(player, {
          title: "渡口船家的口信",
          content: "昨夜江上有灯，似是旧友归来。船还系在老地方，灯也给少侠留着。",
        });
      else if (value1 === Command.WithGifts) {
        const reward = [moneyAmount("Gold", 50_000), ...WELCOME_GIFT];
        sendMail(player, {
          title: "山中故人来信",
          content: "多年不见，一切可好？些许薄礼，随信带上。",
          reward,
          reason,
        });
      } else if (value1 === Command.Clear)
        player.push("Mail_UpdateStatus", {
          mailStatus: keepOnly(player, () => false).map((mail) => ({ mailId: idOf(mail) })),
        });
      else refuse("ParamError");
    },
  },
});

/**
 * The new mail contains the rewards of both and keeps the old mail's id, because a client may be showing the old mail.
 */
const findReplacedMail = (player: Player, mailContent: MailContent) =>
  "template" in mailContent && mailContent.mergesWithUnopened
    ? mailsOf(player).find(
        ({ confId, hasRead, hasGet }) => confId === mailContent.template && !hasRead && !hasGet,
      )
    : undefined;

function textFields(player: Player, mailContent: MailContent) {
  if (!("template" in mailContent)) return { title: mailContent.title, content: mailContent.content };
  if (!player.tables.t_Mail[mailContent.template])
    throw new Error(`t_Mail has no row ${mailContent.template}`);
  const { template: confId, params, title } = mailContent;
  return { confId, contentParam: params?.map(String), ...(title && { title }) };
}

const secondAfter = (player: Player, days: number) => player.nowInSeconds() + (days * DAY_MS) / SECOND_MS;

function mailsOf(player: Player) {
  const state = mailbox(player);
  state.mails = state.mails.filter(({ expireSec }) => !expireSec || expireSec * SECOND_MS > player.now());
  return state.mails;
}

function keepOnly(player: Player, isKept: (mail: Mail) => boolean) {
  const mails = mailsOf(player);
  mailbox(player).mails = mails.filter(isKept);
  return mails.filter((mail) => !isKept(mail));
}

function find(player: Player, mailId: Uint8Array) {
  const id = Number(new TextDecoder().decode(mailId));
  return mailsOf(player).find((mail) => mail.id === id) ?? refuse("Mail_MailNotEixst");
}

function claim(player: Player, mails: Mail[]) {
  const flags = { hasGet: true, hasRead: true };
  const arrived = mails.flatMap((mail) =>
    grant(player, Object.assign(mail, flags).gameRes ?? [], mail.reason),
  );
  player.push("Mail_UpdateStatus", { mailStatus: mails.map((mail) => ({ mailId: idOf(mail), ...flags })) });
  showReward(player, arrived, "Mail");
}

/** Lights the red dots for mails that the client hasn't loaded yet. */
function notify(player: Player, mails: Mail[]) {
  if (mails.some(({ hasRead }) => !hasRead)) player.push("Mail_HasNewMail", {});
  if (mails.some(hasUnclaimedReward)) player.push("Mail_HasMailItemNotGet", { hasItem: true });
}

const hasUnclaimedReward = ({ hasItem, hasGet }: Mail) => hasItem === true && !hasGet;

const idOf = ({ id }: Mail) => new TextEncoder().encode(`${id}`);
