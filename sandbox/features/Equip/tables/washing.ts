import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { bonusOf, CHAPTERS, chances, rounded } from "../../../balance";
import { table } from "../../../table";

/** Washes of a slot that open its lines. */
const lines = [0, 10, 30, 60, 100];
const QUALITIES = 9;

export const t_EquipWashPos = table({ key: "id", rows: lines.map((times, i) => ({ id: i + 1, times })) });

const price = (code: MoneyType, amount: number) => [{ type: GameResType.Money, code, amount }];

/** By number of lines: what a wash costs with so many open, and what keeping so many adds. */
export const t_EquipWashCost = table({
  key: "id",
  rows: lines.map((_, i) => ({
    id: i + 1,
    washCost: price(MoneyType.EquipWash, 10 + 5 * i),
    lockCost: price(MoneyType.EquipWashLock, 2 ** i),
  })),
});

export const t_EquipWashColor = table({
  key: "id",
  rows: chances(2, QUALITIES, 10_000).map((weight, i) => ({ id: i + 1, weight })),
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

/** At the end a player on time keeps ten lines of attack and ten of life, of the fifth quality. */
const BONUS_STEP = rounded(bonusOf("washing", CHAPTERS) / 10 / 5);

/** What a line can hold; its quality times `step`. */
export const t_EquipWashAtt = table({
  key: "attrId",
  rows: [
    ...[attackPercent, hpPercent, defenseAcc, critDamage].map((attrId) => ({ attrId, step: BONUS_STEP })),
    ...[crit, doubleAttack, beaBackProb, stun, dodge, hit].map((attrId) => ({ attrId, step: 30 })),
  ],
});

/** Every wash adds a little for good. */
export const t_EquipWashRegularAtt = table({
  key: "id",
  rows: Array.from({ length: EquipType.Shoe }, (_, i) => ({
    id: i + 1,
    att: [i === 0 ? { id: FightAttrType.attack, value: 5 } : { id: FightAttrType.hp, value: 50 }],
  })),
});
