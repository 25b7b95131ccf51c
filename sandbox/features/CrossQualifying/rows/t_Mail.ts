/*
 * The mail for a finished stage, with two placeholders: rank, then next tier.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";
import { STAGE_MAIL } from "../contestBalance";

export default [
  {
    emailId: STAGE_MAIL,
    emailTitle: "跨服擂台段位奖励",
    content: "本轮擂台收锣，少侠名列第%s，下一轮执%s登台。彩头随信奉上。",
  },
] satisfies MailTemplate[];
