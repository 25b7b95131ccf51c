import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MoneyType } from "../../../../src/GamePackage/Configs/GameDefType/MoneyType";
import { chances, curve, FURNACE_SHARE, goldBetween, rounded } from "../../../balance";
import { table } from "../../../table";
import { GENERAL } from "../../Bag/items";
import { QUALITIES } from "../../Equip/pieces";

const LEVELS = 15;
/** Seconds that an upgrade takes: a blink at first, then a pause, later a night. */
const seconds = curve(5, 8 * 3600, LEVELS);
/** Two chapters lie between two levels. */
const price = (level: number) => FURNACE_SHARE * goldBetween(2 * level - 2, 2 * level);

/** Better pieces shake the furnace harder. */
const animations = Array.from({ length: QUALITIES }, (_, i) => ({
  quality: i + 1,
  resId: `animation${Math.min(4, 1 + Math.floor(i / 3))}`,
}));

export const t_FurnaceUp = table({
  key: "level",
  rows: Array.from({ length: LEVELS }, (_, i) => {
    const level = i + 1;
    const stages = Math.min(5, Math.ceil(level / 2));
    return {
      level,
      consume: [{ type: GameResType.Money, code: MoneyType.Gold, amount: rounded(price(level) / stages) }],
      consumeStage: stages,
      upTime: seconds(level),
      autoMaxCount: Math.min(10, 1 + Math.floor(level / 2)),
      // From plain pieces to the seventh quality.
      randomQuality: chances(0.8 + 0.4 * i, QUALITIES, 100_000).map((weight) => ({ weight })),
      dynamicEffect: animations,
    };
  }),
});

export const t_FurnaceConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      consume: [{ type: GameResType.Money, code: MoneyType.Spade, amount: 1 }],
      autoSellLevel: 10,
      ServiceOpeningDays: 3,
      advCount: 5,
      speedUp: [{ id: MoneyType.Diamond, time: 30 }],
      speedUp2: [{ id: GENERAL.furnaceSpeedUp, time: 600 }],
    },
  ],
});

const { crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly } = FightAttrType;

/** Attributes by which automatic refining can choose. */
export const t_FurnaceSpecialType = table({
  key: "id",
  rows: [crit, doubleAttack, beaBackProb, stun, dodge, cureProb, strikeToFly].map((id) => ({ id })),
});
