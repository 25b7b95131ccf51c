/*
 * Plays through the handbook as a user would, by taps, and compares the result with the model and
 * the red dots. The tests share one client and depend on their order: the first raises pets and
 * upgrades a set, and the second taps in the window left open and spends the stars gained there on
 * resonance. The third opens the window afresh and slows the connection.
 */
import { expect, test } from "vitest";
import {
  AttrbuteConfiger,
  DynamicConfigData,
  FightAttrType,
  ModelManager,
  RedManager,
  WikiType,
} from "#game";
import { playing } from "../../../../../tests/client";
import { LocalPlayer } from "../Battle/Tools/LocalPlayer";

const client = playing("oneHour");
/**
 * Returns the keys that are lit, in the order of this array, so a test can compare them with one
 * literal.
 */
const litKeys = () =>
  (["M_WIKI_2", "M_WIKI_3", "M_WIKI_Resonance"] as const).filter((key) => RedManager.getTips(key));

test("in the handbook, a set that can be upgraded comes first; at its highest level it shows no further gain and no red dot", async () => {
  const { PetModel, WikiModel } = ModelManager;
  const [{ name, id, maxLevel, starNum, attLevel2 }] = Object.values(DynamicConfigData.t_Wiki).filter(
    (entry) => entry.name === "虎鹤双形",
  );
  const level = WikiModel.getWikiLevel(id);
  // `attLevel2` starts at level 1, so the last level is at `maxLevel - 1`.
  const last = attLevel2[maxLevel - 1];
  // Bonuses are totals per level, so the gain is a difference. At level 0 the index is -1, which
  // finds nothing and counts as 0.
  const gain = AttrbuteConfiger.getAttrShowStr(last.id, last.value - (attLevel2[level - 1]?.value ?? 0));
  expect(litKeys()).toEqual([]);
  for (const { model, itemId } of Object.values(PetModel.rows))
    if (["tiger", "crane"].includes(model)) await client.give(itemId, 999);
  PetModel.reqLevelUpBatch();
  await client.open("PetMainPageView", { page: "WikiView" });
  // The window starts on the tab of skills, whose first set can't be upgraded: the tap brings a
  // message, and the pets' dot stays lit.
  await client.tap("WikiView", "list.0.btn_upgrade");
  expect([litKeys(), client.text()]).toEqual([["M_WIKI_3"], expect.stringContaining("等级不足，不可强化")]);
  await client.tap("WikiView", "tabList.1");
  await client.wait(0.3);
  expect(client.texts("WikiView", "list.0")).toEqual(
    expect.arrayContaining([`${name} 等级${level}`, `+${gain}`]),
  );
  const stars = WikiModel.getStarNum();
  await client.tap("WikiView", "list.0.btn_upgrade");
  await client.wait(0.3);
  // One tap raises the set by all reachable levels. With 2 stars per level, going from 1 to 5 adds
  // 8.
  expect([WikiModel.getStarNum() - stars, litKeys()]).toEqual([
    starNum * (maxLevel - level),
    ["M_WIKI_Resonance"],
  ]);
});

test("stars of the handbook unlock one level of resonance after another", async () => {
  const { WikiModel } = ModelManager;
  const from = WikiModel.chordLevel;
  await client.tap("WikiView", "btn_resonance");
  await client.screen("WikiResonanceView");
  expect(client.text("WikiResonanceView", "btn_do")).toBe("激活");
  const life = () => Number(LocalPlayer.attribute(FightAttrType.finalHp));
  const before = life();
  // Resonance rises one level per tap, so the loop runs until the stars no longer suffice.
  while (WikiModel.canResonate) {
    await client.tap("WikiResonanceView", "btn_do");
    await client.wait(0.3);
  }
  const reached = WikiModel.chordLevel;
  expect([reached > from, life() > before, litKeys()]).toEqual([true, true, []]);
  await client.tap("WikiResonanceView", "btn_do");
  // The list counts from 0 and levels from 1, so place `reached` is the first star not yet
  // reached; its message names the stars it needs.
  await client.tap("WikiResonanceView", `sky.list.${reached}`);
  await client.wait(0.5);
  expect(client.text()).toContain(`达到${WikiModel.getNextChordStarNum()}星级可以激活`);
  await client.comeBack();
  expect(ModelManager.WikiModel.chordLevel).toBe(reached);
});

test("on a slow connection several sets of the handbook can be upgraded in quick succession", async () => {
  const { PetModel, WikiModel } = ModelManager;
  for (const { itemId } of Object.values(PetModel.rows)) await client.give(itemId, 99);
  PetModel.reqLevelUpBatch();
  await client.open("PetMainPageView", { page: "WikiView" });
  await client.tap("WikiView", "tabList.1");
  await client.wait(0.3);
  // `slice` copies the pair before the taps, because an upgrade sorts `typeConfig` in place and
  // could move other sets to the front.
  const firstTwo = WikiModel.typeConfig[WikiType.Pet].slice(0, 2);
  client.sandbox.setFaults({ slow: 800 }, 3000);
  for (const place of [0, 1]) await client.tap("WikiView", `list.${place}.btn_upgrade`);
  await client.wait(3);
  // `reachableLevelOf` uses `this`, hence the second argument of `map`.
  expect(firstTwo.map(({ id }) => WikiModel.getWikiLevel(id))).toEqual(
    firstTwo.map(WikiModel.reachableLevelOf, WikiModel),
  );
});
