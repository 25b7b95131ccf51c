/*
 * Builds the table of items from the currencies, a few things listed here and the rows of the
 * features, and adds to each the gift packs that contain it. The packs must be loaded before the
 * table is built, because giftsWith searches them for every row. The results go into new objects,
 * so the rows that come in stay unchanged.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { goods, moneyRow } from "../../../currenciesAndMaterials";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { table } from "../../../table";
import { ITEM_CODE, type Item, item, SOURCE } from "../itemRows";

/** Some are never used in this game, but the client needs names and icons for every currency that a server may send. */
const otherMoneys = [
  moneyRow(MoneyType.GuildExp, "宗门经验", 3, "experience", "提升宗门等级", ["guild"]),
  moneyRow(MoneyType.WarOrderExp, "历练", 3, "pass", "提升历练战令的等级", ["tasks"]),
  moneyRow(MoneyType.FlyFlower, "飞花", 4, "lotus", "飞舞宝箱中的奖励"),
  moneyRow(MoneyType.WarOrder2Exp, "见闻", 4, "pass", "提升见闻战令的等级", ["tasks"]),
  moneyRow(MoneyType.Coupon, "金券", 4, "coupon", "可以代替现金购买礼包", ["coupons"]),
  moneyRow(MoneyType.FestivalAct2, "庆典红包", 4, "redPacket", "庆典活动中使用"),
  moneyRow(MoneyType.PrayShop2, "祈福灯", 4, "flame", "祈福时使用"),
  moneyRow(MoneyType.FestivalAct3, "庆典烟花", 4, "firework", "庆典活动中使用"),
  moneyRow(MoneyType.CrossBuy, "抢购券", 4, "ticket", "在跨服抢购中使用"),
];

/**
 * Just the fields of a gift pack that are read here.
 */
interface Gift {
  id: number;
  activityType: ActivityType;
  reward: { code: number }[];
}

const forTheMine = { source: [SOURCE.mine], jump: SOURCE.mine };

const otherThings = [
  item(ITEM_CODE.voucher, "代金券", 7, "voucher", "付款时抵现金，一张抵一元", { source: [SOURCE.shop] }),
  item(ITEM_CODE.silverNote, "银票", 4, "ticket", "可以抵扣礼包的价格", { source: [SOURCE.shop] }),
  item(ITEM_CODE.shovel, "铁锹", 2, "shovel", "在矿洞中挖开一格", forTheMine),
  item(ITEM_CODE.rocket, "穿山箭", 4, "rocket", "在矿洞中打通一列", forTheMine),
  item(ITEM_CODE.bomb, "霹雳弹", 4, "bomb", "在矿洞中炸开一片", forTheMine),
];

const items = [
  ...Object.values(goods),
  ...otherMoneys,
  ...otherThings,
  ...(await rowsFromFeatures<Item>("t_item")),
];

const { DailyGift, WeekGift } = ActivityType;
const gifts = (await rowsFromFeatures<Gift>("t_ActivityGift")).filter(({ activityType }) =>
  [DailyGift, WeekGift].includes(activityType),
);

/** Offered to a player who lacks the item. None for diamonds, which have a shop. */
function giftsWith(code: number) {
  if (code === goods.diamonds.code) return [];
  const holding = gifts.filter(({ reward }) => reward.some((resource) => resource.code === code));
  // Keeps the first two in table order: if packs 3, 5 and 8 hold the item, the result is [3, 5].
  return holding.map(({ id }) => id).slice(0, 2);
}

export default table<Item>({
  key: "code",
  rows: items.map((row) => {
    const giftSource = giftsWith(row.code);
    // Only an empty source list is replaced by the gifts. A row without a list is left as it is,
    // since undefined isn't equal to 0.
    const isGiven = row.source?.length === 0 && giftSource.length > 0;
    // The order of the parts matters: a row's own display of 0 replaces the default 1, while
    // giftSource and the gifts as source replace what the row says.
    return { display: 1, ...row, giftSource, ...(isGiven && { source: [SOURCE.gifts] }) };
  }),
});
