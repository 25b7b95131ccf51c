import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  goldPerMinute,
  heroAttack,
  heroHp,
  minutesUntil,
  rounded,
  shares,
  TRAINING_SHARE,
} from "../../../balance";
import { table } from "../../../table";

const { attack, hp, hpRecover, crit, critDamage, doubleAttack, tribleAttack, attackSpeed } = FightAttrType;

/** Training levels that fit into a chapter, and after how many of them the price list is renewed. */
const LEVELS_PER_CHAPTER = 10;
const BAND = 50;
const BANDS = 12;

/** A chapter's gold, or its share of strength, is spread over its levels. */
const chapterOf = (level: number) => 1 + (level - 1) / LEVELS_PER_CHAPTER;

function priceOf(level: number) {
  const chapter = chapterOf(level);
  const minutes = minutesUntil(chapter + 1 / LEVELS_PER_CHAPTER) - minutesUntil(chapter);
  return TRAINING_SHARE * minutes * goldPerMinute(chapter);
}

/** What a level adds. Points keep up with the player, shares (in ten-thousandths) stay the same. */
const gains: Record<number, (level: number) => number> = {
  [attack]: (level) => partOf(heroAttack, level),
  [hp]: (level) => partOf(heroHp, level),
  [hpRecover]: (level) => partOf(heroHp, level) / 50,
  [crit]: () => 10,
  [critDamage]: () => 50,
  [doubleAttack]: () => 10,
  [tribleAttack]: () => 5,
  [attackSpeed]: () => 20,
};

/** Training's share of the strength that a player gains while passing a band. */
function partOf(strength: (playerLevel: number) => number, level: number) {
  const playerLevel = (trained: number) => 2 * chapterOf(trained);
  return (shares.training * (strength(playerLevel(level + BAND)) - strength(playerLevel(level)))) / BAND;
}

/** Within a band the price grows by the same factor from level to level. */
export const t_Attribute = Object.fromEntries(
  Object.entries(gains).map(([attribute, gain]) => [
    attribute,
    Array.from({ length: BANDS }, (_, i) => {
      const minLevel = i * BAND + 1;
      const price = rounded(Math.max(5, priceOf(minLevel)));
      const next = Math.max(price, priceOf(minLevel + BAND));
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
