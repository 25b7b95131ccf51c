import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { MagicEquipType as Slot } from "../../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { ModuleOpenConditionType } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import { ladder, levelAt, opensAt, pointsOf, rounded } from "../../../balance";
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

// Luck decides the rank, so a rank is a modest step. The long climb is that of strengthening, which takes days.
const RANK_STEP = 1.45;
/** The part of the system's first points that the plainest pieces hold. */
const FIRST_PIECES = 0.6;
const STRAY = 0.08;
/** A level gives at least so much more than the one before. */
const LEAST_LEVEL_STEP = 1.05;
const DUST_PER_RANK = 5;

/** By stage: its wearer needs the level of a player on time at this chapter. */
const WORN_FROM: Partial<Record<number, number>> = { 3: opensAt.magicEquipment, 4: 150 };

/** What ten pieces of a rank hold together. */
const pointsOfSet = (kind: Kind, rank: number) =>
  FIRST_PIECES * pointsOf("magicEquipment", opensAt.magicEquipment)[kind] * RANK_STEP ** (rank - 1);
const multipleOf = (rank: number) => 4 + rank;

const levels = ladder("magicEquipment", LEVELS, "magicDust", { spends: 1 / SLOTS.length });

export default table({
  key: "code",
  refers: { code: "t_item", nextId: "t_item", skillIds: "t_skill" },
  rows: magicPieces.map(({ code, slot, rank, stage, stars, name, next, skillIds }) => {
    const shares = sharesOf(slot);
    const from = WORN_FROM[stage];
    return {
      ...{ code, name, stars, skillIds },
      nextId: next,
      upLevelNum: 2,
      decompose: [amountOf("magicDust", DUST_PER_RANK * rank)],
      condition: from ? [{ type: ModuleOpenConditionType.RoleLevel, val: Math.floor(levelAt(from)) }] : [],
      baseAttr: KINDS.map((kind) => {
        const value = (pointsOfSet(kind, rank) * shares[kind]) / allShares(kind);
        return {
          attrId: FightAttrType[kind],
          multiple: multipleOf(rank) * shares[kind],
          minVal: rounded(value * (1 - STRAY), 3),
          maxVal: rounded(value * (1 + STRAY), 3),
        };
      }),
      specialRandom: stage - 1,
      /** The least and the most of a special attribute, in ten-thousandths. */
      specialRange: [20 + 10 * rank, 40 + 10 * rank],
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

/** For each level: what the pieces of a player on time lack of the system's points, for one unit of `multiple`. */
function unitsOf(kind: Kind) {
  let last = 0;
  return levels.map((level) => {
    const rank = rankAt(level.chapter);
    const due = (level[kind] - pointsOfSet(kind, rank)) / allShares(kind) / multipleOf(rank);
    last = Math.round(rounded(Math.max(due, last * LEAST_LEVEL_STEP), 3));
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
