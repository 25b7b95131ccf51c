/*
 * Compares what the game gives with what its items claim and what its prices ask. The code before
 * the tests gathers ways to get items, from reward tables and balance modules, as drops with a
 * source and a first chapter; boxes and fragments are then unpacked into further drops. This
 * yields one list for playing and one for paying, which the tests match against the item rows, the
 * named sources and the chapters from which materials are useful. The last test goes the other way
 * and searches the tables for prices, so that no currency is left without a use. Everything is
 * built once, while the module loads, and only read afterwards.
 */
import { expect, test } from "vitest";
import { ActivityType, CopyType, ItemType, isOpen, ModuleOpenConditionType, SummonType } from "#rules";
import {
  CHAPTERS,
  copyChapter,
  firstDropChapter,
  MATERIALS,
  MINUTES_A_DAY,
  minutesUntil,
  oneTo,
  opensAt,
  TASKS_PER_CHAPTER,
  type Unlockable,
} from "./balance";
import { dailyPay, goods } from "./currenciesAndMaterials";
import { calendar } from "./features/Activity/calendar";
import type { ActivityTypeName } from "./features/Activity/event";
import { ITEM_CODE, SOURCE } from "./features/Bag/itemRows";
import { levelCopies, stages } from "./features/Copy/dungeons";
import { BAITS, contest, waters } from "./features/FishGame/fishKindsPlacesAndBaits";
import { HERBS, MANURE, levels as manorLevels, PLANTS, TEA } from "./features/Manor/gardenBalance";
import { wares as herbWares } from "./features/Manor/shop";
import { PRIZES } from "./features/Mine/buriedPrizes";
import { difficulties } from "./features/OfferRewardBoss/offerBossBalance";
import { FINDS } from "./features/Parking/parkingBalance";
import { floors as towerFloors } from "./features/Pata/towerBalance";
import { heroes } from "./features/PlayerRole/heroes";
import { allRaces } from "./features/RankActivity/races";
import { firstKill, keeperTitle, killPay } from "./features/SceneBoss/killRewardBalance";
import { bands, FIGHT_PAY } from "./features/SingleArena/arenaRewards";
import { furnaceSkins } from "./features/Stove/furnaceSkins";
import { levels as teamLevels } from "./features/TeamCopy/teamDungeonBalance";
import { progressPasses } from "./features/WarOrder/passes";
import { floors as trialFloors } from "./features/WarriorSpirit/trialFloors";
import { allTables, TestWorld } from "./servers/testWorld";

/**
 * Serves as the way to read the tables; what this player has unlocked isn't used. The test of
 * locked sources enters a second player for that.
 */
const { player } = new TestWorld().enter();
const items = player.rows("t_item");
const nameOf = (code: number) => `${code} ${player.row("t_item", code).name}`;

/** A way to get an item, by playing or for money. `chapter`: from which it is available. */
interface Drop {
  code: number;
  /**
   * "elsewhere" marks a way that has no entry in SOURCE, so an item can't name it as its source.
   */
  from: keyof typeof SOURCE | "elsewhere";
  chapter: number;
}

/**
 * Takes anything with a code, so rewards, table rows and goods all fit. Amounts are dropped,
 * because the tests ask only whether and when an item can be had.
 */
const drops = (from: Drop["from"], chapter: number, things: readonly { code: number }[]): Drop[] =>
  things.map(({ code }) => ({ code, from, chapter }));
/**
 * One set of drops for each chapter from the opening of the source to the last, because the daily
 * pay changes with the chapter. With CHAPTERS at 10 and a source that opens at 3, `later` runs
 * from 1 to 7 and `chapter` from 3 to 9.
 */
const daily = (from: Drop["from"], source: Unlockable) =>
  oneTo(CHAPTERS - opensAt[source]).flatMap((later) => {
    const chapter = opensAt[source] + later - 1;
    return drops(from, chapter, dailyPay(source, chapter));
  });
