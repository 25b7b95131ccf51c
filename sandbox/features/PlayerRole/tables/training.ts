import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { FIXED_PRICE } from "../../../../src/GamePackage/Game/Modules/PlayerRole/Training/trainingPrice";
import { TRAINED_ATTRIBUTES, TRAINING_LEVELS, trainingBands, trainingLengthOf } from "../../../balance";
import { table } from "../../../table";

const { attack, hp, hpRecover, crit, critDamage, doubleAttack, tribleAttack, attackSpeed } = FightAttrType;

/** The client takes one price to mean that the band's price doesn't grow. */
const unlikeFixed = (price: number) => (price === Number(FIXED_PRICE) ? price + 1 : price);

export const t_Attribute = Object.fromEntries(
  TRAINED_ATTRIBUTES.map((attribute) => [
    FightAttrType[attribute],
    trainingBands(attribute).map(({ minLevel, size, price, nextPrice, gain, qi }) => ({
      minLevel,
      // The last level is reached, but not paid for.
      maxLevel: Math.min(TRAINING_LEVELS[trainingLengthOf(attribute)] - 1, minLevel + size - 1),
      costGold: String(unlikeFixed(price)),
      costGoldParam: Math.floor(10_000 * (nextPrice / price) ** (1 / size)),
      gain,
      qi,
    })),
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
