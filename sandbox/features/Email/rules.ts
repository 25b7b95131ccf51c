import {
  DAY_MS,
  grant,
  memory,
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
} from "#rules";
import { MAILS_PER_PAGE } from "../../../src/GamePackage/Game/Modules/Email/sharedWithServer";
import { OwnMail } from "./templates";

const DAYS_KEPT = 30;

const WELCOME_GIFT = [moneyAmount("Diamond", 100), moneyAmount("Talent", 20)];
const SMALL_GIFT = [moneyAmount("Diamond", 20)];

/** What the test command does. */
enum Command {
  Daily = 1,
  Plain = 2,
  WithGifts = 3,
  Clear = 4,
}

/** By a row of `t_Mail`, whose title may be replaced, or in words of its own. Texts are markup: escape what players have written. */
export type MailContent = (
  | { template: number; params?: (string | number)[]; title?: string }
  | { title: string; content?: string }
) & {
  reward?: readonly ResourceAmount[];
  /** Under which the reward is granted. */
  reason?: Reason;
  /** Until it is gone, claimed or not. */
  days?: number;
  /** What comes day by day lies in one letter until that is opened. */
  gathers?: boolean;
};

type Mail = Omit<Records["PMail_Mail"], "mailId"> & { id: number; expireSec: number; reason: Reason };

/** The newest first. */
const mailbox = memory("Email", () => ({ mails: [] as Mail[] }));

/** Sends a mail to any player, there or away. Fellows read none. */
export function sendMail(player: Player, letter: MailContent) {
  if (player.isBot) return;
  const { reward = [], reason = "Mail_GetItem", days = DAYS_KEPT } = letter;
  const last = unopened(player, letter);
  const gameRes = resEntries(mergeAmounts([...(last?.gameRes ?? []), ...reward]));
  if (last) keepOnly(player, (mail) => mail !== last);
  const mail: Mail = {
    id: last?.id ?? newId(player),
    ...wordsOf(player, letter),
    createTime: `${player.now()}`,
    expireSec: Math.ceil((player.now() + days * DAY_MS) / SECOND_MS),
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

  /** They have read their welcome long ago. */
  fastForward(player) {
    const box = mailbox(player);
    box.mails = box.mails.filter(({ confId }) => confId !== OwnMail.Welcome);
  },

  Login_PlayerDataFinished: (player) => notify(player, mailsOf(player)),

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
    if (!isWaiting(mail)) refuse("Mail_OneKeyExtractError");
    claim(player, [mail]);
    return { success: true };
  },

  Mail_DeleteMail(player, { mailId }) {
    const mail = find(player, mailId);
    if (isWaiting(mail)) refuse("ParamError");
    keepOnly(player, (other) => other !== mail);
    return { success: true };
  },

  // The client asks page by page. The first request does it all, so that there is one popup and no page slips by.
  Mail_OneKeyExtract(player, { page }) {
    const isFree = ({ confId = 0 }: Mail) => !player.tables.t_Mail[confId]?.isAd;
    const mails = mailsOf(player).filter((mail) => isWaiting(mail) && isFree(mail));
    if (mails.length > 0) claim(player, mails);
    else if (page === 1) refuse("Mail_OneKeyExtractError");
    return {};
  },

  Mail_CleanMail(player, { page }) {
    const removed = keepOnly(player, (mail) => !mail.hasRead || isWaiting(mail));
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

/** The letter that this one is added to. Its number stays: a client may show it. */
const unopened = (player: Player, letter: MailContent) =>
  "template" in letter && letter.gathers
    ? mailsOf(player).find(({ confId, hasRead, hasGet }) => confId === letter.template && !hasRead && !hasGet)
    : undefined;

function wordsOf(player: Player, letter: MailContent) {
  if (!("template" in letter)) return { title: letter.title, content: letter.content };
  if (!player.tables.t_Mail[letter.template]) throw new Error(`t_Mail has no row ${letter.template}`);
  const { template: confId, params, title } = letter;
  return { confId, contentParam: params?.map(String), ...(title && { title }) };
}

/** Those that have not expired. */
function mailsOf(player: Player) {
  const state = mailbox(player);
  state.mails = state.mails.filter(({ expireSec }) => expireSec * SECOND_MS > player.now());
  return state.mails;
}

/** Gives the mails that have gone. */
function keepOnly(player: Player, stays: (mail: Mail) => boolean) {
  const mails = mailsOf(player);
  mailbox(player).mails = mails.filter(stays);
  return mails.filter((mail) => !stays(mail));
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

/** Lights the red dots of a client that has not fetched these. */
function notify(player: Player, mails: Mail[]) {
  if (mails.some(({ hasRead }) => !hasRead)) player.push("Mail_HasNewMail", {});
  if (mails.some(isWaiting)) player.push("Mail_HasMailItemNotGet", { hasItem: true });
}

const isWaiting = ({ hasItem, hasGet }: Mail) => hasItem === true && !hasGet;

const idOf = ({ id }: Mail) => new TextEncoder().encode(`${id}`);
