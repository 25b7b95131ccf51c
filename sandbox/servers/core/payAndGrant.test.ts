/*
 * Tests paying, granting, bags, money and the test commands through a `TestWorld`, mostly with one
 * made-up feature whose rules each test supplies. Actions run inside `inTransaction` or as a
 * client's `request`; the tests then check the messages pushed to the client, the amounts owned or
 * the error thrown. Some restart the world to see what has been stored.
 */
import { expect, test } from "vitest";
import { TestWorld } from "../testWorld";
import {
  BagType,
  grant,
  ItemType,
  itemAmount,
  itemsIn,
  measure,
  moneyAmount,
  OperType,
  ownedAmount,
  pay,
  putInBag,
  type ResourceAmount,
  type Rules,
  TestType,
  takeFromBag,
  UpdateCode,
} from ".";

const PILL = 5000;
const enter = (rules: Rules = {}) => new TestWorld({ Feature: rules }).enter();
/**
 * Serves only to look up table rows while the tests are being defined; each test enters a world of
 * its own.
 */
const { player: anybody } = enter();
const rowOf = (type: ItemType) => anybody.rows("t_item").find((row) => row.type === type)!;

test("amounts of money are exact, however large, and spending is counted", () => {
  const hero = enter();
  // Far beyond 2 ** 53, where plain numbers would lose the 7 that is added below.
  const huge = 10n ** 30n;
  const [entry] = hero.inTransaction((player) =>
    grant(player, [moneyAmount("Crystal", huge + 7n)], "Test_Panel"),
  );
  // Half of it paid twice is the whole, so exactly 7 remain.
  hero.inTransaction((player) => pay(player, [moneyAmount("Crystal", huge / 2n)], "Research_Research", 2));
  expect(hero.all("Money_Update")).toEqual([
    { moneyUpdateInfo: [{ type: 6, amount: "7" }], updateCode: UpdateCode.Research_Research },
  ]);
  // `grant` returned the entry, which can be granted again: 7 + huge + 7 makes huge + 14.
  hero.inTransaction((player) => grant(player, [entry, moneyAmount("Diamond", 9)], "Test_Panel"));
  expect(ownedAmount(hero.player, entry)).toBe(huge + 14n);
  hero.inTransaction((player) => pay(player, [moneyAmount("Diamond", 4)], "Test_Panel"));
  expect([measure(hero.player, "UseDiamond"), measure(hero.player, "ItemCost", 2)]).toEqual([4, 4]);
});

// The player owns 10 of each, so 6 pills are affordable but 6 and 6 are not. Some cases would pass
// if only the product were checked: -1 times -1 is 1, and half of 2 pills is a whole pill.
test.each<[string, ResourceAmount[], number, string]>([
  ["more than they have", [moneyAmount("Diamond", 11)], 1, "Money_NotEnough"],
  ["two amounts that are too much together", [itemAmount(PILL, 6), itemAmount(PILL, 6)], 1, "ItemNotEnough"],
  ["a negative count", [moneyAmount("Diamond", 1)], -1, "ParamError"],
  ["a negative amount, a negative number of times", [moneyAmount("Diamond", -1)], -1, "ParamError"],
  ["half a price", [itemAmount(PILL, 2)], 0.5, "ParamError"],
  ["an item that doesn't exist", [itemAmount(987_654_321)], 1, "ItemConfigNotExist"],
  ["a currency that doesn't exist", [{ type: 2, code: 999, amount: 1 }], 1, "ParamError"],
  ["with experience", [{ type: 1, code: 1, amount: 1 }], 1, "ParamError"],
  ["an unknown type of resource", [{ type: 9, code: 1, amount: 1 }], 1, "ParamError"],
])("no player can pay %s", (_case, price, times, error) => {
  const hero = enter();
  hero.inTransaction((player) =>
    grant(player, [moneyAmount("Diamond", 10), itemAmount(PILL, 10)], "Test_Panel"),
  );
  expect(() => hero.inTransaction((player) => pay(player, price, "Test_Panel", times))).toThrow(error);
});

// 2 ** 53 is the first integer above `Number.MAX_SAFE_INTEGER`.
test.each([
  ["a stack too large to count exactly", PILL, 2 ** 53],
  ["more than a thousand unstackable items at once", rowOf(ItemType.GodEquip).code, 1001],
])("%s can't be granted", (_case, code, amount) => {
  // The `roll` rule supplies the random values of such a piece; here they are empty, as only the
  // number of pieces matters.
  const hero = enter({ items: { GodEquip: { roll: () => ({}) } } });
  expect(() =>
    hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel")),
  ).toThrow("NotEnoughSpace");
});