const ofType = (type: ItemType) => items.filter((row) => row.type === type);
const pool = (type: SummonType) => items.filter(({ summon }) => summon === type);

/**
 * Dungeons without an entry here count as the general source "copies". An entry also makes the
 * test of named sources demand that the items of this dungeon name it.
 */
const COPIES: Partial<Record<CopyType, Drop["from"]>> = {
  [CopyType.Copy1]: "bossCopy",
  [CopyType.Copy2]: "goldCopy",
  [CopyType.Copy3]: "treasureCopy",
  [CopyType.MountCopy]: "mountCopy",
};

/**
 * Things handed out directly, before boxes are opened. Each element is a list of drops, which the
 * final flat() joins. The same item may occur many times: the tests use sets of codes or the
 * earliest chapter, so repetitions change nothing. The chapter should be the first in which the
 * source pays the item, because the test of materials compares it with their first use. With 10
 * tasks per chapter, for example, main task 25 counts for chapter 2.
 */
const direct = [
  drops("chapters", 0, [goods.gold, goods.stamina]),
  drops("furnace", 0, [goods.gold, ...ofType(ItemType.Equip)]),
  drops("idle", opensAt.idle, [goods.gold, goods.stamina]),
  daily("idle", "idle"),
  daily("tasks", "dailyTasks"),
  ...[...player.rows("t_TaskDaily"), ...player.rows("t_TaskDailyBox")].map(({ reward }) =>
    drops("tasks", opensAt.dailyTasks, reward),
  ),
  ...player
    .rows("t_Task")
    .map(({ id, reward }) => drops("mainTasks", Math.floor(id / TASKS_PER_CHAPTER), reward)),
  ...levelCopies.flatMap(({ id, opening }) =>
    Object.values(player.row("t_Copy", id)).map(({ level, rewardList }) =>
      drops(COPIES[id] ?? "copies", copyChapter(opening, level), rewardList),
    ),
  ),
  ...teamLevels.map(({ rewardList }) => drops("teamCopy", opensAt.teamCopy, rewardList)),
  ...stages.map(({ reward }) => drops("contractCopy", opensAt.contract, reward)),
  ...towerFloors.map(({ chapter, first, daily }) => drops("tower", chapter, [...first, ...daily])),
  ...trialFloors.map(({ chapter, firstReward, dailyReward }) =>
    drops("spiritTrial", chapter, [...firstReward, ...dailyReward]),
  ),
  ...difficulties.map(({ chapter, firstReward, milestones }) =>
    drops("offerBoss", chapter, [...firstReward, ...milestones.flatMap(({ reward }) => reward)]),
  ),
  ...player.rows("t_BRRankReward").map(({ reward }) => drops("offerBoss", opensAt.offerBoss, reward)),
  // They begin earlier, but rewards for locked features are held back. Research is the last of these features.
  ...player.rows("t_Sign").map(({ reward }) => drops("signIn", opensAt.research, reward)),
  ...[...player.rows("t_SevenTask").flatMap((day) => Object.values(day)), ...player.rows("t_SevenStage")].map(
    ({ reward }) => drops("sevenDays", opensAt.research, reward),
  ),
  ...player
    .rows("t_Turntable")
    .flatMap((pool) => Object.values(pool))
    .map(({ reward }) => drops("wheel", opensAt.wheel, reward)),
  ...Object.values(progressPasses).flatMap(({ opens, editions }) =>
    editions.flatMap(({ steps }) => steps.flatMap(({ freeReward }) => drops("passes", opens, freeReward))),
  ),
  drops("mine", opensAt.mine, Object.values(PRIZES)),
  ...[0, 1, 2].map((kill) =>
    drops("sceneBoss", opensAt.sceneBoss, [
      ...killPay(opensAt.sceneBoss, kill),
      firstKill(opensAt.sceneBoss),
      { code: keeperTitle.itemId },
    ]),
  ),
  ...[FIGHT_PAY, ...bands.map(({ reward }) => reward)].map((pay) => drops("arena", opensAt.arena, pay)),
  drops("furnace", opensAt.arena, [goods.arenaTickets]),
  drops("races", opensAt.races, [goods.laurels]),
  drops("crossArena", opensAt.crossArena, [goods.crossTickets]),
  ...player.rows("t_Wive").map(({ stageReward }) => drops("stagedEvent", opensAt.stagedEvent, stageReward)),
  ...player.rows("t_ChapterActivity").map(({ count, reward }) => drops("chapterEvent", count - 1, reward)),
  drops("ladder", opensAt.arenaLadder, [goods.ladderTickets]),
  drops("summon", opensAt.skills, pool(SummonType.Skill)),
  drops("petSummon", opensAt.pets, pool(SummonType.Pet)),
  drops("magicSummon", opensAt.magicEquipment, pool(SummonType.GodEquip)),
  ...player.rows("t_WarriorSpiritWish").map(({ reward }) => drops("wishes", opensAt.spirits, reward)),
  ...[
    ...player.rows("t_Dunhuang").flatMap((groups) => Object.values(groups).flat()),
    ...player.rows("t_DunhuangTimesReward").flatMap((stages) => Object.values(stages)),
    ...player
      .rows("t_Flop")
      .flatMap((groups) => Object.values(groups).flatMap((rows) => Object.values(rows))),
    ...[...player.rows("t_FlopReward"), ...player.rows("t_FlopLottery")].flatMap((rows) =>
      Object.values(rows),
    ),
    ...[
      ...[...player.rows("t_KoiDrawConfig"), ...player.rows("t_KoiLigatureConfig")],
      ...player.rows("t_KoiTimesRewardConfig"),
    ].flatMap((rows) => Object.values(rows as Record<number, { reward: { code: number }[] }>)),
    ...player.rows("t_PrayLotteryTask").flatMap((stages) => Object.values(stages)),
    ...player.rows("t_RecruitPond").map(({ pondItems }) => ({ reward: pondItems })),
    ...player.rows("t_EggLotteryPool").flatMap((pool) => Object.values(pool)),
    ...player.rows("t_EggLotteryRarePool").flatMap((library) => Object.values(library)),
    ...player.rows("t_BoxLotteryPool").flatMap((pool) => Object.values(pool)),
    { reward: [goods.devotion, goods.fortune] },
  ].map(({ reward }) => drops("festivals", opensAt.festivals, reward)),
  ...[...player.rows("t_ActivityTask"), ...player.rows("t_DunhuangTaskConfig")]
    .flatMap((tasks) => Object.values(tasks))
    .map(({ reward }) => drops("eventTasks", opensAt.festivals, reward)),
  ...player
    .rows("t_KoiTaskConfig")
    .flatMap((tasks) => Object.values(tasks))
    .map(({ reward }) => drops("koiTasks", opensAt.festivals, reward)),
  drops("spirits", opensAt.spirits, ofType(ItemType.WarriorSpirit)),
  drops("elsewhere", opensAt.treasures, ofType(ItemType.Colletion)),
  ...waters.map(({ fish }) => drops("fishing", opensAt.fishing, fish)),
  drops("guild", opensAt.guild, [goods.merit]),
  drops("parking", opensAt.parking, [goods.spiritFire, ...FINDS]),
  drops("manor", opensAt.manor, [
    ...[HERBS, TEA, MANURE.common, PLANTS[0].seed, ...PLANTS.map(({ code }) => code)].map((code) => ({
      code,
    })),
    ...[goods.manorExp, ...manorLevels.flatMap(({ reward }) => reward)],
    ...herbWares.flatMap(({ reward }) => reward),
  ]),
  drops("guildTrial", opensAt.highScience, [goods.manuals]),
  drops("guildBoss", opensAt.highScience, [goods.manuals]),
  drops("fishing", opensAt.fishing, [goods.fishCoins, { code: BAITS.hopper }, ...ofType(ItemType.EquipGem)]),
  drops("elsewhere", opensAt.fishing, [{ code: BAITS.worm }, { code: BAITS.golden }, { code: BAITS.silver }]),
  drops("fishing", opensAt.fishing, contest.fish),
  drops(
    "elsewhere",
    0,
    player.rows("t_CopyConst").map(({ itemId }) => ({ code: itemId })),
  ),
  // All levels, because higher gems are merged from lower ones.
  drops("idle", opensAt.gems, ofType(ItemType.EquipGem)),
  drops("teamCopy", opensAt.teamCopy, ofType(ItemType.EquipGem)),
].flat();

