/** A row of `t_Mail`. Features add theirs in `rows/t_Mail.ts`. */
export interface MailTemplate extends Record<string, unknown> {
  emailId: number;
  emailTitle: string;
  /** Each "%s" is replaced by one of the mail's parameters. A mail without text is claimed directly in the list. */
  content: string;
  /** 1: the reward needs a video. */
  isAd?: number;
}

/** Templates of the mails that the mailbox itself sends. */
export enum OwnMail {
  Welcome = 1,
  DailyGift = 2,
  VideoGift = 3,
}
