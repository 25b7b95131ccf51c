/*
 * Defines the bag items for event draws and the lucky bag, with codes shared with the packs.
 */
import { item, SOURCE } from "../../Bag/itemRows";
import { LUCKY_BAG, TOKEN } from "../drawTokens";

/**
 * Spread before an item's own `source`, so that tokens found elsewhere replace the list but keep
 * `isShow`.
 */
const more = { source: [SOURCE.eventTasks, SOURCE.eventPacks], isShow: 0 };

export default [
  item(TOKEN.hunt, "寻宝令", 5, "huntToken", "在寻宝会上寻宝一次", more),
  item(TOKEN.wish, "许愿笺", 5, "wishSlip", "写下心愿，挂上许愿树", more),
  item(TOKEN.hammer, "小金锤", 5, "goldenHammer", "砸开一枚金蛋", more),
  item(TOKEN.key, "宝箱钥匙", 5, "casketKey", "打开一只雪中的宝箱", more),
  item(TOKEN.flip, "翻牌令", 5, "flipToken", "翻开一张牌", { ...more, source: [SOURCE.cardStall] }),
  item(TOKEN.lamp, "纸灯", 5, "paperLamp", "在锦鲤池上点亮一盏灯", {
    ...more,
    source: [SOURCE.koiTasks, SOURCE.koiPacks],
  }),
  item(LUCKY_BAG, "福袋", 4, "luckyBag", "送给佳节里遇见的人，结下一份心意", {
    ...more,
    source: [SOURCE.eventTasks],
  }),
];
