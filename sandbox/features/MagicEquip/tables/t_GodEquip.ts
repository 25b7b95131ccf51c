import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { MagicEquipType as Slot } from "../../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import {
  levelAt,
  MAGIC,
  magicRankChapter,
  pointsOf,
  roundToSignificant,
  SECONDARY_ATTRIBUTES,
  upgradeSteps,
} from "../../../balance";
import { amountOf } from "../../../catalogue";
import { table } from "../../../table";
import { LEVELS, magicPieces, QUALITIES, rankAt, SLOTS } from "../pieces";

const KINDS = ["attack", "hp", "defense"] as const;
type Kind = (typeof KINDS)[number];

/** How many shares of each kind a slot holds: the sword strikes harder than the others. */
const sharesOf = (slot: Slot): Record<Kind, number> => ({
  attack: slot === Slot.Attack ? 3 : 1,
  hp: 1,
  defense: 1,
});
const allShares = (kind: Kind) => SLOTS.reduce((sum, slot) => sum + sharesOf(slot)[kind], 0);

const STRAY = 0.08;
/** A level gives at least so much more than the one before. */
const LEAST_LEVEL_STEP = 1.03;
/** A rank can be worn at the level of a player on time so many chapters before it is due. */
const LEEWAY = 8;

/** What ten pieces of a rank hold together: their part of what is due half-way to the next rank. */
const pointsOfSet = (kind: Kind, rank: number) =>
  MAGIC.piecesShare * pointsOf("magicEquipment", magicRankChapter(rank + 0.5))[kind];
const multipleOf = (rank: number) => 4 + rank;

const levels = upgradeSteps("magicEquipment", LEVELS, "magicDust", { spends: 1 / SLOTS.length });

export default table({
  key: "code",
  refers: { code: "t_item", nextId: "t_item", skillIds: "t_skill" },
  rows: magicPieces.map(({ code, slot, rank, stage, stars, name, next, skillIds }) => {
    const shares = sharesOf(slot);
    const level = levelAt(magicRankChapter(rank) - LEEWAY);
    return {
      code,
      name,
      stars,
      skillIds,
      nextId: next,
      upLevelNum: 2,
      decompose: [amountOf("magicDust", MAGIC.dustPerRank * rank)],
      condition: stage > 1 ? [{ type: ModuleOpenConditionType.RoleLevel, val: level }] : [],
      baseAttr: KINDS.map((kind) => {
        const value = (pointsOfSet(kind, rank) * shares[kind]) / allShares(kind);
        return {
          attrId: FightAttrType[kind],
          multiple: multipleOf(rank) * shares[kind],
          minVal: roundToSignificant(value * (1 - STRAY), 3),
          maxVal: roundToSignificant(value * (1 + STRAY), 3),
        };
      }),
      specialRandom: stage - 1,
      /** The least and the most of a special attribute, in ten-thousandths. */
      specialRange: [-10, 10].map(
        (off) => SECONDARY_ATTRIBUTES.magicPiece.first + SECONDARY_ATTRIBUTES.magicPiece.step * rank + off,
      ),
    };
  }),
});

/** By slot and level: what the level costs. */
export const t_GodEquipStrengthen = Object.fromEntries(
  SLOTS.map((slot) => [
    slot,
    Object.fromEntries(
      levels.map(({ step, price }) => [step, { level: step, cost: [amountOf("magicDust", price)] }]),
    ),
  ]),
);

/** For each level: the rest of the system's points, for one unit of `multiple`. */
function unitsOf(kind: Kind) {
  let last = 0;
  return levels.map((level) => {
    const due = ((1 - MAGIC.piecesShare) * level[kind]) / allShares(kind) / multipleOf(rankAt(level.chapter));
    last = Math.round(roundToSignificant(Math.max(due, last * LEAST_LEVEL_STEP), 3));
    return { attrId: FightAttrType[kind], value: [last] };
  });
}

const units = KINDS.map(unitsOf);

/** What a level adds, times the piece's `multiple`. */
export const t_GodEquipAttrGroup = Object.fromEntries(
  levels.map(({ step }, i) => [step, units.map((ofKind) => ofKind[i])]),
);

/** Up to which quality pieces are offered for breaking down. */
export const t_GodEquipMenu = table({
  key: "id",
  rows: ["精品及以下", "极品及以下", "仙品及以下", "全部品质"].map((show, i) => ({
    id: i + 1,
    show,
    level: QUALITIES[i],
  })),
});
