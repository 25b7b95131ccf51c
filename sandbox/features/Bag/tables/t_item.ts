import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { goods, money } from "../../../catalogue";
import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import { giftsWith } from "../../Gift/limited";
import { GENERAL, type Item, item, SOURCE } from "../items";

/** Moneys of purchases, of the guild and of events: the client has names and pictures for all that a server may send. */
const otherMoneys = [
  money(MoneyType.GuildSci, "宗门贡献", 3, "guildCoin", "用于提升宗门科技", ["guild"]),
  money(MoneyType.GuildSciBreak, "宗门秘典", 5, "manual", "用于提升高级宗门科技", ["guild"]),
  money(MoneyType.GuildExp, "宗门经验", 3, "experience", "提升宗门等级", ["guild"]),
  money(MoneyType.WarOrderExp, "战令经验", 3, "pass", "提升战令等级", ["tasks"]),
  money(MoneyType.FlyFlower, "飞花", 4, "lotus", "飞舞宝箱中的奖励"),
  money(MoneyType.ArenaScore, "武林积分", 4, "honor", "武林大会的战绩"),
  money(MoneyType.DrugManorExp, "庄园经验", 3, "manor", "提升庄园等级"),
  money(MoneyType.BuildingPoint, "建设点", 3, "wood", "用于升级庄园建筑"),
  money(MoneyType.WarOrder2Exp, "进阶战令经验", 4, "pass", "提升进阶战令等级", ["tasks"]),
  money(MoneyType.Coupon, "金券", 4, "coupon", "可以代替现金购买礼包", ["shop"]),
  money(MoneyType.Parking, "洞天灵气", 4, "spirit", "坐骑在洞天中积攒的灵气"),
  money(MoneyType.FestivalAct1, "庆典福袋", 4, "purse", "庆典活动中使用"),
  money(MoneyType.FestivalAct2, "庆典红包", 4, "redPacket", "庆典活动中使用"),
  money(MoneyType.FishGame, "渔乐币", 3, "fish", "钓鱼获得，可兑换渔具"),
  money(MoneyType.PrayShop1, "祈福香", 4, "incense", "在祈福商店中使用"),
  money(MoneyType.PrayShop2, "祈福灯", 4, "flame", "在祈福商店中使用"),
  money(MoneyType.FestivalAct3, "庆典烟花", 4, "firework", "庆典活动中使用"),
  money(MoneyType.CrossBuy, "抢购券", 4, "ticket", "在跨服抢购中使用"),
];

const forTheMine = { source: [SOURCE.shop], jump: SOURCE.mine };

const otherThings = [
  item(GENERAL.voucher, "代金券", 7, "voucher", "可以代替现金购买礼包", { source: [SOURCE.shop] }),
  item(GENERAL.silverNote, "银票", 4, "ticket", "可以抵扣礼包的价格", { source: [SOURCE.shop] }),
  item(GENERAL.shovel, "铁锹", 2, "shovel", "在密道中挖开一格", forTheMine),
  item(GENERAL.rocket, "穿山箭", 4, "firework", "在密道中打通一列", forTheMine),
  item(GENERAL.bomb, "霹雳弹", 4, "flame", "在密道中炸开一片", forTheMine),
];

const items = [...Object.values(goods), ...otherMoneys, ...otherThings, ...(await rowsOf<Item>("t_item"))];

export default table<Item>({
  key: "code",
  rows: items.map((row) => ({ display: 1, ...row, giftSource: giftsWith(row.code) })),
});
