import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import { pictures as shared } from "../../art/pictures";
import { counter } from "./counter";
import { GENERAL } from "./items";
import items from "./tables/t_item";

/** Items that are shown as plainly as money. */
const likeMoney = [GENERAL.voucher, GENERAL.silverNote, GENERAL.shovel, GENERAL.researchSpeedUp];
const moneys = items.rows.filter(({ type, code }) => type === ItemType.Money || likeMoney.includes(code));

export const pictures = { bagCounter: counter };

export const files = {
  ...Object.fromEntries(
    moneys.map(({ code, icon }) => [`Icon/money/money${code}.png`, shared[`icon_${icon}`]]),
  ),
};
