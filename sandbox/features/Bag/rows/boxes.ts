import { BagType } from "../../../../src/GamePackage/Configs/GameDefType/BagType";
import { amountOf } from "../../../currenciesAndMaterials";
import { BOX_CODE, choiceBox, giftBox } from "../boxFormat";

// biome-ignore format: a table
export default [
  giftBox(BOX_CODE.newcomer, "新手礼包", 3, "gift", "下山前师门备下的盘缠", [amountOf("gold", 5000), amountOf("stamina", 100), amountOf("heroPills", 10)]),
  giftBox(BOX_CODE.retreat, "修行礼包", 4, "box", "闭关用得着的东西都在里面", [amountOf("crystals", 200), amountOf("researchHaste", 50), amountOf("heroPills", 20)]),
  giftBox(BOX_CODE.furnace, "炉火礼包", 5, "treasure", "够熔炉旺旺地烧上一阵", [amountOf("stamina", 300), amountOf("furnaceHaste", 10)]),
  giftBox(BOX_CODE.redPacket, "利是", 4, "redPacket", "到手即拆，图个吉利", [amountOf("diamonds", 20)], { bag: BagType.OpenBox }),
  choiceBox(BOX_CODE.pedlar, "行脚商的货箱", 6, "openChest", "走南闯北攒下的好料", [amountOf("mountFeed", 20), amountOf("ore", 20), amountOf("feathers", 20), amountOf("washStones", 10), amountOf("heroPills", 30)]),
  choiceBox(BOX_CODE.charm, "结缘锦囊", 5, "purse", "求法还是求伴，全凭心意", [amountOf("skillTickets", 10), amountOf("petTickets", 10)]),
];
