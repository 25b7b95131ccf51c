/*
 * Checks the rules for names, sex, pictures and outfits by sending requests and comparing answers
 * and refusals. Where names are compared between players, several accounts enter the same world.
 * Where a change has to be stored, the world is restarted and the player enters again.
 */
import { expect, test } from "vitest";
import { AppearanceType, grant, itemAmount, shortProfileOf } from "#rules";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";

test("the first change of sex is free, the next one costs diamonds", () => {
  const hero = new TestWorld().enter("oneHour");
  const diamonds = hero.ownedAmount("Diamond");
  hero.request("Player_ModifySex", { sex: 3 });
  expect(hero.ownedAmount("Diamond")).toBe(diamonds);
  // 3 is what the player has just become, and 0 and 4 are not among the choices. Refusals don't
  // count as changes, so the next answer is 2.
  for (const sex of [3, 0, 4]) expect(() => hero.request("Player_ModifySex", { sex })).toThrow("ParamError");
  expect(hero.request("Player_ModifySex", { sex: 1 }).modifySexTimes).toBe(2);
  expect(hero.ownedAmount("Diamond")).toBe(diamonds - 200);
});

test("names that look like another player's or are invisible are refused", () => {
  const world = new TestWorld();
  world.enter("other").request("Player_SetFirstName", { name: "宋十里", sex: 1 });
  world.enter("another").request("Player_SetFirstName", { name: "Zoë", sex: 1 });
  const hero = world.enter();
  // Counts as the first change of name.
  hero.request("Player_SetFirstName", { name: "小白", sex: 1 });
  // The first four are refused for their characters: a zero-width space, a reversal of direction,
  // a line break and a pile of accents. The next four pass for a taken name, by a trailing space,
  // a compatibility form of the last character, a variation selector, or Greek and Cyrillic
  // letters that resemble Zoë. The last one consists of blanks only and counts as empty.
  const refusals = {
    "宋十里\u200B": "ParamError",
    "\u202E里十宋": "ParamError",
    "宋十里\n": "ParamError",
    [`宋${"\u0301".repeat(5)}`]: "ParamError",
    "宋十里 ": "Rename_NameHasExist",
    "宋十\uF9E9": "Rename_NameHasExist",
    "宋\uFE0F十里": "Rename_NameHasExist",
    "\u0396\u043E\u0451": "Rename_NameHasExist",
    "\u3164\u2800": "Rename_NotInPut",
  };
  // The name is passed to `expect` as JSON, so that a failure shows which invisible characters it
  // was about.
  for (const [name, refusal] of Object.entries(refusals))
    expect(() => hero.request("Player_Rename", { name }), JSON.stringify(name)).toThrow(refusal);
  // A different accent is enough to make a different name. The count is 2 because none of the
  // refused attempts raised it.
  expect(hero.request("Player_Rename", { name: "Zoe" }).renameTimes).toBe(2);
});

test("two ready-made players have different names and pictures", () => {
  const world = new TestWorld();
  const [one, other] = ["everything1", "everything2"].map((account) => {
    const { name, sex, head } = shortProfileOf(world.enter(account).player);
    return { name, sex, head };
  });
  // A ready-made player's sex depends on whether their id is even or odd, so the two accounts need
  // one id of each sort.
  for (const trait of ["name", "sex", "head"] as const) expect(one[trait]).not.toBe(other[trait]);
});

test("other players see a female player's picture and figure", () => {
  const hero = new TestWorld().enter();
  hero.request("Player_SetFirstName", { name: "阿青", sex: 2 });
  const { head, useAppearance } = shortProfileOf(hero.player);
  // No picture was uploaded, and the stored one is still "0". The "-1" is worked out from it and
  // the sex when the profile is made.
  expect([head, useAppearance?.[AppearanceType.Sex]?.useId]).toEqual(["-1", 1001]);
});

test("a player's picture can only be the name of an uploaded file", () => {
  const world = new TestWorld();
  const hero = world.enter();
  // Sixteen times two digits give the 32 hexadecimal digits that the pattern for uploaded files
  // asks for.
  const head = `${"0a".repeat(16)}.jpg`;
  // The pattern covers the whole name, so a path in front of a valid one is refused.
  expect(() => hero.request("Player_SetPlayerInfo", { name: "阿青", head: `../${head}` })).toThrow(
    "ParamError",
  );
  hero.request("Player_SetPlayerInfo", { name: "阿青", head });
  world.restart();
  expect(world.enter().baseData).toMatchObject({ name: "阿青", head });
});

test("a player whose platform name is invisible keeps their name and can still take over the picture", () => {
  const world = new TestWorld();
  const hero = world.enter();
  const { name } = hero.player;
  const head = `${"0a".repeat(16)}.jpg`;
  // Once untypable characters are removed nothing is left, so the current name is used and only
  // the picture changes.
  expect(hero.request("Player_SetPlayerInfo", { name: "\u3164", head }).name).toBe(name);
  world.restart();
  expect(world.enter().baseData).toMatchObject({ name, head });
});

test("taking over the platform's name doesn't avoid the price of a new name, and can't give the player somebody else's name", () => {
  const world = new TestWorld();
  const takeOver = (hero: TestPlayer, name: string) =>
    hero.request("Player_SetPlayerInfo", { name, head: `${"0a".repeat(16)}.jpg` }).name;
  world.enter("other").request("Player_SetFirstName", { name: "阿青", sex: 1 });
  const hero = world.enter();
  hero.request("Player_SetFirstName", { name: "小白", sex: 1 });
  // The first name is taken by the other player, so the hero stays 小白 and keeps the free change.
  // The second uses it up. The third is ignored without a refusal, and 大白 remains.
  expect(["阿青", "大白", "老白"].map((name) => takeOver(hero, name))).toEqual(["小白", "大白", "大白"]);
  // The platform's name has raised the count to 2, so this change has to be paid for, and a new
  // player can't afford it.
  expect(() => hero.request("Player_Rename", { name: "老白" })).toThrow("Money_NotEnough");
});

test("an outfit can only be worn after it was paid for", () => {
  const world = new TestWorld();
  const hero = world.enter();
  const id = 1;
  expect(() => hero.request("Fashionable_Wear", { id })).toThrow("ParamError");
  // The outfit is bought by raising it to level 1, and that fails without its item.
  expect(() => hero.request("Fashionable_LevelUp", { id })).toThrow("ItemNotEnough");
  // Reads from the table which item the first level costs.
  const [{ code }] = hero.player.row("Fashionable", id)[1].cost;
  hero.inTransaction((player) => grant(player, [itemAmount(code)], "Test_Panel"));
  hero.request("Fashionable_LevelUp", { id });
  hero.request("Fashionable_Wear", { id });
  world.restart();
  const { useAppearance, fashionable } = world.enter().baseData;
  expect(useAppearance?.[AppearanceType.Fashion]).toMatchObject({ useId: id, level: 1 });
  expect(fashionable?.fashionableData?.[id].level).toBe(1);
});
