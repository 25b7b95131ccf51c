import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { chances, curve } from "../../../balance";
import { table } from "../../../table";

const LEVELS = 20;
const QUALITIES = 10;
const POSITIONS = 5;
const progress = curve(20, 2000, LEVELS);

/** Better attributes come with the level; each second level opens one more place. */
export const t_ContractLv = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => ({
    level: i + 1,
    scheme: i < LEVELS / 2 ? 1 : 2,
    lock: Math.min(POSITIONS, 2 + Math.floor((i % (LEVELS / 2)) / 2)),
    consume: progress(i + 1),
    attrWeight: chances(1 + i / 2.5, QUALITIES, 10_000).map((weight, quality) => ({
      quality: quality + 1,
      weight,
    })),
  })),
});

/** The price of a signing, by the number of attributes that are kept. */
export const t_ContractConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      cost: [10, 20, 40, 80, 160].map((amount) => ({
        type: GameResType.Money,
        code: MoneyType.Contract,
        amount,
      })),
    },
  ],
});

const { attackPercent, hpPercent, crit, critDamage, doubleAttack, beaBackProb, stun, dodge } = FightAttrType;

export const t_ContractAttr = table({
  key: "attrId",
  rows: [attackPercent, hpPercent, critDamage, crit, doubleAttack, beaBackProb, stun, dodge].map(
    (attrId, i) => ({
      attrId,
      maxValue: i < 3 ? 5000 : 1500,
    }),
  ),
});
