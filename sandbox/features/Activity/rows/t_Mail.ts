import type { Template } from "../../Email/templates";

export const EVENT_OVER = 711;

export default [
  {
    emailId: EVENT_OVER,
    emailTitle: "活动结算",
    content: "%s已经结束。少侠没有领取的奖励随信奉上；余下的活动道具，也已折成元宝。",
  },
] satisfies Template[];