/**
 * The table is nested by activity and variant; the packs themselves are on the third level.
 */
const gifts = player
  .rows("t_ActivityGift")
  .flatMap((ofType) => Object.values(ofType).flatMap((variant) => Object.values(variant)));
const { SpeedUpTickets, MountMaterial, FairyStone, WarriorSpiritShop, CrossQualifyingShop, GuildShop } =
  ActivityType;
const STALLS = [SpeedUpTickets, MountMaterial, FairyStone, WarriorSpiritShop];
/**
 * Activities from calendar entries that last 3 or 7 days. The calendar lists its members by name,
 * so each name is turned into its enum value, with which sellerOf compares.
 */
const EVENTS = calendar.flatMap(({ when, members }) =>
  when?.days === 7 || when?.days === 3
    ? Object.keys(members).map((type) => ActivityType[type as ActivityTypeName])
    : [],
);
const { Dunhuang, Dunhuang2, ActivityGift1, ActivityGift2, ActivityGift3, ActivityGift4 } = ActivityType;
const EVENT_PACKS = [Dunhuang, Dunhuang2, ActivityGift1, ActivityGift2, ActivityGift3, ActivityGift4];
/**
 * Tells under which source the packs of an activity are listed. The first match wins, so the
 * specific cases have to stay above the check of EVENTS, which would call them "festivals" if they
 * are also in the calendar. A type that matches nothing counts as "gifts".
 */
