/*
 * Sends game requests to a TestWorld and checks what they change: levels, power, items left and
 * the profile that other players see. One table runs the same tests for mounts, hidden weapons and
 * back decorations, whose requests and errors differ only in name. Each test enters its own world,
 * so no state passes from one to the next. The tests below the table cover what belongs to one
 * system, such as taming, and compare the attack that companions give with the balance plan.
 */
import { describe, expect, test } from "vitest";
import { attribute, grant, itemAmount, measure, power, profileOf } from "#rules";
import { COMPANION_LEVELS, opensAt, pointsOf, READY_MADE_PLAYERS, SECONDARY_ATTRIBUTES } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { backDecorations } from "../HiddenWeapons/backDecorations";
import { hiddenWeapons } from "../HiddenWeapons/hiddenWeapons";
import weaponRules from "../HiddenWeapons/rules";
import { prizesByChapter } from "../MainTask/chapterPrizes";
import { mounts } from "../Mount/mountCatalogue";
import mountRules from "../Mount/rules";
import { heroes } from "../PlayerRole/heroes";
import { seniorItems } from "./companionKind";

const roleId = heroes[0].id;
const give = (hero: TestPlayer, code: number, amount: number) =>
  hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel"));

/**
 * A fresh player moved ahead to the chapter by the same fast-forward code that each feature's
 * rules can extend, so what the player owns depends on the chapter alone.
 */
function playerAfter(chapter: number) {
  const hero = new TestWorld().enter("fresh");
  hero.inTransaction((player) => fastForwardTo(player, chapter));
  return hero;
}

// biome-ignore format: a table
describe.each([
  [mounts, "Mount_Equip", "Mount_LevelUp", "Mount_StarUpSenior", "MountLevel", "Mount_MountNotOpen"],
  [hiddenWeapons, "HiddenWeapons_Wear", "HiddenWeapons_LevelUp", "HiddenWeapons_StarUp", "HiddenWeaponsLevelCount", "HiddenWeapons_NotOpen"],
  [backDecorations, "Back_Wear", "Back_LevelUp", "Back_StarUp", "BackLevelCount", "Back_NotOpen"],
] as const)("$0.system", (kind, wear, levelUp, starUp, level, closed) => {
  const feed = goods[kind.feed].code;
  // The tests below expect this first senior item to belong to the companion with id 201.
  const [{ code: firstSenior }] = seniorItems(kind);

  test("a companion can't be used before it is unlocked", () => {
    const hero = new TestWorld().enter("fresh");
    give(hero, feed, 5);
    expect(() => hero.request(levelUp, {})).toThrow(closed);
    expect(() => hero.request(wear, { roleId, id: 101 })).toThrow(closed);
    // A refused request must cost nothing: the level is still 0 and all five items are left.
    expect([measure(hero.player, level), hero.ownedAmount(feed)]).toEqual([0, 5]);
  });

  test("a companion is fed item by item or a whole level at once, up to the highest level, and every level adds power", () => {
    const hero = playerAfter(opensAt[kind.system]);
    give(hero, feed, 1_000_000);
    // Starts at 2 because a companion has level 1 once its system is open. Each round must gain
    // exactly one level.
    for (let reached = 2; reached <= COMPANION_LEVELS; reached++) {
      const [before, held] = [power(hero.player), hero.ownedAmount(feed)];
      const step = hero.request(levelUp, {});
      expect(hero.ownedAmount(feed)).toBe(held - 1);
      // If the single item already completed the level, its own answer is checked; otherwise an
      // automatic feeding finishes the level. Either way no exp may be left over, so the next
      // round starts at 0.
      expect(step.level === reached ? step : hero.request(levelUp, { auto: true })).toEqual({ level: reached, exp: 0 });
      expect(power(hero.player)).toBeGreaterThan(before);
    }
    // The systems name this error differently, so either name passes.
    expect(() => hero.request(levelUp, {})).toThrow(/LevelMax|UpLevelError/);
  });

  test("\"feed to the next level\" uses all feed if it isn't enough for a level", () => {
    const hero = playerAfter(150);
    const before = measure(hero.player, level);
    give(hero, feed, 3);
    // The level stays and the three items become 3 exp, so this needs a chapter at which the next
    // level costs more than three items.
    expect([hero.request(levelUp, { auto: true }), hero.ownedAmount(feed)]).toEqual([{ level: before, exp: 3 }, 0]);
    expect(() => hero.request(levelUp, { auto: true })).toThrow("ItemNotEnough");
  });

  test("only unlocked companions can be worn, one at a time; every star adds power, and other players see it", () => {
    const hero = playerAfter(opensAt[kind.system]);
    // A function, because the profile has to be read again after each request.
    const seen = () => profileOf(hero.player).useAppearance?.[kind.look];
    for (const id of [101, 102, 201, 999]) expect(() => hero.request(wear, { roleId, id })).toThrow();
    // The first item unlocks the companion at star 1 and nine more raise it to star 10. The
    // eleventh pays for the attempt that is refused, and must still be there at the end: 11 - 1 -
    // 9 = 1.
    give(hero, firstSenior, 11);
    hero.request(starUp, { id: 201 });
    expect(() => hero.request(wear, { roleId: -1, id: 201 })).toThrow("DataError");
    expect(hero.request(wear, { roleId, id: 201 })).toEqual({ equipData: { 201: { id: 201, roleId } } });
    for (let star = 2; star <= 10; star++) {
      const before = power(hero.player);
      hero.request(starUp, { id: 201 });
      expect(power(hero.player)).toBeGreaterThan(before);
    }
    expect(() => hero.request(starUp, { id: 201 })).toThrow(/StarMax|UpStarError/);
    expect([seen()?.useId, seen()?.level, hero.ownedAmount(firstSenior)]).toEqual([201, 10, 1]);
    // Without an id, the request takes the worn companion off.
    hero.request(wear, { roleId });
    expect(seen()?.useId).toBeUndefined();
  });

  test("main tasks give senior companions, and fragments combine into a box with any of them", async () => {
    // The chapter doesn't matter here, only that each senior item is a prize somewhere.
    const prizes = [...(await prizesByChapter()).values()].flat().map(({ code }) => code);
    expect(prizes).toEqual(expect.arrayContaining(seniorItems(kind).map(({ code }) => code)));
    const hero = playerAfter(opensAt[kind.system]);
    const { code, category, effectStr } = goods[kind.fragment];
    // The fragment's `effectStr` holds the number needed for one box, so this is exactly enough
    // for one.
    give(hero, code, Number(effectStr));
    hero.request("Bag_ComposeItem", { bagType: category, itemCode: code, composeNum: 1 });
    expect(hero.ownedAmount(kind.box)).toBe(1);
  });
});