test("the client is told of added, updated and deleted stacks; items that are used up on receipt are added first", () => {
  const skill = rowOf(ItemType.Skill);
  // This hook pays with the item as soon as it is received, which can only work if the item is
  // already in the bag.
  const hero = enter({
    items: { Skill: { received: (player, { code }) => pay(player, [itemAmount(code)], "Skill_Activate") } },
  });
  // Grants in one transaction and lists the first operation of each bag message that it caused.
  const steps = (resources: ResourceAmount[]) => {
    hero.inTransaction((player) => grant(player, resources, "Summon_Summon"));
    return hero
      .all("Bag_ItemOpers")
      .map(({ itemOpers: [{ operType, item }] }) => `${OperType[operType]} ${item.amount}`);
  };
  // Amounts of the same item are joined into one stack: 2 + 3 are added as 5, and one more updates
  // it to 6.
  expect(steps([itemAmount(PILL, 2), itemAmount(PILL, 3)])).toEqual(["Add 5"]);
  expect(steps([itemAmount(PILL)])).toEqual(["Update 6"]);
  expect(steps([itemAmount(skill.code)])).toEqual(["Add 1", "Del 1"]);
});

test("each unstackable item gets its own random values, keeps them in another bag, and is sent in pages at login", () => {
  // Counts the rolls, so each piece can be told by its value.
  let value = 0;
  const roll = () => ({ baseAttr: { 1: { id: 1, value: ++value } } });
  const world = new TestWorld({ Feature: { items: { GodEquip: { roll } } } });
  const hero = world.enter();
  hero.inTransaction((player) =>
    grant(player, [itemAmount(rowOf(ItemType.GodEquip).code, 401)], "Test_Panel"),
  );
  // Takes the second piece, which therefore has the value 2.
  const [, piece] = itemsIn(hero.player, "GodEquip");
  // The inner call takes the piece out of one bag before the outer one puts it into the other.
  const wear = () =>
    hero.inTransaction((player) =>
      putInBag(
        player,
        "GodEquipEquiped",
        takeFromBag(player, "GodEquip", piece.id, "GodEquip_Wear"),
        "GodEquip_Wear",
      ),
    );
  const worn = wear();
  expect(worn).toMatchObject({ uuid: piece.uuid, specialData: { baseAttr: { 1: { value: 2 } } } });
  // The uuid stays with the piece, but its id changes with the bag. The old id then finds nothing,
  // so wearing it again fails.
  expect(worn.id).not.toBe(piece.id);
  expect(wear).toThrow("ItemNotExist");

  world.restart();
  const pages = world
    .enter()
    .all("Bag_PostBagInfos")
    .filter(({ type }) => type === BagType.GodEquip);
  // Of 401 pieces one is worn, which leaves two pages of 200; only the last has `bagEnd` 1.
  expect(pages.map(({ bags, bagEnd }) => [bags?.length, bagEnd])).toEqual([
    [200, 0],
    [200, 1],
  ]);
  expect(new Set(pages.flatMap(({ bags = [] }) => bags.map(({ uuid }) => uuid))).size).toBe(400);
});

test("test commands add and clear items, limit values, and report errors", () => {
  const hero = enter({ commands: { Tower: (_player, { value1 }) => `floor ${value1}` } });
  const send = (name: keyof typeof TestType, value1 = 0, value2 = 0, value3 = 0, msg = "0") =>
    hero.request("Test_Cmd", { type: TestType[name], value1, value2, value3, msg });
  // The amount of money travels as text in `msg`, as a number this large would be rounded.
  expect(send("AddRas", 2, 2, 1, "123456789012345678901").ret).toBe(0);
  expect(ownedAmount(hero.player, moneyAmount("Diamond"))).toBe(123456789012345678901n);
  // For items `value3` is the amount: 4 pills arrive, whatever `msg` says.
  send("AddRas", 3, PILL, 4, "99999999");
  expect(hero.ownedAmount(PILL)).toBe(4);
  send("Bag", 1);
  send("Bag", 4, 2);
  expect([hero.ownedAmount(PILL), hero.ownedAmount("Diamond")]).toEqual([0, 0]);
  send("RoleLevel", 99_999);
  expect(hero.last("Attr_UpdateRoleInfo")?.level).toBe(hero.player.rows("t_HeroLevel").length);

  expect(send("Tower", 3).msg).toBe("floor 3");
  // The feature above defines a command for Tower but none for Guild, so this one reports failure.
  expect(send("Guild").ret).toBe(1);
  expect(send("AddRas", 3, 987_654_321, 1)).toEqual({
    ret: 1,
    msg: hero.player.row("ErrorCodeDict", 100).desc,
  });
});

test("a tester can move the clock forward permanently, and new days begin", () => {
  let days = 0;
  const world = new TestWorld({ Feature: { newDay: () => void days++ } });
  const speedUp = (msg: string) =>
    world.enter().request("Test_Cmd", { type: TestType.ServerSpeedup, value1: 1, msg });
  // 48 hours bring two new days, and going back is refused.
  speedUp("48");
  world.skip(0);
  expect(days).toBe(2);
  expect(speedUp("-1").ret).toBe(1);
  // The moved clock must outlast a restart: the opening day and the two new ones make 3.
  world.restart();
  expect(measure(world.enter().player, "ServerOpenDays")).toBe(3);
});

// Without rules of its own, the world uses those of all features, so their hooks for received and
// rolled items run as well.
test("with the rules of all features, every item can be granted", () => {
  const hero = new TestWorld().enter();
  expect(hero.request("Test_Cmd", { type: TestType.BatchAddItem, value1: 2 })).toEqual({ ret: 0, msg: "" });
});
