/*
 * Holds the mail with which `handOut` delivers stored rewards once they are usable.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";

export const HANDED_OUT = 701;

export default [
  {
    emailId: HANDED_OUT,
    emailTitle: "驿站代存的材料",
    content: "少侠先前赢得的这些材料，当时还用不上，便由驿站代为保管。如今正是用它们的时候，请查收。",
  },
] satisfies MailTemplate[];
