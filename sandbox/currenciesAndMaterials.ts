/**
 * Under the names that `sandbox/balance` uses. Items that belong to one feature (skills, pets, equipment, outfits) are
 * in its own `rows/t_item.ts`.
 */
import { BagType } from "../src/GamePackage/Configs/GameDefType/BagType";
import { GameResType } from "../src/GamePackage/Configs/GameDefType/GameResType";
import { ItemType } from "../src/GamePackage/Configs/GameDefType/ItemType";
import { MoneyType } from "../src/GamePackage/Configs/GameDefType/MoneyType";
import type { IconName } from "./art/skin/icons";
import {
  dailyIncomeFrom,
  eventPrize,
  gemsFoundAt,
  type Material,
  type ResourceName,
  roundToSignificant,
  sourceShare,
  type Unlockable,
} from "./balance";
import { type Item, item, SOURCE } from "./features/Bag/itemRows";
import { eachPerDay, elixirs } from "./features/Elixir/elixirs";
import { gems } from "./features/Equip/gemCatalogue";

/**
 * The keys of SOURCE, so that a misspelled place in a row is a type error instead of an undefined
 * entry in its source list.
 */
type Place = keyof typeof SOURCE;

/**
 * Builds the row of one good, turning the place names in `from` into the codes of SOURCE. `more`
 * is spread last, so its keys win: a `source` in it would replace the whole list made from `from`.
 */
function goodRow(
  code: number,
  name: string,
  color: number,
  icon: IconName,
  use: string,
  from: Place[],
  more: Partial<Item> = {},
) {
  return item(code, name, color, icon, use, { source: from.map((place) => SOURCE[place]), ...more });
}

/**
 * The Money type matters beyond the bag: amountOf reads it to decide that a good is paid as
 * GameResType.Money. A currency built with goodRow alone would lack this mark.
 */
export const moneyRow = (
  code: MoneyType,
  name: string,
  color: number,
  icon: IconName,
  use: string,
  from: Place[] = [],
) => goodRow(code, name, color, icon, use, from, { type: ItemType.Money, isShow: 0 });

/**
 * `jump` holds a single place, whereas `source` holds a list, so code that reads both has to
 * flatten them.
 */
const usedIn = (place: Place) => ({ jump: SOURCE[place] });
/** Shown on the screen where they are used, not in the bag. */
const ticketOf = (place: Place) => ({ ...usedIn(place), isShow: 0 });
/**
 * Goes into the descriptions of the pieces and, as the default of pieceOf, into their rows, so the
 * number that players read equals the number stored.
 */
const BOX_PIECES = 20;
/**
 * One definition for two rows: the ticket has this code as its own, and its fragments point to it
 * as the whole that they make.
 */
const RESET = { code: 100047, pieces: 10 };
/**
 * `effect` holds the code of the whole item and `effectStr` the number of pieces, as text.
 * pieceOf(47100) gives 47100 and "20", while the fragments of the reset ticket give 100047 and
 * "10".
 */
const pieceOf = (whole: number, pieces = BOX_PIECES) => ({
  type: ItemType.Fragment,
  category: BagType.Fragment,
  iconMark: 1,
  effect: whole,
  effectStr: String(pieces),
});
/** By which one item shortens a furnace upgrade. */
const FURNACE_HASTE_MINUTES = 10;

