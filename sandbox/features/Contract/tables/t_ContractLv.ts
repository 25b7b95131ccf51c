import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { INITIAL_POSITIONS } from "../../../../src/GamePackage/Game/Modules/Contract/sharedWithServer";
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
/**
 * The last one can't be above 10, because the client unlocks every scheme (set of bonuses) at level 10 at the latest.
 */
const SCHEME_LEVELS = [1, 6, 10];
const LEVELS_A_QUALITY = 2.1;
/** `price`: points that players must spend on drawing attributes to reach the level. */
const steps = upgradeSteps("contract", LEVELS, "contractPoints");

/**
 * Chance of each quality for a new attribute. The client only warns before an attribute of the best possible quality is
 * replaced, so qualities more than two above `usual` (rounded) never occur.
 */
const weightsAt = (usual: number) =>
  qualityChances(usual, QUALITIES, 10_000, 2).map((weight, i) => ({ quality: i + 1, weight }));

/** Levels 2 and 4 each unlock a position for one more attribute. */
export const t_ContractLv = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => ({
    level: i + 1,
    onTime: Math.ceil(steps[i].chapter),
    scheme: SCHEME_LEVELS.filter((level) => level <= i + 1).length,
    lock: Math.min(POSITIONS, INITIAL_POSITIONS.length + Math.ceil(i / 2)),
    consume: roundToSignificant(Math.max(2 * PRICES[0], steps[Math.min(i + 1, LEVELS - 1)].price)),
    attrWeight: weightsAt(1 + i / LEVELS_A_QUALITY),
  })),
});

/**
 * For each quality: the chapter at which a player with normal progress has attributes of it. Low qualities come with
 * average luck; high ones are the best of many draws.
 */
const keptAt = piecewiseLinear([
  [1, opensAt.contract + CHAPTERS_TO_SHARE],
  [2, 55],
  [4, 90],
  [QUALITIES - 1, 245],
  [QUALITIES, CHAPTERS],
]);

/** Planned value of an attribute of this quality, in ten-thousandths of the attribute's maximum. */
const shareOf = (quality: number) =>
  Math.round((10_000 * bonusOf("contract", keptAt(quality))) / bonusOf("contract", CHAPTERS));

export const t_ContractColor = table({
  key: "quality",
  check: ({ least, most }) => least > most && "the quality gives less than the one below it",
  rows: oneTo(QUALITIES).map((quality) => ({
    quality,
    least: quality === 1 ? Math.round(0.7 * shareOf(1)) : shareOf(quality - 1) + 1,
    most: shareOf(quality),
  })),
});

/** `cost`: for drawing new attributes, by number of locked ones. */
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
      // Two attributes of the highest quality for attack, and two for hit points, give the whole planned bonus.
      maxValue:
        i < 3
          ? roundToSignificant(bonusOf("contract", CHAPTERS) / 2)
          : SECONDARY_ATTRIBUTES.contractAttribute,
    }),
  ),
});
