/*
 * Plays furnace requests as ready-made test players in a `TestWorld` and compares the replies, the
 * pushed messages and what the player owns. The first tests make equipment, singly and in batches,
 * and check chances, price and filters; the later ones follow an upgrade from its staged payment
 * through the countdown to the next level, then turn to the skins. Random results are checked
 * within wide bounds or as lists of offending pieces that must be empty.
 */
import { expect, test } from "vitest";
import {
  attribute,
  DAY_MS,
  EquipType,
  FightAttrType,
  GameResType,
  grant,
  itemAmount,
  levelOf,
  MINUTE_MS,
  measure,
  moneyAmount,
  multiplyAmounts,
  SECOND_MS,
  TestType,
} from "#rules";
import { goods } from "../../currenciesAndMaterials";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { wornPieces } from "../Equip/ownedEquipment";
import { prizesByChapter } from "../MainTask/chapterPrizes";
import { furnaceSkins } from "./furnaceSkins";

/**
 * Sets the furnace to a level by test command, which also drops paid stages and a running
 * countdown.
 */
const command = (hero: TestPlayer, level: number) =>
  hero.request("Test_Cmd", { type: TestType.FurnaceLevelUp, value1: level });
/**
 * The quality is read from the `t_Equip` row that the piece's id names.
 */
const qualityOf = (hero: TestPlayer, id: number) => hero.player.row("t_Equip", id).quality;
/**
 * Must be spread before a test's own attribute choices, or its zeros would overwrite them.
 */
const NO_FILTER = { autoSAttrType1: 0, autoSAttrType2: 0, autoSAttrType3: 0, autoSAttrType4: 0 };

test("pieces of equipment have the qualities and chances that the table gives for the furnace's level", () => {
  const hero = new TestWorld().enter("everything");
  // Level 20 is the first that allows 20 pieces at once.
  command(hero, 20);
  const made = Array.from({ length: 200 }, () => {
    const { sellList = [] } = hero.request("Furnace_SetAutoRefine", {
      autoMaxCount: 20,
      autoQuality: 99,
      ...NO_FILTER,
    });
    return sellList.map(({ id }) => qualityOf(hero, id));
  }).flat();
  // The position in `randomQuality` gives the quality: index 0 is quality 1.
  hero.player.row("t_FurnaceUp", 20).randomQuality.forEach(({ weight }, index) => {
    // Weights are shares of 100,000: of 4,000 pieces, a weight of 25,000 leads to 1,000 expected.
    const expected = (made.length * weight) / 100_000;
    const count = made.filter((quality) => quality === index + 1).length;
    // Allows about four standard deviations: 1,000 expected pieces may be off by about 128. The 2
    // leaves room for rare qualities, where the root is close to 0.
    expect(Math.abs(count - expected), `quality ${index + 1}`).toBeLessThan(2 + 4 * Math.sqrt(expected));
  });
});

test("each piece of a furnace batch is paid for, counted, and made near the player's level; filtered ones are sold for money", () => {
  const hero = new TestWorld().enter("everything");
  const { consume } = hero.player.row("t_FurnaceConst", 0);
  const level = levelOf(hero.player);
  // The order matters: stamina, pieces counted, money. The expected changes below are listed in
  // the same order.
  const state = () => [
    hero.ownedAmount(consume[0]),
    hero.inTransaction((player) => measure(player, "FurnaceEquipTimes")),
    hero.ownedAmount("Gold"),
  ];
  const before = state();
  const request = { autoMaxCount: 20, autoQuality: 99, ...NO_FILTER };
  const { sellList = [], addGold = 0 } = hero.request("Furnace_SetAutoRefine", request);
  // A player at level 50 may get pieces of levels 48 to 50.
  expect(sellList.filter((piece) => piece.level > level || piece.level < level - 2)).toEqual([]);
  expect(Number(addGold)).toBeGreaterThan(0);
  // One piece costs 1 stamina, so the batch must cost 20.
  const [price] = multiplyAmounts(consume, 20);
  expect(state().map((amount, i) => amount - before[i])).toEqual([
    -Number(price.amount),
    20,
    Number(addGold),
  ]);
});

