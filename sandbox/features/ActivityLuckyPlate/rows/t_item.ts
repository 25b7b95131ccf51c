import { ItemType } from "../../../../src/GamePackage/Configs/GameDefType/ItemType";
import { item, SOURCE } from "../../Bag/itemRows";
import { MONEYBAG } from "../wheelPrizes";

/** Only shown on the lucky wheel. A player who wins it gets the gold in it at once. */
export default [
  item(MONEYBAG.code, "钱袋", 3, "moneybag", "装着在当前关卡打怪一刻钟的金币", {
    type: ItemType.HangReward,
    isShow: 0,
    source: [SOURCE.wheel],
  }),
];
