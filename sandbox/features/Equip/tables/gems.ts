import { EquipType } from "../../../../src/GamePackage/Configs/GameDefType/EquipType";
import { GEM_LEVELS, GEMS_TO_MERGE, gemHoleLevels as holes } from "../../../balance";
import { table } from "../../../table";
import { gems, gemTypes } from "../gems";

export const t_EquipGemPosUnlock = table({
  key: "id",
  rows: holes.map((level, i) => ({ id: i + 1, level })),
});

/** By slot and hole: every slot has a hole for each type, and the first one differs from slot to slot. */
export const t_EquipGemPos = Object.fromEntries(
  Array.from({ length: EquipType.Shoe }, (_, i) => {
    const part = i + 1;
    const rows = holes.map((_, hole) => {
      const gemType = ((i + hole) % gemTypes.length) + 1;
      return [hole + 1, { part, pos: hole + 1, gemType }];
    });
    return [part, Object.fromEntries(rows)];
  }),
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
