/*
 * The mail for a finished race, with its name and place.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";

export const RACE_OVER = 851;

export default [
  {
    emailId: RACE_OVER,
    emailTitle: "冲榜收榜",
    content: "%s已经收榜，少侠以第%s名收官。桂枝随信奉上，可在桂枝铺换取物品。",
  },
] satisfies MailTemplate[];
