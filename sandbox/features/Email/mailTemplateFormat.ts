/** A row of `t_Mail`. Features add theirs in `rows/t_Mail.ts`. */
export interface MailTemplate extends Record<string, unknown> {
  emailId: number;
  emailTitle: string;
  /** Each "%s" is replaced by one of the mail's parameters. A mail without text is claimed directly in the list. */
  content: string;
  /** 1: the reward needs a video. */
  isAd?: number;
}

/** The mailbox's own templates. Only testers get the last two. */
export enum OwnMail {
  Welcome = 1,
  DailyGift = 2,
  VideoGift = 3,
}
