import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { MagicEquipType as Slot } from "../../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { QUALITY_STEP, rounded } from "../../../balance";
import { table } from "../../../table";
import { DUST, magicPieces, STARS } from "../pieces";

const LEVELS = 50;
const { attack, hp, defense } = FightAttrType;
const points: Record<number, number> = { [attack]: 2000, [hp]: 20_000, [defense]: 400 };

/** What a piece holds: the weapon strikes, the others protect. */
const attributesOf = (slot: Slot) => (slot === Slot.Attack ? [attack] : [hp, defense]);

export default table({
  key: "code",
  refers: { code: "t_item", nextId: "t_item" },
  rows: magicPieces.map(({ code, slot, stage, stars, name, next }) => {
    const rank = (stage - 1) * STARS + stars;
    return {
      code,
      name,
      stars,
      nextId: next,
      upLevelNum: 3,
      decompose: [{ type: GameResType.Item, code: DUST, amount: 5 * 2 ** (rank - 1) }],
      condition: [] as { type: number; val: number }[],
      baseAttr: attributesOf(slot).map((attrId) => {
        const value = points[attrId] * QUALITY_STEP ** rank;
        return { attrId, multiple: rank, minVal: rounded(value * 0.8), maxVal: rounded(value) };
      }),
      specialRandom: stage - 1,
      skillIds: [] as number[],
    };
  }),
});

/** By slot and level: what the level costs. */
export const t_GodEquipStrengthen = Object.fromEntries(
  Array.from({ length: Slot.Shoe }, (_, slot) => [
    slot + 1,
    Object.fromEntries(
      Array.from({ length: LEVELS }, (_, i) => [
        i + 1,
        { level: i + 1, cost: [{ type: GameResType.Item, code: DUST, amount: 5 * (i + 1) }] },
      ]),
    ),
  ]),
);

/** What a level adds, times the piece's `multiple`. */
export const t_GodEquipAttrGroup = Object.fromEntries(
  Array.from({ length: LEVELS }, (_, i) => [
    i + 1,
    [attack, hp, defense].map((attrId) => ({ attrId, value: [((i + 1) * points[attrId]) / 100] })),
  ]),
);

/** Up to which quality pieces are offered for breaking down. */
export const t_GodEquipMenu = table({
  key: "id",
  rows: ["精品及以下", "极品及以下", "仙品及以下", "全部"].map((show, i) => ({
    id: i + 1,
    show,
    level: 5 + i,
  })),
});
