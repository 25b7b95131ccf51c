import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { PREACTIVATED_POSITIONS } from "../../../../src/GamePackage/Game/Modules/Contract/sharedWithServer";
import {
  bonusOf,
  CHAPTERS,
  CHAPTERS_TO_SHARE,
  CONTRACT,
  oneTo,
  opensAt,
  piecewiseLinear,
  qualityChances,
  roundToSignificant,
  SECONDARY_ATTRIBUTES,
  upgradeSteps,
} from "../../../balance";
import { table } from "../../../table";

const { levels: LEVELS, prices: PRICES } = CONTRACT;
const QUALITIES = 10;
const POSITIONS = 5;
/** The levels at which the schemes open; the client opens the last at 10 at the latest. */
const SCHEME_LEVELS = [1, 6, 10];
const LEVELS_A_QUALITY = 2.1;
/** The next step's price is what fills a level. */
const steps = upgradeSteps("contract", LEVELS, "contractPoints");

/** Nothing comes that is more than two above the usual quality, so the client warns before the best is signed away. */
const weightsAt = (usual: number) =>
  qualityChances(usual, QUALITIES, 10_000, 2).map((weight, i) => ({ quality: i + 1, weight }));

/** Better attributes come with the level; each second level opens one more place. `onTime` is a chapter. */
export const t_ContractLv = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => ({
    level: i + 1,
    onTime: Math.ceil(steps[i].chapter),
    scheme: SCHEME_LEVELS.filter((level) => level <= i + 1).length,
    lock: Math.min(POSITIONS, PREACTIVATED_POSITIONS.length + Math.ceil(i / 2)),
    consume: roundToSignificant(Math.max(2 * PRICES[0], steps[Math.min(i + 1, LEVELS - 1)].price)),
    attrWeight: weightsAt(1 + i / LEVELS_A_QUALITY),
  })),
});

/** The chapter at which a player on time has lines of a quality: at first the usual one, later the best of many signings. */
const keptAt = piecewiseLinear([
  [1, opensAt.contract + CHAPTERS_TO_SHARE],
  [2, 55],
  [4, 90],
  [QUALITIES - 1, 245],
  [QUALITIES, CHAPTERS],
]);

/** The share of an attribute's top value, in ten-thousandths, that is due then. */
const shareOf = (quality: number) =>
  Math.round((10_000 * bonusOf("contract", keptAt(quality))) / bonusOf("contract", CHAPTERS));

/** Between which shares the values of a quality lie. */
export const t_ContractColor = table({
  key: "quality",
  check: ({ least, most }) => least > most && "the quality gives less than the one below it",
  rows: oneTo(QUALITIES).map((quality) => ({
    quality,
    least: quality === 1 ? Math.round(0.7 * shareOf(1)) : shareOf(quality - 1) + 1,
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
      maxValue:
        i < 3 ? roundToSignificant(bonusOf("contract", CHAPTERS) / 2) : SECONDARY_ATTRIBUTES.contractLine,
    }),
  ),
});