// biome-ignore format: a table
export const goods = {
  gold: moneyRow(MoneyType.Gold, "金币", 3, "coins", "行走江湖的盘缠，用于练功和升级熔炉", ["idle", "goldCopy", "furnace"]),
  diamonds: moneyRow(MoneyType.Diamond, "元宝", 5, "sycee", "可以补足召唤券、加快修炼和重置经脉", ["tasks", "bossCopy", "shop", "mainTasks"]),
  stamina: moneyRow(MoneyType.Talent, "体力", 3, "stamina", "炼制装备和打通经脉都要消耗体力", ["chapters", "idle", "tasks"]),
  oldCoins: moneyRow(MoneyType.Spade, "古钱", 4, "oldCoin", "用于寻访和升级宝物", ["treasureCopy"]),
  contractPoints: moneyRow(MoneyType.Contract, "战旗点", 4, "paperCharm", "用于祭旗", ["contractCopy"]),
  crystals: moneyRow(MoneyType.Crystal, "灵晶", 4, "crystal", "山石里凝成的结晶，用于修炼", ["tower", "mine"]),
  essence: moneyRow(MoneyType.TalentBreak, "突破真元", 5, "essence", "用于渡劫和打通奇经八脉", ["tower", "spiritTrial"]),
  washStones: moneyRow(MoneyType.EquipWash, "洗炼石", 4, "whetstone", "用于洗炼装备", ["tasks", "teamCopy"]),
  washLocks: moneyRow(MoneyType.EquipWashLock, "洗炼锁", 5, "washLock", "洗炼时留住一条属性", ["tasks", "teamCopy"]),
  merit: moneyRow(MoneyType.GuildSci, "宗门贡献", 3, "guildCoin", "用于宗门传功，也能在宗门铺换取物品", ["guild"]),
  manuals: moneyRow(MoneyType.GuildSciBreak, "宗门秘典", 5, "manual", "用于高级宗门传功", ["guildTrial", "guildBoss"]),
  arenaPoints: moneyRow(MoneyType.ArenaScore, "彩头", 4, "honor", "擂台上赢来的彩头，可以在擂台铺换取物品", ["arena"]),
  manorExp: moneyRow(MoneyType.DrugManorExp, "庄园经验", 3, "manor", "提升庄园等级", ["manor"]),
  timber: moneyRow(MoneyType.BuildingPoint, "木料", 3, "wood", "用于升级庄园里的建筑", ["manor"]),
  spiritFire: moneyRow(MoneyType.Parking, "洞天灵火", 4, "yardFire", "坐骑在洞天里领悟所得，可以在洞天铺换取物品", ["parking"]),
  fortune: moneyRow(MoneyType.FestivalAct1, "福气", 4, "purse", "节庆时攒下的福气，可以在福气铺换取物品", ["festivals"]),
  fishCoins: moneyRow(MoneyType.FishGame, "鱼币", 3, "fish", "用于提升鱼竿的等级", ["fishing"]),
  devotion: moneyRow(MoneyType.PrayShop1, "愿力", 4, "wishKnot", "许愿时攒下的愿力，可以在愿力铺换取物品", ["festivals"]),

  skillTickets: goodRow(52001, "法术召唤券", 4, "skillTicket", "可以召唤一次法术", ["tasks", "bossCopy"], usedIn("summon")),
  petTickets: goodRow(52002, "同伴召唤券", 4, "petTicket", "可以召唤一次同伴", ["tasks", "bossCopy"], usedIn("petSummon")),
  magicTickets: goodRow(107032, "仙器召唤券", 6, "magicTicket", "可以召唤一次仙器", ["tasks"], usedIn("magicSummon")),
  wishItems: goodRow(52003, "祈愿灯", 5, "wishLantern", "放一盏灯，祈得一个战魂", ["spiritTrial"], usedIn("wishes")),

  heroPills: goodRow(5000, "培元丹", 3, "pill", "提升侠客的经验，突破时也要用到", ["idle"], { type: ItemType.RoleExp, ...usedIn("heroes") }),
  mountFeed: goodRow(53001, "灵草料", 3, "fodder", "喂给坐骑，提升它的等级", ["mountCopy"], usedIn("mount")),
  tamingItems: goodRow(53002, "驯兽索", 5, "lasso", "用于驯化坐骑", ["mountCopy"], usedIn("mount")),
  ore: goodRow(53003, "陨铁", 4, "ore", "用于提升法宝的等级", ["tower"], usedIn("hiddenWeapon")),
  feathers: goodRow(53004, "云翎", 4, "feather", "用于提升背饰的等级", ["tasks", "offerBoss"], usedIn("backDecoration")),
  mountFragments: goodRow(47001, "珍兽蹄印", 6, "horseshoe", `集齐${BOX_PIECES}枚，可以任选一只珍稀坐骑`, ["mountCopy", "sceneBoss"], pieceOf(47100)),
  weaponFragments: goodRow(47002, "法宝残锋", 6, "throwingKnife", `集齐${BOX_PIECES}枚，可以任选一件珍稀法宝`, ["tower", "sceneBoss"], pieceOf(47200)),
  backFragments: goodRow(47003, "云锦残幅", 6, "cloak", `集齐${BOX_PIECES}枚，可以任选一件珍稀背饰`, ["offerBoss", "sceneBoss"], pieceOf(47300)),
  spiritDust: goodRow(53005, "魂尘", 4, "spiritDust", "用于提升战魂的等级", ["spiritTrial"], usedIn("spirits")),
  magicDust: goodRow(107033, "淬灵砂", 4, "magicDust", "用于强化仙器，分解仙器也能得到", ["tasks"], usedIn("magicEquipment")),

  laurels: goodRow(53006, "桂枝", 4, "laurelTwig", "冲榜得来的桂枝，可以在桂枝铺换取物品", ["races"]),

  researchHaste: goodRow(51001, "修炼香", 3, "incense", "修炼时间减少1分钟", ["tasks"], { effect: 1, ...usedIn("research") }),
  furnaceHaste: goodRow(51002, "旺火炭", 3, "coal", `熔炉升级时间减少${FURNACE_HASTE_MINUTES}分钟`, ["tasks"], { effect: FURNACE_HASTE_MINUTES, ...usedIn("furnaceLevel") }),
  careerResets: goodRow(RESET.code, "职业重置券", 5, "swap", "重新选择职业", ["tasks"], usedIn("career")),
  resetFragments: goodRow(47004, "重置券残页", 5, "page", `集齐${RESET.pieces}张，可以合成一张职业重置券`, ["tasks"], pieceOf(RESET.code, RESET.pieces)),

  bossCopyTickets: goodRow(55001, "首领令", 4, "bossToken", "挑战群妖寨，每天补足", [], ticketOf("bossCopy")),
  goldCopyTickets: goodRow(55002, "金库钥匙", 4, "key", "挑战藏金窟，每天补足", [], ticketOf("goldCopy")),
  treasureCopyTickets: goodRow(55003, "古墟图", 4, "map", "挑战沉沙古墟，每天补足", [], ticketOf("treasureCopy")),
  contractCopyTickets: goodRow(55004, "点兵鼓", 4, "drum", "挑战点兵台，每天补足", [], ticketOf("contractCopy")),
  teamCopyTickets: goodRow(55005, "守关令", 4, "tower", "与人结伴挑战同心关，每天补足", [], ticketOf("teamCopy")),
  offerTickets: goodRow(55006, "悬赏令", 5, "warrant", "挑战悬赏首领，每天补足", [], ticketOf("offerBoss")),
  arenaTickets: goodRow(55008, "本服挑战令", 4, "challenge", "可以在本服擂台多挑战一次，炼制装备时偶尔得到", ["furnace"], usedIn("arena")),
  crossTickets: goodRow(55009, "跨服挑战令", 5, "seal", "可以在跨服擂台多挑战一次", ["crossArena"], ticketOf("crossArena")),
  ladderTickets: goodRow(55010, "排位挑战令", 5, "rank", "挑战跨服排位赛的对手，每天补足", ["ladder"], ticketOf("ladder")),
  mountCopyTickets: goodRow(55007, "牧场铃", 4, "bell", "挑战坐骑试炼，每天补足", [], ticketOf("mountCopy")),
};

