import { expect, test } from "vitest";
import { FightAttrType } from "../src/GamePackage/Configs/GameDefType/FightAttrType";
import * as sheet from "./balance";
import { amountOf, dailyPay, goods } from "./catalogue";
import { t_Attribute } from "./features/PlayerRole/tables/training";

const { CHAPTERS, opensAt, upTo } = sheet;
const pointSystems = Object.keys(sheet.pointShares) as sheet.PointSystem[];
const bonusSystems = Object.keys(sheet.bonusShares) as sheet.BonusSystem[];
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

test("the systems together make the player on time, at every chapter", () => {
  for (const chapter of upTo(CHAPTERS)) {
    const points = sum(pointSystems.map((system) => sheet.pointsOf(system, chapter).attack));
    const bonus = sum(bonusSystems.map((system) => sheet.bonusOf(system, chapter))) / 10_000;
    const part = (points * (1 + bonus)) / sheet.attackAt(chapter);
    expect(Math.abs(part - 1), `chapter ${chapter}`).toBeLessThan(0.06);
  }
});

test.each([
  ["mount", 100, "mountFeed", "attack"],
  ["backDecoration", 200, "feathers", "hp"],
  ["breakthrough", 90, "essence", "bonus"],
] as const)(
  "the ladder of %s only rises, and costs what sixty days bring",
  (system, count, paidWith, gain) => {
    const steps = sheet.ladder(system, count, paidWith);
    steps.slice(1).forEach((step, i) => {
      expect(step.price).toBeGreaterThanOrEqual(steps[i].price);
      expect(step[gain]).toBeGreaterThan(steps[i][gain]);
    });
    const income = sheet.earned(paidWith, opensAt[system], CHAPTERS);
    expect(sum(steps.map(({ price }) => price)) / income).toBeCloseTo(1, 1);
  },
);

test.each([30, 130, 300])(
  "training to chapter %i costs its part of the gold and gives its share",
  (chapter) => {
    const bands = t_Attribute[FightAttrType.attack].filter(({ maxLevel }) => maxLevel <= 10 * chapter);
    const levels = bands.flatMap((band) =>
      upTo(band.maxLevel - band.minLevel + 1).map((nth) => ({ ...band, nth })),
    );
    const paid = sum(
      levels.map(
        ({ costGold, costGoldParam, nth }) => Number(costGold) * (costGoldParam / 10_000) ** (nth - 1),
      ),
    );
    expect(paid / sheet.goldBetween(0, chapter)).toBeCloseTo(0.18, 1);
    expect(sum(levels.map(({ gain }) => gain)) / sheet.pointsOf("training", chapter).attack).toBeCloseTo(
      1,
      1,
    );
  },
);

test("nothing drops before its use is open", () => {
  const codesAt = (chapter: number) => dailyPay("tower", chapter).map(({ code }) => code);
  expect(codesAt(opensAt.tower)).toEqual([]);
  expect(codesAt(opensAt.research - 1)).toEqual([goods.weaponFragments.code, goods.ore.code]);
  expect(dailyPay("tower", opensAt.research)).toContainEqual(amountOf("crystals", 300));
});

test("no two moneys or materials share a picture", () => {
  const icons = Object.values(goods).map(({ icon }) => icon);
  expect(icons.filter((icon, i) => icons.indexOf(icon) !== i)).toEqual([]);
});
