import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import type { IconName } from "../../../art/skin/icons";
import { rowsOf } from "../../../rows";
import { table } from "../../../table";
import { GENERAL, type Item, item, SOURCE } from "../items";

/** A money's row gives its name, its picture and where more of it can be had. */
const moneys: [MoneyType, name: string, color: number, icon: IconName, descStr: string, source?: number[]][] =
  [
    [MoneyType.Gold, "金币", 3, "coins", "行走江湖的盘缠，用于提升属性和熔炉", [SOURCE.idle, SOURCE.tasks]],
    [MoneyType.Diamond, "元宝", 5, "gem", "珍贵的货币，用途广泛", [SOURCE.tasks, SOURCE.shop]],
    [MoneyType.Talent, "真元", 4, "talent", "出售装备获得，用于打通经脉", [SOURCE.furnace]],
    [MoneyType.Spade, "体力", 3, "energy", "每次炼制装备都会消耗体力", [SOURCE.idle, SOURCE.tasks]],
    [MoneyType.Contract, "战旗点", 4, "paperCharm", "用于签订战旗", [SOURCE.copies]],
    [MoneyType.Crystal, "灵晶", 4, "crystal", "密道深处的结晶，用于修炼", [SOURCE.mine]],
    [MoneyType.TalentBreak, "突破真元", 5, "breakthrough", "用于打通高级经脉", [SOURCE.copies]],
    [MoneyType.GuildSci, "宗门贡献", 3, "guildCoin", "用于提升宗门科技", [SOURCE.guild]],
    [MoneyType.GuildSciBreak, "宗门秘典", 5, "manual", "用于提升高级宗门科技", [SOURCE.guild]],
    [MoneyType.GuildExp, "宗门经验", 3, "experience", "提升宗门等级", [SOURCE.guild]],
    [MoneyType.WarOrderExp, "战令经验", 3, "pass", "提升战令等级", [SOURCE.tasks]],
    [MoneyType.FlyFlower, "飞花", 4, "lotus", "飞舞宝箱中的奖励"],
    [MoneyType.ArenaScore, "武林积分", 4, "honor", "武林大会的战绩"],
    [MoneyType.DrugManorExp, "庄园经验", 3, "manor", "提升庄园等级"],
    [MoneyType.BuildingPoint, "建设点", 3, "wood", "用于升级庄园建筑"],
    [MoneyType.WarOrder2Exp, "进阶战令经验", 4, "pass", "提升进阶战令等级", [SOURCE.tasks]],
    [MoneyType.Coupon, "代金点", 5, "voucher", "可以代替现金购买礼包", [SOURCE.shop]],
    [MoneyType.EquipWash, "洗炼石", 4, "whetstone", "用于洗炼装备", [SOURCE.copies]],
    [MoneyType.EquipWashLock, "洗炼锁", 5, "lock", "洗炼时锁定属性", [SOURCE.copies]],
    [MoneyType.Parking, "洞天灵气", 4, "spirit", "坐骑在洞天中积攒的灵气"],
    [MoneyType.FestivalAct1, "庆典福袋", 4, "purse", "庆典活动中使用"],
    [MoneyType.FestivalAct2, "庆典红包", 4, "redPacket", "庆典活动中使用"],
    [MoneyType.FishGame, "渔乐币", 3, "fish", "钓鱼获得，可兑换渔具"],
    [MoneyType.PrayShop1, "祈福香", 4, "incense", "在祈福商店中使用"],
    [MoneyType.PrayShop2, "祈福灯", 4, "flame", "在祈福商店中使用"],
    [MoneyType.FestivalAct3, "庆典烟花", 4, "firework", "庆典活动中使用"],
    [MoneyType.CrossBuy, "抢购券", 4, "ticket", "在跨服抢购中使用"],
  ];

const things: Item[] = [
  item(GENERAL.heroPill, "培元丹", 3, "pill", "提升角色的经验", {
    type: ItemType.RoleExp,
    source: [SOURCE.copies, SOURCE.tasks],
  }),
  item(GENERAL.voucher, "代金券", 5, "voucher", "可以代替现金购买礼包", { source: [SOURCE.shop] }),
  item(GENERAL.silverNote, "银票", 4, "ticket", "可以抵扣礼包的价格", { source: [SOURCE.shop] }),
  item(GENERAL.careerReset, "职业重置券", 5, "swap", "重新选择职业", { source: [SOURCE.shop] }),
  item(GENERAL.shovel, "铁锹", 2, "shovel", "在密道中挖开一格", {
    source: [SOURCE.tasks],
    jump: SOURCE.mine,
  }),
  item(GENERAL.rocket, "穿山箭", 4, "firework", "在密道中打通一列", {
    source: [SOURCE.shop],
    jump: SOURCE.mine,
  }),
  item(GENERAL.bomb, "霹雳弹", 4, "flame", "在密道中炸开一片", { source: [SOURCE.shop], jump: SOURCE.mine }),
  item(GENERAL.researchSpeedUp, "修炼香", 3, "incense", "修炼时间减少10分钟", {
    effect: 10,
    source: [SOURCE.tasks, SOURCE.shop],
    jump: SOURCE.research,
  }),
  item(GENERAL.furnaceSpeedUp, "旺火炭", 3, "coal", "熔炉升级时间减少10分钟", {
    effect: 10,
    source: [SOURCE.tasks, SOURCE.shop],
    jump: SOURCE.furnace,
  }),
];

export default table<Item>({
  key: "code",
  rows: [
    ...moneys.map(([code, name, color, icon, descStr, source]) =>
      item(code, name, color, icon, descStr, { type: ItemType.Money, isShow: 0, source }),
    ),
    ...things,
    ...(await rowsOf<Item>("t_item")),
  ],
});
