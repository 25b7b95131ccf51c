import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { FURNACE_SHARE, goldBetween, heroAttack, heroHp, rounded, shares } from "../../../balance";
import { table } from "../../../table";

const { attack, hp, hpRecover, crit, critDamage, doubleAttack, tribleAttack, attackSpeed } = FightAttrType;

/** Training levels that fit into a chapter, and after how many of them the price list is renewed. */
const LEVELS_PER_CHAPTER = 10;
const BAND = 20;
const BANDS = 30;
/** A band that begins with just this price keeps it on all its levels. */
const FIXED_PRICE = 10_000;

/** A chapter's gold, or its share of strength, is spread over its levels. */
const chapterOf = (level: number) => 1 + (level - 1) / LEVELS_PER_CHAPTER;

/**
 * The part of the training gold that goes into an attribute, and what a level adds. Points keep up with the player,
 * shares (in ten-thousandths) stay the same.
 */
const attributes: Record<number, [share: number, gain: (level: number) => number]> = {
  [attack]: [0.3, (level) => partOf(heroAttack, level)],
  [hp]: [0.3, (level) => partOf(heroHp, level)],
  [hpRecover]: [0.1, (level) => partOf(heroHp, level) / 50],
  [crit]: [0.06, () => 10],
  [critDamage]: [0.06, () => 50],
  [doubleAttack]: [0.06, () => 10],
  [tribleAttack]: [0.06, () => 5],
  [attackSpeed]: [0.06, () => 20],
};

const priceOf = (level: number) => (1 - FURNACE_SHARE) * goldBetween(chapterOf(level), chapterOf(level + 1));

/** Training's share of the strength that a player gains while passing a band. */
function partOf(strength: (playerLevel: number) => number, level: number) {
  const playerLevel = (trained: number) => 2 * chapterOf(trained);
  return (shares.training * (strength(playerLevel(level + BAND)) - strength(playerLevel(level)))) / BAND;
}

/** Within a band the price grows by the same factor from level to level. */
export const t_Attribute = Object.fromEntries(
  Object.entries(attributes).map(([attribute, [share, gain]]) => [
    attribute,
    Array.from({ length: BANDS }, (_, i) => {
      const minLevel = i * BAND + 1;
      const first = rounded(Math.max(5, share * priceOf(minLevel)));
      const price = first === FIXED_PRICE ? first + 1 : first;
      const next = Math.max(price, share * priceOf(minLevel + BAND));
      return {
        minLevel,
        maxLevel: minLevel + BAND - 1,
        costGold: String(price),
        costGoldParam: Math.round(10_000 * (next / price) ** (1 / BAND)),
        gain: Math.max(1, Math.round(gain(minLevel))),
      };
    }),
  ]),
);

/** Which attribute must reach which level first. */
const unlocks: [attribute: number, unlock: number[]][] = [
  [attack, []],
  [hp, []],
  [hpRecover, [hp, 10]],
  [crit, [attack, 30]],
  [critDamage, [crit, 20]],
  [attackSpeed, [attack, 60]],
  [doubleAttack, [critDamage, 50]],
  [tribleAttack, [doubleAttack, 100]],
];

export const t_AttributeUnlock = table({
  key: "att",
  rows: unlocks.map(([att, unlock], i) => ({ att, unlock, sort: i + 1 })),
});
