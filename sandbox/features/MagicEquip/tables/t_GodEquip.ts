/*
 * Computes the tables of magic equipment from the planned attribute points. `MAGIC.piecesShare` of
 * the points comes from the pieces, and the rest from slot levels. A level gives small units that
 * the game multiplies by the worn piece's `multiple`, so both tables must use the same
 * `multipleOf` and shares.
 */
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
import { amountOf } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { LEVELS, magicPieces, QUALITIES, rankAt, SLOTS } from "../magicEquipmentCatalogue";

const KINDS = ["attack", "hp", "defense"] as const;
type Kind = (typeof KINDS)[number];

/**
 * The sword counts triple for attack. With ten slots this makes 12 attack shares, 3 of them the
 * sword's, and 10 shares each of hp and defense.
 */
const sharesOf = (slot: Slot): Record<Kind, number> => ({
  attack: slot === Slot.Attack ? 3 : 1,
  hp: 1,
  defense: 1,
});
const allShares = (kind: Kind) => SLOTS.reduce((sum, slot) => sum + sharesOf(slot)[kind], 0);

const MAX_DEVIATION = 0.08;
/** Minimum factor between the attribute values of successive levels. */
const MIN_LEVEL_STEP = 1.03;
/** Pieces can be worn this many chapters before the one for which their rank is planned. */
const CHAPTERS_EARLY = 8;

/**
 * Planned for the middle of the time a rank is worn, half a rank after it begins.
 */
const pointsOfSet = (kind: Kind, rank: number) =>
  MAGIC.piecesShare * pointsOf("magicEquipment", magicRankChapter(rank + 0.5))[kind];
const multipleOf = (rank: number) => 4 + rank;

/**
 * Each slot gets an equal part of the dust, so a level has the same price in all slots.
 */
const levels = upgradeSteps("magicEquipment", LEVELS, "magicDust", { spends: 1 / SLOTS.length });

export default table({
  key: "code",
  refers: { code: "t_item", nextId: "t_item", skillIds: "t_skill" },
  rows: magicPieces.map(({ code, slot, rank, stage, stars, name, next, skillIds }) => {
    const shares = sharesOf(slot);
    const level = levelAt(magicRankChapter(rank) - CHAPTERS_EARLY);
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
        // The set's points, divided by shares. A value of 1000 then becomes a range from 920 to
        // 1080.
        const value = (pointsOfSet(kind, rank) * shares[kind]) / allShares(kind);
        return {
          attrId: FightAttrType[kind],
          multiple: multipleOf(rank) * shares[kind],
          minVal: roundToSignificant(value * (1 - MAX_DEVIATION), 3),
          maxVal: roundToSignificant(value * (1 + MAX_DEVIATION), 3),
        };
      }),
      specialRandom: stage - 1,
      /** In ten-thousandths. */
      specialRange: [-10, 10].map(
        (off) => SECONDARY_ATTRIBUTES.magicPiece.first + SECONDARY_ATTRIBUTES.magicPiece.step * rank + off,
      ),
    };
  }),
});

/**
 * By slot, then by the level to reach. The missing row after the last level marks the maximum.
 */
export const t_GodEquipStrengthen = Object.fromEntries(
  SLOTS.map((slot) => [
    slot,
    Object.fromEntries(
      levels.map(({ step, price }) => [step, { level: step, cost: [amountOf("magicDust", price)] }]),
    ),
  ]),
);

/** By level. The game multiplies them by the `multiple` of the worn piece. */
function unitsOf(kind: Kind) {
  let last = 0;
  return levels.map((level) => {
    // Divides by what the game multiplies with later: the shares of all slots and the `multiple`
    // of the rank planned for this chapter. A full set of that rank thus gets the levels' part of
    // the points.
    const due = ((1 - MAGIC.piecesShare) * level[kind]) / allShares(kind) / multipleOf(rankAt(level.chapter));
    // After a unit of 200 the next is at least 206, even if the plan grows more slowly.
    last = Math.round(roundToSignificant(Math.max(due, last * MIN_LEVEL_STEP), 3));
    return { attrId: FightAttrType[kind], value: [last] };
  });
}

/**
 * By kind, then by level; the table below swaps the two.
 */
const units = KINDS.map(unitsOf);

/** By the slot's level. */
export const t_GodEquipAttrGroup = Object.fromEntries(
  levels.map(({ step }, i) => [step, units.map((ofKind) => ofKind[i])]),
);

/** Options for breaking pieces down. */
export const t_GodEquipMenu = table({
  key: "id",
  rows: ["精品及以下", "极品及以下", "仙品及以下", "全部品质"].map((show, i) => ({
    id: i + 1,
    show,
    level: QUALITIES[i],
  })),
});