function sellerOf(type: ActivityType) {
  if (type === CrossQualifyingShop) return "arena";
  if (type === ActivityType.SevenDayTask || type === ActivityType.SecondWeekTask) return "sevenDays";
  if (type === GuildShop) return "guild";
  if (type === ActivityType.Flop) return "cardStall";
  if (type === ActivityType.KoiDraw) return "koiPacks";
  if (EVENT_PACKS.includes(type)) return "eventPacks";
  if (type === ActivityType.ChapterTask) return "chapterEvent";
  if (type === ActivityType.FishGameGift) return "fishing";
  if (allRaces.some((race) => ActivityType[race.type] === type)) return "races";
  if (type === ActivityType.ParkingShop) return "parking";
  if (EVENTS.includes(type)) return "festivals";
  return STALLS.includes(type) ? "stalls" : "gifts";
}
const giftDrops = (isFree: boolean) =>
  gifts
    .filter(({ price }) => (price === 0) === isFree)
    .flatMap(({ activityType, lock, reward }) => {
      // Locks of other kinds count as chapter 0, so they don't delay the drop.
      const chapters = lock.map(({ type, val }) => (type === ModuleOpenConditionType.Chapter ? val : 0));
      // All locks must be open, so the latest chapter decides. If gifts open at chapter 5, a pack
      // locked until 12 counts from 12, and one locked until 3 counts from 5.
      return drops(sellerOf(activityType), Math.max(opensAt.gifts, ...chapters), reward);
    });

/**
 * Gives the drop itself and, recursively, whatever can be obtained from it, with the same source
 * and chapter. Boxes may contain boxes, but never in a circle, or the recursion wouldn't end.
 */
