import type { MailTemplate } from "../../Email/mailTemplateFormat";

/** Its parameters identify the fight whose ranking it can open: the day, first or second fight, and the time. */
export const DREAM_MAIL = 20021;

export default [
  {
    emailId: DREAM_MAIL,
    emailTitle: "幻境讨伐奖励",
    content: "同门们合力讨伐了搅梦蝎，少侠的那一份随信奉上。在邮箱里点这封信的标题，可以查看当时的伤害排名。",
  },
] satisfies MailTemplate[];
