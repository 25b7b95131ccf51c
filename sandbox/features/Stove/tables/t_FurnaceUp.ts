import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import {
  FURNACE_LEVELS,
  furnacePrice,
  furnaceSeconds,
  oneTo,
  QUALITY_REACH,
  qualityChances,
  roundToSignificant,
  usualQuality,
} from "../../../balance";
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { QUALITIES } from "../../Equip/equipmentCatalogue";

/** The higher a new piece's quality is above the usual one of this level, the longer and livelier the animation. */
const animations = (level: number) =>
  oneTo(QUALITIES).map((quality) => ({
    quality,
    resId: `animation${Math.max(1, Math.min(4, 1 + Math.round(quality - usualQuality(level))))}`,
  }));

/**
 * Maximum number of pieces at once, by the furnace level that unlocks it. Texts of the settings window mention these
 * levels.
 */
const batches = Object.entries({ 1: 1, 6: 2, 8: 4, 11: 6, 13: 8, 17: 10, 20: 20 });
const largestBatch = (level: number) =>
  Math.max(...batches.map(([from, count]) => (Number(from) <= level ? count : 1)));

export const t_FurnaceUp = table({
  key: "level",
  rows: oneTo(FURNACE_LEVELS).map((level) => {
    const stages = Math.min(5, Math.ceil(level / 2));
    return {
      level,
      consume: [amountOf("gold", roundToSignificant(furnacePrice(level) / stages))],
      consumeStage: stages,
      upTime: Math.round(furnaceSeconds(level)),
      autoMaxCount: largestBatch(level),
      randomQuality: qualityChances(usualQuality(level), QUALITIES, 100_000, QUALITY_REACH).map((weight) => ({
        weight,
      })),
      dynamicEffect: animations(level),
    };
  }),
});

/** Day of the server. Never: unlike the server, the client would also sell pieces better than the worn ones. */
const FILTERED_BY_CLIENT_FROM = 1_000_000;

export const t_FurnaceConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      consume: [amountOf("stamina", 1)],
      autoSellLevel: 10,
      ServiceOpeningDays: FILTERED_BY_CLIENT_FROM,
      advCount: 5,
      speedUp: [{ id: goods.diamonds.code, time: 30 }],
      speedUp2: [{ id: goods.furnaceHaste.code, time: 600 }],
    },
  ],
});

const { crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly } = FightAttrType;

/** The special attributes that a piece can have. Automatic refining can filter by them. */
export const t_FurnaceSpecialType = table({
  key: "id",
  rows: [crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly].map((id) => ({ id })),
});
