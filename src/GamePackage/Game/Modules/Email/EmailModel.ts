import { BaseModel, Dispatcher, StringUtil } from "#core";
import {
  DateUtil,
  DynamicConfigData,
  ErrorCode,
  RedManager,
  type ShownEntry,
  serverTime,
  TranslationManager,
  toLocalHours,
} from "#game";
import { RPCReq } from "#net";
import { MAILS_PER_PAGE } from "./sharedWithServer";

declare global {
  interface Models {
    EmailModel: EmailModel;
  }

  interface EventNames {
    EmailView_update: [];
    /** A mail was claimed or removed. */
    EmailContentView_update: [key: string];
  }
}

/** `mailId` is the key of the client's list; requests use `serverMailId`. */
export interface Mail extends Omit<Records["PMail_Mail"], "mailId"> {
  mailId: string;
  serverMailId: Uint8Array;
}

/** The mailbox lists the mails in the order of these states. */
export enum EmailStateType {
  k_unReaderHaveReward = 1,
  k_unReader = 2,
  k_haveReward = 3,
  k_emptyReward = 4,
}

export enum EmailKind {
  Text = 0,
  WithoutText = 1,
  /** The player gets the reward by watching a video. */
  Video = 2,
  /** The mail leads to the ranking of a fight against the Dreamland boss. */
  Ranking = 3,
}

const MAX_PAGES = 4;
const RANKING_TEMPLATE = 20021;

const keyOf = (serverMailId: Uint8Array) => JSON.stringify(serverMailId);

/** New mails are only listed after the list has been loaded again. */
export class EmailModel extends BaseModel {
  /** The page that was requested last; `MAX_PAGES + 1` if all pages were full. */
  maxPage = 1;
  private readonly mails = new Map<string, Mail>();
  /** Replies to earlier requests for the list are ignored. */
  private lastFetchId = 0;
  private hasUnlistedMail = false;

  loginPlayerDataFinish() {
    this.beginFetch();
    this.mails.clear();
  }

  // Data from the server

  Mail_UpdateStatus(_event: string, { mailStatus }: Pushes["Mail_UpdateStatus"]) {
    if (!mailStatus) return;
    for (const { mailId, hasGet, hasRead } of mailStatus) {
      if (hasGet === undefined && hasRead === undefined) this.mails.delete(keyOf(mailId));
      else this.mark(mailId, { hasGet: hasGet ?? false, hasRead: hasRead ?? false });
    }
    this.notifyChanged();
  }

  Mail_HasNewMail() {
    this.hasUnlistedMail = true;
    RedManager.updateValue("V_MAIL_NEW", true);
  }

  Mail_HasMailItemNotGet(_event: string, { hasItem }: Pushes["Mail_HasMailItemNotGet"]) {
    if (hasItem) RedManager.updateValue("V_MAIL_REWARD", true);
  }

  Mail_MailSync(_event: string, { mailItem }: Pushes["Mail_MailSync"]) {
    console.log("Mail_MailSync", mailItem);
  }

  // Requests

  reqMailList(continues = false) {
    if (!continues) this.beginFetch();
    const fetchId = this.lastFetchId;
    const take = ({ mailList = [] }: Requests["Mail_GetMail"]["reply"]) => {
      if (fetchId !== this.lastFetchId) return;
      // Remove the old mails only when the new ones have arrived, so that the list isn't empty meanwhile.
      if (!continues) {
        this.mails.clear();
        this.hasUnlistedMail = false;
      }
      for (const mail of mailList) {
        const mailId = keyOf(mail.mailId);
        this.mails.set(mailId, { ...mail, mailId, serverMailId: mail.mailId });
      }
      if (mailList.length >= MAILS_PER_PAGE && ++this.maxPage <= MAX_PAGES) this.reqMailList(true);
      else this.notifyChanged();
    };
    // After a lost connection the request is repeated, unless the list was requested again since.
    RPCReq.sendQuery(
      "Mail_GetMail",
      { page: this.maxPage },
      take,
      undefined,
      () => fetchId === this.lastFetchId,
    );
  }

  reqMailGetItem(mailId: Uint8Array, removes = false) {
    const onClaimed = ({ success }: Requests["Mail_GetItem"]["reply"]) => {
      if (!success) return;
      this.mark(mailId, { hasGet: true });
      if (removes) this.mails.delete(keyOf(mailId));
      this.notifyChanged();
      Dispatcher.dispatchEvent("EmailContentView_update", keyOf(mailId));
    };
    RPCReq.sendReliably("Mail_GetItem", { mailId }, onClaimed, this.forgetIfGone(mailId));
  }

  reqDeleteMail(mailId: Uint8Array) {
    const onDeleted = ({ success }: Requests["Mail_DeleteMail"]["reply"]) => {
      if (success) this.forget(mailId);
    };
    RPCReq.sendOrder("Mail_DeleteMail", { mailId }, onDeleted, this.forgetIfGone(mailId));
  }

  /** If the mail has expired meanwhile, removes it, which closes its window. */
  private forgetIfGone(mailId: Uint8Array) {
    return (error?: { repError?: number }) => {
      if (error?.repError === ErrorCode.Mail_MailNotEixst) this.forget(mailId);
      return true;
    };
  }

