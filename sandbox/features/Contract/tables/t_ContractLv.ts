import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { bonusOf, CHAPTERS, CONTRACT, chances, KNACKS, ladder, rounded, upTo } from "../../../balance";
import { table } from "../../../table";

const { levels: LEVELS, prices: PRICES } = CONTRACT;
const QUALITIES = 10;
const POSITIONS = 5;
/** The client signs nothing with fewer. */
const FIRST_POSITIONS = 3;
/** The levels at which the schemes open; the client opens the last at 10 at the latest. */
const SCHEME_LEVELS = [1, 6, 10];
const LEVELS_A_QUALITY = 2.1;
/** The next step's price is what fills a level. */
const steps = ladder("contract", LEVELS + 1, "contractPoints");

/** Nothing comes that is more than two above the usual quality, so the client warns before the best is signed away. */
const weightsAt = (usual: number) =>
  chances(usual, QUALITIES, 10_000, 2).map((weight, i) => ({ quality: i + 1, weight }));

/** Better attributes come with the level; each second level opens one more place. `onTime` is a chapter. */
export const t_ContractLv = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => ({
    level: i + 1,
    onTime: Math.ceil(steps[i].chapter),
    scheme: SCHEME_LEVELS.filter((level) => level <= i + 1).length,
    lock: Math.min(POSITIONS, FIRST_POSITIONS + Math.floor(i / 2)),
    consume: rounded(Math.max(2 * PRICES[0], steps[i + 1].price)),
    attrWeight: weightsAt(1 + i / LEVELS_A_QUALITY),
  })),
});

/** The share of an attribute's top value, in ten-thousandths, that is due while a quality is the usual one. */
const shareOf = (quality: number) =>
  quality === QUALITIES
    ? 10_000
    : Math.round(
        (10_000 * steps[Math.round(LEVELS_A_QUALITY * (quality - 1)) + 1].bonus) / steps[LEVELS].bonus,
      );

/** Between which shares the values of a quality lie. */
export const t_ContractColor = table({
  key: "quality",
  check: ({ least, most }) => least > most && "the quality gives less than the one below it",
  rows: upTo(QUALITIES).map((quality) => ({
    quality,
    least: quality === 1 ? Math.round(shareOf(1) / 2) : shareOf(quality - 1) + 1,
    most: shareOf(quality),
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
      weight: i < 2 ? CONTRACT.bonusWeight : 1,
      // Two of the best give all that the contract should.
      maxValue: i < 3 ? rounded(bonusOf("contract", CHAPTERS) / 2) : KNACKS.contractLine,
    }),
  ),
});
