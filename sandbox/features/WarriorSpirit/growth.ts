/** What the spirits give and cost, and when their slots open. */
import { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { bonusAttributes } from "../../attributes";
import { CHAPTERS, ladder, line, opensAt, QUALITY_STEP, rounded, SPIRITS } from "../../balance";
import { amountOf } from "../../catalogue";
import { PINK, RED, type Spirit } from "./spirits";

export const LEVELS = SPIRITS.levels;

/** The chapter whose win opens each slot. */
export const slotsOpenAt = SPIRITS.slotsOpenAt;

/** The best quality of which a player on time has every school's spirit. */
export const qualityAt = line([
  [opensAt.spirits, 5],
  [opensAt.spirits + 10, RED - 1],
  [opensAt.spirits + 40, RED],
  [CHAPTERS - 60, PINK],
]);

const perSlot = 1 / slotsOpenAt.length;
/** Of a red spirit. Levels cost the same at every quality, so that a better spirit can take over what a lesser one had. */
export const steps = ladder("spirits", LEVELS, "spiritDust", { spends: perSlot, gives: perSlot });

/** The dust that has gone into a spirit of a level. */
export const dustIn = (level: number) => steps.slice(1, level).reduce((sum, { price }) => sum + price, 0);

/** The part of its knack that a spirit has from the start. */
const FIRST_KNACK = 0.15;

export function levelsOf({ quality, knack: [attribute, most] }: Spirit) {
  const worth = QUALITY_STEP ** (quality - RED);
  return steps.map(({ step: level, bonus }) => {
    const learnt = FIRST_KNACK + ((1 - FIRST_KNACK) * (level - 1)) / (LEVELS - 1);
    return {
      level,
      attr: [
        ...bonusAttributes(rounded(worth * bonus, 3)),
        { id: FightAttrType[attribute], value: Math.round(100 * most * worth * learnt) },
      ],
      expend: level < LEVELS ? [amountOf("spiritDust", steps[level].price)] : [],
      breakdownReward: [amountOf("spiritDust", SPIRITS.dust[quality] + dustIn(level))],
    };
  });
}
