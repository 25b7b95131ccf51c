import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  chances,
  FURNACE_LEVELS,
  FURNACE_SHARE,
  furnaceChapter,
  goldBetween,
  line,
  rounded,
  TASK_DEMAND,
  upTo,
  usualQuality,
} from "../../../balance";
import { amountOf, goods } from "../../../catalogue";
import { table } from "../../../table";
import { QUALITIES } from "../../Equip/pieces";

/** Seconds that leaving a level takes: a blink at first, under five minutes in the first hour, later a night. */
const seconds = line([
  [1, 5],
  [3, 30],
  [7, 270],
  [10, 1200],
  [20, 4 * 3600],
  [FURNACE_LEVELS, 8 * 3600],
]);

/** Gold for leaving a level. */
const price = (level: number) =>
  TASK_DEMAND * FURNACE_SHARE * goldBetween(furnaceChapter(level), furnaceChapter(level + 1));

/** Better pieces shake the furnace harder. */
const animations = Array.from({ length: QUALITIES }, (_, i) => ({
  quality: i + 1,
  resId: `animation${Math.min(4, 1 + Math.floor(i / 3))}`,
}));

export const t_FurnaceUp = table({
  key: "level",
  rows: upTo(FURNACE_LEVELS).map((level) => {
    const stages = Math.min(5, Math.ceil(level / 2));
    return {
      level,
      consume: [amountOf("gold", rounded(price(level) / stages))],
      consumeStage: stages,
      upTime: Math.round(seconds(level)),
      autoMaxCount: Math.min(10, 1 + Math.floor(level / 2)),
      randomQuality: chances(usualQuality(level), QUALITIES, 100_000).map((weight) => ({ weight })),
      dynamicEffect: animations,
    };
  }),
});

export const t_FurnaceConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      consume: [amountOf("stamina", 1)],
      autoSellLevel: 10,
      ServiceOpeningDays: 3,
      advCount: 5,
      speedUp: [{ id: goods.diamonds.code, time: 30 }],
      speedUp2: [{ id: goods.furnaceHaste.code, time: 600 }],
    },
  ],
});

const { crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly } = FightAttrType;

/** Attributes by which automatic refining can choose. */
export const t_FurnaceSpecialType = table({
  key: "id",
  rows: [crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly].map((id) => ({ id })),
});
