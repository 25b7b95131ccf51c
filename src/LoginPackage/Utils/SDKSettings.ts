const wechatTemplates = [1, 2, 3, 4, 5, 6].map((kind) => `sandbox-template-${kind}`);
const douyinTemplates = [1, 2, 3, 4, 5, 6, 7, 8].map((kind) => `sandbox-douyin-${kind}`);

/** What the hosts know this game by. The values of development builds run against nobody. */
export const settings = {
  /** At the publisher, in subscriptions. */
  gameId: "100000001",
  /** Units of rewarded videos, by host. */
  adUnits: { wechat: "adunit-0000000000000001", bytedance: "sandboxunit0000001" } as Record<string, string>,
  /** Channels with a unit of their own. */
  agentAdUnits: { radedevaruded: "adunit-0000000000000002" } as Record<string, string>,
  /** Templates of subscription messages, in the order of their kinds; kinds without one are not offered. */
  templates: wechatTemplates,
  agentTemplates: {
    radedevaruded: wechatTemplates.slice(0, 5),
    wddouyinxiaogame: douyinTemplates,
    wddouyinh5: douyinTemplates,
  } as Record<string, string[]>,
  /** A partner wants reports of characters signed, under this name; its channels' codes contain the other. */
  partnerSignKey: "partner_sign",
  partnerAgents: "divozuviv",
};
