import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { bonusAttributes } from "../../../attributesFromBalance";
import { oneTo, qualityChances, SECONDARY_ATTRIBUTES, WASHING } from "../../../balance";
import { table } from "../../../table";

const lines = WASHING.linesOpenAfter;
const QUALITIES = 9;

export const t_EquipWashPos = table({ key: "id", rows: lines.map((times, i) => ({ id: i + 1, times })) });

const price = (code: MoneyType, amount: number) => [{ type: GameResType.Money, code, amount }];

/** `washCost` by the number of rerolled attributes, `lockCost` by the number of locked ones. */
export const t_EquipWashCost = table({
  key: "id",
  rows: lines.map((_, i) => ({
    id: i + 1,
    washCost: price(MoneyType.EquipWash, WASHING.stones(i + 1)),
    lockCost: price(MoneyType.EquipWashLock, WASHING.locks(i + 1)),
  })),
});

export const t_EquipWashColor = table({
  key: "id",
  rows: qualityChances(2, QUALITIES, 10_000).map((weight, i) => ({ id: i + 1, weight })),
});

const {
  attackPercent,
  hpPercent,
  defenseAcc,
  crit,
  critDamage,
  doubleAttack,
  beaBackProb,
  stun,
  dodge,
  hit,
} = FightAttrType;

const kinds = (attributes: FightAttrType[], step: number, weight = 1) =>
  attributes.map((attrId) => ({ attrId, step, weight }));

/** What a reroll can give. An attribute's value is its quality, which is drawn at random, times `step`. */
export const t_EquipWashAtt = table({
  key: "attrId",
  rows: [
    ...kinds([attackPercent, hpPercent], WASHING.lineBonus, WASHING.bonusWeight),
    ...kinds([defenseAcc, critDamage], WASHING.lineBonus),
    ...kinds([crit, doubleAttack, beaBackProb, stun, dodge, hit], SECONDARY_ATTRIBUTES.washedLine),
  ],
});

/** A small permanent bonus that every reroll adds to the slot. */
export const t_EquipWashRegularAtt = table({
  key: "id",
  rows: oneTo(EquipType.Shoe).map((id) => ({ id, att: bonusAttributes(WASHING.lastingBonus) })),
});
