import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import { sharpPicture } from "../../art/SvgPicture";
import { pictures as shared } from "../../art/sharedPictures";
import { box, COLOR, paint, verticalGradient } from "../../art/svg";
import { counter } from "./bagWindowPicture";
import { giftBox } from "./giftBox";
import { ITEM_CODE } from "./itemRows";
import { mendingTable } from "./mendingTable";
import items from "./tables/t_item";
import { writingTools } from "./writingTools";

/** Like currencies, they also have a small plain icon. */
const likeMoney = [ITEM_CODE.voucher, ITEM_CODE.silverNote, ITEM_CODE.shovel, ITEM_CODE.researchSpeedUp];
const moneys = items.rows.filter(({ type, code }) => type === ItemType.Money || likeMoney.includes(code));

/** On which a card lies. */
const tableTop = (width: number, height: number) =>
  box(width, height, 1.5, 14, paint(verticalGradient("#B97C48", COLOR.lacquer), COLOR.ink, 3)) +
  `<path d="M8 6H${width - 8}" stroke="${COLOR.bronzeLight}" stroke-width="3" stroke-linecap="round"/>`;

export const pictures = {
  bagCounter: counter,
  ...writingTools,
  tableTop: sharpPicture(80, 80, tableTop, [20, 20, 20, 20]),
};

export const files = {
  "UI/Bag/giftBox.png": giftBox,
  "UI/Bag/mendingTable.png": mendingTable,
  ...Object.fromEntries(
    moneys.map(({ code, icon }) => [`Icon/money/money${code}.png`, shared[`icon_${icon}`]]),
  ),
};