test("the furnace's filter keeps pieces that match either attribute pair, and sells the others", () => {
  const hero = new TestWorld().enter("everything");
  const { crit, dodge } = FightAttrType;
  const has = (id: number) => (piece: Records["SoldPiece"]) => !!piece.specialAttr?.[id];
  // Crit and dodge stand in different pairs, so one of them is enough to keep a piece.
  const filter = { ...NO_FILTER, autoSAttrType1: crit, autoSAttrType3: dodge };
  // Ten batches make 200 pieces, so that both attributes turn up among the kept ones.
  const batches = Array.from({ length: 10 }, () => {
    const { sellList = [] } = hero.request("Furnace_SetAutoRefine", {
      autoMaxCount: 20,
      autoQuality: 0,
      ...filter,
    });
    // Kept pieces are not taken from the reply but from the message pushed before it.
    return { sold: sellList, kept: Object.values(hero.last("Equip_ActivateEquip")?.addEquipData ?? {}) };
  });
  const [sold, kept] = [batches.flatMap((batch) => batch.sold), batches.flatMap((batch) => batch.kept)];
  const wanted = [crit, dodge].map((id) => kept.filter(has(id)).length);
  // Without this, a furnace that kept no piece with one of the attributes could still pass the
  // check for empty lists.
  expect(Math.min(...wanted)).toBeGreaterThan(0);
  // Each list holds the pieces that break the rule, so a failure shows them.
  expect([
    kept.filter((piece) => !has(crit)(piece) && !has(dodge)(piece)),
    sold.filter(has(crit)),
    sold.filter(has(dodge)),
  ]).toEqual([[], [], []]);
});

test("the furnace's filter sells no piece that is better in each attribute than the worn one, whatever its quality", () => {
  const hero = new TestWorld().enter("tenMinutes");
  const worn = hero.inTransaction(wornPieces);
  // An empty slot counts as 0, so a piece with positive values is better there. Attack 120 against
  // 100 but life 900 against 950 is not better, since one lower value is enough.
  const isBetter = ({ type, baseAttr = {} }: Records["SoldPiece"]) =>
    Object.values(baseAttr).every(({ id, value }) => value > (worn[type]?.baseAttr?.[id]?.value ?? 0));
  const sold = Array.from({ length: 50 }, () => {
    // Asks for quality 99, so that a piece is kept for its attributes and not for its quality.
    const request = { autoMaxCount: 1, autoQuality: 99, ...NO_FILTER };
    return hero.request("Furnace_SetAutoRefine", request).sellList ?? [];
  }).flat();
  expect(sold.filter(isBetter)).toEqual([]);
  // Both bounds are needed: some pieces must be sold and some kept, or the check above would say
  // little about the choice.
  expect(sold.length).toBeGreaterThan(0);
  expect(sold.length).toBeLessThan(50);
});

test("late in the game, the strictest filter sells whole batches, but no piece that is as fine as the worn one", () => {
  const hero = new TestWorld().enter("everything");
  const worn = hero.inTransaction(wornPieces);
  const batches = Array.from({ length: 50 }, () => {
    const { sellList = [] } = hero.request("Furnace_SetAutoRefine", {
      autoMaxCount: 20,
      autoQuality: 10,
      ...NO_FILTER,
    });
    return sellList;
  });
  // Equal quality is fine enough: a piece of quality 8 must not be sold while one of quality 8 is
  // worn.
  const isAsFine = ({ id, type }: Records["SoldPiece"]) =>
    qualityOf(hero, id) >= qualityOf(hero, worn[type]?.id ?? 0);
  expect(batches.flat().filter(isAsFine)).toEqual([]);
  // More than 10 of the 50 batches must be sold to the last piece, so a filter that keeps too much
  // fails as well.
  expect(batches.filter((sold) => sold.length === 20).length).toBeGreaterThan(10);
});

