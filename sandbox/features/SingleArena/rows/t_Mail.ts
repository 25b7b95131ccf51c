/*
 * Holds the texts of the daily and the season reward mail; `%s` stands for the player's place.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";
import { ArenaMail } from "../arenaRewards";

export default [
  {
    emailId: ArenaMail.Day,
    emailTitle: "本服擂台每日奖励",
    content: "擂台每晚收锣，少侠的彩头都攒在这封信里。最近一晚，少侠名列第%s。改日再来一较高下！",
  },
  {
    emailId: ArenaMail.Season,
    emailTitle: "本服擂台赛季奖励",
    content: "本赛季到此结束，少侠以第%s名收官。新赛季周一0点开擂，人人从头登台。",
  },
] satisfies MailTemplate[];
