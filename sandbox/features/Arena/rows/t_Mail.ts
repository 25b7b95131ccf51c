import type { Template } from "../../Email/templates";
import { LadderMail } from "../ladder";

export default [
  {
    emailId: LadderMail.Day,
    emailTitle: "跨服排位赛每日奖励",
    content: "少侠那日名列第%s，奖励还未领取，随信奉上。",
  },
  {
    emailId: LadderMail.Season,
    emailTitle: "跨服排位赛赛季奖励",
    content: "上个赛季少侠位列%s，奖励还未领取，随信奉上。",
  },
] satisfies Template[];
