import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { gemChapter, opensAt } from "../../../balance";
import { amountOf, itemAmount, type ResourceAmount } from "../../../currenciesAndMaterials";
import { BOX_CODE } from "../../Bag/boxFormat";
import { diamonds, gift, openFromChapter } from "../../Gift/giftFormat";

const { SpeedUpTickets, MountMaterial, FairyStone, WarriorSpiritShop } = ActivityType;

/**
 * Gems of a level are sold when half of a typical player's gems have reached it. Sold earlier, a few of them could
 * outweigh everything else a player has, because a gem can be several times as strong as one of the level below.
 */
const gemsSoldFrom = (level: number) => Math.round(gemChapter(level - 0.5));

// biome-ignore format: a table
const wares: [shop: ActivityType, name: string, resource: ResourceAmount, price: number, picture: string, chapter?: number][] = [
  [SpeedUpTickets, "旺火炭", amountOf("furnaceHaste", 1), 20, "coal"],
  [SpeedUpTickets, "一盆旺火炭", amountOf("furnaceHaste", 10), 180, "brazier"],
  [SpeedUpTickets, "修炼香", amountOf("researchHaste", 100), 180, "haste", opensAt.research],
  [MountMaterial, "一把灵草料", amountOf("mountFeed", 20), 60, "fodder"],
  [MountMaterial, "一垛灵草料", amountOf("mountFeed", 200), 540, "hay"],
  [MountMaterial, "驯兽索", amountOf("tamingItems", 2), 100, "lasso"],
  [FairyStone, "一摞1级箱", itemAmount(BOX_CODE.gems(1), 5), 60, "gemBoxes"],
  [FairyStone, "3级符石箱", itemAmount(BOX_CODE.gems(3)), 100, "gemBox", gemsSoldFrom(3)],
  [FairyStone, "5级符石箱", itemAmount(BOX_CODE.gems(5)), 800, "gemChest", gemsSoldFrom(5)],
  [WarriorSpiritShop, "祈愿灯", amountOf("wishItems", 1), 80, "wishLantern", opensAt.spirits],
  [WarriorSpiritShop, "一串祈愿灯", amountOf("wishItems", 10), 720, "lanterns", opensAt.spirits],
  [WarriorSpiritShop, "魂尘", amountOf("spiritDust", 100), 150, "spiritDust", opensAt.spirits],
];

export default wares.map(([shop, name, resource, price, bgIcon, chapter = 0], i) =>
  gift(shop, i + 1, name, 0, [resource], {
    cost: [diamonds(price)],
    limit: 0,
    bgIcon,
    ...openFromChapter(chapter),
  }),
);
