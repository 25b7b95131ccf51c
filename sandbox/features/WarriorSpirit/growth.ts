/** What the spirits give and cost, and when their slots open. */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { bonusAttributes } from "../../attributes";
import { QUALITY_STEP, roundToSignificant, SPIRITS, upgradeSteps } from "../../balance";
import { amountOf } from "../../catalogue";
import { RED, type Spirit } from "./spirits";

export const LEVELS = SPIRITS.levels;

/** The chapter whose win opens each slot. */
export const slotsOpenAt = SPIRITS.slotsOpenAt;

const perSlot = 1 / slotsOpenAt.length;
/** Of a spirit of the quality that is usual by then. Levels cost the same at every quality, so that a better spirit can take over what a lesser one had. */
export const steps = upgradeSteps("spirits", LEVELS, "spiritDust", {
  spends: (1 + SPIRITS.resolved) * perSlot,
  gives: perSlot,
});

/** The dust that has gone into a spirit of a level. */
export const dustIn = (level: number) => steps.slice(1, level).reduce((sum, { price }) => sum + price, 0);

/** The part of its knack that a spirit has from the start. */
const FIRST_KNACK = 0.15;

export function levelsOf({ quality, knack: [attribute, most] }: Spirit) {
  const worth = QUALITY_STEP ** (quality - RED);
  return steps.map(({ step: level, chapter, bonus }) => {
    const beyondUsual = SPIRITS.qualityStep ** (quality - SPIRITS.qualityAt(chapter));
    const learnt = FIRST_KNACK + ((1 - FIRST_KNACK) * (level - 1)) / (LEVELS - 1);
    return {
      level,
      attr: [
        ...bonusAttributes(roundToSignificant(beyondUsual * bonus, 3)),
        { id: FightAttrType[attribute], value: Math.round(100 * most * worth * learnt) },
      ],
      expend: level < LEVELS ? [amountOf("spiritDust", steps[level].price)] : [],
      breakdownReward: [amountOf("spiritDust", SPIRITS.dust[quality] + dustIn(level))],
    };
  });
}
