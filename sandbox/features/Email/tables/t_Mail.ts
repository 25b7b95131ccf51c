/*
 * Builds the mail table, keyed by emailId, from three mails given here and the t_Mail rows of
 * rowsFromFeatures, whose top-level await holds up importing modules until they have come.
 */
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { type MailTemplate, OwnMail } from "../mailTemplateFormat";

export default table<MailTemplate>({
  key: "emailId",
  rows: [
    {
      emailId: OwnMail.Welcome,
      emailTitle: "铁匠铺掌柜的信",
      content:
        "少侠亲启：\n炉火已替你生好。炼出的装备，趁手的便穿上，用不着的尽管卖给我。山高路远，随信附上一点盘缠，莫要推辞。\n——铁匠铺掌柜",
    },
    { emailId: OwnMail.DailyGift, emailTitle: "驿站的今日心意", content: "" },
    { emailId: OwnMail.VideoGift, emailTitle: "说书人的茶钱", content: "", isAd: 1 },
    ...(await rowsFromFeatures<MailTemplate>("t_Mail")),
  ],
});