test("a hidden weapon's trait counts only while one is worn, a mount's always", () => {
  const hero = new TestWorld().enter("oneHour");
  const traits = () => (["critDamage", "dodge"] as const).map((name) => Number(attribute(hero.player, name)));
  const [critDamage, dodge] = traits();
  // Neither request has an id, so both take the companion off. The ready-made player must
  // therefore start with a hidden weapon worn, or critDamage couldn't drop.
  hero.request("HiddenWeapons_Wear", { roleId });
  hero.request("Mount_Equip", { roleId });
  expect(traits()).toEqual([critDamage - SECONDARY_ATTRIBUTES.companion.hiddenWeapon, dodge]);
});

test("taming mounts sometimes fails, keeps the levels of its three slots close together, and ends with all at the maximum", () => {
  const hero = playerAfter(150);
  const { code } = goods.tamingItems;
  give(hero, code, 5000);
  // A failed attempt answers without `infusion`, which makes its outcome undefined. Twenty
  // attempts are expected to include at least one failure.
  const outcomes = Array.from({ length: 20 }, () => hero.request("Mount_Infusion", {}).infusion);
  expect(outcomes).toContain(undefined);
  // The last success holds the newest levels of all slots, since failures report none.
  const levels = Object.values(outcomes.findLast(Boolean) ?? {}).map(({ level }) => level);
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThanOrEqual(2);
  const { infusion = {} } = hero.request("Mount_Infusion", { auto: true });
  expect(Object.values(infusion).map(({ level }) => level)).toEqual([30, 30, 30]);
  // Limits the price of the whole way to the maximum: of 5000 items, fewer than 2000 may be used.
  expect(hero.ownedAmount(code)).toBeGreaterThan(3000);
  expect(() => hero.request("Mount_Infusion", {})).toThrow("Mount_InfusionLevelMax");
});

test.each([READY_MADE_PLAYERS.oneHour.chapter, 100, 300])(
  "in chapter %i companions give about the planned strength",
  (chapter) => {
    const { player } = playerAfter(chapter);
    // Two rule sets are added up here but three systems are planned below, so the bonus of the
    // back decorations has to come from one of these two. Only the attribute with id 1 counts as
    // attack.
    const attack = [mountRules, weaponRules]
      .flatMap((rules) => [...(rules.attributes?.(player) ?? [])])
      .reduce((sum, { id, value }) => sum + (id === 1 ? Number(value) : 0), 0);
    const due = [mounts, hiddenWeapons, backDecorations].reduce(
      (sum, { system }) => sum + pointsOf(system, chapter).attack,
      0,
    );
    // With 1000 attack planned, anything between 750 and 1100 passes.
    expect(attack / due).toBeGreaterThan(0.75);
    expect(attack / due).toBeLessThan(1.1);
  },
);
