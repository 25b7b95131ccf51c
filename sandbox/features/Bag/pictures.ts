/*
 * Gathers the bag's pictures in two sets: some under a plain key, others under the path of an
 * image file.
 */
import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import { tableTools } from "../../art/scenery/countingTable";
import { pictures as shared } from "../../art/sharedPictures";
import { counter } from "./bagWindowPicture";
import { giftBox } from "./giftBox";
import { ITEM_CODE } from "./itemRows";
import { mendingTable } from "./mendingTable";
import items from "./tables/t_item";
import { treasureChest } from "./treasureChest";

/** Like currencies, they also have a small plain icon. */
const likeMoney = [ITEM_CODE.voucher, ITEM_CODE.silverNote, ITEM_CODE.shovel, ITEM_CODE.researchSpeedUp];
const moneys = items.rows.filter(({ type, code }) => type === ItemType.Money || likeMoney.includes(code));

export const pictures = {
  bagCounter: counter,
  ...tableTools,
};

/**
 * A money icon's path comes from the item's code, its drawing from the icon's name: the voucher,
 * 10017, gets Icon/money/money10017.png with the drawing icon_voucher.
 */
export const files = {
  "UI/Bag/giftBox.png": giftBox,
  "UI/Bag/mendingTable.png": mendingTable,
  "UI/Bag/treasureChest.png": treasureChest,
  ...Object.fromEntries(
    moneys.map(({ code, icon }) => [`Icon/money/money${code}.png`, shared[`icon_${icon}`]]),
  ),
};
