import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { bonusOf, CHAPTERS, chances, ladder, rounded } from "../../../balance";
import { table } from "../../../table";

const LEVELS = 20;
const QUALITIES = 10;
const POSITIONS = 5;
/** Points for a signing, by the number of attributes that are kept. */
const PRICES = [10, 20, 40, 80, 160];
/** The next step's price is what fills a level. Progress is counted in signings, which mostly keep one attribute. */
const steps = ladder("contract", LEVELS + 1, "contractPoints");

/** Better attributes come with the level; each second level opens one more place. */
export const t_ContractLv = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => ({
    level: i + 1,
    scheme: i < LEVELS / 2 ? 1 : 2,
    lock: Math.min(POSITIONS, 2 + Math.floor((i % (LEVELS / 2)) / 2)),
    consume: rounded(steps[i + 1].price / PRICES[1]),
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
      cost: PRICES.map((amount) => ({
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
      // Two of the best give all that the contract should.
      maxValue: i < 3 ? rounded(bonusOf("contract", CHAPTERS) / 2) : 1000,
    }),
  ),
});
