import { goods } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { type CompanionKind, levelRows, modelRows, starRows } from "../../Companion/companionKind";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

/**
 * Scale, x and y of the skeleton. `scaleAndPos1`: in windows. `scaleAndPos2`: in the slot beside the equipment; only
 * read for back decorations.
 */
const models = (kind: CompanionKind, scaleAndPos1: number[], scaleAndPos2: number[]) =>
  modelRows(kind).map((row) => ({ ...row, scaleAndPos1, scaleAndPos2 }));

/** `Unlock`: the level needed before the player can wear the first companion. */
const constants = ({ feed, ordinary: [[, , , lock]] }: CompanionKind) =>
  table({
    key: "id",
    refers: { itemId: "t_item" },
    rows: [{ id: 0, itemId: goods[feed].code, Unlock: lock }],
  });

export const t_HiddenWeaponsModel = table({
  key: "id",
  rows: models(hiddenWeapons, [0.95, 0, 128], [0.52, 0, -4]),
});
export const t_HiddenWeaponsConst = constants(hiddenWeapons);
export const t_HiddenWeaponsLevel = table({ key: "level", rows: levelRows(hiddenWeapons) });
export const t_HiddenWeaponsSeniorAttr = starRows(hiddenWeapons, () => ({}));

/** `scale`: size relative to the body, in ten-thousandths. */
export const t_BackModel = table({
  key: "id",
  rows: models(backDecorations, [0.45, 0, 74], [0.2, 0, -14]).map((row) => ({ ...row, scale: 10_000 })),
});
export const t_BackConst = constants(backDecorations);
export const t_BackLevel = table({ key: "level", rows: levelRows(backDecorations) });
export const t_BackSeniorAttr = starRows(backDecorations, () => ({}));