  private forget(mailId: Uint8Array) {
    this.mails.delete(keyOf(mailId));
    this.notifyChanged();
    Dispatcher.dispatchEvent("EmailContentView_update", keyOf(mailId));
  }

  reqSetMailHasRead(serverMailId: Uint8Array) {
    RPCReq.sendNow("Mail_SetMailHasRead", { mailId: serverMailId }, ({ mailId, hasRead }) => {
      if (!mailId) return this.redCheck();
      this.mark(mailId, { hasRead });
      this.notifyChanged();
    });
  }

  reqCleanMail() {
    this.sendForAllPages("Mail_CleanMail", () => this.reqMailList());
  }

  reqOneKeyExtract() {
    this.sendForAllPages("Mail_OneKeyExtract");
  }

  // Mails and their state

  get mailList() {
    return [...this.mails.values()];
  }

  sortMailList() {
    const stateOf = ({ mailId }: Mail) => this.geMailStateType(mailId);
    return this.mailList.sort(
      (a, b) => stateOf(a) - stateOf(b) || Number(b.createTime ?? 0) - Number(a.createTime ?? 0),
    );
  }

  geMailStateType(key: string) {
    const mail = this.mails.get(key);
    if (!mail || mail.hasGet) return EmailStateType.k_emptyReward;
    if (mail.hasRead)
      return mail.gameRes?.length ? EmailStateType.k_haveReward : EmailStateType.k_emptyReward;
    return mail.gameRes?.length ? EmailStateType.k_unReaderHaveReward : EmailStateType.k_unReader;
  }

  /** @published */
  getEmailDataByMailId(key: string) {
    return this.mails.get(key);
  }

  /** @published */
  isEmailHasItem(key: string) {
    return this.mails.get(key)?.hasItem ?? false;
  }

  /** @published */
  isEmailHasRead(key: string) {
    return this.mails.get(key)?.hasRead ?? false;
  }

  /** @published */
  isEmailHasGet(key: string) {
    return this.mails.get(key)?.hasGet ?? false;
  }

  getEmailTitle(mail: Mail) {
    return mail.title || (templateOf(mail)?.emailTitle ?? "");
  }

  getEmailContent(mail: Mail) {
    const template = templateOf(mail);
    const text = template ? fillTemplate(toLocalHours(template.content), mail.contentParam) : mail.content;
    return text ? TranslationManager.translateSpecialText(text) : "";
  }

  getEmailType(mail: Mail) {
    const template = templateOf(mail);
    if (template?.emailId === RANKING_TEMPLATE) return EmailKind.Ranking;
    if (template?.isAd === 1) return EmailKind.Video;
    return (template ?? mail).content ? EmailKind.Text : EmailKind.WithoutText;
  }

  getEmailItemTb(mail?: Mail): ShownEntry[] {
    return [...(mail?.items ?? []), ...(mail?.gameRes ?? [])];
  }

  /** Seconds; negative if the mail has expired. */
  getMailLeftTime({ expireSec = 0 }: Mail) {
    return expireSec - serverTime();
  }

  getEmailPassTime(seconds: number) {
    const { mail_pass1, mail_pass2, mail_pass3 } = DynamicConfigData.Desc;
    const { day, hour } = DateUtil.getTimeLeftInfo(seconds);
    if (day > 0) return StringUtil.format(mail_pass1, day, hour);
    return hour > 0 ? StringUtil.format(mail_pass2, hour) : DateUtil.getTimeStrBySec(seconds) + mail_pass3;
  }

  /** The first mail that is unread or has an unclaimed reward decides which red dot is lit. */
  redCheck() {
    const waiting = this.mailList.find(
      ({ mailId }) => this.geMailStateType(mailId) !== EmailStateType.k_emptyReward,
    );
    RedManager.updateValue("V_MAIL_NEW", this.hasUnlistedMail || (waiting && !waiting.hasRead));
    RedManager.updateValue("V_MAIL_REWARD", waiting?.hasRead);
  }

  /** One page after the other. A second tap meanwhile sends nothing. */
  private sendForAllPages(
    name: "Mail_CleanMail" | "Mail_OneKeyExtract",
    onReply?: () => void,
    page = 1,
    last = this.maxPage,
  ) {
    const sendNextPage = () => {
      if (page < last) this.sendForAllPages(name, onReply, page + 1, last);
    };
    const onPageReply = () => {
      onReply?.();
      sendNextPage();
    };
    const onRefused = () => {
      sendNextPage();
      return true;
    };
    RPCReq.sendOrder(name, { page }, onPageReply, onRefused);
  }

  private mark(serverMailId: Uint8Array, flags: Pick<Mail, "hasGet" | "hasRead">) {
    const mail = this.mails.get(keyOf(serverMailId));
    if (mail) Object.assign(mail, flags);
  }

  private beginFetch() {
    this.lastFetchId++;
    this.maxPage = 1;
  }

  private notifyChanged() {
    this.redCheck();
    Dispatcher.dispatchEvent("EmailView_update");
  }
}

function templateOf({ confId }: Mail) {
  return confId ? DynamicConfigData.t_Mail[confId] : undefined;
}

/** Without the zeros, the player would see the placeholders that have no value. */
function fillTemplate(template: string, values: string[] = []) {
  const placeholders = template.match(/%[^%]/g) ?? [];
  return StringUtil.formatForArray(template, [...values, ...placeholders.slice(values.length).map(() => 0)]);
}