function unpacked(drop: Drop): Drop[] {
  // A code without a row in t_item gets no type here, so it counts as something that can't be
  // opened.
  const { type, effect = 0 } = player.tables.t_item[drop.code] ?? {};
  // `effect` means something different for each type: a row of t_DropReward, a row of
  // t_ChoiceBoxReward or the code of a whole item. These are functions so that only the table that
  // fits the type is read.
  const contents = {
    [ItemType.GiftBox]: () => player.row("t_DropReward", effect).item2,
    [ItemType.ChoiceBox]: () =>
      Object.values(player.row("t_ChoiceBoxReward", effect)).flatMap(({ reward }) => reward),
    // The number of pieces needed is ignored. Fragment 47001 has effect 47100, so its drop from
    // "mountCopy" also makes 47100 available from there.
    [ItemType.Fragment]: () => [{ code: effect }],
  }[type as number];
  return [drop, ...drops(drop.from, drop.chapter, contents?.() ?? []).flatMap(unpacked)];
}

/**
 * Packs with a price of 0 count as play, so an item that only they contain is still earned without
 * paying.
 */
const byPlay = [...direct, ...giftDrops(true)].flatMap(unpacked);
const forMoney = [...giftDrops(false), ...drops("shop", opensAt.gifts, [goods.diamonds])].flatMap(unpacked);

/** Vouchers and silver notes replace real money. The item compared by name is never owned, only shown. */
function isOutsidePlay({ code, type, name }: Tables["t_item"]) {
  // Item rows of the Money type that have no entry in `goods` are left out of the tests.
  const isOurs = Object.values(goods).some((good) => good.code === code);
  const { voucher, silverNote } = ITEM_CODE;
  // The first hero's card and the first furnace skin are exempt from having a source.
  const given = [heroes[0].card, furnaceSkins[0].item];
  return (
    (type === ItemType.Money && !isOurs) ||
    [voucher, silverNote, ...given].includes(code) ||
    name === "新的随身之物"
  );
}
const inPlay = items.filter((row) => !isOutsidePlay(row));

test("every item can be earned by playing alone", () => {
  const had = new Set(byPlay.map(({ code }) => code));
  expect(inPlay.filter(({ code }) => !had.has(code)).map(({ code }) => nameOf(code))).toEqual([]);
});

test("items name the dungeons that give them, and only sources that really give them and can be unlocked", () => {
  // For "elsewhere" the key ends in "true", as in "52001 true", which matches no place. Such a
  // drop can therefore never justify a source that an item names.
  const paid = new Set(
    [...byPlay, ...forMoney].map(({ code, from }) => `${code} ${from === "elsewhere" || SOURCE[from]}`),
  );
  const named = inPlay.flatMap(({ code, source = [] }) => source.map((place) => ({ code, place })));
  // A source is right if it gives the item in either way, by playing or for money.
  const wrong = named.filter(({ code, place }) => !paid.has(`${code} ${place}`));
  expect(
    wrong.map(({ code, place }) => `${nameOf(code)}: ${player.row("t_itemSource", place).name}`),
  ).toEqual([]);

  // The opposite direction, for dungeons only: what they give must name them.
  const dungeons = [...Object.values(COPIES), "contractCopy", "teamCopy"];
  // Uses `direct` rather than `byPlay`, so an item that comes out of a box needn't name the
  // dungeon of the box. An item without any `source` is reported as well. The comparison with
  // "elsewhere" narrows the type, so that SOURCE[from] compiles.
  const unnamed = direct.filter(
    ({ code, from }) =>
      from !== "elsewhere" &&
      dungeons.includes(from) &&
      !player.row("t_item", code).source?.includes(SOURCE[from]),
  );
  expect(unnamed.map(({ code, from }) => `${nameOf(code)}: ${from}`)).toEqual([]);

  // A separate player, for whom everything should be open: a place that is still locked here could
  // never be unlocked.
  const late = new TestWorld().enter("everything").player;
  // `source` is a list and `jump` may be a single place, so both are flattened together. The set
  // keeps each place from being checked more than once.
  const places = new Set(inPlay.flatMap(({ source = [], jump = [] }) => [source, jump].flat()));
  expect([...places].filter((place) => !isOpen(late, late.row("t_itemSource", place).module))).toEqual([]);
});

