import type { Template } from "../../Email/templates";

export const EVENT_OVER = 711;

export default [
  {
    emailId: EVENT_OVER,
    emailTitle: "活动结算",
    content: "%s已经结束。少侠达成而没有领取的奖励，以及余下的信物折成的元宝，都随信奉上。",
  },
] satisfies Template[];
