import type { MailTemplate } from "../../Email/mailTemplateFormat";

/** For players who left the fight or the game before the boss's defeat. */
export const SPOILS = 1601;

export default [
  {
    emailId: SPOILS,
    emailTitle: "野外首领奖励",
    content: "少侠离开后，众人合力击败了%s。论功排在第%s，这是少侠的一份，请查收。",
  },
] satisfies MailTemplate[];
