/*
 * Defines what blessings and VIP levels give, and the activations needed for each next level. The
 * bonuses come from the shared balance values.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { BLESSINGS, oneTo, VIP_LEVEL_BONUS } from "../../../balance";
import { byPosition, table } from "../../../table";

const LEVELS = 20;
const VIP_LEVELS = 10;

/**
 * The position decides the blessing's type in requests and saved data, so reordering would swap
 * players' blessings.
 */
const blessings = [
  { name: "招财", id: FightAttrType.goldAdd, ...BLESSINGS.gold },
  { name: "锐气", id: FightAttrType.finalAttackAdd, ...BLESSINGS.attack },
  { name: "灵思", id: FightAttrType.skillAddHurt, ...BLESSINGS.skillDamage },
];

/**
 * Values grow evenly: level 3 gives `first` plus two steps. Level 1 needs 2 activations, level 19
 * needs 8, and 0 marks the last level.
 */
export const t_Wish = byPosition(
  blessings.map(({ name, id, first, step }) =>
    byPosition(
      oneTo(LEVELS).map((level) => ({
        name,
        att: [{ id, value: first + step * (level - 1) }],
        exp: level < LEVELS ? 2 + Math.floor(level / 3) : 0,
      })),
    ),
  ),
);

/** `time`: seconds. */
export const t_WishConst = table({ key: "id", rows: [{ id: 0, time: 30 * 60 }] });

/** VIP levels are gained by activating blessings. */
export const t_Vip = table({
  key: "level",
  rows: [0, ...oneTo(VIP_LEVELS)].map((level) => ({
    level,
    exp: 5 + 5 * level,
    att: [
      { id: FightAttrType.finalAttackAdd, value: VIP_LEVEL_BONUS * level },
      { id: FightAttrType.finalHpAdd, value: VIP_LEVEL_BONUS * level },
    ],
  })),
});
