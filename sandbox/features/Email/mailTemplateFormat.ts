/** A mail template: a row of `t_Mail`. Features add theirs in `rows/t_Mail.ts`. */
export interface MailTemplate extends Record<string, unknown> {
  emailId: number;
  emailTitle: string;
  /**
   * The mail's text. Each "%s" is replaced by one of the mail's parameters. A mail without text is claimed directly in
   * the list.
   */
  content: string;
  /** 1: the player has to watch a video to claim the mail's reward. */
  isAd?: number;
}

/** Templates of the mails that the mailbox itself sends, such as the welcome mail. */
export enum OwnMail {
  Welcome = 1,
  DailyGift = 2,
  VideoGift = 3,
}
