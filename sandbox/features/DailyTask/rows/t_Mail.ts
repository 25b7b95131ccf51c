/*
 * Holds the mail that brings unclaimed daily rewards, and its id.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";

export const DAY_OVER = 721;

export default [
  {
    emailId: DAY_OVER,
    emailTitle: "每日任务结算",
    content: "少侠做完了每日任务，奖励和活跃宝箱却还没有领。驿站已经收好，随信奉上。",
  },
] satisfies MailTemplate[];
