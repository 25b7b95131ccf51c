/*
 * The mail with which `settleSeason` sends an unclaimed box; `%s` becomes the player's place.
 */
import type { MailTemplate } from "../../Email/mailTemplateFormat";
import { BOX_MAIL } from "../track";

export default [
  {
    emailId: BOX_MAIL,
    emailTitle: "极速狂飙排名奖励",
    content: "上一期极速狂飙，少侠跑到第%s名，宝箱还未领取，随信奉上。",
  },
] satisfies MailTemplate[];
