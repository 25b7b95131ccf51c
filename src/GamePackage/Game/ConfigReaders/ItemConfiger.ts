/*
 * Finds what the screens show for an item code: its row, name, quality colour and icon, and the
 * hero, pet or skill that belongs to it. Most lookups go through `getInfoByCode`, which warns
 * about a missing row and returns undefined, and the callers then fall back to a default. Two
 * results are kept between calls: the voucher entry, and an index by `itemId` for each table that
 * is searched by item.
 */
import { SDKUtil } from "#login";
import { DynamicConfigData, textOf } from "../../Configs/DynamicConfigData";
import { GameResType } from "../../Configs/GameDefType/GameResType";
import { MoneyType } from "../../Configs/GameDefType/MoneyType";
import { pictures } from "../Consts/pictures";
import { CodeType } from "../Types/CodeType";
import type { ResEntry } from "../Types/ResEntry";
import { ColorUtil } from "../Utils/ColorUtil";
import { ConstConfiger } from "./ConstConfiger";
import { PathConfiger } from "./PathConfiger";

type Code = number | string;
type Kind = ResEntry["type"];

const diggingItem = 50001;
/** Codes up to this one are currencies. */
const lastMoney = 100;
/**
 * Codes above `lastMoney` that also have a picture in the money folder.
 */
const itemsWithMoneyPicture = new Set([10017, diggingItem, 51001, 100000, 100013, 100014, 100027]);

export class ItemConfiger {
  /**
   * Kept from the first call of `getTicketItemInfo`, so the constants must be loaded before that.
   */
  private static voucher?: ResEntry;

  static getInfoByCode(code: Code) {
    const item = DynamicConfigData.t_item?.[code];
    if (!item) console.warn(`t_item has no row ${code}`);
    return item;
  }

  /**
   * The type makes no difference; an empty code or 0 gives undefined without a warning.
   */
  static getInfoByCodeAndType(_type: Kind = CodeType.ITEM, code?: Code) {
    return code ? ItemConfiger.getInfoByCode(code) : undefined;
  }

  static getItemNameByCode(code: Code, type: Kind = CodeType.ITEM): string {
    switch (type) {
      case CodeType.EXP:
        return textOf(`common_expType${code}`);
      case CodeType.MONEY:
        // Reads the table directly, since a currency may lack a row and then has its name in the
        // texts; `getInfoByCode` would warn.
        return DynamicConfigData.t_item?.[code]?.name ?? textOf(`common_moneyType${code}`);
      case CodeType.ITEM:
        return ItemConfiger.getInfoByCode(code)?.name ?? "";
      default:
        return "";
    }
  }

  static getQualityByCode(code: Code): number {
    // The default 1 also decides the colour of names without a row.
    return ItemConfiger.getInfoByCode(code)?.color ?? 1;
  }

  static getItemColorNameByCode(code: Code, type?: Kind) {
    const color = ColorUtil.itemColorStr[ItemConfiger.getQualityByCode(code)];
    return `[color=${color}]${ItemConfiger.getItemNameByCode(code, type)}[/color]`;
  }

  /** `asMoney`: currencies and similar items get their small plain icon. */
  static getItemIconByCode(code?: Code, type: Kind = CodeType.ITEM, asMoney = false) {
    if (!code) return "";
    // The set holds numbers, so the code "10017" would not be found in it as a string.
    const number = Number(code);
    if (asMoney && (number <= lastMoney || itemsWithMoneyPicture.has(number))) {
      if (type === CodeType.MONEY && number === MoneyType.Gold) return pictures.gold;
      if (type === CodeType.MONEY && number === MoneyType.Diamond) return pictures.diamond;
      // The digging item is in the set, so the check for a store's review is needed here as well
      // as below.
      return reviewPicture(number) ?? `Icon/money/money${number}.png`;
    }
    const item = ItemConfiger.getInfoByCode(number);
    if (!item) return reviewPicture(number) ?? PathConfiger.getBaseItemIcon(number);
    // Type 1 marks a card, whose picture is in the folder for heroes; 40001 with the icon
    // "swordsman" gives `Icon/heroCard/swordsman.png`.
    return item.iconType === 1 ? `Icon/heroCard/${item.icon}.png` : PathConfiger.getBaseItemIcon(item.icon);
  }

  static getItemIconByCodeAndType(type: Kind, code: Code) {
    const item = ItemConfiger.getInfoByCodeAndType(type, code);
    return item && PathConfiger.getBaseItemIcon(item.icon);
  }

  static getEquipInfoByItemCode(code: Code) {
    return DynamicConfigData.t_Equip?.[code];
  }

  /** Weapons have a different icon for each type of career. */
  static getEquipItemIconByCode(code: Code, career = 0) {
    // Without a row the code itself is the icon's name. Career 2 turns "sword" into "sword_2", and
    // career 0 adds nothing.
    const icon = ItemConfiger.getEquipInfoByItemCode(code)?.icon ?? code;
    return PathConfiger.getBaseItemIcon(career > 0 ? `${icon}_${career}` : icon);
  }

  static getPetInfoByItemCode(code: Code) {
    return rowOfItem(DynamicConfigData.t_Pet, code);
  }

  static getSkillInfoByItemCode(code: Code) {
    return rowOfItem(DynamicConfigData.t_SkillEquip, code);
  }

  static getHeroInfoByItemCode(code: Code) {
    return rowOfItem(DynamicConfigData.t_Hero, code);
  }

  static getEffectIconByCode(code: Code, large = false) {
    return `Icon/${large ? "effect180" : "effect"}/${code}.png`;
  }

  static getBigCollectionIconByCode(code: Code) {
    return `Icon/collection/${code}.png`;
  }

  static getAppearanceIconByCode(code: Code) {
    return PathConfiger.getApperanceIcon(code);
  }

  /** Vouchers are items that pay for purchases instead of real money. */
  static getTicketItemInfo() {
    return (ItemConfiger.voucher ??= {
      type: GameResType.Item,
      code: ConstConfiger.getValueByKey("Vouchers"),
      amount: 1,
    });
  }
}

/**
 * Undefined in the normal case, so that callers can go on to the usual picture with `??`.
 */
function reviewPicture(code: number) {
  return code === diggingItem && SDKUtil.isVerifyApp() ? pictures.reviewDiggingItem : undefined;
}

/**
 * One index for each table object. When a table is replaced by a new object, a new index is built
 * and the old one can be freed; rows changed inside the same object are not noticed.
 */
const rowsByItem = new WeakMap<object, Map<number, any>>();

/** The last one, if several have this `itemId`. */
function rowOfItem<Row extends { itemId: Code }>(table: Readonly<Record<Code, Row>> | undefined, code: Code) {
  if (!table) return undefined;
  let rows: Map<number, Row> | undefined = rowsByItem.get(table);
  if (!rows) {
    // Later rows overwrite earlier ones with the same key. Keys are numbers because codes may come
    // as strings, and "30001" must find the same row as 30001.
    rows = new Map(Object.values(table).map((row) => [Number(row.itemId), row]));
    rowsByItem.set(table, rows);
  }
  return rows.get(Number(code));
}