test("a new player gets a sword, a robe, boots and a worse sword, then mostly pieces for empty slots", () => {
  const hero = new TestWorld().enter("fresh");
  hero.inTransaction((player) => grant(player, [moneyAmount("Talent", 1000)], "Test_Panel"));
  const make = () => Object.values(hero.request("Furnace_GetEquip", {}).equipData ?? {})[0];
  const { Attack, Clothing, Shoe } = EquipType;
  // Must be the player's very first pieces, since their types are fixed in this order.
  const first = [1, 2, 3, 4].map(make);
  expect(first.map(({ type }) => type)).toEqual([Attack, Clothing, Shoe, Attack]);
  expect(qualityOf(hero, first[3].id)).toBeLessThan(qualityOf(hero, first[0].id));

  // Wears the first sword, the robe and the boots; the worse sword stays unworn. The slots must be
  // filled before the next pieces are made.
  for (const { uuid, type } of first.slice(0, 3)) hero.request("Equip_EquipEquip", { uuid, type });
  const made = Array.from({ length: 150 }, make);
  // An even spread over ten slots would bring about 45 of 150 pieces for these three; the test
  // demands fewer than 25.
  const worn = made.filter(({ type }) => [Attack, Clothing, Shoe].includes(type));
  // By now three of the ten slots are filled.
  expect(worn.length).toBeLessThan(made.length / 6);
});

test("a single piece from the furnace comes in the reply only; a batch is pushed before its reply, and sold pieces have no uuid", () => {
  const hero = new TestWorld().enter("everything");
  hero.request("Furnace_GetEquip", {});
  // Checked before the batch is made, because the batch does push this message.
  expect(hero.received).not.toContain("Equip_ActivateEquip");
  const { sellList = [] } = hero.request("Furnace_SetAutoRefine", {
    autoMaxCount: 20,
    autoQuality: 9,
    ...NO_FILTER,
  });
  const kept = Object.values(hero.last("Equip_ActivateEquip")?.addEquipData ?? {});
  expect(hero.received.indexOf("Equip_ActivateEquip")).toBeLessThan(hero.received.indexOf("reply"));
  // Each of the 20 pieces is either kept or sold, so the two numbers must add up.
  expect(kept.length + sellList.length).toBe(20);
  // The limit is inclusive: quality 9 stays, quality 8 is sold.
  expect(kept.every(({ id }) => qualityOf(hero, id) >= 9)).toBe(true);
  expect(sellList.filter((piece) => "uuid" in piece || qualityOf(hero, piece.id) >= 9)).toEqual([]);
});

// The columns are account, batch size and refusal. Four pieces at once need furnace level 8 in
// `t_FurnaceUp`.
test.each([
  ["fresh", 1, "Furnace_FurnaceAutoRefineNotGet"],
  ["oneHour", 4, "Furnace_FurnaceLevelError"],
  ["oneHour", -1, "ParamError"],
])("the test player %s can't make a batch of %i pieces in the furnace", (account, count, refusal) => {
  // The call is wrapped in a function so that `toThrow` can catch the refusal.
  expect(() => new TestWorld().enter(account).request("Furnace_GetEquipByCount", { count })).toThrow(refusal);
});

/**
 * Brings a furnace to the given level, pays all stages and starts the countdown. It checks on the
 * way that the upgrade can't start early, that no extra stage can be paid and that refused
 * requests cost nothing. `lasts` is the duration in ms.
 */
function upgrading(level: number) {
  const world = new TestWorld();
  const hero = world.enter("everything");
  command(hero, level);
  const row = hero.player.row("t_FurnaceUp", level);
  // At levels 10 and 20 the price is split into 5 stages, so the sum is five times `consume`.
  const [price] = multiplyAmounts(row.consume, row.consumeStage);
  const before = hero.ownedAmount(price);
  for (let stage = 0; stage < row.consumeStage; stage++) {
    expect(() => hero.request("Furnace_LevelUp", {})).toThrow("ParamError");
    hero.request("Furnace_UpStage", {});
  }
  expect(() => hero.request("Furnace_UpStage", {})).toThrow("ParamError");
  expect(before - hero.ownedAmount(price)).toBe(Number(price.amount));
  hero.request("Furnace_LevelUp", {});
  return { world, hero, lasts: row.upTime * SECOND_MS };
}