/**
 * Gems and elixirs have no single entry in `goods`, so they are left out here and compared at the
 * end of the next test.
 */
const materials = MATERIALS.flatMap((name) => (name === "gems" || name === "elixirs" ? [] : name));

test("no material is paid or sold before it can be used, and each is available within a day of that", () => {
  // The earliest chapter in which any of the given drops has this code. Without such a drop,
  // Math.min returns Infinity.
  const firstAt = (code: number, all: Drop[]) =>
    Math.min(...all.filter((drop) => drop.code === code).map(({ chapter }) => chapter));
  for (const name of materials) {
    // Nothing may come too early, so this looks at all drops, including bought ones and the
    // contents of boxes.
    expect(firstAt(goods[name].code, [...byPlay, ...forMoney]), name).toBeGreaterThanOrEqual(
      firstDropChapter(name),
    );
    // Chapters differ in length, so the wait is measured in minutes: first useful at minute 500
    // and first given at 620 is a wait of 120. Only `direct` counts here, so a material found only
    // in boxes or packs isn't enough.
    const wait = minutesUntil(firstAt(goods[name].code, direct)) - minutesUntil(firstDropChapter(name));
    expect(wait, name).toBeLessThan(MINUTES_A_DAY);
  }
  // The first row of each type stands for the whole group.
  const [gem, elixir] = [ItemType.EquipGem, ItemType.InternalDan].map((type) => ofType(type)[0].code);
  // Here the chapters must match exactly, neither earlier nor later than the feature opens.
  expect([firstAt(gem, byPlay), firstAt(elixir, byPlay)]).toEqual([opensAt.gems, opensAt.elixirs]);
});

/** Table columns that contain prices, or the item with which something is paid. */
const PRICE =
  /^(cost|costItem|consume|expend|washCost|lockCost|speedUp2|itemId|infusionItem|replaceCost|fishId|itemId1|itemId2|\w+SummonCost)$/;

/**
 * Searches a table of any depth for the codes in its price columns. Below such a column `isPrice`
 * stays true, and only the keys `code`, `id` and indexes are followed. From a cost of [{ type: 2,
 * code: 52001, amount: 5 }] it yields 52001 but neither 2 nor 5. A column that contains a plain
 * number yields that number.
 */
function* pricesIn(value: unknown, isPrice = false): Generator<number> {
  if (isPrice && typeof value === "number") yield value;
  // The second condition is for null, whose typeof is also "object".
  if (typeof value !== "object" || !value) return;
  for (const [key, inner] of Object.entries(value))
    if (!isPrice || /^(code|id|\d+)$/.test(key)) yield* pricesIn(inner, isPrice || PRICE.test(key));
}

test("every currency and material can be spent on something", () => {
  const tables = allTables().filter(([name]) => name !== "t_ActivityGift");
  const spent = new Set(tables.flatMap(([, table]) => [...pricesIn(table)]));
  // The client uses these directly by their codes, so no table contains them as a price.
  for (const code of [ITEM_CODE.careerReset, ITEM_CODE.researchSpeedUp]) spent.add(code);
  // In the table, the price of a manor level is only a number.
  spent.add(goods.manorExp.code);
  // Fragments are used up by combining them, which their own rows describe through `effect` and
  // not through a price.
  for (const { code } of ofType(ItemType.Fragment)) spent.add(code);
  // The column is called `price` here, which PRICE doesn't match, so shops are added by hand. Only
  // the first entry of each price is counted.
  for (const shop of player.rows("t_ActivityShop"))
    for (const { price } of Object.values(shop)) spent.add(price[0].code);
  // Reports the names from `goods`, which are easier to find in the balance than codes.
  expect(
    Object.entries(goods)
      .filter(([, { code }]) => !spent.has(code))
      .map(([name]) => name),
  ).toEqual([]);
});
