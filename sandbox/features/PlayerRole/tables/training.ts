import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { FIXED_PRICE } from "../../../../src/GamePackage/Game/Modules/PlayerRole/Training/trainingPrice";
import { TRAINED_ATTRIBUTES, TRAINING_LEVELS, trainingBands, trainingLengthOf } from "../../../balance";
import { table } from "../../../table";

const { attack, hp, hpRecover, crit, critDamage, doubleAttack, tribleAttack, attackSpeed } = FightAttrType;

/** `FIXED_PRICE` would apply to the whole range of levels. */
const avoidFixedPrice = (price: number) => (price === Number(FIXED_PRICE) ? price + 1 : price);

export const t_Attribute = Object.fromEntries(
  TRAINED_ATTRIBUTES.map((attribute) => [
    FightAttrType[attribute],
    trainingBands(attribute).map(({ minLevel, size, price, nextPrice, gain, qi }) => ({
      minLevel,
      // The last level can be reached but not left, so it has no price.
      maxLevel: Math.min(TRAINING_LEVELS[trainingLengthOf(attribute)] - 1, minLevel + size - 1),
      costGold: String(avoidFixedPrice(price)),
      costGoldParam: Math.floor(10_000 * (nextPrice / price) ** (1 / size)),
      gain,
      qi,
    })),
  ]),
);

/** The other attribute that unlocks it, and the level needed. */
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
