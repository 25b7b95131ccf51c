import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { bonusAttributes } from "../../attributesFromBalance";
import { QUALITY_STEP, roundToSignificant, SPIRITS, upgradeSteps } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { RED, type Spirit } from "./spirits";

export const LEVELS = SPIRITS.levels;

export const slotsOpenAt = SPIRITS.slotsOpenAt;

const perSlot = 1 / slotsOpenAt.length;
/**
 * The strength is that of a spirit with the quality that players usually have at this level. The price doesn't depend
 * on the quality, so that a better spirit can take over a weaker one's levels.
 */
export const steps = upgradeSteps("spirits", LEVELS, "spiritDust", {
  spends: (1 + SPIRITS.fromDismantling) * perSlot,
  gives: perSlot,
});

export const dustIn = (level: number) => steps.slice(1, level).reduce((sum, { price }) => sum + price, 0);

/** Value of the special attribute at level 1, as a share of its value at the highest level. */
const FIRST_SPECIAL_SHARE = 0.15;

export function levelsOf({ quality, specialAttribute: [attribute, maxPercent] }: Spirit) {
  const qualityFactor = QUALITY_STEP ** (quality - RED);
  return steps.map(({ step: level, chapter, bonus }) => {
    const beyondUsual = SPIRITS.qualityStep ** (quality - SPIRITS.qualityAt(chapter));
    const levelFactor = FIRST_SPECIAL_SHARE + ((1 - FIRST_SPECIAL_SHARE) * (level - 1)) / (LEVELS - 1);
    return {
      level,
      attr: [
        ...bonusAttributes(roundToSignificant(beyondUsual * bonus, 3)),
        { id: FightAttrType[attribute], value: Math.round(100 * maxPercent * qualityFactor * levelFactor) },
      ],
      expend: level < LEVELS ? [amountOf("spiritDust", steps[level].price)] : [],
      breakdownReward: [amountOf("spiritDust", SPIRITS.dust[quality] + dustIn(level))],
    };
  });
}
