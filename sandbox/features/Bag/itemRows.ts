import type { BagType } from "../../../src/GamePackage/Configs/GameDefType/BagType";
import { ItemType } from "../../../src/GamePackage/Configs/GameDefType/ItemType";
import type { SummonType } from "../../../src/GamePackage/Configs/GameDefType/SummonType";
import type { IconName } from "../../art/skin/icons";

export interface Item extends Record<string, unknown> {
  code: number;
  name: string;
  type: ItemType;
  category: BagType;
  /** Quality, 1 to 13. */
  color: number;
  icon: string;
  /** 1: a hero's card. */
  iconType?: number;
  descStr: string;
  /** 1: listed in the bag window. */
  isShow: number;
  /**
   * The meaning depends on the item's type: for example a gem's level, the key of a box's contents, or the minutes that
   * manure saves.
   */
  effect?: number;
  effectStr?: string;
  /** Higher values are listed first. */
  sortFirst?: number;
  /** Short text on the icon. */
  iconDesc?: string;
  /** 1: with the mark of a fragment. */
  iconMark?: number;
  /** 1: the icon sparkles. */
  effect1?: number;
  /** Keys of `t_itemSource`. */
  source?: number[];
  /** 0: some gift packs don't show the amount. */
  display?: number;
  /** Ids of up to two daily and weekly gift packs that contain the item. */
  giftSource?: number[];
  /** Where the item can be used: a key of `t_itemSource`. */
  jump?: number;
  /** Players can draw the item there. The chance depends on its quality. */
  summon?: SummonType;
  /** Among items of the same quality in the same kind of summon; 1 by default. */
  summonWeight?: number;
}

export function item(
  code: number,
  name: string,
  color: number,
  icon: IconName | `piece${number}`,
  descStr: string,
  more: Partial<Item> = {},
): Item {
  return { code, name, type: ItemType.Normal, category: 1, color, icon, descStr, isShow: 1, ...more };
}

/** See also `goods` in `sandbox/currenciesAndMaterials.ts`. */
export const ITEM_CODE = {
  /** Gives experience, and is needed to promote heroes. */
  heroPill: 5000,
  voucher: 10017,
  silverNote: 100000,
  careerReset: 100047,
  shovel: 50001,
  rocket: 50002,
  bomb: 50003,
  researchSpeedUp: 51001,
};

/** Keys of `t_itemSource`: places where items come from or are used. */
export const SOURCE = {
  idle: 1,
  furnace: 2,
  copies: 3,
  summon: 4,
  shop: 5,
  tasks: 6,
  guild: 7,
  mine: 8,
  research: 9,
  chapters: 10,
  bossCopy: 11,
  goldCopy: 12,
  treasureCopy: 13,
  contractCopy: 14,
  mountCopy: 15,
  offerBoss: 16,
  tower: 17,
  spiritTrial: 18,
  petSummon: 19,
  magicSummon: 20,
  wishes: 21,
  mount: 22,
  hiddenWeapon: 23,
  backDecoration: 24,
  spirits: 25,
  magicEquipment: 26,
  elixirs: 27,
  mainTasks: 28,
  stalls: 29,
  heroes: 30,
  career: 31,
  settings: 32,
  arena: 33,
  ladder: 34,
  runChampionship: 35,
  teamCopy: 36,
  sceneBoss: 37,
  manor: 38,
  parking: 39,
  gifts: 40,
  fishing: 41,
  festivals: 42,
  races: 43,
  passes: 44,
  signIn: 45,
  sevenDays: 46,
  wheel: 47,
  stagedEvent: 48,
  chapterEvent: 49,
  guildScience: 50,
  guildTrial: 51,
  guildBoss: 52,
  friends: 53,
  cardFlip: 54,
  crossArena: 55,
  outfits: 56,
  cardStall: 57,
  mountSenior: 58,
  hiddenWeaponSenior: 59,
  backDecorationSenior: 60,
  eventTasks: 61,
  eventPacks: 62,
  koiTasks: 63,
  koiPacks: 64,
  coupons: 65,
  furnaceLevel: 66,
};
