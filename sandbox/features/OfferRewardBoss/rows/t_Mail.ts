/*
 * Words the two reward mails; `%s` stands for the rank in the first and the number of milestones
 * in the second.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";
import { OfferMail } from "../offerBossBalance";

export default [
  {
    emailId: OfferMail.Rank,
    emailTitle: "首领悬赏排名奖励",
    content: "少侠挑战悬赏首领，伤害名列第%s。赏金随信奉上，请查收。",
  },
  {
    emailId: OfferMail.Milestones,
    emailTitle: "首领悬赏全服奖励",
    content: "众侠客合力挑战悬赏首领，达成了%s个全服目标。出过力的人人有份，请查收。",
  },
] satisfies MailTemplate[];