test("the countdown of a furnace upgrade continues after a server restart", () => {
  const { world, lasts } = upgrading(10);
  // Leaves one minute of the countdown to run.
  world.restart(lasts - MINUTE_MS);
  const hero = world.enter("everything");
  // `upTime` is the moment of the end and not a remaining duration, so it needs no adjustment
  // after the restart.
  expect(hero.baseData.furnace).toMatchObject({ level: 10, upTime: world.clock.now() + MINUTE_MS });
  expect(() => hero.request("Furnace_LevelUp", {})).toThrow("Furnace_FurnaceUP");
  world.skip(MINUTE_MS);
  // The alarm finishes the upgrade without a request, so the new level is read from the pushed
  // message.
  expect(hero.last("Furnace_InfoChange")?.furnace).toMatchObject({ level: 11, stage: 0, upTime: 0 });
});

test("speeding up a furnace upgrade uses only as many items as the remaining time needs, and the number of videos per day is limited", () => {
  const { world, hero } = upgrading(20);
  // The table allows five videos a day, each worth 30 minutes; together they take off 150 minutes.
  for (let video = 0; video < 5; video++) hero.request("Furnace_SpeedUp", { opType: 1 });
  expect(() => hero.request("Furnace_SpeedUp", { opType: 1 })).toThrow("Furnace_FurnaceSpeedUpAdvMax");
  const offer = (code: number) => ({ opType: 2, type: GameResType.Item, code, amount: 100 });
  // An item with another code than the furnace's own is refused, even though its type is right.
  expect(() => hero.request("Furnace_SpeedUp", offer(goods.researchHaste.code))).toThrow(
    "Furnace_FurnaceSpeedUpErrorRes",
  );
  const coal = hero.ownedAmount(goods.furnaceHaste.code);
  expect(hero.request("Furnace_SpeedUp", offer(goods.furnaceHaste.code)).furnace?.level).toBe(21);
  // Nine items of 600 seconds cover the rest, so between 80 and 90 minutes were left; the other 91
  // of the 100 offered are not taken.
  expect(coal - hero.ownedAmount(goods.furnaceHaste.code)).toBe(9);
  world.skip(DAY_MS);
  expect(hero.request("Furnace_GetInfo", {}).furnace).toMatchObject({ level: 21, advCount: 0 });
});

test("a furnace skin can be used as soon as its item is granted, and the item doesn't stay in the bag", () => {
  const hero = new TestWorld().enter("oneHour");
  const { id, item: code } = furnaceSkins[4];
  const [{ id: attributeId }] = hero.player.row("t_Figue", id).attr;
  // Looking up `FightAttrType` by number gives the name that `attribute` expects.
  const strength = () =>
    Number(attribute(hero.player, FightAttrType[attributeId] as keyof typeof FightAttrType));
  const before = strength();
  // The skin must be refused before it is owned, otherwise success after the grant would prove
  // nothing.
  expect(() => hero.request("Furnace_SetFigue", { id })).toThrow("Furnace_FurnaceSetFigueError");
  hero.inTransaction((player) => grant(player, [itemAmount(code)], "Test_Panel"));
  expect([hero.request("Furnace_SetFigue", { id }).useFigue, hero.ownedAmount(code)]).toEqual([id, 0]);
  expect(strength()).toBeGreaterThan(before);
});

test("main tasks give each furnace skin only once, because a second one would be worth nothing", async () => {
  const paid = [...(await prizesByChapter()).values()].flat().map(({ code }) => code);
  // The first skin is left out, since players have it from the start.
  const skins = furnaceSkins.slice(1).map(({ item }) => paid.filter((code) => code === item).length);
  expect(skins).toEqual([1, 1, 1, 1, 1]);
});
