/*
 * Texts of the two mails that settle an event; `end` chooses by whether anything was refunded and
 * passes the event's name as parameter.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";

export const EVENT_OVER = 711;
/** With a refund for left-over event items. */
export const EVENT_SOLD = 712;

const emailTitle = "活动结算";

export default [
  {
    emailId: EVENT_OVER,
    emailTitle,
    content: "%s已经结束。少侠没有领取的奖励，随信奉上。",
  },
  {
    emailId: EVENT_SOLD,
    emailTitle,
    content: "%s已经结束。余下的活动道具已折成元宝，连同少侠没有领取的奖励，随信奉上。",
  },
] satisfies MailTemplate[];