/**
 * Derived from the table, which therefore has no type annotation: one such as Record<string, Item>
 * would lose the literal keys, and a misspelled name would compile.
 */
export type Good = keyof typeof goods;

/** In a price or reward, as tables contain it. */
export interface ResourceAmount {
  type: GameResType;
  /**
   * Its meaning depends on `type`: a MoneyType value for Money, an item code for Item.
   */
  code: number;
  amount: number;
}

/**
 * Finds the code and the kind, so that callers only have to name the good. amountOf("heroPills",
 * 3) gives an Item with code 5000 and amount 3, while "gold" gives Money with MoneyType.Gold. The
 * amount passes through unrounded.
 */
export function amountOf(good: Good, amount: number): ResourceAmount {
  const { code, type } = goods[good];
  return { type: type === ItemType.Money ? GameResType.Money : GameResType.Item, code, amount };
}

/**
 * Needs both halves: amountOf accepts only names from the table above, and eventPrize is defined
 * for the resources of the balance.
 */
export type EventPrizeGood = Good & ResourceName;

/**
 * `count` multiplies one standard prize: if eventPrize gives 50 for a good, a count of 3 pays 150.
 */
export const eventPrizes = (good: EventPrizeGood, count = 1) => amountOf(good, count * eventPrize(good));

/** Each coupon pays one yuan of a price in real money. */
export const coupons = (amount: number) => ({ type: GameResType.Money, code: MoneyType.Coupon, amount });

/**
 * For items known only by their code, such as single gems and elixirs. The type is fixed to Item,
 * so currencies have to go through amountOf or coupons.
 */
export const itemAmount = (code: number, amount = 1) => ({ type: GameResType.Item, code, amount });

/**
 * "gems" and "elixirs" each stand for a whole catalogue; another material gives a list with one
 * code. Ruling these two out first also lets the compiler accept goods[material].
 */
export function codesOf(material: Material) {
  const all = material === "gems" ? gems : material === "elixirs" ? elixirs : [goods[material]];
  return all.map(({ code }) => code);
}

/** `part`: such as 0.5 for one of two daily tickets. */
export function dailyPay(source: Unlockable, chapter: number, part = 1) {
  // Expands each material of the income into rows, then scales and rounds each row. The filter
  // comes last, so it judges the amounts that would really be paid, after `part` has been applied.
  return dailyIncomeFrom(source, chapter)
    .flatMap(({ material, amount }) => {
      // Pays each elixir that is available by this chapter, in the number that eachPerDay gives.
      // The amount in the income plays no role in this branch.
      if (material === "elixirs")
        return elixirs
          .filter(({ from }) => from <= chapter)
          .map(({ code }) => itemAmount(code, eachPerDay(chapter)));
      if (material !== "gems") return [amountOf(material, amount)];
      const found = gemsFoundAt(chapter);
      // If gemsFoundAt gives an amount of 4 and the share of this source is 0.5, each gem code is
      // paid 2, and a `part` of 0.5 later makes that 1.
      const each = found.amount * sourceShare(material, source, chapter);
      // The amount isn't divided among the gems: each one of the found level gets it in full, and
      // other levels get nothing.
      return gems.filter(({ level }) => level === found.level).map(({ code }) => itemAmount(code, each));
    })
    .map((resource) => ({ ...resource, amount: roundToSignificant(resource.amount * part) }))
    .filter(({ amount }) => amount > 0);
}
