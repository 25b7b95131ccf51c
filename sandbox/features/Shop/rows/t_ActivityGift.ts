import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { amountOf } from "../../../catalogue";
import { BOX } from "../../Bag/boxes";
import { diamonds, gift, things } from "../../Gift/gifts";

const { SpeedUpTickets, MountMaterial, FairyStone, WarriorSpiritShop } = ActivityType;

// biome-ignore format: a table
const wares: [shop: ActivityType, name: string, line: ReturnType<typeof things>, price: number, picture: string][] = [
  [SpeedUpTickets, "旺火炭", amountOf("furnaceHaste", 1), 20, "coal"],
  [SpeedUpTickets, "一盆旺火炭", amountOf("furnaceHaste", 10), 180, "brazier"],
  [SpeedUpTickets, "修炼香", amountOf("researchHaste", 100), 180, "censer"],
  [MountMaterial, "一把灵草料", amountOf("mountFeed", 20), 60, "fodder"],
  [MountMaterial, "一垛灵草料", amountOf("mountFeed", 200), 540, "hay"],
  [MountMaterial, "驯兽索", amountOf("tamingItems", 2), 100, "lasso"],
  [FairyStone, "3级符石箱", things(BOX.gems(3)), 60, "gemBox"],
  [FairyStone, "一摞3级箱", things(BOX.gems(3), 5), 280, "gemBoxes"],
  [FairyStone, "5级符石箱", things(BOX.gems(5)), 480, "gemChest"],
  [WarriorSpiritShop, "祈愿灯", amountOf("wishItems", 1), 80, "wishLantern"],
  [WarriorSpiritShop, "一串祈愿灯", amountOf("wishItems", 10), 720, "lanterns"],
  [WarriorSpiritShop, "魂尘", amountOf("spiritDust", 100), 150, "spiritDust"],
];

/** The stalls sell for diamonds, as much as the player likes. */
export default wares.map(([shop, name, line, price, bgIcon], i) =>
  gift(shop, i + 1, name, 0, [line], { cost: [diamonds(price)], limit: 0, bgIcon }),
);
