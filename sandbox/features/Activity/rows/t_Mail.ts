import type { Template } from "../../Email/templates";

export const EVENT_OVER = 711;

export default [
  {
    emailId: EVENT_OVER,
    emailTitle: "活动结算",
    content: "%s已经结束。少侠没有领取的奖励随信奉上；若有余下的信物，也已折成元宝。",
  },
] satisfies Template[];
