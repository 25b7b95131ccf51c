/*
 * Holds the mails that bring unclaimed ladder rewards, daily and seasonal; the %s in each text
 * stands for the place reached.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";
import { LadderMail } from "../ladderRewards";

export default [
  {
    emailId: LadderMail.Day,
    emailTitle: "跨服排位赛每日奖励",
    content: "排位赛每日有赏，少侠还未领取的都在这封信里。最近一日，少侠名列第%s。",
  },
  {
    emailId: LadderMail.Season,
    emailTitle: "跨服排位赛赛季奖励",
    content: "上个赛季少侠位列%s，奖励还未领取，随信奉上。",
  },
] satisfies MailTemplate[];
