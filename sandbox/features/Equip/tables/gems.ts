import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { GEM_LEVELS, GEMS_TO_MERGE, gemHoleLevels as holes, oneTo } from "../../../balance";
import { byTwoColumns, table } from "../../../table";
import { gems, gemTypes } from "../gemCatalogue";

export const t_EquipGemPosUnlock = table({
  key: "id",
  rows: holes.map((level, i) => ({ id: i + 1, level })),
});

/** The first hole's type changes from slot to slot, so that all types can be used as soon as the first holes open. */
export const t_EquipGemPos = byTwoColumns(
  oneTo(EquipType.Shoe).flatMap((part) =>
    holes.map((_, hole) => ({ part, pos: hole + 1, gemType: ((part - 1 + hole) % gemTypes.length) + 1 })),
  ),
  "part",
  "pos",
);

export const t_EquipGemUpLevel = table({
  key: "code",
  refers: { code: "t_item", nextCode: "t_item" },
  rows: gems
    .filter(({ level }) => level < GEM_LEVELS)
    .map(({ code }) => ({ code, num: GEMS_TO_MERGE, nextCode: code + 1 })),
});

export const t_EquipGemAtt = table({
  key: "code",
  refers: { code: "t_item" },
  rows: gems.map(({ code, attribute, value }) => ({
    code,
    att: [{ id: attribute, value }],
  })),
});
